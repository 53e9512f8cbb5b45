/*
 * Runs the trials named on the command line, or all in TRIALS when none is named, and prints a
 * summary of each. The trials run one after another, but the work within one is handed out at once
 * and waits for a free phone. They share the phones opened near the end, so none may be called
 * before that. Faults set the exit code, and the phones are closed even when a trial throws.
 */
import { parseArgs } from 'node:util';
import { buildTables } from '../tables';
import { DAMAGES, damaged, damagedFields, membersOf, visitWith, wholeRecord } from './damage';
import { Phones } from './phone';
import { actionNames, reloadThroughout } from './reloads';

/** npm run mishaps: see README.md beside this file. */
const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    only: { type: 'string', default: '' },
    quick: { type: 'boolean', default: false },
    jobs: { type: 'string', default: '3' },
  },
});
/**
 * The pattern may match anywhere in a name, unless it has anchors of its own.
 */
const isWanted = (name: string) => new RegExp(values.only).test(name);

/**
 * Sets the exit code instead of leaving, so the remaining trials still run and the phones get
 * closed.
 */
function tell(faults: string[]): number {
  for (const fault of faults) console.log(`  FAULT, ${fault}`);
  if (faults.length > 0) process.exitCode = 1;
  return faults.length;
}
const sum = (numbers: number[]) => numbers.reduce((all, one) => all + one, 0);

async function reloads(): Promise<string> {
  const actions = (await actionNames(phones)).filter(isWanted);
  const results = await Promise.all(actions.map((action) => reloadThroughout(phones, action)));
  const faults = tell(results.flatMap(({ faults }) => faults));
  return `${faults} faults in ${sum(results.map(({ reloads }) => reloads))} reloads of ${actions.length} paid actions`;
}

async function damage(bFields: boolean): Promise<string> {
  const record = await wholeRecord(phones);
  // Without fields there is one save for each pair of member and kind: 3 members and 4 kinds would
  // give 12.
  const saves = membersOf(record)
    .flatMap((member) =>
      bFields
        ? damagedFields(record, member)
        : Object.keys(DAMAGES).map((kind) => damaged(record, [member], kind)),
    )
    .filter(({ name }) => isWanted(name));
  // Faults are printed as soon as their save is done, so their order may differ from that of the
  // saves.
  const faults = await Promise.all(saves.map((save) => visitWith(phones, save).then(tell)));
  return `${sum(faults)} faults with ${saves.length} damaged saves`;
}

const TRIALS: Record<string, () => Promise<string>> = {
  reloads,
  members: () => damage(false),
  fields: () => damage(true),
};

buildTables();
const phones = await Phones.open(Number(values.jobs), values.quick);
try {
  for (const name of positionals.length > 0 ? positionals : Object.keys(TRIALS)) {
    const began = performance.now();
    console.log(`${name}: ${await TRIALS[name]()}, in ${Math.round((performance.now() - began) / 1000)} s`);
  }
} finally {
  await phones.close();
}
