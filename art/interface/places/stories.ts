/*
 * Paints the scenes behind the stories: each exported function starts from a backdrop, adds shapes
 * and returns the Sketch. A Sketch appends markup, so the order of calls is the depth, and what is
 * drawn later covers what came before. Four scenes share village() and two share summit(); for
 * another hour or weather the shared part is wrapped in shaded(). Window lights are added after
 * the shade, or they would be dimmed with the rest. HOUSES ties these steps together, since
 * litWindows() has to hit the walls that village() drew.
 */
import { chance } from '../chance';
import { oval, type Sketch, smooth } from '../sketch';
import { boards, dress, hatBox } from './halls';
import {
  BRIGHT,
  backdrop,
  bunting,
  bush,
  cloud,
  flowers,
  garland,
  house,
  lamps,
  land,
  MINT_TREE,
  moon,
  ROOFS,
  ROSE_TREE,
  starrySky,
  tree,
  windmill,
} from './nature';
import { archway, bulb, star } from './stagecraft';
import { greatTop } from './valley';

// Where the stories play. Speakers and their words cover the middle and the foot, so what tells the place is above.

const HOUSES = [
  [230, 596, 1.25, -5],
  [420, 610, 1, 3],
  [590, 580, 1.5, 4],
] as const;

/** The village on its hills, under whatever sky is there. */
function village(sketch: Sketch): void {
  land(sketch, '-40 470, 120 410, 300 480, 480 450, 650 380, 810 450', ['#C9B8F2', '#E9DDF2']);
  land(sketch, '-40 560, 140 540, 380 590, 620 550, 810 570', ['#C4EEC6', '#7FD2A8']);
  windmill(sketch, 122, 560, 1.7);
  // The place in HOUSES also picks the roof, so reordering the rows swaps roof colours, and a new
  // row needs an entry in ROOFS at the same index.
  for (const [index, [x, y, size, lean]] of HOUSES.entries()) house(sketch, x, y, size, ROOFS[index], lean);
  tree(sketch, 330, 612, 0.8, ROSE_TREE);
  tree(sketch, 500, 606, 0.7, MINT_TREE);
  tree(sketch, 690, 600, 1.1, ROSE_TREE);
  land(sketch, '-40 720, 160 690, 420 730, 640 690, 810 720', ['#9FE0B2', '#6CC9A0', '#4FB391']);
  // The road is a closed shape, not a line: it narrows from 420 wide at y 1320 to 40 at y 730,
  // which gives the depth. It has to follow the near land, which would cover it.
  sketch.fill(
    smooth('180 1320, 280 1000, 420 840, 380 730, 420 730, 500 850, 480 1020, 600 1320'),
    '#FFF0D4',
  );
  tree(sketch, 50, 900, 2, MINT_TREE);
  tree(sketch, 724, 930, 2.1, ROSE_TREE);
  bush(sketch, 130, 950, 0.9, MINT_TREE, '#FFFFFF');
}

/** Lays the colour of an hour or a weather over what `draw` paints. */
function shaded(sketch: Sketch, [red, green, blue]: number[], draw: () => void): void {
  // Each channel is multiplied by its factor and then lifted by .04, or .16 for blue, while alpha
  // stays. White under MOONLIT becomes 0.46, 0.48, 0.78, and black still gets a faint blue. The id
  // is fixed, unlike the counted ids of fades and clips, so a drawing may call this once.
  sketch.add(
    `<filter id="shade" color-interpolation-filters="sRGB"><feColorMatrix values="${red} 0 0 0 .04 0 ${green} 0 0 .04 0 0 ${blue} 0 .16 0 0 0 1 0"/></filter>`,
  );
  sketch.group({ filter: 'url(#shade)' }, draw);
}

const NIGHT_SKY = ['#241C6B', '#4A3AA8', '#9A74D8'];
const MOONLIT = [0.42, 0.44, 0.62];

