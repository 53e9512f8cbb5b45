/*
 * Offers the reward of a suit in two amounts and pays one of them. The close button leads to
 * `take(1)`, and the message that the video has succeeded leads to `take(2)`; whichever comes
 * first closes the dialog and settles the matter. The labels are just a preview, as the payment is
 * worked out by `mgrPart` from the suit and the ratio.
 */
import type { Image, Label, Node2D } from '../../../engine/2d';
import { CustomTween, loadImg, mgrCfg, type QZCheckBox, type ScaleButton } from '../../../script/qzframework';
import { DialogBase } from '../../../script/qzframework/view';
import { mgrAd } from '../../platform/mgrAd';
import { isVideoFirst, reportOffer } from '../../platform/view/videoOffer';
import { mgrPart } from '../../wardrobe/mgrPart';

const EVENT = 'ad_suit_double_diamond';
const LIGHT_TURN_MS = 10000;

/** The reward of a complete suit: once at once, or twice after a video. */
export class vDoubleGotItemDialog extends DialogBase<{ suitId: number }> {
  override sourceName = 'dialog/vDoubleGotItemDialog';
  override exportNodeNames = [
    'CC_spriteLight',
    'CC_spriteBg',
    'CC_spriteTitle',
    'CC_spriteEffect1',
    'CC_imageIconOld',
    'CC_imageIconNew',
    'CC_labelRewardAmountOld',
    'CC_labelRewardAmountNew',
    'CC_buttonAdGet',
    'CC_labelAdRewardAmount',
    'CC_buttonClose',
    'CC_checkBoxAd',
    'CC_labelAdModeTip',
  ];
  spriteLight!: Node2D;
  imageIconOld!: Image;
  imageIconNew!: Image;
  labelRewardAmountOld!: Label;
  labelRewardAmountNew!: Label;
  buttonAdGet!: ScaleButton;
  buttonClose!: ScaleButton;
  checkBoxAd!: QZCheckBox;
  labelAdModeTip!: Label;

  override onOpened(): void {
    // Pays nothing by itself; the reward waits for the success message handled below.
    this.buttonAdGet.fOnClick = () => mgrAd.triggerAdEvent(EVENT, null, true);
    this.buttonClose.fOnClick = () => this.take(1);
    this.checkBoxAd.changeCallback = () => this.fillAdMode();
    this.fillData();
    this.fillAdMode();
    this.registerListeners({
      MSG_AD_EVENT_SUCCESSD: ({ adEventId }) => {
        // The message is shared by the video events, so those of other offers are passed over.
        if (adEventId === EVENT) this.take(2);
      },
    });
    CustomTween.rotateForever(this.spriteLight, LIGHT_TURN_MS);
    reportOffer(EVENT);
  }

  private fillData(): void {
    // Shows the first reward of the suit, which must exist in the table. An amount of 50 reads 50
    // and 100.
    const [itemId, amount] = mgrCfg.get_from_suit_db(this.context.suitId)!.collectionRewards[0];
    const icon = mgrCfg.get_from_item_template_db(itemId)?.icon;
    loadImg(this.imageIconOld, icon);
    loadImg(this.imageIconNew, icon);
    this.labelRewardAmountOld.text = String(amount);
    this.labelRewardAmountNew.text = String(amount * 2);
  }

  /** With the switch on, the way without a video is there once the box is unticked. */
  private fillAdMode(): void {
    const bAdMode = isVideoFirst();
    this.labelAdModeTip.visible = bAdMode;
    this.checkBoxAd.__node.visible = bAdMode;
    // Switch off: shown. Switch on: hidden while the box is ticked, shown when it is not.
    this.buttonClose.__node.visible = !bAdMode || !this.checkBoxAd.bCheck;
  }

  private take(ratio: number): void {
    // A video that ends after the plain reward was taken, or a second tap, stops here, so the suit
    // is paid once.
    if (this.__bClosing) return;
    this.closeDialog();
    mgrPart.obtainSuitReward(this.context.suitId, ratio);
  }
}
