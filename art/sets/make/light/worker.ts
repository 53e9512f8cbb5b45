/** One of the threads that bake: takes pixels in portions until none are left. */
import { parentPort, workerData } from 'node:worker_threads';
import { add, along } from '../../../math';
import { Gatherer } from './gather';
import type { LightData } from './lamps';
import { type Obstacles, Rays } from './rays';

export interface Job {
  obstacles: Obstacles;
  light: LightData;
  mapWidth: number;
  /** Of every texel: point, normal, pixel number and patch. */
  points: Float32Array;
  normals: Float32Array;
  pixels: Int32Array;
  patches: Int32Array;
  /** Light of the round before and of this one, and what comes straight from the lamps. */
  before: Float32Array;
  now: Float32Array;
  straight: Float32Array;
  /** 1 for texels that lie inside something. */
  buried: Uint8Array;
  /** Number of the next texel that nobody has taken yet. */
  next: Int32Array;
}

export interface Round {
  round: number;
  samples: number;
}

const PORTION = 256;
/** Distance (in units of the set) from the surface at which rays begin. */
const LIFT = 0.003;

const job = workerData as Job;
const gatherer = new Gatherer(new Rays(job.obstacles), job.light, job.before, job.mapWidth);

function light(texel: number, { round, samples }: Round): void {
  const { points, normals, pixels, patches, now, straight, buried } = job;
  const normal = [...normals.subarray(texel * 3, texel * 3 + 3)];
  const point = along([...points.subarray(texel * 3, texel * 3 + 3)], normal, LIFT);
  if (round === 0) straight.set(gatherer.direct(point, normal, texel), texel * 3);
  const rest = gatherer.around(point, normal, texel * 3 + round, samples, patches[texel]);
  if (round === 0 || rest.buried > 0.5) buried[texel] = rest.buried > 0.5 ? 1 : 0;
  now.set(add([...straight.subarray(texel * 3, texel * 3 + 3)], rest.light), pixels[texel] * 3);
}

parentPort!.on('message', (round: Round) => {
  const count = job.pixels.length;
  for (let from = Atomics.add(job.next, 0, PORTION); from < count; from = Atomics.add(job.next, 0, PORTION))
    for (let texel = from; texel < Math.min(count, from + PORTION); texel++) light(texel, round);
  parentPort!.postMessage('done');
});
