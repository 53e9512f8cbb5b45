/*
 * Fills a shop cell with price, currency icon and discount tag, and leaves the goods themselves to
 * subclasses through `fillGoods`. A tap goes back to the owner through the callback in the cell's
 * data, so the cell buys nothing itself.
 */
import type { Image, Label, Node2D } from '../../../engine/2d';
import { CustomTween, loadImg, mgrCfg, type Row, type ScaleButton } from '../../../script/qzframework';
import { CellView } from '../../../script/qzframework/view';
import { mgrShop } from '../mgrShop';

export interface ShopItemData {
  shopId: number;
  fOnClickBuy(shopId: number, bAd: boolean): void;
  /** The goods come for a video. */
  bAd: boolean;
}

const PULSE_MS = 500;
/** Room for the currency before the price. */
const PRICE_INSET = 20;

export const SHOP_ITEM_NODES = [
  'CC_buttonBg',
  'CC_labelRewardAmount',
  'CC_spriteConsumeIcon',
  'CC_labelConsumeCount',
  'CC_imageIcon',
  'CC_spriteHaved',
  'CC_boxTagLayout',
  'CC_spriteTagDiscount',
];

/** Cell of the shop: what is sold, and its price. */
export abstract class ShopItem extends CellView<ShopItemData> {
  override exportNodeNames = SHOP_ITEM_NODES;
  buttonBg!: ScaleButton;
  labelRewardAmount!: Label;
  spriteConsumeIcon!: Node2D;
  labelConsumeCount!: Label;
  imageIcon!: Image;
  spriteHaved!: Node2D;
  boxTagLayout!: Node2D;
  spriteTagDiscount!: Node2D;

  constructor() {
    super(195, 223);
  }

  /**
   * Called last in `show`, when the tags are cleared and the price is set, so a subclass can add
   * tags or change what was filled in.
   */
  protected abstract fillGoods(row: Row<'shop_template_db'>): void;

  override onOpened(): void {
    this.buttonBg.fOnClick = () => this.onTap();
    CustomTween.scaleForever(this.spriteTagDiscount, 1.2, 1, PULSE_MS);
    super.onOpened();
  }

  protected onTap(): void {
    // Without data a tap does nothing.
    this.data?.fOnClickBuy(this.data.shopId, this.data.bAd);
  }

  protected show(data: ShopItemData): void {
    const row = mgrCfg.get_from_shop_template_db(data.shopId);
    // An unknown shop id leaves the cell as it was.
    if (!row) return;
    this.spriteHaved.visible = false;
    // Loops over a copy, because destroying a tag takes it out of `children`.
    for (const tag of [...this.boxTagLayout.children]) tag.destroy();
    this.spriteTagDiscount.visible = mgrShop.isDiscount(row.id);
    const currency = mgrCfg.get_from_item_template_db(row.priceUnit);
    this.spriteConsumeIcon.visible = currency !== undefined;
    loadImg(this.spriteConsumeIcon, currency?.icon);
    const price = mgrShop.calcPrice(row.id);
    // Real money has no picture: a word says what the number is.
    this.labelConsumeCount.text = currency ? `x${price}` : `${price}元`;
    // A price of 30 reads `x30`, moved 20 aside for the icon, or `30元` in the middle when there is
    // no currency item.
    this.labelConsumeCount.edges = { centerX: currency ? PRICE_INSET : 0 };
    this.fillGoods(row);
  }
}
