import { MID_GAME, type Phones } from './phone';
import type { Course, Holdings } from './plan';

const changes = (from: Holdings, to: Holdings) =>
  Object.keys({ ...from, ...to }).filter((place) => from[place] !== to[place]);
const isWithin = (place: string, places: string[]) =>
  places.some((each) => `${place}.`.startsWith(`${each}.`));
const tell = (places: string[], got: Holdings, wanted: Holdings) =>
  places.map((place) => `${place} is ${got[place]}, not ${wanted[place]}`).join('; ');

/**
 * What is wrong with the outcomes of reloads, one for each moment. Until the prize is earned she may find all as it
 * was, or the stake gone; from then on she finds what the whole play gives, no less and no more.
 */
export function judge({ moments, end, stake, steps, prize }: Course, outcomes: Holdings[]): string[] {
  const [before] = outcomes;
  const unmoved = [...stake, ...prize].filter(
    (each) => !changes(before, end).some((p) => isWithin(p, [each])),
  );
  const faults = unmoved.map((place) => `the whole play leaves ${place} as it was`);
  let staked: Holdings | undefined;
  let bWhole = false;
  for (const [index, outcome] of outcomes.entries()) {
    const { when, bEarned } = moments[index];
    const missed = changes(outcome, end);
    bWhole ||= bEarned || missed.length === 0;
    const moved = changes(staked ?? before, outcome).filter((place) => !isWithin(place, steps));
    // The stake is taken once, and is no gain.
    const isStake = (place: string) =>
      !staked &&
      isWithin(place, stake) &&
      !(/items/.test(place) && Number(outcome[place]) > Number(before[place] ?? 0));
    if (bWhole && missed.length > 0) faults.push(`${when}: ${tell(missed, outcome, end)}`);
    else if (bWhole || moved.length === 0) continue;
    else if (moved.every(isStake)) staked = outcome;
    else
      faults.push(`${when}: half done, ${tell(moved, outcome, before)}, but ${tell(missed, outcome, end)}`);
  }
  return faults;
}

export const actionNames = (phones: Phones) => phones.run(MID_GAME, (phone) => phone.call('actionNames'));

/** Plays a paid action, and starts the game anew from every state that the storage has had meanwhile. */
export async function reloadThroughout(phones: Phones, action: string) {
  try {
    const course = await phones.run(MID_GAME, (phone) => phone.call('playAction', action));
    const records = [...new Set(course.moments.map(({ record }) => record))];
    const collect = (record: string) => phones.run({ record }, (phone) => phone.call('collect', action));
    const found = await Promise.all(records.map(collect));
    const outcomes = course.moments.map(({ record }) => found[records.indexOf(record)]);
    return { reloads: records.length, faults: judge(course, outcomes).map((fault) => `${action}, ${fault}`) };
  } catch (error) {
    return { reloads: 0, faults: [`${action}: ${(error as Error).message}`] };
  }
}
