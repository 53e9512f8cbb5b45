/** A class of the native app that takes and returns text. */
export interface NativeClass {
  call(method: string, text: string): string | null;
}

/** What the native app puts into the page before the game starts. */
export interface NativeShell {
  os: string;
  createClass(pathOrName: string): NativeClass;
  onBackPressed: (() => void) | null;
  exit(): void;
  openWebView(url: string, left: number, top: number, width: number, height: number, option: boolean): void;
  closeWebView(): void;
}

/** The part of a mini-game host's global object that the game uses itself. */
interface MiniGameHost {
  onShow?(callback: () => void): void;
  onHide?(callback: () => void): void;
}

/** What a page, a native shell or a mini-game host may have put into the global object. */
interface Globals extends Partial<Pick<Window, 'navigator' | 'document' | 'location' | 'addEventListener'>> {
  nativeShell?: NativeShell;
  swan?: MiniGameHost;
  wx?: MiniGameHost;
  loadRuntime?(): MiniGameHost;
}

const page: Globals = globalThis;
const agent = () => page.navigator?.userAgent ?? '';

/** Web pages inside the hosts' apps have these globals too, without the callbacks of a game. */
const isGameHost = (global: MiniGameHost | undefined) => Boolean(global?.onShow && global.onHide);

function miniGameHost(): MiniGameHost | null {
  const found = [page.swan, page.wx].find(isGameHost);
  return found ?? (typeof page.loadRuntime === 'function' ? page.loadRuntime() : null);
}

/** Where the game runs. Everything is asked at the moment of the call: hosts set their globals late. */
export const host = {
  get native(): NativeShell | null {
    return page.nativeShell ?? null;
  },
  get isAndroid(): boolean {
    return host.native ? /android/i.test(host.native.os) : /android/i.test(agent());
  },
  get isIOS(): boolean {
    return host.native ? /ios/i.test(host.native.os) : /iphone|ipad|ipod/i.test(agent());
  },
  /** A desktop computer's browser. */
  get isPC(): boolean {
    return !host.native && !/android|iphone|ipad|ipod|mobile/i.test(agent());
  },
  get miniGame(): MiniGameHost | null {
    return miniGameHost();
  },
  get isBaidu(): boolean {
    return Boolean(page.swan);
  },
  /** Whether the browser would first ask the player if the page may talk to programs on her device. */
  async asksForThisDevice(): Promise<boolean> {
    // Nobody is asked for a page that comes from there.
    if (/^(localhost|127\.0\.0\.1|\[::1\])$/.test(page.location?.hostname ?? '')) return false;
    try {
      const answer = await page.navigator!.permissions.query({ name: 'loopback-network' as PermissionName });
      return answer.state === 'prompt';
    } catch {
      // A browser that doesn't know this permission never asks for it.
      return false;
    }
  },
  /** Starts the game anew, where it runs in a page. */
  restart(): void {
    page.location?.reload?.();
  },
  /** Calls back each time the player returns to the game. */
  onShow(callback: () => void): void {
    miniGameHost()?.onShow?.(callback);
    page.document?.addEventListener('visibilitychange', () => {
      if (!document.hidden) callback();
    });
  },
  /** Calls back each time the game goes out of sight: the last moment to save. */
  onHide(callback: () => void): void {
    miniGameHost()?.onHide?.(callback);
    page.document?.addEventListener('visibilitychange', () => {
      if (document.hidden) callback();
    });
    page.addEventListener?.('pagehide', callback);
  },
};
