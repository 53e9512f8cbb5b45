/*
 * Tests the content checks against the real design tables: each test spoils a row for a moment,
 * runs one check and compares its whole list of findings. As the lists must match exactly, the
 * tables as they stand must give no findings of their own in these checks.
 */
import { beforeAll, expect, test } from 'vitest';
import { mgrCfg } from '../../script/qzframework/cfg/mgrCfg';
import { loadDesignTables } from '../tables/loadDesignTables';
import { checkPlay } from './rules';
import { checkScoring } from './scoring';
import { checkWardrobe } from './wardrobe';

// Loaded once for all tests here, which is why `findWith` has to put each row back.
beforeAll(() => loadDesignTables());

/** Finds faults while a row holds other values. */
function findWith<Row extends object>(row: Row, changes: Partial<Row>, check: () => string[]): string[] {
  // The copy is shallow: lists inside the row are shared with it. So `changes` must bring new
  // lists; one altered in place would stay altered.
  const before = { ...row };
  Object.assign(row, changes);
  const found = check();
  Object.assign(row, before);
  return found;
}

test('a piece of clothing that cannot be had, counts more than its stars say, or looks like another is named', () => {
  const hat = mgrCfg.get_from_part_db(14002)!;
  expect(findWith(hat, { router: 2, score1: 3 }, checkWardrobe)).toEqual([
    'part_db 14002, router: 2 leads to a wish pool (wish_pool_db, partId), which lacks it: put it there too',
    'part_db 14002, score1 to score11: 14 points in all; with 2 stars it must be 13',
  ]);
  expect(findWith(hat, { router: 7 }, checkWardrobe)).toEqual([
    'part_db 14002, router: 7 leads nowhere; take one of 0, 1, 2, 3, 4, 6, 10',
  ]);
  // The list is copied, so the check has to compare the model ids themselves and not just the list
  // object.
  const { icon, modelId } = mgrCfg.get_from_part_db(14001)!;
  expect(findWith(hat, { icon, modelId: [...modelId] }, checkWardrobe)).toEqual([
    'part_db 14002, icon: that of 14001',
    'part_db 14002, modelId: that of 14001',
  ]);
});

test('two commissions in one list of tasks are named', () => {
  const turn = mgrCfg.get_from_task_round_db(13)!;
  expect(findWith(turn, { taskIds: [[13001, 13004, 13005]] }, checkPlay)).toEqual([
    'task_round_db 13, taskIds: [13001,13004,13005] names two commissions, and she may choose the later one first',
  ]);
});

test('a commission whose wish names other styles than count, or that nothing opens, is named', () => {
  const stage = mgrCfg.get_from_stage_db(33)!;
  expect(findWith(stage, { desc: '请穿得甜美又复古。' }, checkScoring)).toEqual([
    'stage_db 33, desc: it names 甜美, 复古; tagWeights counts 优雅, 复古 most',
  ]);
  // This 32 is a key of `achievement_db`, not the commission before; the goal found by it would
  // need `data1` 32 to count.
  expect(findWith(stage, { unlockAids: [32] }, checkPlay)).toEqual([
    'stage_db 33, unlockAids: [32] names no goal "commission 32 is done": a row of achievement_db with targetType 1 and data1 32',
  ]);
});
