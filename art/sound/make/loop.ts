import { SAMPLE_RATE } from '../dsp/filter';
import { ENCODER_DELAY } from './mp3';

const NEIGHBOURS = 24;
/** The encoder needs a moment at both ends of a file. */
const MARGIN = 1500;

const toSeconds = (sample: number): number => Number((sample / SAMPLE_RATE).toFixed(5));

/** From the first beat to the end: a song is played again from its beginning. */
export const wholeSong = (length: number): [number, number] => [
  toSeconds(ENCODER_DELAY),
  toSeconds(ENCODER_DELAY + length),
];

/**
 * Where a looping piece jumps back: it goes on a little after its end, and among those places the one is taken
 * where the decoded sound is most like the same place one round before.
 */
export function findLoop(decoded: Float32Array, length: number): [number, number] {
  let best = 0;
  let least = Infinity;
  for (let at = ENCODER_DELAY + MARGIN; at + length + MARGIN < decoded.length; at++) {
    let difference = 0;
    for (let i = at - NEIGHBOURS; i < at + NEIGHBOURS; i++)
      difference += (decoded[i] - decoded[i + length]) ** 2;
    if (difference >= least) continue;
    least = difference;
    best = at;
  }
  if (!best) throw new Error('the piece ends too soon to be repeated');
  return [toSeconds(best), toSeconds(best + length)];
}
