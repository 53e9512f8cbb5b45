import type { Node2D, Point } from '../../../engine/2d';
import type { Camera, Transform, Vector3 } from '../../../engine/3d';
import { Const } from '../const';
import { drawing } from '../drawing';

export interface ScreenProjection {
  bSuccessful: boolean;
  /** Stage x and y, and the depth. */
  outPos: Vector3 | null;
}

/** A new unit vector in the same direction. */
export function normalize(vector: Vector3): Vector3 {
  return vector.clone().normalize();
}

/** Cosine of the angle between two vectors; 0 when one is missing or has no length. */
export function calcCosSeta(a: Vector3 | null | undefined, b: Vector3 | null | undefined): number {
  const lengths = (a?.length() ?? 0) * (b?.length() ?? 0);
  if (!a || !b || lengths === 0) return 0;
  // Rounding may lift the cosine of parallel vectors above 1, which has no angle.
  return Math.min(Math.max(a.dot(b) / lengths, -1), 1);
}

/** Signed angle in degrees from one vector to another; 0 when one is missing or has no length. */
export function calcAngleA2B(a: Vector3 | null | undefined, b: Vector3 | null | undefined): number {
  if (!a?.length() || !b?.length()) return 0;
  const angle = Math.acos(calcCosSeta(a, b));
  if (Math.abs(Math.sin(angle)) < 0.001) return a.x * b.x < 0 || a.y * b.y < 0 || a.z * b.z < 0 ? 180 : 0;
  const cross = a.clone().cross(b);
  const turn = cross.y || cross.x || cross.z;
  return (turn >= 0 ? angle : -angle) * Const.RADIAN2EULAR;
}

/** The direction turned about the axis that it makes with a surface's normal, by the angle between them. */
export function calcReflexVector(incoming: Vector3, normal: Vector3): Vector3 {
  const angle = Math.acos(calcCosSeta(normal, incoming.clone().negate()));
  console.log(angle * Const.RADIAN2EULAR);
  const axis = incoming.clone().cross(normal).normalize();
  return incoming.clone().normalize().applyAxisAngle(axis, -angle);
}

/** A new unit vector, turned by an angle in radians. */
export function rotate(angle: number, direction: Point): Point {
  const length = Math.hypot(direction.x, direction.y) || 1;
  const [c, s] = [direction.x / length, direction.y / length];
  return {
    x: c * Math.cos(angle) - s * Math.sin(angle),
    y: s * Math.cos(angle) + c * Math.sin(angle),
  };
}

/** A new unit vector in the horizontal plane, turned by an angle in radians. */
export function rotateY(angle: number, direction: Vector3): Vector3 {
  const turned = rotate(angle, { x: direction.x, y: direction.z });
  return direction.clone().set(turned.x, 0, turned.y);
}

/** The vector, taken as a point of the transform's space, in the world. */
export function TransformDirection(transform: Transform, vector: Vector3): Vector3 {
  return vector.clone().applyMatrix4(transform.worldMatrix);
}

export function inRange(a: Vector3, b: Vector3, range: number): boolean {
  return a.distanceTo(b) <= range;
}

export function nodeDistance(a: Point, b: Point): number {
  return Math.hypot(a.x - b.x, a.y - b.y);
}

/** Turns a transform so that it looks away from a point, level. */
export function forward(transform: Transform, point: Vector3): void {
  const { position } = transform;
  const target = position.clone().multiplyScalar(2).sub(point);
  target.y = position.y;
  transform.lookAt(target);
}

/** Turns a transform so that it looks against a direction. */
export function forwardDirection(transform: Transform, direction: Vector3): void {
  transform.lookAt(transform.position.sub(direction));
}

/** Where a world point stands on the stage, and how deep. */
export function ConvertToScreenPos(camera: Camera, point: Vector3): Vector3 {
  const place = camera.worldToScreen(point);
  place.x /= drawing.stage.clientScaleX;
  place.y /= drawing.stage.clientScaleY;
  return place;
}

export function tranlateWorld3D2Screen(camera: Camera | null | undefined, point: Vector3): ScreenProjection {
  if (!camera) return { bSuccessful: false, outPos: null };
  return { bSuccessful: true, outPos: ConvertToScreenPos(camera, point) };
}

export function isInScreen(_camera: Camera, _point: Vector3): boolean {
  return true;
}

/** Puts a 2D node over a world point; without a camera it stays where it is. */
export function syncNodeWith3DPos(
  node: Node2D | null | undefined,
  point: Vector3,
  camera?: Camera | null,
): void {
  if (!node || node.destroyed) return;
  const { outPos } = tranlateWorld3D2Screen(camera, point);
  if (!outPos) return;
  const place = { x: outPos.x, y: outPos.y };
  node.parent?.stageToLocal(place);
  node.x = place.x;
  node.y = place.y;
}
