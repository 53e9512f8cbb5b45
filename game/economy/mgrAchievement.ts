/*
 * Keeps one `sAchievement` for each row of the goal table and stores their progress in the save
 * record. Loading builds the goals from the table, lays the saved state over them and refreshes
 * them all; a timer repeats the refresh when the day changes. A finished goal is paid through
 * `obtainReward`, which moves it on to received. The remaining methods answer questions about
 * single goals, categories and chains, a chain being the goals that share category and
 * subcategory.
 */
import { format, isOneDay, Manager, mgrCfg, mgrRecord, stored, Timer, time } from '../../script/qzframework';
import { giveItem } from './rewardBoxes';
import { AchievementState, sAchievement } from './sAchievement';

const storedGoal = stored.shape(
  {
    state: stored.where<AchievementState>((state) => typeof state === 'number' && state in AchievementState),
  },
  // Spending lowers the count of some goals, also below 0.
  { count: stored.numberFrom(Number.MIN_SAFE_INTEGER), lastRefreshTime: stored.number },
);

/** Owner of all goals. Tasks show them, and commissions open with them. */
export class mgrAchievement extends Manager {
  /** By id, rising. */
  static achievements = new Map<number, sAchievement>();
  /**
   * Not part of the record: it is 0 after each load, so the first tick of the timer refreshes the
   * goals once more.
   */
  static lastRefreshTime = 0;

  static override onLoad(): void {
    super.onLoad();
    mgrAchievement.loadRecord();
    Timer.callLoop(1, mgrAchievement.onTimer, true);
  }

  static override loadRecord(): void {
    super.loadRecord();
    // The old goals are stopped while the map still holds them; once it is replaced, nothing here
    // could reach them.
    for (const achievement of mgrAchievement.achievements.values()) achievement.stopProcMsg();
    mgrAchievement.achievements = new Map();
    mgrAchievement.lastRefreshTime = 0;
    const { achievementDatas } = mgrRecord.read('achievement', {
      achievementDatas: stored.mapOf(storedGoal),
    });
    // The table decides which goals exist. A row without saved data starts fresh, and saved data
    // without a row is dropped at the next save.
    mgrCfg.forDb_from_achievement_db((_key, { id }) => {
      const achievement = new sAchievement(id);
      const data = achievementDatas?.[id];
      if (data) {
        achievement.setState(data.state);
        achievement.count = data.count ?? 0;
        achievement.lastRefreshTime = data.lastRefreshTime ?? 0;
      }
      mgrAchievement.achievements.set(id, achievement);
    });
    mgrAchievement.refreshAchievement();
  }

  static override saveRecord(): void {
    super.saveRecord();
    const achievementDatas: Record<number, object> = {};
    for (const { id, state, lastRefreshTime, count } of mgrAchievement.achievements.values()) {
      // Only progress is stored; targets and rewards are read from the table.
      achievementDatas[id] = { state, lastRefreshTime, count };
    }
    mgrRecord.setData('achievement', { achievementDatas });
  }

  /** Looks at all goals: after loading, and when a new day begins. */
  static refreshAchievement(cmd?: string): void {
    let bFinished = false;
    for (const achievement of mgrAchievement.achievements.values()) {
      // No early exit, since each goal needs its refresh even after one has reported a change.
      if (achievement.refreshState(cmd)) bFinished = true;
    }
    if (bFinished) mgrAchievement.saveRecord();
  }

  private static onTimer(): void {
    // The timer ticks every second, but the work is done once a day.
    if (isOneDay(mgrAchievement.lastRefreshTime, time())) return;
    mgrAchievement.lastRefreshTime = time();
    mgrAchievement.refreshAchievement();
  }

  /** Pays what a finished goal brings, once. */
  static obtainReward(aid: number, reason: string): [itemId?: number, amount?: number] {
    const achievement = mgrAchievement.achievements.get(aid);
    if (!achievement) {
      console.warn(format('mgrAchievement.obtainReward, achievement not found! aid = %s', aid));
      return [undefined, undefined];
    }
    if (achievement.state !== AchievementState.finished) {
      const text = 'mgrAchievement.obtainReward, achievement state id not finished! aid = %s';
      console.warn(format(text, aid));
      return [undefined, undefined];
    }
    const { rewardItemId, rewardAmount } = achievement.template;
    // Marked and saved before the item is given. Should giving it lead to another call for the
    // same goal, that call finds it received and pays nothing.
    achievement.setState(AchievementState.received);
    mgrAchievement.saveRecord();
    // A goal without a reward item still becomes received.
    if (rewardItemId) giveItem(rewardItemId, rewardAmount, reason);
    return [rewardItemId, rewardAmount];
  }

  static getAchievement(aid: number): sAchievement | undefined {
    const achievement = mgrAchievement.achievements.get(aid);
    if (!achievement) {
      console.warn(format('mgrAchievement.getAchievement achievement not found, aid = %s', aid));
    }
    return achievement;
  }

  static isAchievementCompleted(aid?: number): boolean {
    // A missing id or 0 means no goal at all, which counts as not completed and gives no warning.
    if (!aid) return false;
    const state = mgrAchievement.getAchievement(aid)?.state ?? AchievementState.locked;
    // The comparison relies on the order of the states: received must rank above finished, and
    // locked below it.
    return state >= AchievementState.finished;
  }

  static isAchievementsAllCompleted(aids?: readonly number[]): boolean {
    // An empty list counts as completed, a missing one does not.
    return aids?.every((aid) => mgrAchievement.isAchievementCompleted(aid)) ?? false;
  }

  static getAchievementsByCategory(category: number): sAchievement[] {
    return [...mgrAchievement.achievements.values()].filter(({ template }) => template.category === category);
  }

  static getAchievementCanReceiveCount(category: number): number {
    const all = mgrAchievement.getAchievementsByCategory(category);
    return all.filter(({ state }) => state === AchievementState.finished).length;
  }

  /** The step at which each chain of a category stands. */
  static getShowAchievementsByCategory(category: number): sAchievement[] {
    const chains = new Map<number, sAchievement[]>();
    for (const achievement of mgrAchievement.getAchievementsByCategory(category)) {
      const { subCategory } = achievement.template;
      // Goals join their chain in the order of the map, which makes that order the order of the
      // steps.
      chains.set(subCategory, [...(chains.get(subCategory) ?? []), achievement]);
    }
    // Chains are sorted by subcategory, and each shows its first step that is not yet received.
    // With the states received, finished, unlocked that is the second; a chain received in full
    // shows its last step.
    return [...chains.entries()]
      .sort(([a], [b]) => a - b)
      .map(([, chain]) => chain.find(({ state }) => state !== AchievementState.received) ?? chain.at(-1)!);
  }

  /** Where a goal stands in its chain, counted from 1, and the chain's length. */
  static getAchievementLevel(achievementId: number): [position: number, length: number] {
    const achievement = mgrAchievement.getAchievement(achievementId);
    // An unknown goal is treated as a chain of its own.
    if (!achievement) return [1, 1];
    const { category, subCategory } = achievement.template;
    const all = mgrAchievement.getAchievementsByCategory(category);
    const chain = all.filter(({ template }) => template.subCategory === subCategory);
    // The second of five steps gives [2, 5].
    return [chain.indexOf(achievement) + 1, chain.length];
  }
}
