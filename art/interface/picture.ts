import sharp from 'sharp';

/** One picture of the interface, ready to be packed. Sizes are in stage units, pixels are finer. */
export type Picture = {
  /** Where the game looks for it, below res/. */
  key: string;
  atlas: string;
  width: number;
  height: number;
  png: Buffer;
  slice?: number[];
  tile?: string;
};

export const PIXELS_PER_UNIT = 2;

/** librsvg takes 72 dots an inch as one pixel for each unit of the drawing. */
export async function drawSvg(svg: string, scale = PIXELS_PER_UNIT): Promise<Buffer> {
  return sharp(Buffer.from(svg), { density: 72 * scale })
    .png()
    .toBuffer();
}

export function sizeOf(svg: string): { width: number; height: number } {
  const size = /<svg[^>]* width="([\d.]+)" height="([\d.]+)"/.exec(svg);
  if (!size) throw new Error(`A drawing without width and height: ${svg.slice(0, 80)}`);
  return { width: Number(size[1]), height: Number(size[2]) };
}
