/*
 * Keeps what the platform has said about itself and answers questions about the channel and its
 * features. The setters copy the channel name, the flags and the list of other games into static
 * fields. Questions that depend on these fields, or on the remote switches of `mgrCop`, look at
 * them anew at each call, so an answer can change after a reply. Until the setters have run, the
 * channel counts as debug, the flags are off, payment among them, and the list is empty.
 */
import { Manager } from '../../script/qzframework';
import { mgrCop } from './mgrCop';
import type { Reply } from './sdkReplies';

/** Names by which the platforms call themselves. */
export const ChannelName = {
  toutiao: 'toutiao',
  douyin: 'douyin',
  baidu: 'baidu',
  oppo: 'oppoqg',
  funheadline: 'funheadline',
  game4399: '4399minigame',
  huawei: 'huawei',
  iqiyi: 'iqiyi',
  kaixin: 'kaixin',
  qq: 'qq',
  weixin: 'weixin',
  xiaomi: 'xiaomiqg',
  uc: 'uc',
  vivo: 'vivo',
  debug: 'debug',
} as const;

/** Pictures for "find me on this platform", where there are any. */
const FindMeBgUrl: Record<string, string | undefined> = {
  [ChannelName.toutiao]: '2d/ui/bg/findme_toutiao',
  [ChannelName.douyin]: '2d/ui/bg/findme_douyin',
  [ChannelName.weixin]: '2d/ui/bg/findme_weixin',
};

/** Picture addresses for shares, by channel; the publisher fills them in. */
const shareImgUrl: Record<string, string[] | undefined> = {};

/** A game of the same family that this one can recommend. */
export interface InterPushEntry {
  /**
   * Comes from `index` in the platform's entry, see `setInterPushConfig`.
   */
  gameId: string;
  url: string;
}

/**
 * Only the number 1 is on. Other values such as 2 or 100 count as off, so a switch that holds a
 * percentage does not serve here.
 */
const isOn = (key: string) => mgrCop.getNumberValue(key) === 1;

/** What the platform has said about itself, and the questions that it answers. */
export class ChannelInfo extends Manager {
  /**
   * Holds a value of `ChannelName`, not its key: 'oppoqg' where the code says `oppo`. Like the
   * fields below, it is written through `this`, so a setter called on a subclass puts the value on
   * that subclass and leaves the one here as it was. Set and ask through the same class.
   */
  static _channelName: string = ChannelName.debug;
  static interPushConfig: InterPushEntry[] = [];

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

  /** Takes the flags of the channel information; payment is on unless it is switched off. */
  static setChannelFlags(info: Reply): void {
    // Taken as it comes, so a reply without a card type clears the earlier one.
    this._cardType = info.cardType;
    // Each call sets all the flags, so a reply that names only some of them turns the others off,
    // payment excepted. `Boolean` takes a text such as '0' or 'false' as true; a flag that is off
    // has to come as false, 0 or not at all.
    this._isThirdExit = Boolean(info.isThirdExit);
    this._isAbout = Boolean(info.isAbout);
    this._isMoreGame = Boolean(info.isMoreGame);
    this._isQZMoreGame = Boolean(info.isQZMoreGame);
    this._isShowUrlAdIcon = Boolean(info.isShowUrlAdIcon);
    // `??` falls back only on null or undefined: false or 0 in the reply turns payment off, a
    // missing field turns it on.
    this._isPayEnabled = Boolean(info.isPayEnabled ?? true);
    this._isShareEnabled = Boolean(info.isShareEnabled);
    this._isUseSdkRank = Boolean(info.isUseSdkRank);
    this._isSupportRecordShare = Boolean(info.isSupportRecordShare);
    this._isSupportClipboardData = Boolean(info.isSupportClipboardData);
    this._isSupportFindMinigames = Boolean(info.isSupportFindMinigames);
    this._isSupportRecommendationBtn = Boolean(info.isSupportRecommendationBtn);
    this._isJumpLeisureEnabled = Boolean(info.isJumpLeisureEnabled);
    this._isSupportSubscribe = Boolean(info.isSupportSubscribe);
    this._isSupportChannelMoreGameBox = Boolean(info.isSupportChannelMoreGameBox);
  }

