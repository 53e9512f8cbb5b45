/*
 * Paints two kinds of pool picture: a garden pool seen from its edge, in a morning or a dusk
 * version, and deep water seen from above. The garden versions share one painter, and a Mood
 * record supplies the colours and the day or night choices. That painter lays down sky, hills and
 * planting first, then the water, then the jetty and whatever floats or stands in front. The view
 * from above is built round the single point 384, 640, which moon, heart and rings have in common.
 * Small helpers draw the repeated parts, and the Sketch is the only thing they change.
 */
import { chance } from '../chance';
import { oval, type Point, type Sketch, type Tones } from '../sketch';
import { backdrop, bush, cloud, flower, land, MINT_TREE, moon, ROSE_TREE, starrySky, tree } from './nature';
import { alongArch, archway, bulb, dais, spark, star } from './stagecraft';

/**
 * `night` decides between stars with a moon and sun glow with clouds, and puts bulbs into the
 * arch. The rest are colours, and the third of `leaves` must be one that can take an opacity
 * suffix such as "/0.45".
 */
type Mood = {
  sky: string[];
  hills: string[];
  leaves: Tones;
  blossom: Tones;
  water: string[];
  trim: string;
  night: boolean;
};

const MORNING: Mood = {
  sky: ['#7FC9F8', '#BFE4FD', '#FFE3EE'],
  hills: ['#CDBDF3', '#E6DAF6'],
  leaves: MINT_TREE,
  blossom: ROSE_TREE,
  water: ['#B5F0F0', '#62CDEB', '#3FA5E6'],
  trim: '{rose.body}',
  night: false,
};
const DUSK: Mood = {
  sky: ['#5B48B8', '#A784EA', '#FFC2DA'],
  hills: ['#9277DA', '#B99BEA'],
  leaves: ['#8FD3D0', '#56A9B8', '#3D7FA3'],
  blossom: ['#E6D2FF', '#BE9CF6', '#9170DE'],
  water: ['#E3C4F6', '#8F9CF0', '#5A5FCB'],
  trim: '{lilac.body}',
  night: true,
};

/** Where the pool scene's camera shows the heroine's feet. */
const FEET: Point = [293, 856];
/**
 * The level where the water starts. Everything planted behind it has to be drawn before the water,
 * which covers whatever hangs below this line.
 */
const SHORE = 690;

/** The pool that likes to listen. */
export const morningPool = (): Sketch => pool(MORNING);
/** The pool that likes to forget. */
export const duskPool = (): Sketch => pool(DUSK);

