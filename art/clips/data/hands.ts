/** Dance steps of the hands: 手手舞. */
import { again, circle, type Key, otherSide } from '../move';
import { aim, foot, free, PALM, reach, together } from '../pose';
import { settle, shuffle, sway, turn } from './footwork';
import { ARM, type BodyClip, dance } from './stance';

/**
 * Half of a pair with waveIn. Both share the first direction [0.82, 0.5, 0.15], so going from one
 * to the other changes just the second direction (x from 0.72 to -0.15) and the wrist (25 to -20).
 * Keep the first direction equal in both, or the upper part of the gesture starts to move as well.
 */
const waveOut = aim([0.82, 0.5, 0.15], [0.72, 0.78, 0.25], { palm: PALM.front, wrist: 25 });
const waveIn = aim([0.82, 0.5, 0.15], [-0.15, 0.98, 0.3], { palm: PALM.front, wrist: -20 });
/**
 * The first key sets waist, head and the resting left arm; the other three name the right arm
 * alone. dance_4101 follows this with the mirrored figure shifted by 2, at beats 2.5, 3 and 3.5.
 * Its slice(0, 3) drops the fourth key, which would fall on beat 4, the full length of that clip.
 */
const wave: Key[] = [
  { t: 0.5, waist: [0, -8, 10], head: [-2, -6, -8], armR: waveOut, armL: ARM.hip },
  { t: 1, armR: waveIn },
  { t: 1.5, armR: waveOut },
  { t: 2, armR: waveIn },
];

/** A cloth in each hand on a pane before her. */
const wipe = (cos: number, sin: number): Partial<Key> => {
  // The hands follow an ellipse around [22, 122] at the fixed depth 18, so they stay on one flat
  // plane. With cos and sin between -1 and 1, x runs from 12 to 32 and y from 109 to 135. At cos
  // 1, sin 0 the target is [22, 135, 18].
  const pane = reach([22 + 10 * sin, 122 + 13 * cos, 18], { palm: PALM.front, wrist: 40, elbow: [1, -0.6, -0.2] });
  // Waist and head are driven by the same cos and sin as the hands, so they keep in step at
  // whatever speed the circle is walked. The first waist value is -1 at the top of the circle and
  // 7 at the bottom. The -4 makes the head's second value lopsided on purpose of the formula: it
  // swings from 10 to -18 around -4, not around 0.
  return { arms: pane, waist: [3 - 4 * cos, 0, 0], head: [-8 * cos, -14 * sin - 4, -4 * sin] };
};

/**
 * The joined hands circle level at height 98, with x from -12 to 12 and z from 17 to 33, while the
 * hip takes the opposite sign on both axes. At cos 1, sin 0 the hands are at x 12 and the hip at x
 * -9; at sin 1 the hands are at z 33 and the hip at z -6. Flipping one sign without the other
 * would make hands and hip travel together.
 */
const stir = (cos: number, sin: number): Partial<Key> => ({
  ...together(12 * cos, 98, 25 + 8 * sin, { grip: 1, elbow: [1, 0.5, -0.2] }),
  hip: [-9 * cos, -9, -6 * sin],
  pelvis: [4, -8 * cos, 5 * cos],
  waist: [14 + 5 * sin, 8 * cos, -6 * cos],
  head: [8, 6 * cos, 5 * cos],
});

/**
 * Carries no side of its own: dance_4104 gives it to the right arm at beats 1 and 5 and to the
 * left arm at beat 2. A change here shows in all three keys.
 */
const bowl = aim([0.5, -0.75, 0.4], [0.1, 0.1, 1], { palm: PALM.up, wrist: 12 });

/**
 * A two-beat figure that dance_4108 repeats to fill its eight beats: as written at 1 and 2,
 * mirrored at 3 and 4, as written at 5 and 6, then mirrored once more. That last round takes
 * element [0] alone, at beat 7, because its second key would fall on beat 8, the length of the
 * clip. Keep the key with the free foot first, since the second one puts both feet back down.
 */
