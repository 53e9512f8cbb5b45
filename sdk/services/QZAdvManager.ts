/*
 * Answers the game's advert commands and turns what the advert modules report into replies and
 * statistics. A request becomes a record in playingAdvItems, passes the cool-down and the daily
 * limit, and is then offered on the event bus by its type. From there the modules drive it: their
 * reports run through onAdvLifeCycle, which decides between success and failure, and
 * responseOpenAdvResult sends the result. The serial id ties a report to the current record, so a
 * record has to be in the map before anything can answer it. Successes feed the counts that later
 * requests are checked against, and the daily ones are stored.
 */
import { cConfig } from '../config/cConfig';
import { QZConfig } from '../config/QZConfig';
import { isPlainObject, parseRecord } from '../core/json';
import { QZConst } from '../core/QZConst';
import { type QZEvent, QZEventDispatcher } from '../core/QZEventDispatcher';
import { QZStorageManager } from '../core/QZStorageManager';
import { QZTools } from '../core/QZTools';
import { appendSection, label, newLine } from '../panel/items';
import { sdkManager } from '../sdk';
import { ADV_TYPES, AdvLifeCycle, LIFE_CYCLE_2_NAME } from './advTypes';
import { QZAdvItem } from './QZAdvItem';

/**
 * Configuration is cast to this shape without a check, so either field may be missing; searchGroup
 * skips a group that has no list.
 */
interface AdvGroup {
  type?: string;
  group?: string[];
}

/**
 * The reply to a failure or time-out that came without a message of its own.
 */
const UNKNOWN_FAILURE = `${QZConst.ADV_FAIL_TIP_NOAD} ${QZConst.ADV_ERR_CODE_UNKNOWN}`;

/**
 * Adverts of real platforms. A channel's advert module takes the show events and reports how the advert
 * fares; this manager holds requests to the cool-downs and daily limits and answers the game, once for each.
 */
export class QZAdvManager {
  /** The current record of each advert id; only that one can still be answered. */
  playingAdvItems = new Map<string, QZAdvItem>();
  /** Seconds of the last success of each type, in this run. */
  advTypeLastTriggerTimeLog = new Map<string, number>();
  /**
   * Successes of each type since the last daily reset; stored, so a restart does not give the
   * player new adverts.
   */
  advTypeDailyCountLog = new Map<string, number>();
  /**
   * Seconds of the last daily reset. The 0 of a missing record lies in 1970, so the first check
   * starts a new day.
   */
  advTypeDailyRefreshTime = 0;

  init(): void {
    // The stored counts have to be in place before a command can arrive and be checked against
    // them.
    this.loadRecord();
    const bus = QZEventDispatcher.getInstance();
    // Listeners with a higher priority get the commands first; a channel that answers them itself
    // can stop them there.
    const lowest = QZConst.PRIORITY_NONE;
    bus.addListener(QZConst.CMD_SDK_COLLECTION_MODULE_CHECKER_CONFIG, lowest, (event) =>
      this.onCmdSdkCollectionModuleCheckerConfig(event),
    );
    bus.addListener(QZConst.CMD_OPEN_ADV, lowest, (event) => this.onCmdOpenAdv(event));
    bus.addListener(QZConst.CMD_CLOSE_ADV, lowest, (event) => this.onCmdCloseAdv(event));
    bus.addListener(QZConst.CMD_CLOSE_NATIVE_ADV, lowest, (event) => this.onCmdCloseNativeAdv(event));
    bus.addListener(QZConst.CMD_CLICK_NATIVE_ADV, lowest, (event) => this.onCmdClickNativeAdv(event));
    this.playingAdvItems.clear();
  }

