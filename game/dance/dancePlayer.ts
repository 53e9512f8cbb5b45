import type { Node3D } from '../../engine/3d';
import { type CameraFollow, delta, mgrLoader, type Numbers3, Timer } from '../../script/qzframework';
import { mgrTip } from '../../script/qzframework/view';
import type { RoleAvatar } from '../avatar/roleAvatar';
import type { DanceAni, DanceTemplate, Written3 } from './danceTemplate';

/** Something that is due when its seconds have run down. */
interface Prepared {
  left: number;
}

interface PreparedFace extends Prepared {
  animationId: string;
}

interface PreparedEffect extends Prepared {
  effectId: string;
  linkPoint: string;
  /** Seconds that it stays. */
  life: number;
  model: Node3D | null;
}

interface PreparedCamera extends Prepared {
  lerpFactor: number;
  endRotation: Numbers3;
  distance: number;
  offset: Numbers3;
}

type StepHook = (animationId: string, index: number) => void;

const TICK = 0.016;
const TIP = 'DancePlayer';
/** So many clips come before the dance begins; then each step fetches the one as many steps ahead. */
const CLIPS_AHEAD = 2;

const numbers = ({ x, y, z }: Written3): Numbers3 => ({ x: Number(x), y: Number(y), z: Number(z) });

/** Takes out what is due after some seconds more, the last entry first. */
function takeDue<Entry extends Prepared>(list: Entry[], seconds: number): Entry[] {
  const due: Entry[] = [];
  for (let i = list.length - 1; i >= 0; i--) {
    list[i].left -= seconds;
    if (list[i].left <= 0) due.push(...list.splice(i, 1));
  }
  return due;
}

/**
 * Lets the heroine dance a template once: her clips one after another, with the faces, effects and camera moves that
 * belong to them. Who makes one destroys it.
 */
export class DancePlayer {
  curDanceIndex = 0;
  /** Clips that are still to be fetched. */
  readonly allAnimationIds: string[] = [];
  preparingFaceAnimations: PreparedFace[] = [];
  preparingEffects: PreparedEffect[] = [];
  preparingCameraFollow: PreparedCamera[] = [];
  destroyed = false;

  private _timeScale = 1;
  private _roleAvatarTimeScale = 1;
  private readonly timer: Timer;

  private operationStart?: () => void;
  private operationEnd?: () => void;
  private aniPlayBegin?: StepHook;
  private aniPlayEnd?: StepHook;
  private playEnd?: () => void;

  constructor(
    readonly roleAvatar: RoleAvatar,
    readonly cameraFollow: CameraFollow,
    readonly danceTemplate: DanceTemplate,
  ) {
    this.timer = Timer.callLoop(TICK, () => this.refresh(delta() * this.timeScale), roleAvatar);
  }

  registerOperationStartCallback(callback: () => void): void {
    this.operationStart = callback;
  }
  registerOperationEndCallback(callback: () => void): void {
    this.operationEnd = callback;
  }
  registerAniPlayBeginCallback(callback: StepHook): void {
    this.aniPlayBegin = callback;
  }
  registerAniPlayEndCallback(callback: StepHook): void {
    this.aniPlayEnd = callback;
  }
  registerPlayEndCallback(callback: () => void): void {
    this.playEnd = callback;
  }

  // ---- speed: her body's is the step's times the player's

  get timeScale(): number {
    return this._timeScale;
  }
  set timeScale(timeScale: number) {
    this._timeScale = timeScale;
    this.applySpeed();
  }

  get roleAvatarTimeScale(): number {
    return this._roleAvatarTimeScale;
  }
  set roleAvatarTimeScale(speed: number) {
    this._roleAvatarTimeScale = speed;
    this.applySpeed();
  }

  private applySpeed(): void {
    this.roleAvatar.timeScale = this._roleAvatarTimeScale * this._timeScale;
  }

  pause(): void {
    this.timeScale = 0;
  }

  resume(): void {
    this.timeScale = 1;
  }

  // ---- playing

