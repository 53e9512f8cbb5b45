import { Image, type Node2D } from '../../engine/2d';
import { Ease, Tween } from '../../engine/core';
import { MODEL_ID } from '../../script/qzframework/cfg/ids';
import { CustomTween } from '../../script/qzframework/customTween';
import { random } from '../../script/qzframework/tools/collections';
import type { ViewBase } from '../../script/qzframework/view/viewBase';
import { type Point, stagePointOf } from '../../script/qzframework/view/viewModels';

const PICTURE = 'ui/pvp/art16.png';
const SIZE = 30;
const IN_FRONT = 1000;

/** Lets as many likes as were given spring from a point of the stage, hop, and fly to the heart that counts them. */
export function playLikeFly(view: ViewBase, amount: number, from: Point, heart: Node2D): void {
  const parent = view.nodeResource!;
  const [start, end] = [from, heart].map((place) => parent.stageToLocal(stagePointOf(place)));
  for (let i = 0; i < amount; i++) {
    const like = parent.addChild(new Image());
    like.skin = PICTURE;
    like.size(SIZE, SIZE);
    Object.assign(like, { anchorX: 0.5, anchorY: 0.5, zOrder: IN_FRONT });
    like.pos(start.x, start.y);
    view.add3DEffectAtFront(MODEL_ID.effect.eff_ui_star_trail, like);

    const rest = { x: start.x + random(-100, 100), y: start.y + 40 };
    const above = { x: (start.x + rest.x) / 2, y: (start.y + rest.y) / 2 - 200 };
    const hop = { x: rest.x, y: rest.y - 30 };
    const aside = { x: (rest.x + end.x) / 2 + random(-200, 200), y: (rest.y + end.y) / 2 };
    CustomTween.bezierCurveMotion(start, above, rest, like, 500)
      .bezierCurveMotion(rest, hop, rest, 300)
      .delayTime(300)
      // A curve leaves the scale to others.
      .callback(() => Tween.to(like, { scaleX: 0.5, scaleY: 0.5 }, 500, Ease.linear))
      .bezierCurveMotion(rest, aside, end, 500)
      .callback(() => {
        like.destroy();
        CustomTween.to(heart, { scaleX: 1.1, scaleY: 1.1 }, 100).to({ scaleX: 1, scaleY: 1 }, 100).start();
      })
      .start();
  }
}
