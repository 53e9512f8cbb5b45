import { seeded } from '../../../dev/chance';
import {
  add,
  along,
  clamp,
  cross,
  DEGREE,
  dot,
  length,
  mix,
  scale,
  smooth,
  square,
  subtract,
  TURN,
  unit,
  type Vec,
} from '../../math';
import type { Paint } from './colors';
import { amount, evenly, loop, spline } from './curves';
import { onHead } from './head';
import { Mesh } from './mesh';
import { centre, clearance, direction, faceDepth, faceNormal, radius, shadingNormal } from './skull';
import type { Chains } from './springs';

/** Hair close to the skull, from the whorl to the hairline; it only closes gaps between the locks. */
interface Cap {
  whorl: [number, number];
  /** Half of the line, `[azimuth, elevation]` from the forehead to the nape. */
  hairline: [number, number][];
  grooves: number;
  rows?: number;
  thick: number;
  edge: number;
  depth: number;
}

/** A strip of hair: `on` lies on the skull `[azimuth, elevation, height]`, `free` falls in head space. */
interface Lock {
  on?: Vec[];
  free?: Vec[];
  /** Width, height, and outline of the width along its length. */
  w: number;
  h: number;
  shape?: number[][];
  n?: number;
  columns?: number;
  strands?: number;
  /** `[cm, cycles, phase, start]` */
  wave?: [number, number, number, number];
  /** How far the tip colour shows. */
  tip?: number;
  mirror?: boolean;
  /** Throws a shadow on the forehead. */
  shadow?: boolean;
  chain?: string;
  /** That many locks between this one and those of `to`. */
  fan?: number;
  to?: Partial<Lock> | Partial<Lock>[];
  alt?: number;
  jitter?: number;
  /** Locks wound around one path: tails and ringlets; `braid` plaits them. */
  cluster?: { n: number; r: number[][]; turns?: number; phase?: number; braid?: boolean };
  clear?: number;
  /** Stands out above her head: hidden under a closed hat. */
  above?: boolean;
}

export interface HairData {
  cap?: Cap;
  locks?: Lock[];
  /** Band of light: elevation, width, strength. */
  ring?: { el: number; width: number; amount: number };
  tip?: string;
  shape?: number[][];
  seed?: number;
}

interface Strand extends Lock {
  side: 1 | -1;
  lift: number;
  turn?: number;
}

const TAPER = [
  [0, 0.3],
  [0.2, 0.85],
  [0.45, 1],
  [0.75, 0.72],
  [0.92, 0.3],
  [1, 0],
];

/** Half the width of her forehead; near its edge, shadows of the fringe grow narrow. */
const FOREHEAD = 10.4;
/** Above this height, the cap covers her skin. */
const HAIRLINE = 11.5;

export class Hair {
  readonly mesh = new Mesh();
  readonly above = new Mesh();
  /** What the fringe casts on her forehead: shaded like skin, not like hair. */
  readonly shadow = new Mesh();
  private readonly tint: Record<'base' | 'dark' | 'light' | 'inner' | 'tip' | 'shadow', Vec>;
  private readonly ring: { el: number; width: number; amount: number };

  constructor(
    private readonly data: HairData,
    paint: Paint,
    private readonly chains: Chains,
  ) {
    this.ring = data.ring ?? { el: 46, width: 7, amount: 0.75 };
    this.tint = {
      base: paint('@hair'),
      dark: paint('@hairDark'),
      light: paint('@hairLight'),
      inner: paint('@hairInner'),
      tip: paint(data.tip ?? '@hair'),
      shadow: mix(paint('@skin'), paint('@skinShadow'), 0.75),
    };
    if (data.cap) this.cap(data.cap);
    for (const [i, strand] of this.strands().entries()) this.lock(strand, i + 1);
    for (const mesh of [this.mesh, this.above, this.shadow]) mesh.clean();
  }

