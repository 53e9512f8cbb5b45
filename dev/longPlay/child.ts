import { seeded } from '../chance';
import { doCommission, makeWishes, popBubbles, vote } from './clothes';
import { danceASong, practise, sewSteps } from './dancing';
import { type Page, readProgress, writePage } from './diary';
import type { Habits } from './habits';
import { lookAround, takeOfflineGold } from './hub';
import { meetMonster, serveOrder, study } from './room';
import { type SaveRecord, Visit } from './visit';

/** She does a bit of everything, and goes on tomorrow where she stopped today. */
const ROUND = [
  doCommission,
  practise,
  meetMonster,
  sewSteps,
  serveOrder,
  study,
  makeWishes,
  popBubbles,
  vote,
  danceASong,
];

/** At five in the afternoon; day 1 is a Saturday in March. */
const startOfVisit = (day: number) => new Date(2026, 2, 6 + day, 17).getTime() / 1000;

/** Plays every feature by the real managers and tables. Each visit starts the game anew from its record. */
export class Child {
  /** A page a visit. */
  readonly diary: Page[] = [];
  private readonly chance: () => number;
  private turn = 0;

  /** She may take over a record that was saved on some day. */
  constructor(
    private readonly habits: Habits,
    seed: number,
    private record: SaveRecord = {},
    private day = 0,
  ) {
    this.chance = seeded(seed);
  }

  /** Starts the game on the next day on which she comes. */
  arrive(): Visit {
    do this.day++;
    while (this.habits.isAway?.(this.day));
    return new Visit(this.habits, this.record, startOfVisit(this.day), this.chance);
  }

  play(visits: number): this {
    for (let count = 0; count < visits; count++) {
      const visit = this.arrive();
      const before = readProgress();
      takeOfflineGold(visit);
      while (!visit.isOver) {
        lookAround(visit);
        ROUND[this.turn++ % ROUND.length](visit);
        visit.seePrizes();
        visit.wait(1);
      }
      this.record = visit.close();
      this.diary.push(writePage(visit, before));
    }
    return this;
  }
}
