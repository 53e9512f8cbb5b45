import { LinearFilter, type Texture, WebGLRenderTarget } from 'three';
import { sampleCount } from './easel';
import { useGpu } from './gpu';

/** A picture that cameras draw into. */
export class RenderTarget {
  /** The drawing library's target. Only for the engine. */
  readonly target: WebGLRenderTarget;

  constructor(
    readonly width: number,
    readonly height: number,
  ) {
    this.target = new WebGLRenderTarget(width, height, {
      samples: sampleCount(),
      minFilter: LinearFilter,
      generateMipmaps: false,
    });
  }

  /** The picture for use in materials. */
  get texture(): Texture {
    return this.target.texture;
  }

  /** RGBA bytes, top row first, alpha not multiplied in; all zero without a page. */
  readPixels(): Uint8Array {
    const { width, height } = this;
    const drawn = new Uint8Array(width * height * 4);
    useGpu()?.readRenderTargetPixels(this.target, 0, 0, width, height, drawn);
    const pixels = new Uint8Array(drawn.length);
    const row = width * 4;
    for (let y = 0; y < height; y++)
      pixels.set(drawn.subarray(y * row, (y + 1) * row), (height - 1 - y) * row);
    for (let i = 0; i < pixels.length; i += 4) {
      const alpha = pixels[i + 3];
      if (alpha === 0 || alpha === 255) continue;
      for (let k = i; k < i + 3; k++) pixels[k] = Math.min(255, Math.round((pixels[k] * 255) / alpha));
    }
    return pixels;
  }

  destroy(): void {
    this.target.dispose();
  }
}
