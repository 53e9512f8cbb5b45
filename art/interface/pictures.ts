import { readData, readText } from './files';
import { paint } from './palette';
import { drawSvg, type Picture, sizeOf } from './picture';

/** A picture that code or tables name by its path: a drawing of its own, or another name for one. */
type Named = {
  like?: string;
  drawing?: string;
  family?: string;
  atlas?: string;
  slice?: number[];
  use?: string;
};

const named = readData<Record<string, Named>>('pictures.json');

export function loadNamedPictures(): Promise<Picture[]> {
  const drawn = Object.entries(named).filter(([, { drawing }]) => drawing);
  return Promise.all(
    drawn.map(async ([key, { drawing, family, atlas, slice }]) => {
      const svg = paint(readText(`data/pictures/${drawing}.svg`), family);
      return { key, atlas: atlas!, ...sizeOf(svg), slice, png: await drawSvg(svg) };
    }),
  );
}

/** The other names: each a second entry for the same picture. */
export function addOtherNames<Frame>(frames: Record<string, Frame>): void {
  for (const [key, { like }] of Object.entries(named)) {
    if (!like) continue;
    const frame = frames[like];
    if (!frame) throw new Error(`pictures.json: ${key} stands for ${like}, which does not exist`);
    frames[key] = frame;
  }
}
