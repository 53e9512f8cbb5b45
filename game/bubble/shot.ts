import { clamp, mgrCfg } from '../../script/qzframework';
import type { RigibodyCircular } from './physics/rigibodyCircular';
import { lengthOf, normalise, times, type Vector, vector } from './physics/vector';

export const BALL_SIZE = 40;
/** Where the ball waits, in the stage file's space. */
export const BALL_HOME = vector(384, 964);

/** How far the grip of the slingshot stands from its middle. */
const SHORTEST = 77;
const LONGEST = 127;

/** The slingshot as a finger holds it. */
export interface Pull {
  /** Unit vector from the middle to the grip: the ball flies the other way. */
  way: Vector;
  length: number;
}

export const REST: Pull = { way: vector(0, 1), length: SHORTEST };

/** 0 for the shortest pull, 1 for the longest. */
export const strengthOf = ({ length }: Pull): number => (length - SHORTEST) / (LONGEST - SHORTEST);

/** Where the grip follows a finger, seen from the middle. On the middle itself there is no direction: null. */
export function pullTo(finger: Vector): Pull | null {
  const length = lengthOf(finger);
  return length === 0 ? null : { way: normalise(finger), length: clamp(length, SHORTEST, LONGEST) };
}

/** Lets a ball fly as the table of the game says. */
export function launchBall(body: RigibodyCircular, pull: Pull): void {
  const { gravity, elasticity, minSpeed, maxSpeed } = mgrCfg.get_from_bubble_config_db(1)!;
  body.g = gravity;
  body.momentumLossFactorVertical = 1 - elasticity;
  body.momentumLossFactorHorizontal = 1 - elasticity;
  body.speed = times(pull.way, -(minSpeed + (maxSpeed - minSpeed) * strengthOf(pull)));
}

/** Holds a ball where it is. */
export function parkBall(body: RigibodyCircular): void {
  body.g = 0;
  body.speed = vector(0, 0);
  body.rotateSpeed = 0;
  // Else it would count as come to rest once more.
  body.frozenCount = 0;
}
