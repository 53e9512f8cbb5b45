import type { Vec } from '../../math';
import type { Outline } from './outline';

/** Colour and light of a piece; whatever is inside a group takes them over. */
export interface Look {
  /** Name in palette.json; `cf` is the colour of a slab's front. */
  c?: string | string[];
  cf?: string;
  /** Sharpness of its light, 1 for what stands before her. */
  lm?: number;
  /** Where a colour's ramp runs: by height, by highlight, along the piece, or by distance from `[x, y, z, reach]`. */
  ramp?: 'y' | 'm' | 't' | Vec;
  /** One place on the ramp for the whole piece. */
  v?: number;
  /** Shines by itself, by this much. */
  glow?: number;
  /** Casts no hard shadow. */
  soft?: number;
  /** Light passes through it. */
  noshadow?: number;
  /** Thin cloth: its back is lit too. */
  double?: number;
  alpha?: number;
  /** Left out of the picture in a polished floor. */
  noreflect?: number;
}

export interface Scatter {
  n: number;
  ring: [number, number];
  /** Angles between which it happens, 0 in front. */
  a?: [number, number];
  gap?: number;
  avoid?: Vec[];
  size?: [number, number];
  /** Rounds that a copy may be turned by. */
  spin?: number;
  seed?: number;
}

type Recolor = Record<string, string>;

export interface Placing {
  at?: Vec;
  rot?: Vec;
  scale?: number | Vec;
  /** Copies: `[count, dx, dy, dz, turn]`, `[count, radius, from, to]`, `[x, y, z, turn, scale]` each, or by chance. */
  row?: [number, number, number?, number?, number?];
  ring?: [number, number, number?, number?];
  list?: unknown[];
  scatter?: Scatter;
  mirror?: 'x';
  recolor?: Recolor;
  /** Renamed colours of the copies, in turn. */
  colors?: Recolor[];
}

/** Stripes: colours from a share of the way from the top on. */
export type Bands = [number, string][];

export interface Lathe {
  k: 'lathe';
  p: Vec[];
  r?: number;
  rn?: number;
  seg?: number;
  sx?: number;
  sz?: number;
  hem?: [number, number];
  fold?: Vec;
}

export interface Slab {
  k: 'slab';
  shape: Outline;
  d?: number;
  r?: number;
  holes?: { shape: Outline; at?: Vec }[];
  sides?: boolean;
}

export interface Box {
  k: 'box';
  s: Vec;
  c4?: number;
  r?: number;
  bottom?: number;
  sides?: boolean;
}

export interface Sweep {
  k: 'sweep';
  path?: Vec[];
  shape?: Outline;
  sec?: Vec[];
  sr?: number;
  open?: number;
  w?: number;
  n?: number;
  up?: Vec;
  spline?: number;
  round?: number;
}

export interface Cloth {
  k: 'cloth';
  w: number;
  h: number;
  folds: number;
  per?: number;
  nv?: number;
  depth?: number;
  shape?: Vec[];
  scallop?: number;
  sn?: number;
  seed?: number;
}

export interface Blob {
  k: 'blob';
  lobes: Vec[];
  pow?: number;
  seg?: number;
  rows?: number;
  cut?: number;
  s?: Vec;
  /** Small props spread over it. */
  deck?: { n: number; use: string; size?: Vec; e?: Vec; colors?: Recolor[] };
}

interface Hilly {
  hills: Vec[];
  r0?: number;
  r1?: number;
}
export interface Land extends Hilly {
  k: 'land';
  rings: number[];
  seg?: number;
}
export interface Road extends Hilly {
  k: 'road';
  path: Vec[];
  lift?: number;
}
export interface Ridge {
  k: 'ridge';
  p: Vec[];
  spline?: number;
  y0?: number;
}
export interface Dome {
  k: 'dome';
  rad: number;
  e: Vec;
  seg?: number;
  rows?: number;
}
export interface Halo {
  k: 'halo';
  rad: number;
  seg?: number;
}
export interface Fan {
  k: 'fan';
  p: Vec[];
}

export interface Tiles {
  k: 'tiles';
  pat: 'stripes' | 'planks' | 'diamond';
  n: number;
  s: Vec;
  len?: number;
  dk?: number;
  tone?: Vec;
  seed?: number;
}
export interface Disc {
  k: 'disc';
  rings: [number, string, number?, string?][];
  seg?: number;
}
export interface Decal {
  k: 'decal';
  /** `dome`: so much higher than its rim is the middle of a round shape, which then never looks like a sheet of paper. */
  list: { shape: Outline; at?: Vec; turn?: number; c?: string; v?: number; z?: number; dome?: number }[];
}

export type Shape =
  Lathe | Slab | Box | Sweep | Cloth | Blob | Land | Road | Ridge | Dome | Halo | Fan | Tiles | Disc | Decal;

/** A shape, a group `g`, or a prop of props.json (`use`), with its place, copies and look. */
export type Piece = Look &
  Placing & { bands?: Bands; cells?: string[]; g?: Piece[]; use?: string } & ({ k?: undefined } | Shape);

export interface SetNode {
  name: string;
  at?: Vec;
  pieces?: Piece[];
  children?: SetNode[];
  /** Number of its light map. */
  map?: number;
  /** Name of a picture that it shows. */
  picture?: string;
  /** Floors that mirror the surroundings need normals. */
  normals?: boolean;
  /** Drawn with blending as a whole. */
  blend?: boolean;
  /** False for skies: they block no light. */
  occlude?: boolean;
  /** Brightens its light map. */
  gain?: number;
  extras?: object;
}

export interface SetFile {
  /** Below res/model; `map` unless given. */
  folder?: string;
  root?: string;
  scale?: number;
  /** Of the root; `lightmap` names a light map that the game doesn't bring along. */
  extras?: { lightmap?: string };
  nodes: SetNode[];
  /** Only blocks and reflects light; is not written. */
  only?: boolean;
  /** A polished floor: the node that holds the picture of others, upside down, up to a height. */
  reflect?: { node: string; of: string[]; to: number };
}

export interface SetData {
  files: Record<string, SetFile>;
  /** `[set, file]`: what stands there when the light is baked. */
  include?: [string, string][];
  /** SVG by name. */
  pictures?: Record<string, string>;
}
