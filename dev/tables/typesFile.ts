import type { TableSource } from './readTables';

const PLAIN_TYPES: Record<string, string> = {
  I: 'number',
  F: 'number',
  S: 'string',
  N: 'string',
  B: 'boolean',
};

/** The type of a column: lists and objects say theirs in braces before the column's words. */
export function columnType(letter: string, note: string): string {
  const said = /^\{(.+)\}(?: |$)/.exec(note)?.[1];
  return PLAIN_TYPES[letter] ?? said ?? (letter === 'A' ? 'unknown[]' : 'Record<string, unknown>');
}

/** The rows of all tables as types: what makes a misspelt column a compile error. */
export function typesFile(tables: Record<string, TableSource>): string {
  const lines = [
    '// Made by `npm run tables` from the first lines of res/cfg/tables/*.csv: edit those, not this file.',
    '',
    '/** The rows of each design table. */',
    'export interface TableRows {',
  ];
  for (const [name, { types, fields, notes }] of Object.entries(tables)) {
    lines.push(`  ${name}: {`);
    for (const [index, field] of fields.entries()) {
      const words = notes[index].replace(/^\{.+\}(?: |$)/, '');
      if (words) lines.push(`    /** ${words} */`);
      lines.push(`    ${field}: ${columnType(types[index], notes[index])};`);
    }
    lines.push('  };');
  }
  lines.push('}', '');
  return lines.join('\n');
}
