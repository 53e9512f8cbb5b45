/*
 * Plays sixty simulated days through the real managers and checks how fast levels, gold and
 * dresses come. `Child` plays one day at a time: it takes rewards straight from the config tables,
 * puts them into the wallet of `mgrPlayer`, lets the clock run, then spends in the shop. No
 * mini-game runs, so the result depends on the tables, the managers and the seeded chance. The
 * test moves the clock to the next day itself, prints a table of the progress and compares the end
 * state with wide bounds.
 */
import { afterAll, expect, test, vi } from 'vitest';
import { Const, mgrCfg, toolsState } from '../../script/qzframework';
import { mgrSdk } from '../platform/mgrSdk';
import { freshGame } from '../testing/freshGame';
import { mgrOfflineReward } from './mgrOfflineReward';
import { mgrPlayer } from './mgrPlayer';
import { mgrRole } from './mgrRole';
import { mgrShop, type ShopItem, shopCategory } from './mgrShop';
import { mgrSign } from './mgrSign';

afterAll(() => vi.restoreAllMocks());

const DAYS = 60;
const MINUTES_A_DAY = 20;
const {
  ITEM_ID_DIAMONDS: DIAMONDS,
  ITEM_ID_GOLD: GOLD,
  ITEM_ID_SYNTHETISE_MAT: THREAD,
  ITEM_ID_INTERACTION_EXP: EXP,
} = Const;
const STRAWBERRY = 501;
const THREAD_FOR_GOLD = 6;
const LAST_STAGE = 33;
/** Dance steps for which there is time. */
const STEPS_A_DAY = 60;

/** Chance that comes out the same in every run. */
function seededChance(seed: number): () => number {
  let state = seed;
  return () => {
    // The product stays below 2 ** 53 for a state under 2 ** 32, so the arithmetic is exact and
    // each run draws the same numbers. Seed 8 gives 1027220423 first, which comes out as about
    // 0.239.
    state = (state * 1664525 + 1013904223) % 2 ** 32;
    return state / 2 ** 32;
  };
}

const held = (itemId: number) => mgrPlayer.getItemAmount(itemId);
const change = (itemId: number, amount: number) => mgrPlayer.addItemAmount(itemId, amount, 'play');
/**
 * Only the first two entries of a reward count here, item and amount. The default lets a table
 * cell without rewards pay nothing.
 */
const payAll = (rewards: readonly (readonly [number, number, ...unknown[]])[] = []) => {
  for (const [itemId, amount] of rewards) change(itemId, amount);
};
const openBoxes = (boxes: readonly (readonly [number, number])[] = []) => {
  for (const [boxId, count] of boxes) {
    for (let i = 0; i < count; i++) {
      // `openItemBox` only draws, so the item has to be granted here. A count of 3 makes three
      // separate draws, not one draw times three.
      const { itemId, amount } = mgrPlayer.openItemBox(boxId);
      change(itemId, amount);
    }
  }
};

/** A child of eight who does a bit of everything for twenty minutes a day, and never watches an advert. */
class Child {
  steps = 0;
  dresses = 0;
  /**
   * Days on which her gold would not have paid for three strawberries; the test wants none.
   */
  hungryDays = 0;
  private learnLevel = 1;
  private learnStars = 0;
  private danceLevel = 1;
  private danceStars = 0;

  constructor(private readonly wait: (seconds: number) => void) {}

  playOneDay(day: number): void {
    mgrRole.unlockUnitOutput();
    mgrRole.setttlementOutput();
    // The reward is read before it is marked as paid, because marking empties the queue of
    // absences from which it is calculated.
    change(GOLD, mgrOfflineReward.getOfflineReward()[1]);
    mgrOfflineReward.markOfflineRewardGeted();
    this.work(day);
    this.learn();
    this.dance();
    for (let minute = 0; minute < MINUTES_A_DAY; minute++) {
      mgrSign.sign();
      this.wait(60);
    }
    mgrRole.setttlementOutput();
    this.spend();
    mgrRole.tryUpgradeLevel();
    mgrRole.obtainLevelUpReward();
  }

