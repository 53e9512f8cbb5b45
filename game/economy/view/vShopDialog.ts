/*
 * Runs the shop with three tabs, each holding its own reusable list. `select` is the centre: it
 * shows one tab, builds its rows afresh and gives each row the callback that leads to `buy`.
 * Purchases go through `mgrShop`, while the free gold row goes by way of a video and is paid when
 * the success message comes. The money counters follow the item messages, so `buy` does not touch
 * them. The tabs have to be made before the first `select`, which searches them by category.
 */
import type { Image, Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import {
  Const,
  CustomTween,
  Layout,
  loadImg,
  mgrCfg,
  mgrSound,
  type ScaleButton,
} from '../../../script/qzframework';
import { chooseTab, DialogBase, ReuseList } from '../../../script/qzframework/view';
import { type AdEventSuccessData, mgrAd } from '../../platform/mgrAd';
import { mgrSdk } from '../../platform/mgrSdk';
import { reportOffer } from '../../platform/view/videoOffer';
import { mgrPlayer } from '../mgrPlayer';
import { mgrShop, shopCategory } from '../mgrShop';
import { AD_EVENT_ID_FREE_GOLD, askForFreeGold, payFreeGold } from './freeGold';
import type { ShopItem, ShopItemData } from './shopItem';
import { vShopPartItem } from './vShopPartItem';
import { vShopPoitonItem } from './vShopPoitonItem';
import { vShopPropItem } from './vShopPropItem';

const SOUND_OPEN = 230;
const SOUND_BOUGHT = 108;
const STATIS_OPEN = 600;
const LINES = 3;
const LINE_SPACE = 10;
/**
 * How far above their places the panel and the counters start when they slide in.
 */
const DROP = { panel: 500, top: 100 };

/**
 * Ties a category to its button, its box and the list inside that box, so that `select` can switch
 * them together.
 */
interface Tab {
  category: number;
  button: ScaleButton;
  box: Node2D;
  list: ReuseList<ShopItemData>;
}

/** The shop: money, clothes and potions, each on a tab. `tag` is the category to begin with. */
export class vShopDialog extends DialogBase<{ tag?: number }> {
  override sourceName = 'dialog/vShopDialog';
  override exportNodeNames = [
    'CC_spriteBg',
    'CC_buttonClose',
    'CC_buttonTagProp',
    'CC_buttonTagPart',
    'CC_buttonTagPotion',
    'CC_boxListProp',
    'CC_boxListPart',
    'CC_boxListPotion',
    'CC_boxTop',
    'CC_imageGoldIcon',
    'CC_labelGoldCount',
    'CC_imageDiamondIcon',
    'CC_labelDiamondCount',
    'CC_spriteEffectTitle',
  ];
  spriteBg!: Node2D;
  buttonClose!: ScaleButton;
  buttonTagProp!: ScaleButton;
  buttonTagPart!: ScaleButton;
  buttonTagPotion!: ScaleButton;
  boxListProp!: Node2D;
  boxListPart!: Node2D;
  boxListPotion!: Node2D;
  boxTop!: Node2D;
  imageGoldIcon!: Image;
  labelGoldCount!: Label;
  imageDiamondIcon!: Image;
  labelDiamondCount!: Label;
  spriteEffectTitle!: Node2D;
  private tabs: Tab[] = [];

  /** The counters stand at their place before the view measures what an advert may push up to them. */
  override isAllExtraResourceLoaded(callback: () => void): void {
    this.placeCounters();
    super.isAllExtraResourceLoaded(callback);
  }

  override onOpened(): void {
    this.buttonClose.fOnClick = () => this.closeDialog();
    const { coin, part, potion } = shopCategory;
    this.tabs = [
      this.makeTab(coin, this.buttonTagProp, this.boxListProp, vShopPropItem, 5),
      this.makeTab(part, this.buttonTagPart, this.boxListPart, vShopPartItem, 5),
      this.makeTab(potion, this.buttonTagPotion, this.boxListPotion, vShopPoitonItem, 4),
    ];
    loadImg(this.imageGoldIcon, mgrCfg.get_from_item_template_db(Const.ITEM_ID_GOLD, 'icon'));
    loadImg(this.imageDiamondIcon, mgrCfg.get_from_item_template_db(Const.ITEM_ID_DIAMONDS, 'icon'));
    this.fillCounters();
    // Only a missing tag falls back to the coins; a category of 0 would be kept.
    this.select(this.context.tag ?? coin);
    this.registerListeners({
      MSG_ITEM_AMOUNT_CHANGED: () => this.fillCounters(),
      MSG_AD_EVENT_SUCCESSD: (success) => this.onVideoSeen(success),
    });
    this.fadeIn();
    this.add3DEffectAtFront('eff_ui_shop_loop', this.spriteEffectTitle);
    mgrSound.playAfterClick(SOUND_OPEN, this);
    mgrSdk.statisCommonEvent(STATIS_OPEN);
  }

  private makeTab(
    category: number,
    button: ScaleButton,
    box: Node2D,
    itemClass: new () => ShopItem,
    space: number,
  ): Tab {
    const list = box.addChild(new ReuseList<ShopItemData>(2, 0, LINES));
    // The list takes its size from the box, so the box has to be laid out by now.
    list.size(box.width, box.height);
    list.setItemClass(itemClass);
    list.setSpaceX(space);
    list.setSpaceY(LINE_SPACE);
    list.setVerticalMoveEnable(true);
    button.fOnClick = () => this.select(category);
    return { category, button, box, list };
  }

  private fadeIn(): void {
    const { boxTop, spriteBg } = this;
    // It has to cover the top bar below, so it stays behind when the rest gives way to an advert.
    this.addChild(boxTop).alpha = 0;
    // The resting height is kept first, then the panel is lifted by 500 and falls back to it, with
    // a slight overshoot from the easing.
    const y = spriteBg.y;
    spriteBg.y = y - DROP.panel;
    CustomTween.to(spriteBg, { y }, 500, Ease.backOut)
      .callback(() => {
        boxTop.alpha = 1;
        // Placed again now that the counters hang on the dialog itself; the slide then starts 100
        // higher and ends at this place.
        this.placeCounters();
        CustomTween.from(boxTop, { y: boxTop.y - DROP.top }, 300).start();
      })
      .start();
  }

  private placeCounters(): void {
    Layout.widget(0.5, 20, this.boxTop, { x: 0.5, y: 0 });
  }

  private fillCounters(): void {
    this.labelGoldCount.text = String(mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD));
    this.labelDiamondCount.text = String(mgrPlayer.getItemAmount(Const.ITEM_ID_DIAMONDS));
  }

  private select(category: number): void {
    const chosen = this.tabs.findIndex((tab) => tab.category === category);
    const tab = this.tabs[chosen];
    // An unknown category changes nothing: the tabs, their boxes and their lists stay as they
    // were.
    if (!tab) return;
    chooseTab(
      this.tabs.map(({ button }) => button.__node),
      chosen,
    );
    // The lists of hidden tabs keep their rows, but these are replaced when the tab is chosen
    // again.
    for (const { box } of this.tabs) box.visible = box === tab.box;
    const fOnClickBuy = (shopId: number, bAd: boolean) => this.buy(shopId, bAd);
    const datas = mgrShop
      .getAllShopItemListByCategory([category])
      .map(({ id }): ShopItemData => ({ shopId: id, fOnClickBuy, bAd: false }));
    // The free gold borrows the picture of the first row.
    if (
      category === shopCategory.coin &&
      datas[0] &&
      mgrAd.preCheckCanTriggerAdEvent(AD_EVENT_ID_FREE_GOLD)
    ) {
      // Added as the last row. It copies the first row's `shopId` too, so `bAd` is what tells them
      // apart, and with no coin rows there is no free gold row. The offer is reported each time
      // the row is built, also when the tab is chosen again.
      datas.push({ ...datas[0], bAd: true });
      reportOffer(AD_EVENT_ID_FREE_GOLD);
    }
    tab.list.setDatas(datas);
    tab.list.scrollTo(0);
  }

  private buy(shopId: number, bAd: boolean): void {
    // Has to be asked first: the free row carries a borrowed `shopId`, and going on would buy that
    // item instead.
    if (bAd) {
      askForFreeGold(this);
      return;
    }
    // A refused purchase ends here, without sound or refresh.
    if (!mgrShop.requestBuy(shopId)) return;
    // The clothes are redrawn after a purchase on whichever tab, keeping their rows and not
    // building them anew as `select` does.
    this.tabs.find(({ category }) => category === shopCategory.part)?.list.refresh();
    mgrSound.play(SOUND_BOUGHT);
  }

  /** Whoever asked for the video, it may have been the last of the day. */
  private onVideoSeen(success: AdEventSuccessData): void {
    if (success.adEventId !== AD_EVENT_ID_FREE_GOLD) return;
    if (payFreeGold(this, success, '商店免费金币')) mgrSound.play(SOUND_BOUGHT);
    // Runs whether or not the gold was paid here, and brings the coin tab to the front. The check
    // in `select` then drops the free row if no further video can be had.
    this.select(shopCategory.coin);
  }
}
