/**
 * Sets dances to their music: npm run clips:dances -- [names]. Every step begins on its bar, and the last one ends with
 * the song. The file is the dance editor's: what stands in it stays, but for the dances that are named.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { EDITOR_FILES, editorFileText } from '../../dev/editorFiles';
import { placeSections, type Score } from '../sound/score/score';
import { bodyClips } from './clips';
import { type Dance, dances } from './data/dances';

interface Template {
  id: number;
  name: string;
  danceAnis: object[];
}

/** A step's place in the song. */
interface Place {
  part: string;
  /** How many steps of its part came before it. */
  index: number;
  bars: number;
}

const FILE = new URL(`../../${EDITOR_FILES.dances}`, import.meta.url);
const FIRST_ID = 1700000000001;
/** The game's clock has so many ticks a second. */
const TICKS = 60;
/** Ticks between the end of one step and the first movement of the next. */
const PAUSE = 7;
/** Seconds that the last note may need on the slowest road, 3.8 to fall and 2.3 to run in: none is sent later than that. */
const LAST_NOTE = 6.2;
/** The editor's slider for the seconds of an effect ends here. */
const LONGEST_EFFECT = 15;
const BODY = 'zq_shenti';
const FACES = ['01', '08', '', '02', '03', '', '01', '04', '', '06'];
/** Distance, degrees up and aside, height of the picture's middle. */
const VIEWS = [
  [4.6, -12, 0, 0.55],
  [3.8, -9, -24, 0.65],
  [4.3, -12, 14, 0.55],
  [3.6, -8, 0, 0.72],
  [3.8, -9, 24, 0.65],
  [4.8, -18, 0, 0.45],
  [4.3, -12, -14, 0.55],
] as const;
const LAST_VIEW = [3.1, -8, 0, 0.82] as const;

const readJson = (file: URL) => JSON.parse(readFileSync(file, 'utf8'));
const sum = (places: Place[]): number => places.reduce((bars, place) => bars + place.bars, 0);

const view = ([distance, x, y, height]: readonly [number, number, number, number]): object => ({
  time: 0,
  distance,
  roatation: { x, y, z: 0 },
  offset: { x: 0, y: height, z: 0 },
  lerpFactor: 0.2,
});

/** Parts the song into steps, all but the last. */
function placesOf({ phrase, last }: Dance, score: Score): Place[] {
  const parts = placeSections(score);
  let left = parts.reduce((bars, part) => bars + part.bars, 0) - last[1];
  return parts.flatMap(({ name, bars }) => {
    // A part that returns a little changed is called A2.
    const part = name[0];
    const places: Place[] = [];
    while (sum(places) < bars && left > 0) {
      const index = places.length;
      places.push({ part, index, bars: Math.min(phrase[index % phrase.length], bars - sum(places), left) });
      left -= places[index].bars;
    }
    return places;
  });
}

/** The same part is danced with the same steps; another begins elsewhere in the list. No step comes twice in a row. */
function clipFor(dance: Dance, { part, index, bars }: Place, before: string | undefined): string {
  const list = bars === 1 ? dance.short : dance.long;
  const at = index + part.charCodeAt(0) * 3;
  return list.map((_, i) => list[(at + i) % list.length]).find((id) => id !== before)!;
}

function stepsOf(dance: Dance): object[] {
  const score: Score = readJson(new URL(`../sound/data/scores/${dance.score}.json`, import.meta.url));
  const barTicks = score.meter * Math.round((TICKS * 60) / score.bpm);
  const seconds = (places: Place[]) => (sum(places) * barTicks) / TICKS;
  const places = [...placesOf(dance, score), { part: 'last', index: 0, bars: dance.last[1] }];
  const notesFrom = places.findIndex(({ part }) => part !== places[0].part);
  const notesUntil = places.findLastIndex((_, i) => seconds(places.slice(i)) >= LAST_NOTE);
  let animationId: string | undefined;
  return places.map((place, i) => {
    const isLast = i === places.length - 1;
    animationId = isLast ? dance.last[0] : clipFor(dance, place, animationId);
    const { beats, bpm } = bodyClips[animationId];
    // The clip ends in the middle of a tick, where rounding can't move its end to another.
    const speed = (beats * 60 * TICKS) / bpm / (place.bars * barTicks - PAUSE - 0.5);
    if (speed > 1) throw new Error(`${dance.name} is too quick for ${animationId}`);
    const face = FACES[i % FACES.length];
    const hasEffect = isLast || (place.part === dance.chorus && place.index === 0);
    const duration = Math.min(Math.floor(seconds(places.slice(i))), LONGEST_EFFECT);
    return {
      animationId,
      speed: Number(speed.toFixed(3)),
      crossFade: 0.15,
      faceAnimationId: face ? `face_dance-dance${face}` : '',
      faceSpeed: 1,
      faceDelay: 0,
      effects: hasEffect ? [{ starTime: 0, duration, effectId: dance.effect, linkPoint: BODY }] : [],
      cameraTransforms: isLast ? [view(LAST_VIEW)] : i % 3 === 0 ? [view(VIEWS[(i / 3) % VIEWS.length])] : [],
      bOperationStart: i === notesFrom,
      bOperationEnd: i === notesUntil,
    };
  });
}

const wanted = process.argv.slice(2);
const unknown = wanted.filter((name) => !dances.some((dance) => dance.name === name));
if (unknown.length > 0) throw new Error(`there is no dance called ${unknown.join(', ')}`);

const templates: Template[] = readJson(FILE);
const made = dances.filter(
  ({ name }) => wanted.includes(name) || !templates.some((kept) => kept.name === name),
);
for (const dance of made) {
  const kept = templates.find(({ name }) => name === dance.name);
  if (kept) kept.danceAnis = stepsOf(dance);
  else templates.push({ id: FIRST_ID + dances.indexOf(dance), name: dance.name, danceAnis: stepsOf(dance) });
}
if (made.length > 0) writeFileSync(FILE, editorFileText(templates));
console.log(`${made.length} dances written, ${templates.length - made.length} left as they were`);
