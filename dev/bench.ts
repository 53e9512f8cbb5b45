import type { Browser, CDPSession, Page } from 'playwright-core';
import type { ViewTimes } from './bench/gameViews';
import { GPU_MEMORY, graphicsBytes, graphicsMemory, type Storage, timeToHub } from './bench/phone';
import { launchBrowser, serveProject } from './browser';
import { openScreens } from './screens/camera';
import { buildSite } from './site';
import { buildTables } from './tables';

/**
 * npm run bench
 *
 * Measures what the game costs a player's device and network, and says which budgets hold.
 * `npm run bench -- sizes` only weighs what comes over the network.
 */
const isOnlySizes = process.argv.includes('sizes');

const FRAMES = 200;
const MB = 1e6;
const RECORD = 'record_play37';
const LAST_GUIDE = 501;
/** Starts differ by some tenths of a second; the middle one counts. */
const STARTS = 5;
const ENGINE = /^\/(index\.html|icon\.svg|assets\/engine-.*\.js)$/;
/** Megabytes by which the libraries' caches and compiled code may still grow; scenes that stay weigh far more. */
const CACHES = 4;
/** Rounds of three photos after which is told what each has left behind. */
const ROUNDS = 5;
/** Scenes in which frames are timed: the hub, her room, a dance. */
const VIEWS = ['vHubScene', 'vMergeScene', 'vDanceScene'];
/** Small, because a browser without a graphics card paints; scripts do the same for any size. */
const VIEWPORT = { width: 144, height: 256 };

/** Screens on a tall phone, and half of what they took before painting was first made lighter (233dc89: 26 and 45). */
const PAINTED: [screen: string, name: string, budget: number][] = [
  ['vHubScene', 'Hub', 13],
  ['vOfflineDialog', 'Hub under a prize', 22],
];
/** Seconds after which the camera has come to rest. */
const REST = 8;
const PAINTINGS = 40;

interface Row {
  what: string;
  measured: string;
  budget: string;
  holds: string;
}

const rows: Row[] = [];

function add(what: string, value: number, unit: string, budget?: number, note = ''): void {
  const number = (amount: number) => `${amount.toFixed(amount < 100 ? 2 : 0)} ${unit}`.trim();
  rows.push({
    what,
    measured: number(value) + note,
    budget: budget === undefined ? '' : `<= ${number(budget)}`,
    holds: budget === undefined ? '' : value <= budget ? 'yes' : 'NO',
  });
}

function share(times: number[], part: number): number {
  const sorted = [...times].sort((a, b) => a - b);
  return sorted[Math.min(sorted.length - 1, Math.floor(sorted.length * part))];
}
const median = (times: number[]) => share(times, 0.5);
/** What the work itself takes, whatever else the machine does meanwhile. */
const calm = (times: number[]) => share(times, 0.25);
const worst = (times: number[]) => `, 99th percentile ${share(times, 0.99).toFixed(2)} ms`;

async function openPage(browser: Browser, url: string, script?: { path: string }): Promise<Page> {
  const page = await browser.newPage({ viewport: VIEWPORT });
  if (script) await page.addInitScript(script);
  page.on('pageerror', (error) => console.error(`page: ${error}`));
  page.on('dialog', (dialog) => dialog.dismiss());
  // Only pages that share nothing with others get an exact clock.
  await page.route(url, async (route) => {
    const response = await route.fetch();
    const headers = {
      ...response.headers(),
      'cross-origin-opener-policy': 'same-origin',
      'cross-origin-embedder-policy': 'require-corp',
    };
    await route.fulfill({ response, headers });
  });
  await page.goto(url);
  return page;
}

async function compareWithBareLibraries(browser: Browser, url: string): Promise<void> {
  const page = await openPage(browser, `${url}dev/bench/comparison.html`);
  await page.waitForFunction('window.compare', undefined, { timeout: 180_000 });
  const [engine, bare] = await page.evaluate<number[][]>(`compare(${FRAMES})`);
  add('300 nodes and a heroine: engine', median(engine), 'ms', undefined, worst(engine));
  add('300 nodes and a heroine: bare libraries', median(bare), 'ms', undefined, worst(bare));
  add('... engine / bare', median(engine) / median(bare), '', 1.5);
  await page.close();
}

/** A text, so that the page's own server resolves the import. */
const inGame = <T>(page: Page, call: string) =>
  page.evaluate<T>(`import('/dev/bench/gameViews.ts').then((game) => game.${call})`);

async function timeViews(browser: Browser, url: string): Promise<void> {
  for (const view of VIEWS) {
    const page = await openPage(browser, url);
    const times = await inGame<ViewTimes>(page, `timeView('${view}', ${FRAMES})`);
    add(`${view}: script a frame`, median(times.all), 'ms', 4, worst(times.all));
    add('... for the heroine', calm(times.all) - calm(times.rest), 'ms', 1);
    await page.close();
  }
}

async function timeDressing(browser: Browser, url: string): Promise<void> {
  const times: number[] = [];
  for (let i = 0; i < 5; i++) {
    // A page of its own has nothing in its cache.
    const page = await openPage(browser, url);
    times.push(await inGame<number>(page, 'timeDressing()'));
    await page.close();
  }
  add('A heroine is dressed and seen after', median(times), 'ms', 300);
}

