/*
 * Ties the SDK's storage and clipboard commands on the event bus to abstract hooks, which a
 * concrete platform fills in. `init` registers one listener per command, then settles the player's
 * id and copies it into the shared channel information. Storage answers and the clipboard support
 * flag travel back as the event's return value; clipboard reads and writes report through a
 * callback that the event carries.
 */
import { QZConfig } from '../config/QZConfig';
import { QZConst } from '../core/QZConst';
import { QZEventDispatcher } from '../core/QZEventDispatcher';
import { QZStorageManager } from '../core/QZStorageManager';
import { QZTools } from '../core/QZTools';
import { sdkManager } from '../sdk';
import { QZModuleBase } from './QZModuleBase';

/** Stands for the platform that publishes the game: its storage, its clipboard, the player's id there. */
export abstract class QZChannelModuleBase extends QZModuleBase {
  /**
   * Empty until `init` has run, so a subclass may read it only after `super.init()`.
   */
  sdkUserId = '';

  /** At once: the game waits for no promise here. */
  abstract _hook_getStorage(key: string): string | null;
  abstract _hook_setStorage(key: string, data: string): void;
  abstract _hook_getClipboardData(finishCallback: (text: string | null) => void): void;
  abstract _hook_setClipboardData(clipboardData: string, finishCallback: (success: boolean) => void): void;
  abstract _hook_isSupportClipboard(): boolean;

  override init(): void {
    super.init();
    const bus = QZEventDispatcher.getInstance();
    bus.addListener(QZConst.CMD_SDK_GET_STORAGE, QZConst.PRIORITY_NONE, (event) => {
      event.setReturnValue(this._hook_getStorage(event.data.key));
    });
    bus.addListener(QZConst.CMD_SDK_SET_STORAGE, QZConst.PRIORITY_NONE, (event) => {
      this._hook_setStorage(event.data.key, event.data.data);
      event.stopImmediatePropagation();
    });
    bus.addListener(QZConst.CMD_SDK_GET_CLIPBOARD_DATA, QZConst.PRIORITY_NONE, (event) => {
      // The callback comes from the sender, so the hook may call it later than this listener
      // returns.
      this._hook_getClipboardData(event.data.finishCallback);
      event.stopImmediatePropagation();
    });
    bus.addListener(QZConst.CMD_SDK_SET_CLIPBOARD_DATA, QZConst.PRIORITY_NONE, (event) => {
      this._hook_setClipboardData(event.data.data, event.data.finishCallback);
      event.stopImmediatePropagation();
    });
    bus.addListener(QZConst.CMD_SDK_IS_SUPPORT_CLIPBOARD, QZConst.PRIORITY_NONE, (event) => {
      event.setReturnValue(this._hook_isSupportClipboard());
      event.stopImmediatePropagation();
    });
    // The id has to be settled first, or the channel information would receive the empty text.
    this.genSdkUserId();
    sdkManager().channelInfo._sdkUserId = this.sdkUserId;
  }

  /** The id made at the first start serves as long as the platform's storage keeps it. */
  genSdkUserId(): void {
    const gameId = QZConfig.getText('s_sdk_cop_game_id');
    // The key holds the game id, so games that share one storage keep separate ids: game 7 uses
    // "mUserId_7".
    const key = QZTools.format('mUserId_%s', gameId);
    const stored = QZStorageManager.getInstance().getStorage(key);
    if (typeof stored === 'string' && stored !== '') {
      this.sdkUserId = stored;
      return;
    }
    const channelId = QZConfig.getText('s_sdk_cop_channel_id');
    // Game, random part and channel in this order. A stored id is returned above unchanged, so it
    // keeps the channel it was made under even if that setting changes later.
    this.sdkUserId = QZTools.format('%s_%s_%s', gameId, QZTools.createRandomUserId(), channelId);
    QZStorageManager.getInstance().setStorage(key, this.sdkUserId);
  }
}
