import type { Browser } from 'playwright-core';
import { afterAll, beforeAll, inject } from 'vitest';
import { launchBrowser, serveProject } from '../dev/browser';
import { buildSite } from '../dev/site';

interface Site {
  /** Ends with a slash. */
  url: string;
  close?(): unknown;
}

/** A site and a browser for all tests of a file; both are there once its tests run. */
function usePlayground<Opened extends Site>(open: () => Promise<Opened>): Opened & { browser: Browser } {
  const playground = {} as Opened & { browser: Browser };
  beforeAll(async () => {
    Object.assign(playground, await open());
    playground.browser = await launchBrowser();
  });
  afterAll(async () => {
    await playground.browser?.close();
    await playground.close?.();
  });
  return playground;
}

/** The built game, with `inPage.ts` in its page. All tests share it. */
export const useGame = () => usePlayground(async () => ({ url: inject('game') }));

/** The project's files as they stand, for pages that are made of single modules. */
export const useSources = () =>
  usePlayground(async () => {
    const { server, url } = await serveProject();
    return { url, close: () => server.close() };
  });

/** What sdk/README.md tells publishers whose server sends one. */
const POLICY = { 'Content-Security-Policy': "default-src 'self' 'unsafe-inline' 'unsafe-eval' blob:" };

/** The site that players get, built with these variables set. */
export const useBuiltSite = (variables: Record<string, string>) =>
  usePlayground(async () => {
    const { site, printed } = await buildSite(variables);
    return { url: await site.serve(POLICY), printed, scripts: site.scripts(), close: () => site.close() };
  });
