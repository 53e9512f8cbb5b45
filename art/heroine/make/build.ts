/** Makes models: `npm run heroine` builds all, `npm run heroine -- 12001 body` only those. */
import { mkdirSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { bodyMesh } from './body';
import { palette } from './colors';
import { faceMesh } from './face';
import { type Model, writeModel } from './glb';
import { headMesh } from './head';
import { buildPart, modelId, partIds } from './part';
import { points } from './skeleton';

const OUT = new URL('../../../res/model/heroine/', import.meta.url);

async function save(model: Model): Promise<void> {
  const bytes = await writeModel(fileURLToPath(new URL(`${model.id}.glb`, OUT)), model);
  const count = model.layers.reduce((sum, layer) => sum + layer.mesh.triangleCount, 0);
  console.log(
    `${model.id.padEnd(16)} ${String(count).padStart(5)} triangles ${(bytes / 1000).toFixed(1).padStart(5)} kB`,
  );
}

async function saveBody(): Promise<void> {
  const paint = palette();
  await save({
    id: 'zq_shenti',
    layers: [
      { name: 'body', surface: 'skin', mesh: await bodyMesh(paint) },
      { name: 'head', surface: 'skin', mesh: headMesh(paint) },
    ],
    joints: points,
  });
}

async function saveFace(): Promise<void> {
  await save({
    id: 'zq_lian',
    layers: [{ name: 'face', surface: 'face', ordered: true, ...faceMesh(palette()) }],
  });
}

/**
 * With no arguments everything is built. Otherwise an argument selects each name that begins with
 * it, so a part is also found by the first digits of its id.
 */
const wanted = process.argv.slice(2);
const wants = (name: string) => wanted.length === 0 || wanted.some((text) => name.startsWith(text));
mkdirSync(OUT, { recursive: true });
if (wants('body')) await saveBody();
if (wants('face')) await saveFace();
let failed = false;
// Each part has its own try, so one that fails is reported and the rest are still built. Body and
// face stand outside it: an error there ends the run before any part is made.
for (const id of partIds().filter(wants)) {
  try {
    await save(await buildPart(id, modelId(id)));
  } catch (error) {
    failed = true;
    console.error(`${id}: ${error instanceof Error ? error.message : error}`);
  }
}
// Sets the exit code instead of stopping at the first failure, so that the caller learns of it
// after all parts had their turn.
if (failed) process.exitCode = 1;
