import { tmpdir } from 'node:os';
import { createServer } from 'vite';
import { launchBrowser, serveProject } from '../../../dev/browser';
import { PROJECT } from '../../../dev/tables/readTables';
import type { Order } from './page';

/** Serves files as they are: enough for pages that draw with the library alone. */
async function serveFiles() {
  const server = await createServer({
    root: PROJECT,
    configFile: false,
    logLevel: 'warn',
    cacheDir: `${tmpdir()}/studio-vite`,
    server: { port: 0, host: '127.0.0.1', hmr: false, watch: null },
    optimizeDeps: { noDiscovery: true, include: [] },
  });
  await server.listen();
  return { server, url: server.resolvedUrls!.local[0] };
}

/**
 * Opens a drawing page, lets the caller order pictures (PNG), and closes everything again. Pages that draw through the
 * game's own engine say so.
 */
export async function inStudio<Wish = Order>(
  work: (draw: (order: Wish) => Promise<Buffer>) => Promise<void>,
  drawing = 'heroine/show/page.ts',
  usesEngine = false,
): Promise<void> {
  const { server, url } = await (usesEngine ? serveProject() : serveFiles());
  const browser = await launchBrowser();
  try {
    const page = await browser.newPage();
    page.on('pageerror', (error) => console.error(error));
    page.on('console', (message) => message.type() === 'error' && console.error(message.text()));
    const body = `<!doctype html><link rel="icon" href="data:,"><script type="module" src="/art/${drawing}"></script>`;
    await page.route('**/studio.html', (route) => route.fulfill({ contentType: 'text/html', body }));
    await page.goto(`${url}studio.html`);
    await page.waitForFunction('window.draw');
    await work(async (order) => {
      const picture: string = await page.evaluate(`draw(${JSON.stringify(order)})`);
      return Buffer.from(picture.split(',')[1], 'base64');
    });
  } finally {
    await browser.close();
    await server.close();
  }
}
