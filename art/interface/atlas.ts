/*
 * Turns a list of pictures into WebP sheets and the tables that tell where each picture lies.
 * Every picture first gets its repeated edge; then each round packs those still waiting, writes
 * one sheet and passes what did not fit to the next round. The indices in waiting tie a packed box
 * back to its picture and cell, while the places of a round follow the order of waiting in that
 * round.
 */
import sharp from 'sharp';
import { writeRes } from './files';
import { pack } from './pack';
import { PIXELS_PER_UNIT, type Picture } from './picture';

/** Each picture's edge is repeated around it, so that smooth scaling never mixes in a neighbour. */
const EDGE = 3;
const WIDEST = 2048;

/** A flaw in a picture that stretches becomes a streak, so those sheets stay exact. */
const EXACT = { nearLossless: true, quality: 40, effort: 6 };
const PAINTED = { quality: 80, alphaQuality: 85, smartSubsample: true, effort: 6 };

export type Frame = {
  atlas: string;
  x: number;
  y: number;
  w: number;
  h: number;
  width: number;
  height: number;
  slice?: number[];
  tile?: string;
};
export type AtlasEntry = { image: string; scale: number };

/** Packs the pictures of one atlas into as few sheets as they need: NAME, NAME2, NAME3. */
export async function buildAtlas(name: string, pictures: Picture[]) {
  const atlases: Record<string, AtlasEntry> = {};
  const frames: Record<string, Frame> = {};
  const cells = await Promise.all(pictures.map(addEdge));
  // Indices into pictures and cells, which keep their full length through all rounds.
  let waiting = pictures.map((_, index) => index);
  for (let sheet = 1; waiting.length > 0; sheet++) {
    const atlas = sheet === 1 ? name : `${name}${sheet}`;
    const boxes = waiting.map((index) => cells[index]);
    const { width, height, places } = smallestSheet(boxes);
    const image = `res/atlas/${atlas}.webp`;
    const layers = [];
    for (const [order, index] of waiting.entries()) {
      const place = places[order];
      // No place means that the box did not fit on this sheet; it stays in waiting for the next
      // one.
      if (!place) continue;
      const picture = pictures[index];
      const cell = cells[index];
      layers.push({ input: cell.png, left: place.x, top: place.y });
      // The frame leaves out the edge: a picture 100 pixels wide has a cell of 106, and one placed
      // at x 50 gets x 53 and w 100. x, y, w and h are pixels of the sheet, while width and height
      // are passed on from the picture.
      frames[picture.key] = {
        atlas,
        x: place.x + EDGE,
        y: place.y + EDGE,
        w: cell.width - 2 * EDGE,
        h: cell.height - 2 * EDGE,
        width: picture.width,
        height: picture.height,
        slice: picture.slice,
        tile: picture.tile,
      };
    }
    const background = { r: 0, g: 0, b: 0, alpha: 0 };
    const sheetPixels = sharp({ create: { width, height, channels: 4, background } }).composite(layers);
    // One picture with a slice or a tile puts all sheets of the atlas on the exact setting, even a
    // sheet without such a picture.
    const stretches = pictures.some((picture) => picture.slice || picture.tile);
    const content = await sheetPixels.webp(stretches ? EXACT : PAINTED).toBuffer();
    writeRes(`atlas/${atlas}.webp`, content);
    atlases[atlas] = { image, scale: PIXELS_PER_UNIT };
    console.log(
      `${atlas}: ${layers.length} pictures, ${width}x${height}, ${(content.length / 1000).toFixed(0)} kB`,
    );
    waiting = waiting.filter((_, order) => !places[order]);
  }
  return { atlases, frames };
}

async function addEdge(picture: Picture) {
  const { data, info } = await sharp(picture.png)
    .extend({ top: EDGE, bottom: EDGE, left: EDGE, right: EDGE, extendWith: 'copy' })
    .png()
    .toBuffer({ resolveWithObject: true });
  return { png: data, width: info.width, height: info.height };
}

/** Tries several widths and keeps the sheet that holds everything in the least area. */
function smallestSheet(boxes: { width: number; height: number }[]) {
  const widest = Math.max(...boxes.map((box) => box.width));
  const tries = [];
  // Widths go up in steps of 64 from the first that takes the widest box, but from no less than
  // 256: a widest box of 300 starts at 320.
  for (let width = Math.max(256, Math.ceil(widest / 64) * 64); width <= WIDEST; width += 64) {
    const { places, height } = pack(boxes, width, WIDEST);
    tries.push({ width, height, places, missing: places.filter((place) => !place).length });
  }
  // Fewest left out comes first, and area decides only between equals: with nothing missing, 512 x
  // 900 beats 1024 x 500.
  tries.sort((a, b) => a.missing - b.missing || a.width * a.height - b.width * b.height);
  return tries[0];
}
