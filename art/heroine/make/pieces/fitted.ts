/*
 * Makes the clothes that go round the trunk. A bodice is cut out of a copy of the body's mesh and
 * coloured by fields that are negative where paint goes; the other kinds give `sweep` a surface
 * with `u` round her and `v` across the cloth. `v` runs down a skirt or ruffle but up a belt.
 * Angle 0 faces front, and heights keyed by angle pass through `mirroredAngle`, so one key serves
 * both sides.
 */
import { add, along, clamp, DEGREE, mix, smooth, TURN, unit, type Vec } from '../../../math';
import { amount, profile } from '../curves';
import { body, bodyWeights, pushOut, torso, torsoPoint, trunkWeights } from '../figure';
import type { Mesh } from '../mesh';
import { region } from '../regions';
import { type Band, sweep } from '../surface';
import type { Belt, Bodice, Ruffle, SkirtPiece, Workshop } from './kinds';

/** Where the axis of the trunk lies. */
const AXIS_Z = -0.4;
/** It ends below the sleeves, where her skin is this far from the trunk. */
const SHOULDER = 1.6;
/** Edges across a neckline are no longer than this, so that it looks round. */
const FINEST = 1.6;
const CLEAR = [0, 0, 0, 0];

/** Left and right half are alike: an angle in radians becomes 0 to 180 degrees. */
function mirroredAngle(angle: number): number {
  // `%` keeps the sign, hence the second turn: -90 becomes 270, which folds to 90.
  const degrees = (((angle / DEGREE) % 360) + 360) % 360;
  return degrees > 180 ? 360 - degrees : degrees;
}

/**
 * The body's own triangles moved outward, from the waist up to the neckline: shoulders bend it as they bend her skin.
 * Bands and gores are painted on it, so their borders stay crisp.
 */
export function bodice(piece: Bodice, shop: Workshop, bodyShape: Mesh): Mesh {
  const neckline = amount(piece.top, true);
  const { bottom, maxX } = piece;
  const turnOf = ([x, , z]: Vec): number => (Math.atan2(x, z - AXIS_Z) / TURN + 1) % 1;
  const top = (p: Vec): number => neckline(mirroredAngle(turnOf(p) * TURN));
  // Follows the neckline: with `bottom` 90, a share of 0.5 lies at 100 under a neckline of 110, at
  // 105 under one of 120.
  const share = (p: Vec): number => (p[1] - bottom) / (top(p) - bottom);
  const armhole = maxX ? region({ maxX }) : (p: Vec) => torso(p) - SHOULDER;
  const mesh = bodyShape.copy();
  const keepPainted = () => mesh.keep((vertex) => mesh.colors[vertex][3] > 0);
  // What is still clear after painting is cut away, so the old colours have to go first.
  mesh.colors = mesh.positions.map(() => CLEAR);
  const [[, color, toColor], ...bands] = piece.bands;
  mesh.paint((p) => Math.max(bottom - p[1], armhole(p)), shop.paint(color));
  keepPainted();
  mesh.paint((p) => top(p) - p[1], CLEAR, FINEST);
  keepPainted();
  // This sets every colour anew, so it has to come before bands and gores.
  if (toColor)
    mesh.colors = mesh.positions.map((p) => mix(shop.paint(color), shop.paint(toColor), clamp(share(p))));
  // A band paints everything above its start and the next one paints over it, so starts have to
  // rise.
  for (const [from, name] of bands) mesh.paint((p) => from - share(p), shop.paint(name), FINEST);
  // Turns jump from 1 to 0 in front, so a gore across the front takes two entries, one from 0 and
  // one up to 1. An entry without a name leaves the bands visible.
  piece.gores?.forEach(([from, name], i, all) => {
    const to = all[i + 1]?.[0] ?? 1;
    if (name) mesh.paint((p) => Math.max(from - turnOf(p), turnOf(p) - to), shop.paint(name));
  });
  return mesh.displace(() => piece.off);
}

/** Share of a scale's length that is its rim. */
const RIM = 0.09;

/**
 * Scales are bands of the cloth itself, so they cannot sink into it: every border is a row of arcs, each row
 * half a scale further round than the one above.
 */
function scaled({ n, from, rows, rim, pointed }: NonNullable<SkirtPiece['scales']>) {
  const height = (1 - from) / rows.length;
  // With `from` 0.4 and three rows, border 1 lies at 0.4 where its arcs join and at 0.6 at their
  // tips. `n` has to be whole for the arcs to meet where the cloth closes.
  const border = (row: number, u: number): number => {
    const aside = 2 * ((u * n + row / 2) % 1) - 1;
    const lobe = pointed ? 1 - Math.abs(aside) ** 1.5 : (1 - aside ** 2) ** 0.6;
    return from + height * (row - 1 + lobe);
  };
  const bands: Band[] = [[from - height * RIM, rim]];
  rows.forEach(([root, tip], row) => {
    bands.push([from + height * row, root, tip], [from + height * (row + 1 - RIM), rim]);
  });
  // Turns straight rows into arcs. A tip touches a join of the next border, so a row narrows to
  // nothing there but never folds back. Border 0 reaches a row's height above `from`; a smaller
  // `from` would make `v` negative.
  const bend = (u: number, v: number): number => {
    if (v <= from) return (v / from) * border(0, u);
    const row = Math.floor((v - from) / height);
    return border(row, u) + (border(row + 1, u) - border(row, u)) * ((v - from) / height - row);
  };
  return { bands, bend };
}

