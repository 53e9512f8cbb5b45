/** Sizes of the debug panel, in design units. */
export const BUTTON_WIDTH = 150;
export const BUTTON_HEIGHT = 40;
export const NEW_LINE_HEIGHT = 20;
export const FONT_SIZE = 20;
export const PENDING = 10;
export const GAP = 4;

interface Size {
  width: number;
  height: number;
}

/**
 * Places items in rows from left to right, each at the middle of its row. Gives their top left corners and
 * the height of the whole.
 */
export function layOut(
  items: Size[],
  panelWidth: number,
): { places: { x: number; y: number }[]; height: number } {
  const limit = panelWidth - 2 * PENDING;
  const places: { x: number; y: number }[] = [];
  let left = PENDING;
  let top = PENDING;
  let rowHeight = 0;
  let rowStart = 0;
  const closeRow = () => {
    for (let i = rowStart; i < places.length; i++) {
      places[i].y = top + (rowHeight - items[i].height) / 2;
    }
    rowStart = places.length;
  };
  for (const item of items) {
    if (left + item.width > limit) {
      closeRow();
      left = PENDING;
      top += rowHeight + GAP;
      rowHeight = 0;
    }
    places.push({ x: left, y: top });
    rowHeight = Math.max(rowHeight, item.height);
    left += item.width + GAP;
  }
  closeRow();
  return { places, height: top + rowHeight + PENDING };
}
