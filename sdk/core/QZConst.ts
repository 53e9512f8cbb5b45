/**
 * The vocabulary of the SDK layer: command paths, bus priorities, codes and limits.
 * The game writes the same paths as literals, so their text is the contract, odd spellings included.
 */
export class QZConst {
  // Requests of the game.
  static readonly CMD_GET_BASE_CHANNEL_INFO = '/c/getBaseChannelInfo';
  /**
   * Not each request has a reply path further down. This one, callPhone and exitGame have none, so
   * the game cannot wait for an answer to them by path.
   */
  static readonly CMD_SET_VERSION = '/c/setVersion';
  static readonly CMD_OPEN_MORE_GAME = '/c/openMoreGame';
  static readonly CMD_OPEN_QZ_MORE_GAME = '/c/openQzMoreGame';
  /**
   * Answered on payResult and prePayResult, not on a path formed from this one.
   */
  static readonly CMD_OPEN_PAY = '/c/openPay';
  static readonly CMD_OPEN_JF = '/c/openJf';
  static readonly CMD_OPEN_SHARE = '/c/openShare';
  static readonly CMD_CALL_PHONE = '/c/callPhone';
  static readonly CMD_QZ_WEB_VIEW = '/c/qzWebView';
  static readonly CMD_EXIT_GAME = '/c/exitGame';
  /**
   * The reply constant CMD_MEGADATA_SERVER_RESULT holds this same path, so whoever listens on it
   * has to tell requests from replies by their content.
   */
  static readonly CMD_MEGADATA_SERVER = '/c/megadataServer';
  static readonly CMD_USE_CDKEY = '/c/useCdkey';
  static readonly CMD_OPEN_ADV = '/c/openAdv';
  static readonly CMD_CLICK_NATIVE_ADV = '/c/clickNativeAdv';
  /**
   * Native adverts have a close request of their own, closeNativeAdv, and a reply path to match,
   * so a listener on this path does not hear of them.
   */
  static readonly CMD_CLOSE_ADV = '/c/closeAdv';
  static readonly CMD_CLOSE_NATIVE_ADV = '/c/closeNativeAdv';
  static readonly CMD_USER_LOGIN = '/c/userLogin';
  static readonly CMD_USER_LOGIN_REPORT = '/c/userLoginReport';
  static readonly CMD_USER_IS_LOGIN = '/c/userIsLogin';
  static readonly CMD_LOGIN_OUT = '/c/loginOut';
  static readonly CMD_SAVE_RANK_DATA = '/c/saveRankData';
  static readonly CMD_GET_RANK_DATA = '/c/getRankData';
  static readonly CMD_RECORDER_GAME_VIDEO = '/c/recorderGameVideo';
  static readonly CMD_SHARE_GAME_VIDEO = '/c/shareGameVideo';
  static readonly CMD_OPEN_JUMP = '/c/openJump';
  static readonly CMD_JUMP_OTHER_GAME = '/c/jumpOtherGame';
  static readonly CMD_OPEN_RECOMMENDATION = '/c/openRecommendation';
  static readonly CMD_CLOSE_RECOMMENDATION = '/c/closeRecommendation';
  static readonly CMD_SAVE_USER_DATA = '/c/saveUserData';
  static readonly CMD_GET_USER_DATA = '/c/getUserData';
  static readonly CMD_ADD_GAME_TO_MY_FAVORITE = '/c/addGameToMyFavorite';
  static readonly CMD_GET_USER_INFO_MSG = '/c/getUserInfoMsg';
  static readonly CMD_INSTALL_SHORTCUT = '/c/installShortcut';
  /**
   * Not the path that QZClipboardManager uses: that one starts with /sdk/. A listener registered
   * here does not hear the manager's requests.
   */
  static readonly CMD_SET_CLIPBOARD_DATA = '/c/setClipboardData';
  static readonly CMD_GET_CLIPBOARD_DATA = '/c/getClipboardData';
  static readonly CMD_SET_QZSDKDEMO_DEBUG_MODE = '/c/setQzsdkdemoDebugMode';
  static readonly CMD_MPSDK_AD_HANDLER = '/c/mpsdkAdHandler';
  static readonly CMD_CREATE_GAME_ICON = '/c/createGameIcon';
  static readonly CMD_GAME_ICON_HANDLER = '/c/gameIconHandler';
  static readonly CMD_OPEN_CHANNEL_MORE_GAME_BOX = '/c/openChannelMoreGameBox';
  static readonly CMD_OPEN_BLOCK_AD = '/c/openBlockAd';
  static readonly CMD_CLOSE_BLOCK_AD = '/c/closeBlockAd';
  static readonly CMD_GET_SHORTCUT_STATE = '/c/getShortcutState';
  static readonly CMD_ADD_SUBSCRIBE = '/c/addSubscribe';

