import type { Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import { CustomTween, mgrSound, type ScaleButton } from '../../../script/qzframework';
import { DialogBase } from '../../../script/qzframework/view';
import { mgrAd } from '../mgrAd';

/** Without a row in the event table no video plays. */
const EVENT = 'stage_settlement_add';
const OPEN_SOUND = 248;
const SLIDE = { from: -576, ms: 500 };

/** Before a stage is judged: as it is, or with more points for a video. */
export class vStageBianshenAdDialog extends DialogBase<{ settlementNormal?(): void; settlementAd?(): void }> {
  override sourceName = 'dialog/vStageBianshenAdDialog';
  override exportNodeNames = ['CC_spriteBg', 'CC_buttonSettlementNormal', 'CC_buttonSettlementAd'];
  spriteBg!: Node2D;
  buttonSettlementNormal!: ScaleButton;
  buttonSettlementAd!: ScaleButton;

  override onOpened(): void {
    mgrSound.playAfterClick(OPEN_SOUND, this);
    const { x } = this.spriteBg;
    this.spriteBg.x = x + SLIDE.from;
    CustomTween.to(this.spriteBg, { x }, SLIDE.ms, Ease.backOut).start();
    this.buttonSettlementNormal.fOnClick = () => this.settle('settlementNormal');
    this.buttonSettlementAd.fOnClick = () => mgrAd.triggerAdEvent(EVENT);
    this.registerListeners({
      MSG_AD_EVENT_SUCCESSD: ({ adEventId }) => {
        if (adEventId === EVENT && !this.__bClosing) this.settle('settlementAd');
      },
    });
  }

  private settle(way: 'settlementNormal' | 'settlementAd'): void {
    this.context[way]?.();
    this.closeDialog();
  }
}
