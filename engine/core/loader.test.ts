import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { frame } from './frame';
import { loader } from './loader';
import { fetchFile, turnsAt } from './request';

type Answer = (signal: AbortSignal) => Response | Promise<Response>;
const fine: Answer = () => Response.json({ is: 'here' });
const broken = (end: (body: ReadableStreamDefaultController, signal: AbortSignal) => void): Answer => {
  return (signal) =>
    new Response(
      new ReadableStream({
        start(body) {
          body.enqueue(new Uint8Array([123]));
          end(body, signal);
        },
      }),
    );
};
const QUICK_TROUBLES: [string, Answer][] = [
  [
    'a cut',
    () => {
      throw new TypeError('Failed to fetch');
    },
  ],
  ['a 404', () => new Response('', { status: 404 })],
  ['a 503', () => new Response('', { status: 503 })],
  ['a login page', () => new Response('<p>Log in', { headers: { 'Content-Type': 'text/html' } })],
  ['a cut in the middle', broken((body) => body.error(new TypeError('network error')))],
];
const TROUBLES: [string, Answer][] = [
  ...QUICK_TROUBLES,
  ['silence', (signal) => new Promise((_, fail) => (signal.onabort = () => fail(signal.reason)))],
  ['silence in the middle', broken((body, signal) => (signal.onabort = () => body.error(signal.reason)))],
  [
    'silence but for a byte a second',
    broken((body, signal) => {
      const trickle = setInterval(() => body.enqueue(new Uint8Array([32])), 1000);
      signal.onabort = () => {
        clearInterval(trickle);
        body.error(signal.reason);
      };
    }),
  ],
];

/** What the server says to an address. */
let serve: (address: string) => Answer;
const fetch = vi.fn(async (address: string, { signal }: RequestInit) => serve(address)(signal!));
let files = 0;
/** The loader keeps what it has loaded: every test needs files of its own. */
const newFile = () => `file${files++}`;
const failures = () => [...loader.failures.values()].reduce((sum, count) => sum + count, 0);
/** Lets real time pass until something has come. */
async function comes<T>(coming: Promise<T>): Promise<T> {
  let hasCome = false;
  void coming.then(() => {
    hasCome = true;
  });
  while (!hasCome) await vi.advanceTimersByTimeAsync(100);
  return coming;
}

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'setInterval', 'clearInterval'] });
  vi.stubGlobal('fetch', fetch);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  loader.register(
    'picture',
    async (address) => (await fetchFile(address)).text(),
    () => 'stand-in',
  );
  loader.witness = 'witness';
  loader.failures.clear();
  turnsAt('').goOn(true);
  fetch.mockClear();
});
afterEach(() => {
  // Whoever still waits for the next request's turn would wait for ever.
  vi.runOnlyPendingTimers();
  vi.useRealTimers();
});

it.each(TROUBLES)('after %s of the whole site, what was asked for once arrives', async (name, trouble) => {
  serve = () => trouble;
  const answer = vi.fn();
  for (const type of ['json', 'picture', 'sound']) loader.load(newFile(), type, answer);
  // By now the prompt is there.
  await vi.advanceTimersByTimeAsync(name.startsWith('silence') ? 25_000 : 6000);
  expect(answer).not.toHaveBeenCalled();
  expect(failures()).toBeGreaterThan(15);
  serve = () => fine;
  await vi.advanceTimersByTimeAsync(10_300);
  expect(answer).toHaveBeenCalledTimes(3);
  expect(answer.mock.calls.flat()).toEqual(
    expect.arrayContaining([{ is: 'here' }, '{"is":"here"}', expect.objectContaining({ byteLength: 13 })]),
  );
  expect(failures()).toBe(0);
});

it.each(TROUBLES)(
  'after %s of one picture, the game does without it until it is there',
  async (_name, trouble) => {
    const file = newFile();
    serve = (address) => (address === file ? trouble : fine);
    const load = () => loader.promise(file, 'picture');
    expect(await comes(Promise.all([load(), load()]))).toEqual(['stand-in', 'stand-in']);
    expect(fetch.mock.calls.filter(([address]) => address === file)).toHaveLength(3);
    expect(failures()).toBe(0);
    serve = () => fine;
    expect(await comes(load())).toBe('{"is":"here"}');
  },
);

