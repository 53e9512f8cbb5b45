import { QZConfig } from './config/QZConfig';
import { maskJson } from './config/secrets';
import { QZConst } from './core/QZConst';
import { QZEventDispatcher } from './core/QZEventDispatcher';
import { QZTools } from './core/QZTools';
import { appendSection, entryLines, label, labelArea, newLine } from './panel/items';

/** What the platform charges for a pay id; the price is in cents. */
export interface PayPoint {
  proName: string;
  price: string;
  payCode: number;
}

/** Another game that this one may send the player to, and what the first jump there pays. */
export interface JumpGame {
  index: string;
  id: string;
  url: string;
  bReceived: boolean;
  rewards: [itemId: number, count: number][];
}

/** What the game learns of the platform it runs on, in answer to its version command. */
export class QZChannelInfo {
  /** What still has to be ready before the answer goes out. */
  private preparationFlags = new Set<string>();

  copInfo = '{}';
  payInfo: Record<string, PayPoint> = {};
  jumpInfo: JumpGame[] = [];
  isSupportRecordShare = false;
  channelName = 'default';
  isPayEnabled = false;
  isShareEnabled = false;
  isUseSdkRank = false;
  isShowUrlAdIcon = false;
  appName = '';
  cardType = 0;
  isThirdExit = false;
  isAbout = false;
  isMoreGame = false;
  isQZMoreGame = false;
  isSupportClipboardData = false;
  isSupportInstallShortcut = false;
  isSupportFindMinigames = false;
  findMinigamesImageUrl = '';
  isSupportRecommendationBtn = false;
  is4399Watermark = false;
  uuid = '';
  sdcardPath = '';
  packageVersion = '';
  copChannelId = '';
  qzsdkVersion = '';
  cdkChannelId = '';
  channelUserId = '';
  referenceBannerHeight = QZConst.DEFAULT_REFERANCE_BANNER_HEIGHT as number;
  isNewUser = true;
  loginDays = 0;
  _sdkUserId = '';
  isSupportPasterAdv = false;
  gameLanguage = '';
  isSupportChannelMoreGameBox = false;
  isSupportChannelBlockAd = false;

  constructor() {
    QZEventDispatcher.getInstance().addListener(
      QZConst.CMD_SDK_COLLECTION_MODULE_CHECKER_CONFIG,
      QZConst.PRIORITY_NONE,
      (event) => appendSection(event, this.panelSection()),
    );
  }

  toResponseData(): Record<string, unknown> {
    const bannerHeight = QZConfig.getConfig()['i_sdk_adv_reference_banner_height'];
    if (bannerHeight !== null && bannerHeight !== undefined) {
      this.referenceBannerHeight = bannerHeight as number;
    }
    return {
      copInfo: this.copInfo,
      cardType: this.cardType,
      isThirdExit: this.isThirdExit,
      isAbout: this.isAbout,
      payInfo: this.payInfo,
      isMoreGame: this.isMoreGame,
      isQZMoreGame: this.isQZMoreGame,
      uuid: this.uuid,
      sdcardPath: this.sdcardPath,
      packageVersion: this.packageVersion,
      copChannelId: this.copChannelId,
      qzsdkVersion: this.qzsdkVersion,
      isShowUrlAdIcon: this.isShowUrlAdIcon,
      cdkChannelId: this.cdkChannelId,
      isPayEnabled: this.isPayEnabled,
      isShareEnabled: this.isShareEnabled,
      isUseSdkRank: this.isUseSdkRank,
      isSupportRecordShare: this.isSupportRecordShare,
      isSupportInstallShortcut: this.isSupportInstallShortcut,
      isSupportClipboardData: this.isSupportClipboardData,
      isSupportFindMinigames: this.isSupportFindMinigames,
      findMinigamesImageUrl: this.findMinigamesImageUrl,
      isSupportRecommendationBtn: this.isSupportRecommendationBtn,
      is4399Watermark: this.is4399Watermark,
      appName: this.appName.toLowerCase(),
      jumpInfo: this.jumpGamesToSend(),
      channelUserId: this.channelUserId,
      referenceBannerHeight: this.referenceBannerHeight,
      isNewUser: this.isNewUser,
      loginDays: this.loginDays,
      isSupportPasterAdv: this.isSupportPasterAdv,
      gameLanguage: this.gameLanguage,
      isSupportChannelMoreGameBox: this.isSupportChannelMoreGameBox,
      isSupportChannelBlockAd: this.isSupportChannelBlockAd,
      isSupportSubscribe: true,
    };
  }

  toBaseChannelInfoData(): Record<string, unknown> {
    const config = QZConfig.getConfig();
    return {
      gameName: config['s_game_name'],
      gameLanguage: this.gameLanguage,
      channelName: this.channelName,
      appName: this.appName,
      isShowLicenceInfo: QZConfig.getNumber('i_sdk_licence_info_mode') === 1,
    };
  }

  isReady(): boolean {
    return this.preparationFlags.size === 0;
  }

  getPreparationFlags(): string[] {
    return [...this.preparationFlags];
  }

  addPreparationFlag(key: string): void {
    this.preparationFlags.add(key);
  }

  removePreparationFlag(key: string): void {
    this.preparationFlags.delete(key);
  }

  private jumpGamesToSend(): Omit<JumpGame, 'id'>[] {
    const complete = this.jumpInfo.filter((game) => {
      if (game.index && game.url) return true;
      console.warn('QZChannelInfo.toResponseData jump data error!', game);
      return false;
    });
    return complete.map((game) => ({
      index: game.index,
      url: game.url,
      rewards: game.rewards ?? [],
      bReceived: game.bReceived ?? false,
    }));
  }

  private panelSection() {
    const lines = entryLines(this.toResponseData(), (key, value) =>
      QZTools.format('[%s] = [%s]\n', key, value),
    );
    return [newLine(), label('渠道信息:'), newLine(), labelArea(maskJson(lines)), newLine()];
  }
}
