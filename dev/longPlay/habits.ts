/** All that is made up about the child: how long her fingers need, and how often they are right. */

/** How she spends her visits. */
export interface Habits {
  minutes: number;
  /** Rewarded videos that she watches in a visit, at most. */
  videos: number;
  /** Whether she stays away on this day of the calendar. */
  isAway?(day: number): boolean;
}

/** Seconds that she needs, the game's own shows included. */
export const TAKES = {
  start: 15,
  way: 6,
  prize: 1.5,
  levelUp: 10,
  story: 30,
  dressing: 45,
  verdict: 18,
  wish: 18,
  shot: 6,
  like: 8,
  practice: 30,
  aroundSong: 25,
  answer: 8,
  learnExam: 60,
  order: 22,
  orderedPart: 4,
  monster: 55,
  step: 1,
  merge: 2,
  newAction: 4,
  meal: 8,
  purchase: 4,
  egg: 14,
  video: 35,
  errand: 30,
};

/** The share of her tries that succeed. */
export const SKILL = { answer: 0.85, bubble: 0.6, note: 0.75, order: 0.9 };

/** What she allows herself in a visit while she saves for clothes. */
export const TREATS = { paidShots: 3, threadPacks: 1 };
