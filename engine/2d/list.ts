import { Box } from './box';
import { Node2D } from './node2d';
import { cutWindow } from './panel';
import { ScrollBar } from './scrollBar';

/** A scrolling grid that makes only as many cells as can be seen, and fills them anew while it scrolls. */
export class List<Item = unknown> extends Box {
  override readonly cutsContent = true;
  /** Makes the cells. */
  itemClass: new () => Node2D = Box;
  /** Fills a cell, which is of `itemClass`, with the item at an index. */
  renderHandler: ((cell: never, index: number) => void) | null = null;
  /** Hears the index of a clicked cell, while `selectEnable` is set. */
  selectHandler: ((index: number) => void) | null = null;
  selectEnable = false;
  /** Whether a last line that isn't full stands in the middle; set it before the items. */
  centresLastLine = false;
  readonly scrollBar = new ScrollBar(this);

  private columns = 1;
  private rows = 1;
  private gapX = 0;
  private gapY = 0;
  private items: Item[] = [];
  /** Cells by place: those of one line follow each other, lines take turns. */
  private readonly pool: Node2D[] = [];
  /** The item that each cell of the pool shows; -1 for none. */
  private readonly shown: number[] = [];
  /** Lines that take turns now; further cells wait hidden. */
  private linesMade = 0;
  private cellWidth = 0;
  private cellHeight = 0;
  /** An item to scroll to as soon as the cells' size is known. */
  private wanted = -1;
  private readonly window = new Node2D();

  constructor() {
    super();
    this.scrollBar.wheel = false;
    this.scrollBar.changed = () => this.arrange();
  }

  /** Whether lines follow each other downwards (then `repeatX` cells make a line) or to the right (`repeatY`). */
  get vertical(): boolean {
    return this.scrollBar.vertical;
  }
  set vertical(vertical: boolean) {
    this.scrollBar.vertical = vertical;
    this.layOut();
  }
  get repeatX(): number {
    return this.columns;
  }
  set repeatX(columns: number) {
    this.columns = columns;
    this.layOut();
  }
  get repeatY(): number {
    return this.rows;
  }
  set repeatY(rows: number) {
    this.rows = rows;
    this.layOut();
  }
  get spaceX(): number {
    return this.gapX;
  }
  set spaceX(space: number) {
    this.gapX = space;
    this.layOut();
  }
  get spaceY(): number {
    return this.gapY;
  }
  set spaceY(space: number) {
    this.gapY = space;
    this.layOut();
  }
  get array(): Item[] {
    return this.items;
  }
  /** Shows other items; the place of scrolling is kept as far as they reach. */
  set array(items: Item[]) {
    this.items = items ?? [];
    this.shown.fill(-1);
    this.layOut();
  }

  /** Whether a finger can drag the list. */
  get dragging(): boolean {
    return this.scrollBar.dragging;
  }
  set dragging(on: boolean) {
    this.scrollBar.dragging = on;
  }
  get wheel(): boolean {
    return this.scrollBar.wheel;
  }
  set wheel(on: boolean) {
    this.scrollBar.wheel = on;
  }

  /** The cells that show an item, in the order of the items. */
  get cells(): Node2D[] {
    const places = this.shown.map((_, place) => place).filter((place) => this.shown[place] >= 0);
    return places.sort((a, b) => this.shown[a] - this.shown[b]).map((place) => this.pool[place]);
  }

  /** The cell that shows an item, if it is laid out now. */
  getCell(index: number): Node2D | null {
    return index < 0 ? null : (this.pool[this.shown.indexOf(index)] ?? null);
  }

  /** Fills every cell anew. */
  refresh(): void {
    this.shown.fill(-1);
    this.arrange();
  }

  /** Brings an item to the beginning, as far as the list reaches. */
  scrollTo(index: number): void {
    if (this.pitch === 0) this.wanted = index;
    else this.scrollBar.value = this.startOf(index);
  }

  tweenTo(index: number, ms = 200): void {
    if (this.pitch === 0) this.wanted = index;
    else this.scrollBar.tweenTo(Math.min(Math.max(this.startOf(index), 0), this.scrollBar.max), ms);
  }

