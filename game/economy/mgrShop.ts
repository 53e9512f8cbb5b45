import {
  Const,
  isOneDay,
  Manager,
  mgrAlu,
  mgrCfg,
  mgrRecord,
  type Row,
  random,
  sortArrayByField,
  stored,
  time,
} from '../../script/qzframework';
import { DialogBase, mgrDirector, mgrTip } from '../../script/qzframework/view';
import { mgrAd } from '../platform/mgrAd';
import { mgrChannel } from '../platform/mgrChannel';
import { mgrSdk } from '../platform/mgrSdk';
import { mgrPlayer } from './mgrPlayer';
import { mgrRole } from './mgrRole';
import { ROUTES } from './shopRoutes';

export const shopCategory = { coin: 1, part: 2, food: 3, potion: 4 } as const;

/** A row as the shop lists it: marked with whether it is one of today's offers, and owned already. */
type ListedRow = Row<'shop_template_db'> & { _discount: 1 | -1; _haved: 1 | -1 };

const SHOP_DIALOG = 'vShopDialog';
/** Who is short of gold in the shop gets another one over it. More would only be a pile that she has to close. */
const MOST_SHOPS = 2;

interface PayInfo {
  payCode: string;
  price: number;
  proName: string;
}

interface PayResult {
  payId: string;
  bSuccessful: boolean;
  orderId?: unknown;
}

/** So many orders are remembered: a platform offers again what it has not heard of, not what is long closed. */
const KEPT_ORDERS = 50;

/**
 * Sells items for gold, diamonds or real money. Two pieces of clothing cost half each day. Gold prices and gold
 * goods are seconds of the heroine's output.
 */
export class mgrShop extends Manager {
  static todayDiscounShopIds: number[] = [];
  static lastRereshDiscountTime = 0;
  static sdkPayInfo: Record<string, PayInfo> = {};
  /** Paid orders whose goods she has. They are saved together with the goods, so none comes twice. */
  private static deliveredOrders: string[] = [];

  static override onLoad(): void {
    super.onLoad();
    mgrShop.loadRecord();
    mgrShop.refreshDiscounts();
    mgrShop.registerListeners({
      MSG_SDK_PAY_RESULT: mgrShop.onMsgPayResult,
      MSG_SDK_PRE_PAY_RESULT: mgrShop.onMsgPrePayResult,
    });
  }

  static override loadRecord(): void {
    super.loadRecord();
    const record = mgrRecord.read('mgrShop', {
      todayDiscounShopIds: stored.listOf(stored.idOf('shop_template_db')),
      lastRereshDiscountTime: stored.number,
      deliveredOrders: stored.listOf(stored.text),
    });
    mgrShop.todayDiscounShopIds = record.todayDiscounShopIds ?? [];
    mgrShop.lastRereshDiscountTime = record.lastRereshDiscountTime ?? 0;
    mgrShop.deliveredOrders = record.deliveredOrders ?? [];
  }

  static override saveRecord(): void {
    super.saveRecord();
    mgrRecord.setData('mgrShop', {
      todayDiscounShopIds: mgrShop.todayDiscounShopIds,
      lastRereshDiscountTime: mgrShop.lastRereshDiscountTime,
      deliveredOrders: mgrShop.deliveredOrders,
    });
  }

  /** What is not owned comes first, then today's offers, then by the table's order. */
  static getAllShopItemListByCategory(categorys?: readonly number[]): ListedRow[] {
    const rows: ListedRow[] = [];
    mgrCfg.forDb_from_shop_template_db((_key, row) => {
      if (!categorys?.includes(row.category) || !mgrAlu.check(row.aluId)) return;
      if (row.priceUnit === 0 && !mgrChannel.isOpenPay()) return;
      const [itemId] = row.items[0] ?? [0];
      const isOwned = mgrCfg.get_from_part_db(itemId) && mgrPlayer.getItemAmount(itemId) > 0;
      const marks = { _discount: mgrShop.isDiscount(row.id) ? -1 : 1, _haved: isOwned ? 1 : -1 } as const;
      rows.push(Object.assign(row, marks));
    });
    return sortArrayByField(rows, ['_haved', '_discount', '-order', 'id']);
  }

  static isDiscount(shopId: number): boolean {
    return mgrShop.todayDiscounShopIds.includes(shopId);
  }

  private static refreshDiscounts(): void {
    if (isOneDay(mgrShop.lastRereshDiscountTime, time())) return;
    mgrShop.lastRereshDiscountTime = time();
    const rows = mgrShop.getAllShopItemListByCategory([shopCategory.part]);
    const middle = Math.floor(rows.length / 2);
    const offers =
      rows.length < 3 ? rows : [rows[random(0, middle)], rows[random(middle + 1, rows.length - 1)]];
    mgrShop.todayDiscounShopIds = offers.map((row) => row.id);
    mgrShop.saveRecord();
  }

