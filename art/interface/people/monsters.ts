/*
 * Draws ten monsters, each in two moods, onto a sketch supplied by the caller. Every drawing
 * function paints its body from back to front and then picks a face: the shared beaming one when
 * isHappy is true, its own troubled one otherwise. Body, cheeks and props are the same in both
 * moods, so they stay outside the branch. The table at the end hands out the functions themselves,
 * and nothing is drawn until one is called with a sketch.
 */
import { type Line, oval, type Point, type Sketch, smooth, strand, type Tones } from '../sketch';
import { calmEye, cheek, eye, happyEye, laugh, smile } from './face';

/** Ten monsters. None is bad, all are sad, and each wants one thing that a dance can give. */

const ROSE: Tones = ['{rose.light}', '{rose.body}', '{rose.lip}'];
/**
 * The order is light, own colour, dark. The rope helper picks the second and third by position, so
 * swapping entries would change its rim and its core.
 */
const HONEY: Tones = ['{honey.light}', '{honey.body}', '{honey.lip}'];
const MINT: Tones = ['{mint.light}', '{mint.body}', '{mint.lip}'];
const LILAC: Tones = ['{lilac.light}', '{lilac.body}', '{lilac.lip}'];
const SKY: Tones = ['{sky.light}', '{sky.body}', '{sky.lip}'];
const WHITE: Tones = ['#FFFFFF', '#FFF9F4', '#E6D3E4'];

/** The face of a monster that has been danced for. */
function beam(sketch: Sketch, eyes: Point[], [x, y]: Point, mouthWidth = 36): void {
  for (const [eyeX, eyeY] of eyes) happyEye(sketch, eyeX, eyeY, 30);
  laugh(sketch, x, y, mouthWidth);
}

/** 哈欠怪 yawns, and everybody with it. */
function yawner(sketch: Sketch, isHappy = false): void {
  // The feet are painted before the pillow, so its lower edge hides their upper halves.
  for (const x of [170, 330]) sketch.solid(oval(x, 566, 50, 26), LILAC, 7);
  const pillow = smooth(
    '40 250, 90 190, 250 168, 410 190, 460 250, 440 390, 462 510, 400 560, 250 548, 100 560, 38 510, 60 390',
  );
  sketch.solid(pillow, ['#EFE6FF', '#CDB8F5', '#A088DC'], 16);
  // Dashes of 2 with gaps of 16 turn the line into a row of stitches along the upper edge of the
  // pillow.
  sketch.line(smooth('70 236, 250 200, 430 236', false), '#FFFFFF', 6, {
    opacity: 0.6,
    'stroke-dasharray': '2 16',
  });
  cheek(sketch, 112, 372, 34);
  cheek(sketch, 388, 372, 34);
  if (isHappy)
    beam(
      sketch,
      [
        [176, 310],
        [324, 310],
      ],
      [250, 372],
      76,
    );
  else {
    sketch.line(smooth('150 286, 180 272, 208 288', false), '#3B1B3F', 12);
    sketch.line(smooth('292 288, 320 272, 350 286', false), '#3B1B3F', 12);
    // The outline is kept because it is used twice, first as the dark fill and then as the clip
    // for tongue and teeth.
    const mouth = smooth('140 410, 190 342, 250 328, 310 342, 360 410, 330 492, 250 516, 170 492');
    sketch.fill(mouth, '#7A2B5C');
    // Without the clip the tongue would hang out: its oval reaches down to y 582, while the mouth
    // ends near 516. The teeth start at 316, above the upper lip, and are trimmed in the same way.
    sketch.inside(mouth, () => {
      sketch.fill(oval(250, 520, 92, 62), '#FF7C9B');
      sketch.fill(oval(228, 332, 15, 16), '#fff');
      sketch.fill(oval(264, 330, 15, 16), '#fff');
    });
    // The second curve returns to the starting point, so the drop closes at its tip at 384 300. It
    // belongs to the sad face only.
    sketch.fill('M384 300c14 20 12 34 0 34c-12 0 -14 -14 0 -34Z', '{sky.body}');
  }
  sketch.solid(
    smooth('142 196, 180 96, 280 44, 390 60, 448 140, 470 220, 430 190, 390 150, 350 190'),
    SKY,
    11,
  );
  sketch.solid(smooth('120 210, 240 168, 364 178, 370 214, 244 206, 134 248'), WHITE, 6);
  // The bobble comes last and covers the tip of the cap near 470 220.
  sketch.solid(oval(462, 236, 30), WHITE, 6);
}

