/*
 * Runs one timed round of hammering on an egg and pays gold for the hits. The first tap starts the
 * clock, and each tap tries to swing the hammer. Only a finished swing counts as a hit, which
 * raises taps, lets a number fly and moves the egg on to its next picture. The last hit needed and
 * the end of the time both lead to settle, which pays once.
 */
import { Label, type Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import { Const, CustomTween, Layout, mgrLoader, type ScaleButton, Timer } from '../../../script/qzframework';
import { DialogBase, mgrDirector } from '../../../script/qzframework/view';
import { mgrCop } from '../../platform/mgrCop';
import { mgrRole } from '../mgrRole';
import { giveItem } from '../rewardBoxes';

const EFFECT = 'eff_ui_zajindan';
const EFFECT_SECONDS = 5;
const SWING_MS = 25;
const RISE = { y: 100, ms: 500, fadeY: 50, fadeMs: 250 };
const NUMBER_FONT = 'stageTargetScore';
const NUMBER_SIZE = 64;
/** The numbers of quick taps rise side by side, so that each can be read. */
const LANES = [-150, 0, 150];

/** The four pictures of an egg. */
interface EggLook {
  whole: Node2D;
  crack1: Node2D;
  crack2: Node2D;
  broken: Node2D;
}

/** A golden egg to smash: the more taps in the time, the more gold. */
export class vSmashEggDialog extends DialogBase<{ petEggId?: number }> {
  override sourceName = 'dialog/vSmashEggDialog';
  override exportNodeNames = [
    'CC_spriteBg',
    'CC_boxEgg1',
    'CC_boxEgg2',
    'CC_spriteEgg10',
    'CC_spriteEgg20',
    'CC_spriteBreak11',
    'CC_spriteBreak21',
    'CC_spriteBreak12',
    'CC_spriteBreak22',
    'CC_spriteEgg11',
    'CC_spriteEgg21',
    'CC_imageHammer',
    'CC_labelTips',
    'CC_buttonSmash',
    'CC_boxEffect',
    'CC_boxLabel',
  ];
  spriteBg!: Node2D;
  boxEgg1!: Node2D;
  boxEgg2!: Node2D;
  spriteEgg10!: Node2D;
  spriteEgg20!: Node2D;
  spriteBreak11!: Node2D;
  spriteBreak21!: Node2D;
  spriteBreak12!: Node2D;
  spriteBreak22!: Node2D;
  spriteEgg11!: Node2D;
  spriteEgg21!: Node2D;
  imageHammer!: Node2D;
  labelTips!: Label;
  buttonSmash!: ScaleButton;
  boxEffect!: Node2D;
  boxLabel!: Node2D;

  private taps = 0;
  private tapsNeeded = 0;
  private bSwinging = false;
  private bTimeRuns = false;
  private bSettled = false;

  override getPreLoadModelIds(): string[] {
    return [EFFECT];
  }

  override isBusy(): boolean {
    // True from the first tap on; nothing in this class sets it back.
    return this.bTimeRuns;
  }

  override onOpened(): void {
    this.spriteBg.alpha = 0;
    CustomTween.to(this.spriteBg, { alpha: 1 }, 500).start();
    Layout.widget(0.5, mgrDirector.height - 200, this.labelTips, { x: 0.5, y: 0.5 });
    Layout.widget(0.5, mgrDirector.height - 100, this.buttonSmash.__node, { x: 0.5, y: 0.5 });
    const isPetEgg = Boolean(this.context.petEggId);
    this.boxEgg1.visible = !isPetEgg;
    this.boxEgg2.visible = isPetEgg;
    this.showEgg('whole');
    // At least 1, because calcGold divides by it and with 0 the egg would count as broken before
    // the first hit.
    this.tapsNeeded = Math.max(mgrCop.getNumberValue('smash_egg_count'), 1);
    this.buttonSmash.fOnClick = () => this.onTapSmash();
  }

  /**
   * Both eggs are always switched together; which of them is seen depends on boxEgg1 and boxEgg2
   * alone.
   */
  private get looks(): EggLook[] {
    return [
      {
        whole: this.spriteEgg10,
        crack1: this.spriteBreak11,
        crack2: this.spriteBreak12,
        broken: this.spriteEgg11,
      },
      {
        whole: this.spriteEgg20,
        crack1: this.spriteBreak21,
        crack2: this.spriteBreak22,
        broken: this.spriteEgg21,
      },
    ];
  }

  /** Cracks lie over the whole egg. */
  private showEgg(stage: keyof EggLook): void {
    for (const look of this.looks) {
      // For crack1 both the whole egg and that crack are visible, for broken only the broken one.
      for (const [name, picture] of Object.entries(look) as [keyof EggLook, Node2D][])
        picture.visible = name === stage || (name === 'whole' && stage !== 'broken');
    }
  }

  private get isBroken(): boolean {
    return this.taps >= this.tapsNeeded;
  }

  /** The share of the egg's gold that so many taps earn. */
  private calcGold(taps: number): number {
    // With 1000 gold for the whole egg and 30 taps needed, 10 taps earn floor(333.3) = 333, and 30
    // or more earn the full 1000.
    const whole = mgrCop.getNumberValue('smash_egg_reward') * mgrRole.getUnitOutPut();
    return Math.floor(taps >= this.tapsNeeded ? whole : (whole * taps) / this.tapsNeeded);
  }

  private onTapSmash(): void {
    this.swing();
    // Later taps only swing. The clock is started once and is not prolonged by tapping.
    if (this.bTimeRuns) return;
    this.bTimeRuns = true;
    Timer.callLater(mgrCop.getNumberValue('smash_egg_time'), () => this.settle(), this);
  }

  private swing(): void {
    // A tap during a swing is dropped, not queued. A swing takes three steps of 25 ms, so hits
    // come at least 75 ms apart however fast the player taps.
    if (this.isBroken || this.bSwinging) return;
    this.bSwinging = true;
    CustomTween.to(this.imageHammer, { rotation: 10 }, SWING_MS)
      .to({ rotation: -20 }, SWING_MS)
      .callback(() => this.add3DEffectAtFront(EFFECT, this.boxEffect, EFFECT_SECONDS))
      .to({ rotation: 0 }, SWING_MS, Ease.sineOut)
      .callback(() => {
        // Cleared at the end of the swing, so that the next tap can start another one.
        this.bSwinging = false;
        this.hit();
      })
      .start();
  }

  private hit(): void {
    this.taps++;
    // Shows the rounded worth of a single tap, so the numbers may add up to less than the payout:
    // 30 times +33 makes 990 where 1000 is paid.
    this.flyNumber(this.calcGold(1));
    // The furthest stage is tested first. With 10 taps needed the first crack shows at 4 (3.3
    // rounded up), the second at 7 (6.7 rounded up), and the egg breaks at 10.
    if (this.isBroken) {
      this.showEgg('broken');
      this.imageHammer.visible = false;
      this.settle();
    } else if (this.taps >= Math.ceil((this.tapsNeeded * 2) / 3)) this.showEgg('crack2');
    else if (this.taps >= Math.ceil(this.tapsNeeded / 3)) this.showEgg('crack1');
  }

  private flyNumber(gold: number): void {
    const label = this.boxLabel.addChild(new Label());
    label.fontSize = NUMBER_SIZE;
    mgrLoader.loadFont(NUMBER_FONT, label);
    label.text = `+${gold}`;
    label.anchorX = 0.5;
    label.anchorY = 0.5;
    // The hit is already counted here, so the first number rises in the middle, the second on the
    // right and the third on the left.
    const lane = LANES[this.taps % LANES.length];
    label.pos(this.boxLabel.width / 2 + lane, this.boxLabel.height / 2);
    const top = label.y - RISE.y;
    CustomTween.to(label, { y: top }, RISE.ms)
      .to({ y: top - RISE.fadeY, alpha: 0 }, RISE.fadeMs)
      .callback(() => label.destroy())
      .start();
  }

  /** The egg breaks, or the time is over. */
  private settle(): void {
    // The last hit and the timer can both arrive here, and gold must be given once. A swing that
    // ends after the time is up still raises taps, but is not paid any more.
    if (this.bSettled) return;
    this.bSettled = true;
    this.closeDialog();
    giveItem(Const.ITEM_ID_GOLD, this.calcGold(this.taps), '砸金蛋');
    mgrRole.addEggCount();
  }
}
