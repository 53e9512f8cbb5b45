import { Animator, type Node3D, type Vector3 } from '../../../../engine/3d';
import { Ease } from '../../../../engine/core';
import {
  ConvertToScreenPos,
  CustomTween,
  MODEL_ID,
  mgrLoader,
  type Numbers3,
} from '../../../../script/qzframework';
import type { ViewBase } from '../../../../script/qzframework/view';
import { mgrMaterial } from '../../../avatar/material/mgrMaterial';

const STACK_PLACE = { x: 4.55, y: 0, z: 0 };
const BOX_PLACE = { x: 4.55, y: 0.182, z: 0 };

/** Two pyramids of six behind the counter, in the order in which they grow. */
const boxTempPos: readonly Numbers3[] = [
  [3.3, 0],
  [3.68, 0],
  [4.082, 0],
  [3.5, 0.211],
  [3.909, 0.211],
  [3.73, 0.46],
  [4.631, 0],
  [5.011, 0],
  [5.413, 0],
  [4.831, 0.211],
  [5.24, 0.211],
  [5.061, 0.46],
].map(([x, y]) => ({ x, y, z: -1.149 }));

const SMALL = 0.01;
const HOP_MS = 300;
const HOP_LIFT = 1;
const SHRINK_MS = 500;

/** What the box's lid does. */
export const BOX_CLIP = {
  closed: 'close_idle',
  /** Closed, and it can hardly wait. */
  waiting: 'close_jump',
  open: 'open',
  opened: 'open_idle',
  close: 'close',
  gulp: 'xiangzi_02-open_fang',
} as const;
type BoxClip = (typeof BOX_CLIP)[keyof typeof BOX_CLIP];

const scaleTo = (model: Node3D, scale: number, duration: number, ease = Ease.linear) => {
  const size = { localScaleX: scale, localScaleY: scale, localScaleZ: scale };
  return CustomTween.to(model.transform, size, duration, ease);
};

/** The boxes that orders are packed in: one on the counter, the packed ones in a pyramid. */
export class OrderBoxes {
  orderBox1: Node3D | null = null;
  orderBoxOperate: Node3D | null = null;
  readonly gameOrderBoxs: Node3D[] = [];
  /** What the box on the counter does, or will do once it is there. */
  private clip: BoxClip = BOX_CLIP.closed;
  private bPutUp = false;

  constructor(private readonly view: ViewBase) {}

  putUp(): void {
    this.play(BOX_CLIP.closed, 0);
    if (this.bPutUp) return;
    this.bPutUp = true;
    this.view.add3DEffectAtBack(MODEL_ID.orderBox1, 0, (model) => {
      this.orderBox1 = model;
      model.transform.localPosition = STACK_PLACE;
    });
    this.view.add3DEffectAtBack(MODEL_ID.orderBoxOperate, 0, (model) => {
      this.orderBoxOperate = model;
      model.transform.localPosition = BOX_PLACE;
      this.play(this.clip, 0);
    });
  }

  set visible(bVisible: boolean) {
    for (const box of [this.orderBox1, this.orderBoxOperate]) if (box) box.active = bVisible;
  }

  play(clip: BoxClip, fade = 0.1, end?: () => void): void {
    this.clip = clip;
    const animator = this.orderBoxOperate?.getComponent(Animator);
    if (animator) mgrMaterial.playAnimation(animator, clip, fade, null, end);
  }

  /** Something falls into the open box. */
  gulp(): void {
    this.play(BOX_CLIP.gulp, 0, () => {
      // It may have been closed meanwhile.
      if (this.clip === BOX_CLIP.gulp) this.play(BOX_CLIP.opened);
    });
  }

  /** The packed box hops onto the pyramid, and a new one grows on the counter. */
  next(clip: BoxClip): void {
    const packed = this.orderBoxOperate;
    if (!packed) return;
    const place = boxTempPos[Math.min(this.gameOrderBoxs.length, boxTempPos.length - 1)];
    this.gameOrderBoxs.push(packed);
    this.hop(packed, place);

    const box = mgrLoader.Pool.getModel(MODEL_ID.orderBoxOperate);
    this.orderBoxOperate = box;
    box.active = true;
    this.view.add3DEffectAtBack(box);
    box.transform.localPosition = BOX_PLACE;
    box.transform.setLocalScale(SMALL);
    this.play(BOX_CLIP.closed, 0);
    scaleTo(box, 1, HOP_MS, Ease.backOut)
      .callback(() => this.play(clip))
      .start();
  }

  private hop(box: Node3D, { x, y, z }: Numbers3): void {
    const { transform } = box;
    const start = transform.position;
    const end = start.clone().set(x, y, z);
    const top = start.clone().add(end).multiplyScalar(0.5);
    top.y += HOP_LIFT;
    const move = (point: Vector3) => {
      transform.position = point;
    };
    CustomTween.bezierCurveMotionV3(start, top, end, HOP_MS, move, () => move(end), box);
  }

  /** The pyramid dissolves; tells where each box stood on the screen. */
  sendOff(): Vector3[] {
    return this.gameOrderBoxs.splice(0).map((box) => {
      scaleTo(box, SMALL, SHRINK_MS)
        .callback(() => mgrLoader.Pool.recoverModel(box))
        .start();
      return ConvertToScreenPos(this.view.cameraBack, box.transform.position);
    });
  }

  /** Where the box on the counter stands on the screen. */
  getOperateBoxScreenPos(): Vector3 {
    const { x, y, z } = BOX_PLACE;
    return ConvertToScreenPos(this.view.cameraBack, this.view.cameraBack.transform.position.set(x, y, z));
  }
}