/** 袜子怪 has eleven feet and ten socks. */
function socker(sketch: Sketch, isHappy = false): void {
  const socks = [
    '{rose.body}',
    '{sky.body}',
    '{honey.body}',
    '{mint.body}',
    '{lilac.body}',
    '#FF8A5C',
    '{rose.light}',
    '{sky.light}',
    '{honey.light}',
    '{mint.light}',
  ];
  // The point x, y lies inside the sock: the leg comes down from 40 above it, the heel is 14 to
  // the left and the toe 28 to the right. Light and own tone are both the sock's colour; only the
  // shade is common to all socks.
  const foot = (x: number, y: number, colour: string) => {
    sketch.line(`M${x} ${y - 40}V${y}`, '#D9704F', 18);
    sketch.solid(
      smooth(
        `${x - 14} ${y - 22}, ${x + 14} ${y - 22}, ${x + 16} ${y + 2}, ${x + 28} ${y + 16}, ${x + 16} ${y + 28}, ${x - 14} ${y + 26}`,
      ),
      [colour, colour, '#C98A9E'],
      4,
    );
    sketch.line(`M${x - 12} ${y - 14}h26`, '#fff', 5, { opacity: 0.8 });
  };
  const rings: [number, number, number][] = [
    [420, 458, 58],
    [356, 480, 66],
    [282, 478, 74],
    [208, 440, 82],
  ];
  // Feet stand 31 apart and every second one is 16 higher: index 0 is at 150 560, index 1 at 181
  // 544 and index 9 at 429 544. A sock is 42 wide, so each overlaps the one before it.
  socks.forEach((colour, index) => {
    foot(150 + index * 31, 560 - (index % 2) * 16, colour);
  });
  // This is the eleventh foot, the bare one. It is drawn by hand because the loop makes one foot
  // for each sock.
  sketch.line('M470 500V546', '#6FA8DC', 18);
  sketch.solid(oval(476, 560, 22, 15), SKY, 4);
  // The rings grow from 58 to 82 towards the head, and later ones lie on top. Even indexes take
  // the same tones as the head, odd ones the paler orange.
  rings.forEach(([x, y, r], index) => {
    sketch.solid(
      oval(x, y, r),
      index % 2 ? ['#FFE3C0', '#FFC08A', '#E88F5C'] : ['#FFC9B5', '#FF9C80', '#DE6B58'],
      9,
    );
  });
  sketch.solid(oval(178, 262, 150, 142), ['#FFC9B5', '#FF9C80', '#DE6B58'], 14);
  // Roots are 24 apart but tips 36, so the hairs fan out: the first goes from 130 132 to 106 84,
  // the last from 226 132 to 250 84.
  for (let tuft = 0; tuft < 5; tuft++) {
    sketch.line(
      smooth(`${130 + tuft * 24} 132, ${120 + tuft * 28} 100, ${106 + tuft * 36} 84`, false),
      '#DE6B58',
      11,
    );
  }
  cheek(sketch, 80, 318, 30);
  cheek(sketch, 268, 318, 30);
  if (isHappy)
    beam(
      sketch,
      [
        [122, 256],
        [226, 256],
      ],
      [174, 314],
      44,
    );
  else {
    // Both eyes get the same offset, which turns the gaze sideways and down rather than making it
    // squint.
    eye(sketch, 122, 256, { size: 32, iris: '{sky.body}', look: [3, 6] });
    eye(sketch, 226, 256, { size: 32, iris: '{sky.body}', look: [3, 6] });
    sketch.line('M84 208L132 194M264 208L216 194', '#9C3F48', 10);
    sketch.line(smooth('146 340, 174 328, 202 340', false), '#7A2B4C', 10);
  }
}

