import { loader } from '../../../engine/core/loader';
import { Manager } from '../manager';
import { forEachMap, sortArrayByField } from '../tools/collections';
import {
  ACCESSOR_TABLES,
  type Entry,
  type Key,
  type Row,
  type TableAccessors,
  type Visit,
} from './accessors';
import { cfgOwners } from './cfgOwners';
import { type CfgDb, CfgParser, type CfgRawTable } from './cfgParser';
import { TASKS, type TableName } from './tasks';

const TABLES_URL = 'res/cfg/mergeForm.json';
const MATERIALS_URL = 'res/cfg/materialInfo.json';
const BONES_URL = 'res/cfg/dynamicBoneInfo.json';
const DANCES_URL = 'res/cfg/danceInfo.json';

/** The member or element under a key; nothing when the value has none of its own. */
function select(value: unknown, key: Key): unknown {
  if (typeof value !== 'object' || value === null || !Object.hasOwn(value, key)) return undefined;
  if (Array.isArray(value) && key === 'length') return undefined;
  return (value as CfgDb)[key];
}

const isMissing = (value: unknown): value is null | undefined => value === undefined || value === null;

/** The design tables: built once at start-up, then read by key, by walk and through the accessors by name. */
export class mgrCfg extends (Manager as typeof Manager & TableAccessors) {
  static allDbs: Record<string, CfgDb> = Object.create(null);

  static override onLoad(): void {
    super.onLoad();
    console.log('mgrCfg.onLoad');
  }

  /** What must be loaded before `processDb`. */
  static getLoadUrls(): string[] {
    return [TABLES_URL, MATERIALS_URL, BONES_URL, DANCES_URL];
  }

  /** Builds the tables, and hands the other data files to their owners. */
  static processDb(): void {
    mgrCfg.buildTables(loader.get<Record<string, CfgRawTable>>(TABLES_URL) ?? {});
    cfgOwners.mgrMaterial.setMaterialInfos(loader.get(MATERIALS_URL));
    cfgOwners.mgrMaterial.setDynamicBoneInfos(loader.get(BONES_URL));
    cfgOwners.mgrDance.setDanceTemplates(loader.get(DANCES_URL));
  }

  static buildTables(sheets: Record<string, CfgRawTable>): void {
    for (const [name, rule] of TASKS) {
      const sheet = sheets[name];
      if (!sheet) {
        console.warn(`mgrCfg processDb error, data is null, url:${name}`);
        continue;
      }
      try {
        mgrCfg.allDbs[name] = CfgParser.parseCfgByJsonObj(name, sheet, rule);
        console.log(`配置表加载成功：${name}`);
      } catch (error) {
        // One damaged sheet must not cost the others, and with them the start.
        console.warn(`警告] 配置表加载失败！${name}`, error);
      }
    }
    mgrCfg._combineItemTemplatedb();
    mgrCfg._processTextDb();
    mgrCfg._processAchievementDb();
  }

  static getDb(dbName: string): CfgDb | undefined {
    const db = mgrCfg.allDbs[dbName];
    if (!db) console.warn(`[警告] mgrCfg.getDb db not found! dbName=[${dbName}]`);
    return db;
  }

  /** Walks up to three keys into a table; a missing key ends with nothing, and a warning unless quiet. */
  static get<Name extends TableName>(dbName: Name, key1: Key): Entry<Name> | undefined;
  static get(dbName: string, key1: Key, key2?: Key | null, key3?: Key | null, bQuiet?: boolean): unknown;
  static get(dbName: string, key1: Key, key2?: Key | null, key3?: Key | null, bQuiet = true): unknown {
    let value: unknown = mgrCfg.getDb(dbName);
    if (!value) return undefined;
    const keys = [key1, key2, key3];
    for (let used = 0; used < keys.length; used++) {
      const key = keys[used];
      if (used > 0 && isMissing(key)) continue;
      value = select(value, key!);
      if (!isMissing(value)) continue;
      if (!bQuiet) {
        const path = keys.slice(0, used + 1).map((each, index) => `, key${index + 1}=[${each}]`);
        console.warn(`[警告] mgrCfg.get [${dbName}.csv]中数据未找到${path.join('')}`);
      }
      return undefined;
    }
    return value;
  }

  static quietGet(dbName: string, key1: Key, key2?: Key | null, key3?: Key | null): unknown {
    return mgrCfg.get(dbName, key1, key2, key3, true);
  }

  /** Visits all entries: whole-number keys ascending, then the others in file order. True ends the walk. */
  static forDb<Name extends TableName>(dbName: Name, callback: Visit<Entry<Name>>): void;
  static forDb(dbName: string, callback: Visit<unknown>): void;
  static forDb(dbName: string, callback: Visit<unknown>): void {
    forEachMap(mgrCfg.getDb(dbName), callback);
  }

  /** A new list of the rows, sorted by one or more columns; "-column" sorts downwards. */
  static getDbAndSortByField<Name extends TableName>(dbName: Name, fields: string | string[]): Row<Name>[] {
    const rows: Row<Name>[] = [];
    mgrCfg.forDb(dbName, (_key, row) => {
      rows.push(row as Row<Name>);
    });
    return sortArrayByField(rows, fields);
  }

  /** Makes parts, foods and dance actions items under their own ids. The first owner of an id keeps it. */
  static _combineItemTemplatedb(): void {
    const items = mgrCfg.getDb('item_template_db');
    if (!items) return;
    const merge = <R extends { id: number }>(
      rows: CfgDb | undefined,
      clash: string,
      makeItem: (row: R) => object,
    ) =>
      forEachMap(rows, (_key, row: R) => {
        if (items[row.id]) console.warn(`${clash}${row.id}`);
        else items[row.id] = makeItem(row);
      });
    merge<Row<'part_db'>>(mgrCfg.getDb('part_db'), '部件id与物品id冲突: ', (part) => ({
      id: part.id,
      name: part.name,
      icon: part.icon,
      flag: 0,
      defaultAmount: part.bDefaultHave ? 1 : 0,
      sellItemId: part.sellItemId,
      sellItemAmount: part.sellItemAmount,
    }));
    merge<Row<'food_db'>>(mgrCfg.getDb('food_db'), '食物id与物品id冲突: ', (food) => ({
      id: food.id,
      name: food.name,
      icon: food.icon,
      flag: 0,
      defaultAmount: food.defaultAmount || 0,
    }));
    merge<Row<'dance_action_db'>>(mgrCfg.getDb('dance_action_db'), '跳舞id与物品id冲突', (action) => ({
      id: action.id,
      name: action.name,
      icon: action.icon,
      flag: 0,
      defaultAmount: action.defaultAmount,
    }));
  }

  /** The list of words to screen is empty, whatever a file holds. */
  static _processTextDb(): void {
    mgrCfg.allDbs['badword_db'] = [];
  }

  /** Gives each kind of goal the set of messages that it counts. */
  static _processAchievementDb(): void {
    forEachMap(mgrCfg.getDb('achievement_target_db'), (_key, target: Row<'achievement_target_db'>) => {
      target.cmdHash = Object.fromEntries(target.cmds.map((cmd) => [cmd, true]));
    });
  }

  static {
    const accessors = mgrCfg as unknown as Record<string, unknown>;
    for (const name of [...ACCESSOR_TABLES, 'global_eff_music_select_db']) {
      accessors[`get_from_${name}`] = (key1: Key, key2?: Key, key3?: Key) =>
        mgrCfg.get(name, key1, key2, key3);
      accessors[`forDb_from_${name}`] = (callback: () => unknown) => mgrCfg.forDb(name, callback);
    }
  }
}