/** A garden pool with a jetty, over which she walks in from the left. */
function pool(mood: Mood): Sketch {
  // The sky's colours run out at 600, above the shore, instead of being stretched behind the
  // water.
  const sketch = backdrop(mood.sky, 600);
  if (mood.night) {
    starrySky(sketch, 420);
    moon(sketch, 520, 200, 48);
  } else {
    sketch.glow(300, 470, 420, 320, '#FFF6E0', 0.9);
    cloud(sketch, 590, 220, 0.8);
    cloud(sketch, 90, 250, 0.55);
  }
  land(sketch, '-40 540, 110 480, 300 560, 480 520, 650 450, 810 520', mood.hills);
  tree(sketch, 30, 660, 2.1, mood.blossom);
  tree(sketch, 730, 660, 2.3, mood.blossom);
  tree(sketch, 570, 660, 1.6, mood.leaves);
  // A bush is about 164 wide at this size and they stand 128 apart, so they close into a hedge.
  for (let x = 0; x <= 768; x += 128) bush(sketch, x, 672, 1.05, mood.leaves, '#FFFFFF');
  roseArch(sketch, mood);

  sketch.fill(`M0 ${SHORE}H768V1280H0Z`, sketch.fade(mood.water));
  // A strip of shade 34 high, as if the hedge darkened the water, fading from the darkest leaf
  // tone to nothing.
  sketch.fill(`M0 ${SHORE}H768v34H0Z`, sketch.fade([`${mood.leaves[2]}/0.45`, `${mood.leaves[2]}/0`]));
  // The control point is 44 above the shore, so the curve rises by half of that, to 668 in the
  // middle.
  rim(sketch, `M-20 ${SHORE}Q384 ${SHORE - 44} 788 ${SHORE}`, 26, mood.trim);
  ripples(sketch, SHORE + 50, 1220, 30);
  for (const reach of [200, 260, 330]) {
    // Rings weaken as they widen: opacity 0.3 at 200 and about 0.18 at 330. The factor 0.3
    // flattens them to lie on the water.
    sketch.line(oval(FEET[0], FEET[1] + 30, reach, reach * 0.3), '#FFFFFF', 4, { opacity: 60 / reach });
  }
  // The jetty's side, drawn before its deck; about 22 units stay visible below the deck's edge.
  sketch.fill('M-20 784L220 856V880L-20 806Z', mood.trim);
  sketch.fill('M-20 728L290 818L220 858L-20 786Z', '#FFF3E4', { stroke: '#FFFFFF', 'stroke-width': 7 });
  // Has to follow the jetty, whose squared end lies wholly beneath this platform.
  dais(sketch, FEET, 150, 44, mood.trim, ['#FFF3E4', '#FFDFC8']);

  fountain(sketch, 612, 1112, mood.trim);
  lotus(sketch, 160, 1030, 1.15);
  lotus(sketch, 60, 930, 0.7);
  lotus(sketch, 420, 1010, 0.62);
  lotus(sketch, 720, 860, 0.7);
  lilyPad(sketch, 270, 1074, 0.7);
  lilyPad(sketch, 110, 1140, 0.9);
  // The near edge of the pool dips to 1270 in the middle and comes after the floating plants; the
  // two bushes then hide its ends.
  rim(sketch, 'M-30 1170Q384 1370 798 1170', 56, mood.trim);
  bush(sketch, 30, 1300, 1.4, mood.leaves, '{rose.light}');
  bush(sketch, 738, 1300, 1.4, mood.leaves, '{rose.light}');
  return sketch;
}

function roseArch(sketch: Sketch, { leaves, night }: Mood): void {
  // Shares its x with the feet, so the arch stands centred behind her.
  const middle: Point = [FEET[0], 410];
  sketch.line(archway(middle, 176, SHORE), '#FFFFFF', 20);
  // Gives 19 points: 11 over the top and 4 down each side, about 55 apart. The lowest are near
  // 631, clear of the shore.
  const places = alongArch(middle, 176, 10, 4);
  // All leaves are laid before any bloom. In a single loop the leaves of one place could cover the
  // flower of the place before.
  for (const [index, [x, y]] of places.entries()) {
    sketch.solid(oval(x + (index % 2 ? 10 : -10), y + 16, 21, 17), leaves, 5);
  }
  for (const [index, [x, y]] of places.entries()) {
    // At night the odd places hold bulbs, by day small white flowers; the larger flowers at the
    // even places stay in both.
    if (night && index % 2) bulb(sketch, x, y, 9);
    else flower(sketch, x, y, index % 2 ? 10 : 14, index % 2 ? '#FFFFFF' : '{rose.body}');
  }
}

function rim(sketch: Sketch, path: string, width: number, trim: string): void {
  // The coloured copy is lowered by three tenths of the width and shows as the rim's side: 7.8
  // units for a width of 26.
  sketch.line(path, trim, width, { transform: `translate(0 ${width * 0.3})` });
  sketch.line(path, '#FFF8EC', width);
}

function ripples(sketch: Sketch, top: number, foot: number, count: number): void {
  const next = chance(5);
  for (let index = 0; index < count; index++) {
    // All three numbers are taken before the kind is chosen, so every item uses up the same share
    // of the sequence.
    const [x, y, length] = [next() * 768, top + next() * (foot - top), 20 + next() * 50];
    // Every fourth item is a glint, 4 to 14 in size; the others are shallow waves that start at x
    // and run to the right.
    if (index % 4 === 0) spark(sketch, x, y, length / 5);
    else sketch.line(`M${x} ${y}q${length / 2} 6 ${length} 0`, '#FFFFFF', 4, { opacity: 0.4 });
  }
}

