import type { Request } from 'playwright-core';
import { describe, expect, it } from 'vitest';
import { missingInOldBrowsers } from '../dev/oldBrowsers';
import { VERSION_MAP } from '../dev/resources';
import { usePlayer } from './player';
import { useBuiltSite } from './playground';

const settings = { s_sdk_cop_channel_id: '77', t_sdk_cop_default_cop: { b_share: '0' } };
const site = useBuiltSite({ VITE_SDK_SETTINGS: JSON.stringify(settings) });
const {
  getPage,
  getErrors,
  play,
  playUntil,
  isSeen,
  scene,
  isOpen,
  untilScene,
  tap,
  tapIfSeen,
  drag,
  start,
  saved,
} = usePlayer(site);

const GOLD = 2;
/** Addresses that the server had no file for. */
const notFound: string[] = [];
const requests: Request[] = [];

/** Past the rewards, and past what now and then is offered beside or after them. */
const WAYS_TO_EXAM = [
  'vGiftOpenDialog/CC_boxAnchor',
  'vGotItemDialog/CC_buttonGet',
  'vGotItemDialog/CC_buttonClose',
  'vGotPartDialog/CC_buttonClose',
  'vAdFreeExtractDialog/CC_buttonClose',
  'vSmashEggConfirmDialog/CC_buttonClose',
];

it('the build prints no warning', () => {
  expect(site.printed).toBe('');
});

it('old phones know all that the scripts use', async () => {
  expect(await Promise.all(site.scripts.map(missingInOldBrowsers))).toEqual(site.scripts.map(() => []));
});

it('the settings of the build are in the site', async () => {
  getPage().on('response', (response) => response.ok() || notFound.push(response.url()));
  getPage().on('request', (request) => requests.push(request));
  const switches = getPage().waitForResponse(/switch\/getdata/);
  await start();
  expect((await switches).url()).toBe(`${site.url}switch/getdata/?gameid=1&qudao=77&version=101`);
});

it.each([
  ['names of the files', VERSION_MAP],
  ['switches', 'version=101'],
])('the %s are asked for once, and past every cache', async (_what, end) => {
  const asked = requests.filter((request) => request.url().endsWith(end));
  expect(await Promise.all(asked.map((request) => request.headerValue('cache-control')))).toEqual([
    'max-age=0',
  ]);
});

describe('a new player', () => {
  it('wakes the heroine, and is led to the way out', async () => {
    await untilScene('vBornScene');
    await playUntil(async () => {
      // Impatient fingers: whatever is tapped too early does nothing, and nothing gets stuck.
      await tap('CC_boxGuideBag');
      return isSeen('CC_buttonGuideShouder');
    });
    await playUntil(() => isOpen('vGuideMaskDialog'));
    await tap('CC_buttonGuideShouder');
    await playUntil(async () => {
      const button = await getPage().evaluate(() => window.twirlvale.rect('CC_buttonInteraction'));
      return button!.y + button!.height < 1024;
    });
    await playUntil(async () => {
      await tapIfSeen('CC_buttonInteraction');
      return ![null, 'vBornScene'].includes(await scene());
    });
  });

  it('practises with her in the dance hall, and the stars lead to an exam', async () => {
    await playUntil(() => isOpen('vGuideMaskDialog'));
    await play(2);
    await tap('CC_boxGuideYinxiang');
    await playUntil(async () => {
      await drag('CC_boxGuideDragNode1', 'CC_boxGuideDragNode2');
      return isOpen('vGiftOpenDialog');
    });
    await playUntil(async () => {
      for (const way of WAYS_TO_EXAM) await tapIfSeen(way);
      return isOpen('vDanceUpgradeTipDialog');
    });
    expect((await saved()).mgrDance.curStarCount).toBe(2);
    await playUntil(async () => {
      await tapIfSeen('CC_buttonJoin');
      return (await scene()) === 'vDanceUpgradeGameScene';
    });
  });

  it('finds the hub and what she earned after a reload, and missed no file on the way', async () => {
    const before = await saved();
    await start();
    await untilScene('vHubScene');
    await play(5);
    const after = await saved();
    expect(after.player.items[GOLD]).toBe(before.player.items[GOLD]);
    expect(after.mgrGuide.finishedGuideIds).toEqual(expect.arrayContaining(before.mgrGuide.finishedGuideIds));
    expect(notFound).toEqual([]);
    expect(getErrors()).toEqual([]);
  });
});

it('the tap code opens the debug panel', async () => {
  const layers = await getPage().evaluate(() => {
    const canvas = document.querySelector('canvas')!;
    const { left, right, top } = canvas.getBoundingClientRect();
    // In one go: a slow machine would make pauses that end the code.
    for (const corner of 'rrrlrrrr') {
      const place = { clientX: corner === 'r' ? right - 5 : left + 5, clientY: top + 5, pointerId: 1 };
      for (const type of ['pointerdown', 'pointerup']) canvas.dispatchEvent(new PointerEvent(type, place));
    }
    return window.twirlvale.root().getChildByName('__qzsdk_ui_node_root__')?.numChildren;
  });
  expect(layers).toBe(1);
});
