/*
 * Carries the game's clipboard commands to `QZClipboardManager` and sends each outcome back as a
 * reply with code 1 or 0. Both replies leave from the manager's callback and return the `userData`
 * of the request, by which the game can match them. Separately, the version command makes it
 * record in the channel information whether a clipboard is supported.
 */
import { QZClipboardManager } from '../core/QZClipboardManager';
import { QZConst } from '../core/QZConst';
import { type QZEvent, QZEventDispatcher } from '../core/QZEventDispatcher';
import { QZTools } from '../core/QZTools';
import { sdkManager } from '../sdk';
import { QZModuleBase } from './QZModuleBase';

/** The clipboard commands, and the game's knowledge whether there is a clipboard. */
export class QZModuleClipboard extends QZModuleBase {
  override init(): void {
    super.init();
    const bus = QZEventDispatcher.getInstance();
    bus.addListener(QZConst.CMD_SET_CLIPBOARD_DATA, 1, (event) => this.onCmdSetClipboardData(event));
    bus.addListener(QZConst.CMD_GET_CLIPBOARD_DATA, 1, (event) => this.onCmdGetClipboardData(event));
    // This listener does not stop the event, because others still have to handle the version
    // command.
    bus.addListener(QZConst.CMD_SET_VERSION, 1, () => this.onCmdSetVersion());
  }

  private onCmdSetClipboardData(event: QZEvent): void {
    event.stopImmediatePropagation();
    const { clipboardData, userData } = event.data;
    QZClipboardManager.getInstance().setClipboardData(clipboardData, (success) => {
      const result = success ? { code: 1, msg: '保存成功' } : { code: 0, msg: '保存失败' };
      // The reply repeats the text in both cases, so the game sees what was or was not saved.
      sdkManager().response(QZConst.CMD_SET_CLIPBOARD_DATA_RESULT, { ...result, clipboardData, userData });
    });
  }

  private onCmdGetClipboardData(event: QZEvent): void {
    event.stopImmediatePropagation();
    const { userData } = event.data;
    QZClipboardManager.getInstance().getClipboardData((text) => {
      // Empty text counts as a failure just like null: the reply then has code 0 and
      // `clipboardData` null.
      const result = text
        ? { code: 1, msg: '获取成功', clipboardData: text }
        : { code: 0, msg: '获取失败', clipboardData: null };
      sdkManager().response(QZConst.CMD_GET_CLIPBOARD_DATA_RESULT, { ...result, userData });
    });
  }

  /** Runs before the manager answers the same command, so that the answer holds the flag. */
  private onCmdSetVersion(): void {
    const support = QZClipboardManager.getInstance().isSupport();
    sdkManager().channelInfo.isSupportClipboardData = support;
    console.log(
      QZTools.format('QZModuleClipboard.onCmdSetVersion mark isSupportClipboardData = %s', support),
    );
  }
}
