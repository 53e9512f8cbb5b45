/*
 * Makes and reworks flat outlines as lists of points. Named shapes come out of the `SHAPES` table,
 * which draws on small helpers for arcs, rectangles and evenly turned points; `outlineOf` looks a
 * shape up and sees to it that the result runs counter-clockwise. `inset` needs that order,
 * because it takes the left-hand side of an edge as the inside. `curve` and `soften` smooth lines
 * of any dimension and don't depend on the direction. Nothing here keeps state, but a result can
 * be the very array that was passed in, so callers should not change it in place.
 */
import { clamp, DEGREE, lerp, TURN, type Vec } from '../../math';

/** A flat shape by name and sizes, such as `["arch", width, height]`, or plain points counter-clockwise. */
export type Outline = [string, ...number[]] | Vec[];

/** Catmull-Rom curve through points of any dimension, `steps` pieces a span. */
export function curve(points: Vec[], steps: number, closed = false): Vec[] {
  const count = points.length;
  // A closed line wraps round for the neighbours of a span; an open one repeats its end points, so
  // the first and last spans have four points to work with too.
  const at = (i: number) => points[closed ? (i + count) % count : clamp(i, 0, count - 1)];
  const line: Vec[] = [];
  for (let i = 0; i < (closed ? count : count - 1); i++)
    for (let k = 0; k < steps; k++) {
      const t = k / steps;
      const [a, b, c, d] = [at(i - 1), at(i), at(i + 1), at(i + 2)];
      line.push(
        b.map(
          (_, q) =>
            b[q] +
            (t *
              (c[q] -
                a[q] +
                t * (2 * a[q] - 5 * b[q] + 4 * c[q] - d[q] + t * (3 * (b[q] - c[q]) + d[q] - a[q])))) /
              2,
        ),
      );
    }
  // Spans give their start but not their end, so an open line needs its last point added: 3 points
  // with 4 steps make 2 * 4 + 1 = 9, while a closed line makes 12.
  return closed ? line : [...line, points[count - 1]];
}

/** Straight on by more than this cosine, a corner stays as it is. */
const STRAIGHT = 0.93;

/** Rounds the corners of a line of any dimension with quadratic curves. */
export function soften(points: Vec[], radius: number, closed = false, steps = 2): Vec[] {
  if (!radius) return points;
  const count = points.length;
  return points.flatMap((corner, i) => {
    if (!closed && (i === 0 || i === count - 1)) return [corner];
    const away = (other: Vec) => other.map((v, k) => v - corner[k]);
    const [before, after] = [away(points[(i + count - 1) % count]), away(points[(i + 1) % count])];
    const [back, on] = [Math.hypot(...before), Math.hypot(...after)];
    // A corner that coincides with a neighbour has no direction to it and would lead to a division
    // by zero, so it yields no points.
    if (back < 1e-6 || on < 1e-6) return [];
    // Cosine between the ways to both neighbours: -1 is straight on, 0 a right angle. Below -0.93
    // the line turns by less than about 21 degrees and is left alone.
    const bend = before.reduce((sum, v, k) => sum + v * after[k], 0) / back / on;
    if (bend < -STRAIGHT) return [corner];
    // At 0.45 of an edge, the curves from its two ends use up 0.9 of it at most and can't cross.
    const reach = Math.min(radius, back * 0.45, on * 0.45);
    // A quadratic curve with the corner as its control point; as offsets are measured from the
    // corner, the middle term vanishes. With 2 steps, the middle point lies a quarter of `reach`
    // along both edges.
    return Array.from({ length: steps + 1 }, (_, k) => {
      const t = k / steps;
      return corner.map(
        (v, q) => v + ((1 - t) ** 2 * before[q] * reach) / back + (t ** 2 * after[q] * reach) / on,
      );
    });
  });
}

/** Points on an ellipse from one angle (degrees) to another, both included. */
export const arc = (
  rx: number,
  ry: number,
  from: number,
  to: number,
  count: number,
  [x, y] = [0, 0],
): Vec[] =>
  Array.from({ length: count + 1 }, (_, i) => {
    const angle = lerp(from, to, i / count) * DEGREE;
    return [x + rx * Math.cos(angle), y + ry * Math.sin(angle)];
  });

const around = (count: number, point: (angle: number, i: number) => Vec): Vec[] =>
  Array.from({ length: count }, (_, i) => point((i / count) * TURN, i));

const rect = (w: number, h: number): Vec[] => [
  [-w / 2, -h / 2],
  [w / 2, -h / 2],
  [w / 2, h / 2],
  [-w / 2, h / 2],
];

