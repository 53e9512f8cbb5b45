/*
 * Checks how the four gauges move: by time, by potions, by meals and by what she does. `fill` puts
 * a gauge at a known share of full, a test then moves `toolsState._debugTime` or calls a manager,
 * and reads the outcome from the gauge, the stock or the saved record. Every test begins with a
 * fresh game, so none relies on what another has left behind.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { Const, mgrCfg, toolsState } from '../../script/qzframework';
import { mgrDance } from '../dance/mgrDance';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrRole } from '../economy/mgrRole';
import { mgrSdk } from '../platform/mgrSdk';
import { mgrLearn } from '../quiz/mgrLearn';
import { EatResult, mgrEating } from '../room/mgrEating';
import { mgrWork } from '../room/mgrWork';
import { freshGame } from '../testing/freshGame';
import type { InteractionGauge } from './interactionGauge';

afterAll(() => vi.restoreAllMocks());

/**
 * Practice and work reach her strength through `gauges.eating`, which is there only once
 * `mgrEating` has run its `__init`.
 */
const MANAGERS = [mgrPlayer, mgrSdk, mgrDance, mgrLearn, mgrWork, mgrEating, mgrRole];
let game: ReturnType<typeof freshGame>;
let full: number;
const held = (itemId: number) => mgrPlayer.getItemAmount(itemId);

/** Sets a gauge to a share of full, as of now. */
function fill(gauge: typeof InteractionGauge, share: number): number {
  // The brackets reach `config`, which is protected and refused with a dot.
  const total = gauge['config'].totalProgress;
  gauge.progress = share * total;
  // Without this the next read would also take off the time since the last look, and the share
  // would no longer be the one asked for.
  gauge.lastRefreshTime = toolsState._debugTime!;
  return total;
}

beforeEach(() => {
  game = freshGame(MANAGERS);
  full = mgrCfg.get_from_eat_config_db(1, 'totalProgress')!;
});

test('a gauge falls by whole units at each look, and never because the clock was set back', () => {
  fill(mgrEating, 1);
  const { consumeProgressPerSecond: rate } = mgrCfg.get_from_eat_config_db(1)!;
  // Seconds that pass, and the units that must fall. A clock set back takes nothing, but the next
  // step counts from the earlier time. Of 1.5 units one falls and the half is dropped, so the 0.5
  // after it takes nothing; halves carried over would have made another unit.
  const passing = [
    [60, 60 * rate],
    [-3600, 0],
    [1.5 / rate, 1],
    [0.5 / rate, 0],
  ];
  let expected = full;
  for (const [seconds, fallen] of passing) {
    toolsState._debugTime! += seconds;
    expected -= fallen;
    expect(mgrEating.getProgress()).toBe(expected);
  }
  // Long enough to run the gauge out: it stops at 0, and the look itself has saved that.
  toolsState._debugTime! += 1e6;
  expect(mgrEating.getProgress()).toBe(0);
  expect(game.saved().mgrEating.progress).toBe(0);
});

// The last two numbers lie on either side of the limit. Tiredness counts as rested up to and
// including 0.2, so 0.21 is the first case that helps; hunger runs the other way.
test.each([
  ['hunger', mgrEating, Const.ITEM_ID_INTERACTION_ENERGY, 0.79, 0.8],
  ['work', mgrWork, Const.ITEM_ID_INTERACTION_WORK, 0.21, 0.2],
  ['learning', mgrLearn, Const.ITEM_ID_INTERACTION_LEARN, 0.21, 0.2],
  ['dancing', mgrDance, Const.ITEM_ID_INTERACTION_DANCE, 0.21, 0.2],
] as const)('the potion against %s helps when it is needed', (_name, gauge, potion, needed, wasted) => {
  // Only eating has `addProgress`; the gauges of tiredness go down by `reduceProgress`. The flag
  // means the same in both: an advert has paid.
  const drink = (bFromAdvert = false) =>
    'addProgress' in gauge ? gauge.addProgress(bFromAdvert) : gauge.reduceProgress(bFromAdvert);
  mgrPlayer._setItemAmount(potion, 0);
  const total = fill(gauge, needed);
  // With none in stock a plain drink answers 2 and changes nothing, while the advert's skips the
  // look at the stock and works at once.
  expect(drink()).toBe(2);
  expect(drink(true)).toBeUndefined();
  expect(held(potion)).toBe(0);
  // Half a gauge up, also above full; or down to nothing.
  expect(gauge.progress / total).toBeCloseTo(gauge === mgrEating ? 1.29 : 0);

  // Where it would be wasted, the advert's potion goes into the stock, 0 to 1, and a plain drink
  // leaves it there.
  fill(gauge, wasted);
  expect(drink(true)).toBe(1);
  expect(held(potion)).toBe(1);
  expect(drink()).toBe(1);
  expect(held(potion)).toBe(1);
  fill(gauge, needed);
  // Heard from here on, so that the one message is that of the drink: `drinkPotion` reads the
  // gauge without asking for a refresh, and `changeProgress` sends it.
  const refreshes = game.hear('MSG_INTERACTION_PROGRESS_REFRESH');
  expect(drink()).toBeUndefined();
  expect(held(potion)).toBe(0);
  expect(refreshes).toHaveLength(1);
});

