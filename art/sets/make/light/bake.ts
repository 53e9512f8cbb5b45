/*
 * Turns patches into light maps, in rounds worked out by several threads over the same memory.
 * `obstaclesOf` flattens the triangles into shared arrays for the rays, and `bake` adds the texels
 * of the charts and one buffer each for the present and the former round. After each round the
 * light is cleaned chart by chart and copied to `before`, from which the next round takes what
 * surfaces throw back. The last round, with the most samples, is the result.
 */
import { availableParallelism } from 'node:os';
import { Worker } from 'node:worker_threads';
import { type Chart, pixelOf, WHITE } from '../charts';
import { colorAt } from '../palette';
import type { Patch } from '../scene';
import { texelsOf } from '../texels';
import { cleanChart } from './clean';
import type { LightData } from './lamps';
import { type Obstacles, SOFT, THIN } from './rays';
import type { Job, Round } from './worker';

/** Rounds of light: one straight from the sky, then one for each time that it is thrown back. */
const ROUNDS = 3;
/** What stands there only for the light shines this much, as if it were lit. */
const BYSTANDER = 0.4;

type Numbers = Float32Array | Int32Array | Uint8Array;

/** An array that all threads see. */
function shared<T extends Numbers>(
  kind: { new (buffer: SharedArrayBuffer): T; BYTES_PER_ELEMENT: number },
  content: number | number[],
): T {
  // A number asks for that many zeros, a list for a copy of its values.
  const length = typeof content === 'number' ? content : content.length;
  const array = new kind(new SharedArrayBuffer(length * kind.BYTES_PER_ELEMENT));
  if (typeof content !== 'number') array.set(content);
  return array;
}

/** Linear light of a display colour. */
const linear = (value: number) => (value / 255) ** 2.2;

/** Collects the triangles of patches for rays. `chartOf` gives a patch its place on the maps. */
export function obstaclesOf(
  patches: Patch[],
  chartOf: Map<Patch, { chart: Chart; id: number; top: number }>,
): Obstacles {
  // These lists grow in step, since rays know a triangle only by its index: triangle 2 has its
  // albedo at 6 to 8 and its glow at 2.
  const corners: number[] = [];
  const pixels: number[] = [];
  const albedo: number[] = [];
  const glow: number[] = [];
  const traits: number[] = [];
  const owner: number[] = [];
  for (const patch of patches) {
    const place = chartOf.get(patch);
    const { look, points, spots } = patch;
    for (const { corners: triangle, color, ramp } of patch.triangles) {
      for (const i of triangle) {
        corners.push(...points[i]);
        // Without a chart, all corners point to the middle of the white corner, pixel 8, 8 of the
        // first map.
        const [x, y] = place ? pixelOf(place.chart, spots[i]) : [WHITE / 2, WHITE / 2];
        pixels.push(x, y + (place?.top ?? 0));
      }
      albedo.push(
        ...colorAt(color, (ramp[0] + ramp[1] + ramp[2]) / 3)
          .slice(0, 3)
          .map(linear),
      );
      // With -1 a ray reads the light of the former round at the spot it hits; from 0 on, the
      // albedo is scaled by this number instead. A `glow` of 0 counts as none.
      glow.push(look.glow ? look.glow : patch.only ? BYSTANDER : -1);
      traits.push((look.double ? THIN : 0) | (look.soft ? SOFT : 0));
      owner.push(place?.id ?? -1);
    }
  }
  return {
    corners: shared(Float32Array, corners),
    pixels: shared(Float32Array, pixels),
    albedo: shared(Float32Array, albedo),
    glow: shared(Float32Array, glow),
    traits: shared(Uint8Array, traits),
    owner: shared(Int32Array, owner),
  };
}

export interface Baked {
  /** Light, three numbers a pixel; maps lie below each other. */
  light: Float32Array;
  /** Number + 1 of the chart that a pixel belongs to, 0 for none. */
  charts: Uint16Array;
}

