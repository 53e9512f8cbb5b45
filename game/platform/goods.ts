import { mgrCfg } from '../../script/qzframework';

export interface Goods {
  itemId: number;
  amount: number;
}

/** A reward that a server names, as numbers or texts: only a known item in a whole amount above 0. */
export function readGoods(id: unknown, count: unknown): Goods | undefined {
  const goods = { itemId: Number(id), amount: Number(count) };
  const isRight =
    mgrCfg.get_from_item_template_db(goods.itemId) && Number.isSafeInteger(goods.amount) && goods.amount > 0;
  if (isRight) return goods;
  console.warn('[warn] readGoods refused', id, count);
  return undefined;
}
