import type { Node2D } from '../../../engine/2d';
import { BoxCollider, Node3D, TrailRenderer } from '../../../engine/3d';
import {
  CustomTween,
  castRayFromScreenPos,
  MODEL_ID,
  mgrLoader,
  mgrSound,
  random,
  registerTouchHander,
  Timer,
  type TouchInfo,
} from '../../../script/qzframework';
import { DialogBase, mgrGuide, type Point, stagePointOf } from '../../../script/qzframework/view';

const SOUND = 122;
const GUIDE = 1001;

const DRAWING_SECONDS = 5;
const FADING_SECONDS = 2;
const BACK_MS = 500;
const WAND_MS = 2500;
const BURST_MS = 100;

/** The player draws in the air, and the stroke repeats around the middle like a kaleidoscope. Then the wish is made. */
export class vWishDialog extends DialogBase<{ fOnFinish?(): void }> {
  override sourceName = 'dialog/vWishDialog';
  override exportNodeNames = ['CC_spriteBg', 'CC_spriteCenterPos', 'CC_boxGuide1', 'CC_boxGuide2'];
  spriteBg!: Node2D;
  spriteCenterPos!: Node2D;
  boxGuide1!: Node2D;
  boxGuide2!: Node2D;
  private readonly strokes = random(3, 5);
  /** One a stroke, turned by equal steps about the middle; each with its brush. */
  private readonly holders: Node3D[] = [];
  private readonly brushes: Node3D[] = [];
  private bEnded = false;

  override getPreLoadModelIds(): string[] {
    return [MODEL_ID.wish_brush, MODEL_ID.wish_boom, MODEL_ID.wish_mozhang, MODEL_ID.wish_dec];
  }

  override isShowShadow(): boolean {
    return false;
  }

  override isBusy(): boolean {
    return !this.bEnded;
  }

  override onOpened(): void {
    registerTouchHander(this.spriteBg, (touch) => this.onTouchSpriteBg(touch));
    mgrSound.playAfterClick(SOUND, this);
    this.addPlane();
    this.spriteBg.zOrder = -2;
    this.spriteBg.alpha = 0;
    CustomTween.to(this.spriteBg, { alpha: 1 }, 500).start();
    this.add3DEffectAtFront(MODEL_ID.wish_dec, this.spriteCenterPos);
    mgrGuide.registerGuideNode('vWishDialog.boxGuide1', this.boxGuide1);
    mgrGuide.registerGuideNode('vWishDialog.boxGuide2', this.boxGuide2);
    mgrGuide.startGuide(GUIDE);
  }

  /** What the finger draws on. */
  private addPlane(): void {
    const plane = new Node3D();
    const collider = plane.addComponent(BoxCollider);
    Object.assign(collider.size, { x: 10, y: 20, z: 0.01 });
    this.add3DEffectAtFront(plane, this.spriteCenterPos);
  }

  private onTouchSpriteBg({ isBegin, isMove, isEnd, pos }: TouchInfo): void {
    if (this.bEnded) return;
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'vWishDialog.sliderEnd' });
    if (isBegin) {
      for (let i = 1; i <= this.strokes; i++) this.addBrush((360 / this.strokes) * i);
      this.syncTrail(pos);
      this.setTrailTime(DRAWING_SECONDS);
    }
    if (isMove) this.syncTrail(pos);
    if (isEnd) this.finish();
  }

  private addBrush(angle: number): void {
    const holder = new Node3D();
    holder.name = 'po';
    this.add3DEffectAtFront(holder, this.spriteCenterPos);
    const brush = mgrLoader.Pool.getModel(MODEL_ID.wish_brush);
    brush.active = true;
    this.link2Node(holder, brush, 'po');
    holder.transform.setLocalRotationEuler(0, 0, angle);
    this.holders.push(holder);
    this.brushes.push(brush);
  }

  /** The first brush follows the finger, the others do the same in their own turned places. */
  private syncTrail(point: Point): void {
    const hit = castRayFromScreenPos(this.scene3DFront!, this.cameraFront, point);
    const [first, ...others] = this.brushes;
    if (!hit.point || !first) return;
    first.transform.position = hit.point;
    for (const brush of others) brush.transform.localPosition = first.transform.localPosition;
  }

  private setTrailTime(seconds: number): void {
    for (const brush of this.brushes) {
      const outer = brush.getChildAt(0);
      for (const node of [outer, outer?.getChildAt(0)]) {
        const trail = node?.getComponent(TrailRenderer);
        if (trail) trail.time = seconds;
      }
    }
  }

  private finish(): void {
    this.bEnded = true;
    this.setTrailTime(FADING_SECONDS);
    const draw = (share: number) => {
      for (const brush of this.brushes)
        brush.transform.localPosition = brush.transform.localPosition.multiplyScalar(1 - share);
    };
    CustomTween.actionFloat(this.spriteCenterPos, 0, 1, BACK_MS, draw).start();
    const { spriteCenterPos } = this;
    this.add3DEffectAtFront(MODEL_ID.wish_mozhang, stagePointOf(spriteCenterPos));
    CustomTween.delayTime(this, WAND_MS)
      .callback(() => this.add3DEffectAtFront(MODEL_ID.wish_boom, spriteCenterPos))
      .delayTime(BURST_MS)
      .callback(() => {
        this.context.fOnFinish?.();
        // Once what the wish brought has been taken.
        Timer.callWhen(
          () => DialogBase.ShowingDialog.length === 1,
          () => this.fadeOut(),
          this,
        );
      })
      .start();
  }

  private fadeOut(): void {
    CustomTween.to(this.spriteBg, { alpha: 0 }, 300)
      .callback(() => this.closeDialog(true))
      .start();
  }
}
