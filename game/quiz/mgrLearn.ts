/*
 * Keeps what she has learned: level, stars, the gauge and the count towards the practice reward,
 * all static and written to one record. In practice, `getQuestion` opens a question and holds it
 * in `lastQuestion` until `answerQuestion` consumes it; a right answer adds a star and a step
 * towards `getReward`. Enough stars allow an exam, whose questions come from `getQuestionByType`
 * and leave the open practice question alone. `settlementUpgrade` then closes the exam through the
 * inherited `settleExam`. The questions themselves are made and judged in `questions`.
 */
import { mgrCfg, mgrRecord, RoundTableProbability, type Row, rowsOf, stored } from '../../script/qzframework';
import { mgrTip } from '../../script/qzframework/view';
import { payBoxes } from '../economy/rewardBoxes';
import { ExamManager, type ExamResult } from '../needs/examManager';
import { fatiguePotion } from '../needs/fatigueManager';
import { mgrSdk } from '../platform/mgrSdk';
import {
  answerQuestionByQuestion,
  getDefaultQuestion,
  type LearnQuestion,
  randomOneQuestion,
} from './questions';

/** What a study exam brings. */
export type LearnUpgradeResult = ExamResult;

/** Her learning: questions for practice and for exams, and what answers bring. */
export class mgrLearn extends ExamManager {
  /** Right answers since the latest reward. */
  static rewardProgress = 0;
  /** The practice question that waits for an answer, whatever happens in between; not saved. */
  static lastQuestion: LearnQuestion | undefined;

  protected static override readonly need = 'learn';
  protected static override readonly gaugeTable = 'learn_config_db';
  protected static override readonly potionRule = fatiguePotion('看广告获得学习药水', 6059);
  protected static override readonly levelTable = 'learn_level_db';
  protected static override readonly entryReason = '40012';
  protected static override readonly prizeReason = '答题考级';

  static override onLoad(): void {
    super.onLoad();
    mgrLearn.loadRecord();
  }

  static override loadRecord(): void {
    super.loadRecord();
    const record = mgrRecord.read('mgrLearn', {
      progress: stored.number,
      lastRefreshTime: stored.number,
      relevel: stored.idOf('learn_level_db'),
      curStarCount: stored.count,
      rewardProgress: stored.count,
    });
    // A missing level becomes 1 and not 0, because the `level` getter takes for granted that the
    // row exists.
    mgrLearn.relevel = record.relevel || 1;
    mgrLearn.curStarCount = record.curStarCount || 0;
    mgrLearn.progress = record.progress || 0;
    mgrLearn.lastRefreshTime = record.lastRefreshTime || 0;
    mgrLearn.rewardProgress = record.rewardProgress || 0;
  }

  static override saveRecord(): void {
    super.saveRecord();
    const { relevel, curStarCount, progress, lastRefreshTime, rewardProgress } = mgrLearn;
    // The keys must match those that `loadRecord` reads, or a value falls back to its default at
    // the next start.
    mgrRecord.setData('mgrLearn', { relevel, curStarCount, progress, lastRefreshTime, rewardProgress });
  }

  private static get level(): Row<'learn_level_db'> {
    // Looked up at each use, so the needed stars, the practice count and the boxes follow
    // `relevel` as soon as it changes.
    return mgrCfg.get_from_learn_level_db(mgrLearn.relevel)!;
  }

  protected static override get neededStars(): number {
    return mgrLearn.level.upgradeNeedCollectStar;
  }

  static getLevel(): number {
    return mgrLearn.relevel;
  }

  static getLearnUpgradeProgress(): [stars: number, needed: number] {
    return [mgrLearn.curStarCount, mgrLearn.neededStars];
  }

  // ---- questions

  static readonly getDefaultQuestion = getDefaultQuestion;
  /**
   * These statics let callers reach the question functions through the manager.
   */
  static readonly randomOneQuestion = randomOneQuestion;
  static readonly answerQuestionByQuestion = answerQuestionByQuestion;

