/*
 * Turns the game's JSON text into events on the bus and the modules' answers into JSON text again.
 * `initQzsdk` must run before the first request, because modules and the listeners for the
 * handshake are set up there. `onRequest` then parses and dispatches, and `response` either sends
 * or holds. The switch between the two is `bChannelInfoResultResponsed`, which the answer to
 * `/c/setVersion` sets, either when the channel information is ready or when its time is up.
 * Requests and sent replies share one log of limited length.
 */
import { QZConfig } from './config/QZConfig';
import { maskData } from './config/secrets';
import { QZConst } from './core/QZConst';
import { type QZEvent, QZEventDispatcher } from './core/QZEventDispatcher';
import { QZTimer } from './core/QZTimer';
import { QZTools } from './core/QZTools';
import { host } from './host';
import type { QZModuleBase } from './modules/QZModuleBase';
import { QZModuleCheckerManager } from './panel/QZModuleCheckerManager';
import { QZChannelInfo } from './QZChannelInfo';
import { QZSdkMiddleware } from './QZSdkMiddleware';
import { QZSdkModuleLoader } from './QZSdkModuleLoader';
import { setSdkManager } from './sdk';
import { QZAdvManager } from './services/QZAdvManager';
import { QZCopManager } from './services/QZCopManager';
import { QZStatisManager } from './services/QZStatisManager';

/** A reply to the game. */
interface SdkResponse {
  cmd: string;
  data: unknown;
}

/**
 * Requests and replies count together, so a talkative exchange leaves fewer than a hundred
 * requests in the log.
 */
const MAX_LOGGED_MESSAGES = 100;

/**
 * Owns the SDK layer. Requests of the game come in as JSON text and go out on the bus, where a module
 * answers; replies leave as JSON text, held back until the game has had the channel information.
 */
export class QZSdkManager {
  private static instance: QZSdkManager | null = null;

  bAllowStartGame = true;
  version = '0.1';
  modules: QZModuleBase[] = [];
  /**
   * While false, `response` holds what it is given. It turns true with the first channel
   * information and nothing in this class turns it back, so later replies leave at once.
   */
  bChannelInfoResultResponsed = false;
  /**
   * Kept in the order of arrival, which is also the order of release.
   */
  responsePending: SdkResponse[] = [];
  sdkCommunicationLog: string[] = [];
  /**
   * The page counts as visible at the start, so a first report of "visible" raises no resume
   * event.
   */
  private hidden = false;

  /**
   * These are built while the constructor runs, before `getInstance` has stored the instance. None
   * of their constructors may call `getInstance`, which would find none and build managers without
   * end; such work belongs in their `init`.
   */
  channelInfo = new QZChannelInfo();
  copManager = new QZCopManager();
  advManager = new QZAdvManager();
  statisManager = new QZStatisManager();
  moduleCheckerManager = new QZModuleCheckerManager();

  static getInstance(): QZSdkManager {
    if (!QZSdkManager.instance) {
      // The instance is stored before anything else runs, so code called from here on that asks
      // for the manager gets this one.
      QZSdkManager.instance = new QZSdkManager();
      setSdkManager(QZSdkManager.instance);
      QZTools._hack_console_print_method();
    }
    return QZSdkManager.instance;
  }

  initQzsdk(): void {
    console.log('QZSdkManger.init');
    // The modules come first because the channel module brings the storage; the services start
    // after it.
    this.modules = QZSdkModuleLoader.initAllModules();
    this.advManager.init();
    this.statisManager.init();
    this.copManager.init();
    this.moduleCheckerManager.init();

    const bus = QZEventDispatcher.getInstance();
    bus.addListener(QZConst.CMD_GET_BASE_CHANNEL_INFO, QZConst.PRIORITY_NONE, () =>
      this.onCmdGetBaseChannelInfo(),
    );
    bus.addListener(QZConst.CMD_SET_VERSION, QZConst.PRIORITY_NONE, (event) => this.onCmdSetVersion(event));
    // Login and game start are announced after the modules and services have had their `init`, so
    // listeners added there hear them. Anything registered later misses both.
    bus.dispatch(QZConst.CMD_SDK_INIT_USER_LOGIN, {});
    bus.dispatch(QZConst.CMD_SDK_ON_GAME_START, {});
    host.watchVisibility((hidden) => this.onVisibility(hidden));
  }

  isAllowStartGame(): boolean {
    return this.bAllowStartGame;
  }

