/*
 * Runs the packing game of one order. The timer calls tick(), which drives the state machine and
 * the clock; createOrder brings a customer, gameing lets taps through, and orderOut goes on to the
 * next customer or to success. A tap on the shelf travels through onClickPart() to the flight of
 * an icon, and its landing decides whether the customer is done. Progress lives in
 * curCustomerIndex and finishedPartIds, and the room follows it by messages and by the two
 * functions in the context.
 */
import { Image, type Label, type Node2D } from '../../../../engine/2d';
import { Ease } from '../../../../engine/core';
import {
  CustomTween,
  FSMObject,
  formatTime,
  Layout,
  loadImg,
  MODEL_ID,
  mgrCfg,
  mgrLoader,
  type ScaleButton,
  Timer,
  time,
} from '../../../../script/qzframework';
import { DialogBase, mgrTip, nodeNames, type Point, ReuseList } from '../../../../script/qzframework/view';
import type { PartType } from '../../../avatar/partType';
import { pinBackButton } from '../../../widgets/backButton';
import { mgrWork } from '../../mgrWork';
import type { OrderCustomer, OrderPart, WorkOrder } from '../../orderRules';
import { E_ORDER_GAME_STATE } from '../../roomStates';
import { partsOnShelf, SHELF_TAGS } from './shelf';
import { type NeedPartData, vOrderNeedPart } from './vOrderNeedPart';
import { vOrderWareHousePart, type WareHousePartData } from './vOrderWareHousePart';

/**
 * Seconds between two ticks, about 60 in a second.
 */
const TICK = 0.016;
const CLOCK_OFF = -1;
const BOARD_RIGHT = 10;
/** Share of the shelf's panel that stands on the screen. */
const PANEL_SHOWN = 0.7;
const OUTSIDE = 600;
const COME_MS = 1000;
const BOARD_MS = 300;

const NEEDS_PER_ROW = 3;
const NEED_SPACE = 10;
const NEED_CELL = 66;
/** Wishes are as large as they can be without covering her face: by the number of their rows. */
const NEED_SCALE = { oneRow: 1.8, more: 1.15 };
const BUBBLE_MARGIN = 18;
/** Middle of the upper row, and top of the customer below it. */
const TOP_ROW_Y = 46;
const CUSTOMER_Y = 94;
const SHELF_SCALE = 1.25;
const SHELF_ROWS = 2;
const SHELF_COLUMNS = 6;

const ICON_SIZE = 50;
const FLY_MS = 500;
const FLY_LIFT = 300;
/** Between a part's fall into the box and what comes next. */
const PACK_SECONDS = 0.2;

interface OrderGameContext {
  /** Where on the stage the box stands that pieces fly into. */
  fGetOperateBoxScreenPos(): Point;
  fPlayOperateBoxOpenFang(bFinish: boolean): void;
}

/**
 * Customers come one after another, and each wants some of the heroine's clothes. A tap packs a piece; the whole order
 * has one clock. The room shows the box and hears how it goes.
 */
export class vOrderGameDialog extends DialogBase<OrderGameContext> {
  override sourceName = 'dialog/vOrderGameDialog';
  override exportNodeNames = nodeNames(`
    CC_spriteOrderShow CC_labelCumtomerCount CC_buttonBack CC_boxCustomer CC_spriteRole CC_spriteBubble
    CC_boxPartList CC_boxClock CC_labelTime CC_spriteBottom CC_boxWareHouseList
  `).concat(Object.keys(SHELF_TAGS).map((tag) => `CC_buttonTag${tag}`));
  spriteOrderShow!: Node2D;
  labelCumtomerCount!: Label;
  buttonBack!: ScaleButton;
  boxCustomer!: Node2D;
  spriteRole!: Node2D;
  spriteBubble!: Node2D;
  boxPartList!: Node2D;
  boxClock!: Node2D;
  labelTime!: Label;
  spriteBottom!: Node2D;
  boxWareHouseList!: Node2D;

  curOrder!: WorkOrder;
  curCustomerIndex = 0;
  /**
   * Parts packed for the present customer, in the order of the taps. A part counts from its tap,
   * not from its landing, and createOrder() starts a new list for each customer.
   */
  finishedPartIds: number[] = [];
  orderStartTime = CLOCK_OFF;
  private readonly machine = new FSMObject();
  private needs!: ReuseList<NeedPartData>;
  private shelf!: ReuseList<WareHousePartData>;
  private quitPrompt: DialogBase | undefined;
  /** Places of what comes in with the first customer. */
  private readonly homes = new Map<Node2D, Point>();

