/** Draws all short sounds, loudness over time and spectrum, to see what is heard: npm run sound:sheet */
import { mkdirSync, readFileSync } from 'node:fs';
import sharp from 'sharp';
import { namesIn } from '../../namesIn';
import { SAMPLE_RATE } from '../dsp/filter';
import { frequencyOf, spectrumAt } from '../dsp/spectrum';
import { decodeMp3 } from '../make/mp3';

const folder = new URL('../../../res/sound/', import.meta.url);
const target = `${import.meta.dirname}/../../../shots/`;
/**
 * Of the 130 rows of a cell the title takes 16 and the loudness 30, which leaves 84 for the
 * spectrum.
 */
const CELL = { width: 200, height: 130, title: 16, wave: 30 };
const COLUMNS = 9;
/** Columns of the picture. */
const PER_SECOND = 96;
/** Samples that one spectrum looks at. */
const SIZE = 2048;
/** Hertz. */
const LOWEST = 80;
/**
 * Counted from 80 Hz, so the top of a cell is near 80 * 2 ** 7.5, about 14500 Hz.
 */
const OCTAVES = 7.5;
const QUIETEST_DB = -50;

type Colour = [number, number, number];
/**
 * Takes a level from 0 to 1: black at 0, a dull purple (128, 55, 90) at 0.5, yellow (255, 220, 0)
 * at 1. The blue part is a hump that is gone at both ends.
 */
const rainbow = (level: number): Colour => [255 * level, 220 * level ** 2, 90 * (1 - level) * level * 4];

/** The columns of the picture: a bar as high as the sound is loud, and below it low to high frequencies. */
function draw(samples: Float32Array, put: (x: number, y: number, colour: Colour) => void): void {
  const bottom = CELL.height - CELL.title;
  const rows = bottom - CELL.wave;
  // Four columns stay empty as a gap to the next cell. The other 196 cover 196 / 96, about 2
  // seconds; whatever sounds later is not drawn.
  for (let x = 0; x < CELL.width - 4; x++) {
    const from = Math.round((x / PER_SECOND) * SAMPLE_RATE);
    if (from >= samples.length) return;
    const moment = samples.subarray(from, from + SAMPLE_RATE / PER_SECOND);
    // A peak of 0.5 already fills the bar.
    const height = Math.min(1, 2 * Math.max(...moment.map(Math.abs)));
    for (let y = 0; y < height * CELL.wave; y++) put(x, CELL.wave - y, [120, 200, 255]);
    // The window starts half its size early, so that its middle lies on this column's moment. For
    // the first columns that start is negative.
    const powers = spectrumAt(samples, from - SIZE / 2, SIZE);
    for (let row = 0; row < rows; row++) {
      const frequency = LOWEST * 2 ** ((row / rows) * OCTAVES);
      const power = powers[Math.round(frequency / frequencyOf(1, SIZE))];
      // The tiny addend keeps the logarithm finite: a power of 0 gives -90 - 35 = -125 dB.
      const db = 10 * Math.log10(power + 1e-9) - 35;
      // 0 dB and above become level 1, -25 dB becomes 0.5, -50 dB and below become 0.
      put(x, bottom - row, rainbow(Math.min(1, Math.max(0, 1 - db / QUIETEST_DB))));
    }
  }
}

const names = namesIn(folder, '.mp3');
const width = COLUMNS * CELL.width;
const height = Math.ceil(names.length / COLUMNS) * CELL.height;
const pixels = Buffer.alloc(width * height * 3, 20);
const titles: string[] = [];
for (const [index, name] of names.entries()) {
  const left = (index % COLUMNS) * CELL.width;
  const top = Math.floor(index / COLUMNS) * CELL.height;
  const samples = await decodeMp3(readFileSync(new URL(`${name}.mp3`, folder)));
  // Rows come counted from 1, the loudness in 1 to 30 and the spectrum in 31 to 114, hence the y -
  // 1: row 114 lands on the cell's last line, 129.
  draw(samples, (x, y, colour) =>
    pixels.set(
      colour.map((value) => Math.min(255, value)),
      ((top + CELL.title + y - 1) * width + left + x) * 3,
    ),
  );
  const length = (samples.length / SAMPLE_RATE).toFixed(2);
  titles.push(`<text x="${left + 2}" y="${top + 12}">${name} ${length} s</text>`);
}
const text = `<svg width="${width}" height="${height}" fill="white" font-family="sans-serif" font-size="12">${titles.join('')}</svg>`;
mkdirSync(target, { recursive: true });
await sharp(pixels, { raw: { width, height, channels: 3 } })
  .composite([{ input: Buffer.from(text) }])
  .png()
  .toFile(`${target}sounds.png`);
console.log(`${names.length} sounds in ${target}sounds.png`);