  static setChannelName(name?: string): void {
    // A missing or empty name counts as debug. A name outside `ChannelName` is kept as it is, and
    // then `isChannel` answers false for all its keys.
    this._channelName = name || ChannelName.debug;
  }

  static setInterPushConfig(jumpInfo: readonly ({ index: string; url: string } | null)[]): void {
    // Replaces the whole list. Null entries drop out and later ones move up: [null, { index: '7',
    // url }] becomes a single entry with gameId '7' at position 0.
    this.interPushConfig = jumpInfo.flatMap((entry) =>
      entry ? [{ gameId: entry.index, url: entry.url }] : [],
    );
  }

  static getInterPushConfig(): InterPushEntry[] {
    // The list itself, not a copy: what a caller changes in it, the next caller sees.
    return this.interPushConfig;
  }

  // ---- which platform?

  private static isChannel(name: keyof typeof ChannelName): boolean {
    // Takes the key and compares the value: `isChannel('xiaomi')` is true when the platform calls
    // itself 'xiaomiqg'.
    return this._channelName === ChannelName[name];
  }
  static isChannel4399(): boolean {
    return this.isChannel('game4399');
  }
  static isChannelBaidu(): boolean {
    return this.isChannel('baidu');
  }
  static isChannelFunHeadline(): boolean {
    return this.isChannel('funheadline');
  }
  static isChannelPlatformToutiao(): boolean {
    return this.isChannel('toutiao');
  }
  static isChannelHeadline(): boolean {
    // The same answer as for toutiao. Douyin and funheadline have names of their own and get false
    // here.
    return this.isChannelPlatformToutiao();
  }
  static isChannelPlatformDouyin(): boolean {
    return this.isChannel('douyin');
  }
  static isChannelIqiyi(): boolean {
    return this.isChannel('iqiyi');
  }
  static isChannelKaixin(): boolean {
    return this.isChannel('kaixin');
  }
  static isChannelOppo(): boolean {
    return this.isChannel('oppo');
  }
  static isChannelQQ(): boolean {
    return this.isChannel('qq');
  }
  static isChannelVivo(): boolean {
    return this.isChannel('vivo');
  }
  static isChannelWeixin(): boolean {
    return this.isChannel('weixin');
  }
  static isChannelXiaomi(): boolean {
    return this.isChannel('xiaomi');
  }
  static isChannelUc(): boolean {
    return this.isChannel('uc');
  }
  static isChannelHuawei(): boolean {
    return this.isChannel('huawei');
  }

  // ---- what does it allow?

  static isOpenPay(): boolean {
    return this._isPayEnabled;
  }
  static canGameInterPush(): boolean {
    return true;
  }
  static canGameInterPushIcon(copKey?: string): boolean {
    // `b_jump_other_game` has to be on in either case; the switch named by `copKey` can only
    // narrow that. With `copKey` at 1 and `b_jump_other_game` at 0 the answer is false.
    return (!copKey || isOn(copKey)) && isOn('b_jump_other_game');
  }
  static canGameInterPushBanner(): boolean {
    return isOn('b_jump_other_game_banner');
  }
  static canGameInterPushBannerDrag(): boolean {
    return isOn('b_jump_other_game_left');
  }
  static canGameInterPushMoreGame(): boolean {
    return isOn('b_more_game');
  }
  static canGameInterPushRewardMoreGame(): boolean {
    return isOn('b_reward_more_game');
  }
  static canShowFindMe(): boolean {
    // Needs both the platform's support and a picture, which only toutiao, douyin and weixin have.
    return Boolean(this.getFindMeImage()) && this._isSupportFindMinigames;
  }
  static getFindMeImage(): string | undefined {
    return FindMeBgUrl[this._channelName];
  }
  static getShareImgUrlByIndex(index: number): string | undefined {
    // Undefined when the channel has no list or the list ends before `index`, so a caller must be
    // ready for no picture.
    return shareImgUrl[this._channelName]?.[index];
  }
  static canShowAdH5(): boolean {
    return this.isChannelFunHeadline();
  }
  static canAddToMyFavorite(): boolean {
    return this.isChannelBaidu();
  }
  static tryInviteVote(): void {}
}
