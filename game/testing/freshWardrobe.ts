import { vi } from 'vitest';
import { Node2D, stage } from '../../engine/2d';
import * as engine3d from '../../engine/3d';
import { loader } from '../../engine/core';
import { mgrLoader, useDrawing } from '../../script/qzframework';
import { ViewBase } from '../../script/qzframework/view';
import { managers } from '../managers';
import { mgrAd } from '../platform/mgrAd';
import { mgrSdk } from '../platform/mgrSdk';
import { views } from '../views';
import { freshStage } from './freshStage';

const CLIP_SECONDS = 3;

/** A fresh stage on which the real heroine dresses and moves: her models are empty, her clips last three seconds. */
export function freshWardrobe() {
  const { mgrPlayer, mgrCop, mgrStage, mgrPart, mgrWishPool, mgrRole, mgrOfflinePvp } = managers;
  const { mgrOfflineNearbyRank } = managers;
  const game = freshStage(
    [mgrPlayer, mgrAd, mgrCop, mgrStage, mgrOfflinePvp, mgrPart, mgrWishPool, mgrOfflineNearbyRank, mgrRole],
    views,
  );
  mgrPlayer.setUid('me');
  mgrPlayer.bRenamePlayerName = true;
  useDrawing(engine3d);
  for (const child of [...stage.root.children]) if (child instanceof ViewBase) child.destroy();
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
    /** A view with nothing but a 3D scene. */
    openRoom(): ViewBase {
      const room = stage.root.addChild(new ViewBase({}));
      room.nodeResource = room.addChild(new Node2D());
      room.initScene3DBack();
      return room;
    },
    /** The video that was asked for last is seen to its end. */
    watchVideo: () => mgrAd.onMsgSdkOpenAdvResult({ code: 1, userData: openAdv.mock.lastCall![1] }),
  };
}
