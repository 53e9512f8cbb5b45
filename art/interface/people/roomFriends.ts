/*
 * Draws the living things of the room, one function for each, onto a sketch that the caller
 * provides. None of them has moods or keeps anything between calls, so they can be drawn singly
 * and in any order. Within a figure the order is fixed, because later shapes cover earlier ones.
 * Patterns are painted too large and clipped to an outline, while glows, shadows and motion marks
 * are sent behind the figure.
 */
import { type Line, oval, type Point, type Sketch, smooth, type Tones } from '../sketch';
import { calmEye, cheek, eye, happyEye, laugh, smile } from './face';

/** The friends from her room: things that are awake, because the whole house once danced. */

const ROSE: Tones = ['{rose.light}', '{rose.body}', '{rose.lip}'];
const HONEY: Tones = ['{honey.light}', '{honey.body}', '{honey.lip}'];
const SKY: Tones = ['{sky.light}', '{sky.body}', '{sky.lip}'];

/** 阿单: one striped sock, looking for the other one. */
export function adan(sketch: Sketch): void {
  const sock = smooth(
    '170 96, 250 76, 338 92, 346 240, 338 388, 400 442, 440 510, 410 572, 320 590, 220 580, 168 520, 160 400, 164 240',
  );
  sketch.solid(sock, ['#FFFFFF', '#FFF6EC', '#F0CDBE'], 14);
  // Stripes, toe, heel and cuff all spill over the outline on purpose and are trimmed here, so the
  // sock can change shape without redrawing them.
  sketch.inside(sock, () => {
    for (const [y, colour] of [
      [330, '{mint.body}'],
      [392, '{rose.body}'],
    ] as const) {
      // The curve's control point is 34 lower than its ends, so the stripe sags by half of that:
      // the one at 330 passes the middle at 347.
      sketch.line(`M140 ${y}Q250 ${y + 34} 370 ${y}`, colour, 28);
    }
    sketch.fill(smooth('330 460, 396 430, 480 500, 450 600, 330 600, 306 530'), '{sky.body}');
    sketch.fill(smooth('140 470, 196 480, 214 540, 186 600, 140 590'), '{honey.body}');
    sketch.line('M170 500l22 8M176 524l24 2M182 548l22 -6', '{honey.stroke}', 5);
    sketch.fill(smooth('120 60, 380 60, 380 150, 250 176, 120 150'), '{mint.body}');
    // Ten ribs, from x 150 to 366, are laid over the cuff and cut off by the clip.
    for (let x = 150; x < 370; x += 24) sketch.line(`M${x} 70V176`, '{mint.lip}', 6, { opacity: 0.5 });
  });
  // The dark opening is painted outside the clip and over the cuff, which makes the sock look
  // hollow.
  sketch.fill(oval(254, 94, 82, 24), '{mint.stroke}');
  // eyes are two buttons of different coats
  for (const [x, size, tones] of [
    [206, 31, SKY],
    [300, 35, ROSE],
  ] as const) {
    // Pupil and both glints are fractions of the button's size, so unequal buttons keep the same
    // look. For size 31 the pupil has a radius of about 20.5 and the large glint 7.4.
    sketch.solid(oval(x, 234, size), tones, 5);
    sketch.fill(oval(x, 231, size * 0.66), '#3B1B3F');
    sketch.fill(oval(x - size * 0.2, 231 - size * 0.22, size * 0.24), '#fff');
    sketch.fill(oval(x + size * 0.24, 231 + size * 0.24, size * 0.11), '#fff');
  }
  cheek(sketch, 186, 288, 28);
  cheek(sketch, 322, 290, 28);
  smile(sketch, 252, 288, 24);
  sketch.line(smooth('170 330, 112 318, 84 258', false), '#F0CDBE', 32);
  sketch.line(smooth('170 326, 112 314, 83 256', false), '#FFF6EC', 23);
}

