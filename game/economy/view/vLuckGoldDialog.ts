/*
 * Offers gold for a video and closes once it is paid. The button merely asks for the video;
 * payment hangs on the success message, which `payFreeGold` judges. The amount and the plays left
 * are read once, on opening, and are not refreshed while the dialog stands.
 */
import type { Label, Node2D } from '../../../engine/2d';
import type { ScaleButton } from '../../../script/qzframework';
import { DialogBase, mgrTip } from '../../../script/qzframework/view';
import { mgrAd } from '../../platform/mgrAd';
import { reportOffer, showWayOut } from '../../platform/view/videoOffer';
import { AD_EVENT_ID_FREE_GOLD, askForFreeGold, calcFreeGold, payFreeGold } from './freeGold';

/** Free gold for a video, for a player who is short of it. */
export class vLuckGoldDialog extends DialogBase {
  override sourceName = 'dialog/vLuckGoldDialog';
  override exportNodeNames = [
    'CC_spriteAdBuy',
    'CC_labelRewardAmountAd',
    'CC_buttonBuyAd',
    'CC_labelLeftAdCount',
    'CC_spriteEffect2',
    'CC_buttonClose',
    'CC_buttonTextClose',
  ];
  spriteAdBuy!: Node2D;
  labelRewardAmountAd!: Label;
  buttonBuyAd!: ScaleButton;
  labelLeftAdCount!: Label;
  spriteEffect2!: Node2D;
  buttonClose!: ScaleButton;
  buttonTextClose!: ScaleButton;

  override onOpened(): void {
    this.buttonBuyAd.fOnClick = () => askForFreeGold(this);
    this.buttonClose.fOnClick = () => this.closeDialog();
    this.buttonTextClose.fOnClick = () => this.closeDialog();
    const playsLeft = mgrAd.getAdEventRemainCount(AD_EVENT_ID_FREE_GOLD);
    this.labelRewardAmountAd.text = String(calcFreeGold());
    this.labelLeftAdCount.text = `今日剩余次数:${playsLeft}`;
    // With no plays left the offer is hidden, while the label still tells that 0 remain today.
    this.spriteAdBuy.visible = playsLeft > 0;
    showWayOut(this, this.buttonClose, this.buttonTextClose);
    this.registerListeners({
      MSG_AD_EVENT_SUCCESSD: (success) => {
        // Each success message is passed on, whichever event it belongs to; the dialog stays open
        // unless `payFreeGold` reports that it has paid.
        if (payFreeGold(this, success, '40007')) this.closeDialog();
      },
    });
    this.add3DEffectAtFront('eff_ui_qiandao_lh', this.spriteEffect2);
    reportOffer(AD_EVENT_ID_FREE_GOLD);
  }

  override onAnimationFinished(): void {
    mgrTip.showJumpOtherGameBanner(this, 'luck_gold_dialog');
  }
}
