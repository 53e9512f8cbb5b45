/*
 * Adds the messages of adverts and of the platform to the framework's `Messages` interface, each
 * name with the type of its payload. It works by declaration merging and leaves nothing at run
 * time: the imports are types too, and no payload is checked when it arrives. Most replies pick
 * their fields from one common list, so that a field has the same type wherever it occurs.
 */
import type { Reward } from '../economy/rewardBoxes';
import type { AdEventSuccessData } from './mgrAd';
import type { NativeReply, NativeUserData } from './mgrNativeAdSdk';
import type { JumpList } from './otherGames';
import type { Reply } from './sdkReplies';

/** The fields that replies of the platform have. */
interface ReplyFields {
  /**
   * Unknown because it may come as a number or a text. `mgrAd` reads it with `parseInt`, so 1 and
   * '1' mean the same.
   */
  code?: unknown;
  msg?: string;
  payId: string;
  /**
   * JSON text that went out with the request and comes back with the reply. `mgrAd` finds the
   * waiting request by the serial number in it.
   */
  userData?: string;
  bSuccessful: boolean;
  bLogin: boolean;
  bInit: boolean;
  bHasPrompt: boolean;
  storageData?: string;
  action?: string;
  state: unknown;
  clipboardData?: string;
}
/**
 * `Pick` keeps the optional marks: Fields<'msg' | 'bLogin'> is { msg?: string; bLogin: boolean }.
 * A name that is not in the list fails to compile.
 */
type Fields<Names extends keyof ReplyFields> = Pick<ReplyFields, Names>;

/** What adverts and the platform announce. */
declare module '../../script/qzframework/msgHandler' {
  // Merges only while the interface name and the module path match those of the framework.
  // Declaring a message a second time with another type is an error.
  interface Messages {
    /** A video was seen to its end. */
    MSG_AD_EVENT_SUCCESSD: AdEventSuccessData;
    /** The lottery's light is on a cell, and has stopped on one. */
    MSG_AD_EXTRACT_EFFECT: { index: number };
    MSG_AD_EXTRACT_EFFECT_END: { index: number };
    /**
     * Here `userData` is an object already, not the JSON text of the replies.
     */
    MSG_NATIVE_AD_SDK_CLICK_SUCCESS: { advId: string; userData: NativeUserData };
    MSG_NATIVE_AD_SDK_NATIVE_DATA_REFRESH: { advId: string; userData: NativeUserData };
    MSG_NATIVE_DATA_REFRESH: { advId: string };
    MSG_USER_CLOSE_NATIVE_BANNER: { viewName?: string };
    MSG_SHARE_SUCCESSFUL: undefined;
    MSG_SHARE_VIDEO_SUCCESSFUL: undefined;
    MSG_SDK_INSTALL_SHORT_CUT_SUC: undefined;

