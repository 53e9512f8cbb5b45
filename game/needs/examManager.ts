import { mgrCfg } from '../../script/qzframework';
import { duePrizes } from '../economy/duePrizes';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrShop } from '../economy/mgrShop';
import { drawBoxes, type Reward } from '../economy/rewardBoxes';
import { FatigueManager } from './fatigueManager';

/** What an exam brings. The rewards wait for `payExamPrize`. */
export interface ExamResult {
  rewards: Reward[];
  bSuccessful: boolean;
}

interface ExamRow {
  upgradeConsume: [itemId: number, amount: number];
  upgradePassRewardBosIds: [boxId: number, count: number][];
  upgradeFailRewardBosIds: [boxId: number, count: number][];
}

/** Dancing and learning: practice brings stars, enough stars an exam, and a passed exam the next level. */
export class ExamManager extends FatigueManager {
  static relevel = 1;
  static curStarCount = 0;

  protected static readonly levelTable: 'dance_level_db' | 'learn_level_db';
  /** The statistics point of the exam's price. */
  protected static readonly entryReason: string;
  /** The same of its prize. */
  protected static readonly prizeReason: string;

  private static get examRow(): ExamRow {
    return mgrCfg.get(this.levelTable, this.relevel)!;
  }

  /** Stars that the exam of this level asks for. */
  protected static get neededStars(): number {
    return 0;
  }

  static hasNextLevel(level: number): boolean {
    return mgrCfg.get(this.levelTable, level + 1) !== undefined;
  }

  static collectionStar(count: number): void {
    this.curStarCount += count;
    this.saveRecord();
  }

  static canStartUpgradeGame(): boolean {
    return this.neededStars <= this.curStarCount;
  }

  /** Takes the exam's price and the stars; false, and a word on it, when she can't pay. */
  static startUpgradeGame(): boolean {
    const [itemId, amount] = this.examRow.upgradeConsume;
    if (mgrPlayer.getItemAmount(itemId) < amount) {
      mgrShop.tipItemNotEnough(itemId);
      return false;
    }
    mgrPlayer.addItemAmount(itemId, -amount, this.entryReason);
    this.curStarCount = 0;
    this.saveRecord();
    return true;
  }

  /** What passing might bring: the exam itself draws again. */
  static getSuccessfulRewars(): Reward[] {
    return drawBoxes(this.examRow.upgradePassRewardBosIds);
  }

  /** At the last level she stays there. */
  static upgrade(): void {
    if (this.hasNextLevel(this.relevel)) this.relevel++;
    this.saveRecord();
  }

  protected static settleExam(bSuccessful: boolean): ExamResult {
    const { upgradePassRewardBosIds, upgradeFailRewardBosIds } = this.examRow;
    const rewards = drawBoxes(bSuccessful ? upgradePassRewardBosIds : upgradeFailRewardBosIds);
    duePrizes.keep(this.levelTable, rewards, this.prizeReason);
    if (bSuccessful) this.upgrade();
    return { rewards, bSuccessful };
  }

  /** Pays the prize of the exam that was settled last, once, and answers what it paid. */
  static payExamPrize(): Reward[] {
    return duePrizes.pay(this.levelTable);
  }
}