/** 等一下怪 is a heap of things that were begun. */
function waiter(sketch: Sketch, isHappy = false): void {
  sketch.solid(
    smooth('70 570, 88 430, 150 320, 250 280, 350 320, 412 430, 430 570, 250 588'),
    ['#FFE9B8', '#FFCF7A', '#E39A4C'],
    14,
  );
  // hourglass belly
  sketch.fill('M186 420H314L268 490L314 560H186L232 490Z', '#FFFFFF', {
    stroke: '#B4754A',
    'stroke-width': 12,
    'stroke-linejoin': 'round',
  });
  // One path holds all the sand: the rest in the upper half from y 438, a stream 8 wide at the
  // waist, and the heap that ends at 552.
  sketch.fill('M204 438H296L254 490L256 540L286 552H214L244 540L246 490Z', '{rose.body}');
  // half a drawing, one boot, a cold dinner
  sketch.group({ transform: 'translate(96 420) rotate(-16)' }, () => {
    sketch.solid('M-58 -64H50V64H-58Z', WHITE, 5);
    sketch.fill(oval(-14, -18, 22), '{honey.body}');
    sketch.line('M-40 34q16 -22 34 0', '{mint.body}', 9);
  });
  sketch.solid(smooth('388 400, 438 404, 436 480, 478 506, 476 540, 388 536'), ROSE, 8);
  sketch.solid(oval(250, 216, 126, 118), ['#FFE9B8', '#FFCF7A', '#E39A4C'], 12);
  sketch.solid(oval(250, 108, 118, 26), WHITE, 6);
  sketch.solid(
    smooth('180 98, 200 58, 250 46, 300 58, 320 98, 250 110'),
    ['#FFF3B0', '{honey.light}', '{honey.lip}'],
    6,
  );
  sketch.solid(oval(276, 48, 17, 14), ['#FF9AA6', '{alert}', '#D43A56'], 3);
  cheek(sketch, 164, 264, 28);
  cheek(sketch, 338, 264, 28);
  if (isHappy)
    beam(
      sketch,
      [
        [204, 212],
        [298, 212],
      ],
      [250, 256],
    );
  else {
    // One eye is shut and the other is open, so the pair is made with two different helpers and
    // must not be folded into a loop.
    calmEye(sketch, 204, 212, 30, '#B4754A');
    eye(sketch, 298, 212, { size: 27, iris: '{honey.lip}', look: [-4, -4] });
    sketch.fill(oval(250, 272, 17, 13), '#8A2A55');
  }
  // an open mitten: in a moment
  sketch.line(smooth('396 390, 440 340, 432 270', false), '#E39A4C', 42);
  sketch.line(smooth('394 386, 437 338, 430 270', false), '#FFCF7A', 33);
  // The thumb goes first so that the palm covers its inner side; the white cuff then hides the
  // seam between mitten and arm.
  sketch.solid(oval(392, 246, 20, 14), ROSE, 4);
  sketch.solid(oval(430, 232, 38, 44), ROSE, 7);
  sketch.line('M404 274H456', '#FFFFFF', 17);
}

