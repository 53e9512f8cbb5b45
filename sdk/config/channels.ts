/**
 * Settings of outside platforms, for the channel modules that publish the game there. The game in a page
 * needs none of them: ids are empty until a build for a platform sets them, credentials always come with
 * the build (see settings.ts).
 */
const KEYS = `
  s_sdk_2345_game_code
  s_sdk_adwending_username i_sdk_adwending_gameid
  i_sdk_baidu_debug_mode i_sdk_baidu_add_game_to_my_favorite_mode s_sdk_baidu_adv_app_sid
  s_sdk_baidu_banner_id s_sdk_baidu_deal_id s_sdk_baidu_pay_app_key s_sdk_baidu_pay_private_key
  s_sdk_baidu_video_id t_sdk_baidu_pay_code i_sdk_baidu_jump_game_reward_time t_sdk_baidu_jump_games
  t_sdk_baidu_share_list
  s_sdk_huawei_merchant_id s_sdk_huawei_merchant_name s_sdk_huawei_public_key s_sdk_huawei_appid
  s_sdk_huawei_private_key s_sdk_huawei_login_tip t_sdk_huawei_pay_code
  s_sdk_funheadline_app_id s_sdk_funheadline_app_key
  s_sdk_headline_appid s_sdk_headline_app_secret s_sdk_headline_banner_adunit
  s_sdk_headline_video_adunit s_sdk_headline_inter_adunit i_sdk_headline_banner_timeout
  t_sdk_headline_share_list t_sdk_headline_pay_code
  i_sdk_iqiyi_appid
  i_sdk_jkplay_gameid s_sdk_jkplay_banner_id s_sdk_jkplay_video_id s_sdk_jkplay_interstitial_id
  s_sdk_kaixin_banner_id s_sdk_kaixin_video_id s_sdk_kaixin_interstitial_id t_sdk_kaixin_share_list
  s_sdk_moli_scene_id
  s_sdk_oppoqg_appid s_sdk_oppoqg_version_name s_sdk_oppoqg_app_key s_sdk_oppoqg_appsecret
  s_sdk_oppoqg_private_key s_sdk_oppoqg_pre_order_url s_sdk_oppoqg_banner_id i_sdk_oppoqg_banner_mode
  s_sdk_oppoqg_interstitial_id s_sdk_oppoqg_video_id s_sdk_oppoqg_native_ids t_sdk_oppoqg_pay_code
  i_sdk_oppoqg_jump_game_reward_time t_sdk_oppoqg_jump_games
  i_sdk_qihoo_banner_timeout s_sdk_qihoo_banner_id s_sdk_qihoo_video_id
  s_sdk_qq_banner_id s_sdk_qq_video_id s_sdk_qq_inter_id s_sdk_qq_appbox_id s_sdk_qq_block_id
  i_sdk_qq_block_cd t_sdk_qq_share_list
  t_sdk_uc_share_list
  s_sdk_vivo_app_secret s_sdk_vivo_app_id s_sdk_vivo_banner_id s_sdk_vivo_qg_url
  s_sdk_vivo_package_name s_sdk_vivo_version_name s_sdk_vivo_native_ids s_sdk_vivo_interstitial_id
  s_sdk_vivo_video_id t_sdk_vivo_pay_code t_sdk_vivo_share_list
  s_sdk_weibo_appid s_sdk_weibo_banner_id s_sdk_weibo_video_id t_sdk_weibo_share_list
  i_sdk_weibo_jump_game_reward_time t_sdk_weibo_jump_games
  s_sdk_weixin_appid s_sdk_weixin_login_url s_sdk_weixin_appsecret s_sdk_weixin_offer_id
  i_sdk_weixin_currency_ratio s_sdk_weixin_banner_adunit_ids s_sdk_weixin_video_adunit_ids
  s_sdk_weixin_interstitial_ids i_sdk_weixin_env s_sdk_weixin_mch_id s_sdk_weixin_game_icon_id
  i_sdk_weixin_ad_failed_share_reward_success_time_interval
  i_sdk_weixin_ad_failed_share_reward_confirm_success_cycle
  i_sdk_weixin_ad_failed_share_reward_success_radios i_sdk_weixin_ad_failed_share_reward_fail_count
  i_sdk_weixin_ad_failed_share_reward_success_count_limit t_sdk_weixin_share_list
  t_sdk_weixin_pay_code i_sdk_weixin_jump_game_reward_time t_sdk_weixin_jump_games
  s_sdk_qianmo_gameid s_sdk_qianmo_game_path s_sdk_qianmo_game_version s_sdk_qianmo_open_status_msg
  i_sdk_qianmo_ad_module_share_reward_mode i_sdk_qianmo_ad_module_share_reward_video_success_count
  i_sdk_qianmo_ad_module_share_reward_video_fail_count
  i_sdk_qianmo_ad_module_share_reward_video_strong_fission_mode
  i_sdk_qianmo_ad_module_share_reward_video_success_radios s_sdk_qianmo_app_share_event_report_msg
  s_sdk_qianmo_open_share_during_adv_report_msg t_sdk_qianmo_open_adv_report_msg
  t_sdk_qianmo_close_adv_report_msg
  s_sdk_meizuqg_banner_id s_sdk_meizuqg_video_id s_sdk_meizuqg_inter_id
  i_sdk_xueliyu_gameId i_sdk_xieliyu_banner_id i_sdk_xieliyu_video_id i_sdk_xieliyu_Fullvideo_id
  i_sdk_juzhang_load_sdk_mode s_sdk_juzhang_clientId s_sdk_juzhang_clientSecret
  s_sdk_xiaomiqg_insert_id s_sdk_xiaomiqg_video_id
  s_sdk_mgc_videoId s_sdk_mgc_interId s_sdk_mgc_bannerId
  s_sdk_facebook_interId s_sdk_facebook_videoId
  s_sdk_hago_game_id s_sdk_hago_env s_sdk_hago_country_code s_sdk_hago_language i_sdk_hago_user
  i_sdk_hago_video_id t_sdk_hago_share_list
`;

