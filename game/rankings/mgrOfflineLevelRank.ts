/*
 * Feeds the daily board with role levels, between 1 and the row count of `role_level_db`. The base
 * class does the growing and saving; a change of role experience rewrites the player's own row.
 */
import { random, rowsOf } from '../../script/qzframework';
import { mgrRole } from '../economy/mgrRole';
import { DailyRank } from './dailyRank';

/** Who has the highest role level. */
export class mgrOfflineLevelRank extends DailyRank {
  protected static override readonly valueField = 'level';
  protected static override readonly recordKeys = { member: 'mgrOfflineLevelRank', rows: '_levelRankDatas' };

  static override onLoad(): void {
    super.onLoad();
    mgrOfflineLevelRank.registerListeners({ MSG_ROLE_EXP_CHANGED: mgrOfflineLevelRank.onMsgRoleExpChanged });
  }

  static getInitLevel(): number {
    return random(3, 10);
  }

  /**
   * The base adds the pool place: a draw of 4 at place 90 with an offset of -2 gives 4 + 10 - 2 =
   * 12.
   */
  protected static override drawFirstValue(): number {
    return mgrOfflineLevelRank.getInitLevel();
  }

  protected static override readonly lowestValue = 1;

  protected static override get highestValue(): number {
    return rowsOf('role_level_db').length;
  }

  protected static override get ownValue(): number {
    return mgrRole.level;
  }

  static onMsgRoleExpChanged(): void {
    mgrOfflineLevelRank.updateOwnData();
  }
}
