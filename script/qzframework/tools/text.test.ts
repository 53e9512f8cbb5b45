/*
 * Pins down the text and clock helpers of `qz` and `Tools`, first by tables of input and expected
 * text, then by single cases. The tables dwell on the edges: signs, padding, unit limits and
 * malformed patterns. The clock tests change state kept on `Tools` itself, so it is put back after
 * each of them.
 */
import { afterEach, describe, expect, it } from 'vitest';
import { qz } from '../qz';
import { Tools } from '../tools';

describe('qz.format', () => {
  // Null is expected when no value follows the pattern, when the first value isn't text, and when
  // nothing is given. Fields that can't be read, such as `%5%` or `%0-5d`, come out as they were
  // written.
  it.each<[unknown[], string | null]>([
    [['%02d', 5], '05'],
    [['%02d', 123], '123'],
    [['%5d', -42], '  -42'],
    [['%05d', -42], '-0042'],
    [['%+05d', 7], '+0007'],
    [['% d', 7], ' 7'],
    [['%-05d|', 42], '42   |'],
    [['%.2f', 1.23456], '1.23'],
    [['%f', -0.5], '-0.500000'],
    [['%.0f', 2.5], '3'],
    [['%d', -0.5], '0'],
    [['%d', '12px'], '12'],
    [['%d', 'abc'], 'NaN'],
    [['%04X', 255], '00FF'],
    [['%x', -255], '-ff'],
    [['%b', -5], '101'],
    [['%o', 8], '10'],
    [['%c', 65], 'A'],
    [['%05s', 'ab'], '000ab'],
    [['%.3s', 'abcdef'], 'abc'],
    [['%s %s', null, true], 'null true'],
    [['%d天%d小时', 2, 5], '2天5小时'],
    [['%d%% %%d', 50], '50% %d'],
    [['%.10f %5% %0-5d %y', 1], '%.10f %5% %0-5d %y'],
    [['plain', 1], 'plain'],
    [['%s'], null],
    [[5], null],
    [[], null],
  ])('%j gives %j', (values, expected) => {
    expect(qz.format(...values)).toBe(expected);
  });
});

// Each part is floored by itself: 59.9 gives 59 seconds, and -5 gives minute -1 with second -5. A
// placeholder is filled once, so the second `%s` stays.
it.each([
  [3725, '%H:%M:%S', '01:02:05'],
  [90000, '%H:%M:%S', '25:00:00'],
  [59.9, '%M:%S', '00:59'],
  [65, '%m:%s %s', '1:5 %s'],
  [-5, '%M:%S', '-1:-5'],
])('formatTime of %d with %s', (seconds, pattern, expected) => {
  expect(Tools.formatTime(seconds, pattern)).toBe(expected);
});

it('formatFullTime writes local calendar fields', () => {
  // Month 2 is March, as `Date` counts months from 0. Local fields go in and come out, so the
  // machine's time zone doesn't matter.
  const instant = new Date(2024, 2, 5, 7, 8, 9).getTime();
  expect(Tools.formatFullTime(instant, '%y-%M-%D %H:%TM:%S')).toBe('2024-03-05 07:08:09');
  expect(Tools.formatFullTime(instant, '%y/%m/%d %h:%tm:%s')).toBe('2024/3/5 7:8:9');
});

// The two writers differ at their limits: `formatNumToStr` changes unit at 1000 itself,
// `getBigNumberStr` only above 10000. So 100000000 is divided once, to 10000, and stays in 万.
it.each<[(amount: number) => string, number, string]>([
  [Tools.formatNumToStr, 999, '999'],
  [Tools.formatNumToStr, 1000, '1k'],
  [Tools.formatNumToStr, 1999, '1.99k'],
  [Tools.formatNumToStr, 1234567, '1.23m'],
  [Tools.formatNumToStr, 2.5e9, '2.5km'],
  [Tools.formatNumToStr, 1.5e12, '1.5mm'],
  [Tools.getBigNumberStr, 10000, '10000'],
  [Tools.getBigNumberStr, 10001, '1.0万'],
  [Tools.getBigNumberStr, 99999, '10.0万'],
  [Tools.getBigNumberStr, 123456789, '1.2亿'],
  [Tools.getBigNumberStr, 100000000, '10000.0万'],
  [(amount) => Tools.getBigNumberStr(amount, 3), 2500000, '2.5M'],
  [Tools.getBigDistanceStr, 500, '500M'],
  [Tools.getBigDistanceStr, 2500000, '2.5MM'],
])('%o of %d is %s', (write, amount, expected) => {
  expect(write(amount)).toBe(expected);
});

it('always finds a unit for amounts beyond the last', () => {
  // Eleven divisions by 10000 use up the units and leave about 1e16, whose last digits may suffer
  // from rounding; hence a pattern.
  expect(Tools.getBigNumberStr(1e60)).toMatch(/^\d+\.\d载$/);
});

it('trims decimals and writes colours', () => {
  expect(['1.500', '2.00', '100', '0.05'].map(Tools.subNumberText)).toEqual(['1.5', '2', '100', '0.05']);
  expect(Tools.subNumberText(null)).toBe('');
  expect(Tools.__colorToHex({ r: 255, g: 128, b: 0 })).toBe('#ff8000');
});

describe('clock', () => {
  afterEach(() => {
    Tools._setDebugTime(null);
    Tools.timeScale = 1;
  });

  it('stands still where it is told to, and goes on with the device after', () => {
    // 0 is a valid time to stand at; only null gives the clock back to the device.
    Tools._setDebugTime(0);
    expect([Tools.time(), Tools.time()]).toEqual([0, 0]);
    Tools._setDebugTime(null);
    expect(Tools.time()).toBeCloseTo(Date.now() / 1000, 0);
  });

  it('knows local days', () => {
    const at = (...time: [number, number, number]) => new Date(2024, 2, ...time).getTime() / 1000;
    expect(Tools.isOneDay(at(5, 0, 0), at(5, 23, 59))).toBe(true);
    // Two seconds apart, but on either side of midnight.
    expect(Tools.isOneDay(at(5, 0, 0) - 1, at(5, 0, 0) + 1)).toBe(false);
  });

  it('sums the running time under the time scale', () => {
    // The sum may have grown before this test, so only differences from here are compared.
    const start = Tools.gameExecuteTime();
    Tools.autoIncrementRuingTime();
    expect(Tools.gameExecuteTime() - start).toBeCloseTo(1 / 60);
    Tools.timeScale = 0;
    Tools.autoIncrementRuingTime();
    expect(Tools.gameExecuteTime() - start).toBeCloseTo(1 / 60);
  });
});
