import type { Texture2D } from '../../engine/2d';
import { drawnValue, Node3D } from '../../engine/3d';
import { LIGHT_MAP, MODEL_ID, mgrCfg, mgrLoader, Timer } from '../../script/qzframework';
import type { ViewBase } from '../../script/qzframework/view';
import { addHubStage, loadReflection, reflectOnFloor, waitForLight } from '../avatar/hubStage';
import { RoleAvatar } from '../avatar/roleAvatar';
import { mgrPart } from '../wardrobe/mgrPart';

/** Seconds for which the rehearsal is drawn. */
const REHEARSAL = 0.05;

/**
 * Fetches what the first scene will wait for once it has opened: the heroine in her clothes, and the stage's light.
 * If the loading scene still stands then, both are drawn once behind it, for the first drawing is slow.
 */
export function rehearseHub(loadingScene: ViewBase, fetched: () => void): void {
  for (const id of LIGHT_MAP.hub) {
    const path = mgrCfg.get_from_light_map(id, 'path');
    if (path) mgrLoader.Load2dRes<Texture2D>(path, 'texture', mgrLoader, drawnValue);
  }
  // A floor that is drawn before its reflection has come needs a shader of its own.
  loadReflection();
  // She knows best what she needs: she is dressed once where nobody sees her.
  const fittingRoom = new Node3D();
  const heroine = fittingRoom.addChild(new RoleAvatar());
  heroine.fillByPartIds(mgrPart.getLastClothes());
  heroine.registerAllLoadEndCallback(() => {
    const draw = () => {
      if (!loadingScene.destroyed) drawBehind(loadingScene);
    };
    mgrLoader.loadModeWithModeId(MODEL_ID.map01_01, draw, loadingScene, 0);
    Timer.callLater(0, () => fittingRoom.destroy());
    fetched();
  });
}

/** As the hub will put them up, so that the same shaders are used. */
function drawBehind(view: ViewBase): void {
  view.initScene3DBack();
  const scene = view.scene3DBack!;
  const heroine = scene.addChild(new RoleAvatar());
  reflectOnFloor(view, addHubStage(view), heroine);
  const hide = () => {
    scene.visible = false;
  };
  const show = () => {
    scene.visible = true;
    Timer.callLater(REHEARSAL, hide, view);
  };
  hide();
  heroine.registerLoadEndCallback(() => waitForLight(view, show));
  heroine.fillByPartIds(mgrPart.getLastClothes());
}
