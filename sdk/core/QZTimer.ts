import { host } from '../host';

/**
 * A timer on the platform's wall clock, apart from the game's frames. Spans are seconds; a repeat count
 * below zero runs until stopped.
 */
export class QZTimer {
  private _intervalId: unknown = null;
  private _count = 0;
  private _beginTime = -1;
  private _usedTime = 0;

  constructor(
    private _span: number,
    private _repeatCount: number,
    private _callback: ((timer: QZTimer) => void) | null,
  ) {}

  static callLater(span: number, callback: (timer: QZTimer) => void): void {
    new QZTimer(span, 1, callback).start();
  }

  static callLoop(span: number, callback: (timer: QZTimer) => void): void {
    new QZTimer(span, -1, callback).start();
  }

  /** Seconds from the last start to the latest call. */
  get usedTime(): number {
    return this._usedTime;
  }

  start(): this {
    this.stop();
    if (!this._callback) {
      console.warn('警告] QZTimer.start callback未设置！');
      return this;
    }
    this._beginTime = host.now() / 1000;
    this._count = 0;
    this._intervalId = host.setInterval(() => this._onSpan(), this._span * 1000);
    return this;
  }

  stop(): this {
    if (this._intervalId !== null) host.clearInterval(this._intervalId);
    this._intervalId = null;
    return this;
  }

  private _onSpan(): void {
    this._count++;
    this._usedTime = host.now() / 1000 - this._beginTime;
    try {
      this._callback?.(this);
    } catch (error) {
      console.warn('警告] QZTimer._onSpan callback has error', error);
    }
    if (this._repeatCount >= 0 && this._count >= this._repeatCount) this.stop();
  }
}
