/*
 * Keeps a lagging world-space position and turn for each node whose name marks it as a link, and
 * writes them back as local transforms. The constructor takes the current pose as the rest pose,
 * so it must run before a clip is applied. After that, each frame poses the body, updates the
 * world matrices and calls `step`, which builds on the state of the step before.
 */
import { type Object3D, Quaternion, Vector3 } from 'three';

interface Link {
  node: Object3D;
  restPosition: Vector3;
  restTurn: Quaternion;
  position: Vector3;
  turn: Quaternion;
  share: number;
  reach: number;
}

/** Pulls the swinging links after their rest pose, one step a frame, the way the game's spring bones do. */
export class Swinging {
  private readonly links: Link[] = [];

  constructor(parts: Map<string, Object3D>[]) {
    for (const nodes of parts)
      for (const [name, node] of nodes) {
        // The last digit slows the turning: 1 gives a share of 1/3, 3 gives 1/6. Other names, and
        // a final 0, are skipped.
        const depth = Number(/^(?:qun|tf|beibu|shoushi|toushi)_\w+_(\d)$/.exec(name)?.[1] ?? 0);
        if (!depth) continue;
        this.links.push({
          node,
          restPosition: node.position.clone(),
          restTurn: node.quaternion.clone(),
          position: node.getWorldPosition(new Vector3()),
          turn: node.getWorldQuaternion(new Quaternion()),
          share: 2 / (3 * (depth + 1)),
          reach: 0.05,
        });
      }
  }

  step(): void {
    for (const link of this.links) {
      const { node, position, turn } = link;
      const parent = node.parent!;
      parent.updateWorldMatrix(false, false);
      node.position.copy(link.restPosition);
      node.quaternion.copy(link.restTurn);
      node.updateWorldMatrix(false, false);
      const target = node.getWorldPosition(new Vector3());
      target.y -= 0.004;
      turn.slerp(node.getWorldQuaternion(new Quaternion()), link.share);
      position.lerp(target, 0.3);
      const lag = position.clone().sub(target);
      // Caps the lag: a link 0.08 from its target is put back to 0.05 in the same direction.
      if (lag.length() > link.reach) position.copy(target).add(lag.setLength(link.reach));
      node.position.copy(parent.worldToLocal(position.clone()));
      node.quaternion.copy(parent.getWorldQuaternion(new Quaternion()).invert().multiply(turn));
      node.updateWorldMatrix(false, true);
    }
  }
}
