import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { BrowserContext, Page, Route } from 'playwright-core';
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { collectErrors } from '../dev/browser';
import { leaveOutPixels } from '../dev/leaveOutPixels';
import { faultsIn, hurryStart } from './player';
import { useGame } from './playground';

const playground = useGame();
let context: BrowserContext;
let page: Page;
let errors: string[];

beforeEach(async () => {
  context = await playground.browser.newContext({ viewport: { width: 288, height: 512 }, hasTouch: true });
  page = await context.newPage();
  errors = collectErrors(page);
  await page.addInitScript(leaveOutPixels);
});
afterEach(() => context.close());

const scene = () => page.evaluate(() => window.twirlvale?.scene() ?? null);
const untilScene = (name: string) =>
  page.waitForFunction((wanted) => window.twirlvale?.scene() === wanted, name);
const untilDialogs = (isRight: (open: string[]) => boolean) =>
  expect.poll(() => page.evaluate(() => window.twirlvale.dialogs()).then(isRight)).toBe(true);

/** Writes down how far the bar was filled, step by step; the answer reads it. */
async function watchBar(): Promise<() => Promise<number[]>> {
  const filled = await page.evaluateHandle(() => {
    const { prototype } = window.inside.vLoadingScene;
    const updateProgress = prototype['updateProgress'];
    const steps: number[] = [];
    prototype['updateProgress'] = function () {
      updateProgress.call(this);
      steps.push(this.fakeProgress);
    };
    return steps;
  });
  return () => filled.jsonValue();
}

/** Every resource of the game passes here; the code does not. */
const onResources = (handle: (route: Route) => unknown) => page.route(/\/res\/|url_path/, handle);

describe('a new player', () => {
  it('sees the loading scene fill, then the first scene, also on a slow network', async () => {
    await onResources((route) => setTimeout(() => route.continue(), 300));
    await page.goto(playground.url);
    const readBar = await watchBar();
    await untilScene('vBornScene');
    const filled = await readBar();
    expect(filled).toEqual(filled.toSorted((a, b) => a - b));
    expect(filled[0]).toBeLessThan(0.5);
    expect(filled.at(-1)).toBeGreaterThan(0.98);
    expect(faultsIn(errors)).toEqual([]);
  });

  it('gets there without a picture and a font that are missing; the font follows', async () => {
    const refuse = (route: Route) => route.fulfill({ status: 404 });
    await page.route(/logo-/, refuse);
    // As often as the game asks before it does without.
    await page.route(/title-/, refuse, { times: 3 });
    await page.goto(playground.url);
    await untilScene('vBornScene');
    await page.waitForFunction(() => [...document.fonts].some(({ family }) => family === 'TwTitle'));
    expect(faultsIn(errors)).toEqual([]);
  });

  it('gets there although the first request for a file of each kind is never answered', async () => {
    const unanswered = new Set([
      /version-/,
      /assets\/views/,
      /danceInfo/,
      /vBornScene/,
      /atlas\/common-/,
      /map01_01-/,
      /res\/clip\//,
      /res\/effect\//,
      /res\/music\//,
      /woff2/,
    ]);
    await page.route(/\/(res|version-|assets\/views-)/, (route) => {
      const file = [...unanswered].find((each) => each.test(route.request().url()));
      if (!file) return route.continue();
      unanswered.delete(file);
    });
    // The seconds by which the game gives a request up are short ones here.
    await page.addInitScript(() => {
      const { setInterval } = window;
      Object.assign(window, { setInterval: (call: () => void, ms: number) => setInterval(call, ms / 4) });
    });
    await page.goto(playground.url);
    await untilScene('vBornScene');
    expect([...unanswered]).toEqual([]);
    expect(faultsIn(errors)).toEqual([]);
  });

  it('is told, too, when the network goes before the prompt has come', async () => {
    let isCut = true;
    await onResources((route) =>
      isCut && /vLoadingScene|vPromptDialog/.test(route.request().url()) ? route.abort() : route.continue(),
    );
    await page.goto(playground.url);
    const sentence = page.getByText('网络可能出问题了');
    await page.waitForFunction(() => document.querySelector('#twirlvale-page.started'));
    await sentence.waitFor();
    isCut = false;
    await untilScene('vBornScene');
    expect(await sentence.isVisible()).toBe(false);
    expect(faultsIn(errors)).toEqual([]);
  });

  it('is told while the network is gone, and goes on when it is back', async () => {
    // At first only some files fail; once the prompt's own are there, all do.
    let fails = /\/res\/cfg\//;
    let isCut = true;
    await onResources((route) =>
      isCut && fails.test(route.request().url()) ? route.abort('internetdisconnected') : route.continue(),
    );
    const pictures = Promise.all(
      [/common-\w+\.webp/, /common2-\w+\.webp/].map((name) =>
        page.waitForEvent('requestfinished', (request) => name.test(request.url())),
      ),
    );
    await page.goto(playground.url);
    await pictures;
    fails = /./;
    await untilDialogs((open) => open.includes('vPromptDialog'));
    await page.waitForFunction(() => window.twirlvale.rect('vPromptDialog/CC_button1'));
    expect(await scene()).not.toBe('vBornScene');
    isCut = false;
    await untilScene('vBornScene');
    await untilDialogs((open) => !open.includes('vPromptDialog'));
    expect(faultsIn(errors)).toEqual([]);
  });
});