function lilyPad(sketch: Sketch, x: number, y: number, size: number, squash = 0.4): void {
  // `squash` flattens only the height: 0.4 suits a view across the water, and 1 gives the round
  // pad seen from above.
  sketch.group({ transform: `translate(${x} ${y}) scale(${size} ${size * squash})` }, () => {
    // The long way round a circle of radius 64, closed through the centre, which leaves a notch at
    // the lower right.
    const pad = 'M0 0L58 28A64 64 0 1 0 34 55Z';
    // The offset is scaled with the pad, so at size 1 and squash 0.4 the dark edge is 4.8 units
    // deep.
    sketch.fill(pad, '#2E8F8A', { transform: 'translate(0 12)' });
    sketch.fill(pad, sketch.fade(['#A9E8C4', '#5CC59E']));
  });
}

function lotus(sketch: Sketch, x: number, y: number, size: number): void {
  lilyPad(sketch, x, y, size);
  sketch.group({ transform: `translate(${x - 4 * size} ${y}) scale(${size})` }, () => {
    // Ordered from the outermost pair inwards, so that the upright petal lies on top.
    for (const turn of [-76, 76, -48, 48, -22, 22, 0]) {
      sketch.fill('M0 0C-22 -14 -16 -40 0 -54C16 -40 22 -14 0 0Z', sketch.fade(['#FFF2F7', '{rose.body}']), {
        transform: `rotate(${turn})`,
      });
    }
  });
}

function lotusFromAbove(sketch: Sketch, x: number, y: number, size: number): void {
  sketch.group({ transform: `translate(${x} ${y}) scale(${size})` }, () => {
    // The outer ring of 8 comes first and the ring of 7, at 0.7 of the length, lies on it; the
    // unequal counts let outer petals show between inner ones.
    for (const [length, count, colours] of [
      [1, 8, ['{rose.body}', '#FFC3D8']],
      [0.7, 7, ['#FFB4CF', '#FFF2F7']],
    ] as const) {
      // Made once for each ring and shared by its petals. The spread turns the readonly list into
      // an ordinary array.
      const petal = sketch.fade([...colours]);
      for (let index = 0; index < count; index++) {
        sketch.fill('M0 0C-20 -14 -18 -36 0 -50C18 -36 20 -14 0 0Z', petal, {
          transform: `rotate(${(index * 360) / count}) scale(${length})`,
        });
      }
    }
    sketch.fill(oval(0, 0, 9), '{honey.body}');
  });
}

function fountain(sketch: Sketch, x: number, y: number, trim: string): void {
  sketch.group({ transform: `translate(${x} ${y}) scale(0.76)` }, () => {
    sketch.line(oval(0, 0, 84, 20) + oval(0, 0, 54, 12), '#FFFFFF', 4, { opacity: 0.6 });
    sketch.fill('M-26 2Q-8 -14 -10 -46H10Q8 -14 26 2Q0 10 -26 2Z', '#FFF3E4');
    sketch.fill('M-58 -62Q-50 -28 0 -28Q50 -28 58 -62Z', trim);
    sketch.fill(oval(0, -62, 60, 13), '#FFFFFF');
    sketch.fill(oval(0, -63, 50, 8), '{sky.light}');
    for (const side of [-1, 1]) {
      // The outer jet clears the bowl's edge at 60 and comes down at 78 in the pool; the inner one
      // below falls back into the bowl at 38.
      sketch.line(`M0 -66C0 -130 ${side * 72} -130 ${side * 78} -8`, '#FFFFFF', 6, { opacity: 0.75 });
      sketch.line(`M0 -66C0 -116 ${side * 36} -110 ${side * 38} -66`, '#E3F7FF', 5, { opacity: 0.9 });
    }
    sketch.glow(0, -128, 44, 44, '#FFF3C4', 0.8);
    star(sketch, 0, -128, 17, '{honey.body}');
  });
}

