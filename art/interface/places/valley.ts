/*
 * Composes the wide morning view in one Sketch, from the sky through mountains and hills to the
 * meadow at the foot, with petals over everything. Depth comes from the order of calls alone, so
 * moving a call changes what hides what. greatTop() is also used by the mountain scenes, which is
 * why it draws around a given point and leaves size and extra lean to the caller's group. The
 * outlines run past the picture's edges, where the corners that smooth() rounds are cut off.
 */
import { chance } from '../chance';
import { akuai } from '../people/akuai';
import { shasha } from '../people/shasha';
import { oval, type Point, Sketch, smooth } from '../sketch';
import { cloud, flowers, house, lamps, MINT_TREE, ROOFS, ROSE_TREE, tree, windmill } from './nature';

/** The valley in the morning, seen from the meadow: the Great Top on its mountain, the stage below. */
export function valley(): Sketch {
  const sketch = new Sketch(768, 1280);
  sketch.fill('M0 0H768V1280H0Z', sketch.fade(['#6FC3F6', '#9AD6FB', '#CBE3FD', '#FAD7EC', '#FFD9D6']));
  sketch.glow(384, 620, 520, 380, '#FFF0DC', 1);
  lightRays(sketch, 384, 610);
  cloud(sketch, 96, 392, 0.95);
  cloud(sketch, 690, 330, 1.1);
  // The figure is drawn in its own measures, and the group moves and shrinks it. Coming before the
  // mountains, it stays behind them wherever they meet.
  sketch.group({ transform: 'translate(524 440) scale(.29)' }, () => shasha(sketch));
  cloud(sketch, 150, 590, 0.5, 0.8);

  // far mountains, the middle one carries the Great Top
  sketch.fill(
    smooth('-40 1000, -40 760, 70 690, 170 740, 250 800, 520 810, 610 720, 700 668, 810 740, 810 1000'),
    sketch.fade(['#C9B8F2', '#DCCBF3', '#E9DDF2']),
  );
  sketch.fill(
    smooth('150 1000, 230 850, 318 742, 352 716, 416 716, 450 742, 540 850, 640 1000'),
    sketch.fade(['#B39BE8', '#CDB8F0', '#E2D3F2']),
  );
  // The snow repeats the summit's four points from the mountain above, so both outlines share the
  // same curve between 352 and 416. Change them together, and with them the top, which stands
  // midway at 384, 716.
  sketch.fill(
    smooth('352 716, 416 716, 450 742, 424 752, 404 738, 382 760, 358 740, 326 752, 318 742'),
    '#FFFDF8',
  );
  greatTop(sketch, 384, 716);

  // hills, from far to near
  sketch.fill(smooth('150 1120, 230 930, 384 862, 540 930, 620 1120'), sketch.fade(['#D3F0CC', '#A2DFB8']));
  sketch.fill(
    smooth('-60 1120, -40 868, 90 826, 230 872, 360 930, 420 1120'),
    sketch.fade(['#BFEBCB', '#8FD9B4']),
  );
  sketch.fill(
    smooth('330 1120, 420 920, 560 860, 690 820, 830 870, 830 1120'),
    sketch.fade(['#CDEFC4', '#93DAAE']),
  );
  windmill(sketch, 92, 838, 1);
  house(sketch, 196, 872, 0.62, ROOFS[2], -5);
  house(sketch, 640, 850, 0.74, ROOFS[0], 3);
  house(sketch, 712, 846, 0.56, ROOFS[1], -3);
  for (const [x, y, size, tones] of [
    [30, 866, 0.62, MINT_TREE],
    [146, 866, 0.46, ROSE_TREE],
    [258, 900, 0.6, MINT_TREE],
    [560, 884, 0.56, ROSE_TREE],
    [594, 872, 0.42, MINT_TREE],
    [754, 870, 0.7, MINT_TREE],
  ] as const) {
    tree(sketch, x, y, size, tones);
  }
  sketch.fill(
    smooth('-60 1320, -40 960, 140 930, 384 962, 620 930, 830 964, 830 1320'),
    sketch.fade(['#9FE0B2', '#6CC9A0', '#4FB391']),
  );
  // The path is laid before the stage, which then covers its middle part, so that it seems to lead
  // up to the stage and on behind it.
  sketch.fill(
    smooth(
      '300 1300, 330 1130, 440 1090, 380 1040, 388 960, 404 960, 424 1030, 500 1086, 450 1150, 500 1300',
    ),
    '#FFF0D4',
    { opacity: 0.75 },
  );
  stage(sketch, 384, 1064);
  // Both ends of the string lie outside the picture, so it seems to go on.
  lamps(sketch, [-24, 776], [792, 776], 92, ['{rose.body}', '{honey.body}', '{lilac.body}', '{sky.body}']);
  sketch.group({ transform: 'translate(606 884) scale(.15)' }, () => akuai(sketch));
  tree(sketch, 40, 1060, 1.5, MINT_TREE);
  tree(sketch, 118, 1034, 0.86, ROSE_TREE);
  tree(sketch, 736, 1066, 1.6, ROSE_TREE);
  tree(sketch, 650, 1030, 0.8, MINT_TREE);
  meadow(sketch);
  petals(sketch);
  return sketch;
}

