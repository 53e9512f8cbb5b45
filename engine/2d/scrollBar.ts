import { frame } from '../core/frame';
import { Tween } from '../core/tween';
import type { Node2D } from './node2d';
import type { WheelInfo } from './pageInput';
import type { PointerInfo } from './pointer';
import { stage } from './stage';

/** A finger that has gone this far along the bar's direction drags. */
const DRAG_START = 12;
/** Share of the speed that is left after each step once the finger is gone. */
const FRICTION = 0.94;
const LEAST_SPEED = 0.3;
/** Share of the way back to its end that an overdrawn list goes in each step. */
const SPRING = 0.22;

/** An invisible scroll bar: a value between two ends, moved by code, by dragging a node and by the wheel over it. */
export class ScrollBar {
  min = 0;
  max = 0;
  wheel = true;
  /** Runs after each change of the value. */
  changed: () => void = () => {};
  private place = 0;
  private drags = false;
  private finger: number | null = null;
  private from = { pointer: 0, across: 0, place: 0 };
  private dragged = false;
  private speed = 0;

  constructor(
    private readonly node: Node2D,
    public vertical = true,
  ) {
    stage.on('wheel', this, this.onWheel);
  }

  get value(): number {
    return this.place;
  }
  /** Keeps within the ends. */
  set value(value: number) {
    this.put(Math.min(Math.max(value, this.min), Math.max(this.max, this.min)));
  }

  /** Whether a finger can drag the node. */
  get dragging(): boolean {
    return this.drags;
  }
  set dragging(on: boolean) {
    if (on === this.drags) return;
    this.drags = on;
    const change = on ? 'on' : 'off';
    this.node[change]('press', this, this.onPress);
    this.node[change]('move', this, this.onMove);
    this.node[change]('release', this, this.onEnd);
    this.node[change]('out', this, this.onEnd);
    if (!on) this.stop();
  }

  tweenTo(value: number, ms: number): void {
    this.stop();
    Tween.to(this, { value }, ms);
  }

  setRange(max: number): void {
    this.max = Math.max(max, this.min);
    if (this.finger === null) this.value = this.place;
  }

  destroy(): void {
    this.stop();
    this.dragging = false;
    stage.off('wheel', this, this.onWheel);
  }

  private put(place: number): void {
    if (place === this.place) return;
    this.place = place;
    this.changed();
  }

  private stop(): void {
    Tween.clear(this);
    frame.clear(this, this.glide);
    this.finger = null;
    this.dragged = false;
    this.speed = 0;
  }

  /** Where the pointer is along the bar's direction and across it, in the node's own units. */
  private along(info: PointerInfo): [number, number] {
    const { x, y } = this.node.stageToLocal({ x: info.stageX, y: info.stageY });
    return this.vertical ? [y, x] : [x, y];
  }

  private onPress(info: PointerInfo): void {
    this.stop();
    this.finger = info.id;
    const [pointer, across] = this.along(info);
    this.from = { pointer, across, place: this.place };
  }

  private onMove(info: PointerInfo): void {
    if (info.id !== this.finger || stage.pointers.isHeldByOther(info.id, this.node)) return;
    const [pointer, across] = this.along(info);
    if (!this.dragged) {
      const way = Math.abs(pointer - this.from.pointer);
      if (way < DRAG_START || way < Math.abs(across - this.from.across) || this.max <= this.min) return;
      this.dragged = true;
      this.from.pointer = pointer;
      stage.pointers.hold(info.id, this.node);
    }
    let place = this.from.place + this.from.pointer - pointer;
    // Beyond its ends the list follows half-heartedly.
    if (place < this.min) place = (place + this.min) / 2;
    if (place > this.max) place = (place + this.max) / 2;
    this.speed = this.speed * 0.4 + (place - this.place) * 0.6;
    this.put(place);
  }

  private onEnd(info: PointerInfo): void {
    if (info.id !== this.finger) return;
    this.finger = null;
    if (this.dragged) frame.loop(1, this, this.glide);
    this.dragged = false;
  }

  /** Rolls on and springs back, one step a frame. */
  private glide(): void {
    const end = Math.min(Math.max(this.place, this.min), this.max);
    const beyond = this.place - end;
    this.speed *= beyond === 0 ? FRICTION : 0.5;
    if (Math.abs(this.speed) < LEAST_SPEED && Math.abs(beyond) < 0.5) {
      frame.clear(this, this.glide);
      this.put(end);
      return;
    }
    this.put(this.place + this.speed - beyond * SPRING);
  }

  private onWheel(info: WheelInfo): void {
    const { node } = this;
    if (!this.wheel || !node.displayed || this.max <= this.min) return;
    const { x, y } = node.stageToLocal({ x: info.stageX, y: info.stageY });
    if (x < 0 || y < 0 || x > node.width || y > node.height) return;
    this.stop();
    this.value = this.place + info.delta;
  }
}
