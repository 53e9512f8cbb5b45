/*
 * Plays the room as a player would: each test arrives in a fresh scene, taps buttons or 3D
 * objects, sends messages, lets game time run and then looks at dialogs, buttons and managers.
 * Time passes only through the `game` helper, so the waits between steps decide how far walks,
 * flights and timers have come. Several tests interrupt one thing with another, to prove that a
 * late callback or a closed place does no harm.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { MeshRenderer } from '../../../engine/3d';
import { Const, findNode, mgrCfg } from '../../../script/qzframework';
import { DialogBase, mgrDirector, mgrGuide } from '../../../script/qzframework/view';
import * as hubStage from '../../avatar/hubStage';
import type { SceneMaterial } from '../../avatar/material/sceneMaterial';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { mgrRole } from '../../economy/mgrRole';
import { mgrLearn } from '../../quiz/mgrLearn';
import { vLearnDialog } from '../../quiz/view/vLearnDialog';
import { freshScenes } from '../../testing/freshScenes';
import { press } from '../../testing/freshStage';
import { mgrStage } from '../../wardrobe/mgrStage';
import { vRoomDialog } from '../../wardrobe/view/vRoomDialog';
import { ROOM_PHOTO, type vTakePhotoDialog } from '../../wardrobe/view/vTakePhotoDialog';
import { mgrEating } from '../mgrEating';
import { mgrWork } from '../mgrWork';
import { E_MERGE_STATE } from '../roomStates';
import { FoodTable } from './foodTable';
import type { vMonsterPreviewDialog } from './monster/vMonsterPreviewDialog';
import type { vMergeScene } from './vMergeScene';

const { ITEM_ID_INTERACTION_WORK: WORK_POTION } = Const;

let game: ReturnType<typeof freshScenes>;
beforeEach(() => {
  game = freshScenes();
});

/**
 * Reads the texture straight from the mesh of the frame in the room model, so the tests see what
 * is drawn and not merely what is stored.
 */
const pictureOnFrame = ({ stage: { roomModel } }: vMergeScene) =>
  (findNode('p1_photo01', roomModel)!.getComponent(MeshRenderer)!.sharedMaterial as SceneMaterial)
    .albedoTexture;
/**
 * Undefined while she is not at the dressing corner, which one of the tests below relies on to
 * tell that she got there.
 */
const panelOf = ({ nodeResource }: vMergeScene) =>
  nodeResource!.children.find((node) => node instanceof vRoomDialog)!;

test.each([0, 1])('the curtain stays shut while light map %i of the room is on its way', (late) => {
  const room = game.arrive<vMergeScene>('vMergeScene');
  // From here on the real wait for the light runs. The mock is lifted after the arrival, so the
  // scene itself still opened without light maps.
  vi.mocked(hubStage.waitForLight).mockRestore();
  const maps: (object | undefined)[] = [{}, {}];
  maps[late] = undefined;
  // The getters read `maps` at each call, so filling the gap later is seen by the wait that
  // already runs. With `late` 1 the room starts with the first map and lacks the second.
  Object.assign(room.scene3DBack!, { lightmaps: [() => maps[0], () => maps[1]] });
  const openCurtain = vi.fn();
  room.customWait(openCurtain);
  game.wait(2);
  expect(openCurtain).not.toHaveBeenCalled();
  maps[late] = {};
  game.wait(1);
  expect(openCurtain).toHaveBeenCalledOnce();
});

test('the photo that she chooses flies into the frame, and hangs there at her next visit', () => {
  const room = game.arrive<vMergeScene>('vMergeScene', { sceneName: 'replacement' });
  press(panelOf(room).buttonCamera);
  const dialog = game.shownDialog<vTakePhotoDialog>();
  for (let shot = 0; shot < 3; shot++) press(dialog.buttonCamera);
  game.wait(1);
  dialog.selectPhoto(2);
  // `selectPhoto` counts from 1 and the array from 0, so photo 2 is `photos[1]`.
  const chosen = dialog.photos[1].tex2d;
  press(dialog.buttonSure);
  // Right after the button the photo is still on its way; the frame changes only when it lands,
  // within the two seconds below.
  expect(pictureOnFrame(room)).not.toBe(chosen);
  game.wait(2);
  expect(pictureOnFrame(room)).toBe(chosen);
  expect(DialogBase.ShowingDialog).toEqual([]);
  expect(room.buttonBack.__node.visible).toBe(true);
  // `toBe` compares identity: the new scene must hang up the very texture that the role manager
  // gives for the stored photo.
  expect(pictureOnFrame(game.arrive('vMergeScene'))).toBe(mgrRole.parsePhoto(ROOM_PHOTO));
});

