/*
 * Fills the shop card of a part with its picture, tags and star level, and marks it when the
 * player already has one. ShopItem brings the data, the nodes and the usual tap. A tap on an owned
 * part ends in a message and never reaches that usual tap.
 */
import { layoutV, loadImg, mgrCfg, type Row } from '../../../script/qzframework';
import { mgrTip } from '../../../script/qzframework/view';
import { addPartTags } from '../../widgets/partTags';
import { vStarLevelItem } from '../../widgets/vStarLevelItem';
import { mgrPlayer } from '../mgrPlayer';
import { ShopItem } from './shopItem';

const TAG_SIZE = 34;
const STARS_Y = 149;

/** A piece of clothing. */
export class vShopPartItem extends ShopItem {
  override sourceName = 'node/vShopPartItem';
  private stars: vStarLevelItem | null = null;

  private get isOwned(): boolean {
    return mgrPlayer.getItemAmount(this.data!.shopId) > 0;
  }

  protected override fillGoods({ id }: Row<'shop_template_db'>): void {
    this.labelRewardAmount.visible = false;
    this.spriteHaved.visible = this.isOwned;
    loadImg(this.imageIcon, mgrCfg.get_from_item_template_db(id, 'icon'));
    addPartTags(this.boxTagLayout, id, TAG_SIZE);
    for (const tag of this.boxTagLayout.children) tag.x = this.boxTagLayout.width / 2;
    layoutV(this.boxTagLayout);
    // The star row is made on the first fill and kept, so a card that is filled again does not get
    // a second row on top.
    if (!this.stars) {
      const card = this.buttonBg.__node;
      this.stars = card.addChild(new vStarLevelItem({})).pos(card.width / 2, STARS_Y);
    }
    // A part without a level is shown as level 0.
    this.stars.fillByData(mgrCfg.get_from_part_db(id, 'level') ?? 0);
  }

  protected override onTap(): void {
    if (this.data && this.isOwned) mgrTip.showMsgTip('已经购买了喔！');
    else super.onTap();
  }
}