  /** Plays the steps that are left, and calls back after the last one. */
  play(endCallback: () => void): void {
    const waiting = this.allAnimationIds;
    waiting.push(...this.danceTemplate.danceAnis.map(({ animationId }) => animationId));
    const first: string[] = [];
    while (first.length < CLIPS_AHEAD && waiting[0]) first.push(waiting.shift()!);
    mgrTip.showLoadingTip(TIP);
    mgrLoader.batchLoadResources([], first, () => {
      mgrTip.hideLoadingTip(TIP);
      this.playOn(endCallback);
    });
  }

  private playOn(endCallback: () => void): void {
    if (this.destroyed) return;
    this.playByIndex(this.curDanceIndex, (bOver) => {
      if (bOver) {
        this.roleAvatar.removeAllLinkModel();
        endCallback();
        return;
      }
      this.curDanceIndex++;
      this.playOn(endCallback);
    });
  }

  /** Plays one step. `callback` hears true when there is no such step, else false at the step's end. */
  playByIndex(index: number, callback: (bOver: boolean) => void): void {
    const step = this.danceTemplate.danceAnis[index];
    if (!step) {
      this.playEnd?.();
      callback(true);
      return;
    }
    const ahead = this.allAnimationIds.shift();
    if (ahead) mgrLoader.batchLoadResources([], [ahead], () => {});
    if (step.bOperationStart) this.operationStart?.();
    if (step.bOperationEnd) this.operationEnd?.();
    this.roleAvatarTimeScale = Number(step.speed);

    const end = () => {
      if (this.destroyed) return;
      this.aniPlayEnd?.(step.animationId, index);
      callback(false);
    };
    this.dance(step, end, (duration) => {
      if (this.destroyed) return;
      this.aniPlayBegin?.(step.animationId, index);
      this.prepare(step, duration);
    });
  }

  private dance(step: DanceAni, end: () => void, begin: (duration: number) => void): void {
    // The step of a paused dance has no length yet.
    const begun = (duration: number) => begin(Number.isFinite(duration) ? duration : 0);
    const mixFactor = Number(step.crossFade);
    this.roleAvatar.perform(step.animationId, { mixFactor, begun, ended: end, bIdle: false });
  }

  /** Queues what belongs to a step that has begun. */
  private prepare(step: DanceAni, duration: number): void {
    const animationId = step.faceAnimationId;
    if (animationId)
      this.preparingFaceAnimations.push({ left: Number(step.faceDelay ?? 0) * duration, animationId });
    for (const { starTime, duration: life, effectId, linkPoint } of step.effects) {
      const left = Number(starTime) * duration;
      mgrLoader.loadModeWithModeId(
        effectId,
        () => this.preparingEffects.push({ left, effectId, linkPoint, life: Number(life), model: null }),
        this,
      );
    }
    for (const key of step.cameraTransforms ?? []) {
      this.preparingCameraFollow.push({
        left: Number(key.time),
        lerpFactor: Number(key.lerpFactor),
        endRotation: numbers(key.roatation),
        distance: Number(key.distance),
        offset: numbers(key.offset),
      });
    }
  }

  // ---- what is due

  private refresh(seconds: number): void {
    this.refreshEffects(seconds);
    for (const { animationId } of takeDue(this.preparingFaceAnimations, seconds))
      this.roleAvatar.playFaceAnimation(animationId);
    for (const { lerpFactor, distance, endRotation, offset } of takeDue(this.preparingCameraFollow, seconds))
      Object.assign(this.cameraFollow, { lerpValue: lerpFactor ** 2, distance, endRotation, offset });
  }

  /** An effect is due twice: when it shows, and when its life is over. */
  private refreshEffects(seconds: number): void {
    for (const effect of takeDue(this.preparingEffects, seconds)) {
      if (effect.model) {
        this.roleAvatar.unlinkModel(effect.model);
        continue;
      }
      effect.model = mgrLoader.Pool.getModel(effect.effectId);
      effect.model.active = true;
      this.roleAvatar.linkModel(effect.model, effect.linkPoint);
      effect.left = effect.life;
      this.preparingEffects.push(effect);
    }
  }

  /** She goes on with the clip that she is in. */
  destroy(): void {
    this.destroyed = true;
    this.timer.stop();
  }
}
