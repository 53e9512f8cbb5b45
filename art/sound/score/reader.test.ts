/*
 * Reads the scores found in the data folder and compares the number of notes and the playing time
 * with what each one's own `check` says. A small score, read once and shared by the tests on it,
 * then pins down single notes by pitch, beat and length, and how hard some are struck. Broken bars
 * must be refused with the section, the track and what is wrong.
 */
import { readFileSync } from 'node:fs';
import { describe, expect, it } from 'vitest';
import { namesIn } from '../../namesIn';
import { readScore } from './reader';
import type { Score } from './score';

const folder = new URL('../data/scores/', import.meta.url);
const names = namesIn(folder, '.json');

it.each(names)('finds all notes of %s', (name) => {
  const score: Score = JSON.parse(readFileSync(new URL(`${name}.json`, folder), 'utf8'));
  const { notes, beats } = readScore(score);
  expect(notes).toHaveLength(score.check.notes);
  // One decimal place: the two may differ by less than 0.05 seconds.
  expect((beats * 60) / score.bpm).toBeCloseTo(score.check.seconds, 1);
});

/** A bar that uses every way to write notes, and the same a tone higher for two of the tracks. */
const small: Score = {
  title: '',
  bpm: 120,
  meter: 4,
  key: 'C major',
  accents: 'X.o.x.o.',
  form: ['A', 'A2'],
  end: 'stop',
  check: { seconds: 4, notes: 24 },
  tracks: {
    lead: { play: 'notes', program: 0, legato: 1 },
    second: { play: 'notes', program: 0, legato: 1 },
    high: { play: 'notes', program: 0, legato: 1, shift: 12 },
    keys: { play: 'chords', program: 0, range: [57, 76] },
    bass: { play: 'bass', program: 0, range: [28, 45] },
    drums: { play: 'drums', program: 0 },
  },
  sections: {
    A: {
      chords: 'C G7',
      parts: {
        lead: 'e5:3 g5! d5+f5:2 .:2',
        second: '=lead',
        high: '=lead',
        keys: 'x---..12',
        bass: '1--n5.8.',
        drums: { 36: 'X...', 42: 'x.,.' },
      },
    },
    A2: { like: 'A', up: 2, chords: 'C G7', parts: { second: null, high: null, keys: null, drums: null } },
  },
};

describe('a short score', () => {
  const { notes } = readScore(small);
  const notesOf = (track: string) => notes.filter((note) => note.track === track);

  // Written as pitch@start+length, in beats: the lead's `e5:3` lasts three halves and gives
  // 76@0+1.5, and the second voice has 72, a third below. A2 takes away all parts but lead and
  // bass, so only these go on from beat 4.
  it.each([
    ['lead', '76@0+1.5 79@1.5+0.5 74@2+1 77@2+1 78@4+1.5 81@5.5+0.5 76@6+1 79@6+1'],
    ['second', '72@0+1.5 76@1.5+0.5 71@2+1 74@2+1'],
    ['high', '88@0+1.5 91@1.5+0.5 86@2+1 89@2+1'],
    ['keys', '64@0+1.92 67@0+1.92 72@0+1.92 65@3+0.48 67@3.5+0.48'],
    ['bass', '36@0+1.44 33@1.5+0.48 38@2+0.48 43@3+0.48 38@4+1.44 35@5.5+0.48 40@6+0.48 45@7+0.48'],
    ['drums', '36@0+0.2 42@0+0.2 42@2+0.2'],
  ])('gives %s its pitches, beats and lengths', (track, written) => {
    const played = notesOf(track).map(
      ({ pitch, start, length }) => `${pitch}@${start}+${Number(length.toFixed(2))}`,
    );
    expect(played.join(' ')).toBe(written);
  });

  it('strikes strong beats and accents harder', () => {
    // Without chance the sums are 78 + 20 + 4 on the first beat, 78 + 2 + 14 for the short
    // accented note at 1.5, and 78 + 12 + 4 at beat 2; chance moves each by 3 at most.
    const [strong, accent, middle] = notesOf('lead').map(({ velocity }) => velocity);
    for (const [velocity, written] of [
      [strong, 102],
      [accent, 94],
      [middle, 94],
    ]) {
      expect(Math.abs(velocity - written)).toBeLessThanOrEqual(3);
    }
  });

  it.each([
    ['c5:4 d5:3', 'bar 1 has 3.5 beats, not 4'],
    ['c5:4 h5:4', '"h5" is no note'],
  ])('refuses the bar %s', (lead, message) => {
    const sections = { A: { chords: 'C', parts: { lead } } };
    expect(() => readScore({ ...small, sections, form: ['A'] })).toThrow(`section A, track lead: ${message}`);
  });
});
