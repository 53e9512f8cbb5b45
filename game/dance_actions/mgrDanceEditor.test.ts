/*
 * Checks where composed dances are kept, which bags and row places are open, and what remains when
 * a photo can't be stored. Each test starts from a fresh game with a mocked level, since openness
 * is worked out from the level and the lists of manual unlocks.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { Texture2D } from '../../engine/2d';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrRole } from '../economy/mgrRole';
import { mgrSdk } from '../platform/mgrSdk';
import { freshGame } from '../testing/freshGame';
import { mgrDanceEditor } from './mgrDanceEditor';

afterAll(() => vi.restoreAllMocks());

/**
 * Two pixels of four bytes each make the 8 bytes.
 */
const photo = Texture2D.fromPixels(new Uint8Array(8), 2, 1);
const save = (musicId: number) =>
  mgrDanceEditor.saveBagDataAuto({ photo, danceTemplate: { id: 1, name: '', danceAnis: [] }, musicId });
const saved = () =>
  mgrDanceEditor.getPhotoDatas().map((id) => [id, mgrDanceEditor.getPhotoData(id)!.musicId]);

let game: ReturnType<typeof freshGame>;
beforeEach(() => {
  game = freshGame([mgrPlayer, mgrSdk, mgrRole, mgrDanceEditor]);
  // Bags 1 to 3 are open.
  vi.spyOn(mgrRole, 'level', 'get').mockReturnValue(8);
});

// Bags 3, 2 and 1 take 5, 6 and 7 in that order. For 8 none is free, so bag 1 is overwritten and 7
// is gone.
test('dances fill the free bags from the last one down, then the first gives way', () => {
  for (const musicId of [5, 6, 7, 8]) expect(save(musicId)).toBe(true);
  expect(saved()).toEqual([
    [1, 8],
    [2, 6],
    [3, 5],
  ]);
  mgrDanceEditor.deleteBagData(2);
  game.send('MSG_RECORD_RESET');
  expect(mgrDanceEditor.getPhotoDatas()).toEqual([1, 3]);
  save(9);
  expect(mgrDanceEditor.getPhotoData(2)!.musicId).toBe(9);
  expect(mgrDanceEditor.getTextureByBagId(2)).toBe(photo);
});

test('a closed bag takes nothing until a video opens it', () => {
  const dance = { photo, danceTemplate: { id: 1, name: '', danceAnis: [] }, musicId: 5 };
  expect(mgrDanceEditor.saveBagData(4, dance)).toBe(false);
  expect(saved()).toEqual([]);
  mgrDanceEditor.unlockBagId(4);
  // The second call must return early, or the list below would hold 4 twice.
  mgrDanceEditor.unlockBagId(4);
  expect(mgrDanceEditor.saveBagData(4, dance)).toBe(true);
  expect(mgrDanceEditor.manualUnlockBagIds).toEqual([4]);
});

test('places of the row are open from the start, by her level or by a video', () => {
  // `isUnlocked` names its class instead of using `this`, so it can be handed to `map` bare.
  const open = () => [1, 8, 15].map(mgrDanceEditor.isUnlocked);
  vi.spyOn(mgrRole, 'level', 'get').mockReturnValue(1);
  expect(open()).toEqual([true, false, false]);
  mgrDanceEditor.unlockPos(15);
  expect(open()).toEqual([true, false, true]);
  vi.spyOn(mgrRole, 'level', 'get').mockReturnValue(100);
  expect(open()).toEqual([true, true, true]);
});

test('a device without room keeps the dance, and says that its photo is missing', () => {
  vi.spyOn(mgrRole, 'savePhoto').mockReturnValue(false);
  expect(save(5)).toBe(true);
  expect(saved()).toEqual([[3, 5]]);
  // The tip about the photo waits 1.5 seconds, so 2 are enough to see it.
  game.wait(2);
  expect(game.takeShown('showMsgTip')).toEqual([['手机装满了，只存了舞蹈，没存照片']]);
});
