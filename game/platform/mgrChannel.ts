/*
 * Holds what is known about the platform and answers which features can be offered, often by
 * joining a platform flag with a switch from mgrCop. Flags, channel name and the list of other
 * games come in through setters; the results of shares, shortcuts and subscriptions arrive as
 * messages registered in onLoad. The handlers pay in player items, and one-time rewards are marked
 * in the saved record. Loading that record also ends a subscription that has run out, while state
 * outside the record starts afresh with each run.
 */
import { Const, isOneDay, Manager, mgrCfg, mgrRecord, stored, Timer, time } from '../../script/qzframework';
import { mgrDirector, mgrGuide, mgrTip } from '../../script/qzframework/view';
import { mgrPlayer } from '../economy/mgrPlayer';
import { ChannelName, FindMeBgUrl, shareImgUrl } from './channelNames';
import { readGoods } from './goods';
import { mgrCop } from './mgrCop';
import { mgrSdk } from './mgrSdk';
import { readGames } from './otherGames';
import { RewardedShare } from './rewardedShare';
import type { Reply } from './sdkReplies';

/**
 * Applies to ordinary shares; the payout for a shared video is called without a delay.
 */
const SHARE_DELAY_SECONDS = 3;
/**
 * The prompt in tipInstallShortCut has the number 50 written into its text, so the two have to
 * change together.
 */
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

/** A game of the same family that this one can recommend. */
export interface InterPushEntry {
  /**
   * Taken from the `index` of the entry in the platform's jump information.
   */
  gameId: string;
  url: string;
}

/**
 * Only the number 1 switches a feature on; 0, 2 or any other value counts as off.
 */
const isOn = (key: string) => mgrCop.getNumberValue(key) === 1;
/**
 * Returns a function so that the name is read at each call. The checks are built while the class
 * is being set up, before setChannelName can run; comparing right there would fix them to the
 * debug name.
 */
const isNamed = (name: string) => () => mgrChannel._channelName === name;

/**
 * The platform that the game runs on: what may be offered there (sharing, recording, other games, a shortcut, a
 * subscription), and the rewards for it. These are paid when the platform reports success, never on a tap.
 */
export class mgrChannel extends Manager {
  static _channelName: string = ChannelName.debug;
  static interPushConfig: InterPushEntry[] = [];

  /**
   * The fields from here to _isSupportChannelMoreGameBox are filled by setChannelFlags. Until it
   * runs, payment too is off, although the flag's default in the platform's answer is on.
   */
  static _cardType: number | undefined;
  static _isThirdExit = false;
  static _isAbout = false;
  static _isMoreGame = false;
  static _isQZMoreGame = false;
  static _isShowUrlAdIcon = false;
  static _isPayEnabled = false;
  static _isShareEnabled = false;
  static _isUseSdkRank = false;
  static _isSupportRecordShare = false;
  static _isSupportClipboardData = false;
  static _isSupportFindMinigames = false;
  static _isSupportRecommendationBtn = false;
  static _isJumpLeisureEnabled = false;
  static _isSupportSubscribe = false;
  static _isSupportChannelMoreGameBox = false;

  /**
   * Diamonds for one share, not a number of shares. How many shares still pay is held by the item
   * ITEM_ID_SHARE_COUNT.
   */
  static readonly RewardShareCount = 10;
  /**
   * Also the reward for the official account, so a change here alters both.
   */
  static readonly RewardVideoShareCount = 10;

  /**
   * This field and the next three make up the saved record. Another one that should outlast the
   * run has to be added to both loadRecord and saveRecord.
   */
  static _userOpenVideoRecord = true;
  static _isGetWxgzhReward = false;
  static bTakedInstallShortCut = false;
  /** Milliseconds since the epoch; 0 without a subscription. */
  static subscribeOutOfTheTime = 0;

  static _isSupportInstallShortcut = false;
  static _isInstallShortcutHasPrompt = false;
  /**
   * Says only that the offer was made in this run and isn't saved, unlike bTakedInstallShortCut,
   * which marks the reward as paid for good.
   */
  static bTipedInstallShortCut = false;
  static _isNeedAlertWxgzhReward = false;
  static lastAutoPopSubscribeDialogTimeFromHub = 0;
  static lastAutoPopSubscribeDialogTimeFromRest = 0;

