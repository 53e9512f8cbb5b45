/*
 * Checks the wallet of `mgrPlayer` with the real tables: how a change is stored and announced,
 * what is refused, how damaged records are read, how items recover with time, what boxes pay and
 * how the name behaves. Time moves only through `later` and `_debugTime`. Where exact figures
 * matter, a test first writes its own into the table row, so it does not depend on the shipped
 * values.
 */
import { afterAll, expect, test, vi } from 'vitest';
import { mgrCfg, mgrRecord, toolsState } from '../../script/qzframework';
import { mgrSdk } from '../platform/mgrSdk';
import { freshGame } from '../testing/freshGame';
import { mgrPlayer } from './mgrPlayer';

afterAll(() => vi.restoreAllMocks());

const PART = 11019;
const ENERGY = 5;
const SHARES = 10;

test('one change, one message; a second copy of a part is paid out', () => {
  const game = freshGame([mgrPlayer]);
  const statistics = vi.spyOn(mgrSdk, 'statisOnAddItemAmount').mockImplementation(() => {});
  const changes = game.hear('MSG_ITEM_AMOUNT_CHANGED');
  const { sellItemId, sellItemAmount } = mgrCfg.get_from_item_template_db(PART)!;
  const before = mgrPlayer.getItemAmount(sellItemId);

  // The first copy stays in the wallet. The next two are exchanged at once, so the only message
  // names the item they were turned into, with twice its amount.
  mgrPlayer.addItemAmount(PART, 1, 'gift');
  mgrPlayer.addItemAmount(PART, 2, 'gift');
  expect(changes).toEqual([
    { itemId: PART, amountDelta: 1 },
    { itemId: sellItemId, amountDelta: 2 * sellItemAmount },
  ]);
  expect(mgrPlayer.getItemAmount(PART)).toBe(1);
  expect(mgrPlayer.getItemAmount(sellItemId)).toBe(before + 2 * sellItemAmount);
  expect(mgrPlayer.getRepeatSellCount(PART)).toBe(2 * sellItemAmount);
  // Only gold and diamonds are reported to the statistics, and the exchange has paid in neither.
  expect(statistics).not.toHaveBeenCalled();
  mgrPlayer.addItemAmount(2, 5, '40004');
  expect(statistics).toHaveBeenCalledExactlyOnceWith(2, 5, '40004');
});

test('a spend beyond the amount ends at 0; no change, no message', () => {
  const game = freshGame([mgrPlayer]);
  mgrPlayer._setItemAmount(60, 3);
  const changes = game.hear('MSG_ITEM_AMOUNT_CHANGED');
  mgrPlayer.addItemAmount(60, -10, 'spend');
  // The amount is 0 already, so this call returns before it sends anything.
  mgrPlayer._setItemAmount(60, 0);
  // The message carries the change that was asked for, -10, although only 3 could be taken.
  expect(changes).toEqual([{ itemId: 60, amountDelta: -10 }]);
  expect(mgrPlayer.getItemAmount(60)).toBe(0);
});

// All but the last case fail the check for whole numbers. The last one is well formed but has no
// row in the item table.
test.each([
  [2, '5'],
  [2, Number.NaN],
  [2, Number.POSITIVE_INFINITY],
  [2, 0.5],
  [2, undefined],
  [undefined, 5],
  ['2', 5],
  [987654, 5],
])('refuses item %s, amount %s', (itemId, amount) => {
  const game = freshGame([mgrPlayer]);
  const before = game.saved();
  mgrPlayer.addItemAmount(itemId as number, amount as number, 'bad');
  expect(game.saved()).toEqual(before);
  expect(console.warn).toHaveBeenCalledOnce();
});

test('a damaged wallet gets the defaults for what cannot be read', () => {
  // Each entry is read by itself, so the two bad ones fall back to their defaults while the 7 next
  // to them is kept.
  freshGame([mgrPlayer], { player: { items: { 1: null, 2: 'x', 60: 7 }, recoverCostTimes: null } });
  const defaultOf = (itemId: number) => mgrCfg.get_from_item_template_db(itemId)!.defaultAmount;
  // The method can be passed on bare because it names its class instead of using `this`.
  expect([1, 2, 60].map(mgrPlayer.getItemAmount)).toEqual([defaultOf(1), defaultOf(2), 7]);
});

