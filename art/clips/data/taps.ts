/** Answers to a tap on her head, body or feet. */
import type { Key } from '../move';
import { aim, foot, free, PALM, reach, together } from '../pose';
import { settle, TIPS, turn } from './footwork';
import { ARM, type BodyClip, gesture } from './stance';

/**
 * Palms down at the top of her head. This gives a point to reach, not directions as aim() does, so
 * the hands meet the spot itself. Both arms take the same value through `arms`, and x counts
 * outwards for each, so 11 puts one hand on either side and leaves the gap through which she
 * peeps. A smaller x closes that gap. The elbow hint points nearly straight out to the side, which
 * keeps the forearms from crossing her face.
 */
const onHead = reach([11, 150, 2], { palm: PALM.down, elbow: [1, 0.1, 0.1] });

/**
 * Builds `count` quick shakes, 0.3 beats apart. Even ones go deep (hip -6.5, waist 11), odd ones
 * come half up (hip -4, waist 6), and the tilt changes sides each time. giggle(0.7, 9) runs from
 * 0.7 to 0.7 + 8 * 0.3 = 3.1, and an odd count ends deep as it began. The move of 0.28 must stay
 * under the 0.3 between keys, or one shake would still be under way when the next begins. The keys
 * name just hip and waist, so the caller can lay head and arms over the same beats; its next hip
 * or waist key belongs after the last shake.
 */
const giggle = (from: number, count: number): Key[] =>
  Array.from({ length: count }, (_, i) => ({
    t: from + i * 0.3,
    move: 0.28,
    hip: [0, i % 2 ? -4 : -6.5, 0],
    waist: [i % 2 ? 6 : 11, 0, i % 2 ? 3 : -3],
  }));

/**
 * Lengths differ here, and the way home counts back from them: with 5 beats the right foot is home
 * at 4.5, the body at 4.88 and the left foot at 5, so a new last key needs room before that. A
 * key's `t` is when a movement arrives and `move` how long it takes. In foot02 the right foot
 * lands at 2.4 and the left one sets off at 2.9 - 0.45 = 2.45; a longer move would lift both feet
 * at once. The names are plain strings to the compiler, so it does not notice a misspelt one.
 */
