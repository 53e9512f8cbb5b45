import type { Node3D } from './node3d';

/** Finds the copy of a node while a tree is cloned; nodes outside the tree stand for themselves. */
export type NodeMap = (original: Node3D) => Node3D;

/** Something that the engine does for a 3D node: draw it, play clips on it, leave a trail. */
export abstract class Component {
  owner!: Node3D;
  destroyed = false;

  /** Runs once the component sits on its node. */
  onAttached(): void {}

  /** Takes over what a copy of the node's tree needs. */
  copyFrom(_original: this, _nodes: NodeMap): void {}

  destroy(): void {
    if (this.destroyed) return;
    this.destroyed = true;
    const { components } = this.owner;
    const index = components.indexOf(this);
    if (index >= 0) components.splice(index, 1);
    this.onDestroy();
  }

  protected onDestroy(): void {}
}
