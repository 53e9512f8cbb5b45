import { type Chart, GAP } from '../charts';

/** How far light spreads into pixels that have none of their own. */
const SPREAD = 12;

/**
 * Tidies the light of one chart: pixels without light take that of their neighbours, and what the few rays left
 * uneven is smoothed. Nothing crosses into another chart. `lit` tells which pixels have light, and is filled up.
 */
export function cleanChart(
  chart: Chart,
  map: Float32Array,
  lit: Uint8Array,
  mapWidth: number,
  blur: number,
): void {
  const [left, top] = [chart.x - GAP, chart.y - GAP];
  const [width, height] = [chart.width + 2 * GAP, chart.height + 2 * GAP];
  const pixel = (x: number, y: number) => (top + y) * mapWidth + left + x;
  const isIn = (x: number, y: number) => x >= 0 && y >= 0 && x < width && y < height;
  const eachPixel = (visit: (x: number, y: number) => void) => {
    for (let y = 0; y < height; y++) for (let x = 0; x < width; x++) visit(x, y);
  };

  for (let round = 0; round < SPREAD; round++) {
    const found: [number, number[]][] = [];
    eachPixel((x, y) => {
      if (lit[pixel(x, y)]) return;
      const sum = [0, 0, 0, 0];
      for (let dy = -1; dy <= 1; dy++)
        for (let dx = -1; dx <= 1; dx++) {
          if (!isIn(x + dx, y + dy) || !lit[pixel(x + dx, y + dy)]) continue;
          const at = pixel(x + dx, y + dy) * 3;
          for (let k = 0; k < 3; k++) sum[k] += map[at + k];
          sum[3]++;
        }
      if (sum[3]) found.push([pixel(x, y), sum.slice(0, 3).map((value) => value / sum[3])]);
    });
    if (!found.length) break;
    for (const [at, color] of found) {
      map.set(color, at * 3);
      lit[at] = 1;
    }
  }

  const smooth = new Float32Array(width * height * 3);
  for (let pass = 0; pass < blur * 2; pass++) {
    const [dx, dy] = pass % 2 ? [1, 0] : [0, 1];
    eachPixel((x, y) => {
      const own = pixel(x, y);
      const near = [-1, 1]
        .filter((side) => isIn(x + dx * side, y + dy * side))
        .map((side) => pixel(x + dx * side, y + dy * side))
        .filter((at) => lit[at]);
      for (let k = 0; k < 3; k++) {
        const sum = near.reduce((total, at) => total + map[at * 3 + k], 2 * map[own * 3 + k]);
        smooth[(y * width + x) * 3 + k] = sum / (2 + near.length);
      }
    });
    eachPixel((x, y) => {
      if (lit[pixel(x, y)])
        map.set(smooth.subarray((y * width + x) * 3, (y * width + x) * 3 + 3), pixel(x, y) * 3);
    });
  }
}
