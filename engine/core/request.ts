/** Seconds after which a connection counts as dead when less than this many bytes have come. */
export const SILENCE = 10;
const SIGN_OF_LIFE = 1000;

/** Requests under way at the same time. A browser sends six to most sites; those that can do better get a few more. */
const MOST = 12;
/** Milliseconds between two requests after the first refusal, and at most. */
const SHORTEST_GAP = 100;
const LONGEST_GAP = 1600;
/** What is left of the gap after each file that comes, and what is no gap any more. */
const RECOVERY = 0.98;
const NO_GAP = 20;

/** Milliseconds for which a site may ask to be left alone. */
const LONGEST_REST = 60_000;

/** The site takes no more requests for now, or none at all. */
export class Refusal extends Error {
  constructor(
    reason: string,
    /** Milliseconds for which it has asked to be left alone. */
    readonly rest = 0,
  ) {
    super(reason);
  }
}

/**
 * A file that is refused again goes ahead of the others, each time after a longer quiet. If even that doesn't help, it is
 * the file's fault and not the host's, and no others wait for it.
 */
const isInDoubt = (refusals: number) => refusals > 0 && refusals < 5;

/**
 * Many sites take only so many requests a second, from a whole school perhaps. So all files wait here for their turn:
 * they go at once while the site takes them, and after a refusal with gaps, which shrink until it refuses again.
 */
class Turns {
  private readonly waiting: (() => void)[] = [];
  /** Address -> refusals in a row, of files that have not come since. */
  private readonly refused = new Map<string, number>();
  private underWay = 0;
  private gap = 0;
  private refusals = 0;
  /** Milliseconds without any request ahead of a file that was refused again. */
  private quiet = 0;
  private closings = 0;
  private isClosed = false;
  private isHeld = false;

  /** Keeps all back while the site is out of reach. */
  stop(): void {
    this.isHeld = true;
  }

  /** `afresh`: it was a cut, which says nothing about how much the site takes. */
  goOn(afresh: boolean): void {
    this.isHeld = false;
    if (afresh) {
      this.gap = 0;
      this.refused.clear();
    }
    // Asking whether the site answers was a request too.
    if (this.gap > 0) this.close(Math.max(this.gap, this.quiet));
    this.quiet = 0;
    this.letGo();
  }

  /** Over when the site may take another request. */
  async pause(): Promise<void> {
    if (this.gap > 0) await new Promise((done) => setTimeout(done, this.gap));
  }

  async take<T>(address: string, send: () => Promise<T>): Promise<T> {
    await new Promise<void>((go) => {
      if (isInDoubt(this.refused.get(address) ?? 0)) this.waiting.unshift(go);
      else this.waiting.push(go);
      this.letGo();
    });
    const { refusals } = this;
    try {
      const answer = await send();
      this.refused.delete(address);
      this.gap = this.gap > NO_GAP ? this.gap * RECOVERY : 0;
      return answer;
    } catch (error) {
      if (error instanceof Refusal) {
        const before = this.refused.get(address) ?? 0;
        this.refused.set(address, before + 1);
        // Where one file alone is refused, that file is blocked, or there was one request too many.
        const isLimit = this.gap > 0 || this.refused.size > 1;
        // Those that were under way together count as one.
        if (isLimit && before === 0 && refusals === this.refusals) this.slowDown(error.rest);
        if (isLimit && isInDoubt(before)) this.quiet = this.gap * 2 ** before;
      }
      throw error;
    } finally {
      this.underWay--;
      this.letGo();
    }
  }

  private slowDown(rest: number): void {
    this.refusals++;
    this.gap = Math.min(Math.max(this.gap * 1.5, SHORTEST_GAP), LONGEST_GAP);
    this.close(Math.max(this.gap, rest));
  }

  private letGo(): void {
    while (!this.isHeld && !this.isClosed && this.underWay < MOST && this.waiting.length > 0) {
      this.underWay++;
      this.waiting.shift()!();
      if (this.gap > 0) this.close(this.gap);
    }
  }