  /**
   * A record that is missing or damaged gives no counts and the time 0, so it ends in a daily
   * reset and does not stop the start.
   */
  loadRecord(): void {
    const record = parseRecord(QZStorageManager.getInstance().getStorage(recordKey()));
    const counts = isPlainObject(record['advTypeDailyCountLog']) ? record['advTypeDailyCountLog'] : {};
    // A count that is no number becomes 0. As NaN it would fail every comparison with the limit,
    // and checkDailyLimit would refuse the type.
    this.advTypeDailyCountLog = new Map(
      Object.entries(counts).map(([type, count]) => [type, Number(count) || 0]),
    );
    this.advTypeDailyRefreshTime = Number(record['advTypeDailyRefreshTime']) || 0;
    this.tryDailyRefresh();
  }

  /**
   * Called after each success and each daily reset. The times of the last successes are not part
   * of it, so a cool-down does not outlast a restart.
   */
  saveRecord(): void {
    const advTypeDailyCountLog = Object.fromEntries(this.advTypeDailyCountLog);
    const { advTypeDailyRefreshTime } = this;
    const text = JSON.stringify({ advTypeDailyCountLog, advTypeDailyRefreshTime });
    QZStorageManager.getInstance().setStorage(recordKey(), text);
  }

  tryDailyRefresh(): void {
    // Checked on loading and again at each request, so a game that stays open over midnight gets
    // its new day without a restart.
    if (QZTools.isOneDay(this.advTypeDailyRefreshTime, QZTools.time())) return;
    console.log('QZAdvManager.tryDailyRefresh 进行日常刷新');
    this.advTypeDailyCountLog.clear();
    this.advTypeDailyRefreshTime = QZTools.time();
    this.saveRecord();
  }

  // Types, groups and limits by configuration.

  searchAdvTypeByAdvId(advId: string): string | undefined {
    const type = searchGroup(advId)?.[1].type;
    if (!type) console.warn('QZAdvBase.searchAdvTypeByAdvId advType not found! advId: ', advId);
    return type;
  }

  searchAdvGroupIdByAdvId(advId: string): string {
    const groupId = searchGroup(advId)?.[0];
    if (!groupId) console.warn('QZAdvBase.calcAdvGroupIdByAdvId adbGroupId not found! advId: ', advId);
    // An id that is in no group counts as a group of its own: 9 gives 9.
    return groupId ?? advId;
  }

  /** Milliseconds between two adverts of the type; 0 for none. */
  getAdvTypeCd(type: string): number {
    return typeSetting(type, 'cd');
  }

  /** The most adverts of the type in a day; 0 for no limit. */
  getAdvTypeDailyLimit(type: string): number {
    return typeSetting(type, 'daily_limit');
  }

  // Commands of the game.

  onCmdOpenAdv(event: QZEvent): void {
    event.stopImmediatePropagation();
    // The new day has to begin before the limit is checked below, or the first request after
    // midnight would meet yesterday's count.
    this.tryDailyRefresh();
    const { advId, userData, tag } = event.data;
    // A record is made only for an id with a type.
    const item = this.searchAdvTypeByAdvId(advId) ? new QZAdvItem(advId, userData, tag) : null;
    if (!item || this.playingAdvItems.get(advId)?.bRequesting) {
      const msg = item ? '广告请求中，请勿重复请求' : 'advType not found';
      // This reply goes straight to the SDK. The new record is not in the map, so
      // responseOpenAdvResult would find no match and the game would hear nothing.
      sdkManager().response(QZConst.CMD_OPEN_ADV_RESULT, { code: 0, msg, advId, userData });
      return;
    }
    // From here on the record is the current one for its id, and reports on an older record are
    // ignored. Even the refusal below needs this entry, because responseOpenAdvResult looks the
    // record up.
    this.playingAdvItems.set(advId, item);
    sdkManager().statisManager.reportAdvTotalRequest(item);
    // The daily limit is looked at only if the cool-down has nothing to object, so a request that
    // breaks both gets the cool-down's message.
    const obstacle = this.checkCooldown(item.advType!) ?? this.checkDailyLimit(item.advType!);
    if (obstacle) this.responseOpenAdvResult(0, obstacle, item);
    else this.start(item);
  }

