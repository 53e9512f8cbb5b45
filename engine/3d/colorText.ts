import { Color, Vector4 } from './math';

/** "#rgb", "#rrggbb" or "#rrggbbaa" as four numbers from 0 to 1. */
export function parseColor(text: string): Vector4 {
  const hasAlpha = text.length === 9;
  const { r, g, b } = new Color(hasAlpha ? text.slice(0, 7) : text);
  return new Vector4(r, g, b, hasAlpha ? Number.parseInt(text.slice(7), 16) / 255 : 1);
}
