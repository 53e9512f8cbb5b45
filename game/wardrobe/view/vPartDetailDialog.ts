import type { Image, Label, Node2D } from '../../../engine/2d';
import { CustomTween, loadImg, mgrCfg, type ScaleButton } from '../../../script/qzframework';
import { DialogBase, mgrTip, nodeNames } from '../../../script/qzframework/view';
import { mgrShop } from '../../economy/mgrShop';
import { addPartTags } from '../../widgets/partTags';
import { vStarLevelItem } from '../../widgets/vStarLevelItem';
import { isOwned, mgrPart } from '../mgrPart';

const SURE = '确 定';
/** Where the player is sent who wants the part; a part without a way keeps the scene file's text. */
const ROUTER_TEXTS: Record<number, string> = {
  1: '前往签到',
  2: '前往许愿',
  3: '前往娱乐',
  4: '前往任务',
  5: '前往跳舞',
  6: '前往委托',
  10: '前往商店',
};
/** Page of the shop that sells clothes. */
const SHOP_TAG = 2;
const TAG_SIZE = 30;

interface PartDetailContext {
  itemId: number;
  /** Without the button that leads to where the piece is won. */
  ignoreRouter?: boolean;
  fOnRouter?(): void;
}

/** One piece of clothing in full, and the way to it for who lacks it. */
export class vPartDetailDialog extends DialogBase<PartDetailContext> {
  override sourceName = 'dialog/vPartDetailDialog';
  override exportNodeNames = nodeNames(`
    CC_spriteBg CC_buttonClose CC_imageSpriteIcon CC_labelName CC_labelDesc CC_boxTags CC_buttonRouter
    CC_labelRouter CC_spriteNew CC_spriteLevel
  `);
  spriteBg!: Node2D;
  buttonClose!: ScaleButton;
  imageSpriteIcon!: Image;
  labelName!: Label;
  labelDesc!: Label;
  boxTags!: Node2D;
  buttonRouter!: ScaleButton;
  labelRouter!: Label;
  spriteNew!: Node2D;
  spriteLevel!: Node2D;

  override onOpened(): void {
    this.buttonClose.fOnClick = () => this.closeDialog();
    this.buttonRouter.fOnClick = () => this.onTouchButtonRouter();
    this.fillData();
    this.spriteNew.visible = mgrPart.isNewPart(this.context.itemId);
    CustomTween.heartBeat(this.spriteNew);
  }

  override onAnimationFinished(): void {
    mgrTip.showJumpOtherGameBanner(this, 'part_detail_dialog');
  }

  /** Whether there is nothing to win here: the part is owned, or the opener only shows it. */
  private get isOnlyShown(): boolean {
    return this.context.ignoreRouter || isOwned(this.context.itemId);
  }

  private fillData(): void {
    const part = mgrCfg.get_from_part_db(this.context.itemId)!;
    loadImg(this.imageSpriteIcon, part.icon);
    this.labelName.text = part.name;
    this.labelDesc.text = part.desc;
    addPartTags(this.boxTags, part.id, TAG_SIZE);
    this.buttonClose.__node.visible = !this.isOnlyShown;
    if (this.isOnlyShown) this.labelRouter.text = SURE;
    else this.labelRouter.text = ROUTER_TEXTS[part.router] ?? this.labelRouter.text;
    this.spriteLevel.addChild(new vStarLevelItem({})).fillByData(part.level);
  }

  private onTouchButtonRouter(): void {
    if (!this.isOnlyShown) {
      this.context.fOnRouter?.();
      mgrShop.goWidthRouterId(mgrCfg.get_from_part_db(this.context.itemId)!.router, SHOP_TAG);
    }
    this.closeDialog();
  }
}
