/** How loud each track stands in a piece, on big speakers and on a phone's: npm run sound:mix -- names */
import { readFileSync } from 'node:fs';
import { applyFilter, makeFilter } from '../dsp/filter';
import { loudness } from '../dsp/level';
import { recordTracks } from '../make/music';
import type { Score } from '../score/score';

/** Hertz: a phone's speaker plays next to nothing below. */
const LOWEST_ON_PHONE = 450;
/** Together the two filters fall as steeply as such a speaker does. */
const SHARPNESS = [0.54, 1.31];

function onPhone(samples: Float32Array): Float32Array {
  const heard = samples.slice();
  for (const sharpness of SHARPNESS) applyFilter(heard, makeFilter('high', LOWEST_ON_PHONE, sharpness));
  return heard;
}

function mixOf(tracks: Float32Array[]): Float32Array {
  return tracks[0].map((_, i) => tracks.reduce((sum, samples) => sum + samples[i], 0));
}

for (const name of process.argv.slice(2)) {
  const file = new URL(`../data/scores/${name}.json`, import.meta.url);
  const score: Score = JSON.parse(readFileSync(file, 'utf8'));
  const { tracks } = await recordTracks(score);
  const mix = mixOf([...tracks.values()]);
  const [whole, wholeOnPhone] = [loudness(mix), loudness(onPhone(mix))];
  console.log(`${name}: dB against the whole, on a phone`);
  for (const [track, samples] of tracks) {
    const levels = [loudness(samples) - whole, loudness(onPhone(samples)) - wholeOnPhone];
    console.log(track.padEnd(10), ...levels.map((level) => level.toFixed(1).padStart(6)));
  }
}
