/*
 * Plays the publishing platform for a game that runs in a page. `init` holds the game back until
 * the start is confirmed, fills the channel information and then registers every path in
 * `COMMANDS`. A command goes from the bus through `listen` to a handler from the advert, commerce
 * or service group, which receives this module and uses it to decide, report and respond. The
 * module also supplies the storage and clipboard hooks that its base class calls.
 */
import { QZConfig } from '../../config/QZConfig';
import { QZConst } from '../../core/QZConst';
import { type QZEvent, QZEventDispatcher } from '../../core/QZEventDispatcher';
import { QZTimer } from '../../core/QZTimer';
import { QZTools } from '../../core/QZTools';
import { host } from '../../host';
import { sdkManager } from '../../sdk';
import type { QZStatisManager } from '../../services/QZStatisManager';
import { QZChannelModuleBase } from '../QZChannelModuleBase';
import type { QZModuleBase } from '../QZModuleBase';
import { QZResLogTracer } from '../QZResLogTracer';
import { advertHandlers } from './adverts';
import { jumpGames, PAY_INFO } from './channel';
import { commerceHandlers } from './commerce';
import type { DemoHandler } from './handler';
import { serviceHandlers } from './services';

/**
 * `as const` keeps the exact paths as types, from which `HandlerName` is derived. A path added
 * here without a handler therefore fails the type check at `HANDLERS`.
 */
const COMMANDS = [
  QZConst.CMD_OPEN_MORE_GAME,
  QZConst.CMD_OPEN_QZ_MORE_GAME,
  QZConst.CMD_OPEN_PAY,
  QZConst.CMD_OPEN_JF,
  QZConst.CMD_OPEN_SHARE,
  QZConst.CMD_CALL_PHONE,
  QZConst.CMD_QZ_WEB_VIEW,
  QZConst.CMD_EXIT_GAME,
  QZConst.CMD_MEGADATA_SERVER,
  QZConst.CMD_USE_CDKEY,
  QZConst.CMD_OPEN_ADV,
  QZConst.CMD_CLICK_NATIVE_ADV,
  QZConst.CMD_CLOSE_ADV,
  QZConst.CMD_CLOSE_NATIVE_ADV,
  QZConst.CMD_USER_LOGIN,
  QZConst.CMD_USER_LOGIN_REPORT,
  QZConst.CMD_USER_IS_LOGIN,
  QZConst.CMD_LOGIN_OUT,
  QZConst.CMD_SAVE_RANK_DATA,
  QZConst.CMD_GET_RANK_DATA,
  QZConst.CMD_RECORDER_GAME_VIDEO,
  QZConst.CMD_SHARE_GAME_VIDEO,
  QZConst.CMD_OPEN_JUMP,
  QZConst.CMD_JUMP_OTHER_GAME,
  QZConst.CMD_OPEN_RECOMMENDATION,
  QZConst.CMD_CLOSE_RECOMMENDATION,
  QZConst.CMD_SAVE_USER_DATA,
  QZConst.CMD_GET_USER_DATA,
  QZConst.CMD_ADD_GAME_TO_MY_FAVORITE,
  QZConst.CMD_GET_USER_INFO_MSG,
  QZConst.CMD_INSTALL_SHORTCUT,
  QZConst.CMD_SET_CLIPBOARD_DATA,
  QZConst.CMD_GET_CLIPBOARD_DATA,
  QZConst.CMD_SET_QZSDKDEMO_DEBUG_MODE,
  QZConst.CMD_ADD_SUBSCRIBE,
  QZConst.CMD_GET_SHORTCUT_STATE,
] as const;

/** The handler of "/c/openAdv" is `onCmdOpenAdv`, and so on. */
type HandlerName<Path = (typeof COMMANDS)[number]> = Path extends `/c/${infer Action}`
  ? `onCmd${Capitalize<Action>}`
  : never;

const HANDLERS: Record<HandlerName, DemoHandler> = {
  ...serviceHandlers,
  ...advertHandlers,
  ...commerceHandlers,
};

/**
 * The platform of the game in a page: it keeps the SDK's storage in the page's and answers the game's
 * commands with simulated results, a success unless the decision mode says otherwise.
 */
export class QZModuleQzsdkDemo extends QZChannelModuleBase {
  /** Ways to decide: the player is asked, chance decides, or the answer is always yes. */
  static readonly DEBUG_MODE_CONFIRM = 1;
  static readonly DEBUG_MODE_RANDOM = 2;
  static readonly DEBUG_MODE_PASS = 3;
  /** Whether payments, adverts and the game's own statistics are reported. */
  static readonly B_STATIS_ENABLED = true;

  /**
   * Stands in for storage when the host has none; its entries last only for the run.
   */
  userRecord = new Map<string, string>();
  clipboardData = '';
  /** Anything that the game sent; what is neither chance nor yes asks the player. */
  debugMode: unknown = QZModuleQzsdkDemo.DEBUG_MODE_PASS;
  jumpResourceIndex = 0;

  override loadSubModules(): QZModuleBase[] {
    return [new QZResLogTracer()];
  }

