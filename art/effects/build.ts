/** Writes res/effect: npm run effects */
import { mkdirSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import type { EffectNode, ParticleSpec, Range } from '../../engine/3d/effectFile';
import { res } from '../interface/files';
import { dancing } from './dancing';
import { drawRibbon, drawSheet } from './pictures';
import { rooms } from './rooms';
import { views } from './views';

const MOST_PARTICLES = 150;
const MOST_BYTES = 600_000;
const folder = `${res}effect/`;

const longest = (range: Range): number => (typeof range === 'number' ? range : range[1]);

/** How many particles of a system can live at the same time. */
function mostOf({ bursts = [], rate = 0, life }: ParticleSpec): number {
  // An upper bound: all bursts count as alive together, and a rate adds what it sheds during the
  // longest life, so 1.6 a second living 1.1 seconds add 1.76.
  return bursts.reduce((sum, [, count]) => sum + longest(count), 0) + rate * longest(life);
}

function mostIn({ particles = [], children = [] }: EffectNode): number {
  // Particles may be one system or a list, and flat takes both. For eff_ui_hit_start this gives 1
  // + 1 + 40 + 8 = 50.
  const own = [particles].flat().reduce((sum, spec) => sum + mostOf(spec), 0);
  return children.reduce((sum, child) => sum + mostIn(child), own);
}

mkdirSync(folder, { recursive: true });
/**
 * If two groups share a name, the later one wins.
 */
const effects = { ...views, ...dancing, ...rooms };
const sheet = await drawSheet();
writeFileSync(`${folder}particles.webp`, sheet);
writeFileSync(`${folder}ribbon.webp`, await drawRibbon());
let bytes = sheet.length;
for (const [name, effect] of Object.entries(effects)) {
  const most = mostIn(effect);
  // Stops before this effect is written; those before it in the loop are already in the folder.
  if (most > MOST_PARTICLES) throw new Error(`${name} can have ${most.toFixed(0)} particles at a time.`);
  const text = `${JSON.stringify(effect)}\n`;
  bytes += text.length;
  writeFileSync(`${folder}${name}.json`, text);
}
// Removes the files of effects that were renamed or dropped; slice takes off ".json".
for (const file of readdirSync(folder))
  if (file.endsWith('.json') && !effects[file.slice(0, -5)]) rmSync(folder + file);
if (bytes > MOST_BYTES) throw new Error(`The effects are ${bytes} bytes long.`);
console.log(`${Object.keys(effects).length} effects, ${(bytes / 1000).toFixed(0)} kB`);
