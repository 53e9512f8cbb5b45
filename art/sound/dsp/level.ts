/** How loud sound is: ITU-R BS.1770, one channel counted as two speakers. */
import { applyFilter, type Filter, SAMPLE_RATE } from './filter';

/**
 * For factors of amplitude, so doubling adds about 6 dB; 0 gives minus infinity.
 */
export const toDb = (factor: number): number => 20 * Math.log10(factor);
export const fromDb = (db: number): number => 10 ** (db / 20);
/**
 * Turns a time into a whole number of samples: 0.4 s is 17640.
 */
export const seconds = (time: number): number => Math.round(time * SAMPLE_RATE);

/**
 * Added before taking a logarithm, so that complete silence gives a very low number instead of
 * minus infinity.
 */
const SILENCE = 1e-12;
const SPEAKERS = 2;
const toLoudness = (power: number): number => -0.691 + 10 * Math.log10(SPEAKERS * power + SILENCE);

/** The two filters of the standard, computed from its analogue ones for our sample rate. */
const HEAD: Filter = (() => {
  const k = Math.tan((Math.PI * 1681.974450955533) / SAMPLE_RATE);
  const quality = 0.7071752369554196;
  const high = fromDb(3.999843853973347);
  const band = high ** 0.4996667741545416;
  const scale = 1 + k / quality + k * k;
  return [
    (high + (band * k) / quality + k * k) / scale,
    (2 * (k * k - high)) / scale,
    (high - (band * k) / quality + k * k) / scale,
    (2 * (k * k - 1)) / scale,
    (1 - k / quality + k * k) / scale,
  ];
})();
const RUMBLE: Filter = (() => {
  const k = Math.tan((Math.PI * 38.13547087602444) / SAMPLE_RATE);
  const quality = 0.5003270373238773;
  const scale = 1 + k / quality + k * k;
  return [1, -2, 1, (2 * (k * k - 1)) / scale, (1 - k / quality + k * k) / scale];
})();

/** The loudness of each stretch of `length` seconds, one every `hop`. */
export function loudnessOverTime(samples: Float32Array, length = 0.4, hop = 0.1): number[] {
  // Filtering works in place, so it runs on a copy and the caller's samples stay as they are.
  const heard = applyFilter(applyFilter(samples.slice(), HEAD), RUMBLE);
  // Entry i is the power of all samples before i, so each block costs one subtraction however long
  // it is.
  const sums = new Float64Array(heard.length + 1);
  for (let i = 0; i < heard.length; i++) sums[i + 1] = sums[i] + heard[i] * heard[i];
  const size = seconds(length);
  const result: number[] = [];
  // Only whole blocks count; samples shorter than one block give an empty list.
  for (let from = 0; from + size <= heard.length; from += seconds(hop)) {
    result.push(toLoudness((sums[from + size] - sums[from]) / size));
  }
  return result;
}

/**
 * Averages power, not dB: blocks of -10 and -20 give -12.6, not -15. The list mustn't be empty.
 */
const meanOf = (blocks: number[]): number =>
  10 * Math.log10(blocks.reduce((sum, block) => sum + 10 ** (block / 10), 0) / blocks.length);

/** The loudness of a whole piece in LUFS; pauses don't count. */
export function loudness(samples: Float32Array): number {
  const heard = loudnessOverTime(samples).filter((block) => block > -70);
  if (heard.length === 0) return -70;
  // A second gate, 10 dB below the mean of what passed the first, drops quiet passages. The
  // loudest block always stays above it, so the last mean has something to work on.
  const gate = meanOf(heard) - 10;
  return meanOf(heard.filter((block) => block > gate));
}

/** The loudest moment of so many seconds. */
export function loudestMoment(samples: Float32Array, length: number): number {
  // Lengthened to hold at least one whole block; otherwise a short sound would give no blocks and
  // a maximum of minus infinity.
  const padded = new Float32Array(Math.max(samples.length, seconds(length)) + seconds(0.01));
  padded.set(samples);
  return Math.max(...loudnessOverTime(padded, length, 0.01));
}

export function amplify(samples: Float32Array, db: number): Float32Array {
  const factor = fromDb(db);
  for (let i = 0; i < samples.length; i++) samples[i] *= factor;
  return samples;
}

/**
 * The highest absolute sample in dB, or -240 for silence or no samples.
 */
export function peak(samples: Float32Array): number {
  let highest = 0;
  for (const value of samples) highest = Math.max(highest, Math.abs(value));
  return toDb(highest + SILENCE);
}
