import { mgrAd } from '../mgrAd';
import { mgrCop } from '../mgrCop';

const SMALL = 35;
const MEDIUM = 50;
const LARGE = 80;

interface CloseSize {
  button: number;
  /** Of the picture behind it, where that changes too. */
  background?: number;
}

/** What the switch for fixed sizes may say. */
const FIXED: Record<number, CloseSize | undefined> = {
  1: { button: MEDIUM, background: MEDIUM },
  2: { button: LARGE, background: LARGE },
  3: { button: LARGE, background: MEDIUM },
};

/**
 * The close button of the interstitial that opens now, as the remote switches want it; undefined leaves it as it is
 * drawn. Without a fixed size every n-th button of a day is small, up to a number; the day's counts are saved.
 */
export function takeCloseSize(): CloseSize | undefined {
  const fixed = FIXED[mgrCop.getNumberValue('native_insert_close_size_mode')];
  if (fixed) return fixed;
  if (mgrAd.todayNativeInsertScaleCount >= mgrCop.getNumberValue('native_insert_scale_close_count'))
    return undefined;
  mgrAd.todayNativeInsertScaleIntervalCount++;
  const interval = mgrCop.getNumberValue('native_insert_scale_close_interval');
  const bSmall = mgrAd.todayNativeInsertScaleIntervalCount >= interval;
  if (bSmall) {
    mgrAd.todayNativeInsertScaleIntervalCount = 0;
    mgrAd.todayNativeInsertScaleCount++;
  }
  mgrAd.saveRecord();
  return { button: bSmall ? SMALL : MEDIUM };
}