/** 呼呼: a teapot that lets off steam whenever something is exciting. */
export function huhu(sketch: Sketch): void {
  for (const [x, y, r] of [
    [54, 170, 20],
    [84, 120, 27],
    [72, 58, 33],
  ] as const)
    sketch.solid(oval(x, y, r), ['#FFFFFF', '#FFFFFF', '#D3E6F8'], 5);
  for (const x of [170, 250, 330]) sketch.solid(oval(x, 566, 30, 26), ['#FF8A96', '#E8485F', '#B52B4C'], 6);
  // Handle and spout go down before the belly, which hides where they are joined on.
  sketch.line(smooth('386 260, 470 270, 476 390, 396 450', false), '#B52B4C', 44);
  sketch.line(smooth('384 256, 466 268, 471 386, 394 444', false), '#FF7384', 30);
  sketch.solid(
    smooth('130 430, 70 380, 56 286, 20 232, 66 206, 102 254, 118 316, 160 340'),
    ['#FFA2AC', '#FF6C7E', '#D93D5C'],
    9,
  );
  sketch.solid(
    smooth('96 400, 116 280, 190 218, 310 218, 384 280, 404 400, 360 516, 250 566, 140 516'),
    ['#FFA2AC', '#FF6C7E', '#D93D5C'],
    16,
  );
  // The tilt turns about 250 190, inside the lid, and takes the knob along: its centre moves about
  // 8 to the left.
  sketch.group({ transform: 'rotate(-7 250 190)' }, () => {
    sketch.solid(
      smooth('156 214, 176 164, 250 138, 324 164, 344 214, 250 228'),
      ['#FFA2AC', '#FF6C7E', '#D93D5C'],
      8,
    );
    sketch.solid(oval(250, 122, 28, 27), HONEY, 6);
  });
  // This oval is only a clip and is never painted. The dots rise towards the sides, from y 486 in
  // the middle to 472.8 at x 140, and so follow the round belly.
  sketch.inside(oval(250, 480, 150, 80), () => {
    for (const x of [140, 196, 250, 304, 360])
      sketch.fill(oval(x, 486 + Math.abs(250 - x) * -0.12, 13), '#FFFFFF', { opacity: 0.85 });
  });
  eye(sketch, 196, 340, { size: 28, iris: '{rose.body}' });
  eye(sketch, 304, 340, { size: 28, iris: '{rose.body}' });
  // The cheeks pass a colour of their own, since the pot is already red.
  cheek(sketch, 148, 392, 32, '#FFD0C0');
  cheek(sketch, 352, 392, 32, '#FFD0C0');
  laugh(sketch, 250, 384, 32, 40);
  // The glint is turned about its own centre, so the rotation tilts it without moving it.
  sketch.fill(oval(170, 270, 34, 17), '#fff', { transform: 'rotate(-32 170 270)', opacity: 0.85 });
}

/** 刷刷: a mop; the hairdo matters most. */
export function shuashua(sketch: Sketch): void {
  sketch.solid('M234 330H266V592H234Z', ['#F8D2A4', '#E9B078', '#C9844F'], 4);
  sketch.solid(smooth('206 560, 294 560, 312 590, 188 590'), ROSE, 6);
  // Each lock brings its own dark edge, 4 on either side. Because edge and colour are painted
  // together, a later lock stays visibly separate from those beneath it.
  const lock = (points: Line, width: number, colour: string) => {
    sketch.line(smooth(points, false), '{sky.stroke}', width + 8, { opacity: 0.85 });
    sketch.line(smooth(points, false), colour, width);
  };
  const shades = ['{sky.body}', '{sky.light}', '{sky.body}', '#8FD2FF'];
  // The list jumps from side to side and works inwards, so the outermost locks lie at the bottom.
  // For x 66 the lock runs through 158 120, 66 250 and 46 380 and ends at 66 446; the ends curl
  // away from the middle on both sides.
  for (const [index, x] of [66, 440, 104, 398, 146, 356].entries()) {
    lock(
      `250 96, ${(250 + x) / 2} 120, ${x} 250, ${x + (x < 250 ? -20 : 20)} 380, ${x} 446`,
      40,
      shades[index % 4],
    );
  }
  // The face belongs between the two sets of locks: it covers the back ones, and the fringe below
  // falls over it.
  sketch.solid(oval(250, 280, 122, 116), ['#FFE9CC', '#F8D2A4', '#DDA06C'], 11);
  eye(sketch, 206, 290, { size: 28, iris: '{sky.lip}' });
  eye(sketch, 306, 290, { size: 28, iris: '{sky.lip}' });
  cheek(sketch, 168, 336, 28);
  cheek(sketch, 334, 336, 28);
  smile(sketch, 254, 344, 26);
  for (const [index, points] of (
    [
      [
        [262, 70],
        [360, 100],
        [384, 180],
        [362, 262],
        [396, 320],
      ],
      [
        [240, 66],
        [150, 100],
        [128, 180],
        [140, 240],
        [108, 300],
      ],
      [
        [254, 62],
        [330, 110],
        [338, 170],
        [320, 222],
        [338, 262],
      ],
      [
        [244, 62],
        [190, 120],
        [186, 170],
        [164, 214],
      ],
      [
        [258, 58],
        [286, 110],
        [280, 160],
        [256, 206],
      ],
    ] as Point[][]
  ).entries()) {
    // Starting one shade further on keeps the fringe from repeating the back row's colours in
    // step. The 4 has to match the length of shades.
    lock(points, 38, shades[(index + 1) % 4]);
  }
  // The cap hides the roots of the fringe, which all start between y 58 and 70.
  sketch.solid(smooth('196 66, 216 34, 250 22, 284 34, 304 66, 250 88'), ROSE, 6);
  sketch.behind(() => sketch.line('M408 120l16 -10M424 152l20 0M86 126l-16 -10M70 158l-20 0', '#fff', 9));
}