    // Replies of the platform
    MSG_NATIVE_CALLBACK: { responseData: { cmd: string; data?: Reply } };
    /**
     * Carries nothing; the flags of the channel are kept in `ChannelInfo`.
     */
    MSG_SDK_CHANNEL_INFO_RESULT: undefined;
    MSG_SDK_LIFE_CYCLE: { lifeCycle: string };
    MSG_SDK_PAY_RESULT: Fields<'code' | 'msg' | 'payId' | 'userData' | 'bSuccessful'> & { orderId?: string };
    MSG_SDK_USE_CDK_SUCCESSFUL: { items: Reward[] };
    MSG_SDK_JUMP_OTHER_GAME_REWARD_RESULT: {
      /**
       * Pairs in the form that `readGoods` takes: ['12', '3'] gives 3 of item 12 if that item is
       * known, while a count of '0' or '1.5' is refused.
       */
      rewards?: [itemId: unknown, count: unknown][];
      userData?: string;
    };
    MSG_ON_OPEN_JUMP_RESULT: JumpList;
    MSG_ON_ADD_SUBSCRIBE_RESULT: { successTempleteIds?: string[]; msg?: string };
    /**
     * Refers to the payment result, so the two payloads cannot drift apart.
     */
    MSG_SDK_PRE_PAY_RESULT: Messages['MSG_SDK_PAY_RESULT'];
    MSG_SDK_SHARE_RESULT: Fields<'bSuccessful' | 'code' | 'msg'>;
    /**
     * Has no `bSuccessful`: `mgrAd` compares `code` with the success code of the event's row.
     */
    MSG_SDK_OPEN_ADV_RESULT: Fields<'code' | 'msg' | 'userData'>;
    MSG_SDK_OPEN_NATIVE_ADV_RESULT: NativeReply;
    MSG_SDK_CLICK_NATIVE_ADV_RESULT: NativeReply;
    MSG_SDK_CLICK_ADV_RESULT: Reply;
    MSG_SDK_ADV_CLOSE_RESULT: Reply;
    MSG_SDK_CLOSE_NATIVE_ADV_RESULT: Reply;
    MSG_SDK_USER_LOGIN_RESULT: Fields<'bSuccessful' | 'userData' | 'code'>;
    MSG_SDK_USER_LOGIN_REPORT_RESULT: Fields<'bSuccessful' | 'userData' | 'code'>;
    MSG_SDK_USER_IS_LOGIN_RESULT: Fields<'bLogin'>;
    MSG_SDK_USER_LOGIN_OUT_RESULT: Fields<'bSuccessful'>;
    /**
     * `mgrAd` keeps this number and refuses video events while it is 0.
     */
    MSG_SDK_ADV_VALID_COUNT: { video: number };
    MSG_SDK_SAVE_RANK_DATA_RESUTL: Fields<'bSuccessful' | 'msg'>;
    MSG_SDK_GET_RANK_DATA_RESULT: Fields<'bSuccessful'>;
    MSG_SDK_RECORD_GAME_VIDEO_RESULT: Fields<'bSuccessful' | 'msg' | 'action'>;
    MSG_SDK_SHARE_VIDEO_RESULT: Fields<'msg' | 'userData' | 'bSuccessful'>;
    MSG_SDK_JUMP_OTHER_GAME_RESULT: Fields<'bSuccessful' | 'msg' | 'userData'>;
    MSG_SDK_WX_GZH_ENTER: Fields<'msg' | 'code' | 'bInit'>;
    MSG_SDK_OPEN_RECOMMEND_RESULT: Fields<'bSuccessful' | 'msg'>;
    MSG_SDK_CLOSE_RECOMEND_RESULT: Fields<'code' | 'bSuccessful' | 'msg'>;
    MSG_SDK_SAVE_USER_DATA_RESULT: Fields<'code' | 'bSuccessful' | 'msg'>;
    MSG_SDK_GET_USER_DATA_RESULT: Fields<'code' | 'bSuccessful' | 'msg' | 'storageData'>;
    MSG_SDK_ADD_GAME_TO_MY_FAVORITE_RESULT: Fields<'code' | 'bSuccessful' | 'userData' | 'msg'>;
    MSG_SDK_GET_USER_INFO_MSG_RESULT: Fields<'code' | 'bSuccessful' | 'msg'>;
    MSG_SDK_APP_SHARE_RESULT: Fields<'code' | 'msg' | 'bSuccessful'>;
    MSG_SDK_INSTALL_SHORTCUT_RESULT: Fields<'code' | 'bSuccessful' | 'msg' | 'userData'>;
    MSG_SDK_GET_SHORTCUT_STATE_RESULT: Fields<'state' | 'bHasPrompt' | 'userData'>;
    MSG_SDK_SET_CLIPBOARD_DATA_RESULT: Fields<'code' | 'msg' | 'bSuccessful' | 'clipboardData' | 'userData'>;
    MSG_SDK_GET_CLIPBOARD_DATA_RESULT: Fields<'code' | 'bSuccessful' | 'msg' | 'clipboardData' | 'userData'>;
  }
}
