import type { Image, Label } from '../../../engine/2d';
import { mgrCfg } from '../cfg/mgrCfg';
import { CustomTween } from '../customTween';
import { loadImg } from '../tools/images';
import { clamp } from '../values';
import { ViewBase } from './viewBase';

/** An item and how much of it came or went. */
export class vItemTip extends ViewBase<{ itemId: number; amount: number; pointStr?: string }> {
  override sourceName = 'node/vItemTip';
  override exportNodeNames = ['CC_spriteBg', 'CC_imageIcon', 'CC_labelTip'];
  spriteBg!: Image;
  imageIcon!: Image;
  labelTip!: Label;

  override onOpened(): void {
    const { itemId, amount, pointStr } = this.context;
    this.labelTip.text = pointStr || (amount > 0 ? `+${amount}` : String(amount));
    loadImg(this.imageIcon, mgrCfg.get_from_item_template_db(itemId)?.icon);
    this.alpha = 0;
    this.scale(0.5);
    this.y -= 180;
    CustomTween.to(this, { scaleX: 1, scaleY: 1, alpha: 1, y: this.y - 40 }, 300)
      .to({ y: this.y - 120 }, 600)
      .to({ y: this.y - 160, alpha: 0 }, 300)
      .callback(() => this.destroy())
      .start();
    this.spriteBg.width = clamp(this.imageIcon.width + this.labelTip.width + 50, 154, 300);
  }
}