  override isShowShadow(): boolean {
    return false;
  }

  override isBusy(): boolean {
    return true;
  }

  override onOpened(): void {
    this.placeNodes();
    this.makeLists();
    // Needed before fetchPictures() and before the first tick, which both read it.
    this.curOrder = mgrWork.getOrder()!;
    this.fetchPictures();
    for (const button of this.tags.values()) button.bTween = false;
    this.buttonBack.fOnClick = () => this.askToQuit();
    this.registerStates();
    Timer.callLoop(TICK, () => this.tick(), this);
    this.fadeIn();
  }

  // ---- the screen

  private placeNodes(): void {
    pinBackButton(this.buttonBack.__node);
    const { spriteOrderShow: board, spriteBottom, boxClock, boxCustomer } = this;
    Layout.widget(this.width - BOARD_RIGHT, TOP_ROW_Y, board, { x: 1, y: 0.5 });
    Layout.widget(-1, TOP_ROW_Y, boxClock, { x: 0, y: 0.5 });
    Layout.widget(-1, CUSTOMER_Y, boxCustomer);
    Layout.widget(0.5, 1, spriteBottom, { x: 0.5, y: PANEL_SHOWN });
    // The places are noted before the nodes are pushed off the screen; the other way round,
    // createOrder() would bring them in to places outside.
    for (const node of [spriteBottom, boxClock, boxCustomer]) this.homes.set(node, { x: node.x, y: node.y });
    boxClock.x += OUTSIDE;
    boxCustomer.x += OUTSIDE;
    spriteBottom.y += OUTSIDE;
  }

  private makeLists(): void {
    const { boxPartList, boxWareHouseList } = this;
    this.needs = boxPartList.addChild(new ReuseList<NeedPartData>(NEEDS_PER_ROW, 0, 10));
    this.needs.size(boxPartList.width, boxPartList.height);
    this.needs.setItemClass(vOrderNeedPart);
    this.needs.setSpaceX(NEED_SPACE);
    this.needs.setSpaceY(NEED_SPACE);
    this.shelf = boxWareHouseList.addChild(new ReuseList<WareHousePartData>(0, SHELF_ROWS, SHELF_COLUMNS));
    // The size is divided by the scale that follows, so the list still fills its box: a width of
    // 500 becomes 400, drawn 1.25 times as large.
    this.shelf
      .size(boxWareHouseList.width / SHELF_SCALE, boxWareHouseList.height / SHELF_SCALE)
      .scale(SHELF_SCALE);
    this.shelf.setItemClass(vOrderWareHousePart);
    this.shelf.setHorizontalMoveEnable(true);
  }

  /** The clock won't wait for the pictures of later customers and their wishes. */
  private fetchPictures(): void {
    for (const { icon, partIds } of this.curOrder.customers) {
      const wishes = partIds.map(({ partId }) => mgrCfg.get_from_item_template_db(partId, 'icon'));
      for (const path of [icon, ...wishes]) if (path) mgrLoader.Load2dRes(path, 'texture', this, () => {});
    }
  }

  private fadeIn(): void {
    const { spriteOrderShow: board } = this;
    const home = { x: board.x, y: board.y };
    // The board grows in the middle of the screen and then flies to the place saved just above,
    // 300 ms for each part.
    board.pos(this.width / 2, this.height / 2).scale(0);
    CustomTween.to(board, { scaleX: 1, scaleY: 1 }, BOARD_MS, Ease.backOut).to(home, BOARD_MS).start();
    this.go(E_ORDER_GAME_STATE.createOrder);
    this.orderStartTime = time();
  }

  private get tags(): Map<PartType, ScaleButton> {
    // Built anew at each call from the node names, so it needs the buttonTag members to be in
    // place already.
    return new Map(Object.entries(SHELF_TAGS).map(([tag, type]) => [type, this.member(`buttonTag${tag}`)]));
  }

  // ---- states

  private registerStates(): void {
    const { machine } = this;
    machine.registerState(E_ORDER_GAME_STATE.createOrder, () => this.createOrder());
    machine.registerState(E_ORDER_GAME_STATE.gameing, () => this.sendMsg('MSG_MERGE_SCENE_ORDER_EXE'));
    machine.registerState(E_ORDER_GAME_STATE.orderOut, () => this.orderOut());
    machine.registerState(E_ORDER_GAME_STATE.successful, () => this.finish(true));
    machine.registerState(E_ORDER_GAME_STATE.failed, () => this.finish(false));
  }

