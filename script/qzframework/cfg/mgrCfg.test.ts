/*
 * Checks the path from raw sheets to lookups against a small in-memory table file. Before each
 * test the loader answers from that file, the owning features become mocks and the build runs
 * again, so tests read new tables and can inspect the warnings of the build. The last cases
 * evaluate conditions against the rows of the same build, with the switches stubbed per case.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { loader } from '../../../engine/core/loader';
import { cfgOwners } from './cfgOwners';
import { mgrAlu } from './mgrAlu';
import { mgrCfg } from './mgrCfg';

const warn = vi.spyOn(console, 'warn');

/**
 * Cells are texts, converted by the type of their column. The rows clash on purpose: id 1 is both
 * item and part, 501 both food and dance action.
 */
const files: Record<string, unknown> = {
  'res/cfg/mergeForm.json': {
    item_template_db: { types: ['I', 'S'], fields: ['id', 'name'], values: [['1', 'diamond']] },
    part_db: {
      types: ['I', 'S', 'B', 'I'],
      fields: ['id', 'name', 'bDefaultHave', 'sellItemId'],
      values: [
        ['1', 'clash', '', ''],
        ['11001', 'hair', 'TRUE', '4'],
      ],
    },
    food_db: { types: ['I', 'I'], fields: ['id', 'defaultAmount'], values: [['501', '']] },
    dance_action_db: { types: ['I'], fields: ['id'], values: [['501'], ['4101']] },
    achievement_target_db: { types: ['I', 'A'], fields: ['id', 'cmds'], values: [['6', '["MSG_LIKE"]']] },
    sign_db: {
      types: ['I', 'I'],
      fields: ['day', 'rewardGap'],
      values: [
        ['1', '0'],
        ['1', '60'],
      ],
    },
    random_name_db: { types: ['S'], fields: ['word1'], values: [['a'], ['b'], ['c']] },
    achievement_db: { types: ['I'], fields: ['id'], values: [['1'], null] },
    badword_db: { types: ['S'], fields: ['word'], values: [['x']] },
    alu_db: {
      types: ['S', 'S', 'S', 'S', 'B', 'S', 'S', 'S'],
      fields: ['id', 'key_1', 'operator_1', 'value_1', 'logic_or_2', 'key_2', 'operator_2', 'value_2'],
      values: [
        ['test1', 'payChannel', '==', 'ctcc', '', 'stageProgress', '>=', '5'],
        ['either', 'payChannel', '==', 'ctcc', 'TRUE', 'level', '>', '9'],
        ['missing', 'nowhere', '!=', '1', '', 'stageProgress', '!=', 'abc'],
        ['noNumber', 'stageProgress', '<=', 'abc', '', '', '', ''],
        ['texts', 'city', '<', 'abd', '', '', '', ''],
        ['odd', 'payChannel', '=', 'x', '', '', '', ''],
      ],
    },
  },
  'res/cfg/danceInfo.json': ['dance'],
};

beforeEach(() => {
  // Dropping the calls of the previous test leaves only warnings of the build below.
  warn.mockReset().mockImplementation(() => {});
  vi.spyOn(console, 'log').mockImplementation(() => {});
  // A path without an entry gives null, so the material setters receive null here.
  vi.spyOn(loader, 'get').mockImplementation((url) => files[url] ?? null);
  // The owners must stand before `processDb`, which calls their setters.
  cfgOwners.mgrMaterial = { setMaterialInfos: vi.fn(), setDynamicBoneInfos: vi.fn() };
  cfgOwners.mgrDance = { setDanceTemplates: vi.fn() };
  mgrCfg.allDbs = Object.create(null);
  mgrCfg.processDb();
});

test('parts, foods and dance actions become items; the first owner of an id keeps it', () => {
  const warnings = warn.mock.calls.map(([text]) => text);
  expect(warnings).toContain('部件id与物品id冲突: 1');
  // Foods are merged before dance actions, so 501 already belongs to the food.
  expect(warnings).toContain('跳舞id与物品id冲突501');
  expect(mgrCfg.get_from_item_template_db(1, 'name')).toBe('diamond');
  expect(mgrCfg.get_from_item_template_db(11001)).toMatchObject({ flag: 0, defaultAmount: 1, sellItemId: 4 });
  // The empty cell becomes 0 through the food's fallback; the dance action has no such column.
  expect(mgrCfg.get_from_item_template_db(501, 'defaultAmount')).toBe(0);
  expect(mgrCfg.get_from_item_template_db(4101)).toBeDefined();
  expect(mgrCfg.get_from_achievement_target_db(6, 'cmdHash')).toEqual({ MSG_LIKE: true });
  expect(mgrCfg.allDbs['badword_db']).toEqual([]);
});

