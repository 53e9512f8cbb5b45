import {
  clamp,
  isOneDay,
  Manager,
  mgrCfg,
  mgrRecord,
  type Row,
  rowsOf,
  stored,
  time,
} from '../../script/qzframework';
import { mgrTip } from '../../script/qzframework/view';
import { duePrizes } from '../economy/duePrizes';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrShop } from '../economy/mgrShop';
import type { Reward } from '../economy/rewardBoxes';
import { mgrSdk } from '../platform/mgrSdk';

interface BubbleState {
  curBlood: number;
  maxBlood: number;
}

const REASON_SHOT = '40011';
const REASON_BUBBLE = '打泡泡';
const STATIS_POP = 5002;

const prizeOf = (index: number) => `bubble${index}`;

const storedBubble = stored.shape({
  curBlood: stored.numberFrom(Number.MIN_SAFE_INTEGER),
  maxBlood: stored.number,
});

/** No bubble takes more hits than this: there is no picture of one. */
const MOST_BLOOD = 3;

function withinLimits(bubble: BubbleState): BubbleState {
  const maxBlood = clamp(Math.ceil(bubble.maxBlood), 1, MOST_BLOOD);
  return { curBlood: clamp(Math.ceil(bubble.curBlood), 0, maxBlood), maxBlood };
}

/** Stages of bubbles with clothes and other things in them: what is open, what a shot costs, what a pop brings. */
export class mgrBubbleGame extends Manager {
  /** Free shots used today. */
  static todayPlayCount = 0;
  static lastRefreshTime = 0;
  /** 0 between two stages. */
  static curStageId = 0;
  static curUnlockedStageIds: number[] = [];
  static curstageState: BubbleState[] = [];

  static override onLoad(): void {
    super.onLoad();
    mgrBubbleGame.loadRecord();
    const now = time();
    if (!isOneDay(now, mgrBubbleGame.lastRefreshTime)) {
      mgrBubbleGame.lastRefreshTime = now;
      mgrBubbleGame.todayPlayCount = 0;
    }
  }

  static override loadRecord(): void {
    super.loadRecord();
    const record = mgrRecord.read('mgrBubbleGame', {
      todayPlayCount: stored.count,
      lastRefreshTime: stored.number,
      curStageId: stored.idOf('bubble_stage_db'),
      curUnlockedStageIds: stored.listOf(stored.count),
      curstageState: stored.listOf(storedBubble),
    });
    mgrBubbleGame.todayPlayCount = record.todayPlayCount ?? 0;
    mgrBubbleGame.lastRefreshTime = record.lastRefreshTime ?? 0;
    mgrBubbleGame.curStageId = record.curStageId ?? 0;
    mgrBubbleGame.curUnlockedStageIds = record.curUnlockedStageIds ?? [];
    mgrBubbleGame.curstageState = record.curstageState?.map(withinLimits) ?? [];
    const { stage, curstageState } = mgrBubbleGame;
    // Which bubble is missing cannot be told: the stage begins again.
    if (stage && curstageState.length !== stage.rewards.length) mgrBubbleGame.unlockStageId(stage.id);
  }

  static override saveRecord(): void {
    super.saveRecord();
    const { todayPlayCount, lastRefreshTime, curStageId, curUnlockedStageIds, curstageState } = mgrBubbleGame;
    mgrRecord.setData('mgrBubbleGame', {
      todayPlayCount,
      lastRefreshTime,
      curStageId,
      curUnlockedStageIds,
      curstageState,
    });
  }

  // ---- shots

  static getDailyFreeCount(): [used: number, free: number] {
    return [mgrBubbleGame.todayPlayCount, mgrCfg.get_from_bubble_config_db(1, 'dailyFreeCount') ?? 0];
  }

  static isFree(): boolean {
    const [used, free] = mgrBubbleGame.getDailyFreeCount();
    return used < free;
  }

  /** The stage being played. */
  static get stage(): Row<'bubble_stage_db'> | undefined {
    return mgrCfg.get_from_bubble_stage_db(mgrBubbleGame.curStageId);
  }

