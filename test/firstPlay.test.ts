import type { Browser, Page } from 'playwright-core';
import type { ViteDevServer } from 'vite';
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { collectErrors, launchBrowser, serveProject } from '../dev/browser';

const RECORD = 'record_play37';
const LAST_GUIDE = 501;

let server: ViteDevServer;
let url: string;
let browser: Browser;
let page: Page;
let errors: string[];

beforeAll(async () => {
  ({ server, url } = await serveProject());
  browser = await launchBrowser();
  page = await browser.newPage({ viewport: { width: 576, height: 1024 }, hasTouch: true });
  errors = collectErrors(page);
});
afterAll(async () => {
  await browser?.close();
  await server?.close();
});

/** Lets game time pass faster than a browser without a graphics card can draw it. A text: the page imports itself. */
const play = (seconds: number) =>
  page.evaluate(`import('/engine/core/index.ts').then(async ({ frame }) => {
    for (let i = 0; i < ${seconds * 60}; i++) {
      frame.step();
      if (i % 10 === 0) await new Promise((done) => setTimeout(done));
    }
  })`);
const playUntil = (isTrue: () => Promise<boolean>) =>
  expect.poll(() => play(0.5).then(isTrue), { timeout: 60_000, interval: 10 }).toBe(true);
const isSeen = (name: string) => page.evaluate((node) => window.twirlvale.rect(node) !== null, name);
const isOpen = (name: string) => page.evaluate((node) => window.twirlvale.dialogs().includes(node), name);
const untilScene = (name: string) =>
  playUntil(() => page.evaluate((is) => window.twirlvale?.scene() === is, name));
async function tap(name: string): Promise<void> {
  const { x, y, width, height } = (await page.evaluate((node) => window.twirlvale.rect(node), name))!;
  await page.mouse.click(x + width / 2, y + height / 2);
}
/** What greets her at the hub is closed again. */
const closeDialogs = () =>
  playUntil(async () => {
    const top = await page.evaluate(() => window.twirlvale.dialogs().at(-1));
    if (top && (await isSeen(`${top}/CC_buttonClose`))) await tap(`${top}/CC_buttonClose`);
    return !top;
  });
async function start(): Promise<void> {
  await page.goto(url);
  await page.waitForFunction(() => window.twirlvale?.ready(), undefined, { timeout: 90_000 });
}
/** The saved record, after the second in which it is written. */
async function saved(): Promise<any> {
  await play(2);
  return page.evaluate((key) => JSON.parse(localStorage.getItem(key)!), RECORD);
}
/** Changes what the next start finds. */
async function rewrite(change: (record: any) => void): Promise<void> {
  const record = await saved();
  change(record);
  await page.goto('about:blank');
  await page.goto(`${url}url_path.json`);
  await page.evaluate(([key, text]) => localStorage.setItem(key, text), [RECORD, JSON.stringify(record)]);
}
const GOLD = 2;
const INTERACTING = 7;
/** What the heroine of the hub is doing. */
const mood = () =>
  page.evaluate(
    `import('/game/wardrobe/vHubScene.ts').then(({ vHubScene }) => vHubScene.hubScene.roleStManager.getCurState())`,
  );

describe('a new player', () => {
  it('wakes the heroine, and is led to the way out', async () => {
    await start();
    await untilScene('vBornScene');
    await playUntil(async () => {
      // Impatient fingers: whatever is tapped too early does nothing, and nothing gets stuck.
      await tap('CC_boxGuideBag');
      return isSeen('CC_buttonGuideShouder');
    });
    await playUntil(() => isOpen('vGuideMaskDialog'));
    await tap('CC_buttonGuideShouder');
    await playUntil(async () => {
      const button = await page.evaluate(() => window.twirlvale.rect('CC_buttonInteraction'));
      return button!.y + button!.height < 1024;
    });
  });

  it('finds the hub when she comes back, pokes the heroine and keeps the gold of the jar', async () => {
    await rewrite((record) => {
      record.mgrGuide = { finishedGuideIds: [LAST_GUIDE] };
    });
    await start();
    await untilScene('vHubScene');
    await rewrite((record) => {
      record.mgrRole.lastSettlementOutputTime -= 1000;
    });
    await start();
    await untilScene('vHubScene');
    await play(5);
    await closeDialogs();
    const before = (await saved()).player.items[GOLD];
    await tap('CC_buttonBottle');
    const after = (await saved()).player.items[GOLD];
    expect(after).toBeGreaterThan(before);
    await page.mouse.click(288, 380);
    await play(0.2);
    expect(await mood()).toBe(INTERACTING);
    await start();
    await untilScene('vHubScene');
    expect((await saved()).player.items[GOLD]).toBe(after);
    expect(errors.filter((text) => !/:8081|Failed to load resource/.test(text))).toEqual([]);
  });
});
