import { frame, isSceneNode } from '../../engine/core';

/** A node lives while it has a parent; any other owner until it says that it is destroyed. */
export function isOwnerAlive(owner: unknown): boolean {
  if (isSceneNode(owner)) return owner.parent !== null;
  return (owner as { destroyed?: boolean } | null | undefined)?.destroyed !== true;
}

const FRAME = 0.016;

export type TimerCallback = (timer: Timer) => void;

/** A call after some seconds, once or again and again, that ends by itself when its owner is gone. */
export class Timer {
  private _bRuning = false;
  private _count = 0;
  private _bindingCaller: unknown;
  private _bBindCaller = false;

  /** A negative `repeatCount` never ends. */
  constructor(
    private readonly _span = 1,
    private readonly _repeatCount = -1,
    private readonly _callback?: TimerCallback | null,
  ) {}

  static callLater(span: number, callback: TimerCallback, owner?: unknown): Timer {
    return new Timer(span, 1, callback).bind(owner).start();
  }

  /**
   * `ownerOrQuiet`: an object becomes the owner; true starts an endless timer without the warning.
   * A manager, being a class, can't be an owner.
   */
  static callLoop(span: number, callback: TimerCallback, ownerOrQuiet?: unknown, count = -1): Timer {
    const timer = new Timer(span, count, callback);
    if (typeof ownerOrQuiet === 'object' && ownerOrQuiet !== null)
      return timer.bind(ownerOrQuiet).start(true);
    return timer.start(ownerOrQuiet === true);
  }

  /** Looks every frame whether something has come true, and then calls once. */
  static callWhen(isTrue: () => boolean, callback: () => void, owner: object): Timer {
    const look = (timer: Timer) => {
      if (!isTrue()) return;
      timer.stop();
      callback();
    };
    return new Timer(FRAME, -1, look).bind(owner).start(true);
  }

  get count(): number {
    return this._count;
  }

  get span(): number {
    return this._span;
  }

  isRunning(): boolean {
    return this._bRuning;
  }

  start(bIgnoreForeverWarn = false): this {
    this.stop();
    if (!this._callback) {
      console.warn('警告] Timer.start callback未设置！');
      return this;
    }
    if (!bIgnoreForeverWarn && this._repeatCount < 0) {
      console.warn('警告] Timer.start, this timer will never stop!');
      console.warn('警告]     please use startAndBindToNode');
      console.warn('警告]     or your can stop timer in callback. use e:stop()');
    }
    this._count = 0;
    this._bRuning = true;
    frame.loop(this._span * 1000, this, this.tick);
    return this;
  }

  stop(): this {
    if (this._bRuning) frame.clear(this, this.tick);
    this._bRuning = false;
    return this;
  }

  private bind(owner: unknown): this {
    this._bindingCaller = owner;
    this._bBindCaller = owner !== undefined;
    return this;
  }

  private tick(): void {
    this._count++;
    if (this._bBindCaller && !isOwnerAlive(this._bindingCaller)) {
      this.stop();
      return;
    }
    try {
      this._callback!(this);
    } finally {
      // Also when the callback failed: a call that was due once must not come again.
      if (this._repeatCount >= 0 && this._count >= Math.max(this._repeatCount, 1)) this.stop();
    }
  }
}
