import { mix, smooth, TURN, unit, type Vec } from '../../../math';
import { amount } from '../curves';
import { gradient, surface, thin } from '../fields';
import { aroundHips, body, bodyWeights, leg } from '../figure';
import { Mesh } from '../mesh';
import { anyOf, type Region, region } from '../regions';
import type { Common, Sole, Workshop } from './kinds';

interface Cut extends Common, Region {
  color: string;
  /** Several regions instead of the limits given directly. */
  regions?: Region[];
  off?: number;
  stripes?: (Region & { color: string })[];
}
/** Skin-tight wear: the body's own triangles moved outward, so nothing can show through. */
export interface Tight extends Cut {
  is: 'tight';
}
/** Thicker wear: the body's shape grown by `off` (one width, or `[y, width]` keys), inside a box. */
export interface Shell extends Omit<Cut, 'off'> {
  is: 'shell';
  off: number | number[][];
  box: [Vec, Vec];
  cell?: number;
  triangles: number;
  /** Low shoes: thinner towards their round opening over this distance. */
  taper?: number;
}

/** Height where the legs part. */
const CROTCH = 69;
const ANKLE = 14;
/** The middle line of her left leg. */
const LEG = { x: 6, z: -0.4 };
/** At their opening shoes still lie over socks, which are `tight`. */
const SHOE_RIM = 0.5;
/** Longest edge along a round opening. */
const FINEST = 1.2;
/** Shoes end here; the sole below them lies on the ground. */
const FLOOR = 0.45;

function aboveFloor(mesh: Mesh): Mesh {
  mesh.positions = mesh.positions.map(([x, y, z]) => [x, Math.max(y, FLOOR), z]);
  return mesh;
}

/** Keeps the coloured region of a mesh and gives it its stripes. */
function cutOut(
  mesh: Mesh,
  piece: Omit<Cut, 'off'>,
  shop: Workshop,
  finest?: number,
): { mesh: Mesh; depth: (p: Vec) => number } {
  const depth = anyOf(piece.regions ?? [piece]);
  const color = shop.paint(piece.color);
  mesh.colors = mesh.positions.map(() => [0, 0, 0, 0]);
  mesh.paint(depth, color, finest).keep((vertex) => mesh.colors[vertex][3] > 0);
  return { mesh, depth };
}

function addStripes(mesh: Mesh, piece: Omit<Cut, 'off'>, shop: Workshop): Mesh {
  for (const { color, ...limits } of piece.stripes ?? []) mesh.paint(region(limits), shop.paint(color));
  return mesh;
}

export function tight(piece: Tight, shop: Workshop, bodyShape: Mesh): Mesh {
  const { mesh } = cutOut(bodyShape.copy(), piece, shop);
  addStripes(mesh, piece, shop);
  return aboveFloor(mesh.displace(() => piece.off ?? 0.3));
}

/** Cloth around a leg takes the light as a plain tube: it shows no knee and no calf. */
function roundAsLeg(normal: Vec, [x, y, z]: Vec): Vec {
  const share = smooth(ANKLE - 4, ANKLE + 4, y) * (1 - smooth(CROTCH - 12, CROTCH + 4, y));
  return unit(mix(normal, unit([x - Math.sign(x) * LEG.x, 0, z - LEG.z]), share));
}

/** Trousers hang from the seat: below it no shadow falls on them. */
function hangFromSeat(normal: Vec, [, y]: Vec): Vec {
  const share = smooth(CROTCH - 14, CROTCH - 6, y) * (1 - smooth(CROTCH + 16, CROTCH + 26, y));
  return normal[1] < 0 ? unit([normal[0], normal[1] * (1 - 0.85 * share), normal[2]]) : normal;
}

/** Distance to her skin for loose clothes: they hang over the place where trunk and legs meet without a step. */
function looseBody([x, y, z]: Vec): number {
  const reach = 3 * smooth(CROTCH - 6, CROTCH, y) * (1 - smooth(84, 90, y));
  if (!reach) return body([x, y, z]);
  return [-2, -1, 0, 1, 2].reduce((sum, step) => sum + body([x, y + step * reach, z]), 0) / 5;
}

