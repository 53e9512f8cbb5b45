/*
 * Describes solids as distance functions and turns them into triangle meshes. A tube gives such a
 * field, surface samples a field on a grid, joins the crossed cells into triangles and lets snap
 * pull the vertices onto the zero level with the help of gradient. The result can then go to thin,
 * which picks and reduces triangles but leaves the vertex array as it is.
 */
import { MeshoptSimplifier } from 'meshoptimizer';
import { clamp, length, type Vec } from '../../math';
import { spline } from './curves';

/** Signed distance to a solid: negative inside. */
export type Field = (p: Vec) => number;

/**
 * Central differences, at the cost of six field calls. The result is not normalised: its length is
 * the local slope, about 1 for a true distance, and snap relies on that.
 */
export const gradient = (field: Field, p: Vec, step = 0.12): Vec =>
  [0, 1, 2].map((axis) => {
    const [more, less] = [[...p], [...p]];
    more[axis] += step;
    less[axis] -= step;
    return (field(more) - field(less)) / (2 * step);
  });

/** A limb: points `[x, y, z, radius]`, joined by a smooth curve of round cones. */
export function tube(points: Vec[], conesPerSpan = 5): Field {
  // The radius is the fourth coordinate of the spline, so it swells and shrinks as smoothly as the
  // path. Four points with five cones per span give 15 cones between 16 knots.
  const curve = spline(points);
  const count = (points.length - 1) * conesPerSpan;
  const knots = Array.from({ length: count + 1 }, (_, i) => curve(i / count));
  const low = [0, 1, 2].map((k) => Math.min(...knots.map((q) => q[k] - q[3])));
  const high = [0, 1, 2].map((k) => Math.max(...knots.map((q) => q[k] + q[3])));
  return ([x, y, z]) => {
    const away = Math.hypot(
      Math.max(low[0] - x, 0, x - high[0]),
      Math.max(low[1] - y, 0, y - high[1]),
      Math.max(low[2] - z, 0, z - high[2]),
    );
    // Far out, the distance to the bounding box stands in for the real one. It is never larger
    // than that, since the box encloses every cone, and it saves the loop.
    if (away > 6) return away;
    let nearest = Number.POSITIVE_INFINITY;
    for (let i = 0; i < count; i++) {
      const [a, b] = [knots[i], knots[i + 1]];
      const [ux, uy, uz] = [b[0] - a[0], b[1] - a[1], b[2] - a[2]];
      const [px, py, pz] = [x - a[0], y - a[1], z - a[2]];
      // Share along the cone's axis at the nearest point; the fallback to 1 keeps two equal knots
      // from dividing by zero. With radii 2 and 4 and t = 0.5, a point 5 away from the axis is 5 -
      // 3 = 2 outside.
      const t = clamp((px * ux + py * uy + pz * uz) / (ux * ux + uy * uy + uz * uz || 1));
      const d = Math.hypot(px - ux * t, py - uy * t, pz - uz * t) - (a[3] + (b[3] - a[3]) * t);
      if (d < nearest) nearest = d;
    }
    return nearest;
  };
}

export interface RawMesh {
  positions: Float32Array;
  triangles: Uint32Array;
}

/**
 * The start corners of a cell's twelve edges, four each for x, y and z. Bits 0, 1 and 2 of a
 * corner number are its x, y and z, so edge 5 runs along y from corner 1 to corner 3.
 */
const EDGES = [0, 2, 4, 6, 0, 1, 4, 5, 0, 1, 2, 3];
const BLOCK = 6;

