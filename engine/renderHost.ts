/**
 * The seam between the 2D and the 3D library: one canvas, one WebGL 2 context, two renderers.
 *
 * This module makes the context. PixiJS draws the stage with it; three.js draws every visible 3D scene into
 * a render target of its own, whose raw texture PixiJS then shows as a picture in the 2D tree.
 *
 * One drawn frame: the steps that are due (engine/core/frame) -> frame phase 'draw' -> `draw()` of every
 * visible ScenePicture -> the stage.
 *
 * What the 3D side does:
 * 1. `registerRenderer3D({ start, … })` once. `start(gl, canvas)` comes as soon as the context exists
 *    (at once, if it does): `new WebGLRenderer({ canvas, context: gl })`.
 * 2. `Scene3D extends ScenePicture` (engine/2d/scenePicture.ts) and has `drawPicture(resolution)`: draw the
 *    scene into a render target, return its raw WebGLTexture and size, or null for "nothing to see"
 *    (nothing is shown then, which costs nothing: do so for a scene without visible meshes).
 *    The picture has premultiplied alpha, as three's own blending leaves it on a target cleared to (0, 0, 0, 0),
 *    and its first row at the bottom, as WebGL has it.
 * 3. Outside of `drawPicture` (reading pixels, compiling a shader, explicit camera renders), call
 *    `use3D()` before any GPU work of three.js. It resets three's state when PixiJS had the context.
 *
 * A lost context comes back as the same object. Both libraries listen on the canvas by themselves and upload
 * again what they need; `renderHost.onRestored(fn)` tells who keeps GPU data of its own. While it is lost, the game
 * goes on and nothing is drawn.
 */

import { hasFocusElsewhere } from './2d/pageInput';
import { type Container, WebGLRenderer } from './2d/pixi';
import { frame } from './core/frame';

export interface Renderer3D {
  start(gl: WebGL2RenderingContext, canvas: HTMLCanvasElement): void;
  /** Forget what was known of the context's state: three's `resetState()`. */
  resetState(): void;
  /** Take the pictures off the graphics card; those that are drawn go there again. */
  freeTextures(): void;
}

/** A node whose picture the 3D side draws. */
export interface DrawnPicture {
  draw(): void;
}

/** PixiJS knows this name but has no blending of the graphics card for it; ours is `below * (1 + light)`. */
export const LAMP_BLEND = 'color-dodge';

/** The 2D library's shader chooses among all of them at each pixel: sixteen would double what a weak card has to do. */
const TEXTURES_A_BATCH = 4;

type User = '2d' | '3d' | null;

class RenderHost {
  canvas: HTMLCanvasElement | null = null;
  gl: WebGL2RenderingContext | null = null;
  /** The PixiJS renderer; null without a page. */
  renderer: WebGLRenderer | null = null;
  /** Size of the drawing buffer. */
  pixelWidth = 0;
  pixelHeight = 0;
  /** Pixels of the drawing buffer for one stage unit. */
  resolution = 1;
  readonly pictures = new Set<DrawnPicture>();
  private renderer3D: Renderer3D | null = null;
  private user: User = null;
  private freesUnseen = false;
  private readonly restored = new Set<() => void>();

