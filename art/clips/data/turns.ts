/** Dance steps with turns: 转转舞. */
import type { Key } from '../move';
import { aim, foot, free, PALM, reach, together } from '../pose';
import { beats, shuffle, spin, TIPS, turn } from './footwork';
import { ARM, type BodyClip, dance, FEET } from './stance';

/**
 * Arms held low and away from the skirt, for setting off and for landing. Several steps and the
 * helpers stair, scoop and pony share it, so a change shows in all of them.
 */
const low = aim([0.8, -0.55, 0.2], [0.75, -0.4, 0.5], { wrist: 28, palm: PALM.down });
/**
 * A closed circle before her: the second direction turns back inwards (x -0.45) and forwards. She
 * draws her arms in like this just before or during a fast turn and opens them again after it.
 */
const ring = aim([0.6, -0.5, 0.6], [-0.45, -0.1, 0.9], { palm: PALM.back });
/**
 * The same circle carried over her head. suits.ts has its own copy of these numbers, and the two
 * must be changed together if they are to stay alike.
 */
const crown = aim([0.8, 0.6, 0.15], [-0.22, 0.96, 0.1], { palm: PALM.in, wrist: -20 });
/**
 * Both directions are equal, so the elbows are straight; 0.68 out and 0.7 up is close to 45
 * degrees. It is the open end of a spin.
 */
const vee = aim([0.68, 0.7, 0.1], [0.68, 0.7, 0.1], { palm: PALM.front });

/**
 * One swing of the twist. `side` is 1 or -1 and mirrors everything but the depth; `deep` counts
 * downwards, so it is given as a positive number. In dance_4303 the depths 6, 13, 20, 25, 17, 9
 * take her down until beat 4 and up again, while the sides alternate. Pelvis and waist must keep
 * opposite signs, or she would turn as a whole instead of twisting.
 */
const twist = (t: number, side: number, deep: number): Key => ({
  t,
  footL: foot(7, 0, 34 * side, 18),
  footR: foot(7, 0, -34 * side, 18),
  hip: [0, -deep, 0],
  pelvis: [0, 24 * side, 0],
  waist: [6, -40 * side, 0],
  head: [4, -4 * side, 8 * side],
  armL: side > 0 ? reach([10, 106, 20], { grip: 0.6 }) : aim([0.75, -0.5, -0.4], [0.5, -0.4, 0.5], { grip: 0.6 }),
  armR: side > 0 ? aim([0.75, -0.5, -0.4], [0.5, -0.4, 0.5], { grip: 0.6 }) : reach([10, 106, 20], { grip: 0.6 }),
});

/**
 * Gallops once round a circle and ends where she began. The span from 1 to 7 is six beats, and 6 /
 * 0.75 gives eight steps.
 */
const pony: Key[] = beats(1, 7, 0.75).flatMap((t, i) => {
  // Eight is the number of steps, not of keys: i = 2 gives 90 degrees and i = 8 the full 360. If
  // the span or the step above changes, this must change too, or the circle stays open.
  const angle = (i / 8) * 360;
  // `turn` is in degrees, but Math.cos and Math.sin want radians.
  const rad = (angle * Math.PI) / 180;
  // The left foot is lifted on even steps, the right one on odd steps.
  const up = i % 2 ? 'footR' : 'footL';
  const down = i % 2 ? 'footL' : 'footR';
  // Three keys share one time because each part needs its own `move`: the turning fills the whole
  // 0.75 between steps and never rests, while the hop is over in 0.5. The path is a circle of
  // radius 20 around [20, 0]: [0, 0], then [20, 20] at 90 degrees, [40, 0] at 180, and back to [0,
  // 0], where the stance expects her.
  return [
    { t, move: 0.75, turn: angle, flow: true },
    { t, move: 0.7, at: [20 - 20 * Math.cos(rad), 20 * Math.sin(rad)], flow: true },
    { t, hop: 7, bounce: 0, move: 0.5, [down]: foot(4, 0, 8), [up]: free(6, 22, 14, 36), armR: aim([0.9, 0.25, 0.35], [0.4, 0.9, 0.15 + (i % 2) * 0.2], { grip: 1, palm: PALM.in }), armL: low, waist: [i % 2 ? 6 : -6, 0, 0] },
  ];
});

