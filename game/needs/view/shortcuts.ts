import { type ScaleButton, Tools } from '../../../script/qzframework';
import { mgrDirector } from '../../../script/qzframework/view';
import { mgrSdk } from '../../platform/mgrSdk';

const STATIS = { challenge: 6005, editor: 6006, freeWear: 6007 };

/** The three round buttons at the edge of table, desk, counter and dance hall. Each way leads back to that scene. */
export function bindShortcuts(
  backSceneName: 'vMergeScene' | 'vDanceScene',
  challenge: ScaleButton,
  editor: ScaleButton,
  freeWear: ScaleButton,
): void {
  challenge.fOnClick = () => {
    mgrDirector.warpSceneWidthEffect('vDanceChallengeScene', { backSceneName });
    mgrSdk.statisCommonEvent(STATIS.challenge);
  };
  editor.fOnClick = () => {
    mgrDirector.warpSceneWidthEffect('vDanceEditorScene', { backSceneName });
    mgrSdk.statisCommonEvent(STATIS.editor);
  };
  freeWear.fOnClick = () => {
    if (backSceneName === 'vMergeScene') Tools.sendMsg('MSG_MERGE_SCENE_GO_REPLACEMETN');
    else mgrDirector.warpSceneWidthEffect('vMergeScene', { sceneName: 'replacement', backSceneName });
    mgrSdk.statisCommonEvent(STATIS.freeWear);
  };
}
