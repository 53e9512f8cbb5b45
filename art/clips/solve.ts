/*
 * Turns one moment of a movement into local bone rotations and a place for the root. The goals of
 * the feet are first brought into the body's own space, and the height of the hips is settled from
 * both of them. Then come the spine, neck and head, and after them the arms and legs. Right limbs
 * are solved as left ones and mirrored back. The turn and the place on the floor are applied to
 * the hips last, since the legs need them in the body's space.
 */
import { Euler, MathUtils, Quaternion, Vector3 } from 'three';
import { mirror, solveArm } from './arm';
import { armFrame, carry, keepHandOut } from './clearance';
import { about, joints, Y } from './joints';
import { type LegGoal, onToes, rolled, softMost, solveLeg, tooHigh } from './leg';
import type { FloorFoot, Moment } from './move';
import type { Bend, Side } from './pose';

export interface Solved {
  /** Local rotation of every bone. */
  rotations: Record<string, Quaternion>;
  /** Place of the root bone in centimetres. */
  place: Vector3;
}

/** How much the head keeps upright when the body leans. */
const LEVEL = 0.75;

/**
 * Angles are in degrees, and share spreads one bend over several bones: a bow of 20 gives Spine 9
 * and Spine1 11.
 */
const bent = ([bow, turn, tilt]: Bend, share = 1): Quaternion =>
  new Quaternion().setFromEuler(
    new Euler(...([bow, turn, tilt].map((v) => MathUtils.degToRad(v * share)) as Bend), 'YXZ'),
  );

export function solve(moment: Moment): Solved {
  const { at, turn, hip, pelvis, waist, head } = moment;
  const rotations: Record<string, Quaternion> = {};
  const set = (bone: string, rotation: Quaternion): void => {
    rotations[bone ? `Bip001 ${bone}` : 'Bip001'] = rotation;
  };

  const facing = about(Y, turn);
  const hips = joints.Bip001.clone().add(new Vector3(...hip));
  const pelvisTurn = bent(pelvis);
  const goals = { L: footGoal(moment, 'L'), R: footGoal(moment, 'R') };
  // The right leg is solved as a left one, so it needs the hips mirrored too. This is a copy, so
  // its height must follow each change to hips.y.
  const mirrorHips = hips.clone().setX(-hips.x);
  hips.y += onToes(goals.L, goals.R);
  mirrorHips.y = hips.y;
  goals.L = rolled(goals.L, hips);
  goals.R = rolled(goals.R, mirrorHips);
  hips.y -= softMost(0, tooHigh(goals.L, hips, pelvisTurn), tooHigh(goals.R, mirrorHips, mirror(pelvisTurn)));
  mirrorHips.y = hips.y;

  set('', facing);
  set('Pelvis', pelvisTurn);
  const spine = bent(waist, 0.45);
  const chest = bent(waist, 0.55);
  set('Spine', spine);
  set('Spine1', chest);

  const torso = pelvisTurn.clone().multiply(spine).multiply(chest);
  // Slerping by LEVEL leaves a quarter of the lean: under a torso bowed by 40 degrees the head
  // starts from 10, and its own bend comes on top.
  const look = torso.clone().slerp(new Quaternion(), LEVEL).multiply(bent(head));
  const nod = torso.invert().multiply(look);
  const neck = new Quaternion().slerp(nod, 0.45);
  set('Neck', neck);
  // What the neck has not yet turned, so that neck and head together give exactly nod.
  set('Head', neck.clone().invert().multiply(nod));

  for (const side of ['L', 'R'] as const) {
    const own = side === 'L' ? (q: Quaternion) => q : mirror;
    const leg = solveLeg(goals[side], side === 'L' ? hips : mirrorHips, own(pelvisTurn));
    for (const [bone, rotation] of Object.entries({ ...solveArm(moment.arms[side]), ...leg }))
      set(`${side} ${bone}`, own(rotation));
    // Needs this side's arm and leg in rotations already.
    keepHandOut(rotations, side);
  }

  if (moment.holds) {
    const { turn: hand } = armFrame(rotations, moment.holds, 'Hand');
    // Undoing the hand's turn lets the food's angles count in the frame that armFrame measures in,
    // however the hand is held.
    rotations[moment.holds === 'L' ? 'FoodLeft' : 'FoodRight'] = hand.invert().multiply(bent(moment.food));
  }
  carry(rotations);

  // This changes hips in place, so it must stay behind the solving of the legs.
  const place = hips.applyQuaternion(facing).add(new Vector3(at[0], 0, at[1]));
  return { rotations, place };
}

/** A foot on the floor as her body sees it, told as a left one. */
function footGoal({ at, turn, feet }: Moment, side: Side): LegGoal {
  const { place, yaw, heel, firm }: FloorFoot = feet[side];
  const sign = side === 'L' ? 1 : -1;
  const seen = new Vector3(place[0] - at[0], place[1], place[2] - at[1]).applyQuaternion(about(Y, -turn));
  seen.x *= sign;
  // Outward is positive for both feet: a right foot at yaw -20 under a body turned by 10 gives 30.
  return { place: seen, out: (yaw - turn) * sign, heel, firm };
}
