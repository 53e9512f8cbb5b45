import { Image } from '../../engine/2d';
import {
  ANIMATION_ID,
  loadImg,
  MODEL_ID,
  mgrSound,
  type Row,
  registerTouchHander,
  unRegisterTouchHander,
} from '../../script/qzframework';
import { type Point, stagePointOf, type ViewBase } from '../../script/qzframework/view';
import type { RoleAvatar } from '../avatar/roleAvatar';
import { DANCE_OPERATION_TYPE } from './danceEnums';

/** Hears each exercise that was danced: the share of the practice that is done, and the stars that it brings. */
export type PracticeReport = (progress: number, stars: number) => void;

interface Prompt {
  picture: string;
  effect: string;
  /** The picture points right or up; -1 turns it round. */
  mirror: { x: 1 | -1; y: 1 | -1 };
  /** The way that a finger has to go. */
  axis: 'x' | 'y';
}

const { face } = ANIMATION_ID;
const PICTURES = 'res/ui/dance/main/';
const { eff_ui_kaoji_jt01: UP, eff_ui_kaoji_jt02: SIDEWAYS, eff_ui_kaoji_jt03: TURN } = MODEL_ID.effect;

const sideways = (x: 1 | -1): Prompt => ({
  picture: 'right_slid.png',
  effect: SIDEWAYS,
  mirror: { x, y: 1 },
  axis: 'x',
});
const upright = (y: 1 | -1): Prompt => ({
  picture: 'up_slid.png',
  effect: UP,
  mirror: { x: 1, y },
  axis: 'y',
});
const turn = (x: 1 | -1): Prompt => ({
  picture: 'right_turn.png',
  effect: TURN,
  mirror: { x, y: 1 },
  axis: 'x',
});

export const OPERATION_TYPE_2_PICTURE: Record<DANCE_OPERATION_TYPE, Prompt> = {
  [DANCE_OPERATION_TYPE.left_slid]: sideways(-1),
  [DANCE_OPERATION_TYPE.right_slid]: sideways(1),
  [DANCE_OPERATION_TYPE.up_slid]: upright(1),
  [DANCE_OPERATION_TYPE.down_slid]: upright(-1),
  [DANCE_OPERATION_TYPE.left_turn]: turn(-1),
  [DANCE_OPERATION_TYPE.right_turn]: turn(1),
};

const STEP_SOUND = 111;
/** A finger has to go further than this, in stage units. */
const SWIPE = 50;
/** The effect shows the way; it shows only over what can be seen. */
const UNSEEN = 0.01;
const EFFECT_SIZE = 1.25;

/** A turn is the swipe of its side. */
function isRight({ axis, mirror }: Prompt, start: Point, end: Point): boolean {
  // The picture that points up stands for a way to smaller y.
  const way = axis === 'x' ? mirror.x : -mirror.y;
  return (end[axis] - start[axis]) * way > SWIPE;
}

/** A practice: an arrow asks for a swipe, and she dances the step; then the next, until all are done. */
export class DancePracticePlayer {
  curIndex = 0;
  myCurPic: Image | null = null;
  private bEnded = false;

  constructor(
    private readonly avatar: RoleAvatar,
    private readonly parent: ViewBase,
    private readonly actions: readonly Row<'dance_practice_db'>[],
    private readonly report: PracticeReport,
  ) {
    this.ask();
  }

  /** Ends it early, or after its last report. */
  destroy(): void {
    this.bEnded = true;
    this.myCurPic?.destroy();
    unRegisterTouchHander(this.parent);
    this.avatar.timeScale = 1;
  }

  private ask(): void {
    const action = this.actions[this.curIndex++];
    const prompt = OPERATION_TYPE_2_PICTURE[action.operationType as DANCE_OPERATION_TYPE];
    if (!prompt) return;
    const { parent } = this;
    const [right, down] = action.offset;
    const picture = parent.addChild(new Image());
    this.myCurPic = picture;
    Object.assign(picture, { anchorX: 0.5, anchorY: 0.5, alpha: UNSEEN, touchEnabled: false });
    picture.pos(parent.width / 2 + right, parent.height / 2 + down).scale(prompt.mirror.x, prompt.mirror.y);
    loadImg(picture, PICTURES + prompt.picture, true);
    parent.add3DEffectAtFront(prompt.effect, picture, 0, EFFECT_SIZE);

    let start: Point | null = null;
    unRegisterTouchHander(parent);
    registerTouchHander(parent, ({ isBegin, isEnd, pos }) => {
      if (isBegin) start = pos;
      if (!isEnd || !start) return;
      if (isRight(prompt, start, pos)) this.dance(action);
      else this.stumble();
    });
  }

  private dance({ timeScale, animationId, fadeFactor, rewardStarCount }: Row<'dance_practice_db'>): void {
    const { avatar, parent } = this;
    unRegisterTouchHander(parent);
    if (this.myCurPic) parent.add3DEffectAtFront(MODEL_ID.effect.eff_ui_hit, stagePointOf(this.myCurPic), 1);
    this.myCurPic?.destroy();
    this.myCurPic = null;
    this.showFace(face.kaixin);
    const finish = () => {
      // Her clip may have come only after the practice had ended.
      if (this.bEnded) return;
      mgrSound.play(STEP_SOUND);
      avatar.playAnimation(ANIMATION_ID.pratice_idle);
      const progress = this.curIndex / this.actions.length;
      if (progress < 1) {
        this.report(progress, rewardStarCount);
        this.ask();
      } else this.bow(() => this.report(1, rewardStarCount));
    };
    avatar.timeScale = timeScale;
    avatar.perform(animationId, { mixFactor: fadeFactor, ended: finish, bIdle: false });
  }

  private bow(done: () => void): void {
    this.avatar.timeScale = 1;
    this.showFace(face.chenggong);
    this.avatar.perform(ANIMATION_ID.pratice_end, { ended: () => !this.bEnded && done(), bIdle: false });
  }

  private stumble(): void {
    this.showFace(face.haixiu);
    const goOn = () => this.avatar.playAnimation(ANIMATION_ID.pratice_idle);
    this.avatar.playAnimation(ANIMATION_ID.pratice_error, 0.1, null, goOn, false, false);
  }

  private showFace(animationId: string): void {
    this.avatar.playFaceAnimation(animationId, 0.1, null, () => this.avatar.playFaceAnimation(face.weixiao));
  }
}
