/*
 * Draws four halls as backdrops of the game and the three steps of a podium. Each hall starts from
 * a backdrop, adds its scenery from back to front and returns the sketch, which is turned into
 * pixels elsewhere; only the podium steps are rendered here. Symmetrical things are given for the
 * left side and passed through mirrored. The drape and valance of the curtain return here, shifted
 * or squeezed by a group to suit the hall.
 */
import { chance } from '../chance';
import { drawSvg, type Picture } from '../picture';
import { oval, type Point, Sketch, smooth } from '../sketch';
import { drape, valance } from './curtain';
import {
  BRIGHT,
  backdrop,
  bunting,
  bush,
  flower,
  lamps,
  land,
  MINT_TREE,
  mirrored,
  ROSE_TREE,
  tree,
} from './nature';
import { alongArch, archway, beam, bulb, dais, spark, star } from './stagecraft';

/** Boards that run towards the viewer, from a height to the foot of the picture. */
export function boards(sketch: Sketch, top: number, colours: string[]): void {
  // The 13 seams are 64 apart at the top and 170 apart at the foot, which gives the depth. The
  // outer ones leave the picture on their way down.
  sketch.fill(`M0 ${top}H768V1280H0Z`, sketch.fade(colours));
  for (let board = -6; board <= 6; board++) {
    sketch.line(`M${384 + board * 64} ${top}L${384 + board * 170} 1280`, '#FFFFFF', 3, { opacity: 0.28 });
  }
  // Last, because it reaches 2 below the top edge and so covers the ends of the seams.
  sketch.fill(`M0 ${top - 18}H768v20H0Z`, '#FFF8EC');
}

/** A little dress on a hanger, whose hook is at the point. */
export function dress(sketch: Sketch, x: number, y: number, colour: string): void {
  sketch.group({ transform: `translate(${x} ${y})` }, () => {
    sketch.line('M0 0V14M-22 26L0 14L22 26', '{honey.lip}', 4);
    // The hem goes in before the skirt, which hides all but the lower rims of the circles. The
    // outermost reach 36 + 14 = 50, just the half width of the skirt.
    for (const hem of [-36, -12, 12, 36]) sketch.fill(oval(hem, 142, 14), '#FFFFFF');
    sketch.fill('M-24 22L-10 22Q0 36 10 22H24L16 70Q44 100 50 138Q0 152 -50 138Q-44 100 -16 70Z', colour);
    sketch.line('M-15 70H15', '#FFFFFF', 8);
  });
}

/** The lit corner of a dress shop. The dais lies where the previews' cameras show the heroine's feet. */
export function salon(): Sketch {
  const sketch = backdrop(['#6E52CF', '#9B7BE6', '#C48BDD'], 780);
  for (let x = 16; x < 768; x += 88) sketch.fill(`M${x} 0h32V780h-32Z`, '#FFFFFF', { opacity: 0.1 });
  boards(sketch, 790, ['#9A5FB8', '#C078BE', '#A863B4']);
  const middle: Point = [384, 370];
  // The arch is an open path. Z closes it for the filling, while the strokes below use it without
  // Z, so that no line runs across the foot.
  sketch.fill(`${archway(middle, 190, 790)}Z`, sketch.fade(['#FFC4DC', '#F59BC6', '#E58AC4']));
  sketch.glow(384, 420, 200, 300, '#FFF4E4', 0.75);
  sketch.line(archway(middle, 196, 780), '#FFF8EC', 26);
  sketch.line(archway(middle, 196, 780), '{honey.body}', 14);
  for (const [x, y] of alongArch(middle, 196, 10, 6)) bulb(sketch, x, y, 8);

  sketch.line('M-10 420H150M618 420H778', '{honey.light}', 9);
  // Hooks sit on the rails at 420. On each side the outer dress comes first and the inner one
  // overlaps it, as they are 100 wide but 82 apart. The inner list picks colours by index, so
  // BRIGHT needs at least five.
  for (const [index, x] of [30, 112, 738, 656].entries()) dress(sketch, x, 420, BRIGHT[[3, 0, 1, 4][index]]);
  hatBox(sketch, 106, 846, 1, '{mint.body}');
  // Stands on the first box: 784 is 846 less the 62 to the middle of its lid.
  hatBox(sketch, 112, 784, 0.72, '{rose.body}');
  bush(sketch, 668, 782, 0.85, MINT_TREE, '{rose.light}');
  sketch.solid('M628 776H708L696 846H640Z', ['#FFFFFF', '#FFF3E4', '#F3C9B8'], 7);
  dais(sketch, [384, 894], 200, 50, '{rose.body}', ['#FFF3E4', '#FFE1D0']);
  // After the dais and the dresses, so that the light falls over them.
  mirrored(sketch, () => beam(sketch, [130, 60], [390, 930], 190, '#FFF8DC', 0.4));
  sketch.group({ transform: 'translate(0 -40)' }, () => valance(sketch));
  mirrored(sketch, () => {
    spark(sketch, 130, 270, 16);
    spark(sketch, 164, 210, 9);
  });
  return sketch;
}

