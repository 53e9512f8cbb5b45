import type { Patch } from './scene';

/** Where a patch lies on its light map, in pixels. Texel centres lie on the border of the patch. */
export interface Chart {
  patch: Patch;
  x: number;
  y: number;
  width: number;
  height: number;
  /** Laid on its side: the long edge lies flat. */
  turned: boolean;
}

/** Free pixels round every chart. */
export const GAP = 1;
/** White corner for what shines by itself. */
export const WHITE = 16;

/** Finds the lowest place for each chart over those laid so far; null when they don't fit. */
function pack(charts: Chart[], size: number): Chart[] | null {
  let skyline = [
    { x: 0, y: WHITE, width: WHITE },
    { x: WHITE, y: 0, width: size - WHITE },
  ];
  for (const chart of charts) {
    const [width, height] = [chart.width + 2 * GAP, chart.height + 2 * GAP];
    let best: { x: number; y: number } | undefined;
    for (const [i, { x }] of skyline.entries()) {
      if (x + width > size) break;
      let y = 0;
      for (let k = i; k < skyline.length && skyline[k].x < x + width; k++) y = Math.max(y, skyline[k].y);
      if (y + height <= size && (!best || y < best.y)) best = { x, y };
    }
    if (!best) return null;
    const { x, y } = best;
    chart.x = x + GAP;
    chart.y = y + GAP;
    const right = x + width;
    const left = skyline.flatMap((step) => {
      const end = step.x + step.width;
      if (end <= x || step.x >= right) return [step];
      const parts = [];
      if (step.x < x) parts.push({ ...step, width: x - step.x });
      if (end > right) parts.push({ x: right, y: step.y, width: end - right });
      return parts;
    });
    skyline = [...left, { x, y: y + height, width }].sort((a, b) => a.x - b.x);
  }
  return charts;
}

function chartsAt(density: number, patches: Patch[], size: number): Chart[] {
  const pixels = (length: number, sharpness: number) =>
    Math.min(size - 2 * GAP, Math.max(2, Math.ceil(length * density * sharpness) + 1));
  return patches
    .map((patch) => {
      const sharpness = patch.look.lm ?? 1;
      const [width, height] = [pixels(patch.width, sharpness), pixels(patch.height, sharpness)];
      const turned = height > width;
      const [long, short] = turned ? [height, width] : [width, height];
      return { patch, x: 0, y: 0, width: long, height: short, turned };
    })
    .sort((a, b) => b.height - a.height || b.width - a.width);
}

/** Lays the patches on a map as sharp as they fit; `density` is in pixels a unit. */
export function layCharts(patches: Patch[], size: number): { charts: Chart[]; density: number } {
  let [low, high] = [1, 2000];
  for (let i = 0; i < 14; i++) {
    const middle = Math.sqrt(low * high);
    if (pack(chartsAt(middle, patches, size), size)) low = middle;
    else high = middle;
  }
  const charts = pack(chartsAt(low, patches, size), size);
  if (!charts) throw new Error('the charts of the light do not fit on a map');
  return { charts, density: low };
}

/** Place on the map, in pixels, of a point with its spot on the patch. */
export function pixelOf({ x, y, width, height, turned }: Chart, [s, t]: number[]): [number, number] {
  const [a, b] = turned ? [t, s] : [s, t];
  return [x + 0.5 + a * (width - 1), y + 0.5 + b * (height - 1)];
}
