import type { Route } from 'playwright-core';
import { expect, it } from 'vitest';
import { usePlayer } from './player';
import { useBuiltSite } from './playground';

const { getPage, getErrors, play, playUntil, isOpen, isSeen, scene, untilScene, startInHub } = usePlayer(
  useBuiltSite(),
);

type Trouble = (route: Route) => Promise<void>;
const cut: Trouble = (route) => route.abort('internetdisconnected');
const notFound: Trouble = (route) => route.fulfill({ status: 404 });
const loginPage: Trouble = (route) => route.fulfill({ contentType: 'text/html', body: '<p>Log in' });

/** Files that were refused and have not come since. */
const owed = new Set<string>();
let spoiled: { files: RegExp; trouble: Trouble } | null = null;

const open = (view: string) => getPage().evaluate((name) => window.twirlvale.open(name), view);
const untilPrompt = () => playUntil(() => isSeen('vPromptDialog/CC_button1'));

async function mendNetwork(): Promise<void> {
  expect(owed.size).toBeGreaterThan(0);
  spoiled = null;
  await playUntil(async () => owed.size === 0 && !(await isOpen('vPromptDialog')));
}

it('a player is in the hub', async () => {
  await getPage().route(/\/res\//, (route) => {
    const url = route.request().url();
    const trouble = spoiled?.files.test(url) && spoiled.trouble;
    owed[trouble ? 'add' : 'delete'](url);
    return trouble ? trouble(route) : route.continue();
  });
  await startInHub();
}, 240_000);

it.each([
  ['a cut', cut, 'vWishPoolScene'],
  ['a 404', notFound, 'vRankScene'],
  ['a login page', loginPage, 'vMergeScene'],
])('%s brings the prompt; afterwards every file comes, and the scene', async (_name, trouble, next) => {
  // The scene's own file comes: what it asks for then, much of it only once, does not.
  spoiled = { files: /\/res\/(?!scene\/)/, trouble };
  await open(next);
  await untilPrompt();
  await mendNetwork();
  await untilScene(next);
});

it("a view's file that alone is missing brings the prompt, and the view when it is back", async () => {
  spoiled = { files: /vSettingDialog/, trouble: notFound };
  await open('vSettingDialog');
  await untilPrompt();
  await mendNetwork();
  await playUntil(() => isSeen('vSettingDialog/CC_buttonClose'));
});

it('a scene opens without the pictures, clips and sounds that alone are missing', async () => {
  spoiled = { files: /\/res\/(atlas|clip|music|sound)\//, trouble: loginPage };
  await open('vDanceScene');
  await untilScene('vDanceScene');
  await play(3);
  expect(owed.size).toBeGreaterThan(0);
  expect([await scene(), await isOpen('vPromptDialog'), getErrors()]).toEqual(['vDanceScene', false, []]);
});
