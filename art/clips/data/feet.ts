/** Dance steps of the feet: 脚脚舞. */
import { type Key, otherSide } from '../move';
import { aim, foot, free, PALM, reach, together } from '../pose';
import { beats, march } from './footwork';
import { ARM, type BodyClip, dance, FEET } from './stance';

/**
 * Names arms, waist and head but no foot, hip or place, so it can lie over steps that name those.
 * In 4201 it falls at 0.5, 1.5, 2.5 and 3.5, just before `march` lifts a knee at 0.55, 1.55 and so
 * on. Side 1 gives the reach to the left arm, -1 to the right. Where a dance spreads a swing into
 * a key of its own, whatever is written after the spread wins, as the head does at 2.3 in 4214.
 */
const swing = (t: number, side: number): Key => ({
  t,
  armL: side > 0 ? reach([11, 100, 18], { grip: 0.5 }) : aim([0.35, -0.85, -0.4], [0.3, -0.9, -0.1], { grip: 0.5 }),
  armR: side > 0 ? aim([0.35, -0.85, -0.4], [0.3, -0.9, -0.1], { grip: 0.5 }) : reach([11, 100, 18], { grip: 0.5 }),
  waist: [2, -9 * side, 3 * side],
  head: [0, 0, 5 * side],
});

/** A hand over the eyes, looking far. */
const lookout = reach([10, 148, 12], { palm: PALM.down, elbow: [1, 0.1, 0.1], wrist: -10 });

/**
 * Gives 27 keys, from 0.5 to 7 in quarters of a second, which leaves the last second of the dance
 * free for coming to rest. Even counts lift the left foot and odd ones the right.
 */
const hotFeet: Key[] = beats(0.5, 7, 0.25).map((t, i) => {
  const up = i % 2 ? 'footR' : 'footL';
  // Both feet are named in each key, so the foot that was up in the key before gets its place on
  // the floor at the moment the other one leaves it.
  const down = i % 2 ? 'footL' : 'footR';
  // The sign belongs to the lifted foot, 1 for her left. That is why the hip takes -3 * side: it
  // moves over the foot that stands. In `waddle` the sign belongs to the foot being set down, and
  // the hip goes along with it.
  const side = i % 2 ? -1 : 1;
  // `move` equals the spacing of the beats, so each change begins as the one before it ends: the
  // key at 0.75 is under way from 0.5. If the beats are made closer, `move` has to shrink with
  // them.
  return {
    t,
    move: 0.25,
    bounce: 0,
    [up]: free(6, 10, 3, 42, 10),
    [down]: foot(6, 0, 10, 26),
    hip: [-3 * side, -1, 0],
    pelvis: [0, 0, 4 * side],
    arms: aim([0.72, -0.3, 0.45], [0.5, 0.55, 0.6], { palm: PALM.down, wrist: 28 * side, shrug: 12 }),
    head: [6, 0, -5 * side],
  };
});

/**
 * One pose for both arms, named by the four stepping keys of `waddle`. Both directions point
 * steeply down, -0.9 and -0.96 in height, so it is the wrist at 75 that makes the flipper.
 */
const flipper = aim([0.42, -0.9, -0.05], [0.25, -0.96, 0], { wrist: 75, palm: PALM.in });
/**
 * Four steps at 1, 1.5, 2 and 2.5, then a bow at 3.5 that names neither foot nor place. The steps
 * end 4 * 4.5 = 18 to her left. The table plays the mirrored copy 3.5 seconds later and adds 18 to
 * its places, so that -4.5 becomes 13.5 and -18 becomes 0, and she waddles home. Change the number
 * or the size of the steps and that 18 has to change too.
 */
