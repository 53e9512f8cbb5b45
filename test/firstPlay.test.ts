/*
 * Follows one new player through a row of visits: her return to the hub, taps on its buttons, the
 * ways to other scenes and back, and starts from a damaged or misdated record. The tests share one
 * page and its storage and must run in this order: the second and third begin in the hub that the
 * test before them left open, and the last one with its save. `rewrite` changes the saved record
 * between two visits, and the next `start` loads it.
 */
import { describe, expect, it } from 'vitest';
import { usePlayer } from './player';

/** More than there are steps of lessons. */
const ALL_GUIDES = [...Array(2000).keys()];

const {
  getPage,
  getErrors,
  play,
  playUntil,
  scene,
  untilScene,
  tap,
  tapIfSeen,
  dialogs,
  closeDialogs,
  start,
  saved,
  rewrite,
} = usePlayer();
const GOLD = 2;
const DAY = 86400;
/**
 * How near to the present a number in the save must be to pass for a time in seconds: one of an
 * hour ago is moved, an amount such as 500 is not.
 */
const YEAR = 365 * DAY;
/** The hub's buttons that open a dialog. */
const OPENERS = [
  'Level',
  'Shop',
  'Sign',
  'Task',
  'Stage',
  'DanceSaved',
  'MoreGame',
  'RewardMoreGame',
  'Share',
].map((name) => `CC_button${name}`);
/** Those that lead to another scene. */
const WAYS = [
  'Rank',
  'WishPool',
  'FreeWear',
  'Challenge',
  'DanceEditor',
  'BubbleGame',
  'IllustrateHandbook',
  'Synthetise',
  'Pvp',
  'Interaction',
].map((name) => `CC_button${name}`);
const INTERACTING = 7;
/** What the heroine of the hub is doing. */
const mood = () => getPage().evaluate(() => window.inside.vHubScene.hubScene!.roleStManager.getCurState());

describe('a new player', () => {
  it('finds the hub when she comes back, pokes the heroine and keeps the gold of the jar', async () => {
    await start();
    await untilScene('vBornScene');
    await rewrite((record) => {
      record.mgrGuide = { finishedGuideIds: ALL_GUIDES };
      // Before her first commission there is no way back from the dressing corner.
      record.stage.stageProgress = 1;
    });
    await start();
    await untilScene('vHubScene');
    // Moves the last settlement back, so that the jar has gold to give when it is tapped.
    await rewrite((record) => {
      record.mgrRole.lastSettlementOutputTime -= 1000;
    });
    await start();
    await untilScene('vHubScene');
    await play(5);
    await closeDialogs();
    const before = (await saved()).player.items[GOLD];
    await tap('CC_buttonBottle');
    const after = (await saved()).player.items[GOLD];
    expect(after).toBeGreaterThan(before);
    await closeDialogs();
    await getPage().mouse.click(288, 380);
    await play(0.2);
    expect(await mood()).toBe(INTERACTING);
    await start();
    await untilScene('vHubScene');
    // Exactly the same amount: a start that paid the jar out once more would fail here too.
    expect((await saved()).player.items[GOLD]).toBe(after);
  });

  it('may tap every button twice: nothing opens twice, and all of it closes again', async () => {
    await play(5);
    await closeDialogs();
    for (const name of OPENERS) {
      if (!(await tapIfSeen(name))) continue;
      // No `play` stands between the two taps, so the second one comes before the game is told to
      // go on.
      await tapIfSeen(name);
      await play(0.5);
      const open = await dialogs();
      // A set drops what is there twice: of two equal names it keeps one, and 1 is not the length
      // 2.
      expect(new Set(open).size, `${name}: ${open}`).toBe(open.length);
      await closeDialogs();
    }
    expect(await scene()).toBe('vHubScene');
  });

  it('finds the way back from every place', async () => {
    for (const way of WAYS) {
      await tap(way);
      await play(1);
      await playUntil(async () => {
        const place = await scene();
        if (place === 'vHubScene') return true;
        if (place) await closeDialogs();
        // While there is no scene nothing is tapped, and the next round looks again after half a
        // second of play.
        for (const name of place ? ['CC_buttonBack', 'CC_buttonClose'] : []) await tapIfSeen(name);
        return false;
      });
      await play(3);
      await closeDialogs();
    }
  });

  it('keeps all when her record is damaged, and when the clock is set back', async () => {
    // The backup is the state in which a visit began.
    await start();
    await untilScene('vHubScene');
    const before = (await saved()).player.items;
    // A text that is returned here is stored as it is. Without its end the JSON lacks at least the
    // closing brace, so it can't be parsed.
    await rewrite((record) => JSON.stringify(record).slice(0, -100));
    await start();
    await untilScene('vHubScene');
    expect((await saved()).player.items).toEqual(before);
    // To a clock that went back two days, all that happened lies two days ahead.
    await rewrite((record) =>
      JSON.stringify(record, (_key, value) =>
        typeof value === 'number' && Math.abs(value - Date.now() / 1000) < YEAR ? value + 2 * DAY : value,
      ),
    );
    await start();
    await untilScene('vHubScene');
    await play(5);
    await closeDialogs();
    await tap('CC_buttonBottle');
    await play(1);
    await closeDialogs();
    // Not less, rather than equal: the jar may pay something, but a settlement that seems to lie
    // ahead must not take gold away.
    expect((await saved()).player.items[GOLD]).toBeGreaterThanOrEqual(before[GOLD]);
    expect(getErrors()).toEqual([]);
  });
});
