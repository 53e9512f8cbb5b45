/*
 * Checks the wardrobe's bookkeeping against the real tables: suit progress and rewards, new parts,
 * the last outfit, levels, tags, random outfits and comment counts. Each test starts from an empty
 * record with only the player and the wardrobe loaded. Parts are given through `mgrPlayer`, and
 * the tests then look at what `mgrPart` has made of it, often once more after `loadRecord` or in
 * the saved record.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { mgrCfg, toolsState } from '../../script/qzframework';
import type { PartType } from '../avatar/partType';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrSdk } from '../platform/mgrSdk';
import { freshGame } from '../testing/freshGame';
import { mgrPart } from './mgrPart';

const [FIRST, SECOND, THIRD] = [1001, 1002, 1003];
let game: ReturnType<typeof freshGame>;
let statistics: ReturnType<typeof vi.spyOn>;

/**
 * Skips what she already owns, so a second call with a whole suit adds just the pieces still
 * lacking.
 */
const gain = (partIds: readonly number[]) => {
  for (const partId of partIds)
    if (!mgrPlayer.getItemAmount(partId)) mgrPlayer.addItemAmount(partId, 1, 'gift');
};
const suit = (suitId: number) => mgrCfg.get_from_suit_db(suitId)!;

beforeEach(() => {
  game = freshGame([mgrPlayer, mgrPart]);
  // Has to follow `freshGame`, which restores all mocks and would take this spy away.
  statistics = vi.spyOn(mgrSdk, 'statisCommonEvent').mockImplementation(() => {});
});
afterAll(() => vi.restoreAllMocks());

test('a complete suit comes first, shows its badge and pays once', () => {
  const { partIds, staticPoint, collectionRewards } = suit(THIRD);
  // All but the first piece, so that the later `gain(partIds)` adds exactly the one that completes
  // the suit.
  gain(partIds.slice(1));
  expect(mgrPart.getBadgeCount()).toBe(0);
  expect(mgrPart.canObtainSuitReward(THIRD)).toBe(false);
  expect(mgrPart.getSuitProgress(THIRD)).toEqual([partIds.length - 1, partIds.length]);
  gain(partIds);
  expect(statistics).toHaveBeenCalledExactlyOnceWith(staticPoint, '1');
  expect(
    mgrPart
      .getSuitDatas()
      .slice(0, 3)
      .map(({ id }) => id),
  ).toEqual([THIRD, FIRST, SECOND]);
  expect(mgrPart.getBadgeCount()).toBe(1);

  const [itemId, amount] = collectionRewards[0];
  const before = mgrPlayer.getItemAmount(itemId);
  // Set up only after the gifts, so that the reward is the one payment it counts.
  const pay = vi.spyOn(mgrPlayer, 'addItemAmount');
  expect([mgrPart.obtainSuitReward(THIRD, 2), mgrPart.obtainSuitReward(THIRD)]).toEqual([true, false]);
  expect(pay).toHaveBeenCalledExactlyOnceWith(itemId, amount * 2, '50006');
  expect(mgrPlayer.getItemAmount(itemId)).toBe(before + amount * 2);
  // Nothing has been taken from the list since the start: the refusal of the incomplete suit comes
  // first, then that of the second claim.
  expect(game.takeShown('showMsgTip')).toEqual([['还没有收集完毕, 点击卡片查看详情'], ['已领取']]);
  expect(mgrPart.getBadgeCount()).toBe(0);
  expect(game.saved().mgr_part.getedRewardSuitIds).toEqual([THIRD]);
  expect(mgrPart.obtainSuitReward(7777)).toBe(false);
});

test('a part is new when it is owned for the first time, until it is looked at', () => {
  const [partId] = suit(SECOND).partIds;
  mgrPlayer.addItemAmount(partId, 1, 'gift');
  // The second copy must not enter the part in the list again.
  mgrPlayer.addItemAmount(partId, 1, 'gift');
  mgrPart.loadRecord();
  const { type } = mgrCfg.get_from_part_db(partId)!;
  expect(mgrPart.newPartIds).toEqual([partId]);
  expect(mgrPart.isNewPart(partId)).toBe(true);
  expect(mgrPart.isNewType(type)).toBe(true);
  mgrPart.deleteNewPart(partId);
  // Deleting a part that is no longer in the list must do no harm.
  mgrPart.deleteNewPart(partId);
  mgrPart.loadRecord();
  expect(mgrPart.getPartBadgeCount()).toBe(0);
});

