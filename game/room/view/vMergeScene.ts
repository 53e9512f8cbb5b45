import { Const, FSMObject, mgrSound, Timer, unactive3dObjectRayCheck } from '../../../script/qzframework';
import { mgrDirector, mgrGuide, type SceneName } from '../../../script/qzframework/view';
import { waitForLight } from '../../avatar/hubStage';
import { isPotionVideo } from '../../needs/view/potionButton';
import { bindShortcuts } from '../../needs/view/shortcuts';
import type { AdEventSuccessData } from '../../platform/mgrAd';
import { mgrSdk } from '../../platform/mgrSdk';
import { offerOtherGame } from '../../platform/view/vJumpOtherGameNode';
import { showRoleLevel } from '../../widgets/roleLevelBadge';
import { mgrEating } from '../mgrEating';
import { mgrWork } from '../mgrWork';
import { E_MERGE_STATE } from '../roomStates';
import { DressingSpot } from './dressingSpot';
import { EatingSpot } from './eatingSpot';
import { LearnSpot } from './learnSpot';
import { RoomButtons } from './roomButtons';
import { type Place, ROLE_POS_PARAM } from './roomPlaces';
import type { RoomSpot } from './roomSpot';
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

const TICK = 0.016;
const GAUGE_TICK = 0.1;
const MUSIC = 2;
/** She comes in from this far, in metres. */
const WAY_IN = 2;
const STATIS_ROOM = '10006';
const STATIS_PLACE: Partial<Record<Place, number>> = {
  [E_MERGE_STATE.eating]: 6001,
  [E_MERGE_STATE.learn]: 6002,
  [E_MERGE_STATE.work]: 6003,
};

const TAG_INDEX: Record<string, number> = { learn: 2, work: 3 };
const JUMP_SWITCH = 'jump_icon_eating_work';

/** Her room: she goes from place to place, and at each there is something to do. */
export class vMergeScene extends RoomButtons {
  /** The open room. */
  static instance: vMergeScene | null = null;

  override sourceName = 'scene/vMergeScene';
  /** Says where she is. Each place has a machine of its own for what she does there. */
  readonly machine = new FSMObject();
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

  override onOpened(): void {
    const { context } = this;
    mgrSound.play(MUSIC);
    this.placeButtons();
    this.bindButtons();
    offerOtherGame(this, this.spriteJumpOtherGame, JUMP_SWITCH);
    context.tagIndex = TAG_INDEX[context.sceneName ?? ''] ?? 1;
    this.buildRoom();
    this.addBars();
    showRoleLevel(this);
    for (const spot of Object.values(this.spots)) spot.prepare();
    this.registerPlaces();
    this.listen();
    Timer.callLoop(GAUGE_TICK, () => this.sendMsg('MSG_INTERACTION_PROGRESS_REFRESH'), this);
    if (!this.isForDressing) mgrSdk.statisOnStageStart(STATIS_ROOM);
    this.showPotions();
  }

  /** Nobody sees a dark room without her; her way in begins when the room shows. */
  override customWait(endCallback: () => void): void {
    const begin = () => {
      this.machine.update();
      Timer.callLoop(TICK, () => this.tick(), this);
      if (this.context.bStartSpecialMonsterTask)
        Timer.callLater(0.2, () => this.sendMsg('MSG_START_SPECIAL_MONSTER_TASK'), this);
      endCallback();
    };
    waitForLight(this, () => this.avatar.registerLoadEndCallback(begin));
  }

  override onClosed(): void {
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
    for (const [key, spot] of Object.entries(this.spots)) {
      const place = Number(key) as Place;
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
    this.machine.setNextState(E_MERGE_STATE[this.context.sceneName ?? 'eating'] ?? E_MERGE_STATE.eating);
  }

  /** She comes in from the side of the place that she has left. The desk has a wall on its right. */
  private goTo(place: Place, spot: RoomSpot): void {
    const statis = STATIS_PLACE[place];
    if (statis) mgrSdk.statisCommonEvent(statis);
    spot.enter();
    this.aimCamera(place);
    const target = ROLE_POS_PARAM[place];
    const bFromLeft = place > this.machine.getLastState() || place === E_MERGE_STATE.learn;
    this.avatar.transform.localPosition = { ...target, x: target.x + (bFromLeft ? -WAY_IN : WAY_IN) };
    this.setAvatarTarget(target, () => spot.arrive());
  }

  private tick(): void {
    this.machine.update();
    const place = this.machine.getCurState();
    this.spriteJumpOtherGame.visible = place === E_MERGE_STATE.eating || place === E_MERGE_STATE.work;
  }

  // ---- messages

  private listen(): void {
    const go = (place: Place) => () => this.machine.setNextState(place);
    this.registerListeners({
      MSG_MERGE_SCENE_WARP_TO_EATING: go(E_MERGE_STATE.eating),
      MSG_MERGE_SCENE_WARP_TO_LEARN: go(E_MERGE_STATE.learn),
      MSG_MERGE_SCENE_WARP_TO_WORK: go(E_MERGE_STATE.work),
      MSG_MERGE_SCENE_GO_REPLACEMETN: go(E_MERGE_STATE.replacement),
      MSG_MERGE_SCENE_BACK_BUTTON_OUT: () => this.buttonBackOut(),
      MSG_MERGE_SCENE_BACK_BUTTON_IN: () => this.buttonBackIn(),
      MSG_AD_EVENT_SUCCESSD: (success) => this.onMsgAdSucceeded(success),
      MSG_ITEM_AMOUNT_CHANGED: () => this.showPotions(),
    });
    for (const spot of Object.values(this.spots)) this.registerListeners(spot.listeners);
  }

  /** Videos for other potions belong to those who asked for them. */
  private onMsgAdSucceeded(video: AdEventSuccessData): void {
    if (isPotionVideo(video, Const.ITEM_ID_INTERACTION_ENERGY)) mgrEating.addProgress(true);
    if (isPotionVideo(video, Const.ITEM_ID_INTERACTION_WORK)) mgrWork.reduceProgress(true);
  }

  // ---- buttons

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
    this.spots[this.machine.getCurState() as Place]?.back();
  }
}
