/*
 * Makes one test of each subject, which passes when its list of findings is empty.
 */
import { expect, test } from 'vitest';
import { checkContent } from './index';

test.each(Object.entries(checkContent()))('%s', (_subject, found) => {
  expect(found).toEqual([]);
});
