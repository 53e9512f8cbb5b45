import { Const, isOneDay, mgrCfg, mgrRecord, stored, Timer, time } from '../../script/qzframework';
import { mgrDirector, mgrGuide, mgrTip } from '../../script/qzframework/view';
import { duePrizes } from '../economy/duePrizes';
import { mgrPlayer } from '../economy/mgrPlayer';
import { ChannelInfo } from './channelInfo';
import { readGoods } from './goods';
import { mgrCop } from './mgrCop';
import { mgrSdk } from './mgrSdk';

const SHARE_DELAY_SECONDS = 3;
const SHORTCUT_REWARD = 50;
/** The shop row that lists what a daily subscription pays. */
const SUBSCRIPTION_ROW = 101;
/** Hour of the next day at which a subscription ends. */
const SUBSCRIPTION_END_HOUR = 18;
/** A platform that sells subscriptions brings this dialog. */
const SUBSCRIBE_DIALOG = 'vDailySubDialog';

interface Outcome {
  bSuccessful: boolean;
}

/** A kind of sharing that pays diamonds a few times a day. */
interface RewardedShare {
  /** Item that counts the rewards left. */
  countItemId: number;
  getAmount(): number;
  message: 'MSG_SHARE_SUCCESSFUL' | 'MSG_SHARE_VIDEO_SUCCESSFUL';
}

/**
 * The platform that the game runs on: what may be offered there (sharing, recording, other games, a shortcut, a
 * subscription), and the rewards for it. These are paid when the platform reports success, never on a tap.
 */
export class mgrChannel extends ChannelInfo {
  static readonly RewardShareCount = 10;
  static readonly RewardVideoShareCount = 10;

  static _userOpenVideoRecord = true;
  static _isGetWxgzhReward = false;
  static bTakedInstallShortCut = false;
  /** Milliseconds since the epoch; 0 without a subscription. */
  static subscribeOutOfTheTime = 0;

  static _isSupportInstallShortcut = false;
  static _isInstallShortcutHasPrompt = false;
  static bTipedInstallShortCut = false;
  static _isNeedAlertWxgzhReward = false;
  static lastAutoPopSubscribeDialogTimeFromHub = 0;
  static lastAutoPopSubscribeDialogTimeFromRest = 0;

  static override onLoad(): void {
    super.onLoad();
    mgrChannel.loadRecord();
    mgrChannel.registerListeners({
      MSG_SDK_SHARE_RESULT: mgrChannel.onMsgShareResult,
      MSG_SDK_SHARE_VIDEO_RESULT: mgrChannel.onMsgShareVideoResult,
      MSG_SDK_APP_SHARE_RESULT: mgrChannel.onMsgAppShareResult,
      MSG_SDK_INSTALL_SHORTCUT_RESULT: mgrChannel.onMsgInstallShortcutResult,
      MSG_SDK_GET_SHORTCUT_STATE_RESULT: mgrChannel.onMsgShortcutState,
      MSG_SDK_WX_GZH_ENTER: mgrChannel.onMsgWxgzhEnter,
      MSG_ON_ADD_SUBSCRIBE_RESULT: mgrChannel.onMsgSubscribed,
      MSG_SDK_JUMP_OTHER_GAME_REWARD_RESULT: mgrChannel.onMsgJumpOtherGameRewardResult,
    });
  }

  static override loadRecord(): void {
    super.loadRecord();
    const record = mgrRecord.read('channel', {
      _userOpenVideoRecord: stored.flag,
      _isGetWxgzhReward: stored.flag,
      bTakedInstallShortCut: stored.flag,
      subscribeOutOfTheTime: stored.number,
    });
    mgrChannel._userOpenVideoRecord = record._userOpenVideoRecord ?? true;
    mgrChannel._isGetWxgzhReward = record._isGetWxgzhReward ?? false;
    mgrChannel.bTakedInstallShortCut = record.bTakedInstallShortCut ?? false;
    mgrChannel.subscribeOutOfTheTime = record.subscribeOutOfTheTime ?? 0;
    mgrChannel.endSubscription();
  }

  static override saveRecord(): void {
    super.saveRecord();
    mgrRecord.setData('channel', {
      _userOpenVideoRecord: mgrChannel._userOpenVideoRecord,
      _isGetWxgzhReward: mgrChannel._isGetWxgzhReward,
      bTakedInstallShortCut: mgrChannel.bTakedInstallShortCut,
      subscribeOutOfTheTime: mgrChannel.subscribeOutOfTheTime,
    });
  }

  // ---- what may be offered

