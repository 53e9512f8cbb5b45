import { expect, test } from 'vitest';
import type { Node2D, PointerInfo } from '../../../engine/2d';
import { Const } from '../../../script/qzframework';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { freshDanceFloor } from '../../testing/freshDanceFloor';
import { mgrMerge } from '../mgrMerge';
import type { vSynthetiseScene } from './vSynthetiseScene';

const middleOf = (node: Node2D) => node.localToStage({ x: node.width / 2, y: node.height / 2 });

test.each([
  [1, 2],
  [2, 1],
])('the guide leads on from the merged action when %i is dragged onto %i', (from, to) => {
  const game = freshDanceFloor();
  mgrPlayer._setItemAmount(Const.ITEM_ID_SYNTHETISE_MAT, 2);
  for (const _ of [1, 2]) mgrMerge.buy(1, 1);
  const scene = game.openScene<vSynthetiseScene>('vSynthetiseScene');
  game.wait(2);
  const nodeOf = (member: string) => Reflect.get(scene, member) as Node2D;
  const place = (n: number) => nodeOf(`imageSoild${n}`);
  const touch = (event: string, { x, y }: { x: number; y: number }) =>
    scene.imageSoilContainerbg.event(event, { id: 1, stageX: x, stageY: y } as PointerInfo);
  touch('press', middleOf(place(from)));
  touch('release', middleOf(place(to)));
  expect(mgrMerge.getLevelByTypeIndex(1, to)).toBe(2);
  expect(middleOf(nodeOf('boxGuideNode2'))).toEqual(middleOf(place(to)));
});