const pick: Key[] = [
  { t: 1, hip: [5, 0, 0], pelvis: [0, 0, 6], waist: [-4, 6, -10], head: [-16, 12, 4], footL: foot(4, 0, 10, 34), footR: free(9, 15, -10, 56), armL: aim([0.3, 0.95, 0.1], [0.05, 0.99, 0.1], { palm: PALM.front, grip: 0.3 }), armR: reach([7, 108, 15], { palm: PALM.up, elbow: [1, -0.6, 0] }) },
  { t: 2, hip: [-6, -8, 0], pelvis: [0, 0, -6], waist: [10, -12, 9], head: [14, -16, -6], footL: foot(8, 0, 14), footR: foot(8, 0, 18), armL: reach([-8, 113, 16], { palm: PALM.down, grip: 0.2, elbow: [1, 0.3, 0.2] }) },
];

/**
 * Half beats draw both hands in with wrist -35, whole beats send them out with a positive wrist.
 * The place moves together with footL, to 9 and then 18, and footR follows half a beat later.
 * dance_4106 mirrors the figure from beat 4, which turns 9 and 18 into -9 and -18, and adds 18 to
 * get 9 and 0, so she walks back to where she began. If the distance of 18 changes here, the 18
 * added there must change with it.
 */
const shoo: Key[] = [
  { t: 0.5, hip: [7, -3, 0], pelvis: [0, 4, 7], waist: [4, 6, -10], head: [6, 22, -4], armL: reach([12, 108, 18], { palm: PALM.back, wrist: -35 }), armR: reach([-4, 106, 20], { palm: PALM.back, wrist: -35 }) },
  { t: 1, at: [9, 0], footL: foot(9, 2, 16), armL: aim([0.85, -0.35, 0.35], [0.93, -0.2, 0.3], { palm: PALM.down, wrist: 35 }), armR: aim([-0.2, -0.4, 0.9], [-0.75, -0.15, 0.6], { palm: PALM.down, wrist: 35 }) },
  { t: 1.5, footR: foot(5, 2, 12), armL: reach([12, 108, 18], { palm: PALM.back, wrist: -35 }), armR: reach([-4, 106, 20], { palm: PALM.back, wrist: -35 }) },
  { t: 2, at: [18, 0], footL: foot(9, 2, 16), armL: aim([0.85, -0.35, 0.35], [0.93, -0.2, 0.3], { palm: PALM.down, wrist: 35 }), armR: aim([-0.2, -0.4, 0.9], [-0.75, -0.15, 0.6], { palm: PALM.down, wrist: 35 }) },
  { t: 2.5, footR: foot(5, 2, 12), armL: reach([12, 108, 18], { palm: PALM.back, wrist: -35 }), armR: reach([-4, 106, 20], { palm: PALM.back, wrist: -35 }) },
  { t: 3, armL: aim([0.85, -0.3, 0.35], [0.95, -0.05, 0.3], { palm: PALM.down, wrist: 40 }), armR: aim([-0.2, -0.3, 0.9], [-0.8, 0, 0.6], { palm: PALM.down, wrist: 40 }) },
];

/**
 * side is 1 or -1. It is added for the left arm and subtracted for the right, so both arms lean
 * the same way instead of opening and closing together. With side 1 the second directions have x
 * 0.75 on the left and -0.05 on the right; with -1 they swap. dance_4109 passes 1 on odd beats and
 * -1 on even ones.
 */
const kelp = (side: number): Partial<Key> => ({
  armL: aim([0.5 + 0.25 * side, 0.85, 0.1], [0.35 + 0.4 * side, 0.88, 0.1], { palm: PALM.front, wrist: 25 * side }),
  armR: aim([0.5 - 0.25 * side, 0.85, 0.1], [0.35 - 0.4 * side, 0.88, 0.1], { palm: PALM.front, wrist: -25 * side }),
  hip: [-9 * side, -5, 0],
  pelvis: [0, 0, -7 * side],
  waist: [-2, 0, -15 * side],
  head: [-4, 0, -9 * side],
  flow: true,
});