  /** The next commission and an old one, two orders, one monster; every third day a gift of the tasks. */
  private work(day: number): void {
    // Up to day 33 the remainder is 0, so the old stage is stage 1. After that it moves on: day 40
    // gives 1 + 40 % 33 = 8. The result stays within 1 and 33.
    const oldStage = 1 + (day % Math.min(day, LAST_STAGE));
    for (const stageId of [Math.min(day, LAST_STAGE), oldStage]) {
      payAll(mgrCfg.get_from_stage_db(stageId, 'passReward'));
    }
    for (let i = 0; i < 4; i++) {
      // Four passes read rows 1, 2, 3 and 1 again.
      const { rewardItemId, rewardItemAmount } = mgrCfg.get_from_star_reward_db(1 + (i % 3))!;
      change(rewardItemId, rewardItemAmount);
    }
    // A new row every four levels: level 0 reads row 1, level 36 reads row 10, and higher levels
    // stay there.
    payAll(mgrCfg.get_from_monster_db(Math.min(1 + Math.floor(mgrRole.level / 4), 10), 'successfulReward'));
    // Day 3 reads round 1 and day 60 round 20. On other days there is no gift, and the fallback
    // below opens no box.
    const boxIds = day % 3 === 0 ? mgrCfg.get_from_task_round_db(day / 3, 'rewardBoxId') : undefined;
    openBoxes((boxIds ?? []).map((boxId) => [boxId, 1]));
  }

  /** Fifteen right answers, and the exam when it is due. */
  private learn(): void {
    const row = mgrCfg.get_from_learn_level_db(this.learnLevel);
    if (!row) return;
    // A broken quotient rounds up: with 4 questions a practice, 15 / 4 = 3.75 makes four passes.
    for (let i = 0; i < 15 / row.practiceCount; i++) openBoxes(row.practiceRewardBoxIds);
    this.learnStars += 15;
    // `canPay` takes the price as it answers, so it must stand after the check of the stars. When
    // she is short of the price, the stars stay and she tries again the next day.
    if (this.learnStars < row.upgradeNeedCollectStar || !this.canPay(row.upgradeConsume)) return;
    openBoxes(row.upgradePassRewardBosIds);
    this.learnStars = 0;
    this.learnLevel++;
  }

  /** Three practices of five steps, and the exam when it is due. */
  private dance(): void {
    const row = mgrCfg.get_from_dance_level_db(this.danceLevel);
    if (!row) return;
    for (let i = 0; i < 3; i++) openBoxes(row.practiceDanceRewardBoxIds);
    // Three practices of five steps give 15 stars.
    this.danceStars += 15;
    if (this.danceStars < row.needCollectStarCount || !this.canPay(row.upgradeConsume)) return;
    openBoxes(row.upgradePassRewardBosIds);
    this.danceStars = 0;
    this.danceLevel++;
  }

  private canPay([itemId, amount]: readonly number[]): boolean {
    // The look comes first because the wallet stops at 0: a charge beyond the amount would go
    // through for less than its price.
    if (held(itemId) < amount) return false;
    change(itemId, -amount);
    return true;
  }

  /** Three meals, ten shots in the bubble game, a dress when one can be had, and thread for new dance steps. */
  private spend(): void {
    if (held(GOLD) < 3 * mgrShop.calcPrice(STRAWBERRY)) this.hungryDays++;
    for (let i = 0; i < 3; i++) mgrShop.requestBuy(STRAWBERRY);
    // A shot costs 35 gold at level 0 and two more with each level, up to 120 from level 43 on.
    // Ten shots thus take 350 to 1200 gold, but no more than she holds.
    change(GOLD, -Math.min(held(GOLD), 10 * Math.min(35 + mgrRole.level * 2, 120)));
    // The first missing dress that she can pay for, each measured in its own currency.
    const dress = missingDresses().find((row) => held(row.priceUnit) >= mgrShop.calcPrice(row.id));
    if (dress && mgrShop.requestBuy(dress.id)) this.dresses++;
    // Buying ends at 60 threads, or as soon as her gold is no more than twice the price, so thread
    // does not use up the last of it.
    while (held(THREAD) < STEPS_A_DAY && held(GOLD) > 2 * mgrShop.calcPrice(THREAD_FOR_GOLD)) {
      mgrShop.requestBuy(THREAD_FOR_GOLD);
    }
    // Each step turns one thread into one point of experience; with less thread she makes fewer
    // steps.
    const steps = Math.min(STEPS_A_DAY, held(THREAD));
    change(THREAD, -steps);
    change(EXP, steps);
    this.steps += steps;
  }
}

