import type { Image, Label, Node2D } from '../../../engine/2d';
import {
  ANIMATION_ID,
  active3dObjectRayCheck,
  Const,
  FSMObject,
  type HitResult,
  Layout,
  MODEL_ID,
  mgrCfg,
  mgrLoader,
  mgrSound,
  pickOne,
  type QZProgressBar,
  rowsOf,
  type ScaleButton,
  Timer,
  unactive3dObjectRayCheck,
} from '../../../script/qzframework';
import {
  DialogBase,
  flyIcons,
  mgrDirector,
  mgrGuide,
  mgrTip,
  nodeNames,
  SceneBase,
  stagePointOf,
  vTopBar,
} from '../../../script/qzframework/view';
import { waitForLight } from '../../avatar/hubStage';
import { hasSeenAll } from '../../economy/hasSeenAll';
import { isPotionVideo } from '../../needs/view/potionButton';
import { offerPotion, sayWhatSheNeeds } from '../../needs/view/practice';
import { vInteractionMainNode } from '../../needs/view/vInteractionMainNode';
import { mgrSdk } from '../../platform/mgrSdk';
import { offerRecording, recordVideo } from '../../platform/recordVideo';
import { offerOtherGame, showOtherGame } from '../../platform/view/vJumpOtherGameNode';
import { showRoleLevel } from '../../widgets/roleLevelBadge';
import { E_DANCE_SCENE_STATE } from '../danceEnums';
import { DancePracticePlayer } from '../dancePracticePlayer';
import { mgrDance } from '../mgrDance';
import { HallControls } from './hallControls';
import { HALL_MODELS, HallStage } from './hallStage';
import { PracticePanels } from './practicePanels';

const { idle: IDLE, practice: PRACTICE } = E_DANCE_SCENE_STATE;
const { ITEM_ID_INTERACTION_DANCE: POTION } = Const;

const MUSIC = 1;
const WELCOME_SOUND = 227;
const START_SOUND = 228;
const EXAM_SOUND = 112;
const FIRST_PRACTICE = 201;
const STATIS_HALL = '10007';
/** Seconds between two steps of what she does. */
const TICK = 0.016;
const GAUGE_TICK = 0.1;

const FIDGETS = [ANIMATION_ID.reshen01, ANIMATION_ID.reshen02, ANIMATION_ID.reshen03];
const FIDGET_PAUSE = 3;
const PRACTICE_DELAY = 0.5;
const EXAM_DELAY = 1;
const TOP_BAR_Y = 20;

export interface DanceSceneContext {
  /** She comes from an exam, and not from elsewhere in the valley. */
  bFromUpgrade?: boolean;
}

/** The dance hall: a tap on the singing box, and she practises; enough stars lead to an exam. */
export class vDanceScene extends SceneBase<DanceSceneContext> {
  override sourceName = 'scene/vDanceScene';
  override exportNodeNames = nodeNames(`
    CC_buttonBack CC_boxGuideDragNode1 CC_boxGuideDragNode2 CC_spriteRewardBg CC_progressBarReward
    CC_imageGift CC_buttonLevel CC_progressBarLevel CC_labelLevel CC_buttonPotion CC_spritePotionCountBg
    CC_labelPotionCount CC_buttonDanceChallenge CC_buttonFreeWear CC_buttonDanceEditor CC_boxGuideYinxiang
    CC_boxLevel CC_progressBarLearnLevel CC_spriteLearnLevelIcon CC_spriteJumpOtherGame CC_spriteStar1
    CC_spriteStar2 CC_spriteStar3 CC_spriteStar4 CC_spriteStar5
  `);
  buttonBack!: ScaleButton;
  boxGuideDragNode1!: Node2D;
  boxGuideDragNode2!: Node2D;
  spriteRewardBg!: Node2D;
  progressBarReward!: QZProgressBar;
  imageGift!: Node2D;
  buttonLevel!: ScaleButton;
  progressBarLevel!: QZProgressBar;
  labelLevel!: Label;
  buttonPotion!: ScaleButton;
  spritePotionCountBg!: Node2D;
  labelPotionCount!: Label;
  buttonDanceChallenge!: ScaleButton;
  buttonFreeWear!: ScaleButton;
  buttonDanceEditor!: ScaleButton;
  boxGuideYinxiang!: Node2D;
  boxLevel!: Node2D;
  progressBarLearnLevel!: QZProgressBar;
  spriteLearnLevelIcon!: Image;
  spriteJumpOtherGame!: Node2D;
  private hall!: HallStage;
  private controls!: HallControls;
  private panels!: PracticePanels;
  private readonly machine = new FSMObject();
  private practicePlayer: DancePracticePlayer | null = null;
  /** What the state that she is in has still to do. */
  private pending: Timer | null = null;

  override getPreLoadModelIds(): string[] {
    return HALL_MODELS;
  }

  override getPreLoadAnimationIds(): string[] {
    return [ANIMATION_ID.idle, ANIMATION_ID.move];
  }