  onRequest(jsonStr: string): void {
    // Logged before parsing, so text that can't be read is found in the log too.
    this.recordSdkCommunicationLog(jsonStr);
    let request: { cmd?: unknown; data?: unknown } | null = null;
    try {
      request = JSON.parse(jsonStr);
    } catch (error) {
      console.error('QZSdkManager.onRequest', error);
    }
    // `null`, `0` and `""` are valid JSON but falsy, and taking `cmd` out of `null` would throw.
    // Other values without fields, such as `5` or `[]`, pass here and end at the check of `cmd`.
    if (!request) {
      console.error('请仔细阅读文档,消息必须为json字符串类型');
      return;
    }
    const { cmd, data } = request;
    if (typeof cmd !== 'string' || cmd === '') {
      console.error('cmd为空,请检查是否按照文档规范配置消息');
      return;
    }
    console.log('QZSdkManager.onRequest', cmd, maskData(data || {}));
    // A missing `data`, and also `null`, `0`, `false` or an empty text, reaches the listeners as
    // `{}`. Other numbers and texts go through unchanged, so a listener can't count on an object.
    const heard = QZEventDispatcher.getInstance().dispatch(cmd, data || {});
    if (!heard) console.warn(QZTools.format('未检测到[%s]监听器', cmd));
  }

  response(cmd: string, data: unknown, bIgnorePending = false): void {
    console.log('QZSdkManager.response', cmd, maskData(data));
    if (!this.bChannelInfoResultResponsed && !bIgnorePending) {
      console.log('  尚未发送/c/channelInfoResult，暂存消息');
      // The data is held as it is and becomes text on release, so a change made to the object in
      // between shows in the reply.
      this.responsePending.push({ cmd, data });
      return;
    }
    const jsonStr = JSON.stringify({ cmd, data });
    QZSdkMiddleware.onResponse(jsonStr);
    // Logged after the hand-over: a request that the game sends from within its callback stands
    // before this reply in the log.
    this.recordSdkCommunicationLog(jsonStr);
  }

  getSdkCommunicationLog(): string[] {
    return this.sdkCommunicationLog;
  }

  recordSdkCommunicationLog(text: string): void {
    if (this.sdkCommunicationLog.length >= MAX_LOGGED_MESSAGES) this.sdkCommunicationLog.shift();
    this.sdkCommunicationLog.push(text);
  }

  /** Answers once the channel information is complete, or when the wait has lasted long enough. */
  onCmdSetVersion(event: QZEvent): void {
    event.stopImmediatePropagation();
    if (this.channelInfo.isReady()) {
      this._doResponseChannelInfoResult();
      return;
    }
    console.log('QZSdkManager.onEventSetVersion channelInfo准备中，开启timer进行监听');
    // The setting is in milliseconds and `usedTime` is compared in seconds, so 3000 becomes 3. It
    // is read once, so switches that arrive during the wait don't change its length.
    const timeout = QZConfig.getNumber('i_channel_info_timeout') / 1000;
    QZTimer.callLoop(1 / 60, (timer) => {
      const late = timer.usedTime >= timeout;
      if (!late && !this.channelInfo.isReady()) return;
      // Stopped before the answer, so no further tick can send the channel information a second
      // time.
      timer.stop();
      if (late) {
        const flags = this.channelInfo.getPreparationFlags().join(',');
        console.log('等待channelInfo超时！直接触发channelInfoResult。flags:', flags);
      } else {
        console.log('channelInfo准备完毕！触发channelInfoResult');
      }
      this._doResponseChannelInfoResult();
    });
  }

  onCmdGetBaseChannelInfo(): void {
    const data = this.channelInfo.toBaseChannelInfoData();
    this.response(QZConst.CMD_GET_BASE_CHANNEL_INFO_RESULT, data, true);
  }

  _doResponseChannelInfoResult(): void {
    // Must be set before the call below, or `response` would put the channel information itself on
    // hold.
    this.bChannelInfoResultResponsed = true;
    this.response(QZConst.CMD_CHANNEL_INFO_RESULT, this.channelInfo.toResponseData());
    const held = this.responsePending;
    // The list is emptied before its replies go out. Should the game answer one of them with
    // another `/c/setVersion`, that call finds nothing held and repeats none of them.
    this.responsePending = [];
    for (const { cmd, data } of held) this.response(cmd, data);
  }

  /** Several sources may report one change; it counts once. */
  private onVisibility(hidden: boolean): void {
    if (hidden === this.hidden) return;
    // Stored before the dispatch, so a listener that causes the same report again raises no second
    // event.
    this.hidden = hidden;
    const event = hidden ? QZConst.CMD_SDK_ON_GAME_PAUSE : QZConst.CMD_SDK_ON_GAME_RESUME;
    QZEventDispatcher.getInstance().dispatch(event, {});
  }
}
