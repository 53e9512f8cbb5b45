/** Texts by switch name, as a switch server gives them. The SDK passes them on; the game reads them. */
export type Switches = Record<string, string>;

const repeat = (value: string, count: number) => Array(count).fill(value).join(';');

/** What every channel starts from until its switch server answers. */
export function defaultSwitches(): Switches {
  return {
    some_function: repeat('1', 11),
    ad_video_ratios: repeat('100', 36),
    ad_insert_ratios: repeat('100', 52),
    ad_insert_cd: '0',
    ad_banner_ratios: repeat('100', 49),
    cd_for_ad_video: `0;60;0;120;0;0;0;0;60;60;${repeat('0', 17)}`,
    ad_embed_ratios: repeat('100', 5),
    ad_mode: '3',
    wechat_ui_layout_switch: repeat('1', 5),
    wechat_ui_pop_dialog_ratio: repeat('100', 5),
    smash_egg_min_count: '5',
    smash_egg_max_count: '10',
    gold_rain_ratios: repeat('100', 6),
    gold_rain_cd: '30',
    jump_icon_switch: repeat('1', 8),
    jump_banner_switch: repeat('1', 11),
    video_share_mode: '1',
    video_share_delay_time: '0',
    video_ad_mode: '1',
    video_ad_delay_time: '0',
  };
}

/** Rewarded videos: seconds between two, and how many a day (0: as many as one likes). */
const VIDEOS: Record<string, [cooldown: number, aDay: number]> = {
  free_gold: [0, 5],
  double_sign: [0, 0],
  free_wish: [120, 5],
  pvp_like_count: [0, 2],
  double_offline: [0, 0],
  random_gold: [60, 3],
  ad_unlock_editor_pos: [60, 1],
  free_start_stage: [0, 2],
  stage_try: [0, 12],
  ad_free_challenge: [0, 3],
  ad_suit_double_diamond: [0, 3],
  free_food: [60, 3],
  ad_free_extract_part: [10, 2],
  ad_free_unlock_synthetise: [120, 2],
  ad_free_potion: [60, 5],
  ad_free_unlock_dance_bag: [0, 1],
  ad_free_use_dance_effect: [0, 0],
  ad_free_synthetise_item: [60, 8],
};

/**
 * This game's own switches, laid over the defaults: a game for a child. Every feature is on. A rewarded video
 * plays only when she asks for one, and its offer closes at once. No advert opens by itself over the game
 * (a switch that is missing counts as 0), none has hidden click areas or a close button that shrinks.
 */
export function gameSwitches(): Switches {
  const switches: Switches = {
    // Features.
    b_share: '1',
    b_record_video: '1',
    b_show_sub: '1',
    b_more_game: '1',
    b_reward_more_game: '1',
    b_jump_other_game: '1',
    jump_icon_hub: '1',
    pop_review_ratio: '5',

    // The golden egg: now and then, and a child's fingers can break it.
    smash_egg_cd: '600',
    smash_egg_daily_count: '5',
    smash_egg_ratio: '40',
    smash_egg_time: '10',
    smash_egg_count: '15',
    smash_egg_reward: '1800',

    // Adverts that the game would open by itself: none over the game, a quiet banner in the settings.
    jump_icon_switch: `1;${repeat('0', 7)}`,
    jump_banner_switch: repeat('0', 11),
    ad_insert_ratios: repeat('0', 52),
    ad_insert_cd: '600',
    cd_for_insert: '600',
    ad_banner_ratios: repeat('0', 49),
    ad_embed_ratios: repeat('0', 5),
    banner_vSettingDialog: '100',
    banner_open_gap: '60',
    close_native_banner_cd: '3600',

    // Ways out: plain close buttons, there from the start and of full size.
    video_ad_mode: '0',
    video_share_mode: '0',
    native_insert_mode: '0',
    native_insert_close_size_mode: '2',
    native_insert_scale_close_count: '0',
  };
  for (const [event, [cooldown, aDay]] of Object.entries(VIDEOS)) {
    switches[event] = '100';
    switches[`cd_${event}`] = String(cooldown);
    switches[`count_${event}`] = String(aDay);
  }
  return switches;
}
