import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { freshSdk } from '../freshSdk';
import {
  type LabelStyle,
  type PanelHost,
  type PanelInput,
  type PanelLabel,
  type PointerEventName,
  setPanelHost,
} from '../panelHost';
import { pickerHeight } from './dialogs';
import { layOut } from './layout';

/** A node that draws nothing and takes pointer events by call. Letters are 10 wide, lines 20 high. */
class FakeNode implements PanelLabel, PanelInput {
  x = 0;
  y = 0;
  alpha = 1;
  scale = 1;
  text = '';
  color = '';
  children: FakeNode[] = [];
  destroyed = false;
  private listeners: [PointerEventName, (x: number, y: number) => void][] = [];
  private parent: FakeNode | null = null;

  constructor(
    private size: { width: number; height: number } | null,
    private wrapWidth?: number,
  ) {}

  get width(): number {
    return this.size?.width ?? this.wrapWidth ?? this.text.length * 10;
  }
  set width(value: number) {
    this.size = { width: value, height: this.height };
  }
  get height(): number {
    if (this.size) return this.size.height;
    return 20 * this.text.split('\n').length;
  }
  set height(value: number) {
    this.size = { width: this.width, height: value };
  }
  addChild(child: FakeNode): void {
    child.parent = this;
    this.children.push(child);
  }
  destroy(): void {
    this.destroyed = true;
    if (this.parent) this.parent.children = this.parent.children.filter((child) => child !== this);
  }
  on(event: PointerEventName, listener: (x: number, y: number) => void): void {
    this.listeners.push([event, listener]);
  }
  /** The event reaches the ancestors too. */
  emit(event: PointerEventName, x = 384, y = 640): void {
    for (const [name, listener] of [...this.listeners]) if (name === event) listener(x, y);
    this.parent?.emit(event, x, y);
  }
  all(): FakeNode[] {
    return [this, ...this.children.flatMap((child) => child.all())];
  }
}

let stage: FakeNode;
let tap: (x: number, y: number) => void;
let typeText: (text: string) => void;
let game: ReturnType<typeof freshSdk>;

function fakePanelHost(): PanelHost {
  const named = new Map<string, FakeNode>();
  const label = (text: string, { wrapWidth, color }: LabelStyle) =>
    Object.assign(new FakeNode(null, wrapWidth), { text, color });
  return {
    stageWidth: 768,
    stageHeight: 1280,
    stageChild: (name) => named.get(name) ?? null,
    addToStage(name, node) {
      named.set(name, node as FakeNode);
      stage.addChild(node as FakeNode);
    },
    onStageClick: (listener) => {
      tap = listener;
    },
    createBox: (width, height) => new FakeNode({ width, height }),
    createImage: (_path, width, height) => new FakeNode({ width, height }),
    createLabel: label,
    createInput(width, height, _fontSize, onInput) {
      typeText = onInput;
      return new FakeNode({ width, height });
    },
    createList(options) {
      const list = new FakeNode(options);
      for (let i = 0; i < options.rowCount; i++) {
        const row = options.createRow();
        options.fillRow(row, i);
        list.addChild(row as FakeNode);
      }
      return list;
    },
    tween(node, to, milliseconds, done) {
      setTimeout(() => {
        Object.assign(node, to);
        if (!(node as FakeNode).destroyed) done();
      }, milliseconds);
    },
  };
}

beforeEach(() => {
  stage = new FakeNode({ width: 768, height: 1280 });
  setPanelHost(fakePanelHost());
  game = freshSdk();
  game.open('{"s_sdk_vivo_app_secret":"hush","mood":"sunny"}');
});
afterEach(() => {
  setPanelHost(null);
  vi.restoreAllMocks();
  vi.useRealTimers();
});

const texts = () =>
  stage
    .all()
    .map(({ text }) => text)
    .filter(Boolean);
const find = (text: string) => {
  const node = stage.all().find((candidate) => candidate.text === text);
  if (!node) throw new Error(`"${text}" does not show; there are: ${texts().join(' | ')}`);
  return node;
};
const click = (text: string) => find(text).emit('click');
const isOpen = () => texts().includes('小游戏模块调试器');

/** l and r tap the corners, x the middle, and a digit lets so many seconds pass. */
function enter(code: string): void {
  for (const sign of code) {
    if (sign === 'l') tap(100, 200);
    else if (sign === 'r') tap(668, 0);
    else if (sign === 'x') tap(384, 640);
    else vi.advanceTimersByTime(Number(sign) * 1000);
  }
}

test.each([
  ['rrrlrrrr', true],
  ['r1rrlr1rrr', true],
  ['rrrlrrr2r', false],
  ['lrrrlrrrr', false],
  ['l2rrrlrrrr', true],
  ['rrrxlrrrr', false],
  ['rxrrrlrrrr', true],
])('the tap code %s opens the panel: %s', (code, open) => {
  enter(code);
  expect(isOpen()).toBe(open);
});

test('taps beside the corners count for nothing', () => {
  enter('rrrlrrr');
  tap(668, 201);
  enter('r');
  expect(isOpen()).toBe(false);
});

test('the panel holds every section in order, and closes', () => {
  enter('rrrlrrrr');
  const headings = [
    '小游戏模块调试器',
    '资源加载日志：',
    'Cop模块信息:',
    '打点统计记录:',
    '渠道信息:',
    'cConfig:',
    '广告cd限制:',
  ];
  expect(texts().filter((text) => headings.includes(text))).toEqual(headings);
  expect(texts().join()).not.toContain('hush');
  click('关闭');
  expect(isOpen()).toBe(false);
});