  // Replies and events to the game.
  static readonly CMD_CHANNEL_INFO_RESULT = '/c/channelInfoResult';
  /**
   * Shows the usual pairing: the request path plus Result, here getBaseChannelInfo and
   * getBaseChannelInfoResult. Several replies below depart from it, so take the constant and do
   * not build a reply path from its request.
   */
  static readonly CMD_GET_BASE_CHANNEL_INFO_RESULT = '/c/getBaseChannelInfoResult';
  static readonly CMD_PAY_RESULT = '/c/payResult';
  static readonly CMD_PRE_PAY_RESULT = '/c/prePayResult';
  /**
   * The request is openShare, but the reply drops the open. Appending Result to the request would
   * give openShareResult, a path that this class does not have.
   */
  static readonly CMD_SHARE_RESULT = '/c/shareResult';
  /**
   * The constant ends in _RESULT but its path does not, and the same holds for the two sound
   * events below. No request above leads to them.
   */
  static readonly CMD_LIFE_CYCLE_RESULT = '/c/lifeCycle';
  static readonly CMD_PAUSE_SOUND_RESULT = '/c/pauseSound';
  static readonly CMD_RESUME_SOUND_RESULT = '/c/resumeSound';
  static readonly CMD_COP_INFO_RESULT = '/c/copInfoResult';
  /**
   * Equal to the path of the request, as is the next one, useCdkey. Changing only one constant of
   * such a pair would part the two directions.
   */
  static readonly CMD_MEGADATA_SERVER_RESULT = '/c/megadataServer';
  static readonly CMD_USE_CDKEY_RESULT = '/c/useCdkey';
  static readonly CMD_OPEN_ADV_RESULT = '/c/openAdvResult';
  /**
   * Has no request of its own above: the list holds openAdv, but no openNativeAdv. Clicking and
   * closing a native advert do have their requests.
   */
  static readonly CMD_OPEN_NATIVE_ADV_RESULT = '/c/openNativeAdvResult';
  static readonly CMD_CLICK_NATIVE_ADV_RESULT = '/c/clickNativeAdvResult';
  static readonly CMD_CLICK_ADV_RESULT = '/c/clickAdvResult';
  static readonly CMD_CLOSE_ADV_RESULT = '/c/closeAdvResult';
  static readonly CMD_CLOSE_NATIVE_ADV_RESULT = '/c/closeNativeAdvResult';
  static readonly CMD_USER_LOGIN_RESULT = '/c/userLoginResult';
  static readonly CMD_USER_IS_LOGIN_RESULT = '/c/userIsLoginResult';
  static readonly CMD_USER_LOGIN_REPORT_RESULT = '/c/userLoginReportResult';
  static readonly CMD_LOGIN_OUT_RESULT = '/c/loginOutResult';
  static readonly CMD_ADV_VALID_COUNT_RESULT = '/c/advValidCountResult';
  static readonly CMD_SAVE_RANK_DATA_RESULT = '/c/saveRankDataResult';
  static readonly CMD_GET_RANK_DATA_RESULT = '/c/getRankDataResult';
  static readonly CMD_RECORDER_GAME_VIDEO_RESULT = '/c/recorderGameVideoResult';
  static readonly CMD_SHARE_GAME_VIDEO_RESULT = '/c/shareGameVideoResult';
  static readonly CMD_OPEN_JUMP_RESULT = '/c/openJumpResult';
  static readonly CMD_JUMP_OTHER_GAME_RESULT = '/c/jumpOtherGameResult';
  /**
   * A second reply path beside jumpOtherGameResult, so a listener for the jump alone does not hear
   * this one.
   */
  static readonly CMD_JUMP_OTHER_GAME_REWARD_RESULT = '/c/jumpOtherGameRewardResult';
  /**
   * Another path without the Result ending that its constant suggests.
   */
  static readonly CMD_EXTRA_BONUS_RESULT = '/c/extraBonus';
  static readonly CMD_OPEN_RECOMMENDATION_RESULT = '/c/openRecommendationResult';
  static readonly CMD_CLOSE_RECOMMENDATION_RESULT = '/c/closeRecommendationResult';
  static readonly CMD_SAVE_USER_DATA_RESULT = '/c/saveUserDataResult';
  static readonly CMD_GET_USER_DATA_RESULT = '/c/getUserDataResult';
  static readonly CMD_ADD_GAME_TO_MY_FAVORITE_RESULT = '/c/addGameToMyFavoriteResult';
  static readonly CMD_GET_USER_INFO_MSG_RESULT = '/c/getUserInfoMsgResult';
  static readonly CMD_APP_SHARE_RESULT = '/c/appShareResult';
  static readonly CMD_INSTALL_SHORTCUT_RESULT = '/c/installShortcutResult';
  static readonly CMD_SET_CLIPBOARD_DATA_RESULT = '/c/setClipboardDataResult';
  static readonly CMD_GET_CLIPBOARD_DATA_RESULT = '/c/getClipboardDataResult';
  static readonly CMD_MPSDK_AD_HANDLER_RESULT = '/c/mpsdkAdHandlerResult';
  static readonly CMD_CREATE_GAME_ICON_RESULT = '/c/createGameIconResult';
  static readonly CMD_GAME_ICON_HANDLER_RESULT = '/c/gameIconHandlerResult';
  static readonly CMD_OPEN_CHANNEL_MORE_GAME_BOX_RESULT = '/c/openChannelMoreGameBoxResult';
  static readonly CMD_OPEN_BLOCK_AD_RESULT = '/c/openBlockAdResult';
  static readonly CMD_CLOSE_BLOCK_AD_RESULT = '/c/closeBlockAdResult';
  static readonly CMD_GET_SHORTCUT_STATE_RESULT = '/c/getShortcutStateResult';
  static readonly CMD_ADD_SUBSCRIBE_RESULT = '/c/addSubscribeResult';

