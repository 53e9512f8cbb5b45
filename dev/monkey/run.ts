/*
 * Turns the command line into plans, lets several jobs play them in one shared Playroom, and
 * prints what the diaries hold. Each finished play is reported at once and kept for the totals at
 * the end. The exit code is 1 if there was a fault; warnings alone leave it at 0.
 */
import { parseArgs } from 'node:util';
import { buildTables } from '../tables';
import type { Diary, Plan, PlayerKind } from './plan';
import { Playroom } from './playroom';

/** npm run monkey: see README.md beside this file. */
const { values } = parseArgs({
  options: {
    kind: { type: 'string', default: 'new,rich' },
    players: { type: 'string', default: '2' },
    touches: { type: 'string', default: '2500' },
    seed: { type: 'string', default: '1' },
    jobs: { type: 'string', default: '2' },
    size: { type: 'string', default: '390x844' },
    pictures: { type: 'string' },
  },
});
const kinds = values.kind.split(',') as PlayerKind[];
const [width, height] = values.size.split('x').map(Number);
/**
 * The kinds take turns, and the seed rises after each round: four players of `new,rich` from seed
 * 1 are new 1, rich 1, new 2, rich 2.
 */
const plans = Array.from({ length: Number(values.players) }, (_, i): Plan => {
  const seed = Number(values.seed) + Math.floor(i / kinds.length);
  const { touches, pictures } = values;
  return { kind: kinds[i % kinds.length], seed, touches: Number(touches), pictures, size: { width, height } };
});

const diaries: Diary[] = [];
const told = new Set<string>();
const faultsOf = ({ findings }: Diary) => findings.filter(({ kind }) => kind !== 'warning');

function report({ kind, seed }: Plan, diary: Diary): void {
  diaries.push(diary);
  console.log(`${kind} ${seed}: ${faultsOf(diary).length} faults in ${diary.touches} touches`);
  for (const { kind, text, story } of diary.findings) {
    // Warnings that differ only in their numbers are told once for all players: "step 12" and
    // "step 7" both become "step #". Faults are printed each time.
    const likeness = text.replace(/\d+/g, '#');
    if (kind !== 'warning') console.log(`  FAULT, ${kind}: ${text}\n    ${story}`);
    else if (!told.has(likeness)) console.log(`  warning: ${text}`);
    told.add(likeness);
  }
}

buildTables();
const playroom = await Playroom.open();
const began = performance.now();
try {
  const job = async () => {
    // `shift` takes a plan off the common list before the job waits, so no two jobs get the same
    // one. A job ends when the list is empty.
    for (let plan = plans.shift(); plan; plan = plans.shift()) report(plan, await playroom.play(plan));
  };
  await Promise.all(Array.from({ length: Number(values.jobs) }, job));
} finally {
  await playroom.close();
}

/**
 * Rounds after adding up, so that parts of a minute from each player aren't lost.
 */
const sum = (count: (diary: Diary) => number) =>
  Math.round(diaries.reduce((all, one) => all + count(one), 0));
const faults = sum((diary) => faultsOf(diary).length);
console.log(
  `${faults} faults in ${sum((diary) => diary.touches)} touches of ${diaries.length} players: ` +
    `${sum((diary) => diary.seconds / 60)} minutes of play in ${Math.round((performance.now() - began) / 1000)} s, ` +
    `${new Set(diaries.flatMap((diary) => diary.views)).size} views, ${sum((diary) => diary.starts)} starts, ` +
    `${sum((diary) => diary.jumps)} jumps of the clock, ${sum((diary) => diary.cuts)} network cuts`,
);
process.exitCode = faults === 0 ? 0 : 1;
