/*
 * Runs practice: shows a question, judges the tapped answer after a short pause, and leads on to
 * gifts and the exam. A tap passes through answerQuestion and judge to celebrate or comfort, and
 * both end in refreshQuestion, which alone unlocks the answers again. A right answer also sets off
 * a second chain, in which the reward bar fills, a due gift is offered, the learn level fills and
 * a due exam is called. The two chains overlap, so flags keep a step from running twice. Scores,
 * energy and levels are kept by mgrLearn, and this class shows them.
 */
import type { Image, Label, Node2D } from '../../../engine/2d';
import {
  ANIMATION_ID,
  Const,
  CustomTween,
  MODEL_ID,
  mgrCfg,
  mgrSound,
  pickOne,
  QZPROGRESSBAR_STYLE,
  type QZProgressBar,
  type ScaleButton,
  Timer,
} from '../../../script/qzframework';
import {
  flyIcons,
  mgrDirector,
  mgrGuide,
  mgrTip,
  nodeNames,
  type Point,
  stagePointOf,
} from '../../../script/qzframework/view';
import { hasSeenAll } from '../../economy/hasSeenAll';
import { onTouchPotionButton, type PotionButton, showPotionCount } from '../../needs/view/potionButton';
import { callForExam, offerPotion, sayWhatSheNeeds } from '../../needs/view/practice';
import { bindShortcuts } from '../../needs/view/shortcuts';
import { offerOtherGame } from '../../platform/view/vJumpOtherGameNode';
import { starsOf } from '../../widgets/danceLevel';
import { Entrances } from '../../widgets/entrances';
import { showRoleLevel } from '../../widgets/roleLevelBadge';
import { mgrLearn } from '../mgrLearn';
import { showLearnLevel } from './learnLevel';
import { BOARD_NODES, QuestionBoard } from './questionBoard';

const { ITEM_ID_INTERACTION_LEARN: POTION, ITEM_ID_ENERGY } = Const;

/** Where in its share of the column a button has its middle: its name needs room below. */
const COLUMN_SEAT = 0.45;
const JUMP_SWITCH = 'jump_icon_learn';
const FIRST_QUESTION = 1401;

const SLIDE_MS = 500;
const SLIDE_WAY = 200;
const BOARD_DELAY = 1000;
const FADE_MS = 300;
/**
 * BOARD_DELAY plus FADE_MS, 1000 + 300, so the answers pop in when the board has fully appeared.
 * Change the three together.
 */
const ANSWERS_DELAY = 1300;

const SOUND = { right: [222, 223], wrong: 224, exam: 112 };
/** Seconds in which the chosen answer waits. */
const SUSPENSE = 0.5;
/**
 * Tweens count in milliseconds, the timer above in seconds. A right answer stays for 100 + 500 ms;
 * a wrong one takes 600 ms for the cross and 500 for the tick.
 */
const LOOK_MS = 500;
const MARK_MS = 100;

const FILL_MS = 500;
const HOME_MS = 100;

/**
 * Practice at the desk: questions, and what they bring. The room makes it a part of itself, it is no dialog of the
 * director's.
 */
export class vLearnDialog extends QuestionBoard {
  override sourceName = 'dialog/vLearnDialog';
  /**
   * The board's names must be joined in, or the fields inherited from QuestionBoard would have no
   * nodes.
   */
  override exportNodeNames = nodeNames(`
    CC_spriteRewardBg CC_progressBarReward CC_imageGift CC_buttonPotion CC_spritePotionBottle
    CC_spritePotionCountBg CC_labelPotionCount CC_buttonLevel CC_progressBarLevel CC_labelLevel
    CC_buttonDanceChallenge CC_buttonFreeWear CC_buttonDanceEditor CC_boxLevel CC_progressBarLearnLevel
    CC_spriteLearnLevelIcon CC_spriteJumpOtherGame CC_spriteStar1 CC_spriteStar2 CC_spriteStar3
    CC_spriteStar4 CC_spriteStar5
  `).concat(BOARD_NODES);
  spriteRewardBg!: Node2D;
  progressBarReward!: QZProgressBar;
  imageGift!: Node2D;
  buttonPotion!: ScaleButton;
  spritePotionCountBg!: Node2D;
  labelPotionCount!: Label;
  buttonLevel!: ScaleButton;
  progressBarLevel!: QZProgressBar;
  labelLevel!: Label;
  buttonDanceChallenge!: ScaleButton;
  buttonFreeWear!: ScaleButton;
  buttonDanceEditor!: ScaleButton;
  boxLevel!: Node2D;
  progressBarLearnLevel!: QZProgressBar;
  spriteLearnLevelIcon!: Image;
  spriteJumpOtherGame!: Node2D;

