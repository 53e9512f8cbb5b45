/** Draws clips as sheets of pictures: npm run clips:sheet -- [part of the names] [degrees seen from the side] */
import { mkdirSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { chromium } from 'playwright-core';
import { createServer } from 'vite';
import { encodeClip } from '../../engine/clipFile';
import { bodyClips, makeClip } from './clips';
import type { SheetOrder } from './sheetPage';

const [wanted = '', yaw = '0'] = process.argv.slice(2);
const ROWS = 4;
const OUTFIT = ['zq_shenti', 'zq_lian', 'fairy_001_toufa', 'fairy_001_yifu', 'p13001'];

const names = Object.keys(bodyClips).filter((id) => id.includes(wanted));
const folder = `${process.env.CLIP_SHEETS ?? `${tmpdir()}/clip-sheets`}/`;
mkdirSync(folder, { recursive: true });

const root = new URL('../../', import.meta.url).pathname;
const server = await createServer({
  root,
  configFile: false,
  logLevel: 'warn',
  cacheDir: `${tmpdir()}/clip-sheets-vite`,
  server: { port: 0, host: '127.0.0.1', hmr: false, watch: null },
  optimizeDeps: { noDiscovery: true, include: [] },
});
await server.listen();
const browser = await chromium.launch({
  executablePath: '/usr/bin/chromium',
  args: ['--use-angle=swiftshader', '--enable-unsafe-swiftshader', '--ignore-gpu-blocklist'],
});
try {
  const page = await browser.newPage();
  page.on('pageerror', (error) => console.error(error));
  const address = server.resolvedUrls!.local[0]!;
  await page.route('**/sheet.html', (route) =>
    route.fulfill({
      contentType: 'text/html',
      body: '<!doctype html><script type="module" src="/art/clips/sheetPage.ts"></script>',
    }),
  );
  await page.goto(`${address}sheet.html`);
  await page.waitForFunction('window.draw');
  for (let i = 0; i < names.length; i += ROWS) {
    const ids = names.slice(i, i + ROWS);
    const order: SheetOrder = {
      models: OUTFIT,
      rows: ids.map((id) => ({ body: encodeClip(makeClip(id)), yaw: Number(yaw) })),
      moments: 8,
      cell: [200, 320],
      look: 0.88,
      tall: 2.05,
    };
    const picture: string = await page.evaluate((order) => (window as any).draw(order), order);
    const file = `${folder}${ids[0]}.png`;
    writeFileSync(file, Buffer.from(picture.split(',')[1]!, 'base64'));
    console.log(file, ids.join(' '));
  }
} finally {
  await browser.close();
  await server.close();
}
