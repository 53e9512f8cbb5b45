/** Effects that stand in a 3D scene, in metres. The heroine is 1.6 tall, her feet at the origin, and looks to +z. */
import type { Curve, EffectNode } from '../../engine/3d/effectFile';
import { burst, CANDY, comet, drift, flash, glow, type Look, rain, twinkle, wave } from './blocks';

/** Lies on the floor. */
const onFloor = (particles: EffectNode['particles']): EffectNode => ({
  at: [0, 0.03, 0],
  particles: [particles ?? []].flat().map((spec) => ({ ...spec, face: 'ground' as const })),
});

/**
 * Takes the place of the sizes that wave gives its particles, in e_phb_glow: the ring starts at
 * 0.45 of its full size instead of at a point, and reaches 1 at the end. It has to be set after
 * the spread of the spec there, or the spec's own sizes would win.
 */
const FROM_HER_FEET: Curve = [
  [0, 0.45],
  [1, 1],
];

/** Round a monster that the spell has hit, whose face shows what it feels. */
const AROUND_ITS_FACE = { radius: 0.42, rim: true, reach: [0.08, 0.25] as [number, number] };

/** Falls around a dancer for as long as she dances, most of it beside and behind her. */
const falling = (look: Look & { rate: number; sway?: number; life?: [number, number] }): EffectNode => ({
  children: [
    rain([0, 2.5, -0.5], { life: [3, 4], fall: 2.5, area: [3.4, 2], before: true, ...look }),
    onFloor(glow(look.colours?.[0] ?? 'honey.light', 1.7)),
  ],
});

/** Rises around a dancer. */
const rising = (look: Look & { rate: number; sway?: number }): EffectNode => ({
  children: [
    {
      at: [0, 0.1, -0.3],
      turn: [0, 0, 0],
      children: [-1, 1].map((side) => ({
        at: [side * 0.85, 0, 0],
        particles: drift({ life: [2.4, 3.4], way: 2.2, radius: 0.5, ...look, rate: look.rate / 2 }),
      })),
    },
    onFloor(glow(look.colours?.[0] ?? 'honey.light', 1.7)),
  ],
});

/** A shining prop. */
const shine = (family: string, size: number): EffectNode => ({
  particles: [
    ...glow(`${family}.light`, size),
    ...twinkle({
      colours: ['white', `${family}.light`],
      size: [size * 0.07, size * 0.16],
      radius: size * 0.38,
      rim: true,
      rate: 3,
    }),
  ],
});

/**
 * The keys are more than labels. The sheet tool reads res effect/<key>.json for each and matches
 * the key against its SPANS, so a new name can change how the effect is shown: e_wt_snow gets a
 * span of 2.6, e_box_glow 1.6. The type is a plain Record of strings, so a misspelt key compiles.
 * In the entries made by falling and rising, the look is spread after the defaults and wins:
 * e_wt_yumao lives 4 to 5 instead of 3 to 4. The rate given to rising is shared by two sides, so
 * the 7 of e_wt_heart becomes 3.5 on each.
 */
