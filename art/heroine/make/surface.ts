import { clamp, cross, dot, length, mix, scale, steps, subtract, unit, type Vec } from '../../math';
import { folded, type Paint } from './colors';
import { Mesh, type Weights } from './mesh';

/** A stripe that begins at a share of the way, with one colour or a run from one to another. */
export type Band = [from: number, color: string, to?: string];

/** Colours of a surface: crisp stripes along v, optional ones along u, optional checks over both. */
export interface Colouring {
  bands: Band[];
  /** Stripes across the bands; `null` shows the band. */
  gores?: [from: number, color: string | null][];
  /** `[columns, rows, colour]`: every second square gets the colour. */
  checks?: [number, number, string];
}

export interface SurfaceShape {
  /** Point at u (round or across) and v (along), both 0 to 1. */
  at: (u: number, v: number) => Vec;
  /** Another shape to take the normals from: softer folds keep the shadow edge calm. */
  shading?: (u: number, v: number) => Vec;
  /** A point on the inner side of the cloth. */
  inside: (u: number, v: number) => Vec;
  weights: (p: Vec, u: number, v: number) => Weights;
  /** Darkness of the folds, 0 to 1. */
  fold?: (u: number, v: number) => number;
  /** Moves the borders of the bands: where the colour of v lies on the surface. */
  bend?: (u: number, v: number) => number;
  columns: number;
  rows: number;
  closed?: boolean;
}

interface Span {
  from: number;
  to: number;
}

const spans = (starts: number[]): Span[] => starts.map((from, i) => ({ from, to: starts[i + 1] ?? 1 }));

/** Even steps inside a span, in line with the steps of the whole. */
const inside = ({ from, to }: Span, count: number): number[] => [
  from,
  ...steps(0, 1, count).filter((x) => x > from + 0.3 / count && x < to - 0.3 / count),
  to,
];

/** Meshes a surface patch by patch; patches of different colour share no vertices, so borders stay sharp. */
export function sweep(shape: SurfaceShape, colouring: Colouring, paint: Paint): Mesh {
  const mesh = new Mesh();
  const { at, weights, fold, columns, rows } = shape;
  const normalFrom = shape.shading ?? at;
  const outward = facing(shape);
  const normal = (u: number, v: number): Vec => {
    for (const inner of [v, clamp(v, 0.02, 0.98)]) {
      const e = 1e-3;
      const du = subtract(normalFrom(u + e, inner), normalFrom(u - e, inner));
      const dv = subtract(normalFrom(u, Math.min(1, inner + e)), normalFrom(u, Math.max(0, inner - e)));
      const n = cross(du, dv);
      if (length(n) > 1e-10) return scale(unit(n), outward);
    }
    return scale(unit(subtract(at(u, v), shape.inside(u, v))), 1);
  };
  const { checks } = colouring;
  const across = spans(
    checks ? steps(0, 1, checks[0]).slice(0, -1) : (colouring.gores ?? [[0]]).map(([u]) => u),
  );
  const downs = spans(checks ? steps(0, 1, checks[1]).slice(0, -1) : colouring.bands.map(([v]) => v));
  const bandAt = (v: number) => colouring.bands.findLast(([from]) => from <= v + 1e-6) ?? colouring.bands[0];
  downs.forEach((down, j) => {
    const band = bandAt(down.from);
    const end = colouring.bands[colouring.bands.indexOf(band) + 1]?.[0] ?? 1;
    across.forEach((side, i) => {
      const gore = colouring.gores?.[i]?.[1];
      const name = gore ?? (checks && (i + j) % 2 ? checks[2] : null);
      const [start, stop] = name ? [paint(name), paint(name)] : [paint(band[1]), paint(band[2] ?? band[1])];
      const whole = shape.closed && across.length === 1;
      const us = inside(side, columns).slice(0, whole ? -1 : undefined);
      const grid = inside(down, rows).map((v) =>
        us.map((u) => {
          const w = shape.bend?.(u, v) ?? v;
          const p = at(u, w);
          const color = mix(start, stop, clamp((v - band[0]) / (end - band[0] || 1)));
          return mesh.vertex(p, normal(u, w), fold ? folded(color, fold(u, w)) : color, weights(p, u, w));
        }),
      );
      mesh.grid(grid, { closed: whole, flip: outward < 0 });
    });
  });
  return mesh.clean();
}

/** 1 when "along u, then along v" turns outward, -1 when it turns inward; asked at several places, majority wins. */
function facing(shape: SurfaceShape): number {
  let votes = 0;
  for (const u of [0.13, 0.38, 0.63, 0.88])
    for (const v of [0.3, 0.5, 0.7]) {
      const p = shape.at(u, v);
      const n = cross(subtract(shape.at(u + 0.01, v), p), subtract(shape.at(u, v + 0.01), p));
      votes += Math.sign(dot(n, subtract(p, shape.inside(u, v))));
    }
  return votes < 0 ? -1 : 1;
}
