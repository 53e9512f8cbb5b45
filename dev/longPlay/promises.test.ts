/*
 * Checks that the game's tables and managers keep what the screens promise about clothes, tasks,
 * pay, waiting times and adverts. Some tests only compare rows with each other, others drive the
 * managers of a fresh game by moving its clock, luck or switches. The setup before each test
 * starts that game and hands it the game's own switches. Where rows are filtered and compared with
 * an empty list, a failure shows the offending rows themselves.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { mgrDance } from '../../game/dance/mgrDance';
import { E_ACHIEVEMENT_TYPE as DEED } from '../../game/economy/achievementRules';
import { mgrPlayer } from '../../game/economy/mgrPlayer';
import { mgrAd } from '../../game/platform/mgrAd';
import { mgrAdExtract } from '../../game/platform/mgrAdExtract';
import { mgrCop } from '../../game/platform/mgrCop';
import { mgrSdk } from '../../game/platform/mgrSdk';
import { mgrLearn } from '../../game/quiz/mgrLearn';
import { freshGame } from '../../game/testing/freshGame';
import { Const, mgrCfg, rowsOf, toolsState } from '../../script/qzframework';
import { mgrGuide } from '../../script/qzframework/view';
import { defaultSwitches, gameSwitches } from '../../sdk/config/switches';
import { PAY_INFO } from '../../sdk/modules/demo/channel';

/** What a screen shows her, the tables must give. */

let game: ReturnType<typeof freshGame>;
const useSwitches = (switches: object) => mgrCop.onReceiveSdkCop(JSON.stringify(switches));
const goalOf = (taskId: number) => mgrCfg.get_from_achievement_db(mgrCfg.get_from_task_db(taskId)!.aid)!;

beforeEach(() => {
  game = freshGame([mgrPlayer, mgrSdk, mgrAd, mgrCop, mgrDance, mgrLearn]);
  useSwitches(gameSwitches());
});

// ---- clothes

test('each bubble stage announces a suit of its own, and most of its bubbles hold pieces of that suit', () => {
  const stages = rowsOf('bubble_stage_db');
  expect(new Set(stages.map(({ suitId }) => suitId)).size).toBe(stages.length);
  for (const { id, suitId, rewards } of stages) {
    // Rewards without a row in part_db are no clothes, and are left out so that they cannot fail
    // the suit check.
    const pieces = rewards.map(([itemId]) => itemId).filter((itemId) => mgrCfg.get_from_part_db(itemId));
    expect(mgrCfg.get_from_suit_db(suitId)!.partIds, `stage ${id}`).toEqual(expect.arrayContaining(pieces));
    // Strictly more than half: of 8 bubbles 5 must hold pieces, as 4 would not do.
    expect(pieces.length, `stage ${id}`).toBeGreaterThan(rewards.length / 2);
  }
});

test('no piece and no box brings enough experience to jump over a level', () => {
  // Gifts are weighed one by one, not added up. A box counts with its luckiest amount, and with 0
  // when it holds anything but experience.
  const gifts = [
    ...rowsOf('part_db').map(({ addExp }) => addExp),
    ...rowsOf('random_box_db').map(({ itemId, maxCount }) =>
      itemId === Const.ITEM_ID_INTERACTION_EXP ? maxCount : 0,
    ),
  ];
  const [, ...levels] = rowsOf('role_level_db').map(({ upgradeExp }) => upgradeExp);
  // With a smallest step of 50, a child who has gathered 49 and gets a gift of 50 holds 99: enough
  // for one level, not for two.
  expect(Math.max(...gifts)).toBeLessThanOrEqual(Math.min(...levels));
});

// ---- tasks

test('every task pays', () => {
  const unpaid = rowsOf('task_db').filter(({ id }) => !goalOf(id).rewardItemId || !goalOf(id).rewardAmount);
  expect(unpaid).toEqual([]);
});

test('a goal that comes again counts anew, in the first group: later it would count as done before it shows', () => {
  // Holds the goals met so far over all rounds, in table order, so a repeat is noticed however
  // many rounds lie between.
  const seen = new Set<number>();
  for (const { taskIds } of rowsOf('task_round_db')) {
    for (const [group, ids] of taskIds.entries()) {
      for (const id of ids) {
        const { aid, bReset } = mgrCfg.get_from_task_db(id)!;
        // The first appearance of a goal is free; from the second on it must stand in group 0 and
        // reset. The id is on both sides only to name the task when this fails.
        if (seen.has(aid)) expect({ id, group, bReset }).toEqual({ id, group: 0, bReset: true });
        seen.add(aid);
      }
    }
  }
});

test('no task asks anew for what can run out', () => {
  const ending: number[] = [
    DEED.stageRating,
    DEED.shoot,
    DEED.bubbleCount,
    DEED.synthetiseTypeCount,
    DEED.synthetiseTypeLevel,
    DEED.levelUp,
  ];
  // Only tasks that reset are barred from these goals; a task that counts on from what she has
  // already done may use them.
  expect(
    rowsOf('task_db').filter(({ id, bReset }) => bReset && ending.includes(goalOf(id).targetType)),
  ).toEqual([]);
});

// ---- coins, clocks and prices

test('an exam pays what its offer showed, although the boxes are opened once for each', () => {
  const boxes = [...rowsOf('dance_level_db'), ...rowsOf('learn_level_db')]
    .flatMap(({ upgradePassRewardBosIds }) => upgradePassRewardBosIds.map(([boxId]) => boxId))
    .map((boxId) => mgrCfg.get_from_random_box_db(boxId)!);
  // A box must have a single row with equal minimum and maximum. Then each opening gives the same,
  // and what was shown is what is paid.
  expect(boxes.filter(([first, ...more]) => more.length || first.minCount !== first.maxCount)).toEqual([]);
});

