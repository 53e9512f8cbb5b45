import { ANIMATION_ID, MODEL_ID } from '../../../script/qzframework';
import type { ViewBase } from '../../../script/qzframework/view';
import { addHubStage, addHubSurroundings, reflectOnFloor, waitForLight } from '../../avatar/hubStage';
import { RoleAvatar } from '../../avatar/roleAvatar';
import { mgrPart } from '../../wardrobe/mgrPart';

export const DANCE_STAGE_MODELS = [MODEL_ID.map01_01, MODEL_ID.effect.map01_fx2];

/** Puts the heroine on the stage behind a view, ready to dance. */
export function addDancer(view: ViewBase): RoleAvatar {
  view.initScene3DBack();
  const avatar = view.scene3DBack!.addChild(new RoleAvatar());
  avatar.fillByPartIds(mgrPart.getLastClothes());
  avatar.playAnimation(ANIMATION_ID.pratice_idle, 0);
  reflectOnFloor(view, addHubStage(view), avatar);
  addHubSurroundings(view);
  return avatar;
}

/** She and the light of her stage are there. */
export function waitForDancer(view: ViewBase, avatar: RoleAvatar, done: () => void): void {
  avatar.registerLoadEndCallback(() => waitForLight(view, done));
}
