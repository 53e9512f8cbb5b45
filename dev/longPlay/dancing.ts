/*
 * Plays the dancing part of a visit: practice with its exam, songs, and the boards where steps are
 * bought and merged. Exams and songs share danceTo, which reckons the time from the dance's steps
 * and draws luck for each note; practise hands the score to mgrDance, danceASong to the rank
 * board. Both data files are read when the module loads, by paths from the working directory.
 */
import { readFileSync } from 'node:fs';
import { mgrDance } from '../../game/dance/mgrDance';
import { mgrMerge } from '../../game/dance_actions/mgrMerge';
import { mgrPlayer } from '../../game/economy/mgrPlayer';
import { mgrRole } from '../../game/economy/mgrRole';
import { mgrOfflineDanceRank } from '../../game/rankings/mgrOfflineDanceRank';
import { mgrPart } from '../../game/wardrobe/mgrPart';
import { Const, mgrCfg, RoundTableProbability, random, rowsOf, time } from '../../script/qzframework';
import { parseCsv } from '../tables/csv';
import { SKILL, TAKES, TREATS } from './habits';
import { isSavingGold } from './hub';
import { isFed } from './room';
import { held, luck, type Visit } from './visit';

/** The dance hall, the songs and the boards of dance actions. */

interface Dance {
  name: string;
  danceAnis: { animationId: string; speed: number; bOperationStart?: boolean; bOperationEnd?: boolean }[];
}

const DANCES: Dance[] = JSON.parse(readFileSync('res/cfg/danceInfo.json', 'utf8'));
/**
 * From the first cell of a row to its last, the length in seconds.
 */
const CLIP_SECONDS = new Map(
  parseCsv(readFileSync('art/clips/clips.csv', 'utf8')).map((cells) => [cells[0], Number(cells.at(-1))]),
);
/** How often a note scores: a tap, a held one, a swipe, a pair. */
const SCORINGS = { pointWeight: 1, pressWeight: 5, slidWeight: 1, doublePointWeight: 2 } as const;

/** Plays a rhythm game, whose notes fall between two marked steps of its dance; gives her score. */
function danceTo(visit: Visit, gameId: number): number {
  const game = mgrCfg.get_from_dance_upgame_game_db(gameId)!;
  const { danceId, duration } = game;
  const { editorDanceId } = mgrCfg.get_from_dance_db(danceId)!;
  let [seconds, from, to] = [0, 0, 0];
  for (const step of DANCES.find(({ name }) => name === editorDanceId)!.danceAnis) {
    // Both marks take the time before their own step is added. With steps of 2, 3 and 4 seconds
    // and the marks on the second and third, notes fall between 2 and 5.
    if (step.bOperationStart) from = seconds;
    if (step.bOperationEnd) to = seconds;
    // Speed shortens a clip: 4 seconds at speed 2 take 2.
    seconds += CLIP_SECONDS.get(step.animationId)! / step.speed;
  }
  visit.wait(seconds + TAKES.aroundSong);
  // A column holds weight, perfect and good. A pressWeight of [3, 10, 6] gives weight 3 and the
  // points 50 and 30, as a held note scores five times.
  const kinds = Object.entries(SCORINGS).map(([column, times]) => {
    const [weight, perfect, good] = game[column as keyof typeof SCORINGS];
    return { weight, points: [times * perfect, times * good] };
  });
  let score = 0;
  // The first note comes one duration after the start mark, and none falls on the end: from 2 to 5
  // with a duration of 1 they are at 3 and 4. Without an end mark, to is 0 and the end of the
  // dance takes its place.
  for (let at = from + duration; at < (to || seconds); at += duration) {
    // Luck decides whether the note scores, the weights decide its kind, and random picks perfect
    // or good.
    if (luck(SKILL.note)) score += RoundTableProbability(kinds, 'weight')!.points[random(0, 1)];
  }
  return score;
}

export function practise(visit: Visit): void {
  if (mgrDance.isExhausted() || !isFed(visit)) return;
  mgrDance.startPractice();
  for (const { rewardStarCount } of mgrDance.getRandomPracticeActions())
    mgrDance.collectionStar(rewardStarCount);
  visit.wait(TAKES.way + TAKES.practice);
  // The stars must be in before the practice is settled, and only after that is the exam asked
  // for.
  mgrDance.settlementPractice();
  visit.seeResult();
  if (!mgrDance.canStartUpgradeGame()) return;
  if (!mgrDance.startUpgradeGame()) {
    visit.walls.add('the fee of a dance exam');
    return;
  }
  // The exam belongs to the level that she has before settlementUpgrade.
  const { upgradeGameId } = mgrCfg.get_from_dance_level_db(mgrDance.relevel)!;
  mgrDance.settlementUpgrade(danceTo(visit, upgradeGameId));
  visit.seeResult();
}

