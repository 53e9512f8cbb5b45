/*
 * Sends the game's commands to the platform and routes its replies. A command becomes {cmd, data}
 * and leaves through mgrNative; a reply comes back as MSG_NATIVE_CALLBACK and goes through
 * cmdCallbacks to its handler, which updates other managers or sends a message. The channel
 * information must arrive before other commands pass, because bInit guards the way out. Statistics
 * reports take the same way, with a filter for the tutorial. Payments and gift codes are requests
 * that stay open until their reply comes.
 */
import { host } from '../../engine/core/host';
import { Const, Manager, mgrRecord, mgrSound } from '../../script/qzframework';
import { type DialogBase, mgrGuide, mgrTip } from '../../script/qzframework/view';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrShop } from '../economy/mgrShop';
import { AwaitedRequest } from './awaitedRequest';
import { readGoods } from './goods';
import { mgrChannel } from './mgrChannel';
import { mgrCop } from './mgrCop';
import { mgrNative } from './mgrNative';
import { type JumpKind, readGames } from './otherGames';
import { announceReplies, isSuccessful, type Reply } from './sdkReplies';

const VERSION = 2;

/** Kinds of adverts, as the platform names them. */
export const ADV_ID = { intert: '1', banner: '2', embed: '3', video: '4', h5: '5' } as const;

/**
 * Data that is undefined vanishes in the JSON, while null stays: openMoreGame sends
 * {"cmd":"/c/openMoreGame"}, getServerRecord sends {"cmd":"/c/getUserData","data":null}. The arrow
 * reads mgrSdk when called, so it may stand above the class.
 */
const send = (name: string, data?: unknown): void => mgrSdk.sendMsgToSdk({ cmd: `/c/${name}`, data });

/**
 * Undefined, the empty text and 0 all become '0', so a report keeps its number of places; 7
 * becomes '7'.
 */
const textOr0 = (value: unknown) => String(value || '0');

/**
 * The game's side of the command protocol with the platform: sends the commands, and hands each reply to the
 * one handler of its path.
 */
export class mgrSdk extends Manager {
  /** The platform has introduced itself; before that it takes nothing but the version. */
  static bInit = false;
  /**
   * Keyed by command path. Registering a path again replaces its handler.
   */
  static cmdCallbacks = new Map<string, (data: Reply) => void>();
  static __back_prompt_dialog: DialogBase | null = null;

  static override onLoad(): void {
    super.onLoad();
    mgrSdk.registerAllCmds();
    mgrSdk.registerListeners({
      MSG_NATIVE_CALLBACK: mgrSdk.onMsgNativeCallback,
      MSG_SDK_LIFE_CYCLE: mgrSdk.onMsgSdkLifeCycle,
    });
    mgrSdk.registerKeyboardListener();
    mgrRecord.cloud = mgrSdk;
  }

  /** Called when the game has loaded: the platform answers with what it is and can do. */
  static onLoadingComplete(): void {
    mgrSdk.setVersion(VERSION);
  }

  static getCopNumberValueByKey(key: string): number {
    return mgrCop.getNumberValue(key);
  }

  static getCopByKey(key: string): string {
    return mgrCop.get(key);
  }

  // ---- commands. None waits: an answer comes as a reply later, with the text in `userData` unchanged.
  // Arguments that are left out are left out of the command too.

  static sendMsgToSdk(params: { cmd: string; data?: unknown }): void {
    // Before the introduction a command is dropped, not queued, and the caller is not told. The
    // immediate answer of callNative is not used; results arrive as replies.
    if (mgrSdk.bInit || params.cmd === '/c/setVersion') mgrNative.callNative('sendMsgToSdk', params);
  }

  static setVersion = (version: number) => send('setVersion', version);

