import type { PanelNode } from '../panelHost';
import type { PanelItem } from './items';

/** An element of the open panel, made from its description. */
export class MCItem {
  type: string = 'newLine';
  name = '';
  text = '';
  width = 0;
  height = 0;
  fOnClick: (() => void) | undefined;
  fOnTextChanged: ((text: string) => void) | undefined;
  renderNode: PanelNode | null = null;
  /** Puts a new text on the node that draws the item. */
  showText: ((text: string) => void) | undefined;

  initByData(data: PanelItem): void {
    this.type = data.type || 'newLine';
    this.name = data.name || '';
    this.text = data.text || '';
    this.width = data.width || 0;
    this.height = data.height || 0;
    this.fOnClick = data.onClick;
    this.fOnTextChanged = data.onTextChanged;
  }

  takeSize(node: PanelNode): void {
    this.width = node.width;
    this.height = node.height;
  }

  setText(text: string): void {
    this.text = text;
    if (typeof this.fOnTextChanged === 'function') this.fOnTextChanged(text);
  }

  triggerOnClick(): void {
    if (typeof this.fOnClick === 'function') this.fOnClick();
  }
}
