import { mgrCfg, type Row, random, stored } from '../../script/qzframework';
import { type Reward, sumRewards } from '../economy/rewardBoxes';
import { isOwned, mgrPart } from '../wardrobe/mgrPart';

/** Clothes that customers want to borrow, all within one time. */
export interface WorkOrder {
  /** Her level when it came. */
  orderId: number;
  star: number;
  /** Seconds. */
  totalTime: number;
  customers: OrderCustomer[];
}

export interface OrderCustomer {
  /** Path of the picture. */
  icon: string;
  time: number;
  bSpecial: boolean;
  partIds: OrderPart[];
}

export interface OrderPart {
  bSpecial: boolean;
  partId: number;
}

type Range = readonly [min: number, max: number];

const HEADS = 7;
const STARS_PER_PART_LEVEL = 2;

const draw = ([min, max]: Range) => random(min, max);

export function randomOneHead(): string {
  return `res/icon/orderRole${String(random(HEADS)).padStart(2, '0')}.png`;
}

/** Draws each customer's parts from all that she has: nobody asks twice for the same, or for what isn't there. */
function makeCustomer(time: number, bSpecial: boolean, wishes: readonly [Range, boolean][]): OrderCustomer {
  const icon = randomOneHead();
  const pool = mgrPart.getAllHavedPartIds();
  const partIds: OrderPart[] = [];
  for (const [range, isSpecialPart] of wishes) {
    const count = Math.min(draw(range), pool.length);
    for (let i = 0; i < count; i++) {
      const [partId] = pool.splice(random(0, pool.length - 1), 1);
      partIds.push({ bSpecial: isSpecialPart, partId });
    }
  }
  return { icon, time, bSpecial, partIds };
}

const makeCustomers = (count: number, make: () => OrderCustomer) => Array.from({ length: count }, make);

/** A new order; nothing while she has no clothes to lend. */
export function makeOrder(row: Row<'order_db'>): WorkOrder | undefined {
  const star = Math.min(draw(row.orderStar), Math.ceil(STARS_PER_PART_LEVEL * mgrPart.getPartAverageLevel()));
  const customers = [
    ...makeCustomers(draw(row.orderCount), () =>
      makeCustomer(row.orderDuration, false, [[row.orderPartCount, false]]),
    ),
    ...makeCustomers(draw(row.specialOrderCount), () =>
      makeCustomer(row.specialOrderDuration, true, [
        [row.specialOrderNormalPartCount, false],
        [row.specialOrderSpecialPartCount, true],
      ]),
    ),
  ].filter(({ partIds }) => partIds.length > 0);
  if (customers.length === 0) return undefined;
  const totalTime = customers.reduce((sum, { time }) => sum + time, 0);
  return { orderId: row.level, star, totalTime, customers };
}

export const canServe = ({ customers }: WorkOrder) =>
  customers.every(({ partIds }) => partIds.every(({ partId }) => isOwned(partId)));

/** Each part pays by its level. */
export function calcOrderRewards({ customers }: WorkOrder): Reward[] {
  const parts = customers.flatMap(({ partIds }) => partIds);
  return sumRewards(
    parts.map(({ partId }) => {
      const level = mgrCfg.get_from_part_db(partId, 'level') ?? 0;
      const { rewardItemId, rewardItemAmount } = mgrCfg.get_from_star_reward_db(level)!;
      return { itemId: rewardItemId, amount: rewardItemAmount };
    }),
  );
}

const storedPart = stored.shape({ bSpecial: stored.flag, partId: stored.idOf('part_db') });
const storedCustomer = stored.shape({
  icon: stored.text,
  time: stored.number,
  bSpecial: stored.flag,
  partIds: stored.listOf(storedPart),
});
const storedFields = stored.shape({
  orderId: stored.idOf('order_db'),
  star: stored.count,
  totalTime: stored.number,
  customers: stored.listOf(storedCustomer),
});

/** Reads the order that waits. One that has lost a customer's wishes gives way to a new one. */
export function storedOrder(value: unknown): WorkOrder | undefined {
  const order = storedFields(value);
  const isWhole = order?.customers.length && order.customers.every(({ partIds }) => partIds.length > 0);
  return isWhole ? order : undefined;
}