export const rooms: Record<string, EffectNode> = {
  // ---- the dance hall: dust in the light of the lamps
  map02_fx1: {
    children: [
      {
        at: [0, 1.7, -0.9],
        particles: twinkle({
          picture: 'dot',
          colours: ['honey.light', 'white', 'rose.light'],
          size: [0.05, 0.13],
          life: [3, 5],
          area: [4.6, 2.4],
          rate: 14,
        }),
      },
      {
        at: [0, 2, -1.6],
        particles: twinkle({
          colours: ['white', 'honey.light'],
          size: [0.1, 0.2],
          life: [1, 1.8],
          area: [4.6, 1.8],
          rate: 1.6,
        }),
      },
    ],
  },

  // ---- shining things
  e_box_glow: shine('honey', 0.9),
  e_renwu_glow: shine('rose', 1),
  e_yinxiang_glow: {
    particles: [...glow('sky.light', 1)],
    children: [
      {
        // Above its handle, which would cut them.
        at: [0, 0.8, 0],
        particles: drift({
          picture: 'note',
          colours: ['rose.body', 'sky.body', 'honey.body'],
          size: [0.1, 0.16],
          radius: 0.16,
          rate: 1.4,
          way: 0.45,
        }),
      },
    ],
  },
  e_photo_glow: {
    particles: [
      ...flash('honey.light', 0.9, { life: 0.4 }),
      ...wave('honey.light', 0.9, { life: 0.6 }),
      ...twinkle({ colours: ['white', 'honey.light'], size: [0.05, 0.13], area: [0.4, 0.5], rate: 12 }),
    ],
  },
  eff_ui_giftbag_glow: shine('honey', 1.1),
  /** Below the heroine, on the pages of a player and of the winner. */
  e_phb_glow: {
    children: [
      onFloor([
        ...glow('honey.light/0.3', 1.4),
        // It begins outside her shoes.
        ...wave('white', 1.5, { life: 1.6, again: 2.2 }).map((spec) => ({ ...spec, sizes: FROM_HER_FEET })),
      ]),
      {
        at: [0, 0.05, 0],
        particles: drift({
          colours: ['white', 'honey.light', 'rose.light'],
          size: [0.05, 0.12],
          radius: 0.8,
          rim: true,
          rate: 9,
          way: 1.3,
          sway: 0.1,
        }),
      },
    ],
  },
  e_hand_01: {
    particles: [
      ...glow('rose.light', 0.36, { picture: 'dot' }),
      ...twinkle({
        colours: ['white', 'rose.light', 'honey.light'],
        size: [0.05, 0.12],
        radius: 0.12,
        rate: 14,
      }).map((spec) => ({ ...spec, inWorld: true })),
    ],
  },

  // ---- steps and gestures
  e_yinfu: {
    particles: [
      ...burst({
        picture: 'note',
        colours: ['rose.body', 'sky.body', 'honey.body'],
        size: [0.12, 0.18],
        count: 5,
        reach: [0.2, 0.4],
        life: [0.8, 1.2],
        fall: -0.5,
        round: true,
        turns: false,
      }),
      ...burst({ colours: ['white'], size: [0.05, 0.12], count: 6, reach: [0.15, 0.35], round: true }),
    ],
    children: [onFloor(wave('rose.light', 0.7, { life: 0.6 }))],
  },
  /** She throws a kiss: full of hearts for a good mark, and with stars for a fair one. */
  e_zhoubisai_1: {
    particles: [
      ...burst({
        picture: 'heart',
        colours: ['rose.body', 'rose.lip', 'rose.light'],
        size: [0.1, 0.2],
        count: 18,
        reach: [0.3, 0.8],
        life: [0.7, 1],
        fall: -0.3,
        turns: false,
      }),
      ...burst({ colours: ['white', 'honey.light'], size: [0.06, 0.14], count: 10, reach: [0.2, 0.6] }),
      ...wave('rose.light', 0.9, { life: 0.5 }),
    ],
  },
  e_zhoubisai_2: {
    particles: [
      ...burst({
        picture: 'star',
        colours: ['honey.body', 'rose.body', 'sky.body'],
        size: [0.09, 0.16],
        count: 12,
        reach: [0.25, 0.65],
        life: [0.6, 0.95],
        fall: 0.3,
      }),
      ...burst({ colours: ['white'], size: [0.06, 0.13], count: 8, reach: [0.2, 0.5] }),
    ],
  },
  /** Streamers and paper, thrown three times at double size. */
  e_caidai: {
    particles: [
      ...burst({
        picture: 'streamer',
        colours: CANDY,
        size: [0.09, 0.14],
        count: 15,
        reach: [0.25, 0.7],
        life: [1.3, 1.9],
        fall: 0.55,
        round: true,
      }),
      ...burst({
        picture: 'paper',
        colours: CANDY,
        size: [0.035, 0.06],
        count: 30,
        reach: [0.2, 0.8],
        life: [1.2, 1.9],
        fall: 0.5,
        round: true,
      }),
    ],
  },

  // ---- cheering up a monster
  e_skill_shifa_1: {
    children: [
      onFloor([
        ...wave('rose.light', 1.8, { life: 0.6, again: 0.7 }),
        ...glow('rose.light', 1.8, { life: 0.8 }),
      ]),
      {
        at: [0, 0.1, 0],
        particles: drift({
          picture: 'note',
          colours: CANDY,
          size: [0.1, 0.17],
          radius: 0.62,
          rim: true,
          rate: 16,
          way: 1.6,
          life: [0.7, 1],
          sway: 0.1,
        }),
      },
      {
        at: [0, 0.1, 0],
        particles: drift({
          colours: ['white', 'honey.light'],
          size: [0.07, 0.15],
          radius: 0.6,
          rim: true,
          rate: 22,
          way: 1.7,
          life: [0.6, 1],
          sway: 0,
        }),
      },
    ],
  },
  /** Good cheer in a ball, in her hand and then on its way. */
  e_skill_shifa_2: {
    ...comet(['rose.light', 'honey.light'], 0.26, {
      colours: ['white', 'honey.light', 'rose.light'],
      size: [0.07, 0.18],
      life: [0.4, 0.8],
      rate: 40,
    }),
    children: [
      {
        particles: [
          ...glow('honey.light', 0.62, { picture: 'dot', life: 0.8 }),
          ...glow('white', 0.34, { picture: 'dot', life: 0.6 }),
        ],
      },
      {
        particles: twinkle({
          picture: 'heart',
          colours: ['rose.body'],
          size: [0.14, 0.2],
          radius: 0.05,
          life: [0.4, 0.6],
          rate: 5,
        }),
      },
    ],
  },
  /** Before the monster, which would hide half of it, and high enough for nothing to sink into the floor. */
  e_skill_hit: {
    children: [
      {
        at: [0, 0.25, 0.7],
        particles: [
          ...wave('rose.light', 1.6, { life: 0.6 }),
          ...burst({
            picture: 'heart',
            colours: ['rose.body', 'rose.light'],
            size: [0.12, 0.2],
            ...AROUND_ITS_FACE,
            count: 12,
            life: [0.8, 1.3],
            turns: false,
          }),
          ...burst({
            picture: 'note',
            colours: ['sky.body', 'honey.body', 'mint.body'],
            size: [0.11, 0.17],
            ...AROUND_ITS_FACE,
            count: 9,
            life: [0.8, 1.2],
            turns: false,
          }),
          ...burst({ colours: ['white', 'honey.light'], size: [0.06, 0.14], ...AROUND_ITS_FACE, count: 14 }),
        ],
      },
    ],
  },
  /** A monster that has become happy goes off in warm light. */
  e_fire: {
    children: [
      onFloor(glow('honey.light', 2, { life: 1 })),
      {
        at: [0, 0.1, 0.1],
        particles: drift({
          picture: 'flame',
          colours: ['honey.body', 'rose.body', 'honey.light'],
          size: [0.2, 0.36],
          radius: 0.55,
          rate: 20,
          way: 1.1,
          life: [0.7, 1.1],
          sway: 0.2,
          during: 2,
        }).map((spec) => ({
          ...spec,
          angle: [-8, 8],
          spin: 0,
          sizes: [
            [0, 0.5],
            [0.3, 1],
            [1, 0.2],
          ] as [number, number][],
        })),
      },
      {
        at: [0, 0.3, 0.2],
        particles: drift({
          colours: ['white', 'honey.light', 'rose.light'],
          size: [0.08, 0.2],
          radius: 0.6,
          rate: 26,
          way: 1.8,
          life: [0.9, 1.6],
          during: 2.4,
        }),
      },
      {
        at: [0, 0.6, 0.2],
        particles: drift({
          picture: 'heart',
          colours: ['rose.body', 'rose.light'],
          size: [0.12, 0.2],
          radius: 0.5,
          rate: 5,
          way: 1.5,
          life: [1.1, 1.6],
          during: 2.2,
        }),
      },
    ],
  },

  // ---- chosen for a dance of one's own
  e_wt_heart: rising({ picture: 'heart', colours: ['rose.light', 'rose.body'], size: [0.12, 0.23], rate: 7 }),
  e_wt_huaban: falling({
    picture: 'petal',
    colours: ['rose.light', 'rose.body', 'cloud.body'],
    size: [0.09, 0.16],
    rate: 14,
    sway: 0.5,
  }),
  e_wt_paopao: rising({
    picture: 'bubble',
    colours: ['sky.light', 'lilac.light', 'mint.light', 'white'],
    size: [0.14, 0.32],
    rate: 8,
  }),
  e_wt_snow: falling({ picture: 'snow', colours: ['white', 'sky.light'], size: [0.07, 0.15], rate: 14 }),
  e_wt_star: falling({
    picture: 'star',
    colours: ['honey.light', 'honey.body', 'rose.light'],
    size: [0.08, 0.16],
    rate: 11,
    sway: 0.1,
  }),
  e_wt_yumao: falling({
    picture: 'feather',
    colours: ['white', 'cloud.body', 'sky.light'],
    size: [0.15, 0.26],
    life: [4, 5],
    rate: 6,
    sway: 0.6,
  }),
};
