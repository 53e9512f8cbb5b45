import { add, scale, smooth, subtract, unit, type Vec } from '../../math';
import data from '../data/proportions.json' with { type: 'json' };
import type { Layer } from './glb';

/**
 * Everything is written for a slender figure. What is saved has the proportions of a doll: a larger head and
 * shorter legs. Body, clothes and joints all pass through here, and clips read the joints from the model, so new
 * proportions are a change of the numbers in `proportions.json` alone.
 */
type Stretch = (typeof data.stretches)[number];
const { stretches, legs } = data;
/** Half the height over which one stretch passes into the next. */
const SEAM = 5;
const STEP = 0.5;
const TALLEST = 260;

const between = (y: number, value: (stretch: Stretch) => number): number => {
  let sum = value(stretches[0]);
  for (let i = 1; i < stretches.length; i++) {
    const from = stretches[i - 1].upTo;
    sum += (value(stretches[i]) - value(stretches[i - 1])) * smooth(from - SEAM, from + SEAM, y);
  }
  return sum;
};
const upwards = (y: number): number => between(y, (stretch) => stretch.upwards);
const outwards = (y: number): number => between(y, (stretch) => stretch.outwards);

const heights = [0];
for (let y = 0; y < TALLEST; y += STEP)
  heights.push(heights[heights.length - 1] + upwards(y + STEP / 2) * STEP);

function height(y: number): number {
  if (y < 0) return y * upwards(0);
  const at = Math.min(Math.floor(y / STEP), heights.length - 2);
  return heights[at] + (heights[at + 1] - heights[at]) * (y / STEP - at);
}

/** Makes legs, and what lies close around them, stouter about their middle line. */
function stouter([x, y, z]: Vec): Vec {
  const [middle, depth] = legs.at;
  const [aside, before] = [Math.abs(x) - middle, z - depth];
  const near = 1 - smooth(legs.near, legs.far, Math.hypot(aside, before));
  const share = legs.thicker * near * (1 - smooth(legs.fade[0], legs.fade[1], y));
  const inner = smooth(0, middle / 2, Math.abs(x));
  return [x + Math.sign(x) * aside * share * inner, y, z + before * share];
}

/** Where a point of the slender figure lies on the doll. */
export function grown(p: Vec): Vec {
  const [x, y, z] = stouter(p);
  return [x * outwards(y), height(y), z * outwards(y)];
}

function grownNormal([nx, ny, nz]: Vec, [x, y, z]: Vec): Vec {
  const wide = outwards(y);
  const lean = (outwards(y + STEP) - outwards(y - STEP)) / (2 * STEP);
  return unit([nx / wide, (ny - ((x * nx + z * nz) * lean) / wide) / upwards(y), nz / wide]);
}

/** For things that keep their shape: they only grow and go where the joint that carries them goes. */
export const carriedBy =
  (joint: Vec) =>
  (p: Vec): Vec =>
    add(grown(joint), scale(subtract(p, joint), outwards(joint[1])));

export function grownLayer(layer: Layer, place: (p: Vec) => Vec): Layer {
  const mesh = layer.mesh.copy();
  mesh.normals = mesh.normals.map((normal, i) => grownNormal(normal, mesh.positions[i]));
  mesh.positions = mesh.positions.map(place);
  const morphs = Object.entries(layer.morphs ?? {}).map(([name, points]) => [name, points.map(place)]);
  return { ...layer, mesh, morphs: layer.morphs && Object.fromEntries(morphs) };
}
