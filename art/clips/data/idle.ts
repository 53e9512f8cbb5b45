/** Standing, waiting and walking: clips that go round without end. */
import type { Key } from '../move';
import { aim, foot, PALM, type Pose, reach, together } from '../pose';
import { ARM, type BodyClip, IDLE, round, STANCE } from './stance';

/** Her back to us, arms round herself, dreaming. */
export const ASLEEP: Pose = {
  ...IDLE,
  turn: 180,
  hip: [0, -3, 0],
  pelvis: [0, 0, 0],
  waist: [10, 0, 0],
  head: [22, 4, 8],
  ...together(0, 111, 13, { elbow: [1, -0.5, 0.2], palm: PALM.back }),
};

/** Ready to send the monster a good mood. */
export const BRAVE: Pose = {
  ...STANCE,
  bounce: 0,
  footL: foot(9, 8, 10),
  footR: foot(10, -9, 34),
  hip: [0, -7, 0],
  pelvis: [2, -14, 0],
  waist: [8, 0, 0],
  head: [0, 8, 0],
  armL: aim([0.76, 0.05, 0.35], [0.12, 0.95, 0.25], { palm: PALM.front, wrist: 18 }),
  armR: aim([0.82, -0.42, 0.25], [0.8, 0.25, 0.5], { wrist: 15 }),
};

/** Her hand on her tummy, before belts and bows. */
export const onTummy = (x: number, y: number, z = 14.5) =>
  reach([x, y, z], { palm: PALM.back, elbow: [1, -0.5, -0.4], wrist: 5 });

/** Hungry. Her right hand stays beside her, where what she carries stands or hangs free. */
export const AT_TABLE: Pose = {
  ...IDLE,
  hip: [0, -1.5, 0],
  pelvis: [0, 0, 0],
  waist: [5, 0, 0],
  head: [10, 6, 4],
  armL: onTummy(6, 107),
};

const PENCIL = { palm: PALM.in, grip: 0.85, elbow: [1, -0.4, 0] } satisfies Parameters<typeof reach>[1];

/** On the chair, drawn up to the desk: her forearms lie on its top, 60 cm above the floor. */
const AT_DESK: Pose = {
  ...AT_TABLE,
  hip: [0, -28, -2],
  pelvis: [4, 0, 0],
  waist: [9, -4, 0],
  head: [9, -4, -5],
  armL: reach([8, 105, 30], { palm: PALM.down, elbow: [1, -0.4, 0] }),
  armR: reach([6, 106, 31], PENCIL),
  footL: foot(6.5, 22, 6, 10),
  footR: foot(7.5, 24, 10, 10),
};

/** Down and up with the pencil, further along the line each time. */
const stroke = (t: number): Key[] => [
  { t, move: 0.4, armR: reach([4 + t * 1.2, 105, 32], PENCIL), head: [10, -2 - t, -5] },
  { t: t + 0.5, move: 0.4, armR: reach([5.4 + t * 1.2, 107.5, 30], PENCIL) },
];

/** A little wave beside her face, which it leaves free. */
export const BY_CHEEK = reach([22, 126, 13], { palm: PALM.front, elbow: [0.2, -1, 0], wrist: 18 });