/** 打结怪 is its own knot. */
function knotter(sketch: Sketch, isHappy = false): void {
  // Builds a rope from three strokes on the same points: a dark one 62 wide, the colour at 50, and
  // a dashed shine. The shift of -2 -4 makes the rim uneven: on a level stretch 2 shows above and
  // 10 below. Ropes are open unless closed is passed, and the flag is always handed on to smooth.
  const rope = (points: Line, [, own, dark]: Tones, closed = false) => {
    sketch.line(smooth(points, closed), dark, 62);
    sketch.line(smooth(points, closed), own, 50, { transform: 'translate(-2 -4)' });
    sketch.line(smooth(points, closed), '#FFFFFF', 9, {
      transform: 'translate(-8 -16)',
      opacity: 0.45,
      'stroke-dasharray': '26 20',
    });
  };
  sketch.behind(() => sketch.fill(oval(250, 570, 180, 20), '{ink}', { opacity: 0.14 }));
  // Each rope lies wholly over those drawn before it, so the order of these five calls decides
  // which strand is on top at every crossing.
  rope('120 440, 90 330, 140 210, 250 170, 370 210, 410 330, 370 450, 250 500', ROSE, true);
  rope('150 250, 210 420, 330 480, 400 400, 300 230, 180 200', HONEY, true);
  rope('110 380, 190 500, 250 380, 220 240, 320 170, 420 260', SKY);
  rope('110 300, 250 330, 390 300', MINT);
  rope('150 520, 250 440, 360 530', LILAC);
  for (const side of [-1, 1]) {
    // The mirror also flips the shifts inside rope, so the shine on the left loop moves right
    // instead of left.
    sketch.group({ transform: `translate(250 96) scale(${side} 1)` }, () => {
      rope('10 20, 70 -46, 112 -10, 70 30, 12 26', ROSE);
    });
  }
  // This knot covers the inner ends of both loops, which stop at about x 260 and 240.
  sketch.solid(oval(250, 112, 36, 34), ROSE, 7);
  // The two whites differ in size, 46 and 54, and belong to both moods. Their centres are repeated
  // in each face below, so they must be changed in all places.
  sketch.solid(oval(178, 304, 46), WHITE, 6);
  sketch.solid(oval(320, 276, 54), WHITE, 6);
  if (isHappy)
    beam(
      sketch,
      [
        [178, 304],
        [320, 276],
      ],
      [256, 366],
      46,
    );
  else {
    // Here look is a sideways shift of the whole eye on its white, not the option of that name.
    // The eyes land at 186 and 312, both turned inwards, and their sizes become 27.6 and 32.4.
    for (const [x, y, size, look] of [
      [178, 304, 46, 8],
      [320, 276, 54, -8],
    ] as const) {
      eye(sketch, x + look, y + 2, { size: size * 0.6, tall: 1.1, iris: '{mint.body}' });
    }
    sketch.line(smooth('214 390, 236 376, 256 392, 278 376, 298 390', false), '#7A2B4C', 11);
  }
}

/** 打嗝怪 would like to finish one song. */
function hiccuper(sketch: Sketch, isHappy = false): void {
  for (const [x, y, r] of [
    [206, 74, 19],
    [266, 44, 26],
    [318, 88, 15],
    [250, 112, 12],
  ] as const) {
    // Every bubble is the same oval twice, a faint fill and a full white edge, so the edge stays
    // crisp while the inside is see-through.
    sketch.fill(oval(x, y, r), '{mint.light}', { opacity: 0.8 });
    sketch.line(oval(x, y, r), '#fff', 5);
  }
  sketch.behind(() => sketch.fill(oval(250, 584, 130, 14), '{ink}', { opacity: 0.16 }));
  const bell = smooth(
    '250 130, 340 168, 384 280, 404 400, 452 476, 400 516, 340 492, 296 528, 250 498, 204 528, 160 492, 100 516, 48 476, 96 400, 116 280, 160 168',
  );
  sketch.solid(bell, ['#D8FBE9', '#7FE3BE', '#35B393'], 18);
  // Bubbles and shine are cut to the bell, so they stay in the body even if one is moved close to
  // its edge.
  sketch.inside(bell, () => {
    for (const [x, y, r] of [
      [150, 430, 16],
      [350, 420, 20],
      [320, 220, 13],
      [196, 470, 11],
    ] as const)
      sketch.line(oval(x, y, r), '#FFFFFF', 5, { opacity: 0.6 });
    sketch.glow(186, 224, 44, 64, '#FFFFFF', 0.85);
  });
  cheek(sketch, 140, 370, 34);
  cheek(sketch, 360, 370, 34);
  if (isHappy)
    beam(
      sketch,
      [
        [196, 312],
        [304, 312],
      ],
      [250, 364],
      46,
    );
  else {
    eye(sketch, 196, 312, { size: 34, iris: '{mint.lip}' });
    eye(sketch, 304, 312, { size: 34, iris: '{mint.lip}' });
    sketch.line('M164 250L200 242M336 250L300 242', '{mint.stroke}', 10);
    sketch.fill(oval(250, 386, 24, 28), '#7A2B5C');
    // The tongue is small enough to fit inside the mouth oval, so no clip is needed here as it is
    // for the yawner.
    sketch.fill(oval(250, 402, 14, 10), '#FF7C9B');
  }
  // The hiccup marks are mirrored about x 250 by hand, 438 against 62 and 448 against 52. They are
  // asked for last but still go behind the body, and they appear in both moods.
  sketch.behind(() => sketch.line('M438 300l26 -14M448 336l30 2M62 300l-26 -14M52 336l-30 2', '#FFFFFF', 12));
}

