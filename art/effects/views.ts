/** Effects in front of a view: on buttons, prizes and pictures that fly. 1 is as long as 128 units of a high stage. */
import type { EffectNode } from '../../engine/3d/effectFile';
import { burst, CANDY, comet, drift, flash, glow, rain, rays, ribbon, still, twinkle, wave } from './blocks';

const GOLD = ['honey.light', 'honey.body', 'white'];

/** Sparkles on the rim of an idle bubble. They lie in front of it, where a glow would pale what it holds. */
const bubble = (family: string): EffectNode => ({
  particles: [
    ...twinkle({
      colours: ['white', `${family}.light`],
      size: [0.1, 0.2],
      radius: 0.55,
      rim: true,
      rate: 3,
    }),
  ],
});

/** Its fingertip lies on the effect's own point. */
const hand = still('hand', 0.95);
const TAP = 1.1;
/** The ring of a tap, and a hand whose fingertip stays a little beside the middle: there stands what it points at. */
const tap = (at: [x: number, y: number], angle: number): EffectNode => ({
  particles: wave('rose.body', 1.5, { life: 0.8, after: 0.1, again: TAP, picture: 'ring' }),
  children: [{ at: [...at, 0], particles: tappingHand(angle) }],
});
const tappingHand = (angle: number) =>
  still('hand', 0.8, {
    angle,
    loop: true,
    duration: TAP,
    // A moment longer than the pass, or the hand would blink.
    life: TAP + 0.025,
    sizes: [
      [0, 1],
      [0.12, 0.84],
      [0.3, 1.04],
      [0.42, 1],
      [1, 1],
    ],
  });

