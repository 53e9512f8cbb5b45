import { Node3D } from '../engine/3d';

/** Names within names: { body: { arm: {} } }. */
export type Names = { [name: string]: Names };

/** Named nodes within each other, for tests. */
export function nodeTree(name: string, children: Names = {}): Node3D {
  const node = new Node3D();
  node.name = name;
  for (const child in children) node.addChild(nodeTree(child, children[child]));
  return node;
}
