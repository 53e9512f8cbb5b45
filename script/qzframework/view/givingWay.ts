import type { Node2D } from '../../../engine/2d';
import { CustomTween } from '../customTween';
import { drawing } from '../drawing';
import { bandMargin } from '../layout';

const MOVE_MS = 200;
/** Room for the ribbon around a title, and for the shadow of a button. */
const ABOVE = 28;
const BELOW = 4;
const BEHIND_ALL = -1e6;
/** By these names a scene file tells what takes touches. */
const TOUCHED = /^CC_(button|checkbox|\w*list|spriteNativeEmbed)/i;
/** Boards, whose rim is to show, and what a scene file marks for it. */
const BOARD = /(panel_main|bubble)\.png$/;
const MARK = 'keepInView';

const fillsStage = ({ width, height, scaleX, scaleY }: Node2D) =>
  width * scaleX >= drawing.stage.width - 1 && height * scaleY >= drawing.stage.height - 1;

/** What she reads or presses, shown now or later. */
function contentOf(node: Node2D): Node2D[] {
  const counts = node instanceof drawing.Label || (TOUCHED.test(node.name) && !fillsStage(node));
  return counts ? [node] : node.children.flatMap(contentOf);
}

/** What looks broken when an advert or the screen's edge cuts it. */
function framesOf(node: Node2D): Node2D[] {
  const counts = node.name === MARK || (node instanceof drawing.Image && BOARD.test(node.skin));
  return counts ? [node] : node.children.flatMap(framesOf);
}

/** From the top of the stage down; what lies outside it is left out. */
const edgesOf = (nodes: Node2D[]): number[] =>
  nodes
    .flatMap((node) => [0, node.height].map((y) => node.localToStage({ x: 0, y }).y))
    .filter((y) => y >= 0 && y <= drawing.stage.height);

/** A picture that fills the stage, a 3D scene behind the nodes, and what lies between the two. */
const isScenery = (node: Node2D) => (node.zOrder < 0 || fillsStage(node)) && contentOf(node).length === 0;

/**
 * How a screen keeps clear of the strip of other games and of the banner, whose places are fixed: what its scene file
 * has made moves up, and shrinks where that is not enough. The scenery stays. It never moves back, so that no button
 * slides under a finger when an advert comes or goes.
 */
export class GivingWay {
  /** From where to where on the stage the content reaches. Taken before the view's own code sets it in motion. */
  private readonly top: number;
  private readonly foot: number;
  private readonly homeY: number;
  private floor = Number.POSITIVE_INFINITY;
  /** Holds the scenery, and undoes for it what is done to the root. */
  private scenery: Node2D | null = null;

  constructor(private readonly root: Node2D) {
    const edges = edgesOf([...contentOf(root), ...framesOf(root)]);
    this.top = Math.min(...edges) - ABOVE;
    this.foot = Math.max(...edges) + BELOW;
    this.homeY = root.y;
  }

  /** Keeps the content above a line of the stage. */
  stayAbove(floor: number): void {
    if (floor >= Math.min(this.floor, this.foot)) return;
    this.floor = floor;
    const { height } = drawing.stage;
    const ceiling = Math.min(this.top, bandMargin(height));
    const scale = Math.min(1, (floor - ceiling) / (this.foot - this.top));
    // A screen's root stands on the middle of the stage, and shrinks towards it.
    const y = this.homeY + floor - (height / 2 + (this.foot - height / 2) * scale);
    const from = { y: this.root.y, scale: this.root.scaleY };
    const move = (share: number) =>
      this.place(from.y + (y - from.y) * share, from.scale + (scale - from.scale) * share);
    new CustomTween(this).actionFloat(0, 1, MOVE_MS, move).start();
  }

  private place(y: number, scale: number): void {
    const { root } = this;
    if (root.destroyed) return;
    this.scenery ??= this.setSceneryApart();
    this.scenery.scale(1 / scale).y = root.pivotY + (this.homeY - y) / scale;
    root.scale(scale).y = y;
  }

  private setSceneryApart(): Node2D {
    const { root } = this;
    const scenery = new drawing.Node2D().size(root.width, root.height).pos(root.pivotX, root.pivotY);
    Object.assign(scenery, { anchorX: 0.5, anchorY: 0.5, zOrder: BEHIND_ALL });
    for (const node of [...root.childrenAsDrawn()]) {
      if (!isScenery(node)) break;
      scenery.addChild(node);
    }
    return root.addChild(scenery);
  }
}
