/** Keeps her hands out of her large head, and what she carries out of her head and away from her face. */
import { MathUtils, Quaternion, Vector3 } from 'three';
import { grown } from '../heroine/make/proportions';
import { centre, clearance } from '../heroine/make/skull';
import { about, joints, vector, way, X, Z } from './joints';
import type { Side, Triple } from './pose';

export type Rotations = Record<string, Quaternion>;

/** How a bone is turned and where its joint is, seen from her hips. */
export interface Frame {
  turn: Quaternion;
  place: Vector3;
}

const TRUNK = ['Pelvis', 'Spine', 'Spine1'];
const ARM = ['Clavicle', 'UpperArm', 'Forearm', 'Hand', 'Finger0'] as const;

function frameAt(rotations: Rotations, bones: string[]): Frame {
  const turn = new Quaternion();
  const place = new Vector3();
  let above = 'Bip001';
  for (const bone of bones.map((name) => `Bip001 ${name}`)) {
    place.add(way(above, bone).applyQuaternion(turn));
    if (rotations[bone]) turn.multiply(rotations[bone]);
    above = bone;
  }
  return { turn, place };
}

export const armFrame = (rotations: Rotations, side: Side, last: (typeof ARM)[number]): Frame =>
  frameAt(rotations, [...TRUNK, ...ARM.slice(0, ARM.indexOf(last) + 1).map((bone) => `${side} ${bone}`)]);

export const pointIn = ({ turn, place }: Frame, local: Vector3): Vector3 =>
  local.clone().applyQuaternion(turn).add(place);

/** Where her right hand holds things. */
export const gripOf = (rotations: Rotations): Vector3 =>
  pointIn(armFrame(rotations, 'R', 'Hand'), way('Bip001 R Hand', 'Held'));

const MIDDLE = vector(grown(centre) as Triple).sub(joints['Bip001 Head']);
/** The doll's head against that of the slender figure. */
const HEAD_SCALE = grown([1, centre[1], 0])[0];
/** Nothing further from the middle of her head needs a closer look. */
const NEAR = 28;

export function headFrame(rotations: Rotations): Frame {
  const joint = frameAt(rotations, [...TRUNK, 'Neck', 'Head']);
  return { turn: joint.turn, place: pointIn(joint, MIDDLE) };
}

/** Centimetres by which a point is clear of the skin of her head; below 0 it is inside. */
export function clearOf(head: Frame, point: Vector3): number {
  const away = point.clone().sub(head.place);
  if (away.length() > NEAR) return Number.POSITIVE_INFINITY;
  away.applyQuaternion(head.turn.clone().invert()).divideScalar(HEAD_SCALE);
  return clearance(away.toArray()) * HEAD_SCALE;
}

/** Half the thickness of forearm and hand, with a little air. */
const HAND_ROOM = 3.8;
/** Beside and above her head the right hand needs more: the handle of what it holds sticks out below it. */
const HANDLE_ROOM = 4.5;
const FINGERS = 5.5;
const MOST_PUSHES = 16;

function armPoints(rotations: Rotations, side: Side): Vector3[] {
  const [elbow, wrist, knuckles] = (['Forearm', 'Hand', 'Finger0'] as const).map((bone) =>
    armFrame(rotations, side, bone),
  ) as [Frame, Frame, Frame];
  const tips = pointIn(knuckles, way(`Bip001 ${side} Hand`, `Bip001 ${side} Finger0`).setLength(FINGERS));
  return [elbow.place.clone().lerp(wrist.place, 0.6), wrist.place, knuckles.place, tips];
}

