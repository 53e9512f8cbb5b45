/** Draws parts, suits and her portrait: `npm run heroine:pictures`, or with the beginnings of ids, or `portrait`. */
import { mkdirSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import sharp from 'sharp';
import expressions from '../data/expressions.json' with { type: 'json' };
import suitPictures from '../data/suitPictures.json' with { type: 'json' };
import { writeModel } from '../make/glb';
import { buildPart, kindOf, modelId, partIds, readPart } from '../make/part';
import type { View } from './page';
import { inStudio } from './studio';
import { BARE, suits } from './suits';

const OUT = new URL('../../../res/ui/part/', import.meta.url);
const SIZE = 320;
/** A head's shoulders fade out at the foot of the picture: a straight cut would show wherever a cell goes on below. */
const FADE = Buffer.from(
  `<svg width="${SIZE}" height="${SIZE}"><linearGradient id="a" x2="0" y2="1"><stop offset=".84"/><stop offset=".99" stop-opacity="0"/></linearGradient><path d="M0 0H${SIZE}V${SIZE}H0Z" fill="url(#a)"/></svg>`,
);
/** The book of suits shows one at a time, as wide as a phone. */
const SUITS_OUT = new URL('../../../res/ui/suit/', import.meta.url);
const SUIT_SIZE = 960;
/** Small things fill the picture, so the models for it get more triangles than those of the game. */
const DETAIL = 3;
const PORTRAIT_OUT = new URL('../../interface/data/xiaoxi/', import.meta.url);
const PORTRAIT_SIZE = [1000, 1200] as const;
const FINE = new URL('../.cache/fine/', import.meta.url);
const FACE = '1001000';

/** The usual view of each kind of part; a long braid or tail may leave the picture below. */
const VIEWS: Record<string, Partial<View>> = {
  hair: { turn: [0, -24, 0], tilt: 4, tall: 0.56 },
  dress: { turn: [0, -20, 0], tilt: 6 },
  shoes: { turn: [0, -38, 0], tilt: 20, tall: 0.42 },
  hat: { turn: [0, -24, 0], tilt: 10 },
  earrings: { turn: [0, -42, 0], tilt: 4, half: true },
  necklace: { turn: [0, 0, 0], tilt: 8 },
  // held things lie along z in her hand: set them up and lean them a little
  held: { turn: [-90, 0, -28], tilt: 0 },
  back: { turn: [0, 155, 0], tilt: 6 },
};

/** Path of the finer model, as the page asks for it. */
const fine = (partId: string) => `/art/heroine/.cache/fine/${modelId(partId)}.glb`;

function view(partId: string): View {
  if (partId === FACE)
    return { models: [...BARE, 'fairy_001_toufa'], look: [0, 1.405, 0], tall: 0.45, yaw: -8 };
  const kind = kindOf(partId);
  const shape = { ...VIEWS[kind], frontLit: true, ...readPart(partId).picture };
  // hair needs a head below it
  if (kind === 'hair') return { ...shape, models: [fine(partId), ...BARE, 'fairy_001_yifu'], fit: 0 };
  return { ...shape, models: [fine(partId)], fit: 0 };
}

/** She strikes the pose of the suit she wears. */
function suitView(id: string): View {
  const { time, face } = suitPictures[id as keyof typeof suitPictures];
  return {
    models: [...BARE, ...suits()[id].map(fine)],
    frontLit: true,
    clip: `pose_suit-suit${id}`,
    time,
    face: expressions[face as keyof typeof expressions],
    fit: 'all',
  };
}

const DELIGHTED = { laugh: 0.8, browUp: 0.3, blush: 0.6 };
/**
 * Her portrait in stories is she herself, once with closed eyes, for blinking. Her hands are low: beside her head they
 * would show as loose fingers where a dialog's title covers the rest of her.
 */
const PORTRAIT_FACES = {
  open: DELIGHTED,
  closed: { ...DELIGHTED, blink: 1 },
};
const PORTRAIT_PARTS = ['11000', '12001', '16001'];
const portraitView = (face: View['face']): View => ({
  models: [...BARE, ...PORTRAIT_PARTS.map(fine)],
  frontLit: true,
  clip: 'pose_huanzhuang_jingshi-pose_huanzhuang_jingshi',
  time: 1,
  face,
  look: [0, 1.253, 0],
  tall: 0.88,
});

const wanted = process.argv.slice(2);
const isWanted = (id: string): boolean => !wanted.length || wanted.some((text) => id.startsWith(text));
const ids = [...partIds(), FACE].filter(isWanted);
const suitIds = Object.keys(suitPictures).filter(isWanted);
mkdirSync(OUT, { recursive: true });
mkdirSync(FINE, { recursive: true });
mkdirSync(SUITS_OUT, { recursive: true });
mkdirSync(PORTRAIT_OUT, { recursive: true });
for (const id of new Set([...ids, ...suitIds.flatMap((suit) => suits()[suit]), ...PORTRAIT_PARTS]))
  if (id !== FACE)
    await writeModel(
      fileURLToPath(new URL(`${modelId(id)}.glb`, FINE)),
      await buildPart(id, modelId(id), DETAIL),
    );
await inStudio(async (draw) => {
  for (const id of ids) {
    const large = await draw({
      cell: [SIZE * 3, SIZE * 3],
      columns: 1,
      views: [view(id)],
      transparent: true,
    });
    // a thing fills its card; a head stays where it is
    const isThing = id !== FACE && kindOf(id) !== 'hair';
    await sharp(isThing ? await sharp(large).trim({ threshold: 1 }).toBuffer() : large)
      .resize(SIZE, SIZE, { fit: 'contain', background: '#0000' })
      .composite(isThing ? [] : [{ input: FADE, blend: 'dest-in' }])
      .webp({ quality: 72, alphaQuality: 70, effort: 6 })
      .toFile(fileURLToPath(new URL(`${id}.webp`, OUT)));
  }
  for (const id of suitIds) {
    const large = await draw({
      cell: [SUIT_SIZE * 2, SUIT_SIZE * 2],
      columns: 1,
      views: [suitView(id)],
      transparent: true,
    });
    await sharp(large)
      .resize(SUIT_SIZE)
      .webp({ quality: 72, alphaQuality: 70, smartSubsample: true, effort: 6 })
      .toFile(fileURLToPath(new URL(`${id}.webp`, SUITS_OUT)));
  }
  if (!isWanted('portrait')) return;
  const [width, height] = PORTRAIT_SIZE;
  for (const [name, face] of Object.entries(PORTRAIT_FACES)) {
    const views = [portraitView(face)];
    await sharp(await draw({ cell: [width * 2, height * 2], columns: 1, views, transparent: true }))
      .resize(width)
      .toFile(fileURLToPath(new URL(`${name}.png`, PORTRAIT_OUT)));
  }
});
console.log(`${ids.length + suitIds.length} pictures`);
