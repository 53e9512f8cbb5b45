/*
 * Shows one food of the shop as a cell: picture, price, currency icon and a mark that pulses on
 * today's recommendation. The cell's data brings only a shop id and the buying function; the rest
 * is looked up in the config when the data is shown. A tap hands that function the picture's place
 * on the stage and a callback, and a successful purchase makes the picture vanish and grow back.
 */
import type { Image, Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import { CustomTween, loadImg, mgrCfg, type ScaleButton } from '../../../script/qzframework';
import { CellView, type Point } from '../../../script/qzframework/view';
import { mgrShop } from '../../economy/mgrShop';
import { mgrEating } from '../mgrEating';

export interface FoodShopItemData {
  /** 0: a blank cell. */
  shopId: number;
  /** Buys; `worldPos` is where the food's picture stands on the stage. */
  fOnClick?(shopId: number, worldPos: Point, callback: (bSuccessful: boolean) => void): void;
}

const PULSE_MS = 1000;
const RETURN_MS = 300;

/** A food on sale. */
export class vFoodShopItem extends CellView<FoodShopItemData> {
  override sourceName = 'node/vFoodShopItem';
  override exportNodeNames = [
    'CC_buttonBg',
    'CC_imageTag',
    'CC_imageConsumeIcon',
    'CC_labelConsume',
    'CC_imageFoodIcon',
    'CC_spriteRecomend',
  ];
  buttonBg!: ScaleButton;
  imageConsumeIcon!: Image;
  labelConsume!: Label;
  imageFoodIcon!: Image;
  spriteRecomend!: Node2D;

  constructor() {
    super(126, 169);
  }

  override onOpened(): void {
    this.buttonBg.fOnClick = () => this.onTap();
    CustomTween.scaleForever(this.spriteRecomend, 0.8, 1, PULSE_MS);
    super.onOpened();
  }

  protected show(data: FoodShopItemData): void {
    const row = mgrCfg.get_from_shop_template_db(data.shopId);
    // An id without a row hides the button, and the return below keeps `row.items[0][0]` from
    // being read on nothing.
    this.buttonBg.__node.visible = row !== undefined;
    if (!row) return;
    const iconOf = (itemId: number) => mgrCfg.get_from_item_template_db(itemId, 'icon');
    loadImg(this.imageFoodIcon, iconOf(row.items[0][0]));
    loadImg(this.imageConsumeIcon, iconOf(row.priceUnit));
    this.labelConsume.text = String(mgrShop.calcPrice(row.id));
    this.spriteRecomend.visible = row.id === mgrEating.getTodayRecommendFoodId();
  }

  private onTap(): void {
    const { imageFoodIcon: picture } = this;
    // The middle in the picture's own coordinates, turned into stage coordinates: a picture of 80
    // by 60 gives the local point (40, 30).
    const middle = picture.localToStage({ x: picture.width / 2, y: picture.height / 2 });
    // A purchase that fails leaves the picture as it is.
    this.data?.fOnClick?.(this.data.shopId, middle, (bSuccessful) => bSuccessful && this.restock());
  }

  /** The picture has flown into the basket: the next one takes its place. */
  private restock(): void {
    // Gone at once, it waits 300 ms and then grows for 300 ms, so it is whole again after 600 ms.
    this.imageFoodIcon.scale(0);
    CustomTween.delayTime(this.imageFoodIcon, RETURN_MS)
      .to({ scaleX: 1, scaleY: 1 }, RETURN_MS, Ease.backOut)
      .start();
  }
}
