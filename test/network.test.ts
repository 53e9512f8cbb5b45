/*
 * Breaks the network in various ways and checks that the game asks again, shows its prompt when it
 * must, and goes on once files come. The first tests spoil scripts while the page starts. The test
 * that brings the player to the hub then sets up a lasting route for the game's files, which reads
 * `spoiled` at each request and keeps `owed`; the tests after it depend on that route and on the
 * page as it was left. They set `spoiled`, open something, and lift the trouble again through
 * `mendNetwork` or by setting `null`.
 */
import type { Route } from 'playwright-core';
import { beforeAll, expect, it, vi } from 'vitest';
import { hurryStart, usePlayer } from './player';

const {
  getPage,
  getErrors,
  play,
  playUntil,
  isOpen,
  isSeen,
  scene,
  untilScene,
  closeDialogs,
  dialogs,
  tap,
  saved,
  start,
  startInHub,
} = usePlayer();

type Trouble = (route: Route) => Promise<void>;
const cut: Trouble = (route) => route.abort('internetdisconnected');
const notFound: Trouble = (route) => route.fulfill({ status: 404 });
/**
 * The status is 200, as none is given: only the content tells that this is not the file.
 */
const loginPage: Trouble = (route) => route.fulfill({ contentType: 'text/html', body: '<p>Log in' });
/**
 * Neither answers nor refuses, so the request stays open until the page itself gives up on it.
 */
const silence: Trouble = async () => {};

/** Files that were refused and have not come since. */
const owed = new Set<string>();
/**
 * What is spoiled at present, or `null` while everything may pass. The patterns must not have the
 * flag `g`, with which `test` would remember a position from one URL to the next.
 */
let spoiled: { files: RegExp; trouble: Trouble } | null = null;

const open = (view: string) => getPage().evaluate((name) => window.twirlvale.open(name), view);
const untilPrompt = () => playUntil(() => isSeen('vPromptDialog/CC_button1'));

/**
 * Something must have been refused before, or the wait would end at once and prove nothing. It
 * taps no button: the files have to be asked for again, and the prompt has to close, without the
 * player.
 */
async function mendNetwork(): Promise<void> {
  expect(owed.size).toBeGreaterThan(0);
  spoiled = null;
  await playUntil(async () => owed.size === 0 && !(await isOpen('vPromptDialog')));
}

// Needs the page that the hook in `usePlayer` makes, which is registered earlier. The script then
// runs at each start, before those of the page, and shortens its waits: 5000 milliseconds become
// 500.
beforeAll(() => getPage().addInitScript(hurryStart));

it.each([
  ['breaks off', /assets\/engine/, cut],
  ['answers 503', /assets\/index/, (route: Route) => route.fulfill({ status: 503 })],
  ['stays silent', /assets\/engine/, silence],
])('the game starts although a script %s twice', async (_what, script, trouble) => {
  const spoil = vi.fn(trouble);
  // After two requests this route is used up and the script gets through. The mock shows that the
  // trouble came at all.
  await getPage().route(script, spoil, { times: 2 });
  await start();
  expect(spoil).toHaveBeenCalled();
});

it('the code of the screens is asked for again, without a new start', async () => {
  const spoil = vi.fn(cut);
  await getPage().route(/assets\/views/, spoil, { times: 2 });
  const newStart = vi.fn();
  getPage().on('domcontentloaded', newStart);
  await start();
  expect(spoil).toHaveBeenCalledTimes(2);
  // The one event is that of `start` itself; a page that helped itself by loading anew would make
  // a second.
  expect(newStart).toHaveBeenCalledTimes(1);
});

it('a player is in the hub', async () => {
  await getPage().route(/\/res\//, (route) => {
    const url = route.request().url();
    const trouble = spoiled?.files.test(url) && spoiled.trouble;
    // A file refused twice and then let through is in the set after the first request and out of
    // it after the third. It leaves the set when its request may pass, not when the file has
    // arrived.
    owed[trouble ? 'add' : 'delete'](url);
    return trouble ? trouble(route) : route.continue();
  });
  await startInHub();
});

