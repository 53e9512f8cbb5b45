/*
 * Feeds the daily board with numbers of owned parts, from the inherited lowest value of 0 up to
 * the wardrobe's maximum. The base class does the growing and saving; a changed item amount can
 * rewrite the player's own row.
 */
import { mgrCfg, random } from '../../script/qzframework';
import { mgrPart } from '../wardrobe/mgrPart';
import { DailyRank } from './dailyRank';

/** Who has collected the most clothes. */
export class mgrOfflinePartRank extends DailyRank {
  protected static override readonly valueField = 'partNum';
  protected static override readonly recordKeys = { member: 'offline_part_rank', rows: '_partRankDatas' };

  static override onLoad(): void {
    super.onLoad();
    mgrOfflinePartRank.registerListeners({
      MSG_ITEM_AMOUNT_CHANGED: mgrOfflinePartRank.onMsgItemAmountChanged,
    });
  }

  static getInitPartNum(): number {
    return random(5, 10);
  }

  protected static override drawFirstValue(): number {
    return mgrOfflinePartRank.getInitPartNum();
  }

  protected static override get highestValue(): number {
    return mgrPart.getMaxPartNum();
  }

  protected static override get ownValue(): number {
    return mgrPart.getOwnPartNum();
  }

  static onMsgItemAmountChanged({ itemId }: { itemId: number }): void {
    // Other items leave the count alone, and `updateOwnData` saves the record each time it writes
    // her row.
    if (mgrCfg.get_from_part_db(itemId)) mgrOfflinePartRank.updateOwnData();
  }
}
