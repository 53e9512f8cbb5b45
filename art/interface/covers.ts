/*
 * Paints the square cover of each song and hands them on as pictures for the atlas "songs". An
 * entry in SONGS gives the sky's colours, perhaps a ground, and a draw function; paintCover lays
 * these over each other inside a rounded clip and turns the sketch into a PNG. What is drawn later
 * covers what came before, so the order of calls inside a draw function is the order of the
 * layers. Coordinates are those of the 200 x 200 square, and what reaches beyond it is cut off.
 */
import sharp from 'sharp';
import { modules, res } from './files';
import { akuai } from './people/akuai';
import { helaoshi } from './people/helaoshi';
import { liangliang } from './people/liangliang';
import { mianmian } from './people/mianmian';
import { monsters } from './people/monsters';
import { huhu, wanwan } from './people/roomFriends';
import { shasha } from './people/shasha';
import { xiaozao } from './people/xiaozao';
import { drawSvg, PIXELS_PER_UNIT, type Picture } from './picture';
import { cloud, house, tree } from './places/nature';
import { spark, star } from './places/stagecraft';
import { greatTop } from './places/valley';
import { oval, Sketch } from './sketch';

/** Covers are drawn on a square of this side, and shrunk to the size that they have on the stage. */
const SIDE = 200;
const SIZE = 80;
/**
 * A square of 200 with corners of radius 44, so its straight edges run from 44 to 156. The numbers
 * are written out and must change together with SIDE.
 */
const SHAPE =
  'M44 0H156A44 44 0 0 1 200 44V156A44 44 0 0 1 156 200H44A44 44 0 0 1 0 156V44A44 44 0 0 1 44 0Z';

/**
 * The result is left open so that a draw function may be plain or async; paintCover awaits both
 * alike.
 */
type Draw = (sketch: Sketch) => unknown;
type Cover = { sky: string[]; ground?: string; draw: Draw };

const DAY = ['#7CCBFB', '#DDF2FF'];
const NIGHT = ['#3D2C8D', '#8A68DE'];
const ROSE = ['#FF8DB8', '#FFD9E4'];
const HONEY = ['#FFC552', '#FFF0B8'];
const MINT = ['#5FD8B6', '#D5F8E6'];
const LILAC = ['#A98AF8', '#EBDDFF'];
const GRASS = '#7BD4A4';

/** One of the valley's people, who are drawn on 500 x 600, with the top of the head at the given height. */
const person =
  (draw: Draw, size = 0.31, top = 12): Draw =>
  (sketch) =>
    sketch.group({ transform: `translate(${SIDE / 2 - 250 * size} ${top}) scale(${size})` }, () =>
      draw(sketch),
    );

/**
 * Await each call before drawing on: the image joins the sketch only once its file is read, and
 * its place among the layers depends on that moment.
 */
async function emoji(sketch: Sketch, file: string, x: number, y: number, size: number): Promise<void> {
  // Converted because picture() labels its data as PNG.
  const png = await sharp(`${modules}@lobehub/fluent-emoji-3d/assets/${file}.webp`).png().toBuffer();
  picture(sketch, png, x, y, size);
}

/**
 * x and y are the middle of the image: 100, 102 with size 156 puts its corner at 22, 24. A picture
 * that is not square is fitted whole into the square, as SVG does by default.
 */
function picture(sketch: Sketch, png: Buffer, x: number, y: number, size: number): void {
  sketch.add(
    `<image x="${x - size / 2}" y="${y - size / 2}" width="${size}" height="${size}" href="data:image/png;base64,${png.toString('base64')}"/>`,
  );
}

/** The heroine in her ballet suit. */
async function ballerina(sketch: Sketch, x: number, y: number, size: number): Promise<void> {
  // The first song draws this at size 210 around 108, 104, from 3 to 213 across, so the clip of
  // the cover cuts its right side.
  picture(sketch, await sharp(`${res}ui/suit/1003.webp`).png().toBuffer(), x, y, size);
}

function stars(sketch: Sketch): void {
  star(sketch, 28, 44, 10, '{honey.light}');
  star(sketch, 174, 150, 8, '{honey.light}');
  spark(sketch, 170, 34, 12);
  spark(sketch, 24, 140, 9);
}

