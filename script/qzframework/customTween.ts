import type { Node2D, Point } from '../../engine/2d';
import type { Vector3 } from '../../engine/3d';
import { Ease, type EaseFunction, Tween } from '../../engine/core';
import { Timer } from './timer';
import { delta } from './tools/clock';

type NumberProps = Record<string, number>;
/** Runs one step of a chain and calls `done` when it has ended. */
type Step = (done: () => void) => void;

const bezier = (a: number, control: number, b: number, f: number) =>
  (1 - f) ** 2 * a + 2 * f * (1 - f) * control + f ** 2 * b;

/** What a chain reads of its target, and the two numbers that it keeps there for a tween to run on. */
interface Target {
  destroyed?: boolean;
  owner?: { destroyed?: boolean };
  __delay_time__?: number;
  __action_float_value?: number;
}

/** A script's node or a transform's 3D node dies for what it owns. */
function isDead(target: Target | null): boolean {
  return !target || target.destroyed === true || target.owner?.destroyed === true;
}

/**
 * A chain of steps that run one after another on one target: property tweens, waits, calls, number ramps
 * and curved moves. It ends by itself when the target dies, or when another tween takes the target over.
 * Times are in milliseconds.
 */
export class CustomTween {
  private tweenList: Step[] = [];
  private repeatCount = 1;
  private _curIndex = -1;
  private _count = 0;
  /** Grows with each start: what is left of an earlier run must not push this one on. */
  private run = 0;

  private readonly _node: Target;

  constructor(target: object) {
    this._node = target;
  }

  to(props: NumberProps, duration: number, ease: EaseFunction = Ease.linear): this {
    return this.add((done) => Tween.to(this._node, props, duration, ease, done));
  }

  from(props: NumberProps, duration: number, ease: EaseFunction = Ease.linear): this {
    return this.add((done) => Tween.from(this._node, props, duration, ease, done));
  }

  delayTime(duration: number): this {
    return this.add((done) => {
      this._node.__delay_time__ = 0;
      Tween.to(this._node, { __delay_time__: duration }, duration, Ease.linear, done);
    });
  }

  callback(call: () => void): this {
    return this.add((done) => {
      call();
      done();
    });
  }

  /** Tells `onValue` a number that runs from `start` to `end`. */
  actionFloat(
    start: number,
    end: number,
    duration: number,
    onValue: (value: number) => void,
    ease: EaseFunction = Ease.linear,
  ): this {
    const node = this._node;
    this.callback(() => {
      node.__action_float_value = start;
    });
    return this.add((done) =>
      Tween.to(node, { __action_float_value: end }, duration, ease, done, () =>
        onValue(node.__action_float_value!),
      ),
    );
  }

  /** Moves x and y from point 1 through control point 2 to point 3; `bGolbal`: the points are stage points. */
  bezierCurveMotion(point1: Point, point2: Point, point3: Point, duration: number, bGolbal = false): this {
    const node = this._node as Node2D;
    const { parent } = node;
    const local = (point: Point) =>
      bGolbal && parent ? parent.stageToLocal({ x: point.x, y: point.y }) : point;
    const [start, control, end] = [local(point1), local(point2), local(point3)];
    const move = (x: number, y: number) => {
      node.x = x;
      node.y = y;
    };
    return this.add((done) => {
      followCurve(duration, this._node, {
        move: (f) => move(bezier(start.x, control.x, end.x, f), bezier(start.y, control.y, end.y, f)),
        end: () => {
          move(end.x, end.y);
          done();
        },
      });
    });
  }

  /** The steps so far run `count` times in all. */
  repeat(count: number): this {
    const steps = this.tweenList;
    this.tweenList = Array.from({ length: Math.max(count, 1) }, () => steps).flat();
    return this;
  }

  /** 0 passes run for ever. */
  start(repeatCount = 1): this {
    this.repeatCount = repeatCount;
    this._curIndex = -1;
    this._count = 0;
    this.run++;
    this.next();
    return this;
  }

  /** The running step goes on to its end; nothing follows it. */
  stop(): void {
    this.tweenList = [];
  }

  clear(): void {
    this.stop();
  }

  resume(): void {}

  private add(step: Step): this {
    this.tweenList.push(step);
    return this;
  }

  private next(): void {
    if (isDead(this._node) || this.tweenList.length === 0) return;
    this._curIndex++;
    if (this._curIndex >= this.tweenList.length) {
      this._count++;
      if (this.repeatCount !== 0 && this._count >= this.repeatCount) return;
      this._curIndex = 0;
    }
    const run = this.run;
    this.tweenList[this._curIndex](() => {
      if (run === this.run) this.next();
    });
  }

