import type { Node2D } from '../../engine/2d';
import { registerTouchHander } from '../../script/qzframework';
import type { RoleAvatar } from './roleAvatar';

/** A finger that draws across a node turns her, a degree for each pixel. */
export function turnByDrag(node: Node2D, avatar: RoleAvatar): void {
  let lastX: number | null = null;
  registerTouchHander(node, ({ isBegin, isMove, isEnd, isCancel, pos }) => {
    if (isMove && lastX !== null) avatar.transform.rotate({ x: 0, y: pos.x - lastX, z: 0 });
    if (isBegin || (isMove && lastX !== null)) lastX = pos.x;
    if (isEnd || isCancel) lastX = null;
  });
}