  /**
   * True from an accepted tap until the next question is drawn. It blocks further taps and also
   * holds back the exam.
   */
  bAnswering = false;
  private readonly entrances = new Entrances();
  /** Answers may come faster than dialogs close: the exam is called only once. */
  private bExamDue = false;
  /** Nor is a gift shown twice. */
  private bGiftWaiting = false;

  override onOpened(): void {
    // Has to come before placeRightColumn, which measures up from where the board stands.
    this.placeBoard();
    this.bindButtons();
    // Both bars start empty, so that the refreshes below visibly fill them.
    this.progressBarReward.progress = 0;
    this.progressBarLearnLevel.barName = this.progressBarLearnLevel.__node.name;
    this.progressBarLearnLevel.style = QZPROGRESSBAR_STYLE.fan;
    this.progressBarLearnLevel.progress = 0;
    this.refreshLevel();
    this.refreshQuestion();
    this.refreshReward();
    this.startLesson();
    // Asked after startLesson, so that a guide begun there can count and her remark does not talk
    // over it.
    if (mgrGuide.isAllGuideFinished() && !mgrGuide.isGuiding()) sayWhatSheNeeds('learn', POTION, this);

    this.placeRightColumn();
    offerOtherGame(this, this.spriteJumpOtherGame, JUMP_SWITCH);
    this.comeIn();
    this.add3DEffectAtFront(MODEL_ID.effect.eff_ui_baoxiang_glow, this.imageGift);
    CustomTween.heartBeat(this.spritePotionCountBg);
    // Shows the count once at the start; from then on the listener redraws it whenever an item
    // amount changes.
    this.refresh();
    this.registerListeners({ MSG_ITEM_AMOUNT_CHANGED: () => this.refresh() });
  }

  /** Badge and shortcuts share the height from her level down to the board evenly, however tall the screen is. */
  private placeRightColumn(): void {
    const board = this.boxBlackBoard;
    const level = this.buttonLevel.__node;
    const shortcuts = [this.buttonDanceChallenge, this.buttonDanceEditor, this.buttonFreeWear];
    const column = [this.boxLevel, ...shortcuts.map(({ __node }) => __node)];
    // The badge comes first in the column and the shortcuts follow downwards.
    const top = level.y - level.height / 2;
    // The board hangs from its lower edge, so y minus height is its upper one. With the board's y
    // at 980, its height 500 and top at 40, the pitch is 440 / 4 = 110, and the nodes sit at 89.5,
    // 199.5, 309.5 and 419.5.
    const pitch = (board.y - board.height - top) / column.length;
    for (const [index, node] of column.entries()) node.y = top + pitch * (index + COLUMN_SEAT);
  }

  private bindButtons(): void {
    this.buttonLeftClick.fOnClick = () => this.answerQuestion(1);
    this.buttonRightClick.fOnClick = () => this.answerQuestion(2);
    this.buttonPotion.fOnClick = () => this.onTouchButtonPotion();
    bindShortcuts('vMergeScene', this.buttonDanceChallenge, this.buttonDanceEditor, this.buttonFreeWear);
    this.buttonLevel.fOnClick = () => mgrDirector.openDialog('vSettingDialog');
  }

  refreshLevel(): void {
    showRoleLevel(this);
  }

  private startLesson(): void {
    // Asks whether answer 1 would be right; with two answers, a no means the right-hand button.
    // This relies on getQuestion giving the question that refreshQuestion has just drawn.
    const isLeft = mgrLearn.answerQuestionByQuestion(mgrLearn.getQuestion(mgrLearn.getLevel()), 1);
    const right = isLeft ? this.buttonLeftClick : this.buttonRightClick;
    // The node is registered before the guide starts, so that the guide can find what it points
    // to.
    mgrGuide.registerGuideNode('vLearnDialog.rightAnswer', right.__node);
    mgrGuide.startGuide(FIRST_QUESTION);
  }

