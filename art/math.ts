/** Vectors are plain number arrays: three numbers for points, four for colours and quaternions. */
export type Vec = number[];

export const DEGREE = Math.PI / 180;
export const TURN = Math.PI * 2;

export const add = (a: Vec, b: Vec): Vec => [a[0] + b[0], a[1] + b[1], a[2] + b[2]];
export const subtract = (a: Vec, b: Vec): Vec => [a[0] - b[0], a[1] - b[1], a[2] - b[2]];
export const scale = (a: Vec, k: number): Vec => [a[0] * k, a[1] * k, a[2] * k];
/** a + b * k */
export const along = (a: Vec, b: Vec, k: number): Vec => [a[0] + b[0] * k, a[1] + b[1] * k, a[2] + b[2] * k];
export const dot = (a: Vec, b: Vec): number => a[0] * b[0] + a[1] * b[1] + a[2] * b[2];
export const length = (a: Vec): number => Math.hypot(a[0], a[1], a[2]);
export const distance = (a: Vec, b: Vec): number => Math.hypot(a[0] - b[0], a[1] - b[1], a[2] - b[2]);
export const cross = (a: Vec, b: Vec): Vec => [
  a[1] * b[2] - a[2] * b[1],
  a[2] * b[0] - a[0] * b[2],
  a[0] * b[1] - a[1] * b[0],
];
export const unit = (a: Vec): Vec => scale(a, 1 / (length(a) || 1));
/** The part of a that is perpendicular to the unit vector axis, as a unit vector. */
export const square = (a: Vec, axis: Vec): Vec => unit(along(a, axis, -dot(a, axis)));

export const clamp = (x: number, low = 0, high = 1): number => Math.min(high, Math.max(low, x));
export const lerp = (a: number, b: number, t: number): number => a + (b - a) * t;
export const mix = (a: Vec, b: Vec, t: number): Vec => a.map((value, i) => value + (b[i] - value) * t);
/** Smoothstep from 0 at `low` to 1 at `high`. */
export function smooth(low: number, high: number, x: number): number {
  const t = clamp((x - low) / (high - low));
  return t * t * (3 - 2 * t);
}

/** Minimum of two distances with a rounded seam of width k. */
export function softMin(a: number, b: number, k: number): number {
  if (k <= 0) return Math.min(a, b);
  const h = Math.max(k - Math.abs(a - b), 0) / k;
  return Math.min(a, b) - (h * h * k) / 4;
}

/** Turns v about the unit vector axis by degrees. */
export function rotate(v: Vec, axis: Vec, degrees: number): Vec {
  const c = Math.cos(degrees * DEGREE);
  const s = Math.sin(degrees * DEGREE);
  return along(along(scale(v, c), cross(axis, v), s), axis, dot(axis, v) * (1 - c));
}

/** Evenly spaced numbers from a to b, both included. */
export const steps = (a: number, b: number, count: number): number[] =>
  Array.from({ length: count + 1 }, (_, i) => a + ((b - a) * i) / count);
