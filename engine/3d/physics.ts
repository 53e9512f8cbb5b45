import { Box3 } from 'three';
import { BoxCollider } from './collider';
import { Matrix4, Ray, Vector3 } from './math';
import type { Node3D } from './node3d';

export interface RayHit {
  collider: BoxCollider;
  /** The node that carries the collider. */
  owner: Node3D;
  /** World point. */
  point: Vector3;
  distance: number;
}

const inverse = new Matrix4();
const local = new Ray();
const box = new Box3();

function hitBox(ray: Ray, collider: BoxCollider): Vector3 | null {
  const world = collider.owner.transform.worldMatrix as Matrix4;
  inverse.copy(world).invert();
  local.copy(ray).applyMatrix4(inverse);
  box.setFromCenterAndSize(collider.center, collider.size);
  const point = local.intersectBox(box, new Vector3());
  return point?.applyMatrix4(world) ?? null;
}

/** Ray casts against the colliders of a scene. Inactive nodes are not hit. */
export class Physics {
  constructor(private readonly root: Node3D) {}

  /** Everything on the ray up to `reach`, near before far. The direction has length 1. */
  rayCastAll(ray: Ray, reach = 100): RayHit[] {
    const hits: RayHit[] = [];
    const visit = (node: Node3D) => {
      if (!node.active) return;
      for (const collider of node.components) {
        if (!(collider instanceof BoxCollider) || !collider.enabled) continue;
        const point = hitBox(ray, collider);
        const distance = point?.distanceTo(ray.origin) ?? Number.POSITIVE_INFINITY;
        if (point && distance <= reach) hits.push({ collider, owner: node, point, distance });
      }
      for (const child of node.children) visit(child);
    };
    visit(this.root);
    return hits.sort((a, b) => a.distance - b.distance);
  }

  rayCast(ray: Ray, reach = 100): RayHit | null {
    return this.rayCastAll(ray, reach)[0] ?? null;
  }
}
