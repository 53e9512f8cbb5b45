import type { Node2D } from '../../engine/2d';
import type { Node3D } from '../../engine/3d';
import { registerTouchHander } from '../../script/qzframework';
import { mgrDirector, type Point } from '../../script/qzframework/view';

/** Tells each movement of a finger that is down on a node, in units of the stage. */
function onDrag(node: Node2D, callback: (dx: number, dy: number) => void): void {
  let last: Point | null = null;
  registerTouchHander(node, ({ isBegin, isMove, isEnd, isCancel, pos }) => {
    if (isMove && last) callback(pos.x - last.x, pos.y - last.y);
    if (isBegin || (isMove && last)) last = pos;
    if (isEnd || isCancel) last = null;
  });
}

/** Lets drags on a node turn a model about its own upright axis: by a degree for each unit of the stage. */
export function dragTurns(node: Node2D, model: () => Node3D | null): void {
  onDrag(node, (dx) => model()?.transform.rotate({ x: 0, y: dx, z: 0 }));
}

/** Lets drags on a node move a model along its own axes: by one unit for the whole width or height of the stage. */
export function dragMoves(node: Node2D, model: Node3D): void {
  const { width, height } = mgrDirector;
  onDrag(node, (dx, dy) => model.transform.translate({ x: dx / width, y: -dy / height, z: 0 }));
}