  /**
   * The default '{}' is text that parses to an object, which the handlers of native advert replies
   * insist on.
   */
  static openAdv = (advId: string, userData = '{}', tag?: string) =>
    send('openAdv', { advId, userData, tag });
  static closeAdv = (advId: string, userData = '{}') => send('closeAdv', { advId, userData });
  static clickNativeAdv = (advId: string, userData = '{}', tag?: string) =>
    send('clickNativeAdv', { advId, userData, tag });
  /**
   * closeType is 1 when the player closed the advert herself, 0 when the game did.
   */
  static closeNativeAdv = (advId: string, userData = '{}', bManualClose = false) =>
    send('closeNativeAdv', { advId, closeType: bManualClose ? 1 : 0, userData });

  static openShare = (
    title?: string,
    content?: string,
    url?: string,
    queryMsg = '1',
    imagePath?: string,
    userData = '',
  ) => send('openShare', { title, content, url, imagePath, userData, queryMsg });
  /**
   * The platform sees the command name, not the method name, and the two differ in places, as here
   * with recorderGameVideo. Renaming a method is harmless to the protocol; changing the text is
   * not.
   */
  static recordGameVideo = (action: 'start' | 'stop', isRecordVoice = true, durationTime = 120) =>
    send('recorderGameVideo', { action, isRecordVoice, durationTime });
  static shareGameVideo = (title = '', content = '', imagePath?: string, userData = '{}') =>
    send('shareGameVideo', { title, content, imagePath, userData });

  /** Asks for other games to recommend: one of them, the whole list, or those that reward a visit. */
  static openJump = (gameIndex: string, type: JumpKind, count = 0) =>
    send('openJump', { gameIndex, type, count });
  static jumpOtherGame = (gameIndex: string, type: string, userData = '{}') =>
    send('jumpOtherGame', { gameIndex, type, userData });
  /** The platform's own button for other games, at a place in page pixels. */
  static openCrossRecommend = (left: number, top: number, typeId = 0) =>
    send('openRecommendation', { typeId, style: { left, top } });
  static closeCrossRecommend = () => send('closeRecommendation', null);
  static openQZMoreGame = () => send('openQzMoreGame');

  static installShortcut = (userData = '{}') => send('installShortcut', { userData });
  static getShortcutState = (userData = '{}') => send('getShortcutState', { userData });
  /** Leaves the game by the platform's own way out. */
  static thirdExitGame = () => send('exitGame', {});
  static getServerRecord = () => send('getUserData', null);
  static saveServerRecord = (data: string) => send('saveUserData', { userData: data });

  // Services that platforms offer and no view asks for yet.
  static openMoreGame = () => send('openMoreGame');
  static openMoreWonderful = () => send('jumpLeisureSubject', {});
  static opentChannelMoreGameBox = () => send('openChannelMoreGameBox');
  static callPhone = (phoneNumber: string) => send('callPhone', { phoneNum: phoneNumber });
  static qzWebView = (url: string) => send('qzWebView', { url });
  static megadataServer = (data: unknown) => send('megadataServer', data);
  static userLogin = () => send('userLogin');
  static userLoginReport = (playerLevel: number, coin: number, userData = '{}') =>
    send('userLoginReport', { playerLevel, coin, userData });
  static userIsLogin = () => send('userIsLogin');
  static loginOut = () => send('loginOut');
  static saveRankData = (
    startTime: number,
    endTime: number,
    rankName: string,
    score: number,
    order: number,
  ) => send('saveRankData', { startTime, endTime, rankName, score, order });
  static getRankListSdk = (dataNum: number, rankName: string, order: number, rankType: number) =>
    send('getRankData', { dataNum, rankName, order, rankType });
  static addSubscribe = (templateIds: string[]) => send('addSubscribe', { userData: '', templateIds });
  static addGameToMyFavorite = (typeId: number, content: string) =>
    send('addGameToMyFavorite', { typeId, content, userData: '{}' });
  static getUserInfoMsg = () => send('getUserInfoMsg');
  static setClipboardData = (clipboardData: string, userData = '{}') =>
    send('setClipboardData', { clipboardData, userData });
  static getClipboardData = (userData = '{}') => send('getClipboardData', { userData });

