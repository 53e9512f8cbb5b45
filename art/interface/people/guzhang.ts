/*
 * Paints the figure from back to front: shoes, coat, chain, hat, and at last the arms with gloves
 * and clock. The order matters, since the brim reaches down to about 444 and hides the upper edge
 * of the coat and the ends of the chain. It runs from 4 to 496 on a canvas 500 wide, so it has
 * hardly any room to grow.
 */
import { oval, type Sketch, smooth, type Tones } from '../sketch';

/**
 * Shared by the crown and the brim, which are separate shapes but must look like one hat.
 */
const FELT: Tones = ['#8A6AC8', '#6A49A9', '#452A7C'];
const GLOVE: Tones = ['#FFFFFF', '#FFFFFF', '#D9C9E8'];

/** 谷长: the mayor, who is mostly a hat. Polite white gloves, a clock, and feet that are already leaving. */
export function guzhang(sketch: Sketch): void {
  // shoes in a hurry
  for (const [x, y, turn] of [
    [188, 560, -14],
    [318, 570, 6],
  ] as const) {
    // Each shoe is drawn around its own origin, so the turn tilts it in place.
    sketch.group({ transform: `translate(${x} ${y}) rotate(${turn})` }, () => {
      sketch.solid(
        smooth('-44 0, -36 -24, 4 -28, 40 -8, 48 14, -40 16'),
        ['#7A5A8A', '#4E2F62', '#331B45'],
        6,
      );
      sketch.fill(oval(-6, -8, 9, 5), '#fff', { opacity: 0.7 });
    });
  }
  sketch.behind(() => sketch.line('M44 520H96M26 548H84', '#FFFFFF', 11, { opacity: 0.85 }));
  // the coat is small and stands below the brim
  sketch.solid(
    smooth('146 560, 150 456, 200 404, 300 404, 350 456, 354 560, 300 540, 250 562, 200 540'),
    ['#FF9FC0', '{rose.lip}', '{rose.stroke}'],
    10,
  );
  sketch.line('M250 430V548', '{rose.stroke}', 5, { opacity: 0.6 });
  for (const y of [470, 504])
    sketch.solid(oval(268, y, 9), ['{honey.light}', '{honey.body}', '{honey.lip}'], 2);
  // chain of office
  sketch.line(smooth('176 420, 206 470, 250 486, 294 470, 324 420', false), '{honey.lip}', 15);
  // Lies slightly higher and is about half as wide, in dashes of 3 with gaps of 15, so the light
  // reads as beads along the chain.
  sketch.line(smooth('176 418, 206 467, 250 483, 294 467, 324 418', false), '{honey.light}', 8, {
    'stroke-dasharray': '3 15',
  });
  sketch.solid(oval(250, 500, 29), ['{honey.light}', '{honey.body}', '{honey.lip}'], 6);
  sketch.fill('M250 482L256 495L270 496L259 505L263 519L250 511L237 519L241 505L230 496L244 495Z', '#FFFDF0');
  // hat: far too big, and very well kept
  sketch.solid(
    smooth('102 340, 84 200, 70 90, 150 44, 250 34, 350 44, 430 90, 416 200, 398 340, 250 372'),
    FELT,
    16,
  );
  sketch.fill(oval(250, 84, 168, 44), '#7E5CBD');
  // Sits 4 higher and is a little flatter, so 6 units of the oval beneath stay in view at the
  // front.
  sketch.fill(oval(250, 80, 168, 42), sketch.fade(['#5B3C99', '#8A6AC8']));
  const band = smooth('92 262, 250 300, 408 262, 400 332, 250 366, 100 332');
  sketch.solid(band, ['{honey.light}', '{honey.body}', '{honey.lip}'], 7);
  // The brim comes after the band, so that it closes over the band's lower edge.
  sketch.solid(
    smooth('4 366, 60 318, 112 334, 250 366, 388 334, 440 318, 496 366, 440 418, 250 444, 60 418'),
    FELT,
    14,
  );
  sketch.fill(smooth('40 366, 110 350, 250 378, 390 350, 460 366, 250 398'), '#9C7DDA', { opacity: 0.55 });
  sketch.glow(168, 176, 56, 90, '#C9B2FF', 0.75);
  // rose and feather on the band
  sketch.solid(
    smooth('352 290, 396 220, 420 120, 452 70, 476 140, 462 230, 402 310'),
    ['{mint.light}', '{mint.body}', '{mint.lip}'],
    8,
  );
  sketch.line(smooth('372 296, 424 220, 452 110', false), '#FFFFFF', 5, { opacity: 0.8 });
  // Hides the lower tip of the feather, so it must follow it.
  sketch.solid(oval(356, 304, 42, 40), ['{rose.light}', '{rose.body}', '{rose.lip}'], 8);
  sketch.line(smooth('336 300, 356 282, 374 302, 356 318, 346 304, 358 298', false), '{rose.stroke}', 6, {
    opacity: 0.7,
  });
  // one glove greets, the other holds the time
  sketch.line(smooth('156 470, 110 466, 92 440', false), '{rose.lip}', 34);
  // Covers the blunt end of the sleeve.
  sketch.solid(
    smooth('60 438, 56 400, 72 396, 78 412, 84 384, 100 386, 102 412, 116 394, 128 404, 120 446, 90 462'),
    GLOVE,
    5,
  );
  sketch.line(smooth('346 476, 388 490, 410 478', false), '{rose.lip}', 34);
  sketch.solid(oval(430, 474, 42), ['{honey.light}', '{honey.body}', '{honey.lip}'], 6);
  sketch.fill(oval(429, 471, 30), '#FFFDF6');
  sketch.line('M429 452V472L444 480', '{ink}', 6);
  // Drawn last, so the glove lies over the lower left rim of the clock.
  sketch.solid(oval(404, 500, 26, 22), GLOVE, 5);
}
