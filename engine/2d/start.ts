import { frame } from '../core/frame';
import { renderHost } from '../renderHost';
import { refreshTexts } from './label';
import { listenToPage } from './pageInput';
import { stage } from './stage';

/** Pictures are drawn for two pixels a unit: more would cost and show nothing. */
const MAX_RESOLUTION = 2;

/** Shows the whole stage as large as the page allows, in its middle. */
function fitCanvas(): void {
  const { canvas } = renderHost;
  if (!canvas) return;
  const scale = Math.min(window.innerWidth / stage.width, window.innerHeight / stage.height) || 1;
  const [width, height] = [stage.width * scale, stage.height * scale];
  Object.assign(canvas.style, {
    position: 'absolute',
    width: `${width}px`,
    height: `${height}px`,
    left: `${(window.innerWidth - width) / 2}px`,
    top: `${(window.innerHeight - height) / 2}px`,
    touchAction: 'none',
    // A held finger turns her or keeps a note. Safari would open its loupe or a menu.
    userSelect: 'none',
    webkitUserSelect: 'none',
    webkitTouchCallout: 'none',
    webkitTapHighlightColor: 'transparent',
  });
  stage.clientScaleX = scale;
  stage.clientScaleY = scale;
  renderHost.resize(stage.width, stage.height, Math.min(scale * window.devicePixelRatio, MAX_RESOLUTION));
}

/** Sets the size of the stage in units; all of it stays visible. */
export function setStageSize(width: number, height: number): void {
  stage.root.size(width, height);
  fitCanvas();
  stage.event('resize');
}

let lastFailure = '';

function draw(): void {
  try {
    renderHost.draw(stage.root.pixi);
  } catch (error) {
    // The same failure comes back sixty times a second: one line is enough.
    if (String(error) !== lastFailure) console.error('drawing failed', error);
    lastFailure = String(error);
  }
}

export interface EngineOptions {
  canvas: HTMLCanvasElement;
  width: number;
  height: number;
}

/** Starts drawing and the game's clock on a canvas of the page; false where the browser has no WebGL 2. */
export async function startEngine({ canvas, width, height }: EngineOptions): Promise<boolean> {
  if (!(await renderHost.start(canvas))) return false;
  setStageSize(width, height);
  listenToPage(canvas, stage);
  refreshTexts(stage.root);
  window.addEventListener('resize', fitCanvas);

  let last = performance.now();
  const tick = (now: number) => {
    requestAnimationFrame(tick);
    const steps = frame.advance(now - last);
    last = now;
    if (steps > 0) draw();
  };
  requestAnimationFrame(tick);
  return true;
}
