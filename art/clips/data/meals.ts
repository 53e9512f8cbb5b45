/** At the table. Whatever she takes appears in her hand after two thirds of a second. */
import type { Key } from '../move';
import { type Bend, foot, PALM, reach, type Side, together, type Triple } from '../pose';
import { AT_TABLE, onTummy } from './idle';
import { type BodyClip, gesture } from './stance';

/** The moment when the food is there, in beats. */
const TAKEN = 1.33;

const { armL, armR } = AT_TABLE;
const plate = reach([2, 100, 27], { palm: PALM.down, elbow: [1, -0.2, -0.2], grip: 0.2 });
/** Palm up before her chin, then at the mouth. */
const UP: Triple = [-0.35, 0.75, -0.5];
const ready = reach([9, 117, 23], { palm: UP, grip: 0.45, elbow: [1, -0.7, 0], wrist: -5 });
const mouth = reach([6, 124, 16], { palm: UP, grip: 0.45, elbow: [1, -0.8, 0.1], wrist: -12 });
const cheek = reach([9, 129, 10], { palm: PALM.in, elbow: [0.8, -1, 0.2], wrist: 10 });

const arm = (side: Side): 'armL' | 'armR' => `arm${side}`;

/** Takes it from the plate and lifts it before her. */
const take = (side: Side): Key[] => [
  { t: 1.2, move: 0.8, [arm(side)]: plate, waist: [12, 0, 0], head: [18, 0, 0], hip: [0, -2, 2] },
  { t: TAKEN + 0.9, move: 0.7, [arm(side)]: ready, waist: [2, 0, 0], head: [8, side === 'L' ? 6 : -6, 0], hip: [0, -1, 0] },
];

const bite = (t: number, side: Side, head: Bend = [10, 0, 0]): Key[] => [
  { t: t - 0.25, move: 0.45, [arm(side)]: mouth, head, waist: [5, 0, 0] },
  { t: t + 0.15, move: 0.25, head: [head[0] - 6, head[1], head[2]] },
];

/** Chewing: small nods, shoulders along. */
const chew = (t: number, beats: number, side = 1): Key[] =>
  Array.from({ length: beats * 2 }, (_, i) => ({
    t: t + i * 0.5,
    move: 0.45,
    head: [i % 2 ? 2 : -4, 0, (i % 4 < 2 ? 7 : -7) * side],
    hip: [i % 4 < 2 ? 3 : -3, -1, 0],
    waist: [0, 0, i % 4 < 2 ? -4 : 4],
  }));

const joy = (t: number): Key => ({
  t,
  move: 0.5,
  armL: { ...cheek, shrug: 16 },
  armR: { ...ready, shrug: 16 },
  head: [-6, 0, 9],
  waist: [-4, 0, 0],
  footL: foot(6.5, 0, 10, 28),
  footR: foot(7.5, 2, 18, 28),
});

const meal = (beats: number, holds: Side, keys: Key[]): BodyClip => gesture(beats, [...take(holds), ...keys], { from: AT_TABLE, holds });

