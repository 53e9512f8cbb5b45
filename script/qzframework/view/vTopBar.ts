import type { Image, Label, Node2D } from '../../../engine/2d';
import { mgrCfg } from '../cfg/mgrCfg';
import type { ScaleButton } from '../component/ScaleButton';
import { Const } from '../const';
import { CustomTween } from '../customTween';
import { loadImg } from '../tools/images';
import { mgrDirector } from './mgrDirector';
import { neighbours } from './neighbours';
import { ViewBase, type ViewContext } from './viewBase';

/** Gold and diamonds at the top of the main scenes. The gold is a way to more of it. */
export class vTopBar extends ViewBase {
  override sourceName = 'node/vTopBar';
  override exportNodeNames = [
    'CC_buttonGold',
    'CC_imageGoldIcon',
    'CC_labelGoldCount',
    'CC_spriteAdd',
    'CC_imageDiamond',
    'CC_imageDiamondIcon',
    'CC_labelDiamondCount',
  ];
  buttonGold!: ScaleButton;
  imageGoldIcon!: Image;
  labelGoldCount!: Label;
  imageDiamondIcon!: Image;
  labelDiamondCount!: Label;

  constructor(context?: ViewContext) {
    super(context);
    // So that a screen can place it before its file has come.
    this.size(250, 50);
  }

  override onOpened(): void {
    loadImg(this.imageGoldIcon, mgrCfg.get_from_item_template_db(Const.ITEM_ID_GOLD)?.icon);
    loadImg(this.imageDiamondIcon, mgrCfg.get_from_item_template_db(Const.ITEM_ID_DIAMONDS)?.icon);
    this.fillData();
    this.registerListeners({
      MSG_ITEM_AMOUNT_CHANGED: () => this.fillData(),
      MSG_GOLD_FLY_END: () => hop(this.imageGoldIcon),
      MSG_Diamond_FLY_END: () => hop(this.imageDiamondIcon),
    });
    this.buttonGold.bTween = false;
    this.buttonGold.fOnClick = () => this.onTouchButtonGold();
  }

  private fillData(): void {
    this.labelGoldCount.text = String(neighbours.mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD));
    this.labelDiamondCount.text = String(neighbours.mgrPlayer.getItemAmount(Const.ITEM_ID_DIAMONDS));
  }

  private onTouchButtonGold(): void {
    if (neighbours.mgrAd.preCheckCanTriggerAdEvent('free_gold')) mgrDirector.openDialog('vLuckGoldDialog');
    else mgrDirector.openDialog('vShopDialog', undefined, true);
  }
}

function hop(icon: Node2D): void {
  CustomTween.to(icon, { scaleX: 1.1, scaleY: 1.1 }, 100).to({ scaleX: 1, scaleY: 1 }, 100).start();
}