it.each(QUICK_TROUBLES)('%s of all pictures at once is no reason for the prompt', async (_name, trouble) => {
  const pictures = Array.from({ length: 20 }, newFile);
  const slowly: Answer = (signal) => new Promise((done) => setTimeout(done, 200)).then(() => trouble(signal));
  serve = (address) => (pictures.includes(address) ? slowly : fine);
  const answer = vi.fn();
  for (const file of pictures) loader.load(file, 'picture', answer);
  for (let most = 0; answer.mock.calls.length < pictures.length; most = Math.max(most, failures())) {
    expect(most).toBeLessThan(15);
    await vi.advanceTimersByTimeAsync(100);
  }
});

it.each(QUICK_TROUBLES)(
  '%s of one data file counts as long as somebody asks for it',
  async (_name, trouble) => {
    const file = newFile();
    serve = (address) => (address === file ? trouble : fine);
    const pass = (seconds: number) => {
      for (let i = 0; i < seconds * 60; i++) frame.step();
    };
    for (let i = 0; i < 14; i++) {
      expect(await comes(loader.promise(file, 'json'))).toBeNull();
      pass(0.3);
    }
    expect(failures()).toBe(16);
    pass(5);
    expect(failures()).toBe(0);
  },
);

it.each<[string, number, Answer]>([
  ['refuses connections beyond ten a second', 10, QUICK_TROUBLES[0][1]],
  ['answers 503 beyond five a second', 5, QUICK_TROUBLES[2][1]],
  ['answers 403 beyond ten a second', 10, () => new Response('', { status: 403 })],
  [
    'wants to be left alone for two seconds after ten requests',
    10,
    () => new Response('', { status: 429, headers: { 'Retry-After': '2' } }),
  ],
])('a site that %s sends all files, in little more time than that takes', async (_what, most, refusal) => {
  const FILES = 100;
  const taken: number[] = [];
  let now = 0;
  serve = () => {
    if (taken.filter((time) => time > now - 1000).length === most) return refusal;
    taken.push(now);
    return fine;
  };
  const all = Promise.all(Array.from({ length: FILES }, () => loader.promise(newFile(), 'picture')));
  let files: unknown[] | null = null;
  void all.then((come) => {
    files = come;
  });
  for (; !files; now += 10) {
    await vi.advanceTimersByTimeAsync(10);
    expect(failures()).toBeLessThan(16);
  }
  expect(files).toEqual(Array(FILES).fill('{"is":"here"}'));
  expect(fetch.mock.calls.length).toBeLessThan(2 * FILES);
  expect(now).toBeLessThan((4 * 1000 * FILES) / most);
});

it('a few files, all refused at first, come one by one from a site that wants a pause between them', async () => {
  let now = 1000;
  let last = 0;
  serve = () => {
    if (now - last < 120) return () => new Response('', { status: 503 });
    last = now;
    return fine;
  };
  const come = vi.fn();
  for (let i = 0; i < 12; i++) loader.load(newFile(), 'picture', come);
  for (; come.mock.calls.length < 12; now += 5) await vi.advanceTimersByTimeAsync(5);
  expect(come.mock.calls.flat()).toEqual(Array(12).fill('{"is":"here"}'));
});

it('a file that is blocked slows down no others', async () => {
  const FILES = 100;
  const blocked = newFile();
  const soon: Answer = (signal) => new Promise((done) => setTimeout(() => done(fine(signal)), 50));
  serve = (address) => (address === blocked ? () => new Response('', { status: 403 }) : soon);
  loader.load(blocked, 'picture');
  const come = vi.fn();
  for (let i = 0; i < FILES; i++) loader.load(newFile(), 'picture', come);
  await vi.advanceTimersByTimeAsync(1000);
  expect(come).toHaveBeenCalledTimes(FILES);
});

