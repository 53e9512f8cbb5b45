import * as fontkit from 'fontkit';
import { type FontName, gatherFont } from './fontSource';

/** Letters as shapes, for the few pictures that hold a word. */
export type Letter = { path: string; width: number };

const fonts = new Map<string, Promise<fontkit.Font>>();

/** The shapes of a text, one a letter, with the pen's start at (0, 0) and y downwards. */
export async function letters(font: FontName, weight: number, text: string, size: number): Promise<Letter[]> {
  const key = `${font} ${weight} ${text}`;
  const opened =
    fonts.get(key) ?? gatherFont(font, weight, text).then((file) => fontkit.create(file) as fontkit.Font);
  fonts.set(key, opened);
  const outlines = await opened;
  const scale = size / outlines.unitsPerEm;
  const run = outlines.layout(text);
  return run.glyphs.map((glyph, index) => ({
    path: glyph.path.transform(scale, 0, 0, -scale, 0, 0).toSVG(),
    width: run.positions[index].xAdvance * scale,
  }));
}
