import { readFileSync } from 'node:fs';
import { firstCharacters, gameCharacters, LATIN, PUNCTUATION, STAND_INS, unique } from './characters';
import { modules, writeRes } from './files';
import { FONTS, type FontName, gatherWebFont, lackingIn } from './fontSource';

type Cut = { name: string; file: string; font: FontName; weight: number; characters: string };

/**
 * Cuts the fonts down to the characters that the game needs, in the order in which it needs them.
 * A text asks for the families one after another (tokens.json), so each file may lack what another has:
 * TwPunct (punctuation that sits low left, as on the mainland, and signs that the text font lacks),
 * TwText (all texts of the game) and TwFirst (the same font, for what is seen first).
 * Rare characters in a name that a player typed come from the phone's own font.
 */
const game = gameCharacters();
const first = firstCharacters();
const punctuation = PUNCTUATION + Object.keys(STAND_INS).join('') + lackingIn('text', 900, game);

const lists: Record<string, Cut[]> = {
  first: [
    { name: 'TwPunct', file: 'punct700', font: 'plain', weight: 700, characters: punctuation },
    { name: 'TwPunct', file: 'punct900', font: 'plain', weight: 900, characters: punctuation },
    { name: 'TwFirst', file: 'first700', font: 'text', weight: 700, characters: first + LATIN },
    { name: 'TwFirst', file: 'first900', font: 'text', weight: 900, characters: first + LATIN },
  ],
  game: [
    { name: 'TwText', file: 'text700', font: 'text', weight: 700, characters: game + LATIN },
    { name: 'TwText', file: 'text900', font: 'text', weight: 900, characters: game + LATIN },
    { name: 'TwTitle', file: 'title', font: 'title', weight: 400, characters: game },
  ],
};

const written: string[] = [];
for (const [list, cuts] of Object.entries(lists)) {
  const lines: string[] = [];
  for (const { name, file, font, weight, characters } of cuts) {
    const content = await gatherWebFont(font, weight, unique(characters));
    writeRes(`font/${file}.woff2`, content);
    lines.push(JSON.stringify({ name, file: `res/font/${file}.woff2`, weight: weight }));
    const lacking = lackingIn(font, weight, characters);
    console.log(
      `${list}: ${file}, ${(content.length / 1000).toFixed(0)} kB`,
      lacking && `without ${lacking}`,
    );
  }
  written.push(`"${list}":[\n${lines.join(',\n')}\n]`);
}
writeRes('font/fonts.json', `{\n${written.join(',\n')}\n}\n`);
for (const font of Object.values(FONTS)) {
  writeRes(`font/LICENSE-${font.licence}.txt`, readFileSync(`${modules}@fontsource/${font.package}/LICENSE`));
}
