/** The dance hall: warming up, stumbling, bowing, and the steps that answer a swipe. */
import { type Key, otherSide } from '../move';
import { aim, foot, free, PALM, reach, together } from '../pose';
import { settle, shuffle, sway, TIPS, turn } from './footwork';
import { ARM, type BodyClip, dance, gesture } from './stance';

/**
 * Upper and lower arm get the same direction, so the elbow is straight, and 0.68 outward against
 * 0.7 upward puts the arm at about 45 degrees. All three clips that use it name it as `arms`, one
 * value for both sides: x in an `aim` counts outward from the body for either arm. In `at` and
 * `hip` x is different, with plus towards her left, so signs cannot be carried over from one to
 * the other.
 */
const vee = aim([0.68, 0.7, 0.1], [0.68, 0.7, 0.1], { palm: PALM.front });
/**
 * An arm held out almost level: 0.95 to the side, 0.3 to the front, and only 0.05 to 0.1 upward.
 * It serves as one arm and as both. As `armR` it opens the way she is going in the first step to
 * her right and answers the raised left arm in the closing pose; as `arms` it is the wind-up
 * before both turns on the balls of the feet. An edit made to suit one of these shows in the
 * others.
 */
const sweep = aim([0.95, 0.05, 0.3], [0.95, 0.1, 0.3], { palm: PALM.front, wrist: 15 });
/**
 * The upper arm goes up and outward, 0.55 to the side, and the lower arm comes back in with -0.1,
 * so the hand ends near the middle above the head and not out beside it as in `vee`. The minus
 * means inward for whichever arm holds it, so the same value does for `armL`, `armR` and both
 * `arms`.
 */
const overHead = aim([0.55, 0.82, 0.1], [-0.1, 0.98, 0.1], { palm: PALM.in });

/**
 * Side 1 raises the right arm and puts the left hand on the hip; -1 swaps them. The hip goes
 * towards the raised arm while waist and head bend by 24 and 14. There is no time in it, hence the
 * Partial: the caller adds `t` and `move`, and as neither is named here the order of the spread
 * does not matter. The key after each stretch names the waist alone and takes it from 24 to 28,
 * with the sign of that side; a new bend here calls for a new value there.
 */
const stretch = (side: number): Partial<Key> => ({
  [side > 0 ? 'armR' : 'armL']: overHead,
  [side > 0 ? 'armL' : 'armR']: ARM.hip,
  hip: [-7 * side, -2, 0],
  pelvis: [0, 0, -6 * side],
  waist: [0, 0, -24 * side],
  head: [0, 0, -14 * side],
});

/** Seen from the player: she goes to the left side of the screen, which is her right. */
const left: Record<string, Key[]> = {
  '01': [
    { t: 0.8, at: [-12, 0], footR: foot(11, 0, 18), armR: sweep, armL: aim([0.15, -0.65, 0.75], [-0.7, -0.1, 0.7], { palm: PALM.down }), hip: [-7, -6, 0], pelvis: [0, 0, -6], waist: [0, -14, 6], head: [0, -24, 0] },
    { t: 1.6, footL: foot(4, -4, 12, 30), hip: [-5, -2, 0] },
    { t: 2.4, at: [-22, 0], footR: foot(11, 0, 18), armR: aim([0.8, 0.55, 0.2], [0.75, 0.62, 0.2], { palm: PALM.front, wrist: 15 }), armL: ARM.hip, hip: [-7, -5, 0], head: [-8, -20, -4] },
    { t: 3.2, at: [-6, 0], footL: foot(9, 0, 16) },
  ],
  '02': [
    { t: 0.7, armR: reach([4, 112, 18], { grip: 0.7 }), armL: ARM.hip, hip: [5, -6, 0], waist: [4, 14, 0], head: [0, 10, 0] },
    { t: 1.4, move: 0.5, footR: foot(26, 2, 40), hip: [-10, -12, 0], pelvis: [0, -6, -4], waist: [0, -16, 10], head: [0, -30, 0], armR: aim([0.92, 0.25, 0.25], [0.93, 0.28, 0.2], { grip: 0.6, palm: PALM.down }) },
    { t: 2.6, hip: [-10, -10, 0], head: [0, 10, -8] },
  ],
};

