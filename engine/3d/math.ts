import {
  Color,
  ColorManagement,
  Euler,
  MathUtils,
  Matrix4,
  Quaternion,
  Ray,
  Vector2,
  Vector3,
  Vector4,
} from 'three';

export { Color, Matrix4, Quaternion, Ray, Vector2, Vector3, Vector4 };

// Colours are display values from the files to the screen.
ColorManagement.enabled = false;

const euler = new Euler();

/** Euler angles in degrees, applied as y, x, z: a y turn keeps a camera level. */
export function quaternionFromEuler(x: number, y: number, z: number, out = new Quaternion()): Quaternion {
  euler.set(x * MathUtils.DEG2RAD, y * MathUtils.DEG2RAD, z * MathUtils.DEG2RAD, 'YXZ');
  return out.setFromEuler(euler);
}

export function eulerFromQuaternion(rotation: Quaternion, out = new Vector3()): Vector3 {
  euler.setFromQuaternion(rotation, 'YXZ');
  return out.set(euler.x, euler.y, euler.z).multiplyScalar(MathUtils.RAD2DEG);
}
