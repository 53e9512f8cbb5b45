import { frame } from '../core/frame';
import { renderHost } from '../renderHost';
import { refreshTexts } from './label';
import { hasFocusElsewhere, listenToPage } from './pageInput';
import { stage } from './stage';

/** Pictures are drawn for two pixels a unit: more would cost and show nothing. */
const MAX_RESOLUTION = 2;

/** Its share of the height. What takes less, as a browser's bars do, is not a keyboard. */
const SMALLEST_KEYBOARD = 0.25;

let known = { width: 0, height: 0 };

/** What the page has for the game. */
export function pageSize(): { width: number; height: number } {
  const { clientWidth, clientHeight } = document.documentElement;
  // iPhones give the window only what shows of an enlarged page.
  const width = Math.max(window.innerWidth, clientWidth);
  const height = Math.max(window.innerHeight, clientHeight);
  // On some phones the keyboard of a login takes half the height, and gives it back.
  const isForKeyboard =
    hasFocusElsewhere() && width === known.width && height < known.height * (1 - SMALLEST_KEYBOARD);
  if (!isForKeyboard) known = { width, height };
  return known;
}

/** Shows the whole stage as large as the page allows, in its middle. */
function fitCanvas(): void {
  const { canvas } = renderHost;
  if (!canvas) return;
  const page = pageSize();
  const scale = Math.min(page.width / stage.width, page.height / stage.height) || 1;
  const [width, height] = [stage.width * scale, stage.height * scale];
  Object.assign(canvas.style, {
    position: 'absolute',
    width: `${width}px`,
    height: `${height}px`,
    left: `${(page.width - width) / 2}px`,
    top: `${(page.height - height) / 2}px`,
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
  // Some scripts of others put a timer in place of the browser's function, and it tells no time.
  const tick = (now = performance.now()) => {
    requestAnimationFrame(tick);
    const steps = frame.advance(now - last);
    last = now;
    if (steps > 0) draw();
  };
  requestAnimationFrame(tick);
  return true;
}