/** 冷场怪 tells jokes and waits. */
function joker(sketch: Sketch, isHappy = false): void {
  const ice: Tones = ['#FFFFFF', '#CFEBFF', '#86BEEA'];
  // Draws a rounded block around its own zero, so x and y are its centre and turn tilts it in
  // place. The corners take 26 at each end of a side, so size has to stay above 52 or the straight
  // edges run backwards.
  const cube = (x: number, y: number, size: number, turn: number) => {
    sketch.group({ transform: `translate(${x} ${y}) rotate(${turn})` }, () => {
      const half = size / 2;
      const path = `M${-half + 26} ${-half}H${half - 26}Q${half} ${-half} ${half} ${-half + 26}V${half - 26}Q${half} ${half} ${half - 26} ${half}H${-half + 26}Q${-half} ${half} ${-half} ${half - 26}V${-half + 26}Q${-half} ${-half} ${-half + 26} ${-half}Z`;
      sketch.solid(path, ice, 14);
      // The glint follows the upper left corner at a fixed distance. For size 210 half is 105, and
      // it runs from -81 -65 up to -81 -81 and across to -45 -81.
      sketch.line(`M${-half + 24} ${-half + 40}V${-half + 24}H${-half + 60}`, '#FFFFFF', 12);
    });
  };
  cube(250, 490, 210, -3);
  cube(250, 250, 248, 4);
  sketch.solid(smooth('168 116, 180 40, 320 40, 332 116, 250 128'), LILAC, 8);
  sketch.solid(oval(250, 120, 122, 23), LILAC, 6);
  cheek(sketch, 154, 300, 30);
  // The right cheek is 8 lower than the left, and the right eye 6 lower, to go with the 4 degree
  // tilt of the upper block.
  cheek(sketch, 346, 308, 30);
  if (isHappy)
    beam(
      sketch,
      [
        [196, 244],
        [310, 250],
      ],
      [252, 296],
      48,
    );
  else {
    eye(sketch, 196, 244, { size: 29, iris: '{sky.lip}', look: [4, 0] });
    eye(sketch, 310, 250, { size: 29, iris: '{sky.lip}', look: [4, 0] });
    sketch.line('M166 196L206 188M338 202L300 194', '#4A7CB0', 10);
    sketch.fill('M206 304Q250 328 298 310Q292 352 250 350Q212 346 206 304Z', '#7A2B5C');
    sketch.fill('M212 309Q250 330 292 313L290 324Q250 340 215 322Z', '#FFFFFF');
  }
  // The bow sits where the two blocks meet: the upper one ends near y 374 and the lower one begins
  // near 385.
  for (const side of [-1, 1]) {
    sketch.group({ transform: `translate(250 396) scale(${side} 1)` }, () =>
      sketch.solid(smooth('6 0, 48 -32, 74 -22, 74 26, 46 30'), ROSE, 6),
    );
  }
  sketch.solid(oval(250, 396, 17), HONEY, 4);
  sketch.line('M384 450L418 380', '#5E4A78', 17);
  sketch.solid(oval(426, 360, 32), ['#E9E2F5', '#A99BC4', '#75659A'], 6);
  // The arm comes after the stick and covers its lower end, so the stick seems to be held.
  sketch.line(smooth('346 484, 386 476, 392 446', false), '#86BEEA', 30);
  // a cricket keeps him company
  sketch.solid(oval(104, 392, 31, 18), MINT, 5);
  sketch.solid(oval(76, 378, 17), MINT, 4);
  sketch.line('M70 364Q58 336 36 340M82 362Q82 334 66 324M112 376L136 340L146 396', '{mint.lip}', 6);
  sketch.fill(oval(72, 376, 5), '#3B1B3F');
}

