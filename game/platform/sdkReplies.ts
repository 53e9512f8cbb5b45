/*
 * Turns replies of the platform into messages of the game by means of two tables.
 * `announceReplies` walks through `ANNOUNCED` and registers one handler for each reply; when the
 * reply comes, the handler builds the payload and sends the message. Fields that need working out
 * come from `DERIVED`, the others are copied under their own name. Nothing is kept between
 * replies, and values are passed on unchecked, so listeners must expect missing or odd ones.
 */
import type { Message, MessageName } from '../../script/qzframework';

/** What the platform sends: nothing of it is checked yet. */
// biome-ignore lint/suspicious/noExplicitAny: it comes from outside
export type Reply = Record<string, any>;

/** A code arrives as a number or as a text; 1 is success. */
export const isSuccessful = (data: Reply): boolean => String(data.code) === '1';

/** Fields of a message that are not a plain field of the reply. */
const DERIVED: Record<string, (data: Reply) => unknown> = {
  bSuccessful: isSuccessful,
  bLogin: isSuccessful,
  // Accepts 1 and '1'. A missing value becomes the text 'undefined' and so counts as false.
  bInit: (data) => String(data.isInitGame) === '1',
  bHasPrompt: (data) => Boolean(data.bHasPrompt),
  storageData: (data) => data.userData,
};

/** Replies that only become a message: its name, and its fields, or all that the reply holds. */
const ANNOUNCED: Record<string, [message: MessageName, fields?: string]> = {
  prePayResult: ['MSG_SDK_PRE_PAY_RESULT', 'code msg payId userData orderId bSuccessful'],
  shareResult: ['MSG_SDK_SHARE_RESULT', 'bSuccessful code msg'],
  openAdvResult: ['MSG_SDK_OPEN_ADV_RESULT'],
  openNativeAdvResult: ['MSG_SDK_OPEN_NATIVE_ADV_RESULT'],
  clickNativeAdvResult: ['MSG_SDK_CLICK_NATIVE_ADV_RESULT'],
  clickAdvResult: ['MSG_SDK_CLICK_ADV_RESULT'],
  closeAdvResult: ['MSG_SDK_ADV_CLOSE_RESULT'],
  closeNativeAdvResult: ['MSG_SDK_CLOSE_NATIVE_ADV_RESULT'],
  userLoginResult: ['MSG_SDK_USER_LOGIN_RESULT', 'bSuccessful userData code'],
  userLoginReportResult: ['MSG_SDK_USER_LOGIN_REPORT_RESULT', 'bSuccessful userData code'],
  userIsLoginResult: ['MSG_SDK_USER_IS_LOGIN_RESULT', 'bLogin'],
  loginOutResult: ['MSG_SDK_USER_LOGIN_OUT_RESULT', 'bSuccessful'],
  advValidCountResult: ['MSG_SDK_ADV_VALID_COUNT'],
  saveRankDataResult: ['MSG_SDK_SAVE_RANK_DATA_RESUTL', 'bSuccessful msg'],
  getRankDataResult: ['MSG_SDK_GET_RANK_DATA_RESULT', 'bSuccessful'],
  recorderGameVideoResult: ['MSG_SDK_RECORD_GAME_VIDEO_RESULT', 'bSuccessful msg action'],
  shareGameVideoResult: ['MSG_SDK_SHARE_VIDEO_RESULT', 'msg userData bSuccessful'],
  jumpOtherGameResult: ['MSG_SDK_JUMP_OTHER_GAME_RESULT', 'bSuccessful msg userData'],
  extraBonus: ['MSG_SDK_WX_GZH_ENTER', 'msg code bInit'],
  openRecommendationResult: ['MSG_SDK_OPEN_RECOMMEND_RESULT', 'bSuccessful msg'],
  closeRecommendationResult: ['MSG_SDK_CLOSE_RECOMEND_RESULT', 'code bSuccessful msg'],
  saveUserDataResult: ['MSG_SDK_SAVE_USER_DATA_RESULT', 'code bSuccessful msg'],
  getUserDataResult: ['MSG_SDK_GET_USER_DATA_RESULT', 'code bSuccessful msg storageData'],
  addGameToMyFavoriteResult: ['MSG_SDK_ADD_GAME_TO_MY_FAVORITE_RESULT', 'code bSuccessful userData msg'],
  getUserInfoMsgResult: ['MSG_SDK_GET_USER_INFO_MSG_RESULT', 'code bSuccessful msg'],
  appShareResult: ['MSG_SDK_APP_SHARE_RESULT', 'code msg bSuccessful'],
  installShortcutResult: ['MSG_SDK_INSTALL_SHORTCUT_RESULT', 'code bSuccessful msg userData'],
  getShortcutStateResult: ['MSG_SDK_GET_SHORTCUT_STATE_RESULT', 'state bHasPrompt userData'],
  setClipboardDataResult: [
    'MSG_SDK_SET_CLIPBOARD_DATA_RESULT',
    'code msg bSuccessful clipboardData userData',
  ],
  getClipboardDataResult: [
    'MSG_SDK_GET_CLIPBOARD_DATA_RESULT',
    'code bSuccessful msg clipboardData userData',
  ],
};

/** Registers a handler for each of these replies, which sends its message. */
export function announceReplies(
  register: (path: string, handler: (data: Reply) => void) => void,
  sendMsg: (...message: Message) => void,
): void {
  // A new reply that only needs announcing takes one more row in the table, and its path is the
  // row's name after `/c/`.
  for (const [name, [message, fields]] of Object.entries(ANNOUNCED)) {
    // Chosen once, at registration. Without a field list the listeners get the reply object
    // itself, with whatever the platform put in it.
    const makePayload = fields ? fieldReader(fields.split(' ')) : (data: Reply) => data;
    // The cast is needed because the name and its payload meet only at run time, where the
    // compiler cannot match them.
    register(`/c/${name}`, (data) => sendMsg(...([message, makePayload(data)] as Message)));
  }
}

/**
 * With the fields 'bSuccessful code msg', a reply of `{ code: '1' }` gives `bSuccessful` true,
 * `code` still the text '1', and `msg` present but undefined. A name found in `DERIVED` wins over
 * a field of the same name in the reply.
 */
const fieldReader = (fields: string[]) => (data: Reply) =>
  Object.fromEntries(fields.map((field) => [field, DERIVED[field] ? DERIVED[field](data) : data[field]]));
