/** Things that move: the gift box, and the butterflies of the wishing pools. */
import { oval, type Sketch, smooth } from '../interface/sketch';
import type { Figure } from './figure';
import { clip, keys, swing } from './moves';

/**
 * The name given to each part call must match a joint of giftBox, or a drawn name that several
 * joints share, as with spark. Coordinates are those of the 400 by 400 sheet, the same ones in
 * which the joints are placed.
 */
function gift(sketch: Sketch): void {
  sketch.part('light');
  sketch.glow(200, 190, 190, 180, '#FFF3B0', 1);
  sketch.part('beam');
  sketch.add('<filter id="soft"><feGaussianBlur stdDeviation="7"/></filter>');
  sketch.group({ filter: 'url(#soft)' }, () => {
    // Foot and head are half widths around x = 200: the first beam is 220 wide at the box and 384
    // at the top, the second 140 and 240. The narrow one lies over the wide one with the same
    // fade, which makes the middle denser.
    for (const [foot, head] of [
      [110, 192],
      [70, 120],
    ])
      sketch.fill(
        `M${200 - foot} 214L${200 - head} 14H${200 + head}L${200 + foot} 214Z`,
        sketch.fadeBetween(14, 214, ['#FFF3B0/0', '#FFF3B0/.75', '#FFFFFF/1']),
      );
  });
  sketch.part('box');
  const box = 'M92 210H308V326Q308 350 284 350H116Q92 350 92 326Z';
  sketch.solid(box, ['{rose.light}', '{rose.body}', '{rose.lip}'], 12);
  sketch.inside(box, () => {
    for (const [x, y] of [
      [130, 262],
      [140, 318],
      [272, 250],
      [262, 310],
    ] as const)
      sketch.fill(oval(x, y, 9), '#FFFFFF', { opacity: 0.65 });
    sketch.fill('M178 200H222V352H178Z', '{honey.body}');
    sketch.fill('M178 200H190V352H178Z', '{honey.light}');
    sketch.fill('M80 204H320V226H80Z', '{rose.lip}', { opacity: 0.5 });
  });
  sketch.part('gap');
  // The resting lid covers y 158 to 218 and so hides this strip. Raised by LID_OPEN it ends at
  // 198, which bares the lower part of the strip, 198 to 206.
  sketch.fill('M98 180H302V206H98Z', sketch.fadeBetween(180, 206, ['#FFE98A', '#FFFFFF']));
  sketch.part('lid');
  const lid = 'M92 158H308Q322 158 322 172V204Q322 218 308 218H92Q78 218 78 204V172Q78 158 92 158Z';
  sketch.solid(lid, ['#FFD3E2', '{rose.light}', '{rose.body}'], 9);
  sketch.inside(lid, () => {
    sketch.fill('M174 150H226V220H174Z', '{honey.body}');
    sketch.fill('M174 150H188V220H174Z', '{honey.light}');
  });
  sketch.part('bow');
  // Side -1 mirrors the outline about x = 200, so both halves of the bow come from one shape. The
  // knot has to be drawn after them, since it covers the spot where they meet.
  for (const side of [-1, 1]) {
    sketch.group({ transform: `translate(200 150) scale(${side} 1)` }, () => {
      sketch.solid(
        smooth('2 4, 34 -62, 92 -70, 104 -26, 70 4'),
        ['{honey.light}', '{honey.body}', '{honey.lip}'],
        8,
      );
      sketch.fill(smooth('26 -8, 48 -44, 78 -46, 74 -20'), '{honey.lip}', { opacity: 0.6 });
    });
  }
  sketch.solid(oval(200, 146, 24, 22), ['#FFF3B0', '{honey.body}', '{honey.lip}'], 6);
  sketch.part('spark');
  sketch.solid(
    'M40 12L49 31L70 34L55 49L58 70L40 60L22 70L25 49L10 34L31 31Z',
    ['#FFF3B0', '{honey.light}', '{honey.body}'],
    4,
  );
}

/**
 * Offsets that the sparks reach at the end of their flight in idle2, negative y being up; x serves
 * as the final rotation too. The index names the joints spark0 to spark4 and delays each by 30 ms:
 * spark4 leaves at 320 and arrives at 920. The alpha keys stay in order only while 300 + i * 30 is
 * below 820, so for at most 18 sparks.
 */
const SPARKS: [number, number][] = [
  [-150, -190],
  [-70, -250],
  [30, -270],
  [120, -230],
  [180, -150],
];