test('she eats until she is full, and the food she longs for counts three times', () => {
  const [food, plain] = [501, 504];
  for (const id of [food, plain]) mgrPlayer._setItemAmount(id, 2);
  // Set shares replace those of the table, so the percentages below don't hang on its content.
  Object.assign(mgrCfg.get_from_food_db(food)!, { resumePersent: 0.3 });
  Object.assign(mgrCfg.get_from_food_db(plain)!, { resumePersent: 0.4 });
  mgrEating.favoriteFoodId = food;
  fill(mgrEating, 0);
  // The share of 0.3 brings 15 points, and 45 while the food is the favorite. The first meal ends
  // the longing, so the same food then counts once; the 0.4 of the plain one brings 20.
  const meals = [food, food, plain].map((id) => {
    const before = mgrEating.progress;
    return [mgrEating.eatFood(id), Math.round(((mgrEating.progress - before) / full) * 100)];
  });
  expect(meals).toEqual([
    [EatResult.favorite, 45],
    [EatResult.eaten, 15],
    [EatResult.eaten, 20],
  ]);
  expect(mgrEating.eatFood(food)).toBe(EatResult.missing);
  // `isFull` already holds at 0.95, yet a meal still goes down: 0.95 and 0.2 would make 1.15, and
  // the gauge stops at full. Only from there is food refused, and a refused meal costs none.
  fill(mgrEating, 0.95);
  expect(mgrEating.isFull()).toBe(true);
  expect(mgrEating.eatFood(plain)).toBe(0);
  expect(mgrEating.progress).toBe(full);
  mgrPlayer._setItemAmount(plain, 1);
  expect(mgrEating.eatFood(plain)).toBe(EatResult.full);
  expect(held(plain)).toBe(1);
});

test('she longs for food of her level, for one until she gets it; the food of the day changes at midnight', () => {
  toolsState.chance = () => 0.999;
  const favorite = mgrEating.getFavoriteFoodId();
  expect(mgrCfg.get_from_food_db(favorite, 'unlockLevel')).toBe(1);
  const today = mgrEating.getTodayRecommendFoodId();
  // From one end of the range to the other: a new draw would be likely to pick another food, so
  // equal answers show that the first choice was kept.
  toolsState.chance = () => 0;
  expect(mgrEating.getFavoriteFoodId()).toBe(favorite);
  expect(mgrEating.getTodayRecommendFoodId()).toBe(today);
  toolsState._debugTime! += 86400;
  expect(mgrEating.getTodayRecommendFoodId()).not.toBe(today);
});

test('what she does costs strength, down to none', () => {
  const cost = mgrCfg.get_from_dance_config_db(1, 'reduceEnergyEveryTime')!;
  // Just the price of one practice, which is still enough, as `isEnergyEnough` allows equality.
  fill(mgrEating, cost / full);
  expect(mgrDance.isEnergyEnough()).toBe(true);
  mgrDance.startPractice();
  expect(mgrEating.progress).toBe(0);
  expect(mgrDance.isEnergyEnough()).toBe(false);
  // Taking an order with no strength left must not push the gauge below 0.
  mgrWork.takeOrder();
  expect(mgrEating.progress).toBe(0);
});
