import type { Image, Node2D } from '../../engine/2d';
import { Ease } from '../../engine/core';
import {
  ANIMATION_ID,
  CameraFollow,
  CustomTween,
  E_CAMERA_MODE,
  FSMObject,
  type HitResult,
  loadImg,
  mgrCfg,
  mgrSound,
  pickOne,
  random,
  type ScaleButton,
  Timer,
} from '../../script/qzframework';
import { DialogBase, SceneBase } from '../../script/qzframework/view';
import { FAR_LOOK, glideCamera, NEAR_LOOK } from '../avatar/hubStage';
import type { RoleAvatar } from '../avatar/roleAvatar';
import { DancePlayer } from '../dance/dancePlayer';
import { mgrDance } from '../dance/mgrDance';
import { mgrDanceEditor } from '../dance_actions/mgrDanceEditor';
import { goToNeed } from '../needs/goToNeed';
import type { Need } from '../needs/interactionGauge';
import { mgrSdk } from '../platform/mgrSdk';
import { mgrLearn } from '../quiz/mgrLearn';
import { mgrEating } from '../room/mgrEating';
import { mgrWork } from '../room/mgrWork';

export enum HUB_ROLE_STATE {
  idle = 1,
  freestyle = 2,
  hungry = 3,
  learn = 4,
  work = 5,
  dance = 6,
  interacting = 7,
  inCustomDance = 8,
}

const TIP_CION = {
  eating: ['res/icon/task_eating.png'],
  learn: ['res/icon/task_learn.png'],
  work: ['res/icon/task_work.png'],
  dance: ['res/icon/task_dance.png'],
};

/** What she needs in a state. */
const NEEDS: Partial<Record<HUB_ROLE_STATE, Need>> = {
  [HUB_ROLE_STATE.hungry]: 'eating',
  [HUB_ROLE_STATE.learn]: 'learn',
  [HUB_ROLE_STATE.work]: 'work',
  [HUB_ROLE_STATE.dance]: 'dance',
};

const TOUCH_ZONES: Record<string, number> = { Click_head: 1, Click_body: 2, Click_foot: 3 };
const MOOD_SECONDS = 5;
const FREESTYLE_ABOVE = 0.8;
const EMPTY_GAUGE = 0.1;
const HUNGRY_SOUND = 233;
const STATIS_TIP_ICON = 20000;

/** The hub's heroine: what she does by herself, what she needs, and how she takes a poke. */
export abstract class HubMoods extends SceneBase<{ bFromLoading?: boolean }> {
  imagePaopao1!: Image;
  imagePaopao2!: Image;
  imagePaopao3!: Image;
  buttonTipIcon!: ScaleButton;

  avatar!: RoleAvatar;
  readonly roleStManager = new FSMObject();
  /** Row of the last reaction to a tap, whatever zone it was for. */
  lastIndex = -1;
  /** Leads from the present mood back to the next one. */
  private moodTimer: Timer | null = null;
  private dancer: DancePlayer | null = null;

  /** Call it when she can be seen. */
  protected startMoods(): void {
    const { roleStManager: moods } = this;
    const stop = () => this.moodTimer?.stop();
    const nothing = () => {};
    moods.registerState(HUB_ROLE_STATE.idle, () => this.inIdle(), nothing, stop);
    moods.registerState(HUB_ROLE_STATE.freestyle, () => this.inFreeStyle());
    moods.registerState(HUB_ROLE_STATE.hungry, () => this.inHungry(), nothing, stop);
    moods.registerState(HUB_ROLE_STATE.learn, () => this.inLearn(), nothing, stop);
    moods.registerState(HUB_ROLE_STATE.work, () => this.inWork(), nothing, stop);
    moods.registerState(HUB_ROLE_STATE.dance, () => this.inDance(), nothing, stop);
    moods.registerState(HUB_ROLE_STATE.interacting, nothing);
    moods.registerState(HUB_ROLE_STATE.inCustomDance, nothing);
    moods.setNextState(HUB_ROLE_STATE.idle);
  }

  private setMoodLater(choose: () => void): void {
    this.moodTimer = Timer.callLater(MOOD_SECONDS, choose, this);
  }

  // ---- moods

  inIdle(): void {
    this.avatar.playAnimation(pickOne([ANIMATION_ID.idle, ANIMATION_ID.idle01]));
    this.avatar.playFaceAnimation(ANIMATION_ID.face.weixiao);
    this.setMoodLater(() => this.chooseMood());
  }

  /** An empty gauge counts more than the wish to dance. */
  private chooseMood(): void {
    if (random() > FREESTYLE_ABOVE) this.roleStManager.setNextState(HUB_ROLE_STATE.freestyle);
    const gauges = [
      [mgrEating, HUB_ROLE_STATE.hungry],
      [mgrLearn, HUB_ROLE_STATE.learn],
      [mgrWork, HUB_ROLE_STATE.work],
      [mgrDance, HUB_ROLE_STATE.dance],
    ] as const;
    const empty = gauges.find(([gauge]) => gauge.getProgress() <= EMPTY_GAUGE);
    if (empty) this.roleStManager.setNextState(empty[1]);
  }

