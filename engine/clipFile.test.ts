import { expect, test } from 'vitest';
import { type Clip, decodeClip, encodeClip, sampleTimes } from './clipFile';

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
  read.rotations['Bip001 Head']!.forEach((value, i) => {
    expect(value).toBeCloseTo(wave.rotations['Bip001 Head']![i]!, 4);
  });
  read.morphs.blink!.forEach((weight, i) => {
    expect(weight).toBeCloseTo(wave.morphs.blink![i]!, 2);
  });
});

test('a node keeps both its tracks, and weights outside 0 to 1 do not wrap round', () => {
  const file = encodeClip({
    ...wave,
    rotations: { Bip001: Float32Array.of(0, 0, 0, 1) },
    morphs: { smile: Float32Array.of(1.2, -0.1) },
  });
  const read = decodeClip(file);
  expect(read.rotations.Bip001).toHaveLength(4);
  expect(read.positions.Bip001).toHaveLength(3);
  expect([...read.morphs.smile!]).toEqual([1, 0]);
});

test('samples spread evenly from the start to the end', () => {
  expect([...sampleTimes(5, 2)]).toEqual([0, 0.5, 1, 1.5, 2]);
  expect([...sampleTimes(1, 2)]).toEqual([0]);
});
