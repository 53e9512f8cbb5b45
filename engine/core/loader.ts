type Done<T = any> = (resource: T | null) => void;
type Progress = (share: number) => void;
/** Fetches one resource from its real address; throws when it can't. */
type Fetcher = (address: string, path: string, progress?: Progress) => Promise<unknown>;

interface ResourceType {
  fetch: Fetcher;
  /** What is given in place of a resource that never comes, after some failures. */
  placeholder?: () => unknown;
}

const FAILURES_BEFORE_PLACEHOLDER = 3;

/** Whether a request got no answer, or none that means anything: the same request may do well later. */
const isNetworkTrouble = (error: unknown): boolean =>
  error instanceof TypeError
    ? /fetch|network|load failed/i.test(error.message)
    : /^(5\d\d|408|429) /.test((error as Error)?.message ?? '');

async function request(address: string): Promise<Response> {
  const response = await fetch(address);
  if (!response.ok) throw new Error(`${response.status} ${response.statusText}`);
  return response;
}

/** File endings of the tables and the files that stand behind them. */
const ENDINGS: [RegExp, string][] = [
  [/^(res\/effect\/.*)\.lh$/, '$1.json'],
  [/\.(lh|ls)$/, '.glb'],
  [/\.(lani|sk)$/, '.json'],
  [/\.ogg$/, '.mp3'],
];

/**
 * Loads resources by logical path and keeps them. A path is fetched once at a time, however many ask;
 * nobody is answered within the call that asks, unless the resource is there already.
 */
class Loader {
  /** Put in front of every relative address. */
  basePath = '';
  /** Path -> failed attempts since it last loaded. */
  readonly failures = new Map<string, number>();
  /** Those of them that fail although the network works: files that are not there, or damaged. */
  readonly missing = new Set<string>();
  /** Resources loaded so far, and how many they were when a path last failed. */
  private successes = 0;
  private readonly successesBefore = new Map<string, number>();
  private readonly types = new Map<string, ResourceType>();
  private readonly loaded = new Map<string, unknown>();
  private readonly waiting = new Map<string, { done: Done[]; progress: Progress[] }>();
  private versions: Record<string, string> = {};

  constructor() {
    this.register('json', async (address) => (await request(address)).json());
    this.register('text', async (address) => (await request(address)).text());
    this.register('buffer', async (address) => (await request(address)).arrayBuffer());
    this.register(
      'sound',
      async (address) => (await request(address)).arrayBuffer(),
      () => new ArrayBuffer(0),
    );
  }

  register(type: string, fetcher: Fetcher, placeholder?: () => unknown): void {
    this.types.set(type, { fetch: fetcher, placeholder });
  }

  /** Later loads ask for the stored name that the map gives to a path. A missing map leaves all names as they are. */
  enableVersions(mapPath: string, done: () => void): void {
    this.load<Record<string, string>>(mapPath, 'json', (map) => {
      this.versions = map ?? {};
      done();
    });
  }

  /** The address that a path is fetched from. */
  resolve(path: string): string {
    if (/^(https?:|data:|blob:|\/\/)/.test(path)) return path;
    const [, file, query = ''] = /^([^?]*)(.*)$/.exec(path)!;
    let stored = file;
    for (const [ending, replacement] of ENDINGS) {
      if (!ending.test(stored)) continue;
      stored = stored.replace(ending, replacement);
      break;
    }
    return this.basePath + (this.versions[stored] ?? stored) + query;
  }

  get<T = any>(path: string): T | null {
    return (this.loaded.get(path) as T | undefined) ?? null;
  }

  /** Forgets a resource; the next load fetches it anew. */
  clear(path: string): void {
    const resource = this.loaded.get(path) as { destroy?: () => void } | undefined;
    this.loaded.delete(path);
    resource?.destroy?.();
  }

  load<T = any>(path: string, type: string, done?: Done<T>, progress?: Progress): void {
    if (this.loaded.has(path)) {
      done?.(this.loaded.get(path) as T);
      return;
    }
    const others = this.waiting.get(path);
    if (others) {
      if (done) others.done.push(done);
      if (progress) others.progress.push(progress);
      return;
    }
    const waiting = { done: done ? [done] : [], progress: progress ? [progress] : [] };
    this.waiting.set(path, waiting);
    void this.fetch(path, type, (share) => {
      for (const tell of waiting.progress) tell(share);
    }).then((resource) => {
      this.waiting.delete(path);
      for (const answer of waiting.done) {
        try {
          answer(resource);
        } catch (error) {
          console.error(`loader: what waited for ${path} failed`, error);
        }
      }
    });
  }

  private async fetch(path: string, type: string, progress: Progress): Promise<any> {
    const kind = this.types.get(type);
    try {
      if (!kind) throw new Error(`unknown resource type "${type}"`);
      const resource = await kind.fetch(this.resolve(path), path, progress);
      this.loaded.set(path, resource);
      this.successes++;
      this.failures.delete(path);
      this.missing.delete(path);
      return resource;
    } catch (error) {
      const failed = (this.failures.get(path) ?? 0) + 1;
      this.failures.set(path, failed);
      console.warn(`loader: ${type} ${path} did not load (${failed}):`, String(error));
      // While the network is down everything fails, and nothing must be given up for that. A request that fails
      // while others do well is different: something on the way blocks this one file.
      const othersDoWell = this.successes > (this.successesBefore.get(path) ?? this.successes);
      this.successesBefore.set(path, this.successes);
      const isMissing = !isNetworkTrouble(error) || (othersDoWell && failed >= FAILURES_BEFORE_PLACEHOLDER);
      this.missing[isMissing ? 'add' : 'delete'](path);
      if (failed < FAILURES_BEFORE_PLACEHOLDER || !isMissing) return null;
      return kind?.placeholder?.() ?? null;
    }
  }
}

export const loader = new Loader();
