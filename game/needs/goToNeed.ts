import { Tools } from '../../script/qzframework';
import { mgrDirector } from '../../script/qzframework/view';
import type { Need } from './interactionGauge';

const WALKS = {
  eating: 'MSG_MERGE_SCENE_WARP_TO_EATING',
  learn: 'MSG_MERGE_SCENE_WARP_TO_LEARN',
  work: 'MSG_MERGE_SCENE_WARP_TO_WORK',
} as const;

/** Takes her to where a need is met: in the open room she walks, otherwise the scene changes. */
export function goToNeed(need: Need): void {
  if (need === 'dance') mgrDirector.warpSceneWidthEffect('vDanceScene');
  else if (mgrDirector.getCur2DSceneName() === 'vMergeScene') Tools.sendMsg(WALKS[need]);
  else mgrDirector.warpSceneWidthEffect('vMergeScene', { sceneName: need });
}
