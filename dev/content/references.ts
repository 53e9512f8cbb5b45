/*
 * Finds ids and paths in the tables that lead nowhere. A map says which columns point at another
 * table or at a picture; one check walks the rows of those tables, pulls the ids out of each cell
 * and looks them up through `mgrCfg` or `pictureExists`. A second check builds file paths out of
 * rows and asks `fileExists`. Both use the same row walker and hand back a list of findings
 * instead of throwing, and both read what `mgrCfg` holds, so the tables must be loaded first.
 */
import type { CfgRow } from '../../script/qzframework/cfg/cfgParser';
import { mgrCfg } from '../../script/qzframework/cfg/mgrCfg';
import type { TableRows } from '../../script/qzframework/cfg/tables';
import type { TableName } from '../../script/qzframework/cfg/tasks';
import { type Finding, missing } from './finding';
import { fileExists, pictureExists } from './resources';

/**
 * `picture` is the one target that is no table: its values are paths for `pictureExists`, not keys
 * for `mgrCfg.get`.
 */
type Target = 'picture' | TableName;

/**
 * What the columns of the tables name: a picture, or rows of another table by their key. In a column marked
 * "pairs" only the first of each pair is such a key, the rest is an amount.
 */
const REFERENCES: {
  /**
   * Typed by the rows themselves, so a misspelt table or column doesn't compile. Both levels are
   * optional: a column left out here is simply not checked. Pairs can only lead to a table, not to
   * pictures.
   */
  [Name in TableName]?: { [Column in keyof TableRows[Name]]?: Target | `pairs ${TableName}` };
} = {
  achievement_db: { targetType: 'achievement_target_db' },
  ad_banner_int_ui_db: { bannerEventId: 'ad_event_db', intEventId: 'ad_event_db' },
  ad_event_db: { aluId: 'alu_db' },
  ad_suit_db: { partIds: 'part_db', suitId: 'suit_db', adEventId: 'ad_event_db' },
  arena_config_db: { stageIds: 'stage_db' },
  bubble_stage_db: {
    rewards: 'pairs item_template_db',
    consumeItemId: 'item_template_db',
    suitId: 'suit_db',
  },
  can_select_music_game_db: { icon: 'picture', gameId: 'dance_upgame_game_db' },
  click_feedback_db: { soundId: 'sound_db', faceAnimaitonId: 'animation_db', animationId: 'animation_db' },
  companion_db: { icon: 'picture', headIcon: 'picture', danceContainers: 'dance_container_db' },
  dance_action_db: { animationId: 'animation_db', icon: 'picture', bgIcon: 'picture' },
  dance_db: { musicSoundId: 'sound_db' },
  dance_level_db: {
    upgradeConsume: 'pairs item_template_db',
    practiceDanceRewardBoxIds: 'pairs random_box_db',
    upgradePassRewardBosIds: 'pairs random_box_db',
    upgradeFailRewardBosIds: 'pairs random_box_db',
    upgradeGameId: 'dance_upgame_game_db',
    levelIcon: 'picture',
  },
  dance_practice_db: { animationId: 'animation_db' },
  dance_preview_db: { icon: 'picture', danceId: 'dance_db' },
  dance_upgame_game_db: { danceId: 'dance_db' },
  food_db: {
    icon: 'picture',
    tableModelId: 'model_db',
    handModelId: 'model_db',
    eatingAnimation: 'animation_db',
    eatingFaceAnimation: 'animation_db',
  },
  guide_db: { nextId: 'guide_db', soundId: 'sound_db' },
  imoge_db: { icon: 'picture' },
  item_recover_db: { id: 'item_template_db', maxAmountRefItemId: 'item_template_db' },
  item_template_db: { icon: 'picture', sellItemId: 'item_template_db' },
  learn_level_db: {
    practiceRewardBoxIds: 'pairs random_box_db',
    practicenQuestionTypes: 'question_type_static_db',
    examinationQuestionTypes: 'question_type_static_db',
    upgradeConsume: 'pairs item_template_db',
    upgradePassRewardBosIds: 'pairs random_box_db',
    upgradeFailRewardBosIds: 'pairs random_box_db',
    icon: 'picture',
  },
  merge_db: { danceActionId: 'dance_action_db' },
  monster_db: {
    modelId: 'model_db',
    stageId: 'stage_db',
    headIcon: 'picture',
    taskPic: 'picture',
    pic: 'picture',
    _3dPic: 'picture',
    successfulReward: 'pairs item_template_db',
    failedReward: 'pairs item_template_db',
    specialReward: 'pairs item_template_db',
  },
  movie_db: {
    bgTexture: 'picture',
    rolePic: 'picture',
    spineId: 'spine_db',
    bgmSoundId: 'sound_db',
    sfxSoundId: 'sound_db',
  },
  order_db: { orderFailReward: 'pairs item_template_db' },
  part_db: { type: 'part_type_db', icon: 'picture', modelId: 'model_db', assignAnimation: 'animation_db' },
  part_tag_db: { icon: 'picture' },
  part_type_db: { defaultPartId: 'part_db' },
  random_box_db: { itemId: 'item_template_db' },
  role_level_db: { rewards: 'pairs item_template_db' },
  shop_template_db: {
    aluId: 'alu_db',
    items: 'pairs item_template_db',
    priceUnit: 'item_template_db',
    sprIcon: 'picture',
  },
  sign_db: { rewardItemId: 'item_template_db' },
  stage_chapter_db: { stageIds: 'stage_db' },
  stage_db: {
    rolePic: 'picture',
    passReward: 'pairs item_template_db',
    unlockAids: 'achievement_db',
    storyId: 'story_db',
  },
  star_reward_db: { rewardItemId: 'item_template_db' },
  story_db: { startMovieId: 'story_play_db' },
  story_play_db: { nextMovieId: 'story_play_db', canSelectMovieIds: 'story_play_db' },
  suit_db: {
    type: 'suit_type_db',
    icon: 'picture',
    artName: 'picture',
    partIds: 'part_db',
    collectionRewards: 'pairs item_template_db',
    showAnimationId: 'animation_db',
  },
  task_db: { aid: 'achievement_db', icon: 'picture' },
  task_round_db: { taskIds: 'task_db', storyId: 'story_db', rewardBoxId: 'random_box_db' },
  wish_pool_db: { partId: 'part_db', suitId: 'suit_db' },
};