/**
 * The point is the foot of the box, not its centre, so boxes can be stacked by their y. Size
 * scales the ribbons' widths too.
 */
export function hatBox(sketch: Sketch, x: number, y: number, size: number, colour: string): void {
  sketch.group({ transform: `translate(${x} ${y}) scale(${size})` }, () => {
    sketch.fill('M-52 -56V0Q0 16 52 0V-56Z', colour);
    sketch.line('M-28 -44V2M0 -44V5M28 -44V2', '#FFFFFF', 9, { opacity: 0.5 });
    sketch.fill('M-57 -62v16Q0 -30 57 -46v-16Z', '#FFE1EA');
    sketch.fill(oval(0, -62, 57, 11), '#FFFFFF');
  });
}

/** The contest's open-air stage. Entrants cross it from the left to the right; its runway points at the viewer. */
export function catwalk(): Sketch {
  const sketch = backdrop(['#7F8FF0', '#C4A8F5', '#FFC3D8', '#FFE2C8'], 760);
  land(sketch, '-40 660, 120 610, 330 680, 560 640, 690 590, 810 640', ['#B79EEA', '#D9C6F4']);
  mirrored(sketch, () => {
    tree(sketch, 40, 830, 1.9, MINT_TREE);
    tree(sketch, 132, 830, 1.2, ROSE_TREE);
  });
  const middle: Point = [384, 520];
  const doorway = `${archway(middle, 214, 850)}Z`;
  sketch.fill(doorway, sketch.fade(['#7C5BDB', '#A98AF8']));
  sketch.inside(doorway, () => {
    for (let x = 180; x < 600; x += 51) sketch.line(`M${x} 290V850`, '{lilac.light}', 18, { opacity: 0.25 });
    sketch.glow(384, 600, 210, 300, '#FFE9F4', 0.85);
  });
  // Covers 200 to 244 from the middle and so hides the edge of the doorway at 214. The narrower
  // rose stroke leaves 7 of white on either side.
  sketch.line(archway(middle, 222, 850), '#FFFFFF', 44);
  sketch.line(archway(middle, 222, 850), '{rose.body}', 30);
  for (const [x, y] of alongArch(middle, 222, 12, 5)) bulb(sketch, x, y, 9);

  sketch.fill('M0 1000H768V1280H0Z', sketch.fade(['#6A49BE', '{lilac.stroke}']));
  // One outline for the cross stage and the runway, which widens from 312 at y 1004 to 512 at
  // 1300. It is used twice: 34 lower as the front edge, then as the floor on top of it.
  const walk = 'M-20 846H788V1004H540L640 1300H128L228 1004H-20Z';
  sketch.fill(walk, '{rose.lip}', { transform: 'translate(0 34)' });
  sketch.fill(walk, sketch.fade(['#FFE6D6', '#FFF6EA', '#FFE0D0']), { stroke: '#FFFFFF', 'stroke-width': 8 });
  sketch.fill('M296 850H472L584 1280H184Z', sketch.fade(['#FF9CC2', '{rose.body}', '{rose.lip}']));
  sketch.glow(384, 942, 210, 56, '#FFFFFF', 0.85);
  mirrored(sketch, () => {
    sketch.line('M296 852L184 1280', '{honey.light}', 6);
    for (const x of [26, 86, 146, 204]) bulb(sketch, x, 1022, 7);
    // Steps of 20 across and 60 down keep to the runway's slanting edge: the third bulb is at 168
    // 1184, where the edge is at about 167. The radius grows from 8 to 11 towards the viewer.
    for (const step of [1, 2, 3, 4]) bulb(sketch, 228 - step * 20, 1004 + step * 60, 7 + step);
    bush(sketch, 150, 868, 0.72, MINT_TREE, '{rose.light}');
    beam(sketch, [-10, 120], [400, 980], 190, '#FFFBE6', 0.42);
    audience(sketch);
  });
  return sketch;
}

