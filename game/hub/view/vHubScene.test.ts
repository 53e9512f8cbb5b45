import { beforeEach, expect, test, vi } from 'vitest';
import { Texture2D } from '../../../engine/2d';
import { CameraFollow, E_CAMERA_MODE, mgrSound, type ScaleButton } from '../../../script/qzframework';
import { DancePlayer } from '../../dance/dancePlayer';
import { composeDance } from '../../dance_actions/danceComposer';
import { mgrDanceEditor } from '../../dance_actions/mgrDanceEditor';
import type { vDanceBagDialog } from '../../dance_actions/view/vDanceBagDialog';
import type { vDanceBagItem } from '../../dance_actions/view/vDanceBagItem';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { mgrCop } from '../../platform/mgrCop';
import { mgrEating } from '../../room/mgrEating';
import { freshScenes } from '../../testing/freshScenes';
import { cellsIn, press } from '../../testing/freshStage';
import { mgrPart } from '../../wardrobe/mgrPart';
import { HUB_ROLE_STATE } from '../hubMoods';
import type { vHubScene } from './vHubScene';

const MUSIC = 7;

let game: ReturnType<typeof freshScenes>;
let hub: vHubScene;
beforeEach(() => {
  game = freshScenes();
  hub = game.arrive('vHubScene');
});

/** Saves a dance of three actions with an effect, and plays it from her bags. Answers its clips. */
function replay(): string[] {
  const danceTemplate = composeDance({ id: 1, name: '', danceAnis: [] }, [4101, 4201, 4102], 'e_wt_heart');
  const photo = Texture2D.fromPixels(new Uint8Array(4), 1, 1);
  mgrDanceEditor.saveBagData(1, { photo, danceTemplate, musicId: MUSIC });
  press(hub.buttonDanceSaved);
  const [bag] = cellsIn<vDanceBagItem>(game.shownDialog<vDanceBagDialog>().boxList);
  press(bag.buttonPlay);
  game.wait(1);
  return danceTemplate.danceAnis.map(({ animationId }) => animationId);
}

function poke(): void {
  game.tap(hub, 'Click_head');
  expect(hub.roleStManager.getCurState()).toBe(HUB_ROLE_STATE.interacting);
}

test.each<[string, () => void]>([
  ['she is left alone', () => {}],
  ['she is poked in the middle of it', poke],
])('a saved dance is danced to its end and gives the camera back when %s', (_case, meanwhile) => {
  const sound = vi.spyOn(mgrSound, 'play');
  const perform = vi.spyOn(hub.avatar, 'perform');
  const camera = hub.cameraBack.getScript(CameraFollow)!;
  const clips = replay();
  expect(sound).toHaveBeenCalledWith(MUSIC);
  expect(camera.lookMode).toBe(E_CAMERA_MODE.targetDistance);
  expect(hub.avatar.linkedModels).toHaveLength(1);
  meanwhile();
  game.playUntil(() => camera.lookMode === E_CAMERA_MODE.fixMode);
  game.wait(0.1);
  expect(perform.mock.calls.map(([clip]) => clip)).toEqual(clips);
  expect(hub.roleStManager.getCurState()).toBe(HUB_ROLE_STATE.idle);
  expect(hub.avatar.linkedModels).toEqual([]);
});

test('a dance that another one cuts short takes its effect with it', () => {
  replay();
  game.send('MSG_PLAY_CUSTOM_DANCE', { bagId: 1 });
  game.wait(1);
  expect(hub.avatar.linkedModels).toHaveLength(1);
});

test('a dance ends with the hub that shows it; an empty bag brings none', () => {
  game.send('MSG_PLAY_CUSTOM_DANCE', { bagId: 2 });
  game.wait(0.1);
  expect(hub.roleStManager.getCurState()).not.toBe(HUB_ROLE_STATE.inCustomDance);
  replay();
  const destroy = vi.spyOn(DancePlayer.prototype, 'destroy');
  hub.destroy();
  expect(destroy).toHaveBeenCalled();
});

test('a press beside her or on a dialog is no poke', () => {
  const pokes = game.hear('MSG_CLICK_ROLE');
  game.tap(hub, 'dimian');
  press(hub.buttonDanceSaved);
  game.wait(1);
  game.tap(hub, 'Click_foot');
  expect(pokes).toEqual([]);
});

test('the bubble leads to where her need is met', () => {
  vi.spyOn(mgrEating, 'getProgress').mockReturnValue(0);
  game.playUntil(() => hub.roleStManager.getCurState() === HUB_ROLE_STATE.hungry);
  press(hub.buttonTipIcon);
  expect(game.takeShown('warpSceneWidthEffect')).toEqual([['vMergeScene', { sceneName: 'eating' }]]);
});

test.each([
  ['https://example.org/notice', true],
  ['http://example.org/notice', false],
])('a notice at %s has a button: %s', (url, isShown) => {
  mgrCop.onReceiveSdkCop(JSON.stringify({ url_nortice: url }));
  game.wait(1);
  expect(hub.member<ScaleButton>('buttonNotice').__node.visible).toBe(isShown);
});

test('the book opens at the suit whose reward its dot calls for', () => {
  const [taken, waiting] = mgrPart.getSuitDatas();
  for (const partId of [...taken.partIds, ...waiting.partIds]) mgrPlayer.addItemAmount(partId, 1, '');
  mgrPart.obtainSuitReward(taken.id);
  press(hub.member<ScaleButton>('buttonIllustrateHandbook'));
  expect(game.takeShown('warpSceneWidthEffect')).toEqual([['vIllustrateScene', { suitId: waiting.id }]]);
});
