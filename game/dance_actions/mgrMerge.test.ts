/*
 * Checks the merge board: its first filling, buying, making room, merging and opening places.
 * Tests write levels straight into `mgrMerge.states` and then compare the places with the items
 * held, because the two are kept apart: a tile may leave the board while its action stays with the
 * player. Thread is the material that pays for a purchase.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { Const, mgrRecord } from '../../script/qzframework';
import { mgrGuide } from '../../script/qzframework/view';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrRole } from '../economy/mgrRole';
import { mgrSdk } from '../platform/mgrSdk';
import { freshGame } from '../testing/freshGame';
import { mgrMerge } from './mgrMerge';

afterAll(() => vi.restoreAllMocks());

const MANAGERS = [mgrPlayer, mgrSdk, mgrRole, mgrMerge];
const { ITEM_ID_SYNTHETISE_MAT: THREAD } = Const;
/**
 * Entries in `record` stand beside the player's and replace them if they bring a `player` of their
 * own.
 */
const start = (thread: number, record = {}) =>
  freshGame(MANAGERS, { player: { items: { [THREAD]: thread } }, ...record });
const held = (itemId: number) => mgrPlayer.getItemAmount(itemId);
const board = (type: number) => Object.values(mgrMerge.states[type]).slice(0, 3);

let game: ReturnType<typeof freshGame>;
beforeEach(() => {
  game = start(5);
});

test('a new board holds one action of each family, as far as the thread goes', () => {
  expect([1, 2, 3].map((type) => board(type)[0])).toEqual([1, 1, 1]);
  expect(held(THREAD)).toBe(2);
  expect(held(4101)).toBe(1);
  expect(mgrMerge.buyCount[2][1]).toBe(1);
  const saved = game.saved();
  // The saved board already carries `bFirstBuy`, so loading it places nothing and the 2 threads
  // stay. Without that mark each start would buy again.
  start(2, { mgrMerge: saved.mgrMerge });
  expect(board(1)).toEqual([1, 0, 0]);
  expect(held(THREAD)).toBe(2);

  const poor = start(0);
  expect(board(1)).toEqual([0, 0, 0]);
  // A purchase that can't be paid returns before saving, so the board leaves no record and the
  // first actions can still be placed at a later start.
  expect(poor.saved().mgrMerge).toBeUndefined();
});

test('after a reset of the record the board can be used again', () => {
  mgrMerge.unlockSoil(1, 15);
  mgrRecord.resetRecord();
  expect(board(1)).toEqual([1, 0, 0]);
  expect(mgrMerge.unlockedSoilId).toEqual([]);
  expect(mgrMerge.buy(3, 1)[1]).toBe(true);
});

test('a full board takes no thread, and gives that of an advert back', () => {
  // Ends because a board of equal level 1 tiles can still merge, so no tile is cleared to make
  // room.
  while (mgrMerge.buy(1, 1, true)[1]) {}
  mgrPlayer._setItemAmount(THREAD, 3);
  expect(mgrMerge.buy(1, 1)).toEqual([true, false, 0]);
  expect(held(THREAD)).toBe(3);
  expect(mgrMerge.buy(1, 1, true)).toEqual([true, false, 0]);
  expect(held(THREAD)).toBe(4);
  mgrPlayer._setItemAmount(THREAD, 0);
  expect([mgrMerge.buy(2, 1), mgrMerge.buy(2, 1, true)]).toEqual([
    [false, false, 0],
    [true, true, 2],
  ]);
  expect(mgrMerge.buy(2, 99, true)).toEqual([false, false, 0]);
  // An advert skips the check of the stock but still books the charge of one; the amount must read
  // 0 afterwards, not -1.
  expect(held(THREAD)).toBe(0);
});

