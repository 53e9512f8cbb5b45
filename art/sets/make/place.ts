/*
 * Turns a tree of pieces into the finished patches of a set. `build` walks the tree: `copiesOf`
 * works out where the copies of a piece stand, then the walk goes on into the prop it uses and the
 * pieces in its group, and if the piece has a kind, its surface is made and finished there. Frames
 * multiply on the way down, and looks are passed on until an inner piece sets its own. Chance
 * comes from fixed seeds, so the order of draws decides where things stand. A prop must not use
 * itself, even by way of others, or the walk would not end.
 */
import { Euler, Matrix4, Quaternion, Ray, Triangle, Vector3 } from 'three';
import { seeded } from '../../../dev/chance';
import { clamp, DEGREE, lerp, unit, type Vec } from '../../math';
import { dome, fan, halo, land, ridge, road } from './ground';
import type { Blob, Look, Piece, Placing, Scatter, Shape } from './kinds';
import { type Finished, finish } from './patch';
import { decal, disc, tiles } from './patterns';
import { blob, box, cloth, direction, lathe, slab, sweep } from './solids';
import type { Surface } from './surface';

export type Props = Record<string, Piece[]>;
type Recolor = Record<string, string>;

/**
 * The type ties a kind to a builder that takes that kind's piece, so a new kind won't compile
 * until it has an entry here.
 */
const KINDS: { [K in Shape['k']]: (piece: Extract<Shape, { k: K }>) => Surface | Surface[] } = {
  lathe,
  slab,
  box,
  sweep,
  cloth,
  blob,
  land,
  road,
  ridge,
  dome,
  halo,
  fan,
  tiles,
  disc,
  decal,
};

/** What a piece hands on to the pieces inside it. */
const LOOK = [
  'c',
  'cf',
  'lm',
  'ramp',
  'v',
  'glow',
  'soft',
  'noshadow',
  'double',
  'alpha',
  'noreflect',
] as const;

interface Inherited extends Look {
  recolor?: Recolor;
}

/** One copy: where it stands, and which of the colours in turn it gets. */
interface Copy {
  frame: Matrix4;
  turn: number;
}

/**
 * Angles are in degrees. With the order YXZ, a piece is tilted first and then turned about the
 * upright axis.
 */
function frameOf(at?: Vec, rot: Vec = [0, 0, 0], size: number | Vec = 1): Matrix4 {
  const [x, y, z] = rot.map((degrees) => degrees * DEGREE);
  const turn = new Quaternion().setFromEuler(new Euler(x, y, z, 'YXZ'));
  const [sx, sy, sz] = typeof size === 'number' ? [size, size, size] : size;
  return new Matrix4().compose(new Vector3(...(at ?? [0, 0, 0])), turn, new Vector3(sx, sy, sz));
}

/** Places by chance, the same ones every time. */
function scattered({
  n,
  ring,
  a = [-180, 180],
  gap = 0,
  avoid = [],
  size = [1, 1],
  spin = 1,
  seed = 1,
}: Scatter): Copy[] {
  const chance = seeded(seed);
  const found: (Copy & { x: number; z: number })[] = [];
  // Gives up after 30 tries a copy, so a crowded ring may end up with fewer than `n`.
  for (let tries = 0; found.length < n && tries < n * 30; tries++) {
    const angle = lerp(a[0], a[1], chance()) * DEGREE;
    // Chance is spread over the squares of the radii so that copies are equally dense all over:
    // for a ring from 0 to 2, a chance of 0.25 gives radius 1, which holds a quarter of the area.
    const radius = Math.sqrt(lerp(ring[0] ** 2, ring[1] ** 2, chance()));
    const [x, z] = [radius * Math.sin(angle), radius * Math.cos(angle)];
    // A rejected place has used up two draws already, so a change to `avoid` or `gap` can move the
    // copies that follow.
    if (avoid.some(([ax, az, reach]) => Math.hypot(x - ax, z - az) < reach)) continue;
    if (found.some((other) => Math.hypot(other.x - x, other.z - z) < gap)) continue;
    const bigness = lerp(size[0], size[1], chance());
    // three turns are drawn, one is used: the flowers stay where they have always stood
    const [, turn] = [chance(), chance(), chance()];
    const frame = frameOf([x, 0, z], [0, turn * 360 * spin, 0], bigness);
    found.push({ x, z, frame, turn: Math.floor(chance() * 99) });
  }
  return found;
}

