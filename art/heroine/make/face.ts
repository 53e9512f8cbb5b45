/*
 * Turns the shapes, curves and points of a JSON table into one coloured mesh that lies just over
 * the skin of the face. A Drawing is built for the neutral state and one for each morph; its
 * constructor runs through the shapes and adds their vertices to its own mesh. Names are resolved
 * through pick, which swaps in the morph's variants, and flat x, y points go through dot, which
 * sets them on the curved face. Morphs match the neutral mesh by vertex index alone, so vertex
 * count and order must depend on the shapes, never on the morph.
 */
import { add, clamp, DEGREE, mix, scale, smooth, TURN, type Vec } from '../../math';
import data from '../data/face.json' with { type: 'json' };
import type { Paint } from './colors';
import { amount, spline } from './curves';
import { onHead } from './head';
import { Mesh } from './mesh';
import { centre, faceDepth, faceNormal, shadingNormal } from './skull';

/** Height of the drawing over the skin. */
const LIFT = 0.25;

/** Which variant of each curve, point and size an expression uses; what it does not name stays neutral. */
interface Morph {
  /**
   * Curves, points and sizes share these keys, so a name that stands in two of the tables gets the
   * same variant in both.
   */
  use: Record<string, string>;
  /** Only her left (1) or right (-1) half. */
  side?: number;
}

type Variants<T> = Record<string, Record<string, T>>;
const curves = data.curves as unknown as Variants<Vec[]>;
const points = data.points as unknown as Variants<Vec>;
const sizes = data.sizes as unknown as Variants<number>;
const morphs = data.morphs as unknown as Record<string, Morph>;
const shapes = data.shapes as unknown as Shape[];

interface Common {
  mirror?: boolean;
}
/** Area between two curves; `to` fills only a share of it. */
interface Fill extends Common {
  is: 'fill';
  between: [string, string];
  to?: number;
  columns?: number;
  rows?: number;
  /**
   * Stops of position and colour in rising order; position 1 is the edge of the filled share, not
   * the lower curve.
   */
  colors: [number, string][];
}
/** Ellipse of rings `[radius, upper colour, lower colour]`, cut off at two lid curves. */
interface Disc extends Common {
  is: 'disc';
  at?: Vec;
  on?: string;
  d?: Vec;
  r: Vec;
  size?: string;
  turn?: number;
  clip?: [string, string];
  /** The same offset in both eyes instead of a mirrored one. */
  sameSide?: boolean;
  segments?: number;
  rings: [number, string, string?][];
}
interface Stroke extends Common {
  is: 'stroke';
  along: string;
  width: number[][];
  from?: number;
  to?: number;
  /** Share of the width on the outer side. */
  shift?: number;
  points?: number;
  color: string;
  color2?: string;
}
/** One lash that starts at `t` of a curve. */
interface Lash extends Common {
  is: 'lash';
  on: string;
  t: number;
  /**
   * An offset from the root, not a position; its x is mirrored with the side.
   */
  tip: Vec;
  base: number;
  color: string;
}
type Shape = Fill | Disc | Stroke | Lash;

/** One state of the face: looks up what the expression changes. */
class Drawing {
  readonly mesh = new Mesh();

  constructor(
    private readonly paint: Paint,
    private readonly morph: Morph = { use: {} },
  ) {
    // A shape without `mirror` runs once with side 0, which the drawing methods treat as
    // unmirrored.
    for (const shape of shapes)
      for (const side of shape.mirror ? [1, -1] : [0]) {
        if (shape.is === 'fill') this.fill(shape, side);
        else if (shape.is === 'disc') this.disc(shape, side);
        else if (shape.is === 'stroke') this.stroke(shape, side);
        else this.lash(shape, side);
      }
  }

  /**
   * A morph with side 1 leaves the half at -1 neutral, while unmirrored shapes (side 0) change
   * with either. Only a name that is absent from `use` falls back to neutral; a variant it does
   * name has to exist in the table.
   */
  private pick<T>(table: Variants<T>, name: string, side: number): T {
    const applies = !this.morph.side || !side || this.morph.side === side;
    return table[name][(applies && this.morph.use[name]) || 'neutral'];
  }

  /**
   * Mirrors the result and not the control points, so a curve that runs left to right on one side
   * runs right to left on the other.
   */
  private curve(name: string, side: number): (t: number) => Vec {
    const line = spline(this.pick(curves, name, side));
    return (t) => {
      const [x, y] = line(t);
      return [side < 0 ? -x : x, y];
    };
  }

