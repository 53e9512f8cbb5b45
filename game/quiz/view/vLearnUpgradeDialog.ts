import type { Label, Node2D } from '../../../engine/2d';
import {
  ANIMATION_ID,
  CustomTween,
  FSMObject,
  formatTime,
  Layout,
  MODEL_ID,
  mgrCfg,
  type QZProgressBar,
  random,
  type ScaleButton,
  Timer,
} from '../../../script/qzframework';
import { mgrDirector, mgrTip, nodeNames, stagePointOf } from '../../../script/qzframework/view';
import { mgrSdk } from '../../platform/mgrSdk';
import { pinBackButton } from '../../widgets/backButton';
import { showCountdown } from '../../widgets/countdown';
import { mgrLearn } from '../mgrLearn';
import type { LearnQuestion } from '../questions';
import { BOARD_NODES, type CountingLayout, QuestionBoard } from './questionBoard';

enum E_LEARN_UPGRADE_STATE {
  ready = 1,
  create_question = 2,
  thinking = 3,
  answer_question = 4,
  settlement = 5,
}
const STATE = E_LEARN_UPGRADE_STATE;

const TICK = 0.016;
const PEOPLE = 100;
const SPLIT_SECONDS = 2.6;
/** In the last seconds nobody changes sides. */
const LAST_SPLIT = 2;
const SIGN_EFFECTS = [MODEL_ID.effect.eff_ui_hit_zhunbei, MODEL_ID.effect.eff_ui_hit_start];
const EFFECT_SECONDS = 3;
const PAUSE_MS = 500;
/** Clock and crowd take turns on the room's gauge bar, this far above the foot: higher up she needs room to jump. */
const PANELS_LIFT = 72;

/**
 * The exam: the desk's questions against the clock and a hundred others, who drop out with each wrong answer. It ends
 * with the first mistake.
 */
export class vLearnUpgradeDialog extends QuestionBoard {
  override sourceName = 'dialog/vLearnUpgradeDialog';
  override exportNodeNames = nodeNames(`
    CC_buttonBack CC_boxTime CC_spriteClock CC_progressBarTime CC_labelTime CC_labelQuestionIndex
    CC_spriteReady CC_spriteGo CC_spriteJoinPeopleBg CC_progressBarLeftPeople CC_boxLayoutJoinCount
    CC_labelLeftPeople
  `).concat(BOARD_NODES);
  buttonBack!: ScaleButton;
  boxTime!: Node2D;
  progressBarTime!: QZProgressBar;
  labelTime!: Label;
  labelQuestionIndex!: Label;
  spriteReady!: Node2D;
  spriteGo!: Node2D;
  spriteJoinPeopleBg!: Node2D;
  progressBarLeftPeople!: QZProgressBar;
  labelLeftPeople!: Label;

  protected override readonly counting: CountingLayout = { size: 40, pitch: 43, tops: [0, 40], zoom: 1.35 };

  /** Seconds that a turn lasts. */
  turnTime = 10;
  turnLeftTime = 0;
  turnLeftPeople = PEOPLE;
  turnAnswer1PeopleCount = 0;
  turnAnswer2PeopleCount = 0;
  /** Counts the right answers too. */
  curTurnIndex = 0;
  /** 0 none, 1 left, 2 right. */
  curSelectAnswerIndex = 0;
  curQuestion!: LearnQuestion;
  readonly stManager = new FSMObject();

  private get types(): readonly number[] {
    return mgrCfg.get_from_learn_level_db(mgrLearn.getLevel())!.examinationQuestionTypes;
  }

  override isShowShadow(): boolean {
    return false;
  }

  override isBusy(): boolean {
    return true;
  }

  override onOpened(): void {
    const { stManager } = this;
    this.placeBoard();
    pinBackButton(this.buttonBack.__node);
    for (const panel of [this.boxTime, this.spriteJoinPeopleBg])
      Layout.widget(-1, mgrDirector.height - PANELS_LIFT, panel, { x: 0.5, y: 0.5 });
    this.buttonBack.fOnClick = () => this.askToLeave();
    this.buttonLeftClick.fOnClick = () => this.choose(1);
    this.buttonRightClick.fOnClick = () => this.choose(2);
    stManager.registerState(STATE.ready, () => this.inReady());
    stManager.registerState(STATE.create_question, () => this.inCreateQuestion());
    stManager.registerState(
      STATE.thinking,
      () => this.inThinking(),
      () => this.exeThinking(),
    );
    stManager.registerState(STATE.answer_question, () => this.inAnswerQuestion());
    stManager.registerState(STATE.settlement, () => this.inSettlement());
    stManager.setNextState(STATE.ready);
    stManager.update();
    Timer.callLoop(TICK, () => stManager.update(), this);
    mgrSdk.statisCommonEvent(6057, '1');
  }

  private choose(index: number): void {
    this.curSelectAnswerIndex = index;
    this.select(index);
  }

