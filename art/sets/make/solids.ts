/*
 * Turns descriptions of pieces into surfaces, each in its own frame. Round, swept and hanging
 * pieces compute rows of points and hand them to sheet, while a slab joins walls from sheet with a
 * front from flat, and a box is a slab laid down. The order of the points decides which way a
 * surface faces, so reversing a loop or the rows turns it inside out.
 */
import { Matrix4 } from 'three';
import { seeded } from '../../../dev/chance';
import {
  add,
  clamp,
  cross,
  DEGREE,
  dot,
  lerp,
  scale,
  smooth,
  steps,
  subtract,
  TURN,
  unit,
  type Vec,
} from '../../math';
import type { Blob, Box, Cloth, Lathe, Slab, Sweep } from './kinds';
import { arc, curve, inset, outlineOf, soften } from './outline';
import { flat, type Surface, sheet, transformed } from './surface';

/** Angles all round about in degrees; the seam is at the back. */
const roundAbout = (count: number) => steps(-180, 180, count).map((degrees) => degrees * DEGREE);

/**
 * Each point of the softened profile becomes a row. A stretch that rises faces outwards, one that
 * comes back down faces inwards.
 */
export function lathe({ p, r = 0.012, rn = 2, seg = 24, sx = 1, sz = 1, hem, fold }: Lathe): Surface {
  const line = soften(p, r, false, rn);
  const rows = line.map(([radius, y], j) =>
    roundAbout(seg).map((angle) => {
      const up = j / (line.length - 1);
      // Folds fade when fold[2] is negative: with -0.5 they are full at the first row, half as
      // deep at up = 0.25 and gone from 0.5 on.
      const open = fold ? clamp(1 + up / fold[2]) : 0;
      const reach = radius * (fold ? 1 + fold[1] * open * Math.cos(angle * fold[0]) : 1);
      // Only the first row hangs down: with hem[0] = 8 in eight arcs that come back to the plain
      // rim every 45 degrees.
      const drop = hem && j === 0 ? hem[1] * Math.abs(Math.sin((angle * hem[0]) / 2)) ** 0.65 : 0;
      return [reach * Math.sin(angle) * sx, y - drop, reach * Math.cos(angle) * sz];
    }),
  );
  return sheet(rows, { closed: true, poles: true });
}

export function slab({ shape, d = 0.02, r = 0.006, holes = [], sides = true }: Slab): Surface[] {
  const rim = outlineOf(shape);
  // Part of the wall stays upright however thin the slab: d = 0.004 allows a bevel of 0.0036, not
  // 0.006.
  const bevel = Math.min(r, d * 0.9);
  // Reversing a hole's outline turns its walls round to face into the opening.
  const cuts = holes.map((hole) => {
    const [x, y] = hole.at ?? [0, 0];
    return outlineOf(hole.shape)
      .map(([a, b]) => [a + x, b + y])
      .reverse();
  });
  const edge = (points: Vec[]): Surface => {
    const loop = (margin: number, z: number) => {
      const line = margin ? inset(points, margin) : points;
      return [...line, line[0]].map(([x, y]) => [x, y, z]);
    };
    const rows = bevel
      ? [loop(0, 0), loop(0, d - bevel), loop(bevel * 0.3, d - bevel * 0.3), loop(bevel, d)]
      : [loop(0, 0), loop(0, d)];
    // A bevel ends with the normal of the front, so shading runs on without a crease. The front is
    // drawn in by the same bevel; if the two differed, a gap would open.
    return { ...sheet(rows, { closed: true, lastNormal: bevel ? [0, 0, 1] : undefined }), part: 'side' };
  };
  const top = (points: Vec[]) => (d > 0 && bevel > 0 ? inset(points, bevel) : points);
  const front: Surface = { ...flat([{ points: top(rim), holes: cuts.map(top) }], d), part: 'front' };
  return d > 0 && sides ? [edge(rim), ...cuts.map(edge), front] : [front];
}

/** Lies a flat thing down: its front looks up. */
const DOWN = new Matrix4().makeRotationX(-Math.PI / 2);

/**
 * The slab's thickness becomes the height, as DOWN takes z to y: the box stands on y = 0 and only
 * its upper edge is bevelled.
 */
export function box({ s, c4, r, bottom, sides }: Box): Surface[] {
  const [width, height, depth] = s;
  const corner = c4 ?? Math.min(0.02, width * 0.2, depth * 0.2);
  const foot = soften(outlineOf(['rect', width, depth]), corner, true, 1);
  const parts = slab({ k: 'slab', shape: foot, d: height, r: r ?? Math.min(0.012, height * 0.3), sides });
  const solid = parts.map((part) => transformed(part, DOWN));
  if (!bottom) return solid;
  return [...solid, transformed(flat([{ points: foot }]), new Matrix4().makeRotationX(Math.PI / 2))];
}

