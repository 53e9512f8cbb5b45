/*
 * Draws ten small scenes with a sticker in front and saves each as two icons, plain and with rays,
 * then puts together an advert picture and two panel pieces. A scene is drawn into an SVG window
 * by background, rendered by drawSvg, overlaid with its sticker by sharp and handed to writeRes.
 * All of this runs as soon as the module is loaded, one picture after another. A friend's place in
 * the list becomes its file number, so moving an entry renumbers icons. The advert is built from
 * pictures that must already be in the resource folder.
 */
import sharp from 'sharp';
import { res, writeRes } from '../interface/files';
import { colour } from '../interface/palette';
import { drawSvg } from '../interface/picture';
import { cloud, flower, house, tree } from '../interface/places/nature';
import { beam, spark, star } from '../interface/places/stagecraft';
import { oval, Sketch, type Tones } from '../interface/sketch';
import { makeSticker } from '../interface/sticker';

/**
 * Icons of the friendly games next door, in the order in which the game lists them, the picture of the example advert,
 * and the two pieces of the developers' panel. The icons come in two sets, to try out which one is liked better.
 */
const SIDE = 200;
const PIXELS = 280;
const DAY = ['#6FC4F8', '#DDF3FF'];
const GREEN: Tones = ['{mint.light}', '{mint.body}', '{mint.lip}'];
const ROSE: Tones = ['{rose.light}', '{rose.body}', '{rose.lip}'];
const HONEY: Tones = ['{honey.light}', '{honey.body}', '{honey.lip}'];

/**
 * The emoji is the file stem of the sticker. A scene's draw runs once for each set, on a new
 * sketch, after the sky and within the window, so its shapes may overrun the edges.
 */
type Friend = { emoji: string; dye?: string; sky: string[]; draw: (sketch: Sketch) => void };

/**
 * The height y is met at x = 120. T mirrors the control point, so the default runs from 138 over a
 * crest to 128, then through a dip to 124.
 */
const hill = (sketch: Sketch, colours: string[], y = 128) =>
  sketch.fill(`M0 ${y + 10}Q60 ${y - 18} 120 ${y}T200 ${y - 4}V200H0Z`, sketch.fade(colours));

function waves(sketch: Sketch, y: number): void {
  for (const [step, tone] of ['#7ED0F7', '#4FB4EE', '#3597DB'].entries()) {
    const top = y + step * 22;
    // Each row starts 14 further left, so the crests do not line up. Six arcs of 40 take the third
    // row from -48 to 192, just past the window's edge at 190; with fewer, a gap would show.
    const crests = Array.from({ length: 6 }, (_, i) => `q12 ${i % 2 ? 10 : -10} 40 0`).join('');
    sketch.fill(`M${-20 - step * 14} ${top}${crests}V200H-60Z`, tone);
  }
}

