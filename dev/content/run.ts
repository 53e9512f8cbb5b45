import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { PROJECT } from '../tables/readTables';
import { checkContent, PENDING_FILE, readPending } from './index';

/**
 * Prints every fault of the content. Things on the list of what isn't made yet are only counted;
 * `--pending` names them, `--accept` writes that list anew from what is missing now.
 */
const pending = readPending();
const results = Object.entries(checkContent());
const absent = [
  ...new Set(results.flatMap(([, found]) => found.flatMap((each) => each.missing ?? []))),
].sort();

if (process.argv.includes('--accept')) {
  writeFileSync(join(PROJECT, PENDING_FILE), `${JSON.stringify(absent, null, 1)}\n`);
  for (const thing of absent) pending.add(thing);
}
for (const [subject, found] of results) {
  const faults = found.filter(({ missing }) => !missing || !pending.has(missing));
  console.log(`${faults.length ? 'FAULT' : 'ok   '} ${subject}`);
  for (const { text } of faults) console.log(`      ${text}`);
  if (faults.length) process.exitCode = 1;
}
if (process.argv.includes('--pending')) for (const thing of absent) console.log(`not made yet: ${thing}`);
console.log(`${absent.length} things are named and not made yet.`);
