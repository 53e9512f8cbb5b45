/*
 * Shows an exam's levels, price and possible prizes, and takes the price when the player joins.
 * The parts that differ between exams are left to subclasses: how a level is drawn, what it costs,
 * and what happens once `startUpgradeGame` has answered true.
 */
import type { Image, Label, Node2D } from '../../../engine/2d';
import { loadImg, mgrCfg, type ScaleButton } from '../../../script/qzframework';
import { DialogBase, mgrTip, nodeNames } from '../../../script/qzframework/view';
import { starsOf } from '../../widgets/danceLevel';
import { showRewards } from '../../widgets/vDanceUpgradeSettlementReward';
import type { ExamManager } from '../examManager';

/** Offers the exam for the next level: what it costs, what it asks for, and what there is to win. */
export abstract class ExamOfferDialog<Context extends object = object> extends DialogBase<
  Context & { oldLevel: number; newLevel: number }
> {
  /**
   * The ten stars have no members declared below; `starsOf` finds them by the beginning of their
   * names.
   */
  override exportNodeNames = nodeNames(`
    CC_imageOldLevelIcon CC_spriteOldStar1 CC_spriteOldStar2 CC_spriteOldStar3 CC_spriteOldStar4
    CC_spriteOldStar5 CC_imageNewLevelIcon CC_spriteNewStar1 CC_spriteNewStar2 CC_spriteNewStar3
    CC_spriteNewStar4 CC_spriteNewStar5 CC_buttonJoin CC_spriteConsumeIcon CC_labelConsumeAmount
    CC_spriteTitle CC_buttonClose CC_labelPassScore CC_boxRewardList
  `);
  imageOldLevelIcon!: Image;
  imageNewLevelIcon!: Image;
  buttonJoin!: ScaleButton;
  spriteConsumeIcon!: Image;
  labelConsumeAmount!: Label;
  buttonClose!: ScaleButton;
  labelPassScore!: Label;
  boxRewardList!: Node2D;

  /**
   * Just the two calls made here, so a subclass can hand over its manager class as it is.
   */
  protected abstract readonly exams: Pick<typeof ExamManager, 'getSuccessfulRewars' | 'startUpgradeGame'>;
  /** The remote switch of the banner of other games. */
  protected abstract readonly bannerSwitch: string;

  protected abstract showLevel(icon: Image, stars: readonly Node2D[], level: number): void;
  /**
   * Only for show. What is really taken comes from the manager's own `relevel`, so the two agree
   * as long as `oldLevel` is her present level.
   */
  protected abstract priceOf(level: number): readonly [itemId: number, amount: number];
  /** The price is paid. */
  protected abstract start(): void;

  override onOpened(): void {
    const { oldLevel, newLevel } = this.context;
    this.showLevel(this.imageOldLevelIcon, starsOf(this, 'spriteOldStar'), oldLevel);
    this.showLevel(this.imageNewLevelIcon, starsOf(this, 'spriteNewStar'), newLevel);
    const [itemId, amount] = this.priceOf(oldLevel);
    loadImg(this.spriteConsumeIcon, mgrCfg.get_from_item_template_db(itemId, 'icon'));
    this.labelConsumeAmount.text = `${amount}参加`;
    showRewards(this.boxRewardList, this.exams.getSuccessfulRewars());
    this.buttonClose.fOnClick = () => this.decline();
    // When she can't pay, the manager has already said so and the dialog stays open for another
    // try. When she can, price and stars are gone before `start` runs, and `start` also has to see
    // to this dialog, which isn't closed here.
    this.buttonJoin.fOnClick = () => {
      if (this.exams.startUpgradeGame()) this.start();
    };
  }

  override onAnimationFinished(): void {
    mgrTip.showJumpOtherGameBanner(this, this.bannerSwitch);
  }

  /**
   * Nothing has been taken yet, so she keeps her stars. A subclass that has more to do on a
   * refusal overrides this.
   */
  protected decline(): void {
    this.closeDialog();
  }
}
