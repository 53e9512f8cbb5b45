/*
 * Plays the bubble game through its static methods on one fixed stage and checks shots, prices,
 * pops, prizes and what survives a reload. The manager keeps its state in static fields, so
 * `start` loads it anew before each test. A test that calls `start` again with `game.saved()` acts
 * out a page that is closed and opened. Gold and gems are counted in mgrPlayer, while prizes wait
 * in duePrizes between the pop and the payment.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { mgrCfg } from '../../script/qzframework';
import { duePrizes } from '../economy/duePrizes';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrShop } from '../economy/mgrShop';
import { freshGame } from '../testing/freshGame';
import { mgrPart } from '../wardrobe/mgrPart';
import { mgrBubbleGame } from './mgrBubbleGame';

const GOLD = 2;
const GEM = 60;
const SHIRT = 15002;
const SOCKS = 17002;
/**
 * A reward is item, amount and the hits its bubble takes. With two pieces of clothing among them
 * she can own 0, 1 or 2, hence three prices.
 */
const STAGE = {
  id: 3,
  rewards: [
    [SHIRT, 1, 1],
    [GEM, 5, 3],
    [SOCKS, 1, 2],
  ],
  consumeItemId: GOLD,
  consumePerTime: [10, 20, 30],
};

let game: ReturnType<typeof freshGame>;
const start = (record?: object) => {
  game = freshGame([mgrPlayer, mgrPart], record);
  const { get_from_bubble_stage_db } = mgrCfg;
  // Only id 3 gets the fixed row; other ids go on to the getter that was read before the spy was
  // set.
  vi.spyOn(mgrCfg, 'get_from_bubble_stage_db').mockImplementation(((id: number) =>
    id === STAGE.id ? STAGE : get_from_bubble_stage_db(id)) as never);
  mgrBubbleGame.__init();
  mgrBubbleGame.onLoad();
};
beforeEach(() => start());

/**
 * Adds the difference, which may be negative, so that she ends with exactly `amount`.
 */
const own = (itemId: number, amount: number) =>
  mgrPlayer.addItemAmount(itemId, amount - mgrPlayer.getItemAmount(itemId), '');
const useFreeShots = () => {
  const [, free] = mgrBubbleGame.getDailyFreeCount();
  mgrBubbleGame.todayPlayCount = free;
};

test('free shots come first, then each is paid, and what cannot be paid costs nothing', () => {
  mgrBubbleGame.unlockStageId(STAGE.id);
  own(GOLD, 15);
  const [, free] = mgrBubbleGame.getDailyFreeCount();
  for (let shot = 1; shot <= free; shot++) {
    expect(mgrBubbleGame.launch()).toBe(true);
    expect(game.saved().mgrBubbleGame.todayPlayCount).toBe(shot);
  }
  expect(mgrPlayer.getItemAmount(GOLD)).toBe(15);
  // The first paid shot costs 10 of the 15 gold. The 5 left don't cover a second one, which must
  // neither take gold nor count as a free shot.
  expect(mgrBubbleGame.launch()).toBe(true);
  expect(mgrPlayer.getItemAmount(GOLD)).toBe(5);
  const tip = vi.spyOn(mgrShop, 'tipItemNotEnough').mockImplementation(() => {});
  expect(mgrBubbleGame.launch()).toBe(false);
  expect(tip).toHaveBeenCalledWith(GOLD);
  expect(mgrPlayer.getItemAmount(GOLD)).toBe(5);
  expect(mgrBubbleGame.todayPlayCount).toBe(free);
});

test('the price rises with the clothes of the stage that she owns, not with other things', () => {
  expect(mgrBubbleGame.getPrice()).toBe(0);
  mgrBubbleGame.unlockStageId(STAGE.id);
  own(GEM, 100);
  expect(mgrBubbleGame.getPrice()).toBe(10);
  own(SHIRT, 1);
  expect(mgrBubbleGame.getPrice()).toBe(20);
  own(SOCKS, 1);
  expect(mgrBubbleGame.getPrice()).toBe(30);
});