export const openSongs = () =>
  rowsOf('can_select_music_game_db').filter(({ reqBaseLevel }) => reqBaseLevel <= mgrRole.level);

/** A song that is new to her, else any. */
export function danceASong(visit: Visit): void {
  const songs = openSongs();
  // New songs come in the order of the table. At least one song must be open, or there is nothing
  // to take id and gameId from.
  const { id, gameId } =
    songs.find((song) => !mgrOfflineDanceRank.getChallengeRecord(song.id)) ?? songs[random(songs.length) - 1];
  const score = danceTo(visit, gameId);
  mgrOfflineDanceRank.setChallengeRecord(id, score);
  mgrOfflineDanceRank.replacePlayerData(mgrPart.getLastClothes(), score);
  visit.game.send('MSG_DANCE_CHALLENGE_END', { score });
}

// ---- the boards

const FAMILIES = [1, 2, 3];
const PLACES = Array.from({ length: 15 }, (_, index) => index + 1);
const TOP_LEVEL = 15;
const THREAD_FOR_GOLD = 6;
const STEPS_BEFORE_MERGING = 4;
const SECONDS_AT_THE_BOARDS = 90;

/** Families in which thread can still bring her a new action. */
export const unfinishedFamilies = () =>
  FAMILIES.filter((family) => mgrMerge.getLevelByType(family) < TOP_LEVEL);

/** She works on the family that is furthest behind, as long as her thread and her patience last. */
export function sewSteps(visit: Visit): void {
  // The time is looked at between batches, not between steps, so the last batch may run over it.
  const until = time() + SECONDS_AT_THE_BOARDS;
  while (time() < until && hasThread(visit)) {
    // Sorts a copy, so FAMILIES keeps its order. On a tie the earlier family wins: levels 3, 2, 2
    // give family 2.
    const [family] = [...FAMILIES].sort((a, b) => mgrMerge.getLevelByType(a) - mgrMerge.getLevelByType(b));
    const { buyLevel } = mgrCfg.get_from_merge_db(
      mgrMerge.getMergeId(family, mgrMerge.getLevelByType(family)),
    )!;
    let steps = 0;
    // The second value of buy tells whether a step was bought. The limit is asked first, so no
    // step is bought beyond it.
    while (steps < STEPS_BEFORE_MERGING && mgrMerge.buy(family, buyLevel)[1]) {
      mgrPlayer.addItemAmount(Const.ITEM_ID_INTERACTION_EXP, 1, 'play');
      visit.wait(TAKES.step);
      steps++;
    }
    visit.count('steps', steps);
    // She had thread and still got no step, so the board counts as full. Returning here keeps the
    // loop from trying the same board until the time is up.
    if (!steps) {
      // All that can merge has merged.
      visit.deadEnds.add(`full board ${family}`);
      return;
    }
    mergePairs(visit, family);
    visit.seePrizes();
  }
}

/**
 * Asks for thread and buys a pack when there is none. The limit on packs holds only while
 * isSavingGold is true; otherwise she buys as long as visit.buy succeeds.
 */
function hasThread(visit: Visit): boolean {
  if (held(Const.ITEM_ID_SYNTHETISE_MAT) > 0) return true;
  if (visit.did('thread packs') >= TREATS.threadPacks && isSavingGold()) return false;
  if (!visit.buy(THREAD_FOR_GOLD, visit.pocket)) return false;
  visit.count('thread packs');
  return true;
}

/**
 * Goes from low levels to high and reads the places anew at each, so a result of one level can
 * find its partner at the next. The top level is left out.
 */
function mergePairs(visit: Visit, family: number): void {
  for (let level = 1; level < TOP_LEVEL; level++) {
    const equal = PLACES.filter((place) => mgrMerge.getLevelByTypeIndex(family, place) === level);
    // Joins the last place with the first. Of three equal ones, the middle one stays.
    while (equal.length > 1) {
      const [, isNew] = mgrMerge.mergeItem(family, equal.pop()!, equal.shift()!);
      visit.wait(TAKES.merge + (isNew ? TAKES.newAction : 0));
    }
  }
}
