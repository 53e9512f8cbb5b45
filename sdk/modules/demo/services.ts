/*
 * Answers the game's requests for services such as sharing, login, rankings, saved data and the
 * clipboard. Most handlers are built by `ask` or `refuse` when the module loads, and the dialog
 * appears when a command arrives; those that need the demo object or the event are written out.
 * Saved user data goes through the storage manager, whereas the clipboard text and the debug mode
 * live on the demo object, so a later command sees what an earlier one left there.
 */
import { QZConst } from '../../core/QZConst';
import type { EventData } from '../../core/QZEventDispatcher';
import { QZStorageManager } from '../../core/QZStorageManager';
import { host } from '../../host';
import { type DemoHandler, outcome } from './handler';

/**
 * Saving and loading share this key. Loading gives an empty text when it is refused or when
 * nothing was saved.
 */
const SAVED_USER_DATA = 'QZModuleQzsdkDemo.userData';

/**
 * Builds the data of a reply from the decision and, where something has to be echoed, from the
 * request.
 */
type Answer = (yes: boolean, request: EventData) => object;

/** Most services ask one question and tell the game how it was answered. */
function ask(question: string, replyPath: string, answer: Answer): DemoHandler {
  // The question comes before the reply is built, so an `Answer` may also act on the decision, as
  // the saving of user data does.
  return (demo, request) => demo.respond(replyPath, answer(demo._confirm(question), request));
}

/** What a page cannot do is said to the player, and the game gets no reply. */
function refuse(name: string): DemoHandler {
  return () => host.alert(`h5 qzsdkv6 暂不支持${name}`);
}

/** Replies that carry nothing but the outcome. */
const plain: Answer = (yes) => outcome(yes);
/**
 * Nothing is filled in here: a `userData` missing from the request is undefined in the reply,
 * while sharing and login send an empty text instead.
 */
const withUserData: Answer = (yes, { userData }) => ({ ...outcome(yes), userData });

/**
 * The `satisfies` at the end checks the entries against `DemoHandler` but leaves the exact command
 * names known to the type.
 */
