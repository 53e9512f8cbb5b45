/*
 * Runs a dialog over a 3D stage in which dances are chosen, put together from clips, tuned and
 * played. A click on a dance or step goes into the inherited edit, and the lists and sliding
 * panels are then brought in line with it. Opening follows a fixed order: lists and slides have to
 * exist before anything fills or moves them, and building the scene supplies the camera that the
 * step panel and the players use. Each play makes a new DancePlayer for the one avatar and camera,
 * and the dialog keeps these players until it closes.
 */
import type { Input, Node2D } from '../../engine/2d';
import { addHubStage, reflectOnFloor } from '../../game/avatar/hubStage';
import { RoleAvatar } from '../../game/avatar/roleAvatar';
import { DancePlayer } from '../../game/dance/dancePlayer';
import { mgrDance } from '../../game/dance/mgrDance';
import {
  CameraFollow,
  Layout,
  MODEL_ID,
  mgrSound,
  rowsOf,
  type ScaleButton,
  Timer,
} from '../../script/qzframework';
import { mgrDebug, mgrTip, type ReuseList } from '../../script/qzframework/view';
import { onKeys, SAVE_KEY } from '../common/controls';
import { listIn } from '../common/listIn';
import { pickId } from '../common/pickId';
import { type ClipUse, clipsFor } from '../common/rows';
import { type AnimationEntry, type DanceEntry, vDanceAnimationItem, vDanceItem } from './danceCells';
import { faultOfName } from './danceEdit';
import { Slide } from './slide';
import { STEP_PANEL_NODES, StepPanel } from './stepPanel';

/** The type of the sounds that are music, and the one that plays until another is picked. */
const MUSIC = 1;
/**
 * An id of a sound, whereas MUSIC is compared with a type; the two can change independently.
 */
const FIRST_MUSIC = 1;
/** Where panels wait out of sight, from their place. */
const ABOVE = { x: 0, y: -500 };
const BESIDE = { x: 1000, y: 0 };

/**
 * The dance template editor: dances on the right, the steps of one on the left, above them the clips for new steps
 * or what belongs to one step. Ctrl+1 saves all dances, Ctrl+2 makes a new one, Delete deletes the chosen step or
 * else the dance. With Ctrl held a click on a step only selects it, and one on a clip puts it before that step.
 */
export class vEditorDanceActionEditor extends StepPanel {
  override sourceName = 'editor/vEditorDanceActionEditor';
  override exportNodeNames = [
    ...['CC_spriteBg', 'CC_buttonPlay', 'CC_buttonMusic'],
    ...['CC_spriteRight', 'CC_boxDanceList', 'CC_spriteLeft', 'CC_boxCurAnimationList'],
    ...['CC_spriteAnimationPanel', 'CC_boxAllAnimationList'],
    ...['CC_buttonDanceTag', 'CC_buttonPoseTag', 'CC_buttonIdleTag'],
    ...['CC_spriteIntitlePanel', 'CC_inputName', 'CC_buttonIntitleConfirm'],
    ...['CC_spriteAnimationParamPanel', 'CC_buttonDeleteFaceAnimation', 'CC_buttonPlaySingle'],
    ...STEP_PANEL_NODES,
  ];
  spriteRight!: Node2D;
  boxDanceList!: Node2D;
  spriteLeft!: Node2D;
  boxCurAnimationList!: Node2D;
  spriteAnimationPanel!: Node2D;
  buttonDanceTag!: ScaleButton;
  buttonPoseTag!: ScaleButton;
  buttonIdleTag!: ScaleButton;
  boxAllAnimationList!: Node2D;
  spriteAnimationParamPanel!: Node2D;
  buttonDeleteFaceAnimation!: ScaleButton;
  buttonPlaySingle!: ScaleButton;
  spriteIntitlePanel!: Node2D;
  inputName!: Input;
  buttonIntitleConfirm!: ScaleButton;
  buttonPlay!: ScaleButton;
  buttonMusic!: ScaleButton;

  /**
   * Read when a dance starts, so music picked during a dance is first heard at the next play.
   */
  musicId = FIRST_MUSIC;
  /**
   * True from Ctrl+2 until a name is accepted. A refused name leaves it true, because the panel is
   * still out for another try.
   */
  bCreatingDance = false;
  roleAvatar!: RoleAvatar;
  private danceList!: ReuseList<DanceEntry>;
  private stepList!: ReuseList<AnimationEntry>;
  private palette!: ReuseList<AnimationEntry>;
  private animationSlide!: Slide;
  private paramSlide!: Slide;
  private nameSlide!: Slide;
  /**
   * Grows by one with each play; onClosed destroys them all together.
   */
  private readonly players: DancePlayer[] = [];