  // ---- statistics: what the player does. A report is a list of texts of which the first names its kind.

  static postMegadata = (data: string[]) => send('postMegadata', data);

  /** While the tutorial runs only its own steps are reported. */
  private static post(...record: string[]): void {
    // Both conditions must hold: all guides finished and none running. Otherwise the report is
    // dropped, not kept for later.
    if (mgrGuide.isAllGuideFinished() && !mgrGuide.isGuiding()) mgrSdk.postMegadata(record);
  }

  /** An activity begins. `bForce` reports it within the tutorial too. */
  static statisOnStageStart(stageName: string | number, reason = '', bForce = false): void {
    const record = ['levelStart', String(stageName), reason];
    if (bForce) mgrSdk.postMegadata(record);
    else mgrSdk.post(...record);
  }

  /** `result`: 1 success, 0 failure. */
  static statisOnStageEnd(stageName: string | number, result: number, reason = ''): void {
    // The platform receives a plain list, so places count: stage 3 won without a reason gives
    // ['levelComplete', '3', '1', '', '0', '0', '0', '0', '0'].
    mgrSdk.post('levelComplete', String(stageName), String(result), reason, '0', '0', '0', '0', '0');
  }

  /** Only changes whose reason is a number are reported. */
  static statisOnAddItemAmount(itemId: number, amountDelta: number, reason: string): void {
    // Written as a negated comparison so that NaN is turned away too: the reason 'cdk' parses to
    // NaN and is skipped, '12' passes. The remote switch must also be a number other than 0; when
    // it is missing it reads as 0 and nothing is reported.
    if (!(Number.parseInt(reason, 10) > 0) || !mgrCop.getNumberValue('b_open_statics_item')) return;
    const direction = amountDelta > 0 ? '1' : '0';
    // The sign travels apart from the amount: a change of -5 is reported as '0' and '5', one of 5
    // as '1' and '5'.
    mgrSdk.post('coinChange', String(itemId), direction, String(Math.abs(amountDelta)), reason);
  }

  static statisCommonEvent(id: string | number, param1?: string | number, param2?: string | number): void {
    mgrSdk.post('commonEvent', String(id), textOr0(param1), textOr0(param2));
  }

  /** A step of the tutorial. */
  static statisGuideEvent(id: string | number, param1?: string | number, param2?: string | number): void {
    // Goes around post(), which would drop it while the tutorial runs.
    mgrSdk.postMegadata(['commonEvent', String(id), textOr0(param1), textOr0(param2)]);
  }

  /** `state`: 1 the offer of a video shows, 2 the video starts. */
  static statisVideoPointEvent(adStatisticsId: string, state: 1 | 2): void {
    mgrSdk.post('videoPointEvent', adStatisticsId, String(state));
  }

  static statisOnItemBought(shopId: string | number, amount: number, reason?: string): void {
    mgrSdk.post('itemBuy', String(shopId), String(Math.abs(amount)), textOr0(reason));
  }

  static statisOnBuyAction(reason: string, shopName: string, result: string | number): void {
    mgrSdk.post('buyAction', textOr0(reason), shopName, String(result));
  }

  // ---- replies

  static registerCmdCallback(cmd: string, callback: (data: Reply) => void): void {
    mgrSdk.cmdCallbacks.set(cmd, callback);
  }