  private close(ms: number): void {
    const closing = ++this.closings;
    this.isClosed = true;
    setTimeout(() => {
      if (closing !== this.closings) return;
      this.isClosed = false;
      this.letGo();
    }, ms);
  }
}

const turnsOfHosts = new Map<string, Turns>();

/** Every host has its own limit: an advert's picture that is blocked says nothing about the game's site. */
export function turnsAt(address: string): Turns {
  const host = /^(https?:)?\/\/[^/]+/.exec(address)?.[0] ?? '';
  const turns = turnsOfHosts.get(host) ?? new Turns();
  turnsOfHosts.set(host, turns);
  return turns;
}

/** Bytes that have come, of all files. A browser fetches a few at a time: while those come, the others wait. */
let bytesCome = 0;

/** Ends a request when next to nothing comes any more; the answer ends the watch. */
function watchOver(connection: AbortController): () => void {
  let known = bytesCome;
  let silence = 0;
  // Seconds are counted one by one: a page that stood still meanwhile could not hear anything.
  const listen = setInterval(() => {
    silence++;
    if (bytesCome - known >= SIGN_OF_LIFE) {
      known = bytesCome;
      silence = 0;
    }
    if (silence >= SILENCE) connection.abort();
  }, 1000);
  return () => clearInterval(listen);
}

function joined(pieces: Uint8Array[]): Uint8Array<ArrayBuffer> {
  const whole = new Uint8Array(pieces.reduce((length, piece) => length + piece.length, 0));
  let end = 0;
  for (const piece of pieces) {
    whole.set(piece, end);
    end += piece.length;
  }
  return whole;
}

/** What sites answer that are too busy, or get too much from one address. */
const REFUSALS = [403, 429, 503];

function refusalOf({ status, headers }: Response): Refusal | null {
  if (!REFUSALS.includes(status)) return null;
  const seconds = Number(headers.get('Retry-After')) || 0;
  return new Refusal(String(status), Math.min(seconds * 1000, LONGEST_REST));
}

async function ask(address: string, cache: RequestCache | undefined, signal: AbortSignal): Promise<Response> {
  try {
    return await fetch(address, { cache, signal });
  } catch (error) {
    if (signal.aborted) throw error;
    throw new Refusal(String(error));
  }
}

/** Fetches a whole file now, however slowly it comes; throws unless it is the file that comes. */
export async function fetchNow(address: string, cache?: RequestCache): Promise<Response> {
  const connection = new AbortController();
  const endWatch = watchOver(connection);
  try {
    const response = await ask(address, cache, connection.signal);
    const type = response.headers.get('Content-Type') ?? '';
    if (!response.ok) throw refusalOf(response) ?? new Error(`${response.status} ${response.statusText}`);
    // A network that wants a login answers every request with its own page, and so do some hosts for a lost file.
    if (type.includes('text/html')) throw new Error('a page came instead');
    const reader = response.body!.getReader();
    const pieces: Uint8Array[] = [];
    for (let piece = await reader.read(); !piece.done; piece = await reader.read()) {
      pieces.push(piece.value);
      bytesCome += piece.value.length;
    }
    return new Response(joined(pieces), { headers: { 'Content-Type': type } });
  } finally {
    endWatch();
  }
}

/** Addresses of files that were asked for, until somebody could use what came. */
const unproven = new Set<string>();

/** The file that came from this address is sound: a cache may answer for it again. */
export const trustCache = (address: string): boolean => unproven.delete(address);

/**
 * Fetches a whole file when the site can take another request. Who asks again could not use what came: then no cache may
 * answer, which would have the same damaged file, or the same error, for as long as a year.
 */
export function fetchFile(address: string): Promise<Response> {
  const cache = unproven.has(address) ? 'reload' : undefined;
  unproven.add(address);
  return turnsAt(address).take(address, () => fetchNow(address, cache));
}
