import { MeshoptSimplifier } from 'meshoptimizer';
import { add, along, cross, length, mix, scale, subtract, unit, type Vec } from '../../math';

/** Bones that carry a vertex, with their shares. */
export type Weights = [bone: string, share: number][];

/** A growing triangle mesh: centimetres, sRGB colours from 0 to 1. */
export class Mesh {
  positions: Vec[] = [];
  normals: Vec[] = [];
  colors: Vec[] = [];
  weights: Weights[] = [];
  triangles: number[] = [];

  get triangleCount(): number {
    return this.triangles.length / 3;
  }

  vertex(position: Vec, normal: Vec, color: Vec, weights: Weights): number {
    this.positions.push(position);
    this.normals.push(normal);
    this.colors.push(color);
    this.weights.push(weights);
    return this.positions.length - 1;
  }

  /** Joins rows of vertices to a surface that faces left of "along the row, then to the next row". */
  grid(rows: number[][], { closed = false, flip = false } = {}): void {
    for (let i = 0; i + 1 < rows.length; i++) {
      const [a, b] = [rows[i], rows[i + 1]];
      for (let j = 0; j < (closed ? a.length : a.length - 1); j++) {
        const k = (j + 1) % a.length;
        if (flip) this.triangles.push(a[j], b[j], b[k], a[j], b[k], a[k]);
        else this.triangles.push(a[j], a[k], b[k], a[j], b[k], b[j]);
      }
    }
  }

  append(other: Mesh): this {
    const offset = this.positions.length;
    for (let i = 0; i < other.positions.length; i++)
      this.vertex(other.positions[i], other.normals[i], other.colors[i], other.weights[i]);
    for (const index of other.triangles) this.triangles.push(index + offset);
    return this;
  }

  copy(): Mesh {
    return new Mesh().append(this);
  }

  faceNormal(triangle: number): Vec {
    const [a, b, c] = [0, 1, 2].map((k) => this.positions[this.triangles[triangle * 3 + k]]);
    return cross(subtract(b, a), subtract(c, a));
  }

  /** Smooth normals from the triangles, for the vertices and triangles from the given ones on. */
  computeNormals(fromVertex = 0, fromTriangle = 0): void {
    for (let i = fromVertex; i < this.normals.length; i++) this.normals[i] = [0, 0, 0];
    for (let t = fromTriangle; t < this.triangleCount; t++) {
      const normal = this.faceNormal(t);
      for (const i of this.triangles.slice(t * 3, t * 3 + 3))
        if (i >= fromVertex) this.normals[i] = add(this.normals[i], normal);
    }
    for (let i = fromVertex; i < this.normals.length; i++) this.normals[i] = unit(this.normals[i]);
  }

  /** Softens the normals of the chosen vertices with those of their neighbours. */
  blurNormals(passes: number, chosen: (p: Vec) => boolean): void {
    const neighbours = this.positions.map(() => new Set<number>());
    for (let t = 0; t < this.triangles.length; t += 3) {
      const corners = this.triangles.slice(t, t + 3);
      for (const i of corners) for (const j of corners) if (i !== j) neighbours[i].add(j);
    }
    for (let pass = 0; pass < passes; pass++)
      this.normals = this.normals.map((normal, i) => {
        if (!chosen(this.positions[i])) return normal;
        let sum = normal;
        for (const j of neighbours[i]) sum = along(sum, this.normals[j], 1.5 / neighbours[i].size);
        return unit(sum);
      });
  }

  /** Drops triangles without area and vertices that no triangle uses. */
  clean(): this {
    const kept: number[] = [];
    for (let t = 0; t < this.triangleCount; t++)
      if (length(this.faceNormal(t)) > 1e-7) kept.push(...this.triangles.slice(t * 3, t * 3 + 3));
    this.triangles = kept;
    return this.compact();
  }

  compact(): this {
    const old = { ...this };
    const moved = new Map<number, number>();
    this.positions = [];
    this.normals = [];
    this.colors = [];
    this.weights = [];
    this.triangles = old.triangles.map((i) => {
      let index = moved.get(i);
      if (index === undefined) {
        index = this.vertex(old.positions[i], old.normals[i], old.colors[i], old.weights[i]);
        moved.set(i, index);
      }
      return index;
    });
    return this;
  }

