/*
 * Prints the diary of a played child as plain text. Seed 1 first gets a heading and a table of her
 * progress on chosen days; every seed then gets a line of day marks, final counts and daily
 * averages.
 */
import type { Page, Progress } from './diary';
import type { Habits } from './habits';

const SHOWN_DAYS = [1, 2, 3, 7, 14, 21, 30, 45, 60];

const say = (text: string) => process.stdout.write(`${text}\n`);

/** Prints what the tables' README tells of: a line for every child, and the curve of the first of her kind. */
export function printReport(
  { minutes, videos }: Habits,
  seed: number,
  diary: Page[],
  firstWeeks: number,
): void {
  if (seed === 1) {
    say(`\n${minutes} minutes and ${videos} videos a day`);
    printCurve(diary);
  }
  const weeks = diary.slice(0, firstWeeks);
  const days = weeks.map((page) => (page.sawSomethingNew ? '#' : page.hadSomethingNew ? 'm' : '.')).join('');
  const last = diary.at(-1)!.progress;
  // The day is the first on which a count equals its final value, that is, when this kind stopped
  // growing.
  const ends = (
    ['stories', 'bubbleStages', 'songs', 'clothes', 'taskTurn', 'actions', 'monsters'] as const
  ).map(
    (kind) =>
      `${last[kind]} ${kind} on day ${diary.findIndex(({ progress }) => progress[kind] === last[kind]) + 1}`,
  );
  const aDay = ['offers', 'eggs', 'steps', 'tasks'].map((what) => {
    const total = weeks.reduce((sum, { tally }) => sum + (tally[what] ?? 0), 0);
    return `${(total / firstWeeks).toFixed(1)} ${what}`;
  });
  say(`seed ${seed}: ${days} (# something new, m only the next monster)`);
  say(`  ${ends.join(', ')}\n  a day: ${aDay.join(', ')}`);
}

function printCurve(diary: Page[]): void {
  const kinds = Object.keys(diary[0].progress) as (keyof Progress)[];
  say(`day ${kinds.join(' ')}`);
  for (const day of SHOWN_DAYS) {
    // Day 1 is page 0. The diary must reach the last of SHOWN_DAYS, or there is no page to read.
    const cells = kinds.map((kind) => String(diary[day - 1].progress[kind]).padStart(kind.length));
    say(`${String(day).padStart(3)} ${cells.join(' ')}`);
  }
}