  private askToLeave(): void {
    const leave = () => {
      // The exam goes on behind the question, and may be over.
      if (this.__bClosing || this.destroyed) return;
      this.closeDialog(true);
      this.sendMsg('MSG_MERGE_SCENE_IN_LEARN_SETTLEMENT');
    };
    mgrTip.alertPrompt2('提示', '中途退出将视为晋级失败!', '退出', '取消', leave);
  }

  // ---- ready, go

  private inReady(): void {
    for (const node of [this.spriteJoinPeopleBg, this.boxTime, this.boxBlackBoard, this.spriteGo])
      node.visible = false;
    showCountdown(this.spriteReady, this.spriteGo, {
      coming: (sign, index) =>
        this.add3DEffectAtFront(SIGN_EFFECTS[index], stagePointOf(sign), EFFECT_SECONDS),
      done: () => this.stManager.setNextState(STATE.create_question),
    });
  }

  // ---- a turn

  private inCreateQuestion(): void {
    this.spriteJoinPeopleBg.visible = false;
    this.boxTime.visible = true;
    this.boxBlackBoard.visible = true;
    this.curQuestion = mgrLearn.getQuestionByType(this.types[this.curTurnIndex]);
    this.refreshQuestion(this.curQuestion);
    this.labelQuestionIndex.text = `(第${this.curTurnIndex + 1}/${this.types.length}题)`;
    this.turnLeftTime = this.turnTime;
    this.labelLeftPeople.text = String(this.turnLeftPeople);
    this.turnAnswer1PeopleCount = 0;
    this.turnAnswer2PeopleCount = 0;
    this.curSelectAnswerIndex = 0;
    this.stManager.setNextState(STATE.thinking);
  }

  refreshQuestion(question: LearnQuestion): void {
    this.drawQuestion(question);
  }

  private inThinking(): void {
    this.splitPeople();
    const again = (timer: Timer) => {
      if (this.stManager.getCurState() !== STATE.thinking) timer.stop();
      else if (this.turnLeftTime > LAST_SPLIT) this.splitPeople();
    };
    Timer.callLoop(SPLIT_SECONDS, again, this);
  }

  /** How many of the others choose which side. */
  private splitPeople(): void {
    const { turnLeftPeople, curSelectAnswerIndex, isLeftRight } = this;
    let [least, spread] = [0.3, 0.5];
    if (curSelectAnswerIndex > 0) [least, spread] = isLeftRight ? [0.5, 0.3] : [0.3, 0.2];
    this.turnAnswer1PeopleCount = Math.floor(turnLeftPeople * (least + spread * random()));
    this.turnAnswer2PeopleCount = turnLeftPeople - this.turnAnswer1PeopleCount;
  }

  private get isLeftRight(): boolean {
    return mgrLearn.answerQuestionByQuestion(this.curQuestion, 1);
  }

  private exeThinking(): void {
    this.turnLeftTime -= TICK;
    this.progressBarTime.progress = this.turnLeftTime / this.turnTime;
    this.labelTime.text = formatTime(Math.max(Math.ceil(this.turnLeftTime), 0), '%M:%S');
    if (this.turnLeftTime <= 0) this.stManager.setNextState(STATE.answer_question);
  }

  private inAnswerQuestion(): void {
    const { curSelectAnswerIndex: chosen } = this;
    const isRight = mgrLearn.answerQuestionByQuestion(this.curQuestion, chosen);
    this.react(isRight);
    this.boxTime.visible = false;
    this.spriteJoinPeopleBg.visible = true;
    const rightSide = isRight ? chosen : this.isLeftRight ? 1 : 2;
    const goOn = () => {
      if (isRight) this.curTurnIndex++;
      const isOver = !isRight || this.curTurnIndex >= this.types.length;
      this.stManager.setNextState(isOver ? STATE.settlement : STATE.create_question);
    };
    this.dropOut(rightSide).delayTime(PAUSE_MS).callback(goOn).start();
  }

  private react(isRight: boolean): void {
    const { roleAvatar } = this;
    roleAvatar?.playAnimation(isRight ? ANIMATION_ID.chenggong : ANIMATION_ID.shibai);
    roleAvatar?.playFaceAnimation(isRight ? ANIMATION_ID.face.kaixin : ANIMATION_ID.face.shibai);
  }

  /** All but those on the right side leave. */
  private dropOut(rightSide: number): CustomTween {
    const survivors = rightSide === 1 ? this.turnAnswer1PeopleCount : this.turnAnswer2PeopleCount;
    const show = (value: number) => {
      this.turnLeftPeople = Math.floor(value);
      this.labelLeftPeople.text = String(this.turnLeftPeople);
      this.progressBarLeftPeople.progress = value / PEOPLE;
    };
    const duration = rightSide === 1 ? 500 : 1000;
    return CustomTween.actionFloat(this.labelLeftPeople, this.turnLeftPeople, survivors, duration, show);
  }

  private inSettlement(): void {
    mgrDirector.openDialog('vLearnSettlementDialog', {
      rightCount: this.curTurnIndex,
      leftPeople: this.turnLeftPeople,
      maxCount: this.types.length,
    });
    this.closeDialog();
  }
}
