import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { usePlayground } from './playground';

const playground = usePlayground();
let page: Page;

beforeAll(async () => {
  page = await playground.browser.newPage({ viewport: { width: 576, height: 1024 }, hasTouch: true });
  // Music is what repeats: remember the device that plays it.
  await page.addInitScript(`{
    const { start } = AudioBufferSourceNode.prototype;
    AudioBufferSourceNode.prototype.start = function (...when) {
      if (this.loop) window.musicDevice = this.context;
      start.apply(this, when);
    };
  }`);
});

/** The clock of the device that plays the music; null while none is heard. */
const musicTime = () =>
  page.evaluate<number | null>(`import('/engine/core/index.ts').then(({ frame }) => {
    frame.step();
    return window.musicDevice?.state === 'running' ? musicDevice.currentTime : null;
  })`);
const hide = (hidden: boolean) =>
  page.evaluate((value) => {
    Object.defineProperty(document, 'hidden', { configurable: true, value });
    document.dispatchEvent(new Event('visibilitychange'));
  }, hidden);

it('plays music in the first scene, and goes on where it was after the page was hidden', async () => {
  await page.goto(playground.url);
  await page.waitForFunction(() => window.twirlvale?.scene() === 'vBornScene');
  await page.touchscreen.tap(10, 10);
  await expect.poll(musicTime).toBeGreaterThan(0.2);
  const before = (await musicTime())!;
  await hide(true);
  await expect.poll(musicTime).toBeNull();
  const hiddenAt = Date.now();
  await page.waitForTimeout(3000);
  await hide(false);
  await expect.poll(musicTime).toBeGreaterThan(before);
  const hiddenFor = (Date.now() - hiddenAt) / 1000;
  expect((await musicTime())! - before).toBeLessThan(hiddenFor);
});
