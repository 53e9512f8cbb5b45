import type { TouchInfo } from '../tools/touch';

/**
 * A hidden gesture: within one touch the finger swings across its first point, to the left first, as often as
 * asked. Returns a touch handler that calls `done` once a touch.
 */
export function swingGesture(distance: number, swings: number, done: () => void): (e: TouchInfo) => void {
  let origin = 0;
  let isRightward = true;
  let count = 0;
  let bFired = false;
  return ({ isBegin, isMove, pos }) => {
    if (isBegin) {
      origin = pos.x;
      isRightward = true;
      count = 0;
      bFired = false;
    }
    if (!isMove) return;
    const gone = isRightward ? origin - pos.x : pos.x - origin;
    if (gone > distance) {
      count++;
      console.log(isRightward ? 'turn left' : 'turn right', count);
      isRightward = !isRightward;
    }
    if (bFired || count < swings) return;
    bFired = true;
    done();
  };
}