  static override onLoad(): void {
    super.onLoad();
    // The record comes before the listeners, so that a result which arrives finds out whether its
    // reward has already been paid.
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
    // Recording is on until the player switches it off, hence the different default. The ?? keeps
    // a stored false, which || would turn back into true.
    mgrChannel._userOpenVideoRecord = record._userOpenVideoRecord ?? true;
    mgrChannel._isGetWxgzhReward = record._isGetWxgzhReward ?? false;
    mgrChannel.bTakedInstallShortCut = record.bTakedInstallShortCut ?? false;
    mgrChannel.subscribeOutOfTheTime = record.subscribeOutOfTheTime ?? 0;
    // Has to come last: ending a subscription saves the record, and with the fields above still
    // unset that would write defaults over the player's data.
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

  // ---- what the platform says about itself

  /** Takes the flags of the channel information; payment is on unless it is switched off. */
  static setChannelFlags(info: Reply): void {
    // Each call replaces the whole set. A flag that is absent from the answer becomes false, even
    // if an earlier answer had it on.
    mgrChannel._cardType = info.cardType;
    mgrChannel._isThirdExit = Boolean(info.isThirdExit);
    mgrChannel._isAbout = Boolean(info.isAbout);
    mgrChannel._isMoreGame = Boolean(info.isMoreGame);
    mgrChannel._isQZMoreGame = Boolean(info.isQZMoreGame);
    mgrChannel._isShowUrlAdIcon = Boolean(info.isShowUrlAdIcon);
    // The default covers null and undefined only; a 0 or false from the platform still switches
    // payment off.
    mgrChannel._isPayEnabled = Boolean(info.isPayEnabled ?? true);
    mgrChannel._isShareEnabled = Boolean(info.isShareEnabled);
    mgrChannel._isUseSdkRank = Boolean(info.isUseSdkRank);
    mgrChannel._isSupportRecordShare = Boolean(info.isSupportRecordShare);
    mgrChannel._isSupportClipboardData = Boolean(info.isSupportClipboardData);
    mgrChannel._isSupportFindMinigames = Boolean(info.isSupportFindMinigames);
    mgrChannel._isSupportRecommendationBtn = Boolean(info.isSupportRecommendationBtn);
    mgrChannel._isJumpLeisureEnabled = Boolean(info.isJumpLeisureEnabled);
    mgrChannel._isSupportSubscribe = Boolean(info.isSupportSubscribe);
    mgrChannel._isSupportChannelMoreGameBox = Boolean(info.isSupportChannelMoreGameBox);
  }

  static setChannelName(name?: string): void {
    // An empty name also falls back to debug, which ?? would let through.
    mgrChannel._channelName = name || ChannelName.debug;
  }

  static setInterPushConfig(jumpInfo: unknown): void {
    // The new list takes the place of the old one; nothing is merged.
    mgrChannel.interPushConfig = readGames(jumpInfo).map(({ index, url }) => ({ gameId: index, url }));
  }

  static getInterPushConfig(): InterPushEntry[] {
    return mgrChannel.interPushConfig;
  }

  static isChannel4399 = isNamed(ChannelName.game4399);
  static isChannelBaidu = isNamed(ChannelName.baidu);
  static isChannelFunHeadline = isNamed(ChannelName.funheadline);
  static isChannelPlatformToutiao = isNamed(ChannelName.toutiao);
  /**
   * Tests the same name as isChannelPlatformToutiao, so both give the same answer.
   */
  static isChannelHeadline = isNamed(ChannelName.toutiao);
  static isChannelPlatformDouyin = isNamed(ChannelName.douyin);
  static isChannelIqiyi = isNamed(ChannelName.iqiyi);
  static isChannelKaixin = isNamed(ChannelName.kaixin);
  static isChannelOppo = isNamed(ChannelName.oppo);
  static isChannelQQ = isNamed(ChannelName.qq);
  static isChannelVivo = isNamed(ChannelName.vivo);
  static isChannelWeixin = isNamed(ChannelName.weixin);
  static isChannelXiaomi = isNamed(ChannelName.xiaomi);
  static isChannelUc = isNamed(ChannelName.uc);
  static isChannelHuawei = isNamed(ChannelName.huawei);

  // ---- what may be offered

  static isOpenPay = () => mgrChannel._isPayEnabled;
  static canGameInterPush = () => true;
  /**
   * With a key, that switch and b_jump_other_game both have to be on; without one, the general
   * switch decides alone.
   */
  static canGameInterPushIcon = (copKey?: string) => (!copKey || isOn(copKey)) && isOn('b_jump_other_game');
  static canGameInterPushBanner = () => isOn('b_jump_other_game_banner');
  static canGameInterPushBannerDrag = () => isOn('b_jump_other_game_left');
  static canGameInterPushMoreGame = () => isOn('b_more_game');
  static canGameInterPushRewardMoreGame = () => isOn('b_reward_more_game');
  /**
   * A channel without a picture offers nothing here, even if the platform supports it.
   */
  static canShowFindMe = () => Boolean(mgrChannel.getFindMeImage()) && mgrChannel._isSupportFindMinigames;
  static getFindMeImage = () => FindMeBgUrl[mgrChannel._channelName];
  /**
   * Gives undefined both for a channel without pictures and for an index beyond its list.
   */
  static getShareImgUrlByIndex = (index: number) => shareImgUrl[mgrChannel._channelName]?.[index];
  static canShowAdH5 = () => mgrChannel.isChannelFunHeadline();
  static canAddToMyFavorite = () => mgrChannel.isChannelBaidu();
  static tryInviteVote(): void {}

  static canShare(): boolean {
    return !mgrGuide.isGuiding() && mgrCop.getNumberValue('b_share') === 1 && mgrChannel._isShareEnabled;
  }

  static haveVideoRecord(): boolean {
    return mgrCop.get('b_record_video') === '1' && mgrChannel._isSupportRecordShare;
  }

  /**
   * haveVideoRecord tells whether platform and switch allow recording; this adds the player's own
   * setting.
   */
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
    // The item is an allowance: with 1 left and sharing possible the answer is 10, with 0 left it
    // is 0.
    const isLeft = mgrPlayer.getItemAmount(Const.ITEM_ID_SHARE_COUNT) > 0;
    return isLeft && mgrChannel.canShare() ? mgrChannel.RewardShareCount : 0;
  }