  /** An order ends once: what comes after its end is not heard. */
  private go(state: E_ORDER_GAME_STATE): void {
    // Compares by number, so successful and failed must stay the highest values of
    // E_ORDER_GAME_STATE. If the last piece is packed just as the time runs out, whichever end is
    // asked for first holds.
    if (this.machine.getNextState() < E_ORDER_GAME_STATE.successful) this.machine.setNextState(state);
  }

  private tick(): void {
    this.machine.update();
    // Off before fadeIn() has set the start and again after finish(), so an ended order counts no
    // further.
    if (this.orderStartTime === CLOCK_OFF) return;
    const now = time();
    // The clock was set back: the order must not last until the old time returns.
    this.orderStartTime = Math.min(this.orderStartTime, now);
    // Rounded up, so the label reaches 00:00 only when the time is really over: with 30 seconds in
    // all, 29.6 left still shows 30, and 0.1 left shows 1.
    const left = Math.ceil(Math.max(0, this.curOrder.totalTime - (now - this.orderStartTime)));
    this.labelTime.text = formatTime(left, '%M:%S');
    if (left === 0) this.go(E_ORDER_GAME_STATE.failed);
  }

  private get customer(): OrderCustomer {
    return this.curOrder.customers[this.curCustomerIndex];
  }

  private createOrder(): void {
    const { icon, partIds } = this.customer;
    loadImg(this.spriteRole, icon);
    this.finishedPartIds = [];
    const fIsFinished = (partId: number) => this.isPartFinished(partId);
    // Each cell gets the function and not a fixed answer, so it can ask again whenever a piece is
    // packed.
    this.needs.setDatas(partIds.map(({ partId }) => ({ partId, fIsFinished })));
    this.fitBubble(partIds.length);
    this.showNextShelf();
    // Only the first customer's round moves anything; later the nodes are already at home. The
    // copy keeps the stored place apart from what the tween is given.
    for (const [node, home] of this.homes) CustomTween.to(node, { ...home }, COME_MS, Ease.backOut).start();
    this.go(E_ORDER_GAME_STATE.gameing);
    this.sendMsg('MSG_MERGE_SCENE_ORDER_IN', this.curCustomerIndex === 0);
    // Customers still to come after this one: of three, the first shows 2 and the last 0.
    this.labelCumtomerCount.text = String(this.curOrder.customers.length - this.curCustomerIndex - 1);
  }

  /** The bubble grows to the left, from the customer's mouth. */
  private fitBubble(wishes: number): void {
    const { spriteBubble: bubble, boxPartList: list } = this;
    const rows = Math.ceil(wishes / NEEDS_PER_ROW);
    const scale = rows > 1 ? NEED_SCALE.more : NEED_SCALE.oneRow;
    // The gap falls only between cells, hence one less than the cells. Five wishes make two rows
    // at scale 1.15: three cells across give 1.15 * 218 + 36 = 286.7, two down give 1.15 * 142 +
    // 36 = 199.3.
    const lengthOf = (cells: number) =>
      scale * (cells * (NEED_CELL + NEED_SPACE) - NEED_SPACE) + 2 * BUBBLE_MARGIN;
    bubble.size(lengthOf(Math.min(wishes, NEEDS_PER_ROW)), lengthOf(rows));
    list.scale(scale).pos(bubble.x - bubble.width + BUBBLE_MARGIN, bubble.y + BUBBLE_MARGIN);
  }

  private orderOut(): void {
    this.curCustomerIndex++;
    // Past the last customer the getter finds nothing, and that ends the order. No
    // MSG_MERGE_SCENE_ORDER_OUT is sent then; the settlement message takes its place.
    if (!this.customer) {
      this.go(E_ORDER_GAME_STATE.successful);
      return;
    }
    this.go(E_ORDER_GAME_STATE.createOrder);
    this.sendMsg('MSG_MERGE_SCENE_ORDER_OUT');
  }

  private finish(bSuccessful: boolean): void {
    this.orderStartTime = CLOCK_OFF;
    // The time may run out while the question about quitting is still open, so that is closed
    // along with the game.
    this.quitPrompt?.closeDialog();
    this.closeDialog();
    this.sendMsg('MSG_MERGE_SCENE_ORDER_SETTLEMENT', { bSuccessful });
  }

