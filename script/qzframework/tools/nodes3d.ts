import type { Node3D } from '../../../engine/3d';

/** The first node of that name, parents before their children. */
export function findNode(name: string, root: Node3D): Node3D | null {
  return root.findNode(name);
}

/** Hangs a node on the first node of that name; false when there is none. */
export function link2Node(name: string, root: Node3D, node: Node3D): boolean {
  const holder = root.findNode(name);
  if (!holder) return false;
  holder.addChild(node);
  node.transform.setLocalPosition(0, 0, 0);
  return true;
}

export function unLink2Node(node: Node3D): void {
  node.removeSelf();
}

/** Follows a path such as "a/b/c"; the root itself when a step is missing or the path ends in "/". */
export function findChild(root: Node3D, path: string): Node3D {
  if (path === '' || path.endsWith('/')) return root;
  let node: Node3D = root;
  for (const name of path.split('/')) {
    if (name === '') continue;
    const child = node.getChildByName(name);
    if (!child) return root;
    node = child;
  }
  return node;
}

export function setSprite3dLayer(node: Node3D, layer: number): void {
  node.layer = layer;
  for (const child of node.children) setSprite3dLayer(child, layer);
}

/** Copies into B what A has and B lacks, by name, except names that the filter matches. */
export function syncNodeA2NodeB(a: Node3D, b: Node3D, filter: RegExp): void {
  const copyInto = (parent: Node3D | null, node: Node3D) => {
    if (node.name.search(filter) < 0) parent?.addChild(node.clone());
  };
  if (a.name !== b.name) {
    copyInto(b.parent, a);
    return;
  }
  for (const child of a.children) {
    const twin = b.getChildByName(child.name);
    if (twin) syncNodeA2NodeB(child, twin, filter);
    else copyInto(b, child);
  }
}

/** Puts the nodes of B where the nodes of the same names stand in A. */
export function syncNodeATransform2NodeBTransform(a: Node3D, b: Node3D, _filter?: RegExp): void {
  const twins = new Map(b.children.map((child) => [child.name, child]));
  for (const child of a.children) {
    const twin = twins.get(child.name);
    if (!twin) continue;
    twin.transform.copyWorld(child.transform);
    syncNodeATransform2NodeBTransform(child, twin);
  }
}
