import type { Node2D } from '../../../engine/2d';
import { CustomTween } from '../../../script/qzframework';
import { flyIcons, type Point, stagePointOf, type ViewBase } from '../../../script/qzframework/view';

const PICTURE = 'res/ui/pvp/art16.png';

/** Lets as many likes as were given fly from a point of the stage to the heart that counts them. */
export function playLikeFly(view: ViewBase, amount: number, from: Point, heart: Node2D): void {
  const beat = () =>
    CustomTween.to(heart, { scaleX: 1.1, scaleY: 1.1 }, 100).to({ scaleX: 1, scaleY: 1 }, 100).start();
  flyIcons(view, { picture: PICTURE, amount, from, to: stagePointOf(heart), fall: [40, 40], onLanded: beat });
}