/**
 * The steps to the right are the left ones mirrored with no delay, so an edit to `left` changes
 * both. Turns go to -360 for left and 360 for right. In the walked turns the order of times
 * matters: `turn` arrives at 3, `shuffle` sets its last foot at 2.7, and settle(3.1) starts moving
 * the other at 2.75, so the feet come to rest where she finally faces. In reshen02 the lifted foot
 * stays at height 12 while its width goes 13, 6, 13, 6 and its reach forward 15, 15, 9, 9.
 */
export const hall: Record<string, BodyClip> = {
  'dance_reshen-dance_reshen01': gesture(8, [
    { t: 1.4, move: 1, ...stretch(1) },
    { t: 2.4, move: 0.8, waist: [0, 0, -28] },
    { t: 4, move: 1.2, ...stretch(-1) },
    { t: 5, move: 0.8, waist: [0, 0, 28] },
    { t: 6.4, arms: overHead, hip: [0, 0, 0], pelvis: [0, 0, 0], waist: [-10, 0, 0], head: [-12, 0, 0], footL: foot(6.5, 0, 10, 30), footR: foot(7.5, 2, 18, 30) },
  ]),
  'dance_reshen-dance_reshen02': gesture(8, [
    { t: 1, footR: free(9, 12, 12, 20), armL: ARM.hip, armR: ARM.carry, hip: [5, -2, 0], pelvis: [0, 0, 5], waist: [0, 0, -6], head: [14, -10, 4] },
    ...[1.5, 2, 2.5, 3].map((t, i): Key => ({ t, move: 0.5, footR: free(9 + (i % 2 ? -3 : 4), 12, 12 + (i > 1 ? -3 : 3), i % 2 ? 36 : 6, i % 2 ? 0 : 30) })),
    { t: 3.6, footR: foot(7.5, 2, 18) },
    { t: 4.3, footL: free(9, 12, 12, 20), hip: [-5, -2, 0], pelvis: [0, 0, -5], waist: [0, 0, 6], head: [14, 10, -4] },
    ...[4.8, 5.3, 5.8, 6.3].map((t, i): Key => ({ t, move: 0.5, footL: free(9 + (i % 2 ? -3 : 4), 12, 12 + (i > 1 ? -3 : 3), i % 2 ? 36 : 6, i % 2 ? 0 : 30) })),
    { t: 6.9, footL: foot(6.5, 0, 10) },
  ]),
  'dance_reshen-dance_reshen03': gesture(8, [
    { t: 1.5, move: 1.3, arms: aim([0.15, -0.95, 0.25], [0.1, -0.97, 0.2], { wrist: 10 }), hip: [0, -6, -8], pelvis: [38, 0, 0], waist: [42, 0, 0], head: [44, 0, 0] },
    { t: 2.2, hip: [0, -8, -9], waist: [48, 0, 0] },
    { t: 2.9, hip: [0, -6, -8], waist: [40, 0, 0] },
    { t: 4.2, move: 1.1, arms: ARM.up, hip: [0, 0, 0], pelvis: [0, 0, 0], waist: [-10, 0, 0], head: [-12, 0, 0] },
    { t: 5.2, arms: aim([0.75, -0.55, 0.2], [0.6, -0.6, 0.5], { shrug: 16 }), waist: [0, 0, 0], head: [4, 0, 0], hip: [0, -2, 0] },
    { t: 6, arms: aim([0.7, -0.6, -0.2], [0.6, -0.6, 0.4], { shrug: 0 }), waist: [-4, 0, 0], head: [-4, 0, 9] },
  ]),
  // Trips over her own foot, rows with her arms, scratches her head and laughs.
  'dance_guodu-dance_cuowu01': dance(5, [
    { t: 0.5, move: 0.5, footR: foot(-4, 10, -6), hip: [4, -8, 6], pelvis: [8, 0, 6], waist: [20, 0, -14], head: [10, 0, 0], arms: aim([0.85, 0.2, -0.3], [0.8, 0.4, -0.2], { wrist: 25 }) },
    { t: 1.1, move: 0.5, footL: foot(13, 12, 16), waist: [-12, 0, 14], hip: [-2, -7, 2], armL: aim([0.75, 0.6, 0.3], [0.6, 0.75, 0.2]), armR: aim([0.85, -0.2, 0.5], [0.7, 0.2, 0.7]) },
    { t: 1.7, move: 0.5, footR: foot(9, 6, 18), waist: [6, 0, -6], armR: aim([0.75, 0.6, 0.3], [0.6, 0.75, 0.2]), armL: aim([0.85, -0.2, 0.5], [0.7, 0.2, 0.7]) },
    { t: 2.7, armR: reach([11, 146, -1], { palm: PALM.in, elbow: [1, -0.2, 0.1] }), armL: ARM.soft, hip: [4, -3, 0], pelvis: [0, 0, 4], waist: [6, 0, -5], head: [12, 0, 12] },
    { t: 3.2, move: 0.3, armR: reach([11, 149, 1], { palm: PALM.in, elbow: [1, -0.2, 0.1] }) },
    { t: 3.6, move: 0.3, armR: reach([11, 146, -1], { palm: PALM.in, elbow: [1, -0.2, 0.1] }), footL: foot(6.5, 0, 10) },
  ]),
  'dance_guodu-dance_end01': dance(6, [
    { t: 0.8, move: 0.5, ...TIPS, arms: reach([5, 108, 18]), hip: [0, -2, 0] },
    ...turn(0.8, 2, 0, 360),
    { t: 2.2, move: 0.4, footL: foot(8, 0, 14), footR: foot(18, 4, 32), armL: overHead, armR: sweep, hip: [6, -4, 0], pelvis: [0, 0, 7], waist: [-6, 0, -12], head: [-6, -8, 10] },
    { t: 4.8, head: [-4, 6, 12], hip: [6, -3, 0] },
  ]),
  'dance_guodu-dance_end02': dance(6, [
    { t: 1.1, hop: 7, footL: foot(11, 0, 20), footR: foot(11, 0, 20), arms: vee, hip: [0, -3, 0], waist: [-6, 0, 0], head: [-8, 0, 0] },
    { t: 2.4, move: 0.9, footR: foot(6, -12, 24), armR: reach([2, 104, 15], { palm: PALM.back }), armL: aim([0.9, -0.2, -0.2], [0.9, 0, -0.1], { wrist: 20 }), hip: [0, -9, -3], pelvis: [16, 0, 0], waist: [26, 0, 0], head: [24, 0, 0] },
    { t: 3.3, hip: [0, -9, -3] },
    { t: 4.4, hip: [3, -1, 0], pelvis: [0, 0, 3], waist: [-2, 0, -4], head: [0, 0, 9], arms: ARM.wide },
  ]),
  'dance_practice-left01': dance(4, left['01']),
  'dance_practice-left02': dance(4, left['02']),
  'dance_practice-right01': dance(4, otherSide(left['01'], 0)),
  'dance_practice-right02': dance(4, otherSide(left['02'], 0)),
  'dance_practice-up01': dance(4, [
    { t: 0.7, hip: [0, -14, -4], pelvis: [8, 0, 0], waist: [14, 0, 0], arms: aim([0.5, -0.75, -0.4], [0.4, -0.85, -0.2]), move: 0.6 },
    { t: 2, hop: 18, footL: foot(9, 0, 16), footR: foot(9, 0, 16), hip: [0, -3, 0], pelvis: [0, 0, 0], waist: [-6, 0, 0], head: [-14, 0, 0], arms: ARM.up },
    { t: 3, arms: vee, head: [-6, 0, 8] },
  ]),
  'dance_practice-up02': dance(4, [
    ...sway(0.5, 3, 3),
    { t: 1, arms: reach([9, 124, 16], { palm: PALM.up, elbow: [1, -0.8, 0], wrist: 40 }), head: [-6, 0, 0] },
    { t: 1.6, move: 0.5, arms: aim([0.5, 0.85, 0.15], [0.25, 0.95, 0.1], { palm: PALM.up, wrist: 60 }), head: [-18, 0, 0] },
    { t: 2.3, arms: reach([9, 124, 16], { palm: PALM.up, elbow: [1, -0.8, 0], wrist: 40 }), head: [-6, 0, 0] },
    { t: 3, move: 0.5, arms: aim([0.5, 0.85, 0.15], [0.25, 0.95, 0.1], { palm: PALM.up, wrist: 60 }), head: [-18, 0, 0] },
  ]),
  'dance_practice-down01': dance(4, [
    { t: 0.6, arms: ARM.up, hip: [0, 1, 0], waist: [-6, 0, 0] },
    { t: 1.5, move: 0.7, footL: foot(12, 0, 30), footR: foot(12, 0, 30), hip: [0, -28, -6], pelvis: [12, 0, 0], waist: [20, 0, 0], head: [6, 0, 0], arms: aim([0.3, -0.85, 0.4], [-0.05, -0.9, 0.4], { palm: PALM.down, wrist: 40 }) },
    { t: 2.2, hip: [0, -24, -5] },
    { t: 3, hip: [0, -4, 0], pelvis: [0, 0, 0], waist: [-4, 0, 0], armL: ARM.hip, armR: ARM.carry, head: [-4, 0, 8] },
  ]),
  'dance_practice-down02': dance(4, [
    { t: 0.8, footR: foot(6, -18, 20, 30), hip: [0, -4, 0], arms: ARM.wide },
    { t: 1.8, move: 0.9, hip: [0, -20, -3], pelvis: [6, 0, 0], waist: [18, 0, 0], head: [20, 0, 6], arms: aim([0.75, -0.6, 0.2], [0.75, -0.5, 0.4], { palm: PALM.front, wrist: 20 }) },
    { t: 2.8, hip: [0, -3, 0], pelvis: [0, 0, 0], waist: [-2, 0, 0], head: [0, 0, 8] },
  ]),
  'dance_practice-turnleft01': dance(4, [
    { t: 0.6, waist: [2, 24, 0], hip: [0, -6, 0], arms: sweep, head: [0, 10, 0] },
    { t: 0.9, ...TIPS, move: 0.4 },
    ...turn(0.7, 2.3, 0, -360),
    { t: 1.4, arms: aim([0.6, -0.5, 0.6], [-0.45, -0.1, 0.9], { palm: PALM.back }), waist: [0, 0, 0], hip: [0, -1, 0], head: [0, 0, 0] },
    { t: 2.6, move: 0.4, footL: foot(10, 0, 18), footR: foot(10, 0, 18), arms: vee, hip: [0, -6, 0], waist: [-4, 0, 0] },
  ]),
  'dance_practice-turnleft02': dance(4, [
    { t: 0.4, armL: ARM.hip, armR: ARM.carry, head: [0, -20, 0] },
    ...turn(0.3, 3, 0, -360),
    ...shuffle(0.6, 2.7, 0.3),
    ...settle(3.1),
    { t: 1.7, armR: overHead, hip: [0, -1, 0], waist: [0, 0, 6], head: [0, -14, -6] },
  ]),
  'dance_practice-turnright01': dance(4, [
    { t: 0.6, waist: [2, -24, 0], hip: [0, -6, 0], arms: sweep, head: [0, -10, 0] },
    { t: 0.9, ...TIPS, move: 0.4 },
    ...turn(0.7, 2.3, 0, 360),
    { t: 1.4, arms: overHead, waist: [0, 0, 0], hip: [0, -1, 0], head: [0, 0, 0] },
    { t: 2.6, move: 0.4, footL: foot(10, 0, 18), footR: foot(10, 0, 18), arms: ARM.wide, hip: [0, -6, 0], waist: [-4, 0, 0] },
  ]),
  'dance_practice-turnright02': dance(4, [
    { t: 0.4, ...together(0, 112, 16, { palm: PALM.in, grip: 0.3 }), head: [0, 20, 0] },
    ...turn(0.3, 3, 0, 360),
    ...shuffle(0.6, 2.7, 0.3),
    ...settle(3.1),
    { t: 1.7, armL: overHead, armR: sweep, hip: [0, -1, 0], waist: [0, 0, -6], head: [0, 14, 6] },
  ]),
};
