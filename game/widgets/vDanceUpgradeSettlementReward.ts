/*
 * Draws rewards as square cells in a row. `showRewards` makes a cell for each reward and hands it
 * over by `fillByData`; the cell then looks up its picture in the item table by item id.
 */
import type { Image, Label, Node2D } from '../../engine/2d';
import { center, layoutH, loadImg, mgrCfg, type ScaleButton } from '../../script/qzframework';
import { CellView } from '../../script/qzframework/view';
import type { Reward } from '../economy/rewardBoxes';

interface RewardData extends Reward {
  fOnClick?(itemId: number): void;
}

const SIZE = 90;

/** One of the rewards of an exam: its picture and how many there are. */
export class vDanceUpgradeSettlementReward extends CellView<RewardData> {
  override sourceName = 'node/vDanceUpgradeSettlementReward';
  override exportNodeNames = ['CC_buttonBg', 'CC_imageIcon', 'CC_labelAmount'];
  buttonBg!: ScaleButton;
  imageIcon!: Image;
  labelAmount!: Label;

  constructor() {
    super(SIZE, SIZE);
  }

  override onOpened(): void {
    // Reads `data` at the tap, not when the handler is set, so a refilled cell reports its current
    // item; without a handler in the data a tap does nothing.
    this.buttonBg.fOnClick = () => this.data?.fOnClick?.(this.data.itemId);
    super.onOpened();
  }

  protected show(data: RewardData): void {
    loadImg(this.imageIcon, mgrCfg.get_from_item_template_db(data.itemId, 'icon'));
    this.labelAmount.text = `x${data.amount}`;
  }
}

/** Fills a box with a row of rewards. */
export function showRewards(box: Node2D, rewards: readonly Reward[]): void {
  // Emptied first, so that a second call replaces the row instead of lengthening it.
  box.removeChildren();
  for (const reward of rewards) {
    const cell = box.addChild(new vDanceUpgradeSettlementReward());
    cell.fillByData(reward);
    center(cell);
  }
  layoutH(box);
}