/** 撑撑: an umbrella that opens with its mood. It is open now. */
export function chengcheng(sketch: Sketch): void {
  sketch.line('M250 60V24', '{honey.lip}', 15);
  // The stick starts at y 300, under the canopy painted later, so its upper end never shows.
  sketch.line(smooth('250 300, 250 500, 256 556, 300 568, 328 534', false), '{honey.stroke}', 30);
  sketch.line(smooth('248 300, 248 500, 255 552, 298 563, 325 532', false), '{honey.lip}', 18);
  sketch.solid(smooth('304 520, 318 484, 354 482, 372 512, 352 546, 316 546'), HONEY, 5);
  sketch.solid(smooth('364 508, 396 504, 402 520, 370 526'), ['#FFB08A', '#FF8A5C', '#D9603A'], 3);
  sketch.fill(oval(344, 506, 6), '#3B1B3F');
  const canopy = smooth(
    '30 342, 46 210, 140 92, 250 58, 360 92, 454 210, 470 342, 420 322, 360 352, 306 326, 250 356, 194 326, 140 352, 80 322',
  );
  sketch.solid(canopy, ['#FFF3B0', '{honey.light}', '{honey.lip}'], 13);
  // The ribs begin at y 50, just above the canopy, and end below its scalloped edge; the clip
  // trims both ends.
  sketch.inside(canopy, () => {
    sketch.line(smooth('250 50, 176 170, 140 360', false), '{honey.body}', 8);
    sketch.line(smooth('250 50, 324 170, 360 360', false), '{honey.body}', 8);
    sketch.glow(150, 160, 60, 44, '#FFFFFF', 0.8);
  });
  eye(sketch, 204, 232, { size: 27, iris: '{honey.lip}' });
  eye(sketch, 296, 232, { size: 27, iris: '{honey.lip}' });
  cheek(sketch, 158, 284, 32);
  cheek(sketch, 342, 284, 32);
  laugh(sketch, 250, 270, 28, 36);
  for (const [x, y] of [
    [54, 420],
    [108, 470],
    [420, 430],
    [162, 410],
  ] as const) {
    // The drop is drawn relative to its tip: it swells, reaches its lowest point 46 below and
    // closes where it began.
    sketch.solid(`M${x} ${y}c20 28 16 46 0 46c-16 0 -20 -18 0 -46Z`, SKY, 4);
  }
}

