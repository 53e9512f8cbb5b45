import type { Label } from '../../engine/2d';
import type { ScaleButton } from '../../script/qzframework';
import { CellView } from '../../script/qzframework/view';

/** A cell that is a button with a word, from a scene file. */
export abstract class ButtonCell<Data> extends CellView<Data> {
  override exportNodeNames = ['CC_buttonBg', 'CC_labelContent'];
  buttonBg!: ScaleButton;
  labelContent!: Label;

  constructor() {
    super(200, 65);
  }

  protected abstract textOf(data: Data): string;

  protected abstract onPick(data: Data): void;

  /** Null: the colour of the scene file. */
  protected colorOf(_data: Data): string | null {
    return null;
  }

  override onOpened(): void {
    super.onOpened();
    this.buttonBg.fOnClick = () => {
      if (this.data !== null) this.onPick(this.data);
    };
  }

  protected override show(data: Data): void {
    this.labelContent.text = this.textOf(data);
    const color = this.colorOf(data);
    if (color) this.labelContent.color = color;
  }
}

/** Colours of a name for which a table has something, and of one for which it has nothing. */
export const knownColor = (isKnown: boolean): string => (isKnown ? '#00ff00' : '#ff0000');
