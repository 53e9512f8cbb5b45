/*
 * Fills a shop card with the name and icon of its item template, leaving the name empty when there
 * is no such item.
 */
import { loadImg, mgrCfg, type Row } from '../../../script/qzframework';
import { ShopItem } from './shopItem';

/** A potion. */
export class vShopPoitonItem extends ShopItem {
  override sourceName = 'node/vShopPoitonItem';

  protected override fillGoods({ id }: Row<'shop_template_db'>): void {
    const item = mgrCfg.get_from_item_template_db(id);
    this.labelRewardAmount.text = item?.name ?? '';
    loadImg(this.imageIcon, item?.icon);
  }
}
