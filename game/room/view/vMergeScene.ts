/*
 * Runs the heroine's room as a state machine of four places, each served by a spot with a machine
 * of its own. Opening builds the stage, the bars and the spots, and once light and avatar are
 * loaded a tick drives the room's machine, which drives the spot of the current place. A change of
 * place, asked for by message or context, leaves the old spot, enters the new one, walks her in
 * and calls `arrive` at the end of the walk. The scene also owns the buttons and bars, which the
 * spots bring in and send out through its methods.
 */
import type { Label, Node2D } from '../../../engine/2d';
import {
  ANIMATION_ID,
  FSMObject,
  Layout,
  mgrSound,
  type Numbers3,
  type QZProgressBar,
  type ScaleButton,
  Timer,
  unactive3dObjectRayCheck,
} from '../../../script/qzframework';
import {
  mgrDirector,
  mgrGuide,
  nodeNames,
  SceneBase,
  type SceneName,
  vTopBar,
} from '../../../script/qzframework/view';
import { waitForLight } from '../../avatar/hubStage';
import { Walker } from '../../avatar/walker';
import { bindShortcuts } from '../../needs/view/shortcuts';
import { vInteractionMainNode } from '../../needs/view/vInteractionMainNode';
import { mgrSdk } from '../../platform/mgrSdk';
import { offerOtherGame, showOtherGame } from '../../platform/view/vJumpOtherGameNode';
import { pinBackButton } from '../../widgets/backButton';
import { Entrances } from '../../widgets/entrances';
import { showRoleLevel } from '../../widgets/roleLevelBadge';
import { E_MERGE_STATE, E_WORK_STATE } from '../roomStates';
import { DressingSpot } from './dressingSpot';
import { EatingSpot } from './eatingSpot';
import { LearnSpot } from './learnSpot';
import { type Place, ROLE_POS_PARAM } from './roomPlaces';
import { RoomPotions } from './roomPotions';
import type { RoomSpot } from './roomSpot';
import { RoomStage, STAGE_MODELS } from './roomStage';
import { WorkSpot } from './workSpot';

/** What an opener may ask of the room. */
export interface MergeSceneContext {
  /** Where she goes first; the table when nothing is said. */
  sceneName?: 'eating' | 'learn' | 'work' | 'replacement';
  /** For the dressing corner: where it leads to when she is dressed, and for what she dresses. */
  backSceneName?: SceneName;
  stageId?: number;
  bJoin?: boolean;
  /** The monster of the special task waits at the counter. */
  bStartSpecialMonsterTask?: boolean;
  /** The gauge that is chosen in the bar: the room sets it. */
  tagIndex?: number;
}

/**
 * Both ticks are in seconds: the machines run about 60 times a second, the gauges refresh 10
 * times.
 */
const TICK = 0.016;
const GAUGE_TICK = 0.1;
const MUSIC = 2;
/** She comes in from this far, in metres. */
const WAY_IN = 2;
const STATIS_ROOM = '10006';
/**
 * The dressing corner has no number, so going there is not reported.
 */
const STATIS_PLACE: Partial<Record<Place, number>> = {
  [E_MERGE_STATE.eating]: 6001,
  [E_MERGE_STATE.learn]: 6002,
  [E_MERGE_STATE.work]: 6003,
};

/**
 * The table and the dressing corner are not listed and fall back to gauge 1.
 */
const TAG_INDEX: Record<string, number> = { learn: 2, work: 3 };
const JUMP_SWITCH = 'jump_icon_eating_work';

const TOP_BAR_Y = 20;
const TOP_LIFT = 200;
/**
 * The lower bar starts 300 down but is sent out only 200 down, while the upper bar uses 200 for
 * both.
 */
const FOOT_DROP = 200;
const FOOT_START = 300;
const SLIDE_IN = 500;
const SLIDE_OUT = 300;
const POP_OUT = 200;

/** Her room: she goes from place to place, and at each there is something to do. */
export class vMergeScene extends SceneBase<MergeSceneContext> {
  /** The open room. */
  static instance: vMergeScene | null = null;

