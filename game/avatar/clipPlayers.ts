import type { Animator, Node3D } from '../../engine/3d';
import { ANIMATION_ID, delta, Timer } from '../../script/qzframework';
import { fetchState, startState } from './material/mgrMaterial';
import type { ByType } from './partTables';
import { PartType } from './partType';

type Callback = (() => void) | null;

/** How long before its last frame a body clip counts as over, so that the next one can blend in. */
const EARLY_END = 0.3;
const TICK = 0.016;
const FACE_FADE = 0.1;
/** Seconds after which a flow goes on without the clip that it asked for. */
const LONGEST_WAIT = 6;

/** How a clip is played that a flow hangs on. Each callback comes exactly once while she is on stage. */
export interface Performance {
  mixFactor?: number;
  /** False: she stays in the clip's last pose. */
  bIdle?: boolean;
  /** Hears how many seconds it will take; 0 for a clip that did not come. */
  begun?(duration: number): void;
  ended?(): void;
}

/** The figure that moves, and whose timers end with it. */
interface Figure extends Node3D {
  readonly baseBodyAnimator: Animator | null;
  readonly parts: ByType<{ nodes: { animator: Animator }[] } | null>;
  /** Calls once when everything is on that she can't be shown without. */
  registerLoadEndCallback(callback: () => void): unknown;
}

/** The players of her body, her face and her wings. */
export class ClipPlayers {
  private bodyBackTimer: Timer | null = null;
  private faceBackTimer: Timer | null = null;
  private wingBackTimer: Timer | null = null;

  constructor(private readonly figure: Figure) {}

  // ---- body

  /**
   * Plays a clip once everything is on that she can't be shown without. `loadEndCallback` hears how many seconds it
   * will take. A clip that does not loop ends with `playEndCallback`, and with her idle clip unless `bIdle` is false.
   * A loop that plays already is left alone, and with `bCanRepeat` false any clip is.
   */
  playAnimation(
    animationId: string,
    mixFactor = 0.1,
    loadEndCallback?: ((duration: number) => void) | null,
    playEndCallback?: Callback,
    bCanRepeat = true,
    bIdle = true,
  ): void {
    const start = (animator: Animator) => {
      this._playerAnimationLoaded(animator, animationId, mixFactor, playEndCallback, bIdle);
      loadEndCallback?.(animator.getClip(animationId)!.duration / animator.speed);
    };
    const skip = () => {
      loadEndCallback?.(0);
      playEndCallback?.();
    };
    this.figure.registerLoadEndCallback(() => {
      const animator = this.figure.baseBodyAnimator!;
      if (!animator.hasState(animationId)) {
        fetchState(animator, animationId, this.figure, () => start(animator), skip);
        return;
      }
      const bLeave = animator.getClip(animationId)!.loop || !bCanRepeat;
      if (!(bLeave && this.isCurAnimationId(animationId))) start(animator);
    });
  }

  /**
   * Plays a clip without whose start or end the player would be stuck. Unlike `playAnimation` it always goes on: a clip
   * that loops, or that another one replaces, ends when its time is up, and one that does not come is left out.
   */
  perform(animationId: string, { mixFactor = 0.1, bIdle = true, begun, ended }: Performance): void {
    let state: 'waiting' | 'playing' | 'over' = 'waiting';
    let remaining = LONGEST_WAIT;
    const clip = () => this.figure.baseBodyAnimator?.getClip(animationId);
    const begin = (duration: number) => {
      if (state !== 'waiting') return;
      state = 'playing';
      remaining = clip()?.duration ?? 0;
      begun?.(duration);
    };
    const end = () => {
      if (state === 'over') return;
      begin(0);
      state = 'over';
      watch.stop();
      ended?.();
    };
    const countDown = () => {
      remaining -= delta() * (state === 'playing' ? this.speed : 1);
      if (remaining <= 0) end();
    };
    const watch = Timer.callLoop(TICK, countDown, this.figure);
    // A loop that she is in is not begun again.
    if (clip()?.loop && this.isCurAnimationId(animationId)) begin(clip()!.duration / this.speed);
    else this.playAnimation(animationId, mixFactor, begin, end, true, bIdle);
  }

