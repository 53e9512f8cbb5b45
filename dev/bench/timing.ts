import type { Picture } from './content';

const WARM_UP = 40;

/** Waits until all that was drawn is done, so that the next frame's script doesn't wait for it. */
export function finish(gl: WebGLRenderingContext | WebGL2RenderingContext): void {
  gl.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, new Uint8Array(4));
}

/** Milliseconds of script for each of `count` frames of each picture; they take turns, so that load meets all. */
export async function timeFrames(pictures: Picture[], count: number): Promise<number[][]> {
  const times: number[][] = pictures.map(() => []);
  for (let i = -WARM_UP; i < count; i++) {
    for (const [which, picture] of pictures.entries()) {
      const start = performance.now();
      picture.frame();
      if (i >= 0) times[which].push(performance.now() - start);
      picture.finish();
    }
    if (i % 10 === 0) await new Promise((done) => setTimeout(done));
  }
  return times;
}