it('the short messages that answer a tap are there before the first one is shown', async () => {
  spoiled = { files: /\/node\//, trouble: cut };
  await getPage().evaluate(() => {
    const { mgrTip } = window.inside;
    mgrTip.showMsgTip('还没有收集完毕');
    mgrTip.showItemTip(1, 5);
  });
  await playUntil(() => isSeen('CC_labelTip'));
  // Requests for these files would have been cut and noted here. An empty set shows that the tips
  // came without asking for any.
  expect([...owed]).toEqual([]);
  spoiled = null;
});

it('the prompt waits while an exam goes on that runs by the clock', async () => {
  await open('vLearnUpgradeDialog');
  await playUntil(() => isSeen('vLearnUpgradeDialog/CC_labelQuestionIndex'));
  const failure = vi.fn(cut);
  spoiled = { files: /./, trouble: failure };
  await getPage().evaluate(() => window.inside.mgrDirector.add3DEffectAtFront('e_fire', { x: 0, y: 0 }, 1));
  // So many refusals leave no doubt that the trouble has long begun when the exam is still found
  // alone on the screen.
  await expect.poll(() => failure.mock.calls.length).toBeGreaterThan(20);
  await play(0.1);
  expect(await dialogs()).toEqual(['vLearnUpgradeDialog']);
  await untilPrompt();
  await mendNetwork();
  await closeDialogs();
});

it.each([
  ['a cut', cut, 'vWishPoolScene'],
  ['a 404', notFound, 'vRankScene'],
  ['a login page', loginPage, 'vMergeScene'],
  ['silence', silence, 'vSynthetiseScene'],
])('%s brings the prompt; afterwards every file comes, and the scene', async (_name, trouble, next) => {
  // The scene's own file comes: what it asks for then, much of it only once, does not.
  spoiled = { files: /\/res\/(?!scene\/)/, trouble };
  await open(next);
  await untilPrompt();
  await mendNetwork();
  await untilScene(next);
});

it.each([
  ["a view's file", /vSettingDialog/, 'vSettingDialog'],
  ['a model', /map02/, 'vDanceScene'],
])('%s that alone is missing brings the prompt, and the view when it is back', async (_what, files, view) => {
  spoiled = { files, trouble: notFound };
  await open(view);
  await untilPrompt();
  await mendNetwork();
  // The view may be a scene, known by its name, or a dialog, known by its close button.
  await playUntil(async () => (await scene()) === view || (await isSeen(`${view}/CC_buttonClose`)));
});

/** Pictures in whose place a stand-in shows. */
const standIns = () =>
  getPage().evaluate(() => {
    const isMissing = (node: object) => 'texture' in node && (node.texture as { missing?: boolean })?.missing;
    const waiting = [window.twirlvale.root()];
    // The list grows while it is walked: the loop also reaches the nodes that it has just pushed,
    // and so goes through the whole tree.
    for (const node of waiting) waiting.push(...node.children);
    return waiting.filter(isMissing).length;
  });

it('a scene opens without the pictures, sounds and effects that alone are missing; the pictures follow', async () => {
  spoiled = { files: /\/res\/(atlas|effect|music|sound)\//, trouble: loginPage };
  await open('vDanceChallengeScene');
  await untilScene('vDanceChallengeScene');
  // Gives a prompt time to appear, if one were to come for these files.
  await play(3);
  expect(owed.size).toBeGreaterThan(0);
  expect(await scene()).toBe('vDanceChallengeScene');
  expect(await isOpen('vPromptDialog')).toBe(false);
  expect(getErrors()).toEqual([]);
  expect(await standIns()).toBeGreaterThan(0);
  spoiled = null;
  await playUntil(async () => (await standIns()) === 0);
});

it('nothing starts anew when she answers the prompt while the network is just coming back', async () => {
  const trouble = vi.fn(silence);
  spoiled = { files: /./, trouble };
  await open('vPvpScene');
  await untilPrompt();
  // The next look at the site is on its way, and never answered.
  const { length } = trouble.mock.calls;
  await expect.poll(() => trouble.mock.calls.length).toBeGreaterThan(length);
  spoiled = null;
  const newStart = vi.fn();
  getPage().once('domcontentloaded', newStart);
  await tap('vPromptDialog/CC_button1');
  await untilScene('vPvpScene');
  expect(newStart).not.toHaveBeenCalled();
});

it('when the site has a new version, the prompt leads to a new start, and nothing is lost', async () => {
  const { player } = await saved();
  // Its files have other names.
  const names = (route: Route) => route.fulfill({ json: { 'res/new.json': 'res/new-1.json' } });
  await getPage().route(/version-/, names, { times: 1 });
  spoiled = { files: /./, trouble: notFound };
  await open('vRoomDialog');
  await untilPrompt();
  // The wait has to begin before the tap, or the event could pass before anybody listens.
  const restart = getPage().waitForEvent('domcontentloaded');
  await tap('vPromptDialog/CC_button1');
  await restart;
  // Up to here every file of the game stays refused, so the old page can't get what it lacks and
  // simply go on.
  spoiled = null;
  await getPage().waitForFunction(() => window.twirlvale?.ready());
  await untilScene('vHubScene');
  expect((await saved()).player).toEqual(player);
});

// Last: who starts so often is offered an icon on the home screen, in a prompt like that of the network.
it('the hub comes from a site that takes ten requests a second, which are hardly more than usual', async () => {
  const files = /\/res\/|version-|url_path/;
  let requests = 0;
  let last = 0;
  const limit = (route: Route) => {
    requests++;
    // A refused request doesn't move `last`: of requests at 0, 60 and 110 milliseconds, the first
    // and the third pass.
    if (Date.now() - last < 100) return route.fulfill({ status: 503 });
    last = Date.now();
    // Hands the request on to the route set up earlier, which still keeps `owed`; `continue` would
    // pass it by.
    return route.fallback();
  };
  await getPage().route(files, limit);
  await start();
  await untilScene('vHubScene');
  await getPage().unroute(files, limit);
  // Refused requests count too, so a page that asked again without pause would go beyond this.
  expect(requests).toBeLessThan(250);
});

it('the hub opens without the clips that it begins with; they are asked for again when they are played', async () => {
  spoiled = { files: /clip\/idle/, trouble: notFound };
  await start();
  await untilScene('vHubScene');
  // One clip that comes after all is enough: the wait below ends as soon as fewer are owed than
  // now.
  const missing = owed.size;
  expect(missing).toBeGreaterThan(0);
  spoiled = null;
  // She stands still behind a dialog, and plays some clips only in certain moods.
  await playUntil(() => closeDialogs().then(() => owed.size < missing));
});
