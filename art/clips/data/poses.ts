/** What she does on the hub, in results, contests and when she tries clothes on. */
import type { Key } from '../move';
import { aim, foot, free, PALM, type Pose, reach, together } from '../pose';
import { settle, shuffle, TIPS, turn } from './footwork';
import { ASLEEP, BRAVE, BY_CHEEK } from './idle';
import { ARM, type BodyClip, dance, FEET, gesture, IDLE, STANCE } from './stance';

/**
 * Both directions are the same, so the arm goes up and out in one straight line, [0.68, 0.7, 0.1]
 * being a little under length 1. These are direction parts, unlike the places handed to reach,
 * such as [10, 129, 11]. The same value serves as arms, as armL and as armR. In phb03 it moves
 * from the left arm at 1.2 to the right at 3 with no sign changed, while hip goes from 5 to -5, so
 * its first number means away from the body on either side. The clips share one object, so
 * changing it in place would alter them all.
 */
const vee = aim([0.68, 0.7, 0.1], [0.68, 0.7, 0.1], { palm: PALM.front });
/**
 * Used for the left hand at the end of phb03, while BY_CHEEK takes the right in the same key. They
 * are set as armL and armR because a single arms value would give both hands the same pose. That
 * key also has to bring the left arm from the hip and the right one down from vee, both set at 3.
 * The songs file holds its own constant with these same numbers, so a new place for the hand must
 * be entered in both files if poses and dances are to keep matching.
 */
const cheek = reach([10, 129, 11], { palm: PALM.in, elbow: [0.8, -1, 0.2], wrist: 12 });
/**
 * The result of together is spread into a key and not assigned to an arm field, so it brings whole
 * pose fields with it, and anything written after it in the key wins. The last key of the winning
 * clip spreads it before nice(1), which therefore has the final say on hip, pelvis, waist and
 * head. The first number is the distance from the middle, here 0. The xihuan02 clip shows the
 * difference: together at 0 takes turns with reach at 10, so the hands meet and part while their
 * height climbs 115, 116, 117, 118, 119.
 */
const heart = together(0, 115, 18, { elbow: [1, 0.2, 0.1], palm: PALM.back, wrist: -15 });
/**
 * A half-closed hand for thinking, put on the left arm by both sikao clips with ARM.carry on the
 * right. The first of them never sets armL again, so this one value has to suit the whole clip
 * while the head turns from -14 to 16 and back to -12. Meanwhile the right foot taps twice: it is
 * free at 4 and 4.9 and set down with foot at 4.4 and 5.3. The xuanze clip keeps the hand here
 * just until 1.6, when ARM.hip replaces it and the right finger goes up.
 */
const chin = reach([5, 127, 13], { elbow: [0.5, -1, 0.3], palm: PALM.back, grip: 0.6, wrist: -10 });
/**
 * The left arm gets ARM.hip but the right gets ARM.carry, so this can't be replaced by arms:
 * ARM.hip. It is spread into keys, often beside nice, and the order of those two is free: this
 * sets armL and armR, while nice sets hip, pelvis, waist and head. A field written after either
 * spread replaces the whole triple and doesn't add to it, as the head does after nice(1) in
 * xuanze. The side given to nice is 1 or -1. It mirrors the sideways shift, turns and tilts but
 * leaves the drop of -1.5 and the forward lean of -2 alone.
 */
const onHips = { armL: ARM.hip, armR: ARM.carry };

/** Weight on one leg, the other knee turned in: the pose of a girl who knows she looks nice. */
const nice = (side: number): Partial<Pose> => ({
  hip: [8 * side, -1.5, 0],
  pelvis: [0, -6 * side, 7 * side],
  waist: [-2, 8 * side, -10 * side],
  head: [-2, 4 * side, 9 * side],
});

/**
 * Times run at two to the second: the toes that land at 6, 25 and 47 thirtieths of a second have t
 * 0.4, 1.667 and 3.133. Keys are grouped by what they move, not sorted by t, so zbs_come gives a
 * place for 1.5 before a hip for 0.4. A second turn must start from the angle where the first
 * stopped, as beibu goes 0 to 138 and then 138 to 360, or she would jump. Ending on 0, 360 or 720
 * leaves her facing front. The ids are plain strings, so a misspelt one still compiles.
 */
