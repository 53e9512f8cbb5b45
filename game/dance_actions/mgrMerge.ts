import { Const, clamp, Manager, mgrCfg, mgrRecord, type Row, stored, time } from '../../script/qzframework';
import { mgrGuide, mgrTip } from '../../script/qzframework/view';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrRole } from '../economy/mgrRole';
import { mgrSdk } from '../platform/mgrSdk';

type MergeRow = Row<'merge_db'>;
type ByType<T> = Record<number, T>;
type ByTypeAndNumber<T> = ByType<Record<number, T>>;

const TYPES = [1, 2, 3];
const SOILS = 16;
/** Entries that the record keeps for each type, more than there are places. */
const STORED_SOILS = 30;
/** The tutorial merges the first two tiles. */
const GUIDED_SOILS = 2;
const REASON_GOT = '合成';

/** What a place may hold besides an action's level: gifts. Nothing puts them there yet. */
enum GIFT_IDS {
  normal = -1,
  special = -2,
}

export const soilId = (type: number, index: number) => type * 100 + index;

function byType<T>(make: (type: number) => T): ByType<T> {
  return Object.fromEntries(TYPES.map((type) => [type, make(type)]));
}

/** An entry for each whole number from 1 to the last. */
function upTo<T>(last: number, value: T): Record<number, T> {
  return Object.fromEntries(Array.from({ length: last }, (_, index) => [index + 1, value]));
}

/**
 * The board on which two equal dance actions become the next one, one board a family. A place, called soil, knows
 * only the level of what stands on it: the actions themselves are items, and merging takes none away.
 */
export class mgrMerge extends Manager {
  static typeList: number[] = [];
  /** The level on each place, 0 for none. */
  static states: ByTypeAndNumber<number> = {};
  /** The highest level that merging has reached. */
  static maxLevel: ByType<number> = {};
  static buyCount: ByTypeAndNumber<number> = {};
  static curSelectedType = 1;
  static unlockedSoilId: number[] = [];
  static typeMaxLevel: ByType<number> = {};

  // Kept in the record for those who read it there; the board itself asks for none of them.
  private static soilState: ByTypeAndNumber<boolean> = {};
  private static lastSettlementTime = 0;
  private static curBuyLevel: ByType<number> = {};
  private static bFirstBuy: ByType<boolean> | undefined;

  private static rows: ByTypeAndNumber<MergeRow> = {};

  static override onLoad(): void {
    super.onLoad();
    mgrMerge.typeList = [...TYPES];
    mgrMerge.rows = byType(() => ({}));
    mgrCfg.forDb_from_merge_db((_key, row) => {
      mgrMerge.rows[row.type][row.level] = row;
    });
    mgrMerge.typeMaxLevel = byType((type) => Math.max(...Object.keys(mgrMerge.rows[type]).map(Number)));
    mgrMerge.loadRecord();
  }

  static override loadRecord(): void {
    super.loadRecord();
    const record = mgrRecord.read('mgrMerge', {
      lastSettlementTime: stored.number,
      curBuyLevel: stored.mapOf(stored.count),
      states: stored.mapOf(stored.mapOf(stored.numberFrom(GIFT_IDS.special))),
      maxLevel: stored.mapOf(stored.count),
      soilState: stored.mapOf(stored.mapOf(stored.flag)),
      buyCount: stored.mapOf(stored.mapOf(stored.count)),
      curSelectedType: stored.count,
      unlockedSoilId: stored.listOf(stored.count),
      bFirstBuy: stored.mapOf(stored.flag),
    });
    mgrMerge.lastSettlementTime = record.lastSettlementTime ?? time();
    const known = (type: number, level = 0) => (mgrMerge.rows[type][level] || level in GIFT_IDS ? level : 0);
    mgrMerge.curBuyLevel = record.curBuyLevel ?? byType(() => 1);
    mgrMerge.states = byType((type) => {
      const soils = upTo(SOILS, 0);
      for (const index in soils) soils[index] = known(type, record.states?.[type]?.[index]);
      return soils;
    });
    mgrMerge.maxLevel = byType((type) => clamp(record.maxLevel?.[type] ?? 1, 1, mgrMerge.typeMaxLevel[type]));
    mgrMerge.soilState = record.soilState ?? byType(() => upTo(STORED_SOILS, true));
    mgrMerge.buyCount = byType((type) => ({
      ...upTo(mgrMerge.typeMaxLevel[type], 0),
      ...record.buyCount?.[type],
    }));
    mgrMerge.curSelectedType = TYPES.find((type) => type === record.curSelectedType) ?? 1;
    mgrMerge.unlockedSoilId = record.unlockedSoilId ?? [];
    mgrMerge.bFirstBuy = record.bFirstBuy;
    if (!mgrMerge.bFirstBuy) mgrMerge.placeFirstActions();
  }

  /** A new board isn't empty: each family begins with one action, as far as the material goes. */
  private static placeFirstActions(): void {
    mgrMerge.bFirstBuy = byType(() => false);
    for (const type of TYPES) mgrMerge.buy(type, 1);
  }

  static override saveRecord(): void {
    super.saveRecord();
    mgrRecord.setData('mgrMerge', {
      states: mgrMerge.states,
      maxLevel: mgrMerge.maxLevel,
      soilState: mgrMerge.soilState,
      lastSettlementTime: mgrMerge.lastSettlementTime,
      curBuyLevel: mgrMerge.curBuyLevel,
      buyCount: mgrMerge.buyCount,
      bFirstBuy: mgrMerge.bFirstBuy,
      curSelectedType: mgrMerge.curSelectedType,
      unlockedSoilId: mgrMerge.unlockedSoilId,
    });
  }

