import { cConfig } from '../config/cConfig';
import { QZConfig } from '../config/QZConfig';
import { maskJson, maskValue } from '../config/secrets';
import { parseJson, parseRecord } from '../core/json';
import { QZTools } from '../core/QZTools';
import { sdkManager } from '../sdk';
import { button, label, newLine, type PanelItem } from './items';

const MAX_ENTRY_LENGTH = 64;

/** What the prompt has room for; a table is longer, and comes as a list of pieces. */
const MAX_PROMPT_LENGTH = 100;
const PIECE_LENGTH = 40;

const DEBUG_MODES = [
  '0: 全关',
  '1: warn + error',
  '2: log + warn + error',
  '3: 开启各模块的DEBUG + log + warn + error',
].map((text, value) => ({ text, value }));

/** The panel's section on the configuration, the console output and the messages with the game. */
export function configSection(): PanelItem[] {
  return [
    newLine(),
    label('cConfig:'),
    button('显示cConfig', showConfig),
    newLine(),
    label(debugModeText(), 'labelDebugMode'),
    button('切换调试模式', pickDebugMode),
    newLine(),
    label('显示sdk通信记录:'),
    button('查看...', showMessages),
    newLine(),
  ];
}

function showConfig(): void {
  const panel = sdkManager().moduleCheckerManager;
  const config = QZConfig.getConfig();
  const valueText = (key: string) => QZTools.format('%s', maskValue(key, config[key]));
  const entries = Object.keys(config)
    .sort()
    .map((key) => {
      const text = QZTools.format('[%s] = [%s]\n', key, valueText(key));
      return { text: text.length < MAX_ENTRY_LENGTH ? text : `${text.slice(0, 62)}..`, value: key };
    });
  const showValue = (key: unknown) => {
    const text = valueText(String(key));
    if (text.length <= MAX_PROMPT_LENGTH) panel.alertPrompt(String(key), text, '关闭');
    else panel.showBigTextWithPickerDialog(String(key), text, PIECE_LENGTH);
  };
  panel.showPickerDialog('cConfig', entries, showValue, true);
}

function debugModeText(): string {
  return QZTools.format('i_sdk_debug_mode=[%s]', QZConfig.getConfig()['i_sdk_debug_mode']);
}

/** Lasts until the game closes. */
function pickDebugMode(): void {
  const panel = sdkManager().moduleCheckerManager;
  panel.showPickerDialog('选择调试模式', DEBUG_MODES, (mode) => {
    cConfig['i_sdk_debug_mode'] = mode;
    QZConfig.getConfig()['i_sdk_debug_mode'] = mode;
    QZTools._hack_console_print_method();
    QZConfig.updateInnerDebug();
    panel.setItemText('labelDebugMode', debugModeText());
  });
}

function showMessages(): void {
  const panel = sdkManager().moduleCheckerManager;
  const entries = sdkManager()
    .getSdkCommunicationLog()
    .map((json, place) => ({
      text: QZTools.format('%d: %s', place, parseRecord(json)['cmd'] ?? ''),
      value: maskJson(json),
    }))
    .filter(({ value }) => parseJson(value) !== undefined);
  const showMessage = (json: unknown) =>
    panel.showBigTextWithPickerDialog('详情', String(json), PIECE_LENGTH);
  panel.showPickerDialog('sdk通信记录（最近100条）', entries, showMessage, true);
}
