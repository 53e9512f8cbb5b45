import { eulerFromQuaternion, Matrix4, Quaternion, quaternionFromEuler, Vector3 } from './math';
import type { Node3D } from './node3d';

const UP = new Vector3(0, 1, 0);
const FORWARD = new Vector3(0, 0, -1);
const turn = new Quaternion();
const point = new Vector3();
const place = new Vector3();
const matrix = new Matrix4();
const localMatrix = new Matrix4();

/**
 * Place, rotation and scale of a 3D node. Getters give copies: change a value by assigning it.
 *
 * The world matrix is worked out when somebody asks. Below a stale node everything is stale, so marking stops
 * at the first stale node and posing a skeleton costs next to nothing.
 */
export class Transform {
  private readonly place = new Vector3();
  private readonly turned = new Quaternion();
  private readonly size = new Vector3(1, 1, 1);
  private readonly world = new Matrix4();
  private readonly worldTurned = new Quaternion();
  private stale = false;

  constructor(readonly owner: Node3D) {}

  get destroyed(): boolean {
    return this.owner.destroyed;
  }

  /** Called when something that the world matrix depends on has changed. */
  markStale(): void {
    if (this.stale) return;
    this.stale = true;
    for (const child of this.owner.children) child.transform.markStale();
  }

  private refresh(): void {
    if (!this.stale) return;
    this.stale = false;
    this.world.compose(this.place, this.turned, this.size);
    this.worldTurned.copy(this.turned);
    const parent = this.parent;
    if (!parent) return;
    parent.refresh();
    this.world.premultiply(parent.world);
    this.worldTurned.premultiply(parent.worldTurned);
  }

  private get parent(): Transform | null {
    return this.owner.parent?.transform ?? null;
  }

  // Relative to the parent

  get localPosition(): Vector3 {
    return this.place.clone();
  }
  set localPosition(value: { x: number; y: number; z: number }) {
    this.setLocalPosition(value.x, value.y, value.z);
  }
  setLocalPosition(x: number, y: number, z: number): void {
    this.place.set(x, y, z);
    this.markStale();
  }

  get localRotation(): Quaternion {
    return this.turned.clone();
  }
  set localRotation(value: { x: number; y: number; z: number; w: number }) {
    this.setLocalRotation(value.x, value.y, value.z, value.w);
  }
  setLocalRotation(x: number, y: number, z: number, w: number): void {
    this.turned.set(x, y, z, w);
    this.markStale();
  }

  get localRotationEuler(): Vector3 {
    return eulerFromQuaternion(this.turned);
  }
  set localRotationEuler(value: { x: number; y: number; z: number }) {
    this.setLocalRotationEuler(value.x, value.y, value.z);
  }
  setLocalRotationEuler(x: number, y: number, z: number): void {
    quaternionFromEuler(x, y, z, this.turned);
    this.markStale();
  }

  get localScale(): Vector3 {
    return this.size.clone();
  }
  set localScale(value: { x: number; y: number; z: number }) {
    this.setLocalScale(value.x, value.y, value.z);
  }
  setLocalScale(x: number, y = x, z = x): void {
    this.size.set(x, y, z);
    this.markStale();
  }

  // Single numbers, so that tweens can move a node

  get localPositionX(): number {
    return this.place.x;
  }
  set localPositionX(x: number) {
    this.setLocalPosition(x, this.place.y, this.place.z);
  }
  get localPositionY(): number {
    return this.place.y;
  }
  set localPositionY(y: number) {
    this.setLocalPosition(this.place.x, y, this.place.z);
  }
  get localPositionZ(): number {
    return this.place.z;
  }
  set localPositionZ(z: number) {
    this.setLocalPosition(this.place.x, this.place.y, z);
  }
  get localRotationEulerX(): number {
    return this.localRotationEuler.x;
  }
  set localRotationEulerX(x: number) {
    const { y, z } = this.localRotationEuler;
    this.setLocalRotationEuler(x, y, z);
  }
  get localRotationEulerY(): number {
    return this.localRotationEuler.y;
  }
  set localRotationEulerY(y: number) {
    const { x, z } = this.localRotationEuler;
    this.setLocalRotationEuler(x, y, z);
  }
  get localRotationEulerZ(): number {
    return this.localRotationEuler.z;
  }
  set localRotationEulerZ(z: number) {
    const { x, y } = this.localRotationEuler;
    this.setLocalRotationEuler(x, y, z);
  }
  get localScaleX(): number {
    return this.size.x;
  }
  set localScaleX(x: number) {
    this.setLocalScale(x, this.size.y, this.size.z);
  }
  get localScaleY(): number {
    return this.size.y;
  }
  set localScaleY(y: number) {
    this.setLocalScale(this.size.x, y, this.size.z);
  }
  get localScaleZ(): number {
    return this.size.z;
  }
  set localScaleZ(z: number) {
    this.setLocalScale(this.size.x, this.size.y, z);
  }

