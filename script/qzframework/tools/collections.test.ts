/*
 * Checks walks over records, sorting, random draws, range mapping and cloning, called through
 * Tools and qz. Tools is the very object that holds the shared tools state, so a random source
 * swapped in by a test reaches the helpers too, and has to be put back before the next test draws.
 */
import { describe, expect, it } from 'vitest';
import { qz } from '../qz';
import { Tools } from '../tools';

describe('walks', () => {
  it('visits whole-number keys first and skips what is missing, but not 0, false and the empty text', () => {
    const seen: string[] = [];
    const record = { b: 0, '2': false, a: null, '1': '', c: undefined, d: 1 };
    // `push` returns the new length, which is never `true`, so this visitor doesn't end the walk.
    Tools.forEachMap(record, (key) => seen.push(key));
    expect(seen).toEqual(['1', '2', 'b', 'd']);
    expect(Tools.getObjSize(record)).toBe(4);
    expect(qz.length(record)).toBe(1);
    expect(qz.length('abc')).toBe(0);
    expect(Tools.getObjSize(null)).toBe(0);
    expect(Tools.getObjSize([null, 0])).toBe(2);
  });

  it('ends when the visitor returns true, and passes over entries that vanish meanwhile', () => {
    const seen: string[] = [];
    const record: Record<string, number> = { a: 1, b: 2, c: 3, d: 4 };
    // The keys are listed before the first visit: b is gone when its turn comes and is skipped, e
    // is never seen, and c ends the walk before d.
    Tools.forEachMap(record, (key) => {
      seen.push(key);
      delete record['b'];
      record['e'] = 5;
      return key === 'c';
    });
    expect(seen).toEqual(['a', 'c']);
  });
});

describe('sortArrayByField', () => {
  // The last column gives the expected order as indexes into the input list. Flags and texts are
  // subtracted as numbers, so true and '1' tie at 1 behind false; 'b' minus 'a' is NaN, which
  // counts as equal and leaves the order alone.
  it.each<[string, object[], string | string[], number[]]>([
    ['downwards', [{ n: 1 }, { n: 3 }, { n: 2 }], '-n', [1, 2, 0]],
    [
      'by a second field',
      [
        { n: 1, m: 2 },
        { n: 1, m: 1 },
      ],
      ['n', 'm'],
      [1, 0],
    ],
    ['past a field that is missing', [{ m: 2 }, { n: null, m: 1 }], ['n', 'm'], [1, 0]],
    ['stable, with flags and texts as numbers', [{ n: true }, { n: '1' }, { n: false }], 'n', [2, 0, 1]],
    ['not at all by texts', [{ n: 'b' }, { n: 'a' }], ['n', '-', ''], [0, 1]],
  ])('%s', (_name, list, fields, order) => {
    expect(Tools.sortArrayByField(list, fields)).toEqual(order.map((index) => list[index]));
  });
});

it('bubbleSort sorts in place and keeps equals in order', () => {
  const list = ['b1', 'a1', 'b2', 'a2'];
  expect(Tools.bubbleSort(list, (a, b) => a.charCodeAt(0) - b.charCodeAt(0))).toBe(list);
  expect(list).toEqual(['a1', 'a2', 'b1', 'b2']);
});

describe('random', () => {
  it('covers its bounds and nothing else', () => {
    const draw = (...bounds: number[]) => [
      ...new Set(Array.from({ length: 300 }, () => Tools.random(...bounds))),
    ];
    expect(draw(3).sort()).toEqual([1, 2, 3]);
    expect(draw(0, 2).sort()).toEqual([0, 1, 2]);
    // A bound of 0 counts as given: floor(share * 0 + 1) is 1, not a fraction.
    expect([...draw(0), ...draw(2, 2)]).toEqual([1, 2]);
  });

  it('comes from one source', () => {
    const { chance } = Tools;
    Tools.chance = () => 0.5;
    // With a share of 0.5: floor(0.5 * 10 + 1) is 6, and floor(0.5 * 3 + 1) is 2.
    expect([Tools.random(), Tools.random(10), Tools.random(1, 3)]).toEqual([0.5, 6, 2]);
    Tools.chance = chance;
  });

  it('makes identifiers of version 4', () => {
    const ids = new Set(Array.from({ length: 1000 }, () => Tools.generateUUID()));
    expect(ids.size).toBe(1000);
    for (const id of ids)
      expect(id).toMatch(/^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/);
  });
});

it('maps ranges in either direction and clamps', () => {
  // 2 lies a fifth of the way along 0..10, and a fifth of the way from 100 down to 0 is 80. Below,
  // 20 is first clamped to 10, the start of its range, which maps to 0.
  expect(Tools.scaleInRange(2, 0, 10, 100, 0)).toBe(80);
  expect(Tools.scaleInRange(20, 10, 0, 0, 1)).toBe(0);
  expect(qz.clamp(5, 10, 0)).toBe(0);
});

it('clones deeply and leaves the source alone', () => {
  const source = { list: [{ a: 1 }], none: null };
  const copy = qz.clone(source);
  // The change is made inside a nested object, because a shallow copy would share it with the
  // source and fail here.
  copy.list[0].a = 2;
  expect(source).toEqual({ list: [{ a: 1 }], none: null });
});
