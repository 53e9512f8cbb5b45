/*
 * Builds a room in 3D, lets the avatar walk in and opens the dress-up panel beside her. `onOpened`
 * places the back button and builds the room before anything can move the one or use the other,
 * then waits for the avatar to load. From there each step starts the next through a callback:
 * turn, walk, turn back, open the panel. Messages from elsewhere slide the back button, ask where
 * the photo frame is on the screen, and hang a new photo in it.
 */
import type { Node2D } from '../../engine/2d';
import type { Node3D } from '../../engine/3d';
import { MeshRenderer } from '../../engine/3d';
import { Ease } from '../../engine/core';
import { ANIMATION_ID, LIGHT_MAP, MODEL_ID } from '../../script/qzframework/cfg/ids';
import { CameraFollow, E_CAMERA_MODE } from '../../script/qzframework/component/CameraFollow';
import type { ScaleButton } from '../../script/qzframework/component/ScaleButton';
import { CustomTween } from '../../script/qzframework/customTween';
import { Layout } from '../../script/qzframework/layout';
import { mgrLoader } from '../../script/qzframework/mgrLoader';
import { mgrSound } from '../../script/qzframework/mgrSound';
import { findNode } from '../../script/qzframework/tools/nodes3d';
import { ConvertToScreenPos } from '../../script/qzframework/tools/space';
import { mgrDirector } from '../../script/qzframework/view/mgrDirector';
import { mgrGuide } from '../../script/qzframework/view/mgrGuide';
import { SceneBase } from '../../script/qzframework/view/viewBase';
import type { SceneMaterial } from '../avatar/material/sceneMaterial';
import { useBakedLight } from '../avatar/material/scenery';
import { RoleAvatar } from '../avatar/roleAvatar';
import { mgrRole } from '../economy/mgrRole';
import { mgrPart } from './mgrPart';
import { mgrStage } from './mgrStage';
import { vRoomDialog } from './vRoomDialog';

const MUSIC = 2;
const LIGHT = 0.8;
const DRESSING_PLACE = { x: -2.829, y: 0.04, z: -0.645 };
/**
 * How far to the left of the dressing place she starts, in the same units as the walk speed.
 */
const WAY_IN = 2;
/** Metres a second. */
const WALK_SPEED = 1.25;
const TURN_MS = 300;
const TO_THE_RIGHT = 90;
const CAMERA = {
  fov: 45,
  position: { x: -1.694, y: 1.196, z: 4.279 },
  endRotation: { x: 2.191, y: 13.18, z: 0 },
};
const PHOTO_FRAME = 'p1_photo01';
const ROOM_PHOTO = 'roomphoto';
const BUTTON_LIFT = 200;
const MARGIN = 16;
const FIRST_STAGE = 1;

/** Her room. So far she has its dressing corner: she walks in and the dress-up panel opens. */
export class vMergeScene extends SceneBase {
  override sourceName = 'scene/vMergeScene';
  override exportNodeNames = ['CC_buttonBack'];
  buttonBack!: ScaleButton;
  private avatar!: RoleAvatar;
  private cameraFollow!: CameraFollow;
  private photoFrame: Node3D | null = null;
  /**
   * The button's y when it is in view. Both ends of every slide are worked out from it, so
   * repeated or interrupted slides do not add up to a drift.
   */
  private buttonHome = 0;

  override getPreLoadModelIds(): string[] {
    return [MODEL_ID.merge_scene];
  }

  override getPreLoadAnimationIds(): string[] {
    return [ANIMATION_ID.idle, ANIMATION_ID.move];
  }

  override onOpened(): void {
    mgrSound.play(MUSIC);
    this.placeButton();
    this.buildRoom();
    this.registerListeners({
      MSG_GET_ROOM_PHOTO_FLY: ({ callback }) => callback(this.photoPoint),
      MSG_REFRESH_ROOM_PHOTO: () => this.showPhoto(),
      MSG_MERGE_SCENE_BACK_BUTTON_OUT: () => this.moveButton(false),
      MSG_MERGE_SCENE_BACK_BUTTON_IN: () => this.moveButton(true),
    });
    // Must come after `buildRoom`, which creates the avatar.
    this.avatar.registerLoadEndCallback(() => this.walkIn());
  }

  private buildRoom(): void {
    this.initScene3DBack();
    this.scene3DBack!.zOrder = -4;
    this.avatar = this.scene3DBack!.addChild(new RoleAvatar());
    this.avatar.fillByPartIds(mgrPart.getLastClothes());
    // She starts at x = -2.829 - 2 = -4.829, and the walk brings her to -2.829. Height and depth
    // stay those of the dressing place.
    this.avatar.transform.localPosition = { ...DRESSING_PLACE, x: DRESSING_PLACE.x - WAY_IN };
    const room = mgrLoader.Pool.getModel(MODEL_ID.merge_scene);
    room.active = true;
    this.add3DEffectAtBack(room);
    this.setSceneBackLightMap(LIGHT_MAP.merge);
    const materials = useBakedLight(room, LIGHT);
    // The shadow points follow her feet, which are asked for only when all her parts have loaded.
    this.avatar.registerAllLoadEndCallback(() => {
      for (const material of materials)
        material.setFakeShadowPoint(this.avatar.getRFoot(), this.avatar.getLFoot());
    });
    this.photoFrame = findNode(PHOTO_FRAME, room);
    this.cameraFollow = this.cameraBack.getScript(CameraFollow)!;
    Object.assign(this.cameraFollow, CAMERA, { lookMode: E_CAMERA_MODE.fixMode, lerpValue: 1 });
  }

