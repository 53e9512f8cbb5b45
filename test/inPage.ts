/*
 * Puts some of the game's modules on `window.inside`, where the functions that tests run in the
 * page through `evaluate` can reach them. The type of `Window` is derived from the object itself,
 * so an entry added there is known to the tests at once.
 */
import { stage } from '../engine/2d';
import { frame } from '../engine/core';
import { vHubScene } from '../game/hub/view/vHubScene';
import { mgrLearn } from '../game/quiz/mgrLearn';
import { vMergeScene } from '../game/room/view/vMergeScene';
import { ConvertToScreenPos, findNode, mgrCfg } from '../script/qzframework';
import { mgrDirector, mgrTip } from '../script/qzframework/view';
import { vLoadingScene } from '../script/start/vLoadingScene';

/** What some tests look into, where the screen alone doesn't tell enough. */
const inside = {
  ConvertToScreenPos,
  findNode,
  frame,
  mgrCfg,
  mgrDirector,
  mgrLearn,
  mgrTip,
  stage,
  vHubScene,
  vLoadingScene,
  vMergeScene,
};
Object.assign(window, { inside });

declare global {
  interface Window {
    inside: typeof inside;
  }
}