/** 不动: a stone that says it is dancing. Watch for another hundred years. */
export function budong(sketch: Sketch): void {
  sketch.behind(() => sketch.fill(oval(250, 572, 200, 22), '{ink}', { opacity: 0.15 }));
  const stone = smooth(
    '58 500, 64 380, 122 262, 222 196, 330 214, 412 310, 446 430, 434 540, 340 574, 160 574, 80 556',
  );
  sketch.solid(stone, ['#EDE7F5', '#CFC5DF', '#A195BC'], 18);
  sketch.inside(stone, () => {
    sketch.fill(oval(120, 440, 16, 12), '#B4A8CC', { opacity: 0.7 });
    sketch.fill(oval(386, 400, 12, 9), '#B4A8CC', { opacity: 0.7 });
    sketch.fill(oval(340, 522, 20, 11), '#B4A8CC', { opacity: 0.7 });
  });
  // The moss is painted outside the clip, so it can stand out over the top of the stone.
  sketch.solid(
    smooth(
      '152 252, 200 192, 270 168, 350 204, 384 266, 350 250, 320 282, 290 246, 250 276, 222 240, 190 276',
    ),
    ['#B9EFC9', '{mint.body}', '{mint.lip}'],
    9,
  );
  for (const [x, y] of [
    [230, 186],
    [310, 196],
  ] as const) {
    // Five petals stand 72 degrees apart, 13 from the centre, the first at 243 186. They leave a
    // small hole of 4, which the yellow dot of 7 fills.
    for (let petal = 0; petal < 5; petal++) {
      const turn = (petal / 5) * 2 * Math.PI;
      sketch.fill(oval(x + 13 * Math.cos(turn), y + 13 * Math.sin(turn), 9), '#FFFFFF');
    }
    sketch.fill(oval(x, y, 7), '{honey.body}');
  }
  calmEye(sketch, 192, 366, 31, '#8A7CA8');
  calmEye(sketch, 308, 366, 31, '#8A7CA8');
  cheek(sketch, 152, 424, 34);
  cheek(sketch, 348, 424, 34);
  sketch.line('M226 436Q250 446 274 436', '#7C6A9A', 9);
  // The opacity is set on the group, not on the shapes, so the stems do not show through the note
  // heads where they overlap.
  sketch.group({ opacity: 0.9 }, () => {
    sketch.line('M440 250V190l36 -10v58', '{rose.lip}', 9);
    sketch.fill(oval(430, 252, 14, 11), '{rose.lip}');
    sketch.fill(oval(466, 240, 14, 11), '{rose.lip}');
  });
}

/** 弯弯: half a moon, works half days. */
export function wanwan(sketch: Sketch): void {
  sketch.behind(() => sketch.glow(240, 320, 240, 270, '#FFE98A', 0.9));
  // Two arcs share their end points: the large one of 236 goes round the left, and the one of 206
  // cuts the hollow on the way back. The ends are 390 apart, so neither radius may drop below 195,
  // or it would be scaled up to fit.
  const moon = 'M300 66A236 236 0 1 0 440 430A206 206 0 0 1 300 66Z';
  sketch.solid(moon, ['#FFF9D2', '{honey.light}', '{honey.lip}'], 14);
  sketch.inside(moon, () => {
    sketch.fill(oval(130, 430, 24, 19), '{honey.body}', { opacity: 0.5 });
    sketch.fill(oval(226, 500, 16, 12), '{honey.body}', { opacity: 0.5 });
    sketch.fill(oval(108, 250, 13, 11), '{honey.body}', { opacity: 0.5 });
  });
  // One eye laughs and the other is shut, so the two helpers differ on purpose.
  happyEye(sketch, 108, 320, 25);
  calmEye(sketch, 196, 312, 26, '#3B1B3F');
  cheek(sketch, 84, 366, 30);
  cheek(sketch, 214, 370, 28);
  sketch.fill(oval(150, 372, 12, 14), '#8A2A55');
  sketch.solid(
    smooth('150 168, 180 90, 262 42, 352 50, 418 108, 440 190, 408 168, 370 130, 318 128, 300 160'),
    ['{lilac.light}', '{lilac.body}', '{lilac.lip}'],
    11,
  );
  // The brim follows the cap and covers its lower edge; the bobble then hides the tip.
  sketch.solid(
    smooth('132 176, 214 122, 310 118, 318 156, 226 166, 148 212'),
    ['#FFFFFF', '#FFFFFF', '#DCCBF3'],
    7,
  );
  sketch.solid(oval(434, 210, 32), ['#FFFFFF', '#FFFFFF', '#DCCBF3'], 6);
  sketch.behind(() => {
    for (const [x, y, size] of [
      [360, 300, 34],
      [416, 352, 26],
      [336, 366, 20],
    ] as const) {
      // One path writes a letter z: across, back down to the left, and across again. Size 34 goes
      // from 360 300 to 394 334 with a stroke of 8.5, so smaller letters are also thinner.
      sketch.line(`M${x} ${y}h${size}l${-size} ${size}h${size}`, '#FFFFFF', size / 4);
    }
  });
}
