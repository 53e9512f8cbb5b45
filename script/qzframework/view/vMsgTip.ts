import type { Image, Label } from '../../../engine/2d';
import { CustomTween } from '../customTween';
import { Timer } from '../timer';
import { ViewBase } from './viewBase';

const MIN_WIDTH = 260;
const PADDING = 92;

/** A sentence that floats up from the middle of the screen. */
export class vMsgTip extends ViewBase<{ content?: string }> {
  override sourceName = 'node/vMsgTip';
  override exportNodeNames = ['CC_spriteBg', 'CC_labelTip'];
  spriteBg!: Image;
  labelTip!: Label;

  override onOpened(): void {
    this.labelTip.text = this.context.content || '没有传入提示!!';
    this.spriteBg.width = Math.max(this.labelTip.width + PADDING, MIN_WIDTH);
    this.y -= 150;
    CustomTween.to(this, { y: this.y - 100 }, 1000)
      .to({ alpha: 0, y: this.y - 150 }, 500)
      .callback(() => this.destroy())
      .start();
    Timer.callLater(2, () => this.destroy(), this);
  }
}
