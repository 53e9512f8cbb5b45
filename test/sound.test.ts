import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { useGame } from './playground';

const playground = useGame();
let page: Page;

declare global {
  interface Window {
    musicDevice?: BaseAudioContext;
  }
}

beforeAll(async () => {
  page = await playground.browser.newPage({ viewport: { width: 576, height: 1024 }, hasTouch: true });
  // Music is what repeats: remember the device that plays it.
  await page.addInitScript(() => {
    const { start } = AudioBufferSourceNode.prototype;
    AudioBufferSourceNode.prototype.start = function (...when) {
      if (this.loop) window.musicDevice = this.context;
      start.apply(this, when);
    };
  });
});

/** The device that plays the music: whether it runs, and for how many seconds it has. */
const music = () =>
  page.evaluate(() => {
    window.inside.frame.step();
    return {
      isHeard: window.musicDevice?.state === 'running',
      seconds: window.musicDevice?.currentTime ?? 0,
    };
  });
const untilHeardAfter = (second: number) =>
  expect.poll(() => music().then(({ isHeard, seconds }) => isHeard && seconds > second)).toBe(true);
const hide = (hidden: boolean) =>
  page.evaluate((value) => {
    Object.defineProperty(document, 'hidden', { configurable: true, value });
    document.dispatchEvent(new Event('visibilitychange'));
  }, hidden);

it('plays music in the first scene, and goes on where it was after the page was hidden', async () => {
  await page.goto(playground.url);
  await page.waitForFunction(() => window.twirlvale?.scene() === 'vBornScene');
  await page.touchscreen.tap(10, 10);
  await untilHeardAfter(0.2);
  await hide(true);
  await expect.poll(music).toMatchObject({ isHeard: false });
  const before = await music();
  await page.waitForTimeout(3000);
  const shownAt = Date.now();
  await hide(false);
  await untilHeardAfter(before.seconds);
  const after = await music();
  const shownFor = (Date.now() - shownAt) / 1000;
  expect(after.seconds - before.seconds).toBeLessThan(shownFor + 1);
});
