/*
 * Plays a simulated child through two months for each mix of visit length, videos and seed, and
 * checks the diary she leaves: novelty, tasks, gold, clothes, adverts and leaderboards. Each child
 * is played once in beforeAll, and her tests only read the results. A last test plays a rarer
 * visitor until she has every piece.
 */
import { beforeAll, describe, expect, test } from 'vitest';
import { mgrPart } from '../../game/wardrobe/mgrPart';
import { Child } from './child';
import { missingClothes } from './clothes';
import { longWalls, type Page } from './diary';
import type { Habits } from './habits';
import { printReport } from './report';

/** `npm run longplay` prints what it finds. */
const isReport = process.env['npm_lifecycle_event'] === 'longplay';

const SEEDS = [1, 2, 3];
/** The visits in which there is always more to come, and those after which she has all clothes. */
const FIRST_WEEKS = 45;
const TWO_MONTHS = 60;
const SLOW = 600_000;

const sum = (diary: Page[], what: string) =>
  diary.reduce((total, { tally }) => total + (tally[what] ?? 0), 0);

describe.each<Habits>([
  { minutes: 20, videos: 0 },
  { minutes: 15, videos: 0 },
  { minutes: 20, videos: 4 },
  { minutes: 15, videos: 4 },
])('$minutes minutes and $videos videos a day', (habits) => {
  describe.each(SEEDS)('seed %i', (seed) => {
    let diary: Page[];
    let firstWeeks: Page[];
    let missing: string[];

    beforeAll(() => {
      ({ diary } = new Child(habits, seed).play(TWO_MONTHS));
      firstWeeks = diary.slice(0, FIRST_WEEKS);
      // missingClothes is given no child, so it is asked right after the play, before another
      // child's game takes over the managers.
      missing = missingClothes();
      if (isReport) printReport(habits, seed, diary, FIRST_WEEKS);
    }, SLOW);

    test('40 of her first 45 days bring something new, and nothing holds her up for more than three', () => {
      expect(firstWeeks.filter((page) => page.hadSomethingNew).length).toBeGreaterThanOrEqual(40);
      expect(firstWeeks.filter((page) => page.sawSomethingNew).length).toBeGreaterThanOrEqual(34);
      expect(longWalls(firstWeeks)).toEqual([]);
    });

    test('tasks lead through those weeks, and her gold buys something new', () => {
      // Index 34 is day 35: the turn must still grow after it, so tasks have not run out by the
      // end of the fifth week.
      expect(diary[34].progress.taskTurn).toBeLessThan(diary.at(-1)!.progress.taskTurn);
      expect(firstWeeks.filter((page) => page.canGoldBuyNews).length).toBeGreaterThanOrEqual(40);
      expect(Math.max(...firstWeeks.map(({ progress }) => progress.gold))).toBeLessThan(200_000);
    });

    test('she gets all clothes and the reward of every level, and no way leads nowhere', () => {
      expect(missing).toEqual([]);
      expect(diary.flatMap(({ deadEnds }) => deadEnds)).toEqual([]);
      expect(sum(diary, 'levels jumped over')).toBe(0);
      expect(diary.flatMap(({ warnings }) => warnings)).toEqual([]);
    });

    test('no advert is offered within ten minutes of another; the golden egg needs none', () => {
      expect(sum(diary, 'offers too soon')).toBe(0);
      // 60 / 4 is 15, so two months must bring at least 16 eggs, even to a child who watches no
      // video.
      expect(sum(diary, 'eggs')).toBeGreaterThan(TWO_MONTHS / 4);
    });

    test.each([
      ['level', 5],
      ['clothes', 5],
      ['dance', 200],
    ] as const)('on the %s board she has neighbours from the first day, and climbs', (board, near) => {
      const standings = diary.map((page) => page.standings[board]);
      // Her first song may come only on the second day, and a lucky one takes her far ahead of all.
      const firstDays = standings.slice(board === 'dance' ? 1 : 0, 5);
      // A day fails only when someone is above her and too far off: on the level board third place
      // with a gap of 5 passes and with 6 fails, while first place passes with any gap.
      expect(firstDays.filter(({ place, gap }) => place > 1 && gap > near)).toEqual([]);
      const behindHer = standings.map(({ place, players }) => players - place);
      // Measured against the worst of her first ten days, so an early lucky jump does not count
      // against her.
      expect(behindHer.at(-1)).toBeGreaterThan(Math.min(...behindHer.slice(0, 10)));
      expect(behindHer.at(-1)).toBeGreaterThan(20);
    });
  });
});

test('a child who comes for five minutes, and not every day, gets all clothes too', { timeout: SLOW }, () => {
  // Days 4, 5 and 6 of every seven are spent away, which leaves four days for visits.
  const child = new Child({ minutes: 5, videos: 0, isAway: (day) => day % 7 > 3 }, 1);
  const clothes = () => child.diary.at(-1)?.progress.clothes ?? 0;
  // The limit of 200 visits ends the loop for a child who never completes her wardrobe, and the
  // check below then fails.
  while (clothes() < mgrPart.getMaxPartNum() && child.diary.length < 200) child.play(1);
  if (isReport) process.stdout.write(`\n5 minutes: all clothes after ${child.diary.length} visits\n`);
  expect(missingClothes()).toEqual([]);
});
