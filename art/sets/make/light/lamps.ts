import { add, clamp, cross, dot, length, mix, scale, TURN, unit, type Vec } from '../../../math';

/** A window or lamp: its light leaves along u x v. */
export interface LampData {
  at: Vec;
  u: Vec;
  v: Vec;
  c: Vec;
  /** Rays each way. */
  n?: number;
}

export interface LightData {
  /** The sky by height, and glows in it. */
  env: {
    top: Vec;
    mid: Vec;
    bottom: Vec;
    curve?: number;
    glow?: { dir: Vec; pow: number; c: Vec }[];
  };
  sun?: { dir: Vec; c: Vec; soft: number; n: number };
  rects?: LampData[];
}

/** Light that comes from a direction where nothing stands. */
export function skyLight({ env }: LightData, way: Vec): Vec {
  const up = way[1];
  const color =
    up > 0 ? mix(env.mid, env.top, up ** (env.curve ?? 0.6)) : mix(env.mid, env.bottom, Math.min(1, -up * 3));
  return (env.glow ?? []).reduce(
    (sum, { dir, pow, c }) => add(sum, scale(c, Math.max(0, dot(way, unit(dir))) ** pow)),
    color,
  );
}

/** Numbers from 0 to 1 that look like chance, the same for the same question. */
export function noise(a: number, b: number): number {
  let hash = (Math.imul(a, 374761393) + Math.imul(b, 668265263)) | 0;
  hash = Math.imul(hash ^ (hash >>> 13), 1274126177);
  return ((hash ^ (hash >>> 16)) >>> 0) / 2 ** 32;
}

/** Two directions square to a normal and to each other. */
export function frame(normal: Vec): [Vec, Vec] {
  const side = unit(cross(Math.abs(normal[1]) > 0.9 ? [1, 0, 0] : [0, 1, 0], normal));
  return [side, cross(normal, side)];
}

/** Whether something that casts hard shadows stands between a point and a light. */
export type Blocked = (from: Vec, way: Vec, reach: number) => boolean;

/** Light that reaches a point straight from the sun and the lamps. `id` varies the noise from point to point. */
export function directLight(
  { sun, rects = [] }: LightData,
  point: Vec,
  normal: Vec,
  id: number,
  blocked: Blocked,
): Vec {
  let sum: Vec = [0, 0, 0];
  if (sun) {
    const toSun = unit(sun.dir);
    const facing = dot(normal, toSun);
    if (facing > 0) {
      const [side, up] = frame(toSun);
      let free = 0;
      for (let i = 0; i < sun.n; i++) {
        // a cone of rays, spread by the golden angle
        const radius = sun.soft * Math.sqrt((i + noise(id, i * 7 + 1)) / sun.n);
        const angle = TURN * (i * 0.618 + noise(id, 99));
        const way = add(
          toSun,
          add(scale(side, radius * Math.cos(angle)), scale(up, radius * Math.sin(angle))),
        );
        if (!blocked(point, unit(way), 60)) free++;
      }
      sum = add(sum, scale(sun.c, (facing * free) / sun.n));
    }
  }
  for (const { at, u, v, c, n = 6 } of rects) {
    const area = cross(u, v);
    const [size, front] = [length(area), unit(area)];
    let light = 0;
    for (let i = 0; i < n; i++)
      for (let j = 0; j < n; j++) {
        const a = (i + noise(id, i * n + j)) / n - 0.5;
        const b = (j + noise(id, 777 + i * n + j)) / n - 0.5;
        const to = [0, 1, 2].map((k) => at[k] + u[k] * a + v[k] * b - point[k]);
        const far = length(to);
        const way = scale(to, 1 / far);
        const [arrives, leaves] = [dot(normal, way), -dot(front, way)];
        if (arrives <= 0 || leaves <= 0 || blocked(point, way, far - 0.03)) continue;
        light += (arrives * leaves * size) / (Math.PI * Math.max(far * far, 0.15 * size));
      }
    sum = add(sum, scale(c, light / (n * n)));
  }
  return sum.map((value) => clamp(value, 0, 1e3));
}
