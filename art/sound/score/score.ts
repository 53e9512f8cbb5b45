/** What a file in data/scores holds. Lengths in it are beats, or units of `per` to a beat. */

export interface Track {
  play: 'notes' | 'chords' | 'bass' | 'drums';
  /** The instrument of the sound font. */
  program: number;
  bank?: number;
  /** Loudness against the other tracks, in dB. */
  level?: number;
  reverb?: number;
  chorus?: number;
  /** Milliseconds that the notes start sooner: for instruments that take their time to be heard. */
  early?: number;
  /** The share of its written length that a note sounds. */
  legato?: number;
  /** Milliseconds between the notes of a chord. */
  strum?: number;
  /** Cents. */
  tune?: number;
  /** Nothing below, nothing above, in hertz. */
  low?: number;
  high?: number;
  /** The lowest and the highest pitch of a track that finds its own notes. */
  range?: [number, number];
  voices?: number;
  /** Semitones between this track and the one that it doubles. */
  shift?: number;
}

/** One text, or several that follow each other. Bars are parted by "|". */
export type PartText = string | string[];

export interface Section {
  /** Another section that this one repeats, but for what it says itself. */
  like?: string;
  chords: string;
  bars?: number;
  /** Semitones that all but the drums are moved up. */
  up?: number;
  /** Factor on how hard the notes are struck. */
  dyn?: number;
  /** Per track; drums have a text for each key. Null takes a track out of a repeated section. */
  parts: Record<string, PartText | Record<string, PartText> | null>;
}

export interface Score {
  title: string;
  bpm: number;
  /** Beats in a bar. */
  meter: number;
  key: string;
  per?: number;
  swing?: number;
  /** One bar: X strong, x middle, o weak. */
  accents: string;
  form: string[];
  end: 'stop' | 'loop';
  /** In LUFS, -16 if not given. What plays all the time stands behind songs and prizes. */
  loud?: number;
  /** What a reader must find. */
  check: { seconds: number; notes: number };
  tracks: Record<string, Track>;
  sections: Record<string, Section>;
}

export interface PlacedSection extends Section {
  name: string;
  firstBar: number;
  bars: number;
}

export const barsOf = (text: PartText): string[] =>
  (Array.isArray(text) ? text.join('|') : text).split('|').map((bar) => bar.trim());

function findSection(score: Score, name: string): Section {
  const own = score.sections[name];
  if (!own) throw new Error(`there is no section "${name}"`);
  if (!own.like) return own;
  const model = findSection(score, own.like);
  return { ...model, ...own, parts: { ...model.parts, ...own.parts } };
}

/** The sections in the order in which they sound. */
export function placeSections(score: Score): PlacedSection[] {
  let firstBar = 0;
  return score.form.map((name) => {
    const section = findSection(score, name);
    const bars = section.bars ?? barsOf(section.chords).length;
    const placed = { ...section, name, firstBar, bars };
    firstBar += bars;
    return placed;
  });
}
