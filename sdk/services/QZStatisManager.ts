/*
 * Turns payments, adverts, switch fetches, player events and play time into rows of values, which
 * the inherited uploader stores and sends in batches. A report method lays out its row by position
 * and passes it to `_report`; jumps to other games have a table id of their own and go to `file`
 * directly. `init` has to run before the game's start event, because it loads the stored rows and
 * subscribes to the bus. The start event sets the marks from which a later pause works out the
 * time online.
 */
import { QZConfig } from '../config/QZConfig';
import { QZConst } from '../core/QZConst';
import { type QZEvent, QZEventDispatcher } from '../core/QZEventDispatcher';
import { QZTimer } from '../core/QZTimer';
import { QZTools } from '../core/QZTools';
import { appendSection, button, label, newLine } from '../panel/items';
import { sdkManager } from '../sdk';
import type { QZAdvItem } from './QZAdvItem';
import { StatisUploader } from './StatisUploader';

const LOOP_SPAN = 0.1;
const DATE_TIME = 'yyyy-MM-dd HH:mm:ss';
/**
 * A span counts when it is above this bound and at most the upper one: exactly 10 seconds is
 * dropped, 86400 is still reported.
 */
const MIN_ONLINE_SECONDS = 10;
const MAX_ONLINE_SECONDS = 3600 * 24;

/** Makes the statistics records: from what the SDK's services report, and from the game's coming and going. */
export class QZStatisManager extends StatisUploader {
  private pointEventLog = new Map<number, Map<number, number>>();
  /**
   * Parsed on first use; null makes the next check read the setting again.
   */
  private pointEventCategoryId_2_enabled: Set<string> | null = null;
  private gameStartDataPreparationFlags = new Set<string>();
  private gameStartTimeFormattedStr = '';
  /**
   * In seconds. Null until a start or resume was heard; a reported pause moves it on.
   */
  private gameLastResumeTime: number | null = null;
  private gameStartSourceMsg = '';

  init(): void {
    // Comes first because loading replaces the list in memory, and `file` saves the whole list: a
    // row filed earlier would overwrite what the last run left.
    this.loadRecord();
    QZTimer.callLoop(LOOP_SPAN, () => this.onTimerLoop());
    const bus = QZEventDispatcher.getInstance();
    const lowest = QZConst.PRIORITY_NONE;
    bus.addListener(QZConst.CMD_SDK_ON_GAME_START, lowest, () => this.onCmdSdkOnGameStart());
    bus.addListener(QZConst.CMD_SDK_ON_GAME_PAUSE, lowest, () => this.onCmdSdkOnGamePause());
    bus.addListener(QZConst.CMD_SDK_ON_GAME_RESUME, lowest, () => {
      this.gameLastResumeTime = QZTools.time();
    });
    bus.addListener(QZConst.CMD_SDK_ON_COP_CHANGED, lowest, () => this.onCmdSdkOnCopChanged());
    bus.addListener(QZConst.CMD_SDK_COLLECTION_MODULE_CHECKER_CONFIG, 9, (event) =>
      this.onCmdSdkCollectionModuleCheckerConfig(event),
    );
  }

  // Game start and time online.

  reportGameStart(): void {
    const { uuid, appName } = sdkManager().channelInfo;
    // Values have no names, so the empty strings keep later ones in place. The stored start time
    // is used instead of `head()`, since the wait for data may have moved the present time on.
    this._report(QZConst.STATIS_TYPE_BASE_INFO, [
      this.gameStartTimeFormattedStr,
      uuid,
      '',
      '',
      '',
      QZConfig.getText('s_game_name'),
      QZConfig.getText('s_sdk_cop_game_id'),
      appName,
      QZConfig.getText('s_sdk_cop_channel_id'),
      copVersion(),
      '',
      'gameStart',
      '',
      sdkVersion(),
      '',
      this.gameStartSourceMsg,
    ]);
  }

  reportOnlineTime(onlineTimeSec: number): void {
    this._report(QZConst.STATIS_TYPE_ONLINE_TIME, [
      ...head(),
      this.gameStartTimeFormattedStr,
      onlineTimeSec,
      copVersion(),
      sdkVersion(),
    ]);
  }

  // Payment.

  reportPayRequest(): void {
    this.reportPayResult('', '', 'requestPay');
  }