  // In the world

  get position(): Vector3 {
    return this.getPosition(new Vector3());
  }
  set position(value: { x: number; y: number; z: number }) {
    this.place.set(value.x, value.y, value.z);
    const parent = this.parent;
    if (parent) {
      parent.refresh();
      toLocal(parent.world, value, this.place);
    }
    this.markStale();
  }

  get rotation(): Quaternion {
    this.refresh();
    return this.worldTurned.clone();
  }
  set rotation(value: { x: number; y: number; z: number; w: number }) {
    this.turned.set(value.x, value.y, value.z, value.w);
    const parent = this.parent;
    if (parent) {
      parent.refresh();
      this.turned.premultiply(turn.copy(parent.worldTurned).invert());
    }
    this.markStale();
  }

  get rotationEuler(): Vector3 {
    this.refresh();
    return eulerFromQuaternion(this.worldTurned);
  }
  set rotationEuler(value: { x: number; y: number; z: number }) {
    this.rotation = quaternionFromEuler(value.x, value.y, value.z);
  }

  get scale(): Vector3 {
    this.refresh();
    return scaleAlong(this.world, this.worldTurned, new Vector3());
  }
  set scale(value: { x: number; y: number; z: number }) {
    this.size.set(value.x, value.y, value.z);
    const parent = this.parent;
    if (parent) {
      parent.refresh();
      localMatrix.makeRotationFromQuaternion(this.turned).premultiply(parent.world);
      turn.copy(parent.worldTurned).multiply(this.turned);
      const unit = scaleAlong(localMatrix, turn, point);
      // Below a parent of size 0 no scale reaches the wish: the wish itself is kept.
      this.size.set(value.x / (unit.x || 1), value.y / (unit.y || 1), value.z / (unit.z || 1));
    }
    this.markStale();
  }

  /** The live matrix: read it, don't change or keep it. */
  get worldMatrix(): Readonly<Matrix4> {
    this.refresh();
    return this.world;
  }

  /** As `position`, into a vector of the caller's. */
  getPosition(out: Vector3): Vector3 {
    this.refresh();
    return out.setFromMatrixPosition(this.world);
  }
  /** As `rotation`, into a quaternion of the caller's. */
  getRotation(out: Quaternion): Quaternion {
    this.refresh();
    return out.copy(this.worldTurned);
  }

  /** Takes over the world position, rotation and scale of another node: how clothes follow the body's skeleton. */
  copyWorld(from: Transform): void {
    from.refresh();
    const parent = this.parent;
    if (parent) {
      parent.refresh();
      toLocal(parent.world, place.setFromMatrixPosition(from.world), this.place);
      turn.copy(parent.worldTurned).conjugate();
      this.turned.multiplyQuaternions(turn, from.worldTurned);
      relativeScale(parent.world, this.turned, from.world, from.worldTurned, this.size);
    } else {
      this.place.setFromMatrixPosition(from.world);
      this.turned.copy(from.worldTurned);
      scaleAlong(from.world, from.worldTurned, this.size);
    }
    this.takeWorld(from);
  }

  /** The same at a fraction of the cost, for a node whose parent has just taken over where the other's parent stands. */
  copyWorldBelow(from: Transform): void {
    from.refresh();
    this.place.copy(from.place);
    this.turned.copy(from.turned);
    this.size.copy(from.size);
    this.takeWorld(from);
  }