/** 小声雷 is thunder that squeaks. */
function whisper(sketch: Sketch, isHappy = false): void {
  const puffs: [number, number, number][] = [
    [96, 330, 82],
    [160, 230, 88],
    [262, 196, 100],
    [360, 244, 84],
    [410, 338, 78],
    [316, 372, 82],
    [190, 378, 82],
    [250, 310, 130],
  ];
  // The same zigzag is stroked at 15 and then at 7, which gives the bolt an edge of 4 on each
  // side.
  sketch.line('M250 470L226 522H262L238 584', '{honey.lip}', 15);
  sketch.line('M250 470L226 522H262L238 584', '{honey.light}', 7);
  // All dark discs must be down before the first light one. In a single loop each puff's dark edge
  // would be painted across its neighbours; in two passes only the outer rim of the whole cloud is
  // left.
  for (const [x, y, r] of puffs) sketch.fill(oval(x, y, r), '#4E3F86');
  // Radius minus 3 and the shift of -3 -12 leave a rim of 6 at the right and 15 at the bottom, and
  // none at the left. Each puff gets the same 100 to 460 range, so the colours agree where puffs
  // overlap.
  for (const [x, y, r] of puffs)
    sketch.fill(oval(x - 3, y - 12, r - 3), sketch.fadeBetween(100, 460, ['#B9A9EE', '#8C79CF', '#6F5DB4']));
  cheek(sketch, 138, 356, 32);
  cheek(sketch, 366, 356, 32);
  if (isHappy)
    beam(
      sketch,
      [
        [190, 296],
        [314, 296],
      ],
      [252, 344],
      50,
    );
  else {
    eye(sketch, 190, 302, { size: 34, iris: '{sky.body}' });
    eye(sketch, 314, 302, { size: 34, iris: '{sky.body}' });
    // The brows are filled shapes, not strokes, and mirror each other about x 252, the middle of
    // this face, rather than 250.
    sketch.fill(strand('238 246, 196 218, 146 222, 112 246', 40, 0.3), '#3B2A6B');
    sketch.fill(strand('266 246, 308 218, 358 222, 392 246', 40, 0.3), '#3B2A6B');
    sketch.fill(oval(252, 366, 10, 9), '#FFD3E1');
    sketch.line('M300 404q16 8 30 0M286 424q30 16 58 0', '#FFFFFF', 7, { opacity: 0.7 });
  }
}

