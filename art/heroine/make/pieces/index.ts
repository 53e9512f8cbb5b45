import { add, along, DEGREE, dot, rotate, scale, subtract, unit, type Vec } from '../../../math';
import { charm, type Outline, type Place } from '../charm';
import { farthest, outermost } from '../ground';
import { onHead } from '../head';
import { Mesh } from '../mesh';
import { direction, normalAt, overSkull } from '../skull';
import { type Shell, shell, sole, type Tight, tight } from './bodywear';
import { type Clay, clay } from './clay';
import { belt, bodice, ruffle, skirt } from './fitted';
import {
  type Belt,
  type Bodice,
  type Common,
  finerBy,
  type Puff,
  type Ruffle,
  type Sheet,
  type SkirtPiece,
  type Sole,
  type Tube,
  type Workshop,
} from './kinds';
import { puff, sheet, tubePiece } from './round';

/** An ornament laid on the clothes (`angle`, `y`), fixed to the skull (`on`) or standing anywhere (`at`). */
interface CharmPiece extends Common, Omit<Place, 'at'> {
  is: 'charm';
  shape: string | Outline[];
  at?: Vec;
  on?: Vec;
  angle?: number;
  y?: number;
  /** Copies evenly around her. */
  ring?: number;
  /** Lay it, standing at `at`, on the clothes below it, seen along its normal. */
  pressed?: boolean;
  /** Height over the cloth that it lies on: more for what is large and flat, so that no fold covers it. */
  lift?: number;
  /** Keeps its shape where the cloth stretches: all of it moves with its middle. */
  stiff?: boolean;
}

/** Things made in a frame of their own and hung on one bone or chain. */
interface Group extends Common {
  is: 'group';
  at: Vec;
  /** Degrees about x, y and z, in this order. */
  turn?: Vec;
  size?: number;
  pieces: Piece[];
}

export type Piece =
  | Bodice
  | SkirtPiece
  | Belt
  | Ruffle
  | Puff
  | Tube
  | Sheet
  | Sole
  | Tight
  | Shell
  | Clay
  | CharmPiece
  | Group;

function ornament(piece: CharmPiece, shop: Workshop): Mesh {
  if (piece.angle !== undefined) {
    const mesh = new Mesh();
    for (let i = 0; i < (piece.ring ?? 1); i++)
      mesh.append(laid(piece, piece.angle + (360 * i) / (piece.ring ?? 1), shop));
    return mesh;
  }
  if (piece.pressed) return pressed(piece, shop);
  const { on } = piece;
  const at = on ? overSkull(on[0], on[1], on[2]) : piece.at!;
  const normal = piece.normal ?? (on ? normalAt(direction(on[0], on[1])) : [0, 0, 1]);
  return charm(piece.shape, shop.paint, { ...piece, at, normal }, on ? onHead : shop.weights(at));
}

const LIFT = 0.12;
/** How deep inside the clothes the search for their outside begins. */
const DEPTH = 2.5;

/** Shapes an ornament over the clothes below it, from any side: on toes, shins and shoulders. */
function pressed(piece: CharmPiece, shop: Workshop): Mesh {
  const out = unit(piece.normal ?? [0, 0, 1]);
  const on = (p: Vec) => farthest(shop.ground, along(p, out, -DEPTH), out);
  const centre = on(piece.at!);
  if (!centre) throw new Error(`No cloth below the ornament at ${piece.at}`);
  const mesh = charm(piece.shape, shop.paint, { ...piece, at: piece.at! }, centre.weights);
  mesh.positions.forEach((p, i) => {
    const height = dot(subtract(p, piece.at!), out);
    const foot = along(p, out, -height);
    const place = on(foot);
    const normal = place?.normal ?? centre.normal;
    const root = place?.at ?? along(foot, out, dot(subtract(centre.at, foot), out));
    mesh.positions[i] = along(root, normal, height + (piece.lift ?? LIFT));
    mesh.weights[i] = place?.weights ?? centre.weights;
  });
  mesh.computeNormals();
  return mesh;
}

/** Shapes an ornament over the cloth below it; every corner moves with its own place there. */
function laid(piece: CharmPiece, degrees: number, shop: Workshop): Mesh {
  const angle = degrees * DEGREE;
  const centre = outermost(shop.ground, angle, piece.y!);
  if (!centre) throw new Error(`No cloth below the ornament at ${degrees} degrees, height ${piece.y}`);
  const radius = Math.hypot(centre.at[0], centre.at[2]);
  const mesh = charm(piece.shape, shop.paint, { ...piece, at: [0, 0, 0], normal: [0, 0, 1] }, centre.weights);
  mesh.positions.forEach(([x, y, height], i) => {
    const place = outermost(shop.ground, angle + x / radius, piece.y! + y) ?? centre;
    mesh.positions[i] = along(
      [place.at[0], piece.y! + y, place.at[2]],
      place.normal,
      height + (piece.lift ?? LIFT),
    );
    mesh.weights[i] = piece.stiff ? centre.weights : place.weights;
  });
  mesh.computeNormals();
  return mesh;
}

async function group(piece: Group, shop: Workshop, bodyShape: Mesh): Promise<Mesh> {
  const mesh = new Mesh();
  const inner: Workshop = { ...shop, loose: true, weights: () => [] };
  for (const child of piece.pieces) mesh.append(await make(child, inner, bodyShape));
  const [x, y, z] = piece.turn ?? [0, 0, 0];
  const turned = (p: Vec) => rotate(rotate(rotate(p, [1, 0, 0], x), [0, 1, 0], y), [0, 0, 1], z);
  mesh.positions = mesh.positions.map((p) => add(piece.at, scale(turned(p), piece.size ?? 1)));
  mesh.normals = mesh.normals.map(turned);
  mesh.weights = mesh.positions.map(shop.weights);
  return mesh;
}

async function makeOne(piece: Piece, shop: Workshop, bodyShape: Mesh): Promise<Mesh> {
  switch (piece.is) {
    case 'bodice':
      return bodice(piece, shop, bodyShape);
    case 'skirt':
      return skirt(piece, shop);
    case 'belt':
      return belt(piece, shop);
    case 'ruffle':
      return ruffle(piece, shop);
    case 'puff':
      return puff(piece, shop);
    case 'tube':
      return tubePiece(piece, shop);
    case 'sheet':
      return sheet(piece, shop);
    case 'sole':
      return sole(piece, shop);
    case 'tight':
      return tight(piece, shop, bodyShape);
    case 'shell':
      return shell(piece, shop);
    case 'clay':
      return clay(piece, shop);
    case 'charm':
      return ornament({ ...piece, finer: finerBy(piece, shop) }, shop);
    case 'group':
      return group(piece, shop, bodyShape);
    default:
      throw new Error(`There is no kind of piece "${(piece as { is: string }).is}"`);
  }
}

export async function make(piece: Piece, shop: Workshop, bodyShape: Mesh): Promise<Mesh> {
  const mesh = await makeOne(piece, shop, bodyShape);
  const { bone, chain } = piece;
  if (bone) mesh.weights = mesh.positions.map(() => [[bone, 1]]);
  if (chain) mesh.weights = mesh.positions.map((p) => shop.chain(p, chain === true ? undefined : chain));
  return piece.mirror ? mesh.append(mesh.mirrored()) : mesh;
}
