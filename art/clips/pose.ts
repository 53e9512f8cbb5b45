/**
 * What a key pose says. Lengths in centimetres, angles in degrees. x is her left, y up, z forward; for arms and
 * feet x counts outwards on both sides, so that one text serves left and right.
 */

import { grown } from '../heroine/make/proportions';
import { joints, way } from './joints';

export type Triple = [number, number, number];
export type Side = 'L' | 'R';

/** Angles of a body part: bow forward, turn to her left, tilt to her right. */
export type Bend = Triple;

export interface Arm {
  /** Directions of upper arm and forearm, seen from the chest. */
  upper: Triple;
  fore: Triple;
  /** Where the palm looks; without it the hand hangs as it comes. */
  palm?: Triple;
  /** Degrees by which the hand bends back (below 0: inwards). */
  wrist?: number;
  /** How far the fingers close, 0 to 1. */
  grip?: number;
  /** Degrees by which the shoulder is pulled up. */
  shrug?: number;
}

export interface Foot {
  /** Ball of the foot, seen from the body's place on the floor. */
  x: number;
  y: number;
  z: number;
  /** Toes turned out. */
  out: number;
  /** Heel lifted over the toes. */
  heel: number;
  /** Goes round with a turning body; a foot that does not is planted where its key put it. */
  free: boolean;
  /** Takes the way she will face so many beats later: for steps in a turn. */
  ahead?: number;
}

export interface Pose {
  /** Her place on the floor and the way she faces. */
  at: [number, number];
  turn: number;
  /** How deep she dips on every beat. */
  bounce: number;
  /** Hips against their height in a straight stand, and how they and the parts above are bent. */
  hip: Triple;
  pelvis: Bend;
  waist: Bend;
  /** Seen from the floor, not from the chest: she looks where this says, whatever the body does. */
  head: Bend;
  /** How far the food in her hand is tipped. */
  food: Bend;
  armL: Arm;
  armR: Arm;
  footL: Foot;
  footR: Foot;
}

export const PALM = {
  front: [0, 0, 1],
  back: [0, 0, -1],
  up: [0, 1, 0],
  down: [0, -1, 0],
  in: [-1, 0, 0],
  out: [1, 0, 0],
} satisfies Record<string, Triple>;

type Hand = Omit<Arm, 'upper' | 'fore'>;

export const aim = (upper: Triple, fore: Triple, hand: Hand = {}): Arm => ({ upper, fore, ...hand });

const UPPER = way('Bip001 L UpperArm', 'Bip001 L Forearm').length();
const FORE = way('Bip001 L Forearm', 'Bip001 L Hand').length();
const SHOULDER = joints['Bip001 L UpperArm'].toArray();

/**
 * An arm whose wrist is at `to`, told in the places of the upright slender figure (mouth 136, chest 112, waist 99);
 * `elbow` says to which side the elbow points.
 */
export function reach(to: Triple, hand: Hand & { elbow?: Triple } = {}): Arm {
  const { elbow = [1, -0.6, -0.2], ...rest } = hand;
  const path = minus(grown(to) as Triple, SHOULDER);
  const far = Math.min(length(path), UPPER + FORE - 0.3);
  const along = unit(path);
  const aside = unit(minus(elbow, scaled(along, dot(elbow, along))));
  const cos = (UPPER ** 2 + far ** 2 - FORE ** 2) / (2 * UPPER * far);
  const sin = Math.sqrt(Math.max(0, 1 - cos ** 2));
  const upper = plus(scaled(along, cos), scaled(aside, sin));
  return { upper, fore: unit(minus(scaled(along, far), scaled(upper, UPPER))), ...rest };
}

/** From the wrist to the middle of a hand that points inwards. */
const HALF_HAND = 5.5;

/** Both hands side by side at one place; here x is her left. */
export const together = (x: number, y: number, z: number, hand: Hand & { elbow?: Triple } = {}) => ({
  armL: reach([x + HALF_HAND, y, z], hand),
  armR: reach([HALF_HAND - x, y, z], hand),
});

export const foot = (x: number, z = 0, out = 14, heel = 0): Foot => ({ x, y: 0, z, out, heel, free: false });
/** A foot in the air, or one that turns on the spot with the body. */
export const free = (x: number, y: number, z: number, heel = 0, out = 8): Foot => ({
  x,
  y,
  z,
  out,
  heel,
  free: true,
});

const TWIN: Record<string, string> = { armL: 'armR', armR: 'armL', footL: 'footR', footR: 'footL' };

/** The same pose in a mirror. */
export function mirrored<T extends Partial<Pose>>(pose: T): T {
  const flip = (part: string, value: unknown): unknown => {
    if (part === 'turn') return -(value as number);
    if (part === 'at' || part === 'hip') return (value as number[]).map((v, i) => (i === 0 ? -v : v));
    if (part === 'pelvis' || part === 'waist' || part === 'head' || part === 'food')
      return (value as number[]).map((v, i) => (i === 0 ? v : -v));
    return value;
  };
  return Object.fromEntries(
    Object.entries(pose).map(([part, value]) => [TWIN[part] ?? part, flip(part, value)]),
  ) as T;
}

const plus = (a: Triple, b: Triple): Triple => [a[0] + b[0], a[1] + b[1], a[2] + b[2]];
const minus = (a: Triple, b: Triple): Triple => [a[0] - b[0], a[1] - b[1], a[2] - b[2]];
const scaled = (a: Triple, by: number): Triple => [a[0] * by, a[1] * by, a[2] * by];
const dot = (a: Triple, b: Triple): number => a[0] * b[0] + a[1] * b[1] + a[2] * b[2];
const length = (a: Triple): number => Math.hypot(...a);
const unit = (a: Triple): Triple => scaled(a, 1 / (length(a) || 1));
