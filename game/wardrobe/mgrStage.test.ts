/*
 * Exercises mgrStage from scoring an outfit to walking through the whole story, with a fresh game
 * before each test. The scoring and wish tests replace table rows with small invented ones, so
 * that the expected numbers can be worked out by hand. The others play on the loaded tables and
 * observe the player's items, the messages sent and the tips shown.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { Const, mgrCfg, type Row, toolsState } from '../../script/qzframework';
import { PartType } from '../avatar/partType';
import { mgrPlayer } from '../economy/mgrPlayer';
import { freshGame } from '../testing/freshGame';
import { EStageRating, mgrStage } from './mgrStage';
import { listParts } from './roomParts';

const HARD_STAGE = 32;
let game: ReturnType<typeof freshGame>;

beforeEach(() => {
  game = freshGame([mgrPlayer, mgrStage]);
});
afterAll(() => vi.restoreAllMocks());

/** The best outfit for a stage of what she owns. */
function bestOutfit(stageId: number): number[] {
  const types = Array.from({ length: 8 }, (_, i) => i + 1);
  // listParts is expected to put the best part for the stage first; a type for which it lists
  // nothing gives undefined, which flatMap turns into no entry at all.
  const bestOf = (type: PartType) =>
    listParts({ type, stageId, bFree: false, tryPartIds: [], bTrials: false })[0];
  return types.flatMap((type) => bestOf(type)?.partId ?? []);
}

test('the score counts tags by the wishes of the stage and types by their weight', () => {
  const parts: Record<number, Partial<Row<'part_db'>>> = {
    1: { type: 1, score1: 10, score3: 4 },
    2: { type: 2, score1: 10 },
    3: { type: 3, score1: 99 },
    4: { type: PartType.face, score1: 99 },
  };
  vi.spyOn(mgrCfg, 'get_from_part_db').mockImplementation((id) => parts[Number(id)]);
  vi.spyOn(mgrCfg, 'get_from_stage_db').mockReturnValue({ tagWeights: [2, 0, 1], typeWeights: [1, 0.5] });
  // Part 1 gives (10 × 2 + 4 × 1) × 1 = 24 and part 2 gives 10 × 2 × 0.5 = 10, so both together
  // give 34. The same part listed twice counts twice, 48. Parts 3 and 4 have types without a
  // weight and 7777 has no row, so they add nothing.
  const scores = [[1], [2], [1, 2], [1, 1], [3, 4, 7777], []].map((ids) => mgrStage.calcScore(1, ids));
  expect(scores).toEqual([24, 10, 34, 48, 0, 0]);
});

test('passing pays each time, and moves the story the first time', () => {
  const ratings = game.hear('MSG_STAGE_RATING_CHAGNED');
  const stageId = mgrStage.getCurrentStageId();
  const { passReward, passScore } = mgrCfg.get_from_stage_db(stageId)!;
  expect(stageId).toBe(1);
  expect(mgrStage.getRating(stageId, passScore)).toBe(EStageRating.pass);
  // An empty outfit scores 0 and fails, which must leave progress, messages and rewards untouched.
  expect(mgrStage.finishStage(stageId, [])).toEqual({ stageId, rating: 0, rewards: [], score: 0 });
  expect(mgrStage.getStageProgress()).toBe(0);
  expect(ratings).toEqual([]);

  const gold = mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD);
  const outfit = bestOutfit(stageId);
  const result = mgrStage.finishStage(stageId, outfit, 2)!;
  // The bonus of 2 is added on top of what the outfit itself scores.
  expect(result.score).toBeCloseTo(mgrStage.calcScore(stageId, outfit) + 2);
  expect(result.rewards.map(({ itemId, amount }) => [itemId, amount])).toEqual(passReward);
  mgrStage.finishStage(stageId, outfit);
  // Both passes pay, so the gold grows by twice the first reward, while only the first pass sends
  // a rating message.
  expect(mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD) - gold).toBe(2 * passReward[0][1]);
  expect(ratings).toEqual([{ stageId, rating: 1 }]);
  expect(mgrStage.getCurrentStageId()).toBe(2);
  expect(game.saved().stage.stageProgress).toBe(1);
});

