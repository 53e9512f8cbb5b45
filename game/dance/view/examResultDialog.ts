/*
 * Plays the result of an exam as a chain of tweens in which the callback of one stage starts the
 * next. The panels slide in, the score counts up, the badge shrinks and returns with her present
 * level, and at last the rewards and buttons appear. Subclasses supply the sounds, and can add
 * buttons or act at the badge change and at the buttons' arrival. The prize is paid on confirming,
 * before the dialog closes and the dance scene opens.
 */
import type { Image, Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import {
  CustomTween,
  Layout,
  mgrCfg,
  mgrLoader,
  mgrSound,
  pickOne,
  type QZProgressBar,
  type ScaleButton,
} from '../../../script/qzframework';
import { DialogBase, mgrDirector, nodeNames } from '../../../script/qzframework/view';
import type { Reward } from '../../economy/rewardBoxes';
import { mgrAdExtract } from '../../platform/mgrAdExtract';
import { showDanceLevel, starsOf } from '../../widgets/danceLevel';
import { showRewards } from '../../widgets/vDanceUpgradeSettlementReward';
import { mgrDance } from '../mgrDance';

/**
 * Added to x in comeIn and taken off again in slideIn, so a node laid out at x 100 waits at 721
 * and ends at 100. Both places must use the same distance.
 */
const OUTSIDE = 621;
const TITLE_TOP = 4;
const POP_MS = 5000 / 30;
const COUNT_MS = 1000;
const MUSIC = 2;
/** What rounding may add to a number that is whole. */
const ROUNDING = 1e-6;

interface ExamResultContext {
  score: number;
  rewards: Reward[];
  /** Her level at the exam. */
  level?: number;
}

/** The end of a dance exam: her score against what it took, the badge, and the rewards, which the button pays. */
export abstract class ExamResultDialog extends DialogBase<ExamResultContext> {
  override exportNodeNames = nodeNames(`
    CC_spriteTitle CC_spriteLevelIconBg CC_imageOldLevelIcon CC_spriteOldStar1 CC_spriteOldStar2
    CC_spriteOldStar3 CC_spriteOldStar4 CC_spriteOldStar5 CC_spriteScoreBg CC_progressBarScore CC_labelScore
    CC_spriteRewardbg CC_boxRewardList CC_buttonSure
  `);
  spriteTitle!: Node2D;
  spriteLevelIconBg!: Node2D;
  imageOldLevelIcon!: Image;
  spriteScoreBg!: Node2D;
  progressBarScore!: QZProgressBar;
  labelScore!: Label;
  spriteRewardbg!: Node2D;
  boxRewardList!: Node2D;
  buttonSure!: ScaleButton;

  /**
   * One of these is picked on opening, so a subclass needs at least one entry.
   */
  protected abstract readonly sounds: readonly number[];

  /** Nodes that come last. */
  protected get buttons(): Node2D[] {
    // Read twice, in comeIn to scale the nodes to 0 and in showRewards to bring them back. An
    // override must return the same nodes both times, or some would stay at scale 0.
    return [this.buttonSure.__node];
  }
  /**
   * Runs while the badge is at half size, just after its new level has been drawn.
   */
  protected onBadgeChange(): void {}
  protected onButtonsCome(): void {}

  override get shadowAlpha(): number {
    return 0.05;
  }

  /** The level that the exam was for. */
  private get examLevel(): number {
    // If the exam has already raised mgrDance.relevel, the caller must pass the old level;
    // otherwise the pass score would come from the new level's row and the badge would show no
    // change. A level of 0 counts as given.
    return this.context.level ?? mgrDance.relevel;
  }

  override onOpened(): void {
    mgrLoader.loadFont('danceSettlementScore', this.labelScore);
    this.showLevel(this.examLevel);
    this.progressBarScore.progress = 0;
    this.labelScore.text = '0';
    showRewards(this.boxRewardList, this.context.rewards);
    mgrSound.play(pickOne(this.sounds));
    mgrSound.play(MUSIC);
    this.buttonSure.fOnClick = () => this.confirm();
    mgrAdExtract.offerAfterSettlement();
    // The title needs its resting place before comeIn, which shifts it relative to where it
    // stands.
    Layout.widget(-1, TITLE_TOP, this.spriteTitle, { x: 0, y: 0 });
    this.comeIn();
  }

  private showLevel(level: number): void {
    showDanceLevel(this.imageOldLevelIcon, starsOf(this, 'spriteOldStar'), level);
  }

  private comeIn(): void {
    const { spriteTitle, spriteLevelIconBg, spriteScoreBg, spriteRewardbg, imageOldLevelIcon } = this;
    for (const node of [imageOldLevelIcon, ...this.buttons]) node.scale(0);
    for (const node of [spriteTitle, spriteLevelIconBg, spriteScoreBg, spriteRewardbg]) node.x += OUTSIDE;
    slideIn(spriteTitle, 150)
      .callback(() => slideIn(spriteLevelIconBg, 200).start())
      .start();
    // Runs beside the title's chain: the score starts counting after 200 ms, while the level
    // background needs 150 + 200 ms to arrive.
    slideIn(spriteScoreBg, 200)
      .callback(() => {
        this.pop().start();
        this.countScore();
      })
      .start();
  }

  /**
   * Appends three steps of about 167 ms, half a second in all, to a new tween or to the one passed
   * in. The tween is returned unstarted, so the caller can add to it and must start it.
   */
  private pop(tween = new CustomTween(this.imageOldLevelIcon)): CustomTween {
    for (const size of [1.2, 0.8, 1]) tween.to({ scaleX: size, scaleY: size }, POP_MS);
    return tween;
  }

  private countScore(): void {
    const { score } = this.context;
    const passScore = mgrCfg.get_from_dance_level_db(this.examLevel)!.upgradePassScore;
    const show = (share: number) => {
      this.progressBarScore.progress = share;
      // Without the small deduction, ceil would turn a rounding error into an extra point: 7 of
      // 100 gives 0.07 * 100 = 7.000000000000001, which would show as 8. A score above the pass
      // score gives a share above 1, so 120 of 100 counts on to 120.
      this.labelScore.text = String(Math.ceil(share * passScore - ROUNDING));
    };
    CustomTween.actionFloat(this.labelScore, 0, score / passScore, COUNT_MS, show)
      .callback(() => this.changeBadge())
      .start();
  }

  private changeBadge(): void {
    const shrunk = CustomTween.to(this.imageOldLevelIcon, { scaleX: 0.5, scaleY: 0.5 }, POP_MS);
    const change = () => {
      this.showLevel(mgrDance.relevel);
      this.onBadgeChange();
    };
    this.pop(shrunk.callback(change))
      .callback(() => this.showRewards())
      .start();
  }

  /**
   * Slides in the panel whose box onOpened has already filled through the imported function of the
   * same name.
   */
  private showRewards(): void {
    slideIn(this.spriteRewardbg, 300)
      .delayTime(300)
      .callback(() => {
        this.onButtonsCome();
        for (const button of this.buttons)
          CustomTween.to(button, { scaleX: 1, scaleY: 1 }, 200, Ease.backOut).start();
      })
      .start();
  }

  protected confirm(): void {
    mgrDance.payExamPrize();
    this.closeDialog();
    mgrDirector.warpSceneWidthEffect('vDanceScene', { bFromUpgrade: true });
  }
}

/**
 * The target is worked out when the tween is made, not when it starts. Call it once for each node
 * and only after comeIn has shifted it; a second call would aim another 621 to the left.
 */
const slideIn = (node: Node2D, ms: number) => CustomTween.to(node, { x: node.x - OUTSIDE }, ms);
