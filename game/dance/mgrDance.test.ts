/*
 * Checks her dancing against the config tables: what a practice pays, how stars and gold open an
 * exam, how a score moves her level, and how new dances get their names. `freshGame` begins each
 * test, and a second call with the data saved by the first plays the part of a restart. Where
 * amounts matter, `openItemBox` gives fixed prizes so that gold can be counted exactly, while
 * prices, needs and pass scores are read from the tables.
 */
import { afterAll, expect, test, vi } from 'vitest';
import { Const, mgrCfg } from '../../script/qzframework';
import { mgrGuide } from '../../script/qzframework/view';
import { duePrizes } from '../economy/duePrizes';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrRole } from '../economy/mgrRole';
import { mgrShop } from '../economy/mgrShop';
import { mgrChannel } from '../platform/mgrChannel';
import { mgrSdk } from '../platform/mgrSdk';
import { freshGame } from '../testing/freshGame';
import { mgrDance } from './mgrDance';

afterAll(() => vi.restoreAllMocks());

const MANAGERS = [mgrPlayer, mgrSdk, mgrShop, mgrChannel, mgrDance, mgrRole];
const { ITEM_ID_GOLD: GOLD } = Const;

test('a practice has five exercises, in the tutorial two certain ones', () => {
  freshGame(MANAGERS);
  expect(mgrDance.getRandomPracticeActions()).toHaveLength(5);
  // The five random exercises had to be drawn before this, because a running guide replaces them
  // with the fixed pair, in that order.
  vi.spyOn(mgrGuide, 'isGuiding').mockReturnValue(true);
  expect(mgrDance.getRandomPracticeActions().map(({ id }) => id)).toEqual([9, 7]);
});

test('a practice opens the boxes of her level, shows each item once and tires her, but not beyond', () => {
  const game = freshGame(MANAGERS);
  const { totalProgress } = mgrCfg.get_from_dance_config_db(1)!;
  // At level 1 a practice opens box 401 twice and box 426 once. That makes 2 x 7 = 14 gold, joined
  // in one tip, and 7 of item 60 in another.
  const opened = vi.spyOn(mgrPlayer, 'openItemBox').mockImplementation((boxId) => ({
    itemId: boxId === 401 ? GOLD : 60,
    amount: 7,
  }));
  const before = mgrPlayer.getItemAmount(GOLD);
  const finished = game.hear('MSG_PRACTICE_FINISHED');
  // No gift was kept beforehand, so each call counts its practice itself: ten messages, twenty
  // tips and 10 x 14 = 140 gold, while the progress stops at its total.
  for (let i = 0; i < 10; i++) mgrDance.settlementPractice();
  expect(opened.mock.calls.slice(0, 3)).toEqual([[401], [401], [426]]);
  expect(mgrPlayer.getItemAmount(GOLD) - before).toBe(140);
  const tips = game.takeShown('addGotItemTip').map(([itemId, amount]) => [itemId, amount]);
  expect(tips.slice(0, 2)).toEqual([
    [GOLD, 14],
    [60, 7],
  ]);
  expect(tips).toHaveLength(20);
  expect(finished).toHaveLength(10);
  expect(mgrDance.progress).toBe(totalProgress);
});

test.each([
  ['is opened', true],
  ['is left behind', false],
])('the gift of a practice that %s is paid once', (_how, bOpened) => {
  const game = freshGame(MANAGERS);
  vi.spyOn(mgrPlayer, 'openItemBox').mockReturnValue({ itemId: GOLD, amount: 7 });
  const boxes = mgrCfg.get_from_dance_level_db(1)!.practiceDanceRewardBoxIds;
  // Has to be worked out before anything is kept or paid, as it starts from the gold she holds
  // now. Each box gives 7 gold here, so three boxes add 21.
  const expected = boxes.reduce((gold, [, count]) => gold + 7 * count, mgrPlayer.getItemAmount(GOLD));
  mgrDance.keepPracticeGift();
  if (bOpened) mgrDance.settlementPractice();
  // After the restart `payAll` pays a gift that is still kept. One that she opened was taken out
  // of keeping first, so it adds nothing more.
  freshGame(MANAGERS, game.saved());
  duePrizes.payAll();
  expect(mgrPlayer.getItemAmount(GOLD)).toBe(expected);
});

