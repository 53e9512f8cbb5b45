import { mgrCfg, pickOne, type Row } from '../../script/qzframework';
import { mgrDirector, mgrGuide } from '../../script/qzframework/view';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrRole } from '../economy/mgrRole';
import { mgrAd } from './mgrAd';

const MAX_INDEX = 10;

const isOwned = (partId: number) => mgrPlayer.getItemAmount(partId) > 0;

/** What a draw has brought: the slots that could win, in order, and the one that did. */
export interface Extraction {
  candidates: number[];
  winner: number;
  partId: number;
}

/** The lottery after a settlement: a video wins a missing part of a suit, one suit after the other. */
export class mgrAdExtract {
  private static getSuit(index: number): Row<'ad_suit_db'> | undefined {
    return mgrCfg.get_from_ad_suit_db(index);
  }

  /** The first suit that isn't complete, or the last one. */
  static getCurIndex(): number {
    let index = 1;
    while (index < MAX_INDEX && mgrAdExtract.getSuit(index + 1) && mgrAdExtract.isIndexAllHaved(index))
      index++;
    return index;
  }

  static isIndexAllHaved(index: number): boolean {
    return mgrAdExtract.getSuit(index)?.partIds.every(isOwned) ?? true;
  }

  static isAllFisished(): boolean {
    return mgrAdExtract.isIndexAllHaved(mgrAdExtract.getCurIndex());
  }

  /** Gives one of the missing parts at once: what a video has earned is not lost with the dialog. */
  static extract(): Extraction | undefined {
    const partIds = mgrAdExtract.getSuit(mgrAdExtract.getCurIndex())?.partIds ?? [];
    const candidates = [...partIds.keys()].filter((slot) => !isOwned(partIds[slot]));
    if (candidates.length === 0) return undefined;
    const winner = pickOne(candidates);
    const partId = partIds[winner];
    mgrPlayer.addItemAmount(partId, 1, '广告抽奖');
    return { candidates, winner, partId };
  }

  /**
   * After the tutorial, settlements and gift boxes may end with an offer: the lottery while there is something to
   * win, else the golden egg.
   */
  static offerAfterSettlement(): void {
    if (mgrGuide.isGuiding() || !mgrGuide.isAllGuideFinished()) return;
    const canDraw = !mgrAdExtract.isAllFisished() && mgrAd.preCheckCanTriggerAdEvent('ad_free_extract_part');
    if (canDraw) mgrDirector.openDialog('vAdFreeExtractDialog');
    else mgrRole.tryShowGoldEgg();
  }
}
