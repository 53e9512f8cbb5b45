/** What moves around the friend who drops in between two scenes. The friend's feet come to stand 300 below its middle. */
import type { SkeletonFile, SkeletonPart } from '../../engine/2d/skeletonFile';
import { clip, keys, swing } from './moves';

/**
 * Keep this even: large and small stars take turns, so an odd count would put two large ones side
 * by side. Six stand 60 degrees apart, and the ring's turn of 120 brings each to a place of its
 * own size.
 */
const STARS = 6;
const RADIUS = 330;
/** After a third of a circle large and small stars stand as at first. */
const TURN = 4500;

const stars = Array.from({ length: STARS }, (_, i): SkeletonPart => {
  const turn = (i * 2 * Math.PI) / STARS;
  // Star 0 stands straight above the ring's middle, as y grows downwards, and the others follow
  // clockwise: star 1 at 60 degrees comes to 286, -165.
  const [x, y] = [Math.sin(turn) * RADIUS, -Math.cos(turn) * RADIUS].map(Math.round);
  const size = i % 2 ? 54 : 82;
  const skin = i % 2 ? 'ui/kit/spark.png' : 'ui/kit/star_on.png';
  return { name: `star${i}`, parent: 'ring', x, y, skin, w: size, h: size };
});
const names = stars.map(({ name }) => name);

/**
 * Written out by hand, without `fileOf`, so pictures of the interface are named here with their
 * sizes. The ring has no picture: its turning, growing and fading are there for the stars that
 * hang on it.
 */
export const curtain: SkeletonFile = {
  parts: [
    { name: 'rays', skin: 'ui/kit/rays.png', w: 1250, h: 1250, blend: 'add', alpha: 0.3 },
    { name: 'floor', y: 296, skin: 'ui/kit/glow.png', w: 760, h: 170 },
    { name: 'ring', y: -10 },
    ...stars,
  ],
  clips: {
    idle2: clip(
      TURN,
      keys('rays', {
        rotation: [
          [0, 0, 'linear'],
          [TURN, 60],
        ],
      }),
      keys('ring', {
        rotation: [
          [0, 0, 'linear'],
          [TURN, 120],
        ],
      }),
      ...names.flatMap((name, i) => [
        swing(name, 'scaleX', 0.16, { times: 3, phase: i / STARS }),
        swing(name, 'scaleY', 0.16, { times: 3, phase: i / STARS }),
      ]),
    ),
    idle3: clip(
      900,
      keys('rays', {
        alpha: [
          [0, 1],
          [700, 0],
        ],
      }),
      keys('floor', {
        alpha: [
          [0, 1],
          [500, 0],
        ],
      }),
      keys('ring', {
        rotation: [
          [0, 0],
          [900, 100],
        ],
        scaleX: [
          [0, 1],
          [200, 0.86],
          [900, 2.4],
        ],
        scaleY: [
          [0, 1],
          [200, 0.86],
          [900, 2.4],
        ],
        alpha: [
          [0, 1],
          [500, 1],
          [900, 0],
        ],
      }),
    ),
  },
};
