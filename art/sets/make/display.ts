import sharp from 'sharp';
import type { Baking } from './baking';
import type { Baked } from './light/bake';

/** Light above this is bent softly, so that bright places keep their colour. */
const KNEE = 0.8;
const SOFT = 0.42;

/** What a display value is multiplied by where so much light arrives. */
function shown(light: number, channel: number, { exposure, blush, tint, lift }: Baking): number {
  const plain = Math.max(0, light * exposure) ** (1 / 2.2);
  const bent = plain > KNEE ? KNEE + SOFT * (1 - Math.exp((KNEE - plain) / SOFT)) : plain;
  const warm = bent < 1 ? bent ** blush[channel] : bent;
  const floor = lift * tint[channel];
  return floor + (1 - floor) * warm;
}

/** Turns light into the factors that the game multiplies colours with; 1 where no chart lies. */
export function factorsOf({ light, charts }: Baked, baking: Baking, gains: number[]): Float32Array {
  const factors = new Float32Array(light.length);
  charts.forEach((chart, pixel) => {
    for (let k = 0; k < 3; k++)
      factors[pixel * 3 + k] = chart ? shown(light[pixel * 3 + k], k, baking) * gains[chart - 1] : 1;
  });
  return factors;
}

/** One light map as a file: an alpha that never changes says how bright full white is. */
export function mapPicture(factors: Float32Array, map: number, baking: Baking): Promise<Buffer> {
  const { size, alpha, factor, quality } = baking;
  const scale = 255 / ((5 * alpha * factor) / 255);
  const pixels = new Uint8ClampedArray(size * size * 4);
  const first = map * size * size;
  for (let i = 0; i < size * size; i++) {
    for (let k = 0; k < 3; k++) pixels[i * 4 + k] = factors[(first + i) * 3 + k] * scale;
    pixels[i * 4 + 3] = alpha;
  }
  return sharp(Buffer.from(pixels.buffer), { raw: { width: size, height: size, channels: 4 } })
    .webp({ quality, alphaQuality: 100, smartSubsample: true, exact: true })
    .toBuffer();
}
