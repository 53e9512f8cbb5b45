import { vi } from 'vitest';
import { mgrBubbleGame } from '../../game/bubble/mgrBubbleGame';
import { mgrDance } from '../../game/dance/mgrDance';
import { mgrMerge } from '../../game/dance_actions/mgrMerge';
import { duePrizes } from '../../game/economy/duePrizes';
import { mgrAchievement } from '../../game/economy/mgrAchievement';
import { mgrOfflineReward } from '../../game/economy/mgrOfflineReward';
import { mgrPlayer } from '../../game/economy/mgrPlayer';
import { mgrRole } from '../../game/economy/mgrRole';
import { mgrShop } from '../../game/economy/mgrShop';
import { mgrSign } from '../../game/economy/mgrSign';
import { mgrTask } from '../../game/economy/mgrTask';
import type { Reward } from '../../game/economy/rewardBoxes';
import { mgrAd } from '../../game/platform/mgrAd';
import { mgrAdExtract } from '../../game/platform/mgrAdExtract';
import { mgrCop } from '../../game/platform/mgrCop';
import { mgrSdk } from '../../game/platform/mgrSdk';
import { restFromOffers } from '../../game/platform/unaskedOffers';
import { mgrLearn } from '../../game/quiz/mgrLearn';
import { mgrOfflineArena } from '../../game/rankings/mgrOfflineArena';
import { mgrOfflineDanceRank } from '../../game/rankings/mgrOfflineDanceRank';
import { mgrOfflineLevelRank } from '../../game/rankings/mgrOfflineLevelRank';
import { mgrOfflinePartRank } from '../../game/rankings/mgrOfflinePartRank';
import { mgrOfflinePvp } from '../../game/rankings/mgrOfflinePvp';
import { mgrEating } from '../../game/room/mgrEating';
import { mgrWork } from '../../game/room/mgrWork';
import { freshGame } from '../../game/testing/freshGame';
import { mgrPart } from '../../game/wardrobe/mgrPart';
import { mgrStage } from '../../game/wardrobe/mgrStage';
import { mgrWishPool } from '../../game/wardrobe/mgrWishPool';
import { Const, Manager, mgrCfg, time, toolsState } from '../../script/qzframework';
import { gameSwitches } from '../../sdk/config/switches';
import { type Habits, TAKES } from './habits';

export const held = (itemId: number) => mgrPlayer.getItemAmount(itemId);
export const luck = (chance: number) => toolsState.chance() < chance;

// biome-ignore format: in the order in which the game loads them
const MANAGERS = [
  mgrPlayer, mgrSdk, mgrAd, mgrCop, mgrStage, mgrOfflineArena, mgrOfflinePartRank, mgrOfflinePvp,
  mgrOfflineLevelRank, mgrPart, mgrWishPool, mgrSign, mgrAchievement, mgrTask, mgrShop, mgrOfflineReward,
  mgrDance, mgrLearn, mgrWork, mgrEating, mgrRole, mgrMerge, mgrBubbleGame, mgrOfflineDanceRank,
];

/** The cheapest meal. */
export const STRAWBERRY = 501;
/** From one offer that she did not ask for to the next. */
const QUIET_SECONDS = 600;

export type SaveRecord = object;

/** Starts the game from a record, at a given time and with given luck. */
function startGame(record: SaveRecord, now: number, chance: () => number) {
  class Clock extends Manager {
    static override onLoad(): void {
      toolsState._debugTime = now;
      toolsState.chance = chance;
    }
  }
  const game = freshGame([Clock, ...MANAGERS], record);
  vi.spyOn(console, 'info').mockImplementation(() => {});
  mgrCop.onReceiveSdkCop(JSON.stringify(gameSwitches()));
  mgrPlayer.setUid('child');
  vi.spyOn(mgrSdk, 'openAdv').mockImplementation((_advId, userData) =>
    mgrAd.onMsgSdkOpenAdvResult({ code: 1, userData }),
  );
  return game;
}

/** One start of the game: its clock, and what the screens would do around each of her deeds. */
export class Visit {
  /** How often she did what. */
  readonly tally: Record<string, number> = {};
  /** What she wanted and could not get past. */
  readonly walls = new Set<string>();
  /** Where nothing will ever go on. */
  readonly deadEnds = new Set<string>();
  readonly game: ReturnType<typeof freshGame>;
  private readonly end: number;
  private celebratedLevel: number;
  private lastOfferTime = 0;

  constructor(
    private readonly habits: Habits,
    record: SaveRecord,
    now: number,
    chance: () => number,
  ) {
    this.game = startGame(record, now, chance);
    this.end = now + 60 * habits.minutes;
    this.celebratedLevel = mgrRole.level;
    mgrRole.unlockUnitOutput();
    this.wait(TAKES.start);
  }

