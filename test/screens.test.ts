/*
 * Shows the views one after another, first without adverts and then as a publisher's page has
 * them, and looks for covered buttons, adverts out of place, errors, and views that don't close.
 * Each size has a browser of its own, and all of them use one server. Faults are gathered and
 * compared at the end, so one bad view doesn't hide the next. The developers' tools are left out
 * of the round with adverts and of the checks of buttons.
 */
import type { ViteDevServer } from 'vite';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { launchBrowser, serveProject } from '../dev/browser';
import { openScreens, SIZES } from '../dev/screens/camera';

const MINUTES = 60_000;
/** The developers' tools are made for a mouse and a wide window. */
const TOOL = /^v(Editor|Debug|Test|CartonShader)/;

let server: ViteDevServer;
let url: string;

beforeAll(async () => {
  ({ server, url } = await serveProject());
});
afterAll(() => server?.close());

it.concurrent.each(SIZES)(
  'at $width × $height every view opens, can be pressed and closes, with adverts and without',
  async (size) => {
    // Pages of one browser would wait for each other's pictures.
    const browser = await launchBrowser();
    const { call, errors, names } = await openScreens(browser, url, size);
    await call('leaveOutPixels');
    const faults: string[] = [];
    const advertsSeen = new Set<string>();
    for (const bPublisher of [false, true]) {
      for (const name of names.filter((each) => !bPublisher || !TOOL.test(each))) {
        // A view that can't be shown becomes a fault of its own, and the round goes on.
        await call('show', name, bPublisher).catch((error) => errors.push(String(error)));
        const found = TOOL.test(name) ? [] : await call('coveredButtons');
        if (size === SIZES[0] && !TOOL.test(name)) found.push(...(await call('smallButtons')));
        const adverts = await call('adverts');
        if (bPublisher) for (const advert of adverts) advertsSeen.add(advert);
        else found.push(...adverts.map((advert) => `shows a ${advert} that nobody switched on`));
        if (!(await call('closes', name))) found.push('does not close');
        // Empties the list as it reads it, so that an error is charged to the view during which it
        // came, and not again to the next.
        found.push(...errors.splice(0));
        faults.push(...found.map((fault) => `${name}${bPublisher ? ' with adverts' : ''}: ${fault}`));
      }
    }
    const unseen = await call('unseenViews');
    await browser.close();
    expect(faults).toEqual([]);
    expect(unseen, 'views that no screen of dev/screens/list.ts shows').toEqual([]);
    // Had no advert been shown, the round with adverts would have proved nothing; so each of the
    // three kinds must have been seen.
    expect(advertsSeen).toEqual(new Set(['banner', 'strip', 'slot']));
  },
  20 * MINUTES,
);
