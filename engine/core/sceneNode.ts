/** What 2D and 3D nodes have in common, for code that must not load a drawing library. */
export interface SceneNode {
  readonly isSceneNode: true;
  name: string;
  readonly parent: SceneNode | null;
  readonly destroyed: boolean;
  /** The 2D node that shows this 3D root; absent on all other nodes. */
  readonly host?: SceneNode | null;
  /** False switches a 3D node and all below it off. */
  readonly active?: boolean;
  /** True only on the stage's root: what hangs below it is shown. */
  readonly isStageRoot?: boolean;
}

export function isSceneNode(value: unknown): value is SceneNode {
  return typeof value === 'object' && value !== null && (value as SceneNode).isSceneNode === true;
}

/** Whether a node hangs in the shown tree, with nothing above it switched off. */
export function isShown(node: SceneNode): boolean {
  let current: SceneNode | null | undefined = node;
  while (current) {
    if (current.destroyed || current.active === false) return false;
    if (current.isStageRoot) return true;
    current = current.parent ?? current.host;
  }
  return false;
}
