import {
  ANIMATION_ID,
  FSMObject,
  mgrCfg,
  mgrSound,
  pickOne,
  random,
  Timer,
  Tools,
} from '../../script/qzframework';
import type { RoleAvatar } from '../avatar/roleAvatar';
import { mgrDance } from '../dance/mgrDance';
import { mgrDanceEditor } from '../dance_actions/mgrDanceEditor';
import type { Need } from '../needs/interactionGauge';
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

/** What she needs in a state. */
const NEEDS: Partial<Record<HUB_ROLE_STATE, Need>> = {
  [HUB_ROLE_STATE.hungry]: 'eating',
  [HUB_ROLE_STATE.learn]: 'learn',
  [HUB_ROLE_STATE.work]: 'work',
  [HUB_ROLE_STATE.dance]: 'dance',
};

const MOOD_SECONDS = 5;
const FREESTYLE_ABOVE = 0.8;
const EMPTY_GAUGE = 0.1;
const HUNGRY_SOUND = 233;

/** The moods of the hub's heroine: what she does by herself, what she needs, and how she takes a poke. */
export class HubMoods extends FSMObject {
  /** Row of the last reaction to a tap, whatever zone it was for. */
  lastIndex = -1;
  /** Leads from the present mood back to the next one. */
  private timer: Timer | null = null;

  /** `showNeed` is told whenever she begins to need something. */
  constructor(
    private readonly avatar: RoleAvatar,
    private readonly showNeed: () => void,
  ) {
    super();
    const stop = () => this.timer?.stop();
    const nothing = () => {};
    this.registerState(HUB_ROLE_STATE.idle, () => this.inIdle(), nothing, stop);
    this.registerState(HUB_ROLE_STATE.freestyle, () => this.inFreeStyle());
    this.registerState(HUB_ROLE_STATE.hungry, () => this.inHungry(), nothing, stop);
    this.registerState(HUB_ROLE_STATE.learn, () => this.inLearn(), nothing, stop);
    this.registerState(HUB_ROLE_STATE.work, () => this.inWork(), nothing, stop);
    this.registerState(HUB_ROLE_STATE.dance, () => this.inDance(), nothing, stop);
    this.registerState(HUB_ROLE_STATE.interacting, nothing);
    this.registerState(HUB_ROLE_STATE.inCustomDance, nothing);
  }

  get need(): Need | undefined {
    return NEEDS[this.getCurState() as HUB_ROLE_STATE];
  }

  private setMoodLater(choose: () => void): void {
    this.timer = Timer.callLater(MOOD_SECONDS, choose, this.avatar);
  }

  // ---- moods

  inIdle(): void {
    this.avatar.playAnimation(pickOne([ANIMATION_ID.idle, ANIMATION_ID.idle01]));
    this.avatar.playFaceAnimation(ANIMATION_ID.face.weixiao);
    this.setMoodLater(() => this.chooseMood());
  }

  /** An empty gauge counts more than the wish to dance. */
  private chooseMood(): void {
    if (random() > FREESTYLE_ABOVE) this.setNextState(HUB_ROLE_STATE.freestyle);
    const gauges = [
      [mgrEating, HUB_ROLE_STATE.hungry],
      [mgrLearn, HUB_ROLE_STATE.learn],
      [mgrWork, HUB_ROLE_STATE.work],
      [mgrDance, HUB_ROLE_STATE.dance],
    ] as const;
    const empty = gauges.find(([gauge]) => gauge.getProgress() <= EMPTY_GAUGE);
    if (empty) this.setNextState(empty[1]);
  }

  inHungry(): void {
    mgrSound.play(HUNGRY_SOUND);
    this.feelNeed();
  }
  inLearn(): void {
    this.feelNeed();
  }
  inWork(): void {
    this.feelNeed();
  }
  inDance(): void {
    this.feelNeed();
  }

  private feelNeed(): void {
    const { avatar } = this;
    avatar.playFaceAnimation(ANIMATION_ID.face.kaixin);
    const choose = () => avatar.playAnimation(ANIMATION_ID.xuanze);
    avatar.playAnimation(ANIMATION_ID.sikao, 0.1, null, choose, false, false);
    this.showNeed();
    this.setMoodLater(() => this.setNextState(HUB_ROLE_STATE.idle));
  }

  inFreeStyle(): void {
    const bagIds = mgrDanceEditor.getPhotoDatas();
    // The dance, when it begins, asks for its own state.
    this.setNextState(HUB_ROLE_STATE.idle);
    if (bagIds.length > 0) Tools.sendMsg('MSG_PLAY_CUSTOM_DANCE', { bagId: pickOne(bagIds) });
  }

  // ---- pokes

  /** Takes a poke at a place: one of the first column of `click_feedback_db`. */
  answerPoke(pos: number): void {
    const rows = mgrCfg.get_from_click_feedback_db(pos);
    if (!rows || rows.length === 0) return;
    this.lastIndex = this.nextReaction(rows.length);
    const row = rows[this.lastIndex];
    Tools.sendMsg('MSG_CLICK_ROLE', { pos });
    this.setNextState(HUB_ROLE_STATE.interacting);
    mgrSound.play(row.soundId);
    this.avatar.playFaceAnimation(row.faceAnimaitonId);
    this.avatar.playAnimation(row.animationId, 0.1, null, () => this.setNextState(HUB_ROLE_STATE.idle));
  }

  /** The first reaction is the first row; after that none comes twice in a row. */
  private nextReaction(rowCount: number): number {
    if (this.lastIndex < 0 || rowCount === 1) return 0;
    return pickOne([...Array(rowCount).keys()].filter((index) => index !== this.lastIndex));
  }
}