  // ---- she comes in

  private turn(degrees: number, done: () => void): void {
    // `done` runs when the turn has ended, which lets `walkIn` chain its steps without timers of
    // its own.
    CustomTween.to(this.avatar.transform, { localRotationEulerY: degrees }, TURN_MS).callback(done).start();
  }

  private walkIn(): void {
    const { avatar } = this;
    avatar.playAnimation(ANIMATION_ID.move);
    const arrive = () => {
      avatar.playAnimation(ANIMATION_ID.idle);
      this.turn(0, () => this.openPanel());
    };
    // A function, so that the tween is made only after the first turn. It lasts 2 / 1.25 * 1000 =
    // 1600 ms, so a change of distance or speed keeps her pace in step with the other.
    const walk = () =>
      CustomTween.to(avatar.transform, { localPositionX: DRESSING_PLACE.x }, (WAY_IN / WALK_SPEED) * 1000)
        .callback(arrive)
        .start();
    this.turn(TO_THE_RIGHT, walk);
  }

  private openPanel(): void {
    // The scene may have been left during the turns and the walk, and then there is nothing to add
    // a panel to.
    if (this.destroyed) return;
    const { avatar, cameraFollow } = this;
    const { stageId, bJoin, backSceneName } = this.context;
    // The way out for a panel in free wear that was given no `backSceneName`; with one,
    // `FreeWearMode` goes there instead.
    const fOnClose = () => mgrDirector.warpSceneWidthEffect('vHubScene');
    const panel = new vRoomDialog({ avatar, cameraFollow, stageId, bJoin, backSceneName, fOnClose });
    panel.zOrder = 10;
    const root = this.nodeResource as Node2D;
    root.addChild(panel).pos(root.width / 2, root.height / 2);
    // While the first stage is the current one the button stays away here, and only
    // MSG_MERGE_SCENE_BACK_BUTTON_IN can bring it.
    if (mgrStage.getCurrentStageId() !== FIRST_STAGE) this.moveButton(true);
  }

  // ---- back button

  private placeButton(): void {
    const { __node } = this.buttonBack;
    Layout.widget(MARGIN, MARGIN, __node, { x: 0, y: 0 });
    // Read after the layout has set the place and before the button is lifted. In any other order
    // it would come to rest in the wrong spot.
    this.buttonHome = __node.y;
    __node.y -= BUTTON_LIFT;
    __node.visible = false;
    mgrGuide.registerGuideNode('vMergeScene.buttonBack', __node);
    this.buttonBack.fOnClick = () => {
      this.sendMsg('MSG_GUIDE_EVENT', { id: 'vMergeScene.clickButtonBack' });
      // The scene does not leave by itself: the click only asks for the panel to close, and the
      // dressing mode decides where she goes.
      this.sendMsg('MSG_CLOSE_ROOM_DILAOG');
    };
  }

  private moveButton(bIn: boolean): void {
    const { __node } = this.buttonBack;
    // Shown before it slides in, but hidden only after it has slid out, or the movement would not
    // be seen. With a home of 60, out means y = 60 - 200 = -140.
    if (bIn) __node.visible = true;
    CustomTween.to(__node, { y: this.buttonHome - (bIn ? 0 : BUTTON_LIFT) }, bIn ? 500 : 300, Ease.linear)
      .callback(() => {
        __node.visible = bIn;
      })
      .start();
  }

  // ---- the photo on the wall

  private get photoPoint(): { x: number; y: number } {
    const { width, height } = mgrDirector;
    // Without a frame in the model the caller still gets a usable point, the middle of the screen.
    if (!this.photoFrame) return { x: width / 2, y: height / 2 };
    const { x, y } = ConvertToScreenPos(this.cameraBack, this.photoFrame.transform.position);
    return { x, y };
  }

  private showPhoto(): void {
    const photo = mgrRole.parsePhoto(ROOM_PHOTO);
    const renderer = this.photoFrame?.getComponent(MeshRenderer);
    // Nothing changes without a stored photo or without a frame to hang it in. Past this line
    // `photoFrame` is set, as the renderer came from it.
    if (!photo || !renderer) return;
    (renderer.sharedMaterial as SceneMaterial).albedoTexture = photo;
    const { position } = this.photoFrame!.transform;
    this.add3DEffectAtBack(MODEL_ID.effect.e_photo_glow, 2, (model) => {
      model.transform.position = position;
    });
  }
}
