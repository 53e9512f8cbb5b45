import type { Node2D, Point } from '../../engine/2d';
import { drawing } from './drawing';
import { clamp } from './values';

interface Size {
  width: number;
  height: number;
}

/** On taller stages, what hangs at the top and bottom moves in to a band of this height. */
const BAND_HEIGHT = 1152;

/** What a stage has above that band, and below it. */
export const bandMargin = (stageHeight: number): number => Math.max(stageHeight - BAND_HEIGHT, 0) / 2;

function intoBand(v: number, stage: Size): number {
  if (stage.height <= BAND_HEIGHT || v < 0) return v;
  const margin = bandMargin(stage.height);
  const top = margin;
  const bottom = stage.height - margin;
  if (v <= 1) return clamp(v, top / stage.height, bottom / stage.height);
  if (v < 300) return clamp(v + margin, top, bottom);
  return clamp(v > stage.width - 300 ? v - margin : v, top, bottom);
}

const isUnset = (value: number | null | undefined) =>
  value === null || value === undefined || Number.isNaN(value);

export class Layout {
  /**
   * Puts a point of a node at a place of a parent. `h` and `v` up to 1 are shares of the parent's size,
   * beyond it pixels; -1 keeps the node's own x or y. `anchor` is the node's point, as shares of its size.
   */
  static widget(
    h: number,
    v: number,
    node: Node2D,
    anchor: Point = { x: 0, y: 0 },
    parent?: Node2D | null,
  ): void {
    const area: Size = parent ?? drawing.stage;
    const down = parent ? v : intoBand(v, area);
    // From here on the point that the node stands on keeps its share when the size changes.
    if (isUnset(node.anchorX) && node.width !== 0) node.anchorX = node.pivotX / node.width;
    if (isUnset(node.anchorY) && node.height !== 0) node.anchorY = node.pivotY / node.height;
    const place = {
      x: (Math.abs(h) > 1 ? h : area.width * h) + node.pivotX - anchor.x * node.width,
      y: (Math.abs(down) > 1 ? down : area.height * down) + node.pivotY - anchor.y * node.height,
    };
    parent?.localToStage(place);
    node.parent?.stageToLocal(place);
    if (h !== -1) node.x = place.x;
    if (v !== -1) node.y = place.y;
  }
}
