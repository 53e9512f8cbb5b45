import { Label } from '../../engine/2d';
import { ScaleButton } from '../../script/qzframework';
import { ReuseListItem } from '../../script/qzframework/view';

/** A cell that is one white text, and a button. */
export abstract class TextCell<Data> extends ReuseListItem {
  protected data: Data | null = null;
  protected readonly label = this.addChild(new Label());

  constructor(
    width: number,
    private readonly fontSize = 24,
    height = 30,
  ) {
    super();
    this.size(width, height);
    const { label } = this;
    label.useStyle('on_glass');
    label.size(width, height);
    label.align = 'center';
    label.valign = 'middle';
    label.anchorX = 0.5;
    label.anchorY = 0.5;
    label.pos(width / 2, height / 2);
    label.addScript(ScaleButton).fOnClick = () => {
      if (this.data) this.onPick(this.data);
    };
  }

  protected abstract textOf(data: Data): string | number;

  protected abstract onPick(data: Data): void;

  override fillByData(data: Data): void {
    this.data = data;
    const { label, width } = this;
    label.fontSize = this.fontSize;
    label.text = this.textOf(data);
    // Ids may be longer than their column.
    if (label.textWidth > width) label.fontSize *= width / label.textWidth;
  }
}
