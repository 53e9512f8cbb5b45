import { host } from '../../engine/core/host';
import { Const, mgrRecord, mgrSound, time } from '../../script/qzframework';
import { type DialogBase, mgrTip } from '../../script/qzframework/view';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrShop } from '../economy/mgrShop';
import { readGoods } from './goods';
import { mgrChannel } from './mgrChannel';
import { mgrCop } from './mgrCop';
import { mgrNative } from './mgrNative';
import { announceReplies, isSuccessful, type Reply } from './sdkReplies';
import { SdkStatistics } from './sdkStatistics';

const VERSION = 2;
/** A platform that never answers must not keep the player from buying for good. */
const ANSWER_SECONDS = 120;
const isPending = (since: number) => Math.abs(time() - since) < ANSWER_SECONDS;

/**
 * The game's side of the command protocol with the platform: sends the commands, and hands each reply to the
 * one handler of its path.
 */
export class mgrSdk extends SdkStatistics {
  static cmdCallbacks = new Map<string, (data: Reply) => void>();
  static __back_prompt_dialog: DialogBase | null = null;
  /** When the payment and the gift code began that still wait for their answer; 0 when none does. */
  private static payTime = 0;
  private static cdkTime = 0;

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

  // ---- replies

  static registerCmdCallback(cmd: string, callback: (data: Reply) => void): void {
    mgrSdk.cmdCallbacks.set(cmd, callback);
  }

  static registerAllCmds(): void {
    const register = mgrSdk.registerCmdCallback;
    announceReplies(register, (...message) => mgrSdk.sendMsg(...message));
    register('/c/channelInfoResult', mgrSdk.sdkback_channelInfoResult);
    register('/c/copInfoResult', (data) => mgrCop.onReceiveSdkCop(data.copInfo));
    register('/c/payResult', mgrSdk.onPayResult);
    register('/c/useCdkey', mgrSdk.onUseCdkey);
    register('/c/lifeCycle', mgrSdk.onLifeCycle);
    register('/c/pauseSound', () => mgrSound.pauseSound('sdk'));
    register('/c/resumeSound', () => mgrSound.resumeSound('sdk'));
    register('/c/megadataServer', (data) =>
      console.log(isSuccessful(data) ? '大数据统计: 成功' : '大数据统计: 失败'),
    );
    register('/c/openJumpResult', (data) => {
      const { jumpInfo, type, msg } = data;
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
      mgrTip.showMsgTip('订阅失败');
    });
  }

  static onMsgNativeCallback(e: { responseData: { cmd: string; data?: Reply } }): void {
    const { cmd, data } = e.responseData;
    mgrSdk.dispatchCmd(cmd, data ?? {});
  }

  static dispatchCmd(cmd: string, data: Reply): void {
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
    mgrChannel.setChannelFlags(data);
    mgrChannel.setInterPushConfig(data.jumpInfo ?? []);
    mgrShop.setSdkPayInfo(data.payInfo);
    mgrPlayer.setUid(data.uuid);
    Const.sdcardPath = data.sdcardPath;
    Const.packageVersion = data.packageVersion;
    Const.copChannelId = data.copChannelId;
    Const.qzsdkVersion = data.qzsdkVersion;
    Const.cdkChannelId = data.cdkChannelId;
    mgrChannel.setChannelName(data.appName);
    mgrSdk.bInit = true;
    mgrSdk.sendMsg('MSG_SDK_CHANNEL_INFO_RESULT');
  }

  private static onLifeCycle(data: Reply): void {
    const lifeCycle = data.lifeCycle ?? '';
    mgrSdk.sendMsg('MSG_SDK_LIFE_CYCLE', { lifeCycle });
    if (lifeCycle === 'onPause' || lifeCycle === 'onStop') mgrSound.pauseSound('lifeCycle');
    else if (lifeCycle === 'onResume') mgrSound.resumeSound('lifeCycle');
  }

  // ---- payment and gift codes

  static openPay(payId: string, userData = '{}'): void {
    if (isPending(mgrSdk.payTime)) {
      mgrTip.showMsgTip('有商品正在支付中，请稍后再购买');
      return;
    }
    if (mgrSdk.bInit) mgrSdk.payTime = time();
    mgrTip.openWaitingDialog('提示', '支付中...');
    mgrSdk.sendMsgToSdk({ cmd: '/c/openPay', data: { payId, userData } });
  }

  private static onPayResult(data: Reply): void {
    mgrSdk.payTime = 0;
    mgrTip.closeWaitingDialog();
    const { payId, userData, code, msg } = data;
    if (msg) mgrTip.showMsgTip(msg);
    mgrSdk.sendMsg('MSG_SDK_PAY_RESULT', { payId, userData, code, msg, bSuccessful: isSuccessful(data) });
  }

  static useCdk(cdk: string): void {
    if (isPending(mgrSdk.cdkTime)) {
      mgrTip.showMsgTip('领取中，请稍后再领取');
      return;
    }
    if (mgrSdk.bInit) mgrSdk.cdkTime = time();
    mgrTip.openWaitingDialog('提示', '领取中...');
    const data = { userId: mgrPlayer.getUid(), cdkStr: cdk, channelId: 0 };
    mgrSdk.sendMsgToSdk({ cmd: '/c/useCdkey', data });
  }

  private static onUseCdkey(data: Reply): void {
    mgrSdk.cdkTime = 0;
    mgrTip.closeWaitingDialog();
    if (data.message) mgrTip.showMsgTip(data.message);
    if (!isSuccessful(data)) return;
    const entries: (Reply | null)[] = Array.isArray(data.data) ? data.data : [];
    const items = entries.flatMap((entry) => readGoods(entry?.goodsid, entry?.count) ?? []);
    for (const { itemId, amount } of items) mgrPlayer.addItemAmount(itemId, amount, 'cdk');
    mgrSdk.sendMsg('MSG_SDK_USE_CDK_SUCCESSFUL', { items });
  }

  // ---- the back key of the native app

  static registerKeyboardListener(): void {
    if (host.native) host.native.onBackPressed = mgrSdk.onClickBack;
  }

  static onMsgSdkLifeCycle(e: { lifeCycle: string }): void {
    if (e.lifeCycle === 'onBackPressed' && !mgrNative._temp_isH5()) mgrSdk.onClickBack();
  }

  static onClickBack(): void {
    if (mgrChannel._isThirdExit) {
      mgrSdk.thirdExitGame();
      return;
    }
    const prompt = mgrSdk.__back_prompt_dialog;
    mgrSdk.__back_prompt_dialog = null;
    if (prompt) {
      prompt.closeDialog();
      return;
    }
    const forget = () => {
      mgrSdk.__back_prompt_dialog = null;
    };
    const leave = () => host.native?.exit();
    const dialog = mgrTip.alertPrompt2('提示', '是否退出游戏', '取消', '退出游戏', forget, leave);
    mgrSdk.__back_prompt_dialog = dialog ?? null;
  }
}
