/*
 * Draws a cloud figure into the sketch it is given, from back to front, since later shapes cover
 * earlier ones. Drops and legs come first, so that the cloud hides where the legs begin; face,
 * arms and bow then lie over it. Nothing is returned: the result is the shapes added to the
 * sketch, under the part names set along the way.
 */
import { oval, type Sketch, smooth } from '../sketch';
import { cheek, happyEye, laugh } from './face';

/** 沙沙: the small cloud who rains when happy. So it rains now. Rubber boots, just in case. */
export function shasha(sketch: Sketch): void {
  sketch.part('rain');
  // rain of joy in all colours
  const drops = ['{sky.body}', '{rose.body}', '{mint.body}', '{honey.body}', '{lilac.body}'];
  for (let index = 0; index < 13; index++) {
    const [x, y] = [62 + index * 31, 438 + ((index * 53) % 100)];
    // Leaves the middle free for the legs. In steps of 31 the places from 186 to 310 fall out, so
    // 8 of the 13 drops remain, the nearest at 155 and 341.
    if (x > 168 && x < 332) continue;
    sketch.solid(
      `M${x} ${y}C${x + 20} ${y + 28} ${x + 16} ${y + 46} ${x} ${y + 46}C${x - 16} ${y + 46} ${x - 20} ${y + 28} ${x} ${y}Z`,
      ['#FFFFFF', drops[index % 5], drops[index % 5]],
      4,
    );
  }
  sketch.part('legs');
  // legs in boots
  for (const x of [204, 296]) {
    sketch.line(`M${x} 420V520`, '#A9C8EE', 26);
    sketch.solid(
      smooth(
        `${x - 28} 494, ${x + 26} 494, ${x + 26} 540, ${x + 50} 566, ${x + 40} 592, ${x - 26} 592, ${x - 30} 560`,
      ),
      ['{honey.light}', '{honey.body}', '{honey.lip}'],
      8,
    );
    sketch.line(`M${x - 22} 500H${x + 20}`, '#FFF6CF', 9);
  }
  sketch.part('cloud');
  // the cloud is one body of many puffs
  const puffs: [number, number, number][] = [
    [100, 322, 84],
    [156, 216, 86],
    [262, 190, 96],
    [362, 226, 80],
    [410, 326, 78],
    [320, 364, 78],
    [190, 366, 78],
    [250, 300, 130],
  ];
  // Two passes, because all blue puffs must lie below all white ones, or rims would cross the
  // middle of the cloud. The white ones are 3 smaller, 3 further left and 11 higher, which leaves
  // blue 14 deep below and 6 wide at the right.
  for (const [x, y, r] of puffs) sketch.fill(oval(x, y, r), '#A9D0F2');
  for (const [x, y, r] of puffs)
    sketch.fill(oval(x - 3, y - 11, r - 3), sketch.fadeBetween(100, 440, ['#FFFFFF', '#FFFFFF', '#E4F1FD']));
  sketch.line(smooth('112 236, 128 196, 168 184', false), '#D3E6F8', 9);
  sketch.line(smooth('340 190, 376 200, 392 230', false), '#D3E6F8', 9);
  happyEye(sketch, 180, 290, 32);
  happyEye(sketch, 320, 290, 32);
  cheek(sketch, 128, 338, 42);
  cheek(sketch, 372, 338, 42);
  laugh(sketch, 250, 312, 40, 52);
  sketch.part('arms');
  // a tear of joy, and arms up
  sketch.line(smooth('52 318, 12 268, 26 224', false), '#A9D0F2', 32);
  sketch.line(smooth('50 314, 11 264, 25 222', false), '#F3FAFF', 23);
  sketch.line(smooth('450 318, 490 268, 474 224', false), '#A9D0F2', 32);
  sketch.line(smooth('448 314, 488 264, 473 222', false), '#F3FAFF', 23);
  sketch.part('bow');
  // a little rainbow bow in place of a hat
  for (const [r, colour] of [
    [66, '{rose.body}'],
    [52, '{honey.body}'],
    [38, '{mint.body}'],
    [24, '{sky.body}'],
  ] as const) {
    // Half rings 14 apart and 15 wide: neighbours overlap by 1, so no gap shows.
    sketch.line(`M${292 - r} 112a${r} ${r} 0 0 1 ${2 * r} 0`, colour, 15, {
      transform: 'rotate(14 292 112)',
    });
  }
  sketch.solid(oval(230, 104, 34, 24), ['#FFFFFF', '#FFFFFF', '#C9E0F6'], 5);
  sketch.solid(oval(354, 128, 36, 25), ['#FFFFFF', '#FFFFFF', '#C9E0F6'], 5);
}