  get isOver(): boolean {
    return time() >= this.end;
  }

  /** Ends the visit: what the next start will find. */
  close(): SaveRecord {
    for (let minute = 0; minute < this.habits.minutes; minute++) mgrOfflineDanceRank.tryUpdateRank();
    mgrOfflineReward.goOfflineTime = time();
    mgrOfflineReward.saveRecord();
    return this.game.saved();
  }

  /** What the game has complained of. */
  get warnings(): string[] {
    const calls = [...vi.mocked(console.warn).mock.calls, ...vi.mocked(console.error).mock.calls];
    return calls.map((words) => words.join(' '));
  }

  wait(seconds: number): void {
    toolsState._debugTime! += seconds;
    // No frame runs, for months of frames take too long: this is the one timer that matters.
    mgrPlayer['refresh']();
  }

  count(what: string, more = 1): void {
    this.tally[what] = this.did(what) + more;
  }

  did(what: string): number {
    return this.tally[what] ?? 0;
  }

  /** A prize that a screen pays by itself. */
  take(rewards: readonly Reward[]): void {
    for (const { itemId, amount } of rewards) mgrPlayer.addItemAmount(itemId, amount, 'play');
    this.wait(rewards.length * TAKES.prize);
    this.seePrizes();
  }

  /** Takes what was presented to her, and the level that it has brought. */
  seePrizes(): void {
    for (const [order, [itemId]] of this.game.takeShown('addGotItemTip').entries()) {
      this.wait(TAKES.prize);
      const isPart = Boolean(mgrCfg.get_from_part_db(Number(itemId)));
      if ((order > 0 && !isPart) || !mgrAd.preCheckCanTriggerAdEvent('random_gold')) continue;
      this.meetOffer();
      this.watch('random_gold', true);
      restFromOffers();
    }
    mgrRole.tryUpgradeLevel();
    if (mgrRole.level === this.celebratedLevel) return;
    this.count('levels jumped over', mgrRole.level - this.celebratedLevel - 1);
    this.celebratedLevel = mgrRole.level;
    mgrRole.obtainLevelUpReward(false);
    this.wait(TAKES.levelUp);
  }

  /** A video is offered that she did not ask for. */
  private meetOffer(): void {
    this.count('offers');
    if (time() - this.lastOfferTime < QUIET_SECONDS) this.count('offers too soon');
    this.lastOfferTime = time();
  }

  /** `isOffered`: the game has drawn the video's chance already. */
  watch(adEventId: string, isOffered = false): boolean {
    if (this.did('videos') >= this.habits.videos) return false;
    if (!isOffered && !mgrAd.preCheckCanTriggerAdEvent(adEventId)) return false;
    this.count('videos');
    mgrAd.triggerAdEvent(adEventId, null, true);
    this.wait(TAKES.video);
    return true;
  }

  /** A result or a gift pays its prize, and may end with the lottery's offer, or with the golden egg. */
  seeResult(): void {
    duePrizes.payAll();
    this.seePrizes();
    mgrAdExtract.offerAfterSettlement();
    const [[dialog] = []] = this.game.takeShown('openDialog');
    if (dialog === 'vAdFreeExtractDialog') {
      this.meetOffer();
      if (this.watch('ad_free_extract_part', true)) mgrAdExtract.extract();
      restFromOffers();
      this.seePrizes();
    } else if (dialog === 'vSmashEggConfirmDialog') {
      const gold = Math.floor(mgrCop.getNumberValue('smash_egg_reward') * mgrRole.getUnitOutPut());
      this.take([{ itemId: Const.ITEM_ID_GOLD, amount: gold }]);
      mgrRole.addEggCount();
      this.count('eggs');
      this.wait(TAKES.egg);
    }
  }

  /** Buys when at least `keep` of the currency is left afterwards. */
  buy(shopId: number, keep = 0): boolean {
    const { priceUnit } = mgrCfg.get_from_shop_template_db(shopId)!;
    if (held(priceUnit) < mgrShop.calcPrice(shopId) + keep) return false;
    mgrShop.requestBuy(shopId);
    this.wait(TAKES.purchase);
    this.seePrizes();
    return true;
  }

  /** Gold for two meals and an exam, which she does not spend on other things. */
  get pocket(): number {
    const [, fee] = mgrCfg.get_from_dance_level_db(mgrDance.relevel)!.upgradeConsume;
    return 2 * mgrShop.calcPrice(STRAWBERRY) + fee;
  }
}