function litWindows(sketch: Sketch): void {
  for (const [x, y, size, lean] of HOUSES) {
    // The same position, lean and size as the house, so the bulbs can use its own measures. In the
    // first house the left one sits 25 left of and 42.5 above the foot point, before the lean.
    sketch.group({ transform: `translate(${x} ${y}) rotate(${lean}) scale(${size})` }, () => {
      for (const side of [-20, 20]) bulb(sketch, side, -34, 7);
    });
  }
}

export function meadow(): Sketch {
  const sketch = backdrop(['#6FC3F6', '#B4E0FC', '#FFEBDD'], 520);
  sketch.glow(560, 210, 220, 220, '#FFF8DC', 0.9);
  sketch.fill(oval(560, 210, 58), '{honey.light}');
  cloud(sketch, 190, 220, 0.95);
  cloud(sketch, 650, 290, 0.65);
  village(sketch);
  flowers(sketch, 960, 1270, 30);
  return sketch;
}

export function rain(): Sketch {
  const sketch = backdrop(['#6F86CF', '#A3B8E8', '#DCE2F6'], 520);
  // The clouds are drawn after the village and inside the shade, so they hang in front of the
  // hills and darken with them. In meadow() they come first and lie behind.
  shaded(sketch, [0.76, 0.76, 0.94], () => {
    village(sketch);
    cloud(sketch, 130, 150, 1.5);
    cloud(sketch, 640, 120, 1.7);
    cloud(sketch, 390, 250, 0.95);
  });
  litWindows(sketch);
  for (const [x, y, reach] of [
    [190, 790, 70],
    [590, 810, 84],
    [380, 1220, 190],
  ] as const) {
    sketch.fill(oval(x, y, reach, reach * 0.24), '#B9DBFA');
    sketch.line(oval(x, y, reach * 0.55, reach * 0.12), '#FFFFFF', 3);
  }
  const next = chance(9);
  for (let drop = 0; drop < 80; drop++) {
    // Each drop takes two draws, x and then y: 0.5 and 0.5 give a stroke from 395, 720 to 387,
    // 756. The factor 790 goes past the right edge because the strokes slant left.
    sketch.line(`M${next() * 790} ${190 + next() * 1060}l-8 36`, '#FFFFFF', 4, { opacity: 0.55 });
  }
  return sketch;
}

export function night(): Sketch {
  const sketch = backdrop(NIGHT_SKY, 520);
  starrySky(sketch, 420);
  moon(sketch, 250, 220, 66);
  // Sky, stars and moon stay outside the shade and keep their full colours; only the village is
  // darkened.
  shaded(sketch, MOONLIT, () => village(sketch));
  litWindows(sketch);
  const next = chance(4);
  for (let firefly = 0; firefly < 14; firefly++) bulb(sketch, next() * 768, 660 + next() * 600, 4);
  return sketch;
}

