import sharp from 'sharp';
import { lerp, type Vec } from '../../math';
import { readData } from './scene';

/** Pixels of a colour's column, and steps of its ramp. */
const WIDE = 4;
const STEPS = 64;

const ramps: Record<string, Vec[]> = Object.fromEntries(
  Object.entries(readData<Record<string, string[]>>('palette')).map(([name, stops]) => [
    name,
    stops.map(parse),
  ]),
);

function parse(hex: string): Vec {
  return [1, 3, 5, 7].map((at) => (at < hex.length ? Number.parseInt(hex.slice(at, at + 2), 16) : 255));
}

/** Red, green, blue and alpha (0 to 255) at a place on a colour's ramp. */
export function colorAt(name: string, place: number): Vec {
  const stops = ramps[name];
  if (!stops) throw new Error(`There is no colour "${name}"`);
  const x = place * (stops.length - 1);
  const i = Math.min(Math.max(0, stops.length - 2), Math.floor(x));
  return stops[i].map((value, k) => lerp(value, (stops[i + 1] ?? stops[i])[k], x - i));
}

/** The one texture of a file: each colour it uses is a column, its ramp runs down. */
export class Palette {
  private readonly names: string[];

  constructor(names: Set<string>) {
    this.names = [...names].sort();
  }

  /** Texture coordinates of a place on a ramp. */
  uv(name: string, place: number): [number, number] {
    return [(this.names.indexOf(name) + 0.5) / this.names.length, (0.5 + place * (STEPS - 1)) / STEPS];
  }

  picture(): Promise<Buffer> {
    const width = this.names.length * WIDE;
    const pixels = new Uint8Array(width * STEPS * 4);
    this.names.forEach((name, column) => {
      for (let y = 0; y < STEPS; y++) {
        const color = colorAt(name, y / (STEPS - 1)).map(Math.round);
        for (let x = 0; x < WIDE; x++) pixels.set(color, (y * width + column * WIDE + x) * 4);
      }
    });
    return sharp(pixels, { raw: { width, height: STEPS, channels: 4 } })
      .webp({ lossless: true, exact: true })
      .toBuffer();
  }
}
