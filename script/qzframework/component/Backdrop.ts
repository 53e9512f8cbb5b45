import { type Node2D, stage } from '../../../engine/2d';
import { Script } from '../../../engine/core';

/**
 * Scales a centred picture evenly until it just covers the stage. A 3D camera's picture also grows with the
 * stage's height, so a figure keeps her place on painted ground on every screen.
 */
export class Backdrop extends Script<Node2D> {
  override onUpdate(): void {
    const { owner } = this;
    const scale = Math.max(stage.width / owner.width, stage.height / owner.height);
    if (scale !== owner.scaleX) owner.scale(scale);
  }
}
