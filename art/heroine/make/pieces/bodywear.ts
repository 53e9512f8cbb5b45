import { loop } from '../curves';
import { gradient, surface, thin } from '../fields';
import { body, bodyWeights } from '../figure';
import { smooth, unit, type Vec } from '../math';
import { Mesh, middle } from '../mesh';
import { anyOf, type Region, region } from '../regions';
import type { Common, Sole, Workshop } from './kinds';

interface Cut extends Common, Region {
  color: string;
  /** Several regions instead of the limits given directly. */
  regions?: Region[];
  /** Thinner towards its border over this distance. */
  taper?: number;
  off?: number;
  stripes?: (Region & { color: string })[];
}
/** Skin-tight wear: the body's own triangles moved outward, so nothing can show through. */
export interface Tight extends Cut {
  is: 'tight';
}
/** Thicker wear: the body's shape grown by `off`, inside a box. */
export interface Shell extends Cut {
  is: 'shell';
  off: number;
  box: [Vec, Vec];
  cell?: number;
  triangles: number;
}

/** Keeps the coloured region of a mesh and gives it its stripes. */
function cutOut(mesh: Mesh, piece: Cut, shop: Workshop): { mesh: Mesh; depth: (p: Vec) => number } {
  const depth = anyOf(piece.regions ?? [piece]);
  const color = shop.paint(piece.color);
  mesh.colors = mesh.positions.map(() => [0, 0, 0, 0]);
  mesh.paint(depth, color).keep((vertex) => mesh.colors[vertex][3] > 0);
  return { mesh, depth };
}

function addStripes(mesh: Mesh, piece: Cut, shop: Workshop): Mesh {
  for (const { color, ...limits } of piece.stripes ?? []) mesh.paint(region(limits), shop.paint(color));
  return mesh;
}

export function tight(piece: Tight, shop: Workshop, bodyShape: Mesh): Mesh {
  const { mesh, depth } = cutOut(bodyShape.copy(), piece, shop);
  const { off = 0.15, taper } = piece;
  addStripes(mesh, piece, shop);
  return mesh.displace((p) => off * (taper ? 0.15 + 0.85 * smooth(0, taper, -depth(p)) : 1));
}

export async function shell(piece: Shell, shop: Workshop): Promise<Mesh> {
  const grown = (p: Vec) => body(p) - piece.off;
  const raw = surface(grown, piece.box[0], piece.box[1], piece.cell ?? 0.3);
  const shape = new Mesh();
  for (let i = 0; i < raw.positions.length; i += 3)
    shape.vertex([...raw.positions.slice(i, i + 3)], [], [0, 0, 0, 0], []);
  shape.triangles = await thin(raw, piece.triangles);
  shape.compact();
  shape.normals = shape.positions.map((p) => unit(gradient(grown, p, 0.4)));
  shape.weights = shape.positions.map(bodyWeights);
  const { mesh, depth } = cutOut(shape, piece, shop);
  addStripes(mesh, piece, shop);
  const { taper, off } = piece;
  return taper ? mesh.displace((p) => -(off - 0.24) * (1 - smooth(0, taper, -depth(p)))) : mesh;
}

/** A sole under the left foot, with a rounded lower edge. */
export function sole(piece: Sole, shop: Workshop): Mesh {
  const mesh = new Mesh();
  const count = piece.columns ?? 26;
  const curve = loop(piece.outline);
  const rim = Array.from({ length: count }, (_, i) => curve(i / count));
  const [cx, cz] = middle(rim.map(([x, z]) => [x, z, 0]));
  const [low, high] = piece.y;
  const bevel = Math.min(0.35, (high - low) / 3);
  const [color, edge] = [shop.paint(piece.color), shop.paint(piece.rim ?? piece.color)];
  const levels: [share: number, y: number, color: Vec][] = [
    [0, low, color],
    [0.9, low, color],
    [1, low + bevel, edge],
    [1, high - bevel, edge],
    [0.95, high, edge],
    [0.7, high, edge],
  ];
  const rows = levels.map(([share, y, shade]) =>
    rim.map(([x, z]) => {
      const p = [cx + (x - cx) * share, y, cz + (z - cz) * share];
      // a raised heel leaves an arch before it
      const arch = (piece.heel ?? 0) * smooth(3.5, -0.5, Math.abs(z - 2.2)) * (y < high - bevel ? 1 : 0);
      return mesh.vertex([p[0], Math.min(p[1] + arch, high), p[2]], [0, 0, 0], shade, bodyWeights(p));
    }),
  );
  mesh.grid(rows, { closed: true, flip: true });
  mesh.computeNormals();
  return mesh.clean();
}