/** 刺刺抱抱怪 would like a hug. */
function hugger(sketch: Sketch, isHappy = false): void {
  const green: Tones = ['#C4F3C9', '#76D39B', '#3D9F7C'];
  sketch.solid(smooth('146 500, 354 500, 334 590, 166 590'), ['#FFC49A', '#F29A6C', '#CC6E4A'], 9);
  // The rim covers the top of the pot, and the body painted later laps over the rim, so the cactus
  // stands in the pot.
  sketch.solid(smooth('130 480, 370 480, 372 520, 128 520'), ['#FFC49A', '#F29A6C', '#CC6E4A'], 7);
  for (const side of [-1, 1]) {
    // Arms come before the body, which hides their shoulders: they start at x 346 and 154, well
    // inside its outline.
    sketch.group({ transform: `translate(250 0) scale(${side} 1)` }, () => {
      sketch.line(smooth('96 356, 176 352, 200 300, 206 230', false), '#3D9F7C', 78);
      sketch.line(smooth('94 350, 172 346, 196 297, 203 230', false), '#76D39B', 64);
      sketch.line('M190 220l26 12M216 216l-24 18', '#FFE9D2', 14);
    });
  }
  const body = smooth('250 96, 346 130, 384 250, 380 400, 346 494, 154 494, 120 400, 116 250, 154 130');
  sketch.solid(body, green, 15);
  sketch.inside(body, () => {
    // The ribs draw together at the top: the one at 168 starts from 200.8, the middle one stays at
    // 250. They run past both ends of the body and are clipped to it.
    for (const x of [168, 250, 332])
      sketch.line(smooth(`${250 + (x - 250) * 0.6} 90, ${x} 250, ${x} 500`, false), '#3D9F7C', 6, {
        opacity: 0.3,
      });
  });
  for (const [x, y] of [
    [150, 180],
    [346, 176],
    [136, 400],
    [364, 404],
    [196, 446],
    [306, 448],
    [250, 160],
    [54, 270],
    [446, 270],
  ] as const) {
    // Each spine tuft is three short strokes upwards from one point. The rows at x 54 and 446 sit
    // on the arms, so this loop has to run after arms and body.
    sketch.line(`M${x} ${y}l-9 -15M${x} ${y}l9 -15M${x} ${y}v-19`, '#FFFFFF', 5);
  }
  cheek(sketch, 158, 342, 32);
  cheek(sketch, 342, 342, 32);
  if (isHappy)
    beam(
      sketch,
      [
        [200, 282],
        [300, 282],
      ],
      [250, 332],
      42,
    );
  else {
    eye(sketch, 200, 282, { size: 32, iris: '{mint.lip}' });
    eye(sketch, 300, 282, { size: 32, iris: '{mint.lip}' });
    // This monster smiles even in its sad mood; only the open eyes and the smaller mouth set it
    // apart from the beaming face.
    smile(sketch, 250, 346, 26);
  }
  // Seven petals stand about 51 degrees apart on a flattened ring, 34 wide and 27 high, starting
  // at 284 78. The yellow centre is painted afterwards and covers where they meet.
  for (let petal = 0; petal < 7; petal++) {
    const turn = (petal / 7) * 2 * Math.PI;
    sketch.solid(oval(250 + 34 * Math.cos(turn), 78 + 27 * Math.sin(turn), 24), ROSE, 4);
  }
  sketch.solid(oval(250, 78, 23), HONEY, 5);
}

/** 床底灰团怪 lives under the bed and fears the light. */
function duster(sketch: Sketch, isHappy = false): void {
  // Makes a ragged ball from two points per spike, so the angle goes exactly once round. Odd
  // points are pulled in to 86 percent; even ones vary by up to 6 percent through a sine, which
  // looks uneven yet comes out the same on every drawing. With 238 and 30, index 0 is at 497.5 340
  // and index 1 near 461.7 360.5.
  const fur = (r: number, spikes: number, colour: string) => {
    const points: Point[] = Array.from({ length: spikes * 2 }, (_, index) => {
      const turn = (index / spikes) * Math.PI;
      const reach = index % 2 ? r * 0.86 : r * (1 + 0.06 * Math.sin(index * 2.3));
      return [250 + reach * 1.04 * Math.cos(turn), 340 + reach * 0.96 * Math.sin(turn)];
    });
    sketch.fill(smooth(points), colour);
  };
  sketch.behind(() => sketch.fill(oval(250, 574, 180, 18), '{ink}', { opacity: 0.16 }));
  // The layers go from large and dark to small and light, so each leaves a fringe of the one
  // below. Different spike counts keep the tips from lining up.
  fur(238, 30, '#8678A6');
  fur(222, 28, '#A698C4');
  fur(196, 26, '#BFB3D8');
  sketch.glow(190, 240, 100, 80, '#FFFFFF', 0.5);
  sketch.group({ transform: 'translate(388 214) rotate(38)' }, () => {
    sketch.solid('M-11 -88H11V52H-11Z', HONEY, 4);
    sketch.fill('M-11 -88L0 -118L11 -88Z', '#FFE9D2');
    sketch.fill('M-11 44H11V60H-11Z', '{rose.body}');
  });
  sketch.solid(oval(104, 428, 30), HONEY, 6);
  sketch.solid(oval(376, 470, 26), SKY, 6);
  sketch.fill(oval(368, 460, 7), '#fff');
  cheek(sketch, 140, 392, 30);
  cheek(sketch, 360, 392, 30);
  if (isHappy)
    beam(
      sketch,
      [
        [190, 330],
        [306, 330],
      ],
      [250, 384],
      46,
    );
  else {
    for (const x of [190, 306]) {
      // The glow must come before the eye itself. At x 306 it reaches left to 232, just where the
      // first eye's pale oval ends, so it does not wash over that eye.
      sketch.glow(x, 330, 74, 74, '#FFF3B0', 0.9);
      sketch.fill(oval(x, 330, 42, 44), '#FFF9D2');
      sketch.fill(oval(x + 4, 338, 19, 23), '#3B1B3F');
      sketch.fill(oval(x - 2, 328, 7, 8), '#fff');
    }
    sketch.line(smooth('226 408, 238 400, 250 410, 262 400, 274 408', false), '#5C4A7E', 9);
  }
}

