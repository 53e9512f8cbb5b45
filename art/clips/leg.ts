import { MathUtils, Matrix4, Quaternion, Vector3 } from 'three';
import { about, joints, way, X, Y } from './joints';

const THIGH = way('Bip001 L Thigh', 'Bip001 L Calf');
const CALF = way('Bip001 L Calf', 'Bip001 L Foot');
const LONGEST = THIGH.length() + CALF.length() - 0.45;
/** The point that a foot stands and rolls on, and turns about. */
export const BALL = new Vector3(joints['Bip001 L Foot'].x, 2.2, 6);
const ANKLE = joints['Bip001 L Foot'].clone().sub(BALL);
const ROLL = 48;
/** Weight of a centimetre in the air against one on the floor. */
const LIGHT = 3;
const FAR = 40;
const SOFT = 0.5;
const HIP = way('Bip001', 'Bip001 L Thigh');

/** A left foot as seen from the body: the ball's place on the floor, toes out and heel up in degrees. */
export interface LegGoal {
  place: Vector3;
  out: number;
  heel: number;
  firm: number;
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
    .add(new Vector3(0, BALL.y, 0))
    .add(ANKLE.clone().applyQuaternion(footTurn(goal)));

/** How much higher the ankle is than in a flat foot: she grows on tiptoe. */
const rise = (goal: LegGoal): number => ankle(goal).y - goal.place.y - joints['Bip001 L Foot'].y;

/** Height that both feet together give her; a foot in the air does not count. */
export function onToes(left: LegGoal, right: LegGoal): number {
  const weigh = (goal: LegGoal): number => Math.max(0, rise(goal)) + LIGHT * goal.place.y;
  return softLeast(weigh(left), weigh(right)) - LIGHT * Math.min(left.place.y, right.place.y);
}

/** How far the hips are above the highest place from which a standing leg reaches the floor. */
export function tooHigh(goal: LegGoal, hips: Vector3, pelvis: Quaternion): number {
  const foot = ankle(goal);
  const joint = HIP.clone().applyQuaternion(pelvis).add(hips);
  const flat = (foot.x - joint.x) ** 2 + (foot.z - joint.z) ** 2;
  return joint.y - foot.y - Math.sqrt(Math.max(0, LONGEST ** 2 - flat)) - (1 - goal.firm) * FAR;
}

/** Smooth forms of the greatest and the least: corners in a movement are seen. */
export const softMost = (...values: number[]): number =>
  SOFT * Math.log(values.reduce((sum, value) => sum + Math.exp(value / SOFT), 0));
const softLeast = (...values: number[]): number => -softMost(...values.map((value) => -value));

/** A foot left behind rolls over its ball. */
export function rolled(goal: LegGoal, hips: Vector3): LegGoal {
  const behind = MathUtils.smoothstep(hips.z - goal.place.z, 2, 30);
  return { ...goal, heel: goal.heel + behind * ROLL * goal.firm };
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
  const toes = -32 * Math.tanh(Math.max(0, goal.heel) / 36) * MathUtils.smoothstep(6 - goal.place.y, 0, 6);
  return {
    Thigh: pelvis.clone().invert().multiply(thigh),
    Calf: thigh.clone().invert().multiply(calf),
    Foot: calf.clone().invert().multiply(foot),
    Toe0: about(X, toes),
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