/** Turns an arm at the shoulder until its hand only touches her head. */
export function keepHandOut(rotations: Rotations, side: Side): void {
  const head = headFrame(rotations);
  const upper = rotations[`Bip001 ${side} UpperArm`];
  const shoulder = armFrame(rotations, side, 'UpperArm').place;
  const intoClavicle = armFrame(rotations, side, 'Clavicle').turn.invert();
  for (let push = 0; push < MOST_PUSHES; push++) {
    const axis = new Vector3();
    for (const point of armPoints(rotations, side)) {
      const handle = side === 'R' ? HANDLE_ROOM * MathUtils.smoothstep(point.y - head.place.y, -8, 4) : 0;
      const missing = HAND_ROOM + handle - clearOf(head, point);
      if (missing <= 0) continue;
      const lever = point.clone().sub(shoulder);
      const out = point.sub(head.place).setLength(missing / lever.lengthSq());
      axis.add(lever.cross(out));
    }
    const angle = axis.length() / 2;
    if (angle < 0.001) return;
    upper.premultiply(
      new Quaternion().setFromAxisAngle(axis.applyQuaternion(intoClavicle).normalize(), angle),
    );
  }
}

/** Balls `[distance from her hand, radius]` that hold every thing of a kind. */
type Bulk = [number, number][];
const UPRIGHT: Bulk = [
  [10, 4],
  [21, 11],
  [34, 13],
  [46, 10],
];
const HANGING: Bulk = [[15, 13]];
/** Her head with its hair, seen from the front. */
const HEAD_RADIUS = 18;
/** Leaning further from her head, the other end of a stick would point at it. */
const MOST_AWAY = 105;

/** From here on, seen from above, what hangs is clear of most skirts. */
const SKIRT = 25;
/** The middle of what hangs, from her hand. */
const [[HANG]] = HANGING;

/** Degrees by which a thing swings away from her skirt when the hand that it hangs from is at her side. */
function besideSkirt({ x, y, z }: Vector3): number {
  const missing = MathUtils.clamp((SKIRT - Math.hypot(x, z)) / HANG, 0, 0.7);
  const isBeside = MathUtils.smoothstep(-x, 4, 14) * (1 - MathUtils.smoothstep(y, 16, 30));
  return MathUtils.radToDeg(Math.asin(missing)) * isBeside;
}

/** Seen from the front: the degrees that a thing must keep from the line to her head, so far away, to leave it free. */
function widthOf(bulk: Bulk, far: number): number {
  const angles = bulk.map(([along, radius]) => {
    const cos = (along ** 2 + far ** 2 - (HEAD_RADIUS + radius) ** 2) / (2 * along * far);
    return MathUtils.radToDeg(Math.acos(MathUtils.clamp(cos, -1, 1)));
  });
  return Math.min(MOST_AWAY, Math.max(...angles));
}

/**
 * What she carries takes no notice of how her hand turns. On `Held` it stands upright, follows an arm that reaches
 * forward, and leans outwards as far as it must to pass her head. On `Hung`, a joint below that one, it hangs, and
 * swings out beside her head and her skirt.
 * In their models both lie along z.
 */
export function carry(rotations: Rotations): void {
  const hand = armFrame(rotations, 'R', 'Hand');
  const grip = gripOf(rotations);
  const { x, y } = headFrame(rotations).place.sub(grip);
  const far = Math.hypot(x, y);
  // Degrees from straight up towards her right. They jump only where this hand never is: left of her head.
  const toHead = MathUtils.euclideanModulo(MathUtils.radToDeg(Math.atan2(-x, y)) + 270, 360) - 270;
  const { smoothstep } = MathUtils;
  const easy = 20 - 6 * smoothstep(-hand.place.x, 16, 40) - 6 * smoothstep(hand.place.y, 30, 60);
  const lean = Math.max(easy, toHead + widthOf(UPRIGHT, far));
  const swing = Math.min(-besideSkirt(grip), toHead + 180 - widthOf(HANGING, far));
  const standing = (outwards: number, forwards: number) =>
    about(Z, outwards).multiply(about(X, forwards - 90));
  const forwards = 4 + 14 * smoothstep(hand.place.z, 8, 34);
  rotations.Held = hand.turn.invert().multiply(standing(lean, forwards));
  rotations.Hung = standing(lean, forwards).invert().multiply(standing(swing, forwards));
}
