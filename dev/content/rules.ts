/*
 * Checks the tables against what the game's code and its rules of play expect, beyond plain
 * references. One check looks for rows that code names itself and for number ranges without gaps,
 * another goes through commissions, merging, bubbles, levels and tasks, and a third through
 * questions and pinyin. They share no state: each reads the loaded tables through `mgrCfg` and
 * `rowsOf` and returns its own list of findings, empty if all is well.
 */
import type { Key } from '../../script/qzframework/cfg/accessors';
import { AD_EVENT_ID, ANIMATION_ID, LIGHT_MAP, MODEL_ID, SCENE_ID } from '../../script/qzframework/cfg/ids';
import { mgrCfg } from '../../script/qzframework/cfg/mgrCfg';
import { rowsOf } from '../../script/qzframework/cfg/rows';
import type { TableName } from '../../script/qzframework/cfg/tasks';
import { type Finding, missing } from './finding';
import { pictureExists } from './resources';

/** The ids that code gives to things, at any depth of a map. */
const leaves = (ids: object): string[] =>
  Object.values(ids).flatMap((id) => (typeof id === 'string' ? id : leaves(id)));

/** Monsters bring their clips along inside their models. */
const { monster: _, ...HER_ANIMATIONS } = ANIMATION_ID;

/** Rows that code asks for by an id of its own. */
const NAMED_BY_CODE: [TableName, Key[]][] = [
  ['animation_db', leaves(HER_ANIMATIONS)],
  [
    'model_db',
    [
      ...leaves(MODEL_ID),
      'fairy_001_toufa',
      'fairy_001_yifu',
      'eff_ui_xsyd_staic',
      'eff_ui_xsyd_left',
      'eff_ui_xsyd_below',
      'eff_ui_xsyd_above',
      'addbutton',
    ],
  ],
  ['scene_db', leaves(SCENE_ID)],
  ['light_map', leaves(LIGHT_MAP)],
  ['ad_event_db', [...leaves(AD_EVENT_ID), 'ad_h5']],
  ['cube_map_db', ['cube_map_01']],
  ['spine_db', ['ui_qieping', 'ui_lihe', 'p_zq_role']],
  ['item_template_db', [1, 2, 3, 4, 5, 7, 8, 9, 10, 15, 16, 17, 21, 22, 23, 25, 60, 550, 551, 552, 553]],
  ['item_recover_db', [5, 7, 9, 10, 15, 17]],
  ['guide_db', [101, 201, 301, 401, 501, 1001, 1101, 1201, 1301, 1401, 1501, 1601, 1701, 1801]],
  ['shop_template_db', [101, 550, 551, 552, 553]],
  ['dance_practice_db', [7, 9]],
  ['dance_upgame_game_db', [-1]],
  ['dance_db', [617]],
  ['can_select_music_game_db', [1]],
  ['part_db', [1001000]],
  ['barrage_color_db', [1]],
  ['stage_db', [1, 1001]],
  ['stage_chapter_db', [1, 2, 3, 4, 5, 999]],
  ['task_db', [1001]],
  ['monster_db', [1, 2, 3, 4, 5, 6, 7, 8, 9, 10]],
];

/** Tables whose keys run from the first to the last without a gap. */
const WITHOUT_GAPS: [TableName, from: number, atLeast: number][] = [
  ['role_level_db', 1, 90],
  ['order_db', 1, 90],
  ['dance_level_db', 1, 10],
  ['learn_level_db', 1, 10],
  ['arena_level_db', 1, 10],
  ['task_round_db', 1, 1],
  ['sign_db', 1, 74],
  ['star_reward_db', 0, 6],
  ['part_tag_db', 1, 11],
  ['bubble_stage_db', 1, 10],
  ['question_type_static_db', 1, 20],
];

/** The kind of goal that a finished commission meets, in `achievement_target_db`. */
const GOAL_COMMISSION = 1;

export function checkNamedRows(): Finding[] {
  // The set drops ids that stand under several names in the code, so that a missing row is
  // reported once.
  const found = NAMED_BY_CODE.flatMap(([name, ids]) =>
    [...new Set(ids)].filter((id) => !mgrCfg.get(name, id)).map((id) => missing(`${name} ${id}`, 'code')),
  );
  for (const [name, from, atLeast] of WITHOUT_GAPS) {
    // JavaScript lists whole-number keys in rising order, however the rows were put in; the search
    // for a gap below relies on that.
    const keys = Object.keys(mgrCfg.getDb(name)!).map(Number);
    if (keys.length < atLeast) found.push(`${name} has ${keys.length} keys, needs ${atLeast}`);
    // Only the first gap is named. Keys 1, 2, 4 counted from 1 differ at index 2, which gives "key
    // 3 is missing before 4". Rows lacking at the end leave no gap; the count above catches those.
    const gap = keys.findIndex((key, index) => key !== from + index);
    if (gap >= 0) found.push(`${name}: key ${from + gap} is missing before ${keys[gap]}`);
  }
  return found;
}

