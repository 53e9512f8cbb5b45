/** Sets the dances to their music: npm run clips:dances. Every step begins on its bar. */
import { writeFileSync } from 'node:fs';
import { bodyClips } from './clips';
import { type Dance, dances, LINGER, OPENING } from './data/dances';

interface Step {
  animationId: string;
  speed: number;
  crossFade: number;
  faceAnimationId: string;
  faceSpeed: number;
  faceDelay: number;
  effects: [];
  cameraTransforms: object[];
  bOperationStart: boolean;
  bOperationEnd: boolean;
}

/** From the end of one step the player needs so many seconds to begin the next. */
const PAUSE = 0.125;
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

const view = ([distance, x, y, height]: readonly [number, number, number, number]): object => ({
  time: 0,
  distance,
  roatation: { x, y, z: 0 },
  offset: { x: 0, y: height, z: 0 },
  lerpFactor: 0.2,
});

/** The part of the music that a bar lies in, and how many steps of the dance it has had. */
function partOf(dance: Dance, bar: number): [string, number] {
  let first = 0;
  for (const [name, bars] of dance.form) {
    if (bar < first + bars) return [name, dance.steps.filter((step) => step >= first && step < bar).length];
    first += bars;
  }
  return ['', 0];
}

/**
 * The same part is danced with the same steps; another part begins elsewhere in the list. No step comes twice in a
 * row.
 */
function chosen(dance: Dance, bar: number, bars: number, before: string | undefined): string {
  const beats = bars * dance.meter;
  if (beats > 8) return LINGER;
  const [part, index] = partOf(dance, bar);
  const list = beats > 5 ? dance.long : dance.short;
  const at = index + part.charCodeAt(0) * 3;
  return list.map((_, i) => list[(at + i) % list.length]!).find((id) => id !== before)!;
}

function steps(dance: Dance): Step[] {
  const bar = (dance.meter * 60) / dance.bpm;
  const last = dance.steps.at(-1)!;
  const opening = Array.from({ length: dance.steps[0]! / 2 }, (_, i) => i * 2);
  const starts = [...opening, ...dance.steps];
  const ids: string[] = [];
  return starts.map((start, i): Step => {
    const bars = (starts[i + 1] ?? start) - start;
    const opens = start < dance.steps[0]! && dance.meter === 4;
    const animationId =
      start === last
        ? `dance_final-dance_final0${dance.final}`
        : opens
          ? OPENING[i % OPENING.length]!
          : chosen(dance, start, bars, ids.at(-1));
    ids.push(animationId);
    const { beats, bpm } = bodyClips[animationId]!;
    const speed = start === last ? 1 : (beats * 60) / bpm / (bars * bar - PAUSE);
    const face = FACES[i % FACES.length];
    return {
      animationId,
      speed: Number(speed.toFixed(3)),
      crossFade: 0.15,
      faceAnimationId: face ? `face_dance-dance${face}` : '',
      faceSpeed: 1,
      faceDelay: 0,
      effects: [],
      cameraTransforms:
        start === last ? [view(LAST_VIEW)] : i % 3 === 0 ? [view(VIEWS[(i / 3) % VIEWS.length]!)] : [],
      bOperationStart: i === opening.length,
      bOperationEnd: i === starts.length - 2,
    };
  });
}

const lines = dances.map((dance, i) => {
  const name = `dance${String(i + 1).padStart(2, '0')}`;
  const rows = steps(dance).map((step) => JSON.stringify(step));
  return `{"id":${1700000000001 + i},"name":"${name}","danceAnis":[\n${rows.join(',\n')}\n]}`;
});
const file = process.argv[2] ?? new URL('../../res/cfg/danceInfo.json', import.meta.url).pathname;
writeFileSync(file, `[\n${lines.join(',\n')}\n]\n`);
console.log(`${file}: ${dances.length} dances`);
