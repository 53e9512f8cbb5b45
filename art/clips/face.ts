/*
 * Bakes a timed list of expressions into a clip that holds only morph tracks, sampled 30 times a
 * second. For each sample, weightsAt finds the current expression, fades it in from the one before
 * and lays the blinks on top. The samples are then regrouped into one track per morph and thinned.
 */
import { readFileSync } from 'node:fs';
import type { Clip } from '../../engine/clipFile';
import { thinned } from './bake';

export interface Look {
  seconds: number;
  loop: boolean;
  /** Seconds and name of the expression that begins then. */
  moments: [number, string][];
}

type Weights = Record<string, number>;

const RATE = 30;
/** Seconds from one expression to the next, and from one blink to the next. */
const FADE = 0.16;
const BLINKS = [1.7, 4.6, 6.2, 9.4, 9.75];
const BLINK = 0.2;
const ERROR = 0.03;
const EXACT = { error: ERROR, masked: 0 };
const EYES = ['blink', 'wink', 'happy', 'wide', 'sleepy'];

const file = new URL('../heroine/data/expressions.json', import.meta.url);
/** The heroine's expressions, and some that only eating needs. */
const expressions: Record<string, Weights> = {
  ...JSON.parse(readFileSync(file, 'utf8')),
  pout: { pout: 1, browFirm: 0.3 },
  open1: { open: 0.35 },
  open2: { open: 0.65, browUp: 0.3 },
  lick: { open: 0.5, happy: 1, blush: 0.4 },
  song: { open: 0.8, happy: 1, browUp: 0.5 },
  cold: { blink: 1, browSad: 0.8, pout: 0.7, blush: 0.5 },
  sip: { pout: 1, browUp: 0.3 },
  hunt: { pout: 1, lookDown: 1, browUp: 0.3 },
  bliss: { happy: 1, smile: 1, blush: 0.9, browUp: 0.5 },
};

export function bakeFace({ seconds, loop, moments }: Look): Clip {
  const frames = Math.round(seconds * RATE);
  // One sample more than there are frames, so that both ends are covered: 2 seconds give 61
  // samples.
  const samples = Array.from({ length: frames + 1 }, (_, i) =>
    weightsAt((i / frames) * seconds, { seconds, loop, moments }),
  );
  const names = new Set(samples.flatMap((weights) => Object.keys(weights)));
  const morphs: Clip['morphs'] = {};
  for (const name of names) {
    const track = Float32Array.from(samples, (weights) => weights[name] ?? 0);
    if (track.every((weight) => weight < ERROR)) continue;
    morphs[name] = thinned(track, 1, loop, (a, b, at) => Math.abs(a[at] - b[at]), EXACT);
  }
  return { seconds, fps: RATE, loop, rotations: {}, positions: {}, morphs };
}

function weightsAt(time: number, { seconds, loop, moments }: Look): Weights {
  // Needs at least one moment, in ascending order; a time before the first takes the first one's
  // expression.
  const at = moments.findLastIndex(([t]) => t <= time);
  const [since, name] = moments[at] ?? [0, moments[0][1]];
  // With a first moment at 0, a loop starts on the last moment's expression, so the seam does not
  // jump.
  const before = moments[at - 1] ?? (loop ? moments.at(-1)! : [0, 'smile']);
  const u = Math.min(1, (time - since) / FADE);
  const now = mixed(expression(before[1]), expression(name), u * u * (3 - 2 * u));
  // A blink that could not end within the clip is left out: 5 seconds keep 4.6, which is below
  // 4.8.
  const shut = Math.max(0, ...BLINKS.filter((t) => t < seconds - BLINK).map((t) => blink(time - t)));
  // Eyes that are closed already need no blink.
  const closed = (now.happy ?? 0) + (now.blink ?? 0);
  const lids = shut * Math.max(0, 1 - closed);
  // Comes before the lids are added, or the blink itself would be scaled down. With shut 1 and
  // happy 0.4, lids are 0.6, happy falls to 0.16 and blink becomes 0.6.
  for (const eye of EYES) if (now[eye]) now[eye] *= 1 - lids;
  if (lids > 0) now.blink = (now.blink ?? 0) + lids;
  return now;
}

/** Down fast, up a little slower. */
const blink = (t: number): number =>
  t <= 0 || t >= BLINK ? 0 : t < BLINK * 0.4 ? t / (BLINK * 0.4) : 1 - (t - BLINK * 0.4) / (BLINK * 0.6);

function expression(name: string): Weights {
  const found = expressions[name];
  if (!found) throw new Error(`There is no expression "${name}"`);
  return found;
}

const mixed = (a: Weights, b: Weights, share: number): Weights =>
  Object.fromEntries(
    [...new Set([...Object.keys(a), ...Object.keys(b)])].map((name) => [
      name,
      (a[name] ?? 0) * (1 - share) + (b[name] ?? 0) * share,
    ]),
  );