/** Heads with ears, from behind, each with a star on a stick. */
function audience(sketch: Sketch): void {
  for (const [x, y, ear] of [
    [40, 1130, 30],
    [122, 1160, 14],
    [20, 1230, 14],
    [96, 1262, 30],
  ] as const) {
    // The nearer row, below 1200, is darker.
    const shade = y > 1200 ? '#35207A' : '#452A94';
    sketch.line(`M${x + 30} ${y}l14 -52`, '{lilac.light}', 4);
    star(sketch, x + 45, y - 58, 11, '{honey.light}');
    // The centre rises with half the ear's height, so that long and short ears alike end inside
    // the head, at y - 7 and y - 15.
    for (const side of [-20, 20]) sketch.fill(oval(x + side, y - 22 - ear / 2, 12, ear), shade);
    sketch.fill(oval(x, y, 35, 32), shade);
    sketch.fill(oval(x, y + 76, 48, 54), shade);
  }
}

/** A wall with strings of lamps, on which photos hang. */
export function photoWall(): Sketch {
  const sketch = backdrop(['#FFC2D6', '#FFE3DC'], 1280);
  for (let x = 0; x < 768; x += 96) sketch.fill(`M${x} 0h48V1280h-48Z`, '#FFFFFF', { opacity: 0.3 });
  const next = chance(5);
  for (let y = 150; y < 1280; y += 96) {
    for (let x = 24; x < 768; x += 96) {
      const bloom = next() < 0.5 ? '#FFFFFF' : '{rose.light}';
      // Moves every other row by half a step. Rows are 96 apart, so y / 96 grows by exactly 1 each
      // time: 1.56 gives a shift of 48, 2.56 none. Another row distance would break the pattern
      // unless the divisor changes with it.
      flower(sketch, x + 48 * ((y / 96) % 2 < 1 ? 0 : 1), y, 7, bloom);
    }
  }
  sketch.glow(384, 640, 420, 520, '#FFF8EC', 0.75);
  bunting(sketch, [150, 150], 30);
  lamps(sketch, [-24, 250], [792, 210], 70, BRIGHT);
  lamps(sketch, [-24, 590], [792, 640], 60, BRIGHT);
  return sketch;
}

/** Where the rankings' podium stands; the list covers the lower half. */
export function prizeHall(): Sketch {
  const sketch = backdrop(['#6E52CF', '#A98AF8', '#F2B4E2'], 400);
  sketch.glow(384, 270, 340, 220, '#FFF1D6', 0.8);
  boards(sketch, 392, ['#EF9FC8', '#E78FC4', '#D97FC0']);
  mirrored(sketch, () => beam(sketch, [150, 0], [330, 430], 130, '#FFFBE6', 0.45));
  bunting(sketch, [96, 96], 40);
  const next = chance(3);
  // Each petal takes three values from next, in the order x, y and turn. With values from 0 to 1
  // it lies between y 150 and 350, above the floor at 392.
  for (let petal = 0; petal < 26; petal++) {
    sketch.fill(smooth('0 -9, 6 0, 0 9, -5 0'), BRIGHT[petal % 2], {
      transform: `translate(${next() * 768} ${150 + next() * 200}) rotate(${next() * 180})`,
    });
  }
  // Squeezed to 0.42 of its height, the drape ends near y 554 and its tie sits at about 319.
  mirrored(sketch, () => sketch.group({ transform: 'translate(-70 0) scale(1 .42)' }, () => drape(sketch)));
  sketch.group({ transform: 'translate(0 -70)' }, () => valance(sketch));
  return sketch;
}

