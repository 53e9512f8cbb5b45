/**
 * Effects as they are stored in res/effect/NAME.json: a tree of nodes that shed particles and leave trails.
 * Everything but `life` has a default. Sizes are metres, times seconds, angles degrees, colours "#rrggbb[aa]".
 */
export interface EffectNode {
  name?: string;
  at?: [number, number, number];
  turn?: [number, number, number];
  scale?: number;
  /** Degrees a second about the node's own axes. */
  spin?: [number, number, number];
  particles?: ParticleSpec | ParticleSpec[];
  trail?: TrailSpec;
  children?: EffectNode[];
}

/** One number, or a random one between two. */
export type Range = number | [number, number];
/** Values over a life: [share of the life, value], the first at 0. */
export type Curve = [number, number][];

export interface ParticleSpec {
  /** Picture of one particle, white on nothing ("res/effect/img/star.webp"). Without one: a soft dot. */
  texture?: string;
  /** Columns and rows of pictures in the texture. */
  tiles?: [number, number];
  /** Which picture, counted from the first; the sheet lies upside down in its file; two numbers: a random one between them. */
  tile?: Range;
  /** `mix` (the default) covers, `add` glows: on pale backgrounds it only burns out to white. */
  blend?: 'mix' | 'add';

  /** Seconds that one pass of the effect lasts; it repeats unless `loop` is false. */
  duration?: number;
  loop?: boolean;
  /** Starts as if it had run for a while. */
  prewarm?: boolean;
  /** Particles a second. */
  rate?: number;
  /** Particles a metre of the node's way. */
  rateByWay?: number;
  /** [seconds from the start, how many] */
  bursts?: [number, Range][];

  life: Range;
  speed?: Range;
  size?: Range;
  /** Turned by this at the start, and by this much a second. */
  angle?: Range;
  spin?: Range;
  /** One colour, or a random mix of two. */
  color?: string | [string, string];
  /** Over the life, multiplied with the start: */
  colors?: [number, string][];
  sizes?: Curve;
  speeds?: Curve;

  /** Where particles are born; they fly outward, from a cone along its +z. */
  shape?: 'point' | 'sphere' | 'hemisphere' | 'cone' | 'circle' | 'rectangle';
  radius?: number;
  /** Opening of a cone. */
  opening?: number;
  /** 0: only at the rim, 1: anywhere within. */
  fill?: number;
  /** Width and height of a rectangle; particles fly along its +z. */
  area?: [number, number];

  /** Metres a second, each second. */
  force?: [number, number, number];
  /** Degrees a second around the node's y axis. */
  orbit?: Range;
  /** How strongly particles are blown about. */
  wind?: number;

  /** `camera` faces the viewer, `upright` only turns, `ground` lies flat, `stretch` is drawn out along its way. */
  face?: 'camera' | 'upright' | 'ground' | 'stretch';
  /** How much longer for each metre a second. */
  stretch?: number;
  /** True: particles stay where they are when the node moves on. */
  inWorld?: boolean;
  /** Higher ones are drawn later. */
  order?: number;
}

export interface TrailSpec {
  /** Seconds until a piece of the trail is gone. */
  time?: number;
  width?: number;
  /** From the node to the end. */
  colors?: [string, string];
  blend?: 'mix' | 'add';
  texture?: string;
}
