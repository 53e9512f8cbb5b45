import { clamp, isOneDay, Manager, mgrRecord, random, stored, time } from '../../script/qzframework';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrPart } from '../wardrobe/mgrPart';
import { type ArenaPlayer, mgrOfflineArena } from './mgrOfflineArena';
import { type OfflineRankPlayer, rankRows, STORED_PLAYER, storedOutfit } from './offlineRankPlayer';

/** Ranked by `level` or by `partNum`, as its board does. */
export interface DailyRankPlayer extends OfflineRankPlayer {
  partIds: number[];
  level?: number;
  partNum?: number;
}

const LAST_PLACE = 100;

const storedRow = stored.shape(
  { ...STORED_PLAYER, partIds: storedOutfit },
  { level: stored.number, partNum: stored.number },
);

/**
 * A board on which the players of the arena pool grow by a small step a day, when the game loads. Its rows are
 * kept by uid, in the order in which they came: that decides between equals.
 */
export class DailyRank extends Manager {
  protected static rows: Record<string, DailyRankPlayer> = {};
  protected static lastRefreshTime = 0;

  protected static readonly valueField: 'level' | 'partNum';
  protected static readonly recordKeys: { member: string; rows: string };

  /** What a newcomer from the end of the pool starts with. */
  protected static drawFirstValue(): number {
    return 0;
  }

  protected static readonly lowestValue: number = 0;

  protected static get highestValue(): number {
    return 0;
  }

  protected static get ownValue(): number {
    return 0;
  }

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
    this.tryUpdateDatas();
    // On the first day the platform tells her id only after the boards are made.
    this.registerListeners({ MSG_SDK_CHANNEL_INFO_RESULT: () => this.getOwnData() ?? this.updateOwnData() });
  }

  static override loadRecord(): void {
    super.loadRecord();
    const { member, rows } = this.recordKeys;
    this.rows = mgrRecord.read(member, { [rows]: stored.mapOf(storedRow) })[rows] ?? {};
    this.lastRefreshTime = mgrRecord.read(member, { _lastRefreshTime: stored.number })._lastRefreshTime ?? 0;
  }

  static override saveRecord(): void {
    super.saveRecord();
    const { member, rows } = this.recordKeys;
    mgrRecord.setData(member, { [rows]: this.rows, _lastRefreshTime: this.lastRefreshTime });
  }

  static tryUpdateDatas(): void {
    const now = time();
    if (isOneDay(this.lastRefreshTime, now)) return;
    for (const player of mgrOfflineArena.getPvpDatas()) this.growPlayer(player);
    this.updateOwnData();
    this.lastRefreshTime = now;
    this.saveRecord();
  }

  private static growPlayer({ uid, name, partIds, rank }: ArenaPlayer): void {
    const known = this.rows[uid];
    let value: number;
    if (known) value = (known[this.valueField] ?? 0) + random(0, 5);
    else {
      value = this.drawFirstValue();
      if (rank < LAST_PLACE) value += LAST_PLACE - rank + random(-5, 5);
      this.rows[uid] = { uid, name, partIds, rank: 0 };
    }
    this.rows[uid][this.valueField] = clamp(value, this.lowestValue, this.highestValue);
  }

  /** Writes the player's own row anew. Without a name, or an id from the platform, she has none yet. */
  static updateOwnData(): void {
    const uid = mgrPlayer.getUid();
    const name = mgrPlayer.getName();
    if (!uid || !name) return;
    const known = this.rows[uid];
    const clothes = mgrPart.getLastClothes();
    // While the game loads, her wardrobe is not there yet.
    const partIds = clothes.length > 0 ? clothes : (known?.partIds ?? []);
    this.rows[uid] = { uid, rank: known?.rank ?? 0, name, partIds, [this.valueField]: this.ownValue };
    this.saveRecord();
  }

  /** The stored rows, highest first. */
  static getAllDatas(): DailyRankPlayer[] {
    return rankRows(Object.values(this.rows), this.valueField);
  }

  /** Her row with the place that it had when the board was last listed. */
  static getOwnData(): DailyRankPlayer | undefined {
    return this.rows[mgrPlayer.getUid() ?? ''];
  }
}