/** Order: `at`, then the copies, then `rot` and `scale` of each copy. */
function copiesOf(piece: Piece, parent: Matrix4): Copy[] {
  const { at, row, ring, scatter, rot, scale: size, mirror } = piece as Placing;
  let copies: Copy[] = [{ frame: parent.clone().multiply(frameOf(at)), turn: 0 }];
  // Puts all the places into the frame of each copy so far, so counts multiply: a row of 3 and a
  // ring of 4 make 12.
  const spread = (places: Matrix4[]) => {
    copies = copies.flatMap(({ frame }) =>
      places.map((place) => ({ frame: frame.clone().multiply(place), turn: 0 })),
    );
  };
  if (row) {
    const [count, dx, dy = 0, dz = 0, turn = 0] = row;
    spread(Array.from({ length: count }, (_, i) => frameOf([dx * i, dy * i, dz * i], [0, turn * i, 0])));
  }
  if (ring) {
    const [count, radius, from = 0, to] = ring;
    // Without an end, the copies share the full circle and the last stops one step short of the
    // first: 4 stand 90 degrees apart. With an end, both ends are taken: 5 from 0 to 180 stand 45
    // apart.
    const step = to === undefined ? 360 / count : (to - from) / Math.max(1, count - 1);
    spread(
      Array.from({ length: count }, (_, i) => {
        const angle = from + step * i;
        return frameOf(
          [radius * Math.sin(angle * DEGREE), 0, radius * Math.cos(angle * DEGREE)],
          [0, angle, 0],
        );
      }),
    );
  }
  // A decal's `list` holds its shapes, not places for copies.
  if (piece.list && piece.k !== 'decal')
    spread(
      (piece.list as Vec[]).map(([x, y, z, turn = 0, bigness = 1]) =>
        frameOf([x, y, z], [0, turn, 0], bigness),
      ),
    );
  // Numbered after the last spread, because spreading sets the numbers back to 0. Scattered copies
  // get a number by chance instead.
  copies.forEach((copy, i) => {
    copy.turn = i;
  });
  if (scatter)
    copies = copies.flatMap(({ frame }) =>
      scattered(scatter).map((place) => ({ frame: frame.clone().multiply(place.frame), turn: place.turn })),
    );
  // Multiplied last, so that a copy turns and grows about its own place and the distances between
  // copies stay the same.
  const own = frameOf(undefined, rot, size);
  for (const copy of copies) copy.frame.multiply(own);
  if (mirror) {
    // Goes back into the parent's space, flips x there and returns, so the mirror is the parent's
    // plane x = 0 wherever the parent stands.
    const flip = parent
      .clone()
      .multiply(new Matrix4().makeScale(-1, 1, 1))
      .multiply(parent.clone().invert());
    // The new copies are worked out before any is added, so `copies.length` is still the old
    // count: 3 copies get mirror images numbered 3, 4 and 5.
    copies.push(
      ...copies.map(({ frame }, i) => ({ frame: flip.clone().multiply(frame), turn: copies.length + i })),
    );
  }
  return copies;
}

const vectorsOf = (list: Vec[], corners: [number, number, number]) =>
  corners.map((corner) => new Vector3(...list[corner])) as [Vector3, Vector3, Vector3];

