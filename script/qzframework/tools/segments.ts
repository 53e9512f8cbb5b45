import type { Point } from '../../../engine/2d';

/** Which side of the line a-b a point lies on; 0 on the line. */
const side = (p: Point, a: Point, b: Point) => (p.x - a.x) * (b.y - a.y) - (p.y - a.y) * (b.x - a.x);

/** Whether the boxes around two segments overlap or touch. */
export function quickReject(a1: Point, a2: Point, b1: Point, b2: Point): boolean {
  const apart = (axis: 'x' | 'y') =>
    Math.max(a1[axis], a2[axis]) < Math.min(b1[axis], b2[axis]) ||
    Math.max(b1[axis], b2[axis]) < Math.min(a1[axis], a2[axis]);
  return !apart('x') && !apart('y');
}

/** False when one segment lies wholly on one side of the other's line. */
export function straddle(a1: Point, a2: Point, b1: Point, b2: Point): boolean {
  return side(a1, b1, b2) * side(a2, b1, b2) <= 0 && side(b1, a1, a2) * side(b2, a1, a2) <= 0;
}

export function isIntersectLineWithLine(a1: Point, a2: Point, b1: Point, b2: Point): boolean {
  return quickReject(a1, a2, b1, b2) && straddle(a1, a2, b1, b2);
}

/** Where two segments cross; null when they don't, or run along each other. */
export function getIntersectPointLineWithLine(a1: Point, a2: Point, b1: Point, b2: Point): Point | null {
  const [dx, dy] = [a2.x - a1.x, a2.y - a1.y];
  const [ex, ey] = [b2.x - b1.x, b2.y - b1.y];
  const determinant = dy * ex - dx * ey;
  if (determinant === 0) return null;
  const x = (dx * ex * (b1.y - a1.y) + dy * ex * a1.x - ey * dx * b1.x) / determinant;
  const y = -(dy * ey * (b1.x - a1.x) + dx * ey * a1.y - ex * dy * b1.y) / determinant;
  const within = (p: Point, q: Point) => (x - p.x) * (x - q.x) <= 0 && (y - p.y) * (y - q.y) <= 0;
  return within(a1, a2) && within(b1, b2) ? { x, y } : null;
}
