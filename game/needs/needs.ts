import { mgrCfg } from '../../script/qzframework';
import { mgrDirector } from '../../script/qzframework/view';
import { mgrDance } from '../dance/mgrDance';
import { mgrLearn } from '../quiz/mgrLearn';
import { mgrEating } from '../room/mgrEating';
import { mgrWork } from '../room/mgrWork';
import { vMergeScene } from '../room/view/vMergeScene';

/** Her needs, by the names that contexts use. */
export const NEEDS = ['eating', 'work', 'learn', 'dance'] as const;
export type Need = (typeof NEEDS)[number];

/** A need's gauge in units, brought up to date. */
export const readNeed: Record<Need, () => number> = {
  eating: () => mgrEating.getProgress(),
  work: () => mgrWork.getProgress(),
  learn: () => mgrLearn.getProgress(),
  dance: () => mgrDance.getProgress(),
};

const TABLES = {
  eating: 'eat_config_db',
  work: 'work_config_db',
  learn: 'learn_config_db',
  dance: 'dance_config_db',
} as const;

/** The same in percent; the eating potion may lift it above 100. */
export function percentOfNeed(need: Need): number {
  return (readNeed[need]() / mgrCfg.get(TABLES[need], 1).totalProgress) * 100;
}

/** Takes her to where a need is met: in the open room she walks, otherwise the scene changes. */
export function goToNeed(need: Need): void {
  const room = vMergeScene.instance;
  if (need === 'dance') mgrDirector.warpSceneWidthEffect('vDanceScene');
  else if (room) room.sendMsg(`MSG_MERGE_SCENE_WARP_TO_${need.toUpperCase()}`);
  else mgrDirector.warpSceneWidthEffect('vMergeScene', { sceneName: need });
}