  private static drawQuestion(types: readonly number[]): LearnQuestion | undefined {
    // First the kinds are narrowed down, then the `weight` column decides among the rows left. The
    // row only says what kind of question to make; its numbers are drawn anew by
    // `randomOneQuestion`.
    const rows = rowsOf('question_db').filter(({ type }) => types.includes(type));
    const row = RoundTableProbability(rows, 'weight');
    return row ? randomOneQuestion(row.id) : undefined;
  }

  /** The open practice question, or a new one for this level. */
  static getQuestion(level: number): LearnQuestion {
    // `level` counts only when no question is open. With one open, a call for level 9 returns the
    // same object as a call for level 1 did.
    if (!mgrLearn.lastQuestion) {
      const types = mgrCfg.get_from_learn_level_db(level, 'practicenQuestionTypes') ?? [];
      mgrLearn.lastQuestion = mgrLearn.drawQuestion(types);
      mgrLearn.saveRecord();
    }
    return mgrLearn.lastQuestion!;
  }

  /** A question for an exam. */
  static getQuestionByType(type: number): LearnQuestion {
    return mgrLearn.drawQuestion([type])!;
  }

  /** Answers the practice question, 1 left or 2 right. Right or wrong, it costs strength. */
  static answerQuestion(index: number): boolean {
    const question = mgrLearn.lastQuestion;
    // Nothing is open between an answer and the next `getQuestion`, so a second tap ends here: no
    // cost, no star, no message.
    if (!question) {
      mgrTip.showMsgTip('请稍等...');
      return false;
    }
    const isRight = answerQuestionByQuestion(question, index);
    // Cleared before the message goes out, so a listener that asks for a question gets a new one.
    // The local `question` is still needed below for the statistics.
    mgrLearn.lastQuestion = undefined;
    if (isRight) {
      mgrLearn.collectionStar(1);
      mgrLearn.addRewardProgress();
    }
    mgrLearn.spendEnergy();
    mgrLearn.changeProgress(mgrLearn.config.addProgressEveryTime);
    // Sent after stars, strength and gauge have changed, so listeners read the new values.
    mgrLearn.sendMsg('MSG_ANSWER_QUESTION');
    const type = mgrCfg.get_from_question_db(question.questionId, 'type') ?? 0;
    const point = mgrCfg.get_from_question_type_static_db(type, 'staticPoint') ?? 0;
    mgrSdk.statisCommonEvent(point, isRight ? '1' : '2');
    return isRight;
  }

  // ---- the reward of practice

  /** May exceed 1. */
  static getRewardProgress(): number {
    // With a `practiceCount` of 5, four right answers give 0.8 and six give 1.2.
    return mgrLearn.rewardProgress / mgrLearn.level.practiceCount;
  }

  static addRewardProgress(): void {
    mgrLearn.rewardProgress++;
  }

  static canGetReward(): boolean {
    return mgrLearn.getRewardProgress() >= 1;
  }

  static getReward(): void {
    if (!mgrLearn.canGetReward()) return;
    // Reset and saved before the boxes are paid, so a second call finds nothing to collect. Right
    // answers beyond `practiceCount` are dropped with the rest.
    mgrLearn.rewardProgress = 0;
    mgrLearn.saveRecord();
    payBoxes(mgrLearn.level.practiceRewardBoxIds, '做题');
  }

  // ---- exams

  /** Whoever declines the exam loses the stars for it. */
  static cancleUpgradeGame(): void {
    mgrLearn.curStarCount = 0;
    mgrLearn.saveRecord();
  }

  static override upgrade(): void {
    super.upgrade();
    mgrSdk.statisCommonEvent(6057, '2');
  }

  static settlementUpgrade(bPassed: boolean): LearnUpgradeResult {
    // Settled first, so whoever hears the message already sees the outcome; it is sent for a
    // failed exam too.
    const result = mgrLearn.settleExam(bPassed);
    mgrLearn.sendMsg('MSG_LEARN_UPGRADE_FINISHED');
    return result;
  }
}
