/**
 * What effects are put together from. Lengths are metres in a 3D scene; in front of a view 10 of them are the height
 * of the screen, so that 1 is as long as 128 units of a high stage. Colours are names of the interface's palette.
 */
import type { Curve, EffectNode, ParticleSpec, Range, TrailSpec } from '../../engine/3d/effectFile';
import { colour } from '../interface/palette';
import { COLUMNS, type PictureName, ROWS, tileOf } from './pictures';

const SHEET = 'res/effect/particles.webp';
const RIBBON = 'res/effect/ribbon.webp';
export const CANDY = ['rose.body', 'honey.body', 'mint.body', 'lilac.body', 'sky.body'];

export interface Look {
  picture?: PictureName;
  /** One, or several that the particles share out among them. */
  colours?: string[];
  size: Range;
  life?: Range;
}

/** Where things appear: within a circle, or within a rectangle. */
type Place = { radius?: number; rim?: boolean; area?: [number, number] };

const POP: Curve = [
  [0, 0],
  [0.15, 1.15],
  [0.3, 1],
  [0.7, 1],
  [1, 0],
];
const SPARKLE: Curve = [
  [0, 0],
  [0.4, 1],
  [1, 0],
];
const LEAVES: [number, string][] = [
  [0, '#ffffff'],
  [0.7, '#ffffff'],
  [1, '#ffffff00'],
];
const APPEARS: [number, string][] = [
  [0, '#ffffff00'],
  [0.2, '#ffffff'],
  [0.75, '#ffffff'],
  [1, '#ffffff00'],
];
const SWELLS: [number, string][] = [
  [0, '#ffffff00'],
  [0.5, '#ffffff'],
  [1, '#ffffff00'],
];
/** Flies off fast, then hangs in the air. */
const BRAKES: Curve = [
  [0, 1],
  [0.12, 0.45],
  [0.35, 0.12],
  [1, 0.05],
];
/** Keeps enough speed to come down again. */
const TOSSED: Curve = [
  [0, 1],
  [0.12, 0.5],
  [0.35, 0.3],
  [1, 0.3],
];

const longest = (range: Range): number => (typeof range === 'number' ? range : range[1]);
const scaled = (range: Range, by: number): Range => {
  const round = (value: number) => Number((value * by).toFixed(3));
  return typeof range === 'number' ? round(range) : [round(range[0]), round(range[1])];
};

/** Of a curve's straight lines. */
const average = (curve: Curve): number =>
  curve.slice(1).reduce((sum, [at, value], i) => sum + ((at - curve[i][0]) * (value + curve[i][1])) / 2, 0);

function placeOf({ radius, rim, area }: Place): Partial<ParticleSpec> {
  if (area) return { shape: 'rectangle', area };
  return { shape: 'circle', radius: radius ?? 0.01, ...(rim ? { fill: 0.1 } : {}) };
}

/** "honey.light/0.5" is half transparent. */
function paintOf(name: string): string {
  const [shade, opacity] = name.split('/');
  if (!opacity) return colour(shade);
  return `${colour(shade)}${Math.round(Number(opacity) * 255)
    .toString(16)
    .padStart(2, '0')}`;
}

/** One system of particles for each colour; `count` and `rate` are those of all together. */
function inColours(
  { picture = 'spark', colours = ['white'], size, life = 1 }: Look,
  spec: Partial<ParticleSpec>,
  count = 0,
  rate = 0,
): ParticleSpec[] {
  return colours.map((name, index) => ({
    texture: SHEET,
    tiles: [COLUMNS, ROWS],
    tile: tileOf(picture),
    color: paintOf(name),
    life,
    size,
    ...spec,
    ...(count ? { bursts: [[spec.bursts?.[0]?.[0] ?? 0, Math.ceil((count - index) / colours.length)]] } : {}),
    ...(rate ? { rate: Number((rate / colours.length).toFixed(2)) } : {}),
  }));
}

/** A steady light around a thing: each breath begins when the one before is at its height. */
export function glow(
  colourName: string,
  size: number,
  more: Partial<ParticleSpec> & { picture?: PictureName } = {},
) {
  const { picture = 'halo', ...rest } = more;
  const life = longest(rest.life ?? 2);
  const sizes: Curve = [
    [0, 0.9],
    [1, 1.08],
  ];
  return inColours(
    { picture, colours: [colourName], size, life },
    { colors: SWELLS, sizes, duration: life, prewarm: true, ...rest },
    0,
    2 / life,
  );
}

/** Rays that turn slowly behind the twinkling, with a free middle. */
export const rays = (colourName: string, size: number): ParticleSpec[] =>
  glow(colourName, size, { picture: 'rays', life: 5, angle: [0, 360], spin: 14 });

/** Small lights that come and go in their places. */
export function twinkle(look: Look & Place & { rate: number }): ParticleSpec[] {
  return inColours(
    { life: [0.6, 1.1], ...look },
    { ...placeOf(look), sizes: SPARKLE, angle: [-15, 15], spin: [-40, 40] },
    0,
    look.rate,
  );
}

