/** Builds a set and bakes its light: npm run sets -- hub|show|hall|room|fight [quality, 1 is full] [folder] */
import { mkdirSync, writeFileSync } from 'node:fs';
import { setPriority } from 'node:os';
import sharp from 'sharp';
import { bakingOf } from './make/baking';
import { type Chart, layCharts } from './make/charts';
import { factorsOf, mapPicture } from './make/display';
import { bake, obstaclesOf } from './make/light/bake';
import { addFloorPictures, Eye } from './make/reflect';
import { buildScene, type Patch } from './make/scene';
import { writeFile } from './make/write';

const [set, quality = '1', folder = `${import.meta.dirname}/../../res`] = process.argv.slice(2);
// baking takes all cores for minutes; whoever works meanwhile goes first
setPriority(10);
const start = Date.now();
const tell = (text: string) =>
  console.log(`${((Date.now() - start) / 1000).toFixed(1).padStart(6)} s  ${text}`);

const baking = bakingOf(set);
// a quick look needs neither many rays nor a fine map
baking.samples = Math.max(25, Math.round(baking.samples * Number(quality)));
// Half the size on each side leaves a quarter of the pixels to bake.
if (Number(quality) < 0.5) baking.size /= 2;
const scene = buildScene(set);
const { data, patches } = scene;
tell(`${patches.reduce((sum, { triangles }) => sum + triangles.length, 0)} triangles`);

/**
 * Where each patch lies in the light maps. Ids run on through all maps, and top is the pixel row
 * at which its map begins, since the maps are stacked: with a size of 1024, map 1 begins at 1024.
 */
const chartOf = new Map<Patch, { chart: Chart; id: number; top: number }>();
for (let map = 0; map < baking.maps; map++) {
  // What glows gets no chart, and neither do patches marked only.
  const own = patches.filter((patch) => patch.map === map && !patch.look.glow && !patch.only);
  const { charts, density } = layCharts(own, baking.size);
  for (const chart of charts) chartOf.set(chart.patch, { chart, id: chartOf.size, top: map * baking.size });
  tell(`light map ${map}: ${charts.length} charts, ${density.toFixed(0)} pixels a unit`);
}

const placed = [...chartOf.values()];
/**
 * Glowing patches still block light, although they have no chart.
 */
const blocking = patches.filter(({ look }) => !look.noshadow && !look.alpha);
const area = { width: baking.size, height: baking.size * baking.maps };
const light = await bake(
  placed,
  obstaclesOf(blocking, chartOf),
  baking,
  area,
  baking.samples,
  baking.blur,
  tell,
);
/**
 * Gains have to be in the order of placed, as the charts were baked.
 */
const factors = factorsOf(
  light,
  baking,
  placed.map(({ chart }) => chart.patch.node.gain ?? 1),
);

const write = (path: string, bytes: Uint8Array) => {
  // Cuts the file name off the path, so that just its folders are made.
  mkdirSync(`${folder}/${path}`.replace(/[^/]*$/, ''), { recursive: true });
  writeFileSync(`${folder}/${path}`, bytes);
  tell(`${path}  ${(bytes.length / 1000).toFixed(0)} kB`);
};
for (let map = 0; map < baking.maps; map++) {
  // The number goes into the name only if there are several maps; a single one just loses the
  // sign.
  const name = baking.lightmap.replace('#', baking.maps > 1 ? String(map) : '');
  write(`lightmap/${name}_comp_light.webp`, await mapPicture(factors, map, baking));
}

/**
 * Unlike the blocking patches, these include what throws no shadow: it can still be seen in a
 * reflection.
 */
const seen = patches.filter(({ look }) => !look.alpha);
const eye = new Eye(seen, obstaclesOf(seen, chartOf), factors, baking.size, baking.sky ?? [255, 240, 235]);
if (baking.cube)
  for (const [face, picture] of Object.entries(await eye.cube(baking.cube)))
    write(`cube/${baking.cube.name}_${face}.webp`, picture);
const pictures: Record<string, Buffer> = {};
for (const mirror of baking.mirrors ?? []) pictures[mirror.name] = await eye.mirror(mirror);
// Comes after the mirrors, so a picture of the same name replaces a mirror's.
for (const [name, svg] of Object.entries(data.pictures ?? {}))
  pictures[name] = await sharp(Buffer.from(svg)).webp({ quality: 88 }).toBuffer();

/**
 * Added only after baking, so the floor's pictures cost no room in the light maps.
 */
const written = [...patches, ...addFloorPictures(scene)];
/**
 * Keyed by spots instead of by patch, because the floor's pictures are patches of their own but
 * share the spots.
 */
const charts = new Map(placed.map(({ chart }) => [chart.patch.spots, chart]));
for (const [id, file] of Object.entries(data.files)) {
  if (file.only) continue;
  const lit = {
    patches: written,
    // a floor's picture of a patch shares its light
    chartOf: (patch: Patch) => charts.get(patch.spots),
    mapSize: baking.size,
    maps: baking.maps,
    pictures,
  };
  write(`model/${file.folder ?? 'map'}/${id}.glb`, await writeFile(id, file, lit));
}