const STEP_WIDTH = 188;
/**
 * Space above a step for its cup. At full size the bowl's white outline ends only about 1.5 below
 * the top of the picture, so a larger cup needs more room.
 */
const CUP_ROOM = 104;
/**
 * The order is the rank: the index becomes the number in the key, so honey is podium1. With the
 * cup's room the pictures are 280, 252 and 232 high.
 */
const STEPS = [
  { family: 'honey', height: 176, cup: 1 },
  { family: 'sky', height: 148, cup: 0.84 },
  { family: 'rose', height: 128, cup: 0.74 },
];

/** The three steps of the podium, each with its cup and a plate for a name. */
export const loadPodium = (): Promise<Picture[]> =>
  Promise.all(
    STEPS.map(async ({ family, height, cup }, index) => {
      const sketch = new Sketch(STEP_WIDTH, CUP_ROOM + height);
      const [light, body, lip] = [`{${family}.light}`, `{${family}.body}`, `{${family}.lip}`];
      // Centres a box by leaving x free on both sides.
      const box = (x: number, y: number, h: number, fill: string) =>
        sketch.add(
          `<rect x="${x}" y="${y}" width="${STEP_WIDTH - 2 * x}" height="${h}" rx="14" fill="${fill}"/>`,
        );
      box(1, CUP_ROOM, height, '#FFFFFF');
      box(5, CUP_ROOM + 4, height - 8, lip);
      // 7 shorter than the lip colour beneath it, which stays visible as the thick lower edge of
      // the step.
      box(5, CUP_ROOM + 4, height - 15, sketch.fade([light, body, body]));
      // Eight circles, half hidden by the white bar drawn next, leave a scalloped border of icing.
      for (let x = 20; x < STEP_WIDTH - 10; x += 21.1) sketch.fill(oval(x, CUP_ROOM + 11, 10.5), '#FFFFFF');
      box(0, CUP_ROOM - 6, 18, '#FFFFFF');
      box(9, CUP_ROOM + 28, 40, '{page}');
      if (index === 0) for (const x of [62, 94, 126]) flower(sketch, x, CUP_ROOM + 144, 6, '#FFFFFF');
      sketch.group({ transform: `translate(${STEP_WIDTH / 2} ${CUP_ROOM - 4}) scale(${cup})` }, () => {
        const handles = 'M-34 -82C-66 -86 -60 -48 -26 -46M34 -82C66 -86 60 -48 26 -46';
        const bowl = 'M-38 -94H38Q40 -42 8 -32V-16Q26 -14 28 0H-28Q-26 -14 -8 -16V-32Q-40 -42 -38 -94Z';
        // Both white outlines come before any colour; otherwise the bowl's outline would cut into
        // the coloured handles.
        sketch.line(handles, '#FFFFFF', 16);
        sketch.line(bowl, '#FFFFFF', 9);
        sketch.line(handles, lip, 8);
        sketch.solid(bowl, [light, body, lip], 6);
      });
      // The entry keeps units while the PNG has two pixels for each: the first step is 188 by 280
      // here and 376 by 560 in pixels.
      const { width, height: whole } = sketch;
      const png = await drawSvg(sketch.toString());
      return { key: `ui/rank/podium${index + 1}.png`, atlas: 'podium', width, height: whole, png };
    }),
  );