export async function shell(piece: Shell, shop: Workshop): Promise<Mesh> {
  const width = amount(piece.off);
  const cell = piece.cell ?? 0.3;
  // wide legs would grow together between the knees and tear in a stride
  const grown = (p: Vec) => {
    const skin = body(p);
    const thick = width(p[1]);
    const cloth = Math.min(looseBody(p) - thick, skin - Math.min(thick, 0.4));
    return Math.max(cloth, Math.min(cell * 1.1 - Math.abs(p[0]), CROTCH - p[1], skin - 0.4));
  };
  const raw = surface(grown, piece.box[0], piece.box[1], cell);
  const shape = new Mesh();
  for (let i = 0; i < raw.positions.length; i += 3)
    shape.vertex([...raw.positions.slice(i, i + 3)], [], [0, 0, 0, 0], []);
  shape.triangles = await thin(raw, piece.triangles);
  shape.compact();
  shape.normals = shape.positions.map((p) => unit(gradient(grown, p, 0.4)));
  shape.weights = shape.positions.map(bodyWeights);
  shape.blurNormals(10, aroundHips);
  shape.normals = shape.normals.map((normal, i) =>
    hangFromSeat(roundAsLeg(normal, shape.positions[i]), shape.positions[i]),
  );
  const { taper } = piece;
  const { mesh, depth } = cutOut(shape, piece, shop, taper && FINEST);
  addStripes(mesh, piece, shop);
  if (taper) mesh.displace((p) => (SHOE_RIM - width(p[1])) * (1 - smooth(0, taper, -depth(p))));
  return aboveFloor(mesh);
}

const FOOT_MIDDLE = [6.35, 2.4];

/** Outline of the left foot seen from above, `grow` away from the skin. */
function footprint(grow: number, count: number): Vec[] {
  return Array.from({ length: count }, (_, i) => {
    const [sin, cos] = [Math.sin((i / count) * TURN), Math.cos((i / count) * TURN)];
    const at = (r: number): [number, number] => [FOOT_MIDDLE[0] + sin * r, FOOT_MIDDLE[1] + cos * r];
    let [inside, outside] = [0, 14];
    for (let step = 0; step < 16; step++) {
      const r = (inside + outside) / 2;
      const [x, z] = at(r);
      if ([1, 2, 3, 4].some((y) => leg([Math.max(x, 0), y, z]) < grow)) inside = r;
      else outside = r;
    }
    return at(inside);
  });
}

/** A sole under the left foot, with rounded edges. */
export function sole(piece: Sole, shop: Workshop): Mesh {
  const mesh = new Mesh();
  const rim = footprint(piece.off + 0.3, piece.columns ?? 26);
  const [low, high] = piece.y;
  const bevel = Math.min(0.35, (high - low) / 3);
  const [color, edge] = [shop.paint(piece.color), shop.paint(piece.rim ?? piece.color)];
  const levels: [share: number, y: number, color: Vec][] = [
    [0, low, color],
    // at the ball of the foot, where it bends
    [0.55, low, color],
    [0.92, low, color],
    [1, low + bevel, edge],
    [1, high - bevel, edge],
    [0.95, high, edge],
    [0.6, high, edge],
  ];
  const rows = levels.map(([share, y, shade]) =>
    rim.map(([px, pz]) => {
      const x = FOOT_MIDDLE[0] + (px - FOOT_MIDDLE[0]) * share;
      const z = FOOT_MIDDLE[1] + (pz - FOOT_MIDDLE[1]) * share;
      const arch = y < high - bevel ? (piece.heel ?? 0) * smooth(3.2, 0.5, Math.abs(z - 1.2)) : 0;
      const p = [x, Math.min(y + arch, high - bevel / 2), z];
      return mesh.vertex(y < high ? p : [x, y, z], [0, 0, 0], shade, bodyWeights(p));
    }),
  );
  mesh.grid(rows, { closed: true });
  mesh.computeNormals();
  return mesh.clean();
}
