/*
 * Checks the heroine's 3D models against the tables and pictures of the game. The rows of
 * models.csv, read once on loading, name an id, a file and a part id; beforeAll parses each file
 * into models under its id, and the tests work on that shared record or on the rows themselves.
 * They look at the JSON that describes a model, not at its vertex data, so they compare names,
 * counts and file sizes and draw nothing.
 */
import { existsSync, readFileSync, statSync } from 'node:fs';
import { beforeAll, describe, expect, it } from 'vitest';
import { parseCsv } from '../../dev/tables/csv';

interface Gltf {
  scenes: { nodes: number[] }[];
  nodes: { name: string; mesh?: number; skin?: number; children?: number[] }[];
  meshes: { primitives: { indices: number; targets?: object[] }[]; extras?: { targetNames?: string[] } }[];
  skins: { joints: number[] }[];
  accessors: { count: number }[];
}

const ROOT = new URL('../../', import.meta.url);
/**
 * The first row holds the column names and is dropped.
 */
const list = parseCsv(readFileSync(new URL('art/heroine/models.csv', ROOT), 'utf8')).slice(1);

function read(file: string): Gltf {
  // A binary glTF file has a 12-byte header, then the length of its JSON chunk at byte 12 and the
  // chunk's type at 16, so the JSON starts at byte 20.
  const bytes = readFileSync(new URL(file, ROOT));
  return JSON.parse(bytes.toString('utf8', 20, 20 + bytes.readUInt32LE(12)));
}

/**
 * Three indices make a triangle: an accessor that counts 3000 of them adds 1000.
 */
const trianglesOf = ({ meshes, accessors }: Gltf): number =>
  meshes
    .flatMap((mesh) => mesh.primitives)
    .reduce((sum, { indices }) => sum + accessors[indices].count / 3, 0);

describe('the heroine and her wardrobe', () => {
  const models: Record<string, Gltf> = {};
  beforeAll(() => {
    for (const [id, file] of list) models[id] = read(file);
  });

  it('has a model and a picture for every part of the game', () => {
    const rows = parseCsv(readFileSync(new URL('res/cfg/tables/part_db.csv', ROOT), 'utf8')).slice(3);
    const listed = new Set(list.map(([, , partId]) => partId));
    // Whole rows are kept, so a failure prints the parts that lack a model or a picture.
    const missing = rows.filter(
      ([id]) => !listed.has(id) || !existsSync(new URL(`res/ui/part/${id}.webp`, ROOT)),
    );
    expect(missing).toEqual([]);
  });

  it('brings the skeleton first and skins with at most 24 bones beside it', () => {
    for (const [id, { scenes, nodes, skins }] of Object.entries(models)) {
      // The order of the scene's top nodes matters: the first must be the skeleton, and what
      // follows must be meshes with a skin.
      const [first, ...meshes] = scenes[0].nodes.map((index) => nodes[index]);
      expect(first.name, id).toBe('root');
      expect(meshes.length, id).toBeGreaterThan(0);
      for (const mesh of meshes) {
        expect(mesh.mesh, `${id} ${mesh.name}`).toBeDefined();
        expect(skins[mesh.skin!].joints.length, `${id} ${mesh.name}`).toBeLessThanOrEqual(24);
      }
    }
  });

  it('carries the points that others attach things to', () => {
    const names = models.zq_shenti.nodes.map(({ name }) => name);
    const points = [
      'Head_top',
      'FoodLeft',
      'FoodRight',
      'Bip001 L Toe0',
      'Click_head',
      'Click_body',
      'Click_foot',
    ];
    expect(names).toEqual(expect.arrayContaining(points));
  });

  it('gives every skirt and all swinging hair spheres of the six sizes to swing around', () => {
    for (const [id, { nodes }] of Object.entries(models)) {
      const names = nodes.map(({ name }) => name);
      // Leaves only the digits of each matching name and sorts them, so the order of the nodes
      // does not matter.
      const sizesOf = (prefix: string) =>
        names.flatMap((name) => (name.startsWith(prefix) ? name.replace(/\D/g, '') : [])).sort();
      // Nine spheres: two each of sizes 1, 2 and 3, and one each of 4, 5 and 6. Hair has eight,
      // with a single 3.
      if (names.some((name) => name.startsWith('qun')))
        expect(sizesOf('PZD_').join(''), id).toBe('112233456');
      if (names.includes('toufa')) expect(sizesOf('PZH_').join(''), id).toBe('11223456');
    }
  });

  it('has every morph that the expressions mix', () => {
    const expressions = JSON.parse(readFileSync(new URL('art/heroine/data/expressions.json', ROOT), 'utf8'));
    const known = models.zq_lian.meshes[0].extras!.targetNames!;
    for (const weights of Object.values<object>(expressions))
      expect(known).toEqual(expect.arrayContaining(Object.keys(weights)));
  });

  it('stays light with the heaviest part of every kind worn at once', () => {
    const heaviest = (weigh: (id: string, file: string) => number): number => {
      const most: Record<string, number> = {};
      for (const [id, file, partId] of list) {
        // A five-figure part id shares a kind with those that begin with the same two figures, and
        // only the heaviest of them counts. A model with another part id is a kind of its own, so
        // its weight is added in full.
        const kind = partId.length === 5 ? partId.slice(0, 2) : id;
        most[kind] = Math.max(most[kind] ?? 0, weigh(id, file));
      }
      return Object.values(most).reduce((sum, value) => sum + value, 0);
    };
    expect(heaviest((id) => trianglesOf(models[id]))).toBeLessThan(26_000);
    expect(heaviest((_, file) => statSync(new URL(file, ROOT)).size)).toBeLessThan(450_000);
  });
});
