import type { Browser } from 'playwright-core';
import { collectErrors } from '../browser';
import type * as InPage from './inPage';

/** A tall phone first; then the smallest and the largest stage. */
export const SIZES = [
  { width: 390, height: 844, pixels: 1.5 },
  { width: 576, height: 1024, pixels: 1 },
  { width: 768, height: 1024, pixels: 1 },
];

type Calls = typeof InPage;

/** The served game in a page of that size, ready to show any screen. */
export async function openScreens(
  browser: Browser,
  url: string,
  { width, height, pixels }: (typeof SIZES)[number],
) {
  const page = await browser.newPage({ viewport: { width, height }, deviceScaleFactor: pixels });
  const errors = collectErrors(page);
  page.on('dialog', (dialog) => dialog.dismiss());
  await page.goto(url, { timeout: 0 });
  // Until the game runs, the page may start anew.
  await page.waitForFunction(() => window.twirlvale);
  /** A text, so that the page imports it itself. */
  const call = <Name extends keyof Calls>(name: Name, ...values: Parameters<Calls[Name]>) =>
    page.evaluate<Awaited<ReturnType<Calls[Name]>>>(
      `import('/dev/screens/inPage.ts').then((game) => game.${name}(...${JSON.stringify(values)}))`,
    );
  return { page, errors, call, names: await call('takeOver') };
}
