import type { Page } from 'playwright-core';
import { beforeAll, describe, expect, it } from 'vitest';
import { collectErrors } from '../dev/browser';
import { usePlayground } from './playground';

const RECORD = 'record_play37';
const LAST_GUIDE = 501;

const playground = usePlayground();
let page: Page;
let errors: string[];

beforeAll(async () => {
  page = await playground.browser.newPage({ viewport: { width: 576, height: 1024 }, hasTouch: true });
  errors = collectErrors(page);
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
const scene = () => page.evaluate(() => window.twirlvale?.scene());
const isOpen = (name: string) => page.evaluate((node) => window.twirlvale.dialogs().includes(node), name);
const untilScene = (name: string) => playUntil(async () => (await scene()) === name);
async function tap(name: string): Promise<void> {
  const { x, y, width, height } = (await page.evaluate((node) => window.twirlvale.rect(node), name))!;
  await page.mouse.click(x + width / 2, y + height / 2);
}
const dialogs = () => page.evaluate(() => window.twirlvale.dialogs());
/** Whatever is open is left by the way that it offers. */
const closeDialogs = () =>
  playUntil(async () => {
    const top = (await dialogs()).at(-1);
    for (const name of top ? ['Close', 'Get', 'Sure'] : []) {
      const button = `${top}/CC_button${name}`;
      if (!(await isSeen(button))) continue;
      await tap(button);
      break;
    }
    return !top;
  });
async function start(): Promise<void> {
  await page.goto(playground.url);
  await page.waitForFunction(() => window.twirlvale?.ready(), undefined, { timeout: 90_000 });
}
/** The saved record, after the second in which it is written. */
async function saved(): Promise<any> {
  await play(2);
  return page.evaluate((key) => JSON.parse(localStorage.getItem(key)!), RECORD);
}
/** Changes what the next start finds; a text is put in as it is. */
async function rewrite(change: (record: any) => unknown): Promise<void> {
  const record = await saved();
  const changed = change(record);
  const text = typeof changed === 'string' ? changed : JSON.stringify(record);
  await page.goto('about:blank');
  await page.goto(`${playground.url}url_path.json`);
  await page.evaluate(([key, text]) => localStorage.setItem(key, text), [RECORD, text]);
}
const GOLD = 2;
const DAY = 86400;
const YEAR = 365 * DAY;
/** The hub's buttons that open a dialog. */
const OPENERS = [
  'Level',
  'Shop',
  'Sign',
  'Task',
  'Stage',
  'DanceSaved',
  'MoreGame',
  'RewardMoreGame',
  'Share',
].map((name) => `CC_button${name}`);
/** Those that lead to another scene. */
const WAYS = [
  'Rank',
  'WishPool',
  'FreeWear',
  'Challenge',
  'DanceEditor',
  'BubbleGame',
  'IllustrateHandbook',
  'Synthetise',
  'Pvp',
  'Interaction',
].map((name) => `CC_button${name}`);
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
    await playUntil(async () => {
      if (await isSeen('CC_buttonInteraction')) await tap('CC_buttonInteraction');
      return ![null, 'vBornScene'].includes(await scene());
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
    await closeDialogs();
    await page.mouse.click(288, 380);
    await play(0.2);
    expect(await mood()).toBe(INTERACTING);
    await start();
    await untilScene('vHubScene');
    expect((await saved()).player.items[GOLD]).toBe(after);
  });

  it('may tap every button twice: nothing opens twice, and all of it closes again', async () => {
    await play(5);
    await closeDialogs();
    for (const name of OPENERS) {
      if (!(await isSeen(name))) continue;
      await tap(name);
      await tap(name);
      await play(0.5);
      const open = await dialogs();
      expect(new Set(open).size, `${name}: ${open}`).toBe(open.length);
      await closeDialogs();
    }
    expect(await scene()).toBe('vHubScene');
  });

  it('finds the way back from every place', { timeout: 600_000 }, async () => {
    for (const way of WAYS) {
      await tap(way);
      await play(1);
      await playUntil(async () => {
        const place = await scene();
        if (place === 'vHubScene') return true;
        if (place) await closeDialogs();
        for (const name of place ? ['CC_buttonBack', 'CC_buttonClose'] : [])
          if (await isSeen(name)) await tap(name);
        return false;
      });
      await play(3);
      await closeDialogs();
    }
  });

  it('keeps all when her record is damaged, and when the clock is set back', async () => {
    const before = (await saved()).player.items;
    await rewrite((record) => JSON.stringify(record).slice(0, -100));
    await start();
    await untilScene('vHubScene');
    expect((await saved()).player.items).toEqual(before);
    // To a clock that went back two days, all that happened lies two days ahead.
    await rewrite((record) =>
      JSON.stringify(record, (_key, value) =>
        typeof value === 'number' && Math.abs(value - Date.now() / 1000) < YEAR ? value + 2 * DAY : value,
      ),
    );
    await start();
    await untilScene('vHubScene');
    await play(5);
    await closeDialogs();
    await tap('CC_buttonBottle');
    await play(1);
    await closeDialogs();
    expect((await saved()).player.items[GOLD]).toBeGreaterThanOrEqual(before[GOLD]);
    expect(errors.filter((text) => !/:8081|Failed to load resource/.test(text))).toEqual([]);
  });
});
