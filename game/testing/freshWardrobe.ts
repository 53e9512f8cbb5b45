import { vi } from 'vitest';
import { Node2D, stage } from '../../engine/2d';
import * as engine3d from '../../engine/3d';
import { loader } from '../../engine/core';
import { type Manager, mgrLoader, useDrawing } from '../../script/qzframework';
import { mgrGuide, mgrTip, ViewBase } from '../../script/qzframework/view';
import { duePrizes } from '../economy/duePrizes';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrRole } from '../economy/mgrRole';
import { mgrAd } from '../platform/mgrAd';
import { mgrCop } from '../platform/mgrCop';
import { mgrSdk } from '../platform/mgrSdk';
import { mgrOfflinePvp } from '../rankings/mgrOfflinePvp';
import { views } from '../views';
import { mgrPart } from '../wardrobe/mgrPart';
import { mgrStage } from '../wardrobe/mgrStage';
import { mgrWishPool } from '../wardrobe/mgrWishPool';
import { freshGame } from './freshGame';
import { freshStage } from './freshStage';

const CLIP_SECONDS = 3;
const MANAGERS = [mgrPlayer, mgrAd, mgrCop, mgrStage, mgrOfflinePvp, mgrPart, mgrWishPool, mgrRole];

function clearStage(): void {
  for (const child of [...stage.root.children]) if (child instanceof ViewBase) child.destroy();
}

/** A fresh stage on which the real heroine dresses and moves: her models are empty, her clips last three seconds. */
export function freshWardrobe(more: (typeof Manager)[] = []) {
  const game = freshStage([...MANAGERS, ...more], views);
  vi.spyOn(mgrTip, 'addGotItemTip').mockImplementation(() => {});
  vi.spyOn(mgrGuide, 'startGuide').mockImplementation(() => {});
  vi.spyOn(mgrAd, 'preCheckCanTriggerAdEvent').mockReturnValue(true);
  mgrPlayer.setUid('me');
  mgrPlayer.bRenamePlayerName = true;
  useDrawing(engine3d);
  clearStage();
  const loadFile = vi.mocked(loader.load).getMockImplementation()!;
  vi.mocked(loader.load).mockImplementation((path, type, done) => {
    if (type === 'clip') done?.(new engine3d.AnimationClip(CLIP_SECONDS, /idle|move/.test(path), []));
    else loadFile(path, type, done);
  });
  vi.spyOn(mgrLoader, 'loadModeWithModeId').mockImplementation((_id, done) => done(true));
  vi.spyOn(mgrLoader, 'getModeWithModeId').mockImplementation(() => new engine3d.Node3D());
  const openAdv = vi.spyOn(mgrSdk, 'openAdv').mockImplementation(() => {});
  return {
    ...game,
    /** Puts a scene on the stage, without the director's change of scenes. */
    open<Scene extends ViewBase>(scene: Scene): Scene {
      stage.root.addChild(scene).pos(stage.width / 2, stage.height / 2);
      game.wait(2);
      return scene;
    },
    /** A view with nothing but a 3D scene. */
    openRoom(): ViewBase {
      const room = stage.root.addChild(new ViewBase({}));
      room.nodeResource = room.addChild(new Node2D());
      room.initScene3DBack();
      return room;
    },
    /** The page is closed and opened again, and she comes to the hub. */
    restart(): void {
      clearStage();
      freshGame(MANAGERS, game.saved());
      duePrizes.payAll();
    },
    /** The video that was asked for last is seen to its end. */
    watchVideo: () => mgrAd.onMsgSdkOpenAdvResult({ code: 1, userData: openAdv.mock.lastCall![1] }),
  };
}
