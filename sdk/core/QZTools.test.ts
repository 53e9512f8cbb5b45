/*
 * Pins down the QZTools helpers, the Base64 codec, QZTimer and the outcome of requests, mostly by
 * comparing results with literal values. Chance and network are swapped through `replaceHost`,
 * which writes into the one shared `host`, while time comes from vitest's fake clock: `host` looks
 * up `Date.now` and `setInterval` at each call, so faking the globals is enough. After each test
 * the spies and the real clock come back, but parts given to `replaceHost` stay until something
 * replaces them again.
 */
import fc from 'fast-check';
import { afterEach, describe, expect, test, vi } from 'vitest';
import { replaceHost } from '../host';
import { QZBase64 } from './QZBase64';
import { QZTimer } from './QZTimer';
import { QZTools } from './QZTools';

afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

// Padding counts the sign: `%05d` of -42 leaves a gap of 5 - 1 - 2 = 2, hence "-0042". `%b` drops
// the minus. The pattern takes one precision digit at most and has no `i`, so `%.10f %i` stays as
// text and uses up no argument. Spare arguments are ignored, whereas a missing one turns the whole
// result into null.
test.each([
  ['%05d', [-42], '-0042'],
  ['%5d', [-42], '  -42'],
  ['%-5d|', [7], '7    |'],
  ['%+d % d', [5, 5], '+5  5'],
  ['%.2f %.2f %f', [0.5, -0.5, 1], '0.50 -0.50 1.000000'],
  ['%x %X %b %c %o', [255, -255, -5, 65, 8], 'ff -FF 101 A 10'],
  ['%.2s %05s', ['abc', 'ab'], 'ab 000ab'],
  ['%d%%', [5], '5%'],
  ['%.10f %i', [1], '%.10f %i'],
  ['%d %d', ['12abc', 'abc'], '12 NaN'],
  ['%s %s %s', [null, true, { a: 1 }], 'null true {"a":1}'],
  ['plain', [1, 2], 'plain'],
  ['%s %s', ['one'], null],
])('format %s', (fmt, args, text) => {
  expect(QZTools.format(fmt, ...args)).toBe(text);
});

test('formatDate replaces the first run of each letter', () => {
  const date = new Date(2026, 2, 7, 9, 5, 4, 123);
  expect(QZTools.formatDate(date, 'yyyy-MM-dd HH:mm:ss')).toBe('2026-03-07 09:05:04');
  expect(QZTools.formatDate(date, 'yy/M/d H:mm')).toBe('26/3/7 9:05');
  // The second "HH" stays because each letter is replaced once. Milliseconds keep their last two
  // digits, so 123 gives "23", and March falls in quarter 1.
  expect(QZTools.formatDate(date, 'HH HH q SSS')).toBe('09 HH 1 23');
});

test('random includes both ends', () => {
  const draw = (u: number, ...bounds: number[]) => {
    replaceHost({ random: () => u });
    return QZTools.random(...bounds);
  };
  // One bound: trunc(0.999 * 100 + 1) = 100. Two bounds: floor(0.49 * 2) = 0 and floor(0.5 * 2) =
  // 1.
  expect([draw(0, 100), draw(0.999, 100), draw(0.49, 0, 1), draw(0.5, 0, 1)]).toEqual([1, 100, 0, 1]);
  replaceHost({ random: () => Math.random() });
});

test('user ids are packed into 22 characters', () => {
  expect(QZTools.compressUuid('00000000-0000-0000-0000-000000000000')).toBe(`00${'A'.repeat(20)}`);
  // The group "abc" is 2748: its upper six bits are 42, "q" in the alphabet, and its lower six are
  // 60, "8".
  expect(QZTools.compressUuid(`00abc${'0'.repeat(27)}`).slice(2, 4)).toBe('q8');
  expect(QZTools.createRandomUserId()).toMatch(/^[\w-]{22}$/);
});

test('walks and sorting', () => {
  expect(QZTools.getObjSize({ a: 1, b: null })).toBe(1);
  const list = [{ score: 1, n: 'a' }, { score: 3 }, { score: 1, n: 'b' }];
  // Equal scores keep their order, so the first and third records follow the 3.
  expect(QZTools.sortArrayByField(list, '-score')).toEqual([{ score: 3 }, list[0], list[2]]);
  expect(list[0].n).toBe('a');
  expect(QZTools.scaleInRange(20, 8.5, 17.5, 430, 826)).toBe(826);
  const midnight = new Date(2026, 2, 7).getTime() / 1000;
  expect(QZTools.isOneDay(midnight - 1, midnight + 1)).toBe(false);
});

