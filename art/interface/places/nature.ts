/*
 * A kit of scenery painters that add clouds, plants, buildings, strings of decorations and skies
 * to a Sketch handed in by the caller; `backdrop` is the one that makes a new Sketch. Most
 * painters draw about their own origin in a group that is then moved and scaled, so `x` and `y`
 * name an anchor and `size` is a factor; flower and moon take `size` as a length instead. Painting
 * order is the only depth there is, so a caller must work from back to front. The scattered
 * painters start their own number sequence on each call and share no state.
 */
import { chance } from '../chance';
import { oval, type Point, Sketch, smooth, type Tones } from '../sketch';
import { spark, star } from './stagecraft';

export const MINT_TREE: Tones = ['#A9E8C4', '#6CCBA3', '#3FA586'];
export const ROSE_TREE: Tones = ['#FFD3E1', '#FFA5C4', '#E77BA6'];
export const ROOFS: Tones[] = [
  ['{rose.light}', '{rose.body}', '{rose.lip}'],
  ['{sky.light}', '{sky.body}', '{sky.lip}'],
  ['{lilac.light}', '{lilac.body}', '{lilac.lip}'],
];
/**
 * garland walks through this list in order and starts again at its end.
 */
export const BRIGHT = ['{rose.body}', '{honey.body}', '{lilac.body}', '{sky.body}', '{mint.body}'];

export function cloud(sketch: Sketch, x: number, y: number, size: number, opacity = 1): void {
  const puffs: [number, number, number][] = [
    [-92, 0, 34],
    [-50, -22, 44],
    [6, -44, 58],
    [62, -20, 44],
    [104, 2, 32],
  ];
  // Called twice: first in pink, then in white 9 units higher, which leaves a pink shadow along
  // the underside.
  const drawPuffs = (colour: string, shift: number) => {
    for (const [px, py, r] of puffs) sketch.fill(oval(px, py + shift, r), colour);
    // This slab fills the gaps between the puffs and gives the cloud a flat base 34 below the
    // shift, level with the bottoms of the two end puffs.
    sketch.fill(`M-124 ${shift - 6}h258v18a22 22 0 0 1 -22 22h-212a24 24 0 0 1 -24 -24Z`, colour);
  };
  // The opacity belongs to the group, so overlapping puffs do not show through one another in a
  // faint cloud.
  sketch.group({ transform: `translate(${x} ${y}) scale(${size})`, opacity }, () => {
    drawPuffs('#F5D3E6', 0);
    drawPuffs('#FFFFFF', -9);
  });
}

export function tree(sketch: Sketch, x: number, y: number, size: number, tones: Tones): void {
  // The anchor is the foot of the trunk and the crown tops out near 124 units above it: at size
  // 2.1, about 260.
  sketch.group({ transform: `translate(${x} ${y}) scale(${size})` }, () => {
    sketch.fill(oval(4, 0, 34, 9), '#2E6B64', { opacity: 0.22 });
    sketch.fill('M-7 0L-5 -50H6L9 0Z', '#B98268');
    // The crown comes down to -36 and the trunk goes up to -50, so their join is hidden.
    sketch.solid(smooth('-44 -62, -34 -104, 0 -124, 34 -104, 44 -62, 20 -36, -20 -36'), tones, 10);
    sketch.fill(oval(-15, -92, 9, 6), '#fff', { opacity: 0.45, transform: 'rotate(-30 -15 -92)' });
  });
}

export function flower(sketch: Sketch, x: number, y: number, size: number, colour: string): void {
  for (let petal = 0; petal < 5; petal++) {
    // Subtracting a quarter turn puts the first petal straight up.
    const turn = (petal / 5) * 2 * Math.PI - Math.PI / 2;
    // `size` is the distance to a petal's centre, not the flower's radius: at size 10 the petals
    // have radius 7.2 and the flower reaches 17.2.
    sketch.fill(oval(x + size * Math.cos(turn), y + size * Math.sin(turn), size * 0.72), colour);
  }
  sketch.fill(oval(x, y, size * 0.55), '{honey.body}');
}

