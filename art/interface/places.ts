import sharp from 'sharp';
import { writeRes } from './files';
import { logo } from './logo';
import { drawSvg } from './picture';
import { curtain } from './places/curtain';
import { laundry } from './places/laundry';
import { valley } from './places/valley';
import type { Sketch } from './sketch';

/** A picture in a file of its own, because it is large or needed before all others. */
export type OwnFile = { file: string; width: number; height: number };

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
    'ui/loading/beijing.jpg': await paintPlace('ui/loading/beijing.jpg', curtain()),
    'ui/bubble/laundry.jpg': await paintPlace('ui/bubble/laundry.jpg', laundry()),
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
