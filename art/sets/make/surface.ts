import { Matrix3, type Matrix4, ShapeUtils, Vector2, Vector3 } from 'three';
import { add, cross, distance, length, subtract, unit, type Vec } from '../../math';

export interface Face {
  corners: [number, number, number];
  /** Share of the way round about (or across) and, in a grid, the row. */
  across?: number;
  row?: number;
  /** Own colour and place on its ramp, where the piece brings them. */
  color?: string;
  ramp?: number;
}

/** Rows of points; the chart of its light follows their distances. */
export interface Grid {
  columns: number;
  rows: number;
  /** Share of the way at each column and at each row. */
  across: number[];
  along: number[];
}

/** Polygons in one plane; the chart of their light is the rectangle from `corner` along `u` and `v`. */
export interface Plane {
  corner: Vec;
  u: Vec;
  v: Vec;
  /** Outlines and holes of the polygons, in shares of the rectangle. */
  loops: Vec[][][];
}

/** A piece of surface in its own frame. */
export interface Surface {
  points: Vec[];
  normals: Vec[];
  faces: Face[];
  /** Place of every point on the chart, 0 to 1 both ways. */
  spots: Vec[];
  grid?: Grid;
  plane?: Plane;
  part?: 'side' | 'front';
  /** Colours follow the rows, or the brightness of a light beam. */
  shading?: 'along' | 'beam';
}

interface SheetOptions {
  /** First and last column, or first and last row, are the same line. */
  closed?: boolean;
  closedAlong?: boolean;
  /** Ends that are one point share their normal. */
  poles?: boolean;
  /** The last row looks this way. */
  lastNormal?: Vec;
}

/** The two triangles of a field of a grid; the diagonals alternate, so that round things stay even. */
const fieldTriangles = (i: number, j: number, columns: number): [number, number, number][] => {
  const a = j * (columns + 1) + i;
  const [b, c, d] = [a + 1, a + columns + 2, a + columns + 1];
  return (i + j) % 2
    ? [
        [a, b, c],
        [a, c, d],
      ]
    : [
        [a, b, d],
        [b, c, d],
      ];
};

/** Joins rows of points. It faces left of "along the row, then to the next row". */
export function sheet(lines: Vec[][], options: SheetOptions = {}): Surface {
  const [columns, rows] = [lines[0].length - 1, lines.length - 1];
  const points = lines.flat();
  const index = (i: number, j: number) => j * (columns + 1) + i;
  const normals: Vec[] = points.map(() => [0, 0, 0]);
  const faces: Face[] = [];
  for (let j = 0; j < rows; j++)
    for (let i = 0; i < columns; i++) {
      const corners = [index(i, j), index(i + 1, j), index(i + 1, j + 1), index(i, j + 1)];
      const [a, b, c, d] = corners.map((k) => points[k]);
      const normal = cross(subtract(c, a), subtract(d, b));
      for (const k of corners) normals[k] = add(normals[k], normal);
      for (const triangle of fieldTriangles(i, j, columns)) {
        const [p, q, r] = triangle.map((k) => points[k]);
        if (length(cross(subtract(q, p), subtract(r, p))) > 1e-12)
          faces.push({ corners: triangle, across: i / columns, row: j });
      }
    }
  const share = (list: number[]) => {
    const sum = list.reduce<Vec>((total, k) => add(total, normals[k]), [0, 0, 0]);
    for (const k of list) normals[k] = sum;
  };
  if (options.closed) for (let j = 0; j <= rows; j++) share([index(0, j), index(columns, j)]);
  if (options.closedAlong) for (let i = 0; i <= columns; i++) share([index(i, 0), index(i, rows)]);
  if (options.poles)
    for (const j of [0, rows])
      if (distance(points[index(0, j)], points[index(columns >> 1, j)]) < 1e-5)
        share(lines[0].map((_, i) => index(i, j)));
  if (options.lastNormal) for (let i = 0; i <= columns; i++) normals[index(i, rows)] = options.lastNormal;
  const step = (a: number, b: number) => distance(points[a], points[b]);
  const across = shares(columns, rows, (i, j) => step(index(i, j), index(i - 1, j)));
  const along = shares(rows, columns, (j, i) => step(index(i, j), index(i, j - 1)));
  const spots = along.flatMap((t) => across.map((s) => [s, t]));
  return { points, normals: normals.map(unit), faces, spots, grid: { columns, rows, across, along } };
}

