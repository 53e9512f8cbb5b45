import { format, isOneDay, MsgHandler, mgrCfg, type Row, time } from '../../script/qzframework';
import { calcTarget, getCountRule, goToDeed } from './achievementRules';
import { mgrAchievement } from './mgrAchievement';

/** Stored as numbers; what comes later is further on. */
export enum AchievementState {
  locked = 1,
  unlocked = 2,
  finished = 3,
  received = 4,
}

/** A goal that counts one kind of the player's deeds by the messages that tell of them. */
export class sAchievement extends MsgHandler {
  readonly template: Row<'achievement_db'>;
  count = 0;
  /** 0 until the first refresh. */
  maxCount = 0;
  state = AchievementState.unlocked;
  lastRefreshTime = 0;
  private readonly target: Row<'achievement_target_db'> | undefined;

  constructor(readonly id: number) {
    super();
    this.template = mgrCfg.get_from_achievement_db(id)!;
    this.target = mgrCfg.get_from_achievement_target_db(this.template.targetType);
    const countDeed = (payload: unknown) => this.onDeed(payload);
    const cmds = this.target?.cmds ?? [];
    this.registerListeners(Object.fromEntries(cmds.map((cmd) => [cmd, countDeed])));
    this.startProcMsg();
  }

  setState(state: AchievementState): void {
    this.state = state;
  }

  /** Takes the player to where the deed is done. */
  router(): void {
    goToDeed(this.target?.router ?? '', this.template);
  }

  private onDeed(payload: unknown): void {
    if (this.state !== AchievementState.unlocked) return;
    const count = getCountRule(this.template.targetType)(payload, this.template, this.count);
    if (count === undefined) return;
    this.count = count;
    if (this.count >= this.maxCount) this.finish();
    mgrAchievement.saveRecord();
  }

  private finish(): void {
    this.state = AchievementState.finished;
    this.announce();
  }

  private announce(): void {
    mgrAchievement.sendMsg('MSG_ACHIEVEMENT_STATE_CHANGED', { achievementId: this.id });
  }

  /**
   * Computes the target, begins a daily goal anew, and finishes a goal that is reached already: true when it did.
   * With a message name only kinds that count this message compute their target.
   */
  refreshState(cmd?: string): boolean {
    if (this.state !== AchievementState.unlocked && this.maxCount !== 0) return false;
    if (this.template.bDaily && !isOneDay(this.lastRefreshTime, time())) {
      this.count = 0;
      this.state = AchievementState.unlocked;
      this.lastRefreshTime = time();
      this.announce();
    }
    this.refreshCount(cmd);
    if (this.state !== AchievementState.unlocked || this.maxCount > this.count) return false;
    this.finish();
    return true;
  }

  refreshCount(cmd?: string): void {
    if (!this.target) {
      const text = 'sAchievement.refreshCount target not found! targetType = %s';
      console.warn(format(text, this.template.targetType));
      return;
    }
    if (cmd && !this.target.cmdHash[cmd]) return;
    const { calcCountHandlerName } = this.target;
    const maxCount = calcTarget(calcCountHandlerName, this.template);
    if (maxCount === undefined) {
      console.warn(format('sAchievement.refreshCount handler not found! handler = %s', calcCountHandlerName));
      return;
    }
    this.maxCount = maxCount;
  }
}
