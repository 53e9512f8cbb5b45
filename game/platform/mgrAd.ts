import { type Node2D, stage } from '../../engine/2d';
import {
  isOneDay,
  Manager,
  mgrAlu,
  mgrCfg,
  mgrRecord,
  mgrSound,
  parseJson,
  type Row,
  random,
  stored,
  Timer,
  time,
} from '../../script/qzframework';
import { mgrGuide, mgrTip } from '../../script/qzframework/view';
import { mgrPlayer } from '../economy/mgrPlayer';
import { type AdRewardEntry, drawAdRewards } from './adRewards';
import { mgrCop } from './mgrCop';
import { ADV_ID, mgrSdk } from './mgrSdk';

type AdEvent = Row<'ad_event_db'>;

/** Travels with a request and comes back with its reply: what the asking view passed, and these two. */
export interface AdUserData extends Record<string, unknown> {
  adEventId: string;
  serialNumber: number;
}

/** Payload of `MSG_AD_EVENT_SUCCESSD`. */
export interface AdEventSuccessData {
  adEventId: string;
  userData: AdUserData;
}

interface AdRequest {
  userData: AdUserData;
  isAnswered: boolean;
  /** Tells her to watch the advert. It makes no sense once there is an answer, and would lie under the next tip. */
  tip?: Node2D;
}

/** A platform that never answers must not keep the screen blocked: longer than most videos. */
const ANSWER_SECONDS = 90;

/** The number of a row, or the remote switch that takes its place whenever the row names one. */
const tunable = (ownValue: number, copKey: string) => (copKey ? mgrCop.getNumberValue(copKey) : ownValue);

/**
 * Advert events: every advert is a row of the event table that says how often it may run, what it pays and what
 * happens around it. A view asks whether its event can run, triggers it when the player wants, and hears
 * `MSG_AD_EVENT_SUCCESSD` when the advert has been seen.
 */
export class mgrAd extends Manager {
  static AD_VIDEO_VALID_COUNT = 1;
  static AD_EVENT_SERIAL_NUMBER = 0;

  /** Seconds since the epoch, by cool-down group, or by event for those without one. */
  static lastFinishedTimes: Record<string, number> = {};
  static finishCounts: Record<string, number> = {};
  /** How often native interstitials have shrunk their close button today, and their interval counter. */
  static todayNativeInsertScaleCount = 0;
  static todayNativeInsertScaleIntervalCount = 0;
  static todayNativeInsertLastScaleTime = 0;

  /**
   * Requests that have not succeeded, by serial number. Only these can, each once: no reply pays what nobody asked
   * for. A platform may report a failure, or news of its own, before the success.
   */
  private static readonly unpaid = new Map<number, AdRequest>();

  static override onLoad(): void {
    super.onLoad();
    mgrAd.loadRecord();
    mgrAd.registerListeners({
      MSG_SDK_OPEN_ADV_RESULT: mgrAd.onMsgSdkOpenAdvResult,
      MSG_SDK_ADV_VALID_COUNT: mgrAd.onMsgSdkAdvValidCount,
    });
    if (!isOneDay(mgrAd.todayNativeInsertLastScaleTime, time())) {
      mgrAd.todayNativeInsertScaleCount = 0;
      mgrAd.todayNativeInsertScaleIntervalCount = 0;
      mgrAd.todayNativeInsertLastScaleTime = time();
    }
  }

  static override loadRecord(): void {
    super.loadRecord();
    const record = mgrRecord.read('ad', {
      lastFinishedTimes: stored.mapOf(stored.number),
      finishCounts: stored.mapOf(stored.count),
      todayNativeInsertScaleCount: stored.count,
      todayNativeInsertScaleIntervalCount: stored.count,
      todayNativeInsertLastScaleTime: stored.number,
    });
    mgrAd.lastFinishedTimes = record.lastFinishedTimes ?? {};
    mgrAd.finishCounts = record.finishCounts ?? {};
    mgrAd.todayNativeInsertScaleCount = record.todayNativeInsertScaleCount ?? 0;
    mgrAd.todayNativeInsertScaleIntervalCount = record.todayNativeInsertScaleIntervalCount ?? 0;
    mgrAd.todayNativeInsertLastScaleTime = record.todayNativeInsertLastScaleTime ?? 0;
  }

