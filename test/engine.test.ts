/*
 * Tests the engine on a page with a picture, a 3D figure, buttons and a list, once for each of two
 * stage sizes. One browser page serves all tests and is loaded anew for each size, so the tests of
 * a size share its nodes and its log of events. Colours read from the screen tell which layer is
 * on top, and the log tells which node heard a touch. Tests that cause events empty the log
 * through `heard`, so that the next one starts with none.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { collectErrors } from '../dev/browser';
import type { EngineTools } from './enginePage';
import { useSources } from './playground';

declare const engineTools: EngineTools;

const PAGE = `<style>body { margin: 0 }</style><link rel="icon" href="data:,"><canvas></canvas>
<script type="module" src="/test/enginePage.ts"></script>`;
/** What a colour of the screen belongs to; all others are the figure's. */
const OWNERS: Record<string, string> = {
  '128,64,192': 'ground',
  '255,204,0': 'button',
  '255,217,230': 'nothing',
};
const LAYERS = ['ground', 'figure', 'button'];

const playground = useSources();
let page: Page;
let errors: string[];

beforeAll(async () => {
  page = await playground.browser.newPage({ hasTouch: true });
  errors = collectErrors(page);
  await page.route('**/blank.html', (route) => route.fulfill({ contentType: 'text/html', body: PAGE }));
});

describe.each([
  { width: 576, height: 1024 },
  { width: 768, height: 1280 },
])('on a stage of $width x $height', ({ width, height }) => {
  const [middle, top] = [width / 2, height / 2];

  beforeAll(async () => {
    await page.setViewportSize({ width, height });
    await page.goto(`${playground.url}blank.html`);
    await page.waitForFunction('window.engineTools');
  });
  // Checked once per size, after its last test, so an error fails the group and not the test that
  // caused it.
  afterAll(() => expect(errors).toEqual([]));

  /** What shows beside the figure, on her skirt below the button, and on the button. */
  const layers = async () => {
    const colors = await page.evaluate(
      ([x, y]) => [engineTools.colorAt(10, y), engineTools.colorAt(x, y + 60), engineTools.colorAt(x, y)],
      [middle, top],
    );
    // Any colour that is not listed counts as the figure, as her shades are too many to list.
    return colors.map((color) => OWNERS[color] ?? 'figure');
  };
  // Polls, because the picture need not be complete at the first look, above all after a lost
  // context.
  const untilLayersShow = () => expect.poll(layers).toEqual(LAYERS);
  const underLamp = () => page.evaluate(() => engineTools.colorAt(10, 210));
  /** What was heard since the last call. */
  const heard = () => page.evaluate(() => engineTools.heard.splice(0));
  // Only looks and takes nothing out, so a call of `heard` afterwards still gets the whole
  // sequence.
  const untilHeard = (event: string) =>
    page.waitForFunction((wanted) => engineTools.heard.includes(wanted), event);

  it('shows a figure between a picture and a button, and a lamp, also after the graphics were lost', async () => {
    await untilLayersShow();
    // The probe hits the middle of the lamp. The ground's red of 128 doubles to 256 and stops at
    // 255, while green 64 and blue 192 stay.
    expect(await underLamp()).toBe('255,64,192');
    await page.evaluate(() => engineTools.loseContext());
    await untilLayersShow();
    expect(await underLamp()).toBe('255,64,192');
  });

  it('writes a text anew when its font comes late', async () => {
    // Each string holds 30 colours taken along one line through a label, so they are equal only if
    // both texts are drawn alike.
    const [early, late] = await page.evaluate(() => engineTools.textsAroundFont());
    expect(early).toBe(late);
  });

  it('hears a click on the button before the figure, and two fingers on two nodes', async () => {
    await page.mouse.click(middle, top);
    await untilHeard('middle click');
    expect(await heard()).toEqual(['middle press', 'middle release', 'middle click']);
    const fingers = await page.context().newCDPSession(page);
    const left = { x: 60, y: 60, id: 1 };
    // The right button reaches from 140 to 20 before the edge, so 60 before it is well inside.
    const right = { x: width - 60, y: 60, id: 2 };
    const touch = (type: 'touchStart' | 'touchEnd', touchPoints: (typeof left)[]) =>
      fingers.send('Input.dispatchTouchEvent', { type, touchPoints });
    await touch('touchStart', [left]);
    await touch('touchStart', [left, right]);
    // The end names the finger that lifts, so the left one goes first; the empty list after it
    // ends the right one.
    await touch('touchEnd', [left]);
    await touch('touchEnd', []);
    await untilHeard('right click');
    expect(await heard()).toEqual([
      'left press',
      'right press',
      'left release',
      'left click',
      'right release',
      'right click',
    ]);
  });

  it('scrolls a list that is dragged, without a click on its rows', async () => {
    // The list ends 20 above the bottom of the stage, so this point is on a row in its lower part.
    const y = height - 60;
    await page.mouse.move(100, y);
    await page.mouse.down();
    await page.mouse.move(100, y - 120, { steps: 6 });
    await page.mouse.up();
    await page.waitForFunction(() => engineTools.scrolled() > 60);
    expect(await heard()).toEqual([]);
    // While the list still rolls a touch only stops it.
    const clickRow = async () => {
      await page.mouse.click(100, y);
      return heard();
    };
    // Clicks that only stop the roll leave the log empty and are tried again. The one that counts
    // must reach exactly one row.
    await expect.poll(clickRow).toEqual([expect.stringMatching(/^row \d+$/)]);
  });
});