  override sourceName = 'scene/vMergeScene';
  override exportNodeNames = nodeNames(`
    CC_buttonBack CC_buttonLevel CC_progressBarLevel CC_labelLevel CC_buttonEatingPotion
    CC_spriteEatingPotionCountBg CC_labelEatingPotionCount CC_buttonEatingShop CC_buttonDanceChallengeEating
    CC_buttonDanceEditorEating CC_buttonReplacementEating CC_buttonWorkPotion CC_spriteWorkPotionCountBg
    CC_labelWorkPotionCount CC_buttonDanceChallengeWork CC_buttonDanceEditorWork CC_buttonReplacementWork
    CC_spriteJumpOtherGame CC_boxGuidemonster
  `);
  buttonBack!: ScaleButton;
  buttonLevel!: ScaleButton;
  progressBarLevel!: QZProgressBar;
  labelLevel!: Label;
  buttonEatingPotion!: ScaleButton;
  spriteEatingPotionCountBg!: Node2D;
  labelEatingPotionCount!: Label;
  buttonEatingShop!: ScaleButton;
  buttonDanceChallengeEating!: ScaleButton;
  buttonDanceEditorEating!: ScaleButton;
  buttonReplacementEating!: ScaleButton;
  buttonWorkPotion!: ScaleButton;
  spriteWorkPotionCountBg!: Node2D;
  labelWorkPotionCount!: Label;
  buttonDanceChallengeWork!: ScaleButton;
  buttonDanceEditorWork!: ScaleButton;
  buttonReplacementWork!: ScaleButton;
  spriteJumpOtherGame!: Node2D;
  /** What the tutorial points at when it means something in the 3D room. */
  boxGuidemonster!: Node2D;

  topBar!: vTopBar;
  mainNode!: vInteractionMainNode;
  stage!: RoomStage;
  private walker!: Walker;
  private potions!: RoomPotions;
  /**
   * Holds what moves buttons and bars, so that coming and going of the same node pass through one
   * object.
   */
  private readonly entrances = new Entrances();
  /** Says where she is. Each place has a machine of its own for what she does there. */
  readonly machine = new FSMObject();
  /**
   * The spots are made while the room itself is still being constructed: stage, bars and walker do
   * not exist yet. Whatever needs them has to wait for `prepare` or later.
   */
  readonly spots: Record<Place, RoomSpot> = {
    [E_MERGE_STATE.replacement]: new DressingSpot(this),
    [E_MERGE_STATE.eating]: new EatingSpot(this),
    [E_MERGE_STATE.learn]: new LearnSpot(this),
    [E_MERGE_STATE.work]: new WorkSpot(this),
  };

  constructor(context?: MergeSceneContext) {
    super(context);
    vMergeScene.instance = this;
  }

  override getPreLoadModelIds(): string[] {
    return STAGE_MODELS;
  }

  override getPreLoadAnimationIds(): string[] {
    // She walks in as soon as the room shows, so both clips must be there by then.
    return [ANIMATION_ID.idle, ANIMATION_ID.move];
  }

  /**
   * The order matters: the gauge index goes into the context before `addBars` reads it, the walker
   * needs the avatar of the stage, and the spots are prepared when stage and bars exist. The first
   * place is chosen here, but the tick that drives the machine starts only in `customWait`.
   */
  override onOpened(): void {
    const { context } = this;
    mgrSound.play(MUSIC);
    this.placeButtons();
    this.potions = new RoomPotions(this);
    this.bindButtons();
    offerOtherGame(this, this.spriteJumpOtherGame, JUMP_SWITCH);
    context.tagIndex = TAG_INDEX[context.sceneName ?? ''] ?? 1;
    this.stage = new RoomStage(this);
    this.walker = new Walker(this, this.stage.avatar);
    this.addBars();
    showRoleLevel(this);
    for (const spot of Object.values(this.spots)) spot.prepare();
    this.registerPlaces();
    this.listen();
    // Sent for as long as the room is open, whatever place she is at; passing `this` ties the
    // timer to the room.
    Timer.callLoop(GAUGE_TICK, () => this.sendMsg('MSG_INTERACTION_PROGRESS_REFRESH'), this);
    // A visit that is only for dressing is not counted as a stage; `onClosed` makes the same test,
    // so start and end stay in pairs.
    if (!this.isForDressing) mgrSdk.statisOnStageStart(STATIS_ROOM);
    this.potions.refresh();
  }

