import { Const } from '../qzframework/const';

/**
 * The stage for a screen: between 9:16 and the limits it fills the screen; beyond them bars stay free on two
 * sides. Sizes are not rounded. A screen that `canTurn` counts as upright, since nobody plays with it on its side.
 */
export function stageSizeFor(
  screenWidth: number,
  screenHeight: number,
  canTurn = false,
): { width: number; height: number } {
  const { minWidth, maxWidth, minHeight, maxHeight } = Const.RESOLUTION_RANGE;
  const isOnItsSide = canTurn && screenWidth > screenHeight;
  const ratio = isOnItsSide ? screenHeight / screenWidth : screenWidth / screenHeight;
  if (ratio <= minWidth / minHeight) {
    if (ratio >= minWidth / maxHeight) return { width: minWidth, height: minWidth / ratio };
    console.log('超高', ratio);
    return { width: minWidth, height: maxHeight };
  }
  if (ratio <= maxWidth / minHeight) return { width: minHeight * ratio, height: minHeight };
  console.log('超宽', ratio);
  return { width: maxWidth, height: minHeight };
}
