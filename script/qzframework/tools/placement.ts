import type { Node2D, Point } from '../../../engine/2d';
import { drawing } from '../drawing';

/** Puts a node at shares of the stage's width and height. */
export function widget(h: number, v: number, node: Node2D): void {
  const point = { x: drawing.stage.width * h, y: drawing.stage.height * v };
  node.parent?.stageToLocal(point);
  node.x = point.x;
  node.y = point.y;
}

/** Centres a node's box at shares of its parent's size. */
export function center(node: Node2D, h = 0.5, v = 0.5): void {
  centerX(node, h);
  centerY(node, v);
}

export function hCenter(node: Node2D): void {
  centerX(node, 0.5);
}

export function vCenter(node: Node2D): void {
  centerY(node, 0.5);
}

function centerX(node: Node2D, share: number): void {
  const { parent } = node;
  if (parent) node.x = parent.width * share - node.width / 2 + node.pivotX;
}

function centerY(node: Node2D, share: number): void {
  const { parent } = node;
  if (parent) node.y = parent.height * share - node.height / 2 + node.pivotY;
}

/** Puts the node's own point at a share of the parent's width. */
export function hPersent(node: Node2D, share = 0.5): void {
  const { parent } = node;
  if (parent) node.x = parent.width * share;
}

interface Span {
  length: number;
  pivot: number;
  place: (at: number) => void;
}

function lineUp(spans: Span[], room: number, space: number, anchor: number): void {
  const total = spans.reduce((sum, span) => sum + span.length, (spans.length - 1) * space);
  // Only a centred line takes its own length off; any other anchor is where it begins.
  let cursor = room * anchor - (anchor === 0.5 ? total / 2 : 0);
  for (const span of spans) {
    span.place(cursor + span.pivot);
    cursor += span.length + space;
  }
}

const visibleChildren = (node: Node2D) => node.children.filter((child) => child.visible);

/** Lines the visible children up in a row. */
export function layoutH(node: Node2D, space = 8, anchor = 0.5, withScale = true): void {
  const spans = visibleChildren(node).map((child) => {
    const scale = withScale ? child.scaleX : 1;
    const place = (at: number) => {
      child.x = at;
    };
    return { length: child.width * scale, pivot: child.pivotX * scale, place };
  });
  lineUp(spans, node.width, space, anchor);
}

/** Lines the visible children up in a column. */
export function layoutV(node: Node2D, space = 8, anchor = 0.5): void {
  const spans = visibleChildren(node).map((child) => {
    const place = (at: number) => {
      child.y = at;
    };
    return { length: child.height * child.scaleY, pivot: child.pivotY * child.scaleY, place };
  });
  lineUp(spans, node.height, space, anchor);
}

/** Whether a stage point lies inside the node's unscaled box, edges excluded. */
export function isContain(node: Node2D | null | undefined, point: Point): boolean {
  if (!node || node.destroyed) return false;
  const { x: left, y: top } = node.localToStage({ x: 0, y: 0 });
  return left < point.x && point.x < left + node.width && top < point.y && point.y < top + node.height;
}