/** The feast of hot pots: lanterns over a long table. */
export function feast(): Sketch {
  const sketch = backdrop(['#B37BE0', '#FF9FB8', '#FFD9A0'], 520);
  shaded(sketch, [0.92, 0.92, 0.74], () => village(sketch));
  litWindows(sketch);
  bunting(sketch, [90, 40], 50);
  // Each lantern is drawn around its own origin, where it hangs. The cord runs from 0 to 98 and
  // the body, from 12 to 76, covers its middle, so the lower end shows as a tassel.
  garland(sketch, [170, 210], 60, 7, (colour) => {
    sketch.glow(0, 44, 70, 70, '#FFE9A0', 0.7);
    sketch.line('M0 0V98', '{honey.body}', 6);
    // Whatever colour the garland hands over, a lantern has one of two: honey stays, and the
    // others turn to the alert colour.
    sketch.fill(oval(0, 44, 38, 32), colour === '{honey.body}' ? colour : '{alert}');
    sketch.line(oval(0, 44, 17, 31), '{honey.light}', 3);
    sketch.line('M-12 12H12M-12 76H12', '{honey.light}', 9);
  });
  sketch.fill('M0 830H768V970H0Z', '{rose.body}');
  // Circles of radius 32 every 64 just touch. The cloth drawn next hides their upper halves down
  // to y 880, which leaves a scalloped hem over the rose band.
  for (let x = 0; x <= 768; x += 64) sketch.fill(oval(x, 880, 32), '#FFF8EC');
  sketch.fill('M0 800H768V880H0Z', '#FFF8EC');
  // Steam comes before the pot so that it rises from behind the rim. The index picks the pot's
  // colour from BRIGHT.
  for (const [index, x] of [130, 300, 470, 640].entries()) {
    sketch.line(`M${x - 18} 756q-16 -22 0 -42t0 -42M${x + 18} 756q-16 -22 0 -42t0 -42`, '#FFFFFF', 9, {
      opacity: 0.7,
    });
    sketch.fill(`M${x - 58} 780q0 66 58 66t58 -66Z`, BRIGHT[index]);
    sketch.fill(oval(x, 780, 62, 14), '#FFFFFF');
    sketch.fill(oval(x, 780, 50, 9), '{honey.body}');
  }
  return sketch;
}

/** The way up the mountain, with the Great Top that leans on its peak. */
export function mountain(): Sketch {
  const sketch = backdrop(['#58B2F2', '#B4E0FC', '#FAD7EC'], 760);
  cloud(sketch, 130, 260, 0.8);
  land(sketch, '-40 640, 90 540, 240 650, 560 640, 690 520, 810 600', ['#CDBDF3', '#E9DDF2']);
  // One path serves as both fill and clip, so snow and road end exactly at the mountain's edge,
  // even where their own points lie outside it.
  const peak = 'M-40 1000Q200 700 330 384Q400 330 470 384Q580 700 810 960V1280H-40Z';
  sketch.fill(peak, sketch.fade(['#A58BE4', '#C2ACEE', '#9FDDB8', '#5CBF98']));
  sketch.inside(peak, () => {
    sketch.fill(smooth('280 330, 520 330, 510 470, 450 446, 404 480, 356 446, 290 476'), '#FFFDF8');
    const way = smooth('330 1300, 560 1040, 170 880, 560 740, 290 630, 460 540, 400 470', false);
    sketch.line(way, '#FFF0D4', 30);
    // The same line again, as steps of 4 with gaps of 20. The round ends that line() sets would
    // add 15 to both ends of a dash and close the gaps. The style overrules them; a second
    // stroke-linecap attribute would make the markup invalid.
    sketch.line(way, '#E9BFA6', 30, { 'stroke-dasharray': '4 20', style: 'stroke-linecap:butt' });
  });
  // The top's tip is close to its origin, so this sets the tip on the peak. greatTop() itself
  // turns by 7 degrees, which makes the lean 19 in all.
  sketch.group({ transform: 'translate(400 362) rotate(12) scale(.9)' }, () => greatTop(sketch, 0, 0));
  cloud(sketch, 650, 600, 0.85);
  cloud(sketch, 110, 720, 0.8);
  tree(sketch, 80, 990, 1.4, MINT_TREE);
  tree(sketch, 690, 960, 1.3, ROSE_TREE);
  flowers(sketch, 1120, 1270, 16);
  return sketch;
}

/** The top of the mountain above the clouds, with a chair for one. */
function summit(sketch: Sketch): void {
  land(sketch, '-40 660, 110 560, 260 670, 470 640, 660 540, 810 640', ['#C9B8F2', '#E9DDF2']);
  // The remainder staggers the clouds without a second list: their heights are 740, 730, 720 and
  // 740. The land that follows covers their feet.
  for (const x of [60, 290, 520, 740]) cloud(sketch, x, 720 + (x % 40), 1.2);
  land(sketch, '-40 860, 160 780, 400 750, 640 770, 810 850', ['#B4E8C0', '#6CC9A0', '#4FB391']);
  sketch.line('M118 850V700M190 850V700M118 716H190M118 752H190', '#C98A62', 14);
  sketch.line('M108 796H200', '#E8B088', 20);
  sketch.line('M134 710v12M144 710v12M154 710v12M164 710v12M174 710v12', '#FFF0D4', 3);
  sketch.group({ transform: 'translate(640 790) rotate(6) scale(1.25)' }, () => greatTop(sketch, 0, 0));
  flowers(sketch, 880, 1270, 22);
}

