import { QZConfig } from '../config/QZConfig';
import { maskValue } from '../config/secrets';
import { QZTools } from '../core/QZTools';
import { sdkManager } from '../sdk';
import type { QZCopManager } from '../services/QZCopManager';
import { button, entryLines, label, labelArea, newLine, type PanelItem } from './items';
import { MCConsts } from './MCConsts';

const FIRST_CITIES = 15;
const MORE = 'more';

/** The panel's section on the remote switches. */
export function copSection(copManager: QZCopManager): PanelItem[] {
  const show = (heading: string, map: () => Record<string, unknown>) => () => {
    const line = (key: string, value: unknown) => QZTools.format('[%s] = [%s]\n', key, maskValue(key, value));
    panel().setItemText('labelCop', `${heading}：\n${entryLines(map(), line)}`);
  };
  return [
    newLine(),
    label('Cop模块信息:'),
    newLine(),
    label('cop调试模式 城市id：'),
    label(cityText(copManager.simulateCityId), 'labelCopCity'),
    button('选择城市..', () => pickCity(copManager)),
    button('重新请求cop', () => requestAgain(copManager)),
    newLine(),
    label('查看cop：'),
    button(
      '默认cop',
      show('默认cop', () => copManager.localCop),
    ),
    button(
      '远程cop',
      show('远程cop', () => copManager.serverCop),
    ),
    button(
      '生效cop',
      show('生效cop', () => copManager.cop),
    ),
    newLine(),
    labelArea('<<这里显示cop信息>>', 'labelCop'),
    newLine(),
  ];
}

function panel() {
  return sdkManager().moduleCheckerManager;
}

function cities(): Record<string, string> {
  return { ...MCConsts.COP_CITY_ID_2_NAME, ...QZConfig.getTable<string>('t_sdk_cop_simulate_city_data') };
}

function cityText(cityId: string | number): string {
  return QZTools.format('%s_%s', cityId, cities()[cityId] ?? '');
}

function pickCity(copManager: QZCopManager): void {
  const numbers = Object.keys(cities()).filter((id) => /^\d+$/.test(id));
  const ids = ['', ...numbers.map(Number).sort((a, b) => a - b)];
  const entries = ids.map((id) => ({ text: cityText(id), value: id }));
  const title = '选择需要模拟的城市：';
  const choose = (value: unknown) => {
    if (value === MORE) panel().showPickerDialog(title, entries, choose);
    else simulateCity(copManager, value as string | number);
  };
  const first = [...entries.slice(0, FIRST_CITIES), { text: '加载其他城市...', value: MORE }];
  panel().showPickerDialog(title, first, choose);
}

function simulateCity(copManager: QZCopManager, cityId: string | number): void {
  panel().setItemText('labelCopCity', cityText(cityId));
  copManager.setSimulateCityId(cityId);
  panel().showMsgTip(cityId ? '已开启cop调试模式，策略将在下次启动游戏时生效' : 'cop调试模式已关闭');
}

function requestAgain(copManager: QZCopManager): void {
  const content =
    '重新请求cop不能保证所有功能生效，仅供查看cop使用。切换cop城市模拟后，请重新启动游戏测试功能';
  panel().alertPrompt('温馨提示', content, '知道了', () => {
    panel().showMsgTip('已重新请求cop，不能保证所有功能生效');
    copManager.requestServerCop(false);
  });
}
