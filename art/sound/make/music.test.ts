/*
 * Asks a score and a short sound for a note beyond the saxophone's reach and expects both to fail
 * with the place of that note in the message, while d#6 and c6 pass.
 */
import { expect, it } from 'vitest';
import type { Score } from '../score/score';
import { makeEffect } from './effects';
import { makeMusic } from './music';

const ALTO_SAXOPHONE = 65;

it('refuses a note that the instrument cannot play, and says where it stands', async () => {
  const score: Score = {
    title: '',
    bpm: 120,
    meter: 4,
    key: 'C major',
    accents: 'X',
    form: ['A', 'B'],
    end: 'stop',
    check: { seconds: 6, notes: 3 },
    tracks: { lead: { play: 'notes', program: ALTO_SAXOPHONE } },
    sections: {
      A: { chords: 'C', parts: { lead: 'd#6:8' } },
      B: { chords: 'C | C', parts: { lead: 'c6:8 | e6:8' } },
    },
  };
  // Each `:8` is four beats, so e6 starts at beat 8, in the third bar of the piece; the message
  // counts from the start of section B.
  await expect(makeMusic(score)).rejects.toThrow('section B, track lead: bar 2: program 65 has no e6');
});

it('refuses it in a short sound, too', async () => {
  const effect = { loud: -20, layers: [{ notes: 'c5 e6', program: ALTO_SAXOPHONE, len: 0.1 }] };
  await expect(makeEffect(effect)).rejects.toThrow('notes "c5 e6": program 65 has no e6');
});