const FRIENDS: Friend[] = [
  {
    emoji: '1f950',
    sky: ['#FF9DBD', '#FFE3D3'],
    draw(sketch) {
      for (let x = 0; x < SIDE; x += 40) {
        sketch.fill(`M${x} 0H${x + 20}V34a10 10 0 0 1 -20 0Z`, '#FFFFFF');
        sketch.fill(`M${x + 20} 0H${x + 40}V34a10 10 0 0 1 -20 0Z`, '{rose.body}');
      }
      sketch.fill('M0 140H200V200H0Z', sketch.fade(['#E9A566', '#C77F48']));
      sketch.fill('M0 136H200V150H0Z', '#FFD9A0');
    },
  },
  {
    emoji: '1f984',
    sky: ['#8E6BEB', '#FFC9E2'],
    draw(sketch) {
      for (const [ring, tone] of ['{rose.body}', '{honey.body}', '{mint.body}', '{sky.body}'].entries())
        sketch.line(
          `M${8 + ring * 11} 180a${92 - ring * 11} ${120 - ring * 11} 0 0 1 ${184 - ring * 22} 0`,
          tone,
          12,
        );
      cloud(sketch, 50, 182, 0.62);
      cloud(sketch, 150, 182, 0.62);
      star(sketch, 30, 34, 10, '{honey.light}');
      spark(sketch, 172, 36, 14);
    },
  },
  {
    emoji: '26f8-fe0f',
    dye: 'lilac',
    sky: ['#5FB4F2', '#E4F6FF'],
    draw(sketch) {
      sketch.fill('M-10 140L44 54L92 132L138 70L210 140Z', sketch.fade(['#FFFFFF', '#B9DDF7']));
      sketch.fill(oval(100, 178, 140, 52), sketch.fade(['#F4FCFF', '#A9DBF6']));
      for (const [x, y] of [
        [26, 30],
        [70, 22],
        [128, 34],
        [178, 24],
        [186, 92],
        [16, 96],
      ])
        sketch.fill(oval(x, y, 5), '#FFFFFF');
    },
  },
  {
    emoji: '1f337',
    sky: DAY,
    draw(sketch) {
      cloud(sketch, 46, 44, 0.32);
      hill(sketch, ['#A6E8B4', '#4DBE91']);
      for (const [x, y, tone] of [
        [24, 158, '{lilac.body}'],
        [52, 182, '#FFFFFF'],
        [154, 184, '#FFFFFF'],
        [180, 154, '{honey.light}'],
      ] as const)
        flower(sketch, x, y, 9, tone);
    },
  },
  {
    emoji: '26f5',
    sky: ['#FFB78A', '#FFF0C4'],
    draw(sketch) {
      sketch.fill(oval(146, 70, 34), '#FFF8D8');
      cloud(sketch, 48, 50, 0.3);
      waves(sketch, 126);
    },
  },
  {
    emoji: '1f3b6',
    dye: 'rose',
    sky: ['#3D2C8D', '#9B76EA'],
    draw(sketch) {
      beam(sketch, [16, -4], [116, 190], 70, '{honey.light}', 0.9);
      beam(sketch, [184, -4], [84, 190], 70, '{sky.light}', 0.9);
      sketch.fill(oval(100, 192, 120, 34), '{rose.body}');
      star(sketch, 100, 22, 11, '{honey.light}');
    },
  },
  {
    emoji: '1f3e1',
    sky: DAY,
    draw(sketch) {
      cloud(sketch, 150, 40, 0.34);
      hill(sketch, ['#B9EFC0', '#5CC79A'], 120);
      tree(sketch, 22, 150, 0.8, ROSE);
      tree(sketch, 182, 146, 0.8, GREEN);
    },
  },
  {
    emoji: '1f36f',
    sky: ['#FFC552', '#FFF3C8'],
    draw(sketch) {
      for (const [x, y] of [
        [20, 30],
        [64, 30],
        [42, 66],
        [158, 30],
        [180, 66],
        [-2, 66],
      ])
        sketch.fill(`M${x} ${y - 22}l19 11v22l-19 11l-19 -11v-22Z`, '#FFB12E', { opacity: 0.5 });
      hill(sketch, ['#C4EFA5', '#62C58C'], 140);
      flower(sketch, 26, 168, 11, '#FFFFFF');
      flower(sketch, 176, 172, 11, '{rose.body}');
    },
  },
  {
    emoji: '1f41a',
    sky: ['#62CDEB', '#D8F7F4'],
    draw(sketch) {
      waves(sketch, 66);
      sketch.fill('M0 140Q50 118 110 134T200 128V200H0Z', sketch.fade(['#FFF0C9', '#F4CE94']));
      star(sketch, 170, 172, 14, '{rose.body}');
    },
  },
  {
    emoji: '1f3ee',
    sky: ['#2F2A7C', '#A06BD8'],
    draw(sketch) {
      for (const [x, y] of [
        [28, 30],
        [60, 62],
        [150, 26],
        [176, 70],
      ])
        star(sketch, x, y, 7, '{honey.light}');
      sketch.glow(100, 96, 96, 96, '#FFD27A', 0.8);
      hill(sketch, ['#6B55B8', '#41388F'], 150);
      house(sketch, 30, 168, 0.62, ROSE);
      house(sketch, 172, 166, 0.62, HONEY);
    },
  },
];

/**
 * The straight sides are side - 2 * round long, 96 for a side of 180 and a round of 42; round must
 * not exceed half the side, or they turn negative.
 */
