/** One pose for each suit, after what it is about. */
import type { Key } from '../move';
import { type Arm, aim, foot, free, PALM, reach, together } from '../pose';
import { settle, shuffle, TIPS, turn } from './footwork';
import { ARM, type BodyClip, gesture } from './stance';

/**
 * Both arms in a round frame over her head. The first direction leads out and up, the second comes
 * back inwards (x is -0.22) and so closes the circle; with a positive x there the arms would open
 * into a V. One value serves both arms through `arms`, since x counts outwards on either side. The
 * dance steps in turns.ts keep a constant of their own with the same numbers, so a change here
 * does not reach them.
 */
const crown = aim([0.8, 0.6, 0.15], [-0.22, 0.96, 0.1], { palm: PALM.in, wrist: -20 });
/** A hand that paddles before her shoulder, up or down; her elbows stay bent. */
const fin = (up: number): Arm =>
  up > 0
    ? aim([0.7, -0.6, 0.35], [0.3, 0.78, 0.55], { palm: PALM.front, wrist: 24 })
    : aim([0.66, -0.72, 0.2], [0.5, -0.1, 0.86], { palm: PALM.down, wrist: 24 });

/**
 * The keys leave out the way in and out, because gesture() frames them: IDLE at 0, then the right
 * foot, the body and the left foot come home. In suit1004 her last right step is at 6, so that
 * foot is home at max(7.5, 6.4) = 7.5, the body at 7.88 and the left foot at 8. Where one foot is
 * lifted, hip x leans over the other: positive is her left leg, so a free right foot goes with 5
 * and a free left foot with -5. Keys may stand out of time order, but the last `turn` in the list
 * decides where she comes home.
 */
