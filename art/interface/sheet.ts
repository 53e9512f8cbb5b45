/*
 * Runs from top to bottom when loaded and writes one overview picture of the art. Each section
 * adds its heading and contents at the shared height y and then moves y down, so the sections
 * appear in the order of the calls. Pictures and words are only collected at first, because the
 * sheet's height is known once the last section is placed. Then the words become one transparent
 * drawing, laid over the pictures.
 */
import { writeFileSync } from 'node:fs';
import sharp from 'sharp';
import { loadCovers } from './covers';
import { here } from './files';
import { iconGroups, loadIcons, loadPieces } from './kit';
import { letters } from './lettering';
import { colour, type TextStyle, tokens } from './palette';
import { drawSvg, type Picture } from './picture';
import { BACKDROPS } from './places';
import { Sketch } from './sketch';

const WIDTH = 1600;
const CELL = { width: 112, height: 118, picture: 84 };
const STYLE = { width: 320, height: 62 };

/** Draws sheet.png: every piece, icon, cover, backdrop and text style under the name by which scene files use it. */
const pictures: { input: Buffer; left: number; top: number }[] = [];
const words: { text: string; size: number; x: number; y: number; style?: TextStyle }[] = [];
let y = 20;

function heading(text: string): void {
  words.push({ text, size: 26, x: 20, y: y + 28 });
  y += 44;
}

async function showPictures(all: Pick<Picture, 'key' | 'png'>[]): Promise<void> {
  // 13 columns fit into 1560. Index 14 therefore lands in the second column of the second row, at
  // left 132 and 118 below y.
  const columns = Math.floor((WIDTH - 40) / CELL.width);
  for (const [index, { key, png }] of all.entries()) {
    const left = 20 + (index % columns) * CELL.width;
    const top = y + Math.floor(index / columns) * CELL.height;
    const size = {
      width: CELL.picture,
      height: CELL.picture,
      fit: 'inside' as const,
      withoutEnlargement: true,
    };
    const { data, info } = await sharp(png).resize(size).png().toBuffer({ resolveWithObject: true });
    // Centred across the cell and standing on a common foot line. The real size is needed because
    // fitting keeps the proportions: a result of 84 by 40 moves 14 right and 44 down.
    pictures.push({
      input: data,
      left: left + Math.round((CELL.width - info.width) / 2),
      top: top + CELL.picture - info.height,
    });
    words.push({
      text: key.replace(/^.*\/|\.\w+$/g, ''),
      size: 13,
      x: left + CELL.width / 2,
      y: top + CELL.picture + 17,
    });
  }
  // A row that is only partly filled counts in full: 27 pictures take three rows. An empty list
  // adds just the gap of 16.
  y += Math.ceil(all.length / columns) * CELL.height + 16;
}

heading('piece');
await showPictures(await loadPieces());
heading('icon');
/**
 * Leaves out the action group, but an icon that another group also lists is still shown.
 */
const shown = Object.entries(iconGroups).filter(([group]) => group !== 'action');
const iconNames = new Set(shown.flatMap(([, icons]) => Object.keys(icons)));
await showPictures(
  (await loadIcons()).filter(({ key }) => iconNames.has(key.replace(/^ui\/icon\/|\.png$/g, ''))),
);
heading('song');
await showPictures(await loadCovers());
heading('backdrop');
await showPictures(
  await Promise.all(
    Object.entries(BACKDROPS).map(async ([key, [draw]]) => ({
      key,
      png: await drawSvg(draw().toString(), 0.2),
    })),
  ),
);
heading('style');
const columns = Math.floor((WIDTH - 40) / STYLE.width);
Object.entries(tokens.text).forEach(([name, style], index) => {
  const [x, top] = [20 + (index % columns) * STYLE.width, y + Math.floor(index / columns) * STYLE.height];
  // The cap of 40 keeps large styles inside their row of 62.
  words.push({ text: name, size: Math.min(style.size, 40), x: x + 12, y: top + 44, style });
});
y += Math.ceil(Object.keys(tokens.text).length / columns) * STYLE.height + 20;

const sketch = new Sketch(WIDTH, y);
for (const { text, size, x, y: foot, style } of words) {
  const shapes = await letters('text', 900, text, size);
  // Size 13 marks a picture's label, whose x is the middle of its cell; other words start at x.
  const start = size === 13 ? x - shapes.reduce((sum, { width }) => sum + width, 0) / 2 : x;
  const draw = (fill: string, more = {}) => {
    let pen = start;
    for (const { path, width } of shapes) {
      sketch.fill(path, fill, { transform: `translate(${pen.toFixed(1)} ${foot})`, ...more });
      pen += width;
    }
  };
  if (style?.stroke) {
    const stroke = colour(style.stroke);
    // The outline shrinks with the letters: a width of 8 at size 80 becomes 4 at the capped 40. It
    // is drawn before the fill, which then covers its inner half.
    const width = ((style.strokeWidth ?? 0) * size) / style.size;
    draw(stroke, { stroke, 'stroke-width': width, 'stroke-linejoin': 'round' });
  }
  draw(colour(style?.colour ?? 'ink'));
}
/**
 * From here on y must not change, since the words and the sheet have to be the same height.
 */
const labels = Buffer.from(sketch.toString());
const sheet = await sharp({ create: { width: WIDTH, height: y, channels: 3, background: '#BFDCD0' } })
  .composite([...pictures, { input: labels, left: 0, top: 0 }])
  .png({ palette: true, quality: 92, effort: 8 })
  .toBuffer();
writeFileSync(`${here}sheet.png`, sheet);
console.log(`sheet.png: ${WIDTH}x${y}, ${(sheet.length / 1000).toFixed(0)} kB`);
