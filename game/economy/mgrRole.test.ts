/*
 * Drives mgrRole through freshGame, which also starts a game again from an earlier one's saved
 * data. Experience goes in through mgrPlayer, the clock is moved by hand, and the results are read
 * from the wallet, the messages heard and the tips and dialogs shown. The cases cover levels and
 * their rewards, the money jar, the golden egg and photos. Expected numbers mostly come from the
 * config tables, so a change of balance there need not break them.
 */
import { afterAll, expect, test, vi } from 'vitest';
import { Texture2D } from '../../engine/2d';
import { storage } from '../../engine/core';
import { mgrCfg, rowsOf, toolsState, useDrawing } from '../../script/qzframework';
import { mgrCop } from '../platform/mgrCop';
import { freshGame } from '../testing/freshGame';
import { mgrPlayer } from './mgrPlayer';
import { mgrRole } from './mgrRole';

// The photo test replaces storage.setItem, and the spy would otherwise outlive it.
afterAll(() => vi.restoreAllMocks());

/**
 * Must be the item that mgrRole counts as experience: with another id the loop in gainLevels would
 * never end.
 */
const EXP = 21;
const GOLD = 2;
/**
 * Adds experience only. No level check runs here, so each test decides when tryUpgradeLevel sees
 * the new level.
 */
const gainLevels = (level: number) => {
  while (mgrRole.level < level) mgrPlayer.addItemAmount(EXP, 10, 'test');
};

test('the level follows from experience, up to the last row', () => {
  freshGame([mgrPlayer, mgrRole]);
  const first = mgrCfg.get_from_role_level_db(1, 'upgradeExp')!;
  expect(mgrRole.calcLevel(first - 1)).toBe(1);
  expect(mgrRole.calcLevelProgress(first - 1)).toBeCloseTo((first - 1) / first);
  expect(mgrRole.calcLevel(first)).toBe(2);
  expect(mgrRole.calcLevelProgress(first)).toBe(0);
  // Far beyond the table: the level stops at the number of rows and the progress stays full.
  expect(mgrRole.calcLevel(1e9)).toBe(rowsOf('role_level_db').length);
  expect(mgrRole.calcLevelProgress(1e9)).toBe(1);
});

test('the first copy of a part is experience', () => {
  const game = freshGame([mgrPlayer, mgrRole]);
  const addExp = mgrCfg.get_from_part_db(11019, 'addExp')!;
  mgrPlayer.addItemAmount(11019, 1, 'gift');
  mgrPlayer.addItemAmount(11019, 1, 'gift');
  expect(mgrPlayer.getItemAmount(EXP)).toBe(addExp);
  // The experience is there at once, but its tip waits 0.1 seconds on a timer.
  game.wait(0.2);
  expect(game.takeShown()).toEqual([['addGotItemTip', EXP, addExp]]);
});

test('several levels at once are one celebration, which pays once', () => {
  const game = freshGame([mgrPlayer, mgrRole]);
  const levelUps = game.hear('MSG_LEVEL_UP');
  gainLevels(3);
  mgrRole.tryUpgradeLevel();
  // Does nothing, because the first check has noted this experience as checked.
  mgrRole.tryUpgradeLevel();
  expect(levelUps).toEqual([{ level: 3 }]);
  expect(game.takeShown('openDialog')).toEqual([['vRoleLevelUpDialog', undefined, true]]);
  const gold = mgrPlayer.getItemAmount(GOLD);
  mgrRole.obtainLevelUpReward();
  mgrRole.obtainLevelUpReward();
  // The step to level 3 is paid from row 2. Row 1 is not paid as well, although level 2 was passed
  // on the way.
  const [[, reward]] = mgrCfg.get_from_role_level_db(2, 'rewards')!;
  expect(mgrPlayer.getItemAmount(GOLD)).toBe(gold + reward);
});

test('a level whose reward she had no time to take is paid after the next start, once', () => {
  let game = freshGame([mgrPlayer, mgrRole]);
  gainLevels(2);
  // The first start finds level 2 with only level 1 rewarded, so it pays row 1 and announces the
  // level. That payment is saved, so the second start has nothing to pay or announce.
  for (const [tips, levelUps] of [
    [mgrCfg.get_from_role_level_db(1, 'rewards'), [{ level: 2 }]],
    [[], []],
  ]) {
    game = freshGame([mgrPlayer, mgrRole], game.saved());
    const heard = game.hear('MSG_LEVEL_UP');
    mgrRole.payMissedLevel();
    expect(game.takeShown().map((shown) => shown.slice(1, 3))).toEqual(tips);
    expect(heard).toEqual(levelUps);
  }
});

