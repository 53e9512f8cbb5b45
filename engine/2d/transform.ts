import type { Node2D } from './node2d';

export interface Point {
  x: number;
  y: number;
}

const RADIANS = Math.PI / 180;

/** Moves a point from the space of the node's parent into the node's own. A node scaled to nothing has none: NaN. */
export function parentToNode(node: Node2D, point: Point): Point {
  let x = point.x - node.x;
  let y = point.y - node.y;
  if (node.rotation !== 0) {
    const cos = Math.cos(node.rotation * RADIANS);
    const sin = Math.sin(node.rotation * RADIANS);
    const turned = x * cos + y * sin;
    y = y * cos - x * sin;
    x = turned;
  }
  point.x = node.scaleX === 0 ? Number.NaN : x / node.scaleX + node.pivotX;
  point.y = node.scaleY === 0 ? Number.NaN : y / node.scaleY + node.pivotY;
  return point;
}

/** Moves a point from the node's own space into its parent's. */
export function nodeToParent(node: Node2D, point: Point): Point {
  let x = (point.x - node.pivotX) * node.scaleX;
  let y = (point.y - node.pivotY) * node.scaleY;
  if (node.rotation !== 0) {
    const cos = Math.cos(node.rotation * RADIANS);
    const sin = Math.sin(node.rotation * RADIANS);
    const turned = x * cos - y * sin;
    y = x * sin + y * cos;
    x = turned;
  }
  point.x = x + node.x;
  point.y = y + node.y;
  return point;
}
