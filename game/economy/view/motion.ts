import { Image, type Node2D } from '../../../engine/2d';
import { CustomTween, loadImg } from '../../../script/qzframework';
import type { Point } from '../../../script/qzframework/view';

/** Small moves that the dialogs of prizes share. */

const LIGHT_MS = 500;

/** A size to tween to. */
export const scaled = (scale: number) => ({ scaleX: scale, scaleY: scale });

/** The rays behind a prize fade in, and turn from then on. */
export function lightUp(rays: Node2D, turnMs: number): void {
  rays.alpha = 0;
  CustomTween.to(rays, { alpha: 1 }, LIGHT_MS)
    .callback(() => CustomTween.rotateForever(rays, turnMs))
    .start();
}

/** Puts a square picture with its middle on a point of the stage, ready to fly. */
export function addIcon(parent: Node2D, picture: string | undefined, size: number, at: Point): Image {
  const { x, y } = parent.stageToLocal({ x: at.x, y: at.y });
  const icon = parent.addChild(new Image()).size(size, size).pos(x, y);
  icon.anchorX = 0.5;
  icon.anchorY = 0.5;
  loadImg(icon, picture);
  return icon;
}
