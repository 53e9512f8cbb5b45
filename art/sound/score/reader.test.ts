import { readdirSync, readFileSync } from 'node:fs';
import { describe, expect, it } from 'vitest';
import { readScore } from './reader';
import type { Score } from './score';

const folder = new URL('../data/scores/', import.meta.url);
const load = (name: string): Score => JSON.parse(readFileSync(new URL(`${name}.json`, folder), 'utf8'));
const names = readdirSync(folder).map((file) => file.replace('.json', ''));

it.each(names)('finds all notes of %s', (name) => {
  const score = load(name);
  const { notes, beats } = readScore(score);
  expect(notes).toHaveLength(score.check.notes);
  expect((beats * 60) / score.bpm).toBeCloseTo(score.check.seconds, 1);
});

it('plays what was written down for one song, note by note', () => {
  const written: [string, number, number, number, number][] = JSON.parse(
    readFileSync(new URL('song05.events.json', import.meta.url), 'utf8'),
  );
  const line = (track: string, start: number, length: number, pitch: number) =>
    `${start.toFixed(3)} ${track} ${pitch} for ${length.toFixed(3)}`;
  const { notes } = readScore(load('song05'));
  const played = notes.map((note) => line(note.track, note.start, note.length, note.pitch)).sort();
  expect(played).toEqual(
    written.map(([track, start, length, pitch]) => line(track, start, length, pitch)).sort(),
  );
  const velocity = (values: number[]) => values.reduce((sum, value) => sum + value, 0) / values.length;
  expect(velocity(notes.map((note) => note.velocity))).toBeCloseTo(velocity(written.map((row) => row[4])), 0);
});

describe('a bar that does not add up', () => {
  const small = (part: string): Score => ({
    ...load('song05'),
    tracks: { lead: { play: 'notes', program: 0 } },
    sections: { A: { chords: 'C', parts: { lead: part } } },
    form: ['A'],
  });
  it.each([
    ['c5:4 d5:3', 'bar 1 has 3.5 beats, not 4'],
    ['c5:4 h5:4', '"h5" is no note'],
  ])('is refused: %s', (part, message) => {
    expect(() => readScore(small(part))).toThrow(`section A, track lead: `);
    expect(() => readScore(small(part))).toThrow(message);
  });
});
