import type { Node2D } from '../../../engine/2d';
import { frame, Script } from '../../../engine/core';

/** Milliseconds from small to large and back. */
const PERIOD = 1600;
const GROWTH = 0.04;
/** A button that was let go springs back first. */
const REST = 300;

/** Lets the one thing of a screen that calls for the player swell softly. It rests under the finger. */
export class Pulse extends Script<Node2D> {
  private bPressed = false;
  /** Begins with its rest: the node may still spring to its place. */
  private time = -REST;

  override onPress(): void {
    this.bPressed = true;
    this.time = -REST;
  }

  override onRelease(): void {
    this.bPressed = false;
  }

  override onOut(): void {
    this.bPressed = false;
  }

  override onUpdate(): void {
    if (this.bPressed) return;
    this.time += frame.delta;
    if (this.time < 0) return;
    this.owner.scale(1 + (GROWTH / 2) * (1 - Math.cos((this.time / PERIOD) * 2 * Math.PI)));
  }
}
