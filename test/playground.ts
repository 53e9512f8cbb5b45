import type { Browser } from 'playwright-core';
import type { ViteDevServer } from 'vite';
import { afterAll, beforeAll } from 'vitest';
import { launchBrowser, serveProject } from '../dev/browser';
import { type BuiltSite, buildSite } from '../dev/site';

/** A browser and the served project for all tests of a file; both are there once its tests run. */
export function usePlayground(): { browser: Browser; url: string } {
  const playground = {} as { browser: Browser; url: string };
  let server: ViteDevServer;
  beforeAll(async () => {
    ({ server, url: playground.url } = await serveProject());
    playground.browser = await launchBrowser();
  });
  afterAll(async () => {
    await playground.browser?.close();
    await server?.close();
  });
  return playground;
}

/** The same with the site built, with these variables set, and served as plain files. */
export function useBuiltSite(variables = {}) {
  const playground = {} as { browser: Browser; url: string; printed: string; scripts: string[] };
  let site: BuiltSite;
  beforeAll(async () => {
    ({ site, printed: playground.printed } = await buildSite(variables));
    playground.scripts = site.scripts();
    playground.url = await site.serve();
    playground.browser = await launchBrowser();
  });
  afterAll(async () => {
    await playground.browser?.close();
    site?.close();
  });
  return playground;
}
