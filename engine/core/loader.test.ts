import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { frame } from './frame';
import { fetchFile, loader } from './loader';

type Answer = () => Response;
const fine: Answer = () => Response.json({ is: 'here' });
const TROUBLES: [string, Answer][] = [
  [
    'a cut',
    () => {
      throw new TypeError('Failed to fetch');
    },
  ],
  ['a 404', () => new Response('', { status: 404 })],
  ['a 503', () => new Response('', { status: 503 })],
  ['a login page', () => new Response('<p>Log in', { headers: { 'Content-Type': 'text/html' } })],
];

/** What the server says to an address. */
let serve: (address: string) => Answer;
const fetch = vi.fn(async (address: string, _options: RequestInit) => serve(address)());
let files = 0;
/** The loader keeps what it has loaded: every test needs files of its own. */
const newFile = () => `file${files++}`;
const failures = () => [...loader.failures.values()].reduce((sum, count) => sum + count, 0);

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  vi.stubGlobal('fetch', fetch);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  loader.register(
    'picture',
    async (address) => (await fetchFile(address)).text(),
    () => 'placeholder',
  );
  loader.witness = 'witness';
  loader.failures.clear();
  fetch.mockClear();
});
afterEach(() => void vi.useRealTimers());

it.each(TROUBLES)('after %s of the whole site, what was asked for once arrives', async (_name, trouble) => {
  serve = () => trouble;
  const answer = vi.fn();
  for (const type of ['json', 'picture', 'sound']) loader.load(newFile(), type, answer);
  await vi.advanceTimersByTimeAsync(6000);
  expect(answer).not.toHaveBeenCalled();
  expect(failures()).toBeGreaterThan(15);
  serve = () => fine;
  await vi.advanceTimersByTimeAsync(300);
  await vi.waitFor(() => expect(answer).toHaveBeenCalledTimes(3));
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
    expect(await Promise.all([load(), load()])).toEqual(['placeholder', 'placeholder']);
    expect(fetch.mock.calls.filter(([address]) => address === file)).toHaveLength(3);
    expect(failures()).toBe(0);
    serve = () => fine;
    expect(await load()).toBe('{"is":"here"}');
  },
);

it.each(TROUBLES)('%s of one data file counts as long as somebody asks for it', async (_name, trouble) => {
  const file = newFile();
  serve = (address) => (address === file ? trouble : fine);
  const pass = (seconds: number) => {
    for (let i = 0; i < seconds * 60; i++) frame.step();
  };
  for (let i = 0; i < 14; i++) {
    expect(await loader.promise(file, 'json')).toBeNull();
    pass(0.3);
  }
  expect(failures()).toBe(16);
  pass(2);
  expect(failures()).toBe(0);
});

it('asks past every cache for the version map, until it comes', async () => {
  serve = () => TROUBLES[3][1];
  const enabled = loader.enableVersions('map.json');
  await vi.advanceTimersByTimeAsync(1000);
  serve = () => () => Response.json({ 'res/a.glb': 'res/a-123.glb' });
  await vi.advanceTimersByTimeAsync(300);
  await enabled;
  expect(fetch).toHaveBeenLastCalledWith('map.json', { cache: 'no-cache' });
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
