/*
 * Flips a ticked state on each click while the script is enabled, and mirrors it in the first
 * child's visibility.
 */
import type { Node2D } from '../../../engine/2d';
import { Script } from '../../../engine/core';
import { registerTouchHander } from '../tools/touch';

/** A box whose first child is the tick. */
export class QZCheckBox extends Script<Node2D> {
  changeCallback: (() => void) | null = null;
  private bTicked = true;

  get __node(): Node2D {
    return this.owner;
  }

  get bCheck(): boolean {
    return this.bTicked;
  }
  /**
   * Setting this from code redraws the tick without calling changeCallback.
   */
  set bCheck(bTicked: boolean) {
    this.bTicked = bTicked;
    this.refresh();
  }

  refresh(): void {
    const tick = this.owner.getChildAt(0);
    if (tick) tick.visible = this.bTicked;
  }

  override onStart(): void {
    this.refresh();
    registerTouchHander(this.owner, (touch) => {
      if (!touch.isClick || !this.enabled) return;
      // Flipped first, so the callback reads the new state.
      this.bCheck = !this.bCheck;
      this.changeCallback?.();
    });
  }
}
