import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import data from '../data/body.json' with { type: 'json' };
import type { Paint } from './colors';
import { gradient, surface, thin } from './fields';
import { body, bodyWeights, softBody } from './figure';
import { unit, type Vec } from './math';
import { Mesh } from './mesh';
import { region } from './regions';

const LOW = [-44, -1, -12];
const HIGH = [44, 134, 12];
/** Beyond this x there are only hands. */
const WRIST = 35;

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
  const raw = surface(body, LOW, HIGH, data.cell);
  const triangles = await thin(raw, [
    { holds: (p) => p[0] > WRIST, triangles: data.handTriangles },
    { holds: (p) => p[0] < -WRIST, triangles: data.handTriangles },
    { holds: () => true, triangles: data.triangles },
  ]);
  const mesh = new Mesh();
  for (let i = 0; i < raw.positions.length; i += 3) {
    mesh.positions.push([...raw.positions.slice(i, i + 3)]);
    mesh.normals.push([]);
    mesh.colors.push([]);
    mesh.weights.push([]);
  }
  mesh.triangles = triangles;
  mesh.compact();
  // hands need the fine step, everything else looks better with a coarse one
  const step = (p: Vec) => (Math.abs(p[0]) > WRIST - 1 ? 0.2 : 0.7);
  mesh.normals = mesh.positions.map((p) => unit(gradient(softBody, p, step(p))));
  mesh.weights = mesh.positions.map(bodyWeights);
  mesh.colors = mesh.positions.map(() => [1, 1, 1, 1]);
  mesh.blurNormals(10, ([x, y]) => y > 68 && y < 90 && Math.abs(x) < 16);
  return mesh;
}

/** Skin with leotard and tights painted on: she is always dressed. */
export async function bodyMesh(paint: Paint): Promise<Mesh> {
  const mesh = await bodyShape();
  mesh.colors = mesh.positions.map(() => paint('@skin'));
  for (const { color, ...limits } of data.paint) mesh.paint(region(limits), paint(color));
  return mesh;
}
