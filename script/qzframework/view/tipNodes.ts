/*
 * Builds small display nodes straight into a parent that the caller hands in: a turning wait sign
 * with its label, and views that stand once under a parent. What is built becomes a child of that
 * parent, and no list of it is kept here.
 */
import type { Node2D } from '../../../engine/2d';
import { CustomTween } from '../customTween';
import { drawing } from '../drawing';
import type { Point } from './viewModels';
import { newView } from './viewRegistry';

function addPicture(root: Node2D, skin: string, { x, y }: Point, anchorX = 0.5, anchorY = 0.5): Node2D {
  const picture = root.addChild(new drawing.Image()).pos(x, y);
  picture.anchorX = anchorX;
  picture.anchorY = anchorY;
  picture.skin = skin;
  return picture;
}

/** What turns while the player waits. */
export function addSpinner(root: Node2D, offset: Point): void {
  const middle = { x: root.width / 2 + offset.x, y: root.height / 2 + offset.y };
  addPicture(root, 'res/ui/loading/loadingbg.png', middle);
  // The anchor lies off the picture's centre, so it turns about that point, which sits on the
  // middle of the background.
  CustomTween.rotateForever(addPicture(root, 'res/ui/loading/loading.png', middle, 0.2, 0.75), 2000);
  const label = root.addChild(new drawing.Label()).pos(middle.x, middle.y + 50);
  label.useStyle('icon_name');
  label.fontSize = 18;
  label.anchorX = 0.5;
  label.anchorY = 0.5;
  label.text = '加载中...';
}

/** Adds a view under its name; null when the parent has one already. It goes when the parent goes. */
export function addOnce(parent: Node2D, name: 'vJumpOtherGameBanner' | 'vJumpOtherDrag'): Node2D | null {
  // The lookup goes by the name set below; without that name a second call would add the view
  // again.
  if (parent.getChildByName(name)) return null;
  const view = newView(name);
  view.name = name;
  return parent.addChild(view);
}
