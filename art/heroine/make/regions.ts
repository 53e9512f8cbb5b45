import { smooth, type Vec } from '../../math';
import { amount } from './curves';

/**
 * A part of the body's surface, by the limits that are given: heights over |x| (`top`, `topBack`, `bottom`),
 * over z (`topZ`, `bottomZ`), and the greatest |x| over y (`maxX`).
 */
export interface Region {
  top?: number[][];
  topBack?: number[][];
  bottom?: number[][];
  topZ?: number[][];
  bottomZ?: number[][];
  maxX?: number[][];
}

/** Negative inside the region. */
export function region(limits: Region): (p: Vec) => number {
  const curve = (keys?: number[][]) => keys && amount(keys);
  const { top, bottom, topZ, bottomZ, maxX } = limits;
  const front = curve(top);
  const back = curve(limits.topBack ?? top);
  const [lower, upperZ, lowerZ, side] = [curve(bottom), curve(topZ), curve(bottomZ), curve(maxX)];
  return ([x, y, z]) => {
    const far = Math.abs(x);
    let d = -9;
    if (front && back) {
      const share = smooth(-1.5, 1.5, z);
      d = Math.max(d, y - (front(far) * share + back(far) * (1 - share)));
    }
    if (lower) d = Math.max(d, lower(far) - y);
    if (upperZ) d = Math.max(d, y - upperZ(z));
    if (lowerZ) d = Math.max(d, lowerZ(z) - y);
    if (side) d = Math.max(d, far - side(y));
    return d;
  };
}

/** Several regions together. */
export function anyOf(list: Region[]): (p: Vec) => number {
  const tests = list.map(region);
  return (p) => Math.min(...tests.map((test) => test(p)));
}
