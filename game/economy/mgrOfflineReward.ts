import { Manager, mgrRecord, stored, Timer, time } from '../../script/qzframework';
import { mgrRole } from './mgrRole';

/** Shorter absences earn nothing. */
export const OFFLINE_SETTLE_MIN_TIME = 60 * 60;
/** Absences together earn no more than this long. */
export const OFFLINE_MAX_TIME = 60 * 60 * 5;
/** Share of her output that the heroine earns while nobody is there. */
const OFFLINE_SHARE = 0.2;
const STAMP_SECONDS = 60;

/** Gold for the time in which the game was closed. */
export class mgrOfflineReward extends Manager {
  /** Gold a minute, as of the latest look at the reward. */
  static MINUTE_INCOME = 0;
  /** When the game was last known to run. */
  static goOfflineTime = 0;
  /** Seconds of the absences that are not paid yet. */
  static willSettlementOfflineTimeQueue: number[] = [];

  static override onLoad(): void {
    super.onLoad();
    mgrOfflineReward.loadRecord();
    mgrOfflineReward.trySettlementLastOfflineTime();
    // Saved together: a visit that ends at once must not leave the same absence to be counted again.
    mgrOfflineReward.stamp();
    Timer.callLoop(STAMP_SECONDS, mgrOfflineReward.stamp, true);
  }

  static override loadRecord(): void {
    super.loadRecord();
    const record = mgrRecord.read('offline_reward', {
      goOfflineTime: stored.number,
      willSettlementOfflineTimeQueue: stored.listOf(stored.number),
    });
    mgrOfflineReward.goOfflineTime = record.goOfflineTime || time();
    mgrOfflineReward.willSettlementOfflineTimeQueue = record.willSettlementOfflineTimeQueue ?? [];
    mgrOfflineReward.saveRecord();
  }

  static override saveRecord(): void {
    super.saveRecord();
    const { goOfflineTime, willSettlementOfflineTimeQueue } = mgrOfflineReward;
    mgrRecord.setData('offline_reward', { goOfflineTime, willSettlementOfflineTimeQueue });
  }

  private static stamp(): void {
    mgrOfflineReward.goOfflineTime = time();
    mgrOfflineReward.saveRecord();
  }

  static trySettlementLastOfflineTime(): boolean {
    const absence = Math.floor(time() - mgrOfflineReward.goOfflineTime);
    if (absence < OFFLINE_SETTLE_MIN_TIME) return false;
    mgrOfflineReward.willSettlementOfflineTimeQueue.push(absence);
    return true;
  }

  static getOfflineReward(): [seconds: number, gold: number] {
    const absences = mgrOfflineReward.willSettlementOfflineTimeQueue.reduce((sum, each) => sum + each, 0);
    const seconds = Math.min(absences, OFFLINE_MAX_TIME);
    mgrOfflineReward.MINUTE_INCOME = mgrRole.getUnitOutPut() * OFFLINE_SHARE * 60;
    return [seconds, Math.ceil((seconds / 60) * mgrOfflineReward.MINUTE_INCOME)];
  }

  /** The absences are paid. */
  static markOfflineRewardGeted(): void {
    mgrOfflineReward.willSettlementOfflineTimeQueue = [];
    mgrOfflineReward.stamp();
  }
}