/** The lid of the closed box stands a little open. */
const LID_OPEN = 20;

/**
 * Lid and gap hang on the box and the bow on the lid, so a hop carries them along, while light and
 * beam stay behind. The keys of idle1 end on the values they start with, so it can repeat without
 * a jump; it also keeps the sparks at alpha 0. In idle2 the lid is pressed down to y 6 at 170 ms
 * as the box squashes to 0.82, then flies up and fades out by 620, so the clip ends with the box
 * open.
 */
const giftBox: Figure = {
  draw: gift,
  size: [400, 400],
  stand: [200, 240],
  density: 2,
  scale: 1.4,
  plain: ['light', 'beam', 'gap'],
  loose: ['box', 'lid'],
  atlas: 'gift',
  joints: {
    light: { at: [200, 200] },
    beam: { at: [200, 214] },
    ...Object.fromEntries(
      SPARKS.map((_, i) => [`spark${i}`, { at: [200, 200] as [number, number], drawn: 'spark', scale: 0.9 }]),
    ),
    box: { at: [200, 350] },
    gap: { at: [200, 214], on: 'box' },
    lid: { at: [200, 214], on: 'box' },
    bow: { at: [200, 160], on: 'lid' },
  },
  clips: {
    // It can hardly wait: light comes out from under the lid, more when it hops.
    idle1: clip(
      1500,
      keys('light', {
        alpha: [
          [0, 0.7],
          [900, 1],
          [1500, 0.7],
        ],
      }),
      keys('beam', {
        alpha: [
          [0, 0.8],
          [760, 0.8],
          [900, 1],
          [1500, 0.8],
        ],
        scaleX: [
          [0, 1.1],
          [900, 1.25],
          [1500, 1.1],
        ],
      }),
      ...SPARKS.map((_, i) => keys(`spark${i}`, { alpha: [[0, 0]] })),
      keys('box', {
        y: [
          [0, 0],
          [700, 0],
          [860, -34],
          [1020, 0],
        ],
        scaleX: [
          [0, 1],
          [560, 1],
          [690, 1.08],
          [840, 0.94],
          [1040, 1.06],
          [1200, 1],
        ],
        scaleY: [
          [0, 1],
          [560, 1],
          [690, 0.9],
          [840, 1.07],
          [1040, 0.93],
          [1200, 1],
        ],
        rotation: [
          [0, 0],
          [120, -3],
          [240, 3],
          [360, -2],
          [480, 0],
        ],
      }),
      keys('lid', {
        y: [
          [0, -LID_OPEN],
          [780, -LID_OPEN],
          [900, -40],
          [1060, -LID_OPEN],
        ],
        rotation: [
          [0, -4],
          [780, -4],
          [900, 4],
          [1060, -4],
        ],
      }),
      swing('bow', 'scaleY', 0.04, { times: 2 }),
    ),
    idle2: clip(
      1100,
      keys('box', {
        scaleX: [
          [0, 1],
          [160, 1.12],
          [300, 0.92],
          [480, 1.04],
          [620, 1],
        ],
        scaleY: [
          [0, 1],
          [160, 0.82],
          [300, 1.1],
          [480, 0.97],
          [620, 1],
        ],
      }),
      keys('lid', {
        y: [
          [0, -LID_OPEN],
          [170, 6],
          [620, -260],
        ],
        x: [
          [170, 0],
          [620, 90],
        ],
        rotation: [
          [170, 0],
          [620, 48],
        ],
        alpha: [
          [0, 1],
          [430, 1],
          [620, 0],
        ],
      }),
      keys('beam', {
        alpha: [
          [0, 0.8],
          [170, 0.3],
          [380, 1],
          [1100, 0.8],
        ],
        scaleX: [
          [170, 0.8],
          [460, 1.2],
          [1100, 1.1],
        ],
      }),
      keys('light', {
        alpha: [
          [0, 0.7],
          [180, 0.3],
          [380, 1],
          [1100, 0.85],
        ],
        scaleX: [
          [0, 1],
          [180, 0.7],
          [460, 1.25],
          [1100, 1.1],
        ],
        scaleY: [
          [0, 1],
          [180, 0.7],
          [460, 1.35],
          [1100, 1.2],
        ],
      }),
      ...SPARKS.map(([x, y], i) =>
        keys(`spark${i}`, {
          x: [
            [200 + i * 30, 0],
            [800 + i * 30, x],
          ],
          y: [
            [200 + i * 30, 0],
            [800 + i * 30, y],
          ],
          rotation: [
            [200, 0],
            [1100, x],
          ],
          alpha: [
            [0, 0],
            [200 + i * 30, 0],
            [300 + i * 30, 1],
            [820, 1],
            [1100, 0],
          ],
        }),
      ),
    ),
  },
};