  /** The result is known: children may refresh without working it out again. */
  private takeWorld(from: Transform): void {
    this.markStale();
    this.world.copy(from.world);
    this.worldTurned.copy(from.worldTurned);
    this.stale = false;
  }

  /** The way a camera on this node looks, as a unit vector. */
  get forward(): Vector3 {
    this.refresh();
    return FORWARD.clone().applyQuaternion(this.worldTurned);
  }

  /** Turns the node so that a camera on it looks at the point. */
  lookAt(target: Vector3, up: Vector3 = UP, isLocal = false): void {
    const from = isLocal ? this.place : this.getPosition(point);
    if (from.distanceToSquared(target) === 0) return;
    turn.setFromRotationMatrix(matrix.lookAt(from, target, up));
    if (isLocal) this.localRotation = turn;
    else this.rotation = turn.clone();
  }

  /** Turns by Euler degrees about the node's own axes, or about those of the world. */
  rotate(degrees: { x: number; y: number; z: number }, isLocal = true): void {
    const by = quaternionFromEuler(degrees.x, degrees.y, degrees.z);
    if (isLocal) this.localRotation = this.turned.multiply(by);
    else this.rotation = by.multiply(this.rotation);
  }

  /** Moves along the node's own axes, or along those of the world. */
  translate(by: { x: number; y: number; z: number }, isLocal = true): void {
    const way = new Vector3(by.x, by.y, by.z);
    if (isLocal) this.localPosition = way.applyQuaternion(this.turned).add(this.place);
    else this.position = way.add(this.getPosition(point));
  }

  /** Takes over what another transform has relative to its parent. */
  copyLocal(from: Transform): void {
    this.place.copy(from.place);
    this.turned.copy(from.turned);
    this.size.copy(from.size);
    this.markStale();
  }
}

/** What a matrix does along the axes of a rotation: the scale, with its signs. */
function scaleAlong(world: Matrix4, rotation: Quaternion, out: Vector3): Vector3 {
  const e = world.elements;
  const { x, y, z, w } = rotation;
  const sx = (1 - 2 * (y * y + z * z)) * e[0] + 2 * (x * y + z * w) * e[1] + 2 * (x * z - y * w) * e[2];
  const sy = 2 * (x * y - z * w) * e[4] + (1 - 2 * (x * x + z * z)) * e[5] + 2 * (y * z + x * w) * e[6];
  const sz = 2 * (x * z + y * w) * e[8] + 2 * (y * z - x * w) * e[9] + (1 - 2 * (x * x + y * y)) * e[10];
  return out.set(sx, sy, sz);
}

/** A point of the world as seen from `parent`, without the cost of a whole inverse matrix. */
function toLocal(parent: Matrix4, point: { x: number; y: number; z: number }, out: Vector3): void {
  const p = parent.elements;
  const x = point.x - p[12];
  const y = point.y - p[13];
  const z = point.z - p[14];
  const cx = p[5] * p[10] - p[6] * p[9];
  const cy = p[6] * p[8] - p[4] * p[10];
  const cz = p[4] * p[9] - p[5] * p[8];
  const determinant = p[0] * cx + p[1] * cy + p[2] * cz;
  if (determinant === 0) return;
  const k = 1 / determinant;
  out.set(
    k * (x * cx + y * cy + z * cz),
    k *
      (x * (p[2] * p[9] - p[1] * p[10]) + y * (p[0] * p[10] - p[2] * p[8]) + z * (p[1] * p[8] - p[0] * p[9])),
    k * (x * (p[1] * p[6] - p[2] * p[5]) + y * (p[2] * p[4] - p[0] * p[6]) + z * (p[0] * p[5] - p[1] * p[4])),
  );
}

const wished = new Vector3();
const given = new Vector3();

function relativeScale(
  parent: Matrix4,
  local: Quaternion,
  world: Matrix4,
  rotation: Quaternion,
  out: Vector3,
): void {
  scaleAlong(world, rotation, wished);
  localMatrix.makeRotationFromQuaternion(local).premultiply(parent);
  scaleAlong(localMatrix, rotation, given);
  out.set(wished.x / (given.x || 1), wished.y / (given.y || 1), wished.z / (given.z || 1));
}
