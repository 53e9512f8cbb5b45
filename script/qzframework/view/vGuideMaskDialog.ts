import { Image, Node2D, type Rect, stage } from '../../../engine/2d';
import { CustomTween } from '../customTween';
import { Timer } from '../timer';
import { registerTouchHander } from '../tools/touch';
import { DialogBase } from './dialogBase';
import { mgrDirector } from './mgrDirector';
import { mgrGuide } from './mgrGuide';
import { swingGesture } from './swingGesture';
import { type GuideTipContext, vGuideTipNode } from './vGuideTipNode';

/** Kinds of masks. The guide uses only `none_passHole`: nothing is drawn, touches pass through the hole. */
export enum GuideMaskType {
  none_passAll = 0,
  none_blockkAll = 1,
  none_passHole = 2,
  mask_passAll = 3,
  mask_blockAll = 4,
  mask_passHole = 5,
}

const FADE_MS = 300;
const FRAME = 0.016;
const DRAG_MS = 1000;
/** The mask is laid out on the largest stage. */
const FULL_WIDTH = 768;
const FULL_HEIGHT = 1280;
/** A screen whose only way on is gone must not stay covered. */
const LOST_SECONDS = 2;
const SWING = 100;
const SWINGS = 10;

/**
 * Covers the screen while a step of the tutorial shows, but for a hole over what the step points at.
 */
export class vGuideMaskDialog extends DialogBase<
  GuideTipContext & { target: Node2D; dragTarget: Node2D | null }
> {
  private readonly pieces: Record<'top' | 'bottom' | 'left' | 'right' | 'center', Image>;
  private finger: Node2D | null = null;
  private bCloseRequested = false;
  private leaving: Timer | null = null;

  constructor(context?: vGuideMaskDialog['context']) {
    super(context);
    this.size(stage.width, stage.height);
    const add = (path: string) => {
      const piece = this.addChild(new Image(path));
      piece.alpha = 0;
      return piece;
    };
    const outer = () => add('res/ui/common/mask.png');
    this.pieces = {
      top: outer(),
      bottom: outer(),
      left: outer(),
      right: outer(),
      center: add('res/ui/common/mask_01.png'),
    };
    this.pieces.center.sizeGrid = '10,10,10,10,0';
    registerTouchHander(
      this,
      swingGesture(SWING, SWINGS, () => mgrGuide.endGuide()),
    );
  }

  override isShowShadow(): boolean {
    return false;
  }
  override isShadowBlock(): boolean {
    return false;
  }

  override onOpened(): void {
    // Without a scene file the dialog itself holds the effects.
    this.nodeResource = this;
    const { top, bottom, left, right } = this.pieces;
    for (const piece of [top, bottom, left, right]) {
      registerTouchHander(piece, (touch) => {
        if (touch.isClick) this.onTouchMask();
      });
    }
    const { target, dragTarget, content, widget, type, tipDelayTime } = this.context;
    if (content) this.addChild(new vGuideTipNode({ content, widget, type, tipDelayTime }));
    if (target?.width > 0) this.addFinger(target, dragTarget);
    this.refresh();
    Timer.callLoop(FRAME, () => this.refresh(), this);
  }

  private addFinger(target: Node2D, dragTarget: Node2D | null): void {
    const finger = this.addChild(new Node2D()).size(10, 10);
    finger.anchorX = 0.5;
    finger.anchorY = 0.5;
    if (!dragTarget) {
      this.finger = finger;
      this.add3DEffectAtFront('eff_ui_xsyd', finger);
      return;
    }
    this.add3DEffectAtFront('eff_ui_xsyd_staic', finger);
    const middle = (node: Node2D) =>
      this.stageToLocal(node.localToStage({ x: node.width / 2, y: node.height / 2 }));
    const start = middle(target);
    const { x, y } = middle(dragTarget);
    finger.pos(start.x, start.y);
    CustomTween.to(finger, { x, y }, DRAG_MS)
      .callback(() => finger.pos(start.x, start.y))
      .start(0);
  }

  /** A node's box in the dialog; its own scale counts, that of its parents does not. */
  private boxOf(node: Node2D): Rect {
    const { x, y } = this.stageToLocal(node.localToStage({ x: 0, y: 0 }));
    return { x, y, width: node.width * node.scaleX, height: node.height * node.scaleY };
  }

  private get hole(): Rect {
    const { target, dragTarget } = this.context;
    const a = this.boxOf(target);
    if (!dragTarget || dragTarget.destroyed) return a;
    const b = this.boxOf(dragTarget);
    const x = Math.min(a.x, b.x);
    const y = Math.min(a.y, b.y);
    return {
      x,
      y,
      width: Math.max(a.x + a.width, b.x + b.width) - x,
      height: Math.max(a.y + a.height, b.y + b.height) - y,
    };
  }

  /** Whether the player can get at what the step points at: it can be seen, and no dialog lies over it. */
  private isWithinReach(target: Node2D): boolean {
    const middle = target.localToStage({ x: target.width / 2, y: target.height / 2 });
    const isIn = (area: { width: number; height: number }, { x, y }: { x: number; y: number }) =>
      x >= 0 && y >= 0 && x <= area.width && y <= area.height;
    if (!isIn(stage, middle)) return false;
    const layer = mgrDirector.get2DDialogLayer();
    let ownRoot: Node2D | null = null;
    for (let node: Node2D | null = target; node; node = node.parent) {
      if (!node.visible || node.scaleX === 0) return false;
      // Scrolled out of a list.
      if (node.cutsContent && !isIn(node, node.stageToLocal({ ...middle }))) return false;
      if (node.parent === layer) ownRoot = node;
    }
    const isOver = ({ __dialogRoot: root }: DialogBase) => root && root.zOrder > (ownRoot?.zOrder ?? 0);
    return !layer.children
      .flatMap((root) => root.children)
      .some((node) => node instanceof DialogBase && node !== this && node.isShadowBlock() && isOver(node));
  }

  /** Lays the mask around what the step points at, which may move. */
  refresh(): void {
    const { target } = this.context;
    if (!target) return;
    if (target.destroyed) {
      this.leaving ??= Timer.callLater(LOST_SECONDS, () => mgrGuide.dropMask(), this);
      return;
    }
    const { hole } = this;
    const { x, y, width, height } = hole;
    // Else nothing on the screen could be touched: not even what has to go first.
    this.visible = target.width === 0 || this.isWithinReach(target);
    const { top, left, right, bottom, center } = this.pieces;
    top.pos(0, 0).size(FULL_WIDTH, Math.max(y, 0));
    left.pos(0, y).size(Math.max(x, 0), height);
    right.pos(x + width, y).size(FULL_WIDTH - (x + width), height);
    bottom.pos(0, y + height).size(FULL_WIDTH, FULL_HEIGHT - y - height);
    center.pos(x, y).size(width, height);
    const all = { x: 0, y: 0, width: stage.width, height: stage.height };
    for (const node of [this, this.__dialogRoot]) if (node) node.hitArea = { hits: [all], unhits: [hole] };
    this.finger?.pos(x + width / 2, y + height / 2);
  }

  private onTouchMask(): void {
    if (this.bCloseRequested) return;
    console.log('onTouchGuideMask');
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'clickGuideMask' });
  }

  override closeDialog(): void {
    if (this.bCloseRequested) return;
    this.bCloseRequested = true;
    for (const child of this.children) CustomTween.to(child, { alpha: 0 }, FADE_MS).start();
    Timer.callLater(FADE_MS / 1000, () => super.closeDialog(true), this);
  }
}