export const views: Record<string, EffectNode> = {
  // ---- buttons that call
  eff_ui_anniu_tishi: {
    particles: [
      ...wave('honey.body', 1.5, { life: 1.1, again: 1.6, picture: 'ring' }),
      ...twinkle({ colours: GOLD, size: [0.14, 0.28], radius: 0.6, rim: true, rate: 3 }),
    ],
  },
  eff_ui_star_loop: {
    particles: [
      ...twinkle({
        colours: ['white', 'honey.light'],
        size: [0.2, 0.42],
        radius: 0.46,
        rim: true,
        rate: 3.4,
      }),
      ...twinkle({
        picture: 'goldStar',
        size: [0.18, 0.28],
        life: [0.9, 1.3],
        radius: 0.48,
        rim: true,
        rate: 1.4,
      }),
    ],
  },
  eff_ui_richeng_glow: {
    particles: [
      ...glow('honey.light/0.3', 2.7),
      ...twinkle({ colours: ['white', 'honey.light'], size: [0.2, 0.4], radius: 0.66, rim: true, rate: 3 }),
    ],
  },
  eff_ui_baoxiang_glow: {
    particles: [
      ...glow('honey.light/0.3', 2.1),
      ...twinkle({ colours: GOLD, size: [0.12, 0.26], radius: 0.5, rate: 2.4 }),
    ],
  },
  eff_ui_shop_loop: {
    particles: [
      ...twinkle({ colours: ['white', 'honey.light'], size: [0.2, 0.46], area: [3.6, 0.75], rate: 6 }),
      ...twinkle({ picture: 'goldStar', size: [0.2, 0.32], area: [3.8, 0.9], life: [1, 1.5], rate: 1.6 }),
    ],
  },
  eff_ui_phb_glow: {
    particles: [
      ...glow('lilac.light', 2.2),
      ...twinkle({ colours: ['white', 'lilac.light'], size: [0.14, 0.3], radius: 0.8, rim: true, rate: 2.6 }),
    ],
  },
  eff_ui_phb_ring: {
    particles: [
      ...rays('honey.light', 2.6),
      ...wave('honey.light', 2.2, { life: 1.4, again: 2, picture: 'ring' }),
    ],
  },
  /** On the first three of a ranking. */
  eff_ui_wg_loop: {
    particles: [
      ...glow('honey.light/0.25', 1),
      ...twinkle({
        picture: 'goldStar',
        size: [0.2, 0.34],
        radius: 0.45,
        rim: true,
        life: [0.9, 1.4],
        rate: 1.6,
      }),
      ...twinkle({ colours: ['white', 'honey.light'], size: [0.14, 0.32], radius: 0.4, rate: 2.4 }),
    ],
  },
  /** Round a record, whose dancer stays clear. */
  eff_ui_music_glow: {
    particles: drift({
      picture: 'note',
      colours: ['rose.body', 'sky.body', 'honey.body'],
      size: [0.28, 0.42],
      radius: 1.55,
      rim: true,
      rate: 2.4,
      way: 0.7,
    }),
  },

  // ---- prizes
  /** Around a box of up to 400 units, which stays in full view and has a light of its own. */
  eff_ui_baoxiang_loop: {
    particles: [
      ...twinkle({
        picture: 'goldStar',
        size: [0.26, 0.44],
        radius: 2.1,
        rim: true,
        life: [0.9, 1.5],
        rate: 4,
      }),
      ...twinkle({ colours: ['white', 'honey.light'], size: [0.24, 0.56], radius: 2, rim: true, rate: 6 }),
    ],
  },
  /** Its rays stand behind the texts of the panel: nothing here may cover them. */
  eff_ui_gongxihuode_loop: {
    // Sparkles and falling petals on both sides of the prize: its amount and its name stand below.
    children: [-1, 1].flatMap((side) => [
      {
        at: [1.6 * side, 0.2, 0],
        particles: twinkle({
          colours: ['white', 'honey.light'],
          size: [0.2, 0.44],
          area: [0.7, 2],
          rate: 2,
        }),
      },
      {
        at: [1.65 * side, 0.9, 0],
        particles: drift({
          picture: 'petal',
          colours: ['rose.light', 'honey.light', 'rose.body'],
          size: [0.18, 0.28],
          radius: 0.2,
          sway: 0.1,
          rate: 1.5,
          way: -1.6,
          life: [2, 2.8],
        }),
      },
    ]),
  },
  eff_ui_gongxihuode_star: {
    particles: [
      ...burst({
        picture: 'goldStar',
        size: [0.2, 0.38],
        count: 8,
        reach: [0.9, 1.4],
        again: 2.4,
        life: [0.8, 1.2],
      }),
      ...twinkle({ colours: GOLD, size: [0.16, 0.34], radius: 0.9, rim: true, rate: 3 }),
    ],
  },
  /** Petals for a feast, thrown again from time to time. */
  eff_ui_qiandao_lh: {
    particles: [
      ...burst({
        picture: 'petal',
        colours: CANDY,
        size: [0.2, 0.34],
        count: 40,
        reach: [1.3, 3.4],
        fall: 2,
        life: [1.4, 2.2],
        again: 3.4,
      }),
      ...burst({
        colours: ['white', 'honey.light'],
        size: [0.2, 0.4],
        count: 12,
        reach: [0.8, 2.3],
        again: 3.4,
      }),
    ],
  },
  eff_ui_qiandao_bk: {
    particles: [
      // Faint: it lies over the gifts, whose colours must not fade.
      ...glow('honey.light/0.12', 2.4),
      ...twinkle({ colours: GOLD, size: [0.2, 0.42], radius: 0.8, rim: true, rate: 4.5 }),
    ],
  },
  eff_ui_box_flare: {
    particles: [
      ...flash('honey.light', 5, { life: 0.5 }),
      ...wave('honey.light', 4.6, { life: 0.7 }),
      ...burst({
        picture: 'goldStar',
        size: [0.24, 0.44],
        count: 12,
        reach: [1.7, 3.5],
        fall: 0.8,
        life: [1.1, 1.7],
      }),
      ...burst({
        picture: 'petal',
        colours: CANDY,
        size: [0.2, 0.34],
        count: 45,
        reach: [1.4, 4.1],
        fall: 2.2,
        life: [1.6, 2.6],
      }),
      ...burst({ colours: ['white'], size: [0.2, 0.5], count: 10, reach: [1.2, 2.9], after: 0.15 }),
    ],
  },
  /** One blow of the hammer. Ten may be under way at once, so each is slight and flies clear of the egg. */
  eff_ui_zajindan: {
    particles: [
      ...flash('honey.light', 1.2, { life: 0.15 }),
      ...burst({
        picture: 'shell',
        size: [0.2, 0.3],
        count: 2,
        reach: [1.8, 2.6],
        fall: 3,
        life: [0.5, 0.7],
      }),
      ...burst({
        picture: 'coin',
        size: [0.26, 0.38],
        count: 4,
        reach: [2.2, 3.4],
        fall: 3,
        life: [0.6, 0.9],
      }),
      ...burst({ colours: GOLD, size: [0.16, 0.3], count: 4, reach: [1.4, 2.6], life: [0.4, 0.6] }),
    ],
  },
  /** Two steps become a better one. */
  eff_ui_hecheng_hit: {
    particles: [
      ...flash('honey.light', 1.9),
      ...wave('honey.body', 1.9),
      ...burst({
        picture: 'star',
        colours: CANDY,
        size: [0.18, 0.3],
        count: 15,
        reach: [0.6, 1.1],
        fall: 0.6,
      }),
      ...burst({ colours: ['white'], size: [0.16, 0.34], count: 8, reach: [0.4, 0.9], after: 0.12 }),
    ],
  },

  // ---- touch and guide
  eff_ui_dianji: {
    particles: [
      ...wave('rose.body', 0.9, { life: 0.4, picture: 'ring' }),
      ...burst({
        picture: 'heart',
        colours: ['rose.body', 'honey.body'],
        size: [0.12, 0.2],
        count: 6,
        reach: [0.35, 0.55],
        life: [0.4, 0.6],
      }),
    ],
  },
  /** Names stand below round buttons, so the hand comes from a side; a wide one has its word in it. */
  eff_ui_xsyd: tap([0.62, 0], 45),
  eff_ui_xsyd_left: tap([-0.62, 0], -135),
  eff_ui_xsyd_below: tap([0, -0.64], -45),
  eff_ui_xsyd_above: tap([0, 0.64], 135),
  eff_ui_xsyd_staic: {
    particles: glow('rose.light', 0.9),
    children: [{ at: [0.36, -0.36, 0], particles: hand }],
  },
  eff_ui_yindao: {
    particles: [
      ...wave('rose.body', 1.9, { life: 1.1, again: 1.2, picture: 'ring' }),
      ...wave('honey.body', 1.9, { life: 1.1, after: 0.6, again: 1.2, picture: 'ring' }),
    ],
  },

  // ---- things that fly
  eff_ui_star_trail: comet(['honey.light', 'rose.light'], 0.16, {
    colours: ['white', 'honey.light', 'rose.light'],
    size: [0.14, 0.3],
    rate: 34,
  }),
  eff_ui_jinbi_loop: comet(['honey.body', 'honey.light'], 0.16, {
    picture: 'goldStar',
    size: [0.1, 0.2],
    rate: 26,
  }),

  // ---- bubble game
  eff_ui_bubble_blue: bubble('sky'),
  eff_ui_bubble_green: bubble('mint'),
  eff_ui_bubble_purple: bubble('lilac'),
  eff_ui_bubble_white: bubble('cloud'),
  eff_ui_bubble_hit: {
    particles: [
      ...wave('sky.light', 1.2, { life: 0.35 }),
      ...burst({
        picture: 'bubble',
        colours: ['sky.light', 'white'],
        size: [0.1, 0.2],
        count: 9,
        reach: [0.4, 0.75],
        life: [0.4, 0.7],
        turns: false,
      }),
    ],
  },
  eff_ui_bubble_boom: {
    particles: [
      ...flash('white', 1.5, { life: 0.25 }),
      ...wave('sky.light', 1.9, { life: 0.45, picture: 'bubble' }),
      ...burst({
        picture: 'bubble',
        colours: ['sky.light', 'mint.light', 'lilac.light', 'white'],
        size: [0.14, 0.32],
        count: 18,
        reach: [0.6, 1.2],
        turns: false,
      }),
      ...burst({ picture: 'goldStar', size: [0.16, 0.26], count: 5, reach: [0.5, 1], fall: 1 }),
    ],
  },

  // ---- wishing pools
  eff_ui_yinghua: {
    children: [
      rain([0, 5.4, 0], {
        picture: 'petal',
        colours: ['rose.light', 'cloud.body', 'rose.body'],
        size: [0.2, 0.34],
        life: [7, 9],
        rate: 4,
        fall: 10.5,
        area: [6.5, 0.1],
        before: true,
      }),
      rain([0, 5.4, 0], {
        picture: 'blossom',
        size: [0.24, 0.4],
        life: [8, 10],
        rate: 0.8,
        fall: 10.5,
        area: [6.5, 0.1],
        before: true,
      }),
    ],
  },
  /** The brush of a wish: its ribbons hang on a child and on that one's child. */
  eff_ui_trail_bishua: {
    particles: twinkle({
      colours: ['white', 'honey.light', 'rose.light'],
      size: [0.14, 0.34],
      radius: 0.2,
      rate: 9,
    }).map((spec) => ({ ...spec, inWorld: true })),
    children: [
      {
        trail: ribbon('rose.body', 'lilac.body/0', 0.66, 2),
        children: [{ at: [0, 0, 0.01], trail: ribbon('white', 'honey.light/0', 0.26, 2) }],
      },
    ],
  },
  /** The wand draws a circle of stars, for the 2.5 s until the wish comes true. */
  eff_ui_xuyuanchi_mozhang: {
    particles: glow('rose.light', 3.4),
    children: [
      {
        spin: [0, 0, -260],
        children: [
          {
            at: [0, 1.05, 0],
            trail: ribbon('honey.light', 'rose.body/0', 0.5, 0.7),
            particles: [
              ...twinkle({
                colours: ['white', 'honey.light', 'rose.light'],
                size: [0.2, 0.44],
                radius: 0.2,
                rate: 26,
              }).map((spec) => ({ ...spec, inWorld: true })),
              ...still('wand', 1.2),
            ],
          },
        ],
      },
    ],
  },
  eff_ui_xuyuanchi_bz: {
    particles: [
      ...flash('white', 6, { life: 0.5 }),
      ...wave('honey.light', 6.4, { life: 0.8 }),
      ...wave('rose.light', 5, { life: 0.8, after: 0.15 }),
      ...burst({
        picture: 'goldStar',
        size: [0.26, 0.5],
        count: 16,
        reach: [2.0, 4.3],
        life: [1.2, 1.8],
        fall: 0.6,
      }),
      ...burst({
        picture: 'petal',
        colours: ['rose.light', 'rose.body', 'honey.light', 'lilac.light'],
        size: [0.22, 0.38],
        count: 40,
        reach: [1.7, 4.9],
        fall: 1,
        life: [1.6, 2.6],
      }),
      ...burst({
        colours: ['white', 'honey.light'],
        size: [0.24, 0.6],
        count: 16,
        reach: [1.2, 3.8],
        after: 0.1,
      }),
    ],
  },
  eff_ui_xuyuanchi_fz: {
    particles: [
      ...twinkle({
        colours: ['white', 'lilac.light', 'rose.light'],
        size: [0.16, 0.4],
        radius: 2.6,
        rate: 7,
      }),
      ...twinkle({
        picture: 'star',
        colours: ['honey.light', 'rose.light'],
        size: [0.16, 0.28],
        radius: 2.6,
        life: [1, 1.8],
        rate: 3,
      }),
    ],
  },

  // ---- first visit: the spotlight opens
  eff_ui_giftbag_cc: {
    particles: [
      ...flash('honey.light/0.4', 3.4, { life: 0.4 }),
      ...wave('rose.light/0.6', 5, { life: 0.8 }),
      ...burst({
        picture: 'petal',
        colours: CANDY,
        size: [0.22, 0.36],
        count: 40,
        reach: [2.0, 4.6],
        fall: 1.2,
        life: [1.5, 2.4],
      }),
      ...burst({ colours: ['white', 'honey.light'], size: [0.24, 0.5], count: 14, reach: [1.2, 3.5] }),
    ],
  },
};
