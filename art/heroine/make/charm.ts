import { add, cross, length, mix, rotate, scale, smooth, unit, type Vec } from '../../math';
import charms from '../data/charms.json' with { type: 'json' };
import type { Paint } from './colors';
import { loop } from './curves';
import { Mesh, middle, type Weights } from './mesh';

/** One piece of a charm: a closed outline in its own plane, puffed up to both sides. */
export interface Outline {
  outline: Vec[];
  color: string;
  /** Colour at the rim and in the middle. */
  edge?: string;
  mid?: string;
  /** Points along the outline. */
  n?: number;
  /** Half thickness, and height of the whole piece over the plane. */
  h?: number;
  z?: number;
  /** `puff` is round, `facet` rises straight to one point, `plate` is flat with upright sides. */
  form?: 'puff' | 'facet' | 'plate';
  corners?: boolean;
  /** Copies around the middle, beginning at `turn` degrees. */
  repeat?: number;
  turn?: number;
  mirror?: boolean;
  center?: Vec;
  /** Lifts the piece with |x| (`slope`) or with the square of the distance (`bend`). */
  slope?: number;
  bend?: number;
  back?: boolean;
}

export interface Place {
  at: Vec;
  normal?: Vec;
  size?: number;
  /** Degrees about the normal. */
  roll?: number;
  /** Renames colours: `{"@ribbon": "@gold"}`. */
  colors?: Record<string, string>;
  /** Also build the backs that are left out because they usually lie on cloth. */
  both?: boolean;
  /** Factor for the points along the outlines. */
  finer?: number;
}

/** Rings of a half shell: share of the outline, share of the height. */
const FORMS = {
  puff: [
    [1, 0],
    [0.9, 0.45],
    [0.62, 0.85],
    [0, 1],
  ],
  facet: [
    [1, 0],
    [0, 1],
  ],
  plate: [
    [1, 0],
    [1, 1],
    [0.97, 1],
    [0, 1],
  ],
};

/** A small ornament from `charms.json`, or from outlines given directly. */
export function charm(shape: string | Outline[], paint: Paint, place: Place, weights: Weights): Mesh {
  const outlines =
    typeof shape === 'string' ? (charms as unknown as Record<string, Outline[]>)[shape] : shape;
  if (!outlines) throw new Error(`There is no charm "${shape}"`);
  const mesh = new Mesh();
  const out = unit(place.normal ?? [0, 0, 1]);
  const across = cross([0, 1, 0], out);
  const right = rotate(length(across) < 0.01 ? [1, 0, 0] : unit(across), out, place.roll ?? 0);
  const up = cross(out, right);
  const size = place.size ?? 1;
  const toWorld = ([x, y, z]: Vec): Vec =>
    add(place.at, add(add(scale(right, x * size), scale(up, y * size)), scale(out, z * size)));
  const tint = (name: string) => paint(place.colors?.[name] ?? name);
  for (const piece of outlines)
    for (const side of piece.mirror ? [1, -1] : [1])
      for (let k = 0; k < (piece.repeat ?? 1); k++) {
        const turn = (piece.turn ?? 0) + (360 * k) / (piece.repeat ?? 1);
        inflate(
          mesh,
          { ...piece, n: (piece.n ?? 20) * (place.finer ?? 1) },
          tint,
          weights,
          !!place.both,
          (p) => toWorld(rotate([p[0] * side, p[1], p[2]], [0, 0, 1], turn)),
          side < 0,
        );
      }
  return mesh.clean();
}

function inflate(
  mesh: Mesh,
  piece: Outline & { n: number },
  tint: (name: string) => Vec,
  weights: Weights,
  both: boolean,
  place: (p: Vec) => Vec,
  mirrored: boolean,
): void {
  const count = piece.n;
  const curve = loop(piece.outline, piece.corners);
  const rim = Array.from({ length: count }, (_, i) => [...curve(i / count), 0]);
  const [cx, cy] = piece.center ?? middle(rim);
  const [color, edge, core] = [
    tint(piece.color),
    tint(piece.edge ?? piece.color),
    tint(piece.mid ?? piece.color),
  ];
  const rings = FORMS[piece.form ?? 'puff'];
  for (const side of piece.back === false && !both ? [1] : [1, -1]) {
    const [firstVertex, firstTriangle] = [mesh.positions.length, mesh.triangleCount];
    const rows = rings.map(([share, height], ring) => {
      const shade = mix(
        share > 0.95 && ring === 0 ? edge : mix(color, edge, smooth(0.6, 1, share) * 0.6),
        core,
        piece.mid ? 1 - share : 0,
      );
      const row = rim.slice(0, share === 0 ? 1 : count).map(([px, py]) => {
        const [x, y] = [cx + (px - cx) * share, cy + (py - cy) * share];
        const lift = (piece.z ?? 0) + (piece.bend ?? 0) * (x * x + y * y) + (piece.slope ?? 0) * Math.abs(x);
        return mesh.vertex(place([x, y, lift + side * (piece.h ?? 0.3) * height]), [0, 0, 0], shade, weights);
      });
      return share === 0 ? Array(count).fill(row[0]) : row;
    });
    const clockwise = signedArea(rim) < 0;
    mesh.grid(rows, { closed: true, flip: side > 0 !== (mirrored === clockwise) });
    mesh.computeNormals(firstVertex, firstTriangle);
  }
}

function signedArea(points: Vec[]): number {
  let sum = 0;
  for (let i = 0; i < points.length; i++) {
    const [a, b] = [points[i], points[(i + 1) % points.length]];
    sum += a[0] * b[1] - b[0] * a[1];
  }
  return sum / 2;
}