  /** Makes the context and the 2D renderer on a canvas; false where the browser has no WebGL 2. */
  async start(canvas: HTMLCanvasElement): Promise<boolean> {
    const gl = canvas.getContext('webgl2', {
      alpha: false,
      // Drawings smooth their own edges, 3D scenes theirs (3d/easel.ts): phones thank it.
      antialias: false,
      depth: true,
      stencil: true,
      powerPreference: 'high-performance',
    });
    if (!gl) return false;
    this.canvas = canvas;
    this.gl = gl;
    const renderer = new WebGLRenderer();
    await renderer.init({
      canvas,
      context: gl,
      // The page's own colour: it shows where the stage ends in the middle of a pixel.
      backgroundColor: 0xffd9e6,
      clearBeforeRender: true,
      // Pointers, keys and page elements are the engine's own business.
      skipExtensionImports: true,
    });
    renderer.limits.maxBatchableTextures = TEXTURES_A_BATCH;
    // It keeps the key of each text that it has drawn: with every changing number one more.
    renderer.gc.addCollection(renderer.canvasText, '_activeTextures', 'hash');
    const addLampBlend = () => {
      renderer.state['blendModesMap'][LAMP_BLEND] = [gl.DST_COLOR, gl.ONE, gl.ZERO, gl.ONE];
    };
    addLampBlend();
    canvas.addEventListener('webglcontextlost', () => restartUnlessRestored(gl));
    canvas.addEventListener('webglcontextrestored', () => {
      this.user = null;
      addLampBlend();
      for (const call of this.restored) call();
    });
    this.renderer = renderer;
    this.renderer3D?.start(gl, canvas);
    return true;
  }

  /** Stage size in units, and how many pixels one unit has. */
  resize(width: number, height: number, resolution: number): void {
    this.resolution = resolution;
    this.pixelWidth = Math.round(width * resolution);
    this.pixelHeight = Math.round(height * resolution);
    this.renderer?.resize(width, height, resolution);
  }

  onRestored(call: () => void): void {
    this.restored.add(call);
  }

  register(renderer3D: Renderer3D): void {
    this.renderer3D = renderer3D;
    if (this.renderer && this.gl && this.canvas) renderer3D.start(this.gl, this.canvas);
  }

  /** Hands the context to one of the libraries. */
  use(user: '2d' | '3d'): void {
    if (this.user === user) return;
    this.user = user;
    if (user === '3d') this.renderer3D?.resetState();
    else if (this.renderer3D) this.renderer?.resetState();
  }

  /** Draws one frame; nothing while the context is lost. */
  draw(stage: Container): void {
    if (!this.renderer || !this.gl || this.gl.isContextLost()) return;
    frame.run('draw');
    for (const picture of this.pictures) picture.draw();
    this.use('2d');
    const begun = performance.now();
    this.renderer.render(stage);
    if (this.freesUnseen) freeUnusedSince(this.renderer, begun);
    this.freesUnseen = false;
  }

  /**
   * Takes the pictures and texts that the next frame doesn't show off the graphics card, and does not wait the minute
   * that PixiJS would. They go there again when they are drawn.
   */
  freeUnseen(): void {
    this.freesUnseen = true;
    this.renderer3D?.freeTextures();
  }
}

function freeUnusedSince({ gc }: WebGLRenderer, time: number): void {
  const usual = gc.maxUnusedTime;
  // The clock goes on before the library reads it.
  gc.maxUnusedTime = performance.now() - time + 2;
  gc.run();
  gc.maxUnusedTime = usual;
}

export const renderHost = new RenderHost();

export const registerRenderer3D = (renderer: Renderer3D): void => renderHost.register(renderer);

/** Milliseconds between looks whether graphics are back. */
export const LOOK_AGAIN = 5000;

/**
 * A browser in which the graphics card has failed twice lets no page draw for two minutes, and never gives a lost context
 * back: the page starts anew as soon as it can draw. Nothing else of the page is interrupted, as a payment.
 */
function restartUnlessRestored(gl: WebGL2RenderingContext): void {
  let looks = 0;
  const timer = setInterval(() => {
    if (!gl.isContextLost()) return clearInterval(timer);
    // A page that comes back into sight gets its context, too, but not at once.
    looks = document.hidden || hasFocusElsewhere() ? 0 : looks + 1;
    if (looks > 1 && document.createElement('canvas').getContext('webgl2')) location.reload();
  }, LOOK_AGAIN);
}

/** To be called before any GPU work of the 3D library; cheap when it has the context already. */
export const use3D = (): void => renderHost.use('3d');
