/** Makes the models of things, food, notes and monsters: npm run props -- [part of the names] */
import { mkdirSync } from 'node:fs';
import { buildProp, writeProp } from './make/model';
import { props, shapes } from './props';

const wanted = process.argv[2] ?? '';
let total = 0;
for (const { id, folder, data } of props) {
  if (!id.includes(wanted)) continue;
  const target = `${import.meta.dirname}/../../res/model/${folder}/`;
  mkdirSync(target, { recursive: true });
  const built = await buildProp(data, shapes);
  const size = await writeProp(`${target}${id}.glb`, id, data, built);
  total += size;
  console.log(
    id.padEnd(20),
    `${built.mesh.triangleCount} triangles`.padEnd(16),
    `${(size / 1024).toFixed(1)} kB`,
  );
}
console.log(`${(total / 1024).toFixed(0)} kB in all`);
