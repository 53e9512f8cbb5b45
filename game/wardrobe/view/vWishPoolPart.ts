import type { Image, Label, Node2D } from '../../../engine/2d';
import { loadImg, mgrCfg, type ScaleButton } from '../../../script/qzframework';
import { ViewBase } from '../../../script/qzframework/view';
import { isOwned } from '../mgrPart';
import type { Wish } from '../mgrWishPool';

export interface WishPartData {
  wishData: Wish;
  fOnClick(wish: Wish): void;
}

/** A piece of a wish pool and its price. */
export class vWishPoolPart extends ViewBase {
  override sourceName = 'node/vWishPoolPart';
  override exportNodeNames = ['CC_buttonBg', 'CC_labelConsume', 'CC_imageIcon', 'CC_spriteHavedTag'];
  buttonBg!: ScaleButton;
  labelConsume!: Label;
  imageIcon!: Image;
  spriteHavedTag!: Node2D;
  private data: WishPartData | null = null;

  constructor() {
    super({});
    this.size(77, 103);
    this.anchorX = 0;
    this.anchorY = 0;
  }

  override onOpened(): void {
    this.buttonBg.fOnClick = () => this.data?.fOnClick(this.data.wishData);
    this.refresh();
  }

  override fillByData(data: WishPartData): void {
    this.data = data;
    if (this.bResLoaded) this.refresh();
  }

  private refresh(): void {
    if (!this.data) return;
    const { partId, buyConsumeItemAmount } = this.data.wishData;
    loadImg(this.imageIcon, mgrCfg.get_from_part_db(partId, 'icon'));
    this.spriteHavedTag.visible = isOwned(partId);
    this.labelConsume.text = String(buyConsumeItemAmount);
  }
}
