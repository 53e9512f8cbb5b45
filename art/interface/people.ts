/*
 * Turns the drawing functions of the characters into pictures in two ways. buildPeople writes
 * whole figures, each to a webp file, and returns the table entries for them; loadHeads hands back
 * small round portraits for an atlas and writes nothing itself. Both start from a new sketch by
 * sketchOf, so no drawing lands on top of another.
 */
import sharp from 'sharp';
import { writeRes } from './files';
import { akuai } from './people/akuai';
import { guzhang } from './people/guzhang';
import { helaoshi } from './people/helaoshi';
import { liangliang } from './people/liangliang';
import { mianmian } from './people/mianmian';
import { monsters } from './people/monsters';
import { adan, budong, chengcheng, huhu, shuashua, wanwan } from './people/roomFriends';
import { shasha } from './people/shasha';
import { xiaoxi } from './people/xiaoxi';
import { xiaozao } from './people/xiaozao';
import { zhenpopo } from './people/zhenpopo';
import { drawSvg, PIXELS_PER_UNIT, type Picture } from './picture';
import type { OwnFile } from './places';
import { Sketch } from './sketch';
import { addRim } from './sticker';

type Draw = (sketch: Sketch) => void;
type Person = {
  draw: Draw /** Middle and half width of the face. */;
  face: [x: number, y: number, reach: number];
  /**
   * Colour family of the disc behind the face in loadHeads.
   */
  family: string;
};

const WIDTH = 500;
const HEIGHT = 600;
const RIM = 7;
const HEAD = 88;

const people: Record<string, Person> = {
  xiaoxi: { draw: xiaoxi, face: [261, 219, 168], family: 'sky' },
  liangliang: { draw: liangliang, face: [250, 236, 196], family: 'lilac' },
  akuai: { draw: akuai, face: [172, 226, 186], family: 'mint' },
  mianmian: { draw: mianmian, face: [250, 236, 216], family: 'rose' },
  zhenpopo: { draw: zhenpopo, face: [250, 290, 200], family: 'honey' },
  helaoshi: { draw: helaoshi, face: [178, 158, 140], family: 'sky' },
  xiaozao: { draw: xiaozao, face: [250, 232, 208], family: 'mint' },
  shasha: { draw: shasha, face: [250, 290, 204], family: 'honey' },
  guzhang: { draw: guzhang, face: [250, 260, 240], family: 'rose' },
  adan: { draw: adan, face: [254, 220, 160], family: 'lilac' },
  huhu: { draw: huhu, face: [250, 330, 196], family: 'sky' },
  shuashua: { draw: shuashua, face: [250, 250, 190], family: 'rose' },
  chengcheng: { draw: chengcheng, face: [250, 220, 196], family: 'lilac' },
  budong: { draw: budong, face: [250, 360, 206], family: 'honey' },
  wanwan: { draw: wanwan, face: [200, 290, 216], family: 'lilac' },
};

const sketchOf = (draw: Draw): Sketch => {
  const sketch = new Sketch(WIDTH, HEIGHT);
  draw(sketch);
  return sketch;
};

/** Everybody in full figure, each in a file of its own: a dialogue needs two of them, never all. */
export async function buildPeople(): Promise<Record<string, OwnFile>> {
  const files: Record<string, OwnFile> = {};
  // Sharpness is the share of the full pixel size that the file gets. Monsters come twice, the
  // second time with true passed to their drawing.
  const everybody: (readonly [key: string, draw: Draw, sharpness?: number])[] = [
    ...Object.entries(people).map(([name, { draw }]) => [`role/${name}`, draw] as const),
    ...Object.entries(monsters).map(([name, draw]) => [`ui/monster/${name}`, draw] as const),
    // These are only seen on a card.
    ...Object.entries(monsters).map(
      ([name, draw]) => [`ui/monster/${name}_happy`, (sketch: Sketch) => draw(sketch, true), 0.6] as const,
    ),
  ];
  for (const [key, draw, sharpness = 1] of everybody) {
    // At 0.6 the file has 300 by 360 pixels. Sharp takes only whole numbers here, so a new
    // sharpness must yield them for both sides.
    const content = await sharp(await drawWithRim(sketchOf(draw)))
      .resize(WIDTH * sharpness, HEIGHT * sharpness)
      .webp({ quality: 78, alphaQuality: 85, smartSubsample: true, effort: 6 })
      .toBuffer();
    writeRes(`${key}.webp`, content);
    // The key ends in .png though the file is a .webp, and the size stays 500 by 600 even for a
    // file with fewer pixels, so sharpness does not change the size that the table gives.
    files[`${key}.png`] = { file: `res/${key}.webp`, width: WIDTH, height: HEIGHT };
  }
  return files;
}

/**
 * The two layers are drawn apart because only the figure gets a rim. A clear border of 14 on each
 * side makes the ground 528 by 628, which leaves room for that rim; sharp centres the figure on it
 * and would reject one that is larger.
 */
async function drawWithRim(sketch: Sketch): Promise<Buffer> {
  const figure = await addRim(await drawSvg(sketch.toString('figure'), 1), RIM);
  const margin = 2 * RIM;
  return sharp(await drawSvg(sketch.toString('ground'), 1))
    .extend({ top: margin, bottom: margin, left: margin, right: margin, background: '#FFFFFF00' })
    .composite([{ input: figure }])
    .png()
    .toBuffer();
}

/** Faces in round frames, for lists and small places. */
export function loadHeads(): Promise<Picture[]> {
  return Promise.all(
    Object.entries(people).map(async ([name, { draw, face, family }]) => ({
      key: `ui/head/${name}.png`,
      atlas: 'people',
      width: HEAD,
      height: HEAD,
      png: await drawSvg(frameFace(sketchOf(draw), face, family), (HEAD * PIXELS_PER_UNIT) / 100),
    })),
  );
}

function frameFace(person: Sketch, [x, y, reach]: Person['face'], family: string): string {
  const frame = new Sketch(100, 100);
  const circle = 'M5 49a45 45 0 1 0 90 0a45 45 0 1 0 -90 0Z';
  frame.fill('M2 53a48 47 0 1 0 96 0a48 47 0 1 0 -96 0Z', '{ink}', { opacity: 0.14 });
  frame.fill('M1 49a49 49 0 1 0 98 0a49 49 0 1 0 -98 0Z', '#FFFFFF');
  frame.fill(circle, frame.fade([`{${family}.light}`, `{${family}.body}`]));
  frame.inside(circle, () => {
    // Works from right to left: the middle of the face moves to the origin, shrinks, and lands on
    // (50, 52). With a reach of 168 the scale is about 0.256, so a point 168 beside the middle
    // ends 43 away, just within the circle of radius 45.
    frame.group({ transform: `translate(50 52) scale(${43 / reach}) translate(${-x} ${-y})` }, () =>
      frame.add(person.toString()),
    );
  });
  return frame.toString();
}
