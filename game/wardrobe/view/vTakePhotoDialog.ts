import { Image, type Node2D, type Texture2D } from '../../../engine/2d';
import type { Camera } from '../../../engine/3d';
import { Ease } from '../../../engine/core';
import {
  ANIMATION_ID,
  type CameraFollow,
  CustomTween,
  mgrSound,
  registerTouchHander,
  type ScaleButton,
  Timer,
  takeAPhoto,
  time,
} from '../../../script/qzframework';
import { DialogBase, mgrDirector, mgrTip, nodeNames, type Point } from '../../../script/qzframework/view';
import type { RoleAvatar } from '../../avatar/roleAvatar';
import { mgrRole } from '../../economy/mgrRole';
import { mgrSdk } from '../../platform/mgrSdk';
import { aimCamera, FRAME_LOOK, HUNG_LOOK, SHOT_LOOK, seenFrom } from './roomCamera';

const PHOTO_WIDTH = 158;
const PHOTO_HEIGHT = 210;
const SHOWN_SCALE = 6;
/** The stored photo is a square. */
const STORED_SIZE = 474;
/** The key under which the photo of the room's frame is stored. */
export const ROOM_PHOTO = 'roomphoto';
const NO_ROOM = '手机装满了，照片存不下';
const SLOTS = [1, 2, 3] as const;
const OPEN_SOUND = 215;
const SHUTTER_SOUND = 120;
/** Statistics of the first shot; the next ones follow. */
const STATIS_SHOT = 8002;
const STATIS_SURE = 8005;
const MOVE = 500;
const FLY = 300;
/** Seconds in which she sees her photo on the wall. */
const LOOK_AT_IT = 1.2;
const BOW = 300;
/** For the choice the photos hang on a wall of their own: to which sides of its middle. */
const GALLERY = [
  { x: 0, y: -1, rotation: -3 },
  { x: -1, y: 1, rotation: 2 },
  { x: 1, y: 1, rotation: -2 },
];
/** Across in pixels; down in shares of the height. */
const GALLERY_STEP = { x: 133, y: 0.158 };
const GALLERY_MIDDLE = 0.494;
/** As large as a third of the height, where two fit side by side. */
const GALLERY_SCALE = { most: 1.3, byHeight: 1 / 780 };

/** For the choice the camera sees only what is farther off: the wall, not the clothes rail before it. */
const BARE_WALL = 2.05;

interface TakePhotoContext {
  avatar: RoleAvatar;
  cameraFollow: CameraFollow;
}

/** Three shots of her, of which one goes into the frame on the wall. It ends only with a photo. */
export class vTakePhotoDialog extends DialogBase<TakePhotoContext> {
  override sourceName = 'dialog/vTakePhotoDialog';
  override exportNodeNames = nodeNames(`
    CC_spritePhotoBg1 CC_spritePhotoBg2 CC_spritePhotoBg3 CC_spritePhoto1 CC_spritePhoto2 CC_spritePhoto3
    CC_spriteSelected1 CC_spriteSelected2 CC_spriteSelected3 CC_buttonCamera CC_spriteSelectTip
    CC_buttonSure CC_labelSure
  `);
  buttonCamera!: ScaleButton;
  spriteSelectTip!: Node2D;
  buttonSure!: ScaleButton;
  readonly photos: { time: number; tex2d: Texture2D }[] = [];
  curSelectPhotoIndex: number | null = null;
  /** The large pictures that hang in the places; five megabytes each. */
  private readonly shots: Texture2D[] = [];
  private state: 'shooting' | 'choosing' | 'flying' = 'shooting';
  /** What the camera goes back to. */
  private nearPlane: number | null = null;

  override isShowShadow(): boolean {
    return false;
  }

  private slotNode(kind: 'PhotoBg' | 'Photo' | 'Selected', index: number): Node2D {
    return this.member(`sprite${kind}${index}`);
  }

  private get camera(): Camera {
    return this.context.cameraFollow.owner as Camera;
  }

  override onOpened(): void {
    this.init();
    mgrTip.showJumpOtherGameDrag(this);
    mgrSound.playAfterClick(OPEN_SOUND, this);
    this.sendMsg('MSG_MERGE_SCENE_BACK_BUTTON_OUT');
  }

  override onClosed(): void {
    if (this.nearPlane !== null) this.camera.nearPlane = this.nearPlane;
    for (const shot of this.shots) shot.destroy();
    super.onClosed();
  }

  init(): void {
    const { avatar } = this.context;
    this.spriteSelectTip.alpha = 0;
    this.buttonSure.__node.visible = false;
    for (const n of SLOTS) {
      this.slotNode('Selected', n).visible = false;
      this.slotNode('Photo', n).alpha = 0.5;
    }
    avatar.playFaceAnimation(ANIMATION_ID.face.takephoto);
    avatar.playAnimation(ANIMATION_ID.takephoto);
    this.buttonCamera.fOnClick = () => this.onTouchButtonCamera();
    this.buttonCamera.bPlaySoundEffect = false;
    this.buttonSure.fOnClick = () => this.onTouchButtonSure();
  }

  // ---- taking

