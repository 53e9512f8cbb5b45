/*
 * Plays a simulated year twice, once without videos and once with four a day, and judges it by the
 * diary that the play returns. missingClothes takes no diary, so it has to be asked after the
 * play.
 */
import { expect, test } from 'vitest';
import { rowsOf } from '../../script/qzframework';
import { Child } from './child';
import { missingClothes } from './clothes';
import { longWalls } from './diary';
import type { Habits } from './habits';

const YEAR = 365;
const MONTH = 30;

test.each<Habits>([
  { minutes: 20, videos: 0 },
  { minutes: 20, videos: 4 },
])(
  'a whole year of $minutes minutes and $videos videos a day never comes to a standstill',
  { timeout: 900_000 },
  (habits) => {
    const { diary } = new Child(habits, 1).play(YEAR);
    expect(missingClothes()).toEqual([]);
    expect(diary.flatMap(({ deadEnds }) => deadEnds)).toEqual([]);
    expect(longWalls(diary)).toEqual([]);
    expect(diary.flatMap(({ warnings }) => warnings)).toEqual([]);

    // Gold and diamonds buy thread, thread makes dance steps, and these still bring her to new levels.
    const lastMonth = diary.slice(-MONTH);
    // A day without a single dance step or task counts as a failure, even if the rest of the month
    // went well.
    expect(lastMonth.filter(({ tally }) => !tally['steps'] || !tally['tasks'])).toEqual([]);
    // The first and the thirtieth day are compared, so one new level within 29 days is enough.
    const [before, now] = [lastMonth[0], lastMonth[MONTH - 1]].map(({ progress }) => progress.level);
    expect(now).toBeGreaterThan(before);
    expect(now).toBeLessThan(rowsOf('role_level_db').length);
  },
);
