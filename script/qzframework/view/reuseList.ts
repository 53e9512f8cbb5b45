import { Box, List } from '../../../engine/2d';
import type { ReuseListItem } from './reuseListItem';

/**
 * A scrolling grid whose cells are filled from data. Give `repeatX` cells in a row for a list that goes down, or
 * `repeatY` in a column for one that goes to the right, and 0 for the other. At most `maxRepeat` lines are laid
 * out; the rest comes by scrolling.
 */
export class ReuseList<Data = unknown> extends Box {
  /** The item last scrolled to. */
  index = 0;
  bLoop = false;
  datas: Data[] = [];
  /** Lines beyond those laid out. */
  maxIndex = 0;
  private bScrolls = false;
  private readonly list = this.addChild(new List<Data>());

  constructor(
    readonly repeatX: number,
    readonly repeatY: number,
    readonly maxRepeat: number,
  ) {
    super();
    this.list.vertical = repeatX > 0;
    this.list.wheel = false;
    this.list.dragging = false;
  }

  setItemClass(itemClass: new () => ReuseListItem): void {
    this.list.itemClass = itemClass;
    this.list.selectEnable = true;
    this.list.selectHandler = (index) => this.onSelect(index);
    this.list.renderHandler = (cell, index) => this.updateItem(cell, index);
  }

  /** Shows other data. The list stays where it was scrolled to. */
  setDatas(datas: Data[]): void {
    const { scrollValue, list, repeatX, repeatY, maxRepeat } = this;
    this.datas = datas;
    if (repeatX > 0 === repeatY > 0) return;
    const lines = Math.ceil(datas.length / this.perLine);
    this.maxIndex = lines - maxRepeat;
    list.repeatX = repeatX || Math.min(lines, maxRepeat);
    list.repeatY = repeatY || Math.min(lines, maxRepeat);
    console.log('repeatX, repeatY:', list.repeatX, list.repeatY);
    list.size(this.width, this.height);
    list.array = datas;
    this.setScroll(scrollValue);
  }

  getDatas(): Data[] {
    return this.datas;
  }

  /** Fills every cell anew. */
  refresh(): void {
    this.list.refresh();
  }

  private get perLine(): number {
    return this.repeatX || this.repeatY;
  }

  // ---- scrolling

  scrollTo(index: number): void {
    this.index = index;
    this.list.scrollTo(index);
  }

  tweenTo(index: number, time = 300): void {
    this.index = index;
    this.list.tweenTo(index, time);
  }

  /** On by one line; at the end it stays, or begins anew with `setLoop`. */
  tweenToNext(time = 300): void {
    const last = this.lastStart;
    const next = this.index + this.perLine;
    this.tweenTo(next <= last ? next : this.bLoop ? 0 : last, time);
  }

  /** Back by one line. */
  tweenToLast(time = 300): void {
    const before = this.index - this.perLine;
    this.tweenTo(before >= 0 ? before : this.bLoop ? this.lastStart : 0, time);
  }

  /** The first item of the line that stands in front when the list is scrolled to its end. */
  private get lastStart(): number {
    return Math.max(this.maxIndex, 0) * this.perLine;
  }

  setLoop(b: boolean): void {
    this.bLoop = b;
  }

  /** Whether a finger scrolls the list; only the direction in which it goes counts. */
  setHorizontalMoveEnable(b: boolean): void {
    if (!this.list.vertical) this.setMoveEnable(b);
  }

  setVerticalMoveEnable(b: boolean): void {
    if (this.list.vertical) this.setMoveEnable(b);
  }

  private setMoveEnable(b: boolean): void {
    this.bScrolls = b;
    this.setTouchEnable(b);
  }

  /** Off: only the operations above still scroll. */
  setTouchEnable(b: boolean): void {
    this.list.dragging = b;
    this.list.wheel = b;
  }

  setScroll(value: number): void {
    if (this.bScrolls) this.list.scrollBar.value = value;
  }

  get scrollValue(): number {
    return this.bScrolls ? this.list.scrollBar.value : 0;
  }
  get minScrollValue(): number {
    return 0;
  }
  get maxScrollValue(): number {
    return this.list.scrollBar.max;
  }

  setSpaceX(value: number): void {
    this.list.spaceX = value;
  }

  setSpaceY(value: number): void {
    this.list.spaceY = value;
  }

  /** Whether a last line that isn't full stands in the middle; set it before the data. */
  setCentresLastLine(b: boolean): void {
    this.list.centresLastLine = b;
  }

  // ---- cells

  getAllCells(): ReuseListItem[] {
    return this.list.cells as ReuseListItem[];
  }

  private updateItem(cell: ReuseListItem, index: number): void {
    cell.fillByData(this.datas[index]);
  }

  private onSelect(index: number): void {
    (this.list.getCell(index) as ReuseListItem | null)?.onSelect(this.datas[index]);
  }
}
