import { QZSdkManager } from './QZSdkManager';

/** Between the bridge and the SDK manager: nothing throws across it, and replies leave through it. */
export class QZSdkMiddleware {
  private static fOnResponseCallback: ((jsonStr: string) => void) | null = null;

  static initQzsdk(): boolean {
    return guard(() => QZSdkManager.getInstance().initQzsdk());
  }

  static request(jsonStr: string): boolean {
    return guard(() => QZSdkManager.getInstance().onRequest(jsonStr));
  }

  static isAllowStartGame(): boolean {
    return QZSdkManager.getInstance().isAllowStartGame();
  }

  static registerOnResponseCallback(callback: (jsonStr: string) => void): void {
    QZSdkMiddleware.fOnResponseCallback = callback;
  }

  /** Without a callback the reply is dropped. */
  static onResponse(jsonStr: string): void {
    const callback = QZSdkMiddleware.fOnResponseCallback;
    if (typeof callback === 'function') guard(() => callback(jsonStr));
  }
}

function guard(action: () => void): boolean {
  try {
    action();
    return true;
  } catch (error) {
    console.error('QZSdkMiddleware', error);
    return false;
  }
}