/** Things that fly apart at once. `again`: seconds until the next time; without it there is only this one. */
export function burst(
  look: Look &
    Place & {
      count: number;
      reach: Range;
      fall?: number;
      after?: number;
      again?: number;
      round?: boolean;
      turns?: boolean;
    },
): ParticleSpec[] {
  const { life = [0.7, 1.1], reach, fall, after = 0, again, round, turns = true } = look;
  const speeds = fall ? TOSSED : BRAKES;
  return inColours(
    { ...look, life },
    {
      ...placeOf(look),
      ...(round ? { shape: 'sphere' } : {}),
      loop: again !== undefined,
      duration: again ?? after + 0.1,
      bursts: [[after, 0]],
      speed: scaled(reach, 1 / average(speeds) / longest(life)),
      speeds,
      sizes: POP,
      ...(turns ? { angle: [0, 360], spin: [-160, 160] } : { angle: [-20, 20] }),
      ...(fall ? { force: [0, -fall, 0] } : {}),
    },
    look.count,
  );
}

/** A ring that runs outward. */
export function wave(
  colourName: string,
  size: number,
  {
    life = 0.6,
    after = 0,
    again,
    picture = 'wave',
  }: { life?: number; after?: number; again?: number; picture?: PictureName } = {},
): ParticleSpec[] {
  return inColours(
    { picture, colours: [colourName], size, life },
    {
      loop: again !== undefined,
      duration: again ?? after + 0.1,
      bursts: [[after, 0]],
      sizes: [
        [0, 0.2],
        [0.4, 0.75],
        [1, 1],
      ],
      colors: [
        [0, '#ffffff'],
        [0.5, '#ffffffcc'],
        [1, '#ffffff00'],
      ],
    },
    1,
  );
}

/** A light for one moment. */
export function flash(
  colourName: string,
  size: number,
  { life = 0.35, after = 0, picture = 'flash' as PictureName } = {},
) {
  const sizes: Curve = [
    [0, 0.4],
    [0.3, 1],
    [1, 0.6],
  ];
  return inColours(
    { picture, colours: [colourName], size, life },
    { loop: false, duration: after + 0.1, bursts: [[after, 0]], sizes, colors: LEAVES, angle: [-20, 20] },
    1,
  );
}

/** Things that drift along: up, or down with a negative way. Only for nodes that are not turned. */
export function drift(
  look: Look & Place & { rate: number; way: number; sway?: number; loop?: boolean; during?: number },
): ParticleSpec[] {
  const { life = [1.5, 2.2], way, sway = 0.3, during } = look;
  return inColours(
    { ...look, life },
    {
      ...placeOf(look),
      ...(during ? { loop: false, duration: during } : {}),
      // Without a push they get under way by and by: half of a t² is the way.
      force: [0, Number(((2 * way) / longest(life) ** 2).toFixed(3)), 0],
      wind: sway,
      colors: APPEARS,
      angle: [-30, 30],
      spin: [-50, 50],
    },
    0,
    look.rate,
  );
}

/** Things that fall evenly from a ceiling of the given width and depth; `before`: it has rained for a while. */
export function rain(
  at: [number, number, number],
  look: Look & { rate: number; fall: number; area: [number, number]; sway?: number; before?: boolean },
): EffectNode {
  const { life = 4, fall, sway = 0.25, before } = look;
  const falling: Partial<ParticleSpec> = {
    shape: 'rectangle',
    area: look.area,
    speed: scaled([fall * 0.8, fall * 1.1], 1 / longest(life)),
    wind: sway,
    colors: APPEARS,
    angle: [0, 360],
    spin: [-90, 90],
    ...(before ? { duration: longest(life), prewarm: true } : {}),
  };
  return { at, turn: [90, 0, 0], particles: inColours({ ...look, life }, falling, 0, look.rate) };
}

/** One picture that stays as long as the effect is shown. */
export const still = (picture: PictureName, size: number, more: Partial<ParticleSpec> = {}): ParticleSpec[] =>
  inColours({ picture, size, life: 3600 }, { loop: false, duration: 0.1, sizes: [[0, 1]], ...more }, 1);

/** A soft ribbon of light, from its colour near the thing that flies to that of its end. */
export const ribbon = (from: string, to: string, width: number, time: number): TrailSpec => ({
  time,
  width,
  colors: [paintOf(from), paintOf(to)],
  texture: RIBBON,
});

/** What a flying thing leaves behind it: a ribbon, and little lights that stay where they were shed. */
export const comet = (
  colours: [string, string],
  width: number,
  shed: Look & { rate: number },
): EffectNode => ({
  trail: ribbon(colours[0], `${colours[1]}/0`, width * 1.5, 0.5),
  particles: inColours(
    { life: [0.35, 0.7], ...shed },
    { inWorld: true, shape: 'circle', radius: width / 3, speed: [0, 0.4], sizes: SPARKLE, angle: [0, 360] },
    0,
    shed.rate,
  ),
});

/** A picture that flies to the right again and again, its front ahead, also when the effect is mirrored. */
export function flyer(
  picture: PictureName,
  size: number,
  { way, life, again, after = 0 }: { way: number; life: number; again: number; after?: number },
): ParticleSpec {
  const speed = way / life;
  const [spec] = inColours(
    { picture, size, life },
    {
      duration: again,
      bursts: [[after, 0]],
      shape: 'cone',
      opening: 0,
      speed,
      face: 'stretch',
      stretch: 1 / speed,
      colors: APPEARS,
    },
    1,
  );
  return spec;
}