it('the page never leaves for a site that is down, also where a copy of it sends the resources', async () => {
  let isDown = false;
  const fall = (route: Route) => (isDown ? route.fulfill({ status: 503 }) : route.fallback());
  await page.route(playground.url, fall);
  await page.route(/assets\/views/, (route) => {
    isDown = true;
    return fall(route);
  });
  await page.route(/url_path/, (route) => route.fulfill({ json: { path: playground.url } }));
  await page.addInitScript("Object.defineProperty(navigator, 'userAgent', { value: 'Mobile' })");
  await page.goto(playground.url);
  await page.waitForTimeout(10_000);
  isDown = false;
  await page.unroute(/assets\/views/);
  await untilScene('vBornScene');
});

it('a phone that is turned upright only in the loading scene is filled by the game', async () => {
  const phone = await playground.browser.newContext({
    viewport: { width: 750, height: 330 },
    screen: { width: 844, height: 390 },
    isMobile: true,
    userAgent: 'Mobile',
  });
  const turned = await phone.newPage();
  await turned.addInitScript(leaveOutPixels);
  // The loading scene can't go without this file.
  let isUpright = () => {};
  const turn = new Promise<void>((done) => {
    isUpright = done;
  });
  await turned.route(/danceInfo/, (route) => turn.then(() => route.continue()));
  await turned.goto(playground.url);
  await turned.waitForFunction(() => window.twirlvale?.scene() === 'vLoadingScene');
  await turned.setViewportSize({ width: 390, height: 664 });
  isUpright();
  await turned.waitForFunction(() => window.twirlvale.scene() === 'vBornScene');
  await expect
    .poll(() => turned.locator('#twirlvale-page canvas').boundingBox())
    .toEqual({ x: 0, y: 0, width: 390, height: 664 });
  await phone.close();
});

it('a script that comes damaged once, and would stay so in the cache, is fetched anew', async () => {
  const half = {
    body: 'let half = {',
    contentType: 'text/javascript',
    headers: { 'Cache-Control': 'max-age=9999' },
  };
  await page.route(/assets\/engine/, (route) => route.fulfill(half), { times: 1 });
  await page.goto(playground.url);
  await untilScene('vBornScene');
});

