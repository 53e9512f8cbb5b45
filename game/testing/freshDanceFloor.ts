/*
 * Builds on the wardrobe fixture a stage for tests that dance. Managers, dance list and clip
 * lengths are real, while light, photos, video recording and the offer after a dance are replaced.
 * What it returns adds two helpers to the game: one plays on until a condition holds, the other
 * opens a scene and uses the first to wait for it.
 */
import { readFileSync } from 'node:fs';
import { vi } from 'vitest';
import { Texture2D } from '../../engine/2d';
import { AnimationClip } from '../../engine/3d';
import type { ClipFile } from '../../engine/clipFile';
import { loader } from '../../engine/core';
import type { Manager } from '../../script/qzframework';
import * as photos from '../../script/qzframework/tools/photo';
import { mgrDirector, SceneBase, type SceneName, ViewBase } from '../../script/qzframework/view';
import * as hubStage from '../avatar/hubStage';
import { managers } from '../managers';
import { mgrAdExtract } from '../platform/mgrAdExtract';
import { freshWardrobe } from './freshWardrobe';

const readJson = (path: string) => JSON.parse(readFileSync(path, 'utf8'));

/** A fresh stage on which the real heroine dances the real dances: her clips move nothing, but last as in the game. */
export function freshDanceFloor(more: (typeof Manager)[] = []) {
  const { mgrChannel, mgrDance, mgrDanceEditor, mgrMerge, mgrOfflineDanceRank } = managers;
  const game = freshWardrobe([mgrChannel, mgrDance, mgrMerge, mgrDanceEditor, mgrOfflineDanceRank, ...more]);
  mgrDance.setDanceTemplates(readJson('res/cfg/danceInfo.json'));
  // Taken before it is replaced: the new loader handles clips and passes all other types on to
  // this one.
  const loadFile = vi.mocked(loader.load).getMockImplementation()!;
  vi.mocked(loader.load).mockImplementation((path, type, done) => {
    if (type !== 'clip') return loadFile(path, type, done);
    const { seconds, loop }: ClipFile = readJson(loader.resolve(path));
    // The empty list means a clip without any movement; length and looping come from the real
    // file.
    done?.(new AnimationClip(seconds, loop, []));
  });
  vi.mocked(ViewBase.prototype.add3DEffectAtFront).mockRestore();
  vi.spyOn(hubStage, 'waitForLight').mockImplementation((_view, done) => done());
  // Two pixels by one, at four bytes each, make the 8 bytes.
  vi.spyOn(photos, 'takeAPhoto').mockImplementation(() => Texture2D.fromPixels(new Uint8Array(8), 2, 1));
  vi.spyOn(mgrChannel, 'canUseVideoRecord').mockReturnValue(false);
  vi.spyOn(mgrAdExtract, 'offerAfterSettlement').mockImplementation(() => {});

  /** Plays on step by step, for two minutes at most. */
  function playUntil(isTrue: () => unknown): void {
    for (let step = 0; !isTrue(); step++) {
      // 120 times 60 steps of 1/60 s are the two minutes. The error prints the source of the
      // condition, which tells what was awaited.
      if (step > 120 * 60) throw new Error(`It never came to ${isTrue}`);
      game.wait(1 / 60);
    }
  }
  return {
    ...game,
    playUntil,
    /** Changes to a scene, also from one of the same name. */
    openScene<Scene>(name: SceneName, context: object = {}): Scene {
      // Forgetting the name of the current scene lets the director open one of the same name
      // again.
      SceneBase.showingSceneName = null;
      mgrDirector.open2DScene(name as 'vHubScene', context);
      // Loading needs game time too, so the clock runs until the director has no scene on its way;
      // only then is the new one in the layer.
      playUntil(() => !mgrDirector.__loadingSceneName);
      return mgrDirector.Layer2DScene.getChildAt(0) as Scene;
    },
  };
}