  static override saveRecord(): void {
    super.saveRecord();
    mgrRecord.setData('ad', {
      lastFinishedTimes: mgrAd.lastFinishedTimes,
      finishCounts: mgrAd.finishCounts,
      todayNativeInsertScaleCount: mgrAd.todayNativeInsertScaleCount,
      todayNativeInsertScaleIntervalCount: mgrAd.todayNativeInsertScaleIntervalCount,
      todayNativeInsertLastScaleTime: mgrAd.todayNativeInsertLastScaleTime,
    });
  }

  // ---- may it run?

  static preCheckCanTriggerAdEvent(adEventId: string): boolean {
    return mgrAd.preCheckAdNoCd(adEventId) && mgrAd.getAdEventRemainCd(adEventId) <= 0;
  }

  /** All checks but the cool-down, for offers that stay visible with a countdown. Draws the chance anew. */
  static preCheckAdNoCd(adEventId: string): boolean {
    const row = mgrCfg.get_from_ad_event_db(adEventId);
    if (!row || mgrGuide.isGuiding() || !mgrGuide.isAllGuideFinished()) return false;
    if (!mgrAd.isAdTypeValid(adEventId) || !mgrAlu.check(row.aluId)) return false;
    if (random(100) > tunable(row.ratio, row.ratioFromCopKey)) return false;
    if (row.wipeItemId > 0 && mgrPlayer.getItemAmount(row.wipeItemId) > 0) return false;
    return mgrAd.getAdEventRemainCount(adEventId) > 0;
  }

  static isAdTypeValid(adEventId: string): boolean {
    const isVideo = mgrCfg.get_from_ad_event_db(adEventId, 'advId') === ADV_ID.video;
    return !isVideo || mgrAd.AD_VIDEO_VALID_COUNT > 0;
  }

  /** Plays left today; 1 for an event without a limit. */
  static getAdEventRemainCount(adEventId: string): number {
    const row = mgrCfg.get_from_ad_event_db(adEventId);
    if (!row || !mgrAlu.check(row.aluId)) return 0;
    if (tunable(row.ratio, row.ratioFromCopKey) <= 0) return 0;
    const limit = tunable(row.remainCount, row.remianCountFromCop);
    if (limit <= 0) return 1;
    mgrAd.forgetYesterday(adEventId);
    return Math.max(limit - (mgrAd.finishCounts[adEventId] ?? 0), 0);
  }

  /** The day of the count is that of the event's stamp: call it before the event gets a new one. */
  private static forgetYesterday(adEventId: string): void {
    if (!isOneDay(mgrAd.getStamp(adEventId), time())) mgrAd.finishCounts[adEventId] = 0;
  }

  static getCdByAdEventId(adEventId: string): number {
    const row = mgrCfg.get_from_ad_event_db(adEventId);
    return row ? tunable(row.cd, row.cdFromCopKey) : 0;
  }

  static getLastFinishedTime(adEventId: string): number {
    return mgrAd.getStamp(mgrCfg.get_from_ad_event_db(adEventId, 'cdGroup') || adEventId);
  }

  /** Seconds of the cool-down that are left. */
  static getAdEventRemainCd(adEventId: string): number {
    const cd = mgrAd.getCdByAdEventId(adEventId);
    return cd > 0 ? Math.max(mgrAd.getLastFinishedTime(adEventId) + cd - time(), 0) : 0;
  }

  /** Starts the cool-down, also without a play: when the player declines an offer. */
  static markFinished(adEventId: string): void {
    const row = mgrCfg.get_from_ad_event_db(adEventId);
    if (!row) return;
    mgrAd.forgetYesterday(adEventId);
    mgrAd.lastFinishedTimes[row.cdGroup || adEventId] = time();
    mgrAd.saveRecord();
  }

  private static getStamp(key: string): number {
    const stamp = mgrAd.lastFinishedTimes[key] ?? 0;
    if (stamp <= time()) return stamp;
    // The clock was set back: the cool-down runs from now, not until the old time returns.
    mgrAd.lastFinishedTimes[key] = time();
    return mgrAd.lastFinishedTimes[key];
  }

  // ---- the run

