import { expect, test } from 'vitest';
import { checkContent, readPending } from './index';

const pending = readPending();

test.each(Object.entries(checkContent()))('%s', (_subject, found) => {
  const faults = found.filter(({ missing }) => !missing || !pending.has(missing));
  expect(faults.map(({ text }) => text)).toEqual([]);
});
