/** Names of notes, chords and scales as numbers: pitches in semitones (c4 = 60), classes from 0 (c) to 11 (b). */

const LETTERS: Record<string, number> = { c: 0, d: 2, e: 4, f: 5, g: 7, a: 9, b: 11 };
const SIGNS: Record<string, number> = { '#': 1, b: -1 };

/** Semitones above the root. */
const CHORDS: Record<string, number[]> = {
  '': [0, 4, 7],
  m: [0, 3, 7],
  dim: [0, 3, 6],
  aug: [0, 4, 8],
  sus2: [0, 2, 7],
  sus4: [0, 5, 7],
  '5': [0, 7],
  '6': [0, 4, 7, 9],
  m6: [0, 3, 7, 9],
  '7': [0, 4, 7, 10],
  '7sus4': [0, 5, 7, 10],
  '7b9': [0, 4, 7, 10, 13],
  m7: [0, 3, 7, 10],
  m7b5: [0, 3, 6, 10],
  maj7: [0, 4, 7, 11],
  dim7: [0, 3, 6, 9],
  add9: [0, 4, 7, 14],
  '9': [0, 4, 7, 10, 14],
  m9: [0, 3, 7, 10, 14],
  maj9: [0, 4, 7, 11, 14],
  '13': [0, 4, 7, 10, 21],
};

const SCALES: Record<string, number[]> = {
  major: [0, 2, 4, 5, 7, 9, 11],
  minor: [0, 2, 3, 5, 7, 8, 10],
  dorian: [0, 2, 3, 5, 7, 9, 10],
  mixolydian: [0, 2, 4, 5, 7, 9, 10],
};

export interface Chord {
  symbol: string;
  root: number;
  /** Semitones above the root; 14 is a ninth. */
  tones: number[];
  /** The class that the bass plays. */
  bass: number;
}

export const classOf = (pitch: number): number => ((pitch % 12) + 12) % 12;

function readClass(name: string): number {
  let value = LETTERS[name[0].toLowerCase()];
  for (const sign of name.slice(1)) value += SIGNS[sign];
  return value;
}

/** "eb5" -> 75 */
export function readPitch(name: string): number {
  const [, letter, octave] = /^([a-g][#b]*)(-?\d)$/.exec(name) ?? [];
  if (!letter) throw new Error(`"${name}" is no note`);
  return readClass(letter) + 12 * (Number(octave) + 1);
}

/** 75 -> "d#5" */
export function pitchName(pitch: number): string {
  const sharps = ['c', 'c#', 'd', 'd#', 'e', 'f', 'f#', 'g', 'g#', 'a', 'a#', 'b'];
  return `${sharps[classOf(pitch)]}${Math.floor(pitch / 12) - 1}`;
}

/** Reads a symbol such as "Am7/G" and moves it up by so many semitones. */
export function readChord(symbol: string, up = 0): Chord {
  const [, root, kind, bass] = /^([A-G][#b]?)([^/]*)(?:\/([A-G][#b]?))?$/.exec(symbol) ?? [];
  if (!root || !CHORDS[kind]) throw new Error(`"${symbol}" is no chord`);
  return {
    symbol,
    root: classOf(readClass(root) + up),
    tones: CHORDS[kind],
    bass: classOf(readClass(bass ?? root) + up),
  };
}

export const isSameChord = (a: Chord, b: Chord): boolean => a.symbol === b.symbol && a.root === b.root;

export const isChordTone = (chord: Chord, pitch: number): boolean =>
  chord.tones.some((tone) => classOf(chord.root + tone) === classOf(pitch));

/** The classes of a key such as "F# minor", moved up by so many semitones. */
export function readScale(key: string, up = 0): Set<number> {
  const [tonic, mode = 'major'] = key.split(' ');
  if (!SCALES[mode]) throw new Error(`"${key}" is no key`);
  return new Set(SCALES[mode].map((step) => classOf(readClass(tonic) + step + up)));
}

/** The pitch so many steps of the scale below (or, with a negative count, above). */
export function stepsBelow(pitch: number, scale: Set<number>, steps: number): number {
  const direction = Math.sign(steps);
  let result = pitch;
  for (let left = Math.abs(steps); left > 0; ) {
    result -= direction;
    if (scale.has(classOf(result))) left--;
  }
  return result;
}
