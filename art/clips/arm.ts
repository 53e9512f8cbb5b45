import { MathUtils, Quaternion, Vector3 } from 'three';
import { about, vector, way, Z } from './joints';
import type { ArmMoment } from './move';
import type { Arm } from './pose';

/** The left arm at rest; the right one is its mirror image. */
const UPPER = way('Bip001 L UpperArm', 'Bip001 L Forearm').normalize();
const FORE = way('Bip001 L Forearm', 'Bip001 L Hand').normalize();
const HAND = way('Bip001 L Hand', 'Bip001 L Finger0').normalize();
/** Where the palm looks at rest; the thumb points forwards. */
const PALM = new Vector3(-1, -1, 0.08).normalize();

const MOST_TWIST = 150;
const FIST = 75;

interface ArmBones {
  Clavicle: Quaternion;
  UpperArm: Quaternion;
  Forearm: Quaternion;
  Hand: Quaternion;
  Finger0: Quaternion;
}

/** Rotations of a left arm in a chest that is not turned. */
export function solveArm({ upper, fore, twist, wrist, grip, shrug }: ArmMoment): ArmBones {
  const up = vector(upper).normalize();
  const lift = MathUtils.clamp((up.y + 0.2) / 1.2, 0, 1) * 22 + shrug;
  const Clavicle = about(Z, lift);
  const UpperArm = turnTo(UPPER, up, Clavicle);
  const above = Clavicle.clone().multiply(UpperArm);
  const Forearm = turnTo(FORE, vector(fore).normalize(), above).multiply(about(FORE, twist / 2));
  const Hand = about(HAND, twist / 2).multiply(about(Z, wrist));
  return { Clavicle, UpperArm, Forearm, Hand, Finger0: about(Z, -grip * FIST) };
}

/** How far an arm must be turned about its length until the palm looks where the pose says. */
export function palmTwist(arm: Arm): number {
  if (!arm.palm) return 0;
  const still = { ...arm, twist: 0, wrist: 0, grip: 0, shrug: arm.shrug ?? 0 };
  const { Clavicle, UpperArm, Forearm } = solveArm(still);
  const hand = Clavicle.multiply(UpperArm).multiply(Forearm);
  const along = HAND.clone().applyQuaternion(hand);
  const palm = PALM.clone().applyQuaternion(hand).projectOnPlane(along);
  const wanted = vector(arm.palm).projectOnPlane(along);
  if (wanted.lengthSq() < 0.02) return 0;
  const angle = MathUtils.radToDeg(Math.atan2(palm.clone().cross(wanted).dot(along), palm.dot(wanted)));
  return MathUtils.clamp(angle, -MOST_TWIST, MOST_TWIST);
}

/** Local rotation that brings a resting bone to a direction, when all above it are turned by `above`. */
function turnTo(rest: Vector3, direction: Vector3, above: Quaternion): Quaternion {
  const local = direction.clone().applyQuaternion(above.clone().invert());
  return new Quaternion().setFromUnitVectors(rest, local);
}

/** The same rotation on the other side of the body. */
export const mirror = ({ x, y, z, w }: Quaternion): Quaternion => new Quaternion(x, -y, -z, w);
