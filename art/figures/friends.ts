/** The friends as they drop in between two scenes and speak in stories: their portraits, breathing. */
import { akuai } from '../interface/people/akuai';
import { helaoshi } from '../interface/people/helaoshi';
import { liangliang } from '../interface/people/liangliang';
import { mianmian } from '../interface/people/mianmian';
import { shasha } from '../interface/people/shasha';
import { xiaoxi } from '../interface/people/xiaoxi';
import { xiaozao } from '../interface/people/xiaozao';
import { zhenpopo } from '../interface/people/zhenpopo';
import type { Sketch } from '../interface/sketch';
import type { Figure, Joint } from './figure';
import { blink, breathe, clip, keys, swing, type Tracks } from './moves';

/**
 * Swings, breaths and the starts of blinks are worked out from this, but the closed eyes of
 * p_zq_role, the flicker of the light and the falls of the rain are written in milliseconds and
 * have to be moved by hand if it changes. The rain fills it exactly, with four falls of 900.
 * `times` has to stay a whole number, so that a swing ends at the value it began with: with 2, one
 * swing takes 1800.
 */
const IDLE = 3600;

/**
 * Each joint needs a part of its own name in the drawing, or one named by `drawn`, else `fileOf`
 * throws; `on` names a joint of the same record that stands before it. `at` is a point of the
 * whole drawing, not an offset: eyes at 250, 228 on a head at 250, 440 come out as 0, -212. It is
 * also the point that the part turns and scales around. Moves of one part are merged by movement,
 * so breathing and rotation go together, while a second scaleY would replace the first.
 */
function friend(
  draw: (sketch: Sketch) => void,
  joints: Record<string, Joint>,
  moves: ((ms: number) => Tracks)[],
  plain?: string[],
): Figure {
  // The portraits share a drawing of 500 by 600 and stand on one point, in the middle and 4 above
  // the lower edge. Joints without `on` are measured from it: legs at 262, 584 come to 12, -12.
  // Without a density a unit is one pixel, and without an atlas the pictures go to one of the
  // friend's own name.
  return { draw, size: [500, 600], stand: [250, 596], joints, clips: { idle: clip(IDLE, ...moves) }, plain };
}

/**
 * The names become those of the files in spine and of the folders of the cut pictures, and the p_
 * at their start tells the sheet to stand them on their feet. A child's swing adds to its
 * parent's: with phase 0.5 the head of p_zq_helaoshi is at -2.4 degrees when the body is at 1.6,
 * so it leans by only -0.8. The rain jumps from 26 back to -26 between two falls while its alpha
 * is 0, which hides the jump.
 */
