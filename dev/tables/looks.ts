import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { materialInfo } from '../../game/avatar/material/materialInfo';
import { EDITOR_FILES, editorFileText } from '../editorFiles';
import { PROJECT, type TableSource } from './readTables';

/**
 * Toon materials and swinging chains are tuned in the game's own editors, which keep them in two files by model
 * id. A model that neither file knows gets a first look here, by the names of its materials and chains, so that
 * new clothes can be worn at once. What stands in the files already is never touched.
 */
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

type Rgb = [number, number, number];

/** What sets the kinds of surface apart; the shader does the rest. */
interface Surface {
  /** What a surface is multiplied by in full shadow. */
  shadow: Rgb;
  /** Where the shadow begins, from 0 (turned away from the sun) to 1 (facing it), and how softly. */
  edge: number;
  softness: number;
  shine: number;
  rim: number;
  renderMode: number;
}

// Skin glows where light shines through it: its shadows are rosy and have no hard edge. Clothes turn lilac, which
// keeps white ones clean; hair gets the deepest shadows, or its strands would melt together.
const SKIN: Surface = {
  shadow: [1, 0.85, 0.87],
  edge: 0.32,
  softness: 0.3,
  shine: 0,
  rim: 0.06,
  renderMode: 1,
};
const CLOTH: Surface = {
  shadow: [0.82, 0.73, 0.92],
  edge: 0.4,
  softness: 0.2,
  shine: 0.04,
  rim: 0.12,
  renderMode: 6,
};
const SURFACES: Record<string, Surface> = {
  skin: SKIN,
  face: { ...SKIN, rim: 0, renderMode: 5 },
  hair: { ...CLOTH, shadow: [0.8, 0.61, 0.74], edge: 0.48, softness: 0.14, shine: 0.2, rim: 0.16 },
  cloth: CLOTH,
  shiny: { ...CLOTH, shadow: [0.84, 0.76, 0.9], softness: 0.14, shine: 0.3, rim: 0.16 },
  glass: { ...CLOTH, shadow: [0.87, 0.86, 1], edge: 0.35, shine: 0.3, rim: 0.14, renderMode: 5 },
};

/** The material editor's sliders end here. */
const FULL = 0.99;

function toonRecord(name: string): materialInfo {
  const { shadow, edge, softness, shine, rim, renderMode } = SURFACES[name] ?? CLOTH;
  return {
    aldobeColor: [1, 1, 1, 1],
    aldobeIdensity: 0.5,
    shadowRange: edge,
    shadowIdensity: FULL,
    shadowColor: [...shadow, 1],
    shadowBoundaryValue: softness,
    specularRange: FULL,
    specularIdensity: shine,
    specularColor: [1, 1, 1, 1],
    outlineWidth: 0,
    outlineIdensity: FULL,
    outlineColor: [0, 0, 0, 1],
    // Light that the ground throws back lifts what is turned away from the sun.
    secondShadowRange: 0.75,
    secondShadowIntensity: 0.1,
    secondShadowBoundary: 0.6,
    secondShadowColor: [1, 0.82, 0.9, 1],
    EdgeHightRange: 0.6,
    EdgeHightBoundary: 0.1,
    EdgeHightColor: [1, 1, 1, 1],
    EdgeHightIntensity: rim,
    renderMode,
  };
}

/** How far chains lag behind and how far they may hang out: hair moves more freely than a skirt. */
const SWING = {
  toufa: { df: 0.3, dl: 0.04, gravity: { x: 0, y: -0.015, z: 0 } },
  qun: { df: 0.35, dl: 0.02, gravity: { x: 0, y: -0.01, z: 0 } },
};

/** Radii of the spheres that chains swing around. Those of a skirt are as thick as her legs where they sit. */
const SPHERES = { c1s: 0.05, c2s: 0.05, c3s: 0.05, c4s: 0.05, c5s: 0.05, c6s: 0.05 };
const LEG_SPHERES = { c1s: 0.075, c2s: 0.065, c3s: 0.055, c4s: 0.07, c5s: 0.06, c6s: 0.05 };

function readGltf(path: string): Gltf {
  const file = readFileSync(path);
  return JSON.parse(file.toString('utf8', 20, 20 + file.readUInt32LE(12)));
}

function materialsOf({ scene = 0, scenes, nodes, meshes, materials }: Gltf) {
  const direct = scenes[scene].nodes.map((index) => nodes[index]);
  // A file with one root holds the model's children below it, else the roots are the children.
  const children = direct.length === 1 ? (direct[0].children ?? []).map((index) => nodes[index]) : direct;
  return Object.fromEntries(
    children.flatMap(({ name = '', mesh }) => {
      if (mesh === undefined) return [];
      const kinds = meshes![mesh].primitives.map(({ material }) => materials?.[material ?? -1]?.name ?? '');
      return [[name, kinds.map(toonRecord)]];
    }),
  );
}

const isChain = (name = ''): boolean => /^(tf_|qun|beibu_|shoushi_|toushi_)/.test(name);

/** One record for each node from which chains hang: the hair's own node, and the pelvis for skirts. */
function chainsOf({ scene = 0, scenes, nodes }: Gltf) {
  const found: object[] = [];
  const visit = (index: number, parentRoute: string) => {
    const { name = '', children = [] } = nodes[index];
    const route = `${parentRoute}/${name}`;
    if (children.some((child) => isChain(nodes[child].name))) {
      const { df, dl, gravity } = name === 'toufa' ? SWING.toufa : SWING.qun;
      const sizes = name === 'Bip001 Pelvis' ? LEG_SPHERES : SPHERES;
      found.push({ route, cr: 0.05, df, dl, ...sizes, gravity });
    }
    for (const child of children) if (!isChain(nodes[child].name)) visit(child, route);
  };
  for (const index of scenes[scene].nodes) visit(index, '');
  return found.length ? found : undefined;
}

type Entry = object | undefined;

/** Lets each model's entry grow by what is new in the model; returns the file's path if any did. */
function update(
  path: string,
  models: Record<string, Gltf>,
  grow: (known: Entry, gltf: Gltf) => Entry,
): string[] {
  const file = join(PROJECT, path);
  const before = existsSync(file) ? readFileSync(file, 'utf8') : '{}';
  const entries: Record<string, Entry> = JSON.parse(before);
  const old = JSON.stringify(entries);
  for (const [id, gltf] of Object.entries(models)) {
    const grown = grow(entries[id], gltf);
    if (grown) entries[id] = grown;
  }
  if (JSON.stringify(entries) === old) return [];
  writeFileSync(file, editorFileText(entries));
  return [file];
}

export function addLooks({ model_db }: Record<string, TableSource>): string[] {
  const models: Record<string, Gltf> = {};
  for (const [id, folder, name] of model_db.values) {
    const path = join(PROJECT, `${folder}${name}.glb`);
    if (TOON_FOLDERS.test(folder) && existsSync(path)) models[id] = readGltf(path);
  }
  return [
    ...update(EDITOR_FILES.materials, models, (known, gltf) => ({ ...materialsOf(gltf), ...known })),
    ...update(EDITOR_FILES.chains, models, (known, gltf) => known ?? chainsOf(gltf)),
  ];
}
