import { add, clamp, scale, unit, type Vec } from '../../math';
import type { Chart } from './charts';
import type { Grid, Plane } from './surface';

/** The point of the set that a pixel of the light map stands for. */
export interface Texel {
  x: number;
  y: number;
  point: Vec;
  normal: Vec;
}

function isInside(loops: Vec[][], x: number, y: number): boolean {
  let inside = false;
  for (const loop of loops)
    loop.forEach((a, i) => {
      const b = loop[(i + loop.length - 1) % loop.length];
      if (a[1] > y !== b[1] > y && x < ((b[0] - a[0]) * (y - a[1])) / (b[1] - a[1]) + a[0]) inside = !inside;
    });
  return inside;
}

/** Pixels that touch a polygon count too: their neighbours need something to blend with. */
function onPlane({ loops }: Plane, s: number, t: number, ds: number, dt: number): boolean {
  const near = [
    [0, 0],
    [-ds, 0],
    [ds, 0],
    [0, -dt],
    [0, dt],
  ];
  return loops.some((polygon) => near.some(([a, b]) => isInside(polygon, s + a, t + b)));
}

/** The line of a grid before a share of the way, and how far on to the next it lies. */
function find(lines: number[], share: number): [line: number, rest: number] {
  const line = clamp(
    lines.findLastIndex((at) => at < share),
    0,
    lines.length - 2,
  );
  return [line, clamp((share - lines[line]) / (lines[line + 1] - lines[line]))];
}

/** Corners and their shares of a point on the very triangle: anywhere else its rays would start below the surface. */
function onGrid({ columns, across, along }: Grid, s: number, t: number): [corner: number, share: number][] {
  const [i, u] = find(across, s);
  const [j, v] = find(along, t);
  const a = j * (columns + 1) + i;
  const [b, c, d] = [a + 1, a + columns + 2, a + columns + 1];
  if ((i + j) % 2)
    return u >= v
      ? [
          [a, 1 - u],
          [b, u - v],
          [c, v],
        ]
      : [
          [a, 1 - v],
          [d, v - u],
          [c, u],
        ];
  return u + v <= 1
    ? [
        [a, 1 - u - v],
        [b, u],
        [d, v],
      ]
    : [
        [c, u + v - 1],
        [b, 1 - v],
        [d, 1 - u],
      ];
}

/** All pixels of a chart that lie on its patch. */
export function texelsOf(chart: Chart): Texel[] {
  const { patch, turned } = chart;
  const [width, height] = turned ? [chart.height, chart.width] : [chart.width, chart.height];
  const texels: Texel[] = [];
  for (let j = 0; j < height; j++)
    for (let i = 0; i < width; i++) {
      const [s, t] = [i / (width - 1), j / (height - 1)];
      const [x, y] = turned ? [chart.x + j, chart.y + i] : [chart.x + i, chart.y + j];
      const { plane, grid, points, normals } = patch;
      if (plane) {
        if (!onPlane(plane, s, t, 0.75 / width, 0.75 / height)) continue;
        const point = add(plane.corner, add(scale(plane.u, s), scale(plane.v, t)));
        texels.push({ x, y, point, normal: normals[0] });
      } else {
        const corners = onGrid(grid!, s, t);
        const blend = (list: Vec[]) =>
          corners.reduce<Vec>((sum, [k, share]) => add(sum, scale(list[k], share)), [0, 0, 0]);
        texels.push({ x, y, point: blend(points), normal: unit(blend(normals)) });
      }
    }
  return texels;
}
