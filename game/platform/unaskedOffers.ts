import { mgrAd } from './mgrAd';

/** Videos that are offered to her without her asking: gold beside a prize, and the lottery after a result. */
const UNASKED = ['random_gold', 'ad_free_extract_part'];

/** Call it when she has declined such an offer, or seen its video: the next one waits, whichever it is. */
export function restFromOffers(): void {
  for (const adEventId of UNASKED) mgrAd.markFinished(adEventId);
}
