/** Draws the noise along which beaten monsters burn away: clouds that repeat without a seam, every grey as frequent as any other. */
import sharp from 'sharp';

const SIZE = 128;
const OCTAVES = [4, 8, 16, 32];

let seed = 7;
function random(): number {
  seed = (seed * 1103515245 + 12345) % 2 ** 31;
  return seed / 2 ** 31;
}

const smooth = (t: number) => t * t * (3 - 2 * t);

/** Random values on a grid that closes on itself, with soft steps between them. */
function clouds(cells: number): (x: number, y: number) => number {
  const grid = Array.from({ length: cells * cells }, random);
  const at = (x: number, y: number) => grid[(y % cells) * cells + (x % cells)];
  return (x, y) => {
    const [gx, gy] = [(x / SIZE) * cells, (y / SIZE) * cells];
    const [ix, iy] = [Math.floor(gx), Math.floor(gy)];
    const [kx, ky] = [smooth(gx - ix), smooth(gy - iy)];
    const top = at(ix, iy) * (1 - kx) + at(ix + 1, iy) * kx;
    const bottom = at(ix, iy + 1) * (1 - kx) + at(ix + 1, iy + 1) * kx;
    return top * (1 - ky) + bottom * ky;
  };
}

const layers = OCTAVES.map(clouds);
const heights = Array.from({ length: SIZE * SIZE }, (_, i) =>
  layers.reduce((sum, layer, octave) => sum + layer(i % SIZE, Math.floor(i / SIZE)) / 2 ** octave, 0),
);
const order = heights.map((_, i) => i).sort((a, b) => heights[a] - heights[b]);
const greys = new Uint8Array(SIZE * SIZE);
for (const [rank, i] of order.entries()) greys[i] = Math.floor((rank / order.length) * 256);

await sharp(greys, { raw: { width: SIZE, height: SIZE, channels: 1 } })
  .png({ compressionLevel: 9 })
  .toFile('../res/ui/common/norise.png');
