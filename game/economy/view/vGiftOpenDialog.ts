import type { Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import { CustomTween, center, mgrSound, QZSkeleton, Timer } from '../../../script/qzframework';
import { DialogBase, mgrGuide } from '../../../script/qzframework/view';
import { mgrAdExtract } from '../../platform/mgrAdExtract';
import { scaled } from './motion';

const SOUND_GIFT = 104;
const LIGHT_TURN_MS = 10000;
/** Seconds after which the gift counts as open although its figure has not said so. */
const LONGEST_OPENING = 5;

/** A gift box that opens at a tap. What is in it is paid by `fOnOpen` of whoever shows it. */
export class vGiftOpenDialog extends DialogBase<{ fOnOpen?(): void }> {
  override sourceName = 'dialog/vGiftOpenDialog';
  override exportNodeNames = ['CC_spriteLight', 'CC_boxAnchor', 'CC_boxOpenEffect'];
  spriteLight!: Node2D;
  boxAnchor!: Node2D;
  boxOpenEffect!: Node2D;
  private box: QZSkeleton | null = null;
  private bOpened = false;

  override onOpened(): void {
    this.box = QZSkeleton.create('ui_lihe');
    if (this.box) {
      this.boxAnchor.addChild(this.box);
      center(this.box);
      this.box.playAnimation('idle1');
    }
    this.boxAnchor.scale(0.1);
    CustomTween.to(this.boxAnchor, scaled(1), 300, Ease.backOut)
      .callback(() => this.boxAnchor.on('click', this, this.onTap))
      .start();
    CustomTween.rotateForever(this.spriteLight, LIGHT_TURN_MS);
    mgrSound.playAfterClick(SOUND_GIFT, this);
    this.add3DEffectAtFront('eff_ui_baoxiang_loop', this.boxAnchor);
    mgrGuide.registerGuideNode('vGiftOpenDialog.buttonGift', this.boxAnchor);
    mgrAdExtract.offerAfterSettlement();
  }

  private onTap(): void {
    this.boxAnchor.off('click', this, this.onTap);
    Timer.callLater(
      0.1,
      () => {
        this.add3DEffectAtFront('eff_ui_box_flare', this.boxOpenEffect, 3, 1.3);
        this.box?.playAnimation('idle2', false, () => this.onBoxOpened());
        // A figure that did not load never ends, and the gift is the only way on.
        Timer.callLater(LONGEST_OPENING, () => this.onBoxOpened(), this);
      },
      this,
    );
  }

  private onBoxOpened(): void {
    if (this.bOpened) return;
    this.bOpened = true;
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'vGiftOpenDialog.clickButtonGift' });
    CustomTween.delayTime(this, 500)
      .to({ alpha: 0 }, 500)
      .callback(() => this.closeDialog())
      .start();
    this.context.fOnOpen?.();
  }
}
