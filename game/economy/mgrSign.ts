/*
 * Hands out the daily gifts and remembers how far the player has come. Three saved values carry
 * it: the day last signed, the gifts taken on it and the time of the latest one. Day and index for
 * now are derived from these, and together they pick a slot of sign_db, from which getState tells
 * whether a gift can be taken. sign goes through the same state before it pays.
 */
import { Const, isOneDay, Manager, mgrCfg, mgrRecord, stored, time } from '../../script/qzframework';
import { giveItem } from './rewardBoxes';

export enum SignState {
  canSign = 1,
  signed = 2,
  /**
   * No gift in the table for a day not yet begun, whereas signed means that today's gifts are used
   * up.
   */
  signOver = 3,
  waitGap = 4,
}

interface SignResult {
  bSuccessd: boolean;
  rewardItemId: number[];
  rewardAmount: number[];
}

/** After the last day the last week comes again. */
const LAST_DAY = 74;
/**
 * Day 74 is followed by day 68, so these seven days go round.
 */
const REPEAT_FROM_DAY = 68;

/** The daily sign-in: some gifts a day, one after the other with a pause between them. */
export class mgrSign extends Manager {
  static signedDay = 0;
  /** How many of that day's gifts have been taken. */
  static signedIndex = 0;
  static lastSignTime = 0;

  static override onLoad(): void {
    super.onLoad();
    mgrSign.loadRecord();
  }

  static override loadRecord(): void {
    super.loadRecord();
    const record = mgrRecord.read('sign', {
      signedDay: stored.idOf('sign_db'),
      signedIndex: stored.count,
      lastSignTime: stored.number,
    });
    mgrSign.signedDay = record.signedDay ?? 0;
    mgrSign.signedIndex = record.signedIndex ?? 0;
    mgrSign.lastSignTime = record.lastSignTime ?? 0;
  }

  static override saveRecord(): void {
    super.saveRecord();
    const { signedDay, signedIndex, lastSignTime } = mgrSign;
    mgrRecord.setData('sign', { signedDay, signedIndex, lastSignTime });
  }

  private static get isSignedToday(): boolean {
    return isOneDay(mgrSign.lastSignTime, time());
  }

  /**
   * Counts days signed, not calendar days: after day 5 comes day 6, even if a week was missed.
   */
  static getSignDay(): number {
    if (mgrSign.isSignedToday) return mgrSign.signedDay;
    return mgrSign.signedDay < LAST_DAY ? mgrSign.signedDay + 1 : REPEAT_FROM_DAY;
  }

  /**
   * Yesterday's index stays stored, but counts as 0 until the first gift of the new day overwrites
   * it.
   */
  static getSignIndex(): number {
    return mgrSign.isSignedToday ? mgrSign.signedIndex : 0;
  }

  private static getSlot() {
    return mgrCfg.get_from_sign_db(mgrSign.getSignDay(), mgrSign.getSignIndex());
  }

  static getState(): SignState {
    const slot = mgrSign.getSlot();
    if (!mgrSign.isSignedToday) return slot ? SignState.canSign : SignState.signOver;
    if (!slot) return SignState.signed;
    // The clock was set back: the pause begins anew, and doesn't last until the old time returns.
    mgrSign.lastSignTime = Math.min(mgrSign.lastSignTime, time());
    // With a gift taken at 1000 and a rewardGap of 300, the next is free from 1300 on.
    return mgrSign.lastSignTime + slot.rewardGap <= time() ? SignState.canSign : SignState.waitGap;
  }

  /** Seconds until the next gift of today. */
  static getRemainTime(): number {
    // Call getState first: it corrects a last time that lies in the future, and waitGap guarantees
    // a slot.
    if (mgrSign.getState() !== SignState.waitGap) return 0;
    return Math.max(mgrSign.lastSignTime + mgrSign.getSlot()!.rewardGap - time(), 0);
  }

  static getBadgeCout(): number {
    return mgrSign.getState() === SignState.canSign ? 1 : 0;
  }

  static getSignedDayCount(): number {
    return mgrSign.signedDay;
  }

  static sign(): SignResult {
    if (mgrSign.getState() !== SignState.canSign)
      return { bSuccessd: false, rewardItemId: [], rewardAmount: [] };
    const { rewardItemId, rewardAmount } = mgrSign.getSlot()!;
    const day = mgrSign.getSignDay();
    // Day and index must be read before lastSignTime changes. Otherwise today would already count
    // as signed, and yesterday's day and index would be carried on.
    mgrSign.signedIndex = mgrSign.getSignIndex() + 1;
    mgrSign.signedDay = day;
    mgrSign.lastSignTime = time();
    mgrSign.saveRecord();
    for (const [index, itemId] of rewardItemId.entries()) {
      giveItem(itemId, rewardAmount[index], itemId === Const.ITEM_ID_DIAMONDS ? '50004' : '签到');
    }
    mgrSign.sendMsg('MSG_SIGN');
    return { bSuccessd: true, rewardItemId: [...rewardItemId], rewardAmount: [...rewardAmount] };
  }
}
