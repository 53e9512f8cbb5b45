/** Short sounds, put together from layers: notes of an instrument, plain tones and filtered noise. */

import { seeded } from '../../../dev/chance';
import { limit } from '../dsp/dynamics';
import { applyFilter, type FilterKind, filterRunner, makeFilter, SAMPLE_RATE } from '../dsp/filter';
import { amplify, fromDb, loudestMoment, seconds } from '../dsp/level';
import { readPitch } from '../score/pitch';
import { type PlayedNote, playNotes } from './synth';

interface Layer {
  /** Seconds from the beginning of the effect. */
  at?: number;
  len: number;
  /** Seconds until it is at its loudest, and how long it stays there. */
  attack?: number;
  hold?: number;
  /** dB against the other layers. */
  gain?: number;

  /** "g5 b5:2 . d6+g6": lengths in units of `unit` seconds. With `ring` all notes last `len`. */
  notes?: string;
  unit?: number;
  program?: number;
  /** Each pitch is another drum: c2 a bass drum, d2 a snare. */
  drums?: boolean;
  ring?: boolean;

  tone?: 'sine' | 'triangle' | 'square';
  noise?: 'bp' | 'hp' | 'lp';
  /** Hertz, at the beginning and at the end. */
  from?: number;
  to?: number;
  /** Hertz and cents. */
  vibrato?: [number, number];
  /** How narrow the band of a noise is. */
  q?: number;
  /** How often in a second a noise swells. */
  buzz?: number;
}

export interface Effect {
  /** The loudest 100 ms, in LUFS. */
  loud: number;
  /** Seconds, and dB from each echo to the next. */
  echo?: [number, number];
  /** Seconds after which it is cut off. */
  longest?: number;
  layers: Layer[];
}

const LONGEST = 1.75;
const DEFAULT_ATTACK = 0.002;
const DECAY_DB = -40;
const NOISES: Record<NonNullable<Layer['noise']>, FilterKind> = { bp: 'band', hp: 'high', lp: 'low' };

const slide = ({ from = 440, to = from }: Layer, share: number): number => from * (to / from) ** share;

/** The volume at a time since the layer began. */
function envelope({ len, attack = DEFAULT_ATTACK, hold = 0 }: Layer, time: number): number {
  if (time < attack) return time / attack;
  const share = (time - attack - hold) / Math.max(0.001, len - attack - hold);
  if (share <= 0) return 1;
  // The last fifth goes down to nothing, so that no edge is heard.
  return share >= 1 ? 0 : fromDb(DECAY_DB * share) * Math.min(1, (1 - share) * 5);
}

function readNotes({ notes = '', unit = 0.1, ring, len }: Layer): PlayedNote[] {
  const tokens = notes.split(/\s+/);
  let start = 0;
  return tokens.flatMap((token, index) => {
    const [pitches, units = '1'] = token.split(':');
    const written = Number(units) * unit;
    const length = ring || index === tokens.length - 1 ? len : written * 0.95;
    const at = start;
    start += written;
    if (pitches === '.') return [];
    const note = { start: at, length, velocity: 100, place: `notes "${notes}"` };
    return pitches.split('+').map((name) => ({ ...note, pitch: readPitch(name) }));
  });
}

async function makeNotes(layer: Layer, room: number): Promise<Float32Array> {
  const { program = 0, drums } = layer;
  const notes = readNotes(layer);
  const samples = await playNotes({ program, drums, reverb: 25 }, notes, room);
  const shaped = layer.attack !== undefined || layer.hold !== undefined;
  const end = Math.max(...notes.map(({ start }) => start)) + layer.len;
  return samples.map((value, i) => {
    const time = i / SAMPLE_RATE;
    const volume = shaped ? envelope(layer, time) : fromDb(-Math.max(0, time - end) * 145);
    return value * volume;
  });
}

const WAVES: Record<NonNullable<Layer['tone']>, (turn: number) => number> = {
  sine: (turn) => Math.sin(2 * Math.PI * turn),
  triangle: (turn) => 1 - 4 * Math.abs((turn % 1) - 0.5),
  // Three partials only: a whole square is too harsh.
  square: (turn) =>
    Math.sin(2 * Math.PI * turn) + Math.sin(6 * Math.PI * turn) / 3 + Math.sin(10 * Math.PI * turn) / 5,
};

function makeTone(layer: Layer): Float32Array {
  const wave = WAVES[layer.tone!];
  const [speed, depth] = layer.vibrato ?? [0, 0];
  let turn = 0;
  return Float32Array.from({ length: seconds(layer.len) }, (_, i) => {
    const time = i / SAMPLE_RATE;
    const bend = 2 ** ((depth / 1200) * Math.sin(2 * Math.PI * speed * time));
    turn += (slide(layer, time / layer.len) * bend) / SAMPLE_RATE;
    return wave(turn) * envelope(layer, time);
  });
}

function makeNoise(layer: Layer, random: () => number): Float32Array {
  const run = filterRunner();
  const kind = NOISES[layer.noise!];
  let filter = makeFilter(kind, slide(layer, 0), layer.q);
  return Float32Array.from({ length: seconds(layer.len) }, (_, i) => {
    const time = i / SAMPLE_RATE;
    if (i % 32 === 0) filter = makeFilter(kind, Math.min(18000, slide(layer, time / layer.len)), layer.q);
    const swell = layer.buzz ? 0.5 + 0.5 * Math.sin(2 * Math.PI * layer.buzz * time) : 1;
    return run(random() * 2 - 1, filter) * envelope(layer, time) * swell;
  });
}

async function makeLayer(layer: Layer, room: number, random: () => number): Promise<Float32Array> {
  if (layer.notes) return makeNotes(layer, room);
  return layer.tone ? makeTone(layer) : makeNoise(layer, random);
}

/** Cuts off what nobody hears any more. */
function trim(samples: Float32Array, loud: number): Float32Array {
  const silence = fromDb(loud - 38);
  const last = samples.findLastIndex((value) => Math.abs(value) > silence);
  const result = samples.slice(0, last + 200);
  const fade = Math.min(Math.round(result.length / 4), seconds(0.12));
  for (let i = 0; i < fade; i++) result[result.length - 1 - i] *= i / fade;
  return result;
}

export async function makeEffect({ loud, echo, longest = LONGEST, layers }: Effect): Promise<Float32Array> {
  const mix = new Float32Array(seconds(longest));
  const random = seeded(7);
  for (const layer of layers) {
    const samples = await makeLayer(layer, longest, random);
    // All layers are equally loud before their gain.
    amplify(samples, (layer.gain ?? 0) - loudestMoment(samples, 0.05));
    const start = seconds(layer.at ?? 0);
    for (let i = 0; i < samples.length && start + i < mix.length; i++) mix[start + i] += samples[i];
  }
  if (echo) {
    const delay = seconds(echo[0]);
    for (let i = delay; i < mix.length; i++) mix[i] += mix[i - delay] * fromDb(echo[1]);
  }
  applyFilter(mix, makeFilter('high', 90));
  amplify(mix, loud - loudestMoment(mix, 0.1));
  limit(mix, -3, 0.001, 0.05);
  return trim(mix, loud);
}