  // ---- actions and their levels

  static getMergeId(type: number, level: number): number {
    const rows = mgrMerge.rows[type];
    return (rows[level] ?? rows[1]).id;
  }

  /** 0 for an empty place. */
  static getPartIdByTypeLevel(type: number, level: number): number {
    return mgrMerge.rows[type]?.[level]?.danceActionId ?? 0;
  }

  static getLevelByPartId(partId: number): number | undefined {
    const type = mgrCfg.get_from_dance_action_db(partId, 'type') ?? 0;
    return Object.values(mgrMerge.rows[type] ?? {}).find(({ danceActionId }) => danceActionId === partId)
      ?.level;
  }

  static getLevelByType(type: number): number {
    return mgrMerge.maxLevel[type];
  }

  static getLevelByTypeIndex(type: number, index: number): number {
    return mgrMerge.states[type]?.[index] ?? 0;
  }

  static getCurSelectedType(): number {
    return mgrMerge.curSelectedType;
  }

  static setCurSelectedType(type: number): void {
    mgrMerge.curSelectedType = type;
  }

  // ---- places

  /** Places open with her level, or by a video. */
  static isSoilUnlock(type: number, index: number): boolean {
    if (mgrMerge.states[type]?.[index] === undefined) return false;
    const id = soilId(type, index);
    if (mgrMerge.unlockedSoilId.includes(id)) return true;
    const reqBaseLevel = mgrCfg.get_from_soil_db(id, 'reqBaseLevel');
    return reqBaseLevel !== undefined && reqBaseLevel <= mgrRole.level;
  }

  static unlockSoil(type: number, index: number, _bIgnoreConsume = false): true {
    mgrMerge.unlockedSoilId.push(soilId(type, index));
    mgrMerge.saveRecord();
    return true;
  }

  // ---- making and merging

  /**
   * Makes an action of this level on the first free place, for one piece of material. Says whether it could be
   * paid, whether there was room, and where it stands.
   */
  static buy(
    type: number,
    level: number,
    bIgnoreConsume = false,
  ): [bConsumeEnough: boolean, bHavePos: boolean, index: number] {
    const actionId = mgrMerge.getPartIdByTypeLevel(type, level);
    const isPaid = bIgnoreConsume || mgrPlayer.getItemAmount(Const.ITEM_ID_SYNTHETISE_MAT) > 0;
    if (!actionId || !isPaid) return [false, false, 0];
    const places = mgrMerge.states[type];
    const index = mgrMerge.findRoom(type);
    if (!index) {
      if (bIgnoreConsume) mgrPlayer.addItemAmount(Const.ITEM_ID_SYNTHETISE_MAT, 1, '看广告获得舞步!');
      return [true, false, 0];
    }
    places[index] = level;
    mgrPlayer.addItemAmount(Const.ITEM_ID_SYNTHETISE_MAT, -1, '购买部件消耗');
    mgrPlayer.addItemAmount(actionId, 1, REASON_GOT);
    mgrMerge.buyCount[type][level]++;
    mgrMerge.saveRecord();
    return [true, true, index];
  }

  /**
   * The first free place. Where a board is full and nothing on it can merge, a finished action makes room, or the
   * board would stay full for ever: she keeps the action, it only leaves its place.
   */
  private static findRoom(type: number): number | undefined {
    const places = mgrMerge.states[type];
    const isOpen = (index: number) => mgrMerge.isSoilUnlock(type, index);
    const all = Object.keys(places).map(Number);
    const free = all.find((index) => places[index] === 0 && isOpen(index));
    if (free) return free;
    const taken = all.filter(isOpen);
    const growing = taken.map((index) => places[index]).filter((level) => mgrMerge.rows[type][level + 1]);
    if (new Set(growing).size < growing.length) return undefined;
    return taken.find((index) => places[index] === mgrMerge.typeMaxLevel[type]);
  }

  static isBarredByGuide(orgIndex: number, dstIndex: number): boolean {
    return mgrGuide.isGuiding() && Math.max(orgIndex, dstIndex) > GUIDED_SOILS;
  }

  /** A tile was dropped on another place: equal ones merge, all others trade places. */
  static mergeItem(type: number, orgIndex: number, dstIndex: number): [bSuccessful: boolean, bNew: boolean] {
    if (mgrMerge.isBarredByGuide(orgIndex, dstIndex) || orgIndex === dstIndex) return [false, false];
    const places = mgrMerge.states[type];
    const level = places[orgIndex] + 1;
    const isPair = places[orgIndex] > 0 && places[orgIndex] === places[dstIndex];
    const merged = mgrMerge.rows[type][level];
    if (!isPair || !merged) {
      if (isPair) mgrTip.showMsgTip('你真是太厉害了, 顶天了!');
      mgrMerge.swapItem(type, orgIndex, dstIndex);
      return [false, false];
    }
    places[dstIndex] = level;
    places[orgIndex] = 0;
    const bNew = level > mgrMerge.maxLevel[type];
    if (bNew) mgrMerge.maxLevel[type] = level;
    mgrMerge.saveRecord();
    mgrPlayer.addItemAmount(merged.danceActionId, 1, REASON_GOT);
    mgrMerge.sendMsg('MSG_SYNTHETISE_FINISHED', { type, level });
    if (bNew) mgrSdk.statisCommonEvent(merged.statisPoint);
    return [true, bNew];
  }

  static swapItem(type: number, index1: number, index2: number): void {
    const places = mgrMerge.states[type];
    [places[index1], places[index2]] = [places[index2], places[index1]];
    mgrMerge.saveRecord();
  }
}
