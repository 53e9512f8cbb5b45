/*
 * Shows one reward as a cell of 120 by 124: the icon comes from the item's template, and the
 * amount is written with an x before it.
 */
import type { Image, Label } from '../../../../engine/2d';
import { loadImg, mgrCfg } from '../../../../script/qzframework';
import { CellView } from '../../../../script/qzframework/view';
import type { Reward } from '../../../economy/rewardBoxes';

/** Something that the player gets, and how much of it. */
export class vInteractionGetItem extends CellView<Reward> {
  override sourceName = 'node/vInteractionGetItem';
  override exportNodeNames = ['CC_imageIcon', 'CC_labelAmount'];
  imageIcon!: Image;
  labelAmount!: Label;

  constructor() {
    super(120, 124);
  }

  protected show(data: Reward): void {
    loadImg(this.imageIcon, mgrCfg.get_from_item_template_db(data.itemId, 'icon'));
    // An amount of 5 reads "x5"; the number is not shortened.
    this.labelAmount.text = `x${data.amount}`;
  }
}
