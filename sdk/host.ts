/**
 * All that the SDK layer needs from the world around it: clock, chance, timers, storage, network, questions
 * to the player, files, and whether the game is on screen. Everything passes through `host`, so a test or a
 * mini-game host replaces any of it with `replaceHost` before the SDK starts.
 */
export interface HttpRequest {
  method: 'GET' | 'POST';
  url: string;
  contentType?: string;
  body?: string;
}

export interface KeyValueStore {
  getItem(key: string): string | null;
  setItem(key: string, value: string): void;
}

type Load = (paths: unknown, ...rest: unknown[]) => unknown;

export interface TracedLoader {
  loadOne: Load;
  loadFolder: Load;
  loadList: Load;
}

export interface SdkHost {
  /** Milliseconds since 1970-01-01 UTC. */
  now(): number;
  /** A random number from 0 up to, but not including, 1. */
  random(): number;
  setInterval(callback: () => void, milliseconds: number): unknown;
  clearInterval(id: unknown): void;
  /** Lasting storage, or null where the platform has none. */
  storage(): KeyValueStore | null;
  /**
   * Sends a request and reports its end once: the HTTP status and the body, or null when no status arrived.
   * The function returned aborts it.
   */
  http(request: HttpRequest, done: (status: number | null, body: string) => void): () => void;
  /** Asks the player and waits for yes or no. */
  confirm(text: string): boolean;
  alert(text: string): void;
  download(fileName: string, text: string): void;
  /** Reports every sign that the game went off the screen or came back; the same news may come twice. */
  watchVisibility(onChange: (hidden: boolean) => void): void;
  /** The loader of an engine that lets its loads be recorded; the game's own does not. */
  tracedLoader(): TracedLoader | null;
  /** True inside the native shell (global object `nativeShell`), which brings a controller of its own. */
  hasNativeShell(): boolean;
}

export const host: SdkHost = {
  now: () => Date.now(),
  random: () => Math.random(),
  setInterval: (callback, milliseconds) => setInterval(callback, milliseconds),
  clearInterval: (id) => clearInterval(id as ReturnType<typeof setInterval>),
  storage: pageStorage,
  http: fetchText,
  confirm: (text) => (typeof confirm === 'function' ? confirm(text) : true),
  alert: (text) => (typeof alert === 'function' ? alert(text) : console.log(text)),
  download: downloadText,
  watchVisibility: watchPage,
  tracedLoader: () => null,
  hasNativeShell: () => 'nativeShell' in globalThis,
};

/** Puts parts of another platform, or of a test, in place of the page's own. */
export function replaceHost(parts: Partial<SdkHost>): void {
  Object.assign(host, parts);
}

function pageStorage(): KeyValueStore | null {
  try {
    return globalThis.localStorage ?? null;
  } catch {
    return null; // a page without the right to store, such as a sandboxed frame
  }
}

/** Scripts of others may have changed the page's address since it came. */
function addressOf(url: string): string {
  const folder = globalThis.window?.twirlvalePage?.folder;
  return folder ? new URL(url, folder).href : url;
}

function fetchText(request: HttpRequest, done: (status: number | null, body: string) => void): () => void {
  const controller = new AbortController();
  const headers = request.contentType ? { 'Content-Type': request.contentType } : undefined;
  const { method, body } = request;
  // A browser would keep an answer for days, where the server doesn't forbid it.
  const send = async () => {
    const options = { method, headers, body, signal: controller.signal, cache: 'no-cache' } as const;
    const reply = await fetch(addressOf(request.url), options);
    return { status: reply.status, body: await reply.text() };
  };
  send().then(
    (reply) => done(reply.status, reply.body),
    () => done(null, ''),
  );
  return () => controller.abort();
}

function downloadText(fileName: string, text: string): void {
  const address = URL.createObjectURL(new Blob([text], { type: 'application/json' }));
  const link = document.createElement('a');
  link.href = address;
  link.download = fileName;
  link.click();
  URL.revokeObjectURL(address);
}

/** Browsers and mini-game hosts differ in what they report, so all sources are heard. */
function watchPage(onChange: (hidden: boolean) => void): void {
  const shown = () => onChange(false);
  const hidden = () => onChange(true);
  watchMiniGameHost(shown, hidden);
  if (typeof document === 'undefined') return;

  const page = document as Document & Record<string, unknown>;
  const property = ['hidden', 'mozHidden', 'msHidden', 'webkitHidden'].find((name) => name in page);
  if (property) {
    const events = ['visibilitychange', 'mozvisibilitychange', 'msvisibilitychange'];
    for (const event of [...events, 'webkitvisibilitychange', 'qbrowserVisibilityChange']) {
      document.addEventListener(event, (e) =>
        onChange(page[property] === true || (e as Event & { hidden?: unknown }).hidden === true),
      );
    }
  } else {
    window.addEventListener('blur', hidden);
    window.addEventListener('focus', shown);
  }
  if (navigator.userAgent.includes('MicroMessenger')) window.addEventListener('focus', shown);
  if ('onpageshow' in window && 'onpagehide' in window) {
    for (const target of [window, document]) {
      target.addEventListener('pageshow', shown);
      target.addEventListener('pagehide', hidden);
    }
  }
}

function watchMiniGameHost(shown: () => void, hidden: () => void): void {
  type MiniGame = { onShow?: (callback: () => void) => void; onHide?: (callback: () => void) => void };
  const { wx, qg } = globalThis as { wx?: MiniGame; qg?: MiniGame };
  for (const runtime of [wx, qg]) {
    runtime?.onShow?.(shown);
    runtime?.onHide?.(hidden);
  }
}