  // Hooks inside the SDK layer.
  static readonly CMD_SDK_ON_COP_CHANGED = '/sdk/onCopChanged';
  /**
   * Six kinds of advert, video, inter, banner, embedded, url and paster, each have a prepare, a
   * show and a close hook. A new kind needs a constant in all three groups.
   */
  static readonly CMD_SDK_PREPARE_SHOW_VIDEO_ADV = '/sdk/prepareShowVideoAdv';
  static readonly CMD_SDK_PREPARE_SHOW_INTER_ADV = '/sdk/prepareShowInterAdv';
  static readonly CMD_SDK_PREPARE_SHOW_BANNER_ADV = '/sdk/prepareShowBannerAdv';
  static readonly CMD_SDK_PREPARE_SHOW_EMBEDDED_ADV = '/sdk/prepareShowEmbeddedAdv';
  static readonly CMD_SDK_PREPARE_SHOW_URL_ADV = '/sdk/prepareShowUrlAdv';
  static readonly CMD_SDK_PREPARE_SHOW_PASTER_ADV = '/sdk/prepareShowPasterAdv';
  /**
   * The show hooks differ from the prepare hooks in path as well as in name, so a module that
   * registers for one stage is not called for the other.
   */
  static readonly CMD_SDK_SHOW_VIDEO_ADV = '/sdk/showVideoAdv';
  static readonly CMD_SDK_SHOW_INTER_ADV = '/sdk/showInterAdv';
  static readonly CMD_SDK_SHOW_BANNER_ADV = '/sdk/showBannerAdv';
  static readonly CMD_SDK_SHOW_EMBEDDED_ADV = '/sdk/showEmbeddedAdv';
  static readonly CMD_SDK_SHOW_URL_ADV = '/sdk/showUrlAdv';
  static readonly CMD_SDK_SHOW_PASTER_ADV = '/sdk/showPasterAdv';
  static readonly CMD_SDK_CLOSE_VIDEO_ADV = '/sdk/closeVideoAdv';
  static readonly CMD_SDK_CLOSE_INTER_ADV = '/sdk/closeInterAdv';
  static readonly CMD_SDK_CLOSE_BANNER_ADV = '/sdk/closeBannerAdv';
  static readonly CMD_SDK_CLOSE_EMBEDDED_ADV = '/sdk/closeEmbeddedAdv';
  static readonly CMD_SDK_CLOSE_URL_ADV = '/sdk/closeUrlAdv';
  /**
   * The one constant here with a mixed-case word. Code that builds the name from upper-case parts,
   * in the manner of its neighbours, gets undefined.
   */
  static readonly CMD_SDK_CLOSE_Paster_ADV = '/sdk/closePasterAdv';
  /**
   * Native adverts have only a close and a click hook in this list, and no prepare or show hook
   * under their own name.
   */
  static readonly CMD_SDK_CLOSE_NATIVE_ADV = '/sdk/closeNativeAdv';
  static readonly CMD_SDK_CLICK_NATIVE_ADV = '/sdk/clickNativeAdv';
  /**
   * The path is spelled getStorge, and its partner setStorge. Both ends have to use that spelling,
   * as a literal with the usual one would be a different path.
   */
  static readonly CMD_SDK_GET_STORAGE = '/sdk/getStorge';
  static readonly CMD_SDK_SET_STORAGE = '/sdk/setStorge';
  /**
   * QZClipboardManager sends finishCallback along with this request, and the listener has to call
   * it with the text. If dispatch returns false, the manager calls it with null instead.
   */
  static readonly CMD_SDK_GET_CLIPBOARD_DATA = '/sdk/getClipboardData';
  static readonly CMD_SDK_SET_CLIPBOARD_DATA = '/sdk/setClipboardData';
  /**
   * Asked through dispatchWithReturn: the listener answers with a return value, not through a
   * callback as for the two paths above.
   */
  static readonly CMD_SDK_IS_SUPPORT_CLIPBOARD = '/sdk/isSupportClipboard';
  static readonly CMD_SDK_COLLECTION_MODULE_CHECKER_CONFIG = '/sdk/collectionModuleCheckerConfig';
  static readonly CMD_SDK_COLLECTION_MODULE_CHECKER_MORE_GAME_AB_TEST_CONFIG =
    '/sdk/collectionModuleCheckerMoreGameAbTestConfig';
  static readonly CMD_SDK_ON_GAME_START = '/sdk/onGameStart';
  static readonly CMD_SDK_ON_GAME_PAUSE = '/sdk/onGamePause';
  static readonly CMD_SDK_ON_GAME_RESUME = '/sdk/onGameResume';
  static readonly CMD_SDK_ON_SHARE_SHOW = '/sdk/onShareShow';
  /**
   * The letters are swapped in the constant's name only; the path reads onShareAppMessage.
   */
  static readonly CMD_SDK_ON_SAHRE_APP_MESSAGE = '/sdk/onShareAppMessage';
  static readonly CMD_SDK_OPEN_SHARE_DURING_ADV = '/sdk/openShareDuringAdv';
  static readonly CMD_SDK_INIT_USER_LOGIN = '/sdk/initUserLogin';

