import { along, cross, dot, scale, subtract, unit, type Vec } from '../../math';
import { type Mesh, mixWeights, type Weights } from './mesh';

/** A place on the clothes: ornaments are laid on it and move with it. */
export interface Place {
  at: Vec;
  normal: Vec;
  weights: Weights;
}

const AXIS_Z = -0.6;

/** The outermost cloth at a height, seen from the axis of her body at an angle (radians, 0 in front). */
export const outermost = (ground: Mesh, angle: number, y: number): Place | undefined =>
  farthest(ground, [0, y, AXIS_Z], [Math.sin(angle), 0, Math.cos(angle)]);

/** The last cloth that a ray meets. */
export function farthest(ground: Mesh, origin: Vec, ray: Vec): Place | undefined {
  const { positions, normals, weights, triangles } = ground;
  let best: Place | undefined;
  let reach = 0;
  for (let t = 0; t < triangles.length; t += 3) {
    const [i, j, k] = [triangles[t], triangles[t + 1], triangles[t + 2]];
    const [a, b, c] = [positions[i], positions[j], positions[k]];
    const [ab, ac] = [subtract(b, a), subtract(c, a)];
    const p = cross(ray, ac);
    const area = dot(ab, p);
    if (Math.abs(area) < 1e-9) continue;
    const from = subtract(origin, a);
    const u = dot(from, p) / area;
    if (u < 0 || u > 1) continue;
    const q = cross(from, ab);
    const v = dot(ray, q) / area;
    const distance = dot(ac, q) / area;
    if (v < 0 || u + v > 1 || distance <= reach) continue;
    reach = distance;
    const normal = unit(
      normals[i].map((n, axis) => n * (1 - u - v) + normals[j][axis] * u + normals[k][axis] * v),
    );
    const side = u + v > 1e-6 ? v / (u + v) : 0;
    best = {
      at: along(origin, ray, distance),
      normal: dot(normal, ray) < 0 ? scale(normal, -1) : normal,
      weights: mixWeights(weights[i], mixWeights(weights[j], weights[k], side), u + v),
    };
  }
  return best;
}
