import { ViewBase } from './viewBase';

/** A list's cell with a scene file. It may be given its element before the file has come, and shows it then. */
export abstract class CellView<Data> extends ViewBase {
  protected data: Data | null = null;

  /** A list lays its cells out at once, by their upper left corners. */
  constructor(width: number, height: number) {
    super({});
    this.size(width, height);
    this.anchorX = 0;
    this.anchorY = 0;
  }

  protected abstract show(data: Data): void;

  /** Overrides call this one too. */
  override onOpened(): void {
    this.refresh();
  }

  override fillByData(data: Data): void {
    this.data = data;
    this.refresh();
  }

  refresh(): void {
    if (this.bResLoaded && this.data !== null) this.show(this.data);
  }
}