const waddle: Key[] = [
  ...beats(1, 2.5, 0.5).map((t, i): Key => {
    // Goes with the foot chosen in the key: 1 when the left foot steps, -1 for the right.
    const side = i % 2 ? -1 : 1;
    // The place grows with the count and not with the side, so she travels one way while her
    // weight rocks: 4.5, 9, 13.5, 18. Pelvis and waist tip the same way by 8 each, and the head
    // tips back by 6 against them. A `move` of 0.45 in a spacing of 0.5 leaves a short stop on
    // each foot.
    return { t, move: 0.45, at: [4.5 * (i + 1), 0], [i % 2 ? 'footR' : 'footL']: foot(9, 0, 44), hip: [6 * side, -2, 0], pelvis: [0, 0, 8 * side], waist: [-2, 0, 8 * side], head: [0, 0, -6 * side], arms: flipper };
  }),
  { t: 3.5, move: 0.7, hip: [0, -4, -5], pelvis: [16, 8, 0], waist: [22, 8, 0], head: [20, 12, 0] },
];

/**
 * `side` scales only the distance travelled; the limbs are the same for any value, so -1 would not
 * make a mirrored slide. The table uses slide(1) to reach 24, then mirrors slide(0) and sets its
 * places to [0, 0], which brings her back from 24 with the other foot leading. The glide takes 1.5
 * seconds up to 2.6, so it begins at 1.1, just after the weight has gathered on the right at 1.
 */
const slide = (side: number): Key[] => [
  { t: 1, hip: [-6, -7, 0], pelvis: [0, 0, -4], waist: [4, 0, 6], arms: reach([9, 106, 20]), footL: free(9, 0, 0, 0, 14) },
  { t: 2.6, move: 1.5, at: [24 * side, 0], hip: [6, -4, 0], pelvis: [0, 0, 6], waist: [0, 0, 12], head: [0, 16, 4], footR: free(20, 6, -8, 44), armL: aim([0.8, 0.1, 0.3], [0.75, 0.3, 0.5], { wrist: 20 }), armR: aim([0.92, 0.3, -0.1], [0.92, 0.35, 0], { wrist: 25 }) },
  { t: 3.5, move: 0.6, footL: foot(9, 0, 14), footR: foot(8, 0, 14), hip: [0, -6, 0], pelvis: [0, 0, 0], waist: [4, 0, -6], arms: aim([0.8, -0.3, 0.4], [0.6, 0.3, 0.6], { wrist: 30 }) },
];

/**
 * Two keys to each of the seven beats: 0.3 before the beat a foot rises and the left arm goes up;
 * on the beat she hops, the other foot lands and the arm drops. The lifted foot stays up past its
 * beat and comes down on the next: the left is raised at 0.7, still up at 1 and set down at 2. The
 * right hand stays closed in front and only shifts between 108 and 112 in height.
 */
const gallop: Key[] = beats(1, 7).flatMap((t, i) => {
  const up = i % 2 ? 'footR' : 'footL';
  const down = i % 2 ? 'footL' : 'footR';
  return [
    { t: t - 0.3, move: 0.5, [up]: free(7, 22, 14, 30), armL: aim([0.85, 0.35, 0], [0.85, 0.3, 0.1], { palm: PALM.down, wrist: -20 }) },
    { t, hop: 7, bounce: 0, move: 0.5, [up]: free(7, 28, 15, 34), [down]: foot(5, 0, 8), waist: [i % 2 ? 4 : -4, 0, 0], armL: aim([0.88, -0.3, 0], [0.85, -0.45, 0.1], { palm: PALM.down, wrist: 25 }), armR: reach([2, 108 + (i % 2) * 4, 24], { grip: 1 }) },
  ];
});

/** A step on stilts: the stiff leg swings up, then comes down far out. */
const stilt = (t: number, part: 'footL' | 'footR', way: number, facing: number): Key => ({
  t,
  turn: facing,
  at: [way * 9 - 9, way * 4],
  [part]: foot(5, 7, 6, 46),
  hip: [part === 'footL' ? 5 : -5, 5, 0],
  waist: [-3, 0, part === 'footL' ? -9 : 9],
  head: [0, -facing * 0.7, 0],
  arms: aim([0.97, 0.05, 0.1], [0.95, 0.12, 0.1], { palm: PALM.down, wrist: 12 }),
});

