/*
 * Checks goals and the tasks built on them against the real tables. The first half sends game
 * messages or changes the wallet and looks at what the goals have counted, also after a restart
 * and a reset. The second half plays whole turns of tasks, where `doTask` fills a goal directly,
 * so no messages are needed to reach it.
 */
import { afterAll, expect, test, vi } from 'vitest';
import { type Message, mgrCfg, mgrRecord, rowsOf, toolsState } from '../../script/qzframework';
import { mgrSdk } from '../platform/mgrSdk';
import { freshGame } from '../testing/freshGame';
import { mgrAchievement } from './mgrAchievement';
import { mgrPlayer } from './mgrPlayer';
import { mgrTask } from './mgrTask';
import { AchievementState } from './sAchievement';

afterAll(() => vi.restoreAllMocks());

const MANAGERS = [mgrPlayer, mgrSdk, mgrAchievement, mgrTask];
const goal = (aid: number) => mgrAchievement.getAchievement(aid)!;
const isDone = (aid: number) => mgrAchievement.isAchievementCompleted(aid);

test('a new player has every goal before her, and a way to each', () => {
  const game = freshGame(MANAGERS);
  // One goal for each row of the table.
  expect(mgrAchievement.achievements.size).toBe(rowsOf('achievement_db').length);
  for (const each of mgrAchievement.achievements.values()) {
    expect(each.state, `goal ${each.id}`).toBe(AchievementState.unlocked);
    expect(each.maxCount, `goal ${each.id}`).toBeGreaterThan(0);
    each.router();
    // Taking what was shown also clears it, so each goal answers for its own way alone.
    expect(game.takeShown(), `way of goal ${each.id}`).toHaveLength(1);
  }
});

// Each case gives a name, a goal, the messages sent and whether the goal is done afterwards. The
// refused cases differ from an accepted one in a single detail, such as another stage, another
// spot or another type.
test.each([
  ['a passed stage', 2, [['MSG_STAGE_RATING_CHAGNED', { stageId: 2, rating: 1 }]], false],
  ['a passed stage', 2, [['MSG_STAGE_RATING_CHAGNED', { stageId: 1, rating: 1 }]], true],
  ['taps on her feet', 2001, Array(3).fill(['MSG_CLICK_ROLE', { pos: 1 }]), false],
  ['taps on her feet', 2001, Array(3).fill(['MSG_CLICK_ROLE', { pos: 3 }]), true],
  ['a level jumped over', 3001, [['MSG_LEVEL_UP', { level: 10 }]], true],
  ['points of two games', 411, Array(2).fill(['MSG_DANCE_CHALLENGE_END', { score: 600 }]), true],
  ['a merge of another kind', 311, [['MSG_SYNTHETISE_FINISHED', { type: 2, level: 3 }]], false],
  ['the level of the latest merge', 311, [['MSG_SYNTHETISE_FINISHED', { type: 1, level: 3 }]], true],
  ['three questions', 112, Array(3).fill(['MSG_ANSWER_QUESTION']), true],
] as [string, number, Message[], boolean][])('%s: goal %i', (_name, aid, messages, done) => {
  const game = freshGame(MANAGERS);
  // A message is a tuple of its name and, where it has one, its payload.
  for (const message of messages) game.send(...message);
  expect(isDone(aid)).toBe(done);
});

test('spending counts, earning does not; it outlasts a restart but no reset', () => {
  const game = freshGame(MANAGERS);
  const changes = game.hear('MSG_ACHIEVEMENT_STATE_CHANGED');
  mgrPlayer.addItemAmount(2, 10000, 'gift');
  expect(goal(801).count).toBe(0);
  // 7000 passes the 5000 of goal 801 but not the target of goal 802, so just one change of state
  // is announced. The further 3000 below complete 802 as well.
  mgrPlayer.addItemAmount(2, -7000, 'test');
  expect(changes).toEqual([{ achievementId: 801 }]);
  expect(goal(802).count).toBe(7000);

  // The count of 7000 has to come back from the record; without it the later 3000 would not be
  // enough.
  freshGame(MANAGERS, game.saved());
  expect([isDone(801), isDone(802)]).toEqual([true, false]);
  mgrPlayer.addItemAmount(2, -3000, 'test');
  expect(isDone(802)).toBe(true);
  // After the reset the progress is gone, while the target of 5000 still comes from the table.
  mgrRecord.resetRecord();
  expect(isDone(801)).toBe(false);
  expect(goal(801).maxCount).toBe(5000);
});

/** Does the deeds of a task's goal until it is reached. */
function doTask(taskId: number): void {
  const target = mgrTask.getGoal(taskId)!;
  // The state follows the count only when it is refreshed, so setting the count alone would not
  // finish the task.
  target.count = target.maxCount;
  target.refreshState();
}

test('a turn whose earlier groups have got a new task since she left them can still be finished', () => {
  const curTurnCount = 13;
  const last = mgrCfg.get_from_task_round_db(curTurnCount, 'taskIds')!.length - 1;
  // She stands in the last group of round 13, with no task of the earlier groups recorded as done.
  freshGame(MANAGERS, { mgrTask: { curTurnCount, curGroupIndex: last, bCurTurnStarted: true } });
  // The limit of six groups makes a turn that cannot end fail at the check below instead of
  // looping forever.
  for (let group = 0; group < 6 && !mgrTask.isCurTurnFinished(); group++) {
    if (mgrTask.isCurGroupFinished()) mgrTask.startNewGroup();
    for (const taskId of mgrTask.getCurTaskIds()) {
      doTask(taskId);
      mgrTask.finishedTask(taskId);
    }
  }
  expect(mgrTask.isCurTurnFinished()).toBe(true);
});

test('turns: groups one after another, a gift that is paid once, and no end', () => {
  const game = freshGame(MANAGERS);
  toolsState.chance = Math.random;
  let turns = 0;
  mgrCfg.forDb_from_task_round_db(() => {
    turns++;
  });
  // Two turns more than the table has rows: from then on the turn count stays at the last row.
  for (let turn = 1; turn <= turns + 2; turn++) {
    expect(mgrTask.getCurTurnCount()).toBe(Math.min(turn, turns));
    expect(mgrTask.getBadgeCount()).toBe(0);
    mgrTask.startCurStory();
    while (!mgrTask.isCurTurnFinished()) {
      if (mgrTask.isCurGroupFinished()) mgrTask.startNewGroup();
      for (const taskId of mgrTask.getCurTaskIds()) {
        // The goal of a task may have been reached already, and then there is nothing left to do
        // for it.
        if (!mgrTask.isTaskFinished(taskId)) doTask(taskId);
        expect(mgrTask.getBadgeCount()).toBe(1);
        mgrTask.finishedTask(taskId);
        expect(mgrTask.isTaskReceived(taskId)).toBe(true);
      }
    }
    // Clears what was shown so far, so that only the tips of the gift are compared.
    game.takeShown();
    const rewards = mgrTask.settlementCurTurn();
    expect(rewards.length).toBeGreaterThan(0);
    expect(game.takeShown('addGotItemTip')).toEqual(rewards.map(({ itemId, amount }) => [itemId, amount]));
    // A second settlement of the same turn brings nothing.
    expect(mgrTask.settlementCurTurn()).toEqual([]);
    mgrTask.startNewTurn();
  }
});
