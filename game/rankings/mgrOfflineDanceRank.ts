import { mgrCfg, mgrRecord, random, stored } from '../../script/qzframework';
import { mgrPlayer } from '../economy/mgrPlayer';
import { ScoreRank, type ScoreRankPlayer } from './scoreRank';

const STILL_CHANCE = 0.8;

/** Who danced the best challenge, and the player's best score in each song. */
export class mgrOfflineDanceRank extends ScoreRank {
  private static challengeRecord: Record<string, number> = {};
  protected static override readonly recordKey = 'mgrOfflineDanceRank';

  static override loadRecord(): void {
    super.loadRecord();
    mgrOfflineDanceRank.challengeRecord =
      mgrRecord.read('mgrOfflineDanceRank', { challengeRecord: stored.mapOf(stored.number) })
        .challengeRecord ?? {};
  }

  static override saveRecord(): void {
    super.saveRecord();
    const { pvpDatas, bInit, challengeRecord } = mgrOfflineDanceRank;
    // The highest score of all is a member of older games.
    mgrRecord.setData('mgrOfflineDanceRank', { pvpDatas, bInit, maxDanceScore: 0, challengeRecord });
  }

  protected static override moveScores(): void {
    for (const row of mgrOfflineDanceRank.pvpDatas) mgrOfflineDanceRank.doRandomScore(row);
  }

  protected static override announceUpdate(): void {
    mgrOfflineDanceRank.saveRecord();
    mgrOfflineDanceRank.sendMsg('MSG_DANCE_RANK_UPDATE');
  }

  /** The first score, and later a small step towards the highest, now and then. */
  static doRandomScore(row: ScoreRankPlayer): void {
    const config = mgrCfg.get_from_dance_offline_rank_db(1);
    if (!config) return;
    if (row.score === 0) row.score = random(config.minScore, config.initMaxScore);
    else if (random() > STILL_CHANCE) row.score = Math.floor(row.score * 0.95 + config.maxScore * 0.05);
  }

  /** Enters what she danced. Her outfit and name stay those of her first entry. */
  static replacePlayerData(data: number[], score: number): void {
    const uid = mgrPlayer.getUid()!;
    const name = mgrPlayer.getName();
    const known = mgrOfflineDanceRank.pvpDatas.findLast((row) => row.uid === uid);
    if (known) known.score = Math.max(score, known.score);
    else mgrOfflineDanceRank.pvpDatas.push({ uid, name, data, score, weight: 1, rank: 0 });
    mgrOfflineDanceRank.sortBoard();
    mgrOfflineDanceRank.saveRecord();
  }

  static setChallengeRecord(index: number | string, score: number): void {
    const best = Math.max(score, mgrOfflineDanceRank.getChallengeRecord(index));
    mgrOfflineDanceRank.challengeRecord[index] = best;
    mgrOfflineDanceRank.saveRecord();
  }

  static getChallengeRecord(index: number | string): number {
    return mgrOfflineDanceRank.challengeRecord[index] ?? 0;
  }
}
