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

/**
 * Rewarded videos: the chance in percent that one is offered, seconds between two, and how many a day (0: as many
 * as one likes). Their rows in the game's table of advert events name these switches and hold no numbers.
 */
const VIDEOS: Record<string, [chance: number, cooldown: number, aDay: number]> = {
  // Offers that she did not ask for: the suit lottery over a result, and gold beside a prize. Whichever she has met,
  // seen or declined, starts the cool-down of both, so at most one comes in ten minutes.
  ad_free_extract_part: [8, 600, 2],
  random_gold: [8, 1800, 3],

  // Three times the gold that came while she was away: each day, it would pile up once she has all clothes.
  double_offline: [60, 0, 0],

  // Buttons that wait until she wants them.
  free_gold: [100, 0, 5],
  double_sign: [100, 0, 0],
  free_wish: [100, 120, 2],
  pvp_like_count: [100, 0, 2],
  ad_unlock_editor_pos: [100, 60, 1],
  free_start_stage: [100, 0, 1],
  stage_try: [100, 0, 12],
  ad_free_challenge: [100, 0, 3],
  ad_suit_double_diamond: [100, 0, 3],
  free_food: [100, 600, 3],
  ad_free_unlock_synthetise: [100, 120, 2],
  ad_free_potion: [100, 60, 5],
  ad_free_unlock_dance_bag: [100, 0, 1],
  ad_free_use_dance_effect: [100, 0, 0],
  ad_free_synthetise_item: [100, 60, 8],
};

/**
 * Each of these stands for many switches, and the game lets its pieces overwrite them. This game sets its switches
 * one by one, and leaves the compound ones to a publisher who wants to set a whole family at once.
 */
const COMPOUND = [
  'some_function',
  'ad_video_ratios',
  'cd_for_ad_video',
  'ad_insert_ratios',
  'ad_insert_cd',
  'ad_banner_ratios',
  'ad_embed_ratios',
  'jump_icon_switch',
  'jump_banner_switch',
];

/**
 * The switches with which this game starts: a game for a child. A rewarded video plays only when she asks for one,
 * and its offer closes at once. No banner, interstitial or web advert shows (a switch that is missing counts as 0),
 * and none that a publisher switches on has hidden click areas or a close button that shrinks.
 */
export function gameSwitches(): Switches {
  const switches: Switches = {
    ...defaultSwitches(),

    // Features. Recording is off: it has no chance or cool-down, and would ask her to share after every dance,
    // fight and level.
    b_share: '1',
    b_record_video: '0',
    b_show_sub: '1',
    jump_icon_hub: '1',
    pop_review_ratio: '5',

    // There are no other games to send her to. Who has some turns these on.
    b_more_game: '0',
    b_reward_more_game: '0',
    b_jump_other_game: '0',

    // The golden egg: on most days, and a child's fingers can break it.
    smash_egg_cd: '600',
    smash_egg_daily_count: '1',
    smash_egg_ratio: '10',
    smash_egg_time: '10',
    smash_egg_count: '15',
    smash_egg_reward: '900',

    // Pauses, should adverts be switched on.
    cd_for_insert: '600',
    banner_open_gap: '60',
    close_native_banner_cd: '3600',

    // Ways out: plain close buttons, there from the start and of full size.
    video_ad_mode: '0',
    video_share_mode: '0',
    native_insert_mode: '0',
    native_insert_close_size_mode: '2',
    native_insert_scale_close_count: '0',
  };
  for (const name of COMPOUND) delete switches[name];
  for (const [event, [chance, cooldown, aDay]] of Object.entries(VIDEOS)) {
    switches[event] = String(chance);
    switches[`cd_${event}`] = String(cooldown);
    switches[`count_${event}`] = String(aDay);
  }
  return switches;
}
