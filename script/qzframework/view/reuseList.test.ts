/*
 * Drives a real list on the stage with data equal to item indices, so a cell's content tells which
 * item it was given. The helper builds the list, and the cases then scroll, replace data, step or
 * click.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { stage } from '../../../engine/2d';
import { frame } from '../../../engine/core';
import { ReuseList } from './reuseList';
import { ReuseListItem } from './reuseListItem';

// `setDatas` logs on each call. `void` keeps the spy from being returned, since vitest would run a
// returned function as cleanup.
beforeEach(() => void vi.spyOn(console, 'log').mockImplementation(() => {}));

class Cell extends ReuseListItem {
  /**
   * -1 is no item's data, so an untouched cell can't pass for item 0.
   */
  shown = -1;
  selected = -1;
  override onInit(): void {
    this.size(100, 50);
  }
  override fillByData(data: number): void {
    this.shown = data;
  }
  override onSelect(data: number): void {
    this.selected = data;
  }
}

function listOf(count: number, repeatX: number, repeatY: number, maxRepeat: number) {
  const list = stage.root.addChild(new ReuseList(repeatX, repeatY, maxRepeat));
  // Size comes before the data because `setDatas` copies it to the inner list.
  list.size(200, 150);
  list.setItemClass(Cell);
  list.setVerticalMoveEnable(true);
  list.setHorizontalMoveEnable(true);
  list.setDatas(Array.from({ length: count }, (_, i) => i));
  return { list, shown: () => (list.getAllCells() as Cell[]).map((cell) => cell.shown) };
}

describe('ReuseList', () => {
  it('lays out only what can be seen, and fills the cells anew while it scrolls', () => {
    const { list, shown } = listOf(25, 2, 0, 3);
    // 25 items in twos make 13 lines; less the 3 laid out, 10 remain.
    expect(list.maxIndex).toBe(10);
    expect(shown().slice(0, 6)).toEqual([0, 1, 2, 3, 4, 5]);
    list.scrollTo(10);
    expect(shown().slice(0, 6)).toEqual([10, 11, 12, 13, 14, 15]);
  });

  it('stays where it was scrolled to when its data change', () => {
    const { list, shown } = listOf(25, 1, 0, 3);
    list.setScroll(500);
    list.setDatas(Array.from({ length: 25 }, (_, i) => i + 100));
    expect(list.scrollValue).toBe(500);
    expect(shown()[0]).toBe(110);
    list.setDatas([]);
    expect(shown()).toEqual([]);
  });

  it.each([
    [false, [1, 2, 2, 1, 0, 0]],
    [true, [1, 2, 0, 2, 1, 0]],
  ])('goes on and back line by line; with a loop (%s) past the ends', (bLoop, expected) => {
    // Five lines less three make item 2 the last start.
    const { list } = listOf(5, 0, 1, 3);
    list.setLoop(bLoop);
    const seen: number[] = [];
    for (const step of ['Next', 'Next', 'Next', 'Last', 'Last', 'Last'] as const) {
      list[`tweenTo${step}`](0);
      for (let i = 0; i < 3; i++) frame.step();
      seen.push(list.index);
    }
    expect(seen).toEqual(expected);
  });

  it('tells a cell that it was chosen', () => {
    const { list } = listOf(5, 1, 0, 3);
    const cell = list.getAllCells()[2] as Cell;
    cell.event('click');
    expect(cell.selected).toBe(2);
  });
});
