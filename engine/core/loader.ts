import { frame } from './frame';
import { fetchFile, fetchNow, Refusal, SILENCE, trustCache, turnsAt } from './request';

type Done<T> = (resource: T | null) => void;
type Progress = (share: number) => void;
/** Fetches one resource from its real address; throws when it can't. */
type Fetcher = (address: string, path: string, progress?: Progress) => Promise<unknown>;
/** Makes what is given in place of a file that is missing; null where nothing can stand in for it. */
type StandIn = (path: string) => unknown;

/** Path -> the name under which the site stores it. */
type Versions = Record<string, string>;

/** A file is missing when it has failed so often while the site answered. */
const ATTEMPTS = 3;
/**
 * Milliseconds between two looks at a site that doesn't answer. After these many looks the prompt is there, and they
 * come less and less often: open pages must not keep a site down.
 */
const LOOK_AGAIN = 250;
const SOON = 15;
/** A site that only takes fewer requests answers before so many looks. */
const CUT = 8;
const LONGEST_WAIT = 60_000;
/** What the game can't do without, unless there is a stand-in. Whoever needs it asks again and again. */
const NEEDED = ['json', 'model', 'scene3d'];
/** Milliseconds after which the failures of a needed file that nobody asks for again count no more. */
const FORGET = 5000;
/**
 * What a failure counts for. Silence counts for more: others are over in a moment. The game does without an ornament
 * that is missing, however many are.
 */
const WEIGHTS = { needed: { failure: 1, silence: 8 }, ornament: { failure: 0, silence: 5 } };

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
 *
 * A bad network makes an answer late, never wrong: while the site is out of reach all loads wait, and they go on
 * by themselves when it is back. Only for a file that is missing is the answer a stand-in, or null.
 */
class Loader {
  /** Put in front of every relative address. */
  basePath = '';
  /**
   * A small data file that is known to be there. Asking for it tells a file that is missing from a site that is out
   * of reach. Without one the site counts as answering.
   */
  witness: string | null = null;
  /** Path -> failed attempts, of the files that the game is waiting for. */
  readonly failures = new Map<string, number>();
  /**
   * Files that did not come although the site answered: not there, damaged or blocked; and how often they were asked for.
   */
  readonly missing = new Map<string, number>();
  /** Missing files that were asked for so often that for a while the answer is known. */
  private readonly hopeless = new Set<string>();
  private readonly types = new Map<string, { fetch: Fetcher; standIn?: StandIn }>();
  private readonly loaded = new Map<string, unknown>();
  private readonly waiting = new Map<string, { done: Done<unknown>[]; progress: Progress[] }>();
  private versions: Versions = {};
  private mapPath = '';
  /** Set while the witness is being asked for; tells whether it came at once. */
  private siteCheck: Promise<boolean> | null = null;

  constructor() {
    this.register('json', async (address) => (await fetchFile(address)).json());
    this.register(
      'sound',
      async (address) => (await fetchFile(address)).arrayBuffer(),
      () => new ArrayBuffer(0),
    );
  }

  register(type: string, fetcher: Fetcher, standIn?: StandIn): void {
    this.types.set(type, { fetch: fetcher, standIn });
  }

  /**
   * Later loads ask for the stored name that the map gives to a path. The map keeps its own name from build to
   * build, so no cache may answer for it: an old one would name files that are gone. Who has asked for the map hands
   * it in.
   */
  async enableVersions(mapPath: string, asked?: Promise<Versions | undefined>): Promise<void> {
    this.mapPath = mapPath;
    let map = await Promise.race([asked, new Promise<undefined>((done) => setTimeout(done, SILENCE * 1000))]);
    for (let looks = 1; !map; looks++) {
      try {
        map = await this.fetchMap();
      } catch (error) {
        console.warn(`loader: ${mapPath} did not load:`, String(error));
        await pauseAfter(looks, error);
      }
    }
    this.versions = map;
  }

  /** Whether the site names other files than at the page's start: only a new start finds those. */
  async hasNewVersion(): Promise<boolean> {
    try {
      return JSON.stringify(await this.fetchMap()) !== JSON.stringify(this.versions);
    } catch {
      return false;
    }
  }

  /** Worth it when the device is on the net again, or when the player touches the screen. */
  lookAgainNow(): void {
    for (const goOn of waiting) goOn();
  }

  private async fetchMap(): Promise<Versions> {
    // With "no-cache" some browsers would wait for the page's own request, which may never end.
    return (await fetchNow(this.resolve(this.mapPath), 'reload')).json();
  }

