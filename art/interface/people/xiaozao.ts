/*
 * Draws a fox with glasses, pencil and book into a given sketch, around a middle line at x 250.
 * The order of the calls is the depth: tail, body and ears go in before the head, which covers the
 * roots of the ears, and each paw follows the thing it holds. Waistcoat, ears and cheek patches
 * are written once, as offsets from the middle, and drawn with a scale of -1 and of 1.
 */
import { oval, type Sketch, smooth, type Tones } from '../sketch';
import { cheek, eye, smile } from './face';

const FUR: Tones = ['#FFC48A', '#FF9F5A', '#E06E3C'];
const WHITE: Tones = ['#FFFFFF', '#FFF6EC', '#F0D2BE'];

/** 小早: the fox who knows everything, nearly. The pencil is always sharp, the book is always open. */
export function xiaozao(sketch: Sketch): void {
  sketch.part('tail');
  // tail
  sketch.solid(smooth('330 560, 410 560, 476 490, 480 380, 436 290, 404 330, 382 410, 330 480'), FUR, 12);
  sketch.solid(smooth('436 290, 404 330, 396 362, 424 350, 440 378, 462 352, 478 372, 466 326'), WHITE, 6);
  sketch.part('body');
  // body in a waistcoat
  sketch.solid(smooth('140 590, 144 490, 188 410, 312 410, 356 490, 360 590, 250 598'), FUR, 11);
  sketch.solid(smooth('204 420, 296 420, 290 520, 250 560, 210 520'), WHITE, 6);
  // The inner edge at 16 lands on x 234 and 266, so the white front stays visible between the
  // halves.
  for (const side of [-1, 1]) {
    sketch.group({ transform: `translate(250 0) scale(${side} 1)` }, () => {
      sketch.solid(
        smooth('44 414, 70 414, 106 480, 112 592, 20 596, 16 530, 40 480'),
        ['{mint.light}', '{mint.body}', '{mint.lip}'],
        8,
      );
    });
  }
  // Outside the loop, so that the buttons are not mirrored; 234 is the edge of the left half.
  sketch.fill(oval(234, 546, 7), '{honey.light}');
  sketch.fill(oval(234, 574, 7), '{honey.light}');
  sketch.part('ears');
  // ears
  for (const side of [-1, 1]) {
    sketch.group({ transform: `translate(250 220) scale(${side} 1)` }, () => {
      sketch.solid(smooth('44 -84, 96 -196, 128 -204, 156 -120, 152 -20, 90 -30'), FUR, 9);
      sketch.fill(smooth('78 -90, 106 -158, 122 -160, 134 -104, 128 -50'), '#7C3F58');
    });
  }
  sketch.part('head');
  // head with its white cheeks
  const head = smooth(
    '70 292, 110 190, 180 142, 250 132, 320 142, 390 190, 430 292, 360 362, 250 410, 140 362',
  );
  sketch.solid(head, FUR, 13);
  // The patches reach 200 from the middle, to x 50 and 450, but the head ends at 70 and 430. Its
  // own outline cuts off the rest.
  sketch.inside(head, () => {
    for (const side of [-1, 1]) {
      sketch.group({ transform: `translate(250 0) scale(${side} 1)` }, () => {
        sketch.fill(smooth('0 300, 40 296, 96 262, 150 262, 200 300, 130 390, 0 430'), '#FFF6EC');
      });
    }
  });
  cheek(sketch, 136, 318, 34);
  cheek(sketch, 364, 318, 34);
  sketch.part('eyes');
  eye(sketch, 182, 252, { size: 25, iris: '{mint.body}' });
  eye(sketch, 318, 252, { size: 25, iris: '{mint.body}' });
  // Back to the head for the glasses: they must follow the eyes to lie over them, yet stay out of
  // the part 'eyes'.
  sketch.part('head');
  for (const x of [182, 318]) {
    sketch.fill(oval(x, 252, 52), '#FFFFFF', { opacity: 0.2 });
    sketch.line(oval(x, 252, 52), '{sky.stroke}', 8);
  }
  sketch.line('M232 246Q250 234 268 246', '{sky.stroke}', 8);
  sketch.solid(oval(250, 320, 20, 15), ['#9A6486', '{ink}', '#3B1B3F'], 4);
  smile(sketch, 262, 350, 24);
  sketch.part('hand');
  // the hand that knows, and writes it down
  sketch.line(smooth('142 470, 92 460, 76 400', false), '#E06E3C', 46);
  // Narrower by 9 and 3 higher than the dark stroke, which therefore shows mostly along the
  // underside.
  sketch.line(smooth('142 467, 91 456, 75 398', false), '#FF9F5A', 37);
  sketch.group({ transform: 'translate(76 372) rotate(-12)' }, () => {
    sketch.solid('M-12 -84H12V52H-12Z', ['{honey.light}', '{honey.body}', '{honey.lip}'], 4);
    sketch.fill('M-12 -84L0 -116L12 -84Z', '#FFE9D2');
    sketch.fill('M-5 -103L0 -116L5 -103Z', '{ink}');
    sketch.fill('M-12 40H12V54Q0 62 -12 54Z', '{rose.body}');
  });
  sketch.solid(oval(76, 392, 34, 30), ['#8A4A62', '#6B3450', '#4A2140'], 6);
  sketch.part('book');
  // the book
  sketch.group({ transform: 'translate(340 506) rotate(-10)' }, () => {
    sketch.solid(
      'M-66 -44Q-30 -56 0 -40Q30 -56 66 -44V44Q30 32 0 48Q-30 32 -66 44Z',
      ['{rose.light}', '{rose.body}', '{rose.lip}'],
      6,
    );
    // Ends 10 before the cover at each side, so that a rose border remains.
    sketch.fill('M-56 -44Q-26 -54 0 -38Q26 -54 56 -44V30Q26 20 0 36Q-26 20 -56 30Z', '#FFFDF6');
    sketch.line('M0 -36V34', '#F0C9B0', 4);
    sketch.line(
      'M-44 -26Q-26 -32 -12 -24M-44 -8Q-26 -14 -12 -6M44 -26Q26 -32 12 -24M44 -8Q26 -14 12 -6',
      '#D9B5C8',
      5,
    );
  });
  sketch.solid(oval(296, 540, 28, 24), ['#8A4A62', '#6B3450', '#4A2140'], 5);
}
