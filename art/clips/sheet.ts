/** Draws clips as sheets of pictures: npm run clips:sheet -- [part of the names] [degrees from the side] [close] */
import { mkdirSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { chromium } from 'playwright-core';
import { createServer } from 'vite';
import { encodeClip } from '../../engine/clipFile';
import { bodyClips, clipIds, makeClip } from './clips';
import type { SheetOrder } from './sheetPage';

const [wanted = '', yaw = '0', close] = process.argv.slice(2);
const ROWS = 3;
const OUTFIT = ['zq_shenti', 'zq_lian', 'p11001', 'p12001', 'p13001'];

/** Eight moments; of a movement on beats, where its poses are reached. */
function onBeats(id: string): number[] {
  const body = bodyClips[id];
  if (!body) return [0.25, 0.7, 1.15, 1.6, 2.1, 2.6, 3.1, 3.8];
  const { beats, bpm, loop } = body;
  return Array.from({ length: 8 }, (_, i) => ((i + (loop ? 0 : 1)) * beats * 60) / bpm / 8);
}

const inRows = (ids: string[]): string[][] =>
  Array.from({ length: Math.ceil(ids.length / ROWS) }, (_, i) => ids.slice(i * ROWS, (i + 1) * ROWS));

const names = clipIds.filter((id) => id.includes(wanted));
const idle = encodeClip(makeClip('idle-idle_01'));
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
  for (const ids of [
    ...inRows(names.filter((id) => bodyClips[id])),
    ...inRows(names.filter((id) => !bodyClips[id])),
  ]) {
    const faces = !bodyClips[ids[0]!];
    const order: SheetOrder = {
      models: OUTFIT,
      rows: ids.map((id) => {
        const clip = encodeClip(makeClip(id));
        return {
          ...(bodyClips[id] ? { body: clip } : { body: idle, face: clip }),
          yaw: Number(yaw),
          times: onBeats(id),
        };
      }),
      cell: [196, 260],
      ...(faces ? { look: 1.42, tall: 0.42 } : close ? { look: 1.26, tall: 0.9 } : { look: 0.92, tall: 2 }),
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
