import { maskJson } from './config/secrets';
import { QZBase64 } from './core/QZBase64';
import { host } from './host';
import { QZSdkMiddleware } from './QZSdkMiddleware';

/** Names under which the game finds the native controllers, and they the game. */
export const JAVA_FILE_PATH = 'demo/QZNativeController';
export const OC_FILE_NAME = 'QZNativeController';
export const JAVA_CALLBACK_NAME = 'JAVACALLBACK';
export const OC_CALLBACK_NAME = 'OCCALLBACK';

/**
 * The SDK layer in the shape of a native controller: an operation takes one JSON text and returns one, and
 * replies come through the callback, at once or later.
 */
export class QZNativeControllerHtml5 {
  static fOnGameCallback: ((jsonStr: string) => void) | null = null;

  /** The SDK layer runs in the page wherever no native shell brings a controller. */
  static isEnabled(_bLog?: boolean): boolean {
    return !host.hasNativeShell();
  }

  static init(callback: (jsonStr: string) => void): void {
    if (!QZNativeControllerHtml5.isEnabled()) {
      console.warn('QZNativeControllerHtml5.init !isEnabled()');
      return;
    }
    QZNativeControllerHtml5.fOnGameCallback = callback;
    QZSdkMiddleware.registerOnResponseCallback((jsonStr) => QZNativeControllerHtml5.sendMsgToGame(jsonStr));
  }

  static initQzsdk(_jsonStr?: string): string {
    return JSON.stringify({ ret: QZSdkMiddleware.initQzsdk() });
  }

  static sendMsgToSdk(jsonStr: string): string {
    return JSON.stringify({ ret: QZSdkMiddleware.request(jsonStr) });
  }

  static sendMsgToGame(jsonStr: string): void {
    const { fOnGameCallback } = QZNativeControllerHtml5;
    if (typeof fOnGameCallback === 'function') fOnGameCallback(jsonStr);
  }

  static isAllowStartGame(): boolean {
    return QZSdkMiddleware.isAllowStartGame();
  }
}

/** Where the game takes replies, by the kind of controller that sends them. */
export interface GameReplyEntries {
  java(text: string): void;
  objc(text: string): void;
  html5(text: string): void;
}

let entries: GameReplyEntries | null = null;

/** The game says where its replies go before it hands out the three functions below. */
export function setGameReplyEntries(gameReplyEntries: GameReplyEntries): void {
  entries = gameReplyEntries;
}

/** The Android shell calls this page-global function with the Base64 of a reply. */
export function JAVACALLBACK(text: string): void {
  entries?.java(decodeReply(JAVA_CALLBACK_NAME, text));
}

/** The iOS shell calls this one. */
export function OCCALLBACK(text: string): void {
  entries?.objc(decodeReply(OC_CALLBACK_NAME, text));
}

/** Replies in the page come as they are. */
export function ONHTML5CALLBACK(text: string): void {
  console.log('on ONHTML5CALLBACK', maskJson(text));
  entries?.html5(text);
}

function decodeReply(name: string, text: string): string {
  let json = text;
  try {
    json = QZBase64.decode(text);
  } catch {
    console.warn(`${name} decode base64 faild! direct use base64JsonStr`);
  }
  console.log(`on ${name}`, maskJson(json));
  return json;
}