/** A graphics card's work, counted in plain pictures of the screen's size: so it is the same on every machine. */
async function weighPainting(browser: Browser, url: string): Promise<void> {
  const { page, call } = await openScreens(browser, url, { width: 390, height: 844, pixels: 2 });
  for (const [screen, name, budget] of PAINTED) {
    await call('show', screen);
    await call('draw', REST);
    const times = await page.evaluate<number[][]>(
      `import('/dev/bench/painting.ts').then(({ timePainting }) => timePainting(${PAINTINGS}))`,
    );
    const [frame, plain] = times.map(calm);
    add(`${name}: painting, in full-screen pictures`, frame / plain, '', budget, `, ${frame.toFixed(0)} ms`);
  }
  await page.close();
}

/** Megabytes of objects, arrays and graphics memory that the page still holds when all garbage is gone. */
async function heldBy(page: Page, tools: CDPSession): Promise<number> {
  await inGame(page, 'freeUnseen()');
  await tools.send('HeapProfiler.collectGarbage');
  const { usedSize, backingStorageSize } = await tools.send('Runtime.getHeapUsage');
  return (usedSize + backingStorageSize + (await page.evaluate(graphicsBytes))) / MB;
}

async function watchMemory(browser: Browser, url: string): Promise<void> {
  const page = await openPage(browser, url, GPU_MEMORY);
  const tools = await page.context().newCDPSession(page);
  await inGame(page, `timeView('vHubScene', 1)`);
  const change = (times: number) => inGame(page, `changeScenes(['vBornScene', 'vHubScene'], ${times})`);
  await change(6);
  const before = await heldBy(page, tools);
  await change(44);
  const after = await heldBy(page, tools);
  add('Memory after 6 scene changes', before, 'MB');
  add('... and after 50', after, 'MB', before + CACHES);
  const takePhotos = (times: number) =>
    page.evaluate(`import('/dev/bench/photos.ts').then((game) => game.takePhotos(${times}))`);
  await takePhotos(2);
  const first = await heldBy(page, tools);
  await takePhotos(ROUNDS);
  add('Memory that three photos keep', ((await heldBy(page, tools)) - first) / ROUNDS, 'MB', 3);
  await page.close();
}

/** Waits for a scene of the built game and returns the bytes that came over the wire until then. */
async function arrival(page: Page, scene: string): Promise<number> {
  const seen = await page.waitForFunction(
    (name) => {
      if (window.twirlvale?.scene() !== name) return null;
      const files = [
        ...performance.getEntriesByType('navigation'),
        ...performance.getEntriesByType('resource'),
      ] as PerformanceResourceTiming[];
      return files.reduce((sum, file) => sum + file.encodedBodySize, 0);
    },
    scene,
    { timeout: 180_000 },
  );
  return (await seen.jsonValue())!;
}

/** The storage of a player who has been here before and is past her first lesson. */
async function returningPlayer(page: Page) {
  const isBorn = (key: string) => JSON.parse(localStorage.getItem(key) ?? '{}').mgrRole?.bBorn;
  await page.waitForFunction(isBorn, RECORD, { timeout: 180_000 });
  const storage = await page.context().storageState();
  const entry = storage.origins[0].localStorage.find(({ name }) => name === RECORD)!;
  const record = JSON.parse(entry.value);
  record.mgrGuide = { finishedGuideIds: [LAST_GUIDE] };
  entry.value = JSON.stringify(record);
  return storage;
}

async function weighSite(browser: Browser): Promise<void> {
  const { site } = await buildSite();
  const url = await site.serve();
  const visit = async (storageState?: Storage) => {
    const page = await browser.newPage({ viewport: VIEWPORT, storageState });
    await page.addInitScript(() => performance.setResourceTimingBufferSize(10_000));
    await page.goto(url);
    return page;
  };
  const first = await visit();
  const loading = await arrival(first, 'vLoadingScene');
  await arrival(first, 'vBornScene');
  const storage = await returningPlayer(first);
  await first.close();
  const again = await visit(storage);
  const hub = await arrival(again, 'vHubScene');
  await again.close();
  add('Download: engine and start picture', site.size(ENGINE) / MB, 'MB', 0.5);
  add('... until the loading scene', loading / MB, 'MB', 1);
  add('... until the hub', hub / MB, 'MB', 4);
  add('... all there is', site.size() / MB, 'MB', 20);
  if (!isOnlySizes) await startOnPhone(browser, url, storage);
  site.close();
}

async function startOnPhone(browser: Browser, url: string, storage: Storage): Promise<void> {
  const starts: number[] = [];
  while (starts.length < STARTS) {
    const slow = await browser.newPage({ viewport: VIEWPORT, storageState: storage });
    starts.push((await timeToHub(slow, url)) / 1000);
    await slow.close();
  }
  starts.sort((a, b) => a - b);
  const range = `, ${starts[0].toFixed(2)} to ${starts.at(-1)!.toFixed(2)} in ${STARTS} starts`;
  add('From page to hub at 9 Mbit/s and 80 ms', starts[STARTS >> 1], 's', 4.5, range);
  const { hub, most } = await graphicsMemory(browser, url, storage);
  add("A phone's textures and render buffers: hub", hub / MB, 'MB', 130);
  add('... most on a walk through the scenes', most.bytes / MB, 'MB', 170, `, ${most.scene}`);
}

buildTables();
const { server, url } = await serveProject();
const browser = await launchBrowser();
try {
  await weighSite(browser);
  if (!isOnlySizes) {
    await compareWithBareLibraries(browser, url);
    await timeViews(browser, url);
    await timeDressing(browser, url);
    await weighPainting(browser, url);
    await watchMemory(browser, url);
  }
} finally {
  await browser.close();
  await server.close();
  console.table(Object.fromEntries(rows.map(({ what, ...values }) => [what, values])));
}
if (rows.some(({ holds }) => holds === 'NO')) process.exitCode = 1;
