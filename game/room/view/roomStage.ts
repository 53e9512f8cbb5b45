import type { Node3D } from '../../../engine/3d';
import {
  CameraFollow,
  E_CAMERA_MODE,
  LIGHT_MAP,
  MODEL_ID,
  mgrLoader,
  type Numbers3,
} from '../../../script/qzframework';
import type { ViewBase } from '../../../script/qzframework/view';
import { mgrMaterial } from '../../avatar/material/mgrMaterial';
import { castFootShadow, useBakedLight } from '../../avatar/material/scenery';
import { RoleAvatar } from '../../avatar/roleAvatar';
import { mgrPart } from '../../wardrobe/mgrPart';
import { E_MERGE_STATE } from '../roomStates';
import { lookAtPlace, type Place, ROLE_POS_PARAM } from './roomPlaces';

export const ADD_BUTTON = 'addbutton';
const CHAIR = 'deskChair';
const LIGHT = 0.8;
/** Where nobody sees her until she comes in. */
const OUT_OF_SIGHT = 10000;

/** What the room needs before it can show. */
export const STAGE_MODELS = [MODEL_ID.merge_scene, ADD_BUTTON, CHAIR];

/** The room in 3D, with the heroine in it. */
export class RoomStage {
  readonly avatar: RoleAvatar;
  readonly cameraFollow: CameraFollow;
  readonly roomModel: Node3D;
  /** The next look at a place is taken at once; later ones glide. Set it again after a change of scenery. */
  bFirstIn = true;
  private readonly chair: Node3D;

  constructor(private readonly view: ViewBase) {
    view.initScene3DBack();
    view.scene3DBack!.zOrder = -4;
    this.avatar = view.scene3DBack!.addChild(new RoleAvatar());
    this.avatar.fillByPartIds(mgrPart.getLastClothes());
    this.avatar.transform.setLocalPosition(OUT_OF_SIGHT, 0, 0);
    this.cameraFollow = view.cameraBack.getScript(CameraFollow)!;
    this.cameraFollow.lookMode = E_CAMERA_MODE.fixMode;

    this.roomModel = this.add(MODEL_ID.merge_scene);
    view.setSceneBackLightMap(LIGHT_MAP.merge);
    castFootShadow(useBakedLight(this.roomModel, LIGHT), this.avatar);
    this.chair = this.add(CHAIR);
    this.chair.transform.localPosition = ROLE_POS_PARAM[E_MERGE_STATE.learn];
    mgrMaterial.setCartonShader(this.chair, CHAIR);
  }

  private add(modelId: string): Node3D {
    const model = mgrLoader.Pool.getModel(modelId);
    model.active = true;
    this.view.add3DEffectAtBack(model);
    return model;
  }

  /** The chair is a model of its own, but comes and goes with the room. */
  showScenery(bShown: boolean): void {
    this.roomModel.active = bShown;
    this.chair.active = bShown;
  }

  /** Sends the camera to a place. */
  aimCamera(place: Place): void {
    const { fov, position, rotation, lerpValue } = lookAtPlace(place);
    const look = { fov, position, endRotation: rotation, lerpValue: this.bFirstIn ? 1 : lerpValue };
    Object.assign(this.cameraFollow, { lookMode: E_CAMERA_MODE.fixMode }, look);
    this.bFirstIn = false;
  }

  moveCamera(position: Numbers3, endRotation: Numbers3, lerpValue: number): void {
    Object.assign(this.cameraFollow, { position, endRotation, lerpValue });
  }
}