  private checkCooldown(type: string): string | null {
    // The setting is in milliseconds and the clock in seconds: 10000 becomes 10.
    const cooldown = this.getAdvTypeCd(type) / 1000;
    if (cooldown <= 0) return null;
    // A clock that was set back must not refuse adverts until the old time returns.
    const gap = Math.abs(QZTools.time() - (this.advTypeLastTriggerTimeLog.get(type) ?? 0));
    console.log(QZTools.format('检查广告类型cd。上次播放间隔%d秒，cd%d秒', gap, cooldown));
    // The gap must be longer than the cool-down: with 10 seconds, a gap of 10 is refused and 10.1
    // passes. A type without a success measures from 0, which gives a gap of decades.
    if (gap > cooldown) return null;
    console.log(QZTools.format('广告类型[%s]cd中，请%d后再试', type, cooldown - gap));
    return QZTools.format('%s %d', QZConst.ADV_FAIL_TIP_BUSY, QZConst.ADV_ERR_CODE_ADV_TYPE_CD);
  }

  private checkDailyLimit(type: string): string | null {
    const limit = this.getAdvTypeDailyLimit(type);
    if (limit <= 0) return null;
    const count = this.advTypeDailyCountLog.get(type) ?? 0;
    console.log(QZTools.format('检查广告日限。今日已播放%d次，日限制%d次', count, limit));
    // With a limit of 1, a count of 0 passes and a count of 1 is refused. Failed requests are not
    // counted, so they use up nothing.
    if (count < limit) return null;
    console.log(QZTools.format('广告类型[%s]今日已播放%d次，限制%d次。无法播放。', type, count, limit));
    return QZTools.format('%s %d', QZConst.ADV_FAIL_TIP_NOAD, QZConst.ADV_ERR_CODE_ADV_TYPE_DAILY_LIMIT);
  }

  private start(item: QZAdvItem): void {
    const type = ADV_TYPES.get(item.advType!);
    if (!type) {
      console.warn(QZTools.format('QZAdvManager.onCmdOpenAdv unknown advType! advId=[%s]', item.advId));
      this.responseOpenAdvResult(0, 'unknown advType', item);
      return;
    }
    // The timer starts before the modules are asked. One that answers within the dispatch can then
    // stop it; started afterwards, the timer would outlive the answer.
    item.startimeoutTimer(QZConfig.getNumber(type.timeoutKey) / 1000);
    const bus = QZEventDispatcher.getInstance();
    bus.dispatch(type.prepare, item);
    // Nobody has to take the prepare event, but the show event needs a taker; without one the game
    // is told now and does not wait for the time-out.
    if (!bus.dispatch(type.show, item)) this.responseOpenAdvResult(0, '无模块响应', item);
  }

  onCmdCloseAdv(event: QZEvent): void {
    // The type is looked up again by id, so closing follows the configuration as it is now.
    this.forward(event, QZConst.CMD_CLOSE_ADV_RESULT, '关闭成功', (item) => {
      const type = ADV_TYPES.get(this.searchAdvTypeByAdvId(item.advId) ?? '');
      if (type) QZEventDispatcher.getInstance().dispatch(type.close, item);
      else console.warn(QZTools.format('QZAdvManager.onCmdCloseAdv unknown advType! advId=[%s]', item.advId));
    });
  }

  onCmdCloseNativeAdv(event: QZEvent): void {
    this.forward(event, QZConst.CMD_CLOSE_NATIVE_ADV_RESULT, '关闭成功', (item) =>
      QZEventDispatcher.getInstance().dispatch(QZConst.CMD_SDK_CLOSE_NATIVE_ADV, item),
    );
  }

  onCmdClickNativeAdv(event: QZEvent): void {
    const { advId } = event.data;
    console.log('QZAdvManager.onCmdClickNativeAdv', advId, this.playingAdvItems.get(advId));
    this.forward(event, QZConst.CMD_CLICK_NATIVE_ADV_RESULT, '汇报成功', (item) =>
      QZEventDispatcher.getInstance().dispatch(QZConst.CMD_SDK_CLICK_NATIVE_ADV, item),
    );
  }