export const suits: Record<string, BodyClip> = {
  // Rose waltz: one round in an invisible arm, then a deep curtsey.
  'pose_suit-suit1001': gesture(8, [
    { t: 0.8, armL: aim([0.85, 0.1, 0.5], [0.2, 0.35, 0.9], { palm: PALM.down }), armR: aim([0.92, 0.1, 0.35], [0.9, 0.25, 0.35], { palm: PALM.up }), hip: [0, -2, 0], pelvis: [0, 0, 0], waist: [-6, 0, 5], head: [-2, -16, -6] },
    ...turn(1, 3.6, 0, 360),
    ...shuffle(1.3, 3.4),
    ...settle(3.8),
    { t: 4.2, footR: foot(4, -14, 20, 30), arms: ARM.skirtUp, hip: [0, -3, 0] },
    { t: 5.2, move: 0.9, hip: [0, -17, -3], pelvis: [4, 0, 0], waist: [14, 0, 0], head: [16, 0, 6], arms: ARM.skirt },
    { t: 6.5, hip: [2, -1, 0], pelvis: [0, 0, 2], waist: [-2, 0, -4], head: [0, 0, 7] },
  ]),
  // Picnic day: sniffs the air, finds the best place, waves us over.
  'pose_suit-suit1002': gesture(8, [
    { t: 1.2, arms: aim([0.8, -0.4, -0.3], [0.8, -0.3, -0.1], { wrist: 20 }), waist: [-12, 0, 0], head: [-18, 0, 0], hip: [0, 0, 2], footL: foot(6.5, 0, 10, 24), footR: foot(7.5, 2, 18, 24) },
    { t: 2.6, armR: reach([10, 148, 12], { palm: PALM.down, elbow: [1, 0.1, 0.1], wrist: -10 }), armL: ARM.hip, footL: foot(6.5, 0, 10), footR: foot(14, 2, 30), waist: [2, -14, 4], head: [0, -26, 0], hip: [-4, -2, 0] },
    { t: 3.8, head: [0, 26, 0], waist: [2, 10, -4], hip: [4, -2, 0] },
    { t: 4.8, armR: aim([0.7, 0.45, 0.5], [0.5, 0.8, 0.3], { palm: PALM.front, wrist: 20 }), head: [0, 0, 8], waist: [0, 0, -6] },
    { t: 5.3, armR: aim([0.7, 0.45, 0.5], [-0.1, 0.8, 0.5], { palm: PALM.back, wrist: -25 }) },
    { t: 5.8, armR: aim([0.7, 0.45, 0.5], [0.5, 0.8, 0.3], { palm: PALM.front, wrist: 20 }) },
    { t: 6.3, armR: aim([0.7, 0.45, 0.5], [-0.1, 0.8, 0.5], { palm: PALM.back, wrist: -25 }) },
  ]),
  // Starry ballet: fifth position, up on her toes, and one leg behind her like a tail of light.
  'pose_suit-suit1003': gesture(8, [
    { t: 1, footL: foot(3, 4, 44), footR: foot(3, -5, 44), arms: aim([0.6, -0.6, 0.5], [-0.4, -0.5, 0.76], { palm: PALM.back }), hip: [0, -7, 0], pelvis: [0, 0, 0], waist: [0, 0, 0], head: [4, 0, 6] },
    { t: 2.2, move: 0.9, arms: crown, footL: foot(2, 3, 34, 46), footR: foot(2, -3, 34, 46), hip: [0, 0, 0], waist: [-4, 0, 0], head: [-6, 0, 0] },
    { t: 4, move: 1.1, footL: free(1, 0, 2, 0, 20), footR: free(5, 56, -64, 84, 20), hip: [2, -3, 6], pelvis: [22, -10, 0], waist: [-14, 0, 0], head: [-8, 0, 0], armL: aim([0.35, 0.35, 0.87], [0.15, 0.4, 0.9], { palm: PALM.down }), armR: aim([0.93, 0.1, -0.3], [0.93, 0.15, -0.25], { palm: PALM.down }) },
    ...turn(2.8, 4, 0, -62),
    { t: 5.4, head: [-12, 0, 4] },
    ...turn(5.8, 7, -62, 0),
    { t: 6.7, move: 1, footR: { ...foot(7.5, 2, 18), ahead: 0.4 }, hip: [0, -3, 0], pelvis: [0, 0, 0], waist: [0, 0, 0], arms: ARM.wide },
  ]),
  // Puddle expert: looks at it, measures, jumps right in.
  'pose_suit-suit1004': gesture(8, [
    { t: 1, armL: ARM.hip, armR: ARM.carry, head: [26, 0, 0], waist: [12, 0, 0], hip: [0, -3, -2] },
    { t: 2, footR: free(7, 5, 16, 24, 10), hip: [5, -3, -2], pelvis: [0, 0, 4] },
    { t: 2.6, move: 0.4, footR: foot(7.5, 2, 18), hip: [0, -8, 0], pelvis: [0, 0, 0], arms: aim([0.5, -0.7, -0.5], [0.4, -0.8, -0.3]) },
    { t: 4, hop: 22, at: [0, 12], footL: foot(11, 0, 24), footR: foot(11, 0, 24), arms: aim([0.75, 0.55, 0.2], [0.6, 0.75, 0.2], { palm: PALM.front }), hip: [0, -7, 0], waist: [4, 0, 0], head: [8, 0, 0] },
    { t: 4.8, move: 0.4, footL: free(11, 12, 2, 20, 24), hip: [-5, -4, 0] },
    { t: 5.2, move: 0.3, footL: foot(11, 0, 24), hip: [0, -7, 0] },
    { t: 5.6, move: 0.4, footR: free(11, 12, 2, 20, 24), hip: [5, -4, 0] },
    { t: 6, move: 0.3, footR: foot(11, 0, 24), hip: [0, -7, 0], head: [-6, 0, 9], arms: ARM.up },
    { t: 7, at: [0, 0], footL: foot(7, 0, 12) },
  ]),
  // Kite captain: holds the string, leans against the wind, points the way.
  'pose_suit-suit1005': gesture(8, [
    { t: 1, footR: foot(14, -8, 34), armL: aim([0.4, 0.5, 0.75], [0.15, 0.75, 0.62], { grip: 0.9 }), armR: reach([2, 116, 20], { grip: 0.9, elbow: [1, -0.3, 0] }), hip: [-5, -6, -5], pelvis: [0, 10, 0], waist: [-12, 4, 4], head: [-22, 12, 0] },
    { t: 2.2, move: 0.9, hip: [-2, -3, -1], waist: [-4, 4, -2], armL: aim([0.4, 0.6, 0.7], [0.2, 0.85, 0.5], { grip: 0.9 }) },
    { t: 3.4, move: 0.9, hip: [-6, -8, -7], waist: [-16, 4, 6], armL: aim([0.4, 0.4, 0.82], [0.1, 0.65, 0.75], { grip: 0.9 }) },
    { t: 4.2, flow: true, armR: aim([0.95, -0.25, 0.2], [0.8, 0.1, 0.6], { grip: 0.8 }) },
    { t: 5, move: 0.8, footL: foot(9, 6, 8), armR: aim([0.45, 0.45, 0.77], [0.4, 0.5, 0.77], { grip: 0.6, palm: PALM.in }), armL: ARM.hip, hip: [2, -4, 4], pelvis: [0, 8, 3], waist: [-4, 6, -6], head: [-8, -8, 4] },
    { t: 6.4, head: [-2, 0, 8] },
  ]),
  // Little pastry cook: stirs, tastes with one finger. Mmh!
  'pose_suit-suit1006': gesture(8, [
    { t: 1, armL: reach([4, 103, 20], { palm: PALM.up, elbow: [1, -0.3, 0] }), armR: reach([2, 112, 22], { grip: 0.9, palm: PALM.in }), head: [16, 0, 0], waist: [4, 0, 0], hip: [0, -3, 0] },
    ...Array.from({ length: 7 }, (_, i): Key => {
      // A third of a circle for each key. The seven keys run from i = 0 to 6, so the angle ends at
      // 4π: two whole rounds, with the last key back on the point where the first one began. Three
      // points are the fewest that still go round, since with two the sine would be zero each time
      // and the spoon would just slide to and fro. Another divisor needs another length too: for
      // four points to a round and two rounds, the array must hold nine keys, or the stirring
      // stops partway through a circle.
      const angle = (i * Math.PI * 2) / 3;
      // The hand circles with radius 4 around [1, 112, 22] and stays at one height. At i = 0 it is
      // at x 5, z 22; at i = 1 at x -1, z about 25.5; at i = 2 at x -1, z about 18.5. The keys are
      // 0.3 beats apart, from 1.3 to 3.1, so one round takes 0.9 beats and the tasting at 4.2 has
      // time to follow. Her hips sway with the same cosine, 3 and then -1.5, so body and spoon
      // keep together. No left arm is named here: it keeps holding the bowl as set at beat 1.
      return { t: 1.3 + i * 0.3, flow: true, armR: reach([1 + 4 * Math.cos(angle), 112, 22 + 4 * Math.sin(angle)], { grip: 0.9, palm: PALM.in }), hip: [3 * Math.cos(angle), -3, 0] };
    }),
    { t: 4.2, armL: reach([7, 126, 16], { grip: 0.7, palm: PALM.back, elbow: [1, -0.8, 0] }), armR: ARM.soft, head: [6, 0, 0] },
    { t: 5.2, armL: { ...reach([10, 128, 11], { palm: PALM.in, elbow: [0.8, -1, 0.2], wrist: 10 }), shrug: 14 }, armR: ARM.carry, head: [-8, 0, 10], waist: [-2, 0, -5], hip: [4, 0, 0], footL: foot(6.5, 0, 10, 26), footR: foot(7.5, 2, 18, 26) },
    { t: 6.6, footL: foot(6.5, 0, 10), footR: foot(7.5, 2, 18), head: [0, 0, -8], waist: [0, 0, 4], hip: [-3, -1, 0] },
  ]),
  // Keeper of the moon: turns a very big key, hushes, bows.
  'pose_suit-suit1007': gesture(8, [
    { t: 1.1, ...together(0, 114, 26, { grip: 1, palm: PALM.in, elbow: [1, -0.2, 0] }), hip: [0, -4, 0], waist: [4, 0, 0], head: [6, 0, 0] },
    { t: 2.3, move: 0.9, armL: reach([2, 108, 26], { grip: 1, elbow: [1, -0.4, 0] }), armR: reach([10, 122, 24], { grip: 1, elbow: [1, 0.2, 0] }), waist: [4, 6, 14], hip: [-4, -5, 0], head: [4, 0, 8] },
    { t: 3.5, armL: reach([5, 128, 15], { grip: 0.8, palm: PALM.in, elbow: [0.8, -1, 0] }), armR: ARM.soft, waist: [6, 0, 0], hip: [0, -3, 0], head: [4, 16, 4] },
    { t: 4.5, head: [4, -16, -4] },
    { t: 5.7, move: 0.9, armR: reach([2, 105, 14], { palm: PALM.back }), armL: aim([0.85, -0.35, -0.25], [0.85, -0.2, -0.2], { wrist: 20 }), footL: foot(6, -10, 20), pelvis: [14, 0, 0], waist: [24, 0, 0], head: [24, 0, 0], hip: [0, -7, -3] },
    { t: 6.8, pelvis: [0, 0, 0], waist: [0, 0, 0], head: [0, 0, 6], hip: [0, -2, 0], footL: foot(6.5, 0, 10) },
  ]),
  // Old record: finger on the needle, then the twist.
  'pose_suit-suit1008': gesture(8, [
    { t: 1, armR: reach([8, 114, 24], { grip: 0.7, palm: PALM.down, elbow: [1, 0, 0] }), armL: ARM.hip, head: [14, -8, 0], waist: [6, -4, 0], hip: [0, -3, 0] },
    { t: 1.7, move: 0.4, armR: reach([8, 108, 24], { grip: 0.7, palm: PALM.down, elbow: [1, 0, 0] }) },
    ...[0, 1, 2, 3, 4].map((i): Key => {
      // Even swings go to one side and odd ones to the other: 1, -1, 1, -1, 1. The value is a
      // plain sign that the next line multiplies into feet, pelvis, waist and head, so it must
      // stay 1 or -1. A zero would take all the twist out of her and still pick the arms of the
      // second case.
      const side = i % 2 ? -1 : 1;
      // Swings arrive at 2.6, 3.35, 4.1, 4.85 and 5.6. Each moves for 0.65 of the 0.75 beats
      // between them, which leaves a short stop at either end; the first sets off at 1.95, after
      // the needle is down at 1.7. Pelvis and waist take opposite signs, and that is what wrings
      // her body: 22 one way against 36 the other. The hips sink by 6, 10, 14, 6, 10, as i % 3
      // begins again at the fourth swing. The arms trade places with the side: one reaches before
      // her while the other goes back, so both cases must be changed as a pair.
      return { t: 2.6 + i * 0.75, move: 0.65, footL: foot(7, 0, 30 * side, 16), footR: foot(7, 0, -30 * side, 16), hip: [0, -6 - (i % 3) * 4, 0], pelvis: [0, 22 * side, 0], waist: [4, -36 * side, 0], head: [0, 0, 8 * side], armL: side > 0 ? reach([10, 108, 20], { grip: 0.6 }) : aim([0.75, -0.5, -0.4], [0.5, -0.4, 0.5], { grip: 0.6 }), armR: side > 0 ? aim([0.75, -0.5, -0.4], [0.5, -0.4, 0.5], { grip: 0.6 }) : reach([10, 108, 20], { grip: 0.6 }) };
    }),
    { t: 6.4, footL: foot(7, 0, 14), footR: foot(14, 2, 30), pelvis: [0, -4, 5], waist: [-2, 6, -8], hip: [6, -2, 0], armR: aim([0.7, 0.65, 0.2], [0.6, 0.78, 0.1], { grip: 0.6, palm: PALM.front }), armL: ARM.hip, head: [-4, -8, 8] },
  ]),
  // Mushroom expedition: climbs over a root, looks far, plants the stick. We are here!
  'pose_suit-suit1019': gesture(8, [
    { t: 0.8, move: 0.6, footR: free(8, 30, 16, 14, 12), hip: [4, -2, 0], armR: aim([0.75, -0.3, 0.5], [0.5, 0.2, 0.8], { grip: 1 }), armL: aim([0.8, -0.4, -0.2], [0.7, -0.3, 0.2]), waist: [6, 0, -4], head: [12, 0, 0] },
    { t: 1.5, move: 0.5, at: [0, 10], footR: foot(8, 8, 16), hip: [-4, -6, 4] },
    { t: 2.3, footL: foot(7, 6, 12), hip: [0, -2, 0] },
    { t: 3.2, armL: reach([10, 148, 12], { palm: PALM.down, elbow: [1, 0.1, 0.1], wrist: -10 }), armR: aim([0.8, -0.35, 0.45], [0.5, 0.3, 0.8], { grip: 1 }), head: [-4, 30, 0], waist: [0, 16, 0] },
    { t: 4.4, head: [-4, -30, 0], waist: [0, -16, 0] },
    { t: 5.4, armR: aim([0.6, 0.7, 0.3], [0.4, 0.88, 0.2], { grip: 1 }), armL: ARM.hip, hip: [-4, 0, 0], waist: [-8, 0, 6], head: [-10, 0, 0] },
    { t: 6.1, move: 0.35, armR: aim([0.7, -0.2, 0.7], [0.45, -0.1, 0.9], { grip: 1 }), hip: [-3, -7, 0], waist: [6, 0, 3], head: [0, 0, 8] },
    { t: 7, at: [0, 0], footR: foot(7.5, 2, 18) },
  ]),
  // Koi over the bridge: long soft fins, one turn in the current.
  'pose_suit-suit1020': gesture(
    8,
    [
      { t: 1, armL: fin(1), armR: fin(-1), hip: [5, -3, 0], pelvis: [0, 0, 5], waist: [0, 8, -10], head: [-4, 10, 6] },
      { t: 2, move: 1, armL: fin(-1), armR: fin(1), hip: [-5, -3, 0], pelvis: [0, 0, -5], waist: [0, -8, 10], head: [-4, -10, -6] },
      { t: 2.5, ...TIPS, move: 0.4 },
      ...turn(2.4, 4.8, 0, 360),
      { t: 3.2, move: 1, arms: fin(1), hip: [0, 0, 0], pelvis: [0, 0, 0], waist: [-4, 0, 0], head: [-6, 0, 0] },
      { t: 4.4, move: 1, arms: fin(-1) },
      ...settle(5),
      { t: 5.8, move: 1, ...together(0, 118, 18, { palm: PALM.in, elbow: [1, -0.4, 0] }), waist: [8, 0, 0], head: [10, 0, 0], hip: [0, -7, 0] },
      { t: 6.7, arms: fin(1), waist: [-4, 0, 0], head: [-4, 0, 6], hip: [0, -1, 0] },
    ],
    { drag: 0.3 },
  ),
};