test('orders pay gold, and a lost one less than any that is won', () => {
  const won = rowsOf('star_reward_db');
  const lost = rowsOf('order_db').flatMap(({ orderFailReward }) => orderFailReward);
  const items = new Set([...won.map(({ rewardItemId }) => rewardItemId), ...lost.map(([itemId]) => itemId)]);
  // With gold as the only item on both sides, the amounts below can be compared directly.
  expect([...items]).toEqual([Const.ITEM_ID_GOLD]);
  const leastWon = Math.min(...won.map(({ rewardItemAmount }) => rewardItemAmount));
  expect(Math.max(...lost.map(([, amount]) => amount))).toBeLessThan(leastWon);
});

test('the wait for a like fits a clock of minutes and seconds', () => {
  const likes = Const.ITEM_ID_PVP_LIKE_COUNT;
  mgrPlayer._setItemAmount(likes, 0);
  game.later(0);
  const wait = mgrPlayer.getRecoverRemainTime(likes)!;
  // 59:59 is 3599 seconds, the most that such a clock can show.
  expect(wait).toBeLessThan(3600);
  game.later(wait + 1);
  expect(mgrPlayer.getItemAmount(likes)).toBe(1);
});

test('a price in real money is the one that the channel charges, which counts in hundredths', () => {
  const forMoney = rowsOf('shop_template_db').filter(({ payId }) => payId);
  // A price of 6 in the shop must stand as 600 in PAY_INFO, where it is converted to a number
  // before the comparison.
  expect(forMoney.map(({ price }) => 100 * price)).toEqual(
    forMoney.map(({ payId }) => Number(PAY_INFO[payId].price)),
  );
});

test.each([
  ['dancing', mgrDance, 6, () => mgrDance.settlementPractice()],
  ['learning', mgrLearn, 40, () => mgrLearn['growTired']()],
] as const)(
  '%s without a pause tires her out, until she has waited a while, wherever she does',
  (_name, gauge, times, practise) => {
    /** The bar at the foot of the screen looks at the gauges about every two seconds. */
    const stay = (seconds: number) => {
      // The clock moves in steps of two seconds with a look at the gauge after each, 30 looks for
      // a minute. A recovery that lost its remainder at every look would pass after one big jump,
      // but not here.
      for (let passed = 0; passed < seconds; passed += 2) {
        toolsState._debugTime! += 2;
        gauge.getProgress();
      }
    };
    // Checked before each practice, so she must tire at exactly the given count: the sixth dance,
    // or the fortieth answer, and none before.
    for (let count = 0; count < times; count++) {
      expect(gauge.isExhausted()).toBe(false);
      practise();
    }
    expect(gauge.isExhausted()).toBe(true);
    stay(60);
    expect(gauge.isExhausted()).toBe(false);
    toolsState._debugTime! += 2 * 3600;
    expect(gauge.getProgress()).toBe(0);
  },
);

// ---- switches

test('each number of an advert stands in one place: in its row, or in the switch that its row names', () => {
  const switches = gameSwitches();
  for (const row of rowsOf('ad_event_db')) {
    const numbers = [
      [row.ratio, row.ratioFromCopKey],
      [row.cd, row.cdFromCopKey],
      [row.remainCount, row.remianCountFromCop],
    ] as const;
    // A number without a switch key may be anything. With a key, the row's own number must be 0,
    // so that two values cannot disagree.
    for (const [own, key] of numbers.filter(([, key]) => key)) {
      expect(own, key).toBe(0);
      if (row.type === 'video') expect(switches).toHaveProperty(key);
    }
  }
});

test('compound switches reach the adverts, and the game sets none that would overwrite a single one', () => {
  const canRun = (adEventId: string) => mgrAd.preCheckCanTriggerAdEvent(adEventId);
  const adverts = rowsOf('ad_event_db').filter(({ type }) =>
    ['banner', 'interstitial', 'embed'].includes(type),
  );
  // With the game's own switches alone, no advert of these three types may run.
  expect(adverts.filter(({ id }) => canRun(id))).toEqual([]);
  expect(rowsOf('cop_process_db').filter(({ id }) => id in gameSwitches())).toEqual([]);

  // Later entries win: the defaults go over the game's switches, and these ratios over both. Their
  // single 0 goes with the one advert that stays off.
  useSwitches({ ...gameSwitches(), ...defaultSwitches(), ad_embed_ratios: '100;0;100;100;100' });
  expect(adverts.filter(({ id }) => !canRun(id)).map(({ id }) => id)).toEqual(['em_food_shop_dialog']);
  expect(mgrAd.getCdByAdEventId('double_sign')).toBe(60);
  expect(mgrCop.get('jump_icon_pvp')).toBe('1');
  expect(console.warn).not.toHaveBeenCalled();
});

test('neither lottery nor egg comes in the tutorial, whatever her luck', () => {
  mgrCop.setRemoteValue('ad_free_extract_part', '100');
  // The lowest possible draw, which wins against any chance above zero.
  toolsState.chance = () => 0;
  vi.mocked(mgrGuide.isAllGuideFinished).mockReturnValue(false);
  mgrAdExtract.offerAfterSettlement();
  expect(game.takeShown()).toEqual([]);
  vi.mocked(mgrGuide.isAllGuideFinished).mockReturnValue(true);
  // The same call with the tutorial finished does show the lottery, which proves that the silence
  // before came from the tutorial and not from the setup.
  mgrAdExtract.offerAfterSettlement();
  expect(game.takeShown('openDialog')).toEqual([['vAdFreeExtractDialog']]);
});
