/*
 * Builds the 3D hall behind a view and then offers three actions: walking her to a named place,
 * moving the camera and keeping a 2D node over the box. The map model is the source of positions,
 * since its named nodes mark where she starts, where she practises and where the box stands. The
 * constructor works in a fixed order: scene, hall, avatar, walker, box, light and finally camera.
 * Later calls rely on all of these being there.
 */
import type { Node2D } from '../../../engine/2d';
import {
  CameraFollow,
  E_CAMERA_MODE,
  findNode,
  LIGHT_MAP,
  MODEL_ID,
  mgrLoader,
  type Numbers3,
  syncNodeWith3DPos,
  Timer,
} from '../../../script/qzframework';
import type { ViewBase } from '../../../script/qzframework/view';
import { mgrMaterial } from '../../avatar/material/mgrMaterial';
import { castFootShadow, useBakedLight } from '../../avatar/material/scenery';
import { RoleAvatar } from '../../avatar/roleAvatar';
import { Walker } from '../../avatar/walker';
import { mgrPart } from '../../wardrobe/mgrPart';
import { E_DANCE_SCENE_STATE } from '../danceEnums';

const TICK = 0.016;
const BOX = 'yinxiang';
/**
 * The constructor takes both models from the pool and uses them at once, without waiting for a
 * load.
 */
export const HALL_MODELS = [MODEL_ID.map02, BOX];
/** Notes that rise from it. */
const BOX_SONG = 'e_yinxiang_glow';
const BOX_TURN = -30;
/** The tutorial points at the middle of the box. */
const BOX_MIDDLE = 0.3;
const AVATAR_LAYER = 1;
const LIGHT = 0.8;
/** What takes light from the map, and her shadow. */
const LIT = ['map02_01', 'chuanglian', 'diban', 'jingzi'];

const AT_HER = { lookMode: E_CAMERA_MODE.targetPosition, fov: 47, offset: { x: 0, y: 1, z: 0 } };
/**
 * A key for the camera table beside the scene states, so it must differ from their values.
 */
const OPENING = -1;
/** Where the camera stands. It opens close to her and draws back. */
const DANCE_CAMERA_PARAM = {
  [OPENING]: { ...AT_HER, position: { x: 0, y: 1.41, z: 1 }, lerpValue: 1 },
  [E_DANCE_SCENE_STATE.idle]: { ...AT_HER, position: { x: 0, y: 1.41, z: 4.67 }, lerpValue: 0.02 },
  [E_DANCE_SCENE_STATE.practice]: {
    lookMode: E_CAMERA_MODE.targetDistance,
    fov: 60,
    distance: 3.45,
    endRotation: { x: -2, y: -26, z: 0 },
    offset: { x: 0, y: 1, z: 0 },
    lerpValue: 0.02,
  },
};

/**
 * These are node names inside the map model. Renaming one in the model breaks placeOf, which
 * expects to find it.
 */
type Place = 'bornPoint' | 'practicePoint' | 'function1';

/** The dance hall in 3D: the heroine, and the box that sings. */
export class HallStage {
  readonly avatar = new RoleAvatar();
  private readonly hall = mgrLoader.Pool.getModel(MODEL_ID.map02);
  private readonly walker: Walker;

  /**
   * The hall is taken from the pool before this body runs, so places can be looked up from the
   * start. The avatar must exist before the walker, the shadow and the camera target use it.
   */
  constructor(private readonly view: ViewBase) {
    view.initScene3DBack();
    this.hall.active = true;
    view.add3DEffectAtBack(this.hall);
    view.add3DEffectAtBack(MODEL_ID.effect.map02_fx1);
    this.addAvatar();
    this.walker = new Walker(view, this.avatar);
    this.addBox();
    this.lightUp();
    this.aimCamera(OPENING);
    // Updates the camera once by hand, so the opening view applies at once instead of waiting for
    // the next frame's update.
    this.cameraFollow.onLateUpdate();
  }

  private get cameraFollow(): CameraFollow {
    return this.view.cameraBack.getScript(CameraFollow)!;
  }

  /** A place in the hall by its name in the model. */
  private placeOf(name: Place): Numbers3 {
    // Callers assign this position as a localPosition under the back scene, which fits as long as
    // that scene itself is not moved, turned or scaled.
    return findNode(name, this.hall)!.transform.position;
  }

  private addAvatar(): void {
    this.view.scene3DBack!.addChild(this.avatar);
    this.avatar.renderLayer = AVATAR_LAYER;
    this.avatar.transform.localPosition = this.placeOf('bornPoint');
    this.avatar.fillByPartIds(mgrPart.getLastClothes());
  }

  private addBox(): void {
    const box = mgrLoader.Pool.getModel(BOX);
    box.active = true;
    this.view.add3DEffectAtBack(box);
    box.transform.localPosition = this.placeOf('function1');
    box.transform.setLocalRotationEuler(0, BOX_TURN, 0);
    box.transform.setLocalScale(1);
    mgrMaterial.setCartonShader(box, BOX);
    // The effect arrives through a callback, so it can only be placed there.
    this.view.add3DEffectAtBack(BOX_SONG, 0, (song) => {
      song.transform.localPosition = this.placeOf('function1');
    });
  }

  private lightUp(): void {
    this.view.setSceneBackLightMap(LIGHT_MAP.dance);
    const materials = LIT.flatMap((name) => useBakedLight(findNode(name, this.hall)!, LIGHT));
    // The floor and the other lit parts need their baked light materials first, because the shadow
    // is cast through those same materials.
    castFootShadow(materials, this.avatar);
  }

  walkTo(place: Place, arrived: () => void): void {
    this.walker.setAvatarTarget(this.placeOf(place), arrived);
  }

  /**
   * Copies a preset onto the follow script. Values that a preset leaves out keep their former
   * setting: going from idle to practice replaces mode, fov and offset but leaves idle's position
   * in place. The target is always written, so practice clears the avatar with null.
   */
  aimCamera(place: keyof typeof DANCE_CAMERA_PARAM): void {
    const look = DANCE_CAMERA_PARAM[place];
    const __target = look.lookMode === E_CAMERA_MODE.targetPosition ? this.avatar : null;
    Object.assign(this.cameraFollow, look, { __target });
  }

  /** A node stays over the box, for the tutorial's finger. */
  followBox(node: Node2D): void {
    const place = this.placeOf('function1');
    const point = this.avatar.transform.position.set(place.x, place.y + BOX_MIDDLE, place.z);
    // Repeated because the camera can move, which changes where the fixed 3D point falls on the
    // screen. The view is handed over as the loop's owner.
    Timer.callLoop(TICK, () => syncNodeWith3DPos(node, point, this.view.cameraBack), this.view);
  }
}
