/*
 * Checks the 3D drawing by the colours that reach the screen or a picture. Each test gets a fresh
 * page, builds its scene through the `tools` that the page puts on `window`, and compares what it
 * reads back. Functions given to `page.evaluate` run in the browser, so they can use `tools` but
 * not the other values of this module, and their answers must survive being serialised.
 */
import type { Page } from 'playwright-core';
import { beforeEach, expect, it } from 'vitest';
import { collectErrors } from '../dev/browser';
import type { Tools } from './drawing3dPage';
import { useSources } from './playground';

declare const tools: Tools;

const PAGE = `<link rel="icon" href="data:,"><canvas></canvas>
<script type="module" src="/test/drawing3dPage.ts"></script>`;

const playground = useSources();
let page: Page;
let errors: string[];

// The route must stand before `goto`, since it supplies the page. The page's script sets
// `window.tools` last, so waiting for it means that engine, scene and camera are ready.
beforeEach(async () => {
  page = await playground.browser.newPage({ viewport: { width: 200, height: 200 } });
  errors = collectErrors(page);
  await page.route('**/blank.html', (route) => route.fulfill({ contentType: 'text/html', body: PAGE }));
  await page.goto(`${playground.url}blank.html`);
  await page.waitForFunction('window.tools');
});

it('shows colours as they are, mixed with the 2D nodes beneath, also after a lost context', async () => {
  const screens = await page.evaluate(async () => {
    tools.addStrip(-1, [1, 0.4, 2 / 3, 0.5]);
    tools.addStrip(-0.5, [1, 0.4, 2 / 3, 0.5], { blend: 1 });
    tools.addStrip(0, [0.2, 0.2, 0.2, 1], { blend: 1, blendDst: 1 });
    // The view is 2 units wide on 200 pixels: the strip at -1 covers pixels 0 to 50, the one at
    // -0.5 covers 50 to 100, the one at 0 covers 100 to 150. The probes hit their middles, and 175
    // hits bare ground.
    const readAll = () => [25, 75, 125, 175].map(tools.readScreen);
    const first = readAll();
    await tools.loseContext();
    return [first, readAll()];
  });
  const ground = [0x80, 0x40, 0xc0];
  // The first strip has an alpha of 0.5 but no blending, so it hides the ground: 0.4 of 255 is
  // 102, or 0x66.
  const opaque = [0xff, 0x66, 0xaa];
  // An alpha of 0.5 gives the mean of both: red 128 and 255 make 191.5. Such halves are one reason
  // for the tolerance of 2 below.
  const mixed = ground.map((value, i) => (value + opaque[i]) / 2);
  // 0.2 of 255 is 51. The highest sum is 192 + 51 = 243, so no channel is cut off at 255.
  const added = ground.map((value) => value + 51);
  const wanted = [opaque, mixed, added, ground].flat();
  for (const screen of screens) {
    const off = screen.flat().map((value, i) => Math.abs(value - wanted[i]));
    expect(Math.max(...off), `${screen.join(' | ')}`).toBeLessThanOrEqual(2);
  }
  expect(errors).toEqual([]);
});

it('shows particles where they are, and nothing of them where they were', async () => {
  const seen = await page.evaluate(async () => {
    const dot = await tools.addDot();
    return [-0.5, 0.5, 0.9, 3].map((x) => {
      dot.transform.localPosition = { x, y: 0, z: 0 };
      for (let i = 0; i < 3; i++) tools.step();
      return [20, 50, 80, 120, 150, 180]
        .map((place) => (tools.readScreen(place)[0] > 0x80 ? 'X' : '-'))
        .join('');
    });
  });
  // The dot is 1 unit wide. At 0.9 it reaches from 0.4 to 1.4, which is pixel 140 and beyond, so
  // only the probes at 150 and 180 see it; at 3 it is out of view. The ground's red is exactly
  // 0x80 and does not count as a hit.
  expect(seen).toEqual(['XXX---', '---XXX', '----XX', '------']);
  expect(errors).toEqual([]);
});

