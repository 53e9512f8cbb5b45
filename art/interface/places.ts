/*
 * Turns the large drawings and the logo into compressed files and returns a table from the path
 * the game asks for to the file that holds the picture. Each drawing goes from sketch to SVG text,
 * to PNG pixels, to JPEG or WebP, and is written before its entry is returned. Sizes in the table
 * are those of the drawing, whatever number of pixels was made.
 */
import sharp from 'sharp';
import { writeRes } from './files';
import { logo } from './logo';
import { drawSvg } from './picture';
import { curtain } from './places/curtain';
import { catwalk, photoWall, prizeHall, salon } from './places/halls';
import { laundry } from './places/laundry';
import { duskPool, morningPool, water } from './places/pools';
import { feast, home, meadow, mountain, night, rain, rainbow, summitAtNight } from './places/stories';
import { valley } from './places/valley';
import type { Sketch } from './sketch';

/** A picture in a file of its own, because it is large or needed before all others. */
export type OwnFile = { file: string; width: number; height: number };

/**
 * Backdrops by their paths, with the pixels that they get for a stage unit: fewer where they stay in the background.
 * Wide soft areas need a higher quality, or blocks show in them.
 */
export const BACKDROPS: Record<string, [draw: () => Sketch, scale: number, quality?: number]> = {
  'ui/loading/beijing.jpg': [curtain, 1],
  'ui/bubble/laundry.jpg': [laundry, 1],
  'ui/place/pool1.jpg': [morningPool, 1],
  'ui/place/pool2.jpg': [duskPool, 1],
  'ui/place/water.jpg': [water, 0.75],
  'ui/place/salon.jpg': [salon, 1, 90],
  'ui/place/catwalk.jpg': [catwalk, 1],
  'ui/place/prizeHall.jpg': [prizeHall, 1],
  'ui/place/photoWall.jpg': [photoWall, 0.85],
  'ui/place/meadow.jpg': [meadow, 0.85],
  'ui/place/rain.jpg': [rain, 0.85],
  'ui/place/night.jpg': [night, 0.85],
  'ui/place/feast.jpg': [feast, 0.85],
  'ui/place/mountain.jpg': [mountain, 0.85],
  'ui/place/rainbow.jpg': [rainbow, 0.85],
  'ui/place/summit.jpg': [summitAtNight, 0.85],
  'ui/place/home.jpg': [home, 0.85],
};

/**
 * The hub and the logo are finished one after the other, then all backdrops run together; one
 * failure rejects the whole call. Two keys share the hub's entry, so it is painted and stored
 * once.
 */
export async function buildPlaces(): Promise<Record<string, OwnFile>> {
  const morning = await paintPlace('start/bgHub.jpg', valley());
  const name = await logo();
  const lettering = await sharp(await drawSvg(name.toString(), 1.5))
    .webp({ quality: 86, smartSubsample: true })
    .toBuffer();
  writeRes('ui/loading/logo.webp', lettering);
  return {
    'start/bgHub.jpg': morning,
    'ui/loading/art01.jpg': morning,
    ...Object.fromEntries(await Promise.all(Object.keys(BACKDROPS).map(paintBackdrop))),
    'ui/loading/logo.png': { file: 'res/ui/loading/logo.webp', width: name.width, height: name.height },
  };
}

async function paintPlace(key: string, sketch: Sketch): Promise<OwnFile> {
  const png = await drawSvg(sketch.toString(), 1);
  const content = await sharp(png).jpeg({ quality: 82, mozjpeg: true }).toBuffer();
  writeRes(key, content);
  console.log(`${key}: ${(content.length / 1000).toFixed(0)} kB`);
  return { file: `res/${key}`, width: sketch.width, height: sketch.height };
}

/**
 * The key must be in BACKDROPS. At a scale of 0.85 a drawing of 768 by 1280 becomes about 653 by
 * 1088 pixels, while its entry still says 768 by 1280.
 */
async function paintBackdrop(key: string): Promise<[string, OwnFile]> {
  const [draw, scale, quality = 78] = BACKDROPS[key];
  const sketch = draw();
  const content = await sharp(await drawSvg(sketch.toString(), scale))
    .removeAlpha()
    .webp({ quality, smartSubsample: true, effort: 6 })
    .toBuffer();
  // Only the file changes its ending. The returned key keeps .jpg, since that is the name looked
  // up.
  const file = key.replace('.jpg', '.webp');
  writeRes(file, content);
  console.log(`${file}: ${(content.length / 1000).toFixed(0)} kB`);
  return [key, { file: `res/${file}`, width: sketch.width, height: sketch.height }];
}
