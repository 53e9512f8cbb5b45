/*
 * Lists the foods on sale, buys one for each tap and collects pictures of them in a basket. A cell
 * hands its shop id, its position and a callback to `buyShop`, which asks `mgrShop` to buy, throws
 * a picture on success and reports the result back to the cell. The two cursors remember where the
 * next picture lands, for as long as the dialog lives. Closing goes through `carryHome`, which
 * slides the basket out before the dialog ends.
 */
import { Image, type Label, type Node2D } from '../../../engine/2d';
import {
  Const,
  CustomTween,
  loadImg,
  mgrCfg,
  mgrSound,
  random,
  type ScaleButton,
} from '../../../script/qzframework';
import { DialogBase, type Point, ReuseList } from '../../../script/qzframework/view';
import { mgrShop } from '../../economy/mgrShop';
import { mgrSdk } from '../../platform/mgrSdk';
import { NATIVE_NODES, type NativeBlock, startNativeBlock } from '../../platform/view/nativeBlock';
import { type FoodShopItemData, vFoodShopItem } from './vFoodShopItem';

const EMBED = 'em_food_shop_dialog';
const STATIS_OPEN = 6010;
const CLOSE_SOUND = 110;
const PER_ROW = 4;
const ROWS = 10;
const SPACE = 5;
/** So that the last row can be drawn up from the edge. */
const BLANK_CELLS = 7;

const PICTURE_SIZE = 80;
const FLY_MS = 500;
const FLY_LIFT = 200;
const BASKET_START = 35;
const BASKET_END = 50;
/** The longest steps from one picture in the basket to the next. */
const xDistance = 40;
const yDistance = 20;
const BASKET_WAY = 768;

/** Half to all of a distance: foods do not lie in rank and file. */
const aboutAs = (distance: number) => (random() / 2 + 0.5) * distance;

/** Sells food for the table. What is bought flies into the basket. */
export class vFoodShopDialog extends DialogBase implements NativeBlock {
  override sourceName = 'dialog/vFoodShopDialog';
  override exportNodeNames = ['CC_boxList', 'CC_spriteBasket', 'CC_boxBasket', 'CC_buttonClose'].concat(
    NATIVE_NODES,
  );
  boxList!: Node2D;
  spriteBasket!: Node2D;
  boxBasket!: Node2D;
  buttonClose!: ScaleButton;
  spriteNativeEmbed!: Node2D;
  spriteNativeIcon!: Image;
  labelNativeTitle!: Label;
  labelNativeDesc!: Label;
  labelNativeGo!: Label;
  /** Where the next picture goes; -1 while the basket is empty. */
  private xCursor = -1;
  private yCursor = -1;

  override onOpened(): void {
    this.buttonClose.fOnClick = () => this.carryHome();
    const list = this.boxList.addChild(new ReuseList<FoodShopItemData>(PER_ROW, 0, ROWS));
    list.size(this.boxList.width, this.boxList.height);
    list.setItemClass(vFoodShopItem);
    list.setSpaceX(SPACE);
    list.setSpaceY(SPACE);
    list.setVerticalMoveEnable(true);
    const foods = mgrShop.getAllShopItemListByCategory([Const.SHOP_FOOD_TAG]);
    const fOnClick: FoodShopItemData['fOnClick'] = (...tap) => this.buyShop(...tap);
    // The blank cells have shop id 0 and no click handler. With 9 foods the list holds 16 cells,
    // four rows of four.
    list.setDatas([
      ...foods.map(({ id }) => ({ shopId: id, fOnClick })),
      ...Array.from({ length: BLANK_CELLS }, () => ({ shopId: 0 })),
    ]);
    startNativeBlock(this, EMBED);
    mgrSdk.statisCommonEvent(STATIS_OPEN);
  }

  /**
   * The callback hears of success and failure alike; the message and the flying picture follow
   * only a purchase that went through.
   */
  private buyShop(shopId: number, worldPos: Point, callback: (bSuccessful: boolean) => void): void {
    const bSuccessful = mgrShop.requestBuy(shopId);
    if (bSuccessful) {
      this.sendMsg('MSG_BUY_FOOD', { itemId: shopId, amount: 1 });
      this.throwIntoBasket(shopId, worldPos);
    }
    callback(bSuccessful);
  }

  private throwIntoBasket(shopId: number, from: Point): void {
    const { boxBasket } = this;
    const picture = boxBasket.addChild(new Image());
    picture.size(PICTURE_SIZE, PICTURE_SIZE);
    picture.anchorX = 0.5;
    picture.anchorY = 0.5;
    // A random order lets pictures overlap irregularly, not always the newest on top.
    picture.zOrder = random(10);
    // The picture shows the first item of the shop entry, whatever else the entry holds. An id
    // missing from the shop table would throw here.
    const [[itemId]] = mgrCfg.get_from_shop_template_db(shopId)!.items;
    loadImg(picture, mgrCfg.get_from_item_template_db(itemId, 'icon'));
    // The tap comes in stage coordinates, while the picture is a child of the basket and moves in
    // the basket's own.
    const start = boxBasket.stageToLocal({ x: from.x, y: from.y });
    // Moves the cursor on, so it must be called exactly once for each picture.
    const end = this.nextPlace();
    // Control point of the curve, 200 above the midpoint: from (0, 0) to (100, 40) it is (50,
    // -180).
    const middle = { x: (start.x + end.x) / 2, y: (start.y + end.y) / 2 - FLY_LIFT };
    picture.pos(start.x, start.y);
    CustomTween.bezierCurveMotion(start, middle, end, picture, FLY_MS).start();
  }

  /** From left to right, and again above it. */
  private nextPlace(): Point {
    const { width, height } = this.boxBasket;
    // The first picture lands at x 35 on the lower edge of the box. From then on the cursor stays
    // positive, so this happens once.
    if (this.xCursor < 0) [this.xCursor, this.yCursor] = [BASKET_START, height];
    // In a box 300 wide, a cursor past 250 goes back to 35, and the new row lies 10 to 20 higher.
    // Nothing limits the height, so rows go on upwards.
    if (this.xCursor > width - BASKET_END) {
      this.xCursor = BASKET_START;
      this.yCursor -= aboutAs(yDistance);
    }
    const place = { x: this.xCursor, y: this.yCursor };
    // Moves on by 20 to 40 after the place was taken, so the change counts for the next picture.
    this.xCursor += aboutAs(xDistance);
    return place;
  }

  private carryHome(): void {
    // Nothing more is bought on the way.
    this.touchEnabled = false;
    mgrSound.play(CLOSE_SOUND);
    CustomTween.to(this.buttonClose.__node, { scaleX: 0, scaleY: 0 }, 300).start();
    const { spriteBasket } = this;
    // The dialog closes at the end of this one-second slide; the close button has shrunk away well
    // before that.
    CustomTween.to(spriteBasket, { x: spriteBasket.x - BASKET_WAY }, 1000)
      .callback(() => {
        spriteBasket.visible = false;
        this.closeDialog();
      })
      .start();
  }
}
