import { charm, type Outline, type Place } from '../charm';
import { gradient } from '../fields';
import { pushOut, torso, torsoPoint, trunkWeights } from '../figure';
import { add, DEGREE, rotate, scale, unit, type Vec } from '../math';
import { Mesh, type Weights } from '../mesh';
import { direction, normalAt, overSkull } from '../skull';
import { type Shell, shell, sole, type Tight, tight } from './bodywear';
import { type Clay, clay } from './clay';
import { belt, bodice, ruffle, skirt } from './fitted';
import type { Belt, Bodice, Common, Puff, Ruffle, Sheet, SkirtPiece, Sole, Tube, Workshop } from './kinds';
import { puff, sheet, tubePiece } from './round';

/** An ornament on the trunk (`angle`, `y`), on a skirt (also `r`), on the skull (`on`) or anywhere (`at`). */
interface CharmPiece extends Common, Omit<Place, 'at'> {
  is: 'charm';
  shape: string | Outline[];
  at?: Vec;
  on?: Vec;
  angle?: number;
  y?: number;
  r?: number;
  off?: number;
  /** Leans it upward on a skirt. */
  tilt?: number;
  /** Copies evenly around the trunk. */
  ring?: number;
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
  const mesh = new Mesh();
  for (let i = 0; i < (piece.ring ?? 1); i++) {
    const angle = (piece.angle ?? 0) + (360 * i) / (piece.ring ?? 1);
    const { at, normal, weights } = placed(piece, angle * DEGREE, shop);
    const bones: Weights = piece.bone ? [[piece.bone, 1]] : weights;
    mesh.append(charm(piece.shape, shop.paint, { ...piece, at, normal: piece.normal ?? normal }, bones));
  }
  return mesh;
}

function placed(
  piece: CharmPiece,
  angle: number,
  shop: Workshop,
): { at: Vec; normal: Vec; weights: Weights } {
  if (piece.on) {
    const [azimuth, elevation, height] = piece.on;
    return {
      at: overSkull(azimuth, elevation, height),
      normal: normalAt(direction(azimuth, elevation)),
      weights: [['Bip001 Head', 1]],
    };
  }
  if (piece.at) {
    const weights = piece.chain
      ? shop.chain(piece.at, piece.chain === true ? undefined : piece.chain)
      : shop.weights(piece.at);
    return { at: piece.at, normal: [0, 0, 1], weights };
  }
  if (piece.r) {
    const at = [Math.sin(angle) * piece.r, piece.y!, Math.cos(angle) * piece.r - 0.4];
    return {
      at,
      normal: unit([Math.sin(angle), piece.tilt ?? 0, Math.cos(angle)]),
      weights: shop.hanging(at),
    };
  }
  const at = pushOut(torsoPoint(angle, piece.y!), piece.off ?? 0.9, torso);
  return { at, normal: unit(gradient(torso, at)), weights: trunkWeights(at) };
}

async function group(piece: Group, shop: Workshop, bodyShape: Mesh): Promise<Mesh> {
  const mesh = new Mesh();
  const inner: Workshop = { ...shop, loose: true, weights: () => [] };
  for (const child of piece.pieces) mesh.append(await make(child, inner, bodyShape));
  const [x, y, z] = piece.turn ?? [0, 0, 0];
  const turned = (p: Vec) => rotate(rotate(rotate(p, [1, 0, 0], x), [0, 1, 0], y), [0, 0, 1], z);
  mesh.positions = mesh.positions.map((p) => add(piece.at, scale(turned(p), piece.size ?? 1)));
  mesh.normals = mesh.normals.map(turned);
  const { bone, chain } = piece;
  const weights = bone
    ? (): Weights => [[bone, 1]]
    : chain
      ? (p: Vec) => shop.chain(p, chain === true ? undefined : chain)
      : shop.weights;
  // a group inside another one leaves its bones to the outer one
  mesh.weights = mesh.positions.map(weights);
  return mesh;
}

async function makeOne(piece: Piece, shop: Workshop, bodyShape: Mesh): Promise<Mesh> {
  switch (piece.is) {
    case 'bodice':
      return bodice(piece, shop);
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
      return ornament(piece, shop);
    case 'group':
      return group(piece, shop, bodyShape);
    default:
      throw new Error(`There is no kind of piece "${(piece as { is: string }).is}"`);
  }
}

export async function make(piece: Piece, shop: Workshop, bodyShape: Mesh): Promise<Mesh> {
  const mesh = await makeOne(piece, shop, bodyShape);
  return piece.mirror ? mesh.append(mesh.mirrored()) : mesh;
}
