import type { Page } from 'playwright-core';
import { beforeAll, expect } from 'vitest';
import { collectErrors } from '../dev/browser';
import { leaveOutPixels } from '../dev/leaveOutPixels';
import type { SaveRecord } from '../script/qzframework/mgrRecord';
import { useGame } from './playground';

const RECORD = 'record_play37';

/** What leads out of dialogs: buttons, or what stands before them (a box to untick, a story to hear, a gift to open). */
const WAYS_OUT = [
  'buttonClose',
  'buttonGet',
  'buttonget',
  'buttonClaim',
  'buttonSure',
  'buttonTextClose',
  'buttonSkip',
  'buttonSelectItem1',
  'checkBoxAd',
  'spriteGift',
  'buttonSmash',
  'imageBg',
];

/** The first lessons are over; those of single features are not. */
const LAST_GUIDE = 501;
const skipLessons = (record: SaveRecord) => {
  record.mgrGuide = { finishedGuideIds: [LAST_GUIDE] };
};

/** Nothing that chance offers comes in between: neither a golden egg nor a video that she didn't ask for. */
function withoutOffers(record: SaveRecord): void {
  const now = Date.now() / 1000;
  Object.assign(record.mgrRole, { lastEggTime: now, todayEggCount: 100 });
  const events = ['random_gold', 'ad_free_extract_part'];
  const each = (value: number) => Object.fromEntries(events.map((event) => [event, value]));
  record.ad = { lastFinishedTimes: each(now), finishCounts: each(100) };
}

/** Nobody watches, and painting without a graphics card takes all cores: some pictures a second show every fault. */
function paintSeldom(): void {
  const request = window.requestAnimationFrame.bind(window);
  window.requestAnimationFrame = (paint) => window.setTimeout(() => request(paint), 300);
}

/** Firefox and Safari put a bitmap that was cut out of another one wrongly on the graphics card. */
function refuseCutBitmaps(): void {
  const { createImageBitmap } = window;
  const create = (source: ImageBitmapSource, options?: ImageBitmapOptions) => {
    if (source instanceof ImageBitmap) console.error('a bitmap was cut out of another one');
    return createImageBitmap(source, options);
  };
  Object.assign(window, { createImageBitmap: create });
}

/**
 * A page without a game starts anew after some time, which is more than a test has. After two such starts it takes its
 * time again: a busy machine needs it.
 */
export function hurryStart(): void {
  const { setTimeout } = window;
  const isPatient = () => window.twirlvale || history.state?.twirlvaleWait > 2;
  const hurry = (call: () => void, ms: number) => setTimeout(call, isPatient() ? ms : ms / 10);
  Object.assign(window, { setTimeout: hurry });
}

/** No save server runs here, and what a test breaks on purpose is no fault. */
export const faultsIn = (errors: string[]): string[] =>
  errors.filter((text) => !/:8081|Failed to load resource/.test(text));

/** A small phone with the game, and what a player does with it. */
export function usePlayer(playground = useGame()) {
  let page: Page;
  let errors: string[];

  beforeAll(async () => {
    page = await playground.browser.newPage({ viewport: { width: 576, height: 1024 }, hasTouch: true });
    errors = collectErrors(page);
    await page.addInitScript(paintSeldom);
    await page.addInitScript(leaveOutPixels);
    await page.addInitScript(refuseCutBitmaps);
  });

  const play = (seconds: number) => page.evaluate((time) => window.twirlvale.play(time), seconds);
  /** The scene and what is open in it, for the message of a wait in vain. */
  const place = () =>
    page.evaluate(() => [window.twirlvale.scene(), ...window.twirlvale.dialogs()].join(' > '));
  const playUntil = (isTrue: () => Promise<boolean>) =>
    expect.poll(async () => (await play(0.5).then(isTrue)) || place(), { interval: 10 }).toBe(true);
  const isSeen = (name: string) => page.evaluate((node) => window.twirlvale.rect(node) !== null, name);
  const scene = () => page.evaluate(() => window.twirlvale?.scene());
  const isOpen = (name: string) => page.evaluate((node) => window.twirlvale.dialogs().includes(node), name);
  const untilScene = (name: string) => playUntil(async () => (await scene()) === name);
  /** In one look: what closes by itself may be gone at the next one. Tells whether it was there. */
  async function tapIfSeen(name: string): Promise<boolean> {
    const box = await page.evaluate((node) => window.twirlvale.rect(node), name);
    if (box) await page.mouse.click(box.x + box.width / 2, box.y + box.height / 2);
    return box !== null;
  }
  /** What has yet to come, as a dialog's buttons on a busy machine, is waited for. */
  async function tap(name: string): Promise<void> {
    if (!(await tapIfSeen(name))) await playUntil(() => tapIfSeen(name));
  }
  /** Draws a finger from the middle of one node to that of another. */
  async function drag(from: string, to: string): Promise<void> {
    const middles = await page.evaluate(
      (names) =>
        names.map((name) => {
          const { x, y, width, height } = window.twirlvale.rect(name)!;
          return { x: x + width / 2, y: y + height / 2 };
        }),
      [from, to],
    );
    const finger = await page.context().newCDPSession(page);
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', touchPoints: { x: number; y: number }[]) =>
      finger.send('Input.dispatchTouchEvent', { type, touchPoints });
    await touch('touchStart', [middles[0]]);
    await play(0.2);
    await touch('touchMove', [middles[1]]);
    await play(0.2);
    await touch('touchEnd', []);
  }
  const dialogs = () => page.evaluate(() => window.twirlvale.dialogs());
  /** Whatever is open is left by the way that it offers. */
  const closeDialogs = () =>
    playUntil(async () => {
      const top = (await dialogs()).at(-1);
      for (const name of top ? WAYS_OUT : []) if (await tapIfSeen(`${top}/CC_${name}`)) break;
      return !top;
    });
  async function start(): Promise<void> {
    await page.goto(playground.url);
    await page.waitForFunction(() => window.twirlvale?.ready());
  }
  /** The saved record, after the second in which it is written. */
  async function saved(): Promise<SaveRecord> {
    await play(2);
    return page.evaluate((key) => JSON.parse(localStorage.getItem(key)!), RECORD);
  }
  /** Changes what the next start finds; a text is put in as it is. */
  async function rewrite(change: (record: SaveRecord) => unknown): Promise<void> {
    const record = await saved();
    const changed = change(record);
    const text = typeof changed === 'string' ? changed : JSON.stringify(record);
    await store(text);
  }
  /** Away from the game, which would write its own record when it goes. */
  async function store(text: string): Promise<void> {
    await page.goto('about:blank');
    await page.goto(`${playground.url}url_path.json`);
    await page.evaluate(([key, text]) => localStorage.setItem(key, text), [RECORD, text]);
  }
  /** A player who knows the game and has what a new one has, but for `change`. Nothing covers the hub. */
  async function startInHub(change: (record: SaveRecord) => void = skipLessons): Promise<void> {
    const record: SaveRecord = { __version__: 1, mgrRole: { bBorn: true }, stage: {} };
    withoutOffers(record);
    change(record);
    await store(JSON.stringify(record));
    await start();
    await untilScene('vHubScene');
    await play(5);
    await closeDialogs();
  }

  return {
    /** The page is there once tests run. */
    getPage: () => page,
    /** What went wrong in the page, but for what this server hasn't got. */
    getErrors: () => faultsIn(errors),
    play,
    playUntil,
    isSeen,
    scene,
    isOpen,
    untilScene,
    tap,
    tapIfSeen,
    drag,
    dialogs,
    closeDialogs,
    start,
    startInHub,
    saved,
    rewrite,
  };
}