test('every commission of the story can be passed with her first clothes and the rewards before it; then old ones come back', () => {
  const total = mgrStage.getTotalStageCount();
  const passed: number[] = [];
  // The second condition limits the number of rounds, so the loop still ends if progress stops
  // moving.
  while (mgrStage.getStageProgress() < total && passed.length < total) {
    const stageId = mgrStage.getCurrentStageId();
    expect(mgrStage.finishStage(stageId, bestOutfit(stageId))!.rating).toBe(EStageRating.pass);
    passed.push(stageId);
  }
  expect(passed).toEqual(Array.from({ length: total }, (_, i) => i + 1));
  // With five last stages, a share of 0.5 lands on 2.5 and takes the third of them, total - 2;
  // 0.999 lands on 4.995 and takes the fifth.
  const drawn = [0, 0.5, 0.999].map((share) => {
    toolsState.chance = () => share;
    return mgrStage.getCurrentStageId();
  });
  expect(drawn).toEqual([total - 4, total - 2, total]);
  // Walking the story has passed the stages of the hard chapter as well, so none is left.
  expect(mgrStage.getHardStageId()).toBe(0);
});

test('a start costs energy, which never falls below nothing', () => {
  const stageId = 10;
  const { costs } = mgrCfg.get_from_stage_db(stageId)!;
  const energy = () => mgrPlayer.getItemAmount(Const.ITEM_ID_ENERGY);
  const full = energy();
  expect([mgrStage.checkStageCost(stageId), mgrStage.checkStageCost(7777)]).toEqual([true, false]);
  mgrStage.beginStage(stageId, true);
  mgrStage.beginStage(stageId);
  mgrStage.beginStage(7777);
  // Of the three starts only the second one costs energy: the first ignores the cost and the third
  // names an unknown stage.
  expect(full - energy()).toBe(costs);
  mgrPlayer.addItemAmount(Const.ITEM_ID_ENERGY, -energy(), 'test');
  expect(mgrStage.checkStageCost(stageId)).toBe(false);
  // beginStage does not check the balance itself; the amount stays at 0, yet the tip still names
  // the full cost.
  mgrStage.beginStage(stageId);
  expect(energy()).toBe(0);
  expect(game.takeShown('addGotItemTip')).toEqual([
    [Const.ITEM_ID_ENERGY, -costs],
    [Const.ITEM_ID_ENERGY, -costs],
  ]);
});

test('hard starts are counted by the day', () => {
  expect(mgrStage.getHardTodayInCount()).toBe(0);
  mgrStage.beginStage(HARD_STAGE, true);
  expect(mgrStage.calcChapterIdByStageId(HARD_STAGE)).toBe(999);
  expect(mgrStage.getHardTodayInCount()).toBe(1);
  // Moves the clock on by a whole day, so the next read falls on another day and resets the count.
  game.later(24 * 3600);
  expect(mgrStage.getHardTodayInCount()).toBe(0);
});

test('a stage shows one or two wishes, the stronger first', () => {
  const tags = (tagWeights: number[]) => {
    vi.spyOn(mgrCfg, 'get_from_stage_db').mockReturnValue({ tagWeights });
    return mgrStage.getRecommendTagsByStageId(1).map(({ index }) => index);
  };
  // Weights 3 and 1 give two wishes. In the second case the runner-up weighs 0 and is left out,
  // and a stage without weights gives none.
  expect([tags([0, 1, 0, 3]), tags([0, 0, 2]), tags([])]).toEqual([[3, 1], [2], []]);
});

test('stages open by goals or by force; chapters stay open', () => {
  mgrStage.forcePassStageIds[9] = true;
  const unlocked = [1, 9, 10, 7777].map((stageId) => mgrStage.tryBeginStage(stageId));
  // Stage 1 meets its goals, 9 is forced open, 10 still has goals to meet and 7777 does not exist;
  // each of the two refusals shows its own tip.
  expect(unlocked).toEqual([true, true, false, false]);
  expect(game.takeShown('showMsgTip')).toEqual([['尚未解锁'], ['stage not found!7777']]);
  // Chapters 1 and 5 are opened at load, 999 is not, and 0 stands for no chapter, which counts as
  // open.
  expect([1, 5, 999, 0].map((id) => mgrStage.isChapterOpen(id))).toEqual([true, true, false, true]);
});
