/*
 * Lets three kinds of players loose on the game, each with a plan that sets a seed and a number of
 * touches. The plans run at the same time in one playroom, and any finding but a warning fails the
 * test.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { Plan } from '../dev/monkey/plan';
import { Playroom } from '../dev/monkey/playroom';

let playroom: Playroom;

beforeAll(async () => {
  playroom = await Playroom.open();
});
afterAll(() => playroom?.close());

it.concurrent.each<[string, Plan]>([
  ['who does what the finger shows gets through every lesson', { kind: 'pupil', seed: 1, touches: 3000 }],
  ['who touches anything gets through the tutorial', { kind: 'tutorial', seed: 1, touches: 3000 }],
  ['who has everything and touches anything finds no fault', { kind: 'rich', seed: 1, touches: 600 }],
])('a player %s', async (_who, plan) => {
  const { findings } = await playroom.play(plan);
  expect(findings.filter(({ kind }) => kind !== 'warning')).toEqual([]);
});
