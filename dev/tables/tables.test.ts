/*
 * Checks the reading of sheets, the refusal of faulty ones and the types made from their headings.
 * All but the last test work on short texts written in place; the last reads the project's own
 * sheets and its committed types file from disk.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { parseCsv } from './csv';
import { PROJECT, parseTable, readTables } from './readTables';
import { columnType, typesFile } from './typesFile';

test('cells may hold commas, quotes and lines, and a row may end empty', () => {
  const text = '\ufeffa,"b, ""c""\nd",\r\n\r\n1,2,3\n,,';
  expect(parseCsv(text)).toEqual([
    ['a', 'b, "c"\nd', ''],
    ['1', '2', '3'],
    ['', '', ''],
  ]);
  expect(() => parseCsv('1,"2')).toThrow('never ends');
  expect(() => parseCsv('1,"2"3')).toThrow('after a closing quote');
});

test('a row of another length is refused by name and number', () => {
  // The three heading lines are rows 1 to 3, so "1,a" is row 4 and the short "2" is row 5.
  expect(() => parseTable('food_db', 'I,S\nid,name\n,\n1,a\n2\n')).toThrow('food_db.csv: row 5 has 1 cells');
});

test('a cell that cannot be read, and a key that stands twice, are refused with their places', () => {
  // The empty cells of row 6 are no fault, only its repeated key is. Keys are compared because the
  // rule of food_db in TASKS ends in "m".
  const text = 'I,B,A,S\nid,bFree,items,name\n,,,\n1,TRUE,"[1]",a\neins,yes,"[1",b\n1,,,c\n';
  expect(() => parseTable('food_db', text)).toThrow(
    [
      'food_db.csv, row 5, column id: "eins" is not a number',
      'food_db.csv, row 5, column bFree: "yes" is not TRUE, FALSE or nothing',
      'food_db.csv, row 5, column items: "[1" is not a list such as "[1,2]"',
      'food_db.csv, row 6: the key 1 stands in row 4 already',
    ].join('\n'),
  );
});

test('lists say their type in the words on the column', () => {
  expect(columnType('A', '{[itemId: number, amount: number][]} paid once')).toBe(
    '[itemId: number, amount: number][]',
  );
  expect(columnType('A', 'paid once')).toBe('unknown[]');
  expect(columnType('I', 'a number')).toBe('number');
});

test('the committed types are those of the tables: else run `npm run tables`', () => {
  const path = join(PROJECT, 'script/qzframework/cfg/tables.ts');
  // Only the heading lines reach this text, so new rows that can be read do not break the test.
  expect(readFileSync(path, 'utf8')).toBe(typesFile(readTables()));
});