  /** Nobody sees a dark room without her; her way in begins when the room shows. */
  override customWait(endCallback: () => void): void {
    // Runs when both light and avatar are ready. The machine is updated once before the curtain is
    // released, so the room does not show in the state from before her entrance.
    const begin = () => {
      this.machine.update();
      Timer.callLoop(TICK, () => this.tick(), this);
      // The message waits 0.2 s, so the counter has been entered and the loop has ticked before
      // the special task is asked for.
      if (this.context.bStartSpecialMonsterTask)
        Timer.callLater(0.2, () => this.sendMsg('MSG_START_SPECIAL_MONSTER_TASK'), this);
      endCallback();
    };
    // The two waits are nested: the avatar is asked for only after the light is there, and a model
    // that loads late holds the curtain too.
    waitForLight(this, () => this.stage.avatar.registerLoadEndCallback(begin));
  }

  override onClosed(): void {
    // A room that closes before its 3D scene exists has no ray check to end.
    if (this.scene3DBack) unactive3dObjectRayCheck(this.scene3DBack);
    super.onClosed();
    // The next room may have been made already.
    if (vMergeScene.instance === this) vMergeScene.instance = null;
    if (!this.isForDressing) mgrSdk.statisOnStageEnd(STATIS_ROOM, 1);
  }

  private get isForDressing(): boolean {
    return this.context.sceneName === 'replacement';
  }

  // ---- from place to place

  private registerPlaces(): void {
    // Object keys come back as strings, so the number is restored before it serves as a state.
    for (const [key, spot] of Object.entries(this.spots)) {
      const place = Number(key) as Place;
      // The spot cleans up first, while its machine still knows its state; the reset then lets the
      // next `arrive` register and start from nothing.
      const leave = () => {
        spot.leave();
        spot.machine.reset();
      };
      this.machine.registerState(
        place,
        () => this.goTo(place, spot),
        () => spot.machine.update(),
        leave,
      );
    }
    // A missing name means the table, and so does a name that the enum does not know.
    this.machine.setNextState(E_MERGE_STATE[this.context.sceneName ?? 'eating'] ?? E_MERGE_STATE.eating);
  }

  /** She comes in from the side of the place that she has left. The desk has a wall on its right. */
  private goTo(place: Place, spot: RoomSpot): void {
    const statis = STATIS_PLACE[place];
    if (statis) mgrSdk.statisCommonEvent(statis);
    spot.enter();
    this.stage.aimCamera(place);
    const target = ROLE_POS_PARAM[place];
    // A place with a higher number than the last one is entered from the left, a lower one from
    // the right; the desk is the exception.
    const bFromLeft = place > this.machine.getLastState() || place === E_MERGE_STATE.learn;
    // Only x is shifted, by 2 metres: for a target at x 1.5 she starts at -0.5 from the left, or
    // at 3.5 from the right. The copy leaves the shared table of places unchanged.
    this.stage.avatar.transform.localPosition = { ...target, x: target.x + (bFromLeft ? -WAY_IN : WAY_IN) };
    this.setAvatarTarget(target, () => spot.arrive());
  }

  /** She walks to a point and turns to the camera; of a walk that another one ends, nobody hears. */
  setAvatarTarget(target: Numbers3, callback?: () => void): void {
    this.walker.setAvatarTarget(target, callback);
  }

  lookAt(point: Numbers3, callback?: () => void): void {
    this.walker.lookAt(point, callback);
  }

  private tick(): void {
    // Updated first, because this may change the place, and the icon below must follow the new
    // one.
    this.machine.update();
    const place = this.machine.getCurState();
    const isAtWork = place === E_MERGE_STATE.work;
    // At the counter the icon goes as soon as an order or a monster has moved the work beyond
    // `init`; at the desk and the dressing corner it stays away in any case.
    const isFree = !isAtWork || this.workState <= E_WORK_STATE.init;
    showOtherGame(this, this.spriteJumpOtherGame, (place === E_MERGE_STATE.eating || isAtWork) && isFree);
  }