  // ---- buying

  /** What a purchase costs now, in the row's currency: the price to show, and the one that is charged. */
  static calcPrice(shopId: number): number {
    const row = mgrCfg.get_from_shop_template_db(shopId);
    if (!row) return 0;
    const price = mgrShop.isDiscount(shopId) ? Math.floor(row.price / 2) : row.price;
    return mgrShop.calcAmount(row.priceUnit, price);
  }

  /** What a number of the table, a price or a count of goods, comes to. */
  static calcAmount(itemId: number, count: number): number {
    return itemId === Const.ITEM_ID_GOLD ? mgrRole.calcGold(count) : count;
  }

  /** True when the goods are delivered; those for real money come when the platform reports the payment. */
  static requestBuy(shopId: number, bIgnoreConsume = false): boolean {
    const row = mgrCfg.get_from_shop_template_db(shopId);
    if (!row) return false;
    if (!bIgnoreConsume) {
      if (row.priceUnit === 0) {
        if (mgrChannel.isOpenPay()) mgrSdk.openPay(row.payId);
        return false;
      }
      if (!mgrCfg.get_from_item_template_db(row.priceUnit)) return false;
      const price = mgrShop.calcPrice(shopId);
      if (mgrPlayer.getItemAmount(row.priceUnit) < price) {
        mgrShop.tipItemNotEnough(row.priceUnit);
        return false;
      }
      mgrPlayer.addItemAmount(row.priceUnit, -price, row.coinStatisPoint || '购买消耗');
    }
    mgrShop.responseBuy(shopId);
    return true;
  }

  static responseBuy(shopId: number): void {
    const row = mgrCfg.get_from_shop_template_db(shopId);
    if (!row) return;
    for (const [itemId, count, bIgnoreGotTip] of row.items) {
      const amount = mgrShop.calcAmount(itemId, count);
      mgrPlayer.addItemAmount(itemId, amount, '购买');
      if (!bIgnoreGotTip) mgrTip.addGotItemTip(itemId, amount);
    }
    mgrShop.sendMsg('MSG_SHOP_BUY_SUCCESSED', { shopId });
  }

  static tipItemNotEnough(itemId: number = Const.ITEM_ID_GOLD): void {
    const name = mgrCfg.get_from_item_template_db(itemId, 'name');
    if (name === undefined) return;
    mgrTip.showItemTip(itemId, 0, `${name}不足`);
    if (itemId !== Const.ITEM_ID_GOLD) return;
    if (mgrAd.preCheckCanTriggerAdEvent('free_gold')) mgrDirector.openDialog('vLuckGoldDialog');
    else if (DialogBase.ShowingDialog.filter((name) => name === SHOP_DIALOG).length < MOST_SHOPS)
      mgrDirector.openDialog(SHOP_DIALOG, undefined, true);
  }

  /** Sends the player to where more of an item can be had. */
  static goWidthRouterId(routerId: number, extra?: number): void {
    const go = ROUTES[routerId];
    if (go) go(extra);
    else console.error(`未知跳转类型： ${routerId}`);
  }

  // ---- real money

  static getShopIdByPayId(payId: string): number | undefined {
    let shopId: number | undefined;
    mgrCfg.forDb_from_shop_template_db((_key, row) => {
      // The platform may send the id back as a number.
      if (row.payId && row.payId === String(payId)) shopId = row.id;
      return shopId !== undefined;
    });
    return shopId;
  }

  static setSdkPayInfo(payInfo?: Record<string, PayInfo> | PayInfo[] | null): void {
    for (const { payCode, price, proName } of Object.values(payInfo ?? {}).filter(Boolean)) {
      mgrShop.sdkPayInfo[payCode] = { payCode, price, proName };
    }
  }

  private static onMsgPayResult({ bSuccessful, payId, orderId }: PayResult): void {
    const shopId = bSuccessful ? mgrShop.getShopIdByPayId(payId) : undefined;
    if (shopId === undefined || mgrShop.isDelivered(orderId)) return;
    if (orderId) {
      mgrShop.deliveredOrders = [String(orderId), ...mgrShop.deliveredOrders].slice(0, KEPT_ORDERS);
      mgrShop.saveRecord();
    }
    mgrShop.responseBuy(shopId);
  }

  /** A platform may not have heard that she has the goods, and reports the order again. */
  private static isDelivered(orderId: unknown): boolean {
    return mgrShop.deliveredOrders.includes(String(orderId));
  }

  /** An order that was paid earlier. */
  private static onMsgPrePayResult(e: PayResult): void {
    if (e.bSuccessful && !mgrShop.isDelivered(e.orderId)) mgrTip.showMsgTip('补发订单...');
    mgrShop.onMsgPayResult(e);
  }
}
