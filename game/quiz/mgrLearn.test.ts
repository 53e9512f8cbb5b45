/*
 * These tests run the learning manager without any view: practice answers, the reward of practice
 * and the exam. They share the static state of `mgrLearn`, so `beforeEach` clears the open
 * question by hand and has `freshGame` set up the managers anew. What the manager does is read
 * from its fields, from the messages and tips that `game` records, and from the saved record.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { Const, mgrCfg } from '../../script/qzframework';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrRole } from '../economy/mgrRole';
import { mgrSdk } from '../platform/mgrSdk';
import { mgrEating } from '../room/mgrEating';
import { freshGame } from '../testing/freshGame';
import { mgrLearn } from './mgrLearn';

afterAll(() => vi.restoreAllMocks());

let game: ReturnType<typeof freshGame>;
beforeEach(() => {
  mgrLearn.lastQuestion = undefined;
  game = freshGame([mgrPlayer, mgrSdk, mgrLearn, mgrEating, mgrRole]);
  // A large store of strength lets the cost of the answers be read off as a plain difference.
  mgrEating.progress = 100_000;
});

/**
 * Tries side 1 without using the question up, so `3 - rightIndex()` is the wrong side: 3 - 1 = 2
 * and 3 - 2 = 1.
 */
const rightIndex = () => {
  const question = mgrLearn.getQuestion(1);
  return mgrLearn.answerQuestionByQuestion(question, 1) ? 1 : 2;
};

test('a question stays until it is answered; right answers bring stars, all cost strength', () => {
  const { reduceEnergyEveryTime, addProgressEveryTime, totalProgress } = mgrCfg.get_from_learn_config_db(1)!;
  // Brings the gauge up to date.
  mgrLearn.getProgress();
  // One below the limit, so the first answer reaches or passes it and the second still counts.
  mgrLearn.progress = totalProgress - 1;
  const question = mgrLearn.getQuestion(1);
  // An exam question drawn in between must not replace the open one, and neither must another
  // level.
  mgrLearn.getQuestionByType(14);
  expect(mgrLearn.getQuestion(9)).toBe(question);
  const answers = game.hear('MSG_ANSWER_QUESTION');
  expect(mgrLearn.answerQuestion(rightIndex())).toBe(true);
  expect(mgrLearn.answerQuestion(1)).toBe(false);
  expect(game.takeShown('showMsgTip')).toEqual([['请稍等...']]);
  expect(mgrLearn.answerQuestion(3 - rightIndex())).toBe(false);
  expect(answers).toHaveLength(2);
  expect(mgrLearn.getLearnUpgradeProgress()[0]).toBe(1);
  expect(mgrLearn.rewardProgress).toBe(1);
  // The last answer may take her beyond tired.
  expect(mgrLearn.progress).toBe(totalProgress - 1 + 2 * addProgressEveryTime);
  expect(mgrLearn.getPercent()).toBeGreaterThan(100);
  expect(mgrEating.progress).toBe(100_000 - 2 * reduceEnergyEveryTime);
});

test('the reward of practice pays every box, and surplus answers are lost', () => {
  const { practiceCount } = mgrCfg.get_from_learn_level_db(1)!;
  for (let i = 1; i < practiceCount; i++) mgrLearn.addRewardProgress();
  expect(mgrLearn.canGetReward()).toBe(false);
  // The count ends at `practiceCount` + 2; the reward sets it to 0 and doesn't carry the 2 over.
  for (let i = 0; i < 3; i++) mgrLearn.addRewardProgress();
  expect(mgrLearn.canGetReward()).toBe(true);
  vi.spyOn(mgrPlayer, 'openItemBox').mockReturnValue({ itemId: Const.ITEM_ID_GOLD, amount: 4 });
  const before = mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD);
  mgrLearn.getReward();
  // Each mocked box holds 4 gold, so 8 means two boxes, gathered in a single tip.
  expect(mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD) - before).toBe(8);
  expect(game.takeShown('addGotItemTip')).toHaveLength(1);
  expect(mgrLearn.getRewardProgress()).toBe(0);
  expect(game.saved().mgrLearn.rewardProgress).toBe(0);
});

test('declining the exam costs the stars, passing it brings the next level', () => {
  mgrLearn.collectionStar(12);
  expect(mgrLearn.canStartUpgradeGame()).toBe(true);
  mgrLearn.cancleUpgradeGame();
  expect(mgrLearn.canStartUpgradeGame()).toBe(false);
  expect(game.saved().mgrLearn.curStarCount).toBe(0);
  expect(mgrLearn.settlementUpgrade(false).bSuccessful).toBe(false);
  expect(mgrLearn.getLevel()).toBe(1);
  expect(mgrLearn.settlementUpgrade(true).bSuccessful).toBe(true);
  expect(mgrLearn.getLevel()).toBe(2);
});
