/*
 * Shows the favourite food in a bubble that grows in steps, and gives one of it for a video. A
 * click on the third bubble asks for the video; the success message, not the click, pays out.
 * Paying destroys the node, so it gives food once at most.
 */
import type { Image, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import { AD_EVENT_ID, CustomTween, loadImg, mgrCfg, registerTouchHander } from '../../../script/qzframework';
import { ViewBase } from '../../../script/qzframework/view';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { mgrAd } from '../../platform/mgrAd';
import { mgrEating } from '../mgrEating';

const { free_food: VIDEO } = AD_EVENT_ID.VIDEO;
const GROW_MS = 300;

/** The food that she dreams of, in a thought bubble. A video gives her one. `fOnClose` hears when she has got it. */
export class vEatingFavoteNode extends ViewBase<{ fOnClose?(): void }> {
  override sourceName = 'node/vEatingFavoteNode';
  override exportNodeNames = [
    'CC_spritePaopao1',
    'CC_spritePaopao2',
    'CC_spritePaopao3',
    'CC_imageIconFruit',
  ];
  spritePaopao1!: Node2D;
  spritePaopao2!: Node2D;
  spritePaopao3!: Node2D;
  imageIconFruit!: Image;

  override onOpened(): void {
    loadImg(this.imageIconFruit, mgrCfg.get_from_food_db(mgrEating.getFavoriteFoodId(), 'icon'));
    this.rise();
    registerTouchHander(this.spritePaopao3, (touch) => {
      if (touch.isClick) mgrAd.triggerAdEvent(VIDEO, null, true);
    });
    this.registerListeners({
      MSG_AD_EVENT_SUCCESSD: ({ adEventId }) => {
        // Compares the event id alone, so a `free_food` video asked for elsewhere would pay here
        // too.
        if (adEventId === VIDEO) this.giveFood();
      },
    });
  }

  private rise(): void {
    const grow = { scaleX: 1, scaleY: 1 };
    const bubbles = [this.spritePaopao1, this.spritePaopao2, this.spritePaopao3];
    for (const [index, bubble] of bubbles.entries()) {
      bubble.scale(0);
      // The bubbles start at 0, 300 and 600 ms, each as the one before it is full size.
      CustomTween.delayTime(bubble, index * GROW_MS)
        .to(grow, GROW_MS)
        .start();
    }
    const { imageIconFruit } = this;
    imageIconFruit.alpha = 0;
    // Three bubbles of 300 ms make 900 ms, so the icon appears when the last bubble has grown.
    CustomTween.delayTime(imageIconFruit, bubbles.length * GROW_MS)
      .callback(() => imageIconFruit.scale(0))
      .to({ ...grow, alpha: 1 }, GROW_MS, Ease.backOut)
      .start();
  }

  private giveFood(): void {
    mgrPlayer.addItemAmount(mgrEating.getFavoriteFoodId(), 1, '看广告获得食物');
    // Taken out before `destroy`, so the call afterwards does not depend on the context of a
    // destroyed node.
    const { fOnClose } = this.context;
    this.destroy();
    fOnClose?.();
  }
}