/** Surface nets: one vertex for each cell of the box that the surface crosses. */
export function surface(field: Field, low: Vec, high: Vec, cell: number): RawMesh {
  // Counts grid points, not cells: a width of 10 with cells of 3 needs 4 cells and 5 points. The
  // solid should end inside the box, because no faces are made for edges on its low sides and the
  // mesh would stay open there.
  const [nx, ny, nz] = [0, 1, 2].map((k) => Math.ceil((high[k] - low[k]) / cell) + 1);
  const values = new Float32Array(nx * ny * nz);
  const index = (i: number, j: number, k: number) => (k * ny + j) * nx + i;
  const place = (i: number, j: number, k: number): Vec => [
    low[0] + i * cell,
    low[1] + j * cell,
    low[2] + k * cell,
  ];

  // whole blocks that lie far from the surface are filled with one value
  const reach = cell * BLOCK * 1.2 + cell;
  for (let k = 0; k < nz; k += BLOCK)
    for (let j = 0; j < ny; j += BLOCK)
      for (let i = 0; i < nx; i += BLOCK) {
        // The farthest point of a block is about 5.2 cells from this centre and the reach is 8.2
        // cells, so a skipped block cannot hold the surface as long as the field changes no faster
        // than the distance moved.
        const centre = field(place(i + BLOCK / 2, j + BLOCK / 2, k + BLOCK / 2));
        for (let c = k; c < Math.min(k + BLOCK, nz); c++)
          for (let b = j; b < Math.min(j + BLOCK, ny); b++)
            for (let a = i; a < Math.min(i + BLOCK, nx); a++)
              values[index(a, b, c)] = Math.abs(centre) > reach ? centre : field(place(a, b, c));
      }

  const vertexOf = new Int32Array(nx * ny * nz).fill(-1);
  const positions: number[] = [];
  const corner = new Float32Array(8);
  for (let k = 0; k < nz - 1; k++)
    for (let j = 0; j < ny - 1; j++)
      for (let i = 0; i < nx - 1; i++) {
        let inside = 0;
        for (let c = 0; c < 8; c++) {
          corner[c] = values[index(i + (c & 1), j + ((c >> 1) & 1), k + (c >> 2))];
          if (corner[c] < 0) inside++;
        }
        if (inside === 0 || inside === 8) continue;
        const sum = [0, 0, 0];
        let crossings = 0;
        for (let e = 0; e < 12; e++) {
          const axis = e >> 2;
          const a = EDGES[e];
          const b = a + (1 << axis);
          if (corner[a] < 0 === corner[b] < 0) continue;
          // The signs differ here, so the divisor is not zero. Values of -1 and 3 put the crossing
          // at -1 / -4 = 0.25 of the edge.
          const t = corner[a] / (corner[a] - corner[b]);
          for (let d = 0; d < 3; d++) sum[d] += ((a >> d) & 1) + (d === axis ? t : 0);
          crossings++;
        }
        vertexOf[index(i, j, k)] = positions.length / 3;
        positions.push(...place(i + sum[0] / crossings, j + sum[1] / crossings, k + sum[2] / crossings));
      }

  const triangles: number[] = [];
  const quad = (a: number, b: number, c: number, d: number, outward: boolean) =>
    outward ? triangles.push(a, b, c, a, c, d) : triangles.push(a, c, b, a, d, c);
  for (let k = 1; k < nz - 1; k++)
    for (let j = 1; j < ny - 1; j++)
      for (let i = 1; i < nx - 1; i++) {
        // An edge with a change of sign gets one quad from the four cells around it. Those cells
        // all contain the edge, so each has a vertex and no -1 reaches the triangles.
        const inside = values[index(i, j, k)] < 0;
        const cellAt = (a: number, b: number, c: number) => vertexOf[index(i - a, j - b, k - c)];
        if (values[index(i + 1, j, k)] < 0 !== inside)
          quad(cellAt(0, 1, 1), cellAt(0, 0, 1), cellAt(0, 0, 0), cellAt(0, 1, 0), inside);
        if (values[index(i, j + 1, k)] < 0 !== inside)
          quad(cellAt(1, 0, 1), cellAt(1, 0, 0), cellAt(0, 0, 0), cellAt(0, 0, 1), inside);
        if (values[index(i, j, k + 1)] < 0 !== inside)
          quad(cellAt(1, 1, 0), cellAt(0, 1, 0), cellAt(0, 0, 0), cellAt(1, 0, 0), inside);
      }
  const mesh = { positions: new Float32Array(positions), triangles: new Uint32Array(triangles) };
  snap(mesh.positions, field, cell);
  return mesh;
}

/** Moves the vertices onto the surface itself. */
function snap(positions: Float32Array, field: Field, cell: number): void {
  for (let v = 0; v < positions.length; v += 3)
    for (let pass = 0; pass < 2; pass++) {
      const p = [positions[v], positions[v + 1], positions[v + 2]];
      const slope = gradient(field, p, 0.1);
      // A Newton step: a value of 0.4 at slope 2 gives 0.1, which moves the vertex by 0.2. The
      // clamp stops a flat slope from throwing it far away.
      const step = clamp(field(p) / (length(slope) ** 2 || 1), -cell, cell);
      for (let k = 0; k < 3; k++) positions[v + k] -= slope[k] * step;
    }
}

/** Evenly spread reduction of the triangles that are wanted; returns the indices of what is left. */
export async function thin(
  raw: RawMesh,
  triangles: number,
  wanted: (p: Vec) => boolean = () => true,
): Promise<number[]> {
  await MeshoptSimplifier.ready;
  const list: number[] = [];
  for (let t = 0; t < raw.triangles.length; t += 3) {
    // The first corner decides for the whole triangle.
    const v = raw.triangles[t] * 3;
    if (wanted([raw.positions[v], raw.positions[v + 1], raw.positions[v + 2]]))
      list.push(...raw.triangles.slice(t, t + 3));
  }
  // The target is a number of indices, hence the factor 3. The error limit of 0.02 can end the
  // reduction earlier, so more triangles than asked for may remain.
  return [
    ...MeshoptSimplifier.simplify(new Uint32Array(list), raw.positions, 3, triangles * 3, 0.02, [
      'Regularize',
    ])[0],
  ];
}