  /**
   * Follows the rule of getShareRewardAmount with an allowance of its own, and also gives 0 once
   * the player has switched recording off.
   */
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

  private static readonly share = new RewardedShare(
    Const.ITEM_ID_SHARE_COUNT,
    () => mgrChannel.getShareRewardAmount(),
    () => mgrChannel.sendMsg('MSG_SHARE_SUCCESSFUL'),
  );
  /**
   * Has its own allowance, separate from that of ordinary shares. The amount is passed as a
   * function, so it is worked out when asked for and reflects the allowance and switches of that
   * moment.
   */
  private static readonly shareVideo = new RewardedShare(
    Const.ITEM_ID_VIDEO_SHARE_COUNT,
    () => mgrChannel.getRecordRewardAmount(),
    () => mgrChannel.sendMsg('MSG_SHARE_VIDEO_SUCCESSFUL'),
  );

  private static onMsgShareResult(e: Outcome): void {
    // earn() itself runs at once; only the function it returns waits for the timer.
    if (e.bSuccessful) Timer.callLater(SHARE_DELAY_SECONDS, mgrChannel.share.earn());
    else mgrTip.showMsgTip('分享失败');
  }

  private static onMsgShareVideoResult(e: Outcome): void {
    // The second pair of brackets calls the function that earn() returns, here without waiting.
    if (e.bSuccessful) mgrChannel.shareVideo.earn()();
    else mgrTip.showMsgTip('分享失败');
  }

  /**
   * Sharing the app is only acknowledged: it pays nothing, and a failure passes without a tip.
   */
  private static onMsgAppShareResult(e: Outcome): void {
    if (e.bSuccessful) mgrTip.showMsgTip('分享成功!!!');
  }

  /** Pays diamonds and presents them. */
  private static payDiamonds(amount: number, reason: string): void {
    mgrPlayer.addItemAmount(Const.ITEM_ID_DIAMONDS, amount, reason);
    mgrTip.addGotItemTip(Const.ITEM_ID_DIAMONDS, amount);
  }

  // ---- a shortcut on the desktop

  private static onMsgShortcutState(e: { state: unknown; bHasPrompt: boolean }): void {
    // The state may come as a number or as text; 1 and '1' both count as supported.
    mgrChannel._isSupportInstallShortcut = Number(e.state) === 1;
    mgrChannel._isInstallShortcutHasPrompt = e.bHasPrompt;
  }

  /** Offers the shortcut once a run; true when it did. */
  static tipInstallShortCut(): boolean {
    // Settled means paid in any run or already offered in this one.
    const isSettled = mgrChannel.bTakedInstallShortCut || mgrChannel.bTipedInstallShortCut;
    if (!mgrChannel._isSupportInstallShortcut || isSettled) return false;
    // Set before the offer appears, so a player who declines isn't asked again until the next run.
    mgrChannel.bTipedInstallShortCut = true;
    // If the platform reports a prompt of its own, the installation starts directly. Otherwise the
    // game's dialog comes first and its button starts it.
    if (mgrChannel._isInstallShortcutHasPrompt) mgrSdk.installShortcut();
    else mgrTip.alertPrompt1('', '添加桌面,获得50钻石!', '好的', () => mgrSdk.installShortcut());
    return true;
  }

