/*
 * Writes the facts of an order into any view that has these nodes: customers, time, first reward
 * and stars.
 */
import type { Image, Label, Node2D } from '../../../../engine/2d';
import { mgrWork } from '../../mgrWork';
import type { WorkOrder } from '../../orderRules';
import { showReward } from '../counter';

/** Nodes of the template `orderFacts`. */
export const ORDER_FACTS = [
  'CC_labelCount',
  'CC_labelTime',
  'CC_imageReward',
  'CC_labelReward',
  'CC_boxStars',
];

export interface OrderFacts {
  labelCount: Label;
  labelTime: Label;
  imageReward: Image;
  labelReward: Label;
  boxStars: Node2D;
}

export function showOrder(view: OrderFacts, order: WorkOrder | undefined): void {
  // Without an order the view keeps what it showed before.
  if (!order) return;
  view.labelCount.text = String(order.customers.length);
  view.labelTime.text = `${order.totalTime}秒`;
  showReward(view, mgrWork.calcOrderRewards(order)[0]);
  // Lights as many stars as the order has: with star 2, those at index 0 and 1 are on and the rest
  // off.
  for (const [index, star] of view.boxStars.children.entries())
    star.getChildByName('on')!.visible = index < order.star;
}
