/*
 * Runs the logic expression parser and the word filter on fixed inputs. Parser cases check the
 * result and the exact console warnings together. The filter tests share one mgrWordFilter, so a
 * word list set in a test must be cleared again.
 */
import { expect, test, vi } from 'vitest';
import { parseLogicExpressionArray } from './logicExpression';
import { mgrWordFilter } from './mgrWordFilter';

test.each<[expression: unknown[], result: boolean, warning?: string]>([
  [[], true],
  [[false, true], false],
  [['or', false], true],
  [['not', [true, 'and', false]], true],
  [['not'], true],
  [[0, null, {}], true],
  [
    [true, 'and', false, 'or', true],
    true,
    'exp=\'[true,"and",false,"or",true]\' symbol overload index=[3], origin_symbol=[and], new_symbol=[or]',
  ],
  [['xor', true], true, 'exp=\'["xor",true]\' unknown symbol index=[0], symbol=[xor]'],
])('%j is %s', (expression, result, warning) => {
  // Spying again returns the same spy, so the reset drops warnings recorded by earlier cases.
  const warn = vi
    .spyOn(console, 'warn')
    .mockReset()
    .mockImplementation(() => {});
  expect(parseLogicExpressionArray(expression)).toBe(result);
  expect(warn.mock.calls.flat()).toEqual(warning ? [`Tools.parseLogicExpressionArray ${warning}`] : []);
});

test('symbols are ASCII punctuation and white space, nothing else', () => {
  expect(mgrWordFilter.REP_NO_SYMBOL.size).toBe(37);
  // '\b' is the backspace character here, not a backslash before a b.
  for (const text of ['a b', 'a-b', 'a\b']) expect(mgrWordFilter.hasSymbol(text)).toBe(true);
  expect(mgrWordFilter.hasSymbol('小希，你好！')).toBe(false);
  expect(mgrWordFilter.filterSymbol('a - b\\c')).toBe('abc');
  expect(mgrWordFilter.filterSymbol()).toBe('');
});

test('each unwanted word is replaced once, and no word is unwanted yet', () => {
  expect(mgrWordFilter.filterStr('a bad day')).toBe('a bad day');
  mgrWordFilter._processBadwords(['bad']);
  expect(mgrWordFilter.filterStr('bad bad')).toBe('** bad');
  // As a plain replacement string, '$&' would insert the match and give 'bad'; it has to come out
  // literally.
  expect(mgrWordFilter.filterStr('bad', '$&')).toBe('$&');
  mgrWordFilter.badwords = null;
});
