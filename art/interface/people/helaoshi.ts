/*
 * Draws one standing crane, seen from the side, onto the sketch it is handed. Shapes are painted
 * from back to front, so a later patch hides the roots of the ones before it, and the order of the
 * calls is part of the picture. Nothing is returned; the result lives in the sketch.
 */
import { oval, type Sketch, smooth, type Tones } from '../sketch';
import { cheek, eye } from './face';

const FEATHERS: Tones = ['#FFFFFF', '#FDF6FB', '#DCC6E4'];

/** 鹤老师: the crane who teaches dancing. Very upright, very kind; one leg always rests. */
export function helaoshi(sketch: Sketch): void {
  sketch.part('legs');
  // legs: one stands in its warmer, the other is folded up
  sketch.line(smooth('262 430, 264 500, 262 566', false), '#E98A6E', 17);
  sketch.line(smooth('262 572, 300 582', false), '#E98A6E', 14);
  sketch.line(smooth('262 572, 228 584', false), '#E98A6E', 14);
  // The warmer has to follow the leg line: it covers the leg from about y 492 to 548 and leaves it
  // showing above and below.
  sketch.solid(
    smooth('242 492, 286 492, 290 548, 238 548'),
    ['{rose.light}', '{rose.body}', '{rose.lip}'],
    6,
  );
  sketch.line(smooth('310 420, 356 462, 290 476', false), '#E98A6E', 16);
  sketch.part('body');
  // tail and the low wing
  sketch.solid(
    smooth('330 330, 410 350, 470 416, 430 428, 446 460, 396 446, 390 474, 320 430'),
    ['#8A5F9A', '#5E3D72', '#3F2552'],
    8,
  );
  sketch.solid(
    smooth('170 330, 220 276, 310 280, 372 340, 366 420, 290 456, 210 440, 168 390'),
    FEATHERS,
    12,
  );
  // neck
  sketch.solid(smooth('186 356, 176 290, 206 232, 196 180, 256 168, 266 236, 240 290, 262 350'), FEATHERS, 8);
  sketch.part('wing');
  // raised wing, as in a fifth position
  sketch.solid(
    smooth('322 340, 372 270, 390 180, 376 92, 424 128, 446 86, 464 150, 490 138, 478 236, 430 326, 366 384'),
    FEATHERS,
    11,
  );
  // Each row holds the top and the lower end of one feather line. The middle point is pushed 8 to
  // the right so that the line bows: the first row passes through 422 200.
  for (const [x, y, x2, y2] of [
    [424, 150, 404, 250],
    [456, 168, 428, 268],
  ] as const) {
    sketch.line(smooth(`${x} ${y}, ${(x + x2) / 2 + 8} ${(y + y2) / 2}, ${x2} ${y2}`, false), '#DCC6E4', 6);
  }
  sketch.part('hand');
  sketch.solid(smooth('196 350, 140 350, 84 392, 40 380, 56 410, 30 424, 96 446, 180 426'), FEATHERS, 9);
  sketch.part('head');
  // head
  sketch.solid(
    smooth('58 186, 96 170, 140 172, 140 198, 96 202'),
    ['#FFD98A', '{honey.body}', '{honey.lip}'],
    6,
  );
  sketch.solid(oval(204, 140, 82, 78), FEATHERS, 10);
  sketch.solid(
    smooth('146 96, 170 58, 212 46, 252 60, 270 96, 210 82'),
    ['#FF9AA6', '{alert}', '#D43A56'],
    7,
  );
  sketch.solid(oval(262, 66, 32, 30), ['#8A5F9A', '#5E3D72', '#3F2552'], 6);
  // The pin's midpoint is 263 65, almost the centre of the bun at 262 66, so the two have to move
  // together.
  sketch.line('M236 84L290 46', '{honey.body}', 8);
  sketch.part('eyes');
  eye(sketch, 176, 142, { size: 21, iris: '{lilac.body}', look: [-2, 0] });
  sketch.part('head');
  sketch.line(smooth('156 124, 178 114, 200 126, 212 120', false), '#3B1B3F', 7);
  cheek(sketch, 206, 178, 26);
  sketch.part('scarf');
  // scarf
  sketch.solid(
    smooth('180 232, 222 218, 268 226, 270 256, 224 266, 182 260'),
    ['{mint.light}', '{mint.body}', '{mint.lip}'],
    6,
  );
  sketch.solid(
    smooth('190 250, 214 256, 206 330, 172 322'),
    ['{mint.light}', '{mint.body}', '{mint.lip}'],
    5,
  );
}
