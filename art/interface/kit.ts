import sharp from 'sharp';
import { readData, readText } from './files';
import { paint } from './palette';
import { drawSvg, PIXELS_PER_UNIT, type Picture, sizeOf } from './picture';
import { makeSticker, type Recolour } from './sticker';

export type Piece = {
  /** The drawing, when several pieces share one that differs by colour family. */
  drawing?: string;
  family?: string;
  /** Left out where only an icon shows the drawing. */
  atlas?: string;
  slice?: number[];
  tile?: string;
  /** Pixels for each stage unit, where soft things need fewer. */
  scale?: number;
  use: string;
};
export type Icon = Recolour & {
  file?: string;
  own?: string;
  /** Where the icon is needed before the others of its group. */
  atlas?: string;
  zh: string;
};

/** Where the icons of a group lie and how large they are drawn. Items may show as a large prize. */
const ICONS = { folder: 'ui/icon', atlas: 'items', size: 112 };
const OTHER_ICONS: Record<string, typeof ICONS> = {
  hub: { ...ICONS, atlas: 'hub' },
  hub_more: { ...ICONS, atlas: 'hub' },
  more: { ...ICONS, atlas: 'more', size: 96 },
  steps: { ...ICONS, atlas: 'steps', size: 64 },
  action: { folder: 'ui/action', atlas: 'steps', size: 80 },
};

const pieces = readData<Record<string, Piece>>('pieces.json');
export const iconGroups = readData<Record<string, Record<string, Icon>>>('icons.json');

function pieceSvg(name: string): string {
  const piece = pieces[name];
  if (!piece) throw new Error(`pieces.json has no piece "${name}"`);
  return paint(readText(`data/pieces/${piece.drawing ?? name}.svg`), piece.family);
}

export function loadPieces(): Promise<Picture[]> {
  const packed = Object.entries(pieces).filter(([, { atlas }]) => atlas);
  return Promise.all(
    packed.map(async ([name, { atlas, slice, tile, scale }]) => {
      const svg = pieceSvg(name);
      return {
        key: `ui/kit/${name}.png`,
        atlas: atlas!,
        ...sizeOf(svg),
        slice,
        tile,
        png: await drawSvg(svg, scale),
      };
    }),
  );
}

export function loadIcons(): Promise<Picture[]> {
  const icons = Object.entries(iconGroups).flatMap(([group, entries]) =>
    Object.entries(entries).map(([name, icon]) => ({ group, name, icon })),
  );
  return Promise.all(
    icons.map(async ({ group, name, icon }) => {
      const { folder, atlas, size } = OTHER_ICONS[group] ?? ICONS;
      const png = await drawIcon(icon, size * PIXELS_PER_UNIT);
      return { key: `${folder}/${name}.png`, atlas: icon.atlas ?? atlas, width: size, height: size, png };
    }),
  );
}

const drawIcon = ({ file, own, ...colours }: Icon, pixels: number): Promise<Buffer> =>
  file ? makeSticker(file, pixels, colours) : drawSquare(pieceSvg(own!), pixels);

/** Fits a drawing of any shape into the middle of a square, with the margin that stickers have. */
async function drawSquare(svg: string, pixels: number): Promise<Buffer> {
  const { width, height } = sizeOf(svg);
  const inner = pixels * 0.94;
  const png = await drawSvg(svg, inner / Math.max(width, height));
  return sharp({
    create: { width: pixels, height: pixels, channels: 4, background: { r: 0, g: 0, b: 0, alpha: 0 } },
  })
    .composite([{ input: png }])
    .png()
    .toBuffer();
}
