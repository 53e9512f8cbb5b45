import { Box } from './box';
import { Node2D } from './node2d';
import { ScrollBar } from './scrollBar';

/** Room beside the cut, across the direction of scrolling, for marks on the corners of what is inside. */
const SIDE_ROOM = 40;
/** The same at the ends, where little may show. */
const END_ROOM = 6;

/** Cuts its content to its own box. `dragging` lets a finger scroll what is longer than the box. */
export class Panel extends Box {
  override readonly cutsContent = true;
  /** What is scrolled: children go in here. */
  readonly content = new Box();
  readonly scrollBar = new ScrollBar(this);
  private readonly window = new Node2D();

  constructor() {
    super();
    this.scrollBar.wheel = false;
    this.scrollBar.changed = () => this.scrolled();
    super.addChildAt(this.content, 0);
    this.mask = this.window;
  }

  override addChildAt<T extends Node2D>(child: T, index: number): T {
    const added = this.content.addChildAt(
      child,
      index === this.children.length ? this.content.numChildren : index,
    );
    this.measure();
    return added;
  }

  get dragging(): boolean {
    return this.scrollBar.dragging;
  }
  set dragging(on: boolean) {
    this.scrollBar.dragging = on;
    this.scrollBar.wheel = on;
    this.measure();
  }

  /** Finds out how far the content reaches; to be called when it has changed by itself. */
  measure(): void {
    let [right, bottom] = [0, 0];
    for (const child of this.content.children) {
      if (!child.visible) continue;
      right = Math.max(right, child.x + (child.width - child.pivotX) * child.scaleX);
      bottom = Math.max(bottom, child.y + (child.height - child.pivotY) * child.scaleY);
    }
    this.scrollBar.setRange(this.scrollBar.vertical ? bottom - this.height : right - this.width);
  }

  protected override sizeChanged(): void {
    this.content.size(this.width, this.height);
    cutWindow(this.window, this.width, this.height, this.scrollBar.vertical);
    this.measure();
    super.sizeChanged();
  }

  private scrolled(): void {
    const { value, vertical } = this.scrollBar;
    if (vertical) this.content.y = -value;
    else this.content.x = -value;
  }

  override destroy(destroyChildren = true): void {
    this.scrollBar.destroy();
    super.destroy(destroyChildren);
  }
}

/** Draws the opening through which a scrolled content is seen. */
export function cutWindow(window: Node2D, width: number, height: number, vertical: boolean): void {
  const { graphics } = window;
  graphics.clear();
  if (vertical) graphics.rect(-SIDE_ROOM, -END_ROOM, width + 2 * SIDE_ROOM, height + 2 * END_ROOM, '#ffffff');
  else graphics.rect(-END_ROOM, -SIDE_ROOM, width + 2 * END_ROOM, height + 2 * SIDE_ROOM, '#ffffff');
}