  static canShare(): boolean {
    return !mgrGuide.isGuiding() && mgrCop.getNumberValue('b_share') === 1 && mgrChannel._isShareEnabled;
  }

  static haveVideoRecord(): boolean {
    return mgrCop.get('b_record_video') === '1' && mgrChannel._isSupportRecordShare;
  }

  static canUseVideoRecord(): boolean {
    return mgrChannel.haveVideoRecord() && mgrChannel._userOpenVideoRecord;
  }

  static setUserOpenVideoRecord(isOpen: boolean): void {
    mgrChannel._userOpenVideoRecord = Boolean(isOpen);
    mgrChannel.saveRecord();
  }

  static getUserOpenVideoRecord(): boolean {
    return mgrChannel._userOpenVideoRecord;
  }

  /** Diamonds for the next share; 0 when none can be earned now. */
  static getShareRewardAmount(): number {
    const isLeft = mgrPlayer.getItemAmount(Const.ITEM_ID_SHARE_COUNT) > 0;
    return isLeft && mgrChannel.canShare() ? mgrChannel.RewardShareCount : 0;
  }

  static getRecordRewardAmount(): number {
    const isLeft = mgrPlayer.getItemAmount(Const.ITEM_ID_VIDEO_SHARE_COUNT) > 0;
    return isLeft && mgrChannel.canUseVideoRecord() ? mgrChannel.RewardVideoShareCount : 0;
  }

  static getInstallShortCutRewardCount(): number {
    return SHORTCUT_REWARD;
  }

  static isTakedInstallShortCutReward(): boolean {
    return mgrChannel.bTakedInstallShortCut;
  }

  static isNeedAlertWxgzh(): boolean {
    return mgrChannel._isNeedAlertWxgzhReward;
  }

  // ---- sharing

  private static readonly share: RewardedShare = {
    countItemId: Const.ITEM_ID_SHARE_COUNT,
    getAmount: () => mgrChannel.getShareRewardAmount(),
    message: 'MSG_SHARE_SUCCESSFUL',
  };
  private static readonly shareVideo: RewardedShare = {
    countItemId: Const.ITEM_ID_VIDEO_SHARE_COUNT,
    getAmount: () => mgrChannel.getRecordRewardAmount(),
    message: 'MSG_SHARE_VIDEO_SUCCESSFUL',
  };

  private static onMsgShareResult(e: Outcome): void {
    if (e.bSuccessful) Timer.callLater(SHARE_DELAY_SECONDS, mgrChannel.earnShare(mgrChannel.share));
    else mgrTip.showMsgTip('分享失败');
  }

  private static onMsgShareVideoResult(e: Outcome): void {
    if (e.bSuccessful) mgrChannel.earnShare(mgrChannel.shareVideo)();
    else mgrTip.showMsgTip('分享失败');
  }

  private static onMsgAppShareResult(e: Outcome): void {
    if (e.bSuccessful) mgrTip.showMsgTip('分享成功!!!');
  }

  /** The reward is safe at once: the page may not outlive her visit to another app. The answer pays and presents it. */
  private static earnShare({ countItemId, getAmount, message }: RewardedShare): () => void {
    const isRewarded = mgrPlayer.getItemAmount(countItemId) > 0;
    if (isRewarded) {
      duePrizes.keep(message, [{ itemId: Const.ITEM_ID_DIAMONDS, amount: getAmount() }], '分享成功');
      mgrPlayer.addItemAmount(countItemId, -1, '分享成功');
    }
    return () => {
      mgrTip.showMsgTip('分享成功');
      if (!isRewarded) return;
      for (const paid of duePrizes.pay(message)) mgrTip.addGotItemTipGroup([{ ...paid, amountSteps: [] }]);
      mgrChannel.sendMsg(message);
    };
  }

  /** Pays diamonds and presents them. */
  private static payDiamonds(amount: number, reason: string): void {
    mgrPlayer.addItemAmount(Const.ITEM_ID_DIAMONDS, amount, reason);
    mgrTip.addGotItemTip(Const.ITEM_ID_DIAMONDS, amount);
  }

  // ---- a shortcut on the desktop

  private static onMsgShortcutState(e: { state: unknown; bHasPrompt: boolean }): void {
    mgrChannel._isSupportInstallShortcut = Number(e.state) === 1;
    mgrChannel._isInstallShortcutHasPrompt = e.bHasPrompt;
  }