/**
 * Both arms sweep to the same side. As x counts outwards for each arm, one has to reach out (0.9)
 * while the other crosses before her (-0.1, then -0.7); the cases for armR are those of armL
 * exchanged. Feet are not named, so they stay as wide as the step has put them.
 */
const wash = (t: number, side: number): Key => ({
  t,
  armL: aim([side > 0 ? 0.9 : -0.1, -0.2, side > 0 ? 0.3 : 0.95], [side > 0 ? 0.95 : -0.7, 0, side > 0 ? 0.3 : 0.7], { wrist: 15 }),
  armR: aim([side > 0 ? -0.1 : 0.9, -0.2, side > 0 ? 0.95 : 0.3], [side > 0 ? -0.7 : 0.95, 0, side > 0 ? 0.7 : 0.3], { wrist: 15 }),
  hip: [5 * side, -6, 0],
  pelvis: [0, 14 * side, 5 * side],
  waist: [4, 26 * side, -6 * side],
  head: [0, 12 * side, 0],
});

/**
 * Both hands on one handle, at height 100 + high: pan(20, 30) tosses from 120 with the wrists
 * tipped, pan(-2) catches at 98. It carries no time, so the caller spreads it into a key that has
 * its own `t`.
 */
const pan = (high: number, tip = 0): Partial<Key> => together(-3, 100 + high, 25, { grip: 1, elbow: [1, -0.3, -0.3], wrist: tip });

/**
 * One full turn that lands on beat t and then sinks. stair(2, 0, 8) turns from 1 to 2, sets both
 * feet down at 2 and is 8 lower at 2.3, the waist bent by half of that. `from` must be where the
 * last turn ended, so the second call starts at 360; with 0 she would whirl back first.
 */
const stair = (t: number, from: number, depth: number): Key[] => [
  { t: t - 1, ...TIPS, move: 0.5 },
  ...turn(t - 1, t, from, from + 360),
  { t: t - 0.5, move: 0.8, arms: ring },
  { t, move: 0.4, footL: foot(10, 3, 20), footR: foot(10, -3, 20) },
  { t: t + 0.3, move: 0.6, hip: [0, -depth, -2], waist: [depth * 0.5, 0, 0], arms: low, head: [0, 0, 6] },
];

/**
 * Dips at t, rises to a high hand at t + 1 and turns once from t to t + 1.2. Feet and body have
 * separate keys at t because the feet plant faster. With calls 1.7 apart, the feet of the next
 * scoop set off at 2.7 - 0.5 = 2.2, just as the turn begun at 1 is done; closer calls would plant
 * them in mid-turn.
 */
const scoop = (t: number, from: number): Key[] => [
  { t, footL: foot(10, 0, 14), footR: foot(10, 0, 14), move: 0.5 },
  { t, hip: [-4, -14, 0], waist: [22, -8, 10], head: [10, -10, 0], armR: aim([0.4, -0.85, 0.4], [0.2, -0.8, 0.6], { palm: PALM.up }), armL: low, move: 0.8 },
  { t: t + 1, hip: [2, 2, 0], waist: [-10, 0, -8], head: [-12, 0, 0], armR: aim([0.5, 0.85, 0.1], [0.4, 0.9, 0.1], { palm: PALM.up, wrist: 30 }), move: 1 },
  ...turn(t, t + 1.2, from, from + 360),
  { t: t + 0.4, ...TIPS, move: 0.4 },
];

