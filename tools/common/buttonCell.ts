import type { Label } from '../../engine/2d';
import type { ScaleButton } from '../../script/qzframework';
import { ViewBase } from '../../script/qzframework/view';

/** A cell that is a button with a word, from a scene file. */
export abstract class ButtonCell<Data> extends ViewBase {
  override exportNodeNames = ['CC_buttonBg', 'CC_labelContent'];
  buttonBg!: ScaleButton;
  labelContent!: Label;
  private data: Data | null = null;

  constructor() {
    super();
    this.size(200, 65);
    this.anchorX = 0;
    this.anchorY = 0;
  }

  protected abstract textOf(data: Data): string;

  protected abstract onPick(data: Data): void;

  /** Null: the colour of the scene file. */
  protected colorOf(_data: Data): string | null {
    return null;
  }

  override onOpened(): void {
    this.buttonBg.fOnClick = () => {
      if (this.data) this.onPick(this.data);
    };
    if (this.data) this.fillByData(this.data);
  }

  override fillByData(data: Data): void {
    this.data = data;
    if (!this.bResLoaded) return;
    this.labelContent.text = this.textOf(data);
    const color = this.colorOf(data);
    if (color) this.labelContent.color = color;
  }
}

/** Colours of a name for which a table has something, and of one for which it has nothing. */
export const knownColor = (isKnown: boolean): string => (isKnown ? '#00ff00' : '#ff0000');
