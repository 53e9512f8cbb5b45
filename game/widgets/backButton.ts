import type { Node2D } from '../../engine/2d';
import { Layout } from '../../script/qzframework';

/** Level with the money bar, and clear of it on the narrowest stage. */
const CORNER = { x: 2, y: 6 };

/** Pins a screen's back button to the top left corner: a child finds it at the same place on every screen. */
export function pinBackButton(node: Node2D): void {
  Layout.widget(CORNER.x, CORNER.y, node);
}
