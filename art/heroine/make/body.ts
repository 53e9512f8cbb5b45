import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { unit, type Vec } from '../../math';
import data from '../data/body.json' with { type: 'json' };
import type { Paint } from './colors';
import { gradient, surface, thin } from './fields';
import { aroundHips, body, bodyWeights, softBody } from './figure';
import { Mesh } from './mesh';
import { region } from './regions';

const LOW = [-44, -1, -12];
const HIGH = [44, 134, 12];
/** The hands begin at this x. */
const WRIST = 34.2;
const HAND_LOW = [33, 82, -4];
const HAND_HIGH = [46, 98, 7];

/** The unpainted body takes seconds to build and changes rarely, so it is kept beside the programs. */
const CACHE = new URL('../.cache/body.json', import.meta.url);

export async function bodyShape(): Promise<Mesh> {
  const sources = [
    '../data/body.json',
    '../data/skeleton.json',
    'fields.ts',
    'figure.ts',
    'loft.ts',
    'body.ts',
  ];
  const hash = createHash('md5');
  for (const file of sources) hash.update(readFileSync(new URL(file, import.meta.url)));
  const key = hash.digest('hex');
  if (existsSync(CACHE)) {
    const kept = JSON.parse(readFileSync(CACHE, 'utf8'));
    if (kept.key === key) return Object.assign(new Mesh(), kept.mesh);
  }
  const mesh = await build();
  mkdirSync(new URL('.', CACHE), { recursive: true });
  writeFileSync(CACHE, JSON.stringify({ key, mesh }));
  return mesh;
}

async function build(): Promise<Mesh> {
  const mesh = await skinOf(LOW, HIGH, data.cell, data.triangles, 0.7, ([x]) => Math.abs(x) < WRIST + 0.3);
  mesh.blurNormals(10, aroundHips);
  // hands are too small for the coarse cells; they overlap the arms a little, which nobody can see
  const hand = await skinOf(
    HAND_LOW,
    HAND_HIGH,
    data.handCell,
    data.handTriangles,
    0.2,
    ([x]) => x > WRIST - 0.3,
  );
  return mesh.append(hand).append(hand.mirrored());
}

/** Meshes the body inside a box; `step` is the width over which its normals are taken. */
async function skinOf(
  low: Vec,
  high: Vec,
  cell: number,
  triangles: number,
  step: number,
  wanted: (p: Vec) => boolean,
): Promise<Mesh> {
  const raw = surface(body, low, high, cell);
  const mesh = new Mesh();
  for (let i = 0; i < raw.positions.length; i += 3)
    mesh.vertex([...raw.positions.slice(i, i + 3)], [], [1, 1, 1, 1], []);
  mesh.triangles = await thin(raw, triangles, wanted);
  mesh.compact();
  mesh.normals = mesh.positions.map((p) => unit(gradient(softBody, p, step)));
  mesh.weights = mesh.positions.map(bodyWeights);
  return mesh;
}

/** Skin with leotard and tights painted on: she is always dressed. */
export async function bodyMesh(paint: Paint): Promise<Mesh> {
  const mesh = await bodyShape();
  mesh.colors = mesh.positions.map(() => paint('@skin'));
  for (const { color, ...limits } of data.paint) mesh.paint(region(limits), paint(color));
  return mesh;
}
