import { mkdirSync, writeFileSync } from 'node:fs';
import { encodeClip } from '../../engine/clipFile';
import { bodyClips, makeClip } from './clips';

const wanted = process.argv[2] ?? '';
const folder = new URL('../../res/clip/', import.meta.url).pathname;
mkdirSync(folder, { recursive: true });
let total = 0;
for (const id of Object.keys(bodyClips).filter((id) => id.includes(wanted))) {
  const text = JSON.stringify(encodeClip(makeClip(id)));
  writeFileSync(`${folder}${id}.json`, text);
  total += text.length;
  console.log(`${id.padEnd(44)} ${(text.length / 1000).toFixed(1)} kB`);
}
console.log(`${(total / 1000).toFixed(0)} kB`);
