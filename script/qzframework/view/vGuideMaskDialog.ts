import { Image, Node2D, type PointerInfo, type Rect, stage } from '../../../engine/2d';
import { frame } from '../../../engine/core';
import { CustomTween } from '../customTween';
import { Timer } from '../timer';
import { chainOf, registerTouchHander } from '../tools/touch';
import { DialogBase } from './dialogBase';
import { mgrDirector } from './mgrDirector';
import { mgrGuide } from './mgrGuide';
import { swingGesture } from './swingGesture';
import { type GuideTipContext, vGuideTipNode } from './vGuideTipNode';
import type { Point } from './viewModels';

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
/** How much room the hand needs on the right of the middle, and below it. */
const HAND_REACH = { right: 115, below: 80 };
/** What is so much wider than it is high has its word in the middle, and not below: the hand comes from below. */
const WIDE = 1.2;
/** The mask is laid out on the largest stage. */
const FULL_WIDTH = 768;
const FULL_HEIGHT = 1280;
/** Who has tried so often, and for so long, what the finger shows can't do it. */
const IN_VAIN = { tries: 10, ms: 20_000 };
/** A finger that has moved so far has dragged. */
const DRAGGED = 40;
const SWING = 100;
const SWINGS = 10;

const NO_HOLE: Rect = { x: 0, y: 0, width: 0, height: 0 };

const isIn = (area: { width: number; height: number }, { x, y }: Point) =>
  x >= 0 && y >= 0 && x <= area.width && y <= area.height;
/** Where a node takes touches. */
const touchAreaOf = ({ hitArea, width, height }: Node2D): Rect =>
  hitArea?.hits[0] ?? { x: 0, y: 0, width, height };
const middleOf = (node: Node2D) => node.localToStage({ x: node.width / 2, y: node.height / 2 });

/**
 * Covers the screen while a step of the tutorial shows, but for a hole over what the step points at. While that is
 * still on its way there is no hole; while a dialog lies over it the mask steps aside.
 */
export class vGuideMaskDialog extends DialogBase<
  GuideTipContext & { target: Node2D; dragTarget: Node2D | null }
