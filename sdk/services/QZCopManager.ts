/*
 * Fetches the remote switches of the game and merges them with the defaults. Starting up publishes
 * the defaults at once and then asks the server; the answer runs through takeAnswer and
 * processCop, which rebuilds the merged table, the text for the game and the SDK's configuration,
 * and then announces the change on the bus. The game's report is sent only after an answer. A
 * failed request is repeated on a timer, and the last server values stay in force until an answer
 * replaces them.
 */
import { QZConfig } from '../config/QZConfig';
import { maskValue } from '../config/secrets';
import { isPlainObject, parseJson, parseRecord } from '../core/json';
import { QZConst } from '../core/QZConst';
import { type QZEvent, QZEventDispatcher } from '../core/QZEventDispatcher';
import { QZStorageManager } from '../core/QZStorageManager';
import { QZTimer } from '../core/QZTimer';
import { QZTools } from '../core/QZTools';
import { copSection } from '../panel/copSection';
import { appendSection } from '../panel/items';
import { sdkManager } from '../sdk';

type SwitchMap = Record<string, unknown>;

/** Names that mean something to every object; a switch may not have them. */
const RESERVED_NAMES = ['__proto__', 'constructor', 'prototype'];

/**
 * The remote switches: the defaults, with the server's values over them. They go to the game as the switch
 * report and over the SDK's own configuration.
 */
export class QZCopManager {
  localCop: SwitchMap = {};
  serverCop: SwitchMap = {};
  cop: SwitchMap = {};
  /** The city whose switches are tried out; empty or 0 for none. */
  simulateCityId: string | number = '';

  init(): void {
    // The simulated city has to be known before the first request, because it changes the address.
    this.loadRecord();
    this.localCop = QZConfig.getTable('t_sdk_cop_default_cop');
    // With no server values yet this puts the defaults in force, so the SDK has switches while the
    // request is under way or if it fails.
    this.processCop();
    this.requestServerCop(false);
    QZEventDispatcher.getInstance().addListener(
      QZConst.CMD_SDK_COLLECTION_MODULE_CHECKER_CONFIG,
      10,
      (event) => this.onCmdSdkCollectionModuleCheckerConfig(event),
    );
  }

  loadRecord(): void {
    const { simulateCityId } = parseRecord(QZStorageManager.getInstance().getStorage(this._getRecordKey()));
    // A stored value of another kind, such as an object, counts as no city.
    const isId = typeof simulateCityId === 'number' || typeof simulateCityId === 'string';
    this.setSimulateCityId((isId && simulateCityId) || '');
  }

  saveRecord(): void {
    const text = JSON.stringify({ simulateCityId: this.simulateCityId || '' });
    QZStorageManager.getInstance().setStorage(this._getRecordKey(), text);
  }

  _getRecordKey(): string {
    return QZTools.format('QZCopManager_record_%d', QZConfig.getText('s_sdk_cop_game_id'));
  }

  /**
   * Stores the choice and shows or removes the note on the panel. It sends no request, so the new
   * city counts from the next one on.
   */
  setSimulateCityId(cityId: string | number): void {
    this.simulateCityId = cityId;
    this.saveRecord();
    const panel = sdkManager().moduleCheckerManager;
    if (!cityId) {
      panel.removeDebugInfo('cop');
      return;
    }
    // A city that is not in the table still works; its name is just left empty.
    const name = QZConfig.getTable<string>('t_sdk_cop_simulate_city_data')[cityId];
    panel.addDebugInfo('cop', QZTools.format('已开启COP调试模式，模拟城市：%s_%s', cityId, name ?? ''));
  }

  /** The first request holds the channel information back until it has ended; the timed retries do not. */
  requestServerCop(bRetry: boolean): void {
    if (QZConfig.getText('s_sdk_cop_game_id') === '') {
      console.log('禁用cop');
      // No flag was set yet, so nothing waits for an answer that will not come.
      return;
    }
    const { channelInfo, statisManager } = sdkManager();
    // Set before the request goes out and removed in both outcomes below; a path that left it set
    // would hold the channel information back.
    if (!bRetry) channelInfo.addPreparationFlag('cop');
    QZTools.httpGet({
      url: this.requestAddress(),
      timeoutMillisecond: QZConfig.getNumber('i_net_timeout'),
      success: (body) => {
        // The switches are processed before the flag goes, so the channel information is released
        // with the new values in place.
        this.takeAnswer(body);
        if (!bRetry) channelInfo.removePreparationFlag('cop');
      },
      fail: (reason) => {
        console.warn('QZCopManager.requestServerCop', reason);
        if (!bRetry) channelInfo.removePreparationFlag('cop');
        statisManager.reportCopFail('timeout');
        // The retry calls this method again, so each further failure plans the next one until an
        // answer arrives. Any answer ends the chain, even an unreadable one.
        QZTimer.callLater(QZConst.COP_RETRY_TIME_SEC, () => this.requestServerCop(true));
      },
    });
  }

