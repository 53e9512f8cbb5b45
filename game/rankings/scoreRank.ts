/*
 * Runs a saved board of generated contestants for subclasses that supply the record key and the
 * way scores move. Loading either restores the rows or makes a new season; after that each tick
 * moves the scores, sorts and announces, in that order. State is assigned through `this`, so each
 * subclass holds its own rows and flag although the fields are declared here.
 */
import {
  Manager,
  mgrCfg,
  mgrRecord,
  random,
  sortArrayByField,
  stored,
  Timer,
} from '../../script/qzframework';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrPart } from '../wardrobe/mgrPart';
import {
  generatedUid,
  numberRows,
  type OfflineRankPlayer,
  STORED_PLAYER,
  storedOutfit,
  uniqueRandomName,
} from './offlineRankPlayer';
import { matchLoadedParts } from './outfitMatching';

export interface ScoreRankPlayer extends OfflineRankPlayer {
  /** Part ids of the outfit. */
  data: number[];
  score: number;
  weight: number;
}

type OutfitMaker = () => [partIds: number[], weight: number];

const MINUTE = 60;

const storedRow = stored.shape({
  ...STORED_PLAYER,
  data: storedOutfit,
  score: stored.number,
  weight: stored.number,
});

/** A board that is made once, for good, and whose scores move every minute while the game runs. */
export class ScoreRank extends Manager {
  /** Highest score first, as of the last sort. */
  static pvpDatas: ScoreRankPlayer[] = [];
  static bInit = false;
  protected static fRandomDataCreator: OutfitMaker | null = null;
  /**
   * Subclasses save `pvpDatas` and `bInit` under this same key; this class only reads them.
   */
  protected static readonly recordKey: string;

  static override onLoad(): void {
    // Set first, because `tryUpdateRank` below may already dress a whole new season with it.
    this.setRandomDataCreator(() => {
      const partIds = mgrPart._debugFillRandom();
      return [partIds, mgrPart.calcWeight(partIds)];
    });
    this.loadRecord();
    this.tryUpdateRank();
    Timer.callLoop(MINUTE, () => this.tryUpdateRank(), true);
    super.onLoad();
  }

  static override loadRecord(): void {
    super.loadRecord();
    const record = mgrRecord.read(this.recordKey, {
      pvpDatas: stored.listOf(storedRow),
      bInit: stored.flag,
    });
    this.pvpDatas = record.pvpDatas ?? [];
    // A stored board without rows counts as not made, so the next update starts a season.
    this.bInit = this.pvpDatas.length > 0 && (record.bInit ?? false);
  }

  static setRandomDataCreator(creator: OutfitMaker): void {
    this.fRandomDataCreator = creator;
  }

  static tryUpdateRank(): void {
    if (!this.bInit) {
      // A new season keeps its zero scores until the next tick.
      this.startSeason();
      return;
    }
    this.moveScores();
    this.sortBoard();
    this.announceUpdate();
  }

  protected static moveScores(): void {}

  protected static announceUpdate(): void {}

  protected static sortBoard(): void {
    this.pvpDatas = sortArrayByField(this.pvpDatas, '-score');
  }

  // ---- making the board

  static startSeason(): void {
    // Empties the list first, so that the generated uids count from 1 again.
    this.stopSeason();
    this.bInit = true;
    const { initCountMin = 0, initCountMax = 0 } = mgrCfg.get_from_pvp_offline_db(1) ?? {};
    const count = random(initCountMin, initCountMax);
    for (let i = 0; i < count; i++) this.pvpDatas.push(this.createRandomData());
    this.saveRecord();
  }

  static stopSeason(): void {
    this.pvpDatas = [];
    this.saveRecord();
  }

  static createRandomData(): ScoreRankPlayer {
    const uid = generatedUid(this.pvpDatas.length + 1);
    const name = this.createUniqueRandomName();
    // Without a creator the row gets an empty outfit and weight 1.
    const [data, weight] = this.fRandomDataCreator?.() ?? [[], 1];
    return { uid, name, data, score: 0, rank: 0, weight };
  }

  static createUniqueRandomName(): string {
    return uniqueRandomName(this.pvpDatas);
  }

  // ---- reading it

  /** A copy of the board, in outfits that show at once. */
  static getPvpDatas(): ScoreRankPlayer[] {
    const loaded = mgrPart.getAllLoadedPartIds();
    // Places go into the stored rows before these are copied; changing a copy's score or outfit
    // leaves the board alone.
    return numberRows(this.pvpDatas).map((row) => ({
      ...row,
      data: this.randomMatchHavedParts(row.data, loaded),
    }));
  }

  static randomMatchHavedParts(partIds: readonly number[], loaded = mgrPart.getAllLoadedPartIds()): number[] {
    return matchLoadedParts(partIds, loaded);
  }

  /** Her stored row; nothing before her first entry. */
  static getPlayerData(): ScoreRankPlayer | null {
    const index = this.pvpDatas.findIndex(({ uid }) => uid === mgrPlayer.getUid());
    if (index < 0) return null;
    // Unlike the copies above, this is the live row, with its place taken from the last sort.
    this.pvpDatas[index].rank = index + 1;
    return this.pvpDatas[index];
  }
}
