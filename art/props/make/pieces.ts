import type { Paint } from '../../heroine/make/colors';
import {
  add,
  clamp,
  cross,
  DEGREE,
  length,
  mix,
  random,
  rotate,
  scale,
  TURN,
  unit,
  type Vec,
} from '../../heroine/make/math';
import { Mesh, type Weights } from '../../heroine/make/mesh';
import { make as makeWear } from '../../heroine/make/pieces';
import type { Workshop } from '../../heroine/make/pieces/kinds';
import { sweep } from '../../heroine/make/surface';
import type { Gathering, Piece, Solid, Spikes } from './kinds';

export type Shapes = Record<string, Piece[]>;

/** What pieces are made with: colours, the bone that carries them, and shapes that several props share. */
export interface Bench {
  paint: Paint;
  bone: string;
  shapes: Shapes;
}

const halves = (r: number | Vec): Vec => (typeof r === 'number' ? [r, r, r] : r);

function solid(piece: Solid, { paint, bone }: Bench): Mesh {
  const r = halves(piece.r);
  const power = piece.square ?? 2;
  const taper = piece.taper ?? 0;
  const at = (u: number, v: number): Vec => {
    const [angle, rise] = [u * TURN, (0.5 - clamp(v)) * Math.PI];
    const way = [Math.cos(rise) * Math.sin(angle), Math.sin(rise), Math.cos(rise) * Math.cos(angle)];
    const reach = way.reduce((sum, w, k) => sum + Math.abs(w / r[k]) ** power, 0) ** (-1 / power);
    const wide = 1 + (taper * way[1] * reach) / r[1];
    return add(piece.at, [way[0] * reach * wide, way[1] * reach, way[2] * reach * wide]);
  };
  const weights: Weights = [[bone, 1]];
  return sweep(
    {
      at,
      inside: () => piece.at,
      weights: () => weights,
      columns: piece.columns ?? 20,
      rows: piece.rows ?? 12,
      closed: true,
    },
    piece,
    paint,
  );
}

/** Directions spread evenly over a ball. */
const spread = (count: number): Vec[] =>
  Array.from({ length: count }, (_, i) => {
    const y = 1 - (2 * i + 1) / count;
    const angle = i * 2.39996;
    const flat = Math.sqrt(1 - y * y);
    return [flat * Math.sin(angle), y, flat * Math.cos(angle)];
  });

function spikes(piece: Spikes, { paint, bone }: Bench): Mesh {
  const mesh = new Mesh();
  const chance = random(piece.seed ?? 1);
  const [root, tip] = [paint(piece.color), paint(piece.tip)];
  const weights: Weights = [[bone, 1]];
  for (const way of spread(piece.count)) {
    const shorter = 0.75 + chance() * 0.5;
    if (way[1] < (piece.from ?? -1)) continue;
    if (piece.face && way[2] > Math.cos(piece.face * DEGREE)) continue;
    const foot = add(
      piece.at,
      way.map((w, k) => w * piece.r[k]),
    );
    const up = unit(way.map((w, k) => w / piece.r[k]));
    const side = unit(cross(up, Math.abs(up[1]) > 0.9 ? [1, 0, 0] : [0, 1, 0]));
    const end = add(foot, scale(up, piece.length * shorter));
    const rim = [0, 90, 180, 270].map((turn) => rotate(side, up, turn));
    const base = rim.map((out) =>
      mesh.vertex(add(foot, scale(out, piece.width)), unit(mix(up, out, 0.4)), root, weights),
    );
    const top = mesh.vertex(end, up, tip, weights);
    base.forEach((corner, i) => {
      mesh.triangles.push(corner, base[(i + 1) % 4], top);
    });
  }
  return mesh;
}

/** Where the copies of a gathering stand, and how far each is turned about y. */
function places({ at = [0, 0, 0], ring, copies }: Gathering): [place: Vec, turn: number][] {
  if (copies) return copies.map(([x, y, z, turn = 0]) => [add(at, [x, y, z]), turn]);
  if (!ring) return [[at, 0]];
  const [count, radius, from = 0] = ring;
  return Array.from({ length: count }, (_, i) => {
    const turn = from + (360 * i) / count;
    return [add(at, [radius * Math.sin(turn * DEGREE), 0, radius * Math.cos(turn * DEGREE)]), turn];
  });
}

async function gathering(piece: Gathering, bench: Bench): Promise<Mesh> {
  const pieces = typeof piece.pieces === 'string' ? bench.shapes[piece.pieces] : piece.pieces;
  if (!pieces) throw new Error(`There is no shape "${piece.pieces}"`);
  const paint = (name: string) => bench.paint(piece.recolor?.[name] ?? name);
  const inner = await makeAll(pieces, { ...bench, paint });
  const [x, y, z] = piece.turn ?? [0, 0, 0];
  const mesh = new Mesh();
  for (const [place, about] of places(piece)) {
    const turned = (p: Vec) =>
      rotate(rotate(rotate(rotate(p, [1, 0, 0], x), [0, 1, 0], y), [0, 0, 1], z), [0, 1, 0], about);
    const copy = inner.copy();
    copy.positions = copy.positions.map((p) => add(place, scale(turned(p), piece.size ?? 1)));
    copy.normals = copy.normals.map(turned);
    mesh.append(copy);
  }
  return mesh;
}

const NOTHING = new Mesh();

async function makeOne(piece: Piece, bench: Bench): Promise<Mesh> {
  if (piece.is === 'solid') return solid(piece, bench);
  if (piece.is === 'spikes') return spikes(piece, bench);
  if (piece.is === 'set') return gathering(piece, bench);
  const weights = (): Weights => [[bench.bone, 1]];
  const shop: Workshop = {
    paint: bench.paint,
    weights,
    hanging: weights,
    chain: weights,
    ground: NOTHING,
    loose: true,
  };
  return makeWear({ ...piece, mirror: false }, shop, NOTHING);
}

/** Builds pieces; each hangs on its own bone, or on that of what it belongs to. */
export async function makeAll(pieces: Piece[], bench: Bench): Promise<Mesh> {
  const mesh = new Mesh();
  for (const piece of pieces) {
    const made = await makeOne(piece, { ...bench, bone: piece.bone ?? bench.bone });
    mesh.append(made);
    if (piece.mirror) mesh.append(made.mirrored());
  }
  return mesh;
}

/** Every normal has to have a length: triangles of a hidden corner may leave none. */
export function mendNormals(mesh: Mesh): void {
  mesh.normals = mesh.normals.map((n) => (length(n) > 0.5 ? n : [0, 1, 0]));
}