  /**
   * Colours the region where `inside(p) < 0`. Triangles on its border are cut there and their vertices doubled,
   * so the border stays crisp at any distance. `finest` is the length above which edges across it are halved first,
   * where a curve shall look round.
   */
  paint(inside: (p: Vec) => number, color: Vec, finest = Number.POSITIVE_INFINITY): this {
    this.refine(inside, finest);
    const depth = this.positions.map(inside);
    const painted = new Map<number, number>();
    const cuts = new Map<string, [inner: number, outer: number]>();
    const innerCopy = (i: number): number => {
      let copy = painted.get(i);
      if (copy === undefined) {
        copy = this.vertex(this.positions[i], this.normals[i], color, this.weights[i]);
        painted.set(i, copy);
      }
      return copy;
    };
    const cut = (a: number, b: number): [number, number] => {
      const key = a < b ? `${a}_${b}` : `${b}_${a}`;
      const known = cuts.get(key);
      if (known) return known;
      const [inner, outer] = depth[a] < 0 ? [a, b] : [b, a];
      let [low, high] = [0, 1];
      for (let i = 0; i < 12; i++) {
        const middle = (low + high) / 2;
        if (inside(mix(this.positions[inner], this.positions[outer], middle)) < 0) low = middle;
        else high = middle;
      }
      const t = (low + high) / 2;
      const position = mix(this.positions[inner], this.positions[outer], t);
      const normal = unit(mix(this.normals[inner], this.normals[outer], t));
      const weights = mixWeights(this.weights[inner], this.weights[outer], t);
      const pair: [number, number] = [
        this.vertex(position, normal, color, weights),
        this.vertex(position, normal, mix(this.colors[inner], this.colors[outer], t), weights),
      ];
      cuts.set(key, pair);
      return pair;
    };
    const old = this.triangles;
    this.triangles = [];
    for (let t = 0; t < old.length; t += 3) {
      const corners = old.slice(t, t + 3);
      const inner = corners.map((i) => depth[i] < 0);
      const count = inner.filter(Boolean).length;
      if (count === 0) this.triangles.push(...corners);
      else if (count === 3) this.triangles.push(...corners.map(innerCopy));
      else {
        const lone = inner.indexOf(count === 1);
        const [a, b, c] = [0, 1, 2].map((k) => corners[(lone + k) % 3]);
        const [ab, ac] = [cut(a, b), cut(a, c)];
        // side 0 of a cut is the painted one
        const [near, far] = count === 1 ? [0, 1] : [1, 0];
        const own = (i: number) => (count === 1 ? i : innerCopy(i));
        this.triangles.push(count === 1 ? innerCopy(a) : a, ab[near], ac[near]);
        this.triangles.push(ab[far], own(b), own(c), ab[far], own(c), ac[far]);
      }
    }
    return this.compact();
  }

  /** Splits edges that cross a region although both ends lie outside (or the reverse), so that narrow regions are not missed. */
  private refine(inside: (p: Vec) => number, finest: number): void {
    for (let pass = 0; pass < 4; pass++) {
      const side = this.positions.map((p) => inside(p) < 0);
      const middles = new Map<string, number | undefined>();
      const middleOf = (a: number, b: number): number | undefined => {
        const crosses = side[a] !== side[b];
        if (crosses && finest === Number.POSITIVE_INFINITY) return undefined;
        const key = a < b ? `${a}_${b}` : `${b}_${a}`;
        if (!middles.has(key)) {
          const long = crosses && length(subtract(this.positions[a], this.positions[b])) > finest;
          const missed = crosses
            ? long
            : [0.25, 0.5, 0.75].some(
                (t) => inside(mix(this.positions[a], this.positions[b], t)) < 0 !== side[a],
              );
          middles.set(key, missed ? this.between(a, b) : undefined);
        }
        return middles.get(key);
      };
      const old = this.triangles;
      this.triangles = [];
      for (let t = 0; t < old.length; t += 3) {
        const corners = old.slice(t, t + 3);
        const cuts = corners.map((a, i) => middleOf(a, corners[(i + 1) % 3]));
        this.triangles.push(...split(corners, cuts));
      }
      if (this.triangles.length === old.length) return;
    }
  }

