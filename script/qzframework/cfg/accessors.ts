import type { TableRows as SheetRows } from './tables';
import type { TableName, TableRules } from './tasks';

/** The rows as the game sees them: with what is added once all tables are read. */
type TableRows = SheetRows & { achievement_target_db: { cmdHash: Record<string, true> } };

/** A row of a design table: `Row<'part_db'>`. */
export type Row<Name extends TableName> = TableRows[Name];

export type Key = string | number;

interface GetRow<R> {
  (id: Key): R | undefined;
  <Column extends keyof R>(id: Key, column: Column): R[Column] | undefined;
  <Column extends keyof R>(id: Key, column: Column, member: Key): unknown;
}

interface GetGroup<R> {
  (id: Key): R[] | undefined;
  (id: Key, index: number): R | undefined;
  <Column extends keyof R>(id: Key, index: number, column: Column): R[Column] | undefined;
}

/** What a walk calls for each entry; true ends the walk. */
export type Visit<Entry> = (key: string, entry: Entry) => unknown;

export type Entry<Name extends TableName> = TableRules[Name] extends 'ma' ? Row<Name>[] : Row<Name>;

/** The tables that the game reads by name; the others are reached through `get` and `forDb`. */
export const ACCESSOR_TABLES = [
  'alu_db',
  'part_db',
  'part_type_db',
  'part_tag_db',
  'suit_db',
  'suit_type_db',
  'part_animation_change_db',
  'cop_db',
  'cop_process_db',
  'pvp_offline_db',
  'pvp_offline_subject_db',
  'food_db',
  'eat_config_db',
  'achievement_db',
  'achievement_target_db',
  'stage_db',
  'stage_chapter_db',
  'order_db',
  'star_reward_db',
  'monster_db',
  'companion_db',
  'dance_container_db',
  'work_config_db',
  'ad_event_db',
  'click_feedback_db',
  'role_level_db',
  'story_db',
  'story_play_db',
  'movie_db',
  'model_db',
  'animation_db',
  'spine_db',
  'scene_db',
  'cube_map_db',
  'light_map',
  'arena_config_db',
  'arena_level_db',
  'daily_task_config_db',
  'sign_db',
  'online_reward_db',
  'designer_db',
  'random_name_db',
  'random_tip_db',
  'item_template_db',
  'shop_template_db',
  'item_recover_db',
  'random_box_db',
  'dance_db',
  'dance_level_db',
  'dance_upgame_game_db',
  'dance_config_db',
  'music_note_db',
  'dance_action_db',
  'dance_practice_db',
  'question_db',
  'pinyin_db',
  'pinyin_word_db',
  'learn_level_db',
  'learn_config_db',
  'wish_pool_db',
  'guide_db',
  'sound_db',
  'soil_db',
  'merge_db',
  'merge_output_db',
  'custom_play_pos_db',
  'bubble_stage_db',
  'bubble_config_db',
  'bubble_stage_obstacle_db',
  'task_db',
  'task_round_db',
  'dance_bag_db',
  'barrage_db',
  'imoge_db',
  'barrage_color_db',
  'can_select_music_game_db',
  'dance_offline_rank_db',
  'dance_preview_db',
  'ad_suit_db',
  'ad_banner_int_ui_db',
  'question_type_static_db',
] as const satisfies readonly TableName[];

type ReadTable = (typeof ACCESSOR_TABLES)[number];

/** `get_from_part_db(id)`, `forDb_from_part_db(visit)` and so on, one pair a table. */
export type TableAccessors = {
  [Name in ReadTable as `get_from_${Name}`]: TableRules[Name] extends 'ma'
    ? GetGroup<Row<Name>>
    : GetRow<Row<Name>>;
} & {
  [Name in ReadTable as `forDb_from_${Name}`]: (visit: Visit<Entry<Name>>) => void;
} & {
  /** No sheet fills this table: these always find nothing. */
  get_from_global_eff_music_select_db(id: Key): undefined;
  forDb_from_global_eff_music_select_db(visit: Visit<never>): void;
};
