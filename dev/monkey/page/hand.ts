import { stage } from '../../../engine/2d';
import type { Spot } from './look';
import type { World } from './world';

const { pointers } = stage;
/** Seconds that a finger stays down in a tap. */
const TAP = 0.05;

async function press(world: World, seconds: number, spots: Spot[]): Promise<void> {
  for (const [id, { x, y }] of spots.entries()) pointers.press(id, x, y);
  await world.play(seconds);
  for (const [id, { x, y }] of spots.entries()) pointers.release(id, x, y);
}

/** What a hand does at one or two spots. */
export const GESTURES = {
  tap: (world, a) => press(world, TAP, [a]),
  hold: (world, a) => press(world, 1, [a]),
  'two fingers': (world, a, b) => press(world, TAP, [a, b]),
  async 'double tap'(world, a) {
    await press(world, 0, [a]);
    await world.play(0.1);
    await press(world, 0, [a]);
  },
  /** One finger rests while another taps, and is lifted when the screen has changed under it. */
  async 'resting finger'(world, a, b) {
    pointers.press(1, b.x, b.y);
    await press(world, TAP, [a]);
    await world.play(0.5);
    pointers.release(1, b.x, b.y);
  },
  async drag(world, a, b) {
    pointers.press(0, a.x, a.y);
    for (const share of [0.2, 0.6, 1]) {
      pointers.move(0, a.x + (b.x - a.x) * share, a.y + (b.y - a.y) * share);
      await world.play(TAP);
    }
    pointers.release(0, b.x, b.y);
  },
} satisfies Record<string, (world: World, a: Spot, b: Spot) => Promise<void>>;

export type Gesture = keyof typeof GESTURES;