export const friends: Record<string, Figure> = {
  // She is a picture, which needs more pixels than drawings do.
  p_zq_role: {
    ...friend(
      xiaoxi,
      { body: { at: [250, 596] }, eyes: { at: [260, 246], on: 'body' } },
      [
        breathe('body', 0.01, 2),
        swing('body', 'rotation', 1),
        // Her closed eyes are drawn below the open ones.
        keys('eyes', {
          alpha: [0, 1080, 1210, 2590, 2720, 2880, 3010].map((ms, i) => [ms, i % 2 ? 0 : 1, 'hold']),
        }),
      ],
      ['eyes'],
    ),
    density: 1.6,
  },
  p_zq_liangliang: friend(
    liangliang,
    {
      legs: { at: [250, 590] },
      light: { at: [250, 236], on: 'legs', z: -2 },
      cable: { at: [330, 520], on: 'legs', z: -1 },
      head: { at: [250, 440], on: 'legs' },
      eyes: { at: [250, 228], on: 'head' },
    },
    [
      breathe('legs', 0.008, 2),
      swing('cable', 'rotation', 4, { times: 2 }),
      swing('head', 'rotation', 3.5),
      // The light flickers once: somebody is not quite sure.
      keys('light', {
        alpha: [
          [0, 1],
          [2100, 1],
          [2180, 0.2],
          [2280, 0.9],
          [2360, 0.3],
          [2480, 1],
        ],
      }),
      blink('eyes', 0.2, 0.58, 0.64),
    ],
    ['light'],
  ),
  p_zq_akuai: friend(
    akuai,
    {
      body: { at: [250, 590] },
      shell: { at: [330, 500], on: 'body' },
      letter: { at: [366, 238], on: 'shell' },
      eyes: { at: [166, 300], on: 'body' },
      cap: { at: [162, 112], on: 'eyes' },
    },
    [
      breathe('body', 0.014, 3),
      swing('shell', 'rotation', 2, { times: 3, phase: 0.2 }),
      swing('letter', 'rotation', 6, { times: 3, phase: 0.1 }),
      swing('eyes', 'rotation', 4, { phase: 0.1 }),
      swing('cap', 'rotation', 3, { times: 3 }),
    ],
  ),
  p_zq_mianmian: friend(
    mianmian,
    {
      body: { at: [250, 592] },
      head: { at: [250, 380], on: 'body' },
      ears: { at: [250, 250], on: 'head', z: -1 },
      eyes: { at: [250, 256], on: 'head' },
      trunk: { at: [252, 290], on: 'head' },
      hat: { at: [250, 136], on: 'head' },
    },
    [
      breathe('body', 0.012, 2),
      swing('head', 'rotation', 1.8),
      swing('ears', 'scaleX', 0.03, { times: 2 }),
      swing('trunk', 'rotation', 3, { times: 2, phase: 0.2 }),
      swing('hat', 'rotation', 1.6, { phase: -0.15 }),
      blink('eyes', 0.25, 0.7),
    ],
  ),
  p_zq_zhenpopo: friend(
    zhenpopo,
    {
      body: { at: [250, 592] },
      spines: { at: [250, 420], on: 'body', z: -1 },
      head: { at: [250, 410], on: 'body' },
      eyes: { at: [250, 302], on: 'head' },
      hands: { at: [250, 540], on: 'body' },
    },
    [
      breathe('body', 0.01, 2),
      swing('spines', 'rotation', 1.2, { phase: -0.1 }),
      swing('head', 'rotation', 2.2),
      swing('hands', 'rotation', 1.4, { times: 2 }),
      blink('eyes', 0.15, 0.5, 0.85),
    ],
  ),
  p_zq_helaoshi: friend(
    helaoshi,
    {
      legs: { at: [262, 584] },
      body: { at: [262, 440], on: 'legs' },
      wing: { at: [356, 350], on: 'body' },
      hand: { at: [192, 390], on: 'body' },
      head: { at: [226, 210], on: 'body' },
      eyes: { at: [176, 142], on: 'head' },
      scarf: { at: [226, 244], on: 'body' },
    },
    [
      swing('body', 'rotation', 1.6),
      swing('wing', 'rotation', 4, { phase: 0.15 }),
      swing('hand', 'rotation', 5, { phase: 0.3 }),
      swing('head', 'rotation', 2.4, { phase: 0.5 }),
      swing('scarf', 'rotation', 1.5, { times: 2 }),
      blink('eyes', 0.4, 0.9),
    ],
  ),
  p_zq_xiaozao: friend(
    xiaozao,
    {
      body: { at: [250, 592] },
      tail: { at: [356, 566], on: 'body', z: -1 },
      head: { at: [250, 392], on: 'body' },
      ears: { at: [250, 180], on: 'head', z: -1 },
      eyes: { at: [250, 254], on: 'head' },
      hand: { at: [142, 472], on: 'body' },
      book: { at: [320, 530], on: 'body' },
    },
    [
      breathe('body', 0.01, 2),
      swing('tail', 'rotation', 4, { times: 2 }),
      swing('head', 'rotation', 2.4),
      swing('ears', 'scaleY', 0.03, { times: 4 }),
      swing('hand', 'rotation', 5, { times: 2, phase: 0.25 }),
      swing('book', 'rotation', 2, { phase: 0.3 }),
      blink('eyes', 0.35, 0.41, 0.8),
    ],
  ),
  p_zq_shasha: friend(
    shasha,
    {
      legs: { at: [250, 590] },
      rain: { at: [250, 500], on: 'legs', z: -1 },
      cloud: { at: [250, 430], on: 'legs' },
      arms: { at: [250, 318], on: 'cloud', z: -1 },
      bow: { at: [292, 124], on: 'cloud' },
    },
    [
      swing('legs', 'scaleY', 0.02, { times: 3 }),
      swing('cloud', 'rotation', 2.4),
      swing('arms', 'rotation', 3, { times: 3 }),
      swing('bow', 'rotation', 4, { phase: 0.2 }),
      keys('rain', {
        y: [0, 900, 1800, 2700].flatMap((start) => [
          [start, -26, 'linear'],
          [start + 899, 26, 'hold'],
        ]),
        alpha: [0, 900, 1800, 2700].flatMap((start) => [
          [start, 0],
          [start + 220, 1],
          [start + 650, 1],
          [start + 899, 0],
        ]),
      }),
    ],
  ),
};