  /** Height of a curve over x. */
  private heights(name: string, side: number): (x: number) => number {
    // The spline answers for t, not for x, so it is sampled at 61 points and read by linear
    // interpolation. This needs a curve whose x runs one way.
    const line = this.curve(name, side);
    const fine = Array.from({ length: 61 }, (_, i) => line(i / 60));
    if (fine[0][0] > fine[60][0]) fine.reverse();
    return (x) => {
      // An x before the first sample gives 0 and one past the last gives -1; both take the height
      // of the nearer end.
      const i = fine.findIndex((p) => x <= p[0]);
      if (i === 0) return fine[0][1];
      if (i < 0) return fine[60][1];
      const [a, b] = [fine[i - 1], fine[i]];
      return a[1] + ((b[1] - a[1]) * (x - a[0])) / (b[0] - a[0] || 1);
    };
  }

  /**
   * The lift follows the plain face normal, while the vertex stores the shading normal of the same
   * skin point. Returns the vertex index from which the grids are made.
   */
  private dot([x, y]: Vec, color: Vec): number {
    const normal = faceNormal(x, y);
    const skin = [x, y, faceDepth(x, y)];
    return this.mesh.vertex(
      add(add(centre, skin), scale(normal, LIFT)),
      shadingNormal(normal, skin),
      color,
      onHead,
    );
  }

  private fill(shape: Fill, side: number): void {
    const [upper, lower] = shape.between.map((name) => this.curve(name, side));
    const [columns, rows] = [shape.columns ?? 16, shape.rows ?? 3];
    const color = (v: number): Vec => {
      // Finds the stop at or after v and mixes it with the one before. With stops at 0, 0.4 and 1,
      // v = 0.7 gives i = 2 and a share of 0.3 / 0.6 = 0.5. The minimum of 1 keeps a stop before
      // it when v is 0.
      const i = Math.max(
        1,
        shape.colors.findIndex(([at]) => v <= at),
      );
      const [[from, a], [to, b]] = [shape.colors[i - 1], shape.colors[i]];
      return mix(this.paint(a), this.paint(b), (v - from) / (to - from));
    };
    const grid = Array.from({ length: rows + 1 }, (_, j) =>
      Array.from({ length: columns + 1 }, (_, i) => {
        const t = i / columns;
        return this.dot(mix(upper(t), lower(t), ((shape.to ?? 1) * j) / rows), color(j / rows));
      }),
    );
    // Mirroring x reverses the winding, so the two sides need opposite flips to face the same way.
    this.mesh.grid(grid, { flip: side >= 0 });
  }

  private disc(shape: Disc, side: number): void {
    const around = shape.on ? this.pick(points, shape.on, side) : shape.at!;
    const mirror = side < 0 ? -1 : 1;
    const [dx, dy] = shape.d ?? [0, 0];
    // a gaze to the side moves both eyes the same way
    const gaze = shape.on ? this.pick(points, 'gaze', side) : [0, 0];
    // The place mirrors with the side, the offset does so unless `sameSide` is set, and the gaze
    // is added as it is.
    const [cx, cy] = [
      mirror * around[0] + (shape.sameSide ? dx : mirror * dx) + gaze[0],
      around[1] + dy + gaze[1],
    ];
    const size = shape.size ? this.pick(sizes, shape.size, side) : 1;
    const [rx, ry] = [shape.r[0] * size, shape.r[1] * size];
    const turn = (shape.turn ?? 0) * DEGREE * mirror;
    const clip = shape.clip && this.clipper(shape.clip, side);
    const segments = shape.segments ?? 24;
    // The reach comes from `r` before `size` is applied. With rx and ry instead, a morph that
    // changes the size could change the number of rings and break the match with the neutral
    // vertices.
    const grid = closeRings(shape.rings, clip ? Math.max(...shape.r) : 0).map(([radius, inner, t]) => {
      const [a, b] = [shape.rings[inner], shape.rings[inner + 1] ?? shape.rings[inner]];
      const row = Array.from({ length: radius === 0 ? 1 : segments }, (_, k) => {
        const angle = (k / segments) * TURN;
        const [ux, uy] = [Math.cos(angle) * radius * rx, Math.sin(angle) * radius * ry];
        let p = [
          cx + ux * Math.cos(turn) - uy * Math.sin(turn),
          cy + ux * Math.sin(turn) + uy * Math.cos(turn),
        ];
        // Runs from 0 at the top of the ellipse to 1 at the bottom. It uses the angle before
        // turning and clipping, so the shading turns with the disc and a vertex moved by a lid
        // keeps its colour.
        const fall = smooth(0.1, 0.9, 0.5 - (Math.sin(angle) * radius) / 2);
        if (clip) p = clip(p);
        const shade = ([, upper, lower]: Disc['rings'][0]) =>
          mix(this.paint(upper), this.paint(lower ?? upper), fall);
        return this.dot(p, mix(shade(a), shade(b), t));
      });
      // The middle is a single vertex, repeated to give its row as many entries as the others.
      return radius === 0 ? Array(segments).fill(row[0]) : row;
    });
    // Both sides flip alike, because only the centre and the turn are mirrored and the angle runs
    // the same way round.
    this.mesh.grid(grid, { closed: true, flip: true });
  }

