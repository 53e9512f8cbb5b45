import type { Image, Label } from '../../../../engine/2d';
import { loadImg, mgrCfg } from '../../../../script/qzframework';
import { ViewBase } from '../../../../script/qzframework/view';
import type { Reward } from '../../../economy/rewardBoxes';

/** Something that the player gets, and how much of it. */
export class vInteractionGetItem extends ViewBase {
  override sourceName = 'node/vInteractionGetItem';
  override exportNodeNames = ['CC_imageIcon', 'CC_labelAmount'];
  imageIcon!: Image;
  labelAmount!: Label;
  private data: Reward | null = null;

  constructor() {
    super({});
    this.size(120, 124);
    this.anchorX = 0;
    this.anchorY = 0;
  }

  override onOpened(): void {
    this.refresh();
  }

  override fillByData(data: Reward): void {
    this.data = data;
    if (this.bResLoaded) this.refresh();
  }

  private refresh(): void {
    if (!this.data) return;
    loadImg(this.imageIcon, mgrCfg.get_from_item_template_db(this.data.itemId, 'icon'));
    this.labelAmount.text = `x${this.data.amount}`;
  }
}