/**
 * A negative `_haved` counts as not owned. The list is built anew on each call, so earlier
 * purchases are taken into account.
 */
const missingDresses = (): ShopItem[] =>
  mgrShop.getAllShopItemListByCategory([shopCategory.part]).filter((row) => row._haved < 0);

const countParts = () => {
  let count = 0;
  mgrCfg.forDb_from_part_db((_key, { id }) => {
    if (held(id) > 0) count++;
  });
  return count;
};

test('sixty days of a child who plays twenty minutes a day', () => {
  const game = freshGame([mgrPlayer, mgrSdk, mgrSign, mgrShop, mgrOfflineReward, mgrRole]);
  toolsState.chance = seededChance(8);
  const child = new Child(game.later);
  const head = ['day', 'level', 'gold/s', 'full jar', 'gold', 'diamonds', 'steps', 'clothes', 'bought'];
  const lines = [head.join(' ')];
  // The leading 0 stands for the time before day 1, so that an index in this list is the number of
  // a day.
  const levels: number[] = [0];
  for (let day = 1; day <= DAYS; day++) {
    // Kept before playing, so that the next day begins exactly 86400 seconds later, however much
    // time the play has used.
    const start = toolsState._debugTime!;
    child.playOneDay(day);
    levels.push(mgrRole.level);
    if (day <= 5 || day % 5 === 0) {
      const output = mgrRole.getUnitOutPut();
      const jar = Math.round(mgrRole.getMaxCumulativeOutTime() * output);
      // The order of the cells must follow `head`, since each is padded to the width of the title
      // at its index.
      const cells = [day, mgrRole.level, output, jar, held(GOLD), held(DIAMONDS), child.steps, countParts()];
      lines.push([...cells, child.dresses].map((cell, i) => String(cell).padStart(head[i].length)).join(' '));
    }
    toolsState._debugTime = start + 86400;
    // With the stamp a day further back the absence is well above the minimum of one hour and
    // joins the queue for the next morning. The payout is capped at five hours, so the extra
    // length adds no gold.
    mgrOfflineReward.goOfflineTime -= 86400;
    mgrOfflineReward.trySettlementLastOfflineTime();
  }
  // Printed ahead of the checks, so the table is there to read when one of them fails.
  process.stdout.write(`${lines.join('\n')}\n`);

  expect(child.hungryDays).toBe(0);
  // The first day that ended at this level or above, so a level she jumped over counts too.
  const dayOf = (level: number) => levels.findIndex((reached) => reached >= level);
  // Several levels on the first days, later one every other day; what opens with a level is open in a month.
  expect(dayOf(5)).toBe(1);
  expect(dayOf(20)).toBeLessThanOrEqual(8);
  expect(dayOf(45)).toBeLessThanOrEqual(31);
  expect(mgrRole.level).toBeGreaterThanOrEqual(55);
  expect(mgrRole.level).toBeLessThanOrEqual(70);
  // Gold is worth something to the end, and a dress never far.
  expect(held(GOLD)).toBeLessThan(2 * mgrRole.getMaxCumulativeOutTime() * mgrRole.getUnitOutPut());
  // At least 15 dresses in 60 days.
  expect(child.dresses).toBeGreaterThanOrEqual(DAYS / 4);
});
