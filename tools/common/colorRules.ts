/** Whole numbers, 0 to 255. */
export interface Rgb {
  r: number;
  g: number;
  b: number;
}

type ColorAt = (x: number, y: number) => Rgb & { a?: number };

const rgb = (r: number, g: number, b: number): Rgb => ({ r, g, b });
const mapRgb = ({ r, g, b }: Rgb, change: (channel: number) => number): Rgb =>
  rgb(change(r), change(g), change(b));

/** Red to red, once round the colour wheel. */
const HUES = [
  rgb(255, 0, 0),
  rgb(255, 255, 0),
  rgb(0, 255, 0),
  rgb(0, 255, 255),
  rgb(0, 0, 255),
  rgb(255, 0, 255),
  rgb(255, 0, 0),
];
const BANDS = HUES.length - 1;

/** The hue at a height of the strip; transparent black beyond its ends. */
export function hueAt(y: number, height: number): Rgb & { a?: number } {
  if (y < 0 || y > height) return { r: 0, g: 0, b: 0, a: 0 };
  const p = y / height;
  let band = 1;
  while (p > band / BANDS) band++;
  const t = (p - (band - 1) / BANDS) / (1 / BANDS);
  const [from, to] = [HUES[band - 1], HUES[band]];
  const mixed = (channel: keyof Rgb) => Math.floor(from[channel] * (1 - t) + to[channel] * t);
  return rgb(mixed('r'), mixed('g'), mixed('b'));
}

/** The square: white on the left, the hue on the right, black at the foot. Beyond it values leave 0 to 255. */
export function shadeAt(hue: Rgb, x: number, y: number, width: number, height: number): Rgb {
  const tx = x / width;
  const ty = y / height;
  return mapRgb(hue, (channel) => Math.floor((255 * (1 - tx) + channel * tx) * (1 - ty)));
}

export const limited = (color: Rgb): Rgb => mapRgb(color, (channel) => Math.min(Math.max(channel, 0), 255));

/** "#rrggbb" */
export const colorText = ({ r, g, b }: Rgb): string =>
  `#${[r, g, b].map((channel) => channel.toString(16).padStart(2, '0')).join('')}`;

/** RGBA bytes of an area, the last column and row included. */
export function pixelsOf(width: number, height: number, colorAt: ColorAt): Uint8Array {
  const pixels = new Uint8Array((width + 1) * (height + 1) * 4);
  let at = 0;
  for (let y = 0; y <= height; y++) {
    for (let x = 0; x <= width; x++) {
      const { r, g, b, a = 255 } = colorAt(x, y);
      pixels.set([r, g, b, a], at);
      at += 4;
    }
  }
  return pixels;
}
