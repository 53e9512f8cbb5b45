/*
 * Builds the meshes of puffs, tubes and sheets. Each builder writes its surface as a function of
 * `u`, around or across, and `v`, along, and hands it to `sweep` with bone weights and a grid
 * size. A sheet then has its prints cut into the swept mesh before the final `clean`.
 */
import {
  add,
  along,
  clamp,
  cross,
  DEGREE,
  dot,
  mix,
  scale,
  smooth,
  subtract,
  TURN,
  unit,
  type Vec,
} from '../../../math';
import { amount, evenly, profile, spline } from '../curves';
import { body, hug, pushOut } from '../figure';
import { outermost } from '../ground';
import type { Mesh } from '../mesh';
import { print } from '../print';
import { centre, overSkull } from '../skull';
import { sweep } from '../surface';
import { finerBy, type Puff, type Sheet, type Tube, type Workshop } from './kinds';

function tangent(curve: (t: number) => Vec, t: number): Vec {
  return unit(subtract(curve(Math.min(1, t + 0.01)), curve(Math.max(0, t - 0.01))));
}

export function puff(piece: Puff, shop: Workshop): Mesh {
  const path = spline(piece.path);
  const outline = profile(piece.profile);
  const [folds, depth] = piece.gather ?? [0, 0];
  // `swirl` counts in folds: with 12 folds and a swirl of 1, crests shift by a twelfth of the way
  // round. Only a whole number of folds meets itself where `u` closes.
  const wave = (u: number, v: number) => Math.cos(TURN * (u * folds + (piece.swirl ?? 0) * v));
  const [wide, deep] = piece.oval ?? [1, 1];
  const flaps = profile(piece.flaps ?? [[0, 0, 0]]);
  const at = (u: number, v: number): Vec => {
    const [place, width] = outline(v);
    const axis = tangent(path, clamp(place));
    // The cross product with z vanishes for a path along z, so x steps in there. On a vertical
    // path `front` is +z, whether it runs up or down.
    const side = Math.abs(axis[2]) > 0.9 ? [1, 0, 0] : unit(cross(axis, [0, 0, 1]));
    const front = cross(side, axis);
    const angle = u * TURN;
    // `u` 0.25 is the front at 0 degrees and 0.75 the back at 180; the arc cosine gives left and
    // right the same flap.
    const [down, inwards] = flaps(Math.acos(Math.sin(angle)) / DEGREE);
    const low = smooth(0.6, 0, v);
    // The sine lets the folds die out at both ends. Halfway, without flaps, a width of 6 and a
    // depth of 0.1 swing between 5.4 and 6.6.
    const r = width * (1 + depth * wave(u, v) * Math.sin(Math.PI * v)) - inwards * low ** 2;
    const p = add(
      along(path(clamp(place)), axis, -down * low),
      add(scale(side, Math.cos(angle) * r * wide), scale(front, Math.sin(angle) * r * deep)),
    );
    return piece.fit && !shop.loose ? pushOut(p, piece.fit, body, undefined, 3) : p;
  };
  return sweep(
    {
      at,
      inside: (_, v) => path(clamp(outline(v)[0])),
      // a puffed sleeve goes with the arm inside it; the trunk beside it would hold its lower side back
      weights: (p, _, v) => shop.weights(folds ? mix(p, path(clamp(outline(v)[0])), 0.6) : p),
      fold: folds ? (u, v) => (piece.shade ?? 0.1) * (0.5 - 0.5 * wave(u, v)) : undefined,
      columns: (piece.columns ?? 24) * finerBy(piece, shop),
      rows: piece.rows ?? 9,
      closed: true,
    },
    piece,
    shop.paint,
  );
}

/**
 * `on` wins over `path`, and one of them must be given. Only samples are laid on her by `hug`; the
 * new spline runs freely between them.
 */
function tubePath({ on, path, hug: off }: Tube): (t: number) => Vec {
  const curve = spline(
    on ? on.map(([azimuth, elevation, height]) => overSkull(azimuth, elevation, height)) : path!,
  );
  return off === undefined ? curve : spline(evenly(curve, 16).map((p) => hug(p, off)));
}

export function tubePiece(piece: Tube, shop: Workshop): Mesh {
  const path = tubePath(piece);
  const radius = amount(piece.r);
  const flat = piece.flat ?? 1;
  const at = (u: number, v: number): Vec => {
    const p = path(v);
    const axis = tangent(path, v);
    const hint = piece.on
      ? subtract(p, centre)
      : (piece.up ?? (Math.abs(axis[2]) > 0.95 ? [0, 1, 0] : [0, 0, 1]));
    // Taking out the share along the path leaves `up` square to it. A hint parallel to the path
    // would leave nothing, hence the other default near z.
    const up = unit(along(hint, axis, -dot(hint, axis)));
    const side = cross(axis, up);
    const angle = u * TURN;
    return add(
      p,
      add(scale(side, Math.cos(angle) * radius(v)), scale(up, Math.sin(angle) * radius(v) * flat)),
    );
  };
  return sweep(
    {
      at,
      inside: (_, v) => path(v),
      weights: shop.weights,
      columns: piece.columns ?? 8,
      rows: piece.rows ?? 16,
      closed: true,
    },
    piece,
    shop.paint,
  );
}

export function sheet(piece: Sheet, shop: Workshop): Mesh {
  const rows = piece.points.map((row) => spline(row));
  const [folds, depth] = piece.folds ?? [0, 0];
  const smoothAt = (u: number, v: number): Vec => spline(rows.map((row) => row(u)))(v);
  // Taken from the sheet without its folds. Reversing the points within each row flips it, and
  // with it the side on which `inside` lies.
  const normal = (u: number, v: number): Vec => {
    const e = 0.02;
    const across = subtract(smoothAt(Math.min(1, u + e), v), smoothAt(Math.max(0, u - e), v));
    const down = subtract(smoothAt(u, Math.min(1, v + e)), smoothAt(u, Math.max(0, v - e)));
    return unit(cross(across, down));
  };
  const wave = (u: number) => Math.cos(TURN * u * folds);
  const folded =
    (softness: number) =>
    (u: number, v: number): Vec => {
      const [a, b] = [clamp(u), clamp(v)];
      const p = smoothAt(a, b);
      // Folds grow from nothing at the fixed edge: with a depth of 2, crests rise by 1 at `v` 0.5
      // and by 2 at the free end.
      const lifted = folds ? along(p, normal(a, b), softness * depth * wave(a) * b) : p;
      return piece.fit && !shop.loose ? pushOut(lifted, piece.fit, body, undefined, 3) : lifted;
    };
  const mesh = sweep(
    {
      at: folded(1),
      shading: folded(0.5),
      inside: (u, v) => along(smoothAt(u, v), normal(u, v), -1),
      weights: shop.weights,
      fold: folds ? (u, v) => (piece.shade ?? 0.14) * v * (0.5 - 0.5 * wave(u)) : undefined,
      columns: piece.columns ?? 12,
      rows: piece.rows ?? 12,
    },
    piece,
    shop.paint,
  );
  for (const { outline, color, angle, y, size } of piece.prints ?? []) {
    const place = outermost(mesh, angle * DEGREE, y);
    if (!place) throw new Error(`No cloth for the print at ${angle} degrees, height ${y}`);
    const shape = outline.map((p) => scale(p, size));
    print(mesh, shape, shop.paint(color), place);
  }
  return mesh.clean();
}