/** Share of the mean way at each line of a grid. */
function shares(count: number, others: number, step: (at: number, other: number) => number): number[] {
  const way = [0];
  for (let at = 1; at <= count; at++) {
    let sum = 0;
    for (let other = 0; other <= others; other++) sum += step(at, other);
    way.push(way[at - 1] + sum / (others + 1) + 1e-6);
  }
  return way.map((value) => value / way[count]);
}

export interface Polygon {
  points: Vec[];
  holes?: Vec[][];
  color?: string;
  ramp?: number;
  /** Height above the plane. */
  z?: number;
  /** A middle above the rim, from which all of the rim can be seen. */
  dome?: Vec;
}

/** Polygons in one plane that faces +z; they share one chart. */
export function flat(polygons: Polygon[], z = 0, bounds?: [low: Vec, high: Vec]): Surface {
  const points: Vec[] = [];
  const faces: Face[] = [];
  for (const polygon of polygons) {
    const loops = [polygon.points, ...(polygon.holes ?? [])];
    const [rim, ...holes] = loops.map((loop) => loop.map(([x, y]) => new Vector2(x, y)));
    const first = points.length;
    const corners = [rim, ...holes].flat();
    for (const { x, y } of corners) points.push([x, y, (polygon.z ?? 0) + z]);
    const { dome } = polygon;
    if (dome) {
      corners.push(new Vector2(dome[0], dome[1]));
      points.push([dome[0], dome[1], (polygon.z ?? 0) + z + dome[2]]);
    }
    const triangles = dome
      ? rim.map((_, i) => [i, (i + 1) % rim.length, rim.length])
      : ShapeUtils.triangulateShape(rim, holes);
    for (const [a, b, c] of triangles) {
      const [p, q, r] = [corners[a], corners[b], corners[c]];
      const isLeft = (q.x - p.x) * (r.y - p.y) >= (q.y - p.y) * (r.x - p.x);
      const order = isLeft ? [a, b, c] : [a, c, b];
      faces.push({
        corners: order.map((k) => k + first) as Face['corners'],
        color: polygon.color,
        ramp: polygon.ramp,
      });
    }
  }
  const range = (pick: (...values: number[]) => number) =>
    [0, 1].map((k) => pick(...points.map((p) => p[k])));
  const [low, high] = bounds ?? [range(Math.min), range(Math.max)];
  const [width, height] = [high[0] - low[0], high[1] - low[1]];
  const spot = ([x, y]: Vec): Vec => [(x - low[0]) / (width || 1), (y - low[1]) / (height || 1)];
  return {
    points,
    normals: points.map(() => [0, 0, 1]),
    faces,
    spots: points.map(spot),
    plane: {
      corner: [...low, z],
      u: [width, 0, 0],
      v: [0, height, 0],
      loops: polygons.map(({ points: rim, holes = [] }) => [rim, ...holes].map((loop) => loop.map(spot))),
    },
  };
}

/** The same surface, turned and moved. */
export function transformed(surface: Surface, matrix: Matrix4): Surface {
  const turning = new Matrix3().getNormalMatrix(matrix);
  const vector = new Vector3();
  const place = (p: Vec) => vector.fromArray(p).applyMatrix4(matrix).toArray();
  const zero = place([0, 0, 0]);
  const stretch = (way: Vec) => subtract(place(way), zero);
  const { plane } = surface;
  return {
    ...surface,
    points: surface.points.map(place),
    normals: surface.normals.map((n) => vector.fromArray(n).applyMatrix3(turning).normalize().toArray()),
    plane: plane && { ...plane, corner: place(plane.corner), u: stretch(plane.u), v: stretch(plane.v) },
  };
}
