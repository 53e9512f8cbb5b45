/*
 * Turns lists of piece descriptions into one mesh. makeAll walks a list, makeOne picks the builder
 * by the piece's kind, and the results are appended in order. A gathering calls makeAll again on
 * its own pieces, so descriptions nest, and the bench hands paint, bone and detail down to each
 * level. Kinds without a builder here go to the heroine's maker, with a workshop that ties
 * everything to a single bone.
 */
import { seeded } from '../../../dev/chance';
import type { Paint } from '../../heroine/make/colors';
import { Mesh, type Weights } from '../../heroine/make/mesh';
import { make as makeWear } from '../../heroine/make/pieces';
import type { Workshop } from '../../heroine/make/pieces/kinds';
import { sweep } from '../../heroine/make/surface';
import {
  add,
  clamp,
  cross,
  DEGREE,
  length,
  mix,
  rotate,
  scale,
  subtract,
  TURN,
  unit,
  type Vec,
} from '../../math';
import type { Box, Gathering, Piece, Ring, Solid, Spikes } from './kinds';

export type Shapes = Record<string, Piece[]>;

/** What pieces are made with: colours, the bone that carries them, and shapes that several props share. */
export interface Bench {
  paint: Paint;
  bone: string;
  shapes: Shapes;
  /** Factor for columns and rows: above 1 for what comes close to the camera. */
  detail?: number;
}

const halves = (r: number | Vec): Vec => (typeof r === 'number' ? [r, r, r] : r);

/**
 * A ball whose exponents make it squarer: 2 is round, more pushes the surface out towards the
 * corners. Each direction is stretched until it meets the surface: with r [2, 1, 1], straight
 * along x, level is 0.5 and reach 2.
 */
