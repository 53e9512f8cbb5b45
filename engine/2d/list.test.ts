/*
 * Checks the scrolling grid from outside: a list with cells of 100 by 50, two to a line, is built
 * on the shared stage before a test and destroyed after it. Tests set items, scroll, or send
 * pointer and wheel events and step frames by hand, then read back cells and the scroll value.
 * Lines start 60 apart (50 plus the gap of 10) unless a test changes that.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { frame } from '../core';
import { Box, List, stage } from './index';

let made = 0;
class Cell extends Box {
  item = '';
  constructor() {
    super();
    made++;
    this.size(100, 50);
  }
}

const { pointers } = stage;
const numbers = (count: number) => Array.from({ length: count }, (_, i) => `item ${i}`);
let list: List<string>;

beforeEach(() => {
  made = 0;
  list = new List<string>();
  // Must come before the items: the first non-empty array makes cells of this class, and the pool
  // keeps them.
  list.itemClass = Cell;
  list.spaceY = 10;
  list.renderHandler = (cell: Cell, index) => {
    cell.item = list.array[index];
  };
  list.size(200, 180);
  list.repeatX = 2;
  list.repeatY = 3;
  stage.root.addChild(list);
});
afterEach(() => {
  // The pointers belong to the shared stage, so a press left open by a failed test would reach the
  // next one.
  pointers.cancelAll();
  list.destroy();
});
const shown = () => list.cells.filter((cell) => cell.visible).map((cell) => (cell as Cell).item);

describe('a list', () => {
  it('makes only the cells that can be seen, and fills them anew while it scrolls', () => {
    list.array = numbers(101);
    const first = made;
    // 180 / 60 plus one spare line gives 4 lines, so 8 cells.
    expect(first).toBeLessThanOrEqual(10);
    expect(shown().slice(0, 2)).toEqual(['item 0', 'item 1']);
    list.scrollTo(100);
    expect(shown().at(-1)).toBe('item 100');
    expect(made).toBe(first);
    // 51 lines of 60 less the last gap, seen through 180.
    expect(list.scrollBar.max).toBe(51 * 60 - 10 - 180);
    expect(list.getCell(100)!.y).toBe(180 - 50);
    expect(list.getCell(0)).toBeNull();
  });

  it('puts a last line that is not full into the middle, and no other', () => {
    list.spaceX = 20;
    list.centresLastLine = true;
    list.array = numbers(5);
    // Five items leave one place of three lines empty, so the last line starts half a step of 120
    // in.
    expect([0, 1, 2, 3, 4].map((index) => list.getCell(index)!.x)).toEqual([0, 120, 0, 120, 60]);
    list.array = numbers(4);
    expect(list.getCell(2)!.x).toBe(0);
  });

  it('keeps its place when other items come, and shows none for an empty array', () => {
    list.array = numbers(40);
    list.scrollTo(20);
    // Setting the array forgets what cells show, so even an unchanged index is rendered again.
    list.array = numbers(40).map((name) => `new ${name}`);
    expect(shown()[0]).toBe('new item 20');
    list.array = numbers(3);
    expect(shown()).toEqual(['item 0', 'item 1', 'item 2']);
    expect(list.scrollBar.value).toBe(0);
    list.array = [];
    expect(list.cells).toEqual([]);
  });

  it('runs to the right when it is not vertical', () => {
    list.vertical = false;
    list.size(300, 120);
    list.repeatY = 2;
    list.array = numbers(20);
    expect(list.getCell(1)!.x).toBe(0);
    expect(list.getCell(1)!.y).toBe(60);
    expect(list.getCell(2)!.x).toBe(100);
  });

  it('lays itself out again when its cells learn their size late', () => {
    class Late extends Box {}
    list.itemClass = Late;
    list.array = numbers(50);
    list.scrollTo(10);
    for (const cell of list.cells) cell.size(100, 40);
    expect(list.scrollBar.value).toBe(5 * 50);
    expect(list.getCell(10)!.y).toBe(0);
  });

  it('is dragged by a finger without a click, and selects on a tap', () => {
    const selected: number[] = [];
    list.selectEnable = true;
    list.selectHandler = (index) => selected.push(index);
    list.dragging = true;
    list.array = numbers(100);
    pointers.press(1, 50, 170);
    for (let y = 160; y >= 50; y -= 10) pointers.move(1, 50, y);
    expect(list.scrollBar.value).toBeGreaterThan(80);
    pointers.release(1, 50, 50);
    expect(selected).toEqual([]);
    // Lets the motion after the release run out, so that one more frame changes nothing.
    for (let i = 0; i < 300; i++) frame.step();
    const { value } = list.scrollBar;
    frame.step();
    expect(list.scrollBar.value).toBe(value);

    list.scrollTo(4);
    pointers.press(1, 150, 20);
    pointers.release(1, 150, 20);
    expect(selected).toEqual([5]);
  });

  it('springs back when it is drawn beyond its end', () => {
    list.dragging = true;
    list.array = numbers(100);
    pointers.press(1, 50, 20);
    for (let y = 30; y <= 150; y += 10) pointers.move(1, 50, y);
    expect(list.scrollBar.value).toBeLessThan(-20);
    pointers.release(1, 50, 150);
    for (let i = 0; i < 120; i++) frame.step();
    expect(list.scrollBar.value).toBe(0);
  });

  it('obeys the wheel only where the pointer is over it', () => {
    list.wheel = true;
    list.array = numbers(100);
    stage.event('wheel', { delta: 100, stageX: 500, stageY: 50 });
    expect(list.scrollBar.value).toBe(0);
    stage.event('wheel', { delta: 100, stageX: 50, stageY: 50 });
    expect(list.scrollBar.value).toBe(100);
  });
});