  private askToQuit(): void {
    // Goes through go(), so an answer that comes after the order's end changes nothing.
    const quit = () => this.go(E_ORDER_GAME_STATE.failed);
    this.quitPrompt = mgrTip.alertPrompt2('提示', '中途退出订单将会失败哦!', '退出', '取消', quit);
  }

  // ---- the shelf

  /**
   * Shows the shelf of the customer's next part. When quick fingers have packed that one already, it is the shelf of
   * another that is still wanted.
   */
  private showNextShelf(): void {
    const typeOf = (part?: OrderPart) => mgrCfg.get_from_part_db(part?.partId ?? 0, 'type');
    const { partIds } = this.customer;
    // The number of packed parts serves as the index of the next one, which fits while they are
    // packed in the listed order. If the second of three was tapped first, index 1 points at that
    // packed part; unless its type is still wanted for another, the shelf turns to the first part
    // left.
    const next = typeOf(partIds[this.finishedPartIds.length]);
    const wanted = partIds.filter(({ partId }) => !this.isPartFinished(partId)).map(typeOf);
    const type = wanted.includes(next) ? next : wanted[0];
    if (type) this.selectPartType(type);
  }

  selectPartType(type: PartType): void {
    const fOnClick: WareHousePartData['fOnClick'] = (...tap) => this.onClickPart(...tap);
    this.shelf.setDatas(partsOnShelf(type).map((part) => ({ ...part, fOnClick })));
    this.shelf.scrollTo(0);
    this.refreshTag(type);
  }

  refreshTag(type: PartType): void {
    // The second child of a tag's node is its mark of being chosen, shown on one tag at a time.
    for (const [each, { __node }] of this.tags) __node.getChildAt(1)!.visible = each === type;
  }

  isPartFinished(partId: number): boolean {
    return this.finishedPartIds.includes(partId);
  }

  /** Packs a part; false when the customer has it already or doesn't want it. */
  onClickPart(partId: number, stagePoint: Point): boolean {
    const { customer, curCustomerIndex } = this;
    if (this.machine.getCurState() !== E_ORDER_GAME_STATE.gameing || this.isPartFinished(partId))
      return false;
    if (!customer.partIds.some((part) => part.partId === partId)) return false;
    // Noted before the icon flies, so another tap on the same part during the flight is refused.
    this.finishedPartIds.push(partId);
    this.sendMsg('MSG_REFRESH_ORDER_NEED_PART');
    // Several pieces can be in the air at once. The index kept from the tap tells whether the
    // customer has changed, and the next state, not the current one, shows a change that has been
    // asked for but not yet entered.
    const isStillHere = () =>
      this.curCustomerIndex === curCustomerIndex &&
      this.machine.getNextState() === E_ORDER_GAME_STATE.gameing;
    this.playIconFlyAnimation(partId, stagePoint, () => {
      if (!isStillHere()) return;
      // Comparing lengths needs the part ids of one customer to differ, as each id is packed only
      // once.
      const bFinish = this.finishedPartIds.length === customer.partIds.length;
      this.context.fPlayOperateBoxOpenFang(bFinish);
      const goOn = () => {
        if (!isStillHere()) return;
        if (bFinish) this.go(E_ORDER_GAME_STATE.orderOut);
        else this.showNextShelf();
      };
      Timer.callLater(PACK_SECONDS, goOn, this);
    });
    return true;
  }

  playIconFlyAnimation(itemId: number, stagePoint: Point, callback: () => void): void {
    const icon = this.nodeResource!.addChild(new Image());
    icon.size(ICON_SIZE, ICON_SIZE);
    icon.anchorX = 0.5;
    icon.anchorY = 0.5;
    loadImg(icon, mgrCfg.get_from_item_template_db(itemId, 'icon'));
    this.add3DEffectAtFront(MODEL_ID.effect.eff_ui_star_trail, icon);
    const end = this.context.fGetOperateBoxScreenPos();
    // Control point of the curve: halfway across and 300 above the box. From (100, 700) to a box
    // at (500, 400) it is (300, 100).
    const top = { x: (stagePoint.x + end.x) / 2, y: end.y - FLY_LIFT };
    CustomTween.bezierCurveMotion(stagePoint, top, end, icon, FLY_MS, true)
      .callback(() => {
        icon.destroy();
        callback();
      })
      .start();
  }
}
