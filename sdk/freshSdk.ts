import { vi } from 'vitest';
import { builtInWithSettings, cConfig } from './config/cConfig';
import { QZConfig } from './config/QZConfig';
import { QZClipboardManager } from './core/QZClipboardManager';
import { type EventData, QZEventDispatcher } from './core/QZEventDispatcher';
import { QZStorageManager } from './core/QZStorageManager';
import { QZTools } from './core/QZTools';
import { type HttpRequest, host, replaceHost, type SdkHost } from './host';
import { QZNativeControllerHtml5 } from './QZNativeControllerHtml5';
import { QZSdkManager } from './QZSdkManager';

/** Tests read whatever the SDK answers. */
type Reply = { cmd: string; data: EventData };

interface SentRequest extends HttpRequest {
  answer(status: number | null, body?: string): void;
}

const pageHost = { ...host };

/** As if the page had just been loaded. */
function forgetEverything(): void {
  const singletons = [QZEventDispatcher, QZSdkManager, QZStorageManager, QZClipboardManager];
  for (const singleton of singletons) Object.assign(singleton, { instance: null });
  Object.assign(QZTools, { pageConsole: null });
  Object.assign(QZConfig, { bInit: false, currConfig: null });
  for (const key of Object.keys(cConfig)) delete cConfig[key];
  Object.assign(cConfig, builtInWithSettings());
}

/**
 * A new SDK layer in a world of its own, for tests: a clock that stands still until `vi.advanceTimersByTime`,
 * storage in memory, requests that wait for `answer`, chance that always draws the middle.
 */
export function freshSdk(parts: Partial<SdkHost> = {}, stored: Record<string, string> = {}) {
  vi.useFakeTimers({ now: new Date(2026, 2, 7, 9, 5, 4) });
  for (const channel of ['log', 'warn', 'error'] as const) {
    vi.spyOn(console, channel).mockImplementation(() => {});
  }
  forgetEverything();
  const storage = new Map(Object.entries(stored));
  const requests: SentRequest[] = [];
  const replies: Reply[] = [];
  let onVisibility = (_hidden: boolean) => {};
  replaceHost({
    ...pageHost,
    random: () => 0.5,
    storage: () => ({
      getItem: (key) => storage.get(key) ?? null,
      setItem: (key, value) => storage.set(key, value),
    }),
    http: (request, done) => {
      requests.push({ ...request, answer: (status, body = '') => done(status, body) });
      return () => {};
    },
    watchVisibility: (onChange) => {
      onVisibility = onChange;
    },
    ...parts,
  });
  const controller = QZNativeControllerHtml5;
  controller.init((text) => replies.push(JSON.parse(text)));

  const send = (cmd: string, data?: unknown) => controller.sendMsgToSdk(JSON.stringify({ cmd, data }));
  return {
    storage,
    requests,
    /** All replies so far; `take` gives those since the last `take`. */
    replies,
    take: () => replies.splice(0),
    send,
    setHidden: (hidden: boolean) => onVisibility(hidden),
    /** Starts the SDK and goes through the handshake, with the switch server answering `switches`. */
    open(switches: string | null = '{}') {
      controller.initQzsdk('null');
      requests[0]?.answer(switches === null ? null : 200, switches ?? '');
      send('/c/setVersion', 2);
      return replies.splice(0);
    },
    bus: () => QZEventDispatcher.getInstance(),
    manager: () => QZSdkManager.getInstance(),
  };
}
