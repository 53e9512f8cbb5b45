/** Cuts a drawing into the pictures of a jointed figure. */
import sharp, { type OutputInfo } from 'sharp';
import { paint } from '../interface/palette';
import { drawSvg } from '../interface/picture';
import { Sketch } from '../interface/sketch';
import { addRim } from '../interface/sticker';

/** A picture of a part, and where it lies in the whole drawing; in units of the stage. */
export interface Part {
  png: Buffer;
  left: number;
  top: number;
  width: number;
  height: number;
}

/** A sketch that remembers which of its shapes belong to which part. */
class Puppet extends Sketch {
  private readonly parts = new Map<string, string[]>();
  private current: string[] = [];

  override part(name: string): void {
    this.current = this.parts.get(name) ?? [];
    this.parts.set(name, this.current);
  }

  override add(markup: string): void {
    super.add(markup);
    this.current.push(markup);
  }

  get names(): string[] {
    return [...this.parts.keys()];
  }

  svgOf(name: string): string {
    const { width, height } = this;
    const body = this.parts.get(name)!.join('');
    return paint(
      `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}"><defs>${this.defs.join('')}</defs>${body}</svg>`,
    );
  }
}

const RIM = 7;
/** Clear pixels round each part: where a straight side ends with its picture, it gets steps as soon as the part turns. */
const CLEAR = 2;

/**
 * Each part keeps the piece of the white rim that runs along the outside of the whole figure, so that the figure at
 * rest looks like the picture in one piece. `plain` parts have none, `loose` ones have it all round.
 */
export async function cut(
  draw: (sketch: Sketch) => void,
  [width, height]: [number, number],
  density: number,
  plain: string[] = [],
  loose: string[] = [],
): Promise<Record<string, Part>> {
  const puppet = new Puppet(width, height);
  draw(puppet);
  const rim = Math.round(RIM * density);
  const margin = 2 * rim;
  const background = { r: 255, g: 255, b: 255, alpha: 0 };
  const widened = async (svg: string) =>
    sharp(await drawSvg(svg, density))
      .extend({ top: margin, bottom: margin, left: margin, right: margin, background })
      .ensureAlpha()
      .raw()
      .toBuffer({ resolveWithObject: true });
  const { data: whole } = await widened(puppet.toString('figure'));
  const parts: Record<string, Part> = {};
  for (const name of puppet.names) {
    const svg = puppet.svgOf(name);
    const { data, info } = await widened(svg);
    if (!plain.includes(name)) {
      const rimmed = await sharp(await addRim(await drawSvg(svg, density), rim))
        .ensureAlpha()
        .raw()
        .toBuffer();
      const isLoose = loose.includes(name);
      for (let i = 0; i < data.length; i += 4)
        if (isLoose || whole[i + 3] < 255) rimmed.copy(data, i, i, i + 4);
    }
    parts[name] = await crop(data, info, margin, density);
  }
  return parts;
}

async function crop(data: Buffer, info: OutputInfo, margin: number, density: number): Promise<Part> {
  let [left, top, right, bottom] = [info.width, info.height, 0, 0];
  for (let y = 0; y < info.height; y++) {
    for (let x = 0; x < info.width; x++) {
      if (data[(y * info.width + x) * 4 + 3] < 6) continue;
      left = Math.min(left, x);
      right = Math.max(right, x + 1);
      top = Math.min(top, y);
      bottom = Math.max(bottom, y + 1);
    }
  }
  left -= CLEAR;
  top -= CLEAR;
  const [width, height] = [right + CLEAR - left, bottom + CLEAR - top];
  const { channels } = info;
  const png = await sharp(data, { raw: { width: info.width, height: info.height, channels } })
    .extract({ left, top, width, height })
    .png()
    .toBuffer();
  const inUnits = (value: number) => value / density;
  return {
    png,
    left: inUnits(left - margin),
    top: inUnits(top - margin),
    width: inUnits(width),
    height: inUnits(height),
  };
}