it('shows a set that has stood still as before, behind and before who moves, and anew when it changes', async () => {
  const seen = await page.evaluate(async () => {
    // The last argument gives the wall 30,000 indices where the walker draws 6, so only the wall
    // is as heavy as a set.
    const wall = tools.addStrip(-1, [1, 0, 0, 1], {}, true);
    const walker = tools.addStrip(-1, [0, 1, 0, 1]);
    const lookAfter = (frames: number, depth: number) => {
      for (let i = 0; i < frames; i++) {
        // The shift in y, at most 0.019, keeps the walker moving from frame to frame without
        // taking it off the probed point.
        walker.transform.localPosition = { x: 0, y: i / 1000, z: depth };
        tools.readScreen(25);
      }
      return tools.readScreen(25);
    };
    const behind = lookAfter(20, -1);
    const before = lookAfter(1, 1);
    await tools.loseContext();
    const restored = lookAfter(1, -1);
    // The wall now covers pixels 100 to 150, so the probe at 25 must find the walker; a remembered
    // picture of the wall would still show red.
    wall.transform.localPosition = { x: 1, y: 0, z: 0 };
    return { behind, before, restored, gone: lookAfter(1, -1) };
  });
  const [red, green] = [
    [255, 0, 0],
    [0, 255, 0],
  ];
  expect(seen).toEqual({ behind: red, before: green, restored: red, gone: green });
  expect(errors).toEqual([]);
});

it('lets a shadow move over a set that stands still', async () => {
  const seen = await page.evaluate(() => {
    const foot = tools.addShadowedStrip(-1);
    const lookAt = (x: number) => {
      foot.transform.localPosition = { x, y: 0, z: 0 };
      for (let i = 0; i < 20; i++) tools.readScreen(0);
      return [10, 40].map((place) => tools.readScreen(place)[1]);
    };
    return [lookAt(-0.9), lookAt(-0.6)];
  });
  // The strip covers pixels 0 to 50. A foot at -0.9 stands on pixel 10 and one at -0.6 on pixel
  // 40, so the dark probe changes sides and the place left behind turns white again.
  expect(seen).toEqual([
    [0, 255],
    [255, 0],
  ]);
  expect(errors).toEqual([]);
});

it('takes pictures with the top row first and the alpha kept apart', async () => {
  const [above, glass, beside] = await page.evaluate(() => {
    tools.addStrip(-1, [1, 0.4, 0, 0.5], { blend: 1 });
    // With the camera 1 higher the strip fills only the lower half of the picture, rows 20 to 39.
    // Row 5 is then empty and row 35 is glass, which would be the other way round if the rows came
    // bottom first.
    tools.camera.transform.translate({ x: 0, y: 1, z: 0 });
    const pixels = tools.takePicture(40);
    const at = (x: number, y: number) => [...pixels.slice((y * 40 + x) * 4, (y * 40 + x) * 4 + 4)];
    return [at(3, 5), at(3, 35), at(30, 35)];
  });
  expect([above, beside]).toEqual([
    [0, 0, 0, 0],
    [0, 0, 0, 0],
  ]);
  // Green stays at 0.4 × 255 = 102; multiplied by the alpha it would be 51.
  for (const [i, value] of [255, 102, 0, 128].entries())
    expect(Math.abs(glass[i] - value)).toBeLessThanOrEqual(2);
});

it('shows a light map in all its shades, also in Safari, which multiplies the alpha into bitmaps', async () => {
  const [usual, inSafari] = await page.evaluate(async () => {
    const usual = await tools.showLightMap();
    Object.defineProperty(navigator, 'vendor', { value: 'Apple Computer, Inc.' });
    // Kept before the replacement, which would otherwise call itself. The replacement passes on
    // the file alone, so options about the alpha are lost.
    const decode = window.createImageBitmap;
    window.createImageBitmap = (file: ImageBitmapSource) => decode(file);
    return [usual, await tools.showLightMap()];
  });
  expect(inSafari).toEqual(usual);
  expect(errors).toEqual([]);
});

it('keeps nothing in memory of what has come and gone', async () => {
  await page.evaluate(async () => {
    await tools.comeAndGo();
    // Of the 21 adverts only the first is watched; the others follow it so that it is no longer
    // the latest.
    await tools.showAdverts();
    // The libraries remember what they drew last.
    await tools.comeAndGo();
    await tools.wait();
  });
  const browser = await page.context().newCDPSession(page);
  // A `WeakRef` keeps answering until its object is collected, so without this step `remains`
  // could name things that nobody holds any more.
  await browser.send('HeapProfiler.collectGarbage');
  expect(await page.evaluate(() => tools.remains())).toEqual([]);
  expect(errors).toEqual([]);
});
