import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { PROJECT, type TableSource } from './readTables';

/**
 * Toon materials and swinging chains are tuned in the game's own editors, which keep them in two files by model
 * id. A model that neither file knows gets a first look here, by the names of its materials and chains, so that
 * new clothes can be worn at once. What stands in the files already is never touched.
 */
const MATERIALS = 'res/cfg/materialInfo.json';
const CHAINS = 'res/cfg/dynamicBoneInfo.json';
const TOON_FOLDERS = /^res\/model\/(heroine|food|prop|monster)\//;

interface GltfNode {
  name?: string;
  mesh?: number;
  children?: number[];
}

interface Gltf {
  scene?: number;
  scenes: { nodes: number[] }[];
  nodes: GltfNode[];
  meshes?: { primitives: { material?: number }[] }[];
  materials?: { name?: string }[];
}

/** What sets the kinds of surface apart; the shader does the rest. */
const KINDS: Record<
  string,
  { shadow: number; edge: number; shine: number; rim: number; renderMode: number }
> = {
  skin: { shadow: 0.5, edge: 0.45, shine: 0, rim: 0.07, renderMode: 1 },
  face: { shadow: 0.5, edge: 0.45, shine: 0, rim: 0, renderMode: 5 },
  hair: { shadow: 0.5, edge: 0.45, shine: 0.05, rim: 0.1, renderMode: 6 },
  cloth: { shadow: 0.6, edge: 0.45, shine: 0.05, rim: 0.08, renderMode: 6 },
  shiny: { shadow: 0.6, edge: 0.4, shine: 0.3, rim: 0.14, renderMode: 6 },
  glass: { shadow: 0.4, edge: 0.35, shine: 0.3, rim: 0.14, renderMode: 5 },
};

function toonRecord(kind: string) {
  const { shadow, edge, shine, rim, renderMode } = KINDS[kind] ?? KINDS.cloth!;
  const white = [1, 1, 1, 1];
  return {
    aldobeColor: white,
    aldobeIdensity: 0.5,
    shadowRange: edge,
    shadowIdensity: shadow,
    // Shadows blush into lilac: grey ones would look dirty on skin.
    shadowColor: [0.67, 0.65, 1, 1],
    shadowBoundaryValue: 0.09,
    specularRange: 1,
    specularIdensity: shine,
    specularColor: white,
    outlineWidth: 0,
    outlineIdensity: 1,
    outlineColor: [0, 0, 0, 1],
    secondShadowRange: 0,
    secondShadowIntensity: 0,
    secondShadowBoundary: 0,
    secondShadowColor: white,
    EdgeHightRange: 0.55,
    EdgeHightBoundary: 0.2,
    EdgeHightColor: white,
    EdgeHightIntensity: rim,
    renderMode,
  };
}

/** How far chains lag behind and how far they may hang out: hair moves more freely than a skirt. */
const SWING = {
  toufa: { df: 0.3, dl: 0.04, gravity: { x: 0, y: -0.015, z: 0 } },
  qun: { df: 0.35, dl: 0.02, gravity: { x: 0, y: -0.01, z: 0 } },
};

function readGltf(path: string): Gltf {
  const file = readFileSync(path);
  return JSON.parse(file.toString('utf8', 20, 20 + file.readUInt32LE(12)));
}

function materialsOf({ scene = 0, scenes, nodes, meshes, materials }: Gltf) {
  const direct = scenes[scene]!.nodes.map((index) => nodes[index]!);
  // A file with one root holds the model's children below it, else the roots are the children.
  const children = direct.length === 1 ? (direct[0]!.children ?? []).map((index) => nodes[index]!) : direct;
  return Object.fromEntries(
    children.flatMap(({ name = '', mesh }) => {
      if (mesh === undefined) return [];
      const kinds = meshes![mesh]!.primitives.map(({ material }) => materials?.[material ?? -1]?.name ?? '');
      return [[name, kinds.map(toonRecord)]];
    }),
  );
}

const isChain = (name = ''): boolean => /^(tf_|qun|beibu_|shoushi_|toushi_)/.test(name);

/** One record for each node from which chains hang: the hair's own node, and the pelvis for skirts. */
function chainsOf({ scene = 0, scenes, nodes }: Gltf) {
  const found: object[] = [];
  const visit = (index: number, parentRoute: string) => {
    const { name = '', children = [] } = nodes[index]!;
    const route = `${parentRoute}/${name}`;
    if (children.some((child) => isChain(nodes[child]!.name))) {
      const { df, dl, gravity } = name === 'toufa' ? SWING.toufa : SWING.qun;
      const sizes = { c1s: 0.05, c2s: 0.05, c3s: 0.05, c4s: 0.05, c5s: 0.05, c6s: 0.05 };
      found.push({ route, cr: 0.05, df, dl, ...sizes, gravity });
    }
    for (const child of children) if (!isChain(nodes[child]!.name)) visit(child, route);
  };
  for (const index of scenes[scene]!.nodes) visit(index, '');
  return found.length ? found : undefined;
}

type Entry = object | undefined;

/** Lets each model's entry grow by what is new in the model, one a line; returns the file's path if any did. */
function update(
  path: string,
  models: Record<string, Gltf>,
  grow: (known: Entry, gltf: Gltf) => Entry,
): string[] {
  const file = join(PROJECT, path);
  const before = existsSync(file) ? readFileSync(file, 'utf8') : '{}';
  const entries: Record<string, Entry> = JSON.parse(before);
  const old = JSON.stringify(entries);
  for (const [id, gltf] of Object.entries(models)) entries[id] = grow(entries[id], gltf);
  if (JSON.stringify(entries) === old) return [];
  const lines = Object.entries(entries).flatMap(([id, entry]) =>
    entry ? `${JSON.stringify(id)}:${JSON.stringify(entry)}` : [],
  );
  writeFileSync(file, `{\n${lines.join(',\n')}\n}\n`);
  return [file];
}

export function addLooks({ model_db }: Record<string, TableSource>): string[] {
  const models: Record<string, Gltf> = {};
  for (const [id, folder, name] of model_db!.values) {
    const path = join(PROJECT, `${folder}${name}.glb`);
    if (TOON_FOLDERS.test(folder!) && existsSync(path)) models[id!] = readGltf(path);
  }
  return [
    ...update(MATERIALS, models, (known, gltf) => ({ ...materialsOf(gltf), ...known })),
    ...update(CHAINS, models, (known, gltf) => known ?? chainsOf(gltf)),
  ];
}
