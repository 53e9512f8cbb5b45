/** Makes the clips: npm run clips -- [part of the names]. Without a name also their table. */
import { mkdirSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { encodeClip } from '../../engine/clipFile';
import { bodyClips, clipIds, makeClip } from './clips';

/**
 * Every id contains the empty string, so a run without an argument makes all clips, while "waltz"
 * makes just those with that in their id.
 */
const wanted = process.argv[2] ?? '';
const folder = `${import.meta.dirname}/../../res/clip/`;
const table = ['id,path,bFace,bIdle,bDance,bPose,loop,seconds'];
const flag = (value: boolean | undefined): string => (value ? 'T' : 'F');

mkdirSync(folder, { recursive: true });
let total = 0;
for (const id of clipIds.filter((id) => id.includes(wanted))) {
  const clip = makeClip(id);
  const text = JSON.stringify(encodeClip(clip));
  writeFileSync(`${folder}${id}.json`, text);
  total += text.length;
  const body = bodyClips[id];
  // An id without a body entry is a face, hence the first flag. The order must match the header: a
  // looping idle gives F,T,F,F,T when its dance and pose are unset.
  const kinds = [!body, body?.idle, body?.dance, body?.pose].map(flag);
  table.push([id, `res/clip/${id}.json`, ...kinds, flag(clip.loop), clip.seconds].join(','));
}
console.log(`${table.length - 1} clips, ${(total / 1000).toFixed(0)} kB`);

// A partial run holds rows for the chosen clips alone, so writing its table would drop the others.
if (!wanted) {
  writeFileSync(new URL('clips.csv', import.meta.url), `${table.join('\n')}\n`);
  for (const file of readdirSync(folder))
    if (!clipIds.includes(file.replace(/\.json$/, ''))) rmSync(folder + file);
}
