/*
 * Builds each registered view with empty data on a fresh dance floor and asks it `isBusy()`, which
 * must answer without throwing.
 */
import { expect, test } from 'vitest';
import { freshDanceFloor } from './testing/freshDanceFloor';
import { views } from './views';

test('every view that is still on its way says whether she is busy: the prompt of a lost network asks', () => {
  freshDanceFloor();
  // The view is asked straight after its constructor, before anything opens it; `name` tells which
  // one failed.
  for (const [name, View] of Object.entries(views))
    expect(() => new View({} as never).isBusy(), name).not.toThrow();
});
