/*
 * Lists the rewards it is given in a row, writes the number of unfinished orders below its own
 * heading text, and closes by either of its two buttons without calling back to its opener.
 */
import type { Label, Node2D } from '../../../../engine/2d';
import { layoutH, type ScaleButton, vCenter } from '../../../../script/qzframework';
import { DialogBase } from '../../../../script/qzframework/view';
import type { Reward } from '../../../economy/rewardBoxes';
import { vInteractionGetItem } from './vInteractionGetItem';

const SPACE = 10;

/** Says how many orders are left undone. It pays nothing. */
export class vOrderFailDialog extends DialogBase<{ rewards: Reward[]; notFinishOrderCount: number }> {
  override sourceName = 'dialog/vOrderFailDialog';
  override exportNodeNames = ['CC_boxList', 'CC_labelCount', 'CC_buttonSure', 'CC_buttonClose'];
  boxList!: Node2D;
  labelCount!: Label;
  buttonSure!: ScaleButton;
  buttonClose!: ScaleButton;

  override onOpened(): void {
    for (const reward of this.context.rewards) {
      const cell = this.boxList.addChild(new vInteractionGetItem());
      cell.fillByData(reward);
      vCenter(cell);
    }
    // Has to follow the loop, since the row is laid out from the cells already added. With no
    // rewards the list just stays empty.
    layoutH(this.boxList, SPACE);
    this.labelCount.text = `未完成订单个数: ${this.context.notFinishOrderCount}个`;
    this.buttonSure.fOnClick = () => this.closeDialog();
    this.buttonClose.fOnClick = () => this.closeDialog();
  }
}
