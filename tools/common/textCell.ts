/*
 * Gives lists a clickable line of text: `fillByData` keeps a row and writes what `textOf` makes of
 * it, and a click passes the row filled in last to `onPick`. Before the first fill a click does
 * nothing.
 */
import { Label } from '../../engine/2d';
import { ScaleButton } from '../../script/qzframework';
import { ReuseListItem } from '../../script/qzframework/view';
import { writeWithin } from './controls';

const HEIGHT = 30;

/** A cell that is one white text, and a button. */
export abstract class TextCell<Data> extends ReuseListItem {
  private data: Data | null = null;
  protected readonly label = this.addChild(new Label());

  constructor(
    width: number,
    private readonly fontSize = 24,
  ) {
    super();
    this.size(width, HEIGHT);
    const { label } = this;
    label.useStyle('on_glass');
    label.size(width, HEIGHT);
    label.align = 'center';
    label.valign = 'middle';
    label.anchorX = 0.5;
    label.anchorY = 0.5;
    label.pos(width / 2, HEIGHT / 2);
    label.addScript(ScaleButton).fOnClick = () => {
      if (this.data) this.onPick(this.data);
    };
  }

  protected abstract textOf(data: Data): string | number;

  protected abstract onPick(data: Data): void;

  override fillByData(data: Data): void {
    this.data = data;
    // The full font size is passed each time, because a longer text may have shrunk the label when
    // this cell showed another row.
    writeWithin(this.label, this.textOf(data), this.fontSize, this.width);
  }
}
