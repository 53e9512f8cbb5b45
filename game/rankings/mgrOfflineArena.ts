/*
 * Keeps a saved pool of generated players, cut to 100 after each daily step, from which other
 * boards take their people. Reading the record leads straight into that step: stored rows shift in
 * level first, newcomers are pushed next, and the sorted list is trimmed, stamped with the time
 * and saved. A level and a stage together decide an outfit, so a row whose level changes is
 * dressed again by the same methods that dress a newcomer.
 */
import {
  calcWheelTarget,
  clamp,
  isOneDay,
  Manager,
  mgrCfg,
  mgrRecord,
  pickOne,
  random,
  rowsOf,
  sortArrayByField,
  stored,
  time,
} from '../../script/qzframework';
import { PartType } from '../avatar/partType';
import {
  generatedUid,
  numberRows,
  type OfflineRankPlayer,
  STORED_PLAYER,
  storedOutfit,
  uniqueRandomName,
} from './offlineRankPlayer';

/** A generated player of the pool; `score` is the arena level. */
export interface ArenaPlayer extends OfflineRankPlayer {
  partIds: number[];
  score: number;
  stageId: number;
}

const ARENA_MAX_RANK = 100;
const MOST_PARTS = 8;
const REQUIRED_TYPES = [PartType.hair, PartType.dress, PartType.shoeAndSock, PartType.backDec];
const BARE_CHANCE = 0.3;
const TRIAL_MIN = 50;
const TRIAL_MAX = 100;

const storedRow = stored.shape({
  ...STORED_PLAYER,
  partIds: storedOutfit,
  score: stored.number,
  stageId: stored.count,
});

/**
 * The generated players behind the boards of levels and parts. They come, grow and change clothes once a day,
 * when the game loads. No screen shows the pool itself.
 */
export class mgrOfflineArena extends Manager {
  static pvpDatas: ArenaPlayer[] = [];
  static lastRefreshTime = 0;
  private static readonly PART_ID_BY_PART_TYPE_CACHE = new Map<PartType, number[]>();

  static override onLoad(): void {
    super.onLoad();
    mgrOfflineArena.loadRecord();
  }

  static override loadRecord(): void {
    super.loadRecord();
    const record = mgrRecord.read('offline_arena', {
      pvpDatas: stored.listOf(storedRow),
      lastRefreshTime: stored.number,
    });
    mgrOfflineArena.pvpDatas = record.pvpDatas ?? [];
    mgrOfflineArena.lastRefreshTime = record.lastRefreshTime ?? 0;
    // Must follow both assignments: with the time still 0 the day would count as new, and the step
    // would work on an empty pool.
    mgrOfflineArena.tryUpdateRank();
  }

  static override saveRecord(): void {
    super.saveRecord();
    mgrRecord.setData('offline_arena', {
      pvpDatas: mgrOfflineArena.pvpDatas,
      lastRefreshTime: mgrOfflineArena.lastRefreshTime,
      // Members of older games, kept as they were.
      stageData: null,
      curSeasonRewardReceiveIndexs: {},
      lastFreeChangeEnemyTime: 0,
    });
  }

  /** The pool itself, highest arena level first. */
  static getPvpDatas(): ArenaPlayer[] {
    // Hands out the live array and writes `rank` into its rows. The daily boards walk it while
    // they load, so the pool has to be filled before them; otherwise they mark the day as done
    // with nobody grown.
    return numberRows(mgrOfflineArena.pvpDatas);
  }

  static getMaxLevel(): number {
    return rowsOf('arena_level_db').length;
  }

  /** Once a day: everybody moves on, newcomers join, and the lowest leave. */
  static tryUpdateRank(): void {
    const now = time();
    if (isOneDay(mgrOfflineArena.lastRefreshTime, now)) return;
    // Runs before the newcomers are pushed, so nobody moves on the day of joining.
    for (const row of mgrOfflineArena.pvpDatas) mgrOfflineArena.doRandomAction(row);
    const config = mgrCfg.get_from_arena_config_db(1);
    const { dailyInitCountMin = 0, dailyInitCountMax = 0 } = config ?? {};
    // Drawn anew before each newcomer: small numbers come more often.
    for (let count = 1; count <= random(dailyInitCountMin, dailyInitCountMax); count++) {
      mgrOfflineArena.pvpDatas.push(mgrOfflineArena.createRandomData());
    }
    // With 98 rows and 5 newcomers the 3 lowest of 103 drop out, and a newcomer may be among them.
    mgrOfflineArena.pvpDatas = sortArrayByField(mgrOfflineArena.pvpDatas, '-score').slice(0, ARENA_MAX_RANK);
    mgrOfflineArena.lastRefreshTime = now;
    mgrOfflineArena.saveRecord();
  }

