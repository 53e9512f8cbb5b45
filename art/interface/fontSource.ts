/*
 * Gathers chosen characters from the many small files of a font package into one font. slicesOf
 * reads the files of a font and weight once and notes which characters each holds; lackingIn and
 * gatherFont both look characters up there. gatherFont cuts what it needs out of each file and
 * joins the pieces as TrueType, and gatherWebFont packs that result as WOFF2. A sign in STAND_INS
 * is looked up by the character whose picture it borrows.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { createFont, type FontEditor } from 'fonteditor-core';
import * as fontkit from 'fontkit';
// @ts-expect-error: the package brings no types
import subsetFont from 'subset-font';
import { STAND_INS } from './characters';
import { modules } from './files';

/** The fonts as their packages bring them. Each comes in about a hundred files of some characters. */
export const FONTS = {
  text: { package: 'chiron-goround-tc', licence: 'Chiron-GoRound' },
  title: { package: 'zcool-kuaile', licence: 'ZCOOL-KuaiLe' },
  plain: { package: 'noto-sans-sc', licence: 'Noto-Sans-SC' },
};
export type FontName = keyof typeof FONTS;

type Slice = { content: Buffer; characters: Set<number> };
/**
 * Keyed by font and weight, such as "text 900", and kept as long as the program runs.
 */
const slices = new Map<string, Slice[]>();

function slicesOf(font: FontName, weight: number): Slice[] {
  const key = `${font} ${weight}`;
  let known = slices.get(key);
  if (!known) {
    const folder = `${modules}@fontsource/${FONTS[font].package}/files/`;
    const files = readdirSync(folder).filter((file) => file.endsWith(`-${weight}-normal.woff2`));
    known = files.map((file) => {
      const content = readFileSync(folder + file);
      return { content, characters: new Set((fontkit.create(content) as fontkit.Font).characterSet) };
    });
    slices.set(key, known);
  }
  return known;
}

const codeOf = (character: string) => character.codePointAt(0)!;
const pictureOf = (character: string) => STAND_INS[character] ?? character;

/** The characters of a text that a font has no picture for. */
export function lackingIn(font: FontName, weight: number, text: string): string {
  // A character counts as lacking only when no file of this weight has it.
  const all = slicesOf(font, weight);
  return [...text]
    .filter((one) => !all.some(({ characters }) => characters.has(codeOf(pictureOf(one)))))
    .join('');
}

/** One font file of exactly these characters, gathered from all files that the package has. */
export async function gatherFont(font: FontName, weight: number, text: string): Promise<Buffer> {
  // The set drops repeated characters. Those that no file has are left out without an error; only
  // a text of which nothing is found, an empty one too, throws.
  const missing = new Set(text);
  let gathered: FontEditor.Font | undefined;
  for (const { content, characters } of slicesOf(font, weight)) {
    const here = [...missing].filter((one) => characters.has(codeOf(pictureOf(one))));
    if (here.length === 0) continue;
    // The first file that has a character supplies it, so no later file brings it a second time.
    for (const one of here) missing.delete(one);
    // Compound glyphs point to others by their index, which would no longer hold once the glyph
    // lists are joined, so they are made simple here.
    const part = createFont(
      await subsetFont(content, here.map(pictureOf).join(''), { targetFormat: 'truetype' }),
      {
        type: 'ttf',
        compound2simple: true,
      },
    );
    // The borrowed glyph gets the sign's code beside its own: ⭐ then shows the picture of ★.
    for (const sign of here.filter((one) => one in STAND_INS))
      part.find({ unicode: [codeOf(pictureOf(sign))] })[0].unicode.push(codeOf(sign));
    // Glyphs without a character, such as the one for missing signs, come from the first piece
    // only.
    if (gathered) gathered.get().glyf.push(...part.get().glyf.filter((glyph) => glyph.unicode?.length));
    else gathered = part;
  }
  if (!gathered) throw new Error(`${font} has none of the characters "${text}"`);
  return Buffer.from(gathered.write({ type: 'ttf' }) as ArrayBuffer);
}

export async function gatherWebFont(font: FontName, weight: number, text: string): Promise<Buffer> {
  return subsetFont(await gatherFont(font, weight, text), text, { targetFormat: 'woff2' });
}
