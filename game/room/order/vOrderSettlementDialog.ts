/*
 * Fills the settlement dialog with the waiting order and ends that order through `mgrWork`. A won
 * settlement removes the order, so what is shown has to be read before `settle`.
 */
import type { Label, Node2D } from '../../../engine/2d';
import { mgrCfg } from '../../../script/qzframework/cfg/mgrCfg';
import { mgrWork } from '../mgrWork';
import { SETTLEMENT_NODES, SettlementDialog } from '../settlementDialog';
import { firstReward, ORDER_FACTS, showOrder } from './orderFacts';

/** The order is packed, or the time was too short. */
export class vOrderSettlementDialog extends SettlementDialog {
  override sourceName = 'dialog/vOrderSettlementDialog';
  override exportNodeNames = [...SETTLEMENT_NODES, ...ORDER_FACTS];
  labelCount!: Label;
  labelTime!: Label;
  boxStars!: Node2D;
  protected readonly reason = '40001';

  protected showWork(): void {
    showOrder(this, mgrWork.getOrder());
  }

  protected amounts() {
    const order = mgrWork.getOrder();
    // The amount in the first pair of the row's fail reward, or 0 if there is none.
    const lost = mgrCfg.get_from_order_db(order?.orderId ?? 0, 'orderFailReward')?.[0][1] ?? 0;
    return { won: order ? firstReward(order) : 0, lost };
  }

  protected settle() {
    // The prize is only kept here; `mgrWork.payPrize` pays it.
    return mgrWork.settlementCurOrder(this.context.bWin);
  }
}