  private clipper([upper, lower]: [string, string], side: number): (p: Vec) => Vec {
    const [top, bottom] = [this.heights(upper, side), this.heights(lower, side)];
    // A mirrored upper curve starts at the other end, so the ends are sorted before they serve as
    // limits.
    const ends = [this.curve(upper, side)(0)[0], this.curve(upper, side)(1)[0]].sort((a, b) => a - b);
    return ([px, py]) => {
      const x = clamp(px, ends[0], ends[1]);
      // Where the lids cross, the lower one lies above the upper; ordering the two heights keeps
      // the range valid.
      const [low, high] = [bottom(x), top(x)];
      return [x, clamp(py, Math.min(low, high), Math.max(low, high))];
    };
  }

  private stroke(shape: Stroke, side: number): void {
    const line = this.curve(shape.along, side);
    const width = amount(shape.width);
    const count = shape.points ?? 24;
    const [from, to, shift] = [shape.from ?? 0, shape.to ?? 1, shape.shift ?? 0.5];
    const [start, end] = [this.paint(shape.color), this.paint(shape.color2 ?? shape.color)];
    const rows: number[][] = [[], []];
    for (let i = 0; i <= count; i++) {
      const t = from + ((to - from) * i) / count;
      const [px, py] = line(t);
      // Mirroring swaps left and right of the direction of travel. The sign is turned back so that
      // `shift` means the same edge of the line on both sides.
      const out = leftOf(line, t).map((v) => (side < 0 ? -v : v));
      // The width runs over the drawn part, not over the whole curve. A width of 0.4 with a shift
      // of 0.25 puts 0.1 on one side and 0.3 on the other.
      const w = width(i / count);
      const color = mix(start, end, i / count);
      rows[0].push(this.dot([px + out[0] * w * shift, py + out[1] * w * shift], color));
      rows[1].push(this.dot([px - out[0] * w * (1 - shift), py - out[1] * w * (1 - shift)], color));
    }
    this.mesh.grid(rows, { flip: side >= 0 });
  }

  private lash(shape: Lash, side: number): void {
    const line = this.curve(shape.on, side);
    const root = line(shape.t);
    const normal = leftOf(line, shape.t);
    // The normal turned back by a quarter, which is the direction of the curve: the root of the
    // lash spreads along the lid.
    const ahead = [normal[1], -normal[0]];
    const mirror = side < 0 ? -1 : 1;
    const color = this.paint(shape.color);
    const rows: number[][] = [[], []];
    for (let i = 0; i <= 5; i++) {
      const t = i / 5;
      const x = root[0] + shape.tip[0] * mirror * t;
      // The sine sags the middle by 0.1 and leaves root and tip in place.
      const y = root[1] + shape.tip[1] * t - 0.1 * Math.sin(Math.PI * t);
      // Reaches 0 at the tip, where both rows meet in a point.
      const half = (shape.base / 2) * (1 - t);
      rows[0].push(this.dot([x - ahead[0] * half, y - ahead[1] * half], color));
      rows[1].push(this.dot([x + ahead[0] * half, y + ahead[1] * half], color));
    }
    this.mesh.grid(rows, { flip: side < 0 });
  }
}

/** Unit vector to the left of a curve's direction. */
function leftOf(line: (t: number) => Vec, t: number): Vec {
  // At the ends of the curve one sample stays on the end itself, so the direction is taken from
  // one side only.
  const [a, b] = [line(Math.max(0, t - 0.01)), line(Math.min(1, t + 0.01))];
  const way = Math.hypot(b[0] - a[0], b[1] - a[1]) || 1;
  return [(a[1] - b[1]) / way, (b[0] - a[0]) / way];
}

/** Adds rings about every centimetre, so that a disc clipped by a lid keeps an exact edge. */
function closeRings(rings: Disc['rings'], reach: number): [radius: number, inner: number, t: number][] {
  const result: [number, number, number][] = [];
  rings.forEach(([radius], i) => {
    if (i > 0) {
      const before = rings[i - 1][0];
      // Going from 0.5 to 1 with a reach of 3 gives 2 parts, hence one extra ring at 0.75 with t =
      // 0.5. A reach of 0 or two equal radii add none, so equal radii keep a hard change of
      // colour.
      const parts = Math.max(1, Math.ceil((radius - before) * reach));
      for (let k = 1; k < parts; k++)
        result.push([before + ((radius - before) * k) / parts, i - 1, k / parts]);
    }
    result.push([radius, i, 0]);
  });
  return result;
}

/** The drawn face: its neutral mesh and the vertex positions of every morph. */
export function faceMesh(paint: Paint): { mesh: Mesh; morphs: Record<string, Vec[]> } {
  const { mesh } = new Drawing(paint);
  // Only the positions are kept, so an expression can move the drawing but not recolour it.
  const moved = Object.entries(morphs).map(([name, morph]) => [
    name,
    new Drawing(paint, morph).mesh.positions,
  ]);
  return { mesh, morphs: Object.fromEntries(moved) };
}