test('the last outfit is kept, and can be had without what was only tried on', () => {
  const [own, tried] = suit(SECOND).partIds;
  gain([own]);
  mgrPart.setLastClothes([own, tried]);
  mgrPart.loadRecord();
  // Only `own` was gained, so `true` leaves `tried` out.
  expect([mgrPart.getLastClothes(), mgrPart.getLastClothes(true)]).toEqual([[own, tried], [own]]);
});

test('levels of outfits and of the whole wardrobe', () => {
  const parts = suit(SECOND).partIds.slice(0, 2);
  const levels = parts.map((id) => mgrCfg.get_from_part_db(id)!.level);
  // The id 7777 adds nothing to the sum and doesn't make it fail.
  expect(mgrPart.calcWeight([...parts, 7777])).toBe(levels[0] + levels[1]);
  const [owned, all] = mgrPart.getCollectionProgress();
  const average = mgrPart.getPartAverageLevel();
  gain(parts);
  expect(mgrPart.getCollectionProgress()).toEqual([owned + 2, all]);
  // The old average times the old count gives back the old sum. With an average of 2 over 4 parts
  // and new levels 3 and 5, that is (8 + 8) / 6, about 2.67; hence the comparison with a
  // tolerance.
  expect(mgrPart.getPartAverageLevel()).toBeCloseTo((average * owned + levels[0] + levels[1]) / (owned + 2));
  const wanted = mgrPart.getAllHavedPartIds();
  expect(wanted).toEqual(expect.arrayContaining(parts));
  expect(wanted.filter((id) => [11000, 12000, 13000, 1001000].includes(id))).toEqual([]);
});

test('a part shows its two best tags, lower tags first among equals and never the last one', () => {
  // Tag 11 has the highest score, 20, but is the last one and drops out. Tag 7 leads with 9; tags
  // 3 and 9 tie at 4, and the lower number takes the second place: [7, 3].
  const part = { id: 5, score3: 4, score7: 9, score9: 4, score11: 20 };
  vi.spyOn(mgrCfg, 'get_from_part_db').mockReturnValue(part);
  expect(mgrPart.getRecommendTagsByPartId(5).map(({ id }) => id)).toEqual([7, 3]);
});

test('generated players wear parts that they may have', () => {
  // Draws from both ends of the range, where an index that is off by one would show. `freshGame`
  // sets chance back to 0.5 for the next test.
  for (const share of [0, 0.999]) {
    toolsState.chance = () => share;
    const outfit = mgrPart._debugFillRandom().map((id) => mgrCfg.get_from_part_db(id)!);
    expect(outfit.map(({ type }) => type)).toEqual([1, 2, 3, 4, 7, 8]);
    expect(outfit.some(({ bIgnoreInGrade }) => bIgnoreInGrade)).toBe(false);
  }
  // A type without parts yields 0, not `undefined`.
  expect(mgrPart._getRandomPartIdByPartType(55 as PartType)).toBe(0);
});

test('comments grow by the minute on suits that were seen', () => {
  const start = mgrPart.getBarrageCount(FIRST);
  expect(start).toBeGreaterThanOrEqual(100);
  mgrPart.addBarragetCount(FIRST);
  // Runs 61 * 60 = 3660 frames of 1/60 second each, just over one minute on the game's clock.
  game.wait(61);
  // The 1 taken off is the comment she added herself; what is left has to come from the minute
  // that passed.
  expect(mgrPart.getBarrageCount(FIRST) - start - 1).toBeGreaterThanOrEqual(5);
  // Only the suit that got a comment is saved, and its id is a string because JSON keys are.
  expect(Object.keys(game.saved().mgr_part.suitBarrageCounts)).toEqual([String(FIRST)]);
});