  onTouchButtonCamera(): void {
    const index = this.photos.length;
    if (index >= SLOTS.length) return;
    mgrSound.play(SHUTTER_SOUND);
    const [shown, tex2d] = seenFrom(this.context.cameraFollow, SHOT_LOOK, () => [
      takeAPhoto(PHOTO_WIDTH * SHOWN_SCALE, PHOTO_HEIGHT * SHOWN_SCALE, this.camera),
      takeAPhoto(STORED_SIZE, STORED_SIZE, this.camera),
    ]);
    this.photos.push({ time: time(), tex2d });
    mgrSdk.statisCommonEvent(STATIS_SHOT + index);
    this.shots.push(shown);
    this.putIntoSlot(shown, index + 1);
    if (this.photos.length === SLOTS.length) this.buttonCamera.__node.visible = false;
  }

  private addPicture(texture: Texture2D, width: number, height: number, at: Point): Image {
    const picture = this.addChild(new Image());
    picture.texture = texture;
    picture.size(width, height);
    picture.anchorX = 0.5;
    picture.anchorY = 0.5;
    const place = this.stageToLocal({ ...at });
    picture.pos(place.x, place.y);
    return picture;
  }

  private putIntoSlot(shown: Texture2D, index: number): void {
    const slot = this.slotNode('Photo', index);
    const { width, height } = mgrDirector;
    const middle = { x: width / 2, y: height / 2 };
    const picture = this.addPicture(shown, PHOTO_WIDTH * SHOWN_SCALE, PHOTO_HEIGHT * SHOWN_SCALE, middle);
    const goal = this.stageToLocal(centreOf(slot));
    const arrive = () => {
      picture.destroy();
      slot.graphics.clear();
      slot.graphics.texture(shown, 0, 0, PHOTO_WIDTH, PHOTO_HEIGHT);
      slot.alpha = 1;
      if (this.photos.length === SLOTS.length) this.offerChoice();
    };
    CustomTween.to(picture, { ...goal, scaleX: 1 / SHOWN_SCALE, scaleY: 1 / SHOWN_SCALE }, MOVE)
      .callback(arrive)
      .start();
  }

  // ---- choosing

  private offerChoice(): void {
    if (this.state !== 'shooting') return;
    this.state = 'choosing';
    CustomTween.to(this.spriteSelectTip, { alpha: 1 }, 300).start();
    for (const n of SLOTS)
      registerTouchHander(this.slotNode('PhotoBg', n), (touch) => {
        if (touch.isClick) this.selectPhoto(n);
      });
    aimCamera(this.context.cameraFollow, FRAME_LOOK);
    this.nearPlane = this.camera.nearPlane;
    this.camera.nearPlane = BARE_WALL;
    this.hangPhotos();
  }

  private hangPhotos(): void {
    const { width, height } = this.nodeResource!;
    const scale = Math.min(GALLERY_SCALE.most, height * GALLERY_SCALE.byHeight);
    for (const [index, { x, y, rotation }] of GALLERY.entries()) {
      const place = { x: width / 2 + x * GALLERY_STEP.x, y: height * (GALLERY_MIDDLE + y * GALLERY_STEP.y) };
      const pose = { ...place, rotation, scaleX: scale, scaleY: scale };
      CustomTween.to(this.slotNode('PhotoBg', index + 1), pose, MOVE, Ease.backOut).start();
    }
  }

  selectPhoto(index: number): void {
    if (this.state !== 'choosing') return;
    this.curSelectPhotoIndex = index;
    for (const n of SLOTS) this.slotNode('Selected', n).visible = n === index;
    const button = this.buttonSure.__node;
    button.visible = true;
    button.scale(0.5);
    CustomTween.to(button, { scaleX: 1, scaleY: 1 }, 300, Ease.backOut).start();
  }

  onTouchButtonSure(): void {
    const index = this.curSelectPhotoIndex;
    if (!index || this.state !== 'choosing') return;
    this.state = 'flying';
    if (!mgrRole.savePhoto(ROOM_PHOTO, this.photos[index - 1].tex2d)) mgrTip.showMsgTip(NO_ROOM);
    this.playPhotoFly(index);
    this.buttonSure.__node.visible = false;
    mgrSdk.statisCommonEvent(STATIS_SURE);
  }

  /** The photo flies to the frame, whose place the room tells; then the dialog is over. */
  playPhotoFly(index: number): void {
    const start = centreOf(this.slotNode('PhotoBg', index));
    for (const node of [this.spriteSelectTip, ...SLOTS.map((n) => this.slotNode('PhotoBg', n))])
      CustomTween.to(node, { alpha: 0 }, FLY).start();
    const leave = () => {
      this.sendMsg('MSG_MERGE_SCENE_BACK_BUTTON_IN');
      this.closeDialog();
    };
    const end = () => {
      this.sendMsg('MSG_REFRESH_ROOM_PHOTO');
      aimCamera(this.context.cameraFollow, HUNG_LOOK);
      Timer.callLater(LOOK_AT_IT, leave, this);
    };
    const fly = (goal: Point) => {
      const top = { x: (start.x + goal.x) / 2, y: (start.y + goal.y) / 2 - BOW };
      const outside = { x: -PHOTO_WIDTH, y: -PHOTO_HEIGHT };
      const picture = this.addPicture(this.photos[index - 1].tex2d, PHOTO_WIDTH, PHOTO_HEIGHT, outside);
      CustomTween.bezierCurveMotion(start, top, goal, picture, FLY, true)
        .callback(() => {
          picture.destroy();
          end();
        })
        .start();
    };
    this.sendMsg('MSG_GET_ROOM_PHOTO_FLY', { callback: fly });
  }
}

function centreOf(node: Node2D): Point {
  return node.localToStage({ x: node.width / 2, y: node.height / 2 });
}
