import { ANIMATION_ID, CustomTween, forward, type Numbers3, Timer } from '../../script/qzframework';
import type { ViewBase } from '../../script/qzframework/view';
import type { RoleAvatar } from './roleAvatar';

const TICK = 0.016;
/** Metres a second. */
const SPEED = 1.25;
const TURN_MS = 300;
/** So near she is there. */
const THERE = 0.01;

/** Walks the heroine through a view's 3D scene. Whatever is asked last counts: of an earlier walk nobody hears. */
export class Walker {
  private walk: Timer | null = null;

  constructor(
    private readonly view: ViewBase,
    private readonly avatar: RoleAvatar,
  ) {}

  /** She turns, walks to a point, turns to the camera, and then `callback` is called. */
  setAvatarTarget(target: Numbers3, callback?: () => void): void {
    this.stop();
    const arrive = () => {
      this.avatar.playAnimation(ANIMATION_ID.idle);
      this.lookAt(this.view.cameraBack.transform.position, callback);
    };
    const { position } = this.avatar.transform;
    if (position.distanceTo(position.clone().set(target.x, target.y, target.z)) < THERE) {
      arrive();
      return;
    }
    this.avatar.playAnimation(ANIMATION_ID.move);
    this.lookAt(target, () => this.goTo(target, arrive));
  }

  /** Turns her to a point, whatever its height. */
  lookAt(point: Numbers3, callback?: () => void): void {
    const { transform } = this.avatar;
    const before = transform.rotation;
    const { x, y, z } = point;
    forward(transform, transform.position.set(x, y, z));
    const after = transform.rotation;
    transform.rotation = before;
    const turn = (share: number) => {
      transform.rotation = before.clone().slerp(after, share);
    };
    CustomTween.actionFloat(this.view, 0, 1, TURN_MS, turn)
      .callback(() => callback?.())
      .start();
  }

  stop(): void {
    this.walk?.stop();
  }

  private goTo(target: Numbers3, arrive: () => void): void {
    const { transform } = this.avatar;
    const start = transform.position;
    const way = start.clone().set(target.x, target.y, target.z).sub(start);
    const steps = Math.max(1, Math.round(way.length() / (SPEED * TICK)));
    const step = (timer: Timer) => {
      transform.position = start.clone().addScaledVector(way, timer.count / steps);
      if (timer.count < steps) return;
      timer.stop();
      arrive();
    };
    this.walk = Timer.callLoop(TICK, step, this.view);
  }
}
