/*
 * Drives the dress-up panel as a player would and checks what is saved, which scene follows and
 * how the avatar looks. Each test gets a fresh wardrobe; `openPanel` then sets up a room, an
 * avatar and a camera for the panel, and `putOn` picks a piece from its list. Time moves through
 * `game.wait`, so a test must wait before it looks at loads, slides and turns.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { Texture2D } from '../../../engine/2d';
import { storage } from '../../../engine/core';
import { CameraFollow, mgrCfg } from '../../../script/qzframework';
import { mgrTip } from '../../../script/qzframework/view';
import { PartType } from '../../avatar/partType';
import { RoleAvatar } from '../../avatar/roleAvatar';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { mgrRole } from '../../economy/mgrRole';
import { mgrOfflinePvp } from '../../rankings/mgrOfflinePvp';
import { cellsIn, press } from '../../testing/freshStage';
import { freshWardrobe } from '../../testing/freshWardrobe';
import { mgrPart } from '../mgrPart';

import { type RoomDialogContext, vRoomDialog } from './vRoomDialog';
import type { vRoomPart } from './vRoomPart';
import type { vTakePhotoDialog } from './vTakePhotoDialog';

// A shot needs a graphics card.
vi.mock('../../../script/qzframework/tools/photo', async (original) => ({
  ...(await original<object>()),
  // One pixel of four bytes is enough. Each call makes a new texture, so a test can tell by
  // identity which shot was chosen.
  takeAPhoto: () => Texture2D.fromPixels(new Uint8Array(4), 1, 1),
}));

/**
 * Hair and dress go on at once, while the wings are not hers and need a video first.
 */
const [HAIR, DRESS, WINGS] = [11001, 12001, 18003];
let game: ReturnType<typeof freshWardrobe>;
beforeEach(() => {
  game = freshWardrobe();
  // The votes are otherwise random; a fixed 4 lets the contest score be checked exactly.
  vi.spyOn(mgrOfflinePvp, 'getRanomVoteCount').mockReturnValue(4);
});

function openPanel(mode: Partial<RoomDialogContext>): vRoomDialog {
  const room = game.openRoom();
  const avatar = room.scene3DBack!.addChild(new RoleAvatar());
  const cameraFollow = room.cameraBack.getScript(CameraFollow)!;
  // `mode` is spread last, so a test can also replace the defaults.
  const panel = room.addChild(new vRoomDialog({ avatar, cameraFollow, contest: mgrOfflinePvp, ...mode }));
  game.wait(1);
  return panel;
}

function putOn(panel: vRoomDialog, partId: number): void {
  // The list has to show the piece's type before the piece is picked from it.
  panel.onSelectType(mgrCfg.get_from_part_db(partId)!.type);
  panel.onSelectPart(partId);
  game.wait(0.5);
}

/**
 * Keeps every scene change asked for, so leaving twice would show up as two names.
 */
const scenesAskedFor = () => game.takeShown('warpSceneWidthEffect').map(([name]) => name);

describe.each<[string, Partial<RoomDialogContext>, string]>([
  ['free wear', { backSceneName: 'vHubScene' }, 'vHubScene'],
  ['the contest', { bJoin: true }, 'vPvpScene'],
])('%s', (_mode, mode, nextScene) => {
  test.each<[string, (panel: vRoomDialog) => void]>([
    ['she only watches', () => {}],
    ['she confirms again', (panel) => press(panel.buttonSummit)],
    ['she tries on more during the show', (panel) => putOn(panel, DRESS)],
  ])('saves the confirmed outfit and is left once when %s', (_case, meanwhile) => {
    // The hair is confirmed, then something happens half a second into the show, and the long wait
    // lets the show end. The dress put on in the third case comes after the confirmation, so it
    // must not be saved.
    const panel = openPanel(mode);
    putOn(panel, HAIR);
    press(panel.buttonSummit);
    game.wait(0.5);
    meanwhile(panel);
    game.wait(6);
    expect(panel.destroyed).toBe(true);
    expect(scenesAskedFor()).toEqual([nextScene]);
    expect(game.saved().mgr_part.mainPartIds).toContain(HAIR);
    expect(game.saved().mgr_part.mainPartIds).not.toContain(DRESS);
    // Four, not eight: confirming again during the show must not enter the outfit and add the
    // votes a second time.
    if ('bJoin' in mode) expect(mgrOfflinePvp.getPlayerData()!.score).toBe(4);
  });

  test('saves nothing on the way back', () => {
    const panel = openPanel(mode);
    putOn(panel, HAIR);
    game.send('MSG_CLOSE_ROOM_DILAOG');
    expect(scenesAskedFor()).toEqual([nextScene]);
    expect(mgrPart.getLastClothes()).toEqual([]);
  });
});

test('dressing again in the same room begins with the saved outfit, without what she took from the last try', () => {
  const panel = openPanel({});
  const saved = panel.avatar.getPartIds();
  // Put straight on the avatar, past the panel, as pieces that she wears but has not saved.
  for (const partId of [HAIR, WINGS]) panel.avatar.fillByPartIds([partId]);
  game.wait(0.5);
  game.send('MSG_CLOSE_ROOM_DILAOG');
  // Leaving does not undress her; the pieces come off only when the next panel opens on the same
  // avatar.
  expect(panel.avatar.getPartIds()).toEqual(expect.arrayContaining([HAIR, WINGS]));
  const { avatar, cameraFollow, contest } = panel.context;
  game.openRoom().addChild(new vRoomDialog({ avatar, cameraFollow, contest }));
  game.wait(1);
  expect(avatar.getPartIds()).toEqual(saved);
});

