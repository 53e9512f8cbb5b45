import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { fontCharacters } from '../../dev/content/fontCharacters';
import { firstCharacters } from './characters';
import { res } from './files';

test.each([700, 900])('the first font of weight %i draws all texts of the first screens', (weight) => {
  const drawn = new Set(fontCharacters(readFileSync(`${res}font/first${weight}.woff2`)));
  expect([...firstCharacters()].filter((character) => !drawn.has(character.codePointAt(0)!))).toEqual([]);
});
