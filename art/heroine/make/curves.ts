import { clamp, mix, type Vec } from '../../math';

const catmullRom = (a: number, b: number, c: number, d: number, t: number): number =>
  0.5 * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);

const blend = (a: Vec, b: Vec, c: Vec, d: Vec, t: number): Vec =>
  b.map((_, k) => catmullRom(a[k], b[k], c[k], d[k], t));

/** Smooth open curve through the points; t runs from 0 to 1. */
export function spline(points: Vec[]): (t: number) => Vec {
  const last = points.length - 1;
  if (last === 0) return () => [...points[0]];
  const beyond = (end: Vec, next: Vec): Vec => end.map((v, k) => 2 * v - next[k]);
  const at = (i: number): Vec => {
    if (i < 0) return beyond(points[0], points[1]);
    return i > last ? beyond(points[last], points[last - 1]) : points[i];
  };
  return (t) => {
    const x = clamp(t) * last;
    const i = Math.min(last - 1, Math.floor(x));
    return blend(at(i - 1), at(i), at(i + 1), at(i + 2), x - i);
  };
}

/** Smooth closed curve through the points; t runs round once from 0 to 1. With `corners` it stays straight. */
export function loop(points: Vec[], corners = false): (t: number) => Vec {
  const n = points.length;
  const at = (i: number): Vec => points[((i % n) + n) % n];
  return (t) => {
    const x = (t - Math.floor(t)) * n;
    const i = Math.floor(x);
    return corners ? mix(at(i), at(i + 1), x - i) : blend(at(i - 1), at(i), at(i + 1), at(i + 2), x - i);
  };
}

/**
 * Values over a position: keys `[position, value...]`, joined without overshoot (monotone cubic).
 * `level` makes both ends flat, so that a mirrored profile has no crease in the middle.
 */
export function profile(keys: number[][], level = false): (x: number) => Vec {
  const last = keys.length - 1;
  const width = keys[0].length - 1;
  const slopes: Vec[] = keys.map(() => Array(width).fill(0));
  if (last === 0) return () => keys[0].slice(1);
  for (let c = 0; c < width; c++) {
    const rise = (i: number) => (keys[i + 1][c + 1] - keys[i][c + 1]) / (keys[i + 1][0] - keys[i][0]);
    for (let i = 1; i < last; i++) {
      const [before, after] = [rise(i - 1), rise(i)];
      slopes[i][c] = before * after <= 0 ? 0 : 2 / (1 / before + 1 / after);
    }
    if (!level) {
      slopes[0][c] = rise(0);
      slopes[last][c] = rise(last - 1);
    }
  }
  return (position) => {
    const x = clamp(position, keys[0][0], keys[last][0]);
    let i = 0;
    while (i < last - 1 && x > keys[i + 1][0]) i++;
    const h = keys[i + 1][0] - keys[i][0];
    const t = (x - keys[i][0]) / h;
    const [t2, t3] = [t * t, t * t * t];
    return slopes[i].map(
      (slope, c) =>
        (2 * t3 - 3 * t2 + 1) * keys[i][c + 1] +
        (t3 - 2 * t2 + t) * h * slope +
        (3 * t2 - 2 * t3) * keys[i + 1][c + 1] +
        (t3 - t2) * h * slopes[i + 1][c],
    );
  };
}

/** A profile with one value per key. */
export function amount(keys: number[][] | number, level = false): (x: number) => number {
  if (typeof keys === 'number') return () => keys;
  const values = profile(keys, level);
  return (x) => values(x)[0];
}

/** Resamples a curve to n + 1 points at equal distances along it. */
export function evenly(curve: (t: number) => Vec, n: number): Vec[] {
  const fine = n * 10;
  const points = Array.from({ length: fine + 1 }, (_, i) => curve(i / fine));
  const way = [0];
  for (let i = 1; i <= fine; i++)
    way.push(way[i - 1] + Math.hypot(...points[i].slice(0, 3).map((v, k) => v - points[i - 1][k])));
  let j = 0;
  return Array.from({ length: n + 1 }, (_, i) => {
    const target = (way[fine] * i) / n;
    while (j < fine - 1 && way[j + 1] < target) j++;
    return mix(points[j], points[j + 1], clamp((target - way[j]) / (way[j + 1] - way[j] || 1)));
  });
}