  private _playerAnimationLoaded(
    animator: Animator,
    animationId: string,
    mixFactor: number,
    playEndCallback: Callback | undefined,
    bIdle: boolean,
  ): void {
    startState(animator, animationId, mixFactor);
    this.bodyBackTimer?.stop();
    const { duration, loop } = animator.getClip(animationId)!;
    if (loop) return;
    let remaining = duration - EARLY_END;
    const countDown = (timer: Timer) => {
      remaining -= delta() * this.speed;
      if (remaining > 0) return;
      timer.stop();
      if (!this.isCurAnimationId(animationId)) return;
      if (bIdle) this.playAnimation(ANIMATION_ID.idle);
      playEndCallback?.();
    };
    this.bodyBackTimer = Timer.callLoop(TICK, countDown, this.figure);
  }

  isCurAnimationId(animationId: string): boolean {
    return !this.figure.destroyed && this.figure.baseBodyAnimator?.currentState?.name === animationId;
  }

  isPlayFinished(): boolean {
    return (this.figure.baseBodyAnimator?.currentState?.normalizedTime ?? 0) >= 1;
  }

  private get speed(): number {
    return this.figure.baseBodyAnimator?.speed ?? 1;
  }

  // ---- face

  /** Does nothing before the face is on. */
  playFaceAnimation(
    animationId: string,
    mixFactor = 0.1,
    loadEndCallback?: Callback,
    playEndCallback?: Callback,
  ): void {
    const animator = this.animatorOf(PartType.face);
    if (!animator) return;
    const start = () => this._playerFaceAnimationLoaded(animator, animationId, mixFactor, playEndCallback);
    const fadeIn = () => {
      animator.crossFade(animationId, FACE_FADE);
      loadEndCallback?.();
    };
    if (animator.hasState(animationId)) {
      fadeIn();
      if (!isLooping(animator, animationId)) start();
      return;
    }
    const begin = () => {
      fadeIn();
      start();
    };
    fetchState(animator, animationId, this.figure, begin, () => {
      loadEndCallback?.();
      playEndCallback?.();
    });
  }

  private _playerFaceAnimationLoaded(
    animator: Animator,
    animationId: string,
    mixFactor: number,
    playEndCallback?: Callback,
  ): void {
    this.faceBackTimer?.stop();
    this.faceBackTimer = this.playToEnd(animator, animationId, mixFactor, playEndCallback);
  }

  // ---- wings

  /** Plays a clip that the back decoration's model brought with it. */
  playWingAnimation(
    animationId: string,
    mixFactor = 0.1,
    loadEndCallback?: Callback,
    playEndCallback?: Callback,
  ): void {
    const animator = this.animatorOf(PartType.backDec);
    if (!animator) return;
    loadEndCallback?.();
    if (!animator.hasState(animationId) || isLooping(animator, animationId)) return;
    this._playerWingAnimationLoaded(animator, animationId, mixFactor, playEndCallback);
  }

  private _playerWingAnimationLoaded(
    animator: Animator,
    animationId: string,
    mixFactor: number,
    playEndCallback?: Callback,
  ): void {
    this.wingBackTimer?.stop();
    this.wingBackTimer = this.playToEnd(animator, animationId, mixFactor, playEndCallback);
  }

  // ---- what the players share

  private animatorOf(type: PartType): Animator | null {
    return this.figure.parts[type]?.nodes[0]?.animator ?? null;
  }

  /** Starts a state; for one that ends, the timer that will tell so. */
  private playToEnd(
    animator: Animator,
    animationId: string,
    mixFactor: number,
    playEndCallback?: Callback,
  ): Timer | null {
    startState(animator, animationId, mixFactor);
    const { duration, loop } = animator.getClip(animationId)!;
    return loop ? null : Timer.callLater(duration, () => playEndCallback?.(), this.figure);
  }
}

/** Whether a state plays and never ends. */
function isLooping(animator: Animator, animationId: string): boolean {
  const state = animator.currentState;
  return state?.name === animationId && state.clip.loop;
}
