import { frame } from '../../engine/core';

/** Shows in a corner how many frames are drawn and steps are run in a second, and the longest frame. */
export function showNumbers(): void {
  const panel = document.createElement('pre');
  panel.style.cssText =
    'position:fixed;left:4px;top:4px;margin:0;padding:4px 8px;color:#fff;background:#5e2750b0;pointer-events:none';
  document.body.append(panel);
  let drawn = 0;
  let longest = 0;
  let last = performance.now();
  let secondBegan = last;
  let steps = frame.steps;
  const look = (now: number) => {
    requestAnimationFrame(look);
    drawn++;
    longest = Math.max(longest, now - last);
    last = now;
    if (now - secondBegan < 1000) return;
    panel.textContent = `${drawn} frames  ${frame.steps - steps} steps  ${longest.toFixed(0)} ms`;
    drawn = 0;
    longest = 0;
    steps = frame.steps;
    secondBegan = now;
  };
  requestAnimationFrame(look);
}