/** 没人看怪 has only been heard of: two eyes and polite hands behind a hat on a peg. */
function unseen(sketch: Sketch, isHappy = false): void {
  sketch.behind(() => sketch.glow(250, 380, 200, 210, '#DCEBFF', 0.9));
  // The body is filled without the usual solid edge, and the numbers after the slashes fall from
  // 0.9 to 0.8, which keeps it ghostly.
  sketch.fill(
    smooth('116 420, 150 300, 250 260, 350 300, 384 420, 356 540, 250 572, 144 540'),
    sketch.round(['#E9F3FF/0.9', '#A9C4EA/0.85', '#7F9CCB/0.8']),
  );
  // The dotted outline repeats the points of the fill above. Change both lists together, or the
  // dots will leave the edge of the body.
  sketch.line(
    smooth('116 420, 150 300, 250 260, 350 300, 384 420, 356 540, 250 572, 144 540'),
    '#FFFFFF',
    7,
    { 'stroke-dasharray': '3 17' },
  );
  cheek(sketch, 160, 458, 30);
  cheek(sketch, 340, 458, 30);
  if (isHappy)
    beam(
      sketch,
      [
        [200, 404],
        [300, 404],
      ],
      [250, 452],
    );
  else {
    eye(sketch, 200, 404, { size: 32, iris: '{sky.body}', look: [0, -4] });
    eye(sketch, 300, 404, { size: 32, iris: '{sky.body}', look: [0, -4] });
    smile(sketch, 250, 466, 15);
  }
  // The hat is painted after the body and covers its top down to about y 350. The eyes at 404 have
  // to stay below that line to peep out.
  sketch.solid(
    smooth(
      '30 286, 110 262, 138 130, 180 82, 250 98, 320 74, 366 130, 390 262, 470 286, 420 332, 250 350, 80 332',
    ),
    ['#B7D3F4', '#7FA6DC', '#4F76B4'],
    14,
  );
  sketch.solid(
    smooth('116 238, 250 270, 384 238, 390 272, 250 306, 110 272'),
    ['#FFFFFF', '#E9F3FF', '#BBD0EE'],
    5,
  );
  // Hands come last so that they grip the brim: the fingers reach up from y 330 to 312, over its
  // lower edge. Each hand has three, 14 apart.
  for (const x of [112, 388]) {
    sketch.solid(oval(x, 344, 33, 28), WHITE, 6);
    for (const finger of [-14, 0, 14]) sketch.line(`M${x + finger} 330V312`, '#FFF9F4', 13);
  }
}

/**
 * All entries take a sketch and an optional mood, so a caller can pick one by key and treat them
 * alike. Leaving the mood out gives the sad version.
 */
export const monsters = {
  mon01: yawner,
  mon02: socker,
  mon03: waiter,
  mon04: knotter,
  mon05: hiccuper,
  mon06: joker,
  mon07: whisper,
  mon08: hugger,
  mon09: duster,
  mon10: unseen,
};