/** Seen from the side, on its way to the right. */
function butterfly(family: string): (sketch: Sketch) => void {
  // Only the wings take their colours from the family, which therefore needs the tones light, body
  // and lip; the body looks the same in every butterfly.
  return (sketch) => {
    sketch.part('wing');
    const upper = smooth('126 150, 60 112, 34 44, 70 14, 126 34, 156 92, 150 150');
    const lower = smooth('128 146, 70 138, 40 172, 62 214, 112 204, 142 160');
    for (const wing of [lower, upper])
      sketch.solid(wing, [`{${family}.light}`, `{${family}.body}`, `{${family}.lip}`], 7);
    sketch.fill(smooth('118 118, 80 84, 70 50, 92 42, 122 66, 134 112'), '#FFFFFF', { opacity: 0.55 });
    sketch.fill(oval(60, 52, 8), '#FFFFFF', { opacity: 0.9 });
    sketch.fill(oval(84, 178, 13, 11), '#FFFFFF', { opacity: 0.6 });
    sketch.part('body');
    // False leaves these curves open, as lines. The feelers start at y 128 and 126, inside the
    // head, and must be drawn before it so that it covers their roots.
    sketch.line(smooth('196 128, 210 98, 232 92', false), '{ink}', 5);
    sketch.line(smooth('186 126, 190 92, 210 78', false), '{ink}', 5);
    sketch.fill(oval(233, 92, 6), '{ink}');
    sketch.fill(oval(211, 77, 6), '{ink}');
    sketch.solid(
      smooth('76 190, 110 150, 160 134, 176 150, 150 176, 100 196'),
      ['#B98BB0', '#8E5C86', '{ink}'],
      6,
    );
    sketch.solid(oval(188, 144, 26, 25), ['#C99DC0', '#9A6892', '{ink}'], 6);
    sketch.fill(oval(197, 140, 7, 9), '#FFFFFF');
    sketch.fill(oval(199, 141, 4, 6), '#3B1B3F');
    sketch.glow(188, 156, 9, 6, '#FF85B0', 0.9);
  };
}

/**
 * One beat closes the wings and a second opens them, so ms must be at least twice beat. With 300
 * and 150, fly flaps without a rest; with 2600 and 700, idle is open again at 1400 and rests for
 * 1200. The far wing closes at 1.2 beats, 180 ms in fly, so the pair does not move as one.
 */
const flutter = (ms: number, closed: number, beat: number) =>
  clip(
    ms,
    keys('wing', {
      scaleY: [
        [0, 1],
        [beat, closed],
        [beat * 2, 1],
      ],
      rotation: [
        [0, 0],
        [beat, 12],
        [beat * 2, 0],
      ],
    }),
    keys('far', {
      scaleY: [
        [0, 1],
        [beat * 1.2, closed],
        [beat * 2, 1],
      ],
      rotation: [
        [0, 0],
        [beat, 6],
        [beat * 2, 0],
      ],
    }),
    keys('body', {
      y: [
        [0, 0],
        [beat, -10],
        [beat * 2, 0],
      ],
    }),
  );

/**
 * The far wing is the near wing's picture once more, at 0.9 and behind the body. Both wings hang
 * on the body and rise with it.
 */
const butterflyIn = (family: string): Figure => ({
  draw: butterfly(family),
  size: [250, 230],
  stand: [140, 170],
  atlas: 'butterflies',
  joints: {
    body: { at: [140, 160] },
    far: { at: [146, 146], on: 'body', z: -1, drawn: 'wing', scale: 0.9 },
    wing: { at: [134, 152], on: 'body' },
  },
  clips: { fly: flutter(300, 0.25, 150), idle: flutter(2600, 0.55, 700) },
});

export const things: Record<string, Figure> = {
  ui_lihe: giftBox,
  '80hudie_1': butterflyIn('rose'),
  '80hudie_2': butterflyIn('sky'),
  '80hudie_3': butterflyIn('honey'),
};
