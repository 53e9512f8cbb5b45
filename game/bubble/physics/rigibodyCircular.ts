import type { Node2D } from '../../../engine/2d';
import { Const, Script2dEvent } from '../../../script/qzframework';
import type { ColliderBase } from './colliders';
import { add, crossLength, dot, lengthOf, normalise, times, type Vector, vector } from './vector';

const FROZEN_STEPS = 250;
const SLOW = 7;
const LEAST_GRAVITY = 0.01;

export class RigibodyBase extends Script2dEvent {
  declare owner: Node2D;
}

/** The two unit vectors at right angles to a vector. */
export function calcPerpendicular({ x, y }: Vector): [Vector, Vector] {
  if (x === 0) return [vector(1, 0), vector(-1, 0)];
  if (y === 0) return [vector(0, 1), vector(0, -1)];
  return [normalise(vector(1, -x / y)), normalise(vector(-1, x / y))];
}

/** What is left of a speed after a loss that is a share of it, but at least so much. */
const lose = (speed: number, share: number, least: number) =>
  speed - Math.min(Math.max(share * speed, least), speed);

/** A ball that falls, bounces, rolls and comes to rest. Speeds are in units a second. */
export class RigibodyCircular extends RigibodyBase {
  speed: Vector = vector(0, 0);
  g = 980 * 2;
  /** Vertical: against the surface that it bounces off. Horizontal: along it. */
  momentumLossFactorVertical = 0;
  momentumMinLossCountVertical = 0;
  momentumLossFactorHorizontal = 0;
  momentumMinLossCountHorizontal = 0;
  /** Degrees a second; only to be seen. */
  rotateSpeed = 0;
  group = 0;
  /** Steps in a row that it has hardly moved. */
  frozenCount = 0;
  radius = 0;

  override onStart(): void {
    this.radius = this.owner.width / 2;
  }

  get pos(): Vector {
    return vector(this.owner?.x ?? 0, this.owner?.y ?? 0);
  }
  set pos({ x, y }: Vector) {
    this.owner?.pos(x, y);
  }

  get bFrozen(): boolean {
    return this.frozenCount >= FROZEN_STEPS;
  }

  /** One step of `dt` seconds: `collided` are the colliders that it moves into, `touched` the others in contact. */
  tryUpdate(collided: readonly ColliderBase[], touched: readonly ColliderBase[], dt: number): void {
    if (collided.length > 0) this.bounce(collided);
    const contacts = [...collided, ...touched];
    if (contacts.length > 0) this.roll(contacts, dt);
    else this.speed = add(this.speed, vector(0, this.g * dt));
    this.pos = add(this.pos, times(this.speed, dt));
    this.owner.rotation += this.rotateSpeed * dt;
    const bRests = Math.abs(this.g) > LEAST_GRAVITY && lengthOf(this.speed) < SLOW;
    this.frozenCount = bRests ? this.frozenCount + 1 : 0;
  }

  /** Degrees a second at which it rolls along with a speed. */
  private spinOf(speed: number): number {
    return (speed / this.radius) * Const.RADIAN2EULAR;
  }

  private bounce(collided: readonly ColliderBase[]): void {
    const normal = normalise(collided.map((collider) => collider.calcNormalDir(this)).reduce(add));
    const elasticity = collided.reduce((sum, collider) => sum + collider.elasticity, 0) / collided.length;
    const way = normalise(this.speed);
    const speed = lengthOf(this.speed);
    const [first, second] = calcPerpendicular(normal);
    const tangent = dot(add(way, normal), first) >= 0 ? first : second;
    // Both parts keep their share of the way as a length, so a slanting bounce costs speed.
    const along = times(tangent, crossLength(way, normal));
    const away = times(normal, -dot(way, normal));
    const speedAway = lose(
      lengthOf(away) * speed * elasticity,
      this.momentumLossFactorVertical,
      this.momentumMinLossCountVertical,
    );
    const speedAlong = lose(
      lengthOf(along) * speed,
      this.momentumLossFactorHorizontal,
      this.momentumMinLossCountHorizontal,
    );
    this.speed = add(times(along, speedAlong), times(away, speedAway));
    this.rotateSpeed = this.spinOf(speedAlong) * (along.x < 0 ? -1 : 1);
  }

  private roll(contacts: readonly ColliderBase[], dt: number): void {
    const normals = contacts.map((collider) => normalise(collider.calcNormalDir(this)));
    const isPushedLeft = normals.some(({ x }) => x < 0);
    const isPushedRight = normals.some(({ x }) => x >= 0);
    if (isPushedLeft && isPushedRight) return;
    const way = this.downhill(normalise(normals.reduce(add)));
    const pull = times(way, this.g * dt);
    this.rotateSpeed += this.spinOf(lengthOf(pull)) * (way.x > 0 ? 1 : -1);
    this.speed = add(this.speed, pull);
  }

  /** Where its weight pulls it on a surface, and with which share of it. */
  private downhill(normal: Vector): Vector {
    if (normal.y > 0) return vector(0, 1);
    const [first, second] = calcPerpendicular(normal);
    return times(first.y >= 0 ? first : second, Math.abs(normal.x));
  }
}
