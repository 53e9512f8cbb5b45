import { host, type NativeClass } from '../../engine/core/host';
import { format, Manager, type Messages, Timer } from '../../script/qzframework';
import {
  JAVA_CALLBACK_NAME,
  JAVA_FILE_PATH,
  JAVACALLBACK,
  maskData,
  OC_CALLBACK_NAME,
  OC_FILE_NAME,
  OCCALLBACK,
  ONHTML5CALLBACK,
  QZNativeControllerHtml5,
  setGameReplyEntries,
} from '../../sdk';

/** What answers the game's commands: each operation takes one text and returns one. */
type Controller = (operation: string, text: string) => string | null;

const inPage: Controller = (operation, text) =>
  (QZNativeControllerHtml5 as unknown as Record<string, (text: string) => string>)[operation](text);

function parseReply(jsonStr: string | undefined): unknown {
  try {
    return JSON.parse(jsonStr ?? '');
  } catch {
    console.warn('[warn] mgrNative: a reply is no JSON', maskData(jsonStr));
    return { text: jsonStr };
  }
}

/**
 * The one door between the game and the platform: commands go out as JSON text, replies come back whenever
 * the platform likes. They wait in a queue, so that none is handled inside the call that asked for it.
 * In the native app a class of the app answers, anywhere else the SDK layer in the page.
 */
export class mgrNative extends Manager {
  static bInit = false;
  static bRegisterNativeCallback = false;
  static nativeCallbackPending: unknown[] = [];
  private static javaClass: NativeClass | null = null;
  private static objcClass: NativeClass | null = null;

  /** Called once when the stage stands, before the loading scene opens. */
  static init(): void {
    mgrNative.bInit = true;
    setGameReplyEntries({
      java: mgrNative._onNativeCallbackJava,
      objc: mgrNative._onNativeCallbackObjc,
      html5: mgrNative._onNativeCallbackHtml5,
    });
    Object.assign(globalThis, { [JAVA_CALLBACK_NAME]: JAVACALLBACK, [OC_CALLBACK_NAME]: OCCALLBACK });
    mgrNative.javaClass = host.native?.createClass(JAVA_FILE_PATH) ?? null;
    mgrNative.objcClass = host.native?.createClass(OC_FILE_NAME) ?? null;
    mgrNative.nativeCallbackPending = [];
    if (mgrNative.bRegisterNativeCallback) return;
    mgrNative.bRegisterNativeCallback = true;
    mgrNative.registerNativeCallback();
  }

  static override onLoad(): void {
    super.onLoad();
    Timer.callLoop(1 / 60, mgrNative.onTimer, true);
  }

  /** The controller's immediate answer: `{error}` when it failed, null where there is no controller. */
  static callNative(cmd: string, dataTable?: object | null): unknown {
    const data = dataTable ?? {};
    console.log('mgrNative.callNative', cmd, maskData(data));
    const controller = mgrNative.getController();
    if (!controller) {
      mgrNative.warnOfNoController('callNative');
      return null;
    }
    try {
      return JSON.parse(controller(cmd, JSON.stringify(data)) ?? '');
    } catch (error) {
      console.warn('[warn] mgrNative.callNative', cmd, error);
      return { error };
    }
  }

  /** Whether the game runs in a page or a mini-game host, not in the native app. */
  static _temp_isH5(): boolean {
    return QZNativeControllerHtml5.isEnabled();
  }

  static onNativeCallback(data: unknown): void {
    console.log('mgrNative.onNativeCallback', maskData(data));
    if (data) mgrNative.nativeCallbackPending.push(data);
  }

  static _onNativeCallbackJava(jsonStr?: string): void {
    mgrNative.onNativeCallback(parseReply(jsonStr));
  }

  static _onNativeCallbackObjc(jsonStr?: string): void {
    mgrNative.onNativeCallback(parseReply(jsonStr));
  }

  static _onNativeCallbackHtml5(jsonStr?: string): void {
    mgrNative.onNativeCallback(parseReply(jsonStr));
  }

  /** Delivers all that waits, and what arrives meanwhile. */
  static onTimer(): void {
    if (!mgrNative.bInit) return;
    while (mgrNative.nativeCallbackPending.length > 0) {
      const responseData =
        mgrNative.nativeCallbackPending.shift() as Messages['MSG_NATIVE_CALLBACK']['responseData'];
      mgrNative.sendMsg('MSG_NATIVE_CALLBACK', { responseData });
    }
  }

  private static getController(): Controller | null {
    if (mgrNative._temp_isH5()) return inPage;
    const { javaClass, objcClass } = mgrNative;
    if (host.isAndroid && javaClass) return (operation, text) => javaClass.call(operation, text);
    if (host.isIOS && objcClass) return (operation, text) => objcClass.call(`${operation}:`, text);
    return null;
  }

  private static registerNativeCallback(): void {
    if (mgrNative._temp_isH5()) {
      QZNativeControllerHtml5.init(ONHTML5CALLBACK);
      QZNativeControllerHtml5.initQzsdk('null');
    } else if (host.isAndroid) {
      mgrNative.javaClass?.call('setCallFuncName', JAVA_CALLBACK_NAME);
    } else if (host.isIOS) {
      mgrNative.objcClass?.call('setCallbackName:', JSON.stringify({ callbackName: OC_CALLBACK_NAME }));
    } else {
      mgrNative.warnOfNoController('registerNativeCallback');
    }
  }

  private static warnOfNoController(operation: string): void {
    const text = "[warn] mgrNative.%s, platform = %s, don't have native controller";
    console.warn(format(text, operation, globalThis.navigator?.userAgent ?? 'unknown'));
  }
}
