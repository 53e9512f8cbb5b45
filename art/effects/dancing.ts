/** Effects of practice, exam and challenge, in front of the dancer: on the marks, the signs and the swipes. */
import type { EffectNode } from '../../engine/3d/effectFile';
import { burst, CANDY, comet, drift, flash, flyer, glow, twinkle, wave } from './blocks';

/** A well hit note, over within a second. */
const hit = (family: string): EffectNode => ({
  particles: [
    ...flash(`${family}.light`, 2.1, { life: 0.25 }),
    ...wave(`${family}.body`, 2.1, { life: 0.45 }),
    ...burst({
      picture: 'star',
      colours: [`${family}.body`, `${family}.light`, 'white'],
      size: [0.16, 0.3],
      count: 12,
      reach: [0.6, 1.1],
      life: [0.45, 0.75],
    }),
  ],
});

/** Lies on a mark of the road during the whole game, so it hardly moves. */
const mark = (family: string): EffectNode => ({
  particles: [
    ...glow(`${family}.light`, 2),
    ...twinkle({
      colours: ['white', `${family}.light`],
      size: [0.1, 0.22],
      radius: 0.62,
      rim: true,
      rate: 1.6,
    }),
  ],
});

/** Three arrows after one another, flying to the right. */
const arrows = [0, 0.22, 0.44].map((after) =>
  flyer('arrow', 0.72, { way: 2, life: 0.95, again: 1.5, after }),
);

/** An arc of arrows, which come nearly together: one alone says nothing. Over to the right: whoever follows them with a finger ends there. */
const turning = [-75, -25, 25, 75].map((angle, index) => {
  const radians = (angle * Math.PI) / 180;
  const at = [Math.sin(radians) * 0.85, Math.cos(radians) * 0.85 - 0.4, 0].map((value) =>
    Number(value.toFixed(3)),
  );
  const arrow = flyer('arrow', 0.72, { way: 0.4, life: 1.25, again: 1.5, after: index * 0.07 });
  return { at, turn: [0, 0, -angle], children: [{ turn: [0, 90, 0], particles: arrow }] } as EffectNode;
});

export const dancing: Record<string, EffectNode> = {
  // ---- the swipe that is asked for: up, to the right, round to the right; the others are their mirror images
  eff_ui_kaoji_jt01: { children: [{ at: [0, -0.65, 0], turn: [-90, 0, 0], particles: arrows }] },
  eff_ui_kaoji_jt02: { children: [{ at: [-0.65, 0, 0], turn: [0, 90, 0], particles: arrows }] },
  eff_ui_kaoji_jt03: { children: turning },

  // ---- ready, go
  eff_ui_hit_zhunbei: {
    particles: [
      ...wave('sky.light', 4, { life: 0.7 }),
      ...twinkle({
        colours: ['white', 'sky.light', 'honey.light'],
        size: [0.2, 0.44],
        area: [3.2, 1.2],
        rate: 9,
      }).map((spec) => ({
        ...spec,
        loop: false,
        duration: 0.8,
      })),
    ],
  },
  eff_ui_hit_start: {
    particles: [
      ...flash('honey.light', 4.4, { life: 0.35 }),
      ...wave('honey.light', 4.4, { life: 0.6 }),
      ...burst({
        picture: 'petal',
        colours: CANDY,
        size: [0.2, 0.34],
        count: 40,
        reach: [1.6, 3.5],
        fall: 1.6,
        life: [1, 1.7],
      }),
      ...burst({ picture: 'goldStar', size: [0.22, 0.38], count: 8, reach: [1.4, 2.7], fall: 1 }),
    ],
  },

  // ---- notes that are hit
  eff_ui_hit: hit('rose'),
  eff_ui_hit_blue: hit('sky'),
  eff_ui_hit_green: hit('mint'),
  eff_ui_hit_yellow: hit('honey'),
  eff_ui_hit_baoji: {
    particles: [
      ...flash('honey.light', 5, { life: 0.4 }),
      ...wave('rose.light', 5, { life: 0.7 }),
      ...burst({
        picture: 'note',
        colours: CANDY,
        size: [0.3, 0.5],
        count: 15,
        reach: [1.6, 3.2],
        life: [0.9, 1.4],
        turns: false,
      }),
      ...burst({
        picture: 'goldStar',
        size: [0.24, 0.4],
        count: 10,
        reach: [1.4, 3.0],
        fall: 0.8,
        life: [0.9, 1.4],
      }),
      ...burst({ colours: ['white'], size: [0.2, 0.5], count: 12, reach: [1.1, 2.7], after: 0.1 }),
    ],
  },
  eff_ui_yinfu_blue: mark('sky'),
  eff_ui_yinfu_green: mark('mint'),
  eff_ui_yinfu_yellow: mark('honey'),
  eff_ui_yinfu_wave: {
    particles: [
      ...wave('white', 1.9, { life: 0.7, again: 0.8, picture: 'ring' }),
      ...wave('rose.light', 1.9, { life: 0.7, after: 0.4, again: 0.8 }),
    ],
    children: [
      {
        particles: drift({
          picture: 'note',
          colours: ['rose.body', 'sky.body', 'honey.body'],
          size: [0.2, 0.32],
          radius: 0.5,
          rate: 2.5,
          way: 1,
          life: [0.9, 1.3],
        }),
      },
    ],
  },
  eff_ui_yinfu_trail: comet(['rose.light', 'lilac.light'], 0.3, {
    picture: 'note',
    colours: ['rose.body', 'sky.body', 'honey.body'],
    size: [0.2, 0.32],
    life: [0.5, 0.8],
    rate: 14,
  }),
};
