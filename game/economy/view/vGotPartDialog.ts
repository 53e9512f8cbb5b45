/*
 * Presents one received part, with picture, name, tags and star level looked up by
 * `context.itemId`. Once the dialog has unfolded, a new part leads straight to the buttons, while
 * a repeated one first runs the sale animation, which brings the buttons at its end. Opening sets
 * the start poses which that animation relies on. Closing asks the repeat check again to decide
 * whether the sold-for item flies off.
 */
import type { Image, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import { CustomTween, loadImg, mgrCfg } from '../../../script/qzframework';
import { mgrGuide, mgrTip, stagePointOf } from '../../../script/qzframework/view';
import { mgrAd } from '../../platform/mgrAd';
import { addPartTags } from '../../widgets/partTags';
import { vStarLevelItem } from '../../widgets/vStarLevelItem';
import { mgrPlayer } from '../mgrPlayer';
import { BONUS_EVENT, GOT_NODES, GotDialog } from './gotDialog';
import { scaled } from './motion';

const TAG_SIZE = 56;
const STEP_MS = 167;
const STAMP_DROP = 60;

/** Shows a piece of clothing that the player has got. One that she owns turns into what it is sold for. */
export class vGotPartDialog extends GotDialog {
  override sourceName = 'dialog/vGotPartDialog';
  /**
   * This list replaces the base's, so the shared names have to be appended to it.
   */
  override exportNodeNames = [
    'CC_spriteRewardBg',
    'CC_spritePartIconIcon',
    'CC_imageItemIcon',
    'CC_boxTags',
    'CC_spriteLevel',
    'CC_spriteHaved',
  ].concat(GOT_NODES);
  spriteRewardBg!: Node2D;
  spritePartIconIcon!: Image;
  imageItemIcon!: Image;
  boxTags!: Node2D;
  spriteLevel!: Node2D;
  spriteHaved!: Node2D;
  protected override readonly bannerCop = 'got_part_dialog';

  protected override get frame(): Node2D {
    return this.spriteRewardBg;
  }

  /** Whether the part was owned before and has been sold at once. */
  private get isRepeated(): boolean {
    return mgrPlayer.getRepeatSellCount(this.context.itemId) > 0;
  }

  override onOpened(): void {
    super.onOpened();
    mgrGuide.registerGuideNode('vGotPartDialog.buttonClose', this.buttonClose.__node);
    // Start poses for `showSale`: the sale icon has no size, and the stamp is invisible, half as
    // large again and 60 above its place.
    this.imageItemIcon.scale(0);
    this.spriteHaved.scale(1.5);
    this.spriteHaved.alpha = 0;
    this.spriteHaved.y -= STAMP_DROP;
  }

  protected override fillData(): void {
    // The same id is looked up here in the part table and by `showSale` in the item table, so a
    // part that can repeat needs a row in both.
    const part = mgrCfg.get_from_part_db(this.context.itemId)!;
    loadImg(this.spritePartIconIcon, part.icon);
    this.labelName.text = part.name;
    addPartTags(this.boxTags, part.id, TAG_SIZE);
    this.spriteLevel.addChild(new vStarLevelItem({})).fillByData(part.level);
  }

  protected override canOfferVideo(): boolean {
    return mgrAd.preCheckCanTriggerAdEvent(BONUS_EVENT);
  }

  protected override onUnfolded(): void {
    if (this.isRepeated) this.showSale();
    else this.showButtons(200);
  }

  /** The stamp "owned" drops on the part, which shrinks and makes way for what it was sold for. */
  private showSale(): void {
    const item = mgrCfg.get_from_item_template_db(this.context.itemId)!;
    this.labelCount.text = String(item.sellItemAmount);
    loadImg(this.imageItemIcon, mgrCfg.get_from_item_template_db(item.sellItemId)?.icon);
    const stamp = this.spriteHaved;
    // The part takes 334 ms to reach full size. The stamp then falls for 300 ms within the 500 ms
    // pause, so it rests for 200 ms before the part shrinks. The sale icon bounces through three
    // steps of 167 ms, and the buttons come about 1.5 s after the start.
    CustomTween.to(this.spritePartIconIcon, scaled(1), 2 * STEP_MS)
      .callback(() =>
        CustomTween.to(stamp, { ...scaled(1), alpha: 1, y: stamp.y + STAMP_DROP }, 300, Ease.backOut).start(),
      )
      .delayTime(500)
      .to(scaled(0.5), STEP_MS)
      .callback(() => {
        this.spritePartIconIcon.scale(0);
        this.imageItemIcon.scale(0.5);
        CustomTween.to(this.imageItemIcon, scaled(1.2), STEP_MS)
          .to(scaled(0.8), STEP_MS)
          .to(scaled(1), STEP_MS)
          .callback(() => this.showButtons())
          .start();
      })
      .start();
  }

  protected override onTouchButtonGet(): void {
    this.onTouchButtonClose();
  }

  protected override onTouchButtonClose(): void {
    // Measured before closing, while the icon still stands in the open dialog; the effect starts
    // from this point.
    const from = stagePointOf(this.imageItemIcon);
    this.closeDialog();
    if (this.isRepeated) {
      const { sellItemId, sellItemAmount } = mgrCfg.get_from_item_template_db(this.context.itemId)!;
      mgrTip.showGotItemEffect(sellItemId, sellItemAmount, from);
    }
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'vGotPartDialog.ClickClose' });
  }

  protected override onVideoSeen(): void {
    this.closeDialog();
  }
}