/** Calls back for every row of a table, whatever its rule. */
export function eachRow(name: TableName, visit: (row: CfgRow, key: string) => void): void {
  // A key may hold one row or a list of rows. Wrapping and flattening by one level makes both a
  // list: `row` becomes `[row]`, and `[a, b]` becomes `[a, b]` again, both visited under the same
  // key.
  mgrCfg.forDb(name, (key, entry) => {
    for (const row of [entry].flat()) visit(row, key);
  });
}

/**
 * Takes the ids out of one cell, whatever its shape, so that `checkReferences` can treat them
 * alike.
 */
function named(value: unknown, isPairs: boolean): unknown[] {
  if (!Array.isArray(value)) return [value];
  // Nested lists count too: `[[13001, 13004], [13005]]` gives 13001, 13004 and 13005.
  if (!isPairs) return value.flat(2);
  // The first element decides the shape. A list of pairs `[[5, 10], [7, 2]]` gives 5 and 7; a
  // single bare pair `[5, 10]` gives only 5, as 10 is its amount. An empty list takes the second
  // way and gives nothing.
  return Array.isArray(value[0]) ? value.map(([first]) => first) : value.slice(0, 1);
}

export function checkReferences(): Finding[] {
  const found: Finding[] = [];
  for (const [name, columns] of Object.entries(REFERENCES) as [TableName, Record<string, string>][]) {
    eachRow(name, (row, key) => {
      for (const [column, reference] of Object.entries(columns)) {
        const isPairs = reference.startsWith('pairs ');
        // Without the mark, what remains is the table to look in; `picture` and plain table names
        // pass through unchanged.
        const target = reference.replace('pairs ', '');
        for (const id of named(row[column], isPairs)) {
          // These three stand for a cell without a reference. Other values are looked up, -1 among
          // them.
          if (id === 0 || id === '' || id === undefined) continue;
          const where = `${name} ${key}, ${column}`;
          if (target !== 'picture') {
            // The cast only quiets the type: a number is still passed on as a number.
            if (!mgrCfg.get(target, id as string)) found.push(missing(`${target} ${id}`, where));
          } else if (!pictureExists(id as string)) {
            found.push(missing(id as string, where));
          }
        }
      }
    });
  }
  return found;
}

/** Every file that a table turns an id into. */
export function checkFiles(): Finding[] {
  const found: Finding[] = [];
  // Makes one path from each row of a table and reports the row's key if no file stands behind it.
  const check = (name: TableName, toPath: (row: CfgRow) => string) =>
    eachRow(name, (row, key) => {
      if (!fileExists(toPath(row))) found.push(missing(toPath(row), `${name} ${key}`));
    });
  // Folder and name are joined without a slash, so the folder must end in one: `a/` and `b` give
  // `a/b.lh`. The same holds for the scenes below.
  check('model_db', ({ modelPath, modelName }) => `${modelPath}${modelName}.lh`);
  check('scene_db', ({ scenePath, sceneName }) => `${scenePath}${sceneName}.ls`);
  // From here on the column holds the path with its ending, so nothing is added.
  check('animation_db', ({ path }) => path);
  check('sound_db', ({ fileName }) => fileName);
  check('light_map', ({ path }) => path);
  check('spine_db', ({ path }) => path);
  // A cube map has six faces, each a file of its own: `sky` needs `sky_px.webp` to `sky_nz.webp`.
  // One row can therefore give up to six findings.
  for (const side of ['px', 'nx', 'py', 'ny', 'pz', 'nz'])
    check('cube_map_db', ({ path }) => `${path}_${side}.webp`);
  return found;
}