  private requestAddress(): string {
    const address = QZTools.format(
      '%s?gameid=%d&qudao=%d&version=%d',
      QZConfig.getText('s_sdk_cop_addr'),
      QZConfig.getText('s_sdk_cop_game_id'),
      QZConfig.getText('s_sdk_cop_channel_id'),
      QZConfig.getText('s_sdk_cop_version'),
    );
    if (!this.simulateCityId) return address;
    console.warn('QZCopManager: switches of a simulated city', this.simulateCityId);
    // The debug address takes the place of the path's last part, so getdata/?gameid=1 becomes
    // getdatadebug?gameid=1 with the city at the end.
    return `${address.replace('getdata/', 'getdatadebug')}&carrierid=0&zoneid=${this.simulateCityId}`;
  }

  /** Whatever the server sent, the game gets a report: with its switches, or with the defaults alone. */
  private takeAnswer(body: string): void {
    const { statisManager } = sdkManager();
    try {
      const answer: unknown = JSON.parse(body);
      statisManager.reportCopSuccess(body);
      // JSON that is no object, such as a list, counts as an answer without switches.
      this.serverCop = isPlainObject(answer) ? withoutReservedNames(answer) : {};
    } catch (error) {
      statisManager.reportCopFail(error instanceof Error ? error.message : String(error));
      // Switches of an earlier answer are dropped as well, which leaves the defaults alone.
      this.serverCop = {};
    }
    try {
      this.processCop();
    } catch (error) {
      console.warn('QZCopManager: the switches cannot be used', error);
      // If the server's values make processing fail, it runs once more with the defaults only, so
      // the report below still goes out.
      this.serverCop = {};
      this.processCop();
    }
    this.triggerCopInfoResult();
  }

  processCop(): void {
    // Built from nothing each time, so a switch that the server no longer sends falls back to its
    // default.
    const cop: SwitchMap = {};
    QZTools.forEachMap(this.localCop, (key, value) => {
      cop[key] = value;
    });
    QZTools.forEachMap(this.serverCop, (key, value) => {
      // The server's values come second and win over a default of the same name.
      cop[key] = typedSwitch(key, value);
    });
    this.cop = cop;
    // The three identifiers come after the switches, so a switch of the same name cannot replace
    // them. They are read before the update below: an answer that changes the version shows up in
    // the next report, not in this one.
    sdkManager().channelInfo.copInfo = JSON.stringify({
      ...cop,
      cop_game_id: QZConfig.getText('s_sdk_cop_game_id') || 'unknown',
      cop_channel_id: QZConfig.getText('s_sdk_cop_channel_id') || 'unknown',
      cop_version: QZConfig.getText('s_sdk_cop_version') || 'unknown',
    });
    QZConfig.updateValueByCop(cop);
    // Comes last, so that listeners find the new values in the configuration.
    QZEventDispatcher.getInstance().dispatch(QZConst.CMD_SDK_ON_COP_CHANGED, {});
  }

  triggerCopInfoResult(): void {
    const { copInfo } = sdkManager().channelInfo;
    const height = QZConfig.getConfig()['i_sdk_adv_reference_banner_height'];
    const referenceBannerHeight = height ?? QZConst.DEFAULT_REFERANCE_BANNER_HEIGHT;
    sdkManager().response(QZConst.CMD_COP_INFO_RESULT, { copInfo, referenceBannerHeight });
  }

  onCmdSdkCollectionModuleCheckerConfig(event: QZEvent): void {
    appendSection(event, copSection(this));
  }
}

function withoutReservedNames(answer: SwitchMap): SwitchMap {
  return Object.fromEntries(Object.entries(answer).filter(([name]) => !RESERVED_NAMES.includes(name)));
}

/** The server sends texts; a name's prefix says what a text stands for. */
function typedSwitch(key: string, value: unknown): unknown {
  if (typeof value !== 'string') return value;
  if (key.startsWith('i_')) {
    // Reads as far as the number goes: '8000' gives 8000 and '12px' gives 12, while 'soon' gives
    // no number and stays a text.
    const number = Number.parseFloat(value);
    return Number.isFinite(number) ? number : value;
  }
  if (!key.startsWith('t_')) return value;
  const table = parseJson(value);
  if (table === undefined) console.warn('QZCopManager: switch is no JSON', key, maskValue(key, value));
  // Broken JSON and the JSON value null both end as an empty text, so the switch keeps its name
  // but holds no table.
  return table ?? '';
}
