import {
  mgrCfg,
  mgrRecord,
  pickOne,
  type Row,
  rowsOf,
  sortArrayByField,
  stored,
  time,
} from '../../script/qzframework';
import { duePrizes } from '../economy/duePrizes';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrRole } from '../economy/mgrRole';
import { type Reward, toRewards } from '../economy/rewardBoxes';
import { FatigueManager, fatiguePotion } from '../needs/fatigueManager';
import { mgrSdk } from '../platform/mgrSdk';
import {
  calcOrderRewards,
  canServe,
  makeOrder,
  randomOneHead,
  storedOrder,
  type WorkOrder,
} from './orderRules';

/** Whom she meets: the monster of the special task, or the next in the row. */
export interface MonsterFight {
  monsterId: number;
  bSpecial: boolean;
}

export interface FightResult {
  bSuccessful: boolean;
  rewards: Reward[];
  hurtValue: number;
}

/** What a companion dances in one of its places. */
export interface DanceAssignment {
  /** Family of the action, 1 to 3. */
  type: number;
  danceAcitonId: number;
  danceContainerId: number;
}

/** By companion: one entry for each of its places, none where the place is empty. */
export type DanceDistribution = Record<number, (DanceAssignment | undefined)[]>;

export interface UnlockedDanceAction {
  id: number;
  data: Row<'dance_action_db'>;
  /** How strong it is. */
  weight: number;
}

/** The names under which the prizes of her work wait in `duePrizes`. */
export type Job = 'order' | 'monster';

const REASON: Record<Job, string> = { order: '40001', monster: '40000' };

type WaitStart = 'lastFinishOrderTime' | 'lastFinishFightTime' | 'specialLastFinishTime' | 'specialStartTime';

const DANCE_TYPES = [1, 2, 3];

const placesOf = (companionId: number) => mgrCfg.get_from_companion_db(companionId, 'danceContainers') ?? [];

/** The counter of her room: customers who borrow clothes, monsters who need a dance, and the special task. */
export class mgrWork extends FatigueManager {
  static curOrder: WorkOrder | undefined;
  static lastFinishOrderTime = 0;
  static curMonsterId = 1;
  static lastFinishFightTime = 0;
  static specialLastFinishTime = 0;
  /** Monsters met since the latest special task. */
  static specialCounter = 0;
  static specialStartTime = 0;
  /** 0: no task. */
  static specialMonsterId = 0;
  /** What the outfit for the coming fight adds; not saved. */
  static curStageFightValue = 0;
  /** Who dances what in the coming fight; not saved. */
  static curDistributionResult: DanceDistribution = {};
  /** Where an action has been placed. */
  static curDistributionHash: Record<number, { companionId: number; containerId: number } | undefined> = {};

  protected static override readonly need = 'work';
  protected static override readonly gaugeTable = 'work_config_db';
  protected static override readonly potionRule = fatiguePotion('看广告获得工作药水', 6064);

  static override onLoad(): void {
    super.onLoad();
    mgrWork.loadRecord();
  }

  static override loadRecord(): void {
    super.loadRecord();
    const record = mgrRecord.read('mgrWork', {
      progress: stored.number,
      lastRefreshTime: stored.number,
      curOrder: storedOrder,
      lastFinishOrderTime: stored.number,
      curMonsterId: stored.idOf('monster_db'),
      lastFinishFightTime: stored.number,
      specialLastFinishTime: stored.number,
      specialCounter: stored.count,
      specialStartTime: stored.number,
      specialMonsterId: stored.idOf('monster_db'),
    });
    mgrWork.progress = record.progress || 0;
    mgrWork.lastRefreshTime = record.lastRefreshTime || 0;
    mgrWork.curOrder = record.curOrder;
    mgrWork.lastFinishOrderTime = record.lastFinishOrderTime || 0;
    mgrWork.curMonsterId = record.curMonsterId || 1;
    mgrWork.lastFinishFightTime = record.lastFinishFightTime || 0;
    mgrWork.specialLastFinishTime = record.specialLastFinishTime || 0;
    mgrWork.specialCounter = record.specialCounter || 0;
    mgrWork.specialStartTime = record.specialStartTime || 0;
    mgrWork.specialMonsterId = record.specialMonsterId || 0;
  }

  static override saveRecord(): void {
    super.saveRecord();
    mgrRecord.setData('mgrWork', {
      progress: mgrWork.progress,
      lastRefreshTime: mgrWork.lastRefreshTime,
      curOrder: mgrWork.curOrder,
      lastFinishOrderTime: mgrWork.lastFinishOrderTime,
      curMonsterId: mgrWork.curMonsterId,
      lastFinishFightTime: mgrWork.lastFinishFightTime,
      specialLastFinishTime: mgrWork.specialLastFinishTime,
      specialCounter: mgrWork.specialCounter,
      specialStartTime: mgrWork.specialStartTime,
      specialMonsterId: mgrWork.specialMonsterId,
    });
  }

  private static get times() {
    return mgrCfg.get_from_work_config_db(1)!;
  }