  /** `bIgnoreCheck`: the checks ran when the offer was built, and the chance is not drawn again. */
  static triggerAdEvent(
    adEventId: string,
    param?: Record<string, unknown> | null,
    bIgnoreCheck = false,
  ): void {
    const row = mgrCfg.get_from_ad_event_db(adEventId);
    if (!row || (!bIgnoreCheck && !mgrAd.preCheckCanTriggerAdEvent(adEventId))) return;
    if (mgrAd.getAdEventRemainCd(adEventId) > 0) {
      mgrTip.showMsgTip('冷却中,请稍后再试');
      return;
    }
    if (mgrGuide.isGuiding()) return;
    const serialNumber = mgrAd.AD_EVENT_SERIAL_NUMBER++;
    const userData: AdUserData = { ...row.param, ...param, adEventId, serialNumber };
    const request: AdRequest = { userData, isAnswered: false };
    mgrAd.unpaid.set(serialNumber, request);
    if (row.bPauseSound) mgrSound.pauseSound('mgrAd');
    if (row.bRecordCdWhenTrigger) mgrAd.markFinished(adEventId);
    if (row.advId === ADV_ID.video) {
      mgrTip.showLoadingTip('advertisement');
      request.tip = mgrTip.showMsgTip('看完广告才能获得奖励哦!');
      Timer.callLater(ANSWER_SECONDS, () => {
        if (!request.isAnswered) mgrAd.stopWaiting();
      });
    }
    mgrSdk.openAdv(row.advId, JSON.stringify(userData), row.id);
    if (row.statisticsSdkEvent) mgrSdk.statisVideoPointEvent(row.statisticsSdkEvent, 2);
  }

  /** Gives the player back what the advert took: sound and touch. */
  private static release(row: AdEvent): void {
    if (row.bPauseSound) mgrSound.resumeSound('mgrAd');
    if (row.type === 'video') mgrTip.hideLoadingTip('advertisement');
  }

  /** A long video may still lie over the page. It takes her touches, so the next that comes here says that it is gone. */
  private static stopWaiting(): void {
    mgrTip.hideLoadingTip('advertisement');
    stage.on('touch', mgrAd, mgrAd.onTouchGame);
  }

  private static onTouchGame(): void {
    stage.off('touch', mgrAd, mgrAd.onTouchGame);
    mgrSound.resumeSound('mgrAd');
  }

  static onMsgSdkAdvValidCount(e: { video: number }): void {
    mgrAd.AD_VIDEO_VALID_COUNT = e.video;
  }

  static onMsgSdkOpenAdvResult(e: { code?: unknown; msg?: string; userData?: string }): void {
    const userData = parseJson(e.userData) as Partial<AdUserData> | null;
    const row = mgrCfg.get_from_ad_event_db(userData?.adEventId ?? '');
    if (!row) {
      console.warn('[warn] mgrAd.onMsgSdkOpenAdvResult, unknown advert', e);
      return;
    }
    mgrAd.release(row);
    const serialNumber = Number(userData?.serialNumber);
    const request = mgrAd.unpaid.get(serialNumber);
    if (request) request.isAnswered = true;
    request?.tip?.destroy();
    const code = Number.parseInt(String(e.code), 10);
    if (code === 1) mgrAd.markFinished(row.id);
    if (code === row.successCode) {
      if (request?.userData.adEventId === row.id) mgrAd._doAdEventSuccessdLogic(row, request.userData);
      else console.warn('[warn] mgrAd.onMsgSdkOpenAdvResult, nobody waits for this advert', e);
    } else if (e.msg && row.advId === ADV_ID.video) mgrTip.showMsgTip(e.msg);
  }

  private static _doAdEventSuccessdLogic(row: AdEvent, userData: AdUserData): void {
    mgrAd.unpaid.delete(userData.serialNumber);
    const tips = drawAdRewards((userData['rewards'] ?? []) as AdRewardEntry[], row.coinStatisPoint);
    if (tips.length > 0) mgrTip.addGotItemTipGroup(tips);
    mgrAd.finishCounts[row.id] = (mgrAd.finishCounts[row.id] ?? 0) + 1;
    const success: AdEventSuccessData = { adEventId: row.id, userData };
    mgrAd.sendMsg('MSG_AD_EVENT_SUCCESSD', success);
  }

  // ---- closing

  static closeAdvByType(type: keyof typeof ADV_ID): void {
    mgrSdk.closeAdv(ADV_ID[type]);
  }

  static closeAdv(adEventId: string): void {
    const advId = mgrCfg.get_from_ad_event_db(adEventId, 'advId');
    if (advId) mgrSdk.closeAdv(advId);
  }
}
