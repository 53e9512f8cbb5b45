import { amount, profile } from '../curves';
import { gradient } from '../fields';
import { body, bodyWeights, pushOut, torso, torsoPoint, trunkWeights } from '../figure';
import { add, along, clamp, DEGREE, length, smooth, subtract, TURN, unit, type Vec } from '../math';
import type { Mesh } from '../mesh';
import { sweep } from '../surface';
import type { Belt, Bodice, Ruffle, SkirtPiece, Workshop } from './kinds';

/** Left and right half are alike: an angle in radians becomes 0 to 180 degrees. */
function mirroredAngle(angle: number): number {
  const degrees = (((angle / DEGREE) % 360) + 360) % 360;
  return degrees > 180 ? 360 - degrees : degrees;
}

export function bodice(piece: Bodice, shop: Workshop): Mesh {
  const neckline = amount(piece.top, true);
  const { off, bottom, armLift = 1.5 } = piece;
  const at = (u: number, v: number): Vec => {
    const angle = u * TURN;
    const y = bottom + (neckline(mirroredAngle(angle)) - bottom) * v;
    const distance = off * (1 - 0.35 * smooth(0.9, 1, v));
    const onTrunk = torsoPoint(angle, y);
    const p = pushOut(
      along(onTrunk, unit(gradient(torso, onTrunk, 0.3)), distance),
      distance,
      torso,
      undefined,
      3,
    );
    if (v <= 0.6) return p;
    const push = subtract(pushOut(p, distance, body, undefined, 4), p);
    const way = length(push);
    return way > 1e-4 ? along(p, push, Math.min(1, armLift / way)) : p;
  };
  return sweep(
    {
      at,
      inside: (_, v) => [0, bottom + v * 15, -0.5],
      weights: bodyWeights,
      columns: piece.columns ?? 60,
      rows: piece.rows ?? 7,
      closed: true,
    },
    piece,
    shop.paint,
  );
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
  const wave = (angle: number): number => {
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
      const backwards = v * v * Math.max(0, -Math.cos(angle)) * (piece.train ?? 0);
      const r = width + softness * depth(v) * wave(angle) + backwards * 0.4;
      const y = height + hemLift(angle) * v ** 3 - backwards;
      const p = [Math.sin(angle) * r, y, Math.cos(angle) * r * flat - 0.4 - 0.5 * (1 - v)];
      return v < 0.75 && !piece.free ? pushOut(p, off, body, (q) => [0, q[1], -0.4], 4) : p;
    };
  return sweep(
    {
      at: shape(1),
      shading: shape(0.5),
      inside: (_, v) => [0, outline(v)[0], -0.5],
      weights: shop.hanging,
      fold: (u, v) => (piece.shade ?? 0.12) * smooth(0.1, 0.8, v) * (0.5 - 0.5 * wave(angleAt(u, v))),
      columns: piece.columns ?? 72,
      rows: piece.rows ?? 9,
      closed: !slit,
    },
    piece,
    shop.paint,
  );
}

export function belt(piece: Belt, shop: Workshop): Mesh {
  const height = amount(piece.y, true);
  const at = (u: number, v: number): Vec => {
    const angle = u * TURN;
    const p = torsoPoint(angle, height(mirroredAngle(angle)) + (v - 0.5) * piece.width);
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
    if (v === 0) return root;
    const out = unit([root[0], 0, root[2] + 1]);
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
      fold: (u, v) => 0.12 * clamp(v) * (0.5 - 0.5 * Math.cos(angleAt(u) * piece.n)),
      columns: piece.columns ?? 60,
      rows: piece.rows ?? 3,
      closed: !piece.range,
    },
    piece,
    shop.paint,
  );
}
