import { loader } from '../../engine/core/loader';

/** A fault in the content, in words: where it is, what is wrong, and what to do where that isn't plain. */
export type Finding = string;

/** Which program of art/ makes what; the first beginning that fits counts. */
const MAKERS: [beginning: string, command: string][] = [
  ['character ', 'fonts'],
  ['res/ui/part/', 'heroine:pictures'],
  ['res/model/heroine/', 'heroine'],
  ['res/model/map/', 'sets'],
  ['res/model/', 'props'],
  ['res/clip/', 'clips'],
  ['res/effect/', 'effects'],
  ['res/music/', 'sound'],
  ['res/sound/', 'sound'],
  ['res/spine/', 'figures'],
  ['res/font/', 'fonts'],
  ['res/', 'interface'],
];

function remedyFor(thing: string): string {
  if (thing.startsWith('model_db p')) return '; a line in art/heroine/models.csv adds it';
  const maker = MAKERS.find(([beginning]) => thing.startsWith(beginning) && !thing.endsWith('.json'));
  return maker ? `; \`npm run ${maker[1]}\` in art/ makes it` : '';
}

export const missing = (thing: string, where: string): Finding =>
  `${where}: ${loader.resolve(thing)} is missing${remedyFor(thing)}`;