  /** Hands a command on the current record to the advert module, and tells the game so. */
  private forward(event: QZEvent, reply: string, done: string, pass: (item: QZAdvItem) => void): void {
    // Any record in the map will do, even one that has its answer, since records stay until the
    // next request for the id or a new init. The reply carries the userData of this command, not
    // that of the request that opened the advert.
    event.stopImmediatePropagation();
    const { advId, userData } = event.data;
    const item = this.playingAdvItems.get(advId);
    if (item) pass(item);
    const result = item ? { code: 1, msg: done } : { code: 0, msg: 'adv not found!' };
    sdkManager().response(reply, { ...result, advId, userData });
  }

  // Replies.

  responseOpenAdvResult(code: number, msg: string, data: Pick<QZAdvItem, 'advId' | 'serialId'>): void {
    // Every result of a recorded request passes here: refusals, time-outs and reports of the
    // modules. The first one is sent, later ones are only logged.
    const item = this.findPlaying('responseOpenAdvResult', data);
    if (!item) return;
    item.stopTimeoutTimer();
    // Frees the id, so that the game may ask for this advert again.
    item.bRequesting = false;
    if (item.bOpenAdvResultResponsed) {
      logAnswered('responseOpenAdvResult /c/openAdvResult', item);
      return;
    }
    // Set before the reply leaves, so a report that comes in while the game handles it cannot
    // cause a second one.
    item.bOpenAdvResultResponsed = true;
    // Counting comes after the check above, so a video that is clicked and then closed uses up one
    // advert of the day, not two.
    if (code === 1) this.countSuccess(item.advType!);
    const { advId, userData } = item;
    const result = { code, msg: msg || QZConst.ADV_FAIL_TIP_NOAD, advId, userData };
    sdkManager().response(QZConst.CMD_OPEN_ADV_RESULT, result);
  }

  /**
   * A click has its own reply and its own flag, so it is reported even when the open result went
   * out long before, as with a banner.
   */
  responseClickAdvResult(code: number, msg: string, data: Pick<QZAdvItem, 'advId' | 'serialId'>): void {
    const item = this.findPlaying('responseClickAdvResult', data);
    if (!item) return;
    if (item.bClickAdvResultResponsed) {
      logAnswered('responseClickAdvResult /c/clickAdvResult', item);
      return;
    }
    item.bClickAdvResultResponsed = true;
    const { advId, userData } = item;
    sdkManager().response(QZConst.CMD_CLICK_ADV_RESULT, { code, msg, advId, userData });
  }

  private findPlaying(
    caller: string,
    { advId, serialId }: Pick<QZAdvItem, 'advId' | 'serialId'>,
  ): QZAdvItem | null {
    // The id finds the current record and the serial id proves that the caller means that one.
    // After a second request for advert 4, a late report on the first still has the id 4 but an
    // older serial id, and is dropped.
    const item = this.playingAdvItems.get(advId);
    if (!item) {
      console.warn(QZTools.format(`QZAdvManager.${caller} playing advItem not found! advId=[%s]`, advId));
      return null;
    }
    if (item.serialId === serialId) return item;
    const text = `QZAdvManager.${caller} playing advItem serialId not match! advId=[%s], arg serialId=[%d], playing serialId=[%d]`;
    console.warn(QZTools.format(text, advId, serialId, item.serialId));
    return null;
  }

  private countSuccess(type: string): void {
    // This starts the cool-down, which runs from the success and not from the request.
    this.advTypeLastTriggerTimeLog.set(type, QZTools.time());
    this.advTypeDailyCountLog.set(type, (this.advTypeDailyCountLog.get(type) ?? 0) + 1);
    this.saveRecord();
  }

  // Reports of the advert modules.

