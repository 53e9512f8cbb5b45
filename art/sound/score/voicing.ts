/** Which notes an accompaniment plays for a chord. */
import { type Chord, classOf } from './pitch';
import type { Track } from './score';

const DEFAULT_VOICES = 3;
const ROOT = 0;
const FIFTH = 7;

const sum = (values: number[]): number => values.reduce((total, value) => total + value, 0);
const middleOf = ([low, high]: [number, number]): number => (low + high) / 2;

/** The classes that so many voices can play: the fifth is missed least, then the root, which the bass has. */
function classesFor(chord: Chord, voices: number): number[] {
  let tones = chord.tones;
  for (const spare of [FIFTH, ROOT]) {
    if (tones.length > voices) tones = tones.filter((tone) => tone !== spare);
  }
  return tones.slice(0, voices).map((tone) => classOf(chord.root + tone));
}

/** All tones as near above the lowest as they can be; voices left over double them an octave higher. */
function closePosition(lowest: number, classes: number[], voices: number): number[] {
  const pitches = classes.map((tone) => lowest + classOf(tone - lowest)).sort((a, b) => a - b);
  while (pitches.length < voices) pitches.push(pitches[pitches.length - classes.length] + 12);
  return pitches;
}

/** The close position that moves least from the chord before and does not drift out of the middle. */
export function voiceChord(chord: Chord, track: Track, before?: number[]): number[] {
  const { range, voices = DEFAULT_VOICES } = track;
  if (!range) throw new Error('a track of chords needs a range');
  const classes = classesFor(chord, voices);
  let best: number[] | null = null;
  let bestCost = Infinity;
  for (let lowest = range[0]; lowest <= range[1]; lowest++) {
    if (!classes.includes(classOf(lowest))) continue;
    const pitches = closePosition(lowest, classes, voices);
    if (pitches[voices - 1] > range[1]) continue;
    const movement = before ? sum(pitches.map((pitch, index) => Math.abs(pitch - before[index]))) : 0;
    const drift = Math.abs(sum(pitches) / voices - middleOf(range));
    const cost = movement + drift / 4;
    if (cost >= bestCost - 1e-9) continue;
    bestCost = cost;
    best = pitches;
  }
  if (!best) throw new Error(`${chord.symbol} does not fit between ${range.join(' and ')}`);
  return best;
}

/** The octave of a class that lies nearest to a pitch. */
function nearest(tone: number, [low, high]: [number, number], wanted: number): number {
  let best = Number.NEGATIVE_INFINITY;
  for (let pitch = low; pitch <= high; pitch++) {
    if (classOf(pitch) === tone && Math.abs(pitch - wanted) < Math.abs(best - wanted)) best = pitch;
  }
  if (best < low) throw new Error(`the bass has no such note between ${low} and ${high}`);
  return best;
}

/** Half way between where the bass was and where it is at home, a little below the middle. */
export function bassNote(chord: Chord, range: [number, number], before?: number): number {
  const home = middleOf(range) - 1;
  return nearest(chord.bass, range, ((before ?? home) + home) / 2);
}
