import type { BrowserContext, CDPSession, Page } from 'playwright-core';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { leaveOutPixels } from '../dev/leaveOutPixels';
import { useGame } from './playground';

/** Hosts, in-app browsers and adverts put their own into the game's page. */
const ELSEWHERE = 'https://adverts.example/assets/';

const playground = useGame();
let context: BrowserContext;
let page: Page;
let finger: CDPSession;
let alerts: string[];
let starts: number;

beforeEach(async () => {
  context = await playground.browser.newContext({ viewport: { width: 288, height: 512 }, hasTouch: true });
  page = await context.newPage();
  finger = await context.newCDPSession(page);
  await page.addInitScript(leaveOutPixels);
  alerts = [];
  page.on('dialog', (dialog) => {
    alerts.push(dialog.message());
    return dialog.dismiss();
  });
  starts = 0;
  page.on('request', (request) => {
    if (request.isNavigationRequest()) starts++;
  });
});
afterEach(() => context.close());

/** Opens the page; the game's scripts come when the answer is called. */
async function openWaiting(): Promise<() => void> {
  let go = () => {};
  const gone = new Promise<void>((done) => {
    go = done;
  });
  await page.route(/\/assets\/(index|engine)/, (route) => gone.then(() => route.continue()));
  await page.goto(playground.url, { waitUntil: 'commit' });
  await page.locator('#twirlvale-page img, body > img').first().waitFor();
  return go;
}

/** Draws fingers over the screen, each from one place to another. */
async function draw(from: [number, number][], to: [number, number][]): Promise<void> {
  const steps = 10;
  const points = (step: number) =>
    from.map(([x, y], id) => ({
      id,
      x: x + ((to[id][0] - x) * step) / steps,
      y: y + ((to[id][1] - y) * step) / steps,
    }));
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: points(0) });
  for (let step = 1; step <= steps; step++)
    await finger.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: points(step) });
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

const untilRunning = () => page.waitForFunction(() => window.twirlvale?.ready());

/** What scripts of others do wrong, each in its own way. */
async function breakOthers(): Promise<void> {
  await page.evaluate(async (elsewhere) => {
    const scripts = ['fails.js', 'unreadable.js', 'missing.js'].flatMap((file) =>
      ['module', 'text/javascript'].map((type) =>
        Object.assign(document.createElement('script'), { type, src: elsewhere + file }),
      ),
    );
    scripts.push(Object.assign(document.createElement('script'), { text: 'nobody.knowsThis()' }));
    const ends = scripts.map(
      (script) =>
        new Promise((done) => {
          script.onload = done;
          script.onerror = done;
          if (!script.src) done(null);
        }),
    );
    document.head.append(...scripts);
    for (const reason of [null, 'text', Object.freeze({ stack: 5 }), new Error('advert')])
      void Promise.reject(reason);
    dispatchEvent(new ErrorEvent('error', { message: 'Script error.' }));
    await Promise.all(ends);
  }, ELSEWHERE);
}

it('errors of scripts that are not the game’s neither stop the start nor interrupt play; its own are told', async () => {
  await page.route(`${ELSEWHERE}**`, (route) => {
    const body = { fails: 'nobody.knowsThis()', unreadable: 'let let' }[
      /(\w+)\.js/.exec(route.request().url())![1]
    ];
    return route.fulfill({
      status: body ? 200 : 404,
      body,
      contentType: 'text/javascript',
      headers: { 'Access-Control-Allow-Origin': '*' },
    });
  });
  await page.addInitScript('for (const kind of [Object, Array]) kind.prototype.theirs = () => {}');
  const go = await openWaiting();
  await breakOthers();
  // After two seconds the page would look for a script of its own that is missing.
  await page.waitForTimeout(2500);
  expect(await page.getByText('这个浏览器打不开旋舞谷').isVisible()).toBe(false);
  go();
  await untilRunning();
  await breakOthers();
  expect(starts).toBe(1);
  expect(alerts).toEqual([]);
  await page.evaluate(() => void setTimeout(() => window.twirlvale.rect(null as never)));
  await expect.poll(() => alerts.length).toBe(1);
});

const ADVERT = `<div id="advert" style="position: fixed; left: 20px; top: 40px; width: 200px; height: 300px; overflow: auto">
  <img src="data:," style="width: 50px; height: 30px"><p>Buy!</p><canvas width="20" height="20"></canvas>
  <button>x</button><div style="height: 900px"></div></div>`;