/** Small props spread over a blob by the golden angle. They lie on its triangles, which are flatter than its shape. */
function deckOf(piece: Blob): { piece: Piece; frame: Matrix4 }[] {
  const { n, use, size = [1, 1], e = [-10, 80], colors } = piece.deck!;
  const { points, normals, faces } = blob(piece);
  const chance = seeded(2);
  const spotTowards = (way: Vec) => {
    // The ray starts at the blob's origin, so the blob has to surround that point wherever
    // ornaments go; otherwise no triangle is met and the error below is thrown.
    const ray = new Ray(new Vector3(), new Vector3(...way));
    for (const { corners } of faces) {
      const [a, b, c] = vectorsOf(points, corners);
      const at = ray.intersectTriangle(a, b, c, false, new Vector3());
      if (!at) continue;
      const normal = Triangle.getInterpolation(at, a, b, c, ...vectorsOf(normals, corners), new Vector3())!;
      return { at: at.toArray(), normal: unit(normal.toArray()) };
    }
    throw new Error('An ornament lies beside its blob');
  };
  return Array.from({ length: n }, (_, i) => {
    // Equal steps in the sine of the elevation cover equal areas of a sphere, so ornaments don't
    // crowd at the top. A single one between -10 and 80 degrees sits at about 24, not at 35.
    const [low, high] = e.map((degrees) => Math.sin(degrees * DEGREE));
    const elevation = Math.asin(lerp(low, high, (i + 0.5) / n));
    const azimuth = (i * 137.508 + (chance() - 0.5) * 16) * DEGREE;
    const { at, normal } = spotTowards(direction(elevation, azimuth));
    // Tilt and turn point the prop's z axis along the normal; the third angle rolls it about that
    // axis. A normal straight up gives a tilt of -90.
    const rot = [
      -Math.asin(clamp(normal[1], -1, 1)) / DEGREE,
      Math.atan2(normal[0], normal[2]) / DEGREE,
      chance() * 60,
    ];
    const frame = frameOf(at, rot, lerp(size[0], size[1], chance()));
    return { piece: { use, recolor: colors?.[i % colors.length] }, frame };
  });
}

/** Builds pieces with everything inside them. */
export function build(pieces: Piece[], props: Props, at: Vec = [0, 0, 0]): Finished[] {
  const finished: Finished[] = [];
  const visit = (piece: Piece, parent: Matrix4, outer: Inherited) => {
    const inherited: Inherited = { ...outer, recolor: { ...outer.recolor, ...piece.recolor } };
    // Just undefined counts as not set, so an inner piece can switch an inherited trait off with
    // false or 0.
    for (const key of LOOK)
      if (piece[key] !== undefined) (inherited as Record<string, unknown>)[key] = piece[key];
    const copies = copiesOf(piece, parent);
    // Ornaments are worked out once in the blob's own space and repeated on its copies, so all the
    // copies wear them alike. They get the inherited look without the colours in turn.
    if (piece.k === 'blob' && piece.deck)
      for (const { piece: ornament, frame } of deckOf(piece))
        for (const copy of copies) visit(ornament, copy.frame.clone().multiply(frame), inherited);
    const { colors } = piece;
    for (const { frame, turn } of copies) {
      // Colours in turn are laid over the inherited recolouring and win where both name the same
      // colour.
      const look = colors
        ? { ...inherited, recolor: { ...inherited.recolor, ...colors[turn % colors.length] } }
        : inherited;
      if (piece.use && !props[piece.use]) throw new Error(`There is no prop "${piece.use}"`);
      for (const inner of [...(piece.use ? props[piece.use] : []), ...(piece.g ?? [])])
        visit(inner, frame, look);
      // A piece without a kind is a mere group: its contents have been visited and it has no
      // surface of its own.
      if (!piece.k) continue;
      const surfaces = [KINDS[piece.k](piece as never)].flat();
      for (const surface of surfaces) finished.push(finish(surface, frame, look, piece));
    }
  };
  for (const piece of pieces) visit(piece, frameOf(at), {});
  return finished;
}