  onAdvReady(item: QZAdvItem, msg?: string): void {
    this.onAdvLifeCycle(item, AdvLifeCycle.ready, msg);
  }

  onAdvShow(item: QZAdvItem, msg?: string, nativeAdTitle?: string): void {
    // Stored first, because an advert that is no video succeeds within the next call, and its
    // statistics include this title.
    item.statisNativeAdTitle = nativeAdTitle;
    this.onAdvLifeCycle(item, AdvLifeCycle.show, msg);
  }

  onAdvClicked(item: QZAdvItem, msg?: string): void {
    this.onAdvLifeCycle(item, AdvLifeCycle.clicked, msg);
  }

  onAdvClose(item: QZAdvItem, msg?: string): void {
    this.onAdvLifeCycle(item, AdvLifeCycle.close, msg);
  }

  onAdvFailed(item: QZAdvItem, msg?: string): void {
    this.onAdvLifeCycle(item, AdvLifeCycle.failed, msg);
  }

  onAdvTimeout(item: QZAdvItem, msg?: string): void {
    this.onAdvLifeCycle(item, AdvLifeCycle.timeout, msg);
  }

  /** A video is seen when it is clicked, or closed after it was shown; all others as soon as they show. */
  onAdvLifeCycle(item: QZAdvItem, state: AdvLifeCycle, msg?: string): void {
    const notice = [item.advId, item.serialId, state, LIFE_CYCLE_2_NAME[state]];
    // Each state works once for a source, so a module may report the same event repeatedly. The
    // log is emptied in showNextAdv, when another source takes over.
    if (item.lifeCycleLog.has(state)) {
      console.log('QZAdvManager.onAdvLifeCycle lifeCycle已触发，跳过', ...notice);
      return;
    }
    console.log('QZAdvManager.onAdvLifeCycle', ...notice);
    item.lifeCycleLog.add(state);
    const isVideo = item.showAdvType === 'video';
    switch (state) {
      case AdvLifeCycle.show:
        // The player may now watch for as long as the video runs. The request stays open
        // meanwhile, so a second one for the same id is refused until a click, a close or a
        // failure settles it.
        if (isVideo) item.stopTimeoutTimer();
        else this.succeed(item, msg || '播放成功');
        break;
      case AdvLifeCycle.clicked:
        // The click reply goes out before the open result, and a message from the module serves
        // for both.
        this.responseClickAdvResult(1, msg || '点击成功', item);
        if (isVideo) this.succeed(item, msg || '播放完成');
        else sdkManager().statisManager.reportAdvClicked(item);
        break;
      case AdvLifeCycle.close:
        // The others had their answer when they showed, so their closing means nothing to the
        // game.
        if (!isVideo) break;
        // Show then close gives success; close alone, as when a video breaks off before it starts,
        // gives failure.
        if (item.lifeCycleLog.has(AdvLifeCycle.show)) this.succeed(item, msg || '播放完成');
        else this.fail(item, msg || '未播放完成');
        break;
      case AdvLifeCycle.failed:
      case AdvLifeCycle.timeout:
        this.fail(item, msg || UNKNOWN_FAILURE);
        break;
      // The ready state ends here: it is logged, but the game is not told.
      default:
        console.log('QZAdvManager.onAdvLifeCycle 其他生命周期忽略');
    }
  }

  private succeed(item: QZAdvItem, msg: string): void {
    this.responseOpenAdvResult(1, msg, item);
    sdkManager().statisManager.reportAdvSuccess(item, item.statisNativeAdTitle);
  }

  private fail(item: QZAdvItem, msg: string): void {
    this.responseOpenAdvResult(0, msg, item);
    sdkManager().statisManager.reportAdvFail(item, msg);
  }