export function house(sketch: Sketch, x: number, y: number, size: number, roof: Tones, lean = 0): void {
  // Transforms apply from right to left, so the house is scaled, then leaned by `lean` degrees
  // about the middle of its doorstep, then moved.
  sketch.group({ transform: `translate(${x} ${y}) rotate(${lean}) scale(${size})` }, () => {
    sketch.fill('M-34 0V-52H34V0Z', '#FFF1DF');
    sketch.fill('M10 0V-52H34V0Z', '#F7D9C3');
    // Drawn after the walls because its lower edge laps over their tops at -52.
    sketch.solid(smooth('-48 -46, -30 -66, 0 -104, 30 -66, 48 -46, 0 -50'), roof, 6);
    sketch.fill('M-10 0V-20a10 10 0 0 1 20 0V0Z', '#B4587F');
    sketch.fill(oval(-20, -34, 7), '{honey.light}');
    sketch.fill(oval(20, -34, 7), '{honey.light}');
  });
}

export function windmill(sketch: Sketch, x: number, y: number, size: number): void {
  sketch.group({ transform: `translate(${x} ${y}) scale(${size})` }, () => {
    sketch.fill('M-24 0L-15 -92H15L24 0Z', '#FFF4E4');
    sketch.fill('M4 0L4 -92H15L24 0Z', '#F7D9C3');
    sketch.solid(smooth('-22 -88, 0 -124, 22 -88, 0 -84'), ['{rose.light}', '{rose.body}', '{rose.lip}'], 5);
    for (let sail = 0; sail < 4; sail++) {
      // The origin moves to the hub first, so each sail is drawn once upright and turned about it:
      // 24, 114, 204 and 294 degrees.
      sketch.group({ transform: `translate(0 -96) rotate(${24 + sail * 90})` }, () => {
        sketch.fill('M-3 0L-16 -62H6L3 0Z', '#fff');
        sketch.fill('M-13 -56H3L2 -34H-9Z', '{rose.light}');
      });
    }
    sketch.fill(oval(0, -96, 6), '{honey.lip}');
  });
}

/** A string of little lamps that hangs between two points. */
export function lamps(sketch: Sketch, from: Point, to: Point, sag: number, colours: string[]): void {
  // The term 4t(1 - t) is 0 at both ends and 1 halfway, so `sag` is the drop at the middle. From
  // [0, 100] to [768, 140] with a sag of 60, t = 0.5 gives [384, 180].
  const at = (t: number): Point => [
    from[0] + (to[0] - from[0]) * t,
    from[1] + (to[1] - from[1]) * t + sag * 4 * t * (1 - t),
  ];
  // The number is fixed, so lamps crowd together when the two points are close.
  const count = 19;
  sketch.line(
    smooth(
      Array.from({ length: 12 }, (_, index) => at(index / 11)),
      false,
    ),
    '#B07A9C',
    3,
  );
  for (let lamp = 0; lamp < count; lamp++) {
    // Half steps keep the lamps off the ends: the first hangs at t = 0.026.
    const [x, y] = at((lamp + 0.5) / count);
    sketch.glow(x, y + 12, 30, 30, '#FFE9A0', 0.8);
    // Colours repeat in order; the list must not be empty, or the lookup gives undefined.
    sketch.fill(oval(x, y + 11, 8, 10), colours[lamp % colours.length]);
    sketch.fill(oval(x - 2.5, y + 7, 2.5, 3.5), '#fff', { opacity: 0.8 });
  }
}

/** A backdrop as large as the largest stage, with colours that run from its top to the given height. */
export function backdrop(colours: string[], foot = 1280): Sketch {
  const sketch = new Sketch(768, 1280);
  // `foot` ends the run of colours, not the painted area, which is the full height in either case.
  sketch.fill('M0 0H768V1280H0Z', sketch.fadeBetween(0, foot, colours));
  return sketch;
}

/** Land from a skyline down to the foot of the picture. */
export function land(sketch: Sketch, skyline: string, colours: string[]): void {
  // The skyline has to begin at x = -40, since the closing edge returns there, and should end past
  // the right side at 768.
  sketch.fill(`${smooth(skyline, false)}V1280H-40Z`, sketch.fade(colours));
}

/** Draws the left side of a picture, and the same as its right side. */
export function mirrored(sketch: Sketch, draw: () => void): void {
  draw();
  // A point at x lands at 768 - x, so 100 becomes 668. `draw` runs a second time, and if it takes
  // numbers from a sequence made outside it, the halves will differ.
  sketch.group({ transform: 'translate(768 0) scale(-1 1)' }, draw);
}