  // Commands of a partner's SDK.
  static readonly CMD_SDK_QM_LOGIN_REPORT = '/qmsdk/loginReport';
  /**
   * The constants of this group start with CMD_SDK_ like the hooks above, but their paths start
   * with /qmsdk/. A test for the prefix /sdk/ therefore leaves them out.
   */
  static readonly CMD_SDK_QM_REPORT_EVENT = '/qmsdk/reportEvent';
  static readonly CMD_SDK_QM_REPORT_GOLD = '/qmsdk/reportGold';
  static readonly CMD_SDK_QM_SET_ACCOUNT_INFO = '/qmsdk/setAccountInfo';
  static readonly CMD_SDK_QM_GET_OPEN_LEVEL = '/qmsdk/getOpenLevel';
  static readonly CMD_SDK_QM_GET_RECOMMEND_INFO = '/qmsdk/getRecommendInfo';
  static readonly CMD_SDK_QM_GET_SUGGEST_LIST = '/qmsdk/getSuggestList';
  static readonly CMD_SDK_QM_GET_EXCITATION_LIST = '/qmsdk/getExcitationList';
  static readonly CMD_SDK_QM_MPSDK_AD_CLICK = '/qmsdk/mpsdkAdClick';
  static readonly CMD_SDK_QM_MPSDK_CLICK_SYNC = '/qmsdk/mpsdkClickSync';
  static readonly CMD_SDK_QM_GET_USER_DATA_VERSION = '/qmsdk/getUserDataVersion';
  static readonly CMD_SDK_QM_IS_STRONG_FISSION = '/qmsdk/isStrongFission';
  static readonly CMD_SDK_QM_REPORT_VIDEO_TIME_EVENT = '/qmsdk/reportVideoTimeEvent';

  // Priorities on the bus. Disabling removes a registration in place of adding one.
  static readonly PRIORITY_DISABLE = -2;
  /**
   * The last place among the named priorities that still registers: a listener at -1 runs after
   * those at 1 and 2. One step lower, at -2, the same call removes the callback.
   */
  static readonly PRIORITY_NONE = -1;

  // Console output by `i_sdk_debug_mode`: a channel prints from its level on.
  static readonly CONSOLE_OUTPUT_LEVEL_WARN = 1;
  /**
   * Equal to the level for warnings, so both start together. With debug mode 2, warnings, errors
   * and logs print, while inner debug output waits for 3.
   */
  static readonly CONSOLE_OUTPUT_LEVEL_ERROR = 1;
  static readonly CONSOLE_OUTPUT_LEVEL_LOG = 2;
  static readonly CONSOLE_OUTPUT_LEVEL_INNER_DEBUG = 3;
  /** The SDK's own inner logs; follows the debug mode. */
  static B_INNER_DEBUG = false;

