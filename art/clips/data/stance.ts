import type { Key, Move } from '../move';
import { aim, type Arm, foot, PALM, type Pose, type Side } from '../pose';

/** What the table of clips says beside the movement. */
export interface Kind {
  idle?: boolean;
  dance?: boolean;
  pose?: boolean;
}
export type BodyClip = Move & Kind;

/** All clips begin and end on these feet, so that any may follow any without a slide. */
export const FEET = { footL: foot(6.5, 0, 10), footR: foot(7.5, 2, 18) };

export const ARM = {
  /** Loose beside the skirt, hand flared. */
  soft: aim([0.55, -0.83, 0.05], [0.5, -0.72, 0.45], { wrist: 22 }),
  hip: aim([0.78, -0.56, -0.26], [-0.68, -0.55, 0.48], { wrist: -8 }),
  /** Before her and clear of her skirt, so that what she holds stands or hangs free. */
  carry: aim([0.44, -0.9, 0], [0.4, -0.36, 0.84], { palm: PALM.in }),
  ready: aim([0.62, -0.76, 0.12], [0.35, -0.35, 0.85], { wrist: 18 }),
  /** Holds her skirt at both sides; then a little higher. */
  skirt: aim([0.58, -0.8, -0.16], [0.66, -0.72, 0.22], { grip: 0.8, palm: PALM.down, wrist: 16 }),
  skirtUp: aim([0.7, -0.66, -0.2], [0.82, -0.5, 0.26], { grip: 0.8, palm: PALM.down, wrist: 16 }),
  wide: aim([0.96, -0.1, 0.12], [0.95, 0.05, 0.25], { wrist: 12, palm: [0, -0.3, 1] }),
  up: aim([0.42, 0.9, 0.1], [0.1, 0.99, 0.08], { palm: [0, 0, 1] }),
} satisfies Record<string, Arm>;

/** Between two dance steps: knees soft, hands ready. */
export const STANCE: Pose = {
  at: [0, 0],
  turn: 0,
  bounce: 3.4,
  hip: [0, -1.6, 0],
  pelvis: [0, 0, 0],
  waist: [2, 0, 0],
  head: [0, 0, 0],
  food: [0, 0, 0],
  armL: ARM.ready,
  armR: ARM.ready,
  ...FEET,
};

/** Standing at ease, weight on her left leg. */
export const IDLE: Pose = {
  ...STANCE,
  bounce: 0,
  hip: [2.2, -1, 0],
  pelvis: [0, -3, 3],
  waist: [0, 4, -5],
  head: [0, 2, 5],
  armL: ARM.hip,
  armR: ARM.carry,
};

/** Dance steps are written for 120 beats a minute; songs play them faster or slower. */
const BPM = 120;
/** A player starts the next clip this long before the last frame. */
export const TAIL = 0.3;

const BASIC = { bpm: BPM, loop: false, tail: TAIL, snap: 0.55, drag: 0.12 };

/** A dance step: from the stance through its keys back to the stance. */
export const dance = (beats: number, keys: Key[], more: Partial<BodyClip> = {}): BodyClip => ({
  ...BASIC,
  beats,
  keys: framed(beats, keys, STANCE),
  dance: true,
  ...more,
});

/** A gesture: from standing at ease, or another pose, and back. Its beats are half seconds. */
export const gesture = (
  beats: number,
  keys: Key[],
  { from = IDLE, ...more }: Partial<BodyClip> & { from?: Pose } = {},
): BodyClip => ({
  ...BASIC,
  beats,
  keys: framed(beats, keys, from, more.holds),
  pose: true,
  ...more,
});

/** The hands follow a little late; so that they are home on the last beat, all else comes home before it. */
const SOONER = 0.12;
/** The hand with the food comes home after the last beat, which takes the food away: it never hangs at her side. */
const LATER = 0.4;

/** Comes home one foot after the other, and by the shortest way after a turn. */
function framed(beats: number, keys: Key[], pose: Pose, holds?: Side): Key[] {
  const { footL, footR, ...rest } = pose;
  const late = holds && (`arm${holds}` as const);
  const turned = keys.findLast((key) => key.turn !== undefined)?.turn ?? 0;
  const lastStep = Math.max(0, ...keys.filter((key) => key.footR).map((key) => key.t));
  return [
    { t: 0, ...pose },
    ...keys,
    { t: Math.min(beats, Math.max(beats - 0.5, lastStep + 0.4)), move: 0.5, footR },
    { t: beats - SOONER, ...rest, turn: Math.round(turned / 360) * 360, ...(late && { [late]: undefined }) },
    ...(late ? [{ t: beats + LATER, [late]: pose[late] }] : []),
    { t: beats, move: 0.5, footL },
  ];
}

/** Goes round without end; the first key says all. */
export const round = (beats: number, keys: Key[], more: Partial<BodyClip> = {}): BodyClip => ({
  ...BASIC,
  beats,
  keys,
  loop: true,
  tail: 0,
  ...more,
});
