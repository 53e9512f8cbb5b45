/*
 * Paints an elephant baker from back to front: ears, body, head, trunk and hat. The trunk must
 * come after the face because it runs down between the eyes, and the flour after the trunk because
 * it hides the tip. Paired limbs are written once, around their own zero, and mirrored about x
 * 250.
 */
import { oval, type Sketch, smooth, type Tones } from '../sketch';
import { cheek, eye, smile } from './face';

const SKIN: Tones = ['#E3DCFB', '#C3B8EE', '#9C8CD6'];

/** 面面: the elephant who bakes. Measures flour by the trunk and sneezes the rest. */
export function mianmian(sketch: Sketch): void {
  sketch.part('ears');
  // ears
  for (const side of [-1, 1]) {
    sketch.group({ transform: `translate(250 250) scale(${side} 1)` }, () => {
      sketch.solid(smooth('96 -70, 170 -118, 232 -70, 236 30, 188 100, 118 70'), SKIN, 10);
      sketch.fill(
        smooth('124 -46, 174 -80, 208 -46, 210 22, 176 66, 130 44'),
        sketch.round(['#FFC9DA', '#FFAEC8'], 0.4, 0.4, 0.7),
      );
    });
  }
  sketch.part('body');
  // body with apron and round feet
  sketch.solid(smooth('112 590, 106 480, 160 400, 250 376, 340 400, 394 480, 388 590, 250 596'), SKIN, 12);
  const apron = smooth('158 596, 150 500, 186 430, 250 442, 314 430, 350 500, 342 596, 250 600');
  sketch.solid(apron, ['#FFFFFF', '#FFF4F0', '#F3C3CF'], 7);
  // The stripes run from y 420 to 610, past both ends of the apron, and are cut to its outline
  // here. That is why the outline is kept in a constant.
  sketch.inside(apron, () => {
    for (const x of [170, 210, 250, 290, 330])
      sketch.fill(`M${x - 8} 420h16v190h-16Z`, '{rose.light}', { opacity: 0.65 });
  });
  sketch.fill(
    'M250 560C206 530 214 498 236 498C246 498 250 506 250 512C250 506 254 498 264 498C286 498 294 530 250 560Z',
    '{rose.lip}',
  );
  for (const side of [-1, 1]) {
    sketch.group({ transform: `translate(250 0) scale(${side} 1)` }, () => {
      sketch.solid(smooth('118 438, 160 466, 178 530, 150 560, 118 530'), SKIN, 8);
    });
  }
  sketch.part('head');
  // head
  sketch.solid(smooth('112 260, 132 160, 250 118, 368 160, 388 260, 350 352, 250 386, 150 352'), SKIN, 13);
  sketch.part('eyes');
  eye(sketch, 188, 254, { size: 26, iris: '{sky.lip}' });
  eye(sketch, 312, 254, { size: 26, iris: '{sky.lip}' });
  sketch.part('head');
  cheek(sketch, 148, 306, 34);
  cheek(sketch, 352, 306, 34);
  // The smile sits left of the middle, since the trunk painted next would cover a centred one.
  smile(sketch, 196, 334, 15);
  sketch.part('trunk');
  // trunk, curled up under a puff of flour
  const trunk = smooth(
    '216 274, 250 262, 286 274, 292 340, 306 396, 350 400, 366 360, 398 350, 420 372, 410 428, 354 462, 282 448, 232 400, 216 336',
  );
  sketch.solid(trunk, SKIN, 9);
  for (const [x, y, width] of [
    [254, 312, 22],
    [258, 346, 24],
    [272, 384, 24],
  ] as const) {
    // Each crease sags by 8 in the middle: the first goes from 232 312 through 254 320 to 276 312.
    sketch.line(smooth(`${x - width} ${y}, ${x} ${y + 8}, ${x + width} ${y}`, false), '#9C8CD6', 5, {
      opacity: 0.6,
    });
  }
  for (const [x, y, r] of [
    [408, 322, 26],
    [440, 296, 32],
    [396, 280, 28],
    [428, 250, 24],
    [464, 262, 16],
    [388, 240, 12],
  ] as const) {
    sketch.solid(oval(x, y, r), ['#FFFFFF', '#FFFFFF', '#EBDDF0'], 4);
  }
  sketch.part('hat');
  // baker's hat
  sketch.solid(
    smooth('160 110, 134 60, 176 24, 218 40, 250 8, 290 38, 334 24, 366 62, 340 112'),
    ['#FFFFFF', '#FFFFFF', '#E9D3E4'],
    8,
  );
  // The band goes on last and covers both the lower edge of the crown and the top of the head.
  sketch.solid(
    smooth('164 148, 160 104, 250 90, 340 104, 336 148, 250 134'),
    ['{rose.light}', '{rose.body}', '{rose.lip}'],
    6,
  );
}