  /** Colour of a place: darker in valleys, a band of light round the head, another colour at the tips. */
  private color(p: Vec, valley: number, seed: number, towardsTip = 0): Vec {
    const { base, tip, dark, light } = this.tint;
    const depth = clamp(valley);
    const color = mix(mix(base, tip, towardsTip), dark, depth);
    const q = subtract(p, centre);
    if (q[1] <= 0) return color;
    const elevation = Math.asin(clamp(q[1] / length(q), -1, 1)) / DEGREE;
    const off = (elevation - this.ring.el - Math.sin(seed * 5.1) * 3) / this.ring.width;
    return mix(color, light, Math.exp(-off * off) * this.ring.amount * (1 - 0.7 * depth));
  }

  private cap(cap: Cap): void {
    const perGroove = 4;
    const whorl = direction(...cap.whorl);
    const half = cap.hairline.map(([a, e]) => direction(a, e));
    const otherHalf = cap.hairline
      .filter(([a]) => a % 180)
      .reverse()
      .map(([a, e]) => direction(-a, e));
    const line = loop([...half, ...otherHalf]);
    const chance = seeded(3);
    const strength = Array.from({ length: cap.grooves }, () => 0.7 + 0.6 * chance());
    const count = cap.grooves * perGroove;
    const rowCount = cap.rows ?? 10;
    const rows = Array.from({ length: rowCount + 1 }, (_, i) => {
      const v = i / rowCount;
      return Array.from({ length: count }, (_, j) => {
        const groove = Math.floor(j / perGroove);
        const ridge = (1 - Math.abs(((j % perGroove) / perGroove) * 2 - 1)) ** 0.6;
        const rim = unit(line(j / count));
        const arc = Math.acos(clamp(dot(whorl, rim), -1, 1));
        const d = unit(add(scale(whorl, Math.sin((1 - v) * arc)), scale(rim, Math.sin(v * arc))));
        const relief = cap.depth * smooth(0, 0.35, v) * strength[groove] * (ridge - 0.5) * (1 - 0.4 * v);
        const height = Math.max(0.1, cap.thick * (1 - v ** 4) + cap.edge + relief);
        const p = along(centre, d, radius(d) + height);
        const valley = (1 - ridge) * 0.75 * smooth(0.05, 0.4, v) + 0.25 * smooth(0.8, 1, v);
        return this.mesh.vertex(p, [0, 0, 0], this.color(p, valley, groove), onHead);
      });
    });
    this.mesh.grid(rows, { closed: true });
    this.mesh.computeNormals();
  }

  /** All single locks: fans and clusters opened, mirrored ones doubled. */
  private strands(): Strand[] {
    const chance = seeded(this.data.seed ?? 7);
    return (this.data.locks ?? []).flatMap((lock) => {
      const fan = lock.fan ? openFan(lock, chance) : [{ ...lock, lift: 0 }];
      return fan.flatMap((one) => {
        const turns = one.cluster
          ? Array.from({ length: one.cluster.n }, (_, k) => k / one.cluster!.n)
          : [undefined];
        const sides: (1 | -1)[] = lock.mirror ? [1, -1] : [1];
        return turns.flatMap((turn) => sides.map((side) => ({ ...one, side, turn })));
      });
    });
  }

