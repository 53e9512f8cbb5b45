import sharp from 'sharp';
import { modules } from './files';
import { colour, paint } from './palette';

const SOURCE = 256;
const RIM = 11;
const CANVAS = SOURCE + 4 * RIM;
const STEPS = 24;

/**
 * Makes an emoji picture one of the family: a white rim like a sticker's and a soft plum foot.
 * The rim is the picture's own outline, drawn all white at every point of a circle.
 */
export async function makeSticker(file: string, size: number, hue = 0): Promise<Buffer> {
  const source = await sharp(`${modules}@lobehub/fluent-emoji-3d/assets/${file}`).png().toBuffer();
  const around = Array.from({ length: STEPS }, (_, step) => {
    const angle = (step / STEPS) * 2 * Math.PI;
    const at = (side: number) => (2 * RIM + RIM * side).toFixed(1);
    return `<use xlink:href="#picture" x="${at(Math.cos(angle))}" y="${at(Math.sin(angle))}"/>`;
  });
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="${CANVAS}" height="${CANVAS}">
    <defs>
      <image id="picture" width="${SOURCE}" height="${SOURCE}" xlink:href="data:image/png;base64,${source.toString('base64')}"/>
      ${filter('white', flood('#FFFFFF'))}
      ${filter('shadow', flood(colour('ink')))}
      ${filter('hue', `type="hueRotate" values="${hue}"`)}
      <g id="rim">${around.join('')}</g>
    </defs>
    <g opacity=".16" transform="translate(0 6)"><g filter="url(#shadow)"><use xlink:href="#rim"/></g></g>
    <g filter="url(#white)"><use xlink:href="#rim"/></g>
    <g filter="url(#hue)"><use xlink:href="#picture" x="${2 * RIM}" y="${2 * RIM}"/></g>
  </svg>`;
  const drawn = await sharp(Buffer.from(paint(svg)), { unlimited: true })
    .png()
    .toBuffer();
  return sharp(drawn).resize(size, size).png().toBuffer();
}

const filter = (id: string, matrix: string) =>
  `<filter id="${id}" x="0" y="0" width="${CANVAS}" height="${CANVAS}" filterUnits="userSpaceOnUse" color-interpolation-filters="sRGB"><feColorMatrix ${matrix}/></filter>`;

/** A colour matrix that keeps only the shape and fills it with one colour. */
function flood(hex: string): string {
  const rows = [1, 3, 5].map(
    (at) => `0 0 0 0 ${(Number.parseInt(hex.slice(at, at + 2), 16) / 255).toFixed(3)}`,
  );
  return `values="${rows.join(' ')} 0 0 0 1 0"`;
}