export const taps: Record<string, BodyClip> = {
  // Hands fly to the spot, she peeps up between them.
  'pose_click-head01': gesture(5, [
    { t: 0.75, move: 0.65, arms: onHead, hip: [0, -9, 0], pelvis: [0, 0, 0], waist: [8, 0, 0], head: [14, 0, 0] },
    { t: 1.8, hip: [0, -5, 0], waist: [2, 0, 0], head: [-10, 0, 8] },
    { t: 2.9, hip: [2, -2, 0], head: [-4, 0, -9], waist: [0, 0, -4] },
  ]),
  // Again, please: leans her head towards the hand like a cat.
  'pose_click-head02': gesture(6, [
    { t: 0.8, head: [8, 0, -20], waist: [4, 0, -8], hip: [5, -3, 0], ...together(0, 114, 13, { palm: PALM.back, elbow: [1, -0.4, 0] }) },
    { t: 1.7, move: 0.9, head: [10, 0, 20], waist: [4, 0, 8], hip: [-5, -3, 0] },
    { t: 2.6, move: 0.9, head: [8, 0, -20], waist: [4, 0, -8], hip: [5, -3, 0] },
    { t: 3.6, move: 0.9, head: [-6, 0, 8], waist: [-2, 0, 0], hip: [0, 0, 0], footL: foot(6.5, 0, 10, 28), footR: foot(7.5, 2, 18, 28) },
    { t: 4.8, footL: foot(6.5, 0, 10), footR: foot(7.5, 2, 18), head: [0, 0, 5] },
  ]),
  // Aye aye! A salute, a bit too hard.
  'pose_click-head03': gesture(5, [
    { t: 0.8, move: 0.45, footL: foot(5, 0, 14), footR: foot(5, 0, 14), armR: reach([13, 147, 9], { palm: PALM.down, elbow: [1, 0, 0] }), armL: aim([0.3, -0.95, 0], [0.15, -0.98, 0.05]), hip: [0, 0, 0], pelvis: [0, 0, 0], waist: [-8, 0, 0], head: [-4, 0, 0] },
    { t: 2.2, move: 0.4, head: [2, 14, 10] },
    { t: 3, armR: reach([11, 146, 4], { palm: PALM.in, elbow: [1, 0, 0] }), waist: [2, 0, -4], hip: [3, -3, 0], head: [10, 0, 8] },
  ]),
  // That tickles!
  'pose_click-body01': gesture(6, [
    { t: 0.6, move: 0.4, ...together(0, 106, 12, { palm: PALM.back, elbow: [1, -0.1, 0.1] }), pelvis: [8, 0, 0], head: [6, 0, 0] },
    ...giggle(0.7, 9),
    { t: 2, head: [-8, 14, 8] },
    { t: 3.2, head: [-8, -14, -8] },
    { t: 4.3, arms: reach([13, 115, 20], { palm: PALM.front, wrist: 50, elbow: [1, -0.8, 0] }), waist: [-8, 0, 0], head: [0, 0, 6], hip: [0, -3, -3], pelvis: [0, 0, 0] },
  ]),
  // Once round, and a curtsey.
  'pose_click-body02': gesture(6, [
    { t: 0.6, hip: [0, -6, 0], arms: reach([4, 106, 18]), waist: [2, -18, 0] },
    { t: 0.8, ...TIPS, move: 0.4 },
    ...turn(0.6, 2.1, 0, 360),
    { t: 1.4, hip: [0, -1, 0], arms: aim([0.85, -0.35, 0.2], [0.85, -0.15, 0.4], { wrist: 28 }), waist: [0, 0, 0] },
    ...settle(2.3),
    { t: 3.4, arms: ARM.skirt, hip: [0, -12, -3], pelvis: [4, 0, 0], waist: [12, 0, 0], head: [14, 0, 6] },
    { t: 4.5, hip: [2, -1, 0], pelvis: [0, 0, 2], waist: [-2, 0, -3], head: [0, 0, 8] },
  ]),
  // Hands on hips: what is it? Then she laughs.
  'pose_click-body03': gesture(6, [
    { t: 0.7, armL: ARM.hip, armR: ARM.carry, footR: foot(13, 3, 28), hip: [4, -3, 0], pelvis: [0, 0, 4], waist: [6, 0, -4], head: [6, 0, 9] },
    { t: 1.3, move: 0.3, footL: { ...foot(6.5, 0, 10), heel: -12 } },
    { t: 1.7, move: 0.3, footL: foot(6.5, 0, 10) },
    { t: 2.1, move: 0.3, footL: { ...foot(6.5, 0, 10), heel: -12 } },
    { t: 2.5, move: 0.3, footL: foot(6.5, 0, 10) },
    { t: 3.4, armL: reach([5, 129, 13], { palm: PALM.back, elbow: [0.8, -1, 0] }), waist: [0, 0, -4], hip: [3, -2, 0], head: [-8, 0, 9] },
    { t: 4, waist: [6, 0, -2] },
    { t: 4.4, waist: [0, 0, -4] },
  ]),
  // Hop! Not on the toes.
  'pose_click-foot01': gesture(5, [
    { t: 1.1, hop: 9, at: [0, -10], footL: foot(9, 0, 16), footR: foot(9, 0, 16), hip: [0, -6, 0], pelvis: [0, 0, 0], waist: [6, 0, 0], head: [22, 0, 0], arms: aim([0.85, 0.1, 0.3], [0.7, 0.5, 0.4], { wrist: 25 }) },
    { t: 2.4, head: [-4, 0, 9], waist: [-4, 0, 0], ...together(0, 112, 15, { palm: PALM.back, elbow: [1, -0.4, 0] }) },
    { t: 3.6, at: [0, 0], footR: foot(7.5, 2, 18) },
  ]),
  // Taps back: heel, toe, heel, toe.
  'pose_click-foot02': gesture(6, [
    { t: 0.7, move: 0.5, armL: ARM.hip, armR: ARM.carry, hip: [5, -4, -2], pelvis: [0, 0, 4], waist: [6, 0, -5], head: [16, -8, 0], footR: free(8, 4, 17, -24, 16) },
    { t: 1.3, move: 0.4, footR: foot(8, -8, 16, 52) },
    { t: 1.9, move: 0.4, footR: free(8, 4, 17, -24, 16) },
    { t: 2.4, move: 0.35, footR: foot(7.5, 2, 18) },
    { t: 2.9, move: 0.45, footL: free(8, 4, 17, -24, 16), hip: [-5, -4, -2], pelvis: [0, 0, -4], waist: [6, 0, 5], head: [16, 8, 0] },
    { t: 3.5, move: 0.4, footL: foot(8, -8, 16, 52) },
    { t: 4.1, move: 0.4, footL: foot(6.5, 0, 10) },
    { t: 4.6, head: [-4, 0, 9], hip: [0, -2, 0], waist: [-2, 0, 0], pelvis: [0, 0, 0] },
  ]),
  // Lifts the foot to look what it was, and must fight for her balance.
  'pose_click-foot03': gesture(7, [
    { t: 1, footR: free(3, 34, 12, 10, 30), armR: reach([6, 92, 20], { palm: PALM.up }), armL: ARM.wide, hip: [5, -4, -2], pelvis: [0, 0, 5], waist: [16, -8, -4], head: [22, -12, 4] },
    { t: 2.2, waist: [10, 0, 12], pelvis: [0, 0, -4], arms: aim([0.85, 0.3, 0.2], [0.8, 0.5, 0.2], { wrist: 20 }), head: [4, 0, -6], footR: free(10, 30, 8, 24, 20) },
    { t: 2.9, move: 0.6, waist: [-8, 0, -12], pelvis: [0, 0, 6], head: [0, 0, 8], footR: free(14, 22, -4, 34, 20) },
    { t: 3.6, move: 0.6, waist: [6, 0, 8], pelvis: [0, 0, 0] },
    { t: 4.4, footR: foot(9, 4, 20), hip: [0, -5, 0], waist: [4, 0, 0], arms: aim([0.8, -0.4, 0.3], [0.6, 0, 0.8], { wrist: 20 }) },
    { t: 5.4, hip: [3, -1, 0], waist: [-2, 0, -4], head: [0, 0, 9], armL: ARM.hip, armR: ARM.carry },
  ]),
};
