import { expect, test, vi } from 'vitest';
import type { Node2D } from '../../../engine/2d';
import { Const, rowsOf } from '../../../script/qzframework';
import { DialogBase, mgrDirector } from '../../../script/qzframework/view';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { freshDanceFloor } from '../../testing/freshDanceFloor';
import { press } from '../../testing/freshStage';
import { mgrMerge } from '../mgrMerge';
import { vSynthetiseItem } from './vSynthetiseItem';
import type { vSynthetiseScene } from './vSynthetiseScene';

const middleOf = (node: Node2D) => node.localToStage({ x: node.width / 2, y: node.height / 2 });

/** A board with two equal actions, one of which is dragged onto the other. */
function merge(from: number, to: number) {
  const game = freshDanceFloor();
  mgrPlayer._setItemAmount(Const.ITEM_ID_SYNTHETISE_MAT, 2);
  for (const _ of [1, 2]) mgrMerge.buy(1, 1);
  const scene = game.openScene<vSynthetiseScene>('vSynthetiseScene');
  game.wait(2);
  const nodeOf = (member: string) => Reflect.get(scene, member) as Node2D;
  const place = (n: number) => nodeOf(`imageSoild${n}`);
  const touch = (event: string, { x, y }: { x: number; y: number }) =>
    scene.imageSoilContainerbg.event(event, { id: 1, stageX: x, stageY: y });
  touch('press', middleOf(place(from)));
  touch('release', middleOf(place(to)));
  return { game, nodeOf, place };
}

test.each([
  [1, 2],
  [2, 1],
])('the guide leads on from the merged action when %i is dragged onto %i', (from, to) => {
  const { nodeOf, place } = merge(from, to);
  expect(mgrMerge.getLevelByTypeIndex(1, to)).toBe(2);
  expect(middleOf(nodeOf('boxGuideNode2'))).toEqual(middleOf(place(to)));
});

test.each([
  ['is shown', false, false, ['vDanceActionUnlockDialog']],
  ['is not shown over the scene that she has gone to', true, false, []],
  ['waits for what she has opened', false, true, ['vSettingDialog']],
])('a new action %s', (_how, bLeaves, bOpensSettings, dialogs) => {
  const { game } = merge(1, 2);
  vi.spyOn(mgrDirector, 'isChangingScene').mockReturnValue(bLeaves);
  if (bOpensSettings) mgrDirector.openDialog('vSettingDialog');
  game.wait(2);
  expect(DialogBase.ShowingDialog).toEqual(dialogs);
});

test('a level that a new step brings is celebrated, also when she leaves while its experience still flies', () => {
  const game = freshDanceFloor();
  mgrPlayer._setItemAmount(Const.ITEM_ID_SYNTHETISE_MAT, 1);
  mgrPlayer._setItemAmount(Const.ITEM_ID_INTERACTION_EXP, rowsOf('role_level_db')[0].upgradeExp - 1);
  const scene = game.openScene<vSynthetiseScene>('vSynthetiseScene');
  press(scene.buttonCreate);
  game.wait(0.3);
  expect(DialogBase.ShowingDialog).toEqual([]);
  game.openScene('vDanceEditorScene');
  expect(DialogBase.ShowingDialog).toEqual(['vRoleLevelUpDialog']);
});

test('a hint that falls into the flight of a new step leaves it unseen until it lands', () => {
  const game = freshDanceFloor();
  mgrPlayer._setItemAmount(Const.ITEM_ID_SYNTHETISE_MAT, 2);
  // With the one that she has from the start it makes a pair.
  mgrMerge.buy(1, 1);
  const scene = game.openScene<vSynthetiseScene>('vSynthetiseScene');
  const sizeOf = (place: number): number => {
    const tiles = scene.imageSoilContainer.children.filter((child) => child instanceof vSynthetiseItem);
    return tiles.find(({ soilIndex }) => soilIndex === place)!.nodeResource!.scaleX;
  };
  game.wait(2);
  game.playUntil(() => sizeOf(1) > 1);
  game.wait(1.7);
  press(scene.buttonCreate);
  game.playUntil(() => sizeOf(1) > 1);
  expect(sizeOf(3)).toBe(0);
  game.wait(1);
  expect(sizeOf(3)).toBe(1);
});
