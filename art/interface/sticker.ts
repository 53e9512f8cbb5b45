import sharp from 'sharp';
import { modules } from './files';
import { colour } from './palette';

const EMOJI = 256;
const EMOJI_RIM = 11;
const STEPS = 24;

/** An emoji picture as one of the family, in a square of the given pixels. Hue turns its colours by degrees. */
export async function makeSticker(file: string, size: number, hue = 0): Promise<Buffer> {
  const emoji = sharp(`${modules}@lobehub/fluent-emoji-3d/assets/${file}`).resize(EMOJI, EMOJI);
  return sharp(await addRim(await emoji.png().toBuffer(), EMOJI_RIM, hue))
    .resize(size, size)
    .png()
    .toBuffer();
}

/**
 * Gives a picture a white rim like a sticker's and a soft plum foot; it grows by twice the rim on every side.
 * The rim is the picture's own outline, drawn all white at every point of a circle.
 */
export async function addRim(png: Buffer, rim: number, hue = 0): Promise<Buffer> {
  const { width = 0, height = 0 } = await sharp(png).metadata();
  const [fullWidth, fullHeight] = [width + 4 * rim, height + 4 * rim];
  const around = Array.from({ length: STEPS }, (_, step) => {
    const angle = (step / STEPS) * 2 * Math.PI;
    const at = (side: number) => (2 * rim + rim * side).toFixed(1);
    return `<use xlink:href="#picture" x="${at(Math.cos(angle))}" y="${at(Math.sin(angle))}"/>`;
  });
  const filter = (id: string, matrix: string) =>
    `<filter id="${id}" x="0" y="0" width="${fullWidth}" height="${fullHeight}" filterUnits="userSpaceOnUse" color-interpolation-filters="sRGB"><feColorMatrix ${matrix}/></filter>`;
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="${fullWidth}" height="${fullHeight}">
    <defs>
      <image id="picture" width="${width}" height="${height}" xlink:href="data:image/png;base64,${png.toString('base64')}"/>
      ${filter('white', flood('#FFFFFF'))}
      ${filter('shadow', flood(colour('ink')))}
      ${filter('hue', `type="hueRotate" values="${hue}"`)}
      <g id="rim">${around.join('')}</g>
    </defs>
    <g opacity=".16" transform="translate(0 ${rim * 0.55})"><g filter="url(#shadow)"><use xlink:href="#rim"/></g></g>
    <g filter="url(#white)"><use xlink:href="#rim"/></g>
    <g filter="url(#hue)"><use xlink:href="#picture" x="${2 * rim}" y="${2 * rim}"/></g>
  </svg>`;
  return sharp(Buffer.from(svg), { unlimited: true }).png().toBuffer();
}

/** A colour matrix that keeps only the shape and fills it with one colour. */
function flood(hex: string): string {
  const rows = [1, 3, 5].map(
    (at) => `0 0 0 0 ${(Number.parseInt(hex.slice(at, at + 2), 16) / 255).toFixed(3)}`,
  );
  return `values="${rows.join(' ')} 0 0 0 1 0"`;
}