  static registerAllCmds(): void {
    // Can be detached from the class because it names mgrSdk instead of using this. The handlers
    // registered below are called detached as well and must keep to the same style.
    const register = mgrSdk.registerCmdCallback;
    // Comes first: should a path be registered here and again below, the handler below wins.
    announceReplies(register, (...message) => mgrSdk.sendMsg(...message));
    register('/c/channelInfoResult', mgrSdk.sdkback_channelInfoResult);
    register('/c/copInfoResult', (data) => mgrCop.onReceiveSdkCop(data.copInfo));
    register('/c/payResult', mgrSdk.onPayResult);
    register('/c/useCdkey', mgrSdk.onUseCdkey);
    register('/c/lifeCycle', mgrSdk.onLifeCycle);
    // Pause and resume share the key 'sdk', kept apart from the 'lifeCycle' key that onLifeCycle
    // uses.
    register('/c/pauseSound', () => mgrSound.pauseSound('sdk'));
    register('/c/resumeSound', () => mgrSound.resumeSound('sdk'));
    register('/c/megadataServer', (data) =>
      console.log(isSuccessful(data) ? '大数据统计: 成功' : '大数据统计: 失败'),
    );
    register('/c/openJumpResult', (data) => {
      const { type, msg } = data;
      const jumpInfo = readGames(data.jumpInfo);
      if (isSuccessful(data)) mgrSdk.sendMsg('MSG_ON_OPEN_JUMP_RESULT', { jumpInfo, type });
      else console.error('openJumpResult', type, msg);
    });
    register('/c/jumpOtherGameRewardResult', (data) => {
      const { rewards, userData, msg } = data;
      if (isSuccessful(data)) mgrSdk.sendMsg('MSG_SDK_JUMP_OTHER_GAME_REWARD_RESULT', { rewards, userData });
      else console.error('jumpOtherGameRewardResult', msg);
    });
    register('/c/addSubscribeResult', (data) => {
      const { successTempleteIds, msg } = data;
      if (isSuccessful(data)) {
        mgrSdk.sendMsg('MSG_ON_ADD_SUBSCRIBE_RESULT', { successTempleteIds, msg });
        return;
      }
      console.error('addSubscribeResult', msg);
      // The player is told of a failure here; after a success that is left to whoever listens to
      // the message.
      mgrTip.showMsgTip('订阅失败');
    });
  }

  static onMsgNativeCallback(e: { responseData: { cmd: string; data?: Reply } }): void {
    const { cmd, data } = e.responseData;
    // A reply without data is handed on as an empty object, so handlers can read fields without a
    // check.
    mgrSdk.dispatchCmd(cmd, data ?? {});
  }

  static dispatchCmd(cmd: string, data: Reply): void {
    // A reply that was no JSON arrives as {text} without a cmd, finds no handler and ends in the
    // warning below.
    const callback = mgrSdk.cmdCallbacks.get(cmd);
    if (callback) callback(data);
    else console.warn('[warn] mgrSdk.dispatchCmd callback not found! cmd =', cmd);
  }

  /** The platform introduces itself. From now on it takes commands. */
  static sdkback_channelInfoResult(data: Reply): void {
    try {
      mgrCop.onReceiveSdkCop(data.copInfo);
    } catch (error) {
      // Without switches the game is playable; without the rest of the handshake it would stay mute.
      console.warn('[warn] mgrSdk.sdkback_channelInfoResult copInfo', error);
    }
    // bInit is still false during these steps, so any command but setVersion sent from within them
    // would be dropped.
    mgrChannel.setChannelFlags(data);
    mgrChannel.setInterPushConfig(data.jumpInfo);
    mgrShop.setSdkPayInfo(data.payInfo);
    mgrPlayer.setUid(data.uuid);
    Const.sdcardPath = data.sdcardPath;
    Const.packageVersion = data.packageVersion;
    Const.copChannelId = data.copChannelId;
    Const.qzsdkVersion = data.qzsdkVersion;
    Const.cdkChannelId = data.cdkChannelId;
    mgrChannel.setChannelName(data.appName);
    // Set before the message, so that listeners can send commands at once.
    mgrSdk.bInit = true;
    mgrSdk.sendMsg('MSG_SDK_CHANNEL_INFO_RESULT');
  }