it('a link with a name and a password in it works, also on a line that breaks off and then is slow', async () => {
  let isBroken = false;
  const line = createServer(async ({ url, headers }, response) => {
    if (!headers.authorization) return response.writeHead(401, { 'WWW-Authenticate': 'Basic' }).end();
    const answer = await fetch(new URL(url!, playground.url));
    const file = Buffer.from(await answer.arrayBuffer());
    const isSlow = url!.includes('/assets/engine');
    response.writeHead(answer.status, {
      'Content-Type': answer.headers.get('Content-Type') ?? '',
      'Cache-Control': isSlow ? 'max-age=9999' : 'no-cache',
    });
    const size = isSlow ? Math.ceil(file.length / 20) : file.length;
    for (let sent = 0; sent < file.length; sent += size) {
      await new Promise<unknown>((done) => response.write(file.subarray(sent, sent + size), done));
      if (!isSlow) continue;
      if (!isBroken) {
        isBroken = true;
        return response.destroy();
      }
      await new Promise((done) => setTimeout(done, 250));
    }
    response.end();
  });
  await new Promise<void>((done) => line.listen(0, '127.0.0.1', done));
  // The 30 s of silence after which the page gives a connection up are fewer than the slow script takes.
  await page.addInitScript(hurryStart);
  const { port } = line.address() as AddressInfo;
  await page.goto(`http://tester:secret@127.0.0.1:${port}${new URL(playground.url).pathname}`);
  await untilScene('vBornScene');
  line.close();
  line.closeAllConnections();
});

it('the page starts nothing anew while its scripts are on their way, nor when the game starts just then', async () => {
  // It looks at the site at once, not after 40 s, and the second that it waits before a new start ends when the game runs.
  await page.addInitScript(() => {
    const { setTimeout } = window;
    const callWhen = (isTime: () => unknown, call: () => void) => {
      if (isTime()) call();
      else setTimeout(callWhen, 10, isTime, call);
    };
    const hurry = (call: () => void, ms: number) => {
      if (ms === 40_000) return callWhen(() => document.querySelector('canvas'), call);
      if (ms !== 1000 || window.twirlvale) return setTimeout(call, ms);
      Object.assign(window, { isAboutToStart: true });
      return callWhen(() => window.twirlvale, call);
    };
    Object.assign(window, { setTimeout: hurry });
  });
  const isAboutToStart = () => page.evaluate(() => 'isAboutToStart' in window);
  const early: boolean[] = [];
  let looks = 0;
  await page.route(playground.url, async (route) => {
    looks++;
    // The game's scripts run after all that stand in the page.
    const html = await (await route.fetch()).text();
    return route.fulfill({ contentType: 'text/html', body: `${html}<script src="late.js"></script>` });
  });
  await page.route(/assets\/engine/, async (route) => {
    while (looks < 2) await page.waitForTimeout(50);
    await page.waitForTimeout(500);
    early.push(await isAboutToStart());
    return route.continue();
  });
  const lateScript = async (route: Route) => {
    while (!(await isAboutToStart())) await page.waitForTimeout(50);
    return route.fulfill({ body: '' });
  };
  await page.route(/late\.js/, lateScript, { times: 1 });
  let starts = 0;
  page.on('domcontentloaded', () => starts++);
  await page.goto(playground.url);
  await untilScene('vBornScene');
  expect(early).not.toContain(true);
  expect(starts).toBe(1);
});

it.each([
  ['has no WebGL 2', () => page.addInitScript('HTMLCanvasElement.prototype.getContext = () => null')],
  [
    'cannot read the scripts',
    () =>
      page.route(/assets\/index/, (route) =>
        route.fulfill({ body: 'let let', contentType: 'text/javascript' }),
      ),
  ],
])('a browser that %s says so in place of the waiting picture', async (_what, age) => {
  const alerts: string[] = [];
  page.on('dialog', (dialog) => {
    alerts.push(dialog.message());
    return dialog.dismiss();
  });
  await age();
  await page.addInitScript(hurryStart);
  let starts = 0;
  page.on('request', (request) => {
    if (request.isNavigationRequest()) starts++;
  });
  await page.goto(playground.url);
  await page.getByText('这个浏览器打不开旋舞谷').waitFor();
  const before = starts;
  await page.waitForTimeout(3000);
  expect(starts).toBe(before);
  expect(await page.locator('img').isVisible()).toBe(false);
  expect(alerts).toEqual([]);
});