const square = (x: number, y: number, side: number, round: number) =>
  `M${x + round} ${y}h${side - 2 * round}a${round} ${round} 0 0 1 ${round} ${round}v${side - 2 * round}a${round} ${round} 0 0 1 ${-round} ${round}h${2 * round - side}a${round} ${round} 0 0 1 ${-round} ${-round}v${2 * round - side}a${round} ${round} 0 0 1 ${round} ${-round}Z`;

/** A window on the game's own world; the second set has rays in the sky. */
function background({ sky, draw }: Friend, withRays: boolean): string {
  const sketch = new Sketch(SIDE, SIDE);
  sketch.fill(square(1, 1, 198, 50), '#FFFFFF');
  const view = square(10, 10, 180, 42);
  sketch.inside(view, () => {
    sketch.fill(view, sketch.fade(sky));
    // Twelve wedges at steps of 30 degrees, each about 15 wide, make rays and gaps alike. They
    // reach 200 from the middle, beyond the corners, and lie between sky and scene.
    for (let ray = 0; withRays && ray < 12; ray++)
      sketch.fill('M100 100L300 74V126Z', '#FFFFFF', {
        opacity: 0.3,
        transform: `rotate(${ray * 30} 100 100)`,
      });
    draw(sketch);
  });
  return sketch.toString();
}

for (const [i, friend] of FRIENDS.entries()) {
  // The sticker takes 190 of 280 pixels and begins at 45, so in the scene's 200 units it lies over
  // x 32 to 168 and y 36 to 172. Details of a scene that should stay visible belong near the
  // edges.
  const size = Math.round(PIXELS * 0.68);
  const sticker = await makeSticker(`${friend.emoji}.webp`, size, { dye: friend.dye });
  const left = Math.round((PIXELS - size) / 2);
  for (const [folder, withRays] of [
    ['jump_games', false],
    ['jump_games2', true],
  ] as const) {
    const icon = await sharp(await drawSvg(background(friend, withRays), PIXELS / SIDE))
      .composite([{ input: sticker, left, top: left + 6 }])
      .webp({ quality: 76, alphaQuality: 80, effort: 6 })
      .toBuffer();
    writeRes(`h5_games_res/common/${folder}/${String(i + 1).padStart(2, '0')}.webp`, icon);
  }
}

/** What the example advert shows: the kettle's bakery, before the feast in the valley. */
const figure = (name: string, height: number) =>
  sharp(`${res}role/${name}.webp`).resize({ height }).toBuffer();
/**
 * The cut is in pixels of the source, which must be at least 652 wide and 570 high. Its shape is
 * close to the 6 to 5 of the target, so almost nothing is lost in resizing. Later entries of the
 * list lie over earlier ones.
 */
const advert = await sharp(`${res}ui/place/feast.webp`)
  .extract({ left: 0, top: 26, width: 652, height: 544 })
  .resize(720, 600)
  .composite([
    { input: await figure('huhu', 430), left: 20, top: 150 },
    { input: await makeSticker('1f950.webp', 290), left: 400, top: 260 },
    { input: await makeSticker('1f9c1.webp', 170), left: 530, top: 130 },
  ])
  .webp({ quality: 74, effort: 6 })
  .toBuffer();
writeRes('h5_games_res/common/advert.webp', advert);

const svg = (width: number, height: number, body: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">${body}</svg>`;
/**
 * The inner radius 30 is the outer 36 less the inset of 6, which keeps the border equally wide
 * round the corners.
 */
const paper = `<rect width="120" height="120" rx="36" fill="${colour('rose.body')}"/>
  <rect x="6" y="6" width="108" height="108" rx="30" fill="${colour('page')}"/>`;
/**
 * The top shape is 5 shorter than the lip under it, which leaves a strip of lip colour at the
 * bottom, like a raised button.
 */
const sweet = `<rect width="84" height="56" rx="28" fill="#fff"/>
  <rect x="3" y="3" width="78" height="50" rx="25" fill="${colour('rose.lip')}"/>
  <rect x="3" y="3" width="78" height="45" rx="22.5" fill="${colour('rose.body')}"/>`;
writeRes('_qzsdk_ui/bg_01.png', await drawSvg(svg(120, 120, paper), 1));
writeRes('_qzsdk_ui/btn_01.png', await drawSvg(svg(84, 56, sweet), 1));
