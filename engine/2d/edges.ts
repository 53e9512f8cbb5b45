import type { Node2D } from './node2d';

/** Distances of a node's box to its parent's edges or centre lines, kept when either changes its size. */
export interface Edges {
  left?: number;
  right?: number;
  top?: number;
  bottom?: number;
  centerX?: number;
  centerY?: number;
  /** Widths to choose from: the widest that leaves a margin on the parent. For pictures that fit only some widths. */
  widths?: number[];
}

const MARGIN = 20;

/** Places a node on its parent's edges; two opposite edges also give it its size. */
export function placeOnEdges(node: Node2D, edges: Edges): void {
  const parent = node.parent;
  if (!parent) return;
  const { left, right, top, bottom, centerX, centerY } = edges;
  const { width, height } = parent;
  if (edges.widths)
    node.width = Math.max(...edges.widths.filter((wide, i) => i === 0 || wide <= width - 2 * MARGIN));
  if (left !== undefined && right !== undefined) node.width = (width - left - right) / (node.scaleX || 1);
  if (top !== undefined && bottom !== undefined) node.height = (height - top - bottom) / (node.scaleY || 1);

  if (left !== undefined) node.x = left + node.pivotX * node.scaleX;
  else if (right !== undefined) node.x = width - right - (node.width - node.pivotX) * node.scaleX;
  // The size is asked for before the pivot: a text that is measured by it moves its pivot.
  else if (centerX !== undefined) node.x = width / 2 + centerX - (node.width / 2 - node.pivotX) * node.scaleX;

  if (top !== undefined) node.y = top + node.pivotY * node.scaleY;
  else if (bottom !== undefined) node.y = height - bottom - (node.height - node.pivotY) * node.scaleY;
  else if (centerY !== undefined)
    node.y = height / 2 + centerY - (node.height / 2 - node.pivotY) * node.scaleY;
}
