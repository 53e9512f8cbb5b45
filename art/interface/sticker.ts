import sharp, { type Sharp } from 'sharp';
import { modules } from './files';
import { colour } from './palette';

const EMOJI = 256;
const EMOJI_RIM = 11;
const STEPS = 24;
/** Distance between the strongest and the weakest of red, green and blue: below the one all is dyed, above the other nothing. */
const [DULL, BRIGHT] = [70, 120];

/** How an emoji picture changes its colours. */
export type Recolour = {
  /** Degrees by which all colours turn. */
  hue?: number;
  /** The colour family that takes the place of black, grey and brown. */
  dye?: string;
};

/** An emoji picture as one of the family, in a square of the given pixels. */
export async function makeSticker(file: string, size: number, { hue, dye }: Recolour = {}): Promise<Buffer> {
  const emoji = sharp(`${modules}@lobehub/fluent-emoji-3d/assets/${file}`).resize(EMOJI, EMOJI);
  const png = await (dye ? await dyeDullColours(emoji, dye) : emoji).png().toBuffer();
  return sharp(await addRim(png, EMOJI_RIM, hue))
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

/**
 * Dull colours become those of the family, the darkest its lip and the lightest cream, so that the modelling stays.
 * Bright ones are kept.
 */
async function dyeDullColours(emoji: Sharp, family: string): Promise<Sharp> {
  const { data, info } = await emoji.ensureAlpha().raw().toBuffer({ resolveWithObject: true });
  const shades = [`${family}.lip`, `${family}.body`, `${family}.light`, 'page'].map((name) =>
    channels(colour(name)),
  );
  const pixels = Array.from({ length: data.length / 4 }, (_, index) =>
    data.subarray(index * 4, index * 4 + 4),
  );
  const brilliance = ([r, g, b]: Uint8Array) => Math.max(r, g, b) - Math.min(r, g, b);
  const lightness = ([r, g, b]: Uint8Array) => 0.3 * r + 0.59 * g + 0.11 * b;
  const dull = pixels.filter((pixel) => pixel[3] > 200 && brilliance(pixel) < DULL).map(lightness);
  dull.sort((a, b) => a - b);
  const [darkest, lightest] = [0.03, 0.97].map((share) => dull[Math.floor(dull.length * share)]);
  for (const pixel of pixels) {
    const dyed = clamp((BRIGHT - brilliance(pixel)) / (BRIGHT - DULL));
    const place = clamp((lightness(pixel) - darkest) / (lightest - darkest)) * (shades.length - 1);
    const [from, to] = [shades[Math.floor(place)], shades[Math.ceil(place)]];
    for (let channel = 0; channel < 3; channel++) {
      const dye = mix(from[channel], to[channel], place % 1);
      pixel[channel] = mix(pixel[channel], dye, dyed);
    }
  }
  return sharp(data, { raw: info });
}

const clamp = (value: number) => Math.min(1, Math.max(0, value));
const mix = (from: number, to: number, share: number) => from + (to - from) * share;
const channels = (hex: string) => [1, 3, 5].map((at) => Number.parseInt(hex.slice(at, at + 2), 16));

/** A colour matrix that keeps only the shape and fills it with one colour. */
function flood(hex: string): string {
  const rows = channels(hex).map((value) => `0 0 0 0 ${(value / 255).toFixed(3)}`);
  return `values="${rows.join(' ')} 0 0 0 1 0"`;
}
