import { tmpdir } from 'node:os';
import { createServer } from 'vite';
import { launchBrowser } from '../../../dev/browser';
import type { Order } from './page';

const ROOT = new URL('../../../', import.meta.url).pathname;

/** Opens the drawing page, lets the caller order pictures (PNG), and closes everything again. */
export async function inStudio<Wish = Order>(
  work: (draw: (order: Wish) => Promise<Buffer>) => Promise<void>,
  drawing = 'heroine/show/page.ts',
): Promise<void> {
  const server = await createServer({
    root: ROOT,
    configFile: false,
    logLevel: 'warn',
    cacheDir: `${tmpdir()}/studio-vite`,
    server: { port: 0, host: '127.0.0.1', hmr: false, watch: null },
    optimizeDeps: { noDiscovery: true, include: [] },
  });
  await server.listen();
  const browser = await launchBrowser();
  try {
    const page = await browser.newPage();
    page.on('pageerror', (error) => console.error(error));
    page.on('console', (message) => message.type() === 'error' && console.error(message.text()));
    const body = `<!doctype html><script type="module" src="/art/${drawing}"></script>`;
    await page.route('**/studio.html', (route) => route.fulfill({ contentType: 'text/html', body }));
    await page.goto(`${server.resolvedUrls!.local[0]}studio.html`);
    await page.waitForFunction('window.draw');
    await work(async (order) => {
      const picture: string = await page.evaluate((given) => (window as any).draw(given), order as any);
      return Buffer.from(picture.split(',')[1], 'base64');
    });
  } finally {
    await browser.close();
    await server.close();
  }
}