test('a level that the dialog of the one before has paid for gets no dialog with empty hands', () => {
  const game = freshGame([mgrPlayer, mgrRole]);
  gainLevels(2);
  mgrRole.tryUpgradeLevel();
  gainLevels(3);
  // Pays for level 3, the present one, though the dialog was opened for level 2. The next check
  // still sees a new level, but one that is already rewarded.
  mgrRole.obtainLevelUpReward();
  mgrRole.tryUpgradeLevel();
  expect(game.takeShown('openDialog')).toHaveLength(1);
});

test('the money jar fills by the clock, to the brim at most', () => {
  const game = freshGame([mgrPlayer, mgrRole]);
  expect(mgrRole.setttlementOutput()).toBe(0);
  mgrRole.unlockUnitOutput();
  const output = mgrRole.getUnitOutPut();
  const brim = mgrRole.getMaxCumulativeOutTime();
  game.later(brim / 2);
  expect(mgrRole.getProgress()).toBeCloseTo(0.5);
  expect(mgrRole.setttlementOutput()).toBe(Math.ceil((brim / 2) * output));
  // No time has passed since the jar was emptied, so there is nothing to pay; the 0 above stands
  // for a jar still locked.
  expect(mgrRole.setttlementOutput()).toBeUndefined();
  game.later(brim * 3);
  expect(mgrRole.setttlementOutput()).toBe(Math.ceil(brim * output));

  toolsState._debugTime! -= 86400 * 30; // the clock is set back by a month
  // This read also moves the start of filling to the new time, so the next line counts a full brim
  // from here.
  expect(mgrRole.getProgress()).toBe(0);
  game.later(brim);
  expect(mgrRole.getProgress()).toBe(1);
});

test('the golden egg: rests, a few a day, and never without its switches', () => {
  const game = freshGame([mgrPlayer, mgrRole]);
  // Takes the shown dialogs away each time, so every call counts only its own. An offer uses up
  // nothing; only addEggCount does.
  const offered = () => {
    mgrRole.tryShowGoldEgg();
    return game.takeShown('openDialog').length === 1;
  };
  mgrCop.onReceiveSdkCop('{}');
  expect(offered()).toBe(false);
  mgrCop.onReceiveSdkCop('{"smash_egg_cd":"600","smash_egg_daily_count":"2","smash_egg_ratio":"50"}');
  expect(offered()).toBe(true);
  mgrRole.addEggCount();
  game.later(300);
  expect(offered()).toBe(false);
  // 601 seconds since the egg, just past the rest of 600.
  game.later(301);
  expect(offered()).toBe(true);
  mgrRole.addEggCount();
  // The rest is over again, but both eggs of the day are used.
  game.later(700);
  expect(offered()).toBe(false);
  game.later(86400);
  expect(offered()).toBe(true);
  // A high draw lands above the ratio of 50.
  toolsState.chance = () => 0.9;
  expect(offered()).toBe(false);
});

test('a photo is there after a restart; one that finds no room leaves the old one', () => {
  useDrawing({ Texture2D });
  const make = Texture2D.fromPixels;
  const game = freshGame([mgrPlayer, mgrRole]);
  mgrRole.savePhoto('roomphoto', make(new Uint8Array([1, 2, 3, 4, 5, 6, 7, 8]), 2, 1));
  const stored = storage.getItem('roomphoto')!;

  freshGame([mgrPlayer, mgrRole], game.saved());
  // Photos lie under their own keys, outside the record that mgrRole saves, so the text is carried
  // over by hand.
  storage.setItem('roomphoto', stored);
  storage.setItem('broken', '{"width":');
  const texture = mgrRole.parsePhoto('roomphoto')!;
  expect(texture).toMatchObject({ width: 2, height: 1 });
  expect(mgrRole.getPhoto('broken')).toBeUndefined();
  expect(mgrRole.parsePhoto('none')).toBeUndefined();

  // Taken before the spy is set, since the replacement still needs the real method for short
  // texts.
  const { setItem } = storage;
  vi.spyOn(storage, 'setItem').mockImplementation((key, text) => {
    if (text.length > 1000) throw new DOMException('full', 'QuotaExceededError');
    setItem(key, text);
  });
  expect(mgrRole.savePhoto('roomphoto', make(new Uint8Array(8), 1, 2))).toBe(false);
  expect(storage.getItem('roomphoto')).toBe(stored);
});