/** A commission opens when the one before is done. */
function checkStory(): Finding[] {
  const found: Finding[] = [];
  // Ids from 1000 on are outside the story. The order of the remaining rows is the order of the
  // story, for both rules below.
  const stages = rowsOf('stage_db').filter(({ id }) => id < 1000);
  for (const [index, { id, stageProgress, unlockAids }] of stages.entries()) {
    if (stageProgress !== index + 1) {
      found.push(
        `stage_db ${id}, stageProgress: ${stageProgress} in place of ${index + 1}, its place in the story`,
      );
    }
    // The first commission has none before it, so this is undefined and the goal isn't asked for.
    const before = stages[index - 1]?.id;
    // Follows an achievement to its goal: for commission 33 after 32 it must have `targetType` 1
    // and `data1` 32. One such id in `unlockAids` is enough; others may stand beside it.
    const isGoal = (aid: number) => {
      const goal = mgrCfg.get_from_achievement_db(aid);
      return goal?.targetType === GOAL_COMMISSION && goal.data1 === before;
    };
    if (before && !unlockAids.some(isGoal)) {
      found.push(
        `stage_db ${id}, unlockAids: [${unlockAids}] names no goal "commission ${before} is done": a row of achievement_db with targetType ${GOAL_COMMISSION} and data1 ${before}`,
      );
    }
  }
  return found;
}

export function checkPlay(): Finding[] {
  const found = checkStory();
  for (const { id, tagWeights, typeWeights, passScore } of rowsOf('stage_db')) {
    const at = `stage_db ${id}`;
    if (tagWeights.length !== 11)
      found.push(`${at}, tagWeights: ${tagWeights.length} numbers in place of 11`);
    if (typeWeights.length !== 8)
      found.push(`${at}, typeWeights: ${typeWeights.length} numbers in place of 8`);
    // For an empty list `Math.min` gives Infinity, so that case is reported by its length alone.
    if (Math.min(...tagWeights) < 0) found.push(`${at}, tagWeights: below 0 gives scores below 0`);
    if (passScore <= 0 || passScore > 100)
      found.push(`${at}, passScore: ${passScore}, and its bar shows 1 to 100`);
  }
  for (const type of [1, 2, 3]) {
    const levels = rowsOf('merge_db').filter((row) => row.type === type);
    // Compares in row order, so levels 1, 2, 4 fail at the third row, and so do 1, 3, 2. A type
    // without rows passes.
    if (levels.some(({ level }, index) => level !== index + 1)) {
      found.push(`merge_db, level: those of type ${type} must run from 1 on without a gap`);
    }
    for (const { level, buyLevel } of levels) {
      // At level 5, `buyLevel` may be 1 to 5. Written as the case to skip, so that a value that is
      // no number is reported too.
      if (buyLevel >= 1 && buyLevel <= level) continue;
      found.push(`merge_db, type ${type}, level ${level}, buyLevel: ${buyLevel} in place of 1 to ${level}`);
    }
  }
  for (const { id, rewards, consumePerTime } of rowsOf('bubble_stage_db')) {
    const at = `bubble_stage_db ${id}`;
    // Rewards that aren't keys of `part_db` are no clothing and need no price of their own.
    const parts = rewards.filter(([item]) => mgrCfg.get_from_part_db(item)).length;
    // One price more than there are pieces: 3 pieces need 4 prices.
    if (consumePerTime.length !== parts + 1) {
      found.push(
        `${at}, consumePerTime: ${consumePerTime.length} prices for ${parts} pieces of clothing, needs ${parts + 1}`,
      );
    }
    if (rewards.some(([, , blood]) => blood < 1 || blood > 3)) {
      found.push(`${at}, rewards: a bubble bursts after 1 to 3 hits, its third number`);
    }
  }
  // Gathered over all monsters, since it matters only that some monster has the level, not which
  // one.
  const specialLevels = new Set(rowsOf('monster_db').map(({ specialLevel }) => specialLevel));
  for (const { level } of rowsOf('role_level_db')) {
    if (!specialLevels.has(level))
      found.push(`monster_db, specialLevel: no monster has ${level}, so that level has no special task`);
    if (!mgrCfg.get_from_order_db(level))
      found.push(`order_db: no row for level ${level}, which has no orders`);
  }
  const lastTurn = rowsOf('task_round_db').at(-1)!;
  for (const id of lastTurn.taskIds.flat()) {
    // A task that has no row at all ends up here as well, because its `bReset` is undefined.
    if (!mgrCfg.get_from_task_db(id)?.bReset)
      found.push(`task_db ${id}, bReset: must be TRUE, because the last turn of tasks repeats`);
  }
  // Goes from the task to its achievement by `aid`, then to the kind of goal. A task without `aid`
  // falls back to 0.
  const isCommission = (taskId: number) => {
    const goal = mgrCfg.get_from_achievement_db(mgrCfg.get_from_task_db(taskId, 'aid') ?? 0);
    return goal?.targetType === GOAL_COMMISSION;
  };
  for (const { turn, taskIds } of rowsOf('task_round_db')) {
    // Counted within each inner list: two commissions in different lists of the same turn are
    // fine.
    for (const group of taskIds.filter((ids) => ids.filter(isCommission).length > 1))
      found.push(
        `task_round_db ${turn}, taskIds: [${group}] names two commissions, and she may choose the later one first`,
      );
  }
  for (const { id, recoverCopValue } of rowsOf('item_recover_db')) {
    if (recoverCopValue) found.push(`item_recover_db ${id}, recoverCopValue: must stay empty`);
  }
  return found;
}

