import type { Node2D } from '../../../engine/2d';
import { CustomTween, mgrCfg, type ScaleButton, Timer } from '../../../script/qzframework';
import { mgrAd } from '../mgrAd';
import { mgrCop } from '../mgrCop';
import { mgrSdk } from '../mgrSdk';

const APPEAR_MS = 300;
/** The switches that rule an offer's way out, and how strong its text becomes. */
const VIDEO_OFFER = { mode: 'video_ad_mode', delay: 'video_ad_delay_time', alpha: 0.7 };

/** Whether dialogs put the video first, and the way without it second. */
export const isVideoFirst = () => mgrCop.getNumberValue(VIDEO_OFFER.mode) !== 0;

/** The way out of an offer: its cross at once or, where the video comes first, a quiet text after a while. */
export function showWayOut(
  view: Node2D,
  buttonClose: ScaleButton,
  buttonTextClose: ScaleButton,
  { mode, delay, alpha } = VIDEO_OFFER,
): void {
  const text = buttonTextClose.__node;
  const bCross = mgrCop.getNumberValue(mode) === 0;
  text.visible = false;
  buttonClose.__node.visible = bCross;
  if (bCross) return;
  const showText = () => {
    text.visible = true;
    text.alpha = 0;
    CustomTween.to(text, { alpha }, APPEAR_MS).start();
  };
  Timer.callLater(mgrCop.getNumberValue(delay), showText, view);
}

/** Tells the statistics that a video is on offer. */
export function reportOffer(adEventId: string): void {
  const point = mgrCfg.get_from_ad_event_db(adEventId, 'statisticsSdkEvent');
  if (point) mgrSdk.statisVideoPointEvent(point, 1);
}

/** A video opens one closed thing of a list, the first. Answers which; nothing when no video can be had. */
export function offerFirst<Entry>(
  adEventId: string,
  list: readonly Entry[],
  isClosed: (entry: Entry) => boolean,
): Entry | undefined {
  const offered = mgrAd.preCheckCanTriggerAdEvent(adEventId) ? list.find(isClosed) : undefined;
  if (offered) reportOffer(adEventId);
  return offered;
}