export function sweep(piece: Sweep): Surface {
  const { shape, spline, round, open, up, w = 0.02, n = 8 } = piece;
  const closed = Boolean(shape);
  const raw = (shape ? outlineOf(shape) : piece.path!).map(([x, y, z = 0]) => [x, y, z]);
  const path = spline ? curve(raw, spline, closed) : round ? soften(raw, round, closed, 3) : raw;
  const line = piece.sec ? soften(piece.sec, piece.sr ?? 0.006, !open, 1) : arc(w, w, 0, 360, n).slice(0, -1);
  const section = open ? line : [...line, line[0]];
  const last = path.length - 1;
  let side = unit(up ?? [0, 0, 1]);
  const rows = path.map((point, i) => {
    // A closed line wraps round: with five points, the first has the fifth before it. An open one
    // clamps, so at either end one difference is zero and way takes the other.
    const before = path[closed ? (i + last) % (last + 1) : Math.max(0, i - 1)];
    const after = path[closed ? (i + 1) % (last + 1) : Math.min(last, i + 1)];
    const [came, goes] = [unit(subtract(point, before)), unit(subtract(after, point))];
    const isEnd = !closed && (i === 0 || i === last);
    const way = isEnd ? (i === 0 ? goes : came) : unit(add(came, goes));
    if (!up && i === 0 && Math.abs(dot(side, way)) > 0.9) side = [0, 1, 0];
    const across = unit(cross(up ? unit(up) : side, way));
    // Without up, side is handed on from point to point to keep the section from spinning, so the
    // points must be visited in order.
    side = cross(way, across);
    // corners are cut along their middle, where the section is longer
    const wider = isEnd ? 1 : 1 / Math.max(0.6, Math.sqrt((1 + dot(came, goes)) / 2));
    // At a right angle wider is 1 / 0.707 = 1.41; the floor of 0.6 stops sharper corners at 1.67.
    return section.map(([x, y]) => add(point, add(scale(across, x * wider), scale(side, y))));
  });
  if (closed) rows.push(rows[0]);
  return sheet(rows, { closed: !open, closedAlong: closed });
}

/**
 * Hangs from y = 0 down to -h. Rows start at the lower edge (v = 1), which makes the cloth face
 * +z.
 */
export function cloth(piece: Cloth): Surface {
  const { w, h, folds, per = 5, nv = 10, depth = 0.04, scallop = 0, seed = 1 } = piece;
  const outline = piece.shape ?? [
    [0, 1, 0, 0],
    [1, 1, 0, 0],
  ];
  const chance = seeded(seed);
  const shift = Array.from({ length: folds + 1 }, () => chance() - 0.5);
  const height = Array.from({ length: folds + 1 }, () => 0.7 + 0.6 * chance());
  const at = (v: number): Vec => {
    const i = Math.max(
      0,
      outline.findLastIndex(([from], k) => v > from && k < outline.length - 1),
    );
    const [a, b] = [outline[i], outline[i + 1]];
    const t = smooth(a[0], b[0], v);
    return a.map((value, k) => lerp(value, b[k] ?? 0, t));
  };
  const columns = folds * per;
  const rows = steps(1, 0, nv).map((v) => {
    const [, width, aside = 0, forward = 0] = at(v);
    return steps(0, 1, columns).map((u) => {
      // At u = 1 the floor would give folds itself; the cap keeps fold + 1 inside lists that hold
      // folds + 1 numbers.
      const fold = Math.min(folds - 1, Math.floor(u * folds));
      const between = (list: number[]) => lerp(list[fold], list[fold + 1], u * folds - fold);
      const wave = Math.cos(TURN * (u * folds + between(shift) * 0.2));
      const hem = scallop * v * Math.abs(Math.sin(Math.PI * u * (piece.sn ?? folds)));
      return [
        (u - 0.5) * w * width + aside + depth * 0.12 * Math.sin(2 * TURN * u * folds),
        -h * v - hem,
        depth * between(height) * (0.75 + 0.25 * v) * wave + forward,
      ];
    });
  });
  return sheet(rows);
}

/** How far a union of balls reaches from the origin in a direction; a high power keeps the creases. */
function reachOf({ lobes, pow = 9 }: Blob): (way: Vec) => number {
  return (way) => {
    let sum = 0;
    for (const [x, y, z, r] of lobes) {
      const middle = dot(way, [x, y, z]);
      const inside = r * r - (x * x + y * y + z * z - middle * middle);
      // For a way of length 1 this is the far side of the ball: a middle at distance 1 straight
      // ahead and a radius of 0.5 give 1.5. A ball that is missed adds nothing.
      const far = inside > 0 ? middle + Math.sqrt(inside) : 0;
      if (far > 0) sum += far ** pow;
    }
    return sum > 0 ? sum ** (1 / pow) : 0.05;
  };
}

export const direction = (elevation: number, azimuth: number): Vec => [
  Math.cos(elevation) * Math.sin(azimuth),
  Math.sin(elevation),
  Math.cos(elevation) * Math.cos(azimuth),
];

/**
 * Rows rise from cut to the top. At -90 and 90 degrees a row shrinks to one point, whose normals
 * sheet merges.
 */
export function blob(piece: Blob): Surface {
  const reach = reachOf(piece);
  const size = piece.s ?? [1, 1, 1];
  const rows = steps(piece.cut ?? -90, 90, piece.rows ?? 10).map((elevation) =>
    roundAbout(piece.seg ?? 16).map((azimuth) => {
      const way = direction(elevation * DEGREE, azimuth);
      const far = reach(way);
      return way.map((v, k) => v * far * size[k]);
    }),
  );
  return sheet(rows, { closed: true, poles: true });
}