  private get workState(): E_WORK_STATE {
    return this.spots[E_MERGE_STATE.work].machine.getCurState();
  }

  /** She dances for a monster. An order is a dialog of its own. */
  override isBusy(): boolean {
    // Relies on the order of the enum: `monsterSceneOut` and all states numbered after it count as
    // busy. A new state has to be put on the right side of it.
    return this.workState >= E_WORK_STATE.monsterSceneOut;
  }

  /** A fight waits for its monster and its spells. */
  override runsOn(): boolean {
    return false;
  }

  // ---- messages

  private listen(): void {
    // Gives back a listener that only names the next place; leaving and entering are left to the
    // machine.
    const go = (place: Place) => () => this.machine.setNextState(place);
    this.registerListeners({
      MSG_MERGE_SCENE_WARP_TO_EATING: go(E_MERGE_STATE.eating),
      MSG_MERGE_SCENE_WARP_TO_LEARN: go(E_MERGE_STATE.learn),
      MSG_MERGE_SCENE_WARP_TO_WORK: go(E_MERGE_STATE.work),
      MSG_MERGE_SCENE_GO_REPLACEMETN: go(E_MERGE_STATE.replacement),
      MSG_MERGE_SCENE_BACK_BUTTON_OUT: () => this.buttonBackOut(),
      MSG_MERGE_SCENE_BACK_BUTTON_IN: () => this.buttonBackIn(),
      MSG_AD_EVENT_SUCCESSD: (video) => this.potions.onMsgAdSucceeded(video),
      MSG_ITEM_AMOUNT_CHANGED: () => this.potions.refresh(),
    });
    // The listeners of all four spots are registered for the whole life of the room, so a spot
    // also hears its messages while she is at another place.
    for (const spot of Object.values(this.spots)) this.registerListeners(spot.listeners);
  }

  // ---- buttons

  private placeButtons(): void {
    // The back button is pinned to its place first and then put away 200 above it, from where
    // `buttonBackIn` fetches it.
    const back = this.buttonBack.__node;
    pinBackButton(back);
    this.entrances.hideAway(back, { y: -TOP_LIFT });
    // The round buttons stay invisible until a spot calls for them, so none of them shows during
    // her first walk.
    for (const { __node } of [...this.eatingButtons, ...this.workButtons, this.buttonLevel])
      __node.visible = false;
  }

  private bindButtons(): void {
    mgrGuide.registerGuideNode('vMergeScene.buttonBack', this.buttonBack.__node);
    this.buttonBack.fOnClick = () => this.onTouchButtonBack();
    this.buttonLevel.fOnClick = () => mgrDirector.openDialog('vSettingDialog');
    bindShortcuts(
      'vMergeScene',
      this.buttonDanceChallengeEating,
      this.buttonDanceEditorEating,
      this.buttonReplacementEating,
    );
    bindShortcuts(
      'vMergeScene',
      this.buttonDanceChallengeWork,
      this.buttonDanceEditorWork,
      this.buttonReplacementWork,
    );
  }