test('stars lead to the exam, which costs gold and all stars', () => {
  // A saved level of 0 falls back to 1, whose row is read below.
  const game = freshGame(MANAGERS, { mgrDance: { relevel: 0 } });
  const { needCollectStarCount, upgradeConsume } = mgrCfg.get_from_dance_level_db(1)!;
  const [, price] = upgradeConsume;
  mgrDance.collectionStar(needCollectStarCount - 1);
  expect(mgrDance.canStartUpgradeGame()).toBe(false);
  // Goes four stars beyond the need; the exam later takes these as well and leaves 0.
  mgrDance.collectionStar(5);
  expect(mgrDance.relevel).toBe(1);
  expect(mgrDance.canStartUpgradeGame()).toBe(true);
  // One gold short, the exam is refused with a tip. The stars stay, since the next try succeeds
  // without new ones.
  mgrPlayer._setItemAmount(GOLD, price - 1);
  expect(mgrDance.startUpgradeGame()).toBe(false);
  expect(game.takeShown('showItemTip')).toHaveLength(1);
  mgrPlayer._setItemAmount(GOLD, price);
  expect(mgrDance.startUpgradeGame()).toBe(true);
  expect(mgrPlayer.getItemAmount(GOLD)).toBe(0);
  expect(mgrDance.getDanceUpgradeProgress()).toEqual([0, needCollectStarCount]);
});

test('the pass score passes; at the last level she stays', () => {
  const game = freshGame(MANAGERS);
  const score = mgrCfg.get_from_dance_level_db(1, 'upgradePassScore')!;
  const exams = game.hear('MSG_DANCE_UPGRADE_FINISHED');
  expect(mgrDance.settlementUpgrade(score - 1).bSuccessful).toBe(false);
  expect(mgrDance.relevel).toBe(1);
  // Pays the failed exam's prize before the items are copied, so the comparison below concerns the
  // passed exam alone: judging it names rewards but does not hand them over.
  mgrDance.payExamPrize();
  const held = JSON.stringify(mgrPlayer.items);
  const passed = mgrDance.settlementUpgrade(score);
  const ids = passed.rewards.map(({ itemId }) => itemId);
  expect(passed.bSuccessful).toBe(true);
  expect(game.saved().mgrDance.relevel).toBe(2);
  expect(exams).toHaveLength(2);
  expect(ids.length).toBeGreaterThan(0);
  expect(ids).toEqual([...ids].sort((a, b) => a - b));
  expect(JSON.stringify(mgrPlayer.items)).toBe(held);
  // Climbs to the last level, where a pass still counts as successful but has no level to lead to.
  while (mgrDance.hasNextLevel(mgrDance.relevel)) mgrDance.upgrade();
  const last = mgrDance.relevel;
  expect(mgrDance.settlementUpgrade(1e6).bSuccessful).toBe(true);
  expect(mgrDance.relevel).toBe(last);
});

test('a new dance takes a free name only', () => {
  freshGame([]);
  mgrDance.setDanceTemplates([{ id: 1, name: 'dance01', danceAnis: [] }]);
  expect(mgrDance.createNewDance('dance01')).toBeUndefined();
  const made = mgrDance.createNewDance('dance02')!;
  expect(mgrDance.getDanceInfoByName('dance02')).toEqual(made);
  expect(mgrDance.getDanceInfoById(made.id)).toEqual(made);
  // Null empties the list, and a name that is not found gives null, whereas a refused creation
  // gives undefined.
  mgrDance.setDanceTemplates(null);
  expect(mgrDance.getDanceInfoByName('dance01')).toBeNull();
});
