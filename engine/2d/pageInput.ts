import type { Stage } from './stage';

export interface KeyInfo {
  /** A code of KeyCode. */
  keyCode: number;
  key: string;
  ctrlKey: boolean;
  altKey: boolean;
  shiftKey: boolean;
  /** Keeps the browser from doing what it would do for this key. */
  preventDefault(): void;
}

export interface WheelInfo {
  /** Above 0 when turned towards the player; about 100 a notch. */
  delta: number;
  stageX: number;
  stageY: number;
}

const LEFT_BUTTON = 0;
const RIGHT_BUTTON = 2;
/** Pixels that a wheel's line and page are worth. */
const WHEEL_UNITS = [1, 33, 600];

/** Whether something else in the page has the keyboard: a text field, also one of a login, a payment, an advert. */
export const hasFocusElsewhere = (): boolean => (document.activeElement ?? document.body) !== document.body;

/** Hands the page's pointers, wheel and keys to the stage. */
export function listenToPage(canvas: HTMLCanvasElement, stage: Stage): void {
  const { pointers } = stage;

  const place = (event: MouseEvent) => {
    const box = canvas.getBoundingClientRect();
    stage.pointerX = (event.clientX - box.left) / stage.clientScaleX;
    stage.pointerY = (event.clientY - box.top) / stage.clientScaleY;
    return [stage.pointerX, stage.pointerY] as const;
  };
  const isMouse = (event: PointerEvent) => event.pointerType === 'mouse';

  canvas.addEventListener('pointerdown', (event) => {
    const [x, y] = place(event);
    // The canvas hears this pointer until it is lifted, also beyond the page's edge.
    try {
      canvas.setPointerCapture(event.pointerId);
    } catch {
      // A script of others has made this touch: there is no finger to hold.
    }
    if (event.button === RIGHT_BUTTON) stage.event('rightpress', { stageX: x, stageY: y });
    else if (event.button === LEFT_BUTTON) pointers.press(event.pointerId, x, y);
  });
  canvas.addEventListener('pointermove', (event) => {
    const [x, y] = place(event);
    // A mouse button let go where nobody could hear it.
    if (isMouse(event) && event.buttons === 0 && pointers.isPressed(event.pointerId)) {
      pointers.cancel(event.pointerId);
    }
    pointers.move(event.pointerId, x, y);
  });
  canvas.addEventListener('pointerup', (event) => {
    const [x, y] = place(event);
    if (event.button === RIGHT_BUTTON) stage.event('rightrelease', { stageX: x, stageY: y });
    else if (event.button === LEFT_BUTTON) pointers.release(event.pointerId, x, y, !isMouse(event));
  });
  // An advert that opens under the finger may take it away.
  for (const end of ['pointercancel', 'lostpointercapture'] as const) {
    canvas.addEventListener(end, (event) => {
      if (pointers.isPressed(event.pointerId)) pointers.cancel(event.pointerId);
    });
  }
  canvas.addEventListener('pointerleave', (event) => {
    if (!pointers.isPressed(event.pointerId)) pointers.cancel(event.pointerId);
  });
  canvas.addEventListener('contextmenu', (event) => event.preventDefault());
  canvas.addEventListener(
    'wheel',
    (event) => {
      event.preventDefault();
      const [stageX, stageY] = place(event);
      const info: WheelInfo = { delta: event.deltaY * WHEEL_UNITS[event.deltaMode], stageX, stageY };
      stage.event('wheel', info);
    },
    { passive: false },
  );
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) pointers.cancelAll();
  });

  const held = new Map<number, KeyInfo>();
  const infoOf = (event: KeyboardEvent): KeyInfo => {
    const { keyCode, key, ctrlKey, altKey, shiftKey } = event;
    return { keyCode, key, ctrlKey, altKey, shiftKey, preventDefault: () => event.preventDefault() };
  };
  window.addEventListener('keydown', (event) => {
    if (hasFocusElsewhere()) return;
    held.set(event.keyCode, infoOf(event));
    stage.event('keydown', infoOf(event));
  });
  window.addEventListener('keyup', (event) => {
    if (held.delete(event.keyCode) || !hasFocusElsewhere()) stage.event('keyup', infoOf(event));
  });
  // A page that has lost the keyboard hears of no release.
  window.addEventListener('blur', () => {
    for (const info of held.values()) stage.event('keyup', info);
    held.clear();
  });
}
