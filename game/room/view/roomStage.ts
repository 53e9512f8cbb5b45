import type { Node3D } from '../../../engine/3d';
import {
  ANIMATION_ID,
  CameraFollow,
  E_CAMERA_MODE,
  LIGHT_MAP,
  MODEL_ID,
  mgrLoader,
  type Numbers3,
} from '../../../script/qzframework';
import { SceneBase } from '../../../script/qzframework/view';
import { mgrMaterial } from '../../avatar/material/mgrMaterial';
import { castFootShadow, useBakedLight } from '../../avatar/material/scenery';
import { RoleAvatar } from '../../avatar/roleAvatar';
import { Walker } from '../../avatar/walker';
import { mgrPart } from '../../wardrobe/mgrPart';
import { E_MERGE_STATE } from '../roomStates';
import { lookAtPlace, type Place, ROLE_POS_PARAM } from './roomPlaces';
import type { MergeSceneContext } from './vMergeScene';

export const ADD_BUTTON = 'addbutton';
const CHAIR = 'deskChair';
const LIGHT = 0.8;
/** Where nobody sees her until she comes in. */
const OUT_OF_SIGHT = 10000;

/** The room in 3D, with the heroine in it. */
export abstract class RoomStage extends SceneBase<MergeSceneContext> {
  avatar!: RoleAvatar;
  cameraFollow!: CameraFollow;
  roomModel!: Node3D;
  /** The next look at a place is taken at once; later ones glide. Set it again after a change of scenery. */
  bFirstIn = true;
  private chair!: Node3D;
  private walker!: Walker;

  override getPreLoadModelIds(): string[] {
    return [MODEL_ID.merge_scene, ADD_BUTTON, CHAIR];
  }

  override getPreLoadAnimationIds(): string[] {
    return [ANIMATION_ID.idle, ANIMATION_ID.move];
  }

  protected buildRoom(): void {
    this.initScene3DBack();
    this.scene3DBack!.zOrder = -4;
    this.avatar = this.scene3DBack!.addChild(new RoleAvatar());
    this.avatar.fillByPartIds(mgrPart.getLastClothes());
    this.avatar.transform.setLocalPosition(OUT_OF_SIGHT, 0, 0);
    this.walker = new Walker(this, this.avatar);
    this.cameraFollow = this.cameraBack.getScript(CameraFollow)!;
    this.cameraFollow.lookMode = E_CAMERA_MODE.fixMode;

    this.roomModel = mgrLoader.Pool.getModel(MODEL_ID.merge_scene);
    this.roomModel.active = true;
    this.add3DEffectAtBack(this.roomModel);
    this.setSceneBackLightMap(LIGHT_MAP.merge);
    castFootShadow(useBakedLight(this.roomModel, LIGHT), this.avatar);
    this.addChair();
  }

  private addChair(): void {
    const chair = mgrLoader.Pool.getModel(CHAIR);
    this.chair = chair;
    chair.active = true;
    this.add3DEffectAtBack(chair);
    chair.transform.localPosition = ROLE_POS_PARAM[E_MERGE_STATE.learn];
    mgrMaterial.setCartonShader(chair, CHAIR);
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

  /** She walks to a point and turns to the camera; of a walk that another one ends, nobody hears. */
  setAvatarTarget(target: Numbers3, callback?: () => void): void {
    this.walker.setAvatarTarget(target, callback);
  }

  lookAt(point: Numbers3, callback?: () => void): void {
    this.walker.lookAt(point, callback);
  }
}
