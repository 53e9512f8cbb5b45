/*
 * Finds the heroine's suit pictures and draws the suits' names, both from the suit table that is
 * read once when the module loads. findSuits only measures existing files, while loadSuitNames
 * paints letter outlines in two passes and returns PNG pictures. Both take their ids from the same
 * rows, so the keys of pictures and names match.
 */
import { readFileSync } from 'node:fs';
import sharp from 'sharp';
import { parseCsv } from '../../dev/tables/csv';
import { res } from './files';
import { letters } from './lettering';
import { drawSvg, PIXELS_PER_UNIT, type Picture } from './picture';
import type { OwnFile } from './places';
import { Sketch } from './sketch';

const ATLAS = 'suits';
const SIZE = 46;
const HEIGHT = 68;
const EDGE = 10;

/**
 * The second row holds the column names; the first and third are skipped, and suits start at the
 * fourth.
 */
const [, heads, , ...rows] = parseCsv(readFileSync(`${res}cfg/tables/suit_db.csv`, 'utf8'));
const suits = rows.map((row) => ({ id: row[heads.indexOf('id')], name: row[heads.indexOf('name')] }));

/** Each suit worn by the heroine, in a file of its own: `npm run heroine:pictures` draws them. */
export async function findSuits(): Promise<Record<string, OwnFile>> {
  const files: Record<string, OwnFile> = {};
  for (const { id } of suits) {
    const file = `ui/suit/${id}.webp`;
    const { width, height } = await sharp(`${res}${file}`).metadata();
    // The entry is keyed as .png although the file it points to is a .webp.
    files[`ui/suit/${id}.png`] = {
      file: `res/${file}`,
      width: width / PIXELS_PER_UNIT,
      height: height / PIXELS_PER_UNIT,
    };
  }
  return files;
}

/** The name of each suit in festive letters. */
export function loadSuitNames(): Promise<Picture[]> {
  return Promise.all(
    suits.map(async ({ id, name }) => {
      const text = await letters('title', 400, name, SIZE);
      // Letters 30 and 25.5 wide give 20 + 55.5 = 75.5, rounded up to 76 so that the right margin
      // keeps its full width.
      const width = Math.ceil(text.reduce((sum, letter) => sum + letter.width, 2 * EDGE));
      const sketch = new Sketch(width, HEIGHT);
      const each = (draw: (path: string, place: { transform: string }) => void) => {
        let pen = EDGE;
        for (const letter of text) {
          draw(letter.path, { transform: `translate(${pen} ${HEIGHT - 18})` });
          pen += letter.width;
        }
      };
      const rim = { stroke: '#fff', 'stroke-width': 14, 'stroke-linejoin': 'round' };
      each((path, place) => sketch.fill(path, '#fff', { ...place, ...rim }));
      const fill = sketch.fadeBetween(-SIZE * 0.8, 4, ['{rose.lip}', '{rose.stroke}']);
      each((path, place) => sketch.fill(path, fill, place));
      return {
        key: `ui/suit/${id}_name.png`,
        atlas: ATLAS,
        width,
        height: HEIGHT,
        png: await drawSvg(sketch.toString()),
      };
    }),
  );
}
