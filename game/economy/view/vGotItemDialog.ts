/*
 * Presents one item from the queue and sends it flying when the dialog goes. Both buttons take the
 * slow way out through `fadeOut`, while a video that has been seen closes the dialog and starts
 * the flight at once. The base class calls the hooks overridden here, and the two ways out share
 * `bLeaving` so that the item flies once.
 */
import type { Image, Node2D } from '../../../engine/2d';
import { CustomTween, getBigNumberStr, loadImg, mgrCfg } from '../../../script/qzframework';
import { mgrGuide, mgrTip, type Point, stagePointOf } from '../../../script/qzframework/view';
import { mgrAd } from '../../platform/mgrAd';
import { BONUS_EVENT, GOT_NODES, GotDialog } from './gotDialog';
import { scaled } from './motion';

const LEAVE_MS = 250;

/** Shows an item that the player has got. On its way out the item flies to where it is counted. */
export class vGotItemDialog extends GotDialog {
  override sourceName = 'dialog/vGotItemDialog';
  override exportNodeNames = ['CC_spriteIconBg', 'CC_imageSpriteIcon'].concat(GOT_NODES);
  spriteIconBg!: Node2D;
  imageSpriteIcon!: Image;
  protected override readonly bannerCop = 'got_item_dialog';
  /**
   * Set when the fade begins and not reset, since the dialog does not come back from it.
   */
  private bLeaving = false;

  protected override get frame(): Node2D {
    return this.spriteIconBg;
  }

  override onOpened(): void {
    super.onOpened();
    mgrGuide.registerGuideNode('vGotItemDialog.buttonSure', this.buttonGet.__node);
  }

  protected override fillData(): void {
    const { itemId, amount } = this.context;
    const item = mgrCfg.get_from_item_template_db(itemId);
    loadImg(this.imageSpriteIcon, item?.icon);
    this.labelCount.text = `x${getBigNumberStr(amount)}`;
    this.labelName.text = item?.name ?? '';
  }

  /** Only the first of several items in a row brings the offer. */
  protected override canOfferVideo(): boolean {
    return this.context.orderOfQueue === 0 && mgrAd.preCheckCanTriggerAdEvent(BONUS_EVENT);
  }

  protected override onUnfolded(): void {
    this.showButtons(200);
  }

  protected override onTouchButtonGet(): void {
    this.fadeOut();
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'vGotItemDialog.clickButtonSure' });
  }

  protected override onTouchButtonClose(): void {
    this.fadeOut();
  }

  protected override onVideoSeen(): void {
    // The fade already under way will start the flight, so a second one from here would show the
    // item twice.
    if (this.bLeaving) return;
    const from = stagePointOf(this.imageSpriteIcon);
    this.closeDialog();
    this.fly(from);
  }

  private fadeOut(): void {
    this.bLeaving = true;
    // Further taps during the 250 ms would start the tweens, and with them the flight, again.
    this.touchEnabled = false;
    // Measured before the frame shrinks to nothing, so that the flight starts where the icon was
    // seen.
    const from = stagePointOf(this.imageSpriteIcon);
    CustomTween.to(this.spriteLight, { alpha: 0 }, LEAVE_MS).start();
    CustomTween.to(this.spriteBg, { scaleY: 0 }, LEAVE_MS).start();
    CustomTween.to(this.spriteIconBg, scaled(0), LEAVE_MS).start();
    CustomTween.to(this.__dialogMask!, { alpha: 0 }, LEAVE_MS)
      .callback(() => {
        // The flight begins when the mask has faded out, so it is not seen beneath it.
        this.fly(from);
        this.closeDialog(true);
      })
      .start();
  }

  private fly(from: Point): void {
    mgrTip.showGotItemEffect(this.context.itemId, this.context.amount, from);
  }
}