  /**
   * Shifts one row in place. The level is held between 1 and the table's length: with 30 levels,
   * 29 plus an offset of 3 gives 30. If the level ends where it began, stage and outfit stay too;
   * a level that the table lacks leaves the row untouched.
   */
  static doRandomAction(row: ArenaPlayer): void {
    const level = mgrCfg.get_from_arena_level_db(row.score);
    if (!level) return;
    const offset = random(level.offlineDailyLevelOffsetMin, level.offlineDailyLevelOffsetMax);
    const score = clamp(row.score + offset, 1, mgrOfflineArena.getMaxLevel());
    if (score === row.score) return;
    row.score = score;
    row.stageId = mgrOfflineArena.createRandomStageId();
    row.partIds = mgrOfflineArena.createRandomPartIds(score, row.stageId);
  }

  // ---- newcomers

  static createRandomData(): ArenaPlayer {
    const score = mgrOfflineArena.createRandomInitLevel();
    // Counted before the row is pushed: with 12 rows in the pool the newcomer becomes
    // `random_000013`.
    const uid = generatedUid(mgrOfflineArena.pvpDatas.length + 1);
    const name = mgrOfflineArena.createUniqueRandomName();
    const stageId = mgrOfflineArena.createRandomStageId();
    const partIds = mgrOfflineArena.createRandomPartIds(score, stageId);
    return { uid, name, partIds, score, stageId, rank: 0 };
  }

  static createUniqueRandomName(): string {
    return uniqueRandomName(mgrOfflineArena.pvpDatas);
  }

  static createRandomInitLevel(): number {
    // A draw weighted by `offlineInitWeight`; level 1 stands in when it yields nothing.
    return calcWheelTarget(rowsOf('arena_level_db'), 'offlineInitWeight')?.level ?? 1;
  }

  static createRandomStageId(): number {
    return pickOne(mgrCfg.get_from_arena_config_db(1, 'stageIds') ?? []);
  }

  /** At most one part of each type. The level decides how likely each part is to be worn. */
  static createRandomPartIds(arenaLevel: number, stageId: number): number[] {
    const level = mgrCfg.get_from_arena_level_db(arenaLevel);
    const stage = mgrCfg.get_from_stage_db(stageId);
    if (!level || !stage) {
      console.warn('mgrOfflineArena.createRandomPartIds arenaLevel or stage not found!', arenaLevel, stageId);
      return [];
    }
    const partIds: number[] = [];
    // Only the length of `tagWeights` matters here: it sets the highest type tried. Types go in
    // ascending order, so once eight parts are on, the higher types get nothing, required or not.
    for (let type = 1; type <= stage.tagWeights.length && partIds.length < MOST_PARTS; type++) {
      const bRequired = REQUIRED_TYPES.includes(type);
      if (!bRequired && random() < BARE_CHANCE) continue;
      const { offlineScoreRangeMin, offlineScoreRangeMax } = level;
      const ids = mgrOfflineArena.getPartIdsByPartType(type);
      const { fitting, nearest } = tryOn(ids, offlineScoreRangeMin, offlineScoreRangeMax);
      // An optional type stays bare when no part fits, while a required one takes the nearest
      // miss. Even that is undefined if the type has no parts at all.
      const partId = pickOne(fitting) ?? (bRequired ? nearest : undefined);
      if (partId !== undefined) partIds.push(partId);
    }
    return partIds;
  }

  /**
   * The cached array itself is returned, so callers may read it but must not change it.
   */
  static getPartIdsByPartType(partType: PartType): number[] {
    const cache = mgrOfflineArena.PART_ID_BY_PART_TYPE_CACHE;
    const cached = cache.get(partType);
    if (cached) return cached;
    const partIds = rowsOf('part_db')
      .filter(({ type }) => type === partType)
      .map(({ id }) => id);
    cache.set(partType, partIds);
    return partIds;
  }
}

/** Draws a value for each part: those within the bounds, and of the others the one nearest to the middle. */
function tryOn(partIds: number[], min: number, max: number): { fitting: number[]; nearest?: number } {
  const fitting: number[] = [];
  let nearest: number | undefined;
  let least = Number.POSITIVE_INFINITY;
  for (const partId of partIds) {
    // The value belongs to this one draw, not to the part, so the same part may fit now and miss
    // next time.
    const trial = random(TRIAL_MIN, TRIAL_MAX);
    if (trial >= min && trial <= max) {
      fitting.push(partId);
      continue;
    }
    // For bounds 60 to 70 the middle is 65: trials of 58, 90 and 75 lie 7, 25 and 10 away, so the
    // first part is kept. On a tie the earlier part stays.
    const distance = Math.abs(trial - (min + max) / 2);
    if (distance >= least) continue;
    least = distance;
    nearest = partId;
  }
  return { fitting, nearest };
}
