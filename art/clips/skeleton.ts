import { readFileSync } from 'node:fs';
import { Vector3 } from 'three';

/** Where the heroine's joints rest, in centimetres, standing at the origin; x is her left, z is forward. */
export type Joints = Record<string, Vector3>;

interface GltfNode {
  name: string;
  translation?: [number, number, number];
  children?: number[];
}

/** Reads the joints from her model, so that clips always fit it. Rest rotations are all identity. */
export function readJoints(path: string): Joints {
  const file = readFileSync(path);
  const { nodes }: { nodes: GltfNode[] } = JSON.parse(file.toString('utf8', 20, 20 + file.readUInt32LE(12)));
  const joints: Joints = {};
  const visit = (node: GltfNode, parent: Vector3): void => {
    const place = new Vector3(...(node.translation ?? [0, 0, 0])).multiplyScalar(100).add(parent);
    joints[node.name] = place;
    for (const child of node.children ?? []) visit(nodes[child], place);
  };
  visit(nodes.find((node) => node.name === 'root')!, new Vector3());
  return joints;
}
