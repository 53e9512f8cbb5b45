import { type Node2D, stage } from '../../../engine/2d';
import { Script } from '../../../engine/core';

/** How far below the middle of a painted place figures stand. */
const GROUND = 230;

/**
 * Scales a centred picture evenly until it just covers the stage. A 3D camera's picture also grows with the
 * stage's height, so a figure keeps her place on painted ground on every screen. A tablet needs the picture
 * larger than that, and shows more of its lower part, so that the ground stays under her feet.
 */
export class Backdrop extends Script<Node2D> {
  override onUpdate(): void {
    const { owner } = this;
    const byHeight = stage.height / owner.height;
    const scale = Math.max(stage.width / owner.width, byHeight);
    const y = owner.parent!.height / 2 - GROUND * (scale - byHeight);
    if (scale !== owner.scaleX) owner.scale(scale);
    if (y !== owner.y) owner.y = y;
  }
}
