/*
 * Keeps five saved boards of generated neighbours and reshuffles them at load and then on a timer.
 * A refresh builds a board that has no rows yet and otherwise moves the rows it has, then ranks
 * and saves. The player is not among the generated rows: `updateSelfInfo` enters her, and later
 * refreshes keep her name and score current. The stored boards must be read before the first
 * refresh, or new ones would be saved over them.
 */
import { clamp, generateUUID, Manager, mgrRecord, random, stored, Timer } from '../../script/qzframework';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrStage } from '../wardrobe/mgrStage';
import { type OfflineRankPlayer, rankRows, STORED_PLAYER } from './offlineRankPlayer';

/**
 * The numbers are the keys of the saved boards, so renumbering would hand stored rows to another
 * board.
 */
export enum eNearbyRankId {
  ropeSkiping = 1,
  playBall = 2,
  stage = 3,
  garden = 4,
  learn = 5,
}

export interface NearbyRankPlayer extends OfflineRankPlayer {
  distance: number;
  score: number;
}

const { garden, playBall, ropeSkiping, stage, learn } = eNearbyRankId;
const BOARDS = [garden, playBall, ropeSkiping, stage, learn];
/**
 * Generated rows only; the player's own makes it 50.
 */
const PLAYERS = 49;
const REFRESH_SPAN = 600;
const DISTANCE_RANGE = [500, 55730] as const;
const DISTANCE_DELTA_RANGE = [-3000, 3000] as const;

/** The highest score of a board, and the player's. Only stages are counted. */
function readScores(rankId: eNearbyRankId): { highest: number; own: number } {
  if (rankId !== stage) return { highest: 0, own: 0 };
  return { highest: mgrStage.getTotalStageCount(), own: mgrStage.getStageProgress() };
}

const storedRow = stored.shape({ ...STORED_PLAYER, distance: stored.number, score: stored.number });

/** How the player does among those who live near her. */
export class mgrOfflineNearbyRank extends Manager {
  private static players: Partial<Record<eNearbyRankId, NearbyRankPlayer[]>> = {};

  static override onLoad(): void {
    super.onLoad();
    mgrOfflineNearbyRank.loadRecord();
    mgrOfflineNearbyRank.init();
    mgrOfflineNearbyRank.registerListeners({
      MSG_PLAYER_NAME_CHANGED: mgrOfflineNearbyRank.onMsgPlayerNameChanged,
    });
  }

  static override loadRecord(): void {
    super.loadRecord();
    mgrOfflineNearbyRank.players =
      mgrRecord.read('mgrOfflineNearbyRank', { players: stored.mapOf(stored.listOf(storedRow)) }).players ??
      {};
  }

  static override saveRecord(): void {
    super.saveRecord();
    mgrRecord.setData('mgrOfflineNearbyRank', { players: mgrOfflineNearbyRank.players });
  }

  static init(): void {
    mgrOfflineNearbyRank.refresh();
    // `refresh` is passed as a bare function, which is why its body names the class instead of
    // using `this`.
    Timer.callLoop(REFRESH_SPAN, mgrOfflineNearbyRank.refresh, true);
  }

  private static refresh(): void {
    const { players } = mgrOfflineNearbyRank;
    for (const rankId of BOARDS) {
      const rows = players[rankId];
      // Both branches return a newly sorted list, so a list taken from here earlier goes stale.
      players[rankId] = rows
        ? mgrOfflineNearbyRank.randomChangePlayerForRank(rankId, rows)
        : mgrOfflineNearbyRank.randomPlayersForRank(rankId);
    }
    mgrOfflineNearbyRank.saveRecord();
  }

  static randomPlayersForRank(rankId: eNearbyRankId): NearbyRankPlayer[] {
    const { highest } = readScores(rankId);
    const rows = Array.from({ length: PLAYERS }, () => mgrOfflineNearbyRank.randomOnePlayer(highest));
    return rankRows(rows, 'score');
  }

  static randomOnePlayer(maxScore: number): NearbyRankPlayer {
    return {
      name: mgrPlayer.calcRandomName(),
      uid: generateUUID(),
      distance: random(...DISTANCE_RANGE),
      score: random(maxScore),
      rank: 0,
    };
  }

  /** Everybody walks about, and nobody gets worse. */
  static randomChangePlayerForRank(rankId: eNearbyRankId, rows: NearbyRankPlayer[]): NearbyRankPlayer[] {
    const { highest, own } = readScores(rankId);
    for (const row of rows) {
      if (row.uid === mgrPlayer.getUid()) {
        row.name = mgrPlayer.getName();
        row.score = own;
        // Skips the walk below. Her distance is stored as 0, and the clamp would lift it to 500.
        continue;
      }
      // A neighbour at 600 who draws -3000 stops at 500.
      row.distance = clamp(row.distance + random(...DISTANCE_DELTA_RANGE), ...DISTANCE_RANGE);
      // With a highest score of 100, a row at 60 stays there on a draw of 45 and rises to 80 on a
      // draw of 80. The outer minimum pulls old scores down if the highest has shrunk; where it is
      // 0, nobody stays above 0.
      row.score = Math.min(Math.max(random(highest), row.score), highest);
    }
    return rankRows(rows, 'score');
  }

  /** Writes the player's rows anew. Before the platform has told her id she has none. */
  static updateSelfInfo(): void {
    const uid = mgrPlayer.getUid();
    if (!uid) return;
    const name = mgrPlayer.getName();
    const { players } = mgrOfflineNearbyRank;
    for (const rankId of BOARDS) {
      const { own: score } = readScores(rankId);
      const rows = players[rankId] ?? mgrOfflineNearbyRank.randomPlayersForRank(rankId);
      const known = rows.find((row) => row.uid === uid);
      // Changes the row in place, so her distance survives; the place is written by the ranking
      // below.
      if (known) Object.assign(known, { name, score });
      else rows.push({ uid, name, distance: 0, score, rank: 0 });
      players[rankId] = rankRows(rows, 'score');
    }
    mgrOfflineNearbyRank.saveRecord();
  }

  static onMsgPlayerNameChanged(): void {
    // Comes before the message, so that whoever listens finds the new name in the rows.
    mgrOfflineNearbyRank.updateSelfInfo();
    mgrOfflineNearbyRank.sendMsg('MSG_NEARBY_RANK_REFRESH');
  }
}
