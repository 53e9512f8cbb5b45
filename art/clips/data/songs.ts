/** Steps for whole dances: one bar of four beats, two bars of three, and last poses. */
import type { Key } from '../move';
import { aim, type Arm, foot, free, PALM, reach, together } from '../pose';
import { beats, march, settle, shuffle, sideTouch, sway, TIPS, turn } from './footwork';
import { BY_CHEEK } from './idle';
import { ARM, type BodyClip, dance, STANCE } from './stance';

/**
 * The same numbers as vee in the poses file, but a separate constant, so a change here leaves the
 * poses as they were. It goes on both arms in pop08 and the second last pose, and on the left arm
 * alone in the first.
 */
const vee = aim([0.68, 0.7, 0.1], [0.68, 0.7, 0.1], { palm: PALM.front });
/**
 * Arms almost level and straight out to the sides. In pop01 it opens the arms between claps: open
 * at 1, clap at 2, open at 2.9, clap at 3.3. The last gap is just 0.4, which is why that clap has
 * a move of 0.3.
 */
const sweep = aim([0.95, 0.05, 0.3], [0.95, 0.1, 0.3], { palm: PALM.front, wrist: 15 });
/**
 * The second direction has -0.22 for its first number, so the forearm leans back in towards the
 * middle while it points up, and two such arms close over the head. Waltz02 raises one at a time,
 * left at 2.2 and right at 4.2, with second on the other arm.
 */
const crown = aim([0.8, 0.6, 0.15], [-0.22, 0.96, 0.1], { palm: PALM.in, wrist: -20 });
/**
 * The upper arm goes down and out, then the forearm comes forward and slightly in (-0.15), so both
 * arms together round off in front of her. It closes the arms during the whirl of pop07, and in
 * waltz01 and waltz07 it goes on one arm while the other is open.
 */
const ring = aim([0.75, -0.5, 0.5], [-0.15, -0.3, 0.95], { palm: PALM.back });
/**
 * The open arm of the waltz. Clips waltz03 to waltz08 all name it for both arms in their last arm
 * key, so they can follow one another without a jolt; a change here moves the end of all six.
 */
const second = aim([0.94, -0.15, 0.25], [0.85, -0.1, 0.5], { palm: PALM.front, wrist: 12 });
/**
 * Made by together, so it must be spread into a key and not given to arms. Pop08 spreads it first
 * and then writes hip, waist and head, which keeps those three as written there.
 */
const clap = together(0, 122, 20, { palm: PALM.in, elbow: [1, -0.4, 0] });
/**
 * Kept equal to cheek in the poses file by hand. Pop11 and the fifth last pose put it on the left
 * arm and BY_CHEEK on the right, so the two values should be tuned as a pair.
 */
const cheek = reach([10, 129, 11], { palm: PALM.in, elbow: [0.8, -1, 0.2], wrist: 12 });
/**
 * Up and out with a grip of 0.6. The first number is positive, so whichever arm gets it points to
 * its own side: the right in pop03 and the fourth last pose, the left in pop07.
 */
const point = aim([0.62, 0.72, 0.25], [0.6, 0.76, 0.2], { grip: 0.6, palm: PALM.front });
/**
 * The negative first numbers take the arm across the body and down. In pop03 the right arm goes
 * from point at 1 to this at 2 and back at 3, while the hip crosses from -8 to 7 and drops from -3
 * to -9.
 */
const pointLow = aim([-0.35, -0.6, 0.7], [-0.5, -0.6, 0.6], { grip: 0.6, palm: PALM.down });
/**
 * The fist ends at 30 in front, against 14 for guard, so a punch travels 16 forward and 6 up from
 * there.
 */
const punch = reach([8, 121, 30], { grip: 1, palm: PALM.down });
/**
 * The waiting fist of pop12. Both arms are set on each count, so one returns here as the other
 * strikes: left punches on 1, right on 2, left on 3, with the waist turning -14, 14, -14 along
 * with them.
 */
const guard = reach([9, 115, 14], { grip: 1, palm: PALM.in, elbow: [1, -1, 0] });