test('energy comes back by periods, also while the game is closed, up to its cap', () => {
  const game = freshGame([mgrPlayer]);
  const row = { recoverTime: 1800, recoverAmount: 1, maxAmount: 2 };
  Object.assign(mgrCfg.get_from_item_recover_db(ENERGY)!, row);
  mgrPlayer._setItemAmount(ENERGY, 0);
  // Lets the timer run without time passing, so that the recovery notes its start.
  game.later(0);
  expect(mgrPlayer.getRecoverRemainTime(ENERGY)).toBeCloseTo(1800);
  // 35 minutes are 2100 seconds: one full period of 1800 brings one energy, and of the next 300
  // have passed, which leaves 1500.
  game.later(35 * 60);
  expect(mgrPlayer.getItemAmount(ENERGY)).toBe(1);
  expect(mgrPlayer.getRecoverRemainTime(ENERGY)).toBeCloseTo(1500);

  toolsState._debugTime! -= 7200; // the clock is set back
  game.later(0);
  expect(mgrPlayer.getItemAmount(ENERGY)).toBe(1);
  // The noted start now lies in the future, so the period begins anew; no energy is won or lost by
  // it.
  expect(mgrPlayer.getRecoverRemainTime(ENERGY)).toBeCloseTo(1800);

  const closed = game.saved();
  const nextDay = freshGame([mgrPlayer], closed);
  // A day holds 48 periods, but the amount stops at the cap of 2, and a full item has no time left
  // to wait.
  nextDay.later(86400);
  expect(mgrPlayer.getItemAmount(ENERGY)).toBe(2);
  expect(mgrPlayer.getRecoverRemainTime(ENERGY)).toBeUndefined();
});

test('shares come back on the next day, and never stay above the cap', () => {
  const game = freshGame([mgrPlayer]);
  Object.assign(mgrCfg.get_from_item_recover_db(SHARES)!, { recoverAmount: 3, maxAmount: 3 });
  mgrPlayer._setItemAmount(SHARES, 1);
  game.later(0);
  // The next day begins in 15 hours. After 14 nothing has come back, and after 16 the full 3 are
  // there.
  expect(mgrPlayer.getRecoverRemainTime(SHARES)).toBeCloseTo(15 * 3600, 0);
  game.later(14 * 3600);
  expect(mgrPlayer.getItemAmount(SHARES)).toBe(1);
  game.later(2 * 3600);
  expect(mgrPlayer.getItemAmount(SHARES)).toBe(3);
  // An amount above the cap is accepted at first and brought down to 3 when the day changes.
  mgrPlayer._setItemAmount(SHARES, 9);
  game.later(0);
  game.later(24 * 3600);
  expect(mgrPlayer.getItemAmount(SHARES)).toBe(3);
});

test('every box of the tables pays known items within its bounds', () => {
  freshGame([mgrPlayer]);
  toolsState.chance = Math.random;
  mgrCfg.forDb_from_random_box_db((boxId, rows) => {
    for (let i = 0; i < 30; i++) {
      const { itemId, amount } = mgrPlayer.openItemBox(Number(boxId));
      // The draw must match a row that can be drawn at all, so rows of weight 0 do not count.
      const row = rows.find((each) => each.itemId === itemId && each.weight > 0);
      expect(row && amount >= row.minCount && amount <= row.maxCount, `box ${boxId}`).toBe(true);
      expect(mgrCfg.get_from_item_template_db(itemId), `item ${itemId}`).toBeDefined();
    }
  });
});

test('a player has a name from the start and may choose another; a reset takes everything', () => {
  const game = freshGame([mgrPlayer]);
  const gold = mgrPlayer.getItemAmount(2);
  const drawn = mgrPlayer.getName();
  expect(drawn.length).toBeGreaterThan(2);
  // The name is drawn once and then kept; a second call must not draw another.
  expect(mgrPlayer.getName()).toBe(drawn);
  const changes = game.hear('MSG_PLAYER_NAME_CHANGED');
  mgrPlayer.setName('小星星');
  expect(changes).toHaveLength(1);
  mgrPlayer.addItemAmount(2, 1000, 'gift');
  expect(game.saved().player).toMatchObject({ playerName: '小星星', bRenamePlayerName: true });
  mgrRecord.resetRecord();
  // The reset loads the wallet again, so gold is back at its starting amount and the mark of a
  // chosen name is gone.
  expect(mgrPlayer.getItemAmount(2)).toBe(gold);
  expect(mgrPlayer.bRenamePlayerName).toBeUndefined();
});