  private lock(strand: Strand, seed: number): void {
    const { n = 14, columns = 6, strands = 2, side, free = [] } = strand;
    const spine = evenly(strandPath(strand), n);
    const outward = strand.cluster ? wind(spine, strand) : undefined;
    if (strand.wave) ripple(spine, strand.wave, side);
    const taper = amount(strand.shape ?? this.data.shape ?? TAPER);
    const hangs = free.length > 0 && this.chains.any;
    const mesh = strand.above ? this.above : this.mesh;
    const [firstVertex, firstTriangle] = [mesh.positions.length, mesh.triangleCount];
    const [face, back]: number[][][] = [[], []];
    let before: Vec | undefined;
    spine.forEach((p, i) => {
      const t = i / n;
      const axis = unit(subtract(spine[Math.min(n, i + 1)], spine[Math.max(0, i - 1)]));
      const q = subtract(p, centre);
      let up = outward ? square(outward[i], axis) : square(subtract(q, [0, Math.min(q[1], 2), -1]), axis);
      if (before && !outward) up = square(mix(up, square(before, axis), 0.35), axis);
      before = up;
      const across = cross(axis, up);
      const half = (strand.w * taper(t)) / 2;
      const height = strand.h * Math.min(1, taper(t) * 1.15);
      const weights = hangs
        ? this.chains.weights(p, strand.chain && side < 0 ? strand.chain.replace('_L', '_R') : strand.chain)
        : onHead;
      const towardsTip = smooth(0.45, 1, t) * (strand.tip ?? 1);
      const row = Array.from({ length: columns + 1 }, (_, j) => {
        const u = (j / columns) * 2 - 1;
        const dome = (1 - Math.abs(u) ** 2.2) ** 0.75;
        const crest = strands > 1 ? Math.abs(Math.cos((Math.PI * strands * (u + 1)) / 4)) : 1;
        const point = along(along(p, across, u * half), up, height * (dome * (0.78 + 0.22 * crest) - 0.25));
        return mesh.vertex(
          point,
          [0, 0, 0],
          this.color(point, (1 - dome) * 0.55 + (1 - crest) * 0.3, seed, towardsTip),
          weights,
        );
      });
      face.push(row);
      const inner = mix(
        mix(this.tint.inner, [0.25, 0.1, 0.2, 1], 0.28),
        mix(this.tint.inner, this.tint.tip, 0.25),
        smooth(0.2, 1, t),
      );
      // A plait shows its back too, so that is hair as well. Elsewhere it is dark, and stays clear of the edges, where
      // single pixels of it would shine through.
      const isPlait = strand.cluster?.braid;
      const [edge, slope, depth] = isPlait ? [1, 0.55, 0.8] : [0.8, 0.16, 0.45];
      const behind = [edge, 0, -edge].map((u) => {
        const point = along(along(p, across, u * half), up, (slope * Math.abs(u) - depth) * height);
        const color = isPlait ? this.color(point, 0.55 * Math.abs(u), seed, towardsTip) : inner;
        return mesh.vertex(point, [0, 0, 0], color, weights);
      });
      back.push(behind);
    });
    mesh.grid(face, { flip: true });
    mesh.grid(back, { flip: true });
    mesh.computeNormals(firstVertex, firstTriangle);
    if (strand.shadow) this.castShadow(strand, spine, taper);
  }

  /** A copy of a fringe lock on the forehead, a little aside and lower, that runs out to a point. */
  private castShadow(strand: Strand, spine: Vec[], taper: (t: number) => number): void {
    const n = spine.length - 1;
    const rows = spine.flatMap((point, i) => {
      const q = subtract(point, centre);
      if (q[1] > HAIRLINE || q[2] < 0) return [];
      const room = smooth(FOREHEAD, 6.5, Math.abs(q[0])) * smooth(0, 2.5, q[1]);
      const axis = unit(subtract(spine[Math.min(n, i + 1)], spine[Math.max(0, i - 1)]));
      const half = (strand.w * taper(i / n) * room) / 2;
      const row = [-1, -0.33, 0.33, 1].map((u) => {
        const x = q[0] + 0.25 - u * half * axis[1];
        const y = q[1] - 1 + u * half * axis[0];
        const normal = faceNormal(x, y);
        const skin = [x, y, faceDepth(x, y)];
        const p = along(add(centre, skin), normal, 0.16);
        return this.shadow.vertex(p, shadingNormal(normal, skin), this.tint.shadow, onHead);
      });
      return [row];
    });
    this.shadow.grid(rows, { flip: true });
  }
}