  /** An advert module whose source failed offers the advert to the others. */
  showNextAdv(item: QZAdvItem, failMsg?: string): void {
    // Once the game has its answer, another source would show an advert that nobody asked for.
    if (item.bOpenAdvResultResponsed) {
      logAnswered('showNextAdv /c/openAdvResult', item);
      return;
    }
    // The next source reports the same states again, and they would be skipped as repeated. An
    // earlier show is forgotten too, so closing the new source's video counts only if that one was
    // shown. The time-out is not started anew here.
    item.lifeCycleLog.clear();
    const type = ADV_TYPES.get(item.advType ?? '');
    if (!type) {
      console.warn(QZTools.format('QZAdvManager.showNextAdv unknown advType! advId=[%s]', item.advId));
    }
    const taken = type && QZEventDispatcher.getInstance().dispatch(type.show, item);
    // This also works after an earlier failure report, because the log was emptied above.
    if (!taken) this.onAdvFailed(item, failMsg);
  }

  onCmdSdkCollectionModuleCheckerConfig(event: QZEvent): void {
    // One line for each known type, also for those that have neither a setting nor a success.
    const rows = (describe: (type: string) => string) =>
      [...ADV_TYPES.keys()].flatMap((type) => [label(describe(type)), newLine()]);
    const section = [newLine(), label('广告cd限制:'), newLine()];
    section.push(...rows((type) => this.describeCooldown(type)), label('广告次数限制:'), newLine());
    section.push(...rows((type) => this.describeDailyLimit(type)));
    appendSection(event, section);
  }

  private describeCooldown(type: string): string {
    const cooldown = this.getAdvTypeCd(type);
    // Kept in seconds, while Date wants milliseconds, hence the factor of 1000 below.
    const last = this.advTypeLastTriggerTimeLog.get(type);
    return QZTools.format(
      '%s: %s %s',
      type,
      cooldown > 0 ? QZTools.format('CD%d秒', cooldown / 1000) : '未配置CD',
      last ? QZTools.formatDate(new Date(last * 1000), '触发时间：HH:mm:ss') : '未触发',
    );
  }

  private describeDailyLimit(type: string): string {
    const limit = this.getAdvTypeDailyLimit(type);
    const count = this.advTypeDailyCountLog.get(type) ?? 0;
    return QZTools.format(
      '%s: %s %s',
      type,
      limit > 0 ? QZTools.format('日限制%d次', limit) : '未配置次数限制',
      count > 0 ? QZTools.format('今日已触发%d次', count) : '未触发',
    );
  }
}

/**
 * The game id is part of the key, so games that share a storage keep separate counts.
 */
function recordKey(): string {
  return QZTools.format('QZAdvManager_record_%d', QZConfig.getText('s_sdk_cop_game_id'));
}

function logAnswered(what: string, item: QZAdvItem): void {
  console.log(`QZAdvManager.${what} alredy responsed`, item.advId, item.serialId);
}

/** The first group that lists the advert id. A table that a switch replaced by a text is no table. */
function searchGroup(advId: string): [groupId: string, group: AdvGroup] | undefined {
  const current = QZConfig.getConfig()['s_sdk_adv_info'];
  // The built-in table steps in for anything that is no plain object, so a bad switch cannot take
  // the types away from all adverts.
  const table = isPlainObject(current) ? current : (cConfig['s_sdk_adv_info'] as Record<string, unknown>);
  for (const [groupId, group] of Object.entries(table)) {
    // A group that is null is treated as empty, or reading its list would throw and no advert
    // could be opened.
    const { group: ids } = (group ?? {}) as AdvGroup;
    // The comparison is strict: a list with the number 4 does not contain the id '4'.
    if (Array.isArray(ids) && ids.includes(advId)) return [groupId, group as AdvGroup];
  }
  return undefined;
}

function typeSetting(type: string, name: 'cd' | 'daily_limit'): number {
  // Only known types reach the configuration, so an odd name cannot form a key.
  if (!ADV_TYPES.has(type)) return 0;
  // A setting that is missing or no number becomes 0, which means no restriction.
  return Number(QZConfig.getConfig()[`i_sdk_adv_type_${type}_${name}`]) || 0;
}
