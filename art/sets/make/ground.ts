import { Matrix4 } from 'three';
import { clamp, DEGREE, lerp, steps, type Vec } from '../../math';
import type { Dome, Fan, Halo, Land, Ridge, Road } from './kinds';
import { curve } from './outline';
import { direction, lathe } from './solids';
import { type Surface, sheet, transformed } from './surface';

/** Height of hilly ground: round hills, and a flat place in the middle. */
function heights({
  hills,
  r0 = 1,
  r1 = 2,
}: Pick<Land, 'hills' | 'r0' | 'r1'>): (x: number, z: number) => number {
  return (x, z) => {
    let y = 0;
    for (const [hx, hz, radius, height] of hills) {
      const d = Math.hypot(x - hx, z - hz) / radius;
      if (d < 1) y += height * (1 - d * d) ** 2;
    }
    return y * clamp((Math.hypot(x, z) - r0) / r1);
  };
}

const roundAbout = (count: number) => steps(-180, 180, count).map((degrees) => degrees * DEGREE);

export function land(piece: Land): Surface {
  const height = heights(piece);
  const rows = [...piece.rings].reverse().map((radius) =>
    roundAbout(piece.seg ?? 36).map((angle) => {
      const [x, z] = [radius * Math.sin(angle), radius * Math.cos(angle)];
      return [x, height(x, z), z];
    }),
  );
  return sheet(rows, { closed: true, poles: true });
}

/** Lies on the same hills as the ground below it; its edges are lower than its middle. */
export function road(piece: Road): Surface {
  const height = heights(piece);
  const path = curve(piece.path, 5);
  const rows = path.map(([px, pz, width], i) => {
    const [a, b] = [path[Math.max(0, i - 1)], path[Math.min(path.length - 1, i + 1)]];
    const length = Math.hypot(b[0] - a[0], b[1] - a[1]);
    const across = [(a[1] - b[1]) / length, (b[0] - a[0]) / length];
    return [-1, -0.5, 0, 0.5, 1].map((side) => {
      const x = px + (across[0] * side * width) / 2;
      const z = pz + (across[1] * side * width) / 2;
      const lift = (piece.lift ?? 0.01) * (1 + Math.hypot(x, z) / 2) * (Math.abs(side) === 1 ? 0.55 : 1);
      return [x, height(x, z) + lift, z];
    });
  });
  return sheet(rows);
}

export function ridge({ p, spline = 5, y0 = 0 }: Ridge): Surface {
  const line = curve(p, spline);
  return sheet([0, 0.35, 0.7, 0.9, 1].map((t) => line.map(([x, y]) => [x, lerp(y0, y, t), 0])));
}

/** A sky: seen from inside, so it is built from the top down. */
export function dome({ rad, e, seg = 32, rows = 16 }: Dome): Surface {
  return sheet(
    steps(e[1], e[0], rows).map((elevation) =>
      roundAbout(seg).map((azimuth) => direction(elevation * DEGREE, azimuth).map((v) => v * rad)),
    ),
    { closed: true },
  );
}

/** A soft light that faces +z; its colour runs from the middle to the rim. */
export function halo({ rad, seg = 16 }: Halo): Surface {
  const rings = rad < 0.3 ? [1, 0.5, 0] : [1, 0.75, 0.5, 0.25, 0];
  const disc = lathe({ k: 'lathe', p: rings.map((share) => [rad * share, 0]), r: 0, seg });
  return { ...transformed(disc, new Matrix4().makeRotationX(Math.PI / 2)), shading: 'along' };
}

/** Shares of the width at which a light beam has points. */
export const BEAM_COLUMNS = [0, 0.2, 0.4, 0.5, 0.6, 0.8, 1];

/** A beam of light from its two upper corners to its two lower ones. */
export function fan({ p: [topLeft, topRight, bottomRight, bottomLeft] }: Fan): Surface {
  const between = (a: Vec, b: Vec, t: number) => [lerp(a[0], b[0], t), lerp(a[1], b[1], t)];
  const rows = steps(0, 1, 6).map((t) => {
    const [left, right] = [between(bottomLeft, topLeft, t), between(bottomRight, topRight, t)];
    return BEAM_COLUMNS.map((u) => [...between(left, right, u), 0]);
  });
  return { ...sheet(rows), shading: 'beam' };
}
