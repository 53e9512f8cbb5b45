import type { Node2D } from '../../../engine/2d';
import { Script } from '../../../engine/core';
import { layoutH, layoutV } from '../tools/placement';

/** Keeps the visible children of its node in a row or a column. Scene files set the fields. */
export class CustomLayout extends Script<Node2D> {
  bHorizontalCenter = true;
  bFrameRefresh = true;
  space = 30;
  /** Where the row or column sits in the node; 0.5 centres it. */
  anchor = 0.5;

  override onEnable(): void {
    this.refresh();
  }

  override onUpdate(): void {
    if (this.bFrameRefresh) this.refresh();
  }

  private refresh(): void {
    if (this.bHorizontalCenter) layoutH(this.owner, this.space, this.anchor, true);
    else layoutV(this.owner, this.space, this.anchor);
  }
}