  private static onMsgInstallShortcutResult(e: { code?: unknown; msg?: string }): void {
    if (e.msg) mgrTip.showMsgTip(e.msg);
    // Codes 1 and 2 pay, as numbers or as text. The flag stops a repeated result from paying
    // again, though its message has still been shown above.
    if (mgrChannel.bTakedInstallShortCut || ![1, 2].includes(Number(e.code))) return;
    // Marked and saved before the payment, so that a result arriving from here on finds the reward
    // taken.
    mgrChannel.bTakedInstallShortCut = true;
    mgrChannel.saveRecord();
    mgrChannel.payDiamonds(SHORTCUT_REWARD, '添加到桌面快捷方式奖励');
    mgrChannel.sendMsg('MSG_SDK_INSTALL_SHORT_CUT_SUC');
  }

  // ---- the official account

  private static onMsgWxgzhEnter(e: { bInit: boolean }): void {
    if (mgrChannel._isGetWxgzhReward) return;
    // An entry reported with bInit only raises the alert flag, and the reward waits until
    // takeWxgzhReward is called. Any other entry pays at once.
    if (e.bInit) mgrChannel._isNeedAlertWxgzhReward = true;
    else mgrChannel.takeWxgzhReward();
  }

  /**
   * Doesn't ask whether the reward was paid before: onMsgWxgzhEnter checks that for its own call,
   * and another caller should go by isNeedAlertWxgzh, which turns false here.
   */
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
      // The flag 1 in a row pays the item silently; the others are also presented to the player.
      if (Number(flag) !== 1) mgrTip.addGotItemTip(itemId, amount);
    }
    // time() counts seconds, Date milliseconds. The end is 18:00 local time on the following day:
    // subscribed on Monday at 09:00 or at 23:00, it ends on Tuesday at 18:00 in both cases. At the
    // end of a month setDate carries over into the next.
    const end = new Date(time() * 1000);
    end.setDate(end.getDate() + 1);
    end.setHours(SUBSCRIPTION_END_HOUR, 0, 0, 0);
    mgrChannel.subscribeOutOfTheTime = end.getTime();
    mgrChannel.saveRecord();
  }

  /** What is left of a subscription goes with it, once: later thread is the player's own. */
  private static endSubscription(): void {
    const end = mgrChannel.subscribeOutOfTheTime;
    // An end of 0 means no subscription, and the exact end moment still belongs to it. As only
    // loadRecord calls this, a subscription that runs out during play lasts until the record is
    // loaded again.
    if (!end || time() * 1000 <= end) return;
    // Cleared and saved before the items go, so the next load stops at the check above.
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

  /**
   * Takes the name of the stamp rather than its value, because it both reads and writes the field.
   * Hub and rest have separate stamps, so a dialog opened from one doesn't hold back the other.
   */
  private static tryShowSubscribeDialog(
    stamp: 'lastAutoPopSubscribeDialogTimeFromHub' | 'lastAutoPopSubscribeDialogTimeFromRest',
  ): boolean {
    if (isOneDay(mgrChannel[stamp], time())) return false;
    // Only a player without a single diamond gets the offer.
    if (!mgrChannel.isSupportSubscribe() || mgrPlayer.getItemAmount(Const.ITEM_ID_DIAMONDS) > 0) return false;
    // Written only when the dialog really opens: a player who still had diamonds at noon can get
    // the offer later that day.
    mgrChannel[stamp] = time();
    mgrDirector.openByName(SUBSCRIBE_DIALOG);
    return true;
  }

  // ---- other games

  private static onMsgJumpOtherGameRewardResult(e: { rewards?: [itemId: unknown, count: unknown][] }): void {
    // Only the first reward of the list is paid; further ones are ignored.
    const [reward] = e.rewards ?? [];
    if (!reward) {
      console.error('onMsgJumpOtherGameRewardResult no rewards:', e.rewards);
      return;
    }
    // Id and count arrive unchecked. readGoods gets them as two arguments, and without a result
    // from it nothing is paid.
    const goods = readGoods(...reward);
    if (!goods) return;
    mgrPlayer.addItemAmount(goods.itemId, goods.amount, '激励互推');
    mgrTip.addGotItemTip(goods.itemId, goods.amount);
  }
}