/** Strip that hangs from y 0 and ends in scallops. */
function hem(width: number, height: number, count: number, depth: number): Vec[] {
  const points: Vec[] = [
    [width / 2, 0],
    [-width / 2, 0],
  ];
  // Neighbouring scallops share an end point, so those after the first begin at k = 1. The bottom
  // runs left to right, which closes the strip counter-clockwise.
  for (let i = 0; i < count; i++)
    for (let k = i ? 1 : 0; k <= 5; k++)
      points.push([
        -width / 2 + (width * (i + k / 5)) / count,
        -height + depth * (1 - Math.sin((Math.PI * k) / 5) ** 0.7),
      ]);
  return points;
}

const SHAPES: Record<string, (...sizes: number[]) => Vec[]> = {
  rect,
  round: (w, h, radius = 0.05, steps = 3) => soften(rect(w, h), radius, true, steps),
  // The arc includes both 0 and 360 degrees, the same point, so the last is dropped. A missing or
  // zero `ry` gives a true circle.
  circle: (rx, ry, count) => arc(rx, ry || rx, 0, 360, count || 24).slice(0, -1),
  arch: (w, h, rise = w / 2, count = 16) => [
    [-w / 2, 0],
    [w / 2, 0],
    ...arc(w / 2, rise, 0, 180, count, [0, h - rise]),
  ],
  heart: (w, _, count) =>
    around(count || 20, (t) => [
      (w / 2) * Math.sin(t) ** 3,
      (w / 32) * (13 * Math.cos(t) - 5 * Math.cos(2 * t) - 2 * Math.cos(3 * t) - Math.cos(4 * t)) + 0.06 * w,
    ]).reverse(),
  // Tips and notches alternate, beginning with a tip at the top; the minus before the sine makes
  // the turn counter-clockwise.
  star: (r, tips = 5, inner = 0.5, soft = 0.18) =>
    soften(
      around(2 * tips, (t, i) => {
        const reach = i % 2 ? r * inner : r;
        return [-reach * Math.sin(t), reach * Math.cos(t)];
      }),
      r * soft,
      true,
    ),
  flower: (r, petals = 5, steps = 4) =>
    around(petals * steps, (t) => {
      const reach = r * (0.62 + 0.38 * Math.abs(Math.cos((t * petals) / 2)) ** 0.8);
      return [reach * Math.cos(t), reach * Math.sin(t)];
    }),
  leaf: (w, h) => [
    [0, 0],
    [w / 2, h * 0.4],
    [w * 0.36, h * 0.7],
    [0, h],
    [-w * 0.36, h * 0.7],
    [-w / 2, h * 0.4],
  ],
  hem,
};

/**
 * Shoelace formula: positive when the points run counter-clockwise.
 */
const signedArea = (points: Vec[]): number =>
  points.reduce((sum, [x, y], i) => {
    const [nx, ny] = points[(i + 1) % points.length];
    return sum + (x * ny - nx * y) / 2;
  }, 0);

/** The points of a shape, counter-clockwise. */
export function outlineOf(shape: Outline): Vec[] {
  const named = typeof shape[0] === 'string';
  const draw = named ? SHAPES[shape[0] as string] : undefined;
  if (named && !draw) throw new Error(`There is no shape "${shape[0]}"`);
  const points = draw ? draw(...(shape.slice(1) as number[])) : (shape as Vec[]);
  return signedArea(points) < 0 ? [...points].reverse() : points;
}

/** The same outline, smaller by a margin all round. */
export function inset(points: Vec[], margin: number): Vec[] {
  // Unit normal to the left of the edge from a to b. Two equal points give a zero vector instead
  // of a division by zero.
  const inward = (a: Vec, b: Vec): Vec => {
    const length = Math.hypot(b[0] - a[0], b[1] - a[1]) || 1;
    return [(a[1] - b[1]) / length, (b[0] - a[0]) / length];
  };
  return points.map((corner, i) => {
    const before = inward(points[(i + points.length - 1) % points.length], corner);
    const after = inward(corner, points[(i + 1) % points.length]);
    const sum = [before[0] + after[0], before[1] + after[1]];
    const length = Math.hypot(...sum) || 1;
    const way = [sum[0] / length, sum[1] / length];
    // The corner must go further than the margin for both edges to move by it. At a right angle
    // the product is 0.707, so a margin of 0.1 gives a reach of 0.141, which is 0.1 along both
    // axes. The floor of 0.5 keeps sharp corners from shooting off: they move twice the margin at
    // most.
    const reach = margin / Math.max(0.5, way[0] * before[0] + way[1] * before[1]);
    return [corner[0] + way[0] * reach, corner[1] + way[1] * reach];
  });
}
