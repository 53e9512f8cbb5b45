import type { Label, Node2D } from '../../engine/2d';
import { mgrPlayer } from '../economy/mgrPlayer';

/** The badge's width for one or two digits, and how much wider than its number it is for more. */
const LEAST_WIDTH = 44;
const ROUND_ENDS = 14;

/** Shows how many there are on a badge, which grows with its number and goes with the last one. */
export function showCount(badge: Node2D, label: Label, count: number): void {
  label.text = String(count);
  badge.width = Math.max(LEAST_WIDTH, label.textWidth + ROUND_ENDS);
  badge.visible = count > 0;
}

/** How many she holds of an item that refills, and up to which number it does. A video may bring more. */
export const heldOfMost = (itemId: number): string =>
  `${mgrPlayer.getItemAmount(itemId)}/${mgrPlayer.getRecoverMaxAmount(itemId)}`;