  private comeIn(): void {
    const { entrances, boxBlackBoard } = this;
    // A negative way brings a node in from the left, a positive one from the right, so the badge
    // enters from its own side.
    const sliding: [Node2D, number][] = [
      [this.buttonLevel.__node, -SLIDE_WAY],
      [this.buttonPotion.__node, -SLIDE_WAY],
      [this.spriteRewardBg, -SLIDE_WAY],
      [this.boxLevel, SLIDE_WAY],
    ];
    for (const [node, x] of sliding) {
      entrances.hideAway(node, { x });
      entrances.slideIn(node, SLIDE_MS);
    }
    entrances.popIn(this.buttonDanceChallenge, 300);
    entrances.popIn(this.buttonDanceEditor, 500);
    entrances.popIn(this.buttonFreeWear, 700);
    boxBlackBoard.alpha = 0;
    CustomTween.delayTime(boxBlackBoard, BOARD_DELAY).to({ alpha: 1 }, FADE_MS).start();
    for (const button of [this.buttonLeftClick, this.buttonRightClick]) {
      // Hidden at once, as the pop-in follows much later and the buttons would otherwise stand on
      // a board still invisible.
      button.__node.visible = false;
      entrances.popIn(button, ANSWERS_DELAY);
    }
  }

  // ---- the potion against tiredness

  private get potion(): PotionButton {
    return {
      potionId: POTION,
      button: this.buttonPotion,
      countBg: this.spritePotionCountBg,
      count: this.labelPotionCount,
      // The effect that is peculiar to this room; the rest only names the nodes the shared potion
      // code works on.
      drink: () => mgrLearn.reduceProgress(),
    };
  }

  onTouchButtonPotion(): void {
    onTouchPotionButton(this.potion);
  }

  refresh(): void {
    showPotionCount(this.potion);
  }

  // ---- questions

  refreshQuestion(): void {
    this.drawQuestion(mgrLearn.getQuestion(mgrLearn.getLevel()));
    // Unlocked last, so a tap can't be judged against a question that is not yet on the board.
    this.bAnswering = false;
  }

