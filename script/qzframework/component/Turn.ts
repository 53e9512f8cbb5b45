import type { Node2D } from '../../../engine/2d';
import { frame, Script } from '../../../engine/core';

/** Turns its node for ever, as the light behind a prize does. */
export class Turn extends Script<Node2D> {
  /** Degrees a second; below 0 to the left. */
  speed = 12;

  override onUpdate(): void {
    this.owner.rotation = (this.owner.rotation + (this.speed * frame.delta) / 1000) % 360;
  }
}
