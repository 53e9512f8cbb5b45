import type { Node3D, Transform } from '../../engine/3d';
import { Script } from '../../engine/core';
import { mgrCfg } from '../../script/qzframework';
import { linkPointOf } from './partTables';
import type { RoleAvatar, WornModel } from './roleAvatar';

interface Pair {
  from: Transform;
  to: Transform;
  /** Whether their parents are a pair too. */
  isBelow: boolean;
}

/** The nodes of two trees that have the same names all the way up, parents first. The roots stay out of it. */
function pairsBelow(from: Node3D, to: Node3D, isBelow = false): Pair[] {
  return from.children.flatMap((child) => {
    const twin = to.getChildByName(child.name);
    if (!twin) return [];
    return [{ from: child.transform, to: twin.transform, isBelow }, ...pairsBelow(child, twin, true)];
  });
}

/** Only the body is animated: each frame the skeletons of the clothes take over its pose. */
export class syncAnimationCom extends Script<RoleAvatar> {
  /** Found once for each model that she puts on: bones neither come nor go while it is worn. */
  private readonly pairs = new WeakMap<WornModel, Pair[]>();

  override onLateUpdate(): void {
    const { baseBody, parts } = this.owner;
    const skeleton = baseBody?.getChildAt(0);
    if (!skeleton) return;
    this.owner.closeHand();
    for (const worn of Object.values(parts)) {
      for (const model of worn?.nodes ?? []) {
        const pairs = this.pairs.get(model) ?? this.findPairs(skeleton, worn!.partId, model);
        for (const { from, to, isBelow } of pairs) {
          if (isBelow) to.copyWorldBelow(from);
          else to.copyWorld(from);
        }
      }
    }
  }

  /** None for what hangs on one node of the body: that moves with her anyway. */
  private findPairs(skeleton: Node3D, partId: number, model: WornModel): Pair[] {
    const part = mgrCfg.get_from_part_db(partId);
    const root = model.node.getChildAt(0);
    const pairs = part && root && !linkPointOf(part) ? pairsBelow(skeleton, root) : [];
    this.pairs.set(model, pairs);
    return pairs;
  }
}