/**
 * Sets the right arm and nothing else, so it can be spread into a key without touching the other
 * parts. dance_4110 passes t % 1 === 0: whole beats are low (height 116, wrist -18), half beats
 * high (125, wrist 12). That exact test works because halves have no rounding error in floating
 * point; steps such as 0.1 would not be reliable.
 */
const baton = (low: boolean): Partial<Key> => ({
  armR: reach([19, low ? 116 : 125, 19], { palm: PALM.in, grip: 0.75, wrist: low ? -18 : 12, elbow: [1, -1, 0] }),
});

/** Two swarms rise on both sides of her while she turns. */
const flutter: Key[] = Array.from({ length: 13 }, (_, i): Key => {
  // Runs from 0 to 1 across the 13 keys. The 12 is the length minus one, so both numbers have to
  // change together.
  const rise = i / 12;
  // The angle stays between 0.15π and 0.9π, so the sine never turns negative. It starts near 0.45,
  // peaks around the sixth and seventh keys and ends near 0.31, which takes the hands' x from
  // about 15 out to about 26 and back in to about 12.
  const side = Math.sin(Math.PI * (0.15 + rise * 0.75));
  // late shifts the parity by one, so the two wrists are always opposed. At i = 0 the left has -24
  // and the right 34; at i = 1 they have swapped. Meanwhile the height climbs from 112 to 156 and
  // the depth shrinks from 20 to 6.
  const hand = (late: number) => reach([6 + 20 * side, 112 + 44 * rise, 20 - 14 * rise], { palm: PALM.front, wrist: (i + late) % 2 ? 34 : -24, elbow: [1, -0.4, 0] });
  // Times run from 2 to 5.96, inside the turn that dance_4113 makes from 1.8 to 6; more keys or a
  // wider step would run past its end. The head's tilt changes sign after two keys, half as often
  // as the wrists.
  return { t: 2 + i * 0.33, flow: true, armL: hand(0), armR: hand(1), head: [10 - 34 * rise, 0, i % 4 < 2 ? 4 : -4], waist: [4 - 12 * rise, 0, 0], hip: [0, -4 + 4 * rise, 0] };
});

/**
 * The angle is in radians. dance_4114 goes from -0.45 to 2.5 on beats 1 to 6, so the first four
 * keys use the left arm and the last two the right. Its step from 1 to 2 jumps over π/2, where the
 * pointing arm changes.
 */
const star = (t: number, angle: number): Key => {
  // x carries the side and y the height. The arm is aimed with the absolute value of x, so one
  // formula serves both arms, while the signed x still steers head and body. Angle 2.5 gives x of
  // about -0.8 and y of about 0.6.
  const [x, y] = [Math.cos(angle), Math.sin(angle)];
  // From her left over the front to her right: one arm points the first half, the other the second.
  const arm = aim([Math.abs(x) + 0.05, y, 0.35], [Math.abs(x), y, 0.25], { grip: 0.6, palm: PALM.down });
  // The arm that doesn't point needs a pose of its own, or it could keep pointing from an earlier
  // key: the right one goes to ARM.carry, the left one to ARM.hip. An x of exactly 0 counts as the
  // right arm's half. Angle 0 turns the head to 30 and moves the hip to -8; at angle 2.5 the head
  // is at about -24.
  return {
    t,
    move: 0.65,
    ...(x > 0 ? { armL: arm, armR: ARM.carry } : { armR: arm, armL: ARM.hip }),
    head: [-14 * y, 30 * x, 0],
    waist: [0, 12 * x, -8 * x],
    hip: [-8 * x, -4, 0],
    pelvis: [0, 0, -6 * x],
  };
};

/**
 * The arms are the same for whatever side is given; just the body leans. Side 0 is the upright
 * middle, with all sideways values at 0. dance_4115 uses it at beat 2 and writes its own hip of
 * [0, 1, 0] after the spread; with the order reversed, the -4 from here would win.
 */
