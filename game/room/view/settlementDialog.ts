import { type Image, type Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import { CustomTween, mgrSound, type ScaleButton } from '../../../script/qzframework';
import { DialogBase, mgrTip } from '../../../script/qzframework/view';
import type { Reward } from '../../economy/rewardBoxes';
import { mgrAdExtract } from '../../platform/mgrAdExtract';
import { type Job, mgrWork } from '../mgrWork';
import { popUp, showReward } from './counter';

const STAMP_SOUND = 114;
const STAMP_MS = 200;
const PAUSE_MS = 100;
const COUNT_MS = 1000;

/** The disc of a stamp inside its rim, in the space of the figure that stands before it. */
const DISC = { x: 70, y: 104, radius: 75 };

export const SETTLEMENT_NODES = ['CC_spriteSuccess', 'CC_spriteFail', 'CC_buttonClaim'];

/** Keeps the stamp's figure inside the rim, so that no arm ends above it. Hair may stand out at the top. */
function standInside(stamp: Node2D): void {
  const figure = stamp.getChildByName('figure')!;
  const window = new Node2D();
  window.graphics.rect(0, 0, figure.width, DISC.y, '#ffffff').circle(DISC.x, DISC.y, DISC.radius, '#ffffff');
  figure.mask = window;
}

/** The end of an order or a fight: a stamp falls on it, and the button pays. */
export abstract class SettlementDialog<Context extends object = object> extends DialogBase<
  Context & { bWin: boolean }
> {
  imageReward!: Image;
  labelReward!: Label;
  spriteSuccess!: Node2D;
  spriteFail!: Node2D;
  buttonClaim!: ScaleButton;

  protected abstract readonly job: Job;

  protected abstract showWork(): void;
  /** What she gets when it went wrong. */
  protected abstract get consolation(): readonly Reward[];

  private get bWin(): boolean {
    return this.context.bWin;
  }

  override onOpened(): void {
    this.showWork();
    for (const node of [this.spriteSuccess, this.spriteFail, this.buttonClaim.__node]) node.visible = false;
    for (const stamp of [this.spriteSuccess, this.spriteFail]) standInside(stamp);
    this.buttonClaim.fOnClick = () => this.claim();
    mgrAdExtract.offerAfterSettlement();
  }

  override onAnimationFinished(): void {
    const stamp = this.bWin ? this.spriteSuccess : this.spriteFail;
    mgrSound.play(STAMP_SOUND);
    stamp.visible = true;
    stamp.scale(2);
    const fall = CustomTween.to(stamp, { scaleX: 1, scaleY: 1 }, STAMP_MS, Ease.backOut);
    const offer = () => popUp(this.buttonClaim.__node, 0.5);
    if (this.bWin) fall.delayTime(PAUSE_MS).callback(offer).start();
    else fall.callback(() => this.countDown(offer)).start();
  }

  private countDown(done: () => void): void {
    const won = Number(this.labelReward.text);
    const [lost] = this.consolation;
    const show = (amount: number) => {
      this.labelReward.text = String(Math.floor(amount));
    };
    CustomTween.actionFloat(this.labelReward, won, lost.amount, COUNT_MS, show)
      .callback(() => {
        showReward(this, lost);
        done();
      })
      .start();
  }

  protected claim(): void {
    for (const { itemId, amount } of mgrWork.payPrize(this.job)) mgrTip.addGotItemTip(itemId, amount);
    this.closeDialog();
  }
}
