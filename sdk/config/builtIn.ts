/*
 * Assembles one flat record of settings from the literals below and from the tables for switches,
 * cities and channels. The order matters: the channel settings are spread after the literals and
 * win where a key is the same, and the credential keys come last, so each of them ends up empty
 * whatever stood there before. Readers in `QZConfig` look a value up by its key and read it as
 * text, number or table, so a renamed key isn't noticed by the compiler: its old name just reads
 * as missing.
 */
import { channelSettings } from './channels';
import { cityNames } from './cities';
import { CREDENTIAL_KEYS } from './secrets';
import { defaultSwitches } from './switches';

/**
 * The configuration every build starts from. `s_` is a text, `i_` a number, `t_` a table; times are
 * milliseconds. Addresses are of the game's own site; what has no server there yet fails at once and is
 * handled. The statistics address is empty: nothing is sent anywhere until a build names a server.
 */
export function builtInConfig(): Record<string, unknown> {
  // Some values work together. The address and the three ids of `s_sdk_cop_` make the request
  // `switch/getdata/?gameid=1&qudao=0&version=101`. `i_channel_info_timeout` is how long the
  // handshake waits for the channel information, 3000 being three seconds. The keys of
  // `s_sdk_adv_info` are the `advId` of a request, so `4` is a video; despite its prefix it is a
  // table. The `//` entry is a note that stays in the data as a key like the others. The
  // configuration test counts keys by prefix, so one added or removed here changes its numbers.
  return {
    s_prj_name: 'twirlvale',
    s_game_name: 'Twirlvale',
    s_sdk_version: 'unknown',
    i_net_timeout: 5000,
    i_channel_info_timeout: 3000,
    i_game_start_ready_timeout: 10000,
    i_sdk_debug_mode: 3,
    i_sdk_licence_info_mode: 1,
    i_sdk_share_mode: 1,
    i_sdk_sdk_rank_mode: 0,
    i_sdk_pay_mode: 1,
    i_sdk_channel_user_id_mode: 0,

    s_sdk_user_data_save_url: 'savealluserdata',
    s_sdk_user_data_get_url: 'getuserdata',
    s_sdk_cdk_app_id: '0',
    s_sdk_cdk_url: 'commoncdk/usecdk',

    s_sdk_megadata_server_type_id: '61',
    i_sdk_megadata_mode: 1,
    s_sdk_megadata_close_table_type_ids: '5',
    s_sdk_megadata_url: '',
    i_sdk_megadata_upload_span: 5000,
    s_sdk_megadata_point_event_open_category_ids: '0;1;2;3;4;5;6;7;8;9;10',
    s_sdk_megadata_server_jump_game_type_id: 'jumpabtest',
    s_sdk_jump_game_statis_game_indexes: '01;02;03',
    i_sdk_jump_game_resource_mode: 0,

    s_sdk_cop_addr: 'switch/getdata/', // a static file, page/switch/getdata/index.html
    s_sdk_cop_game_id: '1',
    s_sdk_cop_channel_id: '0',
    s_sdk_cop_version: '101',
    t_sdk_cop_default_cop: defaultSwitches(),
    t_sdk_cop_simulate_city_data: cityNames(),

    s_sdk_adv_info: {
      1: { type: 'interstitial', group: ['1'] },
      2: { type: 'banner', group: ['2'] },
      3: { type: 'embedded', group: ['3'] },
      4: { type: 'video', group: ['4'] },
      5: { type: 'url', group: ['5'] },
      6: { type: 'paster', group: ['6'] },
    },
    i_sdk_adv_banner_timeout: 30000,
    i_sdk_adv_video_timeout: 30000,
    i_sdk_adv_inter_timeout: 30000,
    i_sdk_adv_embedded_timeout: 30000,
    i_sdk_adv_url_timeout: 30000,
    i_sdk_adv_paster_timeout: 30000,
    i_sdk_adv_type_interstitial_daily_limit: 0,
    i_sdk_adv_type_banner_daily_limit: 0,
    i_sdk_adv_type_embedded_daily_limit: 0,
    i_sdk_adv_type_video_daily_limit: 0,
    i_sdk_adv_type_url_daily_limit: 0,
    i_sdk_adv_type_paster_daily_limit: 0,
    i_sdk_adv_type_interstitial_cd: 0,
    i_sdk_adv_type_banner_cd: 0,
    i_sdk_adv_type_embedded_cd: 0,
    i_sdk_adv_type_video_cd: 0,
    i_sdk_adv_type_url_cd: 0,
    i_sdk_adv_type_paster_cd: 0,
    '//': 'i_sdk_adv_reference_banner_height: null leaves the height to the channel',
    i_sdk_adv_reference_banner_height: null,
    s_sdk_adv_show_banner_list: 'QZAdvTest1',
    s_sdk_adv_show_video_list: 'QZAdvTest1',
    s_sdk_adv_show_inter_list: 'QZAdvTest1',
    s_sdk_adv_show_embedded_list: 'QZAdvTest1',
    s_sdk_adv_show_url_list: 'QZAdvTest1',
    s_sdk_adv_show_paster_list: 'QZAdvTest2_QZAdvTest1',
    i_sdk_adv_banner_cd: 0,
    i_sdk_adv_banner_valid_show_count: 0,
    i_sdk_adv_inter_cd: 0,
    i_sdk_adv_video_cd: 10000,
    i_sdk_adv_native_life_time: 15000,
    i_sdk_adv_native_request_cd: 10000,
    i_banner_display_delay_time: 0,

    i_tao_command_mode: 0,
    s_tao_command_ssp_id: '665',
    s_tao_command_medium_id: '766',

    s_sdk_weixin_find_me_url: '',
    s_sdk_baidu_find_me_url: '',
    s_sdk_headline_toutiao_find_me_url: '',
    s_sdk_headline_douyin_find_me_url: '',
    ...channelSettings(),
    ...Object.fromEntries(CREDENTIAL_KEYS.map((key) => [key, ''])),
  };
}
