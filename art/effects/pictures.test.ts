/*
 * Decodes the finished sheet to its alpha bytes and checks that no clearly visible texel touches a
 * wholly transparent one to its left, to its right, above or below.
 */
import sharp from 'sharp';
import { expect, it } from 'vitest';
import { drawSheet } from './pictures';

it('leaves no texel beside a shape without a colour: where nothing shows, Safari has black', async () => {
  // Taking out one channel leaves one byte per texel, so a byte's index is y * width + x and a
  // whole row is info.width apart.
  const { data, info } = await sharp(await drawSheet())
    .extractChannel('alpha')
    .raw()
    .toBuffer({ resolveWithObject: true });
  // Outside the first and last rows these indices simply miss the array and give undefined, which
  // is not 0. At the end of a row, a step of 1 lands on the row beside it.
  const steps = [1, -1, info.width, -info.width];
  // The threshold of 8 spares the rim that drawSheet lays round each shape with an alpha of 1:
  // that rim does border on zeros, and would otherwise be counted itself.
  const bare = data.filter((alpha, i) => alpha > 8 && steps.some((step) => data[i + step] === 0));
  expect(bare.length).toBe(0);
});