  override getPreLoadModelIds(): string[] {
    return [MODEL_ID.map01_01];
  }

  override onOpened(): void {
    this.registerAllButtonTouchEvent();
    this.widget();
    this.buildUi();
    this.buildScene();
    this.fillDanceList();
  }

  override onClosed(): void {
    // The players go first, before the base class closes the dialog whose avatar and camera they
    // were given.
    for (const player of this.players) player.destroy();
    super.onClosed();
  }

  // ---- opening

  private registerAllButtonTouchEvent(): void {
    // Nothing fills the palette on opening: it holds no clips until one of these three tags is
    // clicked.
    this.buttonDanceTag.fOnClick = () => this.fillPalette('bDance');
    this.buttonPoseTag.fOnClick = () => this.fillPalette('bPose');
    this.buttonIdleTag.fOnClick = () => this.fillPalette('bIdle');
    this.buttonDeleteFaceAnimation.fOnClick = () => this.onTouchButtonDeleteFaceAnimation();
    this.buttonIntitleConfirm.fOnClick = () => this.onTouchButtonIntitleConfirm();
    this.buttonPlay.fOnClick = () => this.onTouchButtonPlay();
    this.buttonPlaySingle.fOnClick = () => this.onTouchButtonPlaySingle();
    this.buttonMusic.fOnClick = () => this.onTouchButtonMusic();
    onKeys(this, {
      [SAVE_KEY]: () => mgrDance.recorderAllTemplate(),
      ctrl_number_2: () => this.createNewDance(),
      delete: () => this.tryDeleteSomething(),
    });
  }

  private widget(): void {
    Layout.widget(1, -1, this.spriteRight, { x: 1, y: 0 });
    Layout.widget(0, -1, this.spriteLeft);
    Layout.widget(0.5, 0, this.spriteAnimationPanel, { x: 0.5, y: 0 });
    Layout.widget(0.5, 0, this.spriteAnimationParamPanel, { x: 0.5, y: 0 });
    Layout.widget(0.5, 0.5, this.spriteIntitlePanel, { x: 0.5, y: 0.5 });
    for (const { __node } of [this.buttonPlay, this.buttonMusic]) Layout.widget(-1, 0.85, __node);
    // The slides are made after the layout, since ABOVE and BESIDE count from the place that a
    // panel has been given.
    this.animationSlide = new Slide(this.spriteAnimationPanel, ABOVE);
    this.paramSlide = new Slide(this.spriteAnimationParamPanel, ABOVE);
    this.nameSlide = new Slide(this.spriteIntitlePanel, BESIDE);
  }

  private buildUi(): void {
    this.danceList = listIn(this.boxDanceList, vDanceItem, 10);
    this.stepList = listIn(this.boxCurAnimationList, vDanceAnimationItem, 20);
    // The palette uses the same cell as the step list; the callback in its entries is what makes a
    // click add a clip instead of choosing a step.
    this.palette = listIn(this.boxAllAnimationList, vDanceAnimationItem, 10, 3);
    this.buildStepPanel();
  }

  private buildScene(): void {
    this.initScene3DBack();
    this.roleAvatar = this.scene3DBack!.addChild(new RoleAvatar());
    const shadow = { fakeShadowInnerRadius: 0.1, fakeShadowOuterRadius: 0.25, fakeShadowFactor: 0.5 };
    reflectOnFloor(this, addHubStage(this), this.roleAvatar, shadow);
    this._cameraFollow = this.cameraBack.getScript(CameraFollow)!;
    // She is seen from high above at first; then the camera comes down.
    Object.assign(this._cameraFollow, { distance: 9.4, endRotation: { x: -84, y: 87, z: 0 }, lerpValue: 1 });
    // In a lerp, 1 goes the whole way at once, while 0.02 covers a fiftieth of what is left. That
    // is why the first look is there immediately and this one is reached gradually.
    const front = {
      distance: 4.25,
      endRotation: { x: -15, y: 0, z: 0 },
      offset: { x: 0, y: 0.5, z: 0 },
      lerpValue: 0.02,
    };
    // Both looks write distance, endRotation and lerpValue of the same object. Without the delay
    // the second would overwrite the first before it was ever seen.
    Timer.callLater(0.1, () => Object.assign(this._cameraFollow, front), this);
  }

  // ---- dances

  fillDanceList(): void {
    const fOnClick = (id: number) => this.onClickDance(id);
    this.danceList.setDatas(mgrDance.getDanceTemplates().map(({ id, name }) => ({ id, name, fOnClick })));
  }

  /**
   * Serves as a refresh as well: after a step is added or deleted the same dance is chosen again,
   * which redraws its steps and brings the clips back in place of the step's panel.
   */
  onClickDance(id: number): void {
    this.edit.selectDance(id);
    this.fillStepList();
    this.animationSlide.comeIn();
    this.paramSlide.goOut();
  }

