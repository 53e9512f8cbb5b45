import { Const } from '../qzframework/const';

/**
 * The stage for a screen: between 9:16 and the limits it fills the screen; beyond them bars stay free on two
 * sides. Sizes are not rounded.
 */
export function stageSizeFor(screenWidth: number, screenHeight: number): { width: number; height: number } {
  const { minWidth, maxWidth, minHeight, maxHeight } = Const.RESOLUTION_RANGE;
  const ratio = screenWidth / screenHeight;
  if (ratio <= minWidth / minHeight) {
    if (ratio >= minWidth / maxHeight) return { width: minWidth, height: minWidth / ratio };
    console.log('超高', ratio);
    return { width: minWidth, height: maxHeight };
  }
  if (ratio <= maxWidth / minHeight) return { width: minHeight * ratio, height: minHeight };
  console.log('超宽', ratio);
  return { width: maxWidth, height: minHeight };
}
