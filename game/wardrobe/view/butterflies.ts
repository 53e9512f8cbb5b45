import type { Node2D } from '../../../engine/2d';
import { CustomTween, QZSkeleton, random } from '../../../script/qzframework';
import { mgrDirector, type Point } from '../../../script/qzframework/view';

/** How far outside the screen they begin and end. */
const OUTSIDE = 100;
const MARGIN = 10;
const SECOND = 1000;

function pointOutside(): Point {
  const { width, height } = mgrDirector;
  const x = random(1, 2) === 1 ? random(-OUTSIDE, 0) : random(width, width + OUTSIDE);
  return { x, y: random(0, height) };
}

/** A butterfly comes from outside, rests on the upper edge of a node for a while, and leaves. */
export function sendButterfly(scene: Node2D, place: Node2D): void {
  const butterfly = QZSkeleton.create(`80hudie_${random(1, 3)}`);
  if (!butterfly) return;
  const local = (point: Point) => scene.stageToLocal({ ...point });
  const start = local(pointOutside());
  const end = local(pointOutside());
  const rest = local(place.localToStage({ x: random(MARGIN, place.width - MARGIN), y: 0 }));
  const size = 0.25 + random() * 0.5;
  const flyTo = (from: Point, to: Point) => {
    butterfly.scale(to.x > from.x ? size : -size, size);
    butterfly.playAnimation('fly');
  };
  scene.addChild(butterfly).pos(start.x, start.y);
  // Behind what she reads and taps.
  butterfly.zOrder = -1;
  flyTo(start, rest);
  CustomTween.to(butterfly, { ...rest }, random(5, 8) * SECOND)
    .callback(() => butterfly.playAnimation('idle'))
    .delayTime(random(3, 10) * SECOND)
    .callback(() => flyTo(rest, end))
    .to({ ...end }, random(3, 4) * SECOND)
    .callback(() => butterfly.destroy())
    .start();
}
