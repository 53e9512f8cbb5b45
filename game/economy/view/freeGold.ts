import { Const } from '../../../script/qzframework';
import { mgrTip } from '../../../script/qzframework/view';
import { mgrPlayer } from '../mgrPlayer';
import { mgrRole } from '../mgrRole';

/** A video that pays gold: the shop and the lucky gold offer it. */
export const FREE_GOLD = 'free_gold';
export const FREE_GOLD_SECONDS = 15 * 60;

export const calcFreeGold = () => Math.floor(mgrRole.getUnitOutPut() * FREE_GOLD_SECONDS);

export function payFreeGold(reason: string): void {
  const gold = calcFreeGold();
  mgrPlayer.addItemAmount(Const.ITEM_ID_GOLD, gold, reason);
  mgrTip.addGotItemTip(Const.ITEM_ID_GOLD, gold);
}
