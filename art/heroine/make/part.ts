import { existsSync, readFileSync } from 'node:fs';
import { namesIn } from '../../namesIn';
import { bodyShape } from './body';
import { palette } from './colors';
import { bodyWeights, trunkWeights } from './figure';
import type { Layer, Model, Surface } from './glb';
import { Hair, type HairData } from './hair';
import { type Idle, idleTracks } from './idle';
import { Mesh } from './mesh';
import { make, type Piece } from './pieces';
import type { Workshop } from './pieces/kinds';
import { bones, legSpheres, points, trunkSpheres } from './skeleton';
import { angleOf, type Chain, Chains, Skirt, type SkirtChains } from './springs';

/** A file of `data/parts`. */
export interface PartData extends HairData {
  palette?: string;
  colors?: Record<string, string>;
  surface?: Surface;
  pieces?: Piece[];
  skirt?: SkirtChains;
  chains?: Record<string, Chain>;
  idle?: Idle;
  /** Follows the shape of her body, as a long cape or the straps of a bag do. */
  drapes?: boolean;
  /** Of a hat: hair that stands out above her head has no room in it. */
  closed?: boolean;
  /** The one hair for which a closed hat does have room. */
  opening?: string;
  /** Another number of triangles than usual for this kind of part. */
  triangles?: number;
  /** How the picture for the lists shows it, where the usual view of its kind does not do. */
  picture?: { turn?: number[]; tilt?: number; tall?: number };
}

const FOLDER = new URL('../data/parts/', import.meta.url);
export const partIds = (): string[] => namesIn(FOLDER, '.json');

/** Model ids that the game's code names itself; all other parts are `p` and their id. */
const OWN_IDS: Record<string, string> = { 11000: 'fairy_001_toufa', 12000: 'fairy_001_yifu' };
export const modelId = (partId: string): string => OWN_IDS[partId] ?? `p${partId}`;

export function readPart(id: string): PartData {
  const file = new URL(`${id}.json`, FOLDER);
  if (!existsSync(file)) throw new Error(`There is no part "${id}" in data/parts`);
  return JSON.parse(readFileSync(file, 'utf8'));
}

/** Clothes that ornaments can be laid on. */
const GROUND = new Set(['bodice', 'skirt', 'belt', 'puff', 'shell', 'sheet', 'tight']);

/** Whether a mesh moves with the chains of the skirt. */
const usesSkirt = (mesh: Mesh) =>
  mesh.weights.some((weights) => weights.some(([bone]) => bone.startsWith('qun')));

/** Pieces that keep all their triangles, so that they stay over the body in every pose. */
const isFitted = ({ is, keep }: Piece) => keep || is === 'tight' || is === 'bodice' || is === 'shell';

const NAMES: Record<string, string> = {
  1: 'hair',
  2: 'dress',
  3: 'shoes',
  4: 'hat',
  5: 'earrings',
  6: 'necklace',
  7: 'held',
  8: 'back',
};
/** Triangles of a part, so that everything worn at once stays light. */
const BUDGETS: Record<string, number> = {
  hair: 4450,
  dress: 4300,
  shoes: 2250,
  hat: 950,
  earrings: 400,
  necklace: 540,
  held: 850,
  back: 860,
};

/** Things that keep their shape on whoever wears them, and what carries them. */
const CARRIERS: Record<string, string> = {
  hat: 'Bip001 Head',
  earrings: 'Bip001 Head',
  held: 'Held',
  back: 'Bip001 Spine1',
};

export const kindOf = (partId: string): string => NAMES[partId[1]];

/** Builds a part; `detail` multiplies its triangles. */
export async function buildPart(partId: string, id: string, detail = 1): Promise<Model> {
  const data = readPart(partId);
  const paint = palette(data.palette, data.colors);
  const kind = kindOf(partId);
  const isHair = kind === 'hair';
  const chains = new Chains(data.chains ?? {}, isHair && data.chains ? 'toufa' : undefined);
  const skirt = data.skirt && new Skirt(data.skirt);
  const shop: Workshop = {
    paint,
    ground: new Mesh(),
    loose: false,
    detail,
    weights: bodyWeights,
    hanging: (p) => (skirt ? skirt.weights(p, angleOf(p)) : trunkWeights(p)),
    chain: (p, name) => (name === 'skirt' && skirt ? skirt.weights(p, angleOf(p)) : chains.weights(p, name)),
  };
  const shape = await bodyShape();
  const [fitted, free, hanging, clear, keptSkirt, above, shadow] = Array.from(
    { length: 7 },
    () => new Mesh(),
  );
  if (isHair) {
    const hair = new Hair(data, paint, chains);
    free.append(hair.mesh);
    above.append(hair.above);
    shadow.append(hair.shadow);
  }
  for (const piece of data.pieces ?? []) {
    const mesh = await make(piece, shop, shape);
    if (GROUND.has(piece.is)) shop.ground.append(mesh);
    const [kept, reduced] = usesSkirt(mesh) ? [keptSkirt, hanging] : [fitted, free];
    const pile = piece.clear ? clear : piece.above ? above : isFitted(piece) ? kept : reduced;
    pile.append(mesh);
  }
  // what lies exactly on the body keeps its triangles; the rest shares what is left of the budget
  const keptCount = fitted.triangleCount + keptSkirt.triangleCount + shadow.triangleCount;
  const budget = (data.triangles ?? BUDGETS[kind]) * detail - keptCount;
  if (budget < 0) throw new Error(`Its fitted pieces alone have ${keptCount} triangles`);
  const loose = [free, hanging, clear, above];
  const share = Math.min(1, budget / loose.reduce((sum, mesh) => sum + mesh.triangleCount, 0));
  for (const mesh of loose)
    await mesh.simplify(Math.round(mesh.triangleCount * share), mesh === hanging || kind === 'dress');
  const surface = data.surface ?? (isHair ? 'hair' : 'cloth');
  const layers: Layer[] = [
    { name: kind, surface, mesh: fitted.append(free) },
    { name: 'skirt', surface, mesh: hanging.append(keptSkirt) },
    { name: 'glass', surface: 'glass', mesh: clear },
    { name: 'above', surface, mesh: above },
    { name: 'shadow', surface: 'skin', mesh: shadow },
  ];
  const swingsAtLegs =
    skirt || Object.values(data.chains ?? {}).some(({ parent }) => parent === 'Bip001 Pelvis');
  const joints = {
    ...chains.joints,
    ...skirt?.joints,
    ...(swingsAtLegs && legSpheres),
    ...(isHair && chains.any && trunkSpheres),
    ...(data.pieces?.some(({ bone }) => bone === 'Hung') && { Hung: points.Hung }),
    ...(data.closed && { Closed: bones.Head_top }),
    ...(data.opening && { [`Opening_${modelId(data.opening)}`]: bones.Head_top }),
  };
  return {
    id,
    layers: layers.filter((layer) => layer.mesh.triangleCount),
    joints,
    carrier: data.drapes ? undefined : CARRIERS[kind],
    idle: data.idle && idleTracks(data.idle, (node) => node in joints),
  };
}
