import {
  Const,
  isOneDay,
  Manager,
  mgrCfg,
  mgrRecord,
  RoundTableProbability,
  type Row,
  stored,
  time,
} from '../../script/qzframework';
import { mgrTip } from '../../script/qzframework/view';
import { duePrizes } from '../economy/duePrizes';
import { mgrPlayer } from '../economy/mgrPlayer';
import type { Reward } from '../economy/rewardBoxes';
import { mgrSdk } from '../platform/mgrSdk';
import { isOwned } from './mgrPart';

export type Wish = Row<'wish_pool_db'>;

const POOLS = [1, 2] as const;
const MOST_WISHES = 20;
const PRIZE = 'wish';
const REASON_WISH = '许愿';
const REASON_EXCHANGE = '许愿兑换';

/** What a pool holds. */
export const wishesOf = (poolId: number): Wish[] =>
  (mgrCfg.get_from_wish_pool_db(poolId) ?? []).slice(0, MOST_WISHES);

/** Two pools of clothes: one wish a day is free, and star stones buy what luck does not bring. */
export class mgrWishPool extends Manager {
  static dailyWishCount: Record<number, number> = {};
  /** When the day of a pool began, not when somebody wished. */
  static lastWishTime: Record<number, number> = {};
  static readonly dailyFreeCount: Record<number, number> = { 1: 1, 2: 1 };

  static override onLoad(): void {
    super.onLoad();
    mgrWishPool.loadRecord();
    mgrWishPool.init();
  }

  static override loadRecord(): void {
    super.loadRecord();
    const record = mgrRecord.read('wish_pool', {
      dailyWishCount: stored.mapOf(stored.count),
      lastWishTime: stored.mapOf(stored.number),
    });
    mgrWishPool.dailyWishCount = { 1: 0, 2: 0, ...record.dailyWishCount };
    mgrWishPool.lastWishTime = { 1: 0, 2: 0, ...record.lastWishTime };
  }

  static override saveRecord(): void {
    super.saveRecord();
    const { dailyWishCount, lastWishTime } = mgrWishPool;
    mgrRecord.setData('wish_pool', { dailyWishCount, lastWishTime });
  }

  /** A new day brings new free wishes. */
  static init(): void {
    const now = time();
    for (const poolId of Object.keys(mgrWishPool.lastWishTime).map(Number)) {
      if (isOneDay(mgrWishPool.lastWishTime[poolId], now)) continue;
      mgrWishPool.lastWishTime[poolId] = now;
      mgrWishPool.dailyWishCount[poolId] = 0;
    }
  }

  static getFreeWishCount(poolId: number): [used: number, free: number] {
    return [mgrWishPool.dailyWishCount[poolId] ?? 0, mgrWishPool.dailyFreeCount[poolId] ?? 0];
  }

  private static hasFreeWish(poolId: number): boolean {
    const [used, free] = mgrWishPool.getFreeWishCount(poolId);
    return used < free;
  }

  /** Draws a piece of clothing. Null when no free wish is left, unless that does not matter. */
  static wish(poolId: number, bIgnoreCount = false): Reward | null {
    if (!bIgnoreCount && !mgrWishPool.hasFreeWish(poolId)) return null;
    const prize = mgrWishPool.drawWish(poolId);
    mgrWishPool.grantWish();
    return prize;
  }

  /** Makes a wish whose piece is safe from now on, but stays a secret until `grantWish`. */
  static drawWish(poolId: number): Reward | null {
    const drawn = RoundTableProbability(wishesOf(poolId), 'widget');
    if (!drawn) return null;
    const prize = { itemId: drawn.partId, amount: 1 };
    mgrWishPool.dailyWishCount[poolId] = (mgrWishPool.dailyWishCount[poolId] ?? 0) + 1;
    duePrizes.keep(PRIZE, [prize], REASON_WISH);
    mgrWishPool.saveRecord();
    mgrWishPool.sendMsg('MSG_WISH');
    mgrSdk.statisCommonEvent(drawn.staticPoint);
    return prize;
  }

  static grantWish(): void {
    for (const { itemId, amount } of duePrizes.pay(PRIZE)) mgrTip.addGotItemTip(itemId, amount);
  }

  /** Buys a piece for star stones. */
  static exchange({ partId, buyConsumeItemAmount }: Wish): void {
    const stones = Const.ITEM_ID_WISHPOOL_EXCHANGE;
    if (mgrPlayer.getItemAmount(stones) < buyConsumeItemAmount) {
      mgrTip.showMsgTip('星石不足, 通过许愿获得哦!');
      return;
    }
    mgrPlayer.addItemAmount(stones, -buyConsumeItemAmount, REASON_EXCHANGE);
    mgrPlayer.addItemAmount(partId, 1, REASON_EXCHANGE);
    mgrTip.addGotItemTip(partId, 1);
  }

  /** 1 while a free wish can still bring something new. */
  static getBadegCount(): number {
    const isMissing = ({ partId }: Wish) => !isOwned(partId);
    const calls = (poolId: number) => mgrWishPool.hasFreeWish(poolId) && wishesOf(poolId).some(isMissing);
    return POOLS.some(calls) ? 1 : 0;
  }
}