// With 15 as the top level, the first case leaves 2 and 3 to grow, which differ, so the first 15
// gives way to the new 1. In the second the two 2s are a pair, and in the third there is no 15 to
// remove.
test.each([
  ['nothing can merge', [15, 2, 15, 3], [1, 2, 15, 3]],
  ['two can merge', [15, 2, 15, 2], [15, 2, 15, 2]],
  ['no action is finished', [4, 2, 1, 3], [4, 2, 1, 3]],
])('on a full board a finished action makes room only where it must: %s', (_name, levels, after) => {
  levels.forEach((level, index) => {
    mgrMerge.states[1][index + 1] = level;
  });
  mgrPlayer._setItemAmount(4115, 2);
  const isMade = after[0] === 1;
  expect(mgrMerge.buy(1, 1)).toEqual(isMade ? [true, true, 1] : [true, false, 0]);
  expect(Object.values(mgrMerge.states[1]).slice(0, 4)).toEqual(after);
  // Clearing the tile takes no item, so both 4115 remain; only a purchase that succeeds lowers the
  // thread from 2 to 1.
  expect([held(4115), held(THREAD)]).toEqual([2, isMade ? 1 : 2]);
});

// Columns are the levels, the places dragged from and to, the pair of successful and new, and the
// levels afterwards. A merge lands on the target and empties the origin.
test.each([
  ['equal ones merge', [3, 3, 0], 1, 2, [true, true], [0, 4, 0]],
  ['a reached level is nothing new', [1, 1, 0], 1, 2, [true, false], [0, 2, 0]],
  ['others trade places', [2, 3, 0], 1, 2, [false, false], [3, 2, 0]],
  ['an action moves to a free place', [2, 3, 0], 2, 3, [false, false], [2, 0, 3]],
  ['the highest ones stay', [15, 15, 0], 1, 2, [false, false], [15, 15, 0]],
  ['gifts do not merge', [-1, -1, 0], 1, 2, [false, false], [-1, -1, 0]],
  ['a tile dropped on itself stays', [3, 3, 0], 1, 1, [false, false], [3, 3, 0]],
])('on the board %s', (_name, levels, from, to, result, after) => {
  // With 3 as the level reached, merging to 4 is new and merging to 2 is not.
  mgrMerge.maxLevel[1] = 3;
  levels.forEach((level, index) => {
    mgrMerge.states[1][index + 1] = level;
  });
  const merges = game.hear('MSG_SYNTHETISE_FINISHED');
  expect(mgrMerge.mergeItem(1, from, to)).toEqual(result);
  expect(board(1)).toEqual(after);
  const level = after[1];
  expect(merges).toEqual(result[0] ? [{ type: 1, level }] : []);
  if (result[0]) expect(held(mgrMerge.getPartIdByTypeLevel(1, level))).toBe(1);
});

test('the tutorial lets only the first two tiles merge', () => {
  Object.assign(mgrMerge.states[1], { 1: 1, 2: 1, 3: 1 });
  vi.spyOn(mgrGuide, 'isGuiding').mockReturnValue(true);
  // The higher place counts: 3 is beyond the 2 guided ones, so the tiles don't even trade places.
  expect(mgrMerge.mergeItem(1, 1, 3)).toEqual([false, false]);
  expect(board(1)).toEqual([1, 1, 1]);
  expect(mgrMerge.mergeItem(1, 1, 2)[0]).toBe(true);
});

test('places open with her level or by a video; look-ups bear what is not there', () => {
  const opened = () => mgrMerge.isSoilUnlock(1, 15);
  const before = opened();
  mgrMerge.unlockSoil(1, 15);
  expect(before).toBe(false);
  expect(opened()).toBe(true);
  // Ids join family and place, 115 against 215, so a video for one family leaves the same place of
  // another closed.
  expect(mgrMerge.isSoilUnlock(2, 15)).toBe(false);
  expect(mgrMerge.isSoilUnlock(1, 17)).toBe(false);
  vi.spyOn(mgrRole, 'level', 'get').mockReturnValue(100);
  expect(mgrMerge.isSoilUnlock(2, 15)).toBe(true);
  expect(mgrMerge.getLevelByTypeIndex(2, 17)).toBe(0);
  expect(mgrMerge.getPartIdByTypeLevel(1, 0)).toBe(0);
  // An unknown level falls back to the family's first row, unlike the part id above, which becomes
  // 0.
  expect(mgrMerge.getMergeId(1, 99)).toBe(mgrMerge.getMergeId(1, 1));
  expect([mgrMerge.getLevelByPartId(4203), mgrMerge.getLevelByPartId(501)]).toEqual([3, undefined]);
});