  private static onLifeCycle(data: Reply): void {
    // A reply without a state is still announced, with the empty text, and leaves the sound as it
    // is.
    const lifeCycle = data.lifeCycle ?? '';
    mgrSdk.sendMsg('MSG_SDK_LIFE_CYCLE', { lifeCycle });
    if (lifeCycle === 'onPause' || lifeCycle === 'onStop') mgrSound.pauseSound('lifeCycle');
    else if (lifeCycle === 'onResume') mgrSound.resumeSound('lifeCycle');
  }

  // ---- payment and gift codes

  private static readonly payment = new AwaitedRequest('支付中...', '有商品正在支付中，请稍后再购买');
  private static readonly giftCode = new AwaitedRequest('领取中...', '领取中，请稍后再领取');

  static openPay(payId: string, userData = '{}'): void {
    // bInit is tested first: otherwise begin() would open a request whose command sendMsgToSdk
    // then drops, and no reply would come to end it.
    if (mgrSdk.bInit && mgrSdk.payment.begin()) send('openPay', { payId, userData });
  }

  private static onPayResult(data: Reply): void {
    const { payId, userData, code, msg, orderId } = data;
    // Ends the wait whatever the result, so a failed payment closes the request too.
    mgrSdk.payment.end(msg);
    const bSuccessful = isSuccessful(data);
    mgrSdk.sendMsg('MSG_SDK_PAY_RESULT', { payId, userData, code, msg, orderId, bSuccessful });
  }

  static useCdk(cdk: string): void {
    // The same order as in openPay, for the same reason.
    if (!mgrSdk.bInit || !mgrSdk.giftCode.begin()) return;
    send('useCdkey', { userId: mgrPlayer.getUid(), cdkStr: cdk, channelId: 0 });
  }

  private static onUseCdkey(data: Reply): void {
    // This reply carries its text in `message`, where the payment reply uses `msg`.
    mgrSdk.giftCode.end(data.message);
    if (!isSuccessful(data)) return;
    // Anything but a list counts as no goods.
    const entries: (Reply | null)[] = Array.isArray(data.data) ? data.data : [];
    // Null entries are tolerated, and an entry for which readGoods gives nothing adds no item.
    // With one readable entry out of three, items has that one; with none, the success message
    // still goes out with an empty list.
    const items = entries.flatMap((entry) => readGoods(entry?.goodsid, entry?.count) ?? []);
    // Credited before the message goes out, so listeners find the items already added.
    for (const { itemId, amount } of items) mgrPlayer.addItemAmount(itemId, amount, 'cdk');
    mgrSdk.sendMsg('MSG_SDK_USE_CDK_SUCCESSFUL', { items });
  }

  // ---- the back key of the native app

  static registerKeyboardListener(): void {
    if (host.native) host.native.onBackPressed = mgrSdk.onClickBack;
  }

  static onMsgSdkLifeCycle(e: { lifeCycle: string }): void {
    // In the native app the back key may also be reported as a life cycle event; in a page that
    // event is ignored.
    if (e.lifeCycle === 'onBackPressed' && !mgrNative._temp_isH5()) mgrSdk.onClickBack();
  }

  static onClickBack(): void {
    // With a way out of its own the platform takes over at once, without the game's dialog.
    if (mgrChannel._isThirdExit) {
      mgrSdk.thirdExitGame();
      return;
    }
    const prompt = mgrSdk.__back_prompt_dialog;
    // Forgotten before it is closed, so the presses alternate: the first opens the question, the
    // second closes it, the third asks again.
    mgrSdk.__back_prompt_dialog = null;
    if (prompt) {
      prompt.closeDialog();
      return;
    }
    // Runs on cancel. Without it the next press would try to close a dialog that is already gone
    // instead of asking again.
    const forget = () => {
      mgrSdk.__back_prompt_dialog = null;
    };
    const leave = () => host.native?.exit();
    const dialog = mgrTip.alertPrompt2('提示', '是否退出游戏', '取消', '退出游戏', forget, leave);
    mgrSdk.__back_prompt_dialog = dialog ?? null;
  }
}