function lightRays(sketch: Sketch, x: number, y: number): void {
  for (let ray = 0; ray < 14; ray++) {
    // The rays start 0.449 radians apart and are 0.18 wide, so sky remains between them. The first
    // points right: from 384, 610 it opens to about y 542 and 678 at x 1141.
    const turn = (ray / 14) * 2 * Math.PI;
    const edge = (side: number): Point => [x + 760 * Math.cos(turn + side), y + 760 * Math.sin(turn + side)];
    sketch.fill(`M${x} ${y}L${edge(-0.09).join(' ')}L${edge(0.09).join(' ')}Z`, '#FFFFFF', { opacity: 0.13 });
  }
}

/** The toy that turns the world: a striped spinning top, with the wind that it makes. */
export function greatTop(sketch: Sketch, x: number, y: number): void {
  // Half an ellipse from left to right; the sweep flag sends it below the centre for the front and
  // above for the back. The back halves are drawn before the body and the front ones after it, so
  // each ring seems to pass around the toy.
  const wind = (r: number, height: number, front: boolean, opacity: number) =>
    sketch.line(`M${-r} ${height}A${r} ${r * 0.24} 0 0 ${front ? 0 : 1} ${r} ${height}`, '#FFFFFF', 7, {
      opacity,
    });
  // The origin is the point the toy stands on: the body ends at 4 just below it, and the knob
  // reaches up to -257.
  sketch.group({ transform: `translate(${x} ${y}) rotate(7)` }, () => {
    wind(150, -96, false, 0.5);
    wind(118, -40, false, 0.45);
    sketch.fill('M-9 -196h18v-34a9 9 0 0 0 -18 0Z', '{honey.lip}');
    sketch.solid(oval(0, -240, 17), ['{honey.light}', '{honey.body}', '{honey.lip}'], 4);
    const body = smooth(
      '0 4, -26 -34, -92 -86, -112 -132, -70 -178, 0 -200, 70 -178, 112 -132, 92 -86, 26 -34',
    );
    sketch.solid(body, ['{rose.light}', '{rose.body}', '{rose.lip}'], 10);
    sketch.inside(body, () => {
      // Both edges sag by 22 in the middle, half the control point's 44, which makes the flat body
      // look round. The honey band from -130 to -106 thus runs from -108 to -84 at the centre. The
      // ends at 130 lie outside the body, and the clip trims them.
      const band = (top: number, bottom: number, colour: string) =>
        sketch.fill(
          `M-130 ${top}Q0 ${top + 44} 130 ${top}V${bottom}Q0 ${bottom + 44} -130 ${bottom}Z`,
          colour,
        );
      band(-168, -146, '#FFFDF6');
      band(-130, -106, '{honey.body}');
      band(-90, -72, '#FFFDF6');
      band(-54, -36, '{mint.body}');
      sketch.glow(-48, -150, 44, 34, '#FFFFFF', 0.8);
      sketch.glow(84, -90, 60, 80, '{rose.stroke}', 0.3);
    });
    wind(150, -96, true, 0.9);
    wind(118, -40, true, 0.8);
  });
}

function stage(sketch: Sketch, x: number, y: number): void {
  sketch.fill(oval(x, y + 34, 236, 58), '#2E7A6C', { opacity: 0.28 });
  sketch.fill(`M${x - 216} ${y}v26a216 52 0 0 0 432 0v-26Z`, '{rose.body}');
  for (let scallop = 0; scallop < 15; scallop++) {
    // The half step keeps the trim off the two ends and centres it: the eighth of the 15 sits at a
    // quarter turn, straight below the middle. The white oval drawn next hides the upper parts.
    const turn = Math.PI * ((scallop + 0.5) / 15);
    sketch.fill(oval(x - 214 * Math.cos(turn), y + 6 + 50 * Math.sin(turn), 21, 17), '#FFFFFF');
  }
  sketch.fill(oval(x, y, 220, 54), '#FFFFFF');
  sketch.fill(oval(x, y - 1, 208, 48), sketch.fade(['#FFE3C8', '#FFD0B0']));
  sketch.line(oval(x, y - 1, 164, 36), '#FFFFFF', 5, { opacity: 0.8 });
  sketch.glow(x, y - 4, 150, 34, '#FFFFFF', 0.8);
}

function meadow(sketch: Sketch): void {
  sketch.fill(
    smooth('-60 1400, -40 1176, 120 1140, 384 1180, 650 1140, 830 1180, 830 1400'),
    sketch.fade(['#6CCB9D', '#3E9F86']),
  );
  flowers(sketch, 1166, 1272, 46);
}

function petals(sketch: Sketch): void {
  const next = chance(23);
  for (let petal = 0; petal < 18; petal++) {
    // Four draws a petal, taken in this order, so inserting one shifts the values of those after
    // it. Draws of 0.5 give x 384, y 700, half a turn and size 0.95.
    const [x, y, turn, size] = [next() * 768, 420 + next() * 560, next() * 360, 0.6 + next() * 0.7];
    sketch.fill(smooth('0 -12, 8 0, 0 12, -7 0'), '#FF9DC0', {
      transform: `translate(${x.toFixed(0)} ${y.toFixed(0)}) rotate(${turn.toFixed(0)}) scale(${size.toFixed(2)})`,
      opacity: 0.85,
    });
  }
}
