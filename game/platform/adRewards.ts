import { Const, type GotItemTipData, random } from '../../script/qzframework';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrRole } from '../economy/mgrRole';

/** What an advert event pays: an amount between two bounds. Gold is counted in seconds of output. */
export type AdRewardEntry = [
  itemId: number,
  minimum: number,
  maximum: number,
  bIgnoreTip?: boolean | number,
  notBlue?: boolean | number,
];

function drawAmount([itemId, minimum, maximum]: AdRewardEntry): number {
  const amount = minimum && maximum ? minimum + random() * (maximum - minimum) : minimum || maximum || 0;
  return Math.floor(itemId === Const.ITEM_ID_GOLD ? amount * mgrRole.getUnitOutPut() : amount);
}

/**
 * Draws the rewards of a play and gives what is to be shown of them. They are paid here only when the event has
 * a statistics point; otherwise the view that asked for the advert pays.
 */
export function drawAdRewards(rewards: readonly AdRewardEntry[], coinStatisPoint: string): GotItemTipData[] {
  const tips: GotItemTipData[] = [];
  for (const entry of rewards) {
    const [itemId, , , bIgnoreTip, notBlue] = entry;
    const amount = drawAmount(entry);
    if (coinStatisPoint) mgrPlayer.addItemAmount(itemId, amount, coinStatisPoint);
    const tip = { itemId, amount, amountSteps: [[amount, 0]], bFromAd: true, notBlue };
    if (!bIgnoreTip) tips.push(tip);
  }
  return tips;
}
