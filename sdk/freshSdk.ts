import { vi } from 'vitest';
import type { HttpRequest, SdkHost } from './host';

type Reply = { cmd: string; data: any };

interface SentRequest extends HttpRequest {
  answer(status: number | null, body?: string): void;
}

/**
 * A new SDK layer in a world of its own, for tests: a clock that stands still until `vi.advanceTimersByTime`,
 * storage in memory, requests that wait for `answer`, chance that always draws the middle.
 */
export async function freshSdk(parts: Partial<SdkHost> = {}, stored: Record<string, string> = {}) {
  vi.useFakeTimers({ now: new Date(2026, 2, 7, 9, 5, 4) });
  vi.resetModules();
  for (const channel of ['log', 'warn', 'error'] as const) {
    vi.spyOn(console, channel).mockImplementation(() => {});
  }
  const sdk = await import('./index');
  const storage = new Map(Object.entries(stored));
  const requests: SentRequest[] = [];
  const replies: Reply[] = [];
  let onVisibility = (_hidden: boolean) => {};
  sdk.replaceHost({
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
  const controller = sdk.QZNativeControllerHtml5;
  controller.init((text) => replies.push(JSON.parse(text)));

  const send = (cmd: string, data?: unknown) => controller.sendMsgToSdk(JSON.stringify({ cmd, data }));
  return {
    sdk,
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
    bus: async () => (await import('./core/QZEventDispatcher')).QZEventDispatcher.getInstance(),
    manager: async () => (await import('./QZSdkManager')).QZSdkManager.getInstance(),
  };
}