  /** A new vertex half way between two others. */
  private between(a: number, b: number): number {
    return this.vertex(
      mix(this.positions[a], this.positions[b], 0.5),
      unit(mix(this.normals[a], this.normals[b], 0.5)),
      mix(this.colors[a], this.colors[b], 0.5),
      mixWeights(this.weights[a], this.weights[b], 0.5),
    );
  }

  /** Keeps only the triangles whose corners all pass the test. */
  keep(test: (vertex: number) => boolean): this {
    const kept: number[] = [];
    for (let t = 0; t < this.triangles.length; t += 3) {
      const corners = this.triangles.slice(t, t + 3);
      if (corners.every(test)) kept.push(...corners);
    }
    this.triangles = kept;
    return this.compact();
  }

  /** Reduces to about the given number of triangles; folds and colour borders are kept longest. */
  async simplify(triangles: number, lockBorder = false): Promise<this> {
    if (this.triangleCount <= triangles) return this;
    await MeshoptSimplifier.ready;
    const attributes = new Float32Array(
      this.positions.flatMap((_, i) => [...this.normals[i], ...this.colors[i]]),
    );
    const [indices] = MeshoptSimplifier.simplifyWithAttributes(
      new Uint32Array(this.triangles),
      new Float32Array(this.positions.flat()),
      3,
      attributes,
      7,
      [0.35, 0.35, 0.35, 0.7, 0.7, 0.7, 0.7],
      null,
      triangles * 3,
      0.02,
      lockBorder ? ['LockBorder'] : [],
    );
    this.triangles = [...indices];
    return this.compact();
  }

  /** Moves every vertex by its own function of position and normal. */
  displace(move: (position: Vec, normal: Vec) => number): this {
    this.positions = this.positions.map((p, i) => along(p, this.normals[i], move(p, this.normals[i])));
    return this;
  }

  /** The other side's copy (x reversed), with the bones of that side. */
  mirrored(): Mesh {
    const other = this.copy();
    const flip = (v: Vec): Vec => [-v[0], v[1], v[2]];
    other.positions = other.positions.map(flip);
    other.normals = other.normals.map(flip);
    other.weights = other.weights.map((list) => list.map(([bone, share]) => [otherSide(bone), share]));
    other.triangles.reverse();
    return other;
  }
}

/** Triangles that replace one whose edges (from each corner to the next) have new middle vertices. */
function split([a, b, c]: number[], [ab, bc, ca]: (number | undefined)[]): number[] {
  if (ab === undefined && bc === undefined && ca === undefined) return [a, b, c];
  // turn the triangle until its first edge is a cut one, and the last is not unless all are
  if (ab === undefined || (ca !== undefined && bc === undefined)) return split([b, c, a], [bc, ca, ab]);
  if (bc === undefined) return [a, ab, c, ab, b, c];
  if (ca === undefined) return [ab, b, bc, a, ab, bc, a, bc, c];
  return [a, ab, ca, ab, b, bc, ca, bc, c, ab, bc, ca];
}

export function otherSide(bone: string): string {
  if (bone.includes(' L ')) return bone.replace(' L ', ' R ');
  if (bone.includes(' R ')) return bone.replace(' R ', ' L ');
  if (bone.includes('_L')) return bone.replace('_L', '_R');
  return bone.replace('Left', 'Right');
}

export function mixWeights(a: Weights, b: Weights, t: number): Weights {
  const sum = new Map<string, number>();
  for (const [bone, share] of a) sum.set(bone, (sum.get(bone) ?? 0) + share * (1 - t));
  for (const [bone, share] of b) sum.set(bone, (sum.get(bone) ?? 0) + share * t);
  return [...sum];
}

/** Of the fifth bone's share, what the four before it give up, so that cloth does not tear where they change places. */
const EVENED = 0.95;

/** The four strongest bones, with shares that add up to 1. */
export function strongest(weights: Weights): Weights {
  const sorted = [...weights].sort((a, b) => b[1] - a[1]);
  const given = EVENED * (sorted[4]?.[1] ?? 0);
  const top = sorted.slice(0, 4).filter(([, share]) => share > 0.004);
  const sum = top.reduce((total, [, share]) => total + share - given, 0) || 1;
  return top.map(([bone, share]) => [bone, (share - given) / sum]);
}

/** Middle of a set of points. */
export const middle = (points: Vec[]): Vec => scale(points.reduce(add), 1 / points.length);
