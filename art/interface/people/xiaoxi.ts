import { readFileSync } from 'node:fs';
import { here } from '../files';
import { oval, type Sketch } from '../sketch';

/** Where her eyes are in the picture. */
const EYES = oval(260, 246, 112, 58);

function picture(sketch: Sketch, eyes: 'open' | 'closed'): void {
  const png = readFileSync(`${here}data/xiaoxi/${eyes}.png`, 'base64');
  sketch.add(
    `<image width="${sketch.width}" height="${sketch.height}" href="data:image/png;base64,${png}"/>`,
  );
}

/**
 * 小希: the girl who came out of a parcel, drawn from her 3D figure by `npm run heroine:pictures -- portrait`. Her
 * open eyes lie over closed ones, so that she can blink.
 */
export function xiaoxi(sketch: Sketch): void {
  sketch.part('body');
  picture(sketch, 'closed');
  sketch.part('eyes');
  sketch.inside(EYES, () => picture(sketch, 'open'));
}
