import type { Node2D } from '../../../engine/2d';
import { ReuseList, type ReuseListItem } from '../../../script/qzframework/view';

const ACROSS = 3;
const MOST_ROWS = 10;

/** Games three in a row, in the whole of a box; those left over stand in the middle. */
export function gameGrid<Data>(
  box: Node2D,
  itemClass: new () => ReuseListItem,
  spaceX: number,
  spaceY: number,
): ReuseList<Data> {
  const grid = box.addChild(new ReuseList<Data>(ACROSS, 0, MOST_ROWS));
  grid.size(box.width, box.height);
  grid.setItemClass(itemClass);
  grid.setVerticalMoveEnable(true);
  grid.setCentresLastLine(true);
  grid.setSpaceX(spaceX);
  grid.setSpaceY(spaceY);
  return grid;
}
