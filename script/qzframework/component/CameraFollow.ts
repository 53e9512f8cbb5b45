import type { Camera, Node3D, Vector3 } from '../../../engine/3d';
import { Script } from '../../../engine/core';
import { time } from '../tools/clock';
import { clamp } from '../values';

export enum E_CAMERA_MODE {
  /** To `position` and `endRotation`. */
  fixMode = 1,
  /** Behind the target, along `endRotation`, at `distance`. */
  targetDistance = 2,
  /** To `position`, looking at the target. */
  targetPosition = 3,
}

/** A place, direction or Euler angles; callers may set it whole or change one number. */
export interface Numbers3 {
  x: number;
  y: number;
  z: number;
}

const AXES = ['x', 'y', 'z'] as const;

const lerp = (from: number, to: number, share: number) => from + (to - from) * share;

function lerp3(from: Numbers3, to: Numbers3, share: number): Numbers3 {
  return { x: lerp(from.x, to.x, share), y: lerp(from.y, to.y, share), z: lerp(from.z, to.z, share) };
}

/** target - direction x distance + offset */
function behind(target: Numbers3, direction: Numbers3, distance: number, offset: Numbers3): Numbers3 {
  const at = (axis: 'x' | 'y' | 'z') => target[axis] - direction[axis] * distance + offset[axis];
  return { x: at('x'), y: at('y'), z: at('z') };
}

/**
 * Moves a camera, or a light, frame by frame towards the place that the mode and the fields describe. Each
 * frame closes the share `lerpValue` of what is left.
 */
export class CameraFollow extends Script<Node3D> {
  lookMode = E_CAMERA_MODE.targetDistance;
  /** 1 gets there at once; in a timed transition it is the length in seconds. */
  lerpValue = 0.025;
  endRotation: Numbers3 = { x: 0, y: 0, z: 0 };
  position: Numbers3 = { x: 0, y: 0, z: 0 };
  fov = 60;
  __target: Node3D | null = null;

  private targetDistance = 5;
  private smoothDistance = 5;
  private targetOffset: Numbers3 = { x: 0, y: 0, z: 0 };
  private smoothOffset: Numbers3 = { x: 0, y: 0, z: 0 };
  private transition: { start: number; rotation: Vector3; position: Vector3 } | null = null;

  get distance(): number {
    return this.targetDistance;
  }
  /** The smoothing begins anew at the distance set before. */
  set distance(distance: number) {
    this.smoothDistance = this.targetDistance;
    this.targetDistance = distance;
  }

  get offset(): Numbers3 {
    return this.targetOffset;
  }
  set offset(offset: Numbers3) {
    this.smoothOffset = { x: this.targetOffset.x, y: this.targetOffset.y, z: this.targetOffset.z };
    this.targetOffset = offset;
  }

  /** True starts a transition at even speed that lasts `lerpValue` seconds; false ends it. */
  set bAverageSpeed(bAverageSpeed: boolean) {
    const { rotationEuler, position } = this.owner.transform;
    this.transition = bAverageSpeed ? { start: time(), rotation: rotationEuler, position } : null;
  }

  /** Views call it themselves where the camera has to stand in place at once. */
  override onLateUpdate(): void {
    if (!this.owner) return;
    if (this.transition) {
      this.moveEvenly(this.transition);
      return;
    }
    if (this.lookMode === E_CAMERA_MODE.targetDistance) this.follow();
    else {
      const { transform } = this.owner;
      transform.position = lerp3(transform.position, this.position, this.lerpValue);
      if (this.lookMode === E_CAMERA_MODE.targetPosition) this.turnToTarget();
      else this.turnTo(this.endRotation, this.lerpValue);
    }
    this.blendFieldOfView(this.lerpValue);
  }

  private get targetPoint(): Numbers3 {
    return this.__target && !this.__target.destroyed
      ? this.__target.transform.position
      : { x: 0, y: 0, z: 0 };
  }

  /** Angles run through the values between them, without a short cut. */
  private turnTo(rotation: Numbers3, share: number): void {
    const { transform } = this.owner;
    transform.rotationEuler = lerp3(transform.rotationEuler, rotation, share);
  }

  private follow(): void {
    const { transform } = this.owner;
    this.turnTo(this.endRotation, this.lerpValue);
    this.smoothDistance = lerp(this.smoothDistance, this.targetDistance, this.lerpValue);
    this.smoothOffset = lerp3(this.smoothOffset, this.targetOffset, this.lerpValue);
    transform.position = behind(this.targetPoint, transform.forward, this.smoothDistance, this.smoothOffset);
  }

  private turnToTarget(): void {
    const { transform } = this.owner;
    const before = transform.rotation;
    const target = this.targetPoint;
    const point = transform.position;
    for (const axis of AXES) point[axis] = target[axis] + this.targetOffset[axis];
    transform.lookAt(point);
    transform.rotation = before.slerp(transform.rotation, this.lerpValue);
  }

  private moveEvenly({
    start,
    rotation,
    position,
  }: {
    start: number;
    rotation: Vector3;
    position: Vector3;
  }): void {
    const { transform } = this.owner;
    const seconds = time() - start;
    // A clock that was set back must not hold the camera where it is.
    const share = this.lerpValue > 0 && seconds >= 0 ? clamp(seconds / this.lerpValue, 0, 1) : 1;
    if (share === 1) this.transition = null;
    transform.rotationEuler = lerp3(rotation, this.endRotation, share);
    const direction = transform.forward;
    if (AXES.some((axis) => Number.isNaN(direction[axis]))) return;
    const end = behind(this.targetPoint, direction, this.targetDistance, this.targetOffset);
    transform.position = lerp3(position, end, share);
    this.blendFieldOfView(share);
  }

  private blendFieldOfView(share: number): void {
    // Lights have none.
    if (!('fieldOfView' in this.owner)) return;
    const camera = this.owner as Camera;
    camera.fieldOfView = lerp(camera.fieldOfView, this.fov, share);
  }
}
