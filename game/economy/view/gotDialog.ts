import type { Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import {
  CustomTween,
  type GotItemContext,
  mgrCfg,
  mgrSound,
  type ScaleButton,
} from '../../../script/qzframework';
import { DialogBase, mgrTip, stagePointOf } from '../../../script/qzframework/view';
import { type AdEventSuccessData, mgrAd } from '../../platform/mgrAd';
import { restFromOffers } from '../../platform/unaskedOffers';
import { reportOffer, showWayOut } from '../../platform/view/videoOffer';
import { mgrRole } from '../mgrRole';
import { lightUp, scaled } from './motion';

export const BONUS_EVENT = 'random_gold';
const SOUND_LANDED = 103;
const EFFECT = 'eff_ui_gongxihuode_loop';
const LIGHT_TURN_MS = 10000;
const APPEAR_MS = 500;
const JUMP_MS = 500;

/** The nodes that both dialogs have. */
export const GOT_NODES = [
  'CC_spriteLight',
  'CC_spriteBg',
  'CC_spriteTitle',
  'CC_buttonClose',
  'CC_labelCount',
  'CC_labelName',
  'CC_spriteEffect1',
  'CC_buttonGet',
  'CC_buttonAdGet',
  'CC_labelAdRewardAmount',
  'CC_buttonTextClose',
];

/**
 * What the dialogs for a received item and a received piece of clothing share: the prize hops in, the rest unfolds
 * around it, and a video may be offered for gold on top. What they show has been paid already.
 */
export abstract class GotDialog extends DialogBase<GotItemContext> {
  spriteLight!: Node2D;
  spriteBg!: Node2D;
  spriteTitle!: Node2D;
  buttonClose!: ScaleButton;
  labelCount!: Label;
  labelName!: Label;
  spriteEffect1!: Node2D;
  buttonGet!: ScaleButton;
  buttonAdGet!: ScaleButton;
  labelAdRewardAmount!: Label;
  buttonTextClose!: ScaleButton;
  private bOffer = false;

  /** The frame that the prize comes in. */
  protected abstract get frame(): Node2D;
  /** Switch for the strip of other games. */
  protected abstract readonly bannerCop: string;
  protected abstract fillData(): void;
  protected abstract canOfferVideo(): boolean;
  /** Everything stands but the buttons. */
  protected abstract onUnfolded(): void;
  protected abstract onTouchButtonGet(): void;
  protected abstract onTouchButtonClose(): void;
  protected abstract onVideoSeen(): void;

  override onOpened(): void {
    this.buttonGet.fOnClick = () => this.onTouchButtonGet();
    this.buttonClose.fOnClick = () => this.onTouchButtonClose();
    this.buttonTextClose.fOnClick = () => this.onTouchButtonClose();
    // The offer's chance was drawn when it was made: a second draw would leave most taps unanswered.
    this.buttonAdGet.fOnClick = () => mgrAd.triggerAdEvent(BONUS_EVENT, null, true);
    this.registerListeners({ MSG_AD_EVENT_SUCCESSD: (success) => this.onMsgSuccessed(success) });
    this.fillData();
    this.fillAdMode();
    this.fadeIn();
  }

  override closeDialog(bImmediately = false): void {
    if (this.bOffer && !this.__bClosing) restFromOffers();
    super.closeDialog(bImmediately);
  }

  private onMsgSuccessed({ adEventId }: AdEventSuccessData): void {
    if (adEventId === BONUS_EVENT && !this.__bClosing) this.onVideoSeen();
  }

  private fillAdMode(): void {
    const rewards = mgrCfg.get_from_ad_event_db(BONUS_EVENT, 'param')?.rewards;
    const seconds = Number(rewards?.[0]?.[1] ?? 0);
    this.labelAdRewardAmount.text = `+${mgrRole.calcGold(seconds)}`;
    this.bOffer = this.canOfferVideo();
    this.buttonGet.__node.visible = !this.bOffer;
    this.buttonAdGet.__node.visible = this.bOffer;
    this.buttonClose.__node.visible = false;
    this.buttonTextClose.__node.visible = false;
    if (!this.bOffer) return;
    reportOffer(BONUS_EVENT);
    showWayOut(this, this.buttonClose, this.buttonTextClose);
  }

  // ---- entrance

  private fadeIn(): void {
    this.spriteTitle.alpha = 0;
    this.spriteLight.alpha = 0;
    this.spriteBg.scaleY = 0;
    this.buttonGet.__node.scale(0);
    this.buttonAdGet.__node.scale(0);
    this.onFindStartPosition();
  }

  /** The prize hops to its place, from the point that it came from or on the spot. */
  private onFindStartPosition(): void {
    const { frame } = this;
    const home = stagePointOf(frame);
    const start = { ...(this.context.wPos ?? home) };
    frame.parent!.stageToLocal(start);
    frame.pos(start.x, start.y).scale(0.5);
    CustomTween.jumpTo(frame, home, 1, JUMP_MS, () => this.unfold());
  }

  private unfold(): void {
    mgrSound.play(SOUND_LANDED);
    lightUp(this.spriteLight, LIGHT_TURN_MS);
    CustomTween.to(this.spriteTitle, { alpha: 1 }, APPEAR_MS).start();
    CustomTween.to(this.spriteBg, { scaleY: 1 }, APPEAR_MS)
      .callback(() => {
        this.add3DEffectAtFront(EFFECT, this.spriteEffect1);
        mgrTip.showJumpOtherGameBanner(this, this.bannerCop);
        this.onUnfolded();
      })
      .start();
  }

  protected showButtons(delay = 0): void {
    for (const { __node } of [this.buttonGet, this.buttonAdGet])
      CustomTween.delayTime(__node, delay).to(scaled(1), APPEAR_MS, Ease.backOut).start();
  }
}