test.each([
  ['is drunk when she is tired', 1, { rests: true, stock: 0 }],
  ['is kept when she is fresh', 0, { rests: false, stock: 1 }],
])("the potion of the counter's video %s", (_what, tired, expected) => {
  // With an empty stock, what is left at the end comes from the video alone: 1 when it is kept, 0
  // when it is drunk.
  mgrPlayer._setItemAmount(WORK_POTION, 0);
  const room = game.arrive<vMergeScene>('vMergeScene', { sceneName: 'work' });
  // Tired means a full gauge, fresh means 0. From 0 the progress cannot fall, so `rests` is false
  // in the second case.
  const fatigue = tired * mgrCfg.get_from_work_config_db(1)!.totalProgress;
  mgrWork.progress = fatigue;
  press(room.buttonWorkPotion);
  game.watchVideo();
  expect({ rests: mgrWork.progress < fatigue, stock: mgrPlayer.getItemAmount(WORK_POTION) }).toEqual(
    expected,
  );
  // The potion of the counter must leave the gauge of the meals alone.
  expect(mgrEating.progress).toBe(0);
});

test('free wear from the counter leads back to the counter, with its buttons', () => {
  // Until her first commission the dressing corner has no way back.
  mgrStage.stageProgress = 1;
  const room = game.arrive<vMergeScene>('vMergeScene', { sceneName: 'work' });
  press(room.buttonReplacementWork);
  game.wait(4);
  expect(panelOf(room)).toBeDefined();
  expect(room.buttonWorkPotion.__node.visible).toBe(false);
  press(room.buttonBack);
  game.wait(4);
  expect(room.machine.getCurState()).toBe(E_MERGE_STATE.work);
  expect(room.buttonWorkPotion.__node.visible).toBe(true);
});

test('a meal that she walks away from, while the table still turns, disturbs nothing at the counter', () => {
  const room = game.arrive<vMergeScene>('vMergeScene');
  const eat = vi.spyOn(mgrEating, 'eatFood');
  // The table does not turn by itself here: its callback is kept, and the test decides when the
  // turn ends.
  const turn = vi.spyOn(FoodTable.prototype, 'turnTo').mockImplementation(() => {});
  vi.spyOn(FoodTable.prototype, 'plateNearest').mockReturnValue('shiwu_panzi01');
  game.tap(room, 'shiwu');
  // The second argument of the first call is what the table would call when it has turned.
  const [[, hasTurned]] = turn.mock.calls;
  game.send('MSG_MERGE_SCENE_WARP_TO_WORK');
  game.wait(4);
  // The turn ends when she is already at the counter. The meal must notice that she has left and
  // neither eat nor touch the back button.
  hasTurned();
  game.wait(6);
  expect(eat.mock.calls).toEqual([]);
  expect(room.buttonBack.__node.visible).toBe(true);
});

test('the poster takes a tap while she is at the counter, and none once she walks away', () => {
  const room = game.arrive<vMergeScene>('vMergeScene', { sceneName: 'work' });
  game.tap(room, 'renwu');
  expect(DialogBase.ShowingDialog).toEqual(['vMonsterPreviewDialog']);
  press(game.shownDialog<vMonsterPreviewDialog>().buttonClose);
  game.wait(1);
  game.send('MSG_MERGE_SCENE_WARP_TO_LEARN');
  // Long enough for some ticks of the room, which take 0.016 s each: leaving the counter ends its
  // ray check, so the tap below finds nothing.
  game.wait(0.1);
  game.tap(room, 'renwu');
  expect(DialogBase.ShowingDialog).toEqual([]);
});

test('enough stars at the desk bring the offer of the exam, and declining it brings practice back without them', () => {
  const room = game.arrive<vMergeScene>('vMergeScene', { sceneName: 'learn' });
  // Looked up anew at each call, because the panel goes away for the offer and comes back
  // afterwards.
  const panel = () => room.nodeResource!.children.find((node) => node instanceof vLearnDialog);
  mgrLearn.collectionStar(99);
  panel()!.refreshLearnLevel();
  game.wait(4);
  expect(DialogBase.ShowingDialog).toEqual(['vLearnUPgradeTipDialog']);
  expect(panel()).toBeUndefined();
  press(room.buttonBack);
  game.wait(1);
  // Declining costs the stars; otherwise the offer would return at once.
  expect(mgrLearn.curStarCount).toBe(0);
  expect(panel()).toBeDefined();
});

test('the offer of the exam waits for what she has opened while her badge called', () => {
  const room = game.arrive<vMergeScene>('vMergeScene', { sceneName: 'learn' });
  mgrLearn.collectionStar(99);
  room.nodeResource!.children.find((node) => node instanceof vLearnDialog)!.refreshLearnLevel();
  game.wait(1);
  // Opened in the gap between reaching the stars and the offer, which must then hold back until
  // this dialog closes.
  const opened = mgrDirector.openDialog('vSettingDialog')!;
  game.wait(4);
  expect(DialogBase.ShowingDialog).toEqual(['vSettingDialog']);
  opened.closeDialog(true);
  game.wait(1);
  expect(DialogBase.ShowingDialog).toEqual(['vLearnUPgradeTipDialog']);
});

test('who comes for the special monster is not held up by a lesson', () => {
  const special = { sceneName: 'work', bStartSpecialMonsterTask: true };
  // The spy is set before the arrival, since the counter decides about the lesson as soon as she
  // enters it.
  const startGuide = vi.spyOn(mgrGuide, 'startGuide');
  game.arrive<vMergeScene>('vMergeScene', special);
  expect(startGuide).not.toHaveBeenCalled();
});