it.each([
  ['half a file', () => new Response('{"is":')],
  ['an error', () => new Response('', { status: 404 })],
])('%s that a cache keeps for ever is asked for past it', async (_what, kept) => {
  serve = () => fine;
  const file = newFile();
  fetch.mockImplementation(async (address, { cache }) =>
    address === file && cache !== 'reload' ? kept() : fine(null!),
  );
  expect(await comes(loader.promise(file, 'json'))).toEqual({ is: 'here' });
  fetch.mockImplementation(async (address, { signal }) => serve(address)(signal!));
});

it('what was sound comes from the cache when it is needed again', async () => {
  serve = () => fine;
  const file = newFile();
  for (const _time of ['first', 'later']) {
    await comes(loader.promise(file, 'json'));
    loader.clear(file, 'json');
  }
  expect(fetch.mock.calls.map(([, { cache }]) => cache)).toEqual([undefined, undefined]);
});

it('a cut is over for the page, too, where the game meanwhile fetches from a copy of the site', async () => {
  serve = () => QUICK_TROUBLES[0][1];
  loader.load(newFile(), 'json');
  await vi.advanceTimersByTimeAsync(200);
  loader.basePath = 'https://copy/';
  serve = () => fine;
  const send = vi.fn(async () => {});
  void turnsAt('').take('a script beside the page', send);
  await vi.advanceTimersByTimeAsync(2000);
  loader.basePath = '';
  expect(send).toHaveBeenCalled();
});

it('a site that is down is asked ever less often; a touch asks at once', async () => {
  serve = () => QUICK_TROUBLES[2][1];
  const answer = vi.fn();
  loader.load(newFile(), 'json', answer);
  await vi.advanceTimersByTimeAsync(3_600_000);
  expect(fetch.mock.calls.length).toBeLessThan(120);
  serve = () => fine;
  loader.lookAgainNow();
  await vi.advanceTimersByTimeAsync(1000);
  expect(answer).toHaveBeenCalled();
});

it('waits for a slow file as long as something comes, also where the browser has not asked for it yet', async () => {
  const [slow, queued] = [newFile(), newFile()];
  const trickle: Answer = () => {
    let sent = 0;
    const send = async (body: ReadableStreamDefaultController) => {
      await new Promise((done) => setTimeout(done, 9000));
      if (sent++ < 5) body.enqueue(new TextEncoder().encode('slow'.repeat(250)));
      else body.close();
    };
    return new Response(new ReadableStream({ pull: send }, { highWaterMark: 0 }));
  };
  const late: Answer = () => new Promise((done) => setTimeout(() => done(fine(null!)), 45_000));
  serve = (address) => (address === slow ? trickle : late);
  const both = Promise.all([loader.promise(slow, 'picture'), loader.promise(queued, 'json')]);
  expect(await comes(both)).toEqual(['slow'.repeat(1250), { is: 'here' }]);
  expect(fetch).toHaveBeenCalledTimes(2);
});

it('asks past every cache for the version map, until it comes', async () => {
  serve = () => QUICK_TROUBLES[3][1];
  // The page has asked, too, and never heard.
  const enabled = loader.enableVersions('map.json', new Promise(() => {}));
  await vi.advanceTimersByTimeAsync(11_000);
  serve = () => () => Response.json({ 'res/a.glb': 'res/a-123.glb' });
  await comes(enabled);
  expect(fetch).toHaveBeenLastCalledWith('map.json', expect.objectContaining({ cache: 'reload' }));
  expect(loader.resolve('res/a.lh')).toBe('res/a-123.glb');
});

it.each([
  ['res/model/map/map02.lh', 'res/model/map/map02.glb'],
  ['res/effect/e_fire.lh', 'res/effect/e_fire.json'],
  ['res/clip/idle.lani', 'res/clip/idle.json'],
  ['https://host/a.lh', 'https://host/a.lh'],
])('finds the file behind %s', (path, address) => {
  expect(loader.resolve(path)).toBe(address);
});