test('a copy shares nothing with its origin and keeps its prototype', () => {
  // `JSON.parse` makes `__proto__` an own key, which an object literal would not. A copy built by
  // plain assignment would take that value as its prototype, and `copy.bad` would then be true.
  const origin = JSON.parse('{"list":[{"a":1}],"__proto__":{"bad":true}}');
  const copy = QZTools.clone(origin);
  expect(copy).toEqual(origin);
  expect(copy.list[0]).not.toBe(origin.list[0]);
  expect(Object.getPrototypeOf(copy)).toBe(Object.prototype);
  expect(copy.bad).toBeUndefined();
});

describe('Base64', () => {
  test('known texts', () => {
    expect(QZBase64.encode('abc')).toBe('YWJj');
    expect(QZBase64.decode('YW\n Jj')).toBe('abc');
    expect(QZBase64.encode('a\r\nb')).toBe(QZBase64.encode('a\nb'));
    expect(QZBase64.encode('舞👗')).toBe(Buffer.from('舞👗').toString('base64'));
  });

  test('every text comes back', () => {
    fc.assert(
      fc.property(fc.string({ unit: 'binary' }), (text) => {
        const plain = text.replaceAll('\r\n', '\n');
        expect(QZBase64.decode(QZBase64.encode(text))).toBe(plain);
      }),
    );
  });
});

describe('timers', () => {
  test('one call, repeated calls, and a callback that throws', () => {
    vi.useFakeTimers();
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
    const once = vi.fn((timer: QZTimer) => expect(timer.usedTime).toBeCloseTo(0.5));
    QZTimer.callLater(0.5, once);
    let calls = 0;
    QZTimer.callLoop(0.1, (timer) => {
      // A loop has no count of its own, so only this `stop` ends it; it must come before the
      // throw.
      if (++calls === 3) timer.stop();
      throw new Error('still goes on');
    });
    vi.advanceTimersByTime(2000);
    expect(once).toHaveBeenCalledTimes(1);
    expect(calls).toBe(3);
    // QZTimer catches whatever a callback throws, a failed expectation inside `once` included.
    // That would show up here as a fourth warning.
    expect(warn).toHaveBeenCalledTimes(3);
  });
});

describe('requests have one outcome', () => {
  // Posts one request and hands back the means to end it. The fake clock has to be in place first,
  // since `httpPost` starts the time-out at once.
  function send(parts: { contentType?: string } = {}) {
    vi.useFakeTimers();
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    let done = (_status: number | null, _body: string) => {};
    const abort = vi.fn();
    const http = vi.fn((_request, callback) => {
      done = callback;
      return abort;
    });
    replaceHost({ http });
    const outcomes: string[] = [];
    const request = {
      url: 'place',
      postData: 'a=1',
      timeoutMillisecond: 5000,
      success: (body: string) => outcomes.push(`success ${body}`),
      fail: (reason: string) => outcomes.push(`fail ${reason}`),
      ...parts,
    };
    QZTools.httpPost(request);
    return {
      outcomes,
      abort,
      http,
      request,
      answer: (status: number | null, body = '') => done(status, body),
    };
  }

  test.each([
    [200, 'success '],
    [204, 'fail 204'],
    [null, 'fail onerror'],
  ])('status %s', (status, outcome) => {
    const sent = send();
    sent.answer(status);
    // The first answer has settled the request and stopped its timer, so neither this one nor the
    // passing of 5000 ms may add an outcome.
    sent.answer(200, 'late');
    vi.advanceTimersByTime(6000);
    expect(sent.outcomes).toEqual([outcome]);
  });

  test('no answer in time', () => {
    const sent = send();
    vi.advanceTimersByTime(5000);
    sent.answer(200, 'late');
    expect(sent.outcomes).toEqual(['fail timeout']);
    expect(sent.abort).toHaveBeenCalled();
  });

  test('a form is the usual content', () => {
    const form = 'application/x-www-form-urlencoded;charset=utf-8';
    const sent = send();
    expect(sent.http.mock.calls[0][0]).toMatchObject({ method: 'POST', body: 'a=1', contentType: form });
    // The default is written into the caller's own object, not into a copy.
    expect(sent.request.contentType).toBe(form);
  });
});