/** Works out the light on all charts. */
export async function bake(
  charts: { chart: Chart; id: number; top: number }[],
  obstacles: Obstacles,
  light: LightData,
  size: { width: number; height: number },
  samples: number,
  blur: number,
  tell: (text: string) => void,
): Promise<Baked> {
  // Maps are stacked, so `top` shifts the row: at width 512 and top 512, texel 3, 2 becomes pixel
  // 514 * 512 + 3 = 263171.
  const texels = charts.flatMap(({ chart, id, top }) =>
    texelsOf(chart).map((texel) => ({ ...texel, id, pixel: (texel.y + top) * size.width + texel.x })),
  );
  tell(`${texels.length} texels`);
  const area = size.width * size.height;
  const job: Job = {
    obstacles,
    light,
    mapWidth: size.width,
    points: shared(
      Float32Array,
      texels.flatMap(({ point }) => point),
    ),
    normals: shared(
      Float32Array,
      texels.flatMap(({ normal }) => normal),
    ),
    pixels: shared(
      Int32Array,
      texels.map(({ pixel }) => pixel),
    ),
    patches: shared(
      Int32Array,
      texels.map(({ id }) => id),
    ),
    before: shared(Float32Array, area * 3),
    now: shared(Float32Array, area * 3),
    straight: shared(Float32Array, texels.length * 3),
    buried: shared(Uint8Array, texels.length),
    next: shared(Int32Array, 1),
  };
  // Started once for all rounds; they see later changes to the job's arrays because the memory is
  // shared, not copied.
  const threads = Array.from({ length: availableParallelism() }, () => startThread(job));
  const owners = new Uint16Array(area);
  try {
    for (let round = 0; round < ROUNDS; round++) {
      const isLast = round === ROUNDS - 1;
      job.next[0] = 0;
      job.now.fill(0);
      // Early rounds make do with a third: 300 samples become 100, and 30 become 16.
      const order: Round = { round, samples: isLast ? samples : Math.max(16, Math.floor(samples / 3)) };
      await Promise.all(threads.map((thread) => workOn(thread, order)));
      const lit = new Uint8Array(area);
      texels.forEach(({ pixel }, i) => {
        // Buried texels stay unlit, so that `cleanChart` fills them from their neighbours.
        if (!job.buried[i]) lit[pixel] = 1;
      });
      for (const { chart, top } of charts)
        cleanChart({ ...chart, y: chart.y + top }, job.now, lit, size.width, blur);
      // Must follow the cleaning, or thrown-back light would pick up the unfilled pixels. It
      // copies instead of swapping because the threads hold on to these very arrays.
      job.before.set(job.now);
      tell(`light, round ${round + 1}`);
      if (isLast) markOwners(owners, lit, charts, size.width);
    }
  } finally {
    // Runs after a failure too; waiting threads would otherwise keep the process alive.
    await Promise.all(threads.map((thread) => thread.terminate()));
  }
  return { light: new Float32Array(job.now), charts: owners };
}

/** New threads know nothing of TypeScript until they are told. */
function startThread(job: Job): Worker {
  // Resolved here to full addresses, because code run by `eval` has no place of its own beside
  // this module.
  const [tsx, worker] = ['tsx/esm/api', './worker.ts'].map((path) =>
    JSON.stringify(import.meta.resolve(path)),
  );
  return new Worker(`import(${tsx}).then(({ register }) => (register(), import(${worker})))`, {
    eval: true,
    workerData: job,
  });
}

function workOn(thread: Worker, order: Round): Promise<void> {
  // The next message, whatever it says, counts as done, so a thread may have only one order at a
  // time.
  return new Promise((done, fail) => {
    thread.once('error', fail);
    thread.once('message', () => {
      thread.off('error', fail);
      done();
    });
    thread.postMessage(order);
  });
}

function markOwners(
  owners: Uint16Array,
  lit: Uint8Array,
  charts: { chart: Chart; id: number; top: number }[],
  mapWidth: number,
): void {
  // Takes in the free pixel round each chart, as far as cleaning has lit it. The chart with id 0
  // is written as 1, which keeps 0 for pixels without a chart.
  for (const { chart, id, top } of charts)
    for (let y = chart.y - 1; y <= chart.y + chart.height; y++)
      for (let x = chart.x - 1; x <= chart.x + chart.width; x++) {
        const pixel = (y + top) * mapWidth + x;
        if (lit[pixel]) owners[pixel] = id + 1;
      }
}
