import { mgrCfg } from '../../script/qzframework/cfg/mgrCfg';
import { type Finding, fault, missing } from './finding';
import { fileExists, filesBelow, pictureExists, readText } from './resources';
import type { SceneContent } from './scenes';

const FOLDERS = ['engine', 'script', 'game', 'tools', 'sdk'];

export interface Source {
  path: string;
  text: string;
}

/** All code of the game but its tests, with comments taken out. */
export function readSources(): Source[] {
  return FOLDERS.flatMap((folder) => filesBelow(folder, '.ts'))
    .filter((path) => !path.endsWith('.test.ts'))
    .map((path) => ({ path, text: readText(path).replace(/\/\*[\s\S]*?\*\/|^\s*\/\/.*$/gm, '') }));
}

/** The text from a bracket to the one that closes it. */
function bracketed(text: string, from: number): string {
  let depth = 0;
  for (let at = from; at < text.length; at++) {
    if (text[at] === '[') depth++;
    if (text[at] === ']' && --depth === 0) return text.slice(from, at + 1);
  }
  return '[]';
}

/** Every node that a view binds by name must stand in its scene file, once. */
export function checkViews(scenes: Map<string, SceneContent>, code: Source[]): Finding[] {
  const found: Finding[] = [];
  for (const { path, text } of code) {
    for (const view of text.split(/^(?=(?:export )?(?:abstract )?class )/m)) {
      const source = /\bsourceName\b[^=;\n]*=\s*['"]([^'"]+)['"]/.exec(view)?.[1];
      if (!source) continue;
      const name = /class (\w+)/.exec(view)?.[1] ?? path;
      const scene = scenes.get(`res/${source}.json`);
      if (!scene) {
        found.push(missing(`res/${source}.json`, name));
        continue;
      }
      const list = /\bexportNodeNames\b[^=;\n]*=\s*(?=\[)/.exec(view);
      if (!list) continue;
      let names: string[];
      try {
        names = new Function(`return ${bracketed(view, list.index + list[0].length)}`)();
      } catch {
        found.push(fault(`${name}: exportNodeNames can't be read without running the game`));
        continue;
      }
      for (const node of names) {
        const count = scene.names.filter((other) => other === node).length;
        if (count === 0) found.push(missing(`${source} ${node}`, name));
        if (count > 1) found.push(fault(`${name}: res/${source}.json has ${count} nodes "${node}"`));
      }
    }
  }
  return found;
}

/** Files and rows that code names in plain words. */
export function checkCode(code: Source[]): Finding[] {
  const found: Finding[] = [];
  for (const { path, text } of code) {
    for (const [, name] of text.matchAll(/['"`](res\/[^'"`$\s]+\.\w+)['"`]/g)) {
      const exists = /\.(png|jpg|webp)$/.test(name!) ? pictureExists(name!) : fileExists(name!);
      if (!exists) found.push(missing(name!, path));
    }
    for (const [, name] of text.matchAll(/\bloadFont\(\s*['"](\w+)['"]/g)) {
      if (!fileExists(`res/font/${name}.fnt`)) found.push(missing(`res/font/${name}.fnt`, path));
    }
    for (const [, sounds] of text.matchAll(/\bmgrSound\.play\(([^)]*)\)/g)) {
      for (const [id] of sounds!.matchAll(/\b\d+\b/g)) {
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
      text: words!,
    })),
  );
