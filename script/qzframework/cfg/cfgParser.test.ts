import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CfgParser } from './cfgParser';

const log = vi.spyOn(console, 'log');
beforeEach(() => void log.mockReset().mockImplementation(() => {}));
afterEach(() => void log.mockReset());

test.each<[type: string, cell: string, value: unknown, logged: boolean]>([
  ['I', '12abc', 12, false],
  ['I', ' -1.5e2x', -150, false],
  ['I', '1.5', 1.5, false],
  ['I', '0x10', 0, false],
  ['F', 'abc', 0, true],
  ['F', '', 0, false],
  ['B', 'TRUE', true, false],
  ['B', 'true', true, false],
  ['B', 'True', false, false],
  ['B', '1', false, false],
  ['A', '[1,[2]]', [1, [2]], false],
  ['A', '[1', [], true],
  ['A', '{}', [], true],
  ['O', '[3]', [3], false],
  ['O', 'null', {}, true],
  ['S', '01', '01', false],
  ['?', 'x', '', false],
])('a cell of type %s holding "%s" reads %j', (type, cell, value, logged) => {
  expect(CfgParser.parseValue(cell, type)).toEqual(value);
  expect(log).toHaveBeenCalledTimes(logged ? 1 : 0);
});

test('defaults are new values each time', () => {
  expect(CfgParser.parseValue('', 'A')).not.toBe(CfgParser.parseValue('', 'A'));
});

const sheet = (values: string[][], types = ['I', 'S']) => ({ types, fields: ['id', 'name'], values });

test('"m" keys rows by the first column; of two rows with one key the later wins, with a message', () => {
  const db = CfgParser.parseCfgByJsonObj(
    't',
    sheet([
      ['07', 'a'],
      ['b', '?'],
      ['7', 'c'],
    ]),
    'm',
  );
  expect(db['7']).toEqual({ id: 7, name: 'c' });
  expect(log.mock.calls.at(-1)).toEqual([
    '[警告] CfgParser.formatDb  t 字段被覆盖！',
    'db[7]',
    { id: 7, name: 'a' },
  ]);
});

test('"ma" groups rows in file order and walks groups by number; "a" is a list; "mm" goes deeper', () => {
  const rows = sheet([
    ['3', 'x'],
    ['1', 'y'],
    ['3', 'z'],
  ]);
  const grouped = CfgParser.parseCfgByJsonObj('t', rows, 'ma');
  expect(Object.keys(grouped)).toEqual(['1', '3']);
  expect(grouped['3'].map((row: { name: string }) => row.name)).toEqual(['x', 'z']);
  expect(CfgParser.parseCfgByJsonObj('t', rows, 'a')).toHaveLength(3);
  expect(CfgParser.parseCfgByJsonObj('t', rows, 'mm')['3'].z).toEqual({ id: 3, name: 'z' });
});

test('a sheet whose first row has another length gives no rows; keys of objects are keys like any other', () => {
  expect(CfgParser.parseCfgByJsonObj('t', sheet([['1']]), 'm')).toEqual({});
  expect(log).toHaveBeenCalledWith('[警告] CfgParser.preprocessData  t 数据长度不匹配！');
  log.mockClear();
  const db = CfgParser.parseCfgByJsonObj(
    't',
    sheet(
      [
        ['constructor', 'a'],
        ['__proto__', 'b'],
      ],
      ['S', 'S'],
    ),
    'm',
  );
  expect(Object.keys(db)).toEqual(['constructor', '__proto__']);
  expect(log).not.toHaveBeenCalled();
});
