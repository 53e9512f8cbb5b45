/*
 * Writes an order's customers, time, reward and stars into any view that has the nodes listed
 * here.
 */
import type { Label, Node2D } from '../../../engine/2d';
import { mgrWork } from '../mgrWork';
import type { WorkOrder } from '../orderRules';

/** Nodes of the template `orderFacts`. */
export const ORDER_FACTS = ['CC_labelCount', 'CC_labelTime', 'CC_labelReward', 'CC_boxStars'];

export interface OrderFacts {
  labelCount: Label;
  labelTime: Label;
  labelReward: Label;
  boxStars: Node2D;
}

export const firstReward = (order: WorkOrder) => mgrWork.calcOrderRewards(order)[0]?.amount ?? 0;

export function showOrder(view: OrderFacts, order: WorkOrder | undefined): void {
  // Without an order the view keeps what it showed before.
  if (!order) return;
  view.labelCount.text = String(order.customers.length);
  view.labelTime.text = `${order.totalTime}秒`;
  view.labelReward.text = String(firstReward(order));
  // Indexes start at 0: with `star` 2 the first two are lit and the rest go dark, which matters
  // when a view is filled again.
  for (const [index, star] of view.boxStars.children.entries())
    star.getChildByName('on')!.visible = index < order.star;
}
