import { Const, Manager, mgrCfg, mgrRecord, stored } from '../../script/qzframework';
import { mgrSdk } from '../platform/mgrSdk';
import { mgrAchievement } from './mgrAchievement';
import { mgrPlayer } from './mgrPlayer';
import { mgrStory } from './mgrStory';
import { giveItem, type Reward } from './rewardBoxes';
import { AchievementState, type sAchievement } from './sAchievement';

/** Reasons of a turn's rewards; the numbers are statistics points. */
const REWARD_REASONS: Record<number, string> = {
  [Const.ITEM_ID_GOLD]: '40003',
  [Const.ITEM_ID_DIAMONDS]: '50003',
};
const STATIS_TASK_TAKEN = 801;
const STATIS_GIFT_OPENED = 804;

const aidOf = (taskId: number) => mgrCfg.get_from_task_db(taskId, 'aid') ?? 0;

/**
 * Tasks come in turns, each with a story before it and a gift behind it. A turn shows its tasks group by group.
 * Every task is a goal of the achievements, whose state is the task's.
 */
export class mgrTask extends Manager {
  static curTurnCount = 1;
  static curGroupIndex = 0;
  static bCurTurnStarted = false;
  static bCurTurnGotReward = false;

  static override onLoad(): void {
    super.onLoad();
    mgrTask.loadRecord();
  }

  static override loadRecord(): void {
    super.loadRecord();
    const record = mgrRecord.read('mgrTask', {
      curTurnCount: stored.idOf('task_round_db'),
      curGroupIndex: stored.count,
      bCurTurnStarted: stored.flag,
      bCurTurnGotReward: stored.flag,
    });
    mgrTask.curTurnCount = record.curTurnCount || 1;
    mgrTask.curGroupIndex = Math.min(record.curGroupIndex ?? 0, mgrTask.groups.length);
    mgrTask.bCurTurnStarted = record.bCurTurnStarted || false;
    mgrTask.bCurTurnGotReward = record.bCurTurnGotReward || false;
  }

  static override saveRecord(): void {
    super.saveRecord();
    const { curTurnCount, curGroupIndex, bCurTurnStarted, bCurTurnGotReward } = mgrTask;
    mgrRecord.setData('mgrTask', { curTurnCount, curGroupIndex, bCurTurnStarted, bCurTurnGotReward });
  }

  // ---- where the player stands

  static getCurTurnCount(): number {
    return mgrTask.curTurnCount;
  }

  static getCurTurnIndex(): number {
    return mgrTask.curGroupIndex;
  }

  private static get groups(): number[][] {
    return mgrCfg.get_from_task_round_db(mgrTask.curTurnCount, 'taskIds') ?? [];
  }

  private static get curGroup(): number[] {
    return mgrTask.groups[mgrTask.curGroupIndex] ?? [];
  }

  static getCurProgress(): [cur: number, max: number] {
    const taskIds = mgrTask.groups.flat();
    return [taskIds.filter(mgrTask.isTaskReceived).length, taskIds.length];
  }

  static getGoal(taskId: number): sAchievement | undefined {
    return mgrAchievement.getAchievement(aidOf(taskId));
  }

  /** Its goal is reached, and it can be taken. */
  static isTaskFinished(taskId: number): boolean {
    return mgrTask.getGoal(taskId)?.state === AchievementState.finished;
  }

  static isTaskReceived(taskId: number): boolean {
    return mgrTask.getGoal(taskId)?.state === AchievementState.received;
  }

  static getCurTaskIds(): number[] {
    return mgrTask.curGroup.filter((taskId) => !mgrTask.isTaskReceived(taskId));
  }

  static isCurGroupFinished(): boolean {
    return mgrTask.getCurTaskIds().length === 0;
  }

  static isCurTurnFinished(): boolean {
    const [cur, max] = mgrTask.getCurProgress();
    return cur === max;
  }

  static isCurTurnStarted(): boolean {
    return mgrTask.bCurTurnStarted;
  }

  static isCurTurnGotReward(): boolean {
    return mgrTask.bCurTurnGotReward;
  }

  static getBadgeCount(): number {
    return mgrTask.bCurTurnStarted && mgrTask.getCurTaskIds().some(mgrTask.isTaskFinished) ? 1 : 0;
  }

  // ---- turns and groups

  /** Starts the turn; `callback` follows its story. */
  static startCurStory(callback?: () => void): void {
    mgrTask.startCurTurn();
    const storyId = mgrCfg.get_from_task_round_db(mgrTask.curTurnCount, 'storyId');
    if (storyId) mgrStory.startWithStoryId(storyId, { bShowSkip: false, finishCallback: () => callback?.() });
    else callback?.();
  }

  static startCurTurn(): void {
    mgrTask.bCurTurnStarted = true;
    mgrTask.curGroupIndex = 0;
    mgrTask.resetCurGroupTask();
    mgrTask.saveRecord();
  }

  /** Behind the last group the first comes again: the tables may have given it a task since she left it. */
  static startNewGroup(): void {
    mgrTask.curGroupIndex++;
    if (mgrTask.curGroupIndex >= mgrTask.groups.length) mgrTask.curGroupIndex = 0;
    mgrTask.resetCurGroupTask();
    mgrTask.saveRecord();
  }

  /** The last turn comes again and again. */
  static startNewTurn(): void {
    if (mgrCfg.get_from_task_round_db(mgrTask.curTurnCount + 1)) mgrTask.curTurnCount++;
    mgrTask.bCurTurnStarted = false;
    mgrTask.bCurTurnGotReward = false;
    mgrTask.curGroupIndex = 0;
    mgrTask.saveRecord();
  }

  static resetCurGroupTask(): void {
    for (const taskId of mgrTask.curGroup) {
      const goal = mgrCfg.get_from_task_db(taskId, 'bReset') && mgrTask.getGoal(taskId);
      if (!goal) continue;
      goal.setState(AchievementState.unlocked);
      goal.count = 0;
    }
    mgrAchievement.saveRecord();
  }

  // ---- rewards

  static finishedTask(taskId: number): void {
    mgrAchievement.obtainReward(aidOf(taskId), '任务');
    mgrSdk.statisCommonEvent(STATIS_TASK_TAKEN);
  }

  /** Opens the turn's gift, once, and gives what was in it. */
  static settlementCurTurn(): Reward[] {
    if (mgrTask.bCurTurnGotReward) return [];
    mgrTask.bCurTurnGotReward = true;
    mgrTask.saveRecord();
    const boxIds = mgrCfg.get_from_task_round_db(mgrTask.curTurnCount, 'rewardBoxId') ?? [];
    const rewards = boxIds.map(mgrPlayer.openItemBox);
    for (const { itemId, amount } of rewards) giveItem(itemId, amount, REWARD_REASONS[itemId] ?? '任务');
    mgrSdk.statisCommonEvent(STATIS_GIFT_OPENED);
    return rewards;
  }
}
