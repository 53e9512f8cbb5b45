import type { Image, Label, Node2D } from '../../../engine/2d';
import { loadAdImg, ScaleButton } from '../../../script/qzframework';
import { DialogBase } from '../../../script/qzframework/view';
import type { JumpEntry } from '../otherGames';

interface RewardedGame {
  game: JumpEntry;
  visit(game: JumpEntry): void;
}

/** A game with the diamonds that it brings: a cell of a list, although it is built as a dialog. */
export class vRewardMoreGameItem extends DialogBase {
  override sourceName = 'dialog/vRewardMoreGameItem';
  override exportNodeNames = ['CC_imageIcon', 'CC_spriteReward', 'CC_labelRewardAmount', 'CC_spriteGeted'];
  imageIcon!: Image;
  spriteReward!: Node2D;
  labelRewardAmount!: Label;
  spriteGeted!: Node2D;
  private data: RewardedGame | null = null;

  constructor() {
    super();
    this.size(125, 162);
    this.anchorX = 0;
    this.anchorY = 0;
  }

  override onOpened(): void {
    this.imageIcon.addScript(ScaleButton).fOnClick = () => this.data?.visit(this.data.game);
    if (this.data) this.fillByData(this.data);
  }

  override fillByData(data: RewardedGame): void {
    this.data = data;
    if (!this.bResLoaded) return;
    const { url, bReceived, rewards } = data.game;
    loadAdImg(this.imageIcon, url);
    this.spriteGeted.visible = Boolean(bReceived);
    const reward = rewards?.[0];
    this.spriteReward.visible = Boolean(reward);
    if (reward) this.labelRewardAmount.text = String(reward[1]);
    else console.error('fillByData no rewards:', data.game);
  }
}
