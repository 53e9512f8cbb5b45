import type { Node2D, Rect } from './node2d';
import { parentToNode } from './transform';

const inside = (rect: Rect, x: number, y: number): boolean =>
  x >= rect.x && x < rect.x + rect.width && y >= rect.y && y < rect.y + rect.height;

/** Whether a point of the node's own space lies where the node itself takes touches. */
function covers(node: Node2D, x: number, y: number): boolean {
  if (node.hitArea) return node.hitArea.hits.some((rect) => inside(rect, x, y));
  const { drawnGraphics } = node;
  const width = node.width || (drawnGraphics?.extentX ?? 0);
  const height = node.height || (drawnGraphics?.extentY ?? 0);
  return x >= 0 && x < width && y >= 0 && y < height;
}

/**
 * The topmost node at a point of `node`'s parent that takes touches: one that listens to the pointer. Hidden
 * nodes take none, transparent ones do. A hole in a hit area lets the touch through the node and all that
 * hangs on it.
 */
export function hitTest(node: Node2D, parentX: number, parentY: number): Node2D | null {
  if (!node.visible || !node.touchEnabled) return null;
  const { x, y } = parentToNode(node, { x: parentX, y: parentY });
  if (Number.isNaN(x) || Number.isNaN(y)) return null;
  if (node.hitArea?.unhits.some((rect) => inside(rect, x, y))) return null;
  if (!node.cutsContent || (x >= 0 && x < node.width && y >= 0 && y < node.height)) {
    const children = node.childrenAsDrawn();
    for (let i = children.length - 1; i >= 0; i--) {
      const hit = hitTest(children[i], x, y);
      if (hit) return hit;
    }
  }
  return node.listensToPointer && covers(node, x, y) ? node : null;
}
