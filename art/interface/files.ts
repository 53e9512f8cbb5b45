import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';

/** This folder, and the game's res folder that everything made here ends up in. */
export const here = `${import.meta.dirname}/`;
export const res = `${import.meta.dirname}/../../res/`;
export const modules = `${import.meta.dirname}/../node_modules/`;

export const readText = (name: string): string => readFileSync(here + name, 'utf8');
export const readData = <T>(name: string): T => JSON.parse(readText(`data/${name}`));

export function writeRes(name: string, content: string | Uint8Array): void {
  mkdirSync(dirname(res + name), { recursive: true });
  writeFileSync(res + name, content);
}

/** JSON with one line for each entry: short to read, and a change shows as one line in a diff. */
export function writeTable(name: string, sections: Record<string, Record<string, unknown>>): void {
  const body = Object.entries(sections).map(([section, entries]) => {
    const lines = Object.entries(entries).map(
      ([key, value]) => `${JSON.stringify(key)}:${JSON.stringify(value)}`,
    );
    return `${JSON.stringify(section)}:{\n${lines.join(',\n')}\n}`;
  });
  writeRes(name, `{\n${body.join(',\n')}\n}\n`);
}
