import type { Node2D } from '../../../engine/2d';
import { CustomTween, QZSkeleton, random } from '../../../script/qzframework';
import { mgrDirector } from '../../../script/qzframework/view';

const KINDS = ['80hudie_1', '80hudie_2', '80hudie_3'];
const SIZE = 0.2;
/** Stage pixels a second. */
const SPEED = 80;
const BOW = 80;
/** Behind all controls, before the stage. */
const DEPTH = -0.5;

/** Somewhere below her face. */
const somewhere = () => ({
  x: random(0, mgrDirector.width),
  y: (mgrDirector.height * random(48, 78)) / 100,
});

/** Butterflies that wander over the meadow of a scene for as long as it lives. */
export function addButterflies(scene: Node2D): void {
  for (const kind of KINDS) {
    const butterfly = QZSkeleton.create(kind);
    if (!butterfly) continue;
    scene.addChild(butterfly);
    butterfly.zOrder = DEPTH;
    butterfly.touchEnabled = false;
    butterfly.playAnimation('fly');
    wander(butterfly, somewhere());
  }
}

function wander(butterfly: Node2D, from: { x: number; y: number }): void {
  const to = somewhere();
  const way = Math.hypot(to.x - from.x, to.y - from.y);
  const top = { x: (from.x + to.x) / 2, y: Math.min(from.y, to.y) - BOW };
  butterfly.scale(to.x > from.x ? SIZE : -SIZE, SIZE);
  CustomTween.bezierCurveMotion(from, top, to, butterfly, (way / SPEED) * 1000 + 500)
    .callback(() => wander(butterfly, to))
    .start();
}
