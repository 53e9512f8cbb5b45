import type { Texture2D } from '../../engine/2d';
import { drawnValue, Node3D } from '../../engine/3d';
import { LIGHT_MAP, mgrCfg, mgrLoader, Timer } from '../../script/qzframework';
import { loadReflection } from '../avatar/hubStage';
import { RoleAvatar } from '../avatar/roleAvatar';
import { mgrPart } from '../wardrobe/mgrPart';

/** Fetches what the first scene will wait for once it has opened: the heroine in her clothes, and the stage's light. */
export function fetchHeroine(done: () => void): void {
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
    Timer.callLater(0, () => fittingRoom.destroy());
    done();
  });
}
