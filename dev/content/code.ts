/*
 * Finds by regular expression what the game's sources name in string literals and calls, and
 * reports what neither the resources nor the sound table hold. The sources are read once and
 * handed to each check with their comments removed, so a name that stands only in a comment isn't
 * counted.
 */
import { mgrCfg } from '../../script/qzframework/cfg/mgrCfg';
import { type Finding, missing } from './finding';
import { fileExists, filesBelow, pictureExists, readText } from './resources';

const FOLDERS = ['engine', 'script', 'game', 'tools', 'sdk'];

export interface Source {
  path: string;
  text: string;
}

/** All code of the game but its tests, with comments taken out. */
export function readSources(): Source[] {
  // Line comments go only where they begin a line, which spares a "//" inside a string such as a
  // web address.
  return FOLDERS.flatMap((folder) => filesBelow(folder, '.ts'))
    .filter((path) => !path.endsWith('.test.ts'))
    .map((path) => ({ path, text: readText(path).replace(/\/\*[\s\S]*?\*\/|^\s*\/\/.*$/gm, '') }));
}

/** Files and rows that code names in plain words. */
export function checkCode(code: Source[]): Finding[] {
  const found: Finding[] = [];
  for (const { path, text } of code) {
    // Names with a "$" don't match, since a path put together at run time can't be looked up.
    for (const [, name] of text.matchAll(/['"`](res\/[^'"`$\s]+\.\w+)['"`]/g)) {
      const exists = /\.(png|jpg|webp)$/.test(name) ? pictureExists(name) : fileExists(name);
      if (!exists) found.push(missing(name, path));
    }
    for (const [, name] of text.matchAll(/\bloadFont\(\s*['"](\w+)['"]/g)) {
      if (!fileExists(`res/font/${name}.fnt`)) found.push(missing(`res/font/${name}.fnt`, path));
    }
    for (const [, sounds] of text.matchAll(/\bmgrSound\.play\(([^)]*)\)/g)) {
      // Each whole number among the arguments counts as an id, so `play(on ? 12 : 13)` has both 12
      // and 13 looked up.
      for (const [id] of sounds.matchAll(/\b\d+\b/g)) {
        if (!mgrCfg.get_from_sound_db(id)) found.push(missing(`sound_db ${id}`, path));
      }
    }
  }
  return found;
}

/** The Chinese texts that code itself brings. */
export const codeTexts = (code: Source[]): Source[] =>
  code.flatMap(({ path, text }) =>
    [...text.matchAll(/(['"`])((?:(?!\1).)*[\u3400-\u9fff](?:(?!\1).)*)\1/g)].map(([, , words]) => ({
      path,
      text: words,
    })),
  );
