import { mkdirSync } from 'node:fs';
import sharp from 'sharp';
import { akuai } from './people/akuai';
import { drawSvg } from './picture';
import { Sketch } from './sketch';

const PEOPLE = { akuai };
mkdirSync('/tmp/interface/people', { recursive: true });
for (const [name, draw] of Object.entries(PEOPLE)) {
  const sketch = new Sketch(500, 600);
  draw(sketch);
  await sharp(await drawSvg(sketch.toString(), 1))
    .flatten({ background: '#9CCFE8' })
    .png()
    .toFile(`/tmp/interface/people/${name}.png`);
}
