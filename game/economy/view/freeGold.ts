import { Const } from '../../../script/qzframework';
import type { DialogBase } from '../../../script/qzframework/view';
import { type AdEventSuccessData, mgrAd } from '../../platform/mgrAd';
import { mgrRole } from '../mgrRole';
import { giveItem } from '../rewardBoxes';

/** A video that pays gold: the shop and the lucky gold offer it. */
export const AD_EVENT_ID_FREE_GOLD = 'free_gold';
const SECONDS = 15 * 60;

export const calcFreeGold = () => mgrRole.calcGold(SECONDS);

/** Several dialogs that offer the video may be open, so the request says whose it is: no two share a z-order. */
export function askForFreeGold(dialog: DialogBase): void {
  mgrAd.triggerAdEvent(AD_EVENT_ID_FREE_GOLD, { requester: dialog.context.zIndex }, true);
}

/** Pays for a video, if this dialog has asked for it; true when it did. */
export function payFreeGold(
  dialog: DialogBase,
  { adEventId, userData }: AdEventSuccessData,
  reason: string,
): boolean {
  if (adEventId !== AD_EVENT_ID_FREE_GOLD || userData['requester'] !== dialog.context.zIndex) return false;
  giveItem(Const.ITEM_ID_GOLD, calcFreeGold(), reason);
  return true;
}
