/*
 * Turns clipboard calls into events on the shared bus and reports back through the caller's
 * callback. When dispatch returns false, no listener has handled the request, and the manager
 * itself calls back with the failure value.
 */
import { QZConst } from './QZConst';
import { QZEventDispatcher } from './QZEventDispatcher';

/** The way to the channel module's clipboard. Without one, reading gives null and writing fails. */
export class QZClipboardManager {
  private static instance: QZClipboardManager | null = null;

  static getInstance(): QZClipboardManager {
    QZClipboardManager.instance ??= new QZClipboardManager();
    return QZClipboardManager.instance;
  }

  /**
   * A callback that is no function ends the call with a warning, before anything reaches the bus.
   */
  getClipboardData(finishCallback: (text: string | null) => void): void {
    if (typeof finishCallback !== 'function') {
      console.warn('QZClipboardManager.getClipboardData finishCallback not a function');
      return;
    }
    const bus = QZEventDispatcher.getInstance();
    if (!bus.dispatch(QZConst.CMD_SDK_GET_CLIPBOARD_DATA, { finishCallback })) finishCallback(null);
  }

  setClipboardData(data: string, finishCallback: (success: boolean) => void): void {
    if (typeof finishCallback !== 'function') {
      console.warn('QZClipboardManager.setClipboardData finishCallback not a function');
      return;
    }
    const bus = QZEventDispatcher.getInstance();
    if (!bus.dispatch(QZConst.CMD_SDK_SET_CLIPBOARD_DATA, { data, finishCallback })) finishCallback(false);
  }

  /**
   * No answer comes back as null, which Boolean turns into false, the same as a listener's own no.
   */
  isSupport(): boolean {
    return Boolean(
      QZEventDispatcher.getInstance().dispatchWithReturn(QZConst.CMD_SDK_IS_SUPPORT_CLIPBOARD, {}),
    );
  }
}
