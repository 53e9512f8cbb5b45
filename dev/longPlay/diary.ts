/*
 * Turns the state of the managers into a page about one visit, and searches a row of pages for
 * what keeps holding her up. Child calls readProgress before a visit and writePage after closing
 * it, so what is new is the difference between two readings. The managers must still hold her game
 * when the page is written, as the standings and several other entries are read from them then.
 */
import { mgrBubbleGame } from '../../game/bubble/mgrBubbleGame';
import { mgrDance } from '../../game/dance/mgrDance';
import { mgrPlayer } from '../../game/economy/mgrPlayer';
import { mgrRole } from '../../game/economy/mgrRole';
import { mgrTask } from '../../game/economy/mgrTask';
import { mgrLearn } from '../../game/quiz/mgrLearn';
import { mgrOfflineDanceRank } from '../../game/rankings/mgrOfflineDanceRank';
import { mgrOfflineLevelRank } from '../../game/rankings/mgrOfflineLevelRank';
import { mgrOfflinePartRank } from '../../game/rankings/mgrOfflinePartRank';
import { mgrWork } from '../../game/room/mgrWork';
import { mgrPart } from '../../game/wardrobe/mgrPart';
import { mgrStage } from '../../game/wardrobe/mgrStage';
import { Const, rowsOf } from '../../script/qzframework';
import { areBubblesLeft } from './clothes';
import { openSongs, unfinishedFamilies } from './dancing';
import { isSavingGold } from './hub';
import { held, type Visit } from './visit';
import { lostClothes } from './ways';

/** How far she has come. */
export function readProgress() {
  // The current monster counts as met. At id 4, with the models 7, 7, 8 and 9, she has met 4
  // monsters of 3 kinds.
  const monstersMet = rowsOf('monster_db').filter(({ id }) => id <= mgrWork.getCurMonsterId());
  return {
    level: mgrRole.level,
    clothes: mgrPart.getOwnPartNum(),
    actions: mgrDance.getCollectionProgress()[0],
    stories: mgrStage.getStageProgress(),
    monsterKinds: new Set(monstersMet.map(({ modelId }) => modelId)).size,
    monsters: monstersMet.length,
    songs: openSongs().length,
    bubbleStages: mgrBubbleGame.curUnlockedStageIds.length,
    taskTurn: mgrTask.getCurTurnCount(),
    danceLevel: mgrDance.relevel,
    learnLevel: mgrLearn.relevel,
    gold: held(Const.ITEM_ID_GOLD),
    diamonds: held(Const.ITEM_ID_DIAMONDS),
  };
}

export type Progress = ReturnType<typeof readProgress>;

/** What she has never seen before. A level, a badge or a task does not count. */
const SIGHTS = ['clothes', 'actions', 'stories', 'monsterKinds', 'songs', 'bubbleStages'] as const;

/** Her place on a board, and how far from her the nearest other player stands. */
export interface Standing {
  /**
   * Counted from 1.
   */
  place: number;
  /**
   * The rows of the board. If she has none there, her place is one more than this.
   */
  players: number;
  /**
   * Infinity when nobody else is on the board.
   */
  gap: number;
}

/**
 * The place is the row's position, so the board must come with the best first. With scores of 90,
 * 70 and 40, of which 70 is hers, she is second with a gap of 20. Without a row she counts as 0
 * points, behind the last.
 */
function standing<Row extends { uid: string }>(board: Row[], scoreOf: (row: Row) => number): Standing {
  const index = board.findIndex(({ uid }) => uid === mgrPlayer.getUid());
  const own = index < 0 ? 0 : scoreOf(board[index]);
  const gaps = board.filter((_, at) => at !== index).map((row) => Math.abs(scoreOf(row) - own));
  return { place: index < 0 ? board.length + 1 : index + 1, players: board.length, gap: Math.min(...gaps) };
}

/**
 * Her own rows for level and clothes are renewed before the boards are read. The dance board is
 * read as danceASong left it.
 */
function readStandings() {
  mgrOfflineLevelRank.updateOwnData();
  mgrOfflinePartRank.updateOwnData();
  return {
    level: standing(mgrOfflineLevelRank.getAllDatas(), ({ level = 0 }) => level),
    clothes: standing(mgrOfflinePartRank.getAllDatas(), ({ partNum = 0 }) => partNum),
    dance: standing(mgrOfflineDanceRank.pvpDatas, ({ score }) => score),
  };
}

/** A page of her diary, written when a visit has ended. */
export function writePage(visit: Visit, before: Progress) {
  const progress = readProgress();
  // A copy, so that the entry for tasks does not get into the visit's own walls.
  const walls = [...visit.walls];
  if (visit.did('tasks') === 0) walls.push('tasks');
  // Only growth counts; a number that stays or falls is nothing new.
  const sawSomethingNew = SIGHTS.some((kind) => progress[kind] > before[kind]);
  return {
    progress,
    sawSomethingNew,
    /** The later monsters are relatives of the first ten, and look like them. */
    hadSomethingNew: sawSomethingNew || progress.monsters > before.monsters,
    canGoldBuyNews: isSavingGold() || areBubblesLeft() || unfinishedFamilies().length > 0,
    standings: readStandings(),
    walls,
    deadEnds: [...visit.deadEnds, ...lostClothes()],
    tally: visit.tally,
    warnings: visit.warnings,
  };
}

export type Page = ReturnType<typeof writePage>;

/** What has held her up on more than three days in a row. */
export function longWalls(diary: Page[]): string[] {
  // A wall is named on each page that has it together with the three pages before. If it stands on
  // pages 1 to 5, it is named for 4 and 5; the first three have too few pages before them. A day
  // here is a page, so days on which she stayed away do not break a row.
  return diary.flatMap(({ walls }, day) =>
    walls
      .filter((wall) => [1, 2, 3].every((ago) => diary[day - ago]?.walls.includes(wall)))
      .map((wall) => `${wall}, day ${day + 1}`),
  );
}
