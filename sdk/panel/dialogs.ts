import { QZTimer } from '../core/QZTimer';
import { QZTools } from '../core/QZTools';
import type { PanelHost, PanelNode } from '../panelHost';
import type { PickerEntry } from './items';
import { FONT_SIZE, GAP } from './layout';
import { registerTouchHander } from './touch';

/** The stage's child that carries the panel and its dialogs, at the centre of the stage. */
export const ROOT_NAME = '__qzsdk_ui_node_root__';

const ROW_HEIGHT = 40;
const PROMPT = { width: 460, height: 320, button: { width: 160, height: 56, gap: 30 } };

/** Puts the middle of a node at a place of its parent. */
export function centre(node: PanelNode, x: number, y: number): void {
  node.x = x - node.width / 2;
  node.y = y - node.height / 2;
}

/** A layer over the whole stage, which keeps every touch from what lies beneath. */
export function addLayer(host: PanelHost, root: PanelNode, color: string): PanelNode {
  const layer = host.createBox(host.stageWidth, host.stageHeight, color);
  centre(layer, 0, 0);
  root.addChild(layer);
  return layer;
}

/** A line that rises, fades and goes. */
export function showMsgTip(host: PanelHost, text: string): void {
  const root = host.stageChild(ROOT_NAME);
  if (!root) return;
  const style = { fontSize: FONT_SIZE, color: '#ffffff', wrapWidth: host.stageWidth - 10, centered: true };
  const tip = host.createLabel(text, style);
  tip.x = -host.stageWidth / 2;
  tip.y = -host.stageHeight / 4;
  root.addChild(tip);
  host.tween(tip, { y: tip.y - 100 }, 1000, () => {
    host.tween(tip, { y: tip.y - 50, alpha: 0 }, 500, () => tip.destroy());
  });
}

/** From 8.5 to 17.5 rows; more rows scroll. */
export function pickerHeight(rowCount: number): number {
  const height = (rows: number) => rows * ROW_HEIGHT + (rows - 1) * GAP + 60;
  return QZTools.scaleInRange(rowCount, 8.5, 17.5, height(8.5), height(17.5));
}

/** A list to choose from. A click beside it closes it without a choice. */
export function showPickerDialog(
  host: PanelHost,
  title: string,
  conf: PickerEntry[],
  callback: (value: unknown) => void,
  bKeepDialogOpen = false,
): void {
  const root = host.stageChild(ROOT_NAME);
  if (!root) return;
  const shade = addLayer(host, root, '#00000080');
  const width = host.stageWidth - 100;
  const height = pickerHeight(conf.length);
  const dialog = host.createBox(width, height, '#a7a7a7ff');
  centre(dialog, host.stageWidth / 2, host.stageHeight / 2);
  shade.addChild(dialog);
  shade.on('click', (x, y) => {
    const inside = x >= dialog.x && x <= dialog.x + width && y >= dialog.y && y <= dialog.y + height;
    if (!inside) shade.destroy();
  });

  const heading = host.createLabel(title || '标题', { fontSize: 36, color: '#000000' });
  heading.x = 5;
  heading.y = 10;
  dialog.addChild(heading);

  const area = host.createBox(width - 10, height - 55, '#616161ff');
  area.x = 5;
  area.y = 50;
  dialog.addChild(area);
  const choose = (entry: PickerEntry) => {
    callback(entry.value);
    if (!bKeepDialogOpen) shade.destroy();
  };
  area.addChild(createRows(host, area, conf, choose));
}

function createRows(
  host: PanelHost,
  area: PanelNode,
  conf: PickerEntry[],
  choose: (entry: PickerEntry) => void,
): PanelNode {
  const shown = new Map<PanelNode, { show(entry: PickerEntry): void }>();
  return host.createList({
    width: area.width,
    height: area.height,
    rowHeight: ROW_HEIGHT,
    gap: GAP,
    rowCount: conf.length,
    createRow() {
      const row = host.createBox(area.width, ROW_HEIGHT, '#0000003f');
      const text = host.createLabel('', { fontSize: FONT_SIZE, color: '#ffffff' });
      let current: PickerEntry | null = null;
      text.x = 5;
      row.addChild(text);
      row.on('click', () => current && choose(current));
      shown.set(row, {
        show(entry) {
          current = entry;
          text.text = entry.text;
          text.y = (ROW_HEIGHT - text.height) / 2;
        },
      });
      return row;
    },
    fillRow: (row, index) => shown.get(row)!.show(conf[index]),
  });
}

/** A callback that returns true keeps the prompt open; only its buttons close it. */
export type PromptCallback = (() => unknown) | null | undefined;

export function showPromptDialog(
  host: PanelHost,
  title: string,
  content: string,
  btnTexts: string[],
  callbacks: PromptCallback[],
): void {
  const root = host.stageChild(ROOT_NAME);
  if (!root) {
    console.warn('MCPanelMain.showPromptDialog nodeRoot not found!');
    QZTimer.callLater(0.1, () => showPromptDialog(host, title, content, btnTexts, callbacks));
    return;
  }
  const shade = addLayer(host, root, '#00000080');
  const dialog = host.createImage('res/_qzsdk_ui/bg_01.png', PROMPT.width, PROMPT.height, 40);
  centre(dialog, host.stageWidth / 2, host.stageHeight / 2);
  shade.addChild(dialog);

  const heading = host.createLabel(title || '标题', { fontSize: 32, color: '#262626' });
  heading.x = (PROMPT.width - heading.width) / 2;
  heading.y = 20;
  dialog.addChild(heading);

  const style = { fontSize: 24, color: '#606060', wrapWidth: 410, centered: true };
  const text = host.createLabel(content || '正文', style);
  centre(text, PROMPT.width / 2, 145);
  dialog.addChild(text);

  const { width, gap } = PROMPT.button;
  const rowWidth = width * btnTexts.length + gap * (btnTexts.length - 1);
  btnTexts.forEach((caption, i) => {
    const button = createPromptButton(host, caption || `按钮${i + 1}`, () => {
      const callback = callbacks[i];
      if (typeof callback !== 'function' || !callback()) shade.destroy();
    });
    centre(button, PROMPT.width / 2 - rowWidth / 2 + width * (i + 0.5) + gap * i, PROMPT.height - 50);
    dialog.addChild(button);
  });
}

function createPromptButton(host: PanelHost, caption: string, onClick: () => void): PanelNode {
  const { width, height } = PROMPT.button;
  const button = host.createImage('res/_qzsdk_ui/btn_01.png', width, height, 28);
  const text = host.createLabel(caption, { fontSize: 30, color: '#ffffff' });
  centre(text, width / 2, height / 2);
  button.addChild(text);
  registerTouchHander(button, (phase) => {
    if (phase !== 'moved') button.scale = phase === 'began' ? 1.1 : 1;
    if (phase === 'click') onClick();
  });
  return button;
}