export function skirt(piece: SkirtPiece, shop: Workshop): Mesh {
  const outline = profile(piece.profile);
  const pleats = piece.pleats ?? {
    n: 1,
    amp: [
      [0, 0],
      [1, 0],
    ],
  };
  const depth = amount(pleats.amp);
  const { hem, off = 1, slit } = piece;
  const scales = piece.scales && scaled(piece.scales);
  const wave = (angle: number): number => {
    // The sign is kept apart because a negative number to a fractional power is NaN.
    const c = Math.cos(angle * pleats.n + (pleats.phase ?? 0) * DEGREE);
    return Math.sign(c) * Math.abs(c) ** (pleats.sharp ?? 1);
  };
  const hemLift = (angle: number): number => {
    if (!hem) return 0;
    const phase = (hem.phase ?? 0) * DEGREE;
    return (
      hem.amp *
      (hem.sharp ? -Math.abs(Math.cos((angle * hem.n) / 2 + phase)) : Math.cos(angle * hem.n + phase))
    );
  };
  // A slit of [0, 5, 25] leaves cloth from 5 to 355 degrees at the top and from 25 to 335 at the
  // hem.
  const angleAt = (u: number, v: number): number => {
    if (!slit) return u * TURN;
    const half = slit[1] + (slit[2] - slit[1]) * smooth(0.3, 1, v);
    return (slit[0] + half + u * (360 - 2 * half)) * DEGREE;
  };
  const shape =
    (softness: number) =>
    (u: number, v: number): Vec => {
      const angle = angleAt(u, v);
      const [height, width, flat = 1] = outline(v);
      // At the hem, a train of 10 drops the middle of the back by 10 and moves it out by 4.
      const backwards = v * v * Math.max(0, -Math.cos(angle)) * (piece.train ?? 0);
      const r = width + softness * depth(v) * wave(angle) + backwards * 0.4;
      const y = height + hemLift(angle) * v ** 3 - backwards;
      const p = [Math.sin(angle) * r, y, Math.cos(angle) * r * flat - 0.4 - 0.5 * (1 - v)];
      // Further down, or when `free`, nothing pushes the cloth off her: the profile itself has to
      // leave room for the legs.
      return v < 0.75 && !piece.free ? pushOut(p, off, body, (q) => [0, q[1], -0.4], 4) : p;
    };
  return sweep(
    {
      at: shape(1),
      shading: shape(0.5),
      inside: (_, v) => [0, outline(v)[0], -0.5],
      weights: shop.hanging,
      fold: (u, v) => (piece.shade ?? 0.12) * smooth(0.1, 0.8, v) * (0.5 - 0.5 * wave(angleAt(u, v))),
      bend: scales?.bend,
      columns: piece.columns ?? 72,
      rows: piece.rows ?? 9,
      closed: !slit,
    },
    { ...piece, bands: [...piece.bands, ...(scales?.bands ?? [])] },
    shop.paint,
  );
}

export function belt(piece: Belt, shop: Workshop): Mesh {
  const height = amount(piece.y, true);
  const at = (u: number, v: number): Vec => {
    const angle = u * TURN;
    const p = torsoPoint(angle, height(mirroredAngle(angle)) + (v - 0.5) * piece.width);
    // `off` 0.5 and `bulge` 0.4 give 0.5 at both edges and 0.9 in the middle.
    return pushOut(p, piece.off + piece.bulge * Math.sin(Math.PI * v), torso, undefined, 4);
  };
  const y = height(0);
  return sweep(
    {
      at,
      inside: () => [0, y, -0.5],
      weights: trunkWeights,
      columns: piece.columns ?? 44,
      rows: 4,
      closed: true,
    },
    piece,
    shop.paint,
  );
}

export function ruffle(piece: Ruffle, shop: Workshop): Mesh {
  const height = amount(piece.y, true);
  const [from, to] = (piece.range ?? [0, 360]).map((degrees) => degrees * DEGREE);
  const field = piece.overArms ? body : torso;
  const angleAt = (u: number) => from + (to - from) * u;
  const at = (u: number, v: number): Vec => {
    const angle = angleAt(u);
    const root = pushOut(torsoPoint(angle, height(mirroredAngle(angle))), piece.off, field);
    // The push at the end would lift this edge by another 0.1.
    if (v === 0) return root;
    const out = unit([root[0], 0, root[2] + 1]);
    // Flare grows with the length, the ripple does not: at length 10 the defaults put the free
    // edge 5 out, give or take 0.4, and 8 down.
    const spread =
      v * (piece.flare ?? 0.5) * piece.length + v * (piece.amp ?? 0.4) * Math.cos(angle * piece.n);
    const p = add(along(root, out, spread), [0, -v * piece.length * (piece.drop ?? 0.8), 0]);
    return pushOut(p, piece.off + 0.1, field, undefined, 3);
  };
  return sweep(
    {
      at,
      inside: (u) => [0, height(mirroredAngle(angleAt(u))) - 4, -1],
      weights: bodyWeights,
      // Uses the same cosine as `at`, so that the shade stays where the ripple draws in.
      fold: (u, v) => 0.12 * clamp(v) * (0.5 - 0.5 * Math.cos(angleAt(u) * piece.n)),
      columns: piece.columns ?? 60,
      rows: piece.rows ?? 3,
      closed: !piece.range,
    },
    piece,
    shop.paint,
  );
}
