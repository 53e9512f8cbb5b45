/*
 * Draws flat patterns as lists of coloured polygons and hands them to `flat`, which makes the
 * surface. Where shapes overlap, a small `z` sets the upper ones off from those below, so they
 * don't share a plane. `tiles` draws its chances from a seeded source, so the same settings give
 * the same wall, but another draw anywhere in its loops would change what comes after it. `disc`
 * and `decal` use no chance at all.
 */
import { seeded } from '../../../dev/chance';
import { clamp, DEGREE, lerp, type Vec } from '../../math';
import type { Decal, Disc, Look, Tiles } from './kinds';
import { arc, outlineOf } from './outline';
import { flat, type Polygon, type Surface } from './surface';

const field = (x0: number, y0: number, x1: number, y1: number): Vec[] => [
  [x0, y0],
  [x1, y0],
  [x1, y1],
  [x0, y1],
];

/** A wall or floor of `s`, standing on y 0. */
export function tiles({ pat, n, s, len = 1, dk = 0.5, tone, seed = 3, c }: Tiles & Look): Surface {
  const [width, height] = s;
  const colors = [c!].flat();
  const chance = seeded(seed);
  // Without a `tone` nothing is drawn by chance and the ramp stays undefined, which leaves the
  // shade to the look.
  const shade = () => tone && lerp(tone[0], tone[1], chance());
  const left = -width / 2;
  const polygons: Polygon[] = [];
  if (pat === 'stripes')
    for (let i = 0; i < n; i++)
      polygons.push({
        points: field(left + (width * i) / n, 0, left + (width * (i + 1)) / n, height),
        color: colors[i % colors.length],
      });
  else if (pat === 'planks')
    for (let i = 0; i < n; i++) {
      let from = left;
      // Shortens the first plank of a row so that joints of neighbouring rows don't line up. The
      // cut stays below 0.6 of `len` and a plank is at least 0.7 long, so something is left.
      let cut = chance() * len * 0.6;
      while (from < -left - 1e-6) {
        let to = Math.min(-left, from + len * (0.7 + 0.6 * chance()) - cut);
        cut = 0;
        // A remainder shorter than a quarter of `len` is added to this plank instead of becoming a
        // sliver.
        if (-left - to < len * 0.25) to = -left;
        polygons.push({
          points: field(from, (height * i) / n, to, (height * (i + 1)) / n),
          color: colors[Math.floor(chance() * colors.length)],
          ramp: shade(),
        });
        from = to;
      }
    }
  else {
    const side = width / n;
    // Rounded so that whole tiles fit the height: a height of 2.4 with sides of 1 gives 2 rows,
    // each 1.2 high.
    const rows = Math.round(height / side);
    const rise = height / rows;
    // The first colour fills the whole field; the diamonds of the second lie on it, centred on the
    // grid's crossings.
    polygons.push({ points: field(left, 0, -left, height), color: colors[0] });
    for (let j = 0; j <= rows; j++)
      for (let i = 0; i <= n; i++) {
        const [x, y] = [left + side * i, rise * j];
        const tips = [
          [x - side * dk, y],
          [x, y - rise * dk],
          [x + side * dk, y],
          [x, y + rise * dk],
        ];
        // Diamonds on the border are cut off by pulling their tips back to the edge, which leaves
        // halves at the sides and quarters in the corners. At `dk` 0.5, neighbours touch at their
        // tips.
        const points = tips.map(([a, b]) => [clamp(a, left, -left), clamp(b, 0, height)]);
        polygons.push({ points, color: colors[1], ramp: shade(), z: 0.001 });
      }
  }
  return flat(polygons, 0, [
    [left, 0],
    [-left, height],
  ]);
}

/** Rings in a plane; each can be cut into parts of two colours. */
export function disc({ rings, seg = 48 }: Disc): Surface {
  const polygons: Polygon[] = [];
  let inner = 0;
  // Rings must come from the inside out, since each starts where the last one ended.
  for (const [outer, color, parts = 1, other] of rings) {
    if (inner === 0 && parts === 1)
      polygons.push({ points: arc(outer, outer, 0, 360, seg).slice(0, -1), color });
    else {
      // a whole ring is cut too: a polygon can't close round a hole
      const cuts = parts === 1 ? seg : parts;
      // Keeps the rim about as fine as `seg` asks: 48 in 5 parts gives 10 steps a part.
      const steps = parts === 1 ? 1 : Math.max(1, Math.round(seg / parts));
      for (let i = 0; i < cuts; i++) {
        const [from, to] = [(360 * i) / cuts, (360 * (i + 1)) / cuts];
        const rim = arc(outer, outer, from, to, steps);
        // Runs backwards to close the polygon behind the rim; at the centre it shrinks to a single
        // point.
        const back = inner ? arc(inner, inner, to, from, steps) : [[0, 0]];
        polygons.push({ points: [...rim, ...back], color: other && i % 2 ? other : color });
      }
    }
    inner = outer;
  }
  return flat(polygons, 0, [
    [-inner, -inner],
    [inner, inner],
  ]);
}

/** Flat shapes on one plane, each a little above the last. */
export function decal({ list }: Decal): Surface {
  return flat(
    list.map(({ shape, at = [0, 0], turn = 0, c, v, z, dome }, i) => {
      const [sin, cos] = [Math.sin(turn * DEGREE), Math.cos(turn * DEGREE)];
      // A shape is turned about its own origin first and moved afterwards.
      const points = outlineOf(shape).map(([x, y]) => [x * cos - y * sin + at[0], x * sin + y * cos + at[1]]);
      return { points, color: c, ramp: v, z: z ?? i * 0.0012, dome: dome ? [...at, dome] : undefined };
    }),
  );
}