  /** Offers the shortcut once a run; true when it did. */
  static tipInstallShortCut(): boolean {
    const isSettled = mgrChannel.bTakedInstallShortCut || mgrChannel.bTipedInstallShortCut;
    if (!mgrChannel._isSupportInstallShortcut || isSettled) return false;
    mgrChannel.bTipedInstallShortCut = true;
    if (mgrChannel._isInstallShortcutHasPrompt) mgrSdk.installShortcut();
    else mgrTip.alertPrompt1('', '添加桌面,获得50钻石!', '好的', () => mgrSdk.installShortcut());
    return true;
  }

  private static onMsgInstallShortcutResult(e: { code?: unknown; msg?: string }): void {
    if (e.msg) mgrTip.showMsgTip(e.msg);
    if (mgrChannel.bTakedInstallShortCut || ![1, 2].includes(Number(e.code))) return;
    mgrChannel.bTakedInstallShortCut = true;
    mgrChannel.saveRecord();
    mgrChannel.payDiamonds(SHORTCUT_REWARD, '添加到桌面快捷方式奖励');
    mgrChannel.sendMsg('MSG_SDK_INSTALL_SHORT_CUT_SUC');
  }

  // ---- the official account

  private static onMsgWxgzhEnter(e: { bInit: boolean }): void {
    if (mgrChannel._isGetWxgzhReward) return;
    if (e.bInit) mgrChannel._isNeedAlertWxgzhReward = true;
    else mgrChannel.takeWxgzhReward();
  }

  static takeWxgzhReward(): number {
    mgrChannel._isNeedAlertWxgzhReward = false;
    mgrChannel._isGetWxgzhReward = true;
    mgrChannel.payDiamonds(mgrChannel.RewardVideoShareCount, '微信公众号奖励');
    mgrChannel.saveRecord();
    return mgrChannel.RewardVideoShareCount;
  }

  // ---- the daily subscription

  private static onMsgSubscribed(): void {
    for (const [itemId, amount, flag] of mgrCfg.get_from_shop_template_db(SUBSCRIPTION_ROW)?.items ?? []) {
      mgrPlayer.addItemAmount(itemId, amount, '每日订阅奖励');
      if (Number(flag) !== 1) mgrTip.addGotItemTip(itemId, amount);
    }
    const end = new Date(time() * 1000);
    end.setDate(end.getDate() + 1);
    end.setHours(SUBSCRIPTION_END_HOUR, 0, 0, 0);
    mgrChannel.subscribeOutOfTheTime = end.getTime();
    mgrChannel.saveRecord();
  }

  /** What is left of a subscription goes with it, once: later thread is the player's own. */
  private static endSubscription(): void {
    const end = mgrChannel.subscribeOutOfTheTime;
    if (!end || time() * 1000 <= end) return;
    mgrChannel.subscribeOutOfTheTime = 0;
    mgrChannel.saveRecord();
    mgrPlayer._setItemAmount(Const.ITEM_ID_SYNTHETISE_MAT, 0);
  }

  static isSupportSubscribe(): boolean {
    return mgrChannel._isSupportSubscribe && mgrCop.getNumberValue('b_show_sub') === 1;
  }

  static tryShowSubscribeDialogFromHub(): boolean {
    return mgrChannel.tryShowSubscribeDialog('lastAutoPopSubscribeDialogTimeFromHub');
  }

  static tryShowSubscribeDialogFromRest(): boolean {
    return mgrChannel.tryShowSubscribeDialog('lastAutoPopSubscribeDialogTimeFromRest');
  }

  private static tryShowSubscribeDialog(
    stamp: 'lastAutoPopSubscribeDialogTimeFromHub' | 'lastAutoPopSubscribeDialogTimeFromRest',
  ): boolean {
    if (isOneDay(mgrChannel[stamp], time())) return false;
    if (!mgrChannel.isSupportSubscribe() || mgrPlayer.getItemAmount(Const.ITEM_ID_DIAMONDS) > 0) return false;
    mgrChannel[stamp] = time();
    mgrDirector.openByName(SUBSCRIBE_DIALOG);
    return true;
  }

  // ---- other games

  private static onMsgJumpOtherGameRewardResult(e: { rewards?: [itemId: unknown, count: unknown][] }): void {
    const [reward] = e.rewards ?? [];
    if (!reward) {
      console.error('onMsgJumpOtherGameRewardResult no rewards:', e.rewards);
      return;
    }
    const goods = readGoods(...reward);
    if (!goods) return;
    mgrPlayer.addItemAmount(goods.itemId, goods.amount, '激励互推');
    mgrTip.addGotItemTip(goods.itemId, goods.amount);
  }
}
