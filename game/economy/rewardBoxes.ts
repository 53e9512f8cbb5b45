import type { GotItemContext } from '../../script/qzframework';
import { mgrTip } from '../../script/qzframework/view';
import { mgrPlayer } from './mgrPlayer';

export interface Reward {
  itemId: number;
  amount: number;
}

/** Boxes as tables list them: each with how often it is opened. */
export type BoxCounts = readonly (readonly [boxId: number, count: number])[];

/** A table's list of [item, amount]. */
export const toRewards = (list: readonly (readonly [itemId: number, amount: number])[]): Reward[] =>
  list.map(([itemId, amount]) => ({ itemId, amount }));

/** Gives her an item, and presents it. */
export function giveItem(itemId: number, amount: number, reason: string): void {
  mgrPlayer.addItemAmount(itemId, amount, reason);
  mgrTip.addGotItemTip(itemId, amount);
}

/** One entry an item, lower ids first. */
export function sumRewards(rewards: readonly Reward[]): Reward[] {
  const amounts: Record<number, number> = {};
  for (const { itemId, amount } of rewards) amounts[itemId] = (amounts[itemId] ?? 0) + amount;
  return Object.entries(amounts).map(([itemId, amount]) => ({ itemId: Number(itemId), amount }));
}

const openAll = (boxes: BoxCounts): Reward[] =>
  boxes.flatMap(([boxId, count]) => Array.from({ length: count }, () => mgrPlayer.openItemBox(boxId)));

/** Draws what is in the boxes; the caller gives it. */
export const drawBoxes = (boxes: BoxCounts): Reward[] => sumRewards(openAll(boxes));

/** Gives what is in the boxes, and presents it. */
export function payBoxes(boxes: BoxCounts, reason: string, customerContext?: Partial<GotItemContext>): void {
  const found = openAll(boxes);
  for (const { itemId, amount } of found) mgrPlayer.addItemAmount(itemId, amount, reason);
  for (const { itemId, amount } of sumRewards(found)) {
    mgrTip.addGotItemTip(itemId, amount, undefined, customerContext);
  }
}