/**
 * Hands circle each other a quarter turn per step, 5 from a centre at height 116 and depth 19,
 * always half a circle apart. At i 0 the left is at [3, 116, 24] and the right at [3, 116, 14]; at
 * i 1 the left is at the top, 121, and the right at the bottom, 111. It is passed straight to map,
 * which hands it the beat and then the index, so the order of the parameters matters and a third
 * one would receive the whole array.
 */
const roll = (t: number, i: number): Key => {
  const angle = (i * Math.PI) / 2;
  const at = (turned: number): Arm => reach([3, 116 + 5 * Math.sin(angle + turned), 19 + 5 * Math.cos(angle + turned)], { grip: 0.8, palm: PALM.down, elbow: [1, 0.1, 0] });
  return { t, flow: true, armL: at(0), armR: at(Math.PI) };
};

/** Rise and fall of the waltz: down on one, up on two and three. */
const balance = (t: number, side: number): Key[] => {
  // The lead foot steps out to its own side and the hip follows: side 1 gives the left foot and a
  // positive shift, -1 the right foot and a negative one. Starting at 1 the keys fall at 1, 2 and
  // 2.9, and the second call at 3.4 gives 3.4, 4.4 and 5.3, inside the six beats. Hip height goes
  // -8, -1, -1. The closing foot touches behind at -7 before it settles at 6 beside her, and the
  // next call may then lead with it.
  const [lead, close] = side > 0 ? (['footL', 'footR'] as const) : (['footR', 'footL'] as const);
  return [
    { t, [lead]: foot(13, 0, 18), hip: [8 * side, -8, 0], pelvis: [0, 0, 5 * side], waist: [0, 0, -9 * side] },
    { t: t + 1, [close]: foot(1, -7, 20, 40), hip: [11 * side, -1, 0] },
    { t: t + 1.9, [close]: foot(6, 0, 14), hip: [5 * side, -1, 0] },
  ];
};

/**
 * Six beats for the two bars. The shared snap and drag stand before the spread, so a clip can
 * replace either through more; moved behind it, they would win over what the caller asked for.
 */
const waltz = (keys: Key[], more: Partial<BodyClip> = {}): BodyClip => dance(6, keys, { snap: 0.3, drag: 0.25, ...more });

/**
 * The last poses are built from a list, so their place in it makes the id: the first becomes
 * dance_final01, and moving one renames the rest. Places 0, 2 and 4 whirl on tiptoe from 0.4 to
 * 1.7 before the pose lands at 2; the others go straight to it. The optional number is a hop, 12
 * for the second and 6 for the fifth. At 4.5 the head looks away and at 6 it returns to the head
 * of the pose, while the hip is given again as a fresh copy, with STANCE for a pose that names
 * none.
 */
