import { MeshRenderer, type Node3D, Vector4 } from '../../../engine/3d';
import { ConvertToScreenPos, findNode, type ListenerMap, MODEL_ID } from '../../../script/qzframework';
import { mgrDirector, type Point } from '../../../script/qzframework/view';
import type { SceneMaterial } from '../../avatar/material/sceneMaterial';
import { mgrRole } from '../../economy/mgrRole';
import { mgrOfflinePvp } from '../../rankings/mgrOfflinePvp';
import { mgrStage } from '../../wardrobe/mgrStage';
import { vRoomDialog } from '../../wardrobe/view/vRoomDialog';
import { ROOM_PHOTO } from '../../wardrobe/view/vTakePhotoDialog';
import { RoomSpot } from './roomSpot';

const PHOTO_FRAME = 'p1_photo01';
/** Its width to its height. */
const FRAME_SHAPE = 3 / 4;

const FIRST_STAGE = 1;
const PANEL_ZORDER = 10;
const GLOW_SECONDS = 2;
/** Metres by which the glow stands off the wall, so that none of it sinks in. */
const GLOW_OFF_WALL = 0.1;

/** The dressing corner with its panel, and the photo that she takes there for the wall. */
export class DressingSpot extends RoomSpot {
  /** Where she came from, and goes back to; none when the room was opened for dressing. */
  private cameFrom = -1;

  override prepare(): void {
    this.showPhoto();
  }

  override enter(): void {
    this.cameFrom = this.room.machine.getLastState();
    this.room.topBar.visible = false;
  }

  arrive(): void {
    const { room } = this;
    const { avatar, cameraFollow } = room.stage;
    const { stageId, bJoin, backSceneName } = room.context;
    const panel = new vRoomDialog({
      contest: mgrOfflinePvp,
      avatar,
      cameraFollow,
      stageId,
      bJoin,
      backSceneName,
      fOnClose: () => this.goBack(),
    });
    panel.zOrder = PANEL_ZORDER;
    const root = room.nodeResource!;
    root.addChild(panel).pos(root.width / 2, root.height / 2);
    room.mainNodeOut();
    room.spotButtonsOut();
    if (mgrStage.getCurrentStageId() !== FIRST_STAGE) room.buttonBackIn();
  }

  /** She keeps on what she wears, saved or not, for as long as she is in the room. */
  private goBack(): void {
    if (this.cameFrom < 0) {
      mgrDirector.warpSceneWidthEffect('vHubScene');
      return;
    }
    this.room.machine.setNextState(this.cameFrom);
  }

  override leave(): void {
    this.room.buttonBackOut();
    this.room.topBar.visible = true;
  }

  override back(): void {
    this.room.sendMsg('MSG_CLOSE_ROOM_DILAOG');
  }

  // ---- the photo on the wall

  override get listeners(): ListenerMap {
    return {
      MSG_GET_ROOM_PHOTO_FLY: ({ callback }) => callback(this.photoPoint),
      MSG_REFRESH_ROOM_PHOTO: () => this.onMsgRefreshPhoto(),
    };
  }

  private get photoFrame(): Node3D | null {
    return findNode(PHOTO_FRAME, this.room.stage.roomModel);
  }

  private get photoPoint(): Point {
    const { width, height } = mgrDirector;
    const frame = this.photoFrame;
    if (!frame) return { x: width / 2, y: height / 2 };
    const { x, y } = ConvertToScreenPos(this.room.cameraBack, frame.transform.position);
    return { x, y };
  }

  /** Hangs up the photo that she took last, today or another day. */
  private showPhoto(): void {
    const photo = mgrRole.parsePhoto(ROOM_PHOTO);
    const renderer = this.photoFrame?.getComponent(MeshRenderer);
    if (!photo || !renderer) return;
    const material = renderer.sharedMaterial as SceneMaterial;
    material.albedoTexture = photo;
    // The photo is a square and the frame is not: it shows the middle, so that she is not squeezed.
    material.tilingOffset = new Vector4(FRAME_SHAPE, 1, (1 - FRAME_SHAPE) / 2, 0);
  }

  private onMsgRefreshPhoto(): void {
    this.showPhoto();
    const position = this.photoFrame?.transform.position;
    if (!position) return;
    position.z += GLOW_OFF_WALL;
    this.room.add3DEffectAtBack(MODEL_ID.effect.e_photo_glow, GLOW_SECONDS, (model) => {
      model.transform.position = position;
    });
  }
}