/**
 * Four keys around the heave at `t`: she grips low at t - 1, leans back at t - 0.4, lifts a foot
 * at `t` and sets it down behind her at t + 0.6. `part` has to be the foot on `side`, footL with 1
 * and footR with -1, because the hip moves the other way to stand over the remaining foot. Pulls
 * at 2 and 4.6 run from 1 to 2.6 and from 3.6 to 5.2, so they do not overlap. Both end at [0, -5],
 * and the jump at 6.6 brings her back to the middle.
 */
const pull = (t: number, part: 'footL' | 'footR', side: number): Key[] => [
  { t: t - 1, ...together(8 * side, 90, 22, { grip: 0.8 }), hip: [-4 * side, -12, -3], pelvis: [16, 6 * side, 0], waist: [24, 10 * side, 0], head: [20, 8 * side, 0] },
  { t: t - 0.4, move: 0.6, ...together(8 * side, 96, 22, { grip: 0.8 }), hip: [-5 * side, -7, -5], waist: [14, 8 * side, 4 * side], head: [10, 10 * side, -8] },
  { t, move: 0.3, [part]: free(7, 20, 8, 30), ...together(8 * side, 104, 24, { grip: 0.8 }), hip: [-6 * side, -3, -8], pelvis: [-4, 0, 0], waist: [-8, 0, 0], head: [-4, 0, 0] },
  { t: t + 0.6, move: 0.5, [part]: foot(10, -12, 20), at: [0, -5], hip: [0, -6, 0], arms: aim([0.85, 0.3, 0.3], [0.7, 0.6, 0.3], { wrist: 25 }) },
];

/**
 * The hip goes over the stamping foot and sinks by `deep`. In 4215 the stamps close up from 0.75
 * to 0.3 seconds apart while `deep` grows from 7 to 9, so she quickens and sinks together. 0.3 is
 * also the `move`, so stamps any closer would start before the last one had landed. No arms are
 * named, which lets the pose set at 0.5 stand.
 */
const stamp = (t: number, side: number, deep = 4): Key => ({
  t,
  move: 0.3,
  [side > 0 ? 'footL' : 'footR']: foot(11, 2, 22),
  hip: [5 * side, -deep, 0],
  pelvis: [0, 0, 5 * side],
});
/**
 * Lifts the foot on `side` and claps at that knee, so the hip goes to the opposite side, over the
 * standing foot; in `stamp` it goes the same way as the foot. A stamp with the same side has to
 * follow to put the foot down, as at 4.4 after the clap at 4 and at 5.4 after the one at 5.
 */
const kneeClap = (t: number, side: number): Key => ({
  t,
  move: 0.5,
  [side > 0 ? 'footL' : 'footR']: free(8, 34, 16, 20),
  ...together(7 * side, 89, 25, { elbow: [1, 0, 0] }),
  hip: [-5 * side, -3, -2],
  pelvis: [-6, 0, 5 * side],
  waist: [16, 6 * side, 0],
  head: [10, 8 * side, 0],
});

/**
 * Within a key a later name wins, so stamp(5.4, -1) keeps its foot but takes the deeper hip
 * written after it. `turn` is a facing in degrees and not an amount to add: in 4208 the second
 * half turn goes to 360, since 0 would unwind the first. The keys at 3.7 and 5.4 repeat the facing
 * she already has, shortly before the half turns begin at 3.9 and 5.5. Places are absolute as
 * well, so a dance that wanders needs a later key to bring her back.
 */
