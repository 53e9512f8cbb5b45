/*
 * Tests the work side of the room through mgrWork: orders of customers, the sharing out of dance
 * actions, and fights with ordinary and special monsters. Every test starts from a fresh game and
 * moves the clock by hand with pass, so waits are checked to the second without waiting. Expected
 * amounts and durations are mostly read from the config tables, not written out, and the game
 * object lets a test hear messages and look into the saved record.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { mgrCfg, rowsOf, toolsState } from '../../script/qzframework';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrRole } from '../economy/mgrRole';
import { mgrSdk } from '../platform/mgrSdk';
import { freshGame } from '../testing/freshGame';
import { mgrPart } from '../wardrobe/mgrPart';
import { mgrEating } from './mgrEating';
import { mgrWork } from './mgrWork';

// The level getter of mgrRole is replaced by a spy in setLevel; this puts the real one back.
afterAll(() => vi.restoreAllMocks());

const times = () => mgrCfg.get_from_work_config_db(1)!;
const pass = (seconds: number) => {
  // Takes seconds, and negative ones set the clock back. The clock must already have been set, or
  // the sum would be NaN.
  toolsState._debugTime! += seconds;
};
const setLevel = (level: number) => vi.spyOn(mgrRole, 'level', 'get').mockReturnValue(level);
const own = (itemIds: number[]) => {
  for (const itemId of itemIds) mgrPlayer._setItemAmount(itemId, 1);
};
let game: ReturnType<typeof freshGame>;
beforeEach(() => {
  game = freshGame([mgrPlayer, mgrSdk, mgrPart, mgrWork, mgrEating, mgrRole]);
});

test('customers at every level ask for different clothes that she has', () => {
  for (const level of [1, 20, 100]) {
    setLevel(level);
    // The lowest, a middle and nearly the highest draw, so that both ends of the random choices
    // are tried.
    for (const share of [0, 0.5, 0.999]) {
      toolsState.chance = () => share;
      // An open order would simply be handed out again, so it has to go before a new one can be
      // drawn.
      mgrWork.curOrder = undefined;
      const { customers, totalTime, star } = mgrWork.getOrder()!;
      expect(customers.length).toBeLessThanOrEqual(12);
      expect(star).toBeLessThanOrEqual(Math.ceil(2 * mgrPart.getPartAverageLevel()));
      expect(totalTime).toBe(customers.reduce((sum, { time }) => sum + time, 0));
      const pool = mgrPart.getAllHavedPartIds();
      for (const { partIds } of customers) {
        const wanted = partIds.map(({ partId }) => partId);
        expect(wanted.length).toBeGreaterThan(0);
        // A set drops repeats, so equal sizes mean that no customer asks for the same part twice.
        expect(new Set(wanted).size).toBe(wanted.length);
        expect(wanted.every((id) => pool.includes(id))).toBe(true);
      }
    }
  }
});

test('nobody comes while she has nothing to lend, and a small wardrobe makes small wishes', () => {
  setLevel(100);
  const all = mgrPart.getAllHavedPartIds();
  for (const id of all) mgrPlayer._setItemAmount(id, 0);
  expect(mgrWork.getOrder()).toBeUndefined();
  own([all[0]]);
  // With a single part owned, no customer can ask for more than one different part, whatever the
  // high level would allow.
  expect(mgrWork.getOrder()!.customers.every(({ partIds }) => partIds.length === 1)).toBe(true);
});

test('an order for what she has lost gives way to one that she can serve', () => {
  const [{ partIds }] = mgrWork.getOrder()!.customers;
  // Takes away a part that the open order asks for, so the next getOrder may not return that
  // order.
  mgrPlayer._setItemAmount(partIds[0].partId, 0);
  const wanted = mgrWork.getOrder()!.customers.flatMap((customer) => customer.partIds);
  expect(wanted.map(({ partId }) => partId)).not.toContain(partIds[0].partId);
});

test('a lost order comes again, a won one pays each part by its level', () => {
  const order = mgrWork.getOrder()!;
  const [[itemId, amount]] = mgrCfg.get_from_order_db(mgrRole.level)!.orderFailReward;
  expect(mgrWork.settlementCurOrder(false)).toEqual([{ itemId, amount }]);
  // The clock has not moved since the settlement, so the whole wait is still ahead.
  expect(mgrWork.getOrderCd()).toBe(times().orderCd);
  // Loading replaces what is in memory, so the order compared next has also survived in the
  // record.
  mgrWork.loadRecord();
  expect(mgrWork.getOrder()).toEqual(order);

  const part = (partId: number) => ({ bSpecial: false, partId });
  const byLevel = (level: number) => {
    let id = 0;
    mgrCfg.forDb_from_part_db((_key, row) => {
      if (row.level === level) id = row.id;
      // Returning true ends the walk through the table, so the first part of the level is taken.
      return id > 0;
    });
    return part(id);
  };
  // Two parts of level 1 and one of level 3, so that the pay must come to twice the first rate
  // plus once the third. The order is changed in place to make the sum predictable.
  mgrWork.curOrder!.customers = [{ ...order.customers[0], partIds: [byLevel(1), byLevel(3), byLevel(1)] }];
  const won = game.hear('MSG_ORDER_FINISHED');
  // Read before the win, since only the difference made by the settlement counts.
  const { progress } = mgrWork;
  const pay = (star: number) => mgrCfg.get_from_star_reward_db(star)!.rewardItemAmount;
  expect(mgrWork.settlementCurOrder(true)).toEqual([{ itemId: 2, amount: 2 * pay(1) + pay(3) }]);
  expect(won).toHaveLength(1);
  expect(mgrWork.progress - progress).toBe(times().addProgressEveryTime);
  // A won order leaves the record, unlike the lost one above, and no new one comes until orderCd
  // has passed.
  expect(game.saved().mgrWork.curOrder).toBeUndefined();
  expect(mgrWork.getOrder()).toBeUndefined();
  pass(times().orderCd);
  expect(mgrWork.getOrder()).toBeDefined();
});

test('a clock set back makes no wait longer than it is', () => {
  mgrWork.settlementCurOrder(false);
  // One day back. Counted simply from the stored time, the wait would now be a day longer; it has
  // to stay at orderCd and run out normally from the new time.
  pass(-86400);
  expect(mgrWork.getOrderCd()).toBe(times().orderCd);
  pass(times().orderCd);
  expect(mgrWork.getOrderCd()).toBe(0);
});

test('the strongest dance actions go to the first companions, each once', () => {
  const [weak, strong, step] = [4101, 4103, 4201];
  own([weak, strong, step]);
  mgrWork.autoDistributionDanceActions();
  const places = () => [11, 12, 13].map((place) => mgrWork.getDanceActionIdBy(1, place));
  // The strong action takes place 11 and the step place 12, and place 13 stays empty since nothing
  // owned fits it.
  expect(places()).toEqual([strong, step, 0]);
  expect(mgrWork.isActionSelected(weak)).toBe(false);
  expect(mgrWork.getDanceActionIdBy(2, 21)).toBe(0);
  // The bare sum of the factors fits because the containers used here add no weight of their own,
  // that is, an additionPersent of 1.
  expect(mgrWork.calcCurDistributeFightValue()).toBe(
    [strong, step].reduce((sum, id) => sum + mgrCfg.get_from_dance_action_db(id, 'fightFactor')!, 0),
  );

  // The weak action pushes the strong one out of place 11, and the strong one is free again.
  mgrWork.setCurDistribution(1, 11, weak);
  expect(places()).toEqual([weak, step, 0]);
  expect(mgrWork.isActionSelected(strong)).toBe(false);
  // Moving the weak action on to companion 2 leaves place 11 empty: the strong one does not come
  // back by itself.
  mgrWork.setCurDistribution(2, 21, weak);
  expect(places()).toEqual([0, step, 0]);
  expect([
    mgrWork.isActionSelectedByCompanion(weak, 1),
    mgrWork.isActionSelectedByCompanion(weak, 2),
  ]).toEqual([false, true]);
});

test('the next monster comes after a win; the last one stays', () => {
  const health = mgrCfg.get_from_monster_db(1, 'health')!;
  // One point below the monster's health is still a loss, and exactly its health is a win.
  expect(mgrWork.settlementMonster({}, health - 1)).toMatchObject({
    bSuccessful: false,
    hurtValue: health - 1,
  });
  expect(mgrWork.getCurMonsterId()).toBe(1);
  const won = mgrWork.settlementMonster({}, health);
  expect(won.rewards.map(({ itemId, amount }) => [itemId, amount])).toEqual(
    mgrCfg.get_from_monster_db(1, 'successfulReward'),
  );
  expect(mgrWork.getMonsterCd()).toBe(times().bossCd);
  expect(game.saved().mgrWork.curMonsterId).toBe(2);
  // Even an overwhelming win leaves the id at 60, where the row of monsters ends.
  mgrWork.curMonsterId = 60;
  mgrWork.settlementMonster({}, 1e6);
  expect(mgrWork.getCurMonsterId()).toBe(60);
});

test('the special task comes after some fights, ends by itself, and has its own monster and reward', () => {
  // Fights with nobody dancing. They count towards the special task, though the ordinary monster
  // is still the first at the end of the test.
  const fight = () => mgrWork.settlementMonster({});
  // Starts at 1 and so stops one fight short: with a count of 5, four fights bring no task yet and
  // the fifth does.
  for (let i = 1; i < times().specialTaskIntervelCount; i++) fight();
  expect(mgrWork.getSpecialTaskMonsterId()).toBe(0);
  fight();
  const monsterId = mgrWork.getSpecialTaskMonsterId();
  expect(mgrCfg.get_from_monster_db(monsterId, 'specialLevel')).toBe(1);
  fight();
  // Fights during the task do not count towards the next one.
  expect(mgrWork.specialCounter).toBe(0);
  expect(mgrWork.getSpecialLeftTime()).toBe(times().specialTaskDuration);

  // The break begins when somebody sees that the time is over.
  pass(times().specialTaskDuration + 3600);
  // This question is what ends the task, so it must come before the next line. The break is then
  // whole, although the time ran out an hour earlier.
  expect(mgrWork.getSpecialTaskMonsterId()).toBe(0);
  expect(mgrWork.getSpecialCd()).toBe(times().specialTaskCd);
  // Fights during the break do count: once it is over, the next task needs no further fight.
  for (let i = 0; i < times().specialTaskIntervelCount; i++) fight();
  pass(times().specialTaskCd);
  // One level more than role_level_db has rows finds no special monster. At level 8 the task then
  // comes without new fights, so the failed question has used nothing up.
  setLevel(rowsOf('role_level_db').length + 1);
  expect(mgrWork.getSpecialTaskMonsterId()).toBe(0);
  setLevel(8);
  expect(mgrWork.getSpecialTaskMonsterId()).toBe(2);

  const { rewards } = mgrWork.settlementMonster({}, 1e6, { monsterId: 2, bSpecial: true });
  const [[itemId, amount]] = mgrCfg.get_from_monster_db(2)!.specialReward;
  expect(rewards).toEqual([{ itemId, amount }]);
  // A win over the special monster pays its own reward and ends the task, but does not move the
  // ordinary monster on.
  expect(mgrWork.getCurMonsterId()).toBe(1);
  expect(mgrWork.getSpecialTaskMonsterId()).toBe(0);
});
