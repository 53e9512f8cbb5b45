import type { Node2D, PointerInfo } from '../../../engine/2d';
import { clamp } from '../values';

/** What a touch callback hears; exactly one of the flags is true. */
export interface TouchInfo {
  isClick: boolean;
  isBegin: boolean;
  isMove: boolean;
  isEnd: boolean;
  isCancel: boolean;
  /** Stage coordinates. */
  pos: { x: number; y: number };
}

const EVENTS = ['press', 'move', 'release', 'out', 'click'] as const;
type PointerEvent = (typeof EVENTS)[number];

function touchInfo(kind: PointerEvent, pointer: PointerInfo): TouchInfo {
  return {
    isBegin: kind === 'press',
    isMove: kind === 'move',
    isEnd: kind === 'release',
    isCancel: kind === 'out',
    isClick: kind === 'click',
    pos: { x: pointer.stageX, y: pointer.stageY },
  };
}

/** A node and all that it hangs on, the innermost first. */
export const chainOf = (node: Node2D | null): Node2D[] => (node ? [node, ...chainOf(node.parent)] : []);

/** Whether touches reach a node: a view that closes, or has not opened yet, keeps them off all its nodes. */
export const takesTouches = (node: Node2D): boolean => chainOf(node).every((each) => each.touchEnabled);

/** Reports touches of a node: begin, moves while pressed, then end or cancel; and clicks. */
export function registerTouchHander(node: Node2D, callback: (touch: TouchInfo) => void): void {
  // The node remembers a press, so that whoever registers during a touch hears how it goes on.
  const touched: Node2D & { __b_touch?: boolean } = node;
  let pressed = touched.__b_touch === true;
  const hear = (kind: PointerEvent, after?: boolean) =>
    node.on(kind, node, (pointer: PointerInfo) => {
      const counts = pressed || kind === 'press' || kind === 'click';
      if (!counts) return;
      if (after !== undefined) pressed = touched.__b_touch = after;
      callback(touchInfo(kind, pointer));
    });
  hear('press', true);
  hear('move');
  hear('release', false);
  hear('out', false);
  hear('click');
}

/** Removes all listeners of the node's pointer events, also those that others added. */
export function unRegisterTouchHander(node: Node2D): void {
  for (const kind of EVENTS) node.offAll(kind);
}

/**
 * Lets a finger drag the knob of a slider, its child 0, in place of all touch listeners that the node had. It stands
 * at a share of the width at first; the callback hears the share at which it is held.
 */
export function registerKnob(node: Node2D, share: number, callback: (share: number) => void): void {
  const knob = node.getChildAt(0) as Node2D;
  let dragging = false;
  knob.x = node.width * share;
  unRegisterTouchHander(node);
  registerTouchHander(node, (touch) => {
    if (touch.isBegin) dragging = true;
    if (touch.isEnd || touch.isCancel) dragging = false;
    if (!dragging) return;
    knob.x = clamp(node.stageToLocal({ ...touch.pos }).x, 0, node.width);
    knob.y = node.height / 2;
    callback(knob.x / node.width);
  });
}

/**
 * Makes a node a slider: child 0 is the knob, child 1 the label. The callback hears the start value as it
 * is, and then, while the knob is dragged, the value's text with so many decimals.
 */
export function registerAsHSlider(
  node: Node2D,
  value: number | string,
  prefix = '',
  callback?: (value: number | string) => void,
  fullScale = 1,
  decimals = 3,
): void {
  const label = node.getChildAt(1) as Node2D & { text: string };
  const show = (shown: number | string) => {
    label.text = prefix + shown;
    callback?.(shown);
  };
  registerKnob(node, Number(value) / fullScale, (share) => show((share * fullScale).toFixed(decimals)));
  show(value);
}