export const serviceHandlers = {
  onCmdOpenMoreGame: refuse('openMoreGame'),
  onCmdOpenQzMoreGame: refuse('openQzMoreGame'),
  onCmdOpenJf: refuse('openJf'),
  onCmdCallPhone: refuse('CallPhone'),
  onCmdQzWebView: refuse('QzWebView'),
  onCmdExitGame: refuse('ExitGame'),

  /** It goes on to the statistics module, which answers it. */
  onCmdMegadataServer(demo, _request, event) {
    // Without statistics the flag stays as it arrived. This handler sends no reply in either case.
    if (demo.statistics) event.bPropagationStoped = false;
  },

  onCmdOpenShare: ask('模拟分享 确定（成功） 取消（失败）', QZConst.CMD_SHARE_RESULT, (yes, request) => ({
    ...outcome(yes),
    userData: request.userData ?? '',
  })),
  onCmdUseCdkey: ask('模拟使用cdk 确定（成功） 取消（失败）', QZConst.CMD_USE_CDKEY_RESULT, (yes) =>
    yes
      ? { code: 1, data: [{ goodsid: 2, count: 100 }], message: '模拟成功' }
      : { code: 0, message: '模拟失败' },
  ),

  onCmdUserLogin: ask(
    '模拟用户登录 确定（成功） 取消（失败）',
    QZConst.CMD_USER_LOGIN_RESULT,
    (yes, request) => ({ code: Number(yes), userData: request.userData ?? '' }),
  ),
  onCmdUserLoginReport: ask(
    '模拟用户数据上报 确定（成功） 取消（失败）',
    QZConst.CMD_USER_LOGIN_REPORT_RESULT,
    (yes, request) => ({ code: Number(yes), userData: request.userData ?? '' }),
  ),
  onCmdUserIsLogin: ask(
    '模拟用户登录状态 确定（已登录） 取消（未登录）',
    QZConst.CMD_USER_IS_LOGIN_RESULT,
    (yes) => ({ code: Number(yes) }),
  ),
  onCmdLoginOut: ask('模拟用户登出 确定（已登录） 取消（未登录）', QZConst.CMD_LOGIN_OUT_RESULT, (yes) => ({
    code: Number(yes),
  })),

  onCmdSaveRankData: ask(
    '模拟上传排行榜数据 确定（成功） 取消（失败）',
    QZConst.CMD_SAVE_RANK_DATA_RESULT,
    plain,
  ),
  onCmdGetRankData: ask(
    '模拟获取排行榜 确定（成功） 取消（失败）',
    QZConst.CMD_GET_RANK_DATA_RESULT,
    (yes) =>
      yes
        ? { code: 1, msg: '模拟成功', list: { 1: '第一名', 2: '第二名' } }
        : { code: 0, msg: '模拟空白', list: {} },
  ),

  onCmdRecorderGameVideo: ask(
    '模拟录屏行为 确定（成功） 取消（失败）',
    QZConst.CMD_RECORDER_GAME_VIDEO_RESULT,
    (yes, { action }) => ({ ...outcome(yes), action }),
  ),
  onCmdShareGameVideo: ask(
    '模拟分享视频 确定（成功） 取消（失败）',
    QZConst.CMD_SHARE_GAME_VIDEO_RESULT,
    withUserData,
  ),

  onCmdOpenRecommendation: ask(
    '模拟开启交叉推荐 确定（成功） 取消（失败）',
    QZConst.CMD_OPEN_RECOMMENDATION_RESULT,
    plain,
  ),
  onCmdCloseRecommendation: ask(
    '模拟关闭交叉推荐 确定（成功） 取消（失败）',
    QZConst.CMD_CLOSE_RECOMMENDATION_RESULT,
    plain,
  ),

  onCmdSaveUserData: ask(
    '模拟用户存档 确定（成功） 取消（失败）',
    QZConst.CMD_SAVE_USER_DATA_RESULT,
    (yes, { userData }) => {
      // A refusal leaves the earlier save untouched. An agreed save without data overwrites it
      // with an empty text.
      if (yes) QZStorageManager.getInstance().setStorage(SAVED_USER_DATA, userData ?? '');
      return outcome(yes);
    },
  ),
  onCmdGetUserData: ask(
    '模拟获取用户存档 确定（成功） 取消（失败）',
    QZConst.CMD_GET_USER_DATA_RESULT,
    (yes) => ({
      ...outcome(yes),
      userData: (yes && QZStorageManager.getInstance().getStorage(SAVED_USER_DATA)) || '',
    }),
  ),

  onCmdAddGameToMyFavorite: ask(
    '模拟添加到收藏 确定（成功） 取消（失败）',
    QZConst.CMD_ADD_GAME_TO_MY_FAVORITE_RESULT,
    withUserData,
  ),
  onCmdGetUserInfoMsg: ask(
    '模拟微信授权？ 确定（成功） 取消（失败）',
    QZConst.CMD_GET_USER_INFO_MSG_RESULT,
    plain,
  ),
  onCmdInstallShortcut: ask(
    '模拟添加快捷键图标 确定（成功） 取消（失败）',
    QZConst.CMD_INSTALL_SHORTCUT_RESULT,
    withUserData,
  ),

  onCmdSetClipboardData(demo, { clipboardData, userData }) {
    const yes = demo._confirm('模拟设置剪切板内容 确定（成功） 取消（失败）');
    // `onCmdGetClipboardData` reads this field, not the browser's clipboard. A refusal keeps the
    // former text, yet the reply still echoes the text that was asked for.
    if (yes) demo.clipboardData = clipboardData ?? '';
    demo.respond(QZConst.CMD_SET_CLIPBOARD_DATA_RESULT, { ...outcome(yes), clipboardData, userData });
  },
  onCmdGetClipboardData(demo, { userData }) {
    const yes = demo._confirm('模拟获取剪切板内容 确定（成功） 取消（失败）');
    // A refused read gives an empty text even when something is stored.
    const clipboardData = yes ? demo.clipboardData : '';
    demo.respond(QZConst.CMD_GET_CLIPBOARD_DATA_RESULT, { ...outcome(yes), clipboardData, userData });
  },

  onCmdSetQzsdkdemoDebugMode(demo, { debugMode }) {
    // This takes effect without a question and without a reply.
    demo.debugMode = debugMode;
  },
  onCmdAddSubscribe(demo, { templateIds = [], userData }) {
    // No question is asked: the templates requested all come back as subscribed, and a request
    // without any gets an empty list.
    const result = { ...outcome(true), successTemplateIds: templateIds, userData };
    demo.respond(QZConst.CMD_ADD_SUBSCRIBE_RESULT, result);
  },
  onCmdGetShortcutState(demo) {
    // The answer is fixed and does not depend on an earlier `onCmdInstallShortcut`.
    demo.respond(QZConst.CMD_GET_SHORTCUT_STATE_RESULT, { state: 1, bHasPrompt: false });
  },
} satisfies Record<string, DemoHandler>;