export const poses: Record<string, BodyClip> = {
  // She whirls onto the stage while the camera comes down to her, then greets.
  'pose_zjm_come-come01': gesture(8, [
    { t: 0, turn: -450, hip: [0, -8, 0], waist: [10, 0, 0], head: [8, 0, 0], arms: aim([0.6, -0.5, 0.6], [-0.45, -0.1, 0.9]), at: [-10, -30], ...TIPS },
    { t: 2.4, move: 2.4, turn: 0 },
    { t: 2.2, move: 2.2, at: [0, 0] },
    { t: 1, hip: [0, 0, 0], waist: [0, 0, 0], head: [0, 0, 0], arms: ARM.wide },
    { t: 2.8, move: 0.5, footL: foot(10, 0, 18), footR: foot(10, 0, 18), hip: [0, -8, 0], waist: [4, 0, 0], arms: aim([0.85, -0.4, 0.25], [0.8, -0.2, 0.5], { wrist: 25 }) },
    { t: 3.6, hop: 9, footL: foot(8, 0, 16), footR: foot(8, 0, 16), arms: vee, hip: [0, -2, 0], waist: [-6, 0, 0], head: [-6, 0, 6] },
    { t: 5, armR: aim([0.8, 0.5, 0.15], [0.7, 0.78, 0.25], { palm: PALM.front, wrist: 25 }), armL: ARM.hip, ...nice(1) },
    { t: 5.5, armR: aim([0.8, 0.5, 0.15], [-0.15, 0.98, 0.3], { palm: PALM.front, wrist: -20 }) },
    { t: 6, armR: aim([0.8, 0.5, 0.15], [0.7, 0.78, 0.25], { palm: PALM.front, wrist: 25 }) },
    { t: 6.5, armR: aim([0.8, 0.5, 0.15], [-0.15, 0.98, 0.3], { palm: PALM.front, wrist: -20 }) },
  ]),
  'pose_show-pose_show01': gesture(6, [
    { t: 0.6, hip: [0, -9, 0], waist: [12, 0, 0], head: [10, 0, 0], arms: reach([5, 106, 18], { grip: 0.6 }) },
    { t: 1.4, move: 0.5, footR: foot(16, 3, 28), armL: aim([0.5, 0.85, 0.1], [0.4, 0.9, 0.1], { palm: PALM.front, wrist: 15 }), armR: ARM.carry, hip: [6, -3, 0], pelvis: [0, -6, 7], waist: [-6, 0, -12], head: [-8, -4, 10] },
    { t: 3, hip: [7, -2, 0], head: [-8, 2, 12] },
    { t: 4.6, hip: [6, -3, 0], head: [-6, -4, 9] },
  ]),
  // Looks at herself from all sides while the points are counted, then crosses her fingers.
  'pose_jiesuan-pose_jiesuan': gesture(7, [
    { t: 0.8, arms: ARM.skirt, hip: [0, -4, 0], head: [12, 12, 4], waist: [6, 8, 0] },
    ...turn(0.9, 3, 0, 360),
    ...shuffle(1.1, 2.9, 0.3),
    { t: 2, head: [4, 30, 4], waist: [0, 14, 0], arms: ARM.skirtUp },
    ...settle(3.1),
    { t: 3.6, ...nice(1), ...onHips },
    { t: 4.4, ...nice(-1), armR: ARM.soft, armL: ARM.hip },
    { t: 5.2, ...together(0, 122, 14, { grip: 0.9, palm: PALM.in, elbow: [1, -0.6, 0.1] }), hip: [0, -4, 0], pelvis: [0, 0, 0], waist: [6, 0, 0], head: [4, 0, 0] },
    { t: 6, ...together(0, 124, 14, { grip: 0.9, palm: PALM.in, elbow: [1, -0.6, 0.1] }), hip: [0, 0, 0], waist: [2, 0, 0], head: [-6, 0, 6], footL: foot(6.5, 0, 10, 30), footR: foot(7.5, 2, 18, 30) },
  ]),
  // Won: her left hand throws stars at half a second, then she jumps for joy.
  'pose_chenggong-pose_chenggong': gesture(7, [
    { t: 0.5, hip: [0, -7, 0], waist: [8, 0, 0], arms: reach([6, 108, 16], { grip: 0.8 }), move: 0.5 },
    { t: 1, move: 0.45, armL: aim([0.5, 0.86, 0.1], [0.35, 0.93, 0.1], { palm: PALM.front, wrist: 20 }), armR: ARM.carry, hip: [7, -1, 0], pelvis: [0, 0, 6], waist: [-6, 0, -10], head: [-8, 0, 6] },
    { t: 2.2, flow: true, armR: aim([0.95, 0, 0.2], [0.9, 0.4, 0.2]) },
    { t: 2.8, hop: 14, footL: foot(8, 0, 16), footR: foot(8, 0, 16), arms: vee, hip: [0, -3, 0], pelvis: [0, 0, 0], waist: [-6, 0, 0], head: [-8, 0, 0] },
    { t: 4.2, hop: 14, footL: foot(8, 0, 16), footR: foot(8, 0, 16), arms: aim([0.6, 0.78, 0.1], [0.45, 0.88, 0.1], { grip: 0.8, palm: PALM.front }), head: [-6, 0, 8] },
    { t: 4.7, flow: true, arms: aim([0.95, -0.2, 0.25], [0.5, 0.1, 0.85]) },
    { t: 5.2, ...heart, ...nice(1) },
  ]),
  // Lost: shoulders fall, hands meet before the widest skirt, a toe draws on the floor; then she shrugs and wants to try again.
  'pose_chenggong-pose_shibai': gesture(8, [
    { t: 1, move: 1, ...together(0, 103, 33, { elbow: [1, -0.3, -0.2], palm: PALM.back, grip: 0.3 }), hip: [2, -5, -2], pelvis: [4, 0, 0], waist: [20, 0, -3], head: [26, 0, 6] },
    { t: 2, footR: foot(10, 12, 30, 34), ...together(0, 101, 35, { elbow: [1, -0.3, -0.2], palm: PALM.back, grip: 0.3 }), head: [30, -16, 8] },
    { t: 2.8, footR: foot(14, 9, 34, 34) },
    { t: 3.6, footR: foot(7, 11, 26, 34) },
    { t: 5, arms: aim([0.5, -0.8, 0.3], [0.8, 0.1, 0.6], { palm: PALM.up, wrist: 15, shrug: 14 }), hip: [0, -2, 0], pelvis: [0, 0, 0], waist: [-2, 0, 0], head: [2, 0, 13], footR: foot(7.5, 2, 18) },
    { t: 6.4, armR: reach([9, 112, 20], { grip: 1, palm: PALM.in }), armL: ARM.hip, waist: [-2, 0, 0], head: [-4, 0, -5] },
  ]),
  'pose_chenggong-pose_xihuan02': gesture(6, [
    { t: 1, move: 0.6, armL: BY_CHEEK, armR: ARM.carry, ...nice(1) },
    { t: 2, head: [0, 10, 14] },
    { t: 3.2, ...together(0, 115, 20, { palm: PALM.in, elbow: [1, -0.2, 0] }), hip: [0, -4, 0], pelvis: [0, 0, 0], waist: [4, 0, 0], head: [0, 0, 4] },
    { t: 3.6, move: 0.35, armL: reach([10, 116, 20], { palm: PALM.in }), armR: reach([10, 116, 20], { palm: PALM.in }) },
    { t: 4, move: 0.3, ...together(0, 117, 20, { palm: PALM.in, elbow: [1, -0.2, 0] }) },
    { t: 4.4, move: 0.35, armL: reach([10, 118, 20], { palm: PALM.in }), armR: reach([10, 118, 20], { palm: PALM.in }) },
    { t: 4.8, move: 0.3, ...together(0, 119, 20, { palm: PALM.in, elbow: [1, -0.2, 0] }), head: [-4, 0, 8] },
  ]),
  'pose_shengji-pose_shengji': gesture(7, [
    { t: 1, hip: [0, -16, -5], pelvis: [12, 0, 0], waist: [16, 0, 0], head: [8, 0, 0], arms: aim([0.5, -0.75, -0.4], [0.4, -0.85, -0.2]) },
    { t: 2.2, hop: 24, footL: foot(9, 0, 16), footR: foot(9, 0, 16), arms: vee, hip: [0, -2, 0], pelvis: [0, 0, 0], waist: [-8, 0, 0], head: [-14, 0, 0] },
    ...turn(2.7, 4.2, 0, 360),
    { t: 3, ...TIPS, move: 0.4 },
    { t: 3.4, arms: aim([0.8, 0.6, 0.15], [-0.1, 0.98, 0.1], { palm: PALM.in }) },
    { t: 4.5, move: 0.4, footL: foot(10, 0, 18), footR: foot(10, 0, 18) },
    { t: 4.7, move: 0.7, armR: aim([0.45, 0.88, 0.1], [0.2, 0.97, 0.1], { grip: 0.9 }), armL: ARM.hip, hip: [-6, -3, 0], pelvis: [0, 0, -6], waist: [-4, 0, 10], head: [-8, 0, -8] },
    { t: 5.6, head: [-6, 0, -10] },
  ]),
  // A circle with her right hand, and at one second the boxes fly off.
  'pose_shifa-pose_shifa': gesture(5, [
    { t: 0.5, armR: aim([0.6, -0.4, 0.6], [-0.2, -0.3, 0.9], { grip: 0.5 }), armL: ARM.hip, hip: [-3, -5, 0], waist: [8, 10, 4], head: [6, 0, 0] },
    { t: 1, flow: true, armR: aim([0.75, 0.45, 0.3], [0.4, 0.85, 0.3], { grip: 0.5 }), waist: [-4, -4, 6], hip: [-3, -1, 0] },
    { t: 1.4, flow: true, armR: aim([0.45, 0.85, 0.2], [-0.2, 0.97, 0.2], { grip: 0.5 }), waist: [-6, 0, 0] },
    { t: 2, move: 0.5, armR: aim([0.45, 0.2, 0.87], [0.3, 0.2, 0.93], { palm: PALM.down, wrist: 10 }), armL: aim([0.8, -0.4, -0.4], [0.8, -0.3, -0.2], { wrist: 25 }), hip: [3, -5, 5], pelvis: [4, 8, 0], waist: [8, 14, -4], head: [-4, -8, 4], footR: foot(8, 12, 14) },
    { t: 3.5, armR: aim([0.5, 0.35, 0.8], [0.4, 0.5, 0.77], { palm: PALM.up, wrist: 10 }), head: [-10, -8, 6] },
  ]),
  'pose_sikao-pose_sikao': gesture(8, [
    { t: 1, armL: chin, armR: ARM.carry, hip: [-4, -2, 0], pelvis: [0, 0, -4], waist: [2, -6, 5], head: [-8, -14, -10] },
    { t: 3, head: [-14, 16, 10], hip: [4, -2, 0], pelvis: [0, 0, 4], waist: [2, 6, -5] },
    { t: 3.5, footL: foot(6.5, 0, 10), footR: foot(7.5, 2, 18) },
    { t: 4, footR: free(7, 2.5, 2, -14, 18) },
    { t: 4.4, move: 0.3, footR: foot(7.5, 2, 18) },
    { t: 4.9, move: 0.3, footR: free(7, 2.5, 2, -14, 18) },
    { t: 5.3, move: 0.3, footR: foot(7.5, 2, 18) },
    { t: 6, head: [-10, -12, -9], waist: [2, -4, 4], hip: [-4, -2, 0] },
  ]),
  // "That one!": a finger goes up, then she looks at the bubble over her head.
  'pose_sikao-pose_xuanze': gesture(7, [
    { t: 0.8, armL: chin, armR: ARM.carry, hip: [0, -5, 0], waist: [8, 0, 0], head: [10, 0, 0] },
    { t: 1.6, move: 0.5, armR: reach([24, 136, 15], { grip: 0.7, palm: PALM.in, elbow: [1, -1, 0] }), armL: ARM.hip, hip: [0, 1, 0], waist: [-6, 0, 0], head: [-8, 0, 8], footL: foot(6.5, 0, 10, 26), footR: foot(7.5, 2, 18, 26) },
    { t: 2.4, footL: foot(6.5, 0, 10), footR: foot(7.5, 2, 18), ...nice(1), armR: aim([0.7, 0.6, 0.3], [0.6, 0.75, 0.25], { palm: PALM.up, wrist: 15 }), head: [-14, -16, 6] },
    { t: 4, head: [-2, 0, 10] },
    { t: 5, head: [-14, -16, 6], armR: aim([0.7, 0.65, 0.3], [0.55, 0.8, 0.2], { palm: PALM.up, wrist: 22 }) },
  ]),
  // Both fists gather the good mood; the right hand throws it at nine tenths of a second.
  'pose_gongji-pose_gongji02': gesture(
    6,
    [
      { t: 0.8, armL: reach([4, 108, 18], { palm: PALM.in, elbow: [1, 0, 0] }), armR: reach([13, 108, 8], { palm: PALM.in, elbow: [1, 0, -0.3] }), hip: [-4, -11, -5], pelvis: [4, -22, 0], waist: [8, -22, 0], head: [0, 36, 0], move: 0.7 },
      { t: 1.4, armR: aim([0.8, 0.3, -0.4], [0.4, 0.9, -0.1], { palm: PALM.up }), armL: aim([0.4, 0, 0.9], [0.2, 0.1, 0.95]), move: 0.65 },
      { t: 1.9, move: 0.45, armR: aim([0.35, 0.15, 0.92], [0.1, 0.2, 0.97], { palm: PALM.front, wrist: 40 }), armL: aim([0.75, -0.3, -0.55], [0.6, -0.5, -0.3]), hip: [4, -8, 8], pelvis: [4, 14, 0], waist: [12, 26, 0], head: [-4, -30, 0] },
      { t: 3.2, armR: aim([0.4, 0.3, 0.87], [0.2, 0.45, 0.87], { palm: PALM.front, wrist: 40 }), hip: [4, -6, 7] },
      { t: 4.4, arms: reach([7, 112, 16], { grip: 0.85 }), hip: [0, -4, 0], pelvis: [0, -10, 0], waist: [2, 0, 0], head: [0, 10, 0] },
    ],
    { from: BRAVE },
  ),
  // Three poses for the board of the best.
  'pose_phb-phb01': gesture(7, [
    { t: 1, ...onHips, ...nice(1), footR: foot(15, 4, 30) },
    { t: 3, armL: BY_CHEEK, head: [0, 0, -10] },
    { t: 5, armL: ARM.hip, armR: aim([0.6, 0.7, 0.3], [0.3, 0.9, 0.3], { palm: PALM.front, wrist: 15 }), head: [-4, 0, 8] },
  ]),
  'pose_phb-phb02': gesture(7, [
    { t: 0.7, hip: [0, -6, 0], waist: [8, 0, 0], arms: reach([4, 106, 18]) },
    ...turn(0.6, 2, 0, 360),
    { t: 0.9, ...TIPS, move: 0.4 },
    { t: 2.3, move: 0.4, footL: foot(7, 0, 12), footR: foot(5, 15, 6, 34), arms: ARM.skirt, hip: [3, -4, -3], waist: [2, 0, -4], head: [0, 0, 8] },
    { t: 3.6, move: 0.9, arms: ARM.skirtUp, hip: [3, -15, -5], pelvis: [4, 0, 0], waist: [14, 0, -3], head: [18, 0, 6] },
    { t: 5, hip: [3, -4, -2], pelvis: [0, 0, 3], waist: [0, 0, -4], head: [0, 0, 9] },
  ]),
  'pose_phb-phb03': gesture(7, [
    { t: 1.2, hop: 8, footL: foot(12, 0, 22), footR: foot(12, 0, 22), armL: vee, armR: ARM.carry, hip: [5, -4, 0], pelvis: [0, 0, 5], waist: [-4, 0, -10], head: [-6, 0, 8] },
    { t: 3, armR: vee, armL: ARM.hip, hip: [-5, -4, 0], pelvis: [0, 0, -5], waist: [-4, 0, 10], head: [-6, 0, -8] },
    { t: 4.6, armL: cheek, armR: BY_CHEEK, hip: [0, -3, 0], pelvis: [0, 0, 0], waist: [2, 0, 0], head: [2, 0, 8], footL: foot(7, 0, -4), footR: foot(7, 0, -4) },
  ]),
  // New hair: fingers through it, a shake of the head.
  'pose_zjm_tou-pose_zjm_tou01': gesture(6, [
    { t: 1, arms: reach([14, 142, 3], { palm: PALM.in, elbow: [1, -0.3, -0.1] }), hip: [0, -3, 0], waist: [4, 0, 0], head: [8, 0, 0] },
    { t: 2, move: 0.6, arms: aim([0.9, 0.25, -0.1], [0.8, 0.5, -0.3], { palm: PALM.up, wrist: 20 }), head: [-14, 22, 6], waist: [-6, 8, 0], hip: [3, -1, 0] },
    { t: 2.7, head: [-4, -26, -6], waist: [-4, -8, 0], hip: [-3, -1, 0] },
    { t: 3.6, armR: reach([14, 136, 6], { palm: PALM.in, elbow: [1, -0.6, 0] }), armL: ARM.hip, ...nice(1) },
  ]),
  // Joins the contest: salutes, then stands as tall as she can.
  'pose_zjm_body-pose_zjm_body01': gesture(7, [
    { t: 0.8, hip: [0, -7, 0], waist: [10, 0, 0], head: [8, 0, 0], arms: reach([6, 108, 16], { grip: 0.8 }) },
    { t: 1.7, hop: 9, footL: foot(11, 0, 20), footR: foot(11, 0, 20), armR: aim([0.4, 0.9, 0.1], [0.15, 0.98, 0.1], { grip: 0.9 }), armL: ARM.hip, hip: [0, -2, 0], waist: [-8, 0, 0], head: [-10, 0, 0] },
    { t: 3.4, ...onHips, ...nice(-1) },
    { t: 5, armL: BY_CHEEK, ...nice(1) },
  ]),
  // New dress: looks down at it and lets the skirt swing.
  'pose_zjm_body-pose_zjm_body02': gesture(6, [
    { t: 0.9, arms: ARM.skirt, hip: [0, -4, 0], pelvis: [0, 0, 0], waist: [6, 0, 0], head: [18, 0, 0] },
    { t: 1.8, pelvis: [0, 24, 4], hip: [4, -4, 0], waist: [2, -10, 0], head: [12, 10, 6] },
    { t: 2.6, pelvis: [0, -24, -4], hip: [-4, -4, 0], waist: [2, 10, 0], head: [12, -10, -6] },
    { t: 3.4, pelvis: [0, 20, 4], hip: [4, -4, 0], waist: [0, -8, 0], head: [0, 6, 6] },
    { t: 4.4, ...nice(-1), arms: ARM.skirtUp },
  ]),
  // New shoes: one heel, the other heel, tap tap.
  'pose_zjm_jiao-pose_zjm_jiao01': gesture(7, [
    { t: 1, footR: free(9, 5, 20, -26, 16), hip: [5, -5, -3], pelvis: [0, 0, 4], waist: [12, -6, -4], head: [24, -12, 0], armL: ARM.soft, armR: ARM.carry },
    { t: 1.7, move: 0.4, footR: free(11, 5, 20, -26, 44) },
    { t: 2.4, move: 0.4, footR: free(9, 5, 20, -26, 8) },
    { t: 3.2, footR: foot(8, 0, 16) },
    { t: 4.1, footL: free(8, 26, -16, 60), hip: [-5, -1, 0], pelvis: [0, 0, -5], waist: [0, 16, 8], head: [16, 34, -6], armL: aim([0.6, -0.7, -0.35], [0.4, -0.85, -0.4]), armR: ARM.wide },
    { t: 5.6, footL: foot(6.5, 0, 10), ...onHips, hip: [2, -1, 0], waist: [0, 0, -4], head: [0, 0, 8] },
  ]),
  // New wings: turns her back to us and looks over the shoulder.
  'pose_huanzhuang_beibu-pose_huanzhuang_beibu': gesture(8, [
    ...turn(0.3, 1.6, 0, 138),
    ...shuffle(0.6, 1.4),
    ...settle(1.7),
    { t: 2.2, hip: [5, -1, 0], pelvis: [0, 0, 5], waist: [-4, -28, -6], head: [-2, -98, 8], ...onHips },
    { t: 3.4, arms: aim([0.9, -0.1, -0.2], [0.9, 0.1, -0.1], { wrist: 20 }), waist: [-8, -26, 0], head: [-4, -98, 10] },
    { t: 4.6, armL: ARM.hip, armR: ARM.carry, waist: [-4, -28, 6], head: [-2, -98, 2], hip: [-5, -1, 0], pelvis: [0, 0, -5] },
    { t: 5.2, head: [0, -60, 0], waist: [0, -10, 0], hip: [0, -2, 0], pelvis: [0, 0, 0] },
    ...turn(5.2, 6.6, 138, 360),
    ...shuffle(5.4, 6.6, 0.3),
    ...settle(6.8),
    { t: 6.4, waist: [0, 0, 0], head: [0, 10, 0], arms: ARM.wide },
  ]),
  'pose_huanzhuang_ershi-pose_huanzhuang_ershi': gesture(6, [
    { t: 1, armL: reach([14, 137, 4], { palm: PALM.in, grip: 0.3, elbow: [1, -0.7, 0] }), armR: ARM.carry, hip: [-5, -2, 0], pelvis: [0, 0, -5], waist: [0, -6, 6], head: [0, -24, 10] },
    { t: 2, head: [2, -20, 16] },
    { t: 3, armR: reach([14, 137, 4], { palm: PALM.in, grip: 0.3, elbow: [1, -0.7, 0] }), armL: ARM.hip, hip: [5, -2, 0], pelvis: [0, 0, 5], waist: [0, 6, -6], head: [0, 24, -10] },
    { t: 4, head: [2, 20, -16] },
  ]),
  'pose_huanzhuang_shoushi-pose_huanzhuang_shoushi': gesture(6, [
    { t: 1, armR: aim([0.45, -0.1, 0.88], [0.25, 0.25, 0.93], { palm: PALM.down, wrist: 30 }), armL: ARM.hip, hip: [4, -2, -2], pelvis: [0, 0, 4], waist: [-2, 6, -5], head: [6, -12, 8] },
    { t: 2.2, armR: aim([0.45, 0, 0.88], [0.2, 0.5, 0.84], { palm: PALM.back, wrist: 10 }), head: [2, -10, -8] },
    { t: 3.4, armR: aim([0.55, 0.5, 0.65], [0.35, 0.85, 0.4], { palm: PALM.front, wrist: 25 }), ...nice(1), head: [-6, -12, 8] },
    { t: 4.4, armR: reach([19, 120, 17], { palm: PALM.back, elbow: [0.8, -1, 0] }) },
  ]),
  'pose_huanzhuang_jingshi-pose_huanzhuang_jingshi': gesture(6, [
    { t: 1, armR: reach([5, 117, 11], { palm: PALM.back, elbow: [1, -0.6, 0.1] }), armL: ARM.soft, hip: [3, -1, 0], waist: [-6, 0, -4], head: [-12, 0, 6] },
    { t: 2, head: [14, 0, -4], waist: [2, 0, 0] },
    { t: 3, head: [-10, 14, 8], waist: [-8, 6, -5] },
    { t: 4, head: [-8, -14, 8], waist: [-8, -6, -5], arms: reach([6, 116, 11], { palm: PALM.back, elbow: [1, -0.6, 0.1] }) },
  ]),
  // Onto the contest stage from her right; toes come down at 6, 25 and 47 thirtieths of a second. Her right arm hangs:
  // what it carries would pass before her face.
  'move_zbs-zbs_come': gesture(
    6,
    [
      { t: 0, turn: 78, at: [-98, -6], footL: foot(5, -24, 6, 20), footR: free(5, 8, 14, -10, 6), hip: [0, -3, 0], pelvis: [0, 0, 0], waist: [3, -10, 0], head: [0, -40, 0], arms: ARM.soft },
      { t: 0.4, move: 0.4, footR: foot(5, 18, 6) },
      { t: 1.5, flow: true, at: [-52, -3] },
      { t: 0.4, flow: true, hip: [-2, -5, 0] },
      { t: 1, flow: true, hip: [0, 3, 0], armL: aim([0.5, -0.7, 0.5], [0.3, -0.2, 0.93], { wrist: 20 }), armR: aim([0.5, -0.75, -0.45], [0.45, -0.85, -0.2], { wrist: 20 }), head: [0, -46, 6] },
      { t: 1.667, move: 1.25, footL: foot(5, 17, 6) },
      { t: 1.667, flow: true, hip: [2, -5, 0] },
      { t: 2.3, flow: true, hip: [0, 3, 0], armR: aim([0.3, -0.92, -0.1], [0.25, -0.95, 0.1], { wrist: 20 }), armL: aim([0.5, -0.75, -0.45], [0.45, -0.85, -0.2], { wrist: 20 }), head: [0, -50, -6] },
      { t: 3.1, flow: true, at: [0, 0] },
      { t: 2.4, turn: 78 },
      { t: 3.133, move: 1.4, footR: { ...foot(7.5, 2, 18), ahead: 0.7 } },
      { t: 3.4, move: 1, turn: 0 },
      { t: 3.133, hip: [-2, -5, 0], move: 0.6 },
      { t: 3.9, move: 0.78, footL: foot(6.5, 0, 10) },
      { t: 3.7, move: 0.5, head: [0, 0, 0], hip: [0, -3, 0], waist: [0, 0, 0] },
      { t: 4.5, armR: aim([0.8, 0.5, 0.15], [0.6, 0.8, 0.25], { palm: PALM.front, wrist: 25 }), armL: ARM.hip, ...nice(1) },
      { t: 5, armR: aim([0.8, 0.5, 0.15], [-0.1, 0.98, 0.3], { palm: PALM.front, wrist: -15 }) },
    ],
  ),
  // Waves good-bye and skips off to her left.
  'move_zbs-zbs_out': {
    ...gesture(6, []),
    keys: [
      { t: 0, ...IDLE },
      { t: 0.9, armR: aim([0.8, 0.5, 0.15], [0.7, 0.78, 0.25], { palm: PALM.front, wrist: 25 }), head: [0, 0, 8] },
      { t: 1.4, armR: aim([0.8, 0.5, 0.15], [-0.15, 0.98, 0.3], { palm: PALM.front, wrist: -20 }) },
      { t: 1.4, turn: 0, at: [0, 0] },
      { t: 1.8, move: 0.45, footL: { ...foot(5, 4, 14), ahead: 0.15 } },
      { t: 2.3, move: 0.45, footR: foot(5, 2, 8) },
      { t: 2.1, move: 0.7, turn: 82, arms: ARM.soft, head: [0, -30, 0], hip: [0, -4, 0], pelvis: [0, 0, 0], waist: [4, 0, 0] },
      ...[0, 1, 2, 3, 4].map((i): Key => {
        // Even passes lift the right foot and land on the left, odd ones swap them: pass 0 gives
        // up footR and down footL, pass 1 the reverse. This follows on from the steps before,
        // where footR was the last to be set down, at 2.3. `as const` keeps the names as literal
        // types, where a plain array would widen them to string. The list these keys belong to
        // replaces the one from gesture(6, []), because it stands after the spread, so it has to
        // bring its own start, IDLE at 0, and it ends at [210, 0] instead of the middle.
        const [up, down] = i % 2 ? (['footL', 'footR'] as const) : (['footR', 'footL'] as const);
        // The skips fall 0.8 apart, at 2.8, 3.6, 4.4, 5.2 and 6, and a move of 0.6 leaves 0.2
        // between them. The key after them carries her to 210 by 6.2 with a move of 4.4, so she is
        // under way from 1.8 through all five; another pass or a wider gap means changing that key
        // too. Arms swing against the legs: on pass 0 the right foot is up, the left arm points
        // forward with 0.5 and 0.8, and the right points back with -0.45 and -0.3. Pass 1 alone
        // turns the head to -50, the others to -10.
        return { t: 2.8 + i * 0.8, hop: 6, move: 0.6, [down]: foot(4, 2, 6), [up]: free(6, 22, 14, 34), waist: [4, i % 2 ? 12 : -12, 0], head: [0, i === 1 ? -50 : -10, 0], armL: aim([0.5, -0.75, i % 2 ? -0.45 : 0.5], [0.4, -0.5, i % 2 ? -0.3 : 0.8], { wrist: 20 }), armR: aim([0.5, -0.75, i % 2 ? 0.5 : -0.45], [0.4, -0.5, i % 2 ? 0.8 : -0.3], { wrist: 20 }) };
      }),
      { t: 6.2, move: 4.4, at: [210, 0] },
    ],
  },
  // The parcel is open: light! She wakes, looks over her shoulder and turns round.
  'pose_zjm_xinshou-xinshou_zhuanshen': gesture(
    7,
    [
      { t: 0, ...ASLEEP },
      { t: 1, head: [-10, 0, 0], waist: [-2, 0, 0], hip: [0, -1, 0] },
      { t: 2.2, head: [0, 62, 6], waist: [0, 22, 0], arms: reach([7, 113, 14], { palm: PALM.back, elbow: [1, -0.5, 0.1] }) },
      ...turn(2.6, 4.4, 180, 360),
      ...shuffle(2.9, 4.3),
      { t: 4.2, head: [0, 10, 0], waist: [0, 0, 0], arms: aim([0.8, -0.45, 0.3], [0.6, 0, 0.8], { palm: PALM.up }) },
      { t: 5, head: [-14, -18, 4], waist: [-4, -4, 0] },
      { t: 5.8, head: [0, 0, 6], ...together(0, 118, 13, { grip: 0.6, palm: PALM.in, elbow: [1, -0.6, 0] }), footL: { ...FEET.footL } },
      { t: 5.2, move: 0.5, footR: { ...FEET.footR } },
      { t: 6.3, move: 0.6, arms: ARM.ready, head: [0, 0, 0] },
    ],
    { from: STANCE },
  ),
  // Her first dance: a step, a clap, a whirl.
  'dance_xiandai-dance_xiandai03': dance(8, [
    { t: 1, at: [9, 0], footL: foot(10, 0, 18), arms: aim([0.85, -0.1, 0.3], [0.7, 0.5, 0.4], { wrist: 20 }), hip: [6, -5, 0], pelvis: [0, 0, 6], waist: [0, 0, -9], head: [0, 0, 8] },
    { t: 2, footR: foot(3, 6, 6, 34), ...together(0, 124, 20, { palm: PALM.in, elbow: [1, -0.3, 0] }), hip: [6, -2, 0] },
    { t: 3, at: [-9, 0], footR: foot(10, 0, 18), arms: aim([0.85, -0.1, 0.3], [0.7, 0.5, 0.4], { wrist: 20 }), hip: [-6, -5, 0], pelvis: [0, 0, -6], waist: [0, 0, 9], head: [0, 0, -8] },
    { t: 4, footL: foot(3, 6, 6, 34), ...together(0, 124, 20, { palm: PALM.in, elbow: [1, -0.3, 0] }), hip: [-6, -2, 0] },
    { t: 4.6, at: [0, 0], ...TIPS, hip: [0, -2, 0], pelvis: [0, 0, 0], waist: [0, 0, 0], head: [0, 0, 0] },
    ...turn(4.6, 6.3, 0, 720),
    { t: 5.4, arms: aim([0.8, 0.6, 0.15], [-0.22, 0.96, 0.1], { palm: PALM.in }) },
    { t: 6.7, move: 0.4, footL: foot(10, 0, 18), footR: foot(10, 0, 18), arms: vee, hip: [0, -6, 0], waist: [-4, 0, 0] },
  ]),
};