const moon = (side: number): Partial<Key> => ({
  arms: aim([0.8, 0.58, 0.2], [-0.25, 0.95, 0.16], { palm: PALM.in, wrist: -20 }),
  hip: [9 * side, -4, 0],
  pelvis: [0, 0, 7 * side],
  waist: [-4, 0, 13 * side],
  head: [-10, 0, 8 * side],
});
/**
 * Spread into beats 5, 6 and 7 of dance_4115, so the arms hold still while the hip goes from 0 to
 * 8 to -8. Spreading copies just the top level, so the objects inside are shared by the three keys
 * and must not be changed in place.
 */
const hug = together(0, 112, 15, { elbow: [1, -0.1, 0.3], palm: PALM.back });

/**
 * Within a clip the keys are grouped by what they move, not sorted by time: dance_4111 lists a
 * turn ending at 6.4 before its key at 2.5. Two keys may also share a moment, as at beat 1 of
 * dance_4115, where one sets the left foot and the other arms and body. The keys with times
 * written out here stop by beat 7 in the clips of 8, which leaves the end of the clip free.
 */
export const hands: Record<string, BodyClip> = {
  'dance_4101-dance_4101': dance(4, [...otherSide(sway(0.5, 3.5, 4), 0), ...wave, ...otherSide(wave, 2).slice(0, 3)]),
  'dance_4102-dance_4102': dance(8, [...sway(1, 7), ...circle(1, 7, 2, wipe)]),
  'dance_4103-dance_4103': dance(8, [{ t: 1, footL: foot(12, 0, 20) }, { t: 0.5, footR: foot(12, 0, 20) }, ...circle(1, 7, 3, stir)]),
  'dance_4104-dance_4104': dance(8, [
    { t: 1, armL: aim([0.9, -0.2, 0.4], [0.85, 0.1, 0.5], { palm: PALM.up, wrist: 20 }), armR: bowl, hip: [6, -4, 0], pelvis: [0, 0, 6], waist: [4, 10, -12], head: [6, 26, -4] },
    { t: 2, armR: aim([0.9, -0.2, 0.4], [0.85, 0.1, 0.5], { palm: PALM.up, wrist: 20 }), armL: bowl, hip: [-6, -4, 0], pelvis: [0, 0, -6], waist: [4, -10, 12], head: [6, -26, 4] },
    { t: 3, arms: aim([0.35, 0.85, 0.4], [0.15, 0.9, 0.4], { palm: PALM.up, wrist: 50 }), hip: [0, 2, 0], pelvis: [0, 0, 0], waist: [-8, 0, 0], head: [-24, 0, 0], footL: foot(6.5, 0, 10, 30), footR: foot(7.5, 2, 18, 30) },
    { t: 4, arms: reach([8, 92, 24], { palm: PALM.up, wrist: 15 }), hip: [0, -16, -5], pelvis: [14, 0, 0], waist: [18, 0, 0], head: [16, 0, 0], footL: foot(6.5, 0, 10), footR: foot(7.5, 2, 18) },
    { t: 5, armL: aim([0.9, 0.2, 0.4], [0.85, 0.3, 0.5], { palm: PALM.up, wrist: 20 }), armR: bowl, hip: [6, -4, 0], pelvis: [0, 0, 6], waist: [0, 10, -12], head: [-4, 26, -4] },
    { t: 6, ...together(0, 108, 24, { palm: PALM.up }), hip: [0, -5, 0], pelvis: [0, 0, 0], waist: [6, 0, 0], head: [10, 0, 0] },
    { t: 7, ...together(0, 120, 20, { palm: PALM.up }), hip: [0, 0, 0], waist: [-6, 0, 0], head: [-6, 0, 8] },
  ]),
  'dance_4105-dance_4105': dance(8, [
    { t: 1, ...together(0, 112, 14, { elbow: [1, 0.1, 0], grip: 0.6 }), hip: [0, -6, 0], waist: [10, 0, 0], head: [12, 0, 0] },
    { t: 2.5, move: 1.5, armL: aim([0.85, 0.35, 0.3], [0.95, 0.1, 0.2], { grip: 0.6, shrug: 10 }), armR: aim([0.85, -0.3, 0.3], [0.95, -0.1, 0.2], { grip: 0.6 }), hip: [8, -4, 0], pelvis: [0, 0, 6], waist: [-4, 0, 9], head: [0, 14, 0], footL: foot(13, 0, 20) },
    { t: 3.25, flow: true, armL: aim([0.95, 0.1, 0.2], [0.9, 0.4, 0.2], { grip: 0.6 }), armR: aim([0.9, 0.1, 0.3], [0.9, -0.3, 0.2], { grip: 0.6 }), hip: [1, -4, 0], waist: [-2, 0, 2] },
    { t: 4, flow: true, armL: aim([0.85, -0.35, 0.3], [0.95, -0.1, 0.2], { grip: 0.6 }), armR: aim([0.85, 0.35, 0.3], [0.95, 0.1, 0.2], { grip: 0.6, shrug: 10 }), hip: [-8, -4, 0], pelvis: [0, 0, -6], waist: [-4, 0, -9], head: [0, -14, 0] },
    { t: 4.75, flow: true, armL: aim([0.9, 0.1, 0.3], [0.9, -0.3, 0.2], { grip: 0.6 }), armR: aim([0.95, 0.1, 0.2], [0.9, 0.4, 0.2], { grip: 0.6 }), hip: [0, -4, 0], waist: [-2, 0, 0] },
    { t: 5.5, armL: aim([0.85, 0.4, 0.3], [0.95, 0.15, 0.2], { grip: 0.6, shrug: 12 }), armR: aim([0.85, -0.35, 0.3], [0.95, -0.1, 0.2], { grip: 0.6 }), hip: [8, -4, 0], pelvis: [0, 0, 6], waist: [-4, 0, 9], head: [0, 16, 0] },
    { t: 6.5, ...together(0, 114, 14, { elbow: [1, 0.1, 0], grip: 0.4 }), hip: [0, -4, 0], pelvis: [0, 0, 0], waist: [6, 0, 0], head: [4, 0, 6], footL: foot(6.5, 0, 10) },
  ]),
  'dance_4106-dance_4106': dance(8, [...shoo, ...otherSide(shoo, 4).map((key) => (key.at ? { ...key, at: [key.at[0] + 18, 0] as [number, number] } : key))]),
  'dance_4107-dance_4107': dance(8, [
    { t: 0.8, move: 0.6, footL: foot(12, 0, 20) },
    { t: 1, arms: ARM.wide, hip: [0, 0, 0], waist: [-8, 0, 0], head: [-4, 0, 0] },
    { t: 1.4, move: 0.5, footR: foot(12, 0, 20) },
    { t: 2, armR: reach([-14, 108, 22], { palm: PALM.down, elbow: [1, 0.4, 0.2] }), waist: [6, 20, -6], head: [6, 14, 0], hip: [9, -6, 0], pelvis: [0, 6, 6] },
    { t: 3, armL: reach([-14, 112, 23], { palm: PALM.down, elbow: [1, 0.4, 0.2] }), waist: [6, -20, 6], head: [6, -14, 0], hip: [-9, -6, 0], pelvis: [0, -6, -6] },
    { t: 4, ...together(0, 106, 26, { palm: PALM.down, elbow: [1, 0.2, 0] }), hip: [0, -14, -5], pelvis: [10, 0, 0], waist: [12, 0, 0], head: [14, 0, 0] },
    { t: 4.5, ...together(0, 114, 24, { palm: PALM.down, wrist: 20, elbow: [1, 0.2, 0] }), hip: [0, -9, -4] },
    { t: 5, move: 0.3, ...together(0, 99, 25, { palm: PALM.down, elbow: [1, 0.2, 0] }), hip: [0, -16, -5] },
    { t: 5.5, ...together(0, 114, 24, { palm: PALM.down, wrist: 20, elbow: [1, 0.2, 0] }), hip: [0, -10, -4] },
    { t: 6, move: 0.3, ...together(0, 99, 25, { palm: PALM.down, elbow: [1, 0.2, 0] }), hip: [0, -16, -5] },
    { t: 7, armL: ARM.hip, armR: ARM.carry, hip: [3, 0, 0], pelvis: [0, 0, 4], waist: [-4, 0, -4], head: [-4, 0, 8] },
  ]),
  'dance_4108-dance_4108': dance(8, [...pick, ...otherSide(pick, 2), ...again(pick, 4), { ...otherSide(pick, 6)[0] }]),
  'dance_4109-dance_4109': dance(8, [1, 2, 3, 4, 5, 6, 7].map((t) => ({ t, ...kelp(t % 2 ? 1 : -1) })), { drag: 0.24 }),
  'dance_4110-dance_4110': dance(8, [
    { t: 0.5, ...baton(false), armL: ARM.hip, bounce: 0, hip: [7, -6, -3], pelvis: [6, 0, 6], waist: [14, -10, -4], head: [16, -12, 4] },
    ...[1, 1.5, 2, 2.5, 3, 3.5, 4].map((t) => ({ t, move: 0.22, ...baton(t % 1 === 0), head: [t % 1 ? 15 : 20, -12, 4] as [number, number, number] })),
    { t: 5, arms: aim([0.5, 0.85, 0.05], [0.35, 0.92, -0.1], { grip: 0.6 }), hip: [0, 0, 0], pelvis: [0, 0, 0], waist: [-16, 0, 0], head: [-18, 0, 0], footL: foot(6.5, 0, 10, 34), footR: foot(7.5, 2, 18, 34) },
    { t: 6, move: 0.5, arms: aim([0.85, -0.45, 0.4], [0.8, -0.5, 0.3], { wrist: 20 }), hip: [0, -18, -6], pelvis: [12, 0, 0], waist: [18, 0, 0], head: [4, 0, 0], footL: foot(13, 4, 24), footR: foot(13, -2, 24) },
    { t: 7, hip: [0, -12, -4], waist: [10, 0, 0], head: [-4, 0, 0] },
  ]),
  'dance_4111-dance_4111': dance(8, [
    { t: 1, arms: reach([8, 113, 13], { palm: PALM.front, wrist: 70, elbow: [1, -0.3, -0.4] }), hip: [0, -9, -6], pelvis: [4, 0, 0], waist: [10, 0, 0], head: [8, -12, 0], footR: { ...foot(8, -18, 26), ahead: 0.3 } },
    ...turn(0.2, 1.2, 0, 42),
    { t: 1.7, move: 0.5, footL: foot(8, 6, 10) },
    ...turn(5.2, 6.4, 42, 0),
    { t: 6.2, move: 0.6, footR: { ...foot(8, 0, 18), ahead: 0.3 } },
    { t: 2.5, move: 1.3, arms: reach([10, 114, 21], { palm: PALM.front, wrist: 70 }), hip: [0, -10, 2], waist: [14, 0, 0], head: [10, 0, 8] },
    { t: 3, arms: reach([9, 113, 18], { palm: PALM.front, wrist: 70 }), hip: [0, -11, -1], waist: [12, 0, 0], head: [12, 0, -8] },
    { t: 4.5, move: 1.5, arms: reach([14, 116, 29], { palm: PALM.front, wrist: 65 }), hip: [0, -8, 7], waist: [10, 0, 0], head: [2, 0, 0] },
    { t: 5.5, move: 1, arms: aim([0.78, -0.42, 0.4], [0.5, 0.72, 0.48], { palm: PALM.front, wrist: 30 }), hip: [6, -4, 5], pelvis: [0, 0, 5], waist: [-6, 0, -9], head: [-6, 0, 7] },
    { t: 7, arms: aim([0.84, -0.15, 0.2], [0.45, 0.86, 0.25], { palm: PALM.front, wrist: 20 }), hip: [7, -2, 5], pelvis: [0, 0, 6], waist: [-10, 0, -10], head: [-8, 0, 8] },
  ]),
  'dance_4112-dance_4112': dance(8, [
    { t: 1, armR: aim([0.6, 0.7, 0.1], [0.4, 0.85, 0.1]), armL: ARM.wide, hip: [-3, 0, 0], waist: [-4, 0, 6], head: [-4, -10, 0] },
    { t: 3, move: 1.6, footL: foot(26, 8, 34), hip: [14, -26, 3], pelvis: [12, 8, -4], waist: [24, 14, -16], head: [4, 18, -4], armL: aim([0.6, -0.75, 0.45], [0.5, -0.7, 0.6], { palm: PALM.up, wrist: 10 }), armR: aim([0.85, 0.3, -0.35], [0.85, 0.4, -0.3], { palm: PALM.down, wrist: 20 }) },
    { t: 4, armL: aim([0.65, -0.7, 0.5], [0.5, -0.6, 0.7], { palm: PALM.up, wrist: 25 }), head: [0, 20, 4] },
    { t: 5.5, move: 1.3, hip: [8, -6, 4], pelvis: [-2, 4, 0], waist: [-6, 4, -4], head: [-12, 6, 0], arms: aim([0.75, 0.45, -0.5], [0.75, 0.55, -0.35], { palm: PALM.down, wrist: -25 }) },
    { t: 6.5, footL: foot(6.5, 0, 10), hip: [0, 2, 0], pelvis: [0, 0, 0], waist: [-10, 0, 0], head: [-14, 0, 0], arms: aim([0.6, 0.75, -0.3], [0.6, 0.8, -0.15], { palm: PALM.down, wrist: 30 }) },
  ]),
  'dance_4113-dance_4113': dance(8, [
    { t: 1, ...together(0, 112, 12, { grip: 0.7, elbow: [1, -0.4, 0], palm: PALM.in }), hip: [0, -4, 0], waist: [8, 0, 0], head: [16, 0, 6] },
    ...turn(1.8, 6, 0, 360),
    ...shuffle(2.2, 5.6),
    ...settle(6),
    ...flutter,
    { t: 7, arms: aim([0.65, 0.72, 0.1], [0.7, 0.68, 0.1], { palm: PALM.up, wrist: 25 }), head: [-20, 0, 6], waist: [-10, 0, 0], hip: [0, 0, 0] },
  ]),
  'dance_4114-dance_4114': dance(8, [
    { t: 0.7, move: 0.6, footL: foot(12, 0, 18) },
    { t: 1.2, move: 0.5, footR: foot(12, 0, 20) },
    ...[-0.45, 0, 0.5, 1, 2, 2.5].map((angle, i) => star(i + 1, angle)),
    { t: 6.5, armR: aim([0.6, 0.6, 0.3], [0.3, 0.6, 0.7], { grip: 0.8 }) },
    { t: 7, move: 0.3, armR: aim([0.6, 0.8, 0.2], [0.55, 0.83, 0.1], { grip: 0.3, palm: PALM.front }), armL: ARM.hip, hip: [-6, -1, 0], pelvis: [0, 0, -6], waist: [-4, -8, 12], head: [-10, -12, -8] },
  ]),
  'dance_4115-dance_4115': dance(8, [
    { t: 1, move: 0.6, footL: foot(11, 0, 18) },
    { t: 1.6, move: 0.5, footR: foot(11, 0, 20) },
    { t: 1, arms: reach([8, 100, 26], { palm: PALM.back, elbow: [1, 0.2, 0] }), hip: [0, -9, -2], waist: [12, 0, 0], head: [12, 0, 0] },
    { t: 2, move: 1, ...moon(0), hip: [0, 1, 0] },
    { t: 3, move: 1, ...moon(1) },
    { t: 4, move: 1, ...moon(-1) },
    { t: 5, move: 1, ...hug, hip: [0, -5, 0], pelvis: [0, 0, 0], waist: [8, 0, 0], head: [14, 0, 10] },
    { t: 6, move: 1, ...hug, hip: [8, -5, 0], pelvis: [0, 0, 5], waist: [6, 8, -8], head: [12, 8, 12] },
    { t: 7, move: 1, ...hug, hip: [-8, -5, 0], pelvis: [0, 0, -5], waist: [6, -8, 8], head: [12, -8, 10] },
  ]),
};