/**
 * Angles add up through a step and are not reset: each turn starts from the angle where the one
 * before ended. On the way home the last `turn` in the list is rounded to whole rounds, so six
 * rounds end at 2160 and she does not unwind. Keep the final turn last in the list, even where
 * other keys stand out of time order. A late right step also delays the way home: in dance_4313 it
 * falls at 7.3, so that foot is home at 7.7 instead of 7.5.
 */
export const turns: Record<string, BodyClip> = {
  'dance_4301-dance_4301': dance(4, [
    { t: 0.5, arms: low, head: [-2, 16, 6], waist: [0, 10, 0] },
    ...turn(0.25, 3.75, 0, 360),
    ...shuffle(0.75, 3.25),
    { t: 2, arms: aim([0.85, -0.35, 0.2], [0.85, -0.15, 0.4], { wrist: 28, palm: PALM.down }), hip: [0, 0.5, 0], waist: [-4, 0, 0], head: [-4, 12, -4] },
  ]),
  'dance_4302-dance_4302': dance(8, [
    { t: 1, head: [4, -55, 6], waist: [0, -24, 0], pelvis: [0, -10, 0], armL: ARM.hip, armR: aim([0.7, -0.55, -0.4], [0.5, -0.7, -0.5]) },
    { t: 2, head: [16, -60, 4], waist: [4, -28, 0], hip: [3, -4, 0] },
    ...turn(2, 4, 0, -360),
    ...shuffle(2.2, 3.8, 0.3),
    { t: 4, armL: reach([-6, 102, 14]), waist: [8, -30, 0], hip: [0, -6, 0] },
    { t: 4, ...TIPS, move: 0.4 },
    ...turn(4, 5.2, -360, -720),
    { t: 5.6, move: 0.5, footL: foot(11, 0, 20), footR: foot(11, 0, 20), arms: reach([7, 112, 16], { grip: 1 }), waist: [10, 0, 0], pelvis: [0, 0, 0], hip: [0, -9, -3], head: [18, 0, 0] },
    { t: 6.5, hop: 5, footL: foot(11, 0, 20), footR: foot(11, 0, 20), arms: aim([0.75, -0.1, 0.5], [0.35, 0.85, 0.4], { palm: PALM.front, wrist: 15, shrug: 10 }), waist: [-10, 0, 0], head: [-4, 0, 0], hip: [0, -3, -3] },
  ]),
  'dance_4303-dance_4303': dance(8, [twist(1, 1, 6), twist(2, -1, 13), twist(3, 1, 20), twist(4, -1, 25), twist(5, 1, 17), twist(6, -1, 9), { ...twist(7, 1, 3), hip: [4, -2, 0] }]),
  'dance_4304-dance_4304': dance(8, [
    ...turn(0.3, 1.5, 0, 130),
    ...shuffle(0.8, 1.6),
    { t: 2, armR: reach([7, 108, 27], { grip: 0.8 }), head: [0, -10, 0], hip: [0, -5, 0], waist: [6, 0, 0] },
    { t: 3, armR: aim([0.85, -0.3, 0.2], [0.85, -0.1, 0.4], { grip: 0.8 }), armL: reach([6, 120, 20], { palm: PALM.front, wrist: 40 }), waist: [14, -14, -14], hip: [5, -7, 2], head: [6, -40, -14] },
    { t: 4, head: [2, -70, -18], waist: [12, -26, -16] },
    { t: 5, armR: reach([2, 108, 27], { grip: 0.8 }), armL: reach([6, 131, 13], { grip: 0.75, palm: PALM.in }), hip: [0, 3, 0], waist: [4, 0, 0], head: [4, -50, 6], footL: foot(5, 0, 8, 40), footR: foot(5, 0, 8, 40) },
    ...turn(5.6, 6.8, 130, 0),
    ...shuffle(6, 6.8),
    { t: 7, armL: reach([5, 132, 13], { grip: 0.75, palm: PALM.in }), armR: ARM.soft, hip: [3, -2, 0], waist: [2, 0, -4], head: [4, 0, 9] },
  ]),
  'dance_4305-dance_4305': dance(8, pony, { drag: 0.08 }),
  'dance_4306-dance_4306': dance(8, [
    { t: 0.5, footR: foot(12, 0, 18), move: 0.5 },
    { t: 1, footL: foot(12, 0, 18), move: 0.5 },
    wash(1, 1),
    wash(2, -1),
    wash(3, 1),
    { t: 3.4, arms: ring, waist: [0, -14, 0], pelvis: [0, 0, 0], hip: [0, 1, 0], head: [0, 0, 0], move: 0.5 },
    ...spin(3.4, 5.4, 0, -720),
    { t: 5.8, move: 0.4, footL: foot(12, 0, 20), footR: foot(12, 0, 20), hip: [0, -9, 0], waist: [8, 0, 0], arms: aim([0.85, -0.35, 0.3], [0.7, -0.1, 0.7], { wrist: 25 }) },
    { t: 6.6, hop: 5, footL: foot(12, 0, 20), footR: foot(12, 0, 20), hip: [0, -5, 0], waist: [-6, 0, 0], armL: reach([4, 131, 13], { palm: PALM.back, wrist: 5 }), armR: ARM.soft, head: [-4, 0, 0] },
    { t: 7.2, head: [6, 0, 9] },
  ]),
  'dance_4307-dance_4307': dance(8, [
    { t: 1, ...together(0, 112, 14, { grip: 1, palm: PALM.in }), hip: [0, -5, 0], waist: [8, 0, 0], head: [14, 0, 0] },
    { t: 1.6, footL: free(0.5, 0, 0, 34, 4), footR: free(4, 24, 6, 50, 30), hip: [1, 2, 0], move: 0.6 },
    ...turn(1.5, 5.5, 0, 720),
    { t: 3, arms: aim([0.7, -0.1, 0.5], [0.3, 0.5, 0.75], { grip: 0.7, palm: PALM.up }), waist: [0, 0, 0], head: [0, 0, 0], move: 1.4 },
    { t: 5, arms: aim([0.75, 0.5, 0.2], [0.7, 0.7, 0.2], { grip: 0, palm: PALM.up, wrist: 20 }), waist: [-8, 0, 0], head: [-18, 0, 0], move: 1.8 },
    { t: 5.7, footR: foot(8, -8, 24), footL: foot(6, 0, 10), move: 0.4 },
    { t: 6, hip: [0, -3, -2], head: [-24, 10, 0] },
    { t: 7, head: [-22, -12, 6], arms: aim([0.8, 0.35, 0.3], [0.75, 0.6, 0.3], { palm: PALM.up, wrist: 20 }) },
  ]),
  'dance_4308-dance_4308': dance(8, [
    { t: 1, ...pan(0), hip: [0, -7, 0], waist: [10, 0, 0], head: [16, 0, 0] },
    { t: 1.7, ...pan(20, 30), hip: [0, -2, 0], waist: [-6, 0, 0], head: [-16, 0, 0], move: 0.4 },
    { t: 1.6, turn: 0 },
    { t: 2.6, hop: 14, move: 0.8, turn: 180, footL: foot(9, 0, 16), footR: foot(9, 0, 16) },
    { t: 3, ...pan(-2), hip: [0, -9, 0], waist: [14, 0, 0], head: [20, 0, 0] },
    { t: 4, ...pan(2), head: [24, 10, 8], hip: [3, -5, 0] },
    { t: 4.7, ...pan(20, 30), hip: [0, -2, 0], waist: [-6, 0, 0], head: [-16, 0, 0], move: 0.4 },
    { t: 4.6, turn: 180 },
    { t: 5.6, hop: 14, move: 0.8, turn: 360, footL: foot(9, 0, 16), footR: foot(9, 0, 16) },
    { t: 6, ...pan(-2), hip: [0, -9, 0], waist: [14, 0, 0], head: [20, 0, 0] },
    { t: 7, ...pan(10), hip: [4, -2, 0], waist: [-4, 0, -5], head: [0, 0, 8] },
  ]),
  'dance_4309-dance_4309': dance(8, [
    { t: 0.5, arms: low },
    ...turn(0.3, 2.3, 0, 360),
    ...shuffle(0.6, 2.1, 0.3),
    { t: 2.8, arms: ARM.wide, hip: [0, -5, 0], head: [0, 0, 6], footR: foot(9, 0, 16) },
    { t: 3.2, arms: ring, hip: [0, 0, 0], head: [0, 0, 0], move: 0.4 },
    { t: 3.2, ...TIPS, move: 0.4 },
    ...turn(3.2, 4.3, 360, 720),
    { t: 4.6, footL: foot(10, 0, 18), footR: foot(10, 0, 18), arms: ARM.wide, hip: [0, -7, 0], head: [0, 0, -6], move: 0.4 },
    { t: 5.2, arms: crown, hip: [0, 2, 0], head: [0, 0, 0], move: 0.5 },
    { t: 5.2, ...TIPS, move: 0.4 },
    ...turn(5.1, 6.5, 720, 1800),
    { t: 6.8, footL: foot(12, 0, 22), footR: foot(12, 0, 22), arms: vee, hip: [0, -8, 0], waist: [-4, 0, 0], head: [-4, 0, 0], move: 0.35 },
    { t: 7.3, hip: [0, -5, 0] },
  ]),
  'dance_4310-dance_4310': dance(8, [
    { t: 0.8, arms: crown, hip: [0, 1, 0], waist: [-3, 0, 0] },
    ...spin(1, 3, 0, 720),
    ...turn(3, 6, 720, 1080),
    ...shuffle(3.25, 5.75),
    { t: 4, arms: ARM.wide, waist: [10, 0, 16], pelvis: [4, 0, 8], head: [0, 0, 8], at: [12, 10], hip: [0, -5, 0] },
    { t: 5, waist: [12, 0, -14], pelvis: [0, 0, -8], head: [0, 0, -8], at: [-8, 14], hip: [0, -6, 0] },
    { t: 6, at: [0, 10], footR: foot(7, 12, 10), hip: [-2, -8, 6], pelvis: [4, 6, 0], waist: [8, 10, 0], head: [-2, -4, 9], armR: aim([0.25, -0.15, 0.95], [0.02, 0.05, 1], { palm: PALM.up, wrist: 8 }), armL: aim([0.85, -0.35, -0.3], [0.85, -0.3, -0.1], { wrist: 25 }) },
    { t: 7, at: [0, 8], hip: [-2, -6, 6] },
  ]),
  'dance_4311-dance_4311': dance(8, [
    { t: 1.3, hip: [0, -30, -6], pelvis: [16, 0, 0], waist: [24, 0, 0], head: [16, 0, 0], arms: reach([3, 92, 22], { elbow: [1, -0.2, 0] }), footL: foot(7, 0, 16, 12), footR: foot(7, 0, 16, 12), move: 1.2 },
    { t: 2, waist: [26, -20, 0] },
    ...turn(2, 5.6, 0, 1080),
    { t: 2.3, ...TIPS, move: 0.4 },
    { t: 4, hip: [0, -12, -2], pelvis: [4, 0, 0], waist: [4, 0, 0], head: [0, 0, 0], arms: aim([0.8, -0.1, 0.5], [0.1, 0.5, 0.85], { palm: PALM.up }), move: 1.8 },
    { t: 5.5, hip: [0, 4, 0], pelvis: [0, 0, 0], waist: [-8, 0, 0], head: [-16, 0, 0], arms: aim([0.42, 0.9, 0.1], [-0.05, 0.99, 0.05], { palm: PALM.in }), move: 1.5 },
    { t: 6.2, footL: foot(10, 0, 18), footR: foot(10, 0, 18), arms: vee, hip: [0, -5, 0], waist: [-4, 0, 0], head: [-6, 0, 0], move: 0.4 },
    { t: 7, arms: ARM.wide },
  ]),
  'dance_4312-dance_4312': dance(4, [
    { t: 0.6, arms: ring, waist: [2, -26, 0], hip: [0, -6, 0], footL: foot(10, 0, 10), move: 0.6 },
    { t: 0.9, ...TIPS, move: 0.3 },
    ...turn(0.6, 2, 0, 720),
    { t: 1.4, hip: [0, 2, 0], waist: [0, 0, 0], arms: low, move: 0.5 },
    { t: 2.2, footL: foot(12, 0, 22), footR: foot(12, 0, 22), arms: aim([0.96, 0.12, 0.1], [0.95, 0.2, 0.1], { palm: PALM.front, wrist: 20 }), hip: [0, -6, 0], waist: [-6, 0, 0], head: [-6, 0, 0], move: 0.3 },
    { t: 3.1, head: [-4, 0, 8], move: 0.4 },
  ]),
  'dance_4313-dance_4313': dance(8, [
    { t: 0.8, arms: crown, hip: [0, 1, 0] },
    ...stair(2, 0, 8),
    ...stair(3.8, 360, 20),
    { t: 5.6, move: 1, footL: foot(9, 10, 10), footR: foot(7, -26, 12, 52), hip: [0, -36, -4], pelvis: [0, 6, 0], waist: [4, 6, 0], armR: crown, armL: aim([0.8, -0.4, 0.4], [0.5, -0.3, 0.8], { palm: PALM.up }), head: [-2, 0, 10] },
    { t: 6.6, head: [4, 0, 12], waist: [6, 6, 4] },
    { t: 7.3, hip: [0, -12, 0], pelvis: [0, 0, 0], footR: foot(7, 0, 14), move: 0.7 },
  ]),
  'dance_4314-dance_4314': dance(8, [
    ...scoop(1, 0),
    { t: 2.3, at: [14, 0], move: 1.2 },
    ...scoop(2.7, 360),
    { t: 4, at: [-14, 4], move: 1.2 },
    ...scoop(4.4, 720),
    { t: 5.8, at: [0, 0], move: 1.2 },
    { t: 6.2, footL: foot(11, 0, 18), footR: foot(11, 0, 18), armR: aim([0.5, 0.8, 0.4], [0.3, 0.5, 0.8], { palm: PALM.down, wrist: -20 }), armL: aim([0.5, -0.2, 0.8], [0.1, 0.1, 0.95], { palm: PALM.up }), hip: [-4, -3, 0], waist: [4, 6, 6], head: [10, 0, 6], move: 0.6 },
    { t: 7.1, armR: aim([0.6, 0.4, 0.7], [0.4, -0.2, 0.9], { palm: PALM.down, wrist: -30 }), head: [16, 0, 4] },
  ]),
  'dance_4315-dance_4315': dance(8, [
    { t: 0.6, arms: ring, hip: [0, -6, 0], waist: [4, -24, 0], move: 0.6 },
    { t: 1.2, waist: [0, 0, 0], hip: [0, 2, 0] },
    ...spin(0.8, 6.4, 0, 2160),
    { t: 2.5, arms: aim([0.75, -0.35, 0.5], [0.3, -0.1, 0.9], { palm: PALM.back }), move: 1.4 },
    { t: 4, arms: ARM.wide, move: 1.4 },
    { t: 5.8, arms: vee, head: [-6, 0, 0], move: 1.5 },
    { t: 6.6, footL: { ...FEET.footL }, footR: { ...FEET.footR }, hip: [0, -2, 0], arms: low, head: [0, 0, 0], bounce: 0, move: 0.3 },
  ]),
};

