/*
 * Checks loading over a bad network: files that a screen needs are asked for until they come,
 * while ornaments are given up so that the game goes on. A stubbed `fetch` reads files from disk,
 * or gives the chosen trouble for addresses that match `spoiled`. A case sets `spoiled`, asks for
 * a file, and lets `live` move frames and faked timers on until `done` is called or the prompt is
 * due.
 */
import { readFileSync } from 'node:fs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loadDesignTables } from '../../dev/tables/loadDesignTables';
import { Node2D, stage } from '../../engine/2d';
import { Node3D } from '../../engine/3d';
import { frame, loader } from '../../engine/core';
import { useDrawing } from './drawing';
import { mgrLoader } from './mgrLoader';

type Answer = (file: Uint8Array<ArrayBuffer>, signal: AbortSignal) => Response | Promise<Response>;
const whole: Answer = (file) => new Response(file);
/**
 * Sends the first half of the file, then leaves the fate of the body to `end`: of 10 bytes, 5
 * arrive before the trouble.
 */
const half = (end: (body: ReadableStreamDefaultController, signal: AbortSignal) => void): Answer => {
  return (file, signal) =>
    new Response(
      new ReadableStream({
        start(body) {
          body.enqueue(file.slice(0, file.length / 2));
          end(body, signal);
        },
      }),
    );
};
/**
 * Two of these end only when the request's signal aborts, so they depend on the loader giving up
 * by itself; without an abort they would stay pending.
 */
const TROUBLES: Record<string, Answer> = {
  'is missing': () => new Response('', { status: 404 }),
  'is never answered': (_file, signal) =>
    new Promise((_, fail) => signal.addEventListener('abort', () => fail(signal.reason))),
  'breaks off': half((body) => body.error(new TypeError('network error'))),
  'stops in the middle': half((body, signal) =>
    signal.addEventListener('abort', () => body.error(signal.reason)),
  ),
};

let view: Node2D;
type Ask = (done: () => void) => void;
type Case = [name: string, file: RegExp, ask: Ask];
type Trial = [name: string, trouble: string, file: RegExp, ask: Ask];
/** What no screen can do without, as screens ask for it. */
const NEEDED: Case[] = [
  ['a table', /danceInfo/, (done) => mgrLoader.Load2dRes('cfg/danceInfo', 'json', view, done)],
  ["a view's file", /vHubScene/, (done) => mgrLoader.Load2dRes('scene/vHubScene', 'prefab', view, done)],
  ['a model', /yinxiang/, (done) => mgrLoader.loadModeWithModeId('yinxiang', done, view)],
];
const ORNAMENTS: Case[] = [
  ['a clip', /idle_01/, (done) => mgrLoader.batchLoadResources([], ['idle-idle_01'], done, view)],
  ['an effect', /e_fire/, (done) => mgrLoader.loadModeWithModeId('e_fire', done, view)],
  ['a sound', /theme/, (done) => mgrLoader.Load2dRes('music/theme.mp3', 'sound', view, done)],
  ['a font', /title/, (done) => loader.load('res/font/title.woff2', 'webfont', done)],
  ['a picture', /rank/, (done) => loader.load('res/font/num_gold.webp', 'image', done)],
];
/**
 * Crosses files with troubles: 3 needed files and 4 troubles make 12 trials, 5 ornaments make 20.
 */
const inEachTrouble = (cases: Case[]) =>
  cases.flatMap(([name, ...rest]) => Object.keys(TROUBLES).map((trouble): Trial => [name, trouble, ...rest]));

/** Game time and real time pass together, until something is true. */
async function live(seconds: number, until = () => false): Promise<void> {
  // A round is a tenth of a second, 6 frames and then 100 ms of timers, so `live(25)` runs at most
  // 250 rounds or 1500 frames. `until` is asked before a round, so a condition that already holds
  // costs no time.
  for (let tenth = 0; tenth < seconds * 10 && !until(); tenth++) {
    for (let step = 0; step < 6; step++) frame.step();
    await vi.advanceTimersByTimeAsync(100);
  }
}
/**
 * Adds up the counts of all entries in `loader.failures`; a sum of 15 is not yet enough, 16 is.
 */
const isPromptDue = () => [...loader.failures.values()].reduce((sum, count) => sum + count, 0) > 15;

let spoiled: { file: RegExp; answer: Answer } | null;

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'setInterval', 'clearInterval'] });
  for (const method of ['log', 'warn'] as const) vi.spyOn(console, method).mockImplementation(() => {});
  vi.stubGlobal('fetch', async (address: string, { signal }: RequestInit) => {
    const answer = spoiled?.file.test(address) ? spoiled.answer : whole;
    return answer(readFileSync(address), signal!);
  });
  useDrawing({ Node3D, root3D: new Node3D() });
  loader.witness = 'res/font/fonts.json';
  loadDesignTables();
  view = stage.root.addChild(new Node2D());
  // The loader keeps what has come: every case begins without it.
  for (const kept of ['loaded', 'missing'] as const) loader[kept].clear();
  mgrLoader.allRess.clear();
});
afterEach(() => {
  view.destroy();
  // Whoever still waits for the next request's turn would wait for ever.
  vi.runOnlyPendingTimers();
  // Real timers return only after the pending fake ones have run, since those can't be run once
  // the fakes are gone.
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

it.each(inEachTrouble(NEEDED))(
  '%s that %s is waited for, with the prompt, and comes',
  async (_name, trouble, file, ask) => {
    spoiled = { file, answer: TROUBLES[trouble] };
    const done = vi.fn();
    ask(done);
    await live(25, isPromptDue);
    expect(isPromptDue()).toBe(true);
    expect(done).not.toHaveBeenCalled();
    // The network recovers only after the prompt was due, so the file's arrival proves that the
    // loader kept asking. The emptied `failures` shows that success also clears the counts.
    spoiled = null;
    await live(15, () => done.mock.calls.length > 0);
    expect(loader.failures.size).toBe(0);
    expect(done).toHaveBeenCalledTimes(1);
  },
);

it.each(inEachTrouble(ORNAMENTS))(
  'the game goes on without %s that %s',
  async (_name, trouble, file, ask) => {
    spoiled = { file, answer: TROUBLES[trouble] };
    const done = vi.fn();
    ask(done);
    await live(35, () => done.mock.calls.length > 0 || isPromptDue());
    // An ornament's `done` must come although its file never arrives whole, and its failures must
    // not reach the prompt's threshold.
    expect(isPromptDue()).toBe(false);
    expect(done).toHaveBeenCalledTimes(1);
  },
);

it('a needed file that nobody waits for any more brings no prompt', async () => {
  const [, file, ask] = NEEDED[2];
  spoiled = { file, answer: TROUBLES['is missing'] };
  ask(() => {});
  await live(5);
  // Destroying the view that the model was asked for is what ends the waiting; the failures
  // counted so far must then be gone within 10 seconds of game time.
  view.destroy();
  await live(10);
  expect(loader.failures.size).toBe(0);
});
