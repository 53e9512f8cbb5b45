/*
 * Plays the child's time in her room: eating, answering questions, serving orders and dancing for
 * monsters. Studying, orders and ordinary monsters first pass through isFed, which feeds her and
 * tells whether she has the energy to go on. Chances and durations come from the habits, outcomes
 * go to the managers, and whatever stops her is noted in the visit's walls.
 */
import { mgrLearn } from '../../game/quiz/mgrLearn';
import { mgrEating } from '../../game/room/mgrEating';
import { mgrWork } from '../../game/room/mgrWork';
import { isOwned } from '../../game/wardrobe/mgrPart';
import { mgrStage } from '../../game/wardrobe/mgrStage';
import { Const, mgrCfg, rowsOf } from '../../script/qzframework';
import { SKILL, TAKES } from './habits';
import { held, luck, STRAWBERRY, type Visit } from './visit';

/** Table, desk and counter of her room. */

const HUNGRY = 0.2;
/**
 * She starts to eat below a fifth and stops at half, so at 0.3 she neither begins a meal nor
 * breaks one off.
 */
const CONTENT = 0.5;
const QUESTIONS_IN_A_ROW = 6;
/** Fewer parts of a suit are no outfit for a monster. */
const LEAST_PARTS = 4;

export function eat(visit: Visit, foodId: number): boolean {
  // The order matters: a full child buys nothing, and she pays only for food that she does not
  // hold.
  if (mgrEating.isFull() || (held(foodId) <= 0 && !visit.buy(foodId))) return false;
  mgrEating.eatFood(foodId);
  visit.wait(TAKES.meal);
  return true;
}

/** A hungry child eats first: what is on the table, else what she longs for. */
export function isFed(visit: Visit): boolean {
  const fill = () => mgrEating.getProgress() / mgrCfg.get_from_eat_config_db(1)!.totalProgress;
  if (fill() < HUNGRY) {
    visit.wait(TAKES.way);
    while (fill() < CONTENT) {
      const favourite = mgrEating.getFavoriteFoodId();
      const onTable = [favourite, ...rowsOf('food_db').map(({ id }) => id)].find((id) => held(id) > 0);
      if (held(Const.ITEM_ID_INTERACTION_ENERGY) > 0) mgrEating.addProgress();
      else if (!eat(visit, onTable ?? favourite) && !eat(visit, STRAWBERRY)) break;
    }
  }
  if (!mgrWork.isEnergyEnough()) visit.walls.add('hunger');
  return mgrWork.isEnergyEnough();
}

// ---- the desk

export function study(visit: Visit): void {
  visit.wait(TAKES.way);
  for (let i = 0; i < QUESTIONS_IN_A_ROW && !mgrLearn.isExhausted() && isFed(visit); i++) {
    // Answer 1 is tried to learn which of the two is right. The wrong one is then 3 - right: 2 for
    // 1, and 1 for 2.
    const right = mgrLearn.answerQuestionByQuestion(mgrLearn.getQuestion(mgrLearn.getLevel()), 1) ? 1 : 2;
    mgrLearn.answerQuestion(luck(SKILL.answer) ? right : 3 - right);
    visit.wait(TAKES.answer);
    if (mgrLearn.canGetReward()) {
      mgrLearn.getReward();
      visit.seeResult();
    }
    if (mgrLearn.canStartUpgradeGame()) sitExam(visit);
  }
}

function sitExam(visit: Visit): void {
  if (!mgrLearn.startUpgradeGame()) {
    mgrLearn.cancleUpgradeGame();
    visit.walls.add('the fee of a learning exam');
    return;
  }
  const { examinationQuestionTypes } = mgrCfg.get_from_learn_level_db(mgrLearn.getLevel())!;
  // One wrong answer fails the exam, so with 5 questions at 0.85 each she passes about 44 times in
  // 100.
  const isPassed = examinationQuestionTypes.every(() => luck(SKILL.answer));
  visit.wait(TAKES.learnExam);
  mgrLearn.settlementUpgrade(isPassed);
  visit.seeResult();
}

// ---- the counter

export function serveOrder(visit: Visit): void {
  const order = mgrWork.getOrder();
  if (!order || mgrWork.getOrderCd() > 0 || !isFed(visit)) return;
  mgrWork.takeOrder();
  const parts = order.customers.flatMap(({ partIds }) => partIds).length;
  // Two customers with three parts each take 6 + 22 + 4 * 6 = 52 seconds.
  visit.wait(TAKES.way + TAKES.order + TAKES.orderedPart * parts);
  mgrWork.settlementCurOrder(luck(SKILL.order));
  visit.seeResult();
}

export function meetMonster(visit: Visit): void {
  const specialId = mgrWork.getSpecialTaskMonsterId();
  // A special monster goes first and waits for neither cooldown nor food. Losing to it is not
  // noted as a wall.
  if (specialId) {
    danceFor(visit, specialId, true);
  } else if (mgrWork.getMonsterCd() <= 0 && isFed(visit)) {
    mgrWork.startFight();
    const monsterId = mgrWork.getCurMonsterId();
    if (!danceFor(visit, monsterId, false)) visit.walls.add(`monster ${monsterId}`);
  }
}

/** She dances in the suit that the monster likes best, and lets the companions line up by themselves. */
function danceFor(visit: Visit, monsterId: number, bSpecial: boolean): boolean {
  const { stageId } = mgrCfg.get_from_monster_db(monsterId)!;
  const outfits = rowsOf('suit_db')
    .map(({ partIds }) => partIds.filter(isOwned))
    .filter((partIds) => partIds.length >= LEAST_PARTS);
  const outfitValue = Math.max(...outfits.map((partIds) => Math.floor(mgrStage.calcScore(stageId, partIds))));
  // Must come before the settlement, which reads the line-up from curDistributionResult.
  mgrWork.autoDistributionDanceActions();
  const result = mgrWork.settlementMonster(mgrWork.curDistributionResult, outfitValue, {
    monsterId,
    bSpecial,
  });
  visit.wait(TAKES.way + TAKES.monster);
  visit.count(result.bSuccessful ? 'fights won' : 'fights lost');
  visit.seeResult();
  return result.bSuccessful;
}
