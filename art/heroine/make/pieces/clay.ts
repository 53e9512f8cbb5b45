import { along, clamp, rotate, softMin, unit, type Vec } from '../../../math';
import { folded } from '../colors';
import { type Field, gradient, surface, thin, tube } from '../fields';
import { Mesh } from '../mesh';
import type { Common, Workshop } from './kinds';

/** A lump of clay: an ellipsoid (`at`, `r`, turned by degrees about z) or a rod through `[x, y, z, radius]`. */
interface Lump {
  at?: Vec;
  r?: number | Vec;
  turn?: number;
  rod?: Vec[];
  color: string;
  mirror?: boolean;
}

/** Soft solid things (animals, clouds, fruit): lumps melted together, each with its own crisp colour. */
export interface Clay extends Common {
  is: 'clay';
  lumps: Lump[];
  /** Width of the seams; 0 keeps the lumps apart. */
  blend?: number;
  cell?: number;
  /** How far the shadow of a seam reaches. */
  depth?: number;
  triangles: number;
}

function lumpField(lump: Lump): { field: Field; reach: Vec[] } {
  if (lump.rod) {
    const low = [0, 1, 2].map((k) => Math.min(...lump.rod!.map((p) => p[k] - p[3])));
    const high = [0, 1, 2].map((k) => Math.max(...lump.rod!.map((p) => p[k] + p[3])));
    return { field: tube(lump.rod), reach: [low, high] };
  }
  const centre = lump.at!;
  const r = typeof lump.r === 'number' ? [lump.r, lump.r, lump.r] : lump.r!;
  const turn = -(lump.turn ?? 0);
  const far = turn ? Math.max(...r) : 0;
  const field: Field = (p) => {
    const q = rotate([p[0] - centre[0], p[1] - centre[1], p[2] - centre[2]], [0, 0, 1], turn);
    const share = Math.hypot(q[0] / r[0], q[1] / r[1], q[2] / r[2]);
    const slope = Math.hypot(q[0] / r[0] ** 2, q[1] / r[1] ** 2, q[2] / r[2] ** 2);
    return share < 1e-6 ? -Math.min(...r) : (share * (share - 1)) / slope;
  };
  return {
    field,
    reach: [centre.map((v, k) => v - Math.max(far, r[k])), centre.map((v, k) => v + Math.max(far, r[k]))],
  };
}

export async function clay(piece: Clay, shop: Workshop): Promise<Mesh> {
  const lumps = piece.lumps.flatMap((lump) =>
    lump.mirror
      ? [lump, { ...lump, at: lump.at && flip(lump.at), rod: lump.rod?.map(flip), turn: -(lump.turn ?? 0) }]
      : [lump],
  );
  const solids = lumps.map((lump) => ({ ...lumpField(lump), color: lump.color }));
  const blend = piece.blend ?? 0.4;
  const whole: Field = (p) => solids.reduce((d, { field }) => softMin(d, field(p), blend), 1e3);
  const cell = piece.cell ?? 0.3;
  const low = [0, 1, 2].map((k) => Math.min(...solids.map((s) => s.reach[0][k])) - 2.5 * cell);
  const high = [0, 1, 2].map((k) => Math.max(...solids.map((s) => s.reach[1][k])) + 2.5 * cell);
  const raw = surface(whole, low, high, cell);
  const mesh = new Mesh();
  const base = shop.paint(piece.lumps[0].color);
  for (let i = 0; i < raw.positions.length; i += 3) {
    const p = [...raw.positions.slice(i, i + 3)];
    mesh.vertex(p, unit(gradient(whole, p, cell * 0.7)), base, shop.weights(p));
  }
  mesh.triangles = await thin(raw, piece.triangles * (shop.detail ?? 1));
  mesh.compact();
  // every further colour owns the places where one of its lumps is the nearest
  for (const color of new Set(piece.lumps.slice(1).map((lump) => lump.color))) {
    if (color === piece.lumps[0].color) continue;
    const [own, others] = [solids.filter((s) => s.color === color), solids.filter((s) => s.color !== color)];
    const nearest = (list: typeof solids, p: Vec) => Math.min(...list.map((s) => s.field(p)));
    mesh.paint((p) => nearest(own, p) - nearest(others, p), shop.paint(color));
  }
  // seams and hollows lie in shadow
  const reach = piece.depth ?? 1;
  mesh.colors = mesh.colors.map((color, i) => {
    const free = whole(along(mesh.positions[i], mesh.normals[i], reach)) / reach;
    return folded(color, 0.3 * clamp(1 - free));
  });
  return mesh;
}

const flip = ([x, ...rest]: Vec): Vec => [-x, ...rest];
