import type { Node2D } from '../../../engine/2d';
import { mgrCfg } from '../../../script/qzframework/cfg/mgrCfg';
import type { ScaleButton } from '../../../script/qzframework/component/ScaleButton';
import { CustomTween } from '../../../script/qzframework/customTween';
import { Timer } from '../../../script/qzframework/timer';
import { mgrCop } from '../mgrCop';
import { mgrSdk } from '../mgrSdk';

const TEXT_ALPHA = 0.7;
const APPEAR_MS = 300;

/** Whether dialogs put the video first, and the way without it second. */
export const isVideoFirst = () => mgrCop.getNumberValue('video_ad_mode') !== 0;

/** The way out of an offer: its cross at once or, where the video comes first, a quiet text after a while. */
export function showWayOut(view: Node2D, buttonClose: ScaleButton, buttonTextClose: ScaleButton): void {
  const text = buttonTextClose.__node;
  text.visible = false;
  buttonClose.__node.visible = !isVideoFirst();
  if (!isVideoFirst()) return;
  const showText = () => {
    text.visible = true;
    text.alpha = 0;
    CustomTween.to(text, { alpha: TEXT_ALPHA }, APPEAR_MS).start();
  };
  Timer.callLater(mgrCop.getNumberValue('video_ad_delay_time'), showText, view);
}

/** Tells the statistics that a video is on offer. */
export function reportOffer(adEventId: string): void {
  const point = mgrCfg.get_from_ad_event_db(adEventId, 'statisticsSdkEvent');
  if (point) mgrSdk.statisVideoPointEvent(point, 1);
}
