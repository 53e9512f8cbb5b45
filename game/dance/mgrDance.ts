import {
  keepInFile,
  mgrCfg,
  mgrRecord,
  RoundTableProbability,
  type Row,
  rowsOf,
  stored,
  time,
} from '../../script/qzframework';
import { mgrGuide, mgrTip } from '../../script/qzframework/view';
import { duePrizes } from '../economy/duePrizes';
import { mgrPlayer } from '../economy/mgrPlayer';
import { drawBoxes, payBoxes } from '../economy/rewardBoxes';
import { ExamManager, type ExamResult } from '../needs/examManager';
import { fatiguePotion } from '../needs/fatigueManager';
import { mgrChannel } from '../platform/mgrChannel';
import { mgrSdk } from '../platform/mgrSdk';
import type { DanceTemplate } from './danceTemplate';

type Exercise = Row<'dance_practice_db'>;

const EXERCISES_A_PRACTICE = 5;
/** What the tutorial practises. */
const FIRST_EXERCISES = [9, 7];
const GIFT = { key: 'dancePractice', reason: '舞蹈练习' };
const TEMPLATES_FILE = 'res/cfg/danceInfo.json';

/** Her dancing: practice, exams and the dances that the game knows. */
export class mgrDance extends ExamManager {
  /** The action that plays a clip. */
  static animationId2danceId: Record<string, number> = {};
  static allDanceTemplate: DanceTemplate[] = [];

  protected static override readonly need = 'dance';
  protected static override readonly gaugeTable = 'dance_config_db';
  protected static override readonly potionRule = fatiguePotion('广告获得舞蹈药水', 6068);
  protected static override readonly levelTable = 'dance_level_db';
  protected static override readonly entryReason = '40013';
  protected static override readonly prizeReason = '舞蹈考级结算';

  static override onLoad(): void {
    super.onLoad();
    mgrDance.loadRecord();
    mgrCfg.forDb_from_dance_action_db((_key, { animationId, id }) => {
      mgrDance.animationId2danceId[animationId] = id;
    });
  }

  static override loadRecord(): void {
    super.loadRecord();
    const record = mgrRecord.read('mgrDance', {
      progress: stored.number,
      lastRefreshTime: stored.number,
      relevel: stored.idOf('dance_level_db'),
      curStarCount: stored.count,
    });
    mgrDance.relevel = record.relevel || 1;
    mgrDance.curStarCount = record.curStarCount || 0;
    mgrDance.progress = record.progress || 0;
    mgrDance.lastRefreshTime = record.lastRefreshTime || 0;
  }

  static override saveRecord(): void {
    super.saveRecord();
    const { relevel, curStarCount, progress, lastRefreshTime } = mgrDance;
    mgrRecord.setData('mgrDance', { relevel, curStarCount, progress, lastRefreshTime });
  }

  private static get level(): Row<'dance_level_db'> {
    return mgrCfg.get_from_dance_level_db(mgrDance.relevel)!;
  }

  protected static override get neededStars(): number {
    return mgrDance.level.needCollectStarCount;
  }

  static getDanceUpgradeProgress(): [stars: number, needed: number] {
    return [mgrDance.curStarCount, mgrDance.neededStars];
  }

  /** Dance actions that she has, and all there are. */
  static getCollectionProgress(): [owned: number, total: number] {
    const actions = rowsOf('dance_action_db');
    return [actions.filter(({ id }) => mgrPlayer.getItemAmount(id) > 0).length, actions.length];
  }

  // ---- practice

  static getRandomPracticeActions(): Exercise[] {
    if (mgrGuide.isGuiding()) return FIRST_EXERCISES.map((id) => mgrCfg.get_from_dance_practice_db(id)!);
    const exercises = rowsOf('dance_practice_db');
    return Array.from({ length: EXERCISES_A_PRACTICE }, () => RoundTableProbability(exercises, 'weight')!);
  }

  static startPractice(): void {
    mgrDance.spendEnergy();
  }

  /** The last exercise is danced: it counts, and its gift is hers even if the game ends before she has opened it. */
  static keepPracticeGift(): void {
    duePrizes.keep(GIFT.key, drawBoxes(mgrDance.level.practiceDanceRewardBoxIds), GIFT.reason);
    mgrDance.countPractice();
  }

  private static countPractice(): void {
    mgrDance.growTired();
    mgrDance.sendMsg('MSG_PRACTICE_FINISHED');
  }

  /** Pays a practice that was danced to its end. Its stars came one by one. */
  static settlementPractice(): void {
    const bCanShareVideo = mgrChannel.canUseVideoRecord();
    // What was kept for a game that ends early gives way to the gift that she opens.
    const isCounted = duePrizes.take(GIFT.key);
    payBoxes(mgrDance.level.practiceDanceRewardBoxIds, GIFT.reason, { bCanShareVideo });
    if (!isCounted) mgrDance.countPractice();
  }

  /** Judges an exam. */
  static settlementUpgrade(score: number): ExamResult {
    const result = mgrDance.settleExam(score >= mgrDance.level.upgradePassScore);
    mgrSdk.statisCommonEvent(6067, result.bSuccessful ? '1' : '2');
    mgrDance.sendMsg('MSG_DANCE_UPGRADE_FINISHED');
    return result;
  }

  // ---- the dances that the game knows; editors change them in place

  static setDanceTemplates(templates: DanceTemplate[] | null | undefined): void {
    mgrDance.allDanceTemplate = templates ?? [];
  }

  static getDanceTemplates(): DanceTemplate[] {
    return mgrDance.allDanceTemplate;
  }

  static getDanceInfoById(id: number): DanceTemplate | null {
    return mgrDance.allDanceTemplate.find((template) => template.id === id) ?? null;
  }

  static getDanceInfoByName(name: string): DanceTemplate | null {
    return mgrDance.allDanceTemplate.find((template) => template.name === name) ?? null;
  }

  static isExist(name: string): boolean {
    return mgrDance.getDanceInfoByName(name) !== null;
  }

  /** Nothing when the name is taken. */
  static createNewDance(name: string): DanceTemplate | undefined {
    if (mgrDance.isExist(name)) return undefined;
    const template: DanceTemplate = { id: Math.floor(time() * 1000), name, danceAnis: [] };
    mgrDance.allDanceTemplate.push(template);
    return template;
  }

  /** Writes all dances into the project, through the developers' save link. */
  static recorderAllTemplate(): void {
    keepInFile(TEMPLATES_FILE, mgrDance.allDanceTemplate, mgrTip.showMsgTip);
  }
}