function solid(piece: Solid, { paint, bone }: Bench): Mesh {
  const r = halves(piece.r);
  const around = piece.square ?? 2;
  const upright = piece.flat ?? around;
  const taper = piece.taper ?? 0;
  const at = (u: number, v: number): Vec => {
    const [angle, rise] = [u * TURN, (0.5 - clamp(v)) * Math.PI];
    const way = [Math.cos(rise) * Math.sin(angle), Math.sin(rise), Math.cos(rise) * Math.cos(angle)];
    const level = (Math.abs(way[0] / r[0]) ** around + Math.abs(way[2] / r[2]) ** around) ** (1 / around);
    const reach = (level ** upright + Math.abs(way[1] / r[1]) ** upright) ** (-1 / upright);
    // The fraction runs from -1 at the foot to 1 at the top, so a taper of 0.2 widens x and z to
    // 1.2 above and narrows them to 0.8 below.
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

/** Each side is a grid of three by three fields; the outer ones make the round edges. */
function box(piece: Box, { paint, bone }: Bench): Mesh {
  const mesh = new Mesh();
  const { at, r } = piece;
  // Has to stay within the smallest half size, or the inner box turns inside out and the limits of
  // the clamp below cross.
  const round = piece.round ?? Math.min(...r) * 0.3;
  const [top, foot] = [paint(piece.color), paint(piece.foot ?? piece.color)];
  const inner = r.map((half) => half - round);
  const line = (axis: number) => [-r[axis], -inner[axis], inner[axis], r[axis]];
  for (let axis = 0; axis < 3; axis++)
    for (const side of [-1, 1]) {
      const [across, up] = [(axis + 1) % 3, (axis + 2) % 3];
      const rows = line(up).map((b) =>
        line(across).map((a) => {
          const p: Vec = [0, 0, 0];
          p[axis] = side * r[axis];
          p[across] = a;
          p[up] = b;
          // The nearest point of the inner box; the normal points away from it. With r 5 and round
          // 1, the corner [5, 5, 5] has its core at [4, 4, 4] and ends near 4.58 on each axis.
          const core = p.map((x, k) => clamp(x, -inner[k], inner[k]));
          const out = unit(subtract(p, core));
          const place = add(core, scale(out, round));
          const color = mix(foot, top, (place[1] / r[1] + 1) / 2);
          return mesh.vertex(add(at, place), out, color, [[bone, 1]]);
        }),
      );
      // Across, up and axis keep the same cyclic order for all three axes, so only the side
      // decides which way the triangles wind.
      mesh.grid(rows, { flip: side < 0 });
    }
  return mesh;
}

function ring(piece: Ring, { paint, bone }: Bench): Mesh {
  const [width, height] = piece.r;
  // Count should be whole, or the ring doesn't meet itself: [5, 0.2] swells to 1.2 five times and
  // thins to 0.8 between.
  const [count, depth] = piece.wave ?? [0, 0];
  const weights: Weights = [[bone, 1]];
  // The middle line of the tube. The piece's own centre wouldn't do as its inside, since it lies
  // in the hole.
  const core = (v: number): Vec =>
    add(piece.at, [piece.radius * Math.sin(v * TURN), 0, piece.radius * Math.cos(v * TURN)]);
  const at = (u: number, v: number): Vec => {
    const thick = 1 + depth * Math.cos(v * TURN * count);
    const out = piece.radius + width * thick * Math.cos(u * TURN);
    return add(piece.at, [
      out * Math.sin(v * TURN),
      height * thick * Math.sin(u * TURN),
      out * Math.cos(v * TURN),
    ]);
  };
  return sweep(
    {
      at,
      inside: (_, v) => core(v),
      weights: () => weights,
      columns: piece.columns ?? 10,
      rows: piece.rows ?? 24,
      closed: true,
    },
    piece,
    paint,
  );
}

/** Directions spread evenly over a ball. */
const spread = (count: number): Vec[] =>
  Array.from({ length: count }, (_, i) => {
    // Half a step away from both poles: a count of 4 gives 0.75, 0.25, -0.25 and -0.75.
    const y = 1 - (2 * i + 1) / count;
    const angle = i * 2.39996;
    const flat = Math.sqrt(1 - y * y);
    return [flat * Math.sin(angle), y, flat * Math.cos(angle)];
  });

function spikes(piece: Spikes, { paint, bone }: Bench): Mesh {
  const mesh = new Mesh();
  const chance = seeded(piece.seed ?? 1);
  const [root, tip] = [paint(piece.color), paint(piece.tip)];
  const weights: Weights = [[bone, 1]];
  for (const way of spread(piece.count)) {
    // Drawn before the skips below, so that changing from or face leaves the lengths of the
    // remaining spikes as they were.
    const shorter = 0.75 + chance() * 0.5;
    if (way[1] < (piece.from ?? -1)) continue;
    // Leaves out a cone about +z, its half angle in degrees: 60 drops whatever has z above 0.5.
    if (piece.face && way[2] > Math.cos(piece.face * DEGREE)) continue;
    const foot = add(
      piece.at,
      way.map((w, k) => w * piece.r[k]),
    );
    // Divided by the half sizes, not multiplied: that is what stands upright on a stretched ball.
    const up = unit(way.map((w, k) => w / piece.r[k]));
    // Near the pole y is almost parallel to up and the cross product would shrink to nothing, so x
    // takes its place.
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
  // Copies win over a ring; with neither there is one copy at the place itself.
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
  // In nested gatherings the inner recolouring comes first, and the outer one then sees the new
  // name.
  const paint = (name: string) => bench.paint(piece.recolor?.[name] ?? name);
  // Built once, then copied for each place.
  const inner = await makeAll(pieces, { ...bench, paint });
  const [x, y, z] = piece.turn ?? [0, 0, 0];
  const mesh = new Mesh();
  for (const [place, about] of places(piece)) {
    // The piece's own turns about x, y and z come before the turn of its place, so every copy in a
    // ring is tilted alike as seen from the middle.
    const turned = (p: Vec) =>
      rotate(rotate(rotate(rotate(p, [1, 0, 0], x), [0, 1, 0], y), [0, 0, 1], z), [0, 1, 0], about);
    const copy = inner.copy();
    copy.positions = copy.positions.map((p) => add(place, scale(turned(p), piece.size ?? 1)));
    // Size is the same on all axes and leaves directions alone, so normals are only turned.
    copy.normals = copy.normals.map(turned);
    mesh.append(copy);
  }
  return mesh;
}

/**
 * Shared by all calls, so it has to stay empty.
 */
const NOTHING = new Mesh();

/**
 * Returns a changed copy, because shapes are shared between props. Counts that a piece leaves out
 * stay out, and its builder's default holds.
 */
function finer<Kind extends Piece>(piece: Kind, detail = 1): Kind {
  const { columns, rows } = piece;
  return {
    ...piece,
    ...(columns ? { columns: Math.round(columns * detail) } : {}),
    ...(rows ? { rows: Math.round(rows * detail) } : {}),
  };
}

async function makeOne(piece: Piece, bench: Bench): Promise<Mesh> {
  if (piece.is === 'solid') return solid(piece, bench);
  if (piece.is === 'box') return box(piece, bench);
  if (piece.is === 'ring') return ring(piece, bench);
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
  // makeAll appends the mirrored half itself, so mirror is switched off here.
  return makeWear({ ...piece, mirror: false }, shop, NOTHING);
}

/** Builds pieces; each hangs on its own bone, or on that of what it belongs to. */
export async function makeAll(pieces: Piece[], bench: Bench): Promise<Mesh> {
  const mesh = new Mesh();
  for (const piece of pieces) {
    const made = await makeOne(finer(piece, bench.detail), { ...bench, bone: piece.bone ?? bench.bone });
    mesh.append(made);
    if (piece.mirror) mesh.append(made.mirrored());
  }
  return mesh;
}

/** Every normal has to have a length: triangles of a hidden corner may leave none. */
export function mendNormals(mesh: Mesh): void {
  // A length that isn't a number fails the comparison too and is replaced as well.
  mesh.normals = mesh.normals.map((n) => (length(n) > 0.5 ? n : [0, 1, 0]));
}
