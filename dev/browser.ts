import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { type Browser, chromium, type Page } from 'playwright-core';
import { createServer, type ViteDevServer } from 'vite';
import { PROJECT } from './tables/readTables';

function browserPath(): string {
  if (process.env.CHROMIUM_PATH) return process.env.CHROMIUM_PATH;
  const names = ['chromium', 'chromium-browser', 'google-chrome', 'chrome.exe'];
  for (const folder of process.env.PATH!.split(delimiter)) {
    for (const name of names) if (existsSync(join(folder, name))) return join(folder, name);
  }
  throw new Error('No Chromium on PATH. Run `npm test` once on Debian, or put its file into CHROMIUM_PATH.');
}

/** Milliseconds for the browser to start, and for all that is awaited in its pages: far more than a busy machine takes. */
const PATIENCE = 240_000;

/** A browser that draws without a graphics card. */
export async function launchBrowser(): Promise<Browser> {
  const browser = await chromium.launch({
    executablePath: browserPath(),
    timeout: PATIENCE,
    args: [
      '--use-angle=swiftshader',
      '--enable-unsafe-swiftshader',
      '--ignore-gpu-blocklist',
      '--autoplay-policy=no-user-gesture-required',
      '--disable-background-networking',
      '--disable-component-update',
    ],
  });
  browser.on('context', (context) => context.setDefaultTimeout(PATIENCE));
  return browser;
}

/** Serves the project on a free port; `url` ends with a slash. Pages are not reloaded when a file is edited. */
export async function serveProject(): Promise<{ server: ViteDevServer; url: string }> {
  const server = await createServer({
    root: PROJECT,
    server: { port: 0, host: '127.0.0.1', hmr: false, watch: null },
    logLevel: 'error',
  });
  await server.listen();
  const url = server.resolvedUrls!.local[0];
  return { server, url };
}

/** Collects what the page logs as errors; tests fail when any is left. */
export function collectErrors(page: Page): string[] {
  const errors: string[] = [];
  page.on('console', (message) => {
    if (message.type() === 'error') errors.push(message.text());
  });
  page.on('pageerror', (error) => errors.push(String(error)));
  return errors;
}
