import { Script } from '../../engine/core';
import { mgrCfg } from '../../script/qzframework/cfg/mgrCfg';
import { syncNodeATransform2NodeBTransform } from '../../script/qzframework/tools/nodes3d';
import { type AvatarAssembly, linkPointOf } from './avatarAssembly';

/** Only the body is animated: each frame the skeletons of the clothes take over its pose. */
export class syncAnimationCom extends Script<AvatarAssembly> {
  override onLateUpdate(): void {
    const { baseBody, parts } = this.owner;
    const source = baseBody?.getChildAt(0);
    if (!source) return;
    for (const worn of Object.values(parts)) {
      const part = worn && mgrCfg.get_from_part_db(worn.partId);
      if (!part || linkPointOf(part)) continue;
      for (const { node } of worn.nodes) {
        const target = node.getChildAt(0);
        if (target) syncNodeATransform2NodeBTransform(source, target);
      }
    }
  }
}