export const feet: Record<string, BodyClip> = {
  'dance_4201-dance_4201': dance(4, [...march(1, 4, 15), ...[0.5, 1.5, 2.5, 3.5].map((t, i) => swing(t, i % 2 ? -1 : 1))]),
  'dance_4202-dance_4202': dance(8, [
    { t: 1, hop: 6, at: [0, 12], ...FEET, footL: foot(6.5, 0, 10), arms: aim([0.75, -0.45, 0.1], [0.6, -0.1, 0.7], { wrist: 35 }), waist: [8, 0, 0], head: [14, 0, 0] },
    { t: 2, footR: foot(4, 17, 4, 30), hip: [5, -5, -4], waist: [10, 0, -6], head: [18, -8, 4] },
    { t: 2.6, move: 0.4, footR: free(4, 8, 16, 20) },
    { t: 3, move: 0.3, footR: foot(4, 17, 4, 30) },
    { t: 3.6, move: 0.4, footR: free(4, 8, 16, 20) },
    { t: 4, move: 0.3, footR: foot(4, 19, 4, 30), hip: [5, -7, -5], head: [22, -8, 6], arms: reach([7, 112, 14], { grip: 0.4 }) },
    { t: 5.5, hop: 12, at: [0, -8], footL: foot(9, 0, 16), footR: foot(9, 0, 16), hip: [0, -4, 0], waist: [-4, 0, 0], head: [0, 0, 0], arms: aim([0.85, 0.2, 0.3], [0.5, 0.8, 0.3], { palm: PALM.front, wrist: 25 }) },
    { t: 6.5, armL: reach([4, 131, 13], { palm: PALM.back, wrist: 10 }), armR: ARM.soft, hip: [3, -2, 0], waist: [4, 0, -5], head: [6, 10, 8] },
  ]),
  'dance_4203-dance_4203': dance(8, [
    { t: 1, footR: foot(6, 12, 16), at: [0, 7], hip: [-5, -4, 0], waist: [6, 6, 6], arms: aim([0.35, -0.93, 0], [0.2, -0.9, 0.35], {}), head: [14, 8, 6] },
    { t: 2, footL: foot(6, 12, 16), at: [0, 14], hip: [5, -4, 0], waist: [6, -6, -6], head: [14, -8, -6] },
    { t: 3, footR: free(6, 12, -20, 50), hip: [5, -6, 2], waist: [8, 8, -4], armL: aim([0.6, -0.5, 0.6], [0.5, -0.1, 0.85]), armR: aim([0.7, -0.5, -0.4], [0.7, -0.4, -0.3]) },
    { t: 3.6, move: 0.4, footR: free(5, 20, 34, 30), hip: [5, -1, -4], waist: [-8, -8, -4], head: [0, 0, 0], armL: aim([0.75, -0.4, -0.3], [0.75, -0.3, -0.2]), armR: aim([0.6, -0.4, 0.6], [0.5, 0, 0.85]) },
    { t: 4.6, footR: foot(8, 4, 18), armR: lookout, armL: ARM.hip, hip: [-5, 0, 2], pelvis: [0, 0, -5], waist: [-2, -6, 7], head: [-4, -14, -6] },
    { t: 6, head: [-6, 14, 5], waist: [-2, 8, 3] },
    { t: 7, footR: { ...FEET.footR }, at: [0, 0], hip: [0, -2, 0], pelvis: [0, 0, 0] },
  ]),
  'dance_4204-dance_4204': dance(8, [
    { t: 1, at: [20, 0], footL: foot(4, 0, 14), hip: [4, -6, 0], waist: [2, 0, -8], head: [12, 14, 0], footR: free(16, 12, -2, 30), arms: ARM.wide },
    { t: 2.2, move: 1, at: [-20, 0], footR: foot(4, 0, 14), footL: free(16, 12, -2, 30), hip: [-4, -6, 0], waist: [2, 0, 8], head: [12, -14, 0], arms: ARM.wide },
    { t: 3.4, move: 1, at: [2, 0], footL: foot(3, 0, 10), footR: free(14, 14, -4, 34), hip: [3, -3, 0], waist: [0, 0, -12], armL: aim([0.9, -0.3, 0.1], [0.9, -0.3, 0.2], { wrist: 20 }), armR: aim([0.75, 0.65, 0.1], [0.7, 0.7, 0.1], { wrist: 20 }) },
    { t: 4.1, waist: [6, 0, 16], pelvis: [0, 0, -6], armL: aim([0.7, 0.7, 0.1], [0.7, 0.7, 0.1], { wrist: 20 }), armR: aim([0.9, -0.35, 0.1], [0.9, -0.3, 0.2], { wrist: 20 }), head: [8, 0, -10], footR: free(20, 20, 2, 34) },
    { t: 4.8, waist: [-10, 0, -14], pelvis: [0, 0, 6], armL: aim([0.9, -0.3, 0.1], [0.9, -0.3, 0.2], { wrist: 20 }), armR: aim([0.75, 0.65, 0.1], [0.7, 0.7, 0.1], { wrist: 20 }), head: [0, 0, 10], footR: free(12, 12, -12, 34) },
    { t: 6, footR: foot(10, 0, 20), at: [0, 0], armL: ARM.hip, armR: ARM.carry, hip: [0, 0, 0], pelvis: [0, 0, 0], waist: [-10, 0, 0], head: [-10, 0, 0] },
    { t: 7, waist: [-10, 8, 0], head: [-10, 16, 6] },
  ]),
  'dance_4205-dance_4205': dance(8, hotFeet, { drag: 0.05 }),
  'dance_4206-dance_4206': dance(8, [...waddle, ...otherSide(waddle, 3.5).map((key): Key => (key.at ? { ...key, at: [key.at[0] + 18, 0] } : key))]),
  'dance_4207-dance_4207': dance(8, [...slide(1), ...otherSide(slide(0), 3.5).map((key): Key => (key.at ? { ...key, at: [0, 0] } : key))]),
  'dance_4208-dance_4208': dance(8, [
    { t: 1, hop: 8, bounce: 0, at: [5, 4], footL: foot(1, 0, 8), footR: free(8, 20, -16, 60), armL: ARM.hip, armR: ARM.carry, hip: [0, -3, 0], waist: [2, 0, -6], head: [4, 0, 6] },
    { t: 2, hop: 8, at: [-5, 8], footR: foot(1, 0, 8), footL: free(8, 20, -16, 60), waist: [2, 0, 6], head: [4, 0, -6] },
    { t: 3, hop: 9, at: [0, 10], footL: foot(13, 0, 22), footR: foot(13, 0, 22), hip: [0, -5, 0], waist: [4, 0, 0], head: [0, 0, 0] },
    { t: 3.7, turn: 0 },
    { t: 4.6, hop: 12, move: 0.7, turn: 180, at: [0, 6], footL: foot(8, 0, 14), footR: foot(8, 0, 14) },
    { t: 5.4, turn: 180 },
    { t: 6.2, hop: 12, move: 0.7, turn: 360, at: [0, 0], footL: foot(8, 0, 14), footR: foot(8, 0, 14), hip: [0, -6, 0] },
    { t: 7, hip: [4, -1, 0], pelvis: [0, 0, 5], waist: [-4, 0, -6], head: [-4, 0, 9] },
  ]),
  'dance_4209-dance_4209': dance(8, [
    { ...swing(0.75, -1), at: [0, 8], footL: foot(6, 6, 12), hip: [4, -3, 0] },
    { ...swing(1.5, 1), at: [0, 18], footR: foot(6, 6, 12), hip: [-4, -3, 0] },
    { t: 2, footL: foot(6, 0, 12) },
    { t: 2.7, move: 0.6, armR: reach([15, 138, 14], { grip: 0.75, palm: PALM.in, elbow: [1, -1, 0] }), armL: ARM.ready, hip: [0, 1, 0], waist: [-8, 0, 0], head: [-10, 8, 8] },
    { t: 3.5, at: [0, 8], footR: foot(6, -4, 12), hip: [-4, -3, 0], waist: [4, 0, 0] },
    { t: 4.2, at: [0, 0], footL: foot(6, 0, 12), hip: [4, -3, 0], head: [4, 14, 0] },
    { t: 4.9, footR: foot(7, 0, 14), armL: aim([0.5, -0.7, 0.5], [-0.2, -0.3, 0.9], { grip: 1 }), armR: reach([-2, 104, 18], { grip: 1 }), hip: [0, -4, 0], waist: [8, 0, 0], head: [10, 10, 0] },
    { t: 5.5, move: 0.5, armL: aim([0.4, 0.3, 0.85], [0.05, 1, 0.1], { grip: 1, palm: PALM.in }), armR: ARM.wide, hip: [0, 2, 0], waist: [-6, 0, 0], head: [-14, 0, 6] },
    { t: 6.2, hop: 7, footL: foot(4, 2, 10), footR: free(8, 16, 10, 34), hip: [2, -2, 0], head: [-6, 0, 8] },
    { t: 7, hop: 7, footR: foot(4, 2, 10), footL: free(8, 16, 10, 34), hip: [-2, -2, 0], head: [-6, 0, -8] },
  ]),
  'dance_4210-dance_4210': dance(8, gallop, { drag: 0.08 }),
  'dance_4211-dance_4211': dance(8, [
    stilt(1, 'footL', 1, 60),
    stilt(2, 'footR', 2, 60),
    stilt(3, 'footL', 3, 60),
    { t: 4, head: [34, 40, 0], waist: [10, 0, 0], arms: aim([0.95, 0.2, 0.1], [0.9, 0.35, 0.1], { palm: PALM.down, wrist: 25, shrug: 14 }) },
    { t: 4.3, turn: 0, footL: foot(5, 4, 8, 40) },
    { t: 4.7, head: [-8, -40, 0], waist: [-6, 0, 0], arms: ARM.wide },
    stilt(5.2, 'footR', 2, -60),
    stilt(6, 'footL', 1, -60),
    { ...stilt(7, 'footR', 0, 0), head: [-4, 0, 0] },
  ]),
  'dance_4212-dance_4212': dance(8, [...pull(2, 'footR', -1), ...pull(4.6, 'footL', 1), { t: 6.6, hop: 16, at: [0, 0], footL: foot(10, 0, 18), footR: foot(10, 0, 18), arms: ARM.up, hip: [0, -5, 0], pelvis: [0, 0, 0], waist: [-4, 0, 0], head: [-8, 0, 0] }]),
  'dance_4213-dance_4213': dance(8, [
    { t: 0.9, bounce: 0, arms: aim([0.5, -0.7, -0.5], [0.4, -0.8, -0.3]), hip: [0, -9, -3], waist: [12, 0, 0] },
    { t: 2, hop: 14, footL: foot(7, 0, 12), footR: foot(7, 0, 12), arms: aim([0.45, -0.85, 0.1], [0.35, -0.9, 0.2], { wrist: 40 }), hip: [0, -2, 0], waist: [0, 0, 0] },
    { t: 3.1, footL: free(24, 2, 0, 46, 30), footR: free(24, 2, 0, 46, 30), arms: aim([0.75, 0.65, 0.1], [0.75, 0.65, 0.1], { palm: PALM.front }), hip: [0, 0, 0], waist: [-8, 0, 0], head: [-8, 0, 0], move: 0.4 },
    { t: 3.6, move: 0.4, hop: 22, footL: foot(7, 0, 12), footR: foot(7, 0, 12), arms: aim([0.7, -0.5, 0.2], [0.6, -0.3, 0.6]), hip: [0, -3, 0], waist: [6, 0, 0], head: [0, 0, 0] },
    { t: 4.95, footL: free(7, 20, 9, 40), footR: free(7, 20, 9, 40), arms: reach([12, 92, 24], { grip: 0.5 }), hip: [0, 4, 0], waist: [14, 0, 0], head: [0, 0, 0], move: 0.4 },
    { t: 5.5, move: 0.4, hop: 28, footL: foot(10, 0, 20), footR: foot(10, 0, 20), arms: aim([0.85, -0.3, 0.35], [0.7, -0.1, 0.7], { wrist: 25 }), hip: [0, -6, 0] },
    { t: 6.1, hip: [0, -24, -7], pelvis: [14, 0, 0], waist: [18, 0, 0], head: [0, 0, 0] },
    { t: 7.1, arms: aim([0.6, 0.75, 0.1], [0.55, 0.8, 0.1], { palm: PALM.front }), hip: [0, 0, 0], pelvis: [0, 0, 0], waist: [-6, 0, 0], head: [-8, 0, 6] },
  ]),
  'dance_4214-dance_4214': dance(8, [
    { t: 1, at: [-18, 0], footR: foot(10, 0, 30), hip: [-5, -6, 0], turn: 0, armL: aim([0.7, -0.6, 0.3], [0.3, -0.5, 0.8]), armR: aim([0.8, -0.5, 0.1], [0.8, -0.4, 0.3]), waist: [6, 0, 4], head: [0, 24, 0] },
    { t: 1.6, footL: foot(4, 0, 10) },
    { ...swing(2.3, -1), move: 0.6, turn: 40, at: [-10, 0], footL: foot(5, 16, 8), hip: [4, -5, 0], head: [0, 12, 0] },
    { t: 3, move: 0.6, turn: 50, at: [0, 2], footR: foot(4, 14, 8), hip: [-4, -9, 0], arms: aim([0.6, -0.7, -0.2], [0.6, -0.7, 0.1]), waist: [12, 0, 0] },
    { t: 3.75, move: 0.5, footL: free(7, 18, 40, 42), footR: free(7, 14, -40, 70), arms: aim([0.6, 0.75, 0.1], [0.5, 0.85, 0.1], { palm: PALM.front }), waist: [-8, 0, 0], head: [-10, -20, 0], hip: [0, 4, 0] },
    { t: 4.3, hop: 26, move: 0.9, turn: 30, at: [22, 4], footL: foot(2, 6, 12), hip: [0, -8, 0], waist: [6, 0, 0], head: [0, -10, 0] },
    { t: 4.9, footR: foot(8, -4, 20), turn: 0 },
    { t: 5.6, arms: aim([0.95, 0.1, 0.1], [0.95, 0.05, 0.2], { wrist: 20 }), hip: [4, -3, 0], waist: [-6, 0, -6], head: [-6, 0, 8] },
    { t: 6.5, at: [8, 0], footR: foot(8, 0, 16), hip: [-4, -4, 0] },
    { t: 7, at: [0, 0], footL: foot(7, 0, 12), hip: [0, -3, 0] },
  ]),
  'dance_4215-dance_4215': dance(8, [
    { t: 0.5, armL: ARM.hip, armR: ARM.carry, head: [4, 0, 0], waist: [8, 0, 0] },
    stamp(1, 1, 7),
    stamp(1.75, -1, 7),
    stamp(2.25, 1, 8),
    stamp(2.6, -1, 8),
    stamp(2.9, 1, 9),
    stamp(3.2, -1, 9),
    kneeClap(4, 1),
    stamp(4.4, 1),
    kneeClap(5, -1),
    { ...stamp(5.4, -1), arms: aim([0.5, -0.7, -0.4], [0.4, -0.8, -0.2]), hip: [0, -12, -3], pelvis: [6, 0, 0], waist: [14, 0, 0] },
    { t: 6.2, move: 0.5, footL: free(20, 0, 0, 40, 30), footR: free(20, 0, 0, 40, 30), arms: ARM.up, hip: [0, 2, 0], waist: [-8, 0, 0], head: [-12, 0, 0] },
    { t: 6.7, move: 0.4, hop: 26, footL: foot(19, 0, 28), footR: foot(19, 0, 28), arms: aim([0.8, 0.58, 0.1], [0.8, 0.6, 0.05], { palm: PALM.front, wrist: 10 }), hip: [0, -5, 0], pelvis: [0, 0, 0], waist: [-4, 0, 0], head: [-6, 0, 0] },
    { t: 7.3, hip: [0, -3, 0] },
  ]),
};
