import type { Key, Row } from '../../script/qzframework/cfg/accessors';
import { AD_EVENT_ID, ANIMATION_ID, LIGHT_MAP, MODEL_ID, SCENE_ID } from '../../script/qzframework/cfg/ids';
import { mgrCfg } from '../../script/qzframework/cfg/mgrCfg';
import type { TableName } from '../../script/qzframework/cfg/tasks';
import { type Finding, missing } from './finding';
import { eachRow } from './references';
import { pictureExists } from './resources';

export function rows<Name extends TableName>(name: Name): Row<Name>[] {
  const all: Row<Name>[] = [];
  eachRow(name, (row) => {
    all.push(row as Row<Name>);
  });
  return all;
}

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

export function checkNamedRows(): Finding[] {
  const found = NAMED_BY_CODE.flatMap(([name, ids]) =>
    [...new Set(ids)].filter((id) => !mgrCfg.get(name, id)).map((id) => missing(`${name} ${id}`, 'code')),
  );
  for (const [name, from, atLeast] of WITHOUT_GAPS) {
    const keys = Object.keys(mgrCfg.getDb(name)!).map(Number);
    if (keys.length < atLeast) found.push(`${name} has ${keys.length} keys, needs ${atLeast}`);
    const gap = keys.findIndex((key, index) => key !== from + index);
    if (gap >= 0) found.push(`${name}: key ${from + gap} is missing before ${keys[gap]}`);
  }
  return found;
}

export function checkWardrobe(): Finding[] {
  const found: Finding[] = [];
  const won = new Set(rows('stage_db').flatMap((stage) => stage.passReward.map(([item]) => item)));
  const byType = new Map<number, number>();
  for (const { id, type, level, router } of rows('part_db')) {
    byType.set(type, (byType.get(type) ?? 0) + 1);
    if (level < 1 || level > 5) found.push(`part ${id}: level ${level}`);
    if (id % 100 === 99) found.push(`part ${id}: the dress-up list hides ids that end in 99`);
    if (won.has(id) !== (router === 6)) found.push(`part ${id}: router 6 and the rewards of stages differ`);
    if (![0, 1, 2, 3, 4, 5, 6, 10].includes(router)) found.push(`part ${id}: router ${router}`);
  }
  for (let type = 1; type <= 8; type++) {
    if ((byType.get(type) ?? 0) < 2) found.push(`fewer than two parts of type ${type}`);
  }
  for (const { id, partIds, collectionRewards } of rows('suit_db')) {
    if (partIds.length < 7 || partIds.length > 8) found.push(`suit ${id}: ${partIds.length} parts`);
    if (collectionRewards.length === 0) found.push(`suit ${id}: no reward`);
  }
  if (rows('shop_template_db').filter(({ category }) => category === 2).length < 3) {
    found.push('fewer than three parts in the shop: the offers of the day are drawn from them');
  }
  return found;
}

export function checkPlay(): Finding[] {
  const found: Finding[] = [];
  const stages = rows('stage_db').filter(({ id }) => id < 1000);
  for (const [index, { id, stageProgress }] of stages.entries()) {
    if (stageProgress !== index + 1) found.push(`stage ${id}: place ${stageProgress} in the story`);
  }
  for (const { id, tagWeights, typeWeights, passScore } of rows('stage_db')) {
    if (tagWeights.length !== 11 || typeWeights.length !== 8) found.push(`stage ${id}: number of weights`);
    if (Math.min(...tagWeights) < 0) found.push(`stage ${id}: a weight below 0 gives scores below 0`);
    if (passScore <= 0 || passScore > 100) found.push(`stage ${id}: its bar can't show ${passScore}`);
  }
  for (const type of [1, 2, 3]) {
    const levels = rows('merge_db').filter((row) => row.type === type);
    if (levels.some(({ level }, index) => level !== index + 1)) found.push(`merge type ${type}: gaps`);
    if (levels.some(({ level, buyLevel }) => buyLevel < 1 || buyLevel > level)) {
      found.push(`merge type ${type}: a bought level that can't be`);
    }
  }
  for (const { id, rewards, consumePerTime } of rows('bubble_stage_db')) {
    const parts = rewards.filter(([item]) => mgrCfg.get_from_part_db(item)).length;
    if (consumePerTime.length !== parts + 1) found.push(`bubble stage ${id}: needs ${parts + 1} prices`);
    if (rewards.some(([, , blood]) => blood < 1 || blood > 3)) found.push(`bubble stage ${id}: blood`);
  }
  const specialLevels = new Set(rows('monster_db').map(({ specialLevel }) => specialLevel));
  for (const { level } of rows('role_level_db')) {
    if (!specialLevels.has(level)) found.push(`level ${level}: no monster for a special task`);
  }
  const lastTurn = rows('task_round_db').at(-1)!;
  for (const id of lastTurn.taskIds.flat()) {
    if (!mgrCfg.get_from_task_db(id)?.bReset)
      found.push(`task ${id}: the last turn repeats, so it must reset`);
  }
  for (const { id, recoverCopValue } of rows('item_recover_db')) {
    if (recoverCopValue) found.push(`item_recover_db ${id}: recoverCopValue must stay empty`);
  }
  return found;
}

export function checkQuestions(): Finding[] {
  const found: Finding[] = [];
  const questions = rows('question_db');
  for (const { level, practicenQuestionTypes, examinationQuestionTypes } of rows('learn_level_db')) {
    for (const type of [...practicenQuestionTypes, ...examinationQuestionTypes]) {
      if (!questions.some((question) => question.type === type && question.weight > 0)) {
        found.push(`learn level ${level}: no question of type ${type}`);
      }
    }
    if (examinationQuestionTypes.length === 0) found.push(`learn level ${level}: an exam without questions`);
  }
  for (const { id, type, parm1, parm2, answer1, answer2, realAnswer, rule } of questions) {
    const pictures = { 1: [parm1, parm2], 2: [parm1, parm2, answer1, answer2] }[type] ?? [];
    for (const picture of pictures) {
      if (!pictureExists(picture)) found.push(missing(picture, `question ${id}`));
    }
    if ((type === 2 || type === 15) && (answer1 === answer2 || ![answer1, answer2].includes(realAnswer))) {
      found.push(`question ${id}: its right answer isn't one of two`);
    }
    if (type !== 15) continue;
    for (const item of [...rule.split(','), answer1, answer2]) {
      if (item !== '?' && !mgrCfg.get_from_item_template_db(item)) found.push(`question ${id}: item ${item}`);
    }
  }
  for (const name of ['pinyin_db', 'pinyin_word_db'] as const) {
    const sounds = new Map<string, string>();
    for (const { word, pinyin_p1, pinyin_p2, pinyin_p3 } of rows(name)) {
      const sound = `${pinyin_p1}${pinyin_p2}${pinyin_p3}`;
      if (!/^[aoeiuü]/.test(pinyin_p2) || pinyin_p3 < 1 || pinyin_p3 > 4)
        found.push(`${name} ${word}: ${sound}`);
      if (sounds.has(sound))
        found.push(`${name}: ${word} and ${sounds.get(sound)} sound alike, both would be right`);
      sounds.set(sound, word);
    }
  }
  return found;
}