  override init(): void {
    // Has to come first: it sets the player id that `fillChannelInfo` publishes as `uuid`.
    super.init();
    console.log('QZModuleQzsdkDemo 禁用bAllowStartGame');
    // Must precede the question, because a yes lifts the lock within that call; the other way
    // round the game would stay locked.
    sdkManager().bAllowStartGame = false;
    this.triggerAllowStartGameConfrim();
    this.fillChannelInfo();
    for (const path of COMMANDS) this.listen(path);
  }

  /** Asks every second until the game may start. */
  triggerAllowStartGameConfrim(): void {
    if (this._confirm('是否允许启动游戏？')) {
      console.log('QZModuleQzsdkDemo 启用bAllowStartGame');
      sdkManager().bAllowStartGame = true;
      return;
    }
    // The mode is read anew at each question, so changing it meanwhile affects the next attempt.
    QZTimer.callLater(1, () => this.triggerAllowStartGameConfrim());
  }

  /** Decides every simulated result. */
  _confirm(text: string): boolean {
    if (this.debugMode === QZModuleQzsdkDemo.DEBUG_MODE_RANDOM) return QZTools.random(100) >= 50;
    // In always-yes mode the `||` ends before the host is asked, so no dialog appears.
    return this.debugMode === QZModuleQzsdkDemo.DEBUG_MODE_PASS || host.confirm(text);
  }

  /**
   * Null when reporting is switched off, so handlers must allow for it.
   */
  get statistics(): QZStatisManager | null {
    return QZModuleQzsdkDemo.B_STATIS_ENABLED ? sdkManager().statisManager : null;
  }

  respond(cmd: string, data: object): void {
    sdkManager().response(cmd, data);
  }

  _hook_getStorage(key: string): string | null {
    const storage = host.storage();
    return storage ? storage.getItem(key) : (this.userRecord.get(key) ?? null);
  }

  _hook_setStorage(key: string, data: string): void {
    const storage = host.storage();
    // The page's storage holds text, hence the conversion; the map keeps the value as given.
    if (storage) storage.setItem(key, QZTools.format('%s', data));
    else this.userRecord.set(key, data);
  }

  _hook_getClipboardData(finishCallback: (text: string | null) => void): void {
    finishCallback(this.clipboardData);
  }

  _hook_setClipboardData(clipboardData: string, finishCallback: (success: boolean) => void): void {
    // The text stays in this field, and the clipboard of the page is not touched.
    this.clipboardData = clipboardData;
    finishCallback(true);
  }

  _hook_isSupportClipboard(): boolean {
    return true;
  }

  private fillChannelInfo(): void {
    // The order of the names is the order of preference: the first address that is not empty is
    // used below, or empty text if there is none.
    const findMeImages = ['weixin', 'baidu', 'headline_toutiao', 'headline_douyin'].map((platform) =>
      QZConfig.getText(`s_sdk_${platform}_find_me_url`),
    );
    const drawn = QZTools.random(0, 1);
    // The draw counts only in mode 1; any other setting fixes the index at 0.
    this.jumpResourceIndex = QZConfig.getNumber('i_sdk_jump_game_resource_mode') === 1 ? drawn : 0;
    // Overwrites just the members listed, so others already set, such as `_sdkUserId`, remain.
    Object.assign(sdkManager().channelInfo, {
      channelName: 'qzsdkdemo',
      appName: 'qzsdkdemo',
      uuid: this.sdkUserId,
      copChannelId: QZConfig.getText('s_sdk_cop_channel_id'),
      isSupportRecordShare: true,
      isShareEnabled: true,
      isPayEnabled: true,
      isUseSdkRank: false,
      isSupportInstallShortcut: true,
      isShowUrlAdIcon: true,
      isSupportFindMinigames: true,
      findMinigamesImageUrl: findMeImages.find((url) => url !== '') ?? '',
      isSupportRecommendationBtn: true,
      referenceBannerHeight: 110,
      is4399Watermark: true,
      payInfo: PAY_INFO,
      jumpInfo: jumpGames(this.jumpResourceIndex),
    });
  }

  private listen(path: string): void {
    const action = path.slice('/c/'.length);
    // Must build the same name as the type `HandlerName`, since the cast hides a mismatch from the
    // compiler. "/c/openAdv" loses three characters, and "openAdv" becomes "onCmdOpenAdv".
    const name = `onCmd${action[0].toUpperCase()}${action.slice(1)}` as HandlerName;
    const quiet = path === QZConst.CMD_GET_SHORTCUT_STATE;
    // Priority 2 comes before the modules that listen to the same commands with 1, such as gift
    // codes and clipboard. Stopping the event then keeps them from answering a second time.
    QZEventDispatcher.getInstance().addListener(path, quiet ? QZConst.PRIORITY_NONE : 2, (event: QZEvent) => {
      if (!quiet) console.log(`QZModuleQzsdkDemo.${name} cmd已捕获`);
      event.stopImmediatePropagation();
      HANDLERS[name](this, event.data, event);
    });
  }
}