  inHungry(): void {
    mgrSound.play(HUNGRY_SOUND);
    this.showNeed();
  }
  inLearn(): void {
    this.showNeed();
  }
  inWork(): void {
    this.showNeed();
  }
  inDance(): void {
    this.showNeed();
  }

  private showNeed(): void {
    const { avatar } = this;
    avatar.playFaceAnimation(ANIMATION_ID.face.kaixin);
    const choose = () => avatar.playAnimation(ANIMATION_ID.xuanze);
    avatar.playAnimation(ANIMATION_ID.sikao, 0.1, null, choose, false, false);
    this.playPaopaoTip();
    this.setMoodLater(() => this.roleStManager.setNextState(HUB_ROLE_STATE.idle));
  }

  inFreeStyle(): void {
    const bagIds = mgrDanceEditor.getPhotoDatas();
    // The dance, when it begins, asks for its own state.
    this.roleStManager.setNextState(HUB_ROLE_STATE.idle);
    if (bagIds.length > 0) this.sendMsg('MSG_PLAY_CUSTOM_DANCE', { bagId: pickOne(bagIds) });
  }

  // ---- the bubble with what she needs

  private get bubbles(): Node2D[] {
    return [this.imagePaopao1, this.imagePaopao2, this.imagePaopao3];
  }

  playPaopaoTip(): void {
    const need = NEEDS[this.roleStManager.getCurState() as HUB_ROLE_STATE];
    if (!need) return;
    loadImg(this.buttonTipIcon.__node as Image, pickOne(TIP_CION[need]));
    for (const [index, bubble] of this.bubbles.entries()) {
      bubble.scale(0);
      const rest = 500 * (this.bubbles.length - 1 - index);
      new CustomTween(bubble)
        .delayTime(500 * index)
        .to({ scaleX: 1, scaleY: 1 }, 500, Ease.backOut)
        // The first to come is the last to go.
        .delayTime(rest + 3000 + rest / 2)
        .to({ scaleX: 0, scaleY: 0 }, 250)
        .start();
    }
  }

  onTouchButtonTipIcon(): void {
    mgrSdk.statisCommonEvent(STATIS_TIP_ICON);
    const need = NEEDS[this.roleStManager.getCurState() as HUB_ROLE_STATE];
    if (need) goToNeed(need);
  }

  // ---- taps on her

  onRaycastResult(hit: HitResult): void {
    if (DialogBase.ShowingDialog.length > 0 || !hit.succeeded) return;
    const pos = TOUCH_ZONES[hit.collider?.owner.name ?? ''];
    const rows = pos && mgrCfg.get_from_click_feedback_db(pos);
    if (!rows || rows.length === 0) return;
    this.lastIndex = this.nextReaction(rows.length);
    const row = rows[this.lastIndex];
    this.sendMsg('MSG_CLICK_ROLE', { pos });
    this.roleStManager.setNextState(HUB_ROLE_STATE.interacting);
    mgrSound.play(row.soundId);
    this.avatar.playFaceAnimation(row.faceAnimaitonId);
    this.avatar.playAnimation(row.animationId, 0.1, null, () =>
      this.roleStManager.setNextState(HUB_ROLE_STATE.idle),
    );
  }

  /** The first reaction is the first row; after that none comes twice in a row. */
  private nextReaction(rowCount: number): number {
    if (this.lastIndex < 0 || rowCount === 1) return 0;
    return pickOne([...Array(rowCount).keys()].filter((index) => index !== this.lastIndex));
  }

  // ---- dances

  /** Plays one dance action and tells its end. */
  playByActionId(actionId: number, callback: () => void): void {
    const action = mgrCfg.get_from_dance_action_db(actionId);
    if (!action) callback();
    else this.avatar.playAnimation(action.animationId, action.fadeFactor, null, callback);
  }

  onMsgPlayCustomDance({ bagId }: { bagId: number }): void {
    const dance = mgrDanceEditor.getPhotoData(bagId);
    if (!dance) return;
    this.roleStManager.setNextState(HUB_ROLE_STATE.inCustomDance);
    mgrSound.play(dance.musicId);
    const follow = this.cameraBack.getScript(CameraFollow)!;
    this.dancer?.destroy();
    // The effects of a dance that is cut short would stay on her.
    this.avatar.removeAllLinkModel();
    this.dancer = new DancePlayer(this.avatar, follow, dance.danceTemplate);
    follow.lookMode = E_CAMERA_MODE.targetDistance;
    this.dancer.play(() => {
      this.dancer?.destroy();
      this.dancer = null;
      this.roleStManager.setNextState(HUB_ROLE_STATE.idle);
      glideCamera(this, FAR_LOOK, NEAR_LOOK, 0.02);
    });
  }

  override onClosed(): void {
    this.dancer?.destroy();
    super.onClosed();
  }
}