  reportPaySuccess(payType: string, priceCent: number): void {
    this.reportPayResult(payType, priceText(priceCent), 'success');
  }

  reportPayCancel(payType: string, priceCent: number): void {
    this.reportPayResult(payType, priceText(priceCent), 'cancel');
  }

  reportPayFail(payType: string, priceCent: number): void {
    this.reportPayResult(payType, priceText(priceCent), 'failed');
  }

  reportPayResult(payType: string, price: string, result: string): void {
    const { channelName } = sdkManager().channelInfo;
    const values = [channelName, payType || '', price || '', result || '', copVersion(), sdkVersion()];
    this._report(QZConst.STATIS_TYPE_PAY_INFO, [...head(), ...values]);
  }

  // Adverts.

  reportAdvTotalRequest(advItem: QZAdvItem): void {
    const { advType, advGroupId, advId, tag } = advItem;
    this.reportAdvInfo('', advType, 'totalAdvRequest', '', advGroupId, advId, tag, '', '');
  }

  /** Notes in the item which source of adverts takes it. */
  reportAdvBranchRequest(advItem: QZAdvItem, channel: string, sdkAdvId: string): void {
    // The result methods receive only the item, and `reportAdvResult` reads both fields back from
    // it, so this call has to come before a success, click or failure is reported.
    advItem.statisChannelName = channel;
    advItem.statisSdkAdvId = sdkAdvId;
    const { showAdvType, advGroupId, advId, tag } = advItem;
    this.reportAdvInfo(channel, showAdvType, 'branchAdvRequest', '', advGroupId, advId, tag, '', sdkAdvId);
  }

  reportAdvSuccess(advItem: QZAdvItem, nativeAdvTitle?: string): void {
    advItem.statisNativeAdTitle = nativeAdvTitle;
    this.reportAdvResult(advItem, 'success', '');
  }

  reportAdvClicked(advItem: QZAdvItem): void {
    this.reportAdvResult(advItem, 'clicked', '');
  }

  reportAdvFail(advItem: QZAdvItem, failMsg: string): void {
    this.reportAdvResult(advItem, 'failed', failMsg);
  }

  private reportAdvResult(advItem: QZAdvItem, result: string, failMsg: string): void {
    const { statisChannelName, showAdvType, advGroupId, advId, tag } = advItem;
    const { statisNativeAdTitle: title, statisSdkAdvId } = advItem;
    this.reportAdvInfo(
      statisChannelName,
      showAdvType,
      result,
      failMsg,
      advGroupId,
      advId,
      tag,
      title,
      statisSdkAdvId,
    );
  }

  reportAdvInfo(
    channel: string,
    advType: string | undefined,
    result: string,
    failMsg: string,
    advGroupId: string,
    advId: string,
    advEventInfo: string,
    nativeAdvInfo: string | undefined,
    sdkAdvId: string,
  ): void {
    // Position alone tells the columns apart, so a value added in the middle shifts those behind
    // it. The native title is cut to six UTF-16 units: `abcdefgh` becomes `abcdef`.
    this._report(QZConst.STATIS_TYPE_ADV_INFO, [
      ...head(),
      channel || '',
      advType || '',
      result || '',
      failMsg || '',
      copVersion(),
      sdkVersion(),
      advGroupId || '',
      advId || '',
      advEventInfo || '',
      (nativeAdvInfo || '').slice(0, 6),
      sdkAdvId || '',
    ]);
  }

  // Fetches of the remote switches.

  reportCopSuccess(_responseJson: string): void {
    this.reportCopResult('success', '');
  }

  reportCopFail(failMsg: string): void {
    this.reportCopResult('filed', failMsg);
  }

  reportCopResult(result: string, failMsg: string): void {
    const values = ['coprequest', result || '', copVersion(), sdkVersion(), failMsg || '', ''];
    this._report(QZConst.STATIS_TYPE_COP_REQUEST, [...head(), ...values]);
  }

  // What the player does.

  reportUserEvent(rawData: unknown[]): void {
    const { channelName } = sdkManager().channelInfo;
    // The length of `rawData` decides where the versions and the channel land, so events of one
    // kind need the same number of values.
    const values = [...head(), ...rawData, copVersion(), sdkVersion(), channelName];
    this._report(QZConst.STATIS_TYPE_USER_EVENT, values);
  }

