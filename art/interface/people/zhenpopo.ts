/*
 * Draws a hedgehog with glasses, shawl, tape and needle into a given sketch. The spines and pins
 * go in first, as a fan around the point 250 320, and body and head then cover its middle. Thread,
 * needle and hands come last, in that order, so that a hand closes over the needle.
 */
import { oval, type Point, type Sketch, smooth } from '../sketch';
import { cheek, eye, smile } from './face';

const PIN_COLOURS = ['{rose.body}', '{honey.body}', '{mint.body}', '{sky.body}', '{lilac.body}'];

/** 针婆婆: the hedgehog who sews. Her own back is the pincushion, so the needle she looks for is always there. */
export function zhenpopo(sketch: Sketch): void {
  sketch.part('spines');
  spines(sketch);
  sketch.part('body');
  // body in a shawl
  sketch.solid(
    smooth('104 590, 110 480, 170 420, 250 408, 330 420, 390 480, 396 590, 250 598'),
    ['{lilac.light}', '{lilac.body}', '{lilac.lip}'],
    12,
  );
  sketch.solid(
    smooth('128 470, 190 400, 310 400, 372 470, 320 498, 250 548, 180 498'),
    ['#FFD9E6', '{rose.light}', '{rose.body}'],
    9,
  );
  for (let knot = 0; knot < 7; knot++) {
    const x = 148 + knot * 34;
    // Half a sine wave follows the lower edge of the shawl: y is 494 at the first and last knot
    // and 540 at the middle one, where x is 250.
    const y = 494 + 46 * Math.sin((Math.PI * knot) / 6);
    sketch.line(`M${x} ${y}v18`, '#FFFFFF', 7);
  }
  sketch.part('head');
  // face
  sketch.solid(
    smooth('110 300, 140 200, 206 190, 250 214, 294 190, 360 200, 390 300, 352 392, 250 426, 148 392'),
    ['#FFF4E2', '#FFE4C8', '#F0BE9C'],
    12,
  );
  cheek(sketch, 150, 348, 36);
  cheek(sketch, 350, 348, 36);
  sketch.part('eyes');
  eye(sketch, 190, 300, { size: 24, iris: '{lilac.body}' });
  eye(sketch, 310, 300, { size: 24, iris: '{lilac.body}' });
  sketch.part('head');
  for (const x of [188, 312]) {
    sketch.fill(oval(x, 302, 50), '#FFFFFF', { opacity: 0.22 });
    sketch.line(oval(x, 302, 50), '{honey.lip}', 8);
  }
  sketch.line('M238 296Q250 284 262 296', '{honey.lip}', 8);
  sketch.solid(oval(250, 344, 23, 18), ['#9A6486', '{ink}', '#3B1B3F'], 5);
  smile(sketch, 250, 376, 22);
  sketch.part('hands');
  // tape measure and the needle with its thread
  sketch.line(smooth('176 424, 170 500, 190 566', false), '{honey.light}', 24);
  for (let mark = 0; mark < 7; mark++)
    sketch.line(`M${168 + mark * 1.5} ${440 + mark * 19}h${mark % 2 ? 8 : 13}`, '{honey.stroke}', 4);
  sketch.line(smooth('398 350, 440 420, 376 452, 420 512, 352 520', false), '{rose.lip}', 6);
  sketch.line('M344 532L410 326', '#8FA0C8', 12);
  sketch.line('M344 532L410 326', '#E8F0FF', 7);
  // Turned by 18 degrees to lie along the needle, which goes 66 across for 206 up.
  sketch.fill(oval(402, 350, 4, 10), '{rose.lip}', { transform: 'rotate(18 402 350)' });
  sketch.solid(oval(356, 500, 32, 28), ['#FFF4E2', '#FFE4C8', '#F0BE9C'], 6);
  sketch.solid(oval(146, 508, 32, 28), ['#FFF4E2', '#FFE4C8', '#F0BE9C'], 6);
}

function spines(sketch: Sketch): void {
  // Angles are in degrees, and 270 points straight up because y grows downwards. Both ends get a
  // spine, hence count - 1, so a row needs at least two. 15 spines from 150 to 390 stand about 17
  // degrees apart.
  const row = (count: number, reach: number, colour: string, from = 150, to = 390) => {
    for (let index = 0; index < count; index++) {
      const turn = ((from + ((to - from) * index) / (count - 1)) * Math.PI) / 180;
      const at = (r: number, side: number): Point => [
        250 + r * Math.cos(turn + side),
        320 + r * Math.sin(turn + side),
      ];
      sketch.fill(
        smooth([at(140, -0.2), at(reach * 0.9, -0.06), at(reach, 0), at(reach * 0.9, 0.06), at(140, 0.2)]),
        colour,
      );
    }
  };
  row(15, 238, '#7C4A78');
  // Begins 8 degrees further in, about half a step, so its tips show between those of the longer
  // row, which must be drawn before it.
  row(14, 214, '#96608F', 158, 382);
  row(13, 190, '#B27BA6', 166, 374);
  sketch.fill(oval(250, 300, 158, 150), '#B27BA6');
  PIN_COLOURS.forEach((colour, index) => {
    // Five colours give 206, 238, 270, 302 and 334 degrees, even about the top. A sixth would land
    // at 366, lower than the centre.
    const turn = ((206 + index * 32) * Math.PI) / 180;
    const [x, y] = [250 + 232 * Math.cos(turn), 320 + 232 * Math.sin(turn)];
    sketch.line(`M${250 + 170 * Math.cos(turn)} ${320 + 170 * Math.sin(turn)}L${x} ${y}`, '#F1F4FF', 6);
    sketch.solid(oval(x, y, 17), ['#FFFFFF', colour, colour], 4);
  });
}
