import type { Node3D } from '../../../engine/3d';
import { Script } from '../../../engine/core';

const FAR = { x: 0, y: 0, z: 100000 };

/** Keeps a flat model turned towards a node, the camera as a rule. */
export class LookAtCamera extends Script<Node3D> {
  __target: Node3D | null = null;

  override onLateUpdate(): void {
    const { transform } = this.owner;
    const point = transform.position;
    const { x, y, z } = this.__target && !this.__target.destroyed ? this.__target.transform.position : FAR;
    transform.lookAt(point.set(x, y, z));
  }
}