  reportShareSuccess(index?: number): void {
    this.reportCommonEvent('openShare', 'success', index ?? 0);
  }

  reportShareFail(index?: number): void {
    this.reportCommonEvent('openShare', 'fail', index ?? 0);
  }

  reportAppShare(index?: number): void {
    this.reportCommonEvent('openShare', 'appShare', index ?? 0);
  }

  reportShareClick(queryMsg?: string): void {
    this.reportCommonEvent('clickShare', queryMsg ?? '');
  }

  /**
   * Packs the words into one value, so the row keeps its length however many there are: a success
   * without an index gives `openShare_success_0`.
   */
  private reportCommonEvent(...words: (string | number)[]): void {
    this.reportUserEvent([QZConst.STATIS_USER_EVENT_COMMON_EVENT, words.join('_')]);
  }

  /** Counts and files an event of an open category; a category is a thousand event ids. */
  reportPointEvent(eventId: unknown, param1: unknown): void {
    const event = pointNumber(eventId);
    const parameter = pointNumber(param1);
    // Events of a closed category are neither filed nor counted. For an open one the count below
    // rises even if `file` drops the row because statistics are switched off.
    if (!this.isPointEventOpen(event)) return;
    const values = [shortUserId(), QZConfig.getText('s_sdk_cop_channel_id'), event, parameter];
    this._report(QZConst.STATIS_TYPE_POINT_EVENT, values);
    // `set` returns the inner map, so this one statement creates or updates it and stores it: a
    // second event 12005 with parameter 3 turns 1 into 2.
    const counts = this.pointEventLog.get(event) ?? new Map<number, number>();
    this.pointEventLog.set(event, counts.set(parameter, (counts.get(parameter) ?? 0) + 1));
  }

  private isPointEventOpen(event: number): boolean {
    const setting = QZConfig.getText('s_sdk_megadata_point_event_open_category_ids');
    this.pointEventCategoryId_2_enabled ??= new Set(setting.split(';'));
    // Event 12005 belongs to category 12, as 12005 / 1000 is rounded down. The set holds pieces of
    // text, hence `String`.
    if (this.pointEventCategoryId_2_enabled.has(String(Math.floor(event / 1000)))) return true;
    if (QZConst.B_INNER_DEBUG) console.log('  打点统计上报未开启：', setting);
    return false;
  }

  /** "event-parameter: count" for each pair counted since the start. */
  genPointEventLog(): string[] {
    // Flattens the nested maps into one row per pair. They keep the order of first occurrence, so
    // the rows are sorted afterwards; two events 12005 with parameter 3 read `12005-3: 2`.
    const rows = [...this.pointEventLog].flatMap(([eventId, counts]) =>
      [...counts].map(([paramId, count]) => ({ eventId, paramId, count })),
    );
    return QZTools.sortArrayByField(rows, ['eventId', 'paramId']).map((row) =>
      QZTools.format('%d-%d: %d', row.eventId, row.paramId, row.count),
    );
  }

  reportJumpGame(
    eventId: string,
    channel: string,
    sourceGameId: string,
    type: string,
    targetIconId: string,
  ): void {
    // The part before the first underscore is compared: `12_3` gives `12`, an id without
    // underscore stays whole.
    const index = targetIconId.split('_')[0];
    if (!QZConfig.getText('s_sdk_jump_game_statis_game_indexes').split(';').includes(index)) {
      console.log('QZStatisManager.reportJumpGame 当前跳转的游戏数据上报没开,targetIconId:', targetIconId);
      return;
    }
    // This setting is used as the complete table id, so the row skips the prefix of `_report`;
    // `file` still checks closed tables and the mode.
    const typeid = QZConfig.getText('s_sdk_megadata_server_jump_game_type_id');
    this.file(typeid, [eventId, channel, sourceGameId, type, targetIconId]);
  }

  // Events of the SDK.

  addPreparationFlag(key: string): void {
    // The flags are a set, so a key added twice needs one removal. Added after the start record
    // was filed, it holds back nothing.
    this.gameStartDataPreparationFlags.add(key);
  }

  removePreparationFlag(key: string): void {
    this.gameStartDataPreparationFlags.delete(key);
  }

  isReady(): boolean {
    return this.gameStartDataPreparationFlags.size === 0;
  }