test('a piece that is not hers goes on after a video, and stays in the outfit without becoming hers', () => {
  const panel = openPanel({ stageId: 1 });
  putOn(panel, WINGS);
  expect(panel.isSelectPart(WINGS)).toBe(false);
  game.watchVideo();
  game.wait(0.5);
  press(panel.buttonSummit);
  // A commission shows the result at once, without a show to wait for.
  expect(scenesAskedFor()).toEqual(['vStageNormalSettlementScene']);
  expect(mgrPart.getLastClothes()).toContain(WINGS);
  expect(mgrPlayer.getItemAmount(WINGS)).toBe(0);
});

test.each(['MSG_AD_EVENT_SUCCESSD', 'MSG_AD_FAILED_TRY_SUCCESSED'] as const)(
  'a piece that she has kept on since she borrowed it stays on when she may try it again, by %s',
  (message) => {
    const panel = openPanel({ stageId: 1 });
    // She wears the wings before the panel hears of them, like a piece borrowed on an earlier
    // visit.
    panel.avatar.fillByPartIds([WINGS]);
    game.wait(0.5);
    panel.onSelectType(PartType.backDec);
    panel.onSelectPart(WINGS);
    if (message === 'MSG_AD_EVENT_SUCCESSD') game.watchVideo();
    else game.send(message, { partId: WINGS });
    game.wait(0.5);
    // Both must hold: the piece counts as tried on, and picking it again has not taken it off.
    expect(panel.isTry(WINGS)).toBe(true);
    expect(panel.isSelectPart(WINGS)).toBe(true);
  },
);

test('after a reset the marks and the score are those of her plain clothes', () => {
  const panel = openPanel({ stageId: 1 });
  const plain = panel.progressBarTargeScore.progress;
  putOn(panel, DRESS);
  game.wait(1);
  const marked = () =>
    cellsIn<vRoomPart>(panel.boxPartList).filter((cell) => cell.spriteSelected.visible).length;
  expect(panel.progressBarTargeScore.progress).toBeGreaterThan(plain);
  expect(marked()).toBe(1);
  press(panel.buttonReset);
  game.wait(1);
  expect(panel.progressBarTargeScore.progress).toBe(plain);
  // No mark is left, since the plain pieces that replace what she wore are not in the list:
  // `listParts` leaves out the default of each type.
  expect(marked()).toBe(0);
});

test.each([
  ['room', false],
  ['no room, which she is told', true],
])('the chosen one of three shots goes to the wall on a device with %s', (_case, bFull) => {
  const hung = game.hear('MSG_REFRESH_ROOM_PHOTO');
  const panel = openPanel({});
  // Answers in place of the room scene, which tells where on the screen the photo flies to.
  panel.registerListeners({ MSG_GET_ROOM_PHOTO_FLY: ({ callback }) => callback({ x: 0, y: 0 }) });
  press(panel.buttonCamera);
  const dialog = game.shownDialog<vTakePhotoDialog>();
  // One tap more than there are places; the fourth must not add a photo.
  for (let tap = 0; tap < 4; tap++) press(dialog.buttonCamera);
  game.wait(1);
  // Only the photo's key fails. Writes under other keys are dropped without an error while the
  // mock stands.
  if (bFull)
    vi.spyOn(storage, 'setItem').mockImplementation((key) => {
      if (key === 'roomphoto') throw new Error('full');
    });
  // The second choice comes while the first photo is on its way and must be ignored. Slots count
  // from 1, so slot 2 is `photos[1]`, and the wall is refreshed once.
  for (const slot of [2, 3]) {
    dialog.selectPhoto(slot);
    press(dialog.buttonSure);
  }
  game.wait(2);
  expect(dialog.photos).toHaveLength(3);
  expect(hung).toHaveLength(1);
  expect(dialog.destroyed).toBe(true);
  // Holds on the full device too: the photo can be used in this session even though it could not
  // be stored.
  expect(mgrRole.parsePhoto('roomphoto')).toBe(dialog.photos[1].tex2d);
  expect(mgrTip.showMsgTip).toHaveBeenCalledTimes(bFull ? 1 : 0);
});

test('a button that its own click has sent away comes back in full size', () => {
  const { buttonCamera } = openPanel({});
  const { x } = buttonCamera.__node;
  // The click slides the button out while it may still be scaled by the touch. Coming back must
  // restore both place and size.
  game.touch(buttonCamera);
  const dialog = game.shownDialog<vTakePhotoDialog>();
  expect(buttonCamera.__node.x).toBeLessThan(x);
  dialog.closeDialog();
  game.wait(1);
  expect(buttonCamera.__node).toMatchObject({ x, scaleX: 1 });
});

test.each<[string, (panel: vRoomDialog) => void]>([
  ['another list', (panel) => panel.onSelectType(PartType.hair)],
  ['the show', (panel) => press(panel.buttonSummit)],
  ['the way back', () => game.send('MSG_CLOSE_ROOM_DILAOG')],
])('she turns round for back pieces, and faces the front again for %s', (_case, next) => {
  const panel = openPanel({ backSceneName: 'vHubScene' });
  const { transform } = panel.avatar;
  // The y part of a rotation quaternion is the sine of half the angle: 0 facing the front, 1 after
  // a half turn. The sign depends on the way she turned, hence `Math.abs`. Above 0.9 means a turn
  // of more than about 128 degrees.
  const turned = () => Math.abs(transform.localRotation.y);
  panel.onSelectType(PartType.backDec);
  game.wait(1);
  expect(turned()).toBeGreaterThan(0.9);
  next(panel);
  game.wait(1);
  expect(turned()).toBeCloseTo(0);
});