  /** Seconds left of a wait that began at a stored time. */
  private static secondsLeft(start: WaitStart, seconds: number): number {
    const now = time();
    // The clock was set back: the wait begins anew, and doesn't last until the old time returns.
    mgrWork[start] = Math.min(mgrWork[start], now);
    return Math.max(0, seconds - (now - mgrWork[start]));
  }

  private static keepPrize(job: Job, rewards: readonly Reward[]): void {
    duePrizes.keep(job, rewards, REASON[job]);
  }

  /** Pays what the latest order or fight has earned, once, and answers what it paid. */
  static payPrize(job: Job): Reward[] {
    return duePrizes.pay(job);
  }

  // ---- orders

  static getOrder(): WorkOrder | undefined {
    mgrWork.generateOrder();
    return mgrWork.curOrder;
  }

  /** An order for what she no longer has would come again for ever. */
  static generateOrder(): void {
    if (mgrWork.curOrder && !canServe(mgrWork.curOrder)) mgrWork.curOrder = undefined;
    if (mgrWork.curOrder || mgrWork.getOrderCd() > 0) return;
    mgrWork.curOrder = makeOrder(mgrCfg.get_from_order_db(mgrRole.level)!);
    if (mgrWork.curOrder) mgrWork.saveRecord();
  }

  static randomOneHead(): string {
    return randomOneHead();
  }

  static getOrderCd(): number {
    return mgrWork.secondsLeft('lastFinishOrderTime', mgrWork.times.orderCd);
  }

  static isOrderEnergyEnough(): boolean {
    return mgrWork.isEnergyEnough();
  }

  static takeOrder(): void {
    mgrWork.spendEnergy();
  }

  static calcOrderRewards(order: WorkOrder): Reward[] {
    return calcOrderRewards(order);
  }

  /** Ends the order; its prize waits for `payPrize`. One that was lost comes again. */
  static settlementCurOrder(bFinished: boolean): Reward[] {
    let rewards: Reward[];
    if (bFinished) {
      rewards = mgrWork.curOrder ? calcOrderRewards(mgrWork.curOrder) : [];
      mgrWork.curOrder = undefined;
      mgrWork.sendMsg('MSG_ORDER_FINISHED');
    } else {
      rewards = toRewards(mgrCfg.get_from_order_db(mgrRole.level, 'orderFailReward') ?? []);
    }
    mgrWork.keepPrize('order', rewards);
    mgrSdk.statisCommonEvent(6063, bFinished ? '1' : '2');
    mgrWork.lastFinishOrderTime = time();
    mgrWork.growTired();
    return rewards;
  }

  // ---- monsters

  static getCurMonsterId(): number {
    return mgrWork.curMonsterId;
  }

  static getMonsterCd(): number {
    return mgrWork.secondsLeft('lastFinishFightTime', mgrWork.times.bossCd);
  }

  static hasNextBoss(bossId: number): boolean {
    return mgrCfg.get_from_monster_db(bossId + 1) !== undefined;
  }

  /** After the last one it is the last one again. */
  static getNextBossId(): number {
    return mgrWork.hasNextBoss(mgrWork.curMonsterId) ? mgrWork.curMonsterId + 1 : mgrWork.curMonsterId;
  }

  static isMonsterEnergyEnough(): boolean {
    return mgrWork.isEnergyEnough();
  }

  static startFight(): void {
    mgrWork.spendEnergy();
  }

  /**
   * Decides a fight; its prize waits for `payPrize`. The special task's monster has a reward of its own and no
   * successor, and its task lasts until now: a page that is closed during the show costs no task.
   */
  static settlementMonster(
    distributionResult: DanceDistribution,
    extraFightValue = 0,
    fight: MonsterFight = { monsterId: mgrWork.curMonsterId, bSpecial: false },
  ): FightResult {
    const hurtValue = mgrWork.calcFightvalue(distributionResult) + extraFightValue;
    const monster = mgrCfg.get_from_monster_db(fight.monsterId)!;
    const bSuccessful = monster.health <= hurtValue;
    const prize = fight.bSpecial ? monster.specialReward : monster.successfulReward;
    const rewards = toRewards(bSuccessful ? prize : monster.failedReward);
    mgrWork.keepPrize('monster', rewards);
    if (fight.bSpecial) mgrWork.endSpecialTask();
    if (bSuccessful) {
      if (!fight.bSpecial) mgrWork.curMonsterId = mgrWork.getNextBossId();
      mgrWork.sendMsg('MSG_MONSTER_FAILED');
    }
    mgrSdk.statisCommonEvent(6061, bSuccessful ? '1' : '2');
    mgrWork.lastFinishFightTime = time();
    if (mgrWork.getSpecialTaskMonsterId() === 0) mgrWork.specialCounter++;
    mgrWork.growTired();
    return { bSuccessful, rewards, hurtValue };
  }

  // ---- the friends who dance with her, and what each of them dances

  static getAllCompanions(): { id: number; data: Row<'companion_db'> }[] {
    return rowsOf('companion_db').map((data) => ({ id: data.id, data }));
  }