test('content that was pushed away can be pulled back', () => {
  enter('rrrlrrrr');
  const heading = find('小游戏模块调试器');
  const content = stage.all().find((node) => node.children.includes(heading))!;
  heading.emit('press', 384, 1000);
  heading.emit('move', 384, 900);
  expect(content.y).toBe(-100);
  heading.emit('move', 384, -90000);
  expect(content.y).toBe(100 - content.height);
  heading.emit('move', 384, 90000);
  expect(content.y).toBe(0);
  heading.emit('release');
  heading.emit('move', 384, 0);
  expect(content.y).toBe(0);
});

test('switches and configuration show, credentials masked', () => {
  enter('rrrlrrrr');
  click('远程cop');
  find('远程cop：\n[mood] = [sunny]\n[s_sdk_vivo_app_secret] = [******]\n');
  click('显示cConfig');
  click('[s_sdk_vivo_app_secret] = [******]\n');
  expect(texts()).toContain('******');
  expect(texts().join()).not.toContain('hush');
});

test('a city is simulated from the next start on, and ends with city 0', () => {
  enter('rrrlrrrr');
  click('选择城市..');
  click('加载其他城市...');
  click('3101_南京');
  expect(texts()).toContain('已开启COP调试模式，模拟城市：3101_南京');
  expect(game.manager().copManager.simulateCityId).toBe(3101);
  click('选择城市..');
  click('0_未知城市');
  expect(texts()).toContain('cop调试模式已关闭');
  expect(texts().join()).not.toContain('已开启COP调试模式，模拟');
  expect(game.storage.get('QZCopManager_record_1')).toBe('{"simulateCityId":""}');
});

test('the messages with the game, one in pieces', () => {
  game.send('/c/openShare', { userData: 'x'.repeat(50) });
  game.send('/c/useCdkey', { cdkStr: 'TREASURE' });
  enter('rrrlrrrr');
  click('查看...');
  const request = texts().find((text) => text.endsWith('/c/openShare'))!;
  click(request);
  const piece = '{"cmd":"/c/openShare","data":{"userData"';
  click(piece);
  expect(texts()).toContain('完整内容');
  click('好的');
  expect(texts()).not.toContain('完整内容');
  expect(texts()).toContain(piece);
  click(texts().find((text) => text.endsWith('/c/useCdkey'))!);
  expect(texts().join('')).not.toContain('TREASURE');
});

test('the log of loads says that there is none here', () => {
  enter('rrrlrrrr');
  click('下载日志');
  expect(texts()).toContain('资源加载日志未开启，请先开启');
  click('开启日志');
  click('ok');
  expect(texts()).toContain('注意事项');
  click('好的');
  click('下载日志');
  expect(texts()).toContain('没有生成日志：本次运行没有记录资源加载。');
  expect(game.storage.get('QZResLogTracer_record_1')).toBe('{"bEnabled":true}');
});

test('tips rise and go; a picker closes beside itself, a prompt does not', () => {
  const panel = game.manager().moduleCheckerManager;
  panel.showMsgTip('hello');
  vi.advanceTimersByTime(1400);
  expect(texts()).toContain('hello');
  vi.advanceTimersByTime(100);
  expect(texts()).not.toContain('hello');

  const picked = vi.fn();
  panel.showPickerDialog('pick', [{ text: 'one', value: 1 }], picked);
  find('pick').emit('click', 384, 640);
  expect(texts()).toContain('pick');
  find('pick').emit('click', 10, 10);
  expect(texts()).not.toContain('pick');
  expect(picked).not.toHaveBeenCalled();

  panel.alertPrompt2('sure?', '', 'stay', 'go', () => true);
  find('sure?').emit('click', 10, 10);
  click('stay');
  expect(texts()).toContain('sure?');
  click('go');
  expect(texts()).not.toContain('sure?');
});

test('input boxes and texts that change', () => {
  const panel = game.manager().moduleCheckerManager;
  const onTextChanged = vi.fn();
  panel.showPanel([
    { type: 'label', name: 'a', text: 'a' },
    { type: 'label', name: 'b', text: 'b' },
    { type: 'inputBox', name: 'input', text: 'start', onTextChanged },
  ]);
  const b = find('b');
  const row = b.y;
  panel.setItemText('a', 'long '.repeat(15));
  expect(b.y).toBeGreaterThan(row);
  expect(panel.getItemText('input')).toBe('start');
  typeText('typed');
  expect(panel.getItemText('input')).toBe('typed');
  expect(onTextChanged).toHaveBeenCalledWith('typed');
  expect(panel.getItemText('nobody')).toBe('');
});

test('rows: buttons side by side, wide items alone', () => {
  const button = { width: 150, height: 40 };
  const wide = { width: 748, height: 20 };
  expect(layOut(Array(5).fill(button), 768).places.map(({ x }) => x)).toEqual([10, 164, 318, 472, 10]);
  expect(layOut([wide, wide, button], 768).places.map(({ y }) => y)).toEqual([14, 38, 62]);
  expect([0, 8, 9, 17, 18, 100].map(pickerHeight)).toEqual([430, 430, 452, 804, 826, 826]);
});

test('without nodes to draw with the game goes on', () => {
  setPanelHost(null);
  game = freshSdk();
  expect(game.open()).toHaveLength(2);
  game.manager().moduleCheckerManager.showMsgTip('nobody sees it');
  expect(console.warn).toHaveBeenCalledWith('QZModuleCheckerManager.getOrCreatePanel unknown platform!');
});