  /** Shots grow dearer with each piece of the stage's clothing that she owns. */
  static getPrice(): number {
    const { stage } = mgrBubbleGame;
    if (!stage) return 0;
    const isOwnedPart = ([itemId]: readonly number[]) =>
      mgrCfg.get_from_part_db(itemId) !== undefined && mgrPlayer.getItemAmount(itemId) > 0;
    return stage.consumePerTime[stage.rewards.filter(isOwnedPart).length];
  }

  /** Pays for one shot; false when that is not possible. */
  static launch(): boolean {
    const { stage } = mgrBubbleGame;
    if (!stage) return false;
    if (mgrBubbleGame.isFree()) {
      mgrBubbleGame.todayPlayCount++;
      mgrBubbleGame.saveRecord();
      return true;
    }
    const price = mgrBubbleGame.getPrice();
    if (mgrPlayer.getItemAmount(stage.consumeItemId) < price) {
      mgrShop.tipItemNotEnough(stage.consumeItemId);
      return false;
    }
    mgrPlayer.addItemAmount(stage.consumeItemId, -price, REASON_SHOT);
    return true;
  }

  /** 1 while she can shoot. */
  static getBadgeCount(): number {
    if (mgrBubbleGame.isFree()) return 1;
    const { stage } = mgrBubbleGame;
    return stage && mgrPlayer.getItemAmount(stage.consumeItemId) >= mgrBubbleGame.getPrice() ? 1 : 0;
  }

  // ---- stages

  static getCurStageId(): number {
    return mgrBubbleGame.curStageId;
  }

  /** The first stage that was never open; 0 when all were. */
  static getNextStageId(): number {
    return rowsOf('bubble_stage_db').find(({ id }) => !mgrBubbleGame.stageIsUnlocked(id))?.id ?? 0;
  }

  /** Starts a stage with all its bubbles, also one that was open before. */
  static unlockStageId(stageId: number): void {
    mgrBubbleGame.curStageId = stageId;
    mgrBubbleGame.curUnlockedStageIds.push(stageId);
    const rewards = mgrBubbleGame.stage?.rewards ?? [];
    mgrBubbleGame.curstageState = rewards.map(([, , blood]) => ({ curBlood: blood, maxBlood: blood }));
    mgrBubbleGame.saveRecord();
  }

  static finishStage(): void {
    mgrBubbleGame.curStageId = 0;
    mgrBubbleGame.saveRecord();
  }

  static stageIsUnlocked(stageId: number): boolean {
    return mgrBubbleGame.curUnlockedStageIds.includes(stageId);
  }

  static getStageProgress(): [popped: number, all: number] {
    const { curstageState } = mgrBubbleGame;
    return [curstageState.filter(({ curBlood }) => curBlood === 0).length, curstageState.length];
  }

  // ---- bubbles, by their place in the stage's rewards

  static getStageRewards(): Reward[] {
    return (mgrBubbleGame.stage?.rewards ?? []).map(([itemId, amount]) => ({ itemId, amount }));
  }

  /** One hit; true when the bubble has popped, now or earlier. From the pop on its reward is safe. */
  static attackBubble(index: number): boolean {
    const bubble = mgrBubbleGame.curstageState[index];
    if (bubble.curBlood <= 0) return true;
    bubble.curBlood--;
    mgrBubbleGame.saveRecord();
    if (bubble.curBlood > 0) return false;
    duePrizes.keep(prizeOf(index), [mgrBubbleGame.getStageRewards()[index]], REASON_BUBBLE);
    mgrBubbleGame.sendMsg('MSG_BUBBLE_DESTROYED');
    mgrSdk.statisCommonEvent(STATIS_POP);
    return true;
  }

  /** Pays and presents what a popped bubble held, unless the hub has done so already. */
  static getReward(index: number): void {
    for (const { itemId, amount } of duePrizes.pay(prizeOf(index))) mgrTip.addGotItemTip(itemId, amount);
  }

  static getBlood(index: number): number {
    return mgrBubbleGame.curstageState[index]?.curBlood ?? 0;
  }

  static getMaxBlood(index: number): number {
    return mgrBubbleGame.curstageState[index]?.maxBlood ?? 0;
  }
}
