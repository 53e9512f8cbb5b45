import { MathUtils, Matrix4, Quaternion, Vector3 } from 'three';
import { about, joints, way, X, Y } from './joints';

const THIGH = way('Bip001 L Thigh', 'Bip001 L Calf');
const CALF = way('Bip001 L Calf', 'Bip001 L Foot');
const LONGEST = THIGH.length() + CALF.length() - 0.25;
/** The point that a foot stands and rolls on. */
const BALL = new Vector3(joints['Bip001 L Foot']!.x, 2.2, 6);
const ANKLE = joints['Bip001 L Foot']!.clone().sub(BALL);
const HIP = way('Bip001', 'Bip001 L Thigh');

/** A left foot as seen from the body: the ball's place on the floor, toes out and heel up in degrees. */
export interface LegGoal {
  place: Vector3;
  out: number;
  heel: number;
}

interface LegBones {
  Thigh: Quaternion;
  Calf: Quaternion;
  Foot: Quaternion;
  Toe0: Quaternion;
}

const footTurn = ({ out, heel }: LegGoal): Quaternion => about(Y, out).multiply(about(X, heel));

const ankle = (goal: LegGoal): Vector3 =>
  goal.place
    .clone()
    .add(new Vector3(0, BALL.y, BALL.z))
    .add(ANKLE.clone().applyQuaternion(footTurn(goal)));

/** How far the hips must come down until a standing leg reaches the floor. */
export function tooHigh(goal: LegGoal, hips: Vector3, pelvis: Quaternion): number {
  if (goal.place.y > 1) return 0;
  const foot = ankle(goal);
  const joint = HIP.clone().applyQuaternion(pelvis).add(hips);
  const flat = (foot.x - joint.x) ** 2 + (foot.z - joint.z) ** 2;
  return Math.max(0, joint.y - foot.y - Math.sqrt(Math.max(0, LONGEST ** 2 - flat)));
}

export function solveLeg(goal: LegGoal, hips: Vector3, pelvis: Quaternion): LegBones {
  const joint = HIP.clone().applyQuaternion(pelvis).add(hips);
  const leg = ankle(goal).sub(joint);
  const far = MathUtils.clamp(leg.length(), 18, LONGEST);
  const along = leg.normalize();
  // The knee is a hinge whose axis points to her left, turned a little with the toes.
  const side = X.clone().applyAxisAngle(Y, MathUtils.degToRad(goal.out * 0.6));
  const front = along.clone().cross(side).normalize();
  const [a, b] = [THIGH.length(), CALF.length()];
  const cos = (a * a + far * far - b * b) / (2 * a * far);
  const knee = along
    .clone()
    .multiplyScalar(a * cos)
    .addScaledVector(front, a * Math.sqrt(Math.max(0, 1 - cos * cos)));
  const hinge = front.clone().cross(along).normalize();
  const thigh = hinged(THIGH, knee, hinge);
  const calf = hinged(CALF, along.clone().multiplyScalar(far).sub(knee), hinge);
  const foot = footTurn(goal);
  const onToes = goal.place.y < 2 ? MathUtils.clamp(goal.heel, 0, 40) * -0.8 : 0;
  return {
    Thigh: pelvis.clone().invert().multiply(thigh),
    Calf: thigh.clone().invert().multiply(calf),
    Foot: calf.clone().invert().multiply(foot),
    Toe0: about(X, onToes),
  };
}

/** Turns a resting bone to a direction so that its hinge lies along `hinge`. */
function hinged(rest: Vector3, direction: Vector3, hinge: Vector3): Quaternion {
  const basis = (y: Vector3, x: Vector3): Matrix4 => {
    const along = y.clone().normalize();
    const across = x.clone().projectOnPlane(along).normalize();
    return new Matrix4().makeBasis(across, along, across.clone().cross(along));
  };
  const turn = basis(direction, hinge).multiply(basis(rest, X).transpose());
  return new Quaternion().setFromRotationMatrix(turn);
}