export function starrySky(sketch: Sketch, foot: number): void {
  const next = chance(11);
  for (let index = 0; index < 54; index++) {
    // Three numbers are taken whatever is drawn, so changing the kind of one item leaves the
    // places of the others alone.
    const [x, y, size] = [next() * 768, next() * foot, next()];
    // Multiples of 9 are also multiples of 3, so this test must come first. The result is 6 stars,
    // 12 sparks and 36 dots.
    if (index % 9 === 0) star(sketch, x, y, 8 + size * 6, '{honey.light}');
    else if (index % 3 === 0) spark(sketch, x, y, 7 + size * 8);
    else sketch.fill(oval(x, y, 1.6 + size * 2), '#FFFFFF', { opacity: 0.8 });
  }
}

export function moon(sketch: Sketch, x: number, y: number, size: number): void {
  sketch.glow(x, y, size * 2.6, size * 2.6, '#FFF3C4', 0.45);
  // The outer arc has radius 100 about 0, 0 and the arc of 82 bites into it from the upper right.
  // Dividing by 100 makes `size` the radius in picture units.
  sketch.fill('M20 -98A100 100 0 1 0 94 34A82 82 0 0 1 20 -98Z', sketch.fade(['#FFF8D6', '{honey.light}']), {
    transform: `translate(${x} ${y}) scale(${size / 100})`,
  });
}

export function bush(sketch: Sketch, x: number, y: number, size: number, tones: Tones, bloom = ''): void {
  sketch.group({ transform: `translate(${x} ${y}) scale(${size})` }, () => {
    sketch.solid(oval(-42, -26, 36, 30), tones, 7);
    sketch.solid(oval(42, -26, 36, 30), tones, 7);
    sketch.solid(oval(0, -40, 46, 44), tones, 8);
    // Leaves only the group's callback; a bush without a bloom colour is finished here.
    if (!bloom) return;
    flower(sketch, -44, -32, 6, bloom);
    flower(sketch, 4, -54, 7, bloom);
    flower(sketch, 40, -26, 6, bloom);
  });
}

/** Flowers strewn over the ground between two heights, larger the nearer they are. */
export function flowers(sketch: Sketch, top: number, foot: number, count: number): void {
  const next = chance(7);
  const colours = ['#FFFFFF', '{rose.light}', '{lilac.light}', '#FFFFFF', '{honey.light}'];
  for (let index = 0; index < count; index++) {
    const x = 12 + next() * 744;
    const depth = next();
    // One number sets both height and size, which ties them together: between 900 and 1200 a depth
    // of 0.5 gives y = 1050 and size 6.25. Flowers are not sorted by depth, so a far one may lie
    // over a near one.
    flower(sketch, x, top + depth * (foot - top), 4 + depth * 4.5, colours[index % colours.length]);
  }
}

/** A string across the whole picture; `hang` draws each thing on it about the point 0, 0. */
export function garland(
  sketch: Sketch,
  [left, right]: [left: number, right: number],
  sag: number,
  count: number,
  hang: (colour: string) => void,
): void {
  // A quadratic curve passes halfway between its control point and the middle of its ends, hence
  // twice the sag. With ends at 100 and 140 and a sag of 60 the control is at 240 and the string's
  // middle at 180.
  sketch.line(`M0 ${left}Q384 ${(left + right) / 2 + 2 * sag} 768 ${right}`, '#FFF4E4', 4);
  for (let index = 0; index < count; index++) {
    const t = (index + 0.5) / count;
    // The same curve written out for t, so each thing hangs exactly on the string; the two
    // formulas must change together.
    const y = left + (right - left) * t + sag * 4 * t * (1 - t);
    sketch.group({ transform: `translate(${768 * t} ${y})` }, () => hang(BRIGHT[index % BRIGHT.length]));
  }
}

export function bunting(sketch: Sketch, ends: [left: number, right: number], sag: number): void {
  // The pennant's top edge is at 2, the lower side of the 4-unit string.
  garland(sketch, ends, sag, 13, (colour) =>
    sketch.fill('M-20 2H20L0 44Z', colour, { stroke: colour, 'stroke-width': 6, 'stroke-linejoin': 'round' }),
  );
}
