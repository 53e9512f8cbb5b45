/*
 * Describes the four boards of the ranking scene as a table keyed by tag. The read function of an
 * entry asks the board's manager for its rows, maps them to one common shape and adds the player's
 * own place and score. Nothing is kept here between calls, so each read asks the managers again.
 * The last function searches the table the other way, from a rank id to its entry.
 */
import { Const } from '../../../script/qzframework';
import { mgrRole } from '../../economy/mgrRole';
import { mgrPart } from '../../wardrobe/mgrPart';
import type { DailyRankPlayer } from '../dailyRank';
import { mgrOfflineDanceRank } from '../mgrOfflineDanceRank';
import { mgrOfflineLevelRank } from '../mgrOfflineLevelRank';
import { mgrOfflinePartRank } from '../mgrOfflinePartRank';
import { mgrOfflinePvp } from '../mgrOfflinePvp';
import { ERankSceneTag } from '../rankSceneTag';
import type { ScoreRankPlayer } from '../scoreRank';

/** A place of a board as the ranking scene shows it and hands it on. */
export interface RankedPlayer {
  uid: string;
  name: string;
  partIds: number[];
  score: number;
  rank: number;
}

interface Listing {
  players: RankedPlayer[];
  /** The player's place; nothing when she is not on the board. */
  ownRank?: number;
  ownScore: number;
}

export interface RankTab {
  offlineRankId: number;
  icon: string;
  /** Statistics point of looking at it. */
  statis: number;
  read(): Listing;
}

/**
 * Makes a mapper for the named field: with 'level', a row of level 12 becomes one with score 12,
 * and a row without a level gets score 0.
 */
const byValue =
  (field: 'level' | 'partNum') =>
  ({ uid, name, partIds, rank, [field]: score = 0 }: DailyRankPlayer): RankedPlayer => ({
    uid,
    name,
    partIds,
    score,
    rank,
  });

const byScore = ({ uid, name, data, score, rank }: ScoreRankPlayer): RankedPlayer => ({
  uid,
  name,
  partIds: data,
  score,
  rank,
});

/**
 * Off the board there is no own entry, so the rank stays undefined while the score falls back to
 * 0.
 */
function readScores(board: typeof mgrOfflinePvp | typeof mgrOfflineDanceRank): Listing {
  const players = board.getPvpDatas().map(byScore);
  const own = board.getPlayerData();
  return { players, ownRank: own?.rank, ownScore: own?.score ?? 0 };
}

/** The four boards of the ranking scene. */
export const rankTabs: Record<ERankSceneTag, RankTab> = {
  [ERankSceneTag.level]: {
    offlineRankId: Const.OFFLINE_RANK_ID_LEVEL,
    icon: 'res/ui/rank/rankTypeLevel.png',
    statis: 501,
    read: () => ({
      players: mgrOfflineLevelRank.getAllDatas().map(byValue('level')),
      ownRank: mgrOfflineLevelRank.getOwnData()?.rank,
      ownScore: mgrRole.level,
    }),
  },
  [ERankSceneTag.part]: {
    offlineRankId: Const.OFFLINE_RANK_ID_PART,
    icon: 'res/ui/rank/rankTypePart.png',
    statis: 503,
    read: () => {
      // Comes first, so that the rows and her own entry are read after the update.
      mgrOfflinePartRank.updateOwnData();
      return {
        players: mgrOfflinePartRank.getAllDatas().map(byValue('partNum')),
        ownRank: mgrOfflinePartRank.getOwnData()?.rank,
        ownScore: mgrPart.getOwnPartNum(),
      };
    },
  },
  [ERankSceneTag.pvp]: {
    offlineRankId: Const.OFFLINE_RANK_ID_PVP,
    icon: 'res/ui/rank/rankTypePvp.png',
    statis: 502,
    read: () => readScores(mgrOfflinePvp),
  },
  [ERankSceneTag.dance]: {
    offlineRankId: Const.OFFLINE_RANK_ID_DANCE,
    icon: 'res/ui/rank/rankTypeDance.png',
    statis: 504,
    read: () => readScores(mgrOfflineDanceRank),
  },
};

/**
 * Expects the id of one of the four tabs. The assertion has no effect at run time: any other id
 * yields undefined.
 */
export const rankTabOf = (offlineRankId: number) =>
  Object.values(rankTabs).find((tab) => tab.offlineRankId === offlineRankId)!;
