/*
 * Draws one wish of a pool as a list cell with icon, price and owned mark, and passes a press on
 * to the handler that came with its data, so what a press does is decided by whoever fills the
 * list.
 */
import type { Image, Label, Node2D } from '../../../engine/2d';
import { loadImg, mgrCfg, type ScaleButton } from '../../../script/qzframework';
import { CellView } from '../../../script/qzframework/view';
import { isOwned } from '../mgrPart';
import type { Wish } from '../mgrWishPool';

export interface WishPartData {
  wishData: Wish;
  fOnClick(wish: Wish): void;
}

/** A piece of a wish pool and its price. */
export class vWishPoolPart extends CellView<WishPartData> {
  override sourceName = 'node/vWishPoolPart';
  override exportNodeNames = ['CC_buttonBg', 'CC_labelConsume', 'CC_imageIcon', 'CC_spriteHavedTag'];
  buttonBg!: ScaleButton;
  labelConsume!: Label;
  imageIcon!: Image;
  spriteHavedTag!: Node2D;

  constructor() {
    super(77, 103);
  }

  override onOpened(): void {
    // Reads the data at the moment of the press, so a cell that has been given another wish
    // reports the new one, and a cell without data does nothing.
    this.buttonBg.fOnClick = () => this.data?.fOnClick(this.data.wishData);
    super.onOpened();
  }

  protected show(data: WishPartData): void {
    const { partId, buyConsumeItemAmount } = data.wishData;
    loadImg(this.imageIcon, mgrCfg.get_from_part_db(partId, 'icon'));
    // Set both ways, because the cell may have shown an owned piece before.
    this.spriteHavedTag.visible = isOwned(partId);
    this.labelConsume.text = String(buyConsumeItemAmount);
  }
}