  private fillStepList(): void {
    const fOnClick = (animationId: string, index: number) => this.onClickDanceAnimation(animationId, index);
    const { steps } = this.edit;
    // The index tells steps apart, as the animationId would be ambiguous in a dance that uses one
    // clip twice.
    this.stepList.setDatas(steps.map(({ animationId }, index) => ({ animationId, index, fOnClick })));
  }

  /** Brings out the panel that names a new dance. */
  createNewDance(): void {
    // Pressing Ctrl+2 again while the name panel is out changes nothing.
    if (this.bCreatingDance) return;
    this.bCreatingDance = true;
    this.nameSlide.comeIn();
  }

  /**
   * One tip reports either the objection to the name or the success. After an objection the panel
   * stays out with the text in it; otherwise the dance is created before the list is filled, so
   * that the list includes it.
   */
  onTouchButtonIntitleConfirm(): void {
    const name = this.inputName.text;
    const fault = faultOfName(name);
    mgrTip.showMsgTip(fault || '取名成功!!!');
    if (fault) return;
    mgrDance.createNewDance(name);
    this.fillDanceList();
    this.nameSlide.goOut();
    this.bCreatingDance = false;
  }

  /**
   * After a step is deleted its dance is still chosen, so choosing it again redraws everything.
   * After a dance is deleted there is none to choose, so both lists are refilled here and the
   * step's panel goes out. Any other result leaves the screen as it is.
   */
  tryDeleteSomething(): void {
    const deleted = this.edit.deleteSomething();
    if (deleted === 'step') this.onClickDance(this.edit.curDanceId!);
    if (deleted !== 'dance') return;
    this.fillDanceList();
    this.fillStepList();
    this.paramSlide.goOut();
  }

  // ---- steps

  private fillPalette(use: ClipUse): void {
    const fOnClick = (animationId: string) => this.onClickPreAnimation(animationId);
    this.palette.setDatas(clipsFor(use).map(({ id }, index) => ({ animationId: id, index, fOnClick })));
  }

  /**
   * Without a chosen dance the click only shows a tip. The steps are redrawn only if addStep
   * returns a true value.
   */
  onClickPreAnimation(animationId: string): void {
    const { edit } = this;
    if (!edit.dance) mgrTip.showMsgTip('请选择一个舞蹈!!!');
    else if (edit.addStep(animationId, mgrDebug.bPressedCtrl)) this.onClickDance(edit.curDanceId!);
  }

  /**
   * The index is stored before Ctrl is tested, so a Ctrl click still chooses the step. It then
   * returns early, which leaves the panels where they are and the clips within reach for an
   * insertion.
   */
  onClickDanceAnimation(_animationId: string, index: number): void {
    this.edit.curEditAnimationIdIndex = index;
    if (mgrDebug.bPressedCtrl) return;
    this.animationSlide.goOut();
    this.paramSlide.comeIn();
    if (this.edit.step) this.refreshAnimationParamPanel(this.edit.step);
  }

  onTouchButtonDeleteFaceAnimation(): void {
    const { step } = this.edit;
    if (!step) return;
    step.faceAnimationId = '';
    // The label shows the id that was there when it was bound; filling the panel again makes it
    // show the prompt.
    this.refreshAnimationParamPanel(step);
  }

  // ---- playing

  private newPlayer(): DancePlayer | null {
    const { dance } = this.edit;
    // Without a dance no panel moves and no player is made; both callers accept null.
    if (!dance) return null;
    const player = new DancePlayer(this.roleAvatar, this._cameraFollow, dance);
    this.players.push(player);
    // The panels stay out when the playing ends, as the callbacks given to the player are empty. A
    // click on a dance or a step brings one back.
    this.animationSlide.goOut();
    this.paramSlide.goOut();
    return player;
  }

  onTouchButtonPlaySingle(): void {
    const { curEditAnimationIdIndex } = this.edit;
    // Index 0 is the first step, hence the test against null. It comes before newPlayer, so
    // without a chosen step the panels do not slide away.
    if (curEditAnimationIdIndex !== null) this.newPlayer()?.playByIndex(curEditAnimationIdIndex, () => {});
  }

  onTouchButtonPlay(): void {
    const player = this.newPlayer();
    if (!player) return;
    player.play(() => {});
    // Only a whole dance starts the chosen music here; playing a single step does not.
    mgrSound.play(this.musicId);
  }

  onTouchButtonMusic(): void {
    const music = rowsOf('sound_db').filter(({ type }) => type === MUSIC);
    pickId(music, (id) => {
      this.musicId = id;
    });
  }
}
