/*
 * Runs the page's own `host` against stubbed globals and records what it reports.
 * `watchVisibility` picks its sources at the moment it is called, so every stub must stand before
 * that.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { host } from './host';

afterEach(() => vi.unstubAllGlobals());

/** A page of which only the events count. */
function stubPage(properties: object, userAgent = '') {
  const page = Object.assign(new EventTarget(), properties);
  // Null handlers suffice, as `host` only asks whether the names exist.
  const view = Object.assign(new EventTarget(), { onpageshow: null, onpagehide: null });
  vi.stubGlobal('document', page);
  vi.stubGlobal('window', view);
  vi.stubGlobal('navigator', { userAgent });
  const heard: boolean[] = [];
  host.watchVisibility((hidden) => heard.push(hidden));
  return { page, view, heard };
}

test('a page that knows whether it is hidden', () => {
  // The property must be there from the start: its name is chosen once, its value read at each
  // event. With it present, `blur` is not listened to, so five events give four reports.
  const { page, view, heard } = stubPage({ webkitHidden: false });
  Object.assign(page, { webkitHidden: true });
  page.dispatchEvent(new Event('webkitvisibilitychange'));
  Object.assign(page, { webkitHidden: false });
  page.dispatchEvent(new Event('visibilitychange'));
  view.dispatchEvent(new Event('blur'));
  view.dispatchEvent(new Event('pagehide'));
  page.dispatchEvent(new Event('pageshow'));
  expect(heard).toEqual([true, false, true, false]);
});

test('a page that only knows its focus, and a mini-game host', () => {
  let show = () => {};
  vi.stubGlobal('wx', { onShow: (callback: () => void) => (show = callback), onHide: () => {} });
  const { view, heard } = stubPage({});
  view.dispatchEvent(new Event('blur'));
  view.dispatchEvent(new Event('focus'));
  show();
  // Focus and the mini-game's `onShow` both report false; repeated news is passed on.
  expect(heard).toEqual([true, false, false]);
});

test('requests report status and body, or that none came', async () => {
  const fetched = vi.fn(async () => new Response('not here', { status: 404 }));
  vi.stubGlobal('fetch', fetched);
  const send = () =>
    new Promise((resolve) => {
      host.http({ method: 'POST', url: 'place', contentType: 'text/plain', body: 'x' }, (...end) =>
        resolve(end),
      );
    });
  // `fetch` resolves for a 404 too, so status and body arrive; only a rejection gives null.
  expect(await send()).toEqual([404, 'not here']);
  const sent = { method: 'POST', headers: { 'Content-Type': 'text/plain' }, body: 'x' };
  expect(fetched).toHaveBeenCalledWith('place', expect.objectContaining(sent));
  fetched.mockRejectedValue(new TypeError('offline'));
  expect(await send()).toEqual([null, '']);
});
