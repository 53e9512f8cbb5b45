/*
 * Runs the commissions: it decides whether one may start, charges energy, scores an outfit against
 * the wishes in stage_db and advances the story. judgeStage stores a first pass and hands the
 * rewards to duePrizes, and payStage pays them out later; finishStage does both at once. Ratings,
 * progress, opened chapters and counters are static fields restored from the record 'stage', so
 * onLoad must run before the rest is used. Which stage comes next follows from the stored progress
 * and not from the stage ids.
 */
import {
  Const,
  isOneDay,
  Manager,
  mgrCfg,
  mgrRecord,
  pickOne,
  rowsOf,
  sortArrayByField,
  stored,
  time,
} from '../../script/qzframework';
import { mgrDebug, mgrTip, neighbours } from '../../script/qzframework/view';
import type { PartType } from '../avatar/partType';
import { duePrizes } from '../economy/duePrizes';
import { mgrAchievement } from '../economy/mgrAchievement';
import { mgrPlayer } from '../economy/mgrPlayer';
import type { Reward } from '../economy/rewardBoxes';
import { tagScore } from './mgrPart';

/**
 * The numeric order matters: judgeStage finds a first pass with a greater-than comparison, and
 * getHardStageId treats 0 and below as not passed.
 */
export enum EStageRating {
  unpass = 0,
  pass = 1,
}

export interface StageResult {
  stageId: number;
  rating: EStageRating;
  rewards: Reward[];
  score: number;
}

const FULL_POWER_COUNT = 3;

/** Rows from here on only score outfits; no story leads to them. */
const FIRST_HIDDEN_STAGE = 1000;
export const HARD_CHAPTER = 999;
const OPEN_CHAPTERS = [1, 2, 3, 4, 5];
const LAST_STAGES = 5;
/**
 * The key under which judgeStage keeps rewards and payStage collects them; both must use the same
 * one.
 */
const PRIZE = 'commission';
const REASON_COST = '关卡消耗';
const REASON_REWARD = '50002';

const storyStages = () => rowsOf('stage_db').filter(({ id }) => id < FIRST_HIDDEN_STAGE);

/** Commissions: somebody needs her in a certain style, and the outfit is scored against it. */
export class mgrStage extends Manager {
  static stageDatas: Record<number, { rating: number }> = {};
  /**
   * Compared with the stageProgress column of the rows; 0 means that no story stage has been
   * passed.
   */
  static stageProgress = 0;
  static chapterOpened: Record<number, boolean> = {};
  static powerCount = 0;
  static lastFinishTime = 0;
  static todayFinishNormalStageCount = 0;
  static todayInHardStageCount = 0;
  static forcePassStageIds: Record<number, boolean> = {};

  static bEndDoubleReward = true;

  static override onLoad(): void {
    super.onLoad();
    mgrStage.loadRecord();
    // Runs after loadRecord, so these chapters end up open whatever the record or the table says.
    for (const chapterId of OPEN_CHAPTERS) mgrStage.openChapter(chapterId);
  }

  static override loadRecord(): void {
    super.loadRecord();
    const record = mgrRecord.read('stage', {
      stageDatas: stored.mapOf(stored.shape({ rating: stored.count })),
      stageProgress: stored.count,
      chapterOpened: stored.mapOf(stored.flag),
      powerCount: stored.count,
      lastFinishTime: stored.number,
      todayFinishNormalStageCount: stored.count,
      todayInHardStageCount: stored.count,
      forcePassStageIds: stored.mapOf(stored.flag),
    });
    mgrStage.stageDatas = record.stageDatas ?? {};
    mgrStage.stageProgress = record.stageProgress ?? 0;
    // Later entries win: the table gives the defaults, and what the record holds for a chapter
    // overrides them.
    mgrStage.chapterOpened = { ...firstChapters(), ...record.chapterOpened };
    mgrStage.powerCount = record.powerCount ?? 0;
    mgrStage.lastFinishTime = record.lastFinishTime ?? 0;
    mgrStage.todayFinishNormalStageCount = record.todayFinishNormalStageCount ?? 0;
    mgrStage.todayInHardStageCount = record.todayInHardStageCount ?? 0;
    mgrStage.forcePassStageIds = record.forcePassStageIds ?? {};
    mgrCfg.forDb_from_stage_db((_key, { id }) => {
      // Gives each stage of the table an entry, including those that the record does not know yet,
      // and leaves existing ratings alone.
      mgrStage.stageDatas[id] ??= { rating: EStageRating.unpass };
    });
  }