function openFan(lock: Lock, chance: () => number): (Lock & { lift: number })[] {
  const keys = [lock, ...[lock.to ?? []].flat()].map((key) => ({ ...lock, ...key }));
  const between = (pick: (key: Lock) => Vec, t: number) => spline(keys.map(pick))(t);
  return Array.from({ length: lock.fan! }, (_, i) => {
    const t = lock.fan === 1 ? 0.5 : i / (lock.fan! - 1);
    const drop = lock.jitter ? (chance() - 0.5) * 2 * lock.jitter : 0;
    const on = lock.on?.map((_, k) => between((key) => key.on![k], t));
    const free = lock.free?.map((_, k) => between((key) => key.free![k], t));
    // uneven lengths: the further along, the more
    const moved = (free ?? on ?? []).map((p, k, all) => [p[0], p[1] + (drop * (k + 1)) / all.length, p[2]]);
    return {
      ...lock,
      on: free ? on : moved,
      free: free && moved,
      w: between((key) => [key.w], t)[0],
      h: between((key) => [key.h], t)[0],
      wave: lock.wave && (between((key) => key.wave!, t) as Lock['wave']),
      lift: (i % 2) * (lock.alt ?? 0),
    };
  });
}

/** Path of a lock in the world; what lies on the skull keeps its height, what falls free never sinks in. */
function strandPath({ on = [], free = [], side, lift, clear = 0.6 }: Strand): (t: number) => Vec {
  // the height fades with the hold, not by itself: that would pinch the lock where it leaves the skull
  const leaving = (on.at(-1)?.[2] ?? 0) + lift;
  const keys = [
    ...on.map(([azimuth, elevation, height]) => {
      const d = direction(azimuth * side, elevation);
      return [...scale(d, radius(d) + height + lift), height + lift, 1];
    }),
    ...free.map(([x, y, z]) => [x * side, y, z, leaving, 0]),
  ];
  const curve = spline(keys);
  return (t) => {
    const [x, y, z, height, hold] = curve(t);
    let p = [x, y, z];
    if (hold > 0) {
      const away = length(p);
      const d = scale(p, 1 / away);
      p = scale(d, away + (radius(d) + height - away) * smooth(0, 0.8, hold));
    }
    const missing = clear - clearance(p);
    if (missing > 0 && hold < 1) p = scale(p, 1 + missing / length(p));
    return add(centre, p);
  };
}

/** Winds one lock of a cluster around the common path; returns the outward direction at each point. */
function wind(spine: Vec[], { cluster, turn = 0, side }: Strand): Vec[] {
  const { r, turns = 0, phase = 0, braid } = cluster!;
  const reach = amount(r);
  const path = [...spine];
  const last = path.length - 1;
  let front: Vec | undefined;
  return path.map((p, i) => {
    const t = i / last;
    const axis = unit(subtract(path[Math.min(last, i + 1)], path[Math.max(0, i - 1)]));
    // a plait lies flat on her, a tail turns freely
    front = square(braid ? [p[0], 0, p[2]] : (front ?? subtract(p, add(centre, [0, 0, -1]))), axis);
    const across = cross(axis, front);
    const angle = (turn + turns * t + phase) * TURN * side;
    // plaited strands swing from side to side and pass over each other in turn
    const [x, z] = braid ? [Math.sin(angle), 0.45 * Math.sin(2 * angle)] : [Math.sin(angle), Math.cos(angle)];
    spine[i] = along(along(p, front, z * reach(t)), across, x * reach(t));
    return braid ? unit(along(front, across, 0.6 * x)) : add(scale(front, z), scale(across, x));
  });
}

function ripple(
  spine: Vec[],
  [size, cycles, phase, start]: [number, number, number, number],
  side: number,
): void {
  const path = [...spine];
  const last = path.length - 1;
  path.forEach((p, i) => {
    const t = i / last;
    const axis = unit(subtract(path[Math.min(last, i + 1)], path[Math.max(0, i - 1)]));
    const q = subtract(p, centre);
    const out = unit([q[0], 0, q[2] + 1]);
    const swing = size * smooth(start, 1, t);
    const angle = (t * cycles + phase) * TURN;
    spine[i] = along(
      along(p, unit(cross(axis, out)), swing * Math.sin(angle) * side),
      out,
      0.3 * swing * Math.cos(angle),
    );
  });
}