  override onOpened(): void {
    mgrSound.play(MUSIC);
    this.hall = new HallStage(this);
    this.addControls();
    offerOtherGame(this, this.spriteJumpOtherGame, 'jump_icon_dance');
    // Only the first lesson has no way out: it leads on to the exam.
    if (mgrGuide.isFinished(FIRST_PRACTICE)) {
      this.controls.backIn();
      this.controls.comeIn();
    }
    this.add3DEffectAtFront(MODEL_ID.effect.eff_ui_baoxiang_glow, this.imageGift);
    mgrSdk.statisCommonEvent(6004);
    Timer.callLoop(GAUGE_TICK, () => this.sendMsg('MSG_INTERACTION_PROGRESS_REFRESH'), this);
    this.controls.showPotions();
    this.registerListeners({
      MSG_ITEM_AMOUNT_CHANGED: () => this.controls.showPotions(),
      MSG_AD_EVENT_SUCCESSD: (video) => {
        if (isPotionVideo(video, POTION)) mgrDance.reduceProgress(true);
      },
    });
    if (!mgrGuide.isAllGuideFinished()) return;
    sayWhatSheNeeds('dance', POTION, this);
    if (!this.context.bFromUpgrade) mgrSdk.statisOnStageStart(STATIS_HALL);
  }

  /** Nobody sees a dark hall without her. */
  override customWait(endCallback: () => void): void {
    const begin = () => {
      this.startLessons();
      this.machine.registerState(
        IDLE,
        () => this.inIdle(),
        null,
        () => this.outIdle(),
      );
      this.machine.registerState(
        PRACTICE,
        () => this.inPractice(),
        null,
        () => this.outPractice(),
      );
      this.machine.setNextState(IDLE);
      Timer.callLoop(TICK, () => this.machine.update(), this);
      endCallback();
    };
    waitForLight(this, () => this.hall.avatar.registerLoadEndCallback(begin));
  }

  override onClosed(): void {
    this.practicePlayer?.destroy();
    if (this.scene3DBack) unactive3dObjectRayCheck(this.scene3DBack);
    super.onClosed();
  }

  override isBusy(): boolean {
    return this.practicePlayer !== null;
  }

  private startLessons(): void {
    if (!mgrGuide.isFinished(FIRST_PRACTICE)) this.hall.followBox(this.boxGuideYinxiang);
    mgrGuide.registerGuideNode('vDanceScene.boxGuideYinxiang', this.boxGuideYinxiang);
    mgrGuide.startGuide(FIRST_PRACTICE);
    // A lesson that rests must not keep her here.
    const isLeftAlone = () => !mgrGuide.isGuiding() && !mgrDirector.isChangingScene();
    if (!mgrGuide.isFinished(FIRST_PRACTICE)) Timer.callWhen(isLeftAlone, () => this.controls.backIn(), this);
    this.playUnguided(WELCOME_SOUND);
  }

  /** The tutorial has words of its own. */
  private playUnguided(sound: number): void {
    if (!mgrGuide.isGuiding()) mgrSound.play(sound);
  }

  private tellGuide(event: string): void {
    this.sendMsg('MSG_GUIDE_EVENT', { id: `vDanceScene.${event}` });
  }

  private addControls(): void {
    const root = this.nodeResource!;
    const topBar = root.addChild(new vTopBar());
    Layout.widget(0.5, TOP_BAR_Y, topBar, { x: 0.5, y: 0 });
    // Her first lesson leads on to an exam that costs gold, and in the shop she could spend it.
    topBar.touchEnabled = mgrGuide.isFinished(FIRST_PRACTICE);
    const needsBar = root.addChild(new vInteractionMainNode());
    Layout.widget(0.5, mgrDirector.height, needsBar, { x: 0.5, y: 1 });
    showRoleLevel(this);
    this.controls = new HallControls(this, needsBar);
    this.panels = new PracticePanels(this);
    this.buttonBack.fOnClick = () => this.goBack();
  }

  private goBack(): void {
    if (this.machine.getCurState() === PRACTICE) {
      this.machine.setNextState(IDLE);
      return;
    }
    mgrDirector.warpSceneWidthEffect('vHubScene');
    mgrSdk.statisOnStageEnd(STATIS_HALL, 1, '');
  }

  // ---- she waits

  private inIdle(): void {
    const begin = () => {
      this.hall.aimCamera(IDLE);
      this.fidget();
    };
    this.hall.walkTo('bornPoint', begin);
    active3dObjectRayCheck(this.scene3DBack!, this.cameraBack, (hit) => this.onTap(hit));
  }

  private fidget(): void {
    const again = () => {
      this.pending = Timer.callLater(FIDGET_PAUSE, () => this.fidget(), this);
    };
    this.hall.avatar.playAnimation(pickOne(FIDGETS), 0.1, null, again);
  }

  private outIdle(): void {
    this.pending?.stop();
    unactive3dObjectRayCheck(this.scene3DBack!);
  }

