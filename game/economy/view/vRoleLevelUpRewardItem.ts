import type { Image, Label } from '../../../engine/2d';
import { loadImg, mgrCfg } from '../../../script/qzframework';
import { ViewBase, type ViewContext } from '../../../script/qzframework/view';
import type { Reward } from '../rewardBoxes';

/** One reward in a row of them: its picture, its name and how many. */
export class vRoleLevelUpRewardItem extends ViewBase {
  override sourceName = 'node/vRoleLevelUpRewardItem';
  override exportNodeNames = ['CC_buttonBg', 'CC_spriteIcon', 'CC_labelName'];
  spriteIcon!: Image;
  labelName!: Label;
  private reward: Reward | null = null;

  constructor(context?: ViewContext) {
    super(context);
    // So that a row can place it before its file has come.
    this.size(100, 120);
  }

  override onOpened(): void {
    this.refresh();
  }

  /** May be called before the view has loaded. */
  override fillByData(reward: Reward): void {
    this.reward = reward;
    if (this.bResLoaded) this.refresh();
  }

  private refresh(): void {
    if (!this.reward) return;
    const item = mgrCfg.get_from_item_template_db(this.reward.itemId);
    loadImg(this.spriteIcon, item?.icon);
    this.labelName.text = `${item?.name ?? ''}x${this.reward.amount}`;
  }
}
