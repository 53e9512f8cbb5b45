import type { Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import {
  CustomTween,
  type GotItemContext,
  mgrCfg,
  mgrSound,
  type ScaleButton,
} from '../../../script/qzframework';
import { DialogBase, stagePointOf } from '../../../script/qzframework/view';
import type { AdEventSuccessData } from '../../platform/mgrAd';
import { mgrAd } from '../../platform/mgrAd';
import { reportOffer, showWayOut } from '../../platform/view/videoOffer';
import { mgrRole } from '../mgrRole';

export const BONUS_EVENT = 'random_gold';
const SOUND_LANDED = 103;
const EFFECT = 'eff_ui_gongxihuode_loop';
const LIGHT_TURN_MS = 10000;
const APPEAR_MS = 500;
const JUMP_MS = 500;

/** The nodes that they share. */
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

  /** The frame that the prize comes in. */
  protected abstract get frame(): Node2D;
  /** Switch for the strip of other games. */
  protected abstract readonly bannerCop: string;
  protected abstract fillData(): void;
  protected abstract canOfferVideo(): boolean;
  /** Everything stands but the buttons. */
  protected abstract onUnfolded(): void;
  protected abstract decline(): void;
  protected abstract onVideoSeen(): void;

  override onOpened(): void {
    this.buttonClose.fOnClick = () => this.decline();
    this.buttonTextClose.fOnClick = () => this.decline();
    this.buttonAdGet.fOnClick = () => mgrAd.triggerAdEvent(BONUS_EVENT);
    this.registerListeners({
      MSG_AD_EVENT_SUCCESSD: ({ adEventId }: AdEventSuccessData) => {
        if (adEventId === BONUS_EVENT && !this.__bClosing) this.onVideoSeen();
      },
    });
    this.fillData();
    this.fillOffer();
    this.fadeIn();
  }

  private fillOffer(): void {
    const rewards = mgrCfg.get_from_ad_event_db(BONUS_EVENT, 'param')?.rewards;
    const seconds = Number(rewards?.[0]?.[1] ?? 0);
    this.labelAdRewardAmount.text = `+${Math.floor(seconds * mgrRole.getUnitOutPut())}`;
    const bOffer = this.canOfferVideo();
    this.buttonGet.__node.visible = !bOffer;
    this.buttonAdGet.__node.visible = bOffer;
    this.buttonClose.__node.visible = false;
    this.buttonTextClose.__node.visible = false;
    if (!bOffer) return;
    reportOffer(BONUS_EVENT);
    showWayOut(this, this.buttonClose, this.buttonTextClose);
  }

  // ---- entrance

  private fadeIn(): void {
    const { frame, spriteLight, spriteTitle, spriteBg } = this;
    spriteTitle.alpha = 0;
    spriteLight.alpha = 0;
    spriteBg.scaleY = 0;
    this.buttonGet.__node.scale(0);
    this.buttonAdGet.__node.scale(0);
    const home = stagePointOf(frame);
    const start = { ...(this.context.wPos ?? home) };
    frame.parent!.stageToLocal(start);
    frame.pos(start.x, start.y).scale(0.5);
    CustomTween.jumpTo(frame, home, 1, JUMP_MS, () => this.unfold());
  }

  private unfold(): void {
    mgrSound.play(SOUND_LANDED);
    CustomTween.to(this.spriteLight, { alpha: 1 }, APPEAR_MS)
      .callback(() => CustomTween.rotateForever(this.spriteLight, LIGHT_TURN_MS))
      .start();
    CustomTween.to(this.spriteTitle, { alpha: 1 }, APPEAR_MS).start();
    CustomTween.to(this.spriteBg, { scaleY: 1 }, APPEAR_MS)
      .callback(() => {
        this.add3DEffectAtFront(EFFECT, this.spriteEffect1);
        this.onUnfolded();
      })
      .start();
  }

  protected showButtons(delay = 0): void {
    for (const { __node } of [this.buttonGet, this.buttonAdGet])
      CustomTween.delayTime(__node, delay).to({ scaleX: 1, scaleY: 1 }, APPEAR_MS, Ease.backOut).start();
  }
}
