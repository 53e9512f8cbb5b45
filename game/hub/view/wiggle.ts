import type { Node2D } from '../../../engine/2d';
import { CustomTween } from '../../../script/qzframework';

/** Rocks what lies within a button while something waits there: the button itself moves under the finger. */
export class Wiggle {
  private tween: CustomTween | null = null;

  constructor(private readonly node: Node2D) {}

  set(bOn: boolean): void {
    if (bOn) this.tween ??= CustomTween.roke(this.node, 7, 100, 1000);
    else if (this.tween) {
      this.tween.stop();
      this.tween = null;
      this.node.rotation = 0;
    }
  }
}