export function checkQuestions(): Finding[] {
  const found: Finding[] = [];
  const questions = rowsOf('question_db');
  for (const { level, practicenQuestionTypes, examinationQuestionTypes } of rowsOf('learn_level_db')) {
    // The two lists are joined as they are, so a type that stands in both is reported twice if it
    // has no question.
    for (const type of [...practicenQuestionTypes, ...examinationQuestionTypes]) {
      // A question with weight 0 doesn't count, even if its type fits.
      if (!questions.some((question) => question.type === type && question.weight > 0)) {
        found.push(`learn_level_db ${level}: question_db has no question of type ${type}`);
      }
    }
    if (examinationQuestionTypes.length === 0)
      found.push(`learn_level_db ${level}, examinationQuestionTypes: an exam needs questions`);
  }
  for (const { id, type, parm1, parm2, answer1, answer2, realAnswer, rule } of questions) {
    // Type 1 shows pictures in its two parameters, type 2 in its answers as well; for other types
    // the list is empty and nothing is looked up.
    const pictures = { 1: [parm1, parm2], 2: [parm1, parm2, answer1, answer2] }[type] ?? [];
    for (const picture of pictures) {
      if (!pictureExists(picture)) found.push(missing(picture, `question_db ${id}`));
    }
    if ((type === 2 || type === 15) && (answer1 === answer2 || ![answer1, answer2].includes(realAnswer))) {
      found.push(`question_db ${id}: answer1 and answer2 must differ, and realAnswer be one of them`);
    }
    // Only type 15 goes on: its rule and answers hold item ids, while those of other types must
    // not be looked up as items.
    if (type !== 15) continue;
    // The rule is a list with commas: `3,?,5` has 3 and 5 looked up as text keys, while the
    // question mark names no item.
    for (const item of [...rule.split(','), answer1, answer2]) {
      if (item !== '?' && !mgrCfg.get_from_item_template_db(item))
        found.push(missing(`item_template_db ${item}`, `question_db ${id}`));
    }
  }
  for (const name of ['pinyin_db', 'pinyin_word_db'] as const) {
    // A new map for each table, so a sound may appear once in both without a clash.
    const sounds = new Map<string, string>();
    for (const { word, pinyin_p1, pinyin_p2, pinyin_p3 } of rowsOf(name)) {
      // Parts `m`, `a` and 1 make `ma1`. The tone belongs to the sound, so `ma1` and `ma2` don't
      // clash.
      const sound = `${pinyin_p1}${pinyin_p2}${pinyin_p3}`;
      if (!/^[aoeiuü]/.test(pinyin_p2) || pinyin_p3 < 1 || pinyin_p3 > 4)
        found.push(
          `${name} ${word}: "${sound}" is no syllable: the vowel with pinyin_p2, the tone 1 to 4 in pinyin_p3`,
        );
      if (sounds.has(sound))
        found.push(`${name}: ${word} and ${sounds.get(sound)} sound alike, both would be right`);
      // The latest word replaces the one before: if three sound alike, the third is reported
      // against the second.
      sounds.set(sound, word);
    }
  }
  return found;
}
