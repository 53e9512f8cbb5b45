import type { Node2D } from '../../../engine/2d';
import { Ease, Script } from '../../../engine/core';
import { CustomTween } from '../customTween';

/** Whether the branch has been faded in: what a view still loads is there already, but can't be seen. */
export function isSeen(node: Node2D): boolean {
  for (let each: Node2D | null = node; each; each = each.parent)
    if (!each.visible || each.alpha === 0) return false;
  return true;
}

/** Lets its node spring to its size once it can be seen: a ribbon that unrolls, a prize that pops out. */
export class Arrive extends Script<Node2D> {
  /** Shares of its size at which it begins. */
  fromX = 0;
  fromY = 0;
  /** Milliseconds to wait. */
  after = 0;
  lasts = 280;
  private end = { scaleX: 1, scaleY: 1 };

  override onStart(): void {
    const { scaleX, scaleY } = this.owner;
    this.end = { scaleX, scaleY };
    this.owner.scale(scaleX * this.fromX, scaleY * this.fromY);
  }

  override onUpdate(): void {
    if (!isSeen(this.owner)) return;
    this.enabled = false;
    CustomTween.delayTime(this.owner, this.after).to(this.end, this.lasts, Ease.backOut).start();
  }
}