  static override saveRecord(): void {
    super.saveRecord();
    mgrRecord.setData('stage', {
      stageDatas: mgrStage.stageDatas,
      stageProgress: mgrStage.stageProgress,
      chapterOpened: mgrStage.chapterOpened,
      powerCount: mgrStage.powerCount,
      lastFinishTime: mgrStage.lastFinishTime,
      todayFinishNormalStageCount: mgrStage.todayFinishNormalStageCount,
      todayInHardStageCount: mgrStage.todayInHardStageCount,
      forcePassStageIds: mgrStage.forcePassStageIds,
    });
  }

  // ---- scores

  /** What an outfit is worth to a stage: each part's tags by the stage's wishes, times what its type counts. */
  static calcScore(stageId: number, partIds: readonly number[]): number {
    const stage = mgrCfg.get_from_stage_db(stageId);
    if (!stage) return 0;
    let score = 0;
    for (const partId of partIds) {
      const part = mgrCfg.get_from_part_db(partId);
      // Types count from 1 and the weights from 0, hence the - 1.
      const typeWeight = part && stage.typeWeights[part.type - 1];
      // Skips unknown parts as well as types whose weight is 0 or absent; an absent weight would
      // otherwise turn the whole score into NaN.
      if (!part || !typeWeight) continue;
      // Position 0 of the wishes belongs to tag 1. Scores of 10 in tag 1 and 4 in tag 3, with
      // wishes [2, 0, 1] and a type weight of 0.5, add (20 + 4) × 0.5 = 12.
      for (const [index, tagWeight] of stage.tagWeights.entries())
        score += tagScore(part, index + 1) * tagWeight * typeWeight;
    }
    return score;
  }

  static getRating(stageId: number, score: number): EStageRating {
    // An unknown stage gets an infinite threshold, so no finite score can pass it. Reaching the
    // threshold exactly is a pass.
    const passScore = mgrCfg.get_from_stage_db(stageId, 'passScore') ?? Number.POSITIVE_INFINITY;
    return score >= passScore ? EStageRating.pass : EStageRating.unpass;
  }

  static getStageRating(stageId: number): number {
    return mgrStage.stageDatas[stageId]?.rating ?? EStageRating.unpass;
  }

  /** The one or two tags that a stage wants most. */
  static getRecommendTagsByStageId(stageId: number): { index: number; weight: number; icon: string }[] {
    const weights = mgrCfg.get_from_stage_db(stageId)?.tagWeights ?? [];
    const tags = weights.map((weight, index) => {
      return { index, weight, icon: mgrCfg.get_from_part_tag_db(index + 1, 'icon') ?? '' };
    });
    const [first, second] = sortArrayByField(tags, '-weight');
    if (!first) return [];
    // The strongest tag is returned even if its weight is 0; the second must be above 0. With only
    // one tag, second is undefined and the comparison is false.
    return second?.weight > 0 ? [first, second] : [first];
  }

  /** The two best parts of a type for a stage, owned or not. */
  static getRecommendPartByStageAndType(
    stageId: number,
    wanted: PartType,
  ): { partId: number; score: number }[] {
    if (!stageId) return [];
    // Parts can be rated one at a time because calcScore is a plain sum in which no part affects
    // another.
    const parts = rowsOf('part_db')
      .filter(({ type }) => type === wanted)
      .map(({ id }) => ({ partId: id, score: mgrStage.calcScore(stageId, [id]) }));
    return sortArrayByField(parts, '-score').slice(0, 2);
  }

  // ---- the way through the story

  static getStageProgress(): number {
    return mgrStage.stageProgress;
  }

  static getTotalStageCount(): number {
    return storyStages().length;
  }