/** By the songs' ids in can_select_music_game_db. */
const SONGS: Record<number, Cover> = {
  1: { sky: LILAC, ground: '#FFD9BC', draw: (sketch) => ballerina(sketch, 108, 104, 210) },
  2: {
    sky: DAY,
    ground: GRASS,
    // The cloth and its stripes come first, then the two pictures one after the other, so the
    // second overlaps the first.
    async draw(sketch) {
      sketch.fill('M36 132H164L196 190H4Z', '#FFFFFF');
      sketch.line('M68 136L54 186M132 136L146 186M30 160H170', '{rose.body}', 13, { opacity: 0.7 });
      await emoji(sketch, '1f9fa', 84, 92, 124);
      await emoji(sketch, '1f96a', 144, 142, 78);
    },
  },
  3: { sky: MINT, ground: '#FFF0D4', draw: person(akuai) },
  4: {
    sky: DAY,
    ground: '#58B2F2',
    async draw(sketch) {
      sketch.line(oval(100, 170, 76, 16), '#FFFFFF', 5);
      await emoji(sketch, '1f438', 92, 112, 128);
      await emoji(sketch, '1f4a6', 156, 48, 62);
    },
  },
  5: {
    sky: HONEY,
    ground: GRASS,
    draw(sketch) {
      tree(sketch, 172, 166, 0.62, ['#A9E8C4', '#6CCBA3', '#3FA586']);
      house(sketch, 104, 176, 1.5, ['{rose.light}', '{rose.body}', '{rose.lip}'], -11);
    },
  },
  6: { sky: ROSE, draw: person(mianmian, 0.36, 2) },
  7: { sky: HONEY, ground: '#FFFFFF', draw: person(huhu, 0.33, -4) },
  8: { sky: ['#E0558F', '#FFB4CF'], ground: '{rose.stroke}', draw: person(helaoshi) },
  9: { sky: MINT, draw: person(xiaozao, 0.35, 2) },
  10: { sky: ['#4FA9F0', '#B4E5FF'], draw: person(shasha, 0.34, -8) },
  11: {
    sky: DAY,
    async draw(sketch) {
      cloud(sketch, 150, 170, 0.5);
      cloud(sketch, 30, 56, 0.32);
      await emoji(sketch, '1fa81', 102, 98, 160);
    },
  },
  12: {
    sky: ['#FF9F6B', '#FFE0B0'],
    // The ovals around 96, 106 go from the largest to the smallest, since each would hide the
    // smaller ones if it came after them.
    draw(sketch) {
      sketch.fill(oval(96, 106, 78), '{ink}');
      sketch.line(oval(96, 106, 62) + oval(96, 106, 47), '{inkSoft}', 3);
      sketch.fill(oval(96, 106, 30), '{rose.body}');
      sketch.fill(oval(96, 106, 7), '#FFFFFF');
      sketch.line('M172 30L166 104L142 128', '#FFFFFF', 10);
      sketch.fill(oval(172, 32, 14), '{mint.body}');
    },
  },
  13: {
    sky: NIGHT,
    ground: '{lilac.stroke}',
    draw(sketch) {
      sketch.glow(100, 80, 110, 110, '{honey.light}', 0.7);
      // person() only builds a draw function, hence the second call. At its usual scale of 0.31
      // the 500 units of width become 155, from 22.5 to 177.5, and the 600 of height end at 198,
      // just inside the square.
      person(liangliang)(sketch);
    },
  },
  14: { sky: LILAC, ground: '#FFFFFF', draw: person(monsters.mon05, 0.33, 0) },
  15: {
    sky: NIGHT,
    // The stars are laid down first so that the figure stands in front of them.
    draw(sketch) {
      stars(sketch);
      person(wanwan, 0.32, 4)(sketch);
    },
  },
  16: {
    sky: ROSE,
    ground: '{sky.body}',
    // The white curve has its top at 110 and the image reaches from 8 to 120, so the image
    // overlaps the curve and has to be drawn after it.
    async draw(sketch) {
      sketch.line('M-4 176Q100 96 204 176', '{rose.lip}', 16);
      sketch.line('M-4 150Q100 70 204 150M30 130v22M76 113v22M124 113v22M170 130v22', '#FFFFFF', 7);
      await emoji(sketch, '1f420', 100, 64, 112);
    },
  },
  17: {
    sky: ['#58B2F2', '#FAD7EC'],
    ground: '{lilac.light}',
    // Drawn at its own origin; the group around it shrinks it to 0.66 and moves that origin to 92,
    // 182.
    draw: (sketch) =>
      sketch.group({ transform: 'translate(92 182) scale(.66)' }, () => greatTop(sketch, 0, 0)),
  },
  18: {
    sky: ['#7C5BDB', '#FF9DBD'],
    async draw(sketch) {
      stars(sketch);
      await emoji(sketch, '1f3a0', 100, 102, 156);
    },
  },
};

/** The pictures of the songs. */
export const loadCovers = (): Promise<Picture[]> =>
  Promise.all(Object.entries(SONGS).map(([id, cover]) => paintCover(`ui/song/${id}.png`, cover)));

async function paintCover(key: string, cover: Cover): Promise<Picture> {
  const sketch = new Sketch(SIDE, SIDE);
  // The group opened here stays open across the calls below, so everything up to the closing tag
  // is clipped to the rounded square.
  sketch.add(`<clipPath id="cover"><path d="${SHAPE}"/></clipPath><g clip-path="url(#cover)">`);
  sketch.fill(SHAPE, sketch.fade(cover.sky));
  if (cover.ground) sketch.fill(oval(100, 216, 170, 66), cover.ground);
  // Without the await, the closing tag would be added before images that are still loading, and
  // they would land outside the clip.
  await cover.draw(sketch);
  sketch.add('</g>');
  // The scale brings 200 drawing units to 80 stage units: 0.4 times the pixels of one unit.
  const png = await drawSvg(sketch.toString('figure'), (SIZE * PIXELS_PER_UNIT) / SIDE);
  return { key, atlas: 'songs', width: SIZE, height: SIZE, png };
}
