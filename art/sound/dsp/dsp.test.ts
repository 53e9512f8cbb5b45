/*
 * Checks the sound helpers with signals whose results can be worked out by hand. Its tones come
 * from sine, which starts at full scale and is brought to the wanted level by amplify, so levels
 * here are those of the peak and not of the mean power.
 */
import { expect, it } from 'vitest';
import { limit } from './dynamics';
import { applyFilter, makeFilter, SAMPLE_RATE } from './filter';
import { amplify, loudness, peak } from './level';
import { share } from './spectrum';

const sine = (frequency: number, db: number, length = 2): Float32Array =>
  amplify(
    Float32Array.from({ length: length * SAMPLE_RATE }, (_, i) =>
      Math.sin((2 * Math.PI * frequency * i) / SAMPLE_RATE),
    ),
    db,
  );

it('measures the loudness that the standard gives for its test tone', () => {
  expect(loudness(sine(997, -23))).toBeCloseTo(-23, 1);
  // Two seconds of tone, then two of silence. Blocks across the edge still count a little, hence
  // the wider tolerance.
  const halfSilent = new Float32Array(4 * SAMPLE_RATE);
  halfSilent.set(sine(997, -23));
  expect(loudness(halfSilent)).toBeCloseTo(-23, 0);
});

it('limits peaks and leaves the rest alone', () => {
  const samples = sine(500, -12);
  for (let i = 40000; i < 40100; i++) samples[i] *= 6;
  const early = samples[20000];
  const lost = limit(samples, -6);
  expect(peak(samples)).toBeLessThan(-5.9);
  expect(lost).toBeGreaterThan(3);
  expect(samples[20000]).toBe(early);
});

it('filters away what it should', () => {
  const level = (kind: 'low' | 'high' | 'band', frequency: number) =>
    peak(applyFilter(sine(frequency, 0), makeFilter(kind, 1000)).subarray(SAMPLE_RATE));
  expect(level('low', 100)).toBeCloseTo(0, 1);
  expect(level('low', 10000)).toBeLessThan(-38);
  expect(level('high', 100)).toBeLessThan(-38);
  expect(level('band', 1000)).toBeCloseTo(0, 1);
});

it('tells in which band sound lies', () => {
  const high = sine(3000, -20);
  // Powers of 0.1 and 0.01: the high tone has 0.01 / 0.11 of the whole, which is -10.4 dB.
  const mixed = sine(200, -10).map((value, i) => value + high[i]);
  expect(share(mixed, 2000, 4000)).toBeCloseTo(-10.4, 0);
});