test('a damaged sheet costs only its own table', () => {
  // The null row makes parsing throw, and the table is assigned only after parsing succeeds.
  expect(warn).toHaveBeenCalledWith('警告] 配置表加载失败！achievement_db', expect.any(Error));
  expect(mgrCfg.allDbs['achievement_db']).toBeUndefined();
});

test('a path of keys finds groups, rows and cells, also those that are 0 or false', () => {
  // Both rows have day 1, so that key holds a group and the second key is a position in it.
  expect(mgrCfg.get_from_sign_db(1, 0)).toEqual({ day: 1, rewardGap: 0 });
  expect(mgrCfg.get_from_sign_db(1, 0, 'rewardGap')).toBe(0);
  expect(mgrCfg.get_from_random_name_db('1', 'word1')).toBe('b');
  warn.mockClear();
  expect(mgrCfg.get_from_part_db(9)).toBeUndefined();
  // Only own members count, so inherited ones stay out of reach; `length`, an array's own, is
  // excluded by name.
  expect(mgrCfg.get('part_db', 11001, 'toString')).toBeUndefined();
  expect(mgrCfg.get('random_name_db', 'length')).toBeUndefined();
  expect(warn).not.toHaveBeenCalled();
  // The warning lists the keys up to the one that failed.
  mgrCfg.get('sign_db', 1, 7, null, false);
  expect(warn).toHaveBeenCalledWith('[警告] mgrCfg.get [sign_db.csv]中数据未找到, key1=[1], key2=[7]');
  // An absent table warns even in a quiet lookup.
  expect(mgrCfg.get_from_global_eff_music_select_db(1)).toBeUndefined();
  expect(warn).toHaveBeenCalledWith('[警告] mgrCfg.getDb db not found! dbName=[global_eff_music_select_db]');
});

test('walks meet entries in order until told to stop; sorted rows are a new list', () => {
  const keys: string[] = [];
  // `push` returns the new length, so the second entry yields true and the third is never visited.
  mgrCfg.forDb_from_random_name_db((key) => keys.push(key) === 2);
  expect(keys).toEqual(['0', '1']);
  expect(mgrCfg.getDbAndSortByField('part_db', '-id').map(({ id }) => id)).toEqual([11001, 1]);
  expect(mgrCfg.getDbAndSortByField('stage_db', 'id')).toEqual([]);
});

test('the other data files go to the features that own them', () => {
  expect(cfgOwners.mgrDance.setDanceTemplates).toHaveBeenCalledWith(['dance']);
});

test('the comparisons take the value as the text that the table holds', () => {
  const { OPERATOR_HANDLERS: compare } = mgrAlu;
  expect(compare['=='](5, '5')).toBe(true);
  expect(compare['>'](10, '9')).toBe(true);
  // Two texts compare by character, and "1" sorts before "9".
  expect(compare['>']('10', '9')).toBe(false);
});

// Switches override the fixed variables: "7" becomes 7, and 7 >= 5 holds. For "either", false or
// 10 > 9 holds, but 9 > 9 does not. An unknown variable or "abc" against a number becomes NaN, so
// only "!=" holds. The unknown operator "=" is skipped, leaving the initial true.
test.each<[id: string, cops: Record<string, unknown>, holds: boolean]>([
  ['', {}, true],
  ['nobody', {}, false],
  ['test1', {}, false],
  ['test1', { payChannel: 'ctcc', stageProgress: '7' }, true],
  ['either', { level: '10' }, true],
  ['either', { level: '9' }, false],
  ['missing', {}, true],
  ['noNumber', {}, false],
  ['texts', { city: 'abc' }, true],
  ['odd', {}, true],
])('condition "%s" with switches %j: %s', (id, cops, holds) => {
  cfgOwners.mgrCop = { getCops: () => cops };
  expect(mgrAlu.check(id)).toBe(holds);
  // The empty id holds, so the list's result depends on the other id alone.
  expect(mgrAlu.checkIds(['', id])).toBe(holds);
});
