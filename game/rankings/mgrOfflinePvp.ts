import { Const, mgrRecord, RoundTableProbability, random, stored, time } from '../../script/qzframework';
import { mgrTip } from '../../script/qzframework/view';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrAd } from '../platform/mgrAd';
import { mgrSdk } from '../platform/mgrSdk';
import { ScoreRank, type ScoreRankPlayer } from './scoreRank';

const VOTES_A_REWARD = 15;
/** Beyond this score likes only trickle in. */
const POPULAR_SCORE = 150;
const TRICKLE_CHANCE = 0.05;
const FRESH_JOIN_VOTES = 4;
const STATIS_VOTE = 2001;
const { ITEM_ID_PVP_LIKE_COUNT: LIKES, ITEM_ID_PVP_REWARD_CURR_NUM: REWARD_VOTES } = Const;

/** The outfit contest: who wears what, who is liked how much, and the player's own votes. */
export class mgrOfflinePvp extends ScoreRank {
  private static totalLikeCount = 0;
  private static lastSummitTime = 0;
  /** Seconds between two joins that bring several votes at once. */
  static readonly interval = 300;
  protected static override readonly recordKey = 'offline_pvp';

  static override loadRecord(): void {
    super.loadRecord();
    mgrOfflinePvp.totalLikeCount =
      mgrRecord.read('offline_pvp', { totalLikeCount: stored.count }).totalLikeCount ?? 0;
  }

  static override saveRecord(): void {
    super.saveRecord();
    const { pvpDatas, bInit, totalLikeCount } = mgrOfflinePvp;
    mgrRecord.setData('offline_pvp', { pvpDatas, bInit, totalLikeCount });
  }

  protected static override moveScores(): void {
    for (const _ of mgrOfflinePvp.pvpDatas) mgrOfflinePvp.doRandomLike(1);
  }

  /** Not saved: the next vote or join does that. */
  protected static override announceUpdate(): void {
    mgrOfflinePvp.sendMsg('MSG_PVP_RANK_UPDATE');
  }

  /** Somebody likes somebody; the finer the outfit, the likelier. */
  static doRandomLike(count: number): void {
    const row = RoundTableProbability(mgrOfflinePvp.pvpDatas, 'weight');
    if (!row) return;
    if (row.score <= POPULAR_SCORE || random() < TRICKLE_CHANCE) row.score += count;
  }

  // ---- the player's votes

  /** Whoever calls looks first whether she has a like left. */
  static like(uid: string, addScore: number): void {
    for (const row of mgrOfflinePvp.pvpDatas) if (row.uid === uid) row.score += addScore;
    mgrOfflinePvp.sortBoard();
    mgrPlayer.addItemAmount(REWARD_VOTES, 1, '');
    mgrOfflinePvp.addLikeCount(-1);
    mgrOfflinePvp.totalLikeCount++;
    mgrOfflinePvp.saveRecord();
    mgrOfflinePvp.sendMsg('MSG_LIKE');
    mgrSdk.statisCommonEvent(STATIS_VOTE);
  }

  static addLikeCount(delta: number, reason = '点赞'): void {
    mgrPlayer.addItemAmount(LIKES, delta, reason);
    mgrOfflinePvp.saveRecord();
  }

  static getLikeCount(): [left: number, most: number] {
    return [mgrPlayer.getItemAmount(LIKES), mgrPlayer.getRecoverMaxAmount(LIKES)];
  }

  static getAdLikeCount(): number {
    return mgrAd.getAdEventRemainCount('video_pvp_like_time');
  }

  static getBadgeCount(): number {
    return mgrOfflinePvp.getLikeCount()[0] + mgrOfflinePvp.getAdLikeCount();
  }

  static getRewardCount(): [votes: number, needed: number] {
    return [mgrPlayer.getItemAmount(REWARD_VOTES), VOTES_A_REWARD];
  }

  /** Votes beyond the reward count towards the next. */
  static resetRewardCount(): void {
    const [votes, needed] = mgrOfflinePvp.getRewardCount();
    mgrPlayer._setItemAmount(REWARD_VOTES, Math.max(votes - needed, 0));
    mgrOfflinePvp.saveRecord();
  }

  // ---- the player's entry

  /** Enters her in this outfit. Another time it takes the place of the last; the score stays. */
  static replacePlayerData(data: number[], weight: number): void {
    const uid = mgrPlayer.getUid()!;
    const name = mgrPlayer.getName();
    const index = mgrOfflinePvp.pvpDatas.findLastIndex((row) => row.uid === uid);
    const known = index < 0 ? undefined : mgrOfflinePvp.pvpDatas.splice(index, 1)[0];
    mgrOfflinePvp.pvpDatas.push({ uid, name, data, weight, score: known?.score || 0, rank: 0 });
    mgrOfflinePvp.sortBoard();
    mgrOfflinePvp.saveRecord();
    mgrTip.showMsgTip(' 参赛成功 ');
    mgrOfflinePvp.sendMsg('MSG_JOIN_MATCH');
  }

  /** The votes that a join brings at once. */
  static getRanomVoteCount(): number {
    const now = time();
    // A clock that was set back ends the interval.
    if (Math.abs(now - mgrOfflinePvp.lastSummitTime) <= mgrOfflinePvp.interval) return 1;
    mgrOfflinePvp.lastSummitTime = now;
    return FRESH_JOIN_VOTES;
  }

  // ---- whom to vote on

  static getPvpDataByUid(uid: string): ScoreRankPlayer | undefined {
    return mgrOfflinePvp.pvpDatas.find((row) => row.uid === uid);
  }

  /** Two different contestants, or as many as there are. */
  static getPkList(): ScoreRankPlayer[] {
    const rows = mgrOfflinePvp.getPvpDatas();
    const draw = () => rows.splice(random(rows.length) - 1, 1);
    return [...draw(), ...draw()];
  }
}
