import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { CfgParser } from '../../script/qzframework/cfg/cfgParser';
import { TASKS } from '../../script/qzframework/cfg/tasks';
import { parseCsv } from './csv';

export const PROJECT = resolve(import.meta.dirname, '../..');
const TABLES_FOLDER = join(PROJECT, 'res/cfg/tables');

/** One table as it stands in `res/cfg/mergeForm.json`, and the words on its columns. */
export interface TableSource {
  types: string[];
  fields: string[];
  notes: string[];
  values: string[][];
}

const RULES = new Map<string, string>(TASKS);
const FIRST_ROW = 4;
const WANTED: Record<string, string> = {
  I: 'a number',
  F: 'a number',
  B: 'TRUE, FALSE or nothing',
  A: 'a list such as "[1,2]"',
  O: 'an object such as "{""a"":1}"',
};

/** The game reads what it can of a cell and goes on; whoever writes one wants to hear of it. */
function isReadable(cell: string, type: string): boolean {
  if (cell === '') return true;
  if (type === 'I' || type === 'F') return cell.trim() !== '' && !Number.isNaN(Number(cell));
  if (type === 'B') return /^(true|false)$/i.test(cell);
  return CfgParser.PARSE_FUNCTIONS[type]?.(cell) !== undefined;
}

/** What is wrong with the cells, each with its place. */
function faultsOf(name: string, { types, fields, values }: TableSource): string[] {
  const faults: string[] = [];
  const rule = RULES.get(name) ?? '';
  const keys = new Map<string, number>();
  for (const [index, row] of values.entries()) {
    const at = `${name}.csv, row ${index + FIRST_ROW}`;
    for (const [column, cell] of row.entries()) {
      const type = types[column];
      if (!isReadable(cell, type))
        faults.push(
          `${at}, column ${fields[column]}: "${cell}" is not ${WANTED[type] ?? `of a type "${type}"`}`,
        );
    }
    if (!rule.endsWith('m')) continue;
    const key = row.slice(0, rule.length).join(', ');
    if (keys.has(key)) faults.push(`${at}: the key ${key} stands in row ${keys.get(key)} already`);
    else keys.set(key, index + FIRST_ROW);
  }
  return faults;
}

/** A table's text: a line of type letters, one of column names, one of words on each column, then the rows. */
export function parseTable(name: string, text: string): TableSource {
  const [types, fields, notes, ...values] = parseCsv(text);
  if (!types || !fields || !notes) throw new Error(`${name}.csv: types, names and words must stand first`);
  for (const [index, row] of [fields, notes, ...values].entries()) {
    if (row.length !== types.length) {
      throw new Error(`${name}.csv: row ${index + 2} has ${row.length} cells in place of ${types.length}`);
    }
  }
  const table = { types, fields, notes, values };
  const faults = faultsOf(name, table);
  if (faults.length > 0) throw new Error(faults.join('\n'));
  return table;
}

/** All tables by name, with the rows that the artists' lists add. */
export function readTables(): Record<string, TableSource> {
  const tables: Record<string, TableSource> = {};
  for (const file of readdirSync(TABLES_FOLDER).sort()) {
    if (!file.endsWith('.csv')) continue;
    const name = file.slice(0, -'.csv'.length);
    tables[name] = parseTable(name, readFileSync(join(TABLES_FOLDER, file), 'utf8'));
  }
  addListed(tables, 'model_db', 'art/heroine/models.csv', 'modelId', modelRow);
  addListed(tables, 'animation_db', 'art/clips/clips.csv', 'id', clipRow);
  return tables;
}

type ListRow = Record<string, string>;

/** Adds to a table the rows of a list that the programs in art/ write, so that no id is typed twice. */
function addListed(
  tables: Record<string, TableSource>,
  name: string,
  list: string,
  idColumn: string,
  makeRow: (row: ListRow) => ListRow,
) {
  const path = join(PROJECT, list);
  const table = tables[name];
  if (!table || !existsSync(path)) return;
  const [fields, ...rows] = parseCsv(readFileSync(path, 'utf8'));
  const own = new Set(table.values.map((row) => row[0]));
  for (const cells of rows) {
    const listed = Object.fromEntries(fields.map((field, index) => [field, cells[index] ?? '']));
    if (own.has(listed[idColumn])) continue;
    const row = makeRow(listed);
    table.values.push(table.fields.map((field) => row[field] ?? ''));
  }
}

/** A model's file is named in parts, and by the ending under which the game asks for models. */
function modelRow({ modelId, file }: ListRow): ListRow {
  const slash = file.lastIndexOf('/') + 1;
  return {
    id: modelId,
    modelPath: file.slice(0, slash),
    modelName: file.slice(slash).replace(/\.glb$/, ''),
  };
}

function clipRow(listed: ListRow): ListRow {
  const flags = ['bFace', 'bIdle', 'bDance', 'bPose'].map((flag) => [
    flag,
    listed[flag] === 'T' ? 'TRUE' : '',
  ]);
  return { id: listed.id, path: listed.path.replace(/\.json$/, '.lani'), ...Object.fromEntries(flags) };
}