  /** The next stage of the story; after its end one of the last stages, by chance. */
  static getCurrentStageId(): number {
    const stages = storyStages();
    // Looks for the row numbered one above the progress: after progress 7 comes the row whose
    // stageProgress is 8, whatever its id.
    const next = stages.find(({ stageProgress }) => stageProgress === mgrStage.stageProgress + 1);
    if (next) return next.id;
    // Drawn anew at each call, so once the story is over two calls can name different stages; keep
    // the id if it is needed again.
    return pickOne(stages.slice(-LAST_STAGES))?.id ?? 0;
  }

  static checkStageCost(stageId: number): boolean {
    // Undefined means that the stage does not exist, which must stay distinct from a cost of 0,
    // which can always be paid.
    const costs = mgrCfg.get_from_stage_db(stageId, 'costs');
    return costs !== undefined && mgrPlayer.getItemAmount(Const.ITEM_ID_ENERGY) >= costs;
  }

  static beginStage(stageId: number, bIgnoreConsume = false): void {
    const stage = mgrCfg.get_from_stage_db(stageId);
    if (!stage) {
      console.warn('mgrStage.beginStage stage not found!', stageId);
      return;
    }
    if (!bIgnoreConsume && stage.costs > 0) {
      mgrPlayer.addItemAmount(Const.ITEM_ID_ENERGY, -stage.costs, REASON_COST);
      mgrTip.addGotItemTip(Const.ITEM_ID_ENERGY, -stage.costs);
    }
    // The count below is for stages of the hard chapter only.
    if (mgrStage.calcChapterIdByStageId(stageId) !== HARD_CHAPTER) return;
    mgrStage.todayInHardStageCount++;
    mgrStage.sendMsg('MSG_DAILY_HARD_IN_COUNT_CHANGED');
  }

  /** Scores the outfit and pays for every pass. Who shows the result shows the rewards too. */
  static finishStage(stageId: number, partIds: readonly number[], addScore = 0): StageResult | undefined {
    const result = mgrStage.judgeStage(stageId, partIds, addScore);
    // Runs whatever the verdict was, so a reward still waiting from an earlier judgeStage is paid
    // here too.
    mgrStage.payStage();
    return result;
  }

  /** Pays what `judgeStage` has awarded, once, and answers what that was. */
  static payStage(): Reward[] {
    return duePrizes.pay(PRIZE);
  }

  /** Scores the outfit and saves the outcome. The rewards are safe from now on, and wait for `payStage`. */
  static judgeStage(stageId: number, partIds: readonly number[], addScore = 0): StageResult | undefined {
    const stage = mgrCfg.get_from_stage_db(stageId);
    if (!stage) {
      console.warn('mgrStage.finishStage stage not found!', stageId);
      return undefined;
    }
    // The extra score is added before the rating, so it can lift an outfit over the threshold.
    const score = mgrStage.calcScore(stageId, partIds) + addScore;
    const rating = mgrStage.getRating(stageId, score);
    // A failed attempt leaves here, before anything is stored, kept or announced.
    if (rating === EStageRating.unpass) return { stageId, rating, rewards: [], score };

    // Has to be worked out before the new rating is stored below, or no pass would look like the
    // first.
    const isFirstPass = rating > mgrStage.getStageRating(stageId);
    if (isFirstPass) {
      mgrStage.stageDatas[stageId] = { rating };
      // Never moves backwards: passing stage 3 for the first time at progress 5 leaves it at 5. A
      // row without a stageProgress counts as 0.
      mgrStage.stageProgress = Math.max(mgrStage.stageProgress, stage.stageProgress || 0);
    }
    const rewards = stage.passReward.map(([itemId, amount]) => ({ itemId, amount }));
    // Stands outside the first-pass check because repeated passes earn the reward as well.
    duePrizes.keep(PRIZE, rewards, REASON_REWARD);
    // Repeated passes change neither the rating nor the progress, so they send no message and save
    // nothing here.
    if (isFirstPass) {
      mgrStage.sendMsg('MSG_STAGE_RATING_CHAGNED', { stageId, rating });
      mgrStage.saveRecord();
    }
    neighbours.mgrOfflineNearbyRank.updateSelfInfo();
    return { stageId, rating, rewards, score };
  }