export const meals: Record<string, BodyClip> = {
  // Refuses: no, no, really. And pats her tummy.
  'pose_chi-pose_baole01': gesture(
    6,
    [
      { t: 0.8, arms: reach([13, 117, 22], { palm: PALM.front, wrist: 55, elbow: [1, -0.8, 0] }), head: [0, 20, 0], waist: [-6, 0, 0] },
      { t: 1.4, move: 0.5, arms: reach([7, 118, 22], { palm: PALM.front, wrist: 55, elbow: [1, -0.8, 0] }), head: [0, -20, 0] },
      { t: 2, move: 0.5, arms: reach([13, 117, 22], { palm: PALM.front, wrist: 55, elbow: [1, -0.8, 0] }), head: [0, 20, 0] },
      { t: 2.8, armL: onTummy(6, 102), armR, head: [4, 0, 8], waist: [-10, 0, 0], pelvis: [-4, 0, 0], hip: [0, -3, 3] },
      { t: 3.4, move: 0.3, armL: onTummy(6, 103, 19) },
      { t: 3.7, move: 0.3, armL: onTummy(6, 102) },
      { t: 4.1, move: 0.3, armL: onTummy(6, 103, 19) },
      { t: 4.4, move: 0.3, armL: onTummy(6, 102) },
    ],
    { from: AT_TABLE },
  ),
  // The tummy speaks: she looks down, rubs it, looks at us.
  'pose_chi-pose_ele01': gesture(
    7,
    [
      { t: 1, armL: onTummy(5, 104), head: [28, 0, 4], waist: [8, 0, 0], hip: [0, -4, 0] },
      { t: 2, armL: onTummy(8, 107) },
      { t: 3, armL: onTummy(3, 106), head: [4, 0, 12] },
      { t: 4, armL: onTummy(7, 104) },
      { t: 5.4, head: [12, -16, -6], waist: [10, -8, 0] },
    ],
    { from: AT_TABLE },
  ),
  // Chin in her hand, she swings from one foot to the other before the plates.
  'pose_chi-pose_ele02': gesture(
    8,
    [
      { t: 1, armL: reach([6, 126, 12], { palm: UP, elbow: [0.5, -1, 0.5], wrist: -10 }), waist: [12, 0, 0], head: [0, 0, 6], hip: [0, -5, -4], pelvis: [6, 0, 0] },
      { t: 2.4, move: 1.2, hip: [6, -5, -4], waist: [12, 6, -8], head: [4, 14, 10] },
      { t: 3.8, move: 1.2, hip: [-6, -5, -4], waist: [12, -6, 8], head: [4, -14, -10] },
      { t: 5.2, move: 1.2, hip: [6, -5, -4], waist: [12, 6, -8], head: [-4, 6, 10] },
      { t: 6.2, hip: [0, -8, -3], waist: [18, 0, 0], head: [14, 0, 0] },
    ],
    { from: AT_TABLE },
  ),
  // Strawberry: one bite, and the shoulders go up.
  'pose_eat-eat501': meal(7, 'R', [...bite(3.2, 'R'), joy(4.3), ...chew(4.8, 1)]),
  // Watermelon: quick bites from left to right, then a seed on the cheek.
  'pose_eat-eat502': meal(8, 'R', [
    ...[0, 1, 2, 3, 4].flatMap((i): Key[] => [
      { t: 2.8 + i * 0.45, move: 0.25, armR: mouth, head: [13, 12 - i * 6, 0], waist: [6, 4 - i * 2, 0] },
      { t: 3.02 + i * 0.45, move: 0.2, head: [4, 10 - i * 6, 0] },
    ]),
    { t: 5.6, armR: ready, armL: cheek, head: [0, 10, 9], waist: [0, 0, 0] },
    { t: 6.5, head: [6, 0, 9] },
  ]),
  // Cupcake: which side is the best one?
  'pose_eat-eat503': meal(8, 'R', [
    { t: 2.9, food: [0, 90, 0], head: [8, -14, 9] },
    { t: 3.7, food: [0, 200, 0], head: [8, 6, -9] },
    ...bite(4.8, 'R'),
    { t: 5.6, armR: ready, head: [12, 0, 0], armL: reach([3, 130, 15], { palm: PALM.back, grip: 0.6, elbow: [0.8, -1, 0.1] }) },
    { t: 6.4, head: [-4, 0, 9], armL },
    { t: 6.9, food: [0, 360, 0], move: 2 },
  ]),
  // Rice ball: three corners are considered. A serious nod.
  'pose_eat-eat504': meal(8, 'R', [
    { t: 2.7, food: [0, 0, 60], head: [6, -8, 12] },
    { t: 3.4, food: [0, 0, 120], head: [6, 0, -12] },
    ...bite(4.5, 'R'),
    { t: 5.2, armR: ready, head: [0, 0, 0], waist: [0, 0, 0] },
    { t: 5.7, move: 0.35, head: [16, 0, 0] },
    { t: 6.1, move: 0.35, head: [-2, 0, 0] },
    { t: 6.5, move: 0.35, head: [16, 0, 0] },
  ]),
  // Noodle soup: the bowl in her left hand, one endless noodle.
  'pose_eat-eat505': meal(8, 'L', [
    { t: 2.6, armR: reach([8, 121, 22], { grip: 0.8, palm: PALM.in, elbow: [1, -0.3, 0] }), head: [14, 0, 0], armL: reach([7, 120, 21], { palm: PALM.up, elbow: [1, -0.6, 0] }) },
    { t: 3.4, armR: reach([21, 141, 15], { grip: 0.8, palm: PALM.in, elbow: [1, -0.6, 0] }), head: [-14, 0, 0], waist: [-4, 0, 0] },
    { t: 5.2, move: 1.6, armR: reach([19, 133, 15], { grip: 0.8, palm: PALM.in, elbow: [1, -0.6, 0] }), head: [4, 0, 0] },
    { t: 6.2, armR, head: [-12, 0, 7], waist: [-8, 0, 0], hip: [0, -3, 0] },
  ]),
  // Pancakes: looks up along the stack, bites from above, and it wobbles.
  'pose_eat-eat506': meal(8, 'R', [
    { t: 2.8, armR: reach([10, 112, 23], { palm: UP, grip: 0.3, elbow: [1, -0.7, 0] }), head: [-22, -8, 0], waist: [-6, 0, 0], footL: foot(6.5, 0, 10, 30), footR: foot(7.5, 2, 18, 30) },
    { t: 3.9, armR: reach([6, 117, 17], { palm: UP, grip: 0.3, elbow: [1, -0.8, 0] }), head: [26, 0, 0], waist: [8, 0, 0] },
    { t: 4.5, food: [0, 0, 12], armR: ready, armL: reach([3, 124, 24], { palm: PALM.in, elbow: [1, -0.5, 0] }), head: [8, 0, 8], footL: foot(6.5, 0, 10), footR: foot(7.5, 2, 18) },
    { t: 4.95, move: 0.4, food: [0, 0, -12], hip: [-4, -4, 0], head: [8, 0, -8] },
    { t: 5.4, move: 0.4, food: [0, 0, 8], hip: [4, -4, 0], head: [8, 0, 8] },
    { t: 5.9, move: 0.4, food: [0, 0, 0], hip: [0, -2, 0], head: [-4, 0, 6] },
  ]),
  // Bubble tea: the straw hunts a pearl through the whole cup.
  'pose_eat-eat507': meal(8, 'L', [
    { t: 2.7, armL: reach([3.5, 117, 14], { palm: UP, grip: 0.6, elbow: [1, -0.8, 0] }), armR: reach([5, 108, 18], { palm: PALM.in }), head: [18, 0, 0], waist: [6, 0, 0] },
    ...[0, 1, 2, 3].map((i): Key => ({ t: 3.3 + i * 0.5, move: 0.4, waist: [6, 0, i % 2 ? -4 : 4], head: [18, i % 2 ? -3 : 3, i % 2 ? -3 : 3], food: [0, 0, i % 2 ? -5 : 5] })),
    { t: 5.4, food: [-14, 0, 0], head: [-6, 0, 0], waist: [-4, 0, 0], armL: reach([4, 121, 14], { palm: UP, grip: 0.6, elbow: [1, -0.8, 0] }) },
    { t: 6.3, armL: ready, food: [0, 0, 0], armR: reach([10, 116, 18], { grip: 0.9, palm: PALM.in }), head: [-4, 0, 9] },
  ]),
  // Ice cream: a lick, a shiver, a laugh, and again.
  'pose_eat-eat508': meal(8, 'L', [
    { t: 2.6, armL: mouth, head: [14, 8, 0] },
    { t: 3, move: 0.35, head: [-4, 8, 0] },
    ...[0, 1, 2, 3, 4, 5].map((i): Key => ({ t: 3.5 + i * 0.18, move: i ? 0.18 : 0.5, armL: ready, armR: reach([2, 113, 13], { palm: PALM.back, shrug: 18 }), waist: [8, i % 2 ? 3 : -3, 0], head: [8, i % 2 ? -5 : 5, 0], hip: [i % 2 ? 1.5 : -1.5, -5, 0] })),
    { t: 5, armR, waist: [-8, 0, 0], head: [-10, 0, 8], hip: [0, -1, 0] },
    { t: 5.8, armL: mouth, head: [14, 8, 0], waist: [4, 0, 0] },
    { t: 6.2, move: 0.35, head: [-4, 8, 6] },
  ]),
  // Doughnut: I see you!
  'pose_eat-eat509': meal(8, 'L', [
    { t: 2.8, armL: reach([10, 132, 18], { palm: PALM.back, grip: 0.4, elbow: [1, -0.7, 0] }), head: [2, 0, 6], waist: [4, 0, 0], hip: [0, -3, 3] },
    { t: 3.9, head: [2, 0, -7] },
    ...bite(5, 'L'),
    ...chew(5.6, 1),
    { t: 6.2, armL: ready },
  ]),
  // Pizza: the cheese gets longer and longer. Snap!
  'pose_eat-eat510': meal(8, 'R', [
    ...bite(3, 'R'),
    { t: 5, move: 1.7, armR: reach([20, 112, 30], { palm: UP, grip: 0.5, elbow: [1, -0.6, 0] }), head: [-14, 14, -4], waist: [-8, 10, 0], hip: [4, -2, -3] },
    { t: 5.4, move: 0.25, armR: reach([24, 110, 24], { palm: UP, grip: 0.5, elbow: [1, -0.6, 0] }), head: [-2, 0, 0], waist: [6, 0, 0], hip: [-2, -5, 0] },
    ...chew(6, 1),
  ]),
  // Burger: the mouth opens in three steps, still too small. So the burger must give way.
  'pose_eat-eat511': meal(8, 'R', [
    { t: 2.6, ...together(0, 122, 19, { palm: PALM.in, grip: 0.4, elbow: [1, -0.3, 0] }), head: [-2, 0, 0] },
    { t: 3.1, move: 0.3, head: [-8, 0, 0] },
    { t: 3.6, move: 0.3, head: [-14, 0, 0] },
    { t: 4.1, move: 0.3, head: [-20, 0, 0], ...together(0, 124, 18, { palm: PALM.in, grip: 0.4, elbow: [1, -0.3, 0] }) },
    { t: 4.7, ...together(0, 117, 20, { palm: PALM.in, grip: 0.8, elbow: [1, 0.3, 0] }), head: [10, 0, 0], hip: [0, -6, 0], waist: [10, 0, 0] },
    { t: 5.3, ...together(0, 127, 15, { palm: PALM.in, grip: 0.6, elbow: [1, -0.3, 0] }), head: [12, 0, 0], hip: [0, -2, 0], waist: [6, 0, 0] },
    { t: 5.8, ...together(0, 119, 19, { palm: PALM.in, grip: 0.5, elbow: [1, -0.3, 0] }), head: [-4, 0, 0] },
    ...chew(6.2, 1),
  ]),
  // Cake: the plate in her left hand, the strawberry last, with closed eyes.
  'pose_eat-eat512': meal(8, 'L', [
    { t: 2.6, armL: reach([8, 116, 21], { palm: PALM.up, elbow: [1, -0.7, 0] }), armR: reach([4, 120, 22], { palm: PALM.down, grip: 0.7, elbow: [1, -0.4, 0] }), head: [14, 6, 0] },
    { t: 3.4, armR: reach([11, 126, 17], { palm: PALM.back, grip: 0.7, elbow: [1, -0.7, 0] }), head: [6, 0, 0] },
    { t: 4.3, armR: reach([4, 121, 22], { palm: PALM.down, grip: 0.7, elbow: [1, -0.4, 0] }), head: [14, 6, 4] },
    { t: 5.2, armR: reach([11, 126, 17], { palm: PALM.back, grip: 0.7, elbow: [1, -0.7, 0] }), head: [2, 0, 0] },
    { t: 6, armR, head: [-6, 0, 12], waist: [-2, 0, -5], hip: [4, -1, 0] },
  ]),
};