> {
  private readonly pieces: Record<'top' | 'bottom' | 'left' | 'right' | 'center', Image>;
  /** The second one taps in place of the first where the stage's edge would cut the hand off. */
  private fingers: Node2D[] = [];
  private bCloseRequested = false;
  /** Game time of each try to do what the finger shows. */
  private readonly tries: number[] = [];
  /** Where a finger has gone into the hole. */
  private pressedAt: Point | null = null;
  private readonly openedAt = frame.time;
  readonly onTouchNodeBg = swingGesture(SWING, SWINGS, () => mgrGuide.endGuide());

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
    registerTouchHander(this, this.onTouchNodeBg);
  }

  override isShowShadow(): boolean {
    return false;
  }
  override isShadowBlock(): boolean {
    return false;
  }

  override onOpened(): void {
    // She may have done it already: from now on nobody would take the listeners off again.
    if (this.bCloseRequested) return;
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
    if (target.width > 0) {
      const hands = this.isTargetWide ? ['_below', '_above'] : ['', '_left'];
      this.fingers = (dragTarget ? ['_staic'] : hands).map((hand) => this.addFinger(`eff_ui_xsyd${hand}`));
    }
    stage.on('press', this, this.beginTry);
    stage.on('release', this, this.endTry);
    this.refresh();
    Timer.callLoop(FRAME, () => this.refresh(), this);
  }

  private get isTargetWide(): boolean {
    const { width, height } = touchAreaOf(this.context.target);
    return width > height * WIDE;
  }

  private addFinger(effect: string): Node2D {
    const finger = this.addChild(new Node2D()).size(10, 10);
    finger.anchorX = 0.5;
    finger.anchorY = 0.5;
    this.add3DEffectAtFront(effect, finger);
    return finger;
  }

  // ---- what the guide asks

  /** Whether a button has to keep still: the hole is a rectangle, and others may reach into it. */
  bars(button: Node2D): boolean {
    const { target } = this.context;
    return !this.isAside && !chainOf(button).includes(target) && !chainOf(target).includes(button);
  }

  /** Whether nothing on the screen can be touched. */
  get isShut(): boolean {
    return !this.isAside && !this.isTargetThere;
  }

  /** Whether the player does what the finger shows, again and again, and the step doesn't end. */
  get isInVain(): boolean {
    return this.tries.length >= IN_VAIN.tries && frame.time - this.tries[0] >= IN_VAIN.ms;
  }

  private beginTry({ id, target, stageX: x, stageY: y }: PointerInfo): void {
    const way = chainOf(target);
    const isBeside = way.includes(this) || mgrGuide.isAboveMask(way);
    const isThrough = this.visible && !mgrDirector.isChangingScene() && !isBeside;
    this.pressedAt = isThrough ? { x, y } : null;
    // Nobody drags in a straight line: what was taken up in the hole is not lost outside.
    if (isThrough && target && this.context.dragTarget) stage.pointers.hold(id, target);
  }

  /** Who taps what she should drag has not tried yet: she still needs the finger. */
  private endTry({ stageX, stageY }: PointerInfo): void {
    const { pressedAt } = this;
    this.pressedAt = null;
    if (!pressedAt) return;
    const way = Math.hypot(stageX - pressedAt.x, stageY - pressedAt.y);
    if (!this.context.dragTarget || way > DRAGGED) this.tries.push(frame.time);
  }

  // ---- the hole

  /** A node's touch area in the dialog; its own scale counts, that of its parents does not. */
  private boxOf(node: Node2D): Rect {
    const area = touchAreaOf(node);
    const { x, y } = this.stageToLocal(node.localToStage({ x: area.x, y: area.y }));
    return { x, y, width: area.width * node.scaleX, height: area.height * node.scaleY };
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

  /** Whether what the step points at can be seen: it has slid in, and is not scrolled out of its list. */
  private get isTargetThere(): boolean {
    const { target } = this.context;
    if (target.destroyed) return false;
    const middle = middleOf(target);
    const shows = (node: Node2D) =>
      node.visible &&
      node.scaleX !== 0 &&
      (!node.cutsContent || isIn(node, node.stageToLocal({ ...middle })));
    return isIn(stage, middle) && chainOf(target).every(shows);
  }

  /** Whether a dialog lies over what the step points at: that one has to go first. */
  private get isAside(): boolean {
    const layer = mgrDirector.get2DDialogLayer();
    const own = chainOf(this.context.target).find((node) => node.parent === layer)?.zOrder ?? 0;
    const covers = (node: Node2D) => node instanceof DialogBase && node.isShadowBlock() && !node.__bClosing;
    return layer.children.some((root) => root.zOrder > own && root.children.some(covers));
  }

  /** Lays the mask around what the step points at, which may move. */
  refresh(): void {
    if (this.bCloseRequested || this.context.target.destroyed) return;
    const { isTargetThere } = this;
    this.visible = !this.isAside;
    this.alpha = isTargetThere ? 1 : 0;
    const hole = isTargetThere ? this.hole : NO_HOLE;
    const { x, y, width, height } = hole;
    const { top, left, right, bottom, center } = this.pieces;
    top.pos(0, 0).size(FULL_WIDTH, Math.max(y, 0));
    left.pos(0, y).size(Math.max(x, 0), height);
    right.pos(x + width, y).size(FULL_WIDTH - (x + width), height);
    bottom.pos(0, y + height).size(FULL_WIDTH, FULL_HEIGHT - y - height);
    center.pos(x, y).size(width, height);
    const all = { x: 0, y: 0, width: stage.width, height: stage.height };
    for (const node of [this, this.__dialogRoot]) if (node) node.hitArea = { hits: [all], unhits: [hole] };
    this.moveFinger();
  }

  /** It rests on what it points at, or draws again and again from there to the other node, wherever these are now. */
  private moveFinger(): void {
    const { target, dragTarget } = this.context;
    if (!dragTarget || dragTarget.destroyed) {
      const rest = this.stageToLocal(middleOf(target));
      const isCut = this.isTargetWide
        ? rest.y + HAND_REACH.below > stage.height
        : rest.x + HAND_REACH.right > stage.width;
      const shown = this.fingers[isCut ? 1 : 0];
      // A node that is made invisible loses its effect for good.
      for (const finger of this.fingers) finger.pos(rest.x, rest.y).alpha = finger === shown ? 1 : 0;
      return;
    }
    const [from, to] = [target, dragTarget].map((node) => this.stageToLocal(middleOf(node)));
    const share = ((frame.time - this.openedAt) % DRAG_MS) / DRAG_MS;
    this.fingers[0]?.pos(from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share);
  }

  private onTouchMask(): void {
    if (this.bCloseRequested) return;
    console.log('onTouchGuideMask');
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'clickGuideMask' });
  }

  override closeDialog(): void {
    if (this.bCloseRequested) return;
    this.bCloseRequested = true;
    // What comes next has a lock of its own.
    this.touchEnabled = false;
    stage.off('press', this, this.beginTry);
    stage.off('release', this, this.endTry);
    for (const child of this.children) CustomTween.to(child, { alpha: 0 }, FADE_MS).start();
    Timer.callLater(FADE_MS / 1000, () => super.closeDialog(true), this);
  }
}
