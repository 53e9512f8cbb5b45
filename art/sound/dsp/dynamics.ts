import { SAMPLE_RATE } from './filter';
import { fromDb, loudness, loudnessOverTime, seconds, toDb } from './level';

/** The smallest value among each one and the `size` that follow it. */
function smallestAhead(values: Float32Array, size: number): Float32Array {
  const result = new Float32Array(values.length);
  // Places that may still be the smallest, their values rising.
  const places = new Int32Array(values.length);
  let first = 0;
  let end = 0;
  for (let i = values.length - 1; i >= 0; i--) {
    while (end > first && values[places[end - 1]] >= values[i]) end--;
    places[end++] = i;
    if (places[first] > i + size) first++;
    result[i] = values[places[first]];
  }
  return result;
}

/**
 * Keeps all samples below a ceiling in dB: the volume goes down ahead of a peak and comes back slowly.
 * Returns the dB that the highest peak lost.
 */
export function limit(samples: Float32Array, ceiling: number, ahead = 0.004, release = 0.12): number {
  const highest = fromDb(ceiling);
  const allowed = samples.map((value) => Math.min(1, highest / Math.max(Math.abs(value), highest)));
  const window = seconds(ahead);
  const wanted = smallestAhead(allowed, window);
  const recovery = 1 - Math.exp(-1 / (release * SAMPLE_RATE));
  const gains = new Float32Array(samples.length);
  let gain = 1;
  let least = 1;
  // The mean over the window turns each step down into a slope that ends at its peak.
  let sum = window;
  for (let i = 0; i < samples.length; i++) {
    gain = Math.min(wanted[i], gain + (1 - gain) * recovery);
    gains[i] = gain;
    sum += gain - (i >= window ? gains[i - window] : 1);
    const factor = sum / window;
    least = Math.min(least, factor);
    samples[i] *= factor;
  }
  return -toDb(least);
}

const RIDE = { window: 3, hop: 0.1, share: 0.45, raise: 4, lower: 2 };

/** A hand on the fader: brings quiet and loud sections nearer to each other. */
export function evenOut(samples: Float32Array): void {
  const mean = loudness(samples);
  const gains = loudnessOverTime(samples, RIDE.window, RIDE.hop).map((level) =>
    Math.max(-RIDE.lower, Math.min(RIDE.raise, (mean - level) * RIDE.share)),
  );
  const hop = seconds(RIDE.hop);
  const offset = seconds(RIDE.window / 2);
  for (let i = 0; i < samples.length; i++) {
    const place = Math.min(gains.length - 1, Math.max(0, (i - offset) / hop));
    const before = gains[Math.floor(place)];
    const after = gains[Math.ceil(place)];
    samples[i] *= fromDb(before + (after - before) * (place % 1));
  }
}