export const idle: Record<string, BodyClip> = {
  'idle-idle_01': round(
    8,
    [
      { t: 0, ...IDLE, flow: true },
      { t: 2, hip: [2.5, -1.5, 0], waist: [-2, 4, -6], head: [-2, 5, 6], flow: true },
      { t: 4, hip: [2.4, -1.1, 0], waist: [0, 5, -5], head: [0, 0, 7], flow: true },
      { t: 6, hip: [2, -1.6, 0], waist: [-2, 4, -4], head: [-1, -2, 5], flow: true },
    ],
    { idle: true },
  ),
  // Hands behind her back, she rocks from toes to heels and looks round.
  'idle-idle_02': round(
    12,
    [
      { t: 0, ...IDLE, hip: [0, -1, 0], pelvis: [0, 0, 0], waist: [-2, 0, 0], head: [0, 0, 0], arms: reach([2, 97, -11], { elbow: [1, 0, -0.6], palm: PALM.back }), flow: true },
      { t: 2, hip: [2, -1, 1], pelvis: [2, 8, 2], waist: [-3, 10, 0], head: [-2, 18, 6], flow: true },
      { t: 4, hip: [3, -1, 0], pelvis: [0, 8, 3], waist: [-2, 10, -3], head: [-4, 22, 9], flow: true },
      { t: 6, hip: [0, -2, 0], pelvis: [0, 0, 0], waist: [-2, 0, 0], head: [4, 0, 0], flow: true },
      { t: 8, hip: [-2, -1, 1], pelvis: [2, -8, -2], waist: [-3, -10, 0], head: [-2, -18, -6], flow: true },
      { t: 10, hip: [-3, -1, 0], pelvis: [0, -8, -3], waist: [-2, -10, 3], head: [-4, -22, -9], flow: true },
    ],
    { idle: true },
  ),
  // A light, swinging walk at 1.25 metres a second.
  'move-move': round(
    2,
    [
      { t: 0, ...STANCE, footL: undefined, footR: undefined, flow: true, bounce: 0, hip: [1.5, -3, 0], pelvis: [2, -9, 2], waist: [3, 13, 0], head: [0, -3, 3], armL: aim([0.4, -0.85, -0.45], [0.35, -0.9, -0.15], { wrist: 22 }), armR: aim([0.5, -0.84, 0.22], [0.46, -0.36, 0.81], { palm: PALM.in }) },
      { t: 0.5, flow: true, hip: [2.5, 0, 0], pelvis: [2, 0, -2], waist: [2, 0, 3], head: [0, 0, 0] },
      { t: 1, flow: true, hip: [-1.5, -3, 0], pelvis: [2, 9, -2], waist: [3, -13, 0], head: [0, 3, -3], armR: aim([0.5, -0.85, -0.15], [0.5, -0.5, 0.7], { palm: PALM.in }), armL: aim([0.4, -0.8, 0.4], [0.2, -0.5, 0.85], { wrist: 22 }) },
      { t: 1.5, flow: true, hip: [-2.5, 0, 0], pelvis: [2, 0, 2], waist: [2, 0, -3], head: [0, 0, 0] },
      { t: 0, move: 0.9, footL: foot(4.5, 25, 7) },
      { t: 1, move: 0.9, footR: foot(4.5, 25, 7) },
    ],
    { bpm: 144, walk: [0, 104.17], snap: 0, idle: true },
  ),
  // Sitting at the desk, writing; now and then she looks up and is pleased with it.
  'pose_xiezi-pose_xiezi': round(12, [
    { t: 0, ...AT_DESK },
    ...[0.5, 1.5, 2.5, 3.5, 4.5, 5.5, 6.5].flatMap(stroke),
    { t: 8.5, move: 1, head: [-4, 8, 9], waist: [5, 3, -3], armR: reach([13, 112, 27], PENCIL) },
    { t: 10.4, move: 0.8, head: [-5, -6, -7], waist: [6, -2, 2] },
  ]),
  // Between two tries in the practice hall: ready, on the beat.
  'dance_guodu-dance_guodu01': round(
    4,
    [
      { t: 0, ...STANCE, flow: true, arms: aim([0.66, -0.72, 0.2], [0.3, 0.15, 0.94], { wrist: 16 }) },
      { t: 1, flow: true, hip: [8, -3, 0], pelvis: [0, -4, 8], waist: [0, 6, -11], head: [-2, 0, 8], armL: aim([0.74, -0.5, 0.35], [0.4, 0.8, 0.42], { palm: PALM.front, wrist: 22 }), armR: aim([0.76, -0.62, -0.1], [0.6, -0.3, 0.74], { wrist: 20 }) },
      { t: 2, flow: true, hip: [0, -1.6, 0], pelvis: [0, 0, 0], waist: [2, 0, 0], head: [0, 0, 0], arms: aim([0.66, -0.72, 0.2], [0.3, 0.15, 0.94], { wrist: 16 }) },
      { t: 3, flow: true, hip: [-8, -3, 0], pelvis: [0, 4, -8], waist: [0, -6, 11], head: [-2, 0, -8], armR: aim([0.74, -0.5, 0.35], [0.4, 0.8, 0.42], { palm: PALM.front, wrist: 22 }), armL: aim([0.76, -0.62, -0.1], [0.6, -0.3, 0.74], { wrist: 20 }) },
    ],
    { idle: true },
  ),
  // On the dark stage, before the parcel is opened: asleep on her feet, arms round herself.
  'pose_zjm_xinshou-xinshou_idle': round(
    8,
    [
      { t: 0, ...ASLEEP, flow: true },
      { t: 2, flow: true, waist: [7, 0, 0], head: [20, 2, 6], hip: [1, -2.4, 0] },
      { t: 4, flow: true, waist: [10, 0, 0], head: [23, -4, -7], hip: [0, -3, 0] },
      { t: 6, flow: true, waist: [7, 0, 0], head: [20, -2, -6], hip: [-1, -2.4, 0] },
    ],
    { idle: true },
  ),
  // Eye to eye with a sad monster: brave, rocking from one foot to the other.
  'pose_gongji-pose_gongji01': round(
    4,
    [
      { t: 0, ...BRAVE, flow: true },
      { t: 1, flow: true, hip: [2, -5, 3], waist: [6, 0, -3], head: [0, 8, 3] },
      { t: 2, flow: true, hip: [0, -8, 0], waist: [8, 0, 0], head: [0, 8, 0], armL: aim([0.8, -0.1, 0.35], [0.3, 0.9, 0.3], { palm: PALM.front, wrist: 8 }), armR: aim([0.8, -0.5, 0.25], [0.85, 0.05, 0.5], { wrist: 22 }) },
      { t: 3, flow: true, hip: [-2, -5, -3], waist: [6, 0, 3], head: [0, 8, -3] },
    ],
    { idle: true, bpm: 132 },
  ),
  // At the table, looking over the dishes.
  'pose_chi-pose_chi_idle': round(
    8,
    [
      { t: 0, ...AT_TABLE, flow: true },
      { t: 2, flow: true, hip: [2, -1, 0], waist: [3, 4, -4], head: [12, 16, 7] },
      { t: 4, flow: true, hip: [0, -1.5, 0], waist: [5, 0, 0], head: [2, 0, 0] },
      { t: 6, flow: true, hip: [-2, -1, 0], waist: [3, -4, 4], head: [12, -14, -6] },
    ],
    { idle: true },
  ),
  // Full and content, a hand on her tummy.
  'pose_chi-pose_baole_idle': round(
    8,
    [
      { t: 0, ...IDLE, flow: true, hip: [0, -2, 2], pelvis: [-5, 0, 0], waist: [-8, 0, 0], head: [-2, 0, 7], armL: onTummy(6, 101) },
      { t: 2, flow: true, waist: [-5, 0, -3], hip: [2, -2.6, 2], armL: onTummy(4, 104) },
      { t: 4, flow: true, waist: [-8, 0, 0], hip: [0, -2, 2], head: [0, 0, -6], armL: onTummy(6, 106) },
      { t: 6, flow: true, waist: [-5, 0, 3], hip: [-2, -2.6, 2], armL: onTummy(8, 103) },
    ],
    { idle: true },
  ),
  // For the camera: one pose after the other, until the picture is taken.
  'pose_zhanshi-pose_zhanshi': round(
    18,
    [
      { t: 0, ...IDLE },
      { t: 1.5, armL: BY_CHEEK, armR: ARM.carry, hip: [7, -2, 0], pelvis: [0, -4, 6], waist: [-2, 6, -9], head: [-2, 2, 9] },
      { t: 4.5, move: 1.2, head: [0, -4, 4] },
      { t: 7, armL: reach([9, 121, 11], { palm: PALM.in, elbow: [0.8, -1, 0.2], wrist: 25 }), armR: ARM.skirtUp, hip: [0, -5, 0], pelvis: [0, 0, 0], waist: [4, 0, 0], head: [4, 0, 10] },
      { t: 10, move: 1.2, head: [4, 0, -8], hip: [-3, -5, 0] },
      { t: 12.5, armL: aim([0.62, 0.74, 0.15], [0.55, 0.83, 0.1], { palm: PALM.front, wrist: 15 }), armR: ARM.carry, hip: [6, -1, 0], pelvis: [0, 0, 6], waist: [-4, 0, -11], head: [-5, 0, 9] },
      { t: 15.5, move: 1.2, head: [-4, 6, 4] },
    ],
    { pose: true },
  ),
};