export function rainbow(): Sketch {
  const sketch = backdrop(['#6FC3F6', '#B4E0FC', '#FFEBDD'], 700);
  for (const [band, colour] of ['rose', 'honey', 'mint', 'sky', 'lilac'].entries()) {
    // The radius shrinks by 30 a band, from 420 to 300, while the stroke is 31 wide, so neighbours
    // overlap by 1 and no sky shows between them.
    sketch.line(archway([384, 600], 420 - band * 30, 760), `{${colour}.body}`, 31, { opacity: 0.85 });
  }
  cloud(sketch, 620, 250, 0.8);
  summit(sketch);
  return sketch;
}

export function summitAtNight(): Sketch {
  const sketch = backdrop(NIGHT_SKY, 700);
  starrySky(sketch, 560);
  moon(sketch, 220, 240, 60);
  // The line runs through the same four points as the stars below, so a star has to be moved in
  // both places. It is drawn first, and the stars cover its corners.
  sketch.line('M420 300L500 210L590 250L640 160', '#FFFFFF', 3, { opacity: 0.5 });
  for (const [x, y] of [
    [420, 300],
    [500, 210],
    [590, 250],
    [640, 160],
  ] as const) {
    star(sketch, x, y, 15, '{honey.light}');
  }
  shaded(sketch, MOONLIT, () => summit(sketch));
  return sketch;
}

/** Her crooked house from inside. */
export function home(): Sketch {
  const sketch = backdrop(['#FFD3DC', '#FFE9D6'], 860);
  for (let x = 16; x < 768; x += 88) sketch.fill(`M${x} 0h36l-26 860h-36Z`, '#FFFFFF', { opacity: 0.35 });
  sketch.fill('M0 700L768 676V870H0Z', '#BDEBD6', { stroke: '#FFFFFF', 'stroke-width': 10 });
  boards(sketch, 870, ['#F0B692', '#FFD9BC']);
  sketch.group({ transform: 'rotate(-4 270 360)' }, () => {
    // The arch is left open by archway() and closed here, because the pane is used three times: as
    // glass, as the clip for the garden and as the frame. The frame comes last and covers the cut
    // edge.
    const pane = `${archway([270, 310], 120, 500)}Z`;
    sketch.fill(pane, sketch.fade(['#7FC9F8', '#E4F4FF']));
    sketch.inside(pane, () => {
      sketch.fill(oval(230, 520, 220, 90), '#9FE0B2');
      tree(sketch, 210, 460, 0.7, ROSE_TREE);
    });
    sketch.line(`${pane}M270 190V500M150 350H390`, '#FFFFFF', 14);
    sketch.line('M130 506H410', '{rose.body}', 22);
  });
  sketch.group({ transform: 'rotate(4 580 360)' }, () => {
    hatBox(sketch, 530, 330, 0.7, '{lilac.body}');
    bush(sketch, 632, 300, 0.5, MINT_TREE, '#FFFFFF');
    sketch.fill('M610 296H654L648 334H616Z', '{rose.body}');
    sketch.line('M470 342H690', '#D99A72', 16);
    dress(sketch, 620, 350, '{sky.body}');
  });
  lamps(sketch, [-24, 70], [792, 100], 60, BRIGHT);
  sketch.fill(oval(384, 1010, 330, 90), '{lilac.light}', { stroke: '#FFFFFF', 'stroke-width': 10 });
  return sketch;
}
