import { type WebGLRenderer, WebGLRenderTarget } from 'three';
import { renderHost } from '../renderHost';

/** More than four would cost much and show little. */
const MOST_SAMPLES = 4;

/** What the library's types leave out. */
type Gpu = WebGLRenderer & {
  setRenderTargetFramebuffer(target: WebGLRenderTarget, framebuffer: WebGLFramebuffer): void;
};

interface Buffers {
  frame: WebGLFramebuffer;
  layers: WebGLRenderbuffer[];
  width: number;
  height: number;
}

/** What models are drawn into: colours and depth. */
const formatsOf = (gl: WebGL2RenderingContext) => [gl.RGBA8, gl.DEPTH_COMPONENT24];

/** How many samples a pixel the card can take; none means one. */
export function sampleCount(): number {
  const { gl } = renderHost;
  if (!gl || gl.isContextLost()) return 0;
  // The highest number stands first.
  const most = formatsOf(gl).map(
    (format) => gl.getInternalformatParameter(gl.RENDERBUFFER, format, gl.SAMPLES)[0] ?? 0,
  );
  return Math.min(MOST_SAMPLES, ...most);
}

/**
 * Where models are drawn: four samples a pixel for smooth edges, and depth. That takes eight times the memory of the
 * finished picture, so there is only one, and the scenes take turns at it.
 */
class Easel {
  /** Stands for the buffers where the library wants a target; it has no memory of its own. */
  private readonly target = new WebGLRenderTarget(1, 1);
  private buffers: Buffers | null = null;

  constructor() {
    renderHost.onRestored(() => {
      this.buffers = null;
    });
  }

  /** The target to draw a picture of this size into. */
  setUp(gpu: WebGLRenderer, width: number, height: number): WebGLRenderTarget {
    const old = this.buffers ?? { width: 0, height: 0 };
    if (old.width < width || old.height < height)
      this.makeBuffers(gpu, Math.max(old.width, width), Math.max(old.height, height));
    (gpu as Gpu).setRenderTargetFramebuffer(this.target, this.buffers!.frame);
    this.target.viewport.set(0, 0, width, height);
    return this.target;
  }

  /** Blends the samples of what was drawn into the pixels of a picture. */
  finish(gpu: WebGLRenderer, picture: WebGLRenderTarget): void {
    const gl = renderHost.gl!;
    const { width, height } = picture;
    gpu.setRenderTarget(picture);
    gl.bindFramebuffer(gl.READ_FRAMEBUFFER, this.buffers!.frame);
    gl.blitFramebuffer(0, 0, width, height, 0, 0, width, height, gl.COLOR_BUFFER_BIT, gl.NEAREST);
    // Phones would otherwise write all samples out to memory.
    gl.invalidateFramebuffer(gl.READ_FRAMEBUFFER, [gl.COLOR_ATTACHMENT0, gl.DEPTH_ATTACHMENT]);
  }

  private makeBuffers(gpu: WebGLRenderer, width: number, height: number): void {
    const gl = renderHost.gl!;
    for (const layer of this.buffers?.layers ?? []) gl.deleteRenderbuffer(layer);
    const frame = this.buffers?.frame ?? gl.createFramebuffer();
    const samples = sampleCount();
    gpu.state.bindFramebuffer(gl.FRAMEBUFFER, frame);
    const addLayer = (format: number, place: number) => {
      const layer = gl.createRenderbuffer();
      gl.bindRenderbuffer(gl.RENDERBUFFER, layer);
      gl.renderbufferStorageMultisample(gl.RENDERBUFFER, samples, format, width, height);
      gl.framebufferRenderbuffer(gl.FRAMEBUFFER, place, gl.RENDERBUFFER, layer);
      return layer;
    };
    const places = [gl.COLOR_ATTACHMENT0, gl.DEPTH_ATTACHMENT];
    const layers = formatsOf(gl).map((format, i) => addLayer(format, places[i]));
    this.buffers = { frame, layers, width, height };
  }
}

export const easel = new Easel();