const steps: Record<string, BodyClip> = {
  'dance_pop-dance_pop01': dance(4, [
    ...sideTouch(1, 3.9),
    { t: 1, arms: sweep, head: [0, 8, 6] },
    { t: 2, move: 0.5, ...clap, head: [0, 0, 8] },
    { t: 2.9, arms: sweep, head: [0, -8, -6] },
    { t: 3.3, move: 0.3, ...clap },
  ]),
  'dance_pop-dance_pop02': dance(4, [...sway(0.5, 3.5, 6), ...beats(0.6, 3.1, 0.25).map(roll), { t: 1.5, head: [4, 14, 5] }, { t: 2.5, head: [4, -14, -5] }]),
  'dance_pop-dance_pop03': dance(4, [
    { t: 0.6, move: 0.5, footL: foot(13, 0, 18) },
    { t: 1, armR: point, armL: ARM.hip, hip: [-8, -3, 0], pelvis: [0, 0, -6], waist: [-4, -10, 10], head: [-8, -14, -6] },
    { t: 2, armR: pointLow, hip: [7, -9, 0], pelvis: [0, 0, 6], waist: [8, 14, -8], head: [10, 12, 4] },
    { t: 3, armR: point, hip: [-8, -3, 0], pelvis: [0, 0, -6], waist: [-4, -10, 10], head: [-8, -14, -6] },
  ]),
  'dance_pop-dance_pop04': dance(4, [
    { t: 0.5, armL: ARM.hip, armR: ARM.carry, footR: foot(11, 2, 24), move: 0.5 },
    ...[1, 1.5, 2, 2.5, 3, 3.4].map((t, i): Key => ({ t, move: 0.4, hip: [(i % 2 ? -1 : 1) * 8, -3 - (i % 3), 0], pelvis: [0, 0, (i % 2 ? -1 : 1) * 9], waist: [2, 0, (i % 2 ? 1 : -1) * 11], head: [0, 0, (i % 2 ? -1 : 1) * 5] })),
  ]),
  'dance_pop-dance_pop05': dance(4, [
    { t: 0.9, hop: 4, move: 0.6, footL: foot(4, 0, 10), footR: free(6, 24, 34, 36), hip: [3, -1, -4], waist: [-6, -10, 0], armL: aim([0.5, -0.2, 0.85], [0.2, 0.2, 0.95]), armR: aim([0.8, -0.3, -0.4], [0.8, -0.2, -0.3]) },
    { t: 1.6, move: 0.5, footR: foot(6, 0, 14), hip: [0, -6, 0], waist: [4, 0, 0], arms: ARM.ready },
    { t: 2.4, hop: 4, move: 0.6, footR: foot(4, 0, 10), footL: free(6, 24, 34, 36), hip: [-3, -1, -4], waist: [-6, 10, 0], armR: aim([0.5, -0.2, 0.85], [0.2, 0.2, 0.95]), armL: aim([0.8, -0.3, -0.4], [0.8, -0.2, -0.3]) },
    { t: 3.1, move: 0.5, footL: foot(6, 0, 14), hip: [0, -6, 0], waist: [4, 0, 0], arms: ARM.ready },
  ]),
  'dance_pop-dance_pop06': dance(4, [
    ...sideTouch(1, 3.9, 9),
    { t: 1, armL: aim([0.8, 0.6, 0.1], [0.85, 0.5, 0.1], { palm: PALM.front, wrist: 20 }), armR: aim([0.3, 0.94, 0.1], [0.25, 0.96, 0.1], { palm: PALM.front, wrist: -10 }), waist: [0, 0, -12], head: [-4, 0, -4] },
    { t: 2, armL: aim([0.3, 0.94, 0.1], [0.25, 0.96, 0.1], { palm: PALM.front, wrist: -10 }), armR: aim([0.8, 0.6, 0.1], [0.85, 0.5, 0.1], { palm: PALM.front, wrist: 20 }), waist: [0, 0, 10] },
    { t: 3, armL: aim([0.8, 0.6, 0.1], [0.85, 0.5, 0.1], { palm: PALM.front, wrist: 20 }), armR: aim([0.3, 0.94, 0.1], [0.25, 0.96, 0.1], { palm: PALM.front, wrist: -10 }), waist: [0, 0, -12] },
  ]),
  'dance_pop-dance_pop07': dance(4, [
    { t: 0.5, arms: sweep, waist: [2, -22, 0], hip: [0, -6, 0], move: 0.5 },
    { t: 0.7, ...TIPS, move: 0.35 },
    ...turn(0.5, 1.9, 0, 360),
    { t: 1.2, arms: ring, waist: [0, 0, 0], hip: [0, -1, 0], move: 0.5 },
    { t: 2.1, move: 0.35, footL: foot(8, 0, 14), footR: foot(16, 3, 30), armL: point, armR: ARM.carry, hip: [6, -4, 0], pelvis: [0, 0, 7], waist: [-4, 4, -12], head: [-6, 6, 8] },
    { t: 3, head: [0, -6, 10] },
  ]),
  'dance_pop-dance_pop08': dance(4, [
    { t: 1, hop: 3.5, bounce: 0, footL: foot(15, 0, 24), footR: foot(15, 0, 24), arms: vee, hip: [0, -5, 0], head: [-4, 0, 0] },
    { t: 2, hop: 7, footL: foot(5, 0, 10), footR: foot(5, 0, 10), ...clap, hip: [0, -4, 0], waist: [6, 0, 0], head: [6, 0, 0] },
    { t: 3, hop: 7, footL: foot(15, 0, 24), footR: foot(15, 0, 24), arms: vee, hip: [0, -5, 0], waist: [-2, 0, 0], head: [-4, 0, 8] },
  ]),
  'dance_pop-dance_pop09': dance(4, [
    { t: 0.7, footR: foot(8, 14, 16), hip: [-2, -7, 6], waist: [14, 0, 0], head: [-2, 0, 0], arms: aim([0.8, -0.5, 0.1], [0.7, -0.3, 0.6], { wrist: 28, palm: PALM.down }) },
    ...[1, 1.35, 1.7, 2.05, 2.4].map((t, i): Key => ({ t, move: 0.33, waist: [14 - i * 4, i % 2 ? -16 : 16, 0], hip: [i % 2 ? -3 : 3, -7, 6 - i * 2] })),
    { t: 3.1, footR: foot(9, 0, 16), waist: [-8, 0, 0], head: [-4, 0, 8], hip: [3, -2, 0], armL: ARM.hip, armR: ARM.carry },
  ]),
  'dance_pop-dance_pop10': dance(4, [
    { t: 0.8, move: 0.6, at: [9, 0], footL: foot(9, 0, 16), hip: [4, -4, 0], arms: second },
    { t: 1.4, move: 0.5, footR: foot(-7, -6, 10), at: [16, 0], waist: [2, 14, 0] },
    { t: 2, move: 0.5, at: [22, 0], footL: foot(8, 0, 16), waist: [0, 0, 0] },
    { t: 2.5, move: 0.5, footR: free(2, 18, 14, 30), hip: [4, -2, 0], ...clap, head: [0, 0, 8] },
    { t: 3.2, move: 0.6, at: [6, 0], footR: foot(8, 0, 16), hip: [-4, -4, 0] },
  ]),
  'dance_pop-dance_pop11': dance(4, [
    { t: 1, armL: cheek, armR: BY_CHEEK, footL: foot(8, 0, 0), footR: foot(8, 0, 0), hip: [6, -7, 0], pelvis: [0, 0, 6], waist: [2, 0, -12], head: [2, 8, 12] },
    { t: 2, hip: [-6, -7, 0], pelvis: [0, 0, -6], waist: [2, 0, 12], head: [2, -8, -12] },
    { t: 3, armR: reach([13, 137, 14], { palm: PALM.front, grip: 0.4, elbow: [1, -1, 0] }), armL: ARM.hip, hip: [7, -2, 0], pelvis: [0, 0, 7], waist: [-2, 6, -9], head: [-2, 0, 10] },
  ]),
  'dance_pop-dance_pop12': dance(4, [
    ...march(1, 3.9, 18),
    ...[1, 2, 3].map((t, i): Key => ({ t, move: 0.4, armL: i % 2 ? guard : punch, armR: i % 2 ? punch : guard, waist: [4, i % 2 ? 14 : -14, 0] })),
  ]),
  // Waltz at 120 beats: two bars of three.
  'dance_waltz-dance_waltz01': waltz([...balance(1, 1), ...balance(3.4, -1), { t: 1.5, move: 1.3, armL: aim([0.9, 0.25, 0.2], [0.85, 0.4, 0.3], { palm: PALM.up }), armR: ring, head: [-4, 14, 5] }, { t: 4, move: 1.6, armR: aim([0.9, 0.25, 0.2], [0.85, 0.4, 0.3], { palm: PALM.up }), armL: ring, head: [-4, -14, -5] }]),
  'dance_waltz-dance_waltz02': waltz([
    { t: 0.8, arms: second, hip: [0, -7, 0] },
    ...turn(0.5, 5, 0, 360),
    ...shuffle(1, 4.6),
    ...settle(5),
    { t: 2.2, move: 1.3, armL: crown, armR: second, hip: [0, -1, 0], waist: [-4, 0, -8], head: [-4, 12, 0] },
    { t: 3.2, hip: [0, -6, 0] },
    { t: 4.2, move: 1, armR: crown, armL: second, hip: [0, -1, 0], waist: [-4, 0, 8] },
  ]),
  'dance_waltz-dance_waltz03': waltz([
    { t: 1, move: 1, arms: ring, hip: [0, -8, 0], waist: [6, 0, 0], head: [10, 0, 0] },
    { t: 2.5, move: 1.4, arms: crown, hip: [0, 0, 0], waist: [-6, 0, 0], head: [-8, 0, 0], footL: foot(6.5, 0, 14, 34), footR: foot(7.5, 2, 18, 34) },
    { t: 4.3, move: 1.6, arms: second, footL: foot(6.5, 0, 10), footR: foot(7.5, 2, 18), hip: [0, -6, 0], waist: [0, 0, 0], head: [0, 12, 6] },
  ]),
  'dance_waltz-dance_waltz04': waltz([
    { t: 0.9, footL: foot(3, 6, 14), hip: [0, -7, 4], arms: ring },
    { t: 1.2, footL: free(3, 0, 6, 0, 14) },
    ...turn(1.1, 2.4, 0, -62),
    ...turn(3.8, 5, -62, 0),
    { t: 2.6, move: 1.5, footR: free(6, 17, -42, 56, 18), hip: [3, -2, 6], pelvis: [12, -8, 0], waist: [-8, 0, 0], head: [-6, 0, 0], armL: aim([0.4, 0.4, 0.82], [0.2, 0.5, 0.84], { palm: PALM.down }), armR: aim([0.93, 0, -0.3], [0.93, 0.05, -0.25], { palm: PALM.down }) },
    { t: 3.4, head: [-10, 0, 4] },
    { t: 4.6, move: 1, footR: { ...foot(7.5, 2, 18), ahead: 0.5 }, hip: [0, -6, 0], pelvis: [0, 0, 0], waist: [2, 0, 0], arms: second, head: [0, 0, 0] },
  ]),
  'dance_waltz-dance_waltz05': waltz([
    { t: 1, footR: foot(4, -12, 20, 26), arms: second, hip: [0, -3, 0] },
    { t: 2.6, move: 1.4, arms: ARM.skirt, hip: [0, -18, -3], pelvis: [4, 0, 0], waist: [14, 0, 0], head: [16, 0, 7] },
    { t: 4.3, move: 1.4, arms: second, hip: [0, -1, 0], pelvis: [0, 0, 0], waist: [-4, 0, 0], head: [-4, 0, 0] },
  ]),
  'dance_waltz-dance_waltz06': waltz([
    { t: 0.6, footL: foot(12, 0, 18), move: 0.6 },
    { t: 1.4, move: 1.2, arms: crown, hip: [8, -4, 0], pelvis: [0, 0, 5], waist: [-2, 0, -16], head: [-4, 0, -8] },
    { t: 3, move: 1.4, hip: [-8, -4, 0], pelvis: [0, 0, -5], waist: [-2, 0, 16], head: [-4, 0, 8] },
    { t: 4.5, move: 1.3, arms: second, hip: [4, -4, 0], pelvis: [0, 0, 2], waist: [0, 0, -4], head: [0, 10, 5] },
  ]),
  'dance_waltz-dance_waltz07': waltz([
    { t: 0.8, at: [0, 9], footL: foot(5, 7, 12), hip: [2, -7, 0], armL: second, armR: ring, waist: [0, 10, 0] },
    { t: 1.7, at: [0, 18], footR: foot(5, 6, 12, 30), hip: [-2, 0, 0] },
    { t: 2.4, footL: foot(5, 3, 12, 30), hip: [2, 0, 0] },
    { t: 3.2, at: [0, 10], footR: foot(6, -6, 14), hip: [-2, -7, 0], armR: second, armL: ring, waist: [0, -10, 0] },
    { t: 4.1, at: [0, 0], footL: foot(5, -2, 12, 30), hip: [2, 0, 0] },
    { t: 4.8, footR: foot(5, 0, 12, 30), hip: [-2, 0, 0], arms: second, waist: [0, 0, 0] },
  ]),
  'dance_waltz-dance_waltz08': waltz([
    { t: 1.3, move: 1.1, armR: aim([0.4, 0.35, 0.85], [0.15, 0.4, 0.9], { palm: PALM.up }), armL: second, footR: foot(6, 14, 12), hip: [-3, -7, 6], waist: [8, 10, 0], head: [-2, 0, 0] },
    { t: 2.8, move: 1.3, ...together(0, 112, 14, { palm: PALM.back, elbow: [1, -0.2, 0.2] }), hip: [0, -3, -3], waist: [2, 0, 0], head: [12, 0, 8], footR: foot(7.5, 2, 18) },
    { t: 4, move: 1, hip: [4, -2, 0], pelvis: [0, 0, 4], waist: [0, 0, -7], head: [8, 0, 10] },
    { t: 4.9, move: 0.9, hip: [-4, -2, 0], pelvis: [0, 0, -4], waist: [0, 0, 7], head: [0, 0, -6], arms: second },
  ]),
  ...Object.fromEntries(
    (
      [
        // Last poses: reached on the second beat and held.
        [{ footR: foot(18, 3, 32), armL: vee, armR: ARM.carry, hip: [6, -4, 0], pelvis: [0, 0, 7], waist: [-6, 0, -12], head: [-6, 0, 10] }],
        [{ footL: foot(13, 0, 22), footR: foot(13, 0, 22), arms: vee, hip: [0, -6, 0], waist: [-6, 0, 0], head: [-8, 0, 0] }, 12],
        [{ footR: foot(5, 14, 8, 34), arms: ARM.skirt, hip: [3, -6, -4], waist: [4, 0, -3], head: [4, 0, 10] }],
        [{ footL: foot(9, 10, 10), footR: foot(7, -24, 12, 52), hip: [0, -33, -4], pelvis: [0, 6, 0], waist: [0, 6, 0], armR: point, armL: ARM.hip, head: [-6, -6, 8] }],
        [{ armL: cheek, armR: BY_CHEEK, footL: foot(8, 0, -4), footR: foot(8, 0, -4), hip: [5, -6, 0], pelvis: [0, 0, 5], waist: [2, 0, -10], head: [2, 0, 13] }, 6],
        [{ footL: foot(8, 0, 14), footR: free(7, 26, -16, 60), armL: crown, armR: second, hip: [5, -1, 0], pelvis: [0, 0, 4], waist: [-4, 0, -8], head: [-6, 0, 8] }],
      ] satisfies [Partial<Key>, number?][]
    ).map(([pose, hop], i): [string, BodyClip] => [
      `dance_final-dance_final0${i + 1}`,
      dance(8, [
        { t: 0.9, hip: [0, -10, 0], waist: [12, 0, 0], head: [8, 0, 0], arms: reach([5, 107, 17], { grip: 0.6 }), ...(i % 2 ? {} : TIPS) },
        ...(i % 2 ? [] : turn(0.4, 1.7, 0, 360)),
        { t: 2, move: 0.45, hop, ...pose },
        { t: 4.5, move: 1, head: [-4, 8, -4], hip: [...(pose.hip ?? STANCE.hip)] as [number, number, number] },
        { t: 6, move: 0.8, head: pose.head },
      ]),
    ]),
  ),
};


/** A dance can only slow a clip down, so these are made quicker than the quickest song. */
const BPM = 150;

/**
 * The bpm stands after the spread, so it wins over any the clip already has. At 150 a beat lasts
 * 0.4 seconds: a bar of four takes 1.6, a waltz of six beats 2.4 and a last pose of eight 3.2. The
 * copy is shallow, so each song still shares its list of keys with the entry in steps. The dance
 * in the poses file doesn't pass through here and keeps its own speed.
 */
export const songs: Record<string, BodyClip> = Object.fromEntries(Object.entries(steps).map(([id, clip]) => [id, { ...clip, bpm: BPM }]));
