/*
 * Fills the shared preview dialog with the order at the counter. The base class asks secondsLeft()
 * on opening and every second after, and calls showOffer() once nothing is left to wait.
 */
import type { Image, Label, Node2D } from '../../../../engine/2d';
import { mgrSdk } from '../../../platform/mgrSdk';
import { mgrWork } from '../../mgrWork';
import { PREVIEW_NODES, PreviewDialog } from '../previewDialog';
import { ORDER_FACTS, showOrder } from './orderFacts';

const STATIS_OPEN = 6062;

/** A customer's order, to take or to leave. */
export class vOrderPreviewDialog extends PreviewDialog {
  override sourceName = 'dialog/vOrderPreviewDialog';
  override exportNodeNames = PREVIEW_NODES.concat(ORDER_FACTS);
  labelCount!: Label;
  labelTime!: Label;
  imageReward!: Image;
  labelReward!: Label;
  boxStars!: Node2D;
  protected readonly bannerSwitch = 'order_prview_dialog';
  /**
   * The base class registers the accept button under the first name and sends the second as a
   * guide event when it is pressed.
   */
  protected readonly guideNames = {
    button: 'vOrderPrevieDialog.buttonstart',
    click: 'vOrderPrevieDialog.clickButtonstart',
  };

  override onOpened(): void {
    super.onOpened();
    mgrSdk.statisCommonEvent(STATIS_OPEN);
  }

  protected secondsLeft(): number {
    return mgrWork.getOrderCd();
  }

  /**
   * Runs again each second while the offer stands, so it must bear repeating.
   */
  protected showOffer(): void {
    showOrder(this, mgrWork.getOrder());
  }

  protected goElsewhere(): void {
    this.sendMsg('MSG_MERGE_SCENE_WARP_TO_LEARN');
    this.closeDialog();
  }
}
