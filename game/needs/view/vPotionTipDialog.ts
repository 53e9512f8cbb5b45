/*
 * Offers one potion through a single button at a time: use it, watch a video for it, or buy it.
 * `fillData` picks the button from the stock and from whether a video can be had, and runs again
 * whenever an item amount changes. A video adds the potion to the stock rather than giving it to
 * her, so drinking remains a step of its own.
 */
import type { Image, Label, Node2D } from '../../../engine/2d';
import { AD_EVENT_ID, Const, loadImg, mgrCfg, type ScaleButton } from '../../../script/qzframework';
import { DialogBase, nodeNames } from '../../../script/qzframework/view';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { mgrShop } from '../../economy/mgrShop';
import { mgrAd } from '../../platform/mgrAd';
import { NATIVE_NODES, type NativeBlock, startNativeBlock } from '../../platform/view/nativeBlock';
import { showWayOut } from '../../platform/view/videoOffer';
import { showCount } from '../../widgets/counts';
import { gauges } from '../interactionGauge';

const EMBED = 'em_potion_tip';
const { ad_free_potion: VIDEO } = AD_EVENT_ID.VIDEO;

/**
 * By item id. The gauges are looked up inside the functions because `gauges` is still being filled
 * when this module loads: each manager enters itself in `__init`.
 */
const POTIONS: Record<number, { text: string; drink: () => unknown }> = {
  [Const.ITEM_ID_INTERACTION_ENERGY]: {
    text: '使用体力药水可以迅速恢复一半体力值喔！',
    // Called without the advert flag, here and below, so the potion comes out of the stock.
    drink: () => gauges.eating.addProgress(),
  },
  [Const.ITEM_ID_INTERACTION_LEARN]: {
    text: '使用学习药水可以继续答题喔！',
    drink: () => gauges.learn.reduceProgress(),
  },
  [Const.ITEM_ID_INTERACTION_WORK]: {
    text: '使用工作药水可以继续工作赚钱喔！',
    drink: () => gauges.work.reduceProgress(),
  },
  [Const.ITEM_ID_INTERACTION_DANCE]: {
    text: '使用舞蹈药水可以继续练舞喔！',
    drink: () => gauges.dance.reduceProgress(),
  },
};

/** Offers the potion that she needs: to drink, to buy, or for a video. */
export class vPotionTipDialog extends DialogBase<{ potionId: number }> implements NativeBlock {
  override sourceName = 'dialog/vPotionTipDialog';
  override exportNodeNames = nodeNames(`
    CC_labelContent CC_buttonClose CC_imagePotion CC_spriteHavedCountBg CC_labelHavedCount CC_buttonUse
    CC_buttonBuy CC_labelPrice CC_imagePrice CC_buttonAd CC_buttonTextClose
  `).concat(NATIVE_NODES);
  labelContent!: Label;
  buttonClose!: ScaleButton;
  imagePotion!: Image;
  spriteHavedCountBg!: Node2D;
  labelHavedCount!: Label;
  buttonUse!: ScaleButton;
  buttonBuy!: ScaleButton;
  labelPrice!: Label;
  imagePrice!: Image;
  buttonAd!: ScaleButton;
  buttonTextClose!: ScaleButton;
  spriteNativeEmbed!: Node2D;
  spriteNativeIcon!: Image;
  labelNativeTitle!: Label;
  labelNativeDesc!: Label;
  labelNativeGo!: Label;

  private get potionId(): number {
    return this.context.potionId;
  }

  override onOpened(): void {
    this.buttonClose.fOnClick = () => this.closeDialog();
    this.buttonTextClose.fOnClick = () => this.closeDialog();
    // Names no potion, which is how the listener below tells this video from one that a scene's
    // button started with `{ potionId }`.
    this.buttonAd.fOnClick = () => mgrAd.triggerAdEvent(VIDEO, null, true);
    this.buttonBuy.fOnClick = () => mgrShop.requestBuy(this.potionId);
    // Closes in any case; for an id that isn't in `POTIONS` nothing is drunk.
    this.buttonUse.fOnClick = () => {
      POTIONS[this.potionId]?.drink();
      this.closeDialog();
    };
    this.fillData();
    startNativeBlock(this, EMBED);
    this.registerListeners({
      // Keeps the buttons right while the dialog is open: once the stock goes from 0 to 1, the
      // button to use it takes the place of the video or the purchase.
      MSG_ITEM_AMOUNT_CHANGED: () => this.fillData(),
      MSG_AD_EVENT_SUCCESSD: ({ adEventId, userData }) => {
        // A video that names a potion is that of a scene's button, and the scene pays for it.
        if (adEventId === VIDEO && !userData['potionId'])
          mgrPlayer.addItemAmount(this.potionId, 1, '看广告获得药水');
      },
    });
  }

  /**
   * May run any number of times, so it sets each button's visibility both ways and relies on
   * nothing from the last run.
   */
  private fillData(): void {
    const { potionId } = this;
    const amount = mgrPlayer.getItemAmount(potionId);
    loadImg(this.imagePotion, mgrCfg.get_from_item_template_db(potionId, 'icon'));
    loadImg(this.imagePrice, mgrCfg.get_from_item_template_db(Const.ITEM_ID_DIAMONDS, 'icon'));
    this.labelPrice.text = String(mgrShop.calcPrice(potionId));
    showCount(this.spriteHavedCountBg, this.labelHavedCount, amount);
    this.labelContent.text = POTIONS[potionId]?.text ?? '';
    // With a stock of 2 only "use" shows, and the video isn't even asked about. With 0 it is the
    // video if one can be had, otherwise the purchase.
    const bVideo = amount <= 0 && mgrAd.preCheckCanTriggerAdEvent(VIDEO);
    this.buttonUse.__node.visible = amount > 0;
    this.buttonAd.__node.visible = bVideo;
    this.buttonBuy.__node.visible = amount <= 0 && !bVideo;
    // The two close buttons are handed to `showWayOut` only beside a video offer. The other branch
    // has to put them back, since an earlier run may have made that offer: after the video the
    // plain button is there again and the text one is gone.
    if (bVideo) showWayOut(this, this.buttonClose, this.buttonTextClose);
    else {
      this.buttonClose.__node.visible = true;
      this.buttonTextClose.__node.visible = false;
    }
  }
}
