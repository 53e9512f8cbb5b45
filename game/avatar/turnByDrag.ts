import type { Node2D } from '../../engine/2d';
import { registerTouchHander } from '../../script/qzframework';
import type { RoleAvatar } from './roleAvatar';

/** A finger that draws across a node turns her, a degree for each pixel. `onDrag` hears each step, the press too. */
export function turnByDrag(
  node: Node2D,
  avatar: Pick<RoleAvatar, 'transform'>,
  onDrag?: (dx: number, dy: number) => void,
): void {
  let bTouchBg = false;
  let lastTouchBgPos = { x: 0, y: 0 };
  registerTouchHander(node, ({ isBegin, isMove, isEnd, isCancel, pos }) => {
    if (isBegin) [bTouchBg, lastTouchBgPos] = [true, pos];
    if (isEnd || isCancel) bTouchBg = false;
    if (!bTouchBg || !(isBegin || isMove)) return;
    const [dx, dy] = [pos.x - lastTouchBgPos.x, pos.y - lastTouchBgPos.y];
    lastTouchBgPos = pos;
    avatar.transform.rotate({ x: 0, y: dx, z: 0 });
    onDrag?.(dx, dy);
  });
}