  /** Whether files are on their way, or have failed and are asked for again. */
  get isBusy(): boolean {
    return this.waiting.size > 0 || this.failures.size > 0;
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

  get<T>(path: string, type = 'json'): T | null {
    return (this.loaded.get(keyOf(path, type)) as T | undefined) ?? null;
  }

  /** Forgets a resource; the next load fetches it anew. */
  clear(path: string, type: string): void {
    const resource = this.get<{ destroy?: () => void }>(path, type);
    this.loaded.delete(keyOf(path, type));
    resource?.destroy?.();
  }

  load<T>(path: string, type: string, done?: Done<T>, progress?: Progress): void {
    const key = keyOf(path, type);
    if (this.loaded.has(key)) {
      done?.(this.get<T>(path, type));
      return;
    }
    const others = this.waiting.get(key);
    if (others) {
      if (done) others.done.push(done as Done<unknown>);
      if (progress) others.progress.push(progress);
      return;
    }
    const waiting = { done: done ? [done as Done<unknown>] : [], progress: progress ? [progress] : [] };
    this.waiting.set(key, waiting);
    void this.fetch(path, type, (share) => {
      for (const tell of waiting.progress) tell(share);
    }).then((resource) => {
      this.waiting.delete(key);
      for (const answer of waiting.done) {
        try {
          answer(resource);
        } catch (error) {
          console.error(`loader: what waited for ${path} failed`, error);
        }
      }
    });
  }

  /** `load` for those who would rather await. */
  promise<T>(path: string, type: string): Promise<T | null> {
    return new Promise((done) => this.load<T>(path, type, done));
  }

  private async fetch(path: string, type: string, progress: Progress): Promise<unknown> {
    const kind = this.types.get(type);
    frame.clearAll(path);
    const wasAsked = this.missing.get(path) ?? 0;
    let attempts = wasAsked ? ATTEMPTS - 1 : 0;
    if (this.hopeless.has(path)) {
      attempts = ATTEMPTS;
      this.countFailure(path, null, this.isNeeded(path, type) ? 'needed' : 'ornament');
    }
    while (attempts < ATTEMPTS) {
      try {
        if (!kind) throw new Error(`unknown resource type "${type}"`);
        const address = this.resolve(path);
        const resource = await kind.fetch(address, path, progress);
        trustCache(address);
        this.loaded.set(keyOf(path, type), resource);
        this.failures.delete(path);
        this.missing.delete(path);
        return resource;
      } catch (error) {
        if (!this.failures.has(path) && !this.missing.has(path))
          console.warn(`loader: ${type} ${path} did not load:`, String(error));
        this.countFailure(path, error, this.isNeeded(path, type) ? 'needed' : 'ornament');
        attempts = (await this.untilSiteAnswers()) ? attempts + 1 : 0;
      }
    }
    this.missing.set(path, wasAsked + 1);
    if (wasAsked >= SOON && !this.hopeless.has(path)) {
      this.hopeless.add(path);
      void pauseAfter(wasAsked).then(() => this.hopeless.delete(path));
    }
    if (this.isNeeded(path, type)) frame.once(FORGET, path, () => this.failures.delete(path));
    else this.failures.delete(path);
    return kind?.standIn?.(path) ?? null;
  }

  private isNeeded(path: string, type: string): boolean {
    return NEEDED.includes(type) && !this.types.get(type)?.standIn?.(path);
  }

  private countFailure(path: string, error: unknown, kind: keyof typeof WEIGHTS): void {
    const weight = WEIGHTS[kind][(error as Error | null)?.name === 'AbortError' ? 'silence' : 'failure'];
    this.failures.set(path, (this.failures.get(path) ?? 0) + weight);
  }

  /** Waits until the witness comes; true when it came at the first attempt. */
  untilSiteAnswers(): Promise<boolean> {
    this.siteCheck ??= this.askForWitness().finally(() => {
      this.siteCheck = null;
    });
    return this.siteCheck;
  }

  private async askForWitness(): Promise<boolean> {
    const { witness } = this;
    if (!witness) return true;
    // The game may go over to a copy of the site meanwhile. What waits for this one goes on only when this one answers.
    const address = this.resolve(witness);
    const turns = turnsAt(address);
    await turns.pause();
    for (let looks = 1; ; looks++) {
      try {
        await (await fetchNow(address, 'no-store')).json();
        // What failed meanwhile was the network's fault, and is over.
        if (looks > 1) this.failures.clear();
        turns.goOn(looks > CUT);
        return looks === 1;
      } catch (error) {
        turns.stop();
        this.countFailure(witness, error, 'needed');
        await pauseAfter(looks, error);
      }
    }
  }
}

/** One file can be wanted as two things: a picture for the interface and for a model, say. */
const keyOf = (path: string, type: string) => `${type} ${path}`;

/** Those who wait for the next look at the site. */
const waiting = new Set<() => void>();

/** Waits for the next look; at least as long as the site has asked for. Chance keeps open pages from coming together. */
function pauseAfter(looks: number, error?: unknown): Promise<void> {
  const rest = error instanceof Refusal ? error.rest : 0;
  const wait = Math.min(LOOK_AGAIN * 1.5 ** Math.max(0, looks - SOON), LONGEST_WAIT);
  return new Promise((done) => {
    const goOn = () => {
      waiting.delete(goOn);
      done();
    };
    if (rest <= wait) waiting.add(goOn);
    setTimeout(goOn, Math.max(wait, rest) * (1 + Math.random() / 2));
  });
}

export const loader = new Loader();
