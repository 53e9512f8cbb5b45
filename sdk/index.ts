/**
 * The SDK layer: the platform's services behind one door. It knows nothing of the game, and the game meets it
 * only as JSON text.
 *
 * How the game starts and uses it:
 *
 *   setPanelHost(nodes);                 // once the stage stands: 2D nodes for the hidden debug panel
 *   setGameReplyEntries({ java, objc, html5 });
 *   if (QZNativeControllerHtml5.isEnabled()) {
 *     QZNativeControllerHtml5.init(ONHTML5CALLBACK);      // replies: JSON text {cmd, data}
 *     QZNativeControllerHtml5.initQzsdk('null');          // gives {"ret": true}
 *   }
 *   QZNativeControllerHtml5.sendMsgToSdk('{"cmd":"/c/setVersion","data":2}');
 *
 * The version command is answered by "/c/channelInfoResult", as soon as the remote switches are there or after
 * three seconds; every other reply waits behind it. From then on each command is answered under its reply
 * path (`QZConst`), often before `sendMsgToSdk` returns.
 *
 * Who logs or shows what goes to and fro does it through `maskData`: it may hold secrets.
 *
 * Another platform, or a test, replaces clock, storage, network and the rest with `replaceHost` before the
 * start. Servers and credentials are settings of the build (README.md).
 */
export { maskData } from './config/secrets';
export { QZConst } from './core/QZConst';
export { type KeyValueStore, replaceHost, type SdkHost } from './host';
export {
  type LabelStyle,
  type ListOptions,
  type PanelHost,
  type PanelInput,
  type PanelLabel,
  type PanelNode,
  type PointerEventName,
  setPanelHost,
} from './panelHost';
export {
  type GameReplyEntries,
  JAVA_CALLBACK_NAME,
  JAVA_FILE_PATH,
  JAVACALLBACK,
  OC_CALLBACK_NAME,
  OC_FILE_NAME,
  OCCALLBACK,
  ONHTML5CALLBACK,
  QZNativeControllerHtml5,
  setGameReplyEntries,
} from './QZNativeControllerHtml5';
