/*
 * Turns a list of item descriptions into nodes on a dark layer over the stage, and passes dialogs
 * on to their own functions. `show` makes the layer, then the scrolling container, then the items,
 * and lays them out last; `close` takes it all down. An `MCItem` holds the state of an element,
 * and its `showText` links that state to the node, so text set by name reaches the screen. Layout
 * needs the sizes of the items, which is why a label that changes its text has everything placed
 * again.
 */
import type { PanelHost, PanelInput, PanelLabel, PanelNode } from '../panelHost';
import {
  addLayer,
  centre,
  type PromptCallback,
  ROOT_NAME,
  showMsgTip,
  showPickerDialog,
  showPromptDialog,
} from './dialogs';
import type { PanelItem, PickerEntry } from './items';
import { BUTTON_HEIGHT, BUTTON_WIDTH, FONT_SIZE, layOut, NEW_LINE_HEIGHT, PENDING } from './layout';
import { MCItem } from './MCItem';
import { registerTouchHander } from './touch';

/** This much of the content stays on screen however far it is pushed up, so that it can be pulled back. */
const VISIBLE_STRIP = 100;

/** Draws the items of the debug panel, and its dialogs, over the whole game. */
export class MCPanelMain {
  /**
   * Null while no panel is open. `show` fills this field and the two below together, and `close`
   * resets them together.
   */
  nodePanel: PanelNode | null = null;
  nodeContainer: PanelNode | null = null;
  items: MCItem[] = [];

  constructor(private host: PanelHost) {}

  /** The panel that was open before has to be closed first. */
  show(config: PanelItem[]): void {
    const root = this.getRootNode();
    // Without the root node nothing opens and no error is raised.
    if (!root) return;
    this.nodePanel = addLayer(this.host, root, '#000000BF');
    // The container has to exist before the items are made, because `draw` adds their nodes to it.
    this.nodeContainer = this.host.createBox(this.host.stageWidth, this.host.stageHeight);
    this.nodePanel.addChild(this.nodeContainer);
    this.letScroll(this.nodeContainer);
    this.items = config.map((data) => this.createItemByData(data));
    this.doLayout();
  }

  close(): void {
    this.nodePanel?.destroy();
    this.nodePanel = null;
    this.nodeContainer = null;
    this.items = [];
  }

  getItemText(name: string): string {
    // An unknown name and an empty item both give an empty text.
    return this.getItemByName(name)?.text ?? '';
  }

  setItemText(name: string, text: string): void {
    const item = this.getItemByName(name);
    if (!item) return;
    // This also calls the item's `fOnTextChanged`, so a change made by code is announced like
    // typing. A new line has no `showText`, and there just the stored text changes.
    item.setText(text);
    item.showText?.(text);
  }

  showMsgTip(text: string): void {
    showMsgTip(this.host, text);
  }

  showPickerDialog(
    title: string,
    conf: PickerEntry[],
    callback: (value: unknown) => void,
    bKeepDialogOpen?: boolean,
  ): void {
    showPickerDialog(this.host, title, conf, callback, bKeepDialogOpen);
  }

  showPromptDialog(title: string, content: string, btnTexts: string[], callbacks: PromptCallback[]): void {
    showPromptDialog(this.host, title, content, btnTexts, callbacks);
  }

  getRootNode(): PanelNode | null {
    return this.host.stageChild(ROOT_NAME);
  }

  onItemNodeResize(): void {
    this.doLayout();
  }

  getItemByName(name: string): MCItem | null {
    // The first match wins. Items without a name all have the empty name.
    return this.items.find((item) => item.name === name) ?? null;
  }

  doLayout(): void {
    if (!this.nodeContainer) return;
    const { places, height } = layOut(this.items, this.host.stageWidth);
    this.items.forEach((item, i) => {
      // `places` runs parallel to `items`. A new line has no node to move but still takes part in
      // the layout.
      if (item.renderNode) Object.assign(item.renderNode, places[i]);
    });
    // At least the height of the stage, so that a short panel can still be dragged from anywhere
    // on the screen.
    this.nodeContainer.height = Math.max(this.host.stageHeight, height);
  }

  createItemByData(data: PanelItem): MCItem {
    const item = new MCItem();
    item.initByData(data);
    const wideWidth = this.host.stageWidth - 2 * PENDING;
    // A label keeps its text unwrapped, while a label area wraps at the stage width less a margin
    // on both sides. A type not named here gets no node.
    if (item.type === 'label') this.drawLabel(item);
    else if (item.type === 'labelArea') this.drawLabel(item, wideWidth);
    else if (item.type === 'button') this.drawButton(item);
    else if (item.type === 'inputBox') this.drawInputBox(item);
    else if (item.type === 'newLine') Object.assign(item, { width: wideWidth, height: NEW_LINE_HEIGHT });
    return item;
  }

  private drawLabel(item: MCItem, wrapWidth?: number): void {
    const node = this.host.createLabel(item.text, { fontSize: FONT_SIZE, color: '#ffffff', wrapWidth });
    this.draw(item, node);
    item.showText = (text) => {
      node.text = text;
      // The size follows the text, so it has to be read again before the layout uses it.
      item.takeSize(node);
      this.onItemNodeResize();
    };
  }

  private drawButton(item: MCItem): void {
    const box = this.host.createBox(BUTTON_WIDTH, BUTTON_HEIGHT, '#c8c8c8ff');
    const caption: PanelLabel = this.host.createLabel('', { fontSize: FONT_SIZE, color: '#000000' });
    box.addChild(caption);
    item.showText = (text) => {
      caption.text = text;
      centre(caption, BUTTON_WIDTH / 2, BUTTON_HEIGHT / 2);
    };
    // The caption is made empty and filled here, so the first text is centred the same way as
    // later ones.
    item.showText(item.text);
    registerTouchHander(box, (phase) => {
      // Any phase other than "began" and "moved" turns the caption black again, including those
      // that end without a click.
      if (phase !== 'moved') caption.color = phase === 'began' ? '#00ff00' : '#000000';
      if (phase === 'click') item.triggerOnClick();
    });
    this.draw(item, box);
  }

  /** It starts empty, whatever text its description has. */
  private drawInputBox(item: MCItem): void {
    // A size of 0 counts as none and gets the button's measure.
    const width = item.width || BUTTON_WIDTH;
    const height = item.height || BUTTON_HEIGHT;
    const box = this.host.createBox(width, height, '#c8c8c8ff');
    // Being 4 narrower and starting at 2, the input leaves 2 free on both sides. Typing goes into
    // the item, where `getItemText` reads it.
    const input: PanelInput = this.host.createInput(width - 4, height, FONT_SIZE, (text) =>
      item.setText(text),
    );
    input.x = 2;
    box.addChild(input);
    item.showText = (text) => {
      input.text = text;
    };
    this.draw(item, box);
  }

  private draw(item: MCItem, node: PanelNode): void {
    item.renderNode = node;
    // The node's real size replaces the one from the description.
    item.takeSize(node);
    this.nodeContainer?.addChild(node);
  }

  private letScroll(content: PanelNode): void {
    let start = { top: 0, pointer: 0 };
    registerTouchHander(content, (phase, _x, y) => {
      if (phase === 'began') start = { top: content.y, pointer: y };
      if (phase !== 'moved') return;
      // For content 1500 high the lowest position is 100 - 1500 = -1400. A drag that began with
      // the top at 0 and the pointer at 800 and is now at 500 moves it to -300; pulling down stops
      // at 0.
      const lowest = VISIBLE_STRIP - content.height;
      content.y = Math.min(0, Math.max(lowest, start.top + y - start.pointer));
    });
  }
}
