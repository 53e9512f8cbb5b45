/*
 * Settles an exam and plays its result in stages: a stamp, her level, the rewards, and last the
 * buttons. The outcome is booked with mgrLearn on opening, before anything is animated; from then
 * on each stage starts the next from the end of its tween. The badge is drawn twice from the
 * current level, once before the booking and once after a passed exam, which makes the change
 * visible. The prize itself is paid when she presses the confirming button, which also closes the
 * dialog.
 */
import type { Image, Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import {
  CustomTween,
  layoutH,
  mgrSound,
  pickOne,
  type ScaleButton,
  Timer,
} from '../../../script/qzframework';
import { DialogBase, mgrDirector, mgrTip, nodeNames } from '../../../script/qzframework/view';
import { hasSeenAll } from '../../economy/hasSeenAll';
import { vRoleLevelUpRewardItem } from '../../economy/view/vRoleLevelUpRewardItem';
import { mgrAdExtract } from '../../platform/mgrAdExtract';
import { starsOf } from '../../widgets/danceLevel';
import { offerShare } from '../../widgets/shareButton';
import { type LearnUpgradeResult, mgrLearn } from '../mgrLearn';
import { showLearnLevel } from './learnLevel';

const SOUND = { passed: [204, 205], failed: [206, 207], passStamp: 105, failStamp: 106 };
/** Panels wait beside the stage. */
const ASIDE = 768;
/**
 * About 167 ms for one step of the badge's pop.
 */
const POP_MS = 5000 / 30;
const REWARD_MS = 500;
const BUTTONS_DELAY = 1200;
const BUTTON_MS = 200;
const SPACE = 8;

interface LearnSettlementContext {
  rightCount: number;
  maxCount: number;
  /** Those who were still in the exam at its end. */
  leftPeople: number;
}

/** The result of an exam: its figures, her level, and the rewards, which the button pays. */
export class vLearnSettlementDialog extends DialogBase<LearnSettlementContext> {
  override sourceName = 'dialog/vLearnSettlementDialog';
  override exportNodeNames = nodeNames(`
    CC_spriteQuestionBg CC_spritePass CC_spriteFailed CC_labelRightCount CC_labelLeftPeople CC_labelRankTip
    CC_spriteLevelBg CC_imageOldLevelIcon CC_spriteOldStar1 CC_spriteOldStar2 CC_spriteOldStar3
    CC_spriteOldStar4 CC_spriteOldStar5 CC_spriteRewardBg CC_boxList CC_boxButtonLayout CC_buttonShare
    CC_spriteShareIcon CC_labelShareAmount CC_buttonSure CC_label2
  `);
  spriteQuestionBg!: Node2D;
  spritePass!: Node2D;
  spriteFailed!: Node2D;
  labelRightCount!: Label;
  labelLeftPeople!: Label;
  labelRankTip!: Label;
  spriteLevelBg!: Node2D;
  imageOldLevelIcon!: Image;
  spriteRewardBg!: Node2D;
  boxList!: Node2D;
  boxButtonLayout!: Node2D;
  buttonShare!: ScaleButton;
  spriteShareIcon!: Node2D;
  labelShareAmount!: Label;
  buttonSure!: ScaleButton;

  rightCount = 0;
  leftPeople = 0;
  maxCount = 0;
  /**
   * Set on opening and read in stage3, so it must be there before the stages run.
   */
  result!: LearnUpgradeResult;

  /**
   * Meaningful only after fillData: until then both figures are 0, which would count as passed. An
   * exam without questions passes too, in line with the 100% shown for it.
   */
  private get bPassed(): boolean {
    return this.rightCount >= this.maxCount;
  }

  override onOpened(): void {
    // Comes before the settlement, for two reasons: it supplies the figures bPassed compares, and
    // it draws the badge while the level is still the old one.
    this.fillData();
    // At once, though it shows later: a page that is closed meanwhile must not cost a passed exam.
    this.result = mgrLearn.settlementUpgrade(this.bPassed);
    this.fadeIn();
    const sounds = this.bPassed ? SOUND.passed : SOUND.failed;
    mgrSound.play(pickOne(sounds));
    this.buttonSure.fOnClick = () => this.onTouchButonSure();
  }

  fillData(): void {
    const { rightCount, leftPeople, maxCount } = this.context;
    Object.assign(this, { rightCount, leftPeople, maxCount });
    this.labelRightCount.text = rightCount;
    this.labelLeftPeople.text = leftPeople;
    // Rounded down, so that 100% appears only when nothing was missed: 7 of 9 gives 77%, and 199
    // of 200 gives 99%. The check on maxCount avoids a division by zero.
    this.labelRankTip.text = `${maxCount > 0 ? Math.floor((rightCount / maxCount) * 100) : 100}%`;
    this.showLevel();
  }

  /**
   * Reads the level at the moment of the call, so the same code shows the old badge before the
   * settlement and the new one after it.
   */
  private showLevel(): void {
    showLearnLevel(this.imageOldLevelIcon, starsOf(this, 'spriteOldStar'), mgrLearn.getLevel());
  }

  fadeIn(): void {
    // Both stamps are hidden here, and later just the fitting one is shown.
    const later = [this.spriteLevelBg, this.spriteRewardBg, this.spritePass, this.spriteFailed];
    for (const node of [...later, this.buttonSure.__node, this.buttonShare.__node]) node.visible = false;
  }

  override onAnimationFinished(): void {
    const stamp = this.bPassed ? this.spritePass : this.spriteFailed;
    mgrSound.play(this.bPassed ? SOUND.passStamp : SOUND.failStamp);
    stamp.visible = true;
    // The stamp starts transparent and three times its size, then drops onto the page within 200
    // ms and stays a second before the next stage.
    stamp.alpha = 0;
    stamp.scale(3);
    CustomTween.to(stamp, { scaleX: 1, scaleY: 1, alpha: 1 }, 200, Ease.backOut)
      .delayTime(1000)
      .callback(() => this.stage2())
      .start();
  }

  /** Her level takes the place of the figures. */
  stage2(): void {
    const { spriteQuestionBg } = this;
    // The figures leave to the left by as much as the level panel comes in from the right.
    CustomTween.to(spriteQuestionBg, { x: spriteQuestionBg.x - ASIDE }, 300)
      .delayTime(100)
      .callback(() => slideIn(this.spriteLevelBg, () => this.stage3()))
      .start();
  }

  /** The rewards are laid out, and the badge changes. */
  stage3(): void {
    // The cells are placed now but scaled to nothing; showRewards lets them grow once their panel
    // has arrived. Filling them pays nothing out.
    for (const reward of this.result.rewards) {
      const cell = this.boxList.addChild(new vRoleLevelUpRewardItem());
      cell.fillByData(reward);
      cell.y = this.boxList.height / 2;
      cell.scale(0);
    }
    // Without a new level there is no badge to change, but the rewards panel and the buttons still
    // follow.
    if (!this.result.bSuccessful) {
      this.stage4();
      return;
    }
    const badge = CustomTween.to(this.imageOldLevelIcon, { scaleX: 0.5, scaleY: 0.5 }, POP_MS);
    // The icon is exchanged at its smallest, at half size, and then swings through 1.2 and 0.8 to
    // rest at 1.2.
    badge.callback(() => this.showLevel());
    for (const size of [1.2, 0.8, 1.2]) badge.to({ scaleX: size, scaleY: size }, POP_MS);
    badge.callback(() => this.stage4()).start();
  }

  /** Rewards and buttons. */
  stage4(): void {
    slideIn(this.spriteRewardBg, () => {
      CustomTween.delayTime(this.boxButtonLayout, 300)
        .callback(() => this.showRewards())
        .start();
    });
  }

  private showRewards(): void {
    // Delay and growth use the same time, so a cell starts when the one before it is done: at 0,
    // 500 and 1000 ms for three.
    for (const [index, cell] of this.boxList.children.entries())
      CustomTween.delayTime(cell, index * REWARD_MS)
        .to({ scaleX: 1, scaleY: 1 }, REWARD_MS, Ease.backOut)
        .start();
    // The sure button is switched on directly, while the share button is left to refreshShare.
    const showButtons = () => {
      this.buttonSure.__node.visible = true;
      this.refreshShare();
      for (const { __node } of [this.buttonSure, this.buttonShare]) {
        __node.scale(0.1);
        CustomTween.to(__node, { scaleX: 1, scaleY: 1 }, BUTTON_MS, Ease.backOut).start();
      }
    };
    // The row depends on the buttons' sizes, so it is laid out again throughout their growth,
    // which lasts just as long, and once more at the end for the final sizes.
    const keepInRow = () => layoutH(this.boxButtonLayout, SPACE);
    // A fixed delay from the start of the rewards, whatever their number: with three, the last is
    // still growing when the buttons come.
    CustomTween.delayTime(this.boxButtonLayout, BUTTONS_DELAY)
      .callback(showButtons)
      .actionFloat(0, 1, BUTTON_MS, keepInRow)
      .callback(keepInRow)
      .start();
  }

  refreshShare(): void {
    offerShare(this);
  }

  onTouchButonSure(): void {
    // Pays the prize and announces what was paid, before the dialog closes and the message moves
    // the scene on.
    for (const { itemId, amount } of mgrLearn.payExamPrize()) mgrTip.addGotItemTip(itemId, amount);
    this.closeDialog();
    this.sendMsg('MSG_MERGE_SCENE_IN_LEARN_SETTLEMENT');
    // The offer belongs to this scene: when she leaves it first, nothing follows her.
    const scene = mgrDirector.get2DSceneLayer().getChildAt(0)!;
    // Tied to the scene and not to this dialog, which has just been closed and would take the wait
    // with it.
    Timer.callWhen(hasSeenAll, mgrAdExtract.offerAfterSettlement, scene);
  }
}

/** A panel comes from the right to where it stands. */
function slideIn(panel: Node2D, done: () => void): void {
  // The resting place is read before the panel is moved aside, as it is where the tween has to
  // end.
  const { x } = panel;
  panel.x = x + ASIDE;
  panel.visible = true;
  CustomTween.to(panel, { x }, 500, Ease.backOut).callback(done).start();
}
