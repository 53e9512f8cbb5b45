/*
 * Fills a shop card with an amount and a picture, in a paid and a video form. Both forms share the
 * same nodes, and bAd decides between them.
 */
import type { Node2D } from '../../../engine/2d';
import { getBigNumberStr, loadImg, type Row } from '../../../script/qzframework';
import { mgrShop } from '../mgrShop';
import { calcFreeGold } from './freeGold';
import { SHOP_ITEM_NODES, ShopItem } from './shopItem';

/** Money and materials, some of it for a video. */
export class vShopPropItem extends ShopItem {
  override sourceName = 'node/vShopPropItem';
  override exportNodeNames = ['CC_spriteAdBg', 'CC_labelAdRewardAmount'].concat(SHOP_ITEM_NODES);
  spriteAdBg!: Node2D;

  protected override fillGoods({ items, sprIcon }: Row<'shop_template_db'>): void {
    const bAd = this.data!.bAd;
    const [itemId, count] = items[0];
    // A video card shows what calcFreeGold gives at this moment and ignores the count in its row.
    this.labelRewardAmount.text = bAd
      ? getBigNumberStr(calcFreeGold())
      : String(mgrShop.calcAmount(itemId, count));
    this.spriteAdBg.visible = bAd;
    if (bAd) this.spriteTagDiscount.visible = false;
    loadImg(this.imageIcon, sprIcon, true);
  }
}