  getPreparationFlags(): string[] {
    return [...this.gameStartDataPreparationFlags];
  }

  setGameStartSourceMsg(param: string): void {
    this.gameStartSourceMsg = param;
  }

  /** Files the start of the game, at the latest when the wait for its data has lasted long enough. */
  onCmdSdkOnGameStart(): void {
    this.gameStartTimeFormattedStr = nowText();
    this.gameLastResumeTime = QZTools.time();
    const report = () => {
      this.reportGameStart();
      this.tryUploadToServer();
    };
    if (this.isReady()) {
      report();
      return;
    }
    const flags = () => this.getPreparationFlags().join(',');
    console.log('QZStatiManager.onCmdSdkOnGameStart 上报数据没有准备好,flags:', flags());
    const timeout = QZConfig.getNumber('i_game_start_ready_timeout') / 1000;
    // Polls, because removing the last flag notifies nobody. The timer is stopped before the
    // report, so the start is filed once.
    QZTimer.callLoop(1 / 60, (timer) => {
      // The limit comes first: once it is reached the record goes out with flags still set, and
      // counts as late even if the last flag has just gone.
      const late = timer.usedTime >= timeout;
      if (!late && !this.isReady()) return;
      timer.stop();
      if (late) {
        console.log('QZStatiManager.onCmdSdkOnGameStart 等待超时！直接触发reportGameStart flags:', flags());
      } else {
        console.log('QZStatiManager.onCmdSdkOnGameStart 准备完毕！触发reportGameStart');
      }
      report();
    });
  }

  onCmdSdkOnGamePause(): void {
    if (this.gameLastResumeTime === null) {
      console.warn('QZStatiManager.onCmdSdkOnGamePause gameLastResumeTime not found! 无法上报在线时间');
      return;
    }
    const span = QZTools.time() - this.gameLastResumeTime;
    // A clock set back gives a negative span, which is dropped here as well.
    if (span <= MIN_ONLINE_SECONDS || span > MAX_ONLINE_SECONDS) return;
    // Moves the mark on, so that a second pause without a resume between them counts only the
    // seconds since this one.
    this.gameLastResumeTime = QZTools.time();
    this.reportOnlineTime(Math.floor(span));
  }

  onCmdSdkOnCopChanged(): void {
    // Without this, categories opened by the new switches would stay closed until a restart.
    this.pointEventCategoryId_2_enabled = null;
  }

  onCmdSdkCollectionModuleCheckerConfig(event: QZEvent): void {
    const showLog = () => {
      const entries = this.genPointEventLog().map((text) => ({ text, value: text }));
      sdkManager().moduleCheckerManager.showPickerDialog('打点统计记录：', entries, () => {}, true);
    };
    const section = [newLine(), label('打点统计记录:'), newLine(), button('点击查看..', showLog), newLine()];
    appendSection(event, section);
  }
}

function nowText(): string {
  return QZTools.formatDate(new Date(QZTools.time() * 1000), DATE_TIME);
}

/** The first three values of most records: time, player, and a place that stays empty. */
function head(): string[] {
  return [nowText(), sdkManager().channelInfo.uuid, ''];
}

function copVersion(): string {
  return QZConfig.getText('s_sdk_cop_version');
}

function sdkVersion(): string {
  return QZConfig.getText('s_sdk_version');
}

function priceText(priceCent: number): string {
  return QZTools.format('%.2f', priceCent / 100);
}

/** The whole number at the start of the text, 0 without one, within 16 bits. */
function pointNumber(value: unknown): number {
  // `parseInt` reads the leading digits: `12abc` gives 12 and `abc` gives 0. The clamp then raises
  // -5 to 0 and cuts 70000 to 65535.
  const number = Number.parseInt(QZTools.format('%s', value), 10);
  return QZTools.clampf(Number.isNaN(number) ? 0 : number, 0, 0xffff);
}

/** The last 20 characters of the random part of the SDK user id. */
function shortUserId(): string {
  const { _sdkUserId: id } = sdkManager().channelInfo;
  // The greedy group reaches to the last underscore that a digit follows. A middle of 22
  // characters loses its first two; with any other length, or no match, the whole id is returned.
  const middle = /\d+_(.*)_\d/.exec(id)?.[1];
  return middle?.length === 22 ? middle.slice(2) : id;
}