  /** 1 left, 2 right. */
  answerQuestion(index: number): void {
    // Sent before the checks, so the guide hears of a tap even when it is ignored or refused.
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'vLearnDialog.answerQuestion' });
    if (this.bAnswering) return;
    // Tiredness is checked before energy, so she is offered the potion when both stand in her way.
    // Neither refusal sets the lock, and she can tap again straight afterwards.
    if (mgrLearn.isExhausted()) offerPotion(POTION);
    else if (!mgrLearn.isEnergyEnough()) {
      mgrTip.showMsgTip('体力不足');
      mgrDirector.openDialog('vInteractionMostTipDialog', { willGoName: 'eating' });
    } else {
      // Locked before the pause begins; a second tap within it would otherwise be judged as well.
      this.bAnswering = true;
      this.select(index);
      Timer.callLater(SUSPENSE, () => this.judge(index), this);
    }
  }

  /**
   * The one place where this class hands in an answer, once for an accepted tap. startLesson
   * merely asks about one.
   */
  private judge(index: number): void {
    if (mgrLearn.answerQuestion(index)) this.celebrate(index);
    else this.comfort(index);
  }

  private celebrate(index: number): void {
    // The new question unlocks the answers before the bar has filled, so she may answer on while
    // gift and level are still being worked out. The flying icon is for show and books nothing.
    const goOn = () => {
      this.refreshQuestion();
      this.refreshReward();
      const from = { x: mgrDirector.width / 2, y: (mgrDirector.height * 3) / 5 };
      this.playUpgradeAction(ITEM_ID_ENERGY, 1, from);
    };
    mgrSound.play(pickOne(SOUND.right));
    this.roleAvatar?.playFaceAnimation(ANIMATION_ID.face.kaixin);
    popMark(this.ticks[index - 1])
      .delayTime(LOOK_MS)
      .callback(goOn)
      .start();
  }

  /** The mistake first, then what would have been right. */
  private comfort(index: number): void {
    const showRight = () => {
      // The other side's tick: after a wrong 1 this is index 1, on the right; after a wrong 2 it
      // is index 0, on the left.
      const tick = this.ticks[2 - index];
      popMark(tick)
        .delayTime(LOOK_MS - MARK_MS)
        .callback(() => this.refreshQuestion())
        .start();
    };
    mgrSound.play(SOUND.wrong);
    this.roleAvatar?.playFaceAnimation(ANIMATION_ID.face.shibai);
    popMark(this.crosses[index - 1])
      .delayTime(LOOK_MS)
      .callback(showRight)
      .start();
  }

  // ---- what answers bring

  /** Icons of an item fly to the badge. */
  playUpgradeAction(itemId: number, amount: number, from: Point): void {
    const picture = mgrCfg.get_from_item_template_db(itemId, 'icon')!;
    flyIcons(this, { picture, amount, from, to: stagePointOf(this.spriteLearnLevelIcon), endAlpha: 0 });
  }

  /** Fills the way to the next gift. The badge waits until the gift is open. */
  refreshReward(): void {
    // While a gift waits the bar is left alone; a new fill would end in a second offer.
    if (this.bGiftWaiting) return;
    const { progressBarReward } = this;
    // Capped, since progress beyond a full bar would overfill it.
    const progress = Math.min(mgrLearn.getRewardProgress(), 1);
    const give = () => {
      if (!mgrLearn.canGetReward()) {
        this.refreshLearnLevel();
        return;
      }
      // Set before the wait and not when the dialog opens, because further right answers may
      // arrive in between.
      this.bGiftWaiting = true;
      // The reward is taken when she opens the gift. It comes before the level refresh, which
      // holds back the exam as long as a reward can still be had.
      const fOnOpen = () => {
        this.bGiftWaiting = false;
        mgrLearn.getReward();
        this.refreshLearnLevel();
      };
      // If she leaves before, it waits for her next lesson.
      this.whenQuiet(() => {
        mgrDirector.openDialog('vGiftOpenDialog', { fOnOpen });
        CustomTween.to(progressBarReward, { progress: 0 }, FILL_MS).start();
      });
    };
    CustomTween.to(progressBarReward, { progress }, FILL_MS).callback(give).start();
  }

  /** What comes by itself waits until she has closed what she has opened. */
  private whenQuiet(goOn: () => void): void {
    // Passing this dialog ties the wait to it, so nothing pops up after she has left the room.
    Timer.callWhen(hasSeenAll, goOn, this);
  }

  refreshLearnLevel(): void {
    const [stars, needed] = mgrLearn.getLearnUpgradeProgress();
    // 7 stars of 10 fill the bar to 0.7, and 12 of 10 stop at 1.
    const progress = Math.min(stars / needed, 1);
    showLearnLevel(this.spriteLearnLevelIcon, starsOf(this, 'spriteStar'), mgrLearn.getLevel());
    // An answer that is being judged may still bring a gift, and the gift comes first.
    const isQuiet = () => hasSeenAll() && !this.bAnswering && !mgrLearn.canGetReward();
    // Asks only after the wait, as answers given meanwhile count too. If no exam is due the flag
    // is cleared for a later try; if one is called it stays set, and this dialog calls no other.
    const decide = () => {
      if (mgrLearn.canStartUpgradeGame()) this.callForExam();
      else this.bExamDue = false;
    };
    // Runs when the bar has filled. Several fills may end while one watch is waiting, and the flag
    // lets just the first of them through.
    const watch = () => {
      if (this.bExamDue) return;
      this.bExamDue = true;
      Timer.callWhen(isQuiet, decide, this);
    };
    CustomTween.to(this.progressBarLearnLevel, { progress }, FILL_MS).callback(watch).start();
  }

  private callForExam(): void {
    const { boxLevel } = this;
    // Read before the animation starts, since the badge has to find its way back from wherever
    // that leaves it.
    const home = { x: boxLevel.x, y: boxLevel.y };
    this.touchEnabled = false;
    mgrSound.play(SOUND.exam);
    // This is the imported function, not the method around it. The wait for open dialogs starts
    // first and the badge goes home meanwhile, so the exam may begin only after that wait.
    callForExam(boxLevel, this.progressBarLearnLevel)
      .callback(() => this.whenQuiet(() => this.startUpgradeGame()))
      .to({ ...home, rotation: 0 }, HOME_MS)
      .start();
  }

  startUpgradeGame(): void {
    this.sendMsg('MSG_MERGE_SCENE_IN_LEARN_UPGRADE');
  }
}

/**
 * Shows the mark at half size and returns the tween that grows it. The tween isn't started here:
 * callers append their steps and then start it.
 */
function popMark(mark: Node2D): CustomTween {
  mark.visible = true;
  mark.scale(0.5);
  return CustomTween.to(mark, { scaleX: 1, scaleY: 1 }, MARK_MS);
}