  private startOf(index: number): number {
    return Math.floor(index / this.perLine) * this.pitch;
  }
  private get perLine(): number {
    return Math.max(this.vertical ? this.columns : this.rows, 1);
  }
  private get lines(): number {
    return Math.ceil(this.items.length / this.perLine);
  }
  /** From the start of a line to that of the next; 0 while the size of the cells is unknown. */
  private get pitch(): number {
    const size = this.vertical ? this.cellHeight : this.cellWidth;
    return size > 0 ? Math.max(size + (this.vertical ? this.gapY : this.gapX), 1) : 0;
  }
  /** Length of what can be seen at once. */
  private get view(): number {
    const own = this.vertical ? this.height : this.width;
    return own > 0 ? own : (this.vertical ? this.rows : this.columns) * this.pitch;
  }

  /** Makes the cells that the shape needs and sets the range of scrolling. */
  private layOut(): void {
    if (this.destroyed) return;
    if (this.items.length > 0 && this.pool.length === 0) this.addCell();
    this.cellWidth = this.pool[0]?.width ?? 0;
    this.cellHeight = this.pool[0]?.height ?? 0;
    const { pitch, lines, perLine } = this;
    const seen = pitch > 0 ? Math.ceil(this.view / pitch) + 1 : this.vertical ? this.rows : this.columns;
    this.linesMade = Math.min(Math.max(seen, 0), lines);
    while (this.pool.length < this.linesMade * perLine) this.addCell();
    for (let place = this.linesMade * perLine; place < this.pool.length; place++) this.show(place, -1);

    const gap = this.vertical ? this.gapY : this.gapX;
    this.scrollBar.setRange(lines * pitch - gap - this.view);
    const cuts = this.scrollBar.max > 0;
    if (cuts) cutWindow(this.window, this.width, this.height, this.vertical);
    this.mask = cuts ? this.window : null;
    if (this.wanted >= 0 && pitch > 0) {
      this.scrollBar.value = this.startOf(this.wanted);
      this.wanted = -1;
    }
    this.arrange();
  }

  private addCell(): void {
    const cell = new this.itemClass();
    this.pool.push(cell);
    this.shown.push(-1);
    cell.on('click', this, () => this.select(this.shown[this.pool.indexOf(cell)]));
    this.addChild(cell);
    // Cells that load a scene file know their size late.
    cell.on('resize', this, () => {
      const { width, height } = this.pool[0];
      if (width === this.cellWidth && height === this.cellHeight) this.arrange();
      else this.layOut();
    });
  }

  private select(index: number): void {
    if (this.selectEnable && index >= 0) this.selectHandler?.(index);
  }

  /** Puts the cells in their places and fills those that come to show another item. */
  private arrange(): void {
    const { pool, perLine, pitch, vertical, linesMade } = this;
    const offset = this.scrollBar.value;
    const first = pitch > 0 ? Math.max(Math.floor(offset / pitch), 0) : 0;
    const across = vertical ? this.cellWidth + this.gapX : this.cellHeight + this.gapY;
    const missing = this.centresLastLine ? this.lines * perLine - this.items.length : 0;
    for (let line = first; line < first + linesMade; line++) {
      const start = line === this.lines - 1 ? missing / 2 : 0;
      for (let i = 0; i < perLine; i++) {
        const place = (line % linesMade) * perLine + i;
        const cell = pool[place];
        const index = line * perLine + i;
        const along = line * pitch - offset;
        cell.x = (vertical ? (start + i) * across : along) + cell.pivotX;
        cell.y = (vertical ? along : (start + i) * across) + cell.pivotY;
        this.show(place, index < this.items.length ? index : -1);
      }
    }
  }

  private show(place: number, index: number): void {
    const cell = this.pool[place];
    cell.visible = index >= 0;
    if (this.shown[place] === index) return;
    this.shown[place] = index;
    if (index >= 0) this.renderHandler?.(cell as never, index);
  }

  protected override sizeChanged(): void {
    this.layOut();
    super.sizeChanged();
  }

  override destroy(destroyChildren = true): void {
    this.scrollBar.destroy();
    super.destroy(destroyChildren);
  }
}
