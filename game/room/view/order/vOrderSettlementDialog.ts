import type { Label, Node2D } from '../../../../engine/2d';
import { mgrCfg } from '../../../../script/qzframework';
import { mgrRole } from '../../../economy/mgrRole';
import { toRewards } from '../../../economy/rewardBoxes';
import { mgrWork } from '../../mgrWork';
import { SETTLEMENT_NODES, SettlementDialog } from '../settlementDialog';
import { ORDER_FACTS, showOrder } from './orderFacts';

/** The order is packed, or the time was too short. */
export class vOrderSettlementDialog extends SettlementDialog {
  override sourceName = 'dialog/vOrderSettlementDialog';
  override exportNodeNames = SETTLEMENT_NODES.concat(ORDER_FACTS);
  labelCount!: Label;
  labelTime!: Label;
  boxStars!: Node2D;
  protected readonly job = 'order';

  override onOpened(): void {
    super.onOpened();
    // Not only at the button: an offer may cover it for long, and what is packed must stay packed.
    mgrWork.settlementCurOrder(this.context.bWin);
  }

  protected showWork(): void {
    showOrder(this, mgrWork.curOrder);
  }

  protected get consolation() {
    // The developers' test panel shows the dialog without an order.
    const orderId = mgrWork.curOrder?.orderId ?? mgrRole.level;
    return toRewards(mgrCfg.get_from_order_db(orderId, 'orderFailReward')!);
  }
}