  private onTouchButtonBack(): void {
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'vMergeScene.clickButtonBack' });
    // The tutorial has heard of the click before the place reacts to it. What going back means is
    // up to the spot; without a current place nothing happens.
    this.spots[this.machine.getCurState() as Place]?.back();
  }

  // ---- round buttons pop in and out

  private get eatingButtons(): ScaleButton[] {
    return [
      this.buttonEatingPotion,
      this.buttonEatingShop,
      this.buttonDanceChallengeEating,
      this.buttonDanceEditorEating,
      this.buttonReplacementEating,
    ];
  }

  private get workButtons(): ScaleButton[] {
    return [
      this.buttonWorkPotion,
      this.buttonDanceChallengeWork,
      this.buttonDanceEditorWork,
      this.buttonReplacementWork,
    ];
  }

  /**
   * The buttons of the counter go first, so the two sets do not stand there together. The level
   * button is in neither list, since both places share it, and needs its own call.
   */
  eatingButtonsIn(): void {
    for (const button of this.workButtons) this.entrances.popOut(button, POP_OUT);
    this.buttonLevelIn();
    this.buttonEatingPotionIn();
    this.buttonEatingShopIn();
    this.buttonDanceChallengeEatingIn();
    this.buttonDanceEditorEatingIn();
    this.buttonReplacementEatingIn();
  }

  workButtonsIn(): void {
    for (const button of this.eatingButtons) this.entrances.popOut(button, POP_OUT);
    this.buttonLevelIn();
    this.buttonPotionWorkIn();
    this.buttonDanceChallengeWorkIn();
    this.buttonDanceEditorWorkIn();
    this.buttonReplacementWorkIn();
  }

  /** All that belongs to a place goes, the level too. */
  spotButtonsOut(): void {
    for (const button of [this.buttonLevel, ...this.eatingButtons, ...this.workButtons])
      this.entrances.popOut(button, POP_OUT);
  }

  buttonLevelIn(): void {
    this.entrances.popIn(this.buttonLevel, 0);
  }
  buttonEatingPotionIn(): void {
    this.entrances.popIn(this.buttonEatingPotion, 200);
  }
  buttonEatingShopIn(): void {
    this.entrances.popIn(this.buttonEatingShop, 400);
  }
  buttonDanceChallengeEatingIn(): void {
    this.entrances.popIn(this.buttonDanceChallengeEating, 0);
  }
  buttonDanceEditorEatingIn(): void {
    this.entrances.popIn(this.buttonDanceEditorEating, 200);
  }
  buttonReplacementEatingIn(): void {
    this.entrances.popIn(this.buttonReplacementEating, 400);
  }
  buttonPotionWorkIn(): void {
    this.entrances.popIn(this.buttonWorkPotion, 200);
  }
  buttonDanceChallengeWorkIn(): void {
    this.entrances.popIn(this.buttonDanceChallengeWork, 0);
  }
  buttonDanceEditorWorkIn(): void {
    this.entrances.popIn(this.buttonDanceEditorWork, 200);
  }
  buttonReplacementWorkIn(): void {
    this.entrances.popIn(this.buttonReplacementWork, 400);
  }

  // ---- bars and the way back slide in and out

  private addBars(): void {
    const root = this.nodeResource!;
    this.topBar = root.addChild(new vTopBar());
    // The anchor is the middle of the upper edge, so the bar hangs 20 below the top of the stage
    // when it is in.
    Layout.widget(0.5, TOP_BAR_Y, this.topBar, { x: 0.5, y: 0 });
    this.entrances.hideAway(this.topBar, { y: -TOP_LIFT });
    // The chosen gauge is handed over once, at construction; this is why `onOpened` sets it
    // beforehand.
    this.mainNode = root.addChild(new vInteractionMainNode({ tagIndex: this.context.tagIndex }));
    this.mainNode.zOrder = 1000;
    // Anchored by its lower edge to the bottom of the stage, so the bar keeps its footing on
    // stages of different height.
    Layout.widget(0.5, mgrDirector.height, this.mainNode, { x: 0.5, y: 1 });
    this.entrances.hideAway(this.mainNode, { y: FOOT_START });
  }

  buttonBackIn(): void {
    this.entrances.slideIn(this.buttonBack.__node, SLIDE_IN);
  }
  /**
   * Goes back up by the same 200 by which it was first hidden.
   */
  buttonBackOut(): void {
    this.entrances.slideOut(this.buttonBack.__node, { y: -TOP_LIFT }, SLIDE_OUT);
  }
  topBarIn(): void {
    this.entrances.slideIn(this.topBar, SLIDE_IN);
  }
  topBarOut(): void {
    this.entrances.slideOut(this.topBar, { y: -TOP_LIFT }, SLIDE_OUT);
  }
  mainNodeIn(): void {
    this.entrances.slideIn(this.mainNode, SLIDE_IN);
  }
  mainNodeOut(): void {
    this.entrances.slideOut(this.mainNode, { y: FOOT_DROP }, SLIDE_OUT);
  }
}
