import type { Label, Node2D } from '../../../engine/2d';
import { AD_EVENT_ID, type ScaleButton } from '../../../script/qzframework';
import { mgrDirector, mgrTip } from '../../../script/qzframework/view';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { shopCategory } from '../../economy/mgrShop';
import { type AdEventSuccessData, mgrAd } from '../../platform/mgrAd';
import { showCount } from '../../widgets/counts';
import type { PotionResult } from '../interactionGauge';

const { ad_free_potion: VIDEO } = AD_EVENT_ID.VIDEO;

/** A button of a scene that lets her drink a potion. Its node has the marks "ad" (a video gives one) and "add". */
export interface PotionButton {
  potionId: number;
  button: ScaleButton;
  countBg: Node2D;
  count: Label;
  drink: () => PotionResult;
}

/** How many there are; without any, how to get one. */
export function showPotionCount({ potionId, button, countBg, count }: PotionButton): void {
  const amount = mgrPlayer.getItemAmount(potionId);
  showCount(countBg, count, amount);
  const bVideo = amount <= 0 && mgrAd.preCheckCanTriggerAdEvent(VIDEO);
  button.__node.getChildByName('ad')!.visible = bVideo;
  button.__node.getChildByName('add')!.visible = amount <= 0 && !bVideo;
}

/** She drinks one, or the player goes where the button's mark says. */
export function onTouchPotionButton({ potionId, button, drink }: PotionButton): void {
  if (mgrPlayer.getItemAmount(potionId) > 0) {
    if (drink() === 1) mgrTip.showMsgTip('精神饱满!');
  } else if (button.__node.getChildByName('ad')!.visible) {
    mgrAd.triggerAdEvent(VIDEO, { potionId }, true);
  } else {
    mgrDirector.openDialog('vShopDialog', { tag: shopCategory.potion }, true);
    mgrTip.showMsgTip('药品不足!');
  }
}

/** Whether a video was seen that the button of this potion asked for. */
export const isPotionVideo = ({ adEventId, userData }: AdEventSuccessData, potionId: number) =>
  adEventId === VIDEO && userData['potionId'] === potionId;
