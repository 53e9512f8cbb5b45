import { Manager } from '../../script/qzframework';
import { mgrNative } from './mgrNative';
import type { JumpKind } from './otherGames';

/** Kinds of adverts, as the platform names them. */
export const ADV_ID = { intert: '1', banner: '2', embed: '3', video: '4', h5: '5' } as const;

/**
 * The commands that the game sends to the platform. None waits: an answer comes as a reply later, with the
 * text in `userData` unchanged. Arguments that are left out are left out of the command too.
 */
export class SdkCommands extends Manager {
  /** The platform has introduced itself; before that it takes nothing but the version. */
  static bInit = false;

  static sendMsgToSdk(params: { cmd: string; data?: unknown }): void {
    if (!this.bInit && params.cmd !== '/c/setVersion') return;
    mgrNative.callNative('sendMsgToSdk', params);
  }

  private static send(name: string, data?: unknown): void {
    this.sendMsgToSdk({ cmd: `/c/${name}`, data });
  }

  static setVersion(version: number): void {
    this.send('setVersion', version);
  }

  static openShare(
    title?: string,
    content?: string,
    url?: string,
    queryMsg = '1',
    imagePath?: string,
    userData = '',
  ): void {
    this.send('openShare', { title, content, url, imagePath, userData, queryMsg });
  }

  static openAdv(advId: string, userData = '{}', tag?: string): void {
    this.send('openAdv', { advId, userData, tag });
  }

  static clickNativeAdv(advId: string, userData = '{}', tag?: string): void {
    this.send('clickNativeAdv', { advId, userData, tag });
  }

  static closeAdv(advId: string, userData = '{}'): void {
    this.send('closeAdv', { advId, userData });
  }

  static closeNativeAdv(advId: string, userData = '{}', bManualClose = false): void {
    this.send('closeNativeAdv', { advId, closeType: bManualClose ? 1 : 0, userData });
  }

  static recordGameVideo(action: 'start' | 'stop', isRecordVoice = true, durationTime = 120): void {
    this.send('recorderGameVideo', { action, isRecordVoice, durationTime });
  }

  static shareGameVideo(title = '', content = '', imagePath?: string, userData = '{}'): void {
    this.send('shareGameVideo', { title, content, imagePath, userData });
  }

  /** Asks for other games to recommend: one of them, the whole list, or those that reward a visit. */
  static openJump(gameIndex: string, type: JumpKind, count = 0): void {
    this.send('openJump', { gameIndex, type, count });
  }

  static jumpOtherGame(gameIndex: string, type: string, userData = '{}'): void {
    this.send('jumpOtherGame', { gameIndex, type, userData });
  }

  /** The platform's own button for other games, at a place in page pixels. */
  static openCrossRecommend(left: number, top: number, typeId = 0): void {
    this.send('openRecommendation', { typeId, style: { left, top } });
  }

  static closeCrossRecommend(): void {
    this.send('closeRecommendation', null);
  }

  static installShortcut(userData = '{}'): void {
    this.send('installShortcut', { userData });
  }

  static getShortcutState(userData = '{}'): void {
    this.send('getShortcutState', { userData });
  }

  static openQZMoreGame(): void {
    this.send('openQzMoreGame');
  }

  /** Leaves the game by the platform's own way out. */
  static thirdExitGame(): void {
    this.send('exitGame', {});
  }

  static postMegadata(data: string[]): void {
    this.send('postMegadata', data);
  }

  static getServerRecord(): void {
    this.send('getUserData', null);
  }

  static saveServerRecord(data: string): void {
    this.send('saveUserData', { userData: data });
  }

  // Services that platforms offer and no view asks for yet.

  static openMoreGame(): void {
    this.send('openMoreGame');
  }

  static openMoreWonderful(): void {
    this.send('jumpLeisureSubject', {});
  }

  static opentChannelMoreGameBox(): void {
    this.send('openChannelMoreGameBox');
  }

  static callPhone(phoneNumber: string): void {
    this.send('callPhone', { phoneNum: phoneNumber });
  }

  static qzWebView(url: string): void {
    this.send('qzWebView', { url });
  }

  static megadataServer(data: unknown): void {
    this.send('megadataServer', data);
  }

  static userLogin(): void {
    this.send('userLogin');
  }

  static userLoginReport(playerLevel: number, coin: number, userData = '{}'): void {
    this.send('userLoginReport', { playerLevel, coin, userData });
  }

  static userIsLogin(): void {
    this.send('userIsLogin');
  }

  static loginOut(): void {
    this.send('loginOut');
  }

  static saveRankData(
    startTime: number,
    endTime: number,
    rankName: string,
    score: number,
    order: number,
  ): void {
    this.send('saveRankData', { startTime, endTime, rankName, score, order });
  }

  static getRankListSdk(dataNum: number, rankName: string, order: number, rankType: number): void {
    this.send('getRankData', { dataNum, rankName, order, rankType });
  }

  static addSubscribe(templateIds: string[]): void {
    this.send('addSubscribe', { userData: '', templateIds });
  }

  static addGameToMyFavorite(typeId: number, content: string): void {
    this.send('addGameToMyFavorite', { typeId, content, userData: '{}' });
  }

  static getUserInfoMsg(): void {
    this.send('getUserInfoMsg');
  }

  static setClipboardData(clipboardData: string, userData = '{}'): void {
    this.send('setClipboardData', { clipboardData, userData });
  }

  static getClipboardData(userData = '{}'): void {
    this.send('getClipboardData', { userData });
  }
}
