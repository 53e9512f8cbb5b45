import { SAMPLE_RATE } from './filter';

/** Octaves from 31 Hz to 16 kHz, by their lower ends. */
const OCTAVES = [22, 44, 88, 177, 354, 707, 1414, 2828, 5657, 11314, 20000];

/** Fast Fourier transform in place; the length is a power of two. */
function transform(real: Float64Array, imaginary: Float64Array): void {
  const size = real.length;
  for (let i = 1, j = 0; i < size; i++) {
    let bit = size >> 1;
    for (; j & bit; bit >>= 1) j ^= bit;
    j ^= bit;
    if (i >= j) continue;
    [real[i], real[j]] = [real[j], real[i]];
    [imaginary[i], imaginary[j]] = [imaginary[j], imaginary[i]];
  }
  for (let half = 1; half < size; half *= 2) {
    for (let k = 0; k < half; k++) {
      const cos = Math.cos((Math.PI * k) / half);
      const sin = -Math.sin((Math.PI * k) / half);
      for (let a = k; a < size; a += 2 * half) {
        const b = a + half;
        const re = real[b] * cos - imaginary[b] * sin;
        const im = real[b] * sin + imaginary[b] * cos;
        real[b] = real[a] - re;
        imaginary[b] = imaginary[a] - im;
        real[a] += re;
        imaginary[a] += im;
      }
    }
  }
}

/** Power per frequency around a place; the second half of the frequencies only mirrors the first. */
export function spectrumAt(samples: Float32Array, from: number, size: number): Float64Array {
  const real = new Float64Array(size);
  for (let i = 0; i < size; i++) {
    real[i] = (samples[from + i] ?? 0) * (0.5 - 0.5 * Math.cos((2 * Math.PI * i) / size));
  }
  const imaginary = new Float64Array(size);
  transform(real, imaginary);
  return real.subarray(0, size / 2).map((value, i) => value ** 2 + imaginary[i] ** 2);
}

export const frequencyOf = (index: number, size: number): number => (index * SAMPLE_RATE) / size;

const SIZE = 4096;

/** Power in each band between the frequencies. */
function bandPowers(samples: Float32Array, edges = OCTAVES): number[] {
  const powers = edges.slice(1).map(() => 0);
  for (let from = 0; from === 0 || from + SIZE <= samples.length; from += SIZE / 2) {
    spectrumAt(samples, from, SIZE).forEach((power, index) => {
      const frequency = frequencyOf(index, SIZE);
      const band = edges.findIndex((edge) => frequency < edge) - 1;
      if (band >= 0) powers[band] += power;
    });
  }
  return powers;
}

/** The part of all sound that lies between two frequencies, in dB. */
export function share(samples: Float32Array, from: number, to: number): number {
  const [below, within, above] = bandPowers(samples, [0, from, to, SAMPLE_RATE]);
  return 10 * Math.log10(within / (below + within + above));
}
