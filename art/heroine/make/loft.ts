import { clamp, type Vec } from '../../math';
import { spline } from './curves';

/** A horizontal cut: a superellipse between `front` and `back`. */
export interface Section {
  width: number;
  middle: number;
  depth: number;
  exponent: number;
}

const FINE = 600;

/**
 * A solid drawn by its outline: rows `[y, half width, front z, back z, exponent]` from the bottom to the top.
 * The first and the last row are its poles.
 */
export class Loft {
  readonly bottom: number;
  readonly top: number;
  private readonly table: Vec[];

  constructor(rows: number[][]) {
    const curve = spline(rows);
    this.bottom = rows[0][0];
    this.top = rows[rows.length - 1][0];
    this.table = Array.from({ length: FINE + 1 }, (_, i) => curve(i / FINE));
    for (let i = 1; i <= FINE; i++)
      this.table[i][0] = Math.max(this.table[i][0], this.table[i - 1][0] + 1e-5);
  }

  section(y: number): Section {
    let low = 0;
    let high = FINE;
    while (high - low > 1) {
      const half = (low + high) >> 1;
      if (this.table[half][0] <= y) low = half;
      else high = half;
    }
    const [a, b] = [this.table[low], this.table[high]];
    const t = (y - a[0]) / (b[0] - a[0]);
    const at = (k: number) => a[k] + (b[k] - a[k]) * t;
    return {
      width: Math.max(at(1), 1e-4),
      middle: (at(2) + at(3)) / 2,
      depth: Math.max((at(2) - at(3)) / 2, 1e-4),
      exponent: at(4),
    };
  }

  /** 0 on the axis, 1 on the surface, more outside. */
  share(x: number, y: number, z: number): number {
    if (y <= this.bottom || y >= this.top) return 2;
    const s = this.section(y);
    return (
      ((Math.abs(x) / s.width) ** s.exponent + (Math.abs(z - s.middle) / s.depth) ** s.exponent) **
      (1 / s.exponent)
    );
  }

  /** Distance to the surface: exact near it, a safe estimate further away. */
  distance(p: Vec): number {
    const [x, y, z] = p;
    const share = this.share(x, y, z);
    if (share >= 1.9) {
      const level = clamp(y, this.bottom + 0.5, this.top - 0.5);
      const s = this.section(level);
      const dx = Math.max(0, Math.abs(x) - s.width);
      const dz = Math.max(0, Math.abs(z - s.middle) - s.depth);
      return Math.max(0.5, Math.hypot(dx, y - level, dz) * 0.9);
    }
    const step = 0.15;
    const slope = Math.hypot(
      this.share(x + step, y, z) - share,
      this.share(x, y + step, z) - share,
      this.share(x, y, z + step) - share,
    );
    return (share - 1) / Math.max(slope / step, 0.06);
  }

  /** Point of the surface at a height, `angle` 0 in front and a quarter turn to her left. */
  point(angle: number, y: number): Vec {
    const s = this.section(clamp(y, this.bottom + 0.1, this.top - 0.05));
    const [sin, cos] = [Math.sin(angle), Math.cos(angle)];
    const k = (Math.abs(sin) ** s.exponent + Math.abs(cos) ** s.exponent) ** (-1 / s.exponent);
    return [sin * s.width * k, y, s.middle + cos * s.depth * k];
  }
}