  private onTap({ collider }: HitResult): void {
    if (collider?.owner.name !== 'function1' || DialogBase.isAnyOpen()) return;
    if (this.machine.getNextState() !== IDLE) return;
    const isGuiding = mgrGuide.isGuiding();
    if (mgrDance.isExhausted()) offerPotion(POTION);
    else if (!isGuiding && !mgrDance.isEnergyEnough()) {
      mgrTip.showMsgTip('体力不足!');
      mgrDirector.openDialog('vInteractionMostTipDialog', { willGoName: 'eating' });
    } else if (!isGuiding || !mgrGuide.isFinished(FIRST_PRACTICE)) {
      this.tellGuide('clickYinxiang');
      mgrDance.startPractice();
      this.machine.setNextState(PRACTICE);
    }
  }

  // ---- she practises

  private inPractice(): void {
    recordVideo('start');
    this.controls.buttonsOut();
    showOtherGame(this, this.spriteJumpOtherGame, false);
    this.hall.aimCamera(PRACTICE);
    loadSteps();
    this.hall.walkTo('practicePoint', () => {
      this.panels.comeIn();
      this.controls.needsOut();
      this.tellGuide('startedPractice');
      mgrSdk.statisCommonEvent(6065);
      this.pending = Timer.callLater(PRACTICE_DELAY, () => this.startPractice(), this);
    });
  }

  private startPractice(): void {
    this.playUnguided(START_SOUND);
    this.hall.avatar.playAnimation(ANIMATION_ID.pratice_idle);
    const report = (progress: number, stars: number) => this.onStep(progress, stars);
    const actions = mgrDance.getRandomPracticeActions();
    this.practicePlayer = new DancePracticePlayer(this.hall.avatar, this, actions, report);
    // From now on a swipe is answered. The lesson's step shows when the first node comes.
    mgrGuide.registerGuideNode('vDanceScene.dragStartNode2', this.boxGuideDragNode2);
    mgrGuide.registerGuideNode('vDanceScene.dragStartNode1', this.boxGuideDragNode1);
  }

  private onStep(progress: number, stars: number): void {
    this.tellGuide('finishOnePracticeOperation');
    this.panels.fillReward(progress);
    mgrDance.collectionStar(stars);
    flyIcons(this, {
      picture: mgrCfg.get_from_item_template_db(Const.ITEM_ID_ENERGY)!.icon,
      amount: stars,
      from: { x: mgrDirector.width / 2, y: (mgrDirector.height * 3) / 5 },
      to: stagePointOf(this.spriteLearnLevelIcon),
      endAlpha: 0,
      onLanded: () => this.panels.fillStars(),
    });
    if (progress < 1) return;
    mgrDance.keepPracticeGift();
    this.tellGuide('finishAllPracticeOperation');
    this.endPlayer();
    // The hub pays what she has left behind.
    this.whenQuiet(() => mgrDirector.openDialog('vGiftOpenDialog', { fOnOpen: () => this.endPractice() }));
  }

  /** What comes by itself waits until she has closed what she has opened; a practice that is left takes it along. */
  private whenQuiet(goOn: () => void): void {
    this.pending = Timer.callWhen(hasSeenAll, goOn, this);
  }

  private endPlayer(): void {
    this.practicePlayer?.destroy();
    this.practicePlayer = null;
  }

  /** The gift is open. */
  private endPractice(): void {
    offerRecording(this.cameraBack, () => this.settle());
  }

  /** Once all that she has got was looked at, the exam comes, if it is due. */
  private settle(): void {
    mgrDance.settlementPractice();
    if (this.machine.getNextState() !== PRACTICE) return;
    const callForExam = () => this.whenQuiet(() => this.playUpgradePreAction());
    this.whenQuiet(() => {
      if (mgrDance.canStartUpgradeGame()) this.pending = Timer.callLater(EXAM_DELAY, callForExam, this);
      else this.machine.setNextState(IDLE);
    });
  }

  private outPractice(): void {
    this.pending?.stop();
    recordVideo('stop');
    this.endPlayer();
    this.panels.goOut();
    this.controls.comeIn();
    showOtherGame(this, this.spriteJumpOtherGame, true);
  }

  // ---- her badge calls for the exam

  private playUpgradePreAction(): void {
    this.playUnguided(EXAM_SOUND);
    this.panels.celebrateLevel(() => {
      if (this.machine.getNextState() === PRACTICE) this.whenQuiet(() => this.offerExam());
    });
  }

  private offerExam(): void {
    const { relevel } = mgrDance;
    const fOnClose = () => this.machine.setNextState(IDLE);
    mgrDirector.openDialog('vDanceUpgradeTipDialog', { oldLevel: relevel, newLevel: relevel + 1, fOnClose });
  }
}

/** Fetches the steps while she walks, so that she answers a finger at once. */
function loadSteps(): void {
  const { pratice_idle, pratice_error, pratice_end } = ANIMATION_ID;
  const steps = rowsOf('dance_practice_db').map(({ animationId }) => animationId);
  mgrLoader.batchLoadResources([], [pratice_idle, pratice_error, pratice_end, ...steps], () => {});
}
