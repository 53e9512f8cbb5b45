import sharp from 'sharp';
import { chance } from './chance';
import { writeRes } from './files';

const SIZE = 128;

/**
 * Soft clouds of grey that repeat without a seam. Things that burn away do so along them,
 * the darkest spots first, so all greys from black to white must occur about equally often.
 */
export async function buildNoise(key: string) {
  const next = chance(3);
  const heights = new Float32Array(SIZE * SIZE);
  for (let cells = 4, weight = 1; cells <= 32; cells *= 2, weight /= 2) {
    const corners = Array.from({ length: cells * cells }, next);
    const corner = (x: number, y: number) => corners[(y % cells) * cells + (x % cells)];
    for (let y = 0; y < SIZE; y++) {
      for (let x = 0; x < SIZE; x++) {
        const [u, v] = [(x * cells) / SIZE, (y * cells) / SIZE];
        const [left, top] = [Math.floor(u), Math.floor(v)];
        const [s, t] = [ease(u - left), ease(v - top)];
        const above = mix(corner(left, top), corner(left + 1, top), s);
        const below = mix(corner(left, top + 1), corner(left + 1, top + 1), s);
        heights[y * SIZE + x] += weight * mix(above, below, t);
      }
    }
  }
  const order = [...heights.keys()].sort((a, b) => heights[a] - heights[b]);
  const greys = new Uint8Array(SIZE * SIZE);
  order.forEach((pixel, rank) => {
    greys[pixel] = (rank * 256) / greys.length;
  });
  writeRes(
    key,
    await sharp(greys, { raw: { width: SIZE, height: SIZE, channels: 1 } })
      .png({ compressionLevel: 9 })
      .toBuffer(),
  );
  return { [key]: { file: `res/${key}`, width: SIZE, height: SIZE, tile: 'xy' } };
}

const mix = (a: number, b: number, t: number) => a + (b - a) * t;
const ease = (t: number) => t * t * (3 - 2 * t);