  static to(target: object, props: NumberProps, duration: number, ease?: EaseFunction): CustomTween {
    return new CustomTween(target).to(props, duration, ease);
  }

  static from(target: object, props: NumberProps, duration: number, ease?: EaseFunction): CustomTween {
    return new CustomTween(target).from(props, duration, ease);
  }

  static delayTime(target: object, duration: number): CustomTween {
    return new CustomTween(target).delayTime(duration);
  }

  static actionFloat(
    target: object,
    start: number,
    end: number,
    duration: number,
    onValue: (value: number) => void,
    ease?: EaseFunction,
  ): CustomTween {
    return new CustomTween(target).actionFloat(start, end, duration, onValue, ease);
  }

  static bezierCurveMotion(
    point1: Point,
    point2: Point,
    point3: Point,
    target: object,
    duration: number,
    bGolbal = false,
  ): CustomTween {
    return new CustomTween(target).bezierCurveMotion(point1, point2, point3, duration, bGolbal);
  }

  /** Like the 2D move, for 3D points: tells `progress` each point; the caller sets the last one itself. */
  static bezierCurveMotionV3(
    point1: Vector3,
    point2: Vector3,
    point3: Vector3,
    duration: number,
    progress: (point: Vector3) => void,
    end?: () => void,
    owner?: object,
  ): void {
    followCurve(duration, owner, {
      move: (f) => {
        const at = (axis: 'x' | 'y' | 'z') => bezier(point1[axis], point2[axis], point3[axis], f);
        progress(point1.clone().set(at('x'), at('y'), at('z')));
      },
      end: () => end?.(),
    });
  }

  /** A wiggle: the node rocks by `range` degrees, then rests. */
  static roke(target: object, range = 5, speed = 200, interval = 1500, count = 0): CustomTween {
    return new CustomTween(target)
      .to({ rotation: range }, speed / 2)
      .to({ rotation: -range }, speed)
      .to({ rotation: range }, speed)
      .to({ rotation: 0 }, speed / 2)
      .to({ rotation: 0 }, interval)
      .start(count);
  }

  static heartBeat(target: { scaleX: number; scaleY: number }): CustomTween {
    const { scaleX, scaleY } = target;
    const scaled = (factor: number) => ({ scaleX: scaleX * factor, scaleY: scaleY * factor });
    return new CustomTween(target)
      .to(scaled(1.1), 100)
      .to(scaled(1), 100)
      .delayTime(50)
      .to(scaled(1.15), 100)
      .to(scaled(1), 100)
      .delayTime(1300)
      .start(0);
  }

  static scaleForever(target: object, scale1: number, scale2: number, duration: number): CustomTween {
    return new CustomTween(target)
      .to({ scaleX: scale1, scaleY: scale1 }, duration)
      .to({ scaleX: scale2, scaleY: scale2 }, duration)
      .start(0);
  }

  static rotateForever(target: { rotation: number }, duration = 5000, bClockwise = true): CustomTween {
    return new CustomTween(target)
      .to({ rotation: bClockwise ? 360 : -360 }, duration)
      .callback(() => {
        target.rotation = 0;
      })
      .start(0);
  }

  /** An icon jumps in a bow to a stage point and takes a new scale on the way. */
  static jumpTo(
    target: Node2D,
    stagePoint: Point,
    scale: number,
    duration = 300,
    end?: () => void,
  ): CustomTween {
    const start = { x: target.x, y: target.y };
    const goal = { x: stagePoint.x, y: stagePoint.y };
    target.parent?.stageToLocal(goal);
    const top = { x: (start.x + goal.x) / 2, y: (start.y + goal.y) / 2 - 400 };
    CustomTween.bezierCurveMotion(start, top, goal, target, duration).start();
    return CustomTween.to(target, { scaleX: scale, scaleY: scale }, duration, Ease.sineOut)
      .callback(() => end?.())
      .start();
  }
}

/** Tells the way gone, 0 to 1, frame by frame in game time. An owner that dies ends it in silence. */
function followCurve(
  duration: number,
  owner: object | undefined,
  tell: { move: (share: number) => void; end: () => void },
): void {
  const seconds = duration / 1000;
  let elapsed = 0;
  Timer.callLoop(
    0.016,
    (timer) => {
      tell.move(seconds > 0 ? elapsed / seconds : 1);
      elapsed += delta();
      if (elapsed < seconds) return;
      timer.stop();
      tell.end();
    },
    owner,
  );
}