test('a bubble pops at its last hit, and pays once', () => {
  mgrBubbleGame.unlockStageId(STAGE.id);
  const popped = game.hear('MSG_BUBBLE_DESTROYED');
  const gems = mgrPlayer.getItemAmount(GEM);
  // This bubble takes three hits. The fourth finds it at 0 and returns true early, without a
  // second message or a second prize.
  expect([1, 2, 3, 4].map(() => mgrBubbleGame.attackBubble(1))).toEqual([false, false, true, true]);
  expect(popped).toHaveLength(1);
  expect(mgrBubbleGame.getBlood(1)).toBe(0);
  expect(mgrBubbleGame.getMaxBlood(1)).toBe(3);
  expect(mgrBubbleGame.getStageProgress()).toEqual([1, 3]);
  // The pop only puts the prize aside; `getReward` pays it, and a second call finds nothing left
  // to pay.
  expect(mgrPlayer.getItemAmount(GEM)).toBe(gems);
  mgrBubbleGame.getReward(1);
  mgrBubbleGame.getReward(1);
  expect(mgrPlayer.getItemAmount(GEM)).toBe(gems + 5);
  expect(game.takeShown('addGotItemTip')).toEqual([[GEM, 5]]);
});

test.each([
  ['before', false],
  ['after', true],
])('a page that is closed %s the reward keeps the pop and pays it once', (_when, bPaid) => {
  const gems = mgrPlayer.getItemAmount(GEM);
  mgrBubbleGame.unlockStageId(STAGE.id);
  for (let hit = 0; hit < 3; hit++) {
    // Each hit follows a reload, so the bubble pops only if every single hit was saved.
    start(game.saved());
    mgrBubbleGame.attackBubble(1);
  }
  if (bPaid) mgrBubbleGame.getReward(1);
  start(game.saved());
  duePrizes.payAll();
  expect(mgrBubbleGame.getBlood(1)).toBe(0);
  expect(mgrPlayer.getItemAmount(GEM)).toBe(gems + 5);
});

test('stages open in their order, one at a time, and start afresh when they open again', () => {
  expect(mgrBubbleGame.getNextStageId()).toBe(1);
  for (const id of [1, 2, 4, 3]) mgrBubbleGame.unlockStageId(id);
  // Stage 3 was opened last and is the current one, yet the next is 5: the first row whose id is
  // not in the unlocked list.
  expect(mgrBubbleGame.getNextStageId()).toBe(5);
  mgrBubbleGame.attackBubble(0);
  mgrBubbleGame.unlockStageId(3);
  expect(mgrBubbleGame.getStageProgress()).toEqual([0, 3]);
  mgrBubbleGame.finishStage();
  expect(mgrBubbleGame.getCurStageId()).toBe(0);
  for (let id = 5; id <= 10; id++) mgrBubbleGame.unlockStageId(id);
  expect(mgrBubbleGame.getNextStageId()).toBe(0);
});

test('a new day gives new free shots, in the middle of a stage; the badge calls while she can shoot', () => {
  mgrBubbleGame.unlockStageId(STAGE.id);
  mgrBubbleGame.attackBubble(0);
  useFreeShots();
  // The shirt of the popped bubble is kept but not yet paid, so the price is still 10: 10 gold is
  // just enough, 9 is not.
  own(GOLD, 10);
  expect(mgrBubbleGame.getBadgeCount()).toBe(1);
  own(GOLD, 9);
  expect(mgrBubbleGame.getBadgeCount()).toBe(0);
  mgrBubbleGame.saveRecord();
  const record = game.saved();
  start(record);
  expect(mgrBubbleGame.isFree()).toBe(false);
  // One day back in seconds: loading then clears the count of used shots but leaves the stage and
  // its bubbles alone.
  record.mgrBubbleGame.lastRefreshTime -= 86400;
  start(record);
  expect(mgrBubbleGame.isFree()).toBe(true);
  expect(mgrBubbleGame.getBadgeCount()).toBe(1);
  expect(mgrBubbleGame.getCurStageId()).toBe(STAGE.id);
  expect(mgrBubbleGame.getStageProgress()).toEqual([1, 3]);
});
