import type { PanelNode } from '../panelHost';

export type TouchPhase = 'began' | 'moved' | 'ended' | 'cancelled' | 'click';

/** Turns a node's pointer events into phases; moves count only while the node is pressed. */
export function registerTouchHander(
  node: PanelNode,
  callback: (phase: TouchPhase, x: number, y: number) => void,
): void {
  let pressed = false;
  node.on('press', (x, y) => {
    pressed = true;
    callback('began', x, y);
  });
  node.on('move', (x, y) => {
    if (pressed) callback('moved', x, y);
  });
  node.on('release', (x, y) => {
    pressed = false;
    callback('ended', x, y);
  });
  node.on('out', (x, y) => {
    pressed = false;
    callback('cancelled', x, y);
  });
  node.on('click', (x, y) => callback('click', x, y));
}