  static isStageUnlocked(stageId: number): boolean {
    if (mgrDebug.bUnlockAllStage || mgrStage.isForcePass(stageId)) return true;
    const isCompleted = (id: number) => mgrAchievement.isAchievementCompleted(id);
    // All listed achievements must be completed. An empty list unlocks the stage at once, and an
    // unknown stage stays locked.
    return mgrCfg.get_from_stage_db(stageId)?.unlockAids.every(isCompleted) ?? false;
  }

  /**
   * Only answers whether the stage may start and shows a tip if not; charging the energy is left
   * to beginStage.
   */
  static tryBeginStage(stageId: number): boolean {
    if (!mgrCfg.get_from_stage_db(stageId)) {
      console.warn('mgrStage.tryBeginStage stage not found!', stageId);
      mgrTip.showMsgTip(`stage not found!${stageId}`);
      return false;
    }
    const isUnlocked = mgrStage.isStageUnlocked(stageId);
    if (!isUnlocked) mgrTip.showMsgTip('尚未解锁');
    return isUnlocked;
  }

  static isForcePass(stageId: number): boolean {
    return mgrStage.forcePassStageIds[stageId] === true;
  }

  // ---- chapters

  static calcChapterIdByStageId(stageId: number): number | undefined {
    return rowsOf('stage_chapter_db').find(({ stageIds }) => stageIds.includes(stageId))?.id;
  }

  static getCurrentChapterId(): number | undefined {
    return mgrStage.calcChapterIdByStageId(mgrStage.getCurrentStageId());
  }

  static openChapter(chapterId: number): void {
    mgrStage.chapterOpened[chapterId] = true;
    mgrStage.saveRecord();
  }

  static isChapterOpen(chapterId?: number | null): boolean {
    // No chapter, given as 0, null or undefined, counts as open.
    return !chapterId || mgrStage.chapterOpened[chapterId] === true;
  }

  /** The first hard stage that is still to be passed; 0 when all are. */
  static getHardStageId(): number {
    const stageIds = mgrCfg.get_from_stage_chapter_db(HARD_CHAPTER)?.stageIds ?? [];
    return stageIds.find((stageId) => mgrStage.getStageRating(stageId) <= 0) ?? 0;
  }

  // ---- counters

  static getNormalTodayFinishCount(): number {
    mgrStage.resetDaily();
    return mgrStage.todayFinishNormalStageCount;
  }

  static getHardTodayInCount(): number {
    mgrStage.resetDaily();
    return mgrStage.todayInHardStageCount;
  }

  /**
   * The daily counters have no timer; their getters call this first, so a new day is noticed when
   * somebody reads them. lastFinishTime is used here as the mark of the day being counted.
   */
  private static resetDaily(): void {
    const now = time();
    if (isOneDay(mgrStage.lastFinishTime, now)) return;
    mgrStage.lastFinishTime = now;
    mgrStage.todayFinishNormalStageCount = 0;
    mgrStage.todayInHardStageCount = 0;
  }

  static tryAddPowerCount(): void {
    // Stops at the maximum: 2 becomes 3, and 3 stays 3. isPowerFull relies on this, since it tests
    // for equality.
    mgrStage.powerCount = Math.min(mgrStage.powerCount + 1, FULL_POWER_COUNT);
  }

  static cleanPowerCount(): void {
    mgrStage.powerCount = 0;
    mgrStage.saveRecord();
  }

  static getPowerCountAndMax(): [count: number, max: number] {
    return [mgrStage.powerCount, FULL_POWER_COUNT];
  }

  static isPowerFull(): boolean {
    return mgrStage.powerCount === FULL_POWER_COUNT;
  }

  static isEndDoubleReward(): boolean {
    return mgrStage.bEndDoubleReward;
  }

  static setEndDoubleReward(bDouble: boolean): void {
    mgrStage.bEndDoubleReward = bDouble;
  }
}

function firstChapters(): Record<number, boolean> {
  return Object.fromEntries(rowsOf('stage_chapter_db').map(({ id, bOpen }) => [id, bOpen]));
}