  /** The player's actions of a family, the strongest first. */
  static getUnlockedDanceActions(type: number): UnlockedDanceAction[] {
    const actions = rowsOf('dance_action_db')
      .filter((data) => data.type === type && mgrPlayer.getItemAmount(data.id) > 0)
      .map((data) => ({ id: data.id, data, weight: data.fightFactor }));
    return sortArrayByField(actions, '-weight');
  }

  static clearCurDistribution(): void {
    mgrWork.curDistributionResult = {};
    mgrWork.curDistributionHash = {};
  }

  /** The strongest actions go to the first companions. */
  static autoDistributionDanceActions(): void {
    mgrWork.clearCurDistribution();
    const { level } = mgrRole;
    const left = new Map(DANCE_TYPES.map((type) => [type, mgrWork.getUnlockedDanceActions(type)]));
    for (const { id, data } of mgrWork.getAllCompanions()) {
      if (data.unlockLevel > level) continue;
      mgrWork.curDistributionResult[id] = [];
      for (const containerId of data.danceContainers) {
        const { danceType, unlockLevel } = mgrCfg.get_from_dance_container_db(containerId)!;
        const action = unlockLevel <= level ? left.get(danceType)?.shift() : undefined;
        if (action) mgrWork.place(id, containerId, action.id);
      }
    }
  }

  /** Places an action by hand. It leaves where it was, and what was there is free again. */
  static setCurDistribution(companionId: number, containerId: number, actionId: number): void {
    const before = mgrWork.curDistributionHash[actionId];
    if (before) {
      const place = placesOf(before.companionId).indexOf(before.containerId);
      mgrWork.curDistributionResult[before.companionId][place] = undefined;
    }
    const replacedId = mgrWork.getDanceActionIdBy(companionId, containerId);
    if (replacedId) mgrWork.curDistributionHash[replacedId] = undefined;
    mgrWork.place(companionId, containerId, actionId);
  }

  private static place(companionId: number, containerId: number, danceAcitonId: number): void {
    const type = mgrCfg.get_from_dance_container_db(containerId, 'danceType') ?? 0;
    mgrWork.curDistributionResult[companionId] ??= [];
    const places = mgrWork.curDistributionResult[companionId];
    places[placesOf(companionId).indexOf(containerId)] = {
      type,
      danceAcitonId,
      danceContainerId: containerId,
    };
    mgrWork.curDistributionHash[danceAcitonId] = { companionId, containerId };
  }

  /** 0 for an empty place. */
  static getDanceActionIdBy(companionId: number, containerId: number): number {
    const place = placesOf(companionId).indexOf(containerId);
    return mgrWork.curDistributionResult[companionId]?.[place]?.danceAcitonId ?? 0;
  }

  static isActionSelected(actionId: number): boolean {
    return mgrWork.curDistributionHash[actionId] !== undefined;
  }

  static isActionSelectedByCompanion(actionId: number, companionId: number): boolean {
    return mgrWork.curDistributionHash[actionId]?.companionId === companionId;
  }

  static calcFightvalue(distribution: DanceDistribution): number {
    let value = 0;
    for (const assignment of Object.values(distribution).flat()) {
      if (!assignment) continue;
      const factor = mgrCfg.get_from_dance_action_db(assignment.danceAcitonId, 'fightFactor') ?? 0;
      value +=
        factor * (mgrCfg.get_from_dance_container_db(assignment.danceContainerId, 'additionPersent') ?? 0);
    }
    return value;
  }

  static calcCurDistributeFightValue(): number {
    return mgrWork.calcFightvalue(mgrWork.curDistributionResult);
  }

  // ---- the special task: now and then another monster, for a while

  /** The task's monster, or 0. Asking ends a task whose time is over, and begins one that is due. */
  static getSpecialTaskMonsterId(): number {
    if (mgrWork.specialMonsterId) {
      if (mgrWork.getSpecialLeftTime() > 0) return mgrWork.specialMonsterId;
      mgrWork.endSpecialTask();
    }
    return mgrWork.canStartSpecialTask() ? mgrWork.startSpecialTask() : 0;
  }

  private static startSpecialTask(): number {
    const monsters = rowsOf('monster_db').filter(({ specialLevel }) => specialLevel === mgrRole.level);
    // Not every level has a monster: the task waits for the next one that has.
    if (monsters.length === 0) return 0;
    mgrWork.specialMonsterId = pickOne(monsters).id;
    mgrWork.specialCounter = 0;
    mgrWork.specialStartTime = time();
    mgrWork.saveRecord();
    return mgrWork.specialMonsterId;
  }

  static canStartSpecialTask(): boolean {
    return mgrWork.getSpecialCd() === 0 && mgrWork.specialCounter >= mgrWork.times.specialTaskIntervelCount;
  }

  static getSpecialCd(): number {
    return mgrWork.secondsLeft('specialLastFinishTime', mgrWork.times.specialTaskCd);
  }

  static getSpecialLeftTime(): number {
    if (!mgrWork.specialMonsterId) return 0;
    return mgrWork.secondsLeft('specialStartTime', mgrWork.times.specialTaskDuration);
  }

  static endSpecialTask(): void {
    mgrWork.specialLastFinishTime = time();
    mgrWork.specialMonsterId = 0;
    mgrWork.saveRecord();
  }
}