it('what a platform lays over the game looks as it wants, and can be pressed and scrolled', async () => {
  const go = await openWaiting();
  const look = () =>
    page.evaluate(() =>
      [...document.querySelectorAll('#advert *')].map((part) => {
        const { opacity, display, position, visibility, animationName, width } = getComputedStyle(part);
        return [
          part.tagName,
          opacity,
          display,
          position,
          visibility,
          animationName,
          part.tagName === 'IMG' && width,
        ];
      }),
    );
  const asItWants = [
    ['IMG', '1', 'inline', 'static', 'visible', 'none', '50px'],
    ['P', '1', 'block', 'static', 'visible', 'none', false],
    ['CANVAS', '1', 'inline', 'static', 'visible', 'none', false],
    ['BUTTON', '1', 'inline-block', 'static', 'visible', 'none', false],
    ['DIV', '1', 'block', 'static', 'visible', 'none', false],
  ];
  await page.evaluate((html) => document.body.insertAdjacentHTML('afterbegin', html), ADVERT);
  expect(await look()).toEqual(asItWants);
  go();
  await untilRunning();
  expect(await look()).toEqual(asItWants);
  await draw([[100, 300]], [[100, 200]]);
  await page.waitForFunction(() => document.querySelector('#advert')!.scrollTop > 0);
  await page.evaluate(() => document.querySelector('#advert')!.scrollTo(0, 0));
  await page.evaluate(() => {
    const advert = document.querySelector('#advert')!;
    advert.querySelector('button')!.onclick = () => advert.remove();
  });
  await page.locator('#advert button').tap();
  await page.locator('#advert').waitFor({ state: 'detached' });
  // Nor do its styles reach the game, and beside the body it finds room, too.
  const hit = await page.evaluate(() => {
    const styles = '* { margin: 9px; border: 3px solid; max-width: 99px }';
    document.head.append(Object.assign(document.createElement('style'), { textContent: styles }));
    const box = document.createElement('aside');
    box.style.cssText = 'position: fixed; top: 0; height: 50px; width: 50px';
    document.documentElement.prepend(box);
    const tagAt = (y: number) => document.elementFromPoint(30, y)!.tagName;
    const atBox = tagAt(30);
    // So do scripts that have kept the page from scrolling.
    document.body.style.position = 'static';
    return [atBox, tagAt(300)];
  });
  expect(hit).toEqual(['ASIDE', 'CANVAS']);
  const place = await page.locator('#twirlvale-page canvas').boundingBox();
  expect(place).toEqual({ x: 0, y: 0, width: 288, height: 512 });
});

it('two fingers, on the screen or on a touchpad, enlarge nothing, neither while the page waits nor in the game', async () => {
  const go = await openWaiting();
  const scale = async () => {
    await draw(
      [
        [130, 250],
        [150, 250],
      ],
      [
        [20, 250],
        [260, 250],
      ],
    );
    const touchpad = { x: 144, y: 250, scaleFactor: 3, gestureSourceType: 'mouse' } as const;
    await finger.send('Input.synthesizePinchGesture', touchpad);
    return page.evaluate(() => visualViewport!.scale);
  };
  expect(await scale()).toBe(1);
  go();
  await untilRunning();
  expect(await scale()).toBe(1);
});

it('scripts of others may change the page’s address, its base and its clock, and touch the game', async () => {
  await page.addInitScript(
    'requestAnimationFrame = (paint) => setTimeout(() => paint()); cancelAnimationFrame = clearTimeout',
  );
  const go = await openWaiting();
  await page.evaluate((elsewhere) => {
    history.pushState(null, '', '/elsewhere/');
    document.head.insertAdjacentHTML('afterbegin', `<base href="${elsewhere}">`);
  }, ELSEWHERE);
  go();
  await untilRunning();
  await page.locator('#twirlvale-page canvas').dispatchEvent('pointerdown', { pointerId: 77 });
  await page.waitForTimeout(100);
  expect(alerts).toEqual([]);
});

it('a bar of the browser moves the game also while a button of others has the focus, a keyboard does not', async () => {
  await page.goto(playground.url);
  await untilRunning();
  const heightAt = async (height: number) => {
    await page.setViewportSize({ width: 288, height });
    await page.waitForFunction((wanted) => document.title === String(wanted), height);
    return (await page.locator('#twirlvale-page canvas').boundingBox())!.height;
  };
  await page.evaluate(() => {
    document.body.insertAdjacentHTML('beforeend', '<input style="position: fixed">');
    document.querySelector('input')!.focus();
    // The game listened first: once the title tells a size, the game has answered it.
    addEventListener('resize', () => {
      document.title = String(innerHeight);
    });
  });
  expect(await heightAt(300)).toBe(512);
  expect(await heightAt(460)).toBe(460);
});
