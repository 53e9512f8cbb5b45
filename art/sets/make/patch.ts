/*
 * Turns a local surface into a finished patch of the set. `finish` transforms the surface first,
 * so ramps that depend on height, normals or a centre are worked out where the piece stands, not
 * where it was modelled. `rampOf` and `colorOf` each choose a rule once per surface and return a
 * function that `finish` then calls for corners and faces. `chartSize` measures the transformed
 * points, so scaling a piece also scales the size of its chart.
 */
import type { Matrix4 } from 'three';
import { clamp, distance, dot, length, unit } from '../../math';
import { BEAM_COLUMNS } from './ground';
import type { Look, Piece } from './kinds';
import { type Face, type Surface, transformed } from './surface';

export interface Triangle {
  corners: [number, number, number];
  color: string;
  /** Place on the colour's ramp at each corner. */
  ramp: [number, number, number];
}

/** A piece of surface where it stands in the set, with its colours and the size of its chart. */
export interface Finished extends Omit<Surface, 'faces'> {
  triangles: Triangle[];
  look: Look;
  width: number;
  height: number;
}

/** Painted highlights lie where this light would shine on a shiny thing. */
const HIGHLIGHT = unit([-0.25, 0.55, 0.8]);

/** Place on the ramp of every point. */
function rampOf(surface: Surface, { v, ramp = 'y' }: Look): (point: number) => number {
  const { points, normals, grid, spots, shading } = surface;
  // The order of these tests is the order of precedence: a fixed `v` beats the surface's shading,
  // which beats the look's `ramp`.
  if (v !== undefined) return () => v;
  if (shading === 'beam')
    return (i) => {
      // 1 in the middle of the beam and 0 at its edges. Points lie row by row, so the remainder is
      // the column.
      const middle = 1 - Math.abs(2 * BEAM_COLUMNS[i % BEAM_COLUMNS.length] - 1);
      return 1 - spots[i][1] ** 0.8 * middle ** 0.7;
    };
  if (shading === 'along' || (ramp === 't' && grid)) return (i) => 1 - spots[i][1];
  if (ramp === 'm') return (i) => 0.5 - 0.5 * dot(normals[i], HIGHLIGHT);
  // The first three numbers are a centre in the set, the fourth the distance at which the place
  // reaches 1.
  if (Array.isArray(ramp)) return (i) => distance(points[i], ramp) / ramp[3];
  const heights = points.map((p) => p[1]);
  const [low, high] = [Math.min(...heights), Math.max(...heights)];
  // The highest point gets 0 and the lowest 1: with heights from 0 to 2, a point at 0.5 gets 0.75.
  // The lower limit avoids a division by zero on level surfaces.
  return (i) => 1 - (heights[i] - low) / Math.max(1e-6, high - low);
}

function colorOf(surface: Surface, look: Look, { bands, cells }: Piece): (face: Face) => string {
  const own = surface.part === 'front' && look.cf ? look.cf : [look.c ?? ''].flat()[0];
  const { grid } = surface;
  return ({ color, across = 0, row = 0 }) => {
    // The small addition keeps a face that begins on a cell's border from falling into the cell
    // before through rounding.
    if (cells) return cells[Math.floor(across * cells.length + 1e-6)];
    if (!bands || !grid) return color ?? own;
    const fromTop = 1 - (grid.along[row] + grid.along[row + 1]) / 2;
    // The last band that starts at or above the middle of the row wins, so bands must be listed
    // from top to bottom.
    return bands.findLast(([from]) => fromTop >= from)?.[1] ?? color ?? own;
  };
}

/** Puts a surface into the set. */
export function finish(
  local: Surface,
  frame: Matrix4,
  look: Look & { recolor?: Record<string, string> },
  piece: Piece,
): Finished {
  const surface = transformed(local, frame);
  const ramp = rampOf(surface, look);
  const color = colorOf(surface, look, piece);
  // A mirroring frame turns triangles inside out; swapping two corners turns them back. Ramps are
  // read from the swapped corners and so stay with their points.
  const isMirrored = frame.determinant() < 0;
  const triangles = local.faces.map((face): Triangle => {
    const [a, b, c] = face.corners;
    const corners: Triangle['corners'] = isMirrored ? [a, c, b] : [a, b, c];
    const name = color(face);
    return {
      corners,
      color: look.recolor?.[name] ?? name,
      ramp: corners.map((i) => clamp(face.ramp ?? ramp(i))) as Triangle['ramp'],
    };
  });
  const { faces: _, ...rest } = surface;
  return { ...rest, triangles, look, ...chartSize(surface) };
}

/** Longest way across and along, in units of the set. */
function chartSize({ points, grid, plane }: Surface): { width: number; height: number } {
  if (plane) return { width: length(plane.u), height: length(plane.v) };
  const { columns, rows } = grid!;
  const step = (a: number, b: number) => distance(points[a], points[b]);
  // Adds up the steps along a line of points and keeps the longest line. A row holds `columns + 1`
  // points: with 4 columns, point 2 of row 3 is 3 * 5 + 2 = 17.
  const longest = (lines: number, count: number, index: (line: number, at: number) => number) => {
    let most = 0;
    for (let line = 0; line <= lines; line++) {
      let way = 0;
      for (let at = 0; at < count; at++) way += step(index(line, at), index(line, at + 1));
      most = Math.max(most, way);
    }
    return most;
  };
  return {
    width: longest(rows, columns, (j, i) => j * (columns + 1) + i),
    height: longest(columns, rows, (i, j) => j * (columns + 1) + i),
  };
}
