import type { Node2D } from '../../engine/2d';
import { ReuseList, type ReuseListItem } from '../../script/qzframework/view';

/** Fills a box with a list that scrolls down; at most `maxRepeat` lines are laid out at a time. */
export function listIn<Data>(
  box: Node2D,
  itemClass: new () => ReuseListItem,
  maxRepeat: number,
  columns = 1,
): ReuseList<Data> {
  const list = box.addChild(new ReuseList<Data>(columns, 0, maxRepeat));
  list.size(box.width, box.height);
  list.setItemClass(itemClass);
  list.setVerticalMoveEnable(true);
  return list;
}
