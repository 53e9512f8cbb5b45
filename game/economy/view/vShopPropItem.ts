import type { Node2D } from '../../../engine/2d';
import { Const, getBigNumberStr, loadImg, type Row } from '../../../script/qzframework';
import { mgrRole } from '../mgrRole';
import { FREE_GOLD_SECONDS } from './freeGold';
import { SHOP_ITEM_NODES, ShopItem } from './shopItem';

/** Money and materials, some of it for a video. */
export class vShopPropItem extends ShopItem {
  override sourceName = 'node/vShopPropItem';
  override exportNodeNames = ['CC_spriteAdBg'].concat(SHOP_ITEM_NODES);
  spriteAdBg!: Node2D;

  protected override fillGoods({ items, sprIcon }: Row<'shop_template_db'>): void {
    const bAd = this.data!.bAd;
    const [itemId, count] = bAd ? [Const.ITEM_ID_GOLD, FREE_GOLD_SECONDS] : items[0];
    const amount = itemId === Const.ITEM_ID_GOLD ? Math.floor(count * mgrRole.getUnitOutPut()) : count;
    this.labelRewardAmount.text = getBigNumberStr(amount);
    this.spriteAdBg.visible = bAd;
    if (bAd) this.spriteTagDiscount.visible = false;
    loadImg(this.imageIcon, sprIcon, true);
  }
}
