/** Steps that go with many dances. They name feet, hips and place only, so arms can be added freely. */
import type { Key } from '../move';
import { foot, free } from '../pose';
import { FEET } from './stance';

/** Both feet close together on their balls, for turning on the spot. */
export const TIPS = { footL: free(3.5, 0, 1, 36, 4), footR: free(3.5, 0, -1, 36, 4) };

/** Stands wide and throws her weight from one side to the other on every beat, first to her left. */
export const sway = (from: number, to: number, deep = 5): Key[] => [
  { t: from, move: 0.6, footL: foot(13, 0, 18) },
  { t: from + 0.5, move: 0.5, footR: foot(13, 1, 20) },
  ...beats(from, to).map((t, i) => weight(t, i % 2 ? -1 : 1, deep)),
];

/** Step to the side, touch with the other foot; first to her left. */
export const sideTouch = (from: number, to: number, wide = 9): Key[] =>
  beats(from, to).map((t, i) => {
    const left = i % 4 < 2;
    const side = left ? 1 : -1;
    const [lead, close] = left ? (['footL', 'footR'] as const) : (['footR', 'footL'] as const);
    return i % 2 === 0
      ? { ...weight(t, side, 3), at: [side * wide * 0.5, 0], [lead]: foot(wide, 0, 18) }
      : { ...weight(t, side, 6), at: [side * wide * 0.9, 0], [close]: foot(3, 6, 6, 34) };
  });

/** Marches on the spot: a knee up between the beats, a foot down on each. */
export const march = (from: number, to: number, high = 14): Key[] =>
  beats(from, to).flatMap((t, i) => {
    const part = i % 2 ? 'footR' : 'footL';
    const side = i % 2 ? -1 : 1;
    return [
      { t: t - 0.45, move: 0.45, [part]: free(7, high, 7, 34, 4), hip: [-side * 3, 0.5, 0], pelvis: [0, 0, side * 3] },
      { t, move: 0.35, [part]: { ...FEET[part] }, hip: [side * 3, -3, 0], pelvis: [0, 0, side * 2] },
    ];
  });

/** Small steps that carry her round while she turns; each foot is set down for the middle of its stand. */
export const shuffle = (from: number, to: number, every = 0.4): Key[] =>
  beats(from, to, every).map((t, i) => ({
    t,
    move: every,
    [i % 2 ? 'footR' : 'footL']: { ...foot(6.5, 0, 12), ahead: every * 0.8 },
  }));

/** Comes to stand again where she now faces. */
export const settle = (t: number): Key[] => [
  { t, move: 0.35, footL: { ...FEET.footL } },
  { t: t + 0.35, move: 0.35, footR: { ...FEET.footR } },
];

/** Turns with the body's own ease from one facing to another, in degrees. */
export const turn = (from: number, to: number, start: number, end: number): Key[] => [
  // A little later, so that it does not take the place of a turn that ends here.
  { t: from + 0.01, turn: start },
  { t: to, move: to - from, turn: end },
];

/** Turns evenly, on the balls of both feet. */
export const spin = (from: number, to: number, start: number, end: number): Key[] => [
  { t: from, move: 0.5, ...TIPS },
  { t: from, turn: start, flow: true },
  { t: (from + to) / 2, turn: (start + end) / 2, flow: true },
  { t: to, turn: end, flow: true },
];

const weight = (t: number, side: number, deep: number): Key => ({
  t,
  hip: [8 * side, -deep, 0],
  pelvis: [0, -5 * side, 6 * side],
});

export const beats = (from: number, to: number, every = 1): number[] =>
  Array.from({ length: Math.floor((to - from) / every + 1.001) }, (_, i) => from + i * every);
