/*
 * Plays what a child does between her activities: she takes offline gold, signs in, empties the
 * jar, collects prizes, works on tasks and buys clothes. The Visit carries the clock, the limits
 * and the tally, while the managers hold the game's state. Tasks come before shopping, so what
 * they pay can go into clothes in the same pass.
 */
import { E_ACHIEVEMENT_TYPE as DEED } from '../../game/economy/achievementRules';
import { mgrAchievement } from '../../game/economy/mgrAchievement';
import { mgrOfflineReward } from '../../game/economy/mgrOfflineReward';
import { mgrRole } from '../../game/economy/mgrRole';
import { mgrShop, shopCategory } from '../../game/economy/mgrShop';
import { mgrSign } from '../../game/economy/mgrSign';
import { mgrTask } from '../../game/economy/mgrTask';
import { mgrPart } from '../../game/wardrobe/mgrPart';
import { Const, mgrCfg, rowsOf } from '../../script/qzframework';
import { TAKES } from './habits';
import { eat } from './room';
import type { Visit } from './visit';
import { canWorkFor } from './ways';

/** What she does whenever she passes through the hub. */

const JAR_SHAKES = 0.1;
const VIDEO_FACTOR = 3;

export function takeOfflineGold(visit: Visit): void {
  const [, gold] = mgrOfflineReward.getOfflineReward();
  if (gold <= 0) return;
  // Asked only when there is gold, so an empty reward uses up none of her videos. With 200 gold
  // waiting, a watched video makes it 600; when watch refuses, she gets the plain 200.
  const factor = visit.watch('double_offline') ? VIDEO_FACTOR : 1;
  visit.take([{ itemId: Const.ITEM_ID_GOLD, amount: gold * factor }]);
  mgrOfflineReward.markOfflineRewardGeted();
}

export function lookAround(visit: Visit): void {
  if (mgrSign.sign().bSuccessd) visit.wait(TAKES.way);
  if (mgrRole.getProgress() >= JAR_SHAKES) mgrRole.setttlementOutput();
  visit.seePrizes();
  doTasks(visit);
  shopForClothes(visit);
}

// ---- tasks

function doTasks(visit: Visit): void {
  if (!mgrTask.isCurTurnStarted()) {
    mgrTask.startCurTurn();
    if (mgrCfg.get_from_task_round_db(mgrTask.curTurnCount, 'storyId')) visit.wait(TAKES.story);
  }
  for (const taskId of mgrTask.getCurTaskIds()) {
    if (!mgrTask.isTaskFinished(taskId)) {
      if (!canWorkFor(taskId)) visit.deadEnds.add(`task ${taskId}`);
      runErrand(visit, taskId);
    }
    // Asked again because the errand may just have finished the task. One that is still open is
    // left for a later pass.
    if (!mgrTask.isTaskFinished(taskId)) continue;
    mgrTask.finishedTask(taskId);
    visit.count('tasks');
    visit.seePrizes();
  }
  if (mgrTask.isCurTurnFinished()) {
    mgrTask.settlementCurTurn();
    mgrTask.startNewTurn();
    visit.wait(TAKES.way);
  } else if (mgrTask.isCurGroupFinished()) mgrTask.startNewGroup();
  visit.seePrizes();
}

/** Deeds that only a screen tells of, and that cost nothing but time. */
const SMALL_DEEDS = new Set<number>([
  DEED.hubtouch,
  DEED.freeWear,
  DEED.danceEditor,
  DEED.joinPvp,
  DEED.takePhoton,
  DEED.recommentSuit,
  DEED.recommentPlayer,
]);

/** Does what a task asks when her usual round would not. */
function runErrand(visit: Visit, taskId: number): void {
  const goal = mgrAchievement.getAchievement(mgrCfg.get_from_task_db(taskId)!.aid)!;
  const { targetType, data1 } = goal.template;
  if (targetType === DEED.consumeItem && mgrCfg.get_from_food_db(data1)) eat(visit, data1);
  else if (targetType === DEED.harvestGold) mgrRole.setttlementOutput();
  else if (SMALL_DEEDS.has(targetType)) {
    const [message] = mgrCfg.get_from_achievement_target_db(targetType)!.cmds;
    // The message goes out once for each count of the goal, though the wait below is charged once.
    for (let i = 0; i < goal.maxCount; i++) visit.game.send(message as 'MSG_CLICK_ROLE', { pos: data1 });
    visit.wait(targetType === DEED.hubtouch ? TAKES.way : TAKES.errand);
  }
}

// ---- the shop

/** The clothes on sale that she lacks, the cheapest first. */
function clothesOnSale() {
  const missing = mgrShop.getAllShopItemListByCategory([shopCategory.part]).filter((row) => row._haved < 0);
  return missing.sort((a, b) => mgrShop.calcPrice(a.id) - mgrShop.calcPrice(b.id));
}

export const isSavingGold = () => clothesOnSale().some(({ priceUnit }) => priceUnit === Const.ITEM_ID_GOLD);

function shopForClothes(visit: Visit): void {
  // Gold is kept back for visit.pocket, while other currencies may go down to zero. A piece she
  // cannot afford does not end the loop, since a dearer one may be priced in another currency.
  for (const { id, priceUnit } of clothesOnSale())
    visit.buy(id, priceUnit === Const.ITEM_ID_GOLD ? visit.pocket : 0);
  // Comes after the purchases, so that a suit completed by one of them is rewarded in the same
  // pass.
  for (const { id } of rowsOf('suit_db')) {
    if (mgrPart.isSuitCollectionCompleted(id) && !mgrPart.isSuitRewardGeted(id)) mgrPart.obtainSuitReward(id);
  }
}
