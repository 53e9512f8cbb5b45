import { Box } from '../../../engine/2d';

/** What a list shows an element in: a plain cell, or (every view is one too) a view with a scene file. */
export class ReuseListItem extends Box {
  constructor() {
    super();
    this.onInit();
  }

  /** Runs before the fields of a derived class have their values. */
  onInit(): void {}

  /** Shows an element. It comes again whenever the list gives the cell another one. */
  fillByData(_data: unknown): void {}

  onSelect(_data: unknown): void {}
}
