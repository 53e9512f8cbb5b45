import { checkContent } from './index';

/** Prints every fault of the content. */
for (const [subject, found] of Object.entries(checkContent())) {
  console.log(`${found.length ? 'FAULT' : 'ok   '} ${subject}`);
  for (const fault of found) console.log(`      ${fault}`);
  if (found.length) process.exitCode = 1;
}
