import type { Node2D } from '../../../engine/2d';
import { drawing } from '../drawing';
import { registerTouchHander } from '../tools/touch';

/** As large as the largest stage. */
const WIDTH = 768;
const HEIGHT = 1280;

/**
 * A full-screen catcher of touches that several callers hold by name: it stands while any name holds it. A
 * name holds it once, however often it is said.
 */
export class Blocker {
  readonly routers: string[] = [];
  node: Node2D | null = null;

  constructor(
    private readonly logText: string,
    private readonly getParent: () => Node2D,
    /** Puts more into the root, for blockers that are seen. */
    private readonly furnish?: (root: Node2D) => void,
  ) {}

  show(router: string, alpha = 0): Node2D | null {
    drawing.stage.pointers.dropClicks();
    const isFirst = this.routers.length === 0;
    if (!this.routers.includes(router)) this.routers.push(router);
    if (!isFirst) return null;
    const root = this.getParent().addChild(new drawing.Node2D()).size(WIDTH, HEIGHT);
    root.anchorX = 0.5;
    root.anchorY = 0.5;
    const mask = root.addChild(new drawing.Image());
    mask.texture = drawing.Texture2D.black;
    mask.size(WIDTH, HEIGHT);
    mask.alpha = alpha / 255;
    registerTouchHander(mask, () => console.log(this.logText));
    this.furnish?.(root);
    this.node = root;
    return root;
  }

  /** True when nobody holds it any more. */
  hide(router: string): true | undefined {
    const index = this.routers.indexOf(router);
    if (index >= 0) this.routers.splice(index, 1);
    if (this.routers.length > 0) return undefined;
    this.node?.destroy();
    this.node = null;
    return true;
  }
}