/** A full moon that the water carries: small waves cut its rim and draw off slips of its light. */
function mirroredMoon(sketch: Sketch, x: number, y: number): void {
  // The waves are painted in a water colour to look like gaps in the moon, so it has to suit the
  // backdrop and glow around them.
  const deep = '#4C7DDB';
  sketch.glow(x, y, 260, 260, '#FFF3C4', 0.75);
  sketch.fill(oval(x, y, 118), sketch.fade(['#FFFBE6', '#FFE7A0']));
  for (const [dx, dy, size] of [
    [-44, -40, 25],
    [38, -60, 14],
    [46, 6, 30],
    [-22, 34, 17],
  ]) {
    sketch.fill(oval(x + dx, y + dy, size, size * 0.9), '#F6CF7F', { opacity: 0.55 });
  }
  // One unit wider than the disc, so that the waves cut right through its edge without spilling
  // into the water.
  sketch.inside(oval(x, y, 119), () => {
    for (const [dx, dy, length, width] of [
      [-140, -10, 70, 8],
      [76, -34, 80, 8],
      [-130, 42, 100, 10],
      [30, 60, 110, 10],
      [-96, 82, 130, 11],
      [-50, 106, 130, 12],
    ]) {
      // `t` mirrors the first curve, which turns one crest into a crest and a trough. The entry
      // 76, -34, 80 runs from x = 460 to 540, past the disc's edge at 502, where the clip ends it.
      sketch.line(
        `M${x + dx} ${y + dy}q${length / 4} ${-width} ${length / 2} 0t${length / 2} 0`,
        deep,
        width,
      );
    }
  });
  // These lie beyond the disc's radius of 118, three below that grow shorter as they drift away
  // and one above.
  for (const [dx, dy, length] of [
    [-64, 132, 130],
    [-38, 154, 84],
    [-18, 174, 44],
    [-52, -134, 96],
  ]) {
    sketch.line(`M${x + dx} ${y + dy}q${length / 4} -8 ${length / 2} 0t${length / 2} 0`, '#FFEDB5', 9, {
      opacity: 0.85,
    });
  }
}

/** Half a heart of light round the middle: somebody has begun a wish. */
function begunHeart(sketch: Sketch, x: number, y: number): void {
  // The left half only, from the notch at -150 down to the tip at 246.
  const half = 'M0 -150C-46 -262 -236 -250 -236 -76C-236 50 -104 136 0 246';
  sketch.group({ transform: `translate(${x} ${y})` }, () => {
    // The same path flipped to the right; dashes of 1 with gaps of 26 make it a dotted hint of the
    // half not yet drawn.
    sketch.line(half, '#FFFFFF', 7, { transform: 'scale(-1 1)', opacity: 0.45, 'stroke-dasharray': '1 26' });
    // Widest and faintest first, so the three strokes build up to a bright core with a soft edge.
    sketch.line(half, '#FF8FC0', 40, { opacity: 0.22 });
    sketch.line(half, '#FF9FCB', 24, { opacity: 0.5 });
    sketch.line(half, '#FFF4FA', 10);
    sketch.glow(0, 246, 66, 66, '#FFF3C4', 0.9);
    star(sketch, 0, 246, 24, '{honey.body}');
    spark(sketch, -206, -176, 20);
    spark(sketch, -246, 18, 14);
    spark(sketch, -116, 170, 18);
  });
}

/** Deep water from above, dark enough for a wish that is drawn with light; the moon lies where the strokes meet. */
export function water(): Sketch {
  const sketch = backdrop(['#2B2A86', '#3557BE', '#2A2F8C']);
  sketch.glow(384, 640, 560, 560, '#6CC1FB', 0.6);
  for (const reach of [240, 340, 450, 570]) {
    // Rings grow broader and fainter outwards: 7.4 wide at opacity 0.21 for 240, 12.1 at 0.08 for
    // 570. A reach of 780 or more would bring the opacity to 0 or below.
    sketch.line(oval(384, 640, reach), '#BFE9FF', 4 + reach / 70, { opacity: 0.3 - reach / 2600 });
  }
  // The heart must follow the moon and use the same centre, as its outline is drawn round the
  // disc.
  mirroredMoon(sketch, 384, 640);
  begunHeart(sketch, 384, 640);
  ripples(sketch, 40, 1240, 34);
  for (const [x, y, size, blooms] of [
    [120, 330, 0.9, false],
    [70, 210, 1.4, true],
    [668, 300, 1.2, true],
    [150, 1090, 1.5, true],
    [290, 1200, 0.8, false],
    [640, 1130, 1.3, true],
    [700, 980, 0.7, false],
    [560, 1226, 0.6, false],
  ] as const) {
    lilyPad(sketch, x, y, size, 1);
    // The blossom follows its own pad and takes the same size, set slightly up and left of the
    // pad's centre.
    if (blooms) lotusFromAbove(sketch, x - 6, y - 8, size);
  }
  return sketch;
}
