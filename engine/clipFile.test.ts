/*
 * Sends small clips through encoding and decoding and checks what comes back: values within
 * rounding, both tracks of a node, and sparse tracks filled in. The other encoded clips are `wave`
 * with some fields replaced, while the loop case calls `smoothed` directly.
 */
import { expect, test } from 'vitest';
import { type Clip, decodeClip, encodeClip, smoothed } from './clipFile';

const half = Math.SQRT1_2;
const wave: Clip = {
  seconds: 2,
  fps: 1,
  loop: true,
  rotations: { 'Bip001 Head': Float32Array.of(0, 0, 0, 1, half, 0, 0, -half, 0, 1, 0, 0) },
  positions: { Bip001: Float32Array.of(0.125, 0.84, -0.5) },
  morphs: { blink: Float32Array.of(0, 1, 0.2) },
};

test('a clip survives the way through its JSON text', () => {
  const read = decodeClip(JSON.parse(JSON.stringify(encodeClip(wave))));
  expect(read).toMatchObject({ seconds: 2, fps: 1, loop: true });
  expect(read.positions.Bip001).toEqual(wave.positions.Bip001);
  read.rotations['Bip001 Head'].forEach((value, i) => {
    expect(value).toBeCloseTo(wave.rotations['Bip001 Head'][i], 4);
  });
  read.morphs.blink.forEach((weight, i) => {
    expect(weight).toBeCloseTo(wave.morphs.blink[i], 2);
  });
});

test('a node keeps both its tracks, and weights outside 0 to 1 do not wrap round', () => {
  const file = encodeClip({
    ...wave,
    rotations: { Bip001: Float32Array.of(0, 0, 0, 1) },
    morphs: { smile: Float32Array.of(1.2, 0.6, -0.1) },
  });
  const read = decodeClip(file);
  expect(read.rotations.Bip001).toHaveLength(4);
  expect(read.positions.Bip001).toHaveLength(3);
  // Unclamped, 1.2 would round to 306 and wrap to 50 in a byte.
  expect([...read.morphs.smile]).toEqual([1, expect.closeTo(0.6), 0]);
});

test('a sparse track is filled in to the rate of the clip, smoothly and through its samples', () => {
  const jump: Clip = {
    ...wave,
    fps: 4,
    loop: false,
    positions: { Bip001: Float32Array.of(0, 0, 0, 0, 1, 0, 0, 0, 0) },
  };
  const heights = decodeClip(encodeClip(jump)).positions.Bip001.filter((_, i) => i % 3 === 1);
  // 2 seconds at 4 fps make 2 * 4 + 1 = 9 samples, so the three stored ones land at indices 0, 4
  // and 8.
  expect(heights).toHaveLength(9);
  expect([heights[0], heights[4], heights[8]]).toEqual([0, 1, 0]);
  // A straight line would give exactly 0.5 here; the curve gives 0.5625.
  expect(heights[2]).toBeGreaterThan(0.5);
});

test('a loop that is filled in runs over its end without a corner', () => {
  // Nine samples span one whole period, so the last equals the first, as the wrap at the ends
  // expects.
  const sway = Float32Array.from({ length: 9 }, (_, i) => Math.sin((i * Math.PI) / 4));
  const values = smoothed(sway, 1, 33, true);
  expect(values[1] - values[0]).toBeCloseTo(values[32] - values[31], 3);
});
