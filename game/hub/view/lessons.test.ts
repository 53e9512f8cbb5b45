/*
 * Checks that the guide areas of the first swipe and the first wish together span the whole stage,
 * so the gesture is not bound to one spot.
 */
import { beforeEach, expect, test } from 'vitest';
import { type Node2D, stage } from '../../../engine/2d';
import { mgrDirector } from '../../../script/qzframework/view';
import type { vDanceScene } from '../../dance/view/vDanceScene';
import { freshScenes } from '../../testing/freshScenes';
import type { vWishDialog } from '../../wardrobe/view/vWishDialog';

let game: ReturnType<typeof freshScenes>;
beforeEach(() => {
  game = freshScenes();
});

test.each<[string, () => Node2D[]]>([
  [
    'her first swipe',
    () => {
      const hall = game.arrive<vDanceScene>('vDanceScene');
      return [hall.boxGuideDragNode1, hall.boxGuideDragNode2];
    },
  ],
  [
    'her first wish',
    () => {
      mgrDirector.openDialog('vWishDialog');
      const wish = game.shownDialog<vWishDialog>();
      return [wish.boxGuide1, wish.boxGuide2];
    },
  ],
])('%s may begin anywhere on the screen', (_lesson, openLesson) => {
  const [from, to] = openLesson();
  // Corners are compared in stage coordinates, because the nodes may sit in moved or scaled
  // parents. The first area must reach the stage's origin or beyond, the second its far corner;
  // larger areas pass too.
  const first = from.localToStage({ x: 0, y: 0 });
  const last = to.localToStage({ x: to.width, y: to.height });
  expect(first.x).toBeLessThanOrEqual(0);
  expect(first.y).toBeLessThanOrEqual(0);
  expect(last.x).toBeGreaterThanOrEqual(stage.width);
  expect(last.y).toBeGreaterThanOrEqual(stage.height);
});
