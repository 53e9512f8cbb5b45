import { along, clamp, cross, DEGREE, length, scale, smooth, subtract, unit, type Vec } from '../../math';
import data from '../data/head.json' with { type: 'json' };
import { Loft } from './loft';

/**
 * The shape of her head. "Head space" is relative to the centre of the head; directions are `[azimuth, elevation]`
 * in degrees, azimuth 0 in front and 90 at her left ear.
 */
const loft = new Loft(data.rows);
const bumps = data.bumps.flatMap((bump) =>
  'mirror' in bump ? [bump, { ...bump, at: [-bump.at[0], bump.at[1]] }] : [bump],
);

export const centre: Vec = data.center;

/** Height of nose, cheeks and eye sockets over the plain outline. */
function relief(x: number, y: number): number {
  let sum = 0;
  for (const { at, r, h } of bumps) {
    const q = ((x - at[0]) / r[0]) ** 2 + ((y - at[1]) / r[1]) ** 2;
    if (q < 9) sum += h * Math.exp(-q);
  }
  return sum;
}

export function direction(azimuth: number, elevation: number): Vec {
  const flat = Math.cos(elevation * DEGREE);
  return [flat * Math.sin(azimuth * DEGREE), Math.sin(elevation * DEGREE), flat * Math.cos(azimuth * DEGREE)];
}

/** Distance from the centre to the skin along a unit direction; `features` is the share of the relief. */
export function radius(d: Vec, features = 0): number {
  let [inside, outside] = [3, 24];
  for (let i = 0; i < 22; i++) {
    const r = (inside + outside) / 2;
    const [x, y, z] = scale(d, r);
    const raised = features && z > 0 ? features * relief(x, y) * smooth(0, 4, z) : 0;
    if (loft.share(x, y, z - raised) < 1) inside = r;
    else outside = r;
  }
  return (inside + outside) / 2;
}

/** Outward normal of the skin in a direction. */
export function normalAt(d: Vec, features = 0): Vec {
  const e = 0.03;
  const side = unit(cross(Math.abs(d[1]) < 0.9 ? [0, 1, 0] : [1, 0, 0], d));
  const rise = cross(d, side);
  const at = (towards: Vec, step: number) => {
    const q = unit(along(d, towards, step));
    return scale(q, radius(q, features));
  };
  return unit(cross(subtract(at(side, e), at(side, -e)), subtract(at(rise, e), at(rise, -e))));
}

/** World point `height` above the skull. */
export function overSkull(azimuth: number, elevation: number, height: number): Vec {
  const d = direction(azimuth, elevation);
  return along(centre, d, radius(d) + height);
}

/** Height of a head space point over the skull. */
export function clearance(p: Vec): number {
  const away = length(p);
  return away < 1e-4 ? -10 : (away - radius(scale(p, 1 / away))) * 0.95;
}

/** z of the face at (x, y) in head space. */
export function faceDepth(x: number, y: number, features = 1): number {
  const s = loft.section(clamp(y, loft.bottom + 0.01, loft.top - 0.01));
  const share = clamp(Math.abs(x) / s.width, 0, 0.985);
  return s.middle + s.depth * (1 - share ** s.exponent) ** (1 / s.exponent) + features * relief(x, y);
}

export function faceNormal(x: number, y: number, features = 0.2): Vec {
  const e = 0.25;
  const slope = (dx: number, dy: number) =>
    (faceDepth(x + dx, y + dy, features) - faceDepth(x - dx, y - dy, features)) / (2 * e);
  return unit([-slope(e, 0), -slope(0, e), 1]);
}

/** Leans normals of the face forward, so that no shadow edge cuts through nose and mouth from the side. */
export function shadingNormal(normal: Vec, p: Vec): Vec {
  const k = data.normalForward * smooth(0, 6, p[2]) * (1 - smooth(6, 12, p[1]));
  return unit([normal[0], normal[1] * (1 - 0.4 * k), normal[2] + k]);
}
