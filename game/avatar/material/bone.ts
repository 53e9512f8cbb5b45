import { type Node3D, Quaternion, type Transform, Vector3 } from '../../../engine/3d';
import { Script } from '../../../engine/core';

/** Which kind of chain something belongs to. */
export const BoneColliderPart = { NONE: 1, UP: 2, DOWN: 3 } as const;
export type BonePart = (typeof BoneColliderPart)[keyof typeof BoneColliderPart];

/** A sphere that swinging links are pushed out of. */
export class BoneCollider extends Script<Node3D> {
  radius = 0.1;
  preRadius = 0.1;
  part: BonePart = BoneColliderPart.NONE;

  override onStart(): void {
    const { name } = this.owner;
    if (name.includes('1')) this.radius *= 0.5;
    if (name.includes('2')) this.radius *= 0.8;
    if (name.includes('3')) this.radius *= 0.7;
    this.preRadius = this.radius;
  }

  SetScale(scale: number): void {
    this.radius = this.preRadius * scale;
  }
}

const turned = new Quaternion();
const target = new Vector3();
const anchor = new Vector3();
const center = new Vector3();

/** Moves `point` to a distance from `from`; a point on the very spot has no direction and stays. */
function setDistance(point: Vector3, from: Vector3, distance: number): void {
  const length = point.distanceTo(from);
  if (length > 0)
    point
      .sub(from)
      .multiplyScalar(distance / length)
      .add(from);
}

/** One link of a swinging chain. It trails behind the pose that its animated parent gives it. */
export class Bone extends Script<Node3D> {
  parm1 = 0.6;
  parm2 = 0.9;
  radius = 0.03;
  part: BonePart = BoneColliderPart.NONE;
  colliders: readonly BoneCollider[] = [];
  /** Place in the chain; 1 at its start. */
  deepth = 0;
  boneLength = 0;
  displacementFactor = 0.3;
  maxDisplacement = 0.1;
  gravity = new Vector3();
  parent: Transform | null = null;
  parentBone: Bone | null = null;
  child: Transform | null = null;
  originLocalRotation = new Quaternion();
  originLocalPosition = new Vector3();
  /** The simulated pose, carried from step to step. */
  lastWorldRotation = new Quaternion();
  lastWorldPosition = new Vector3();
  private lag = 0;

  override onAwake(): void {
    const { transform, parent, children } = this.owner;
    this.originLocalRotation = transform.localRotation;
    this.originLocalPosition = transform.localPosition;
    this.lastWorldRotation = transform.rotation;
    this.lastWorldPosition = transform.position;
    for (let node: Node3D | null = this.owner; node?.parent && node.getScript(Bone); node = node.parent)
      this.deepth++;
    this.parent = parent?.transform ?? null;
    this.parentBone = parent?.getScript(Bone) ?? null;
    this.child = children[0]?.transform ?? null;
    this.boneLength = this.child ? this.child.position.distanceTo(this.lastWorldPosition) : 0;
  }

  override onStart(): void {
    this.lag = this.parm1 / (this.deepth * this.parm2);
  }

  /** One step of the swing, whatever time has passed. Chain starts keep their animated pose. */
  UpdateBone(_elapsed?: number): void {
    const { parent, parentBone } = this;
    if (!parent || !parentBone) return;
    const { transform } = this.owner;
    transform.localRotation = this.originLocalRotation;
    transform.localPosition = this.originLocalPosition;
    this.lastWorldRotation.slerp(transform.getRotation(turned), this.lag);
    transform.rotation = this.lastWorldRotation;

    const place = this.lastWorldPosition;
    transform.getPosition(target).add(this.gravity);
    place.lerp(target, this.displacementFactor);
    if (place.distanceTo(target) > this.maxDisplacement) setDistance(place, target, this.maxDisplacement);
    parent.getPosition(anchor);
    if (place.distanceTo(anchor) > parentBone.boneLength) setDistance(place, anchor, parentBone.boneLength);
    for (const collider of this.colliders) {
      const reach = this.radius + collider.radius;
      collider.owner.transform.getPosition(center);
      if (place.distanceToSquared(center) <= reach * reach) setDistance(place, center, reach);
    }
    transform.position = place;
  }
}
