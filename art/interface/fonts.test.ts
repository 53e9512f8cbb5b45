/*
 * Reads the font files that fonts.ts has written, and fails with a list of the needed characters
 * for which a font has no glyph.
 */
import { readFileSync } from 'node:fs';
import * as fontkit from 'fontkit';
import { expect, test } from 'vitest';
import { firstCharacters } from './characters';
import { res } from './files';

test.each([700, 900])('the first font of weight %i draws all texts of the first screens', (weight) => {
  const font = fontkit.create(readFileSync(`${res}font/first${weight}.woff2`)) as fontkit.Font;
  const drawn = new Set(font.characterSet);
  expect([...firstCharacters()].filter((character) => !drawn.has(character.codePointAt(0)!))).toEqual([]);
});
