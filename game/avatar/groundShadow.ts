import { Image } from '../../engine/2d';
import { ConvertToScreenPos, Timer } from '../../script/qzframework';
import type { ViewBase } from '../../script/qzframework/view';
import type { RoleAvatar } from './roleAvatar';

const PICTURE = 'ui/kit/glow.png';
const INK = '#CC4C94';
const DARKNESS = 0.55;
const FRAME = 0.016;
/** Metres. */
const WIDTH = 0.9;
const FLATNESS = 0.26;
/** Over the backdrop and under the 3D scene. */
const Z_ORDER = -1.5;

/** A shadow that follows her feet, for views in which she stands on painted ground and not on a 3D floor. */
export function addGroundShadow(view: ViewBase, avatar: RoleAvatar): void {
  const shadow = view.nodeResource!.addChild(new Image());
  Object.assign(shadow, { skin: PICTURE, tint: INK, anchorX: 0.5, anchorY: 0.5, zOrder: Z_ORDER });
  shadow.alpha = DARKNESS;
  shadow.touchEnabled = false;
  const follow = () => {
    const [left, right] = [avatar.getLFoot(), avatar.getRFoot()];
    shadow.visible = Boolean(left && right);
    if (!left || !right) return;
    const ground = left.transform.position.lerp(right.transform.position, 0.5).setY(0);
    const middle = ConvertToScreenPos(view.cameraBack, ground);
    const width = Math.abs(middle.y - ConvertToScreenPos(view.cameraBack, ground.setY(WIDTH)).y);
    shadow.size(width, width * FLATNESS);
    shadow.pos(middle.x, middle.y);
  };
  follow();
  Timer.callLoop(FRAME, follow, view);
}