/**
 * Five keys in TABLES point to this one object, so a write through one of them shows in the other
 * four. Copy it, or pass the settings through JSON, before changing an entry for one platform.
 */
const BY_ADVERT_ID = { 1: '', 2: '' };
/**
 * Handed by reference to every key that ends in _pay_code. The outer keys 1 and 2 tell the rows
 * apart; payCode does not, as it is 1 in both. Prices are texts, so + joins them: '600' + '1800'
 * gives '6001800'.
 */
const PAY_POINTS = {
  1: { proName: '少量金币', price: '600', payCode: 1 },
  2: { proName: '大量金币', price: '1800', payCode: 1 },
};
/**
 * One entry, so code that picks from a share list finds something before a build sets its own. The
 * jump lists, in contrast, start with none.
 */
const SHARE_LIST = [{ title: '和我一起打扮、跳舞吧！', imageUrl: '' }];

/** Keys that hold a table although their name does not end like one of its kind. */
const TABLES: Record<string, unknown> = {
  s_sdk_oppoqg_native_ids: BY_ADVERT_ID,
  s_sdk_vivo_native_ids: BY_ADVERT_ID,
  s_sdk_weixin_banner_adunit_ids: BY_ADVERT_ID,
  s_sdk_weixin_video_adunit_ids: BY_ADVERT_ID,
  s_sdk_weixin_interstitial_ids: BY_ADVERT_ID,
  s_sdk_qianmo_open_status_msg: {},
  s_sdk_qianmo_app_share_event_report_msg: {},
  s_sdk_qianmo_open_share_during_adv_report_msg: {},
};

/**
 * Derives the starting value from the key's spelling: the exceptions in TABLES first, then the
 * endings, then the prefix. The order matters: t_sdk_baidu_share_list fits both an ending and the
 * t_ rule, and has to come out as a list.
 */
function emptyValue(key: string): unknown {
  // Has to come first: s_sdk_vivo_native_ids holds a table, yet its s_ would give it a text in the
  // last line.
  if (key in TABLES) return TABLES[key];
  if (key.endsWith('_pay_code')) return PAY_POINTS;
  if (key.endsWith('_share_list')) return SHARE_LIST;
  // A new array for each key, unlike the shared tables above. The plural ending counts:
  // i_sdk_weixin_jump_game_reward_time fails this test and becomes 0.
  if (key.endsWith('_jump_games')) return [];
  // Catches the tables that no ending claims, such as t_sdk_qianmo_open_adv_report_msg.
  if (key.startsWith('t_')) return {};
  // Only i_ is tested, so a key with an unknown prefix becomes a text and raises no error.
  return key.startsWith('i_') ? 0 : '';
}

/**
 * The outer object is new on each call, while the pay, share and advert tables inside stay shared
 * between calls. A new setting needs its name in KEYS; an entry in TABLES alone adds nothing.
 */
export function channelSettings(): Record<string, unknown> {
  // KEYS begins and ends with a line break, so without trim the split would yield an empty key at
  // both ends.
  return Object.fromEntries(
    KEYS.trim()
      .split(/\s+/)
      .map((key) => [key, emptyValue(key)]),
  );
}
