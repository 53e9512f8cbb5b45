import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { addLooks } from './looks';
import { PROJECT, readTables, type TableSource } from './readTables';
import { typesFile } from './typesFile';

const MERGED_FILE = join(PROJECT, 'res/cfg/mergeForm.json');
const TYPES_FILE = join(PROJECT, 'script/qzframework/cfg/tables.ts');

/** The text of `res/cfg/mergeForm.json`: every table with its types, names and rows, one row a line. */
function mergedText(tables: Record<string, TableSource>): string {
  const parts = Object.entries(tables).map(([name, { types, fields, values }]) => {
    const rows = values.map((row) => JSON.stringify(row)).join(',\n');
    return `${JSON.stringify(name)}:{"types":${JSON.stringify(types)},"fields":${JSON.stringify(fields)},"values":[\n${rows}]}`;
  });
  return `{${parts.join(',\n')}}\n`;
}

/**
 * Builds what the game and the compiler read from `res/cfg/tables/*.csv`: the merged tables, which are never
 * committed, and the types of their rows, which are. New models get a first look. Files that would not change
 * stay untouched.
 */
export function buildTables(): { tables: number; rows: number; changed: string[] } {
  const tables = readTables();
  const changed = addLooks(tables);
  for (const [path, text] of [
    [MERGED_FILE, mergedText(tables)],
    [TYPES_FILE, typesFile(tables)],
  ] as const) {
    if (existsSync(path) && readFileSync(path, 'utf8') === text) continue;
    writeFileSync(path, text);
    changed.push(path);
  }
  const all = Object.values(tables);
  return { tables: all.length, rows: all.reduce((sum, table) => sum + table.values.length, 0), changed };
}
