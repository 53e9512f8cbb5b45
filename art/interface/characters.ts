import { readdirSync, readFileSync, statSync } from 'node:fs';
import { readText } from './files';

const root = `${import.meta.dirname}/../../`;
const SOURCES = [
  'index.html',
  'res/cfg',
  'res/scene',
  'res/dialog',
  'res/node',
  'game',
  'script',
  'sdk',
  'tools',
  'engine',
];
const TEXT_FILE = /\.(ts|json|csv|html|txt)$/;
const TEST_FILE = /\.test\.ts$/;

/** Letters, figures and signs that every font has, whether a text uses them today or not. */
export const LATIN = `${Array.from({ length: 95 }, (_, index) => String.fromCharCode(32 + index)).join('')}×÷āáǎàōóǒòēéěèīíǐìūúǔùüǖǘǚǜ·…—“”‘’《》￥°♪★☆→←↑↓√`;
export const PUNCTUATION = '，。！？：；、（）【】';
/** Signs that only fonts of emoji have, and the character whose picture each borrows. */
export const STAND_INS: Record<string, string> = { '⭐': '★' };

/** What stands on the screen before the fonts of the whole game have come. */
const FIRST_TEXTS = [
  '旋舞谷',
  '健康游戏忠告抵制不良游戏拒绝盗版游戏注意自我保护谨防受骗上当',
  '适度游戏益脑沉迷游戏伤身合理安排时间享受健康生活',
  '提示取消确定网络可能出问题了请检查网络并重启游戏重试再试一次哦网络不太好好像丢失了',
  '舞台委托换装泡泡图鉴舞蹈大赛小屋商店排行签到许愿池任务存钱罐相册设置编舞挑战邮件好友体力经验等级开放',
  '加载中正在进入请稍候欢迎来到作者制作引擎',
];

export const unique = (text: string): string => [...new Set(text)].sort().join('');
const chinese = (text: string): string => unique((text.match(/[\u3400-\u9fff]/g) ?? []).join(''));

function textsBelow(path: string): string {
  if (!statSync(root + path).isDirectory()) {
    return TEXT_FILE.test(path) && !TEST_FILE.test(path) ? readFileSync(root + path, 'utf8') : '';
  }
  return readdirSync(root + path)
    .map((name) => chinese(textsBelow(`${path}/${name}`)))
    .join('');
}

/** Every Chinese character that the game can show by itself. characters.txt holds those that are kept for later texts. */
export const gameCharacters = (): string =>
  chinese(readText('data/characters.txt') + SOURCES.map(textsBelow).join(''));

const FIRST_SCREENS = [
  'scene/vLoadingScene',
  'scene/vBornScene',
  'scene/vHubScene',
  'node/vTopBar',
  'dialog/vPromptDialog',
];
export const firstCharacters = (): string =>
  chinese(FIRST_TEXTS.join('') + FIRST_SCREENS.map((screen) => textsBelow(`res/${screen}.json`)).join(''));