  /**
   * In seconds, as the name says; a timer that counts milliseconds needs 30 * 1000 = 30000.
   */
  static readonly COP_RETRY_TIME_SEC = 30;

  // Statistics: record types, actions, limits.
  static readonly STATIS_TYPE_BASE_INFO = '1';
  /**
   * The record types are texts, not numbers: a strict comparison of '2' with 2 is false.
   */
  static readonly STATIS_TYPE_PAY_INFO = '2';
  static readonly STATIS_TYPE_ADV_INFO = '3';
  static readonly STATIS_TYPE_COP_REQUEST = '4';
  static readonly STATIS_TYPE_USER_EVENT = '5';
  static readonly STATIS_TYPE_ONLINE_TIME = '6';
  static readonly STATIS_TYPE_POINT_EVENT = '7';

  /**
   * A number among the statistics values, but neither a record type nor an action name. The
   * spelling REFERANCE belongs to the name that callers have to write.
   */
  static readonly DEFAULT_REFERANCE_BANNER_HEIGHT = 200;
  static readonly STATIS_USER_EVENT_GAME_LEVEL_START = 'gameLevelStart';
  static readonly STATIS_USER_EVENT_GAME_LEVEL_COMPLETE = 'gameLevelComplete';
  static readonly STATIS_USER_EVENT_GAME_COIN_ADD = 'gameCoinAdd';
  static readonly STATIS_USER_EVENT_GAME_COIN_LOST = 'gameCoinLost';
  static readonly STATIS_USER_EVENT_BUY_ACTION = 'buyAction';
  static readonly STATIS_USER_EVENT_ITEM_BUY = 'itemBuy';
  /**
   * Single-field and multi-field common events go under different names, so a count of one leaves
   * out the other.
   */
  static readonly STATIS_USER_EVENT_COMMON_EVENT = 'commonEvent';
  static readonly STATIS_USER_EVENT_COMMON_EVENT_MULTI_FIELD = 'commonEventMultiField';
  static readonly STATIS_USER_EVENT_POINT_EVENT = 'pointEvent';
  /**
   * The name gives no unit, unlike COP_RETRY_TIME_SEC, so check the code that reads it before
   * changing the number.
   */
  static readonly STATIS_UPLOAD_SPAN = 60;
  /**
   * The most that one request may carry: 250 waiting records would need three requests, of 100,
   * 100 and 50.
   */
  static readonly STATIS_UPLOAD_SINGLE_REQUEST_MAX_COUNT = 100;

  // Adverts: texts and codes of failures.
  static readonly ADV_FAIL_TIP_NOAD = '暂时无法播放广告';
  /**
   * Says that the advert is being prepared and asks to try again later, while the text above says
   * that none can be played for now.
   */
  static readonly ADV_FAIL_TIP_BUSY = '广告准备中，请稍后再试';
  /**
   * The failure codes are negative and run from -100 down to -110. Keep new ones outside that
   * range so that they do not take over a meaning in use.
   */
  static readonly ADV_ERR_CODE_CONSECUTIVE_FAIL = -100;
  static readonly ADV_ERR_CODE_CDING = -101;
  static readonly ADV_ERR_CODE_NATIVE_ID_ERROR = -102;
  /**
   * Shares -102 with the code above. A receiver of -102 cannot tell a native id error from a
   * native data error, and a switch over the codes needs one case for both.
   */
  static readonly ADV_ERR_CODE_NATIVE_DATA_ERROR = -102;
  static readonly ADV_ERR_CODE_CAN_NOT_PLAY = -103;
  static readonly ADV_ERR_CODE_NOT_INITED = -104;
  static readonly ADV_ERR_CODE_UNKNOWN = -105;
  static readonly ADV_ERR_CODE_SHARE_NO_CALLBACK = -106;
  static readonly ADV_ERR_CODE_SHARE_FAIL = -107;
  static readonly ADV_ERR_CODE_ADOBJ_NULL = -108;
  /**
   * Separate from -101, the other cool-down code, so a handler that treats cool-downs alike has to
   * name both.
   */
  static readonly ADV_ERR_CODE_ADV_TYPE_CD = -109;
  static readonly ADV_ERR_CODE_ADV_TYPE_DAILY_LIMIT = -110;
}
