import type { Vec } from '../../../math';
import type { Paint } from '../colors';
import type { Mesh, Weights } from '../mesh';
import type { Colouring } from '../surface';

/** What a piece needs to know of the part that it belongs to. */
export interface Workshop {
  paint: Paint;
  /** Bones of a point on the body, or the one bone that a loose thing hangs from. */
  weights: (p: Vec) => Weights;
  /** Bones of a point of a skirt or of something fixed to it. */
  hanging: (p: Vec) => Weights;
  /** Bones of a point that hangs from a named chain, or from the nearest one. */
  chain: (p: Vec, name?: string) => Weights;
  /** Clothes made so far, for what is laid on them. */
  ground: Mesh;
  /** Loose things are built in their own frame, away from the body. */
  loose: boolean;
  /** Factor for the triangles of pieces that are made with no more than they need. */
  detail?: number;
}

export interface Common {
  /** Also build the other side's copy. */
  mirror?: boolean;
  /** Carry the whole piece with one bone. */
  bone?: string;
  /** Carry it with a chain: its name, `skirt`, or `true` for the nearest. */
  chain?: string | true;
  /** Leave it as it is when the part is reduced to its number of triangles: small faces need all of theirs. */
  keep?: boolean;
  /** See-through: drawn after everything else. */
  clear?: boolean;
  /** Of hair: stands out above her head, and is hidden under a closed hat. */
  above?: boolean;
  columns?: number;
  rows?: number;
}

/** How much finer a piece is made for large pictures. Without `keep` it has triangles to spare until it is reduced. */
export const finerBy = ({ keep }: Common, { detail = 1 }: Workshop): number => (keep ? detail : 1);

/** Top of a dress: fits the trunk from a height up to the neckline `[angle, y]`. */
export interface Bodice extends Common, Omit<Colouring, 'checks'> {
  is: 'bodice';
  bottom: number;
  top: number[][];
  off: number;
  /** Greatest |x| over y, for dresses without sleeves. */
  maxX?: number[][];
}

export interface SkirtPiece extends Common, Colouring {
  is: 'skirt';
  /** `[v, y, radius, depth share]` */
  profile: number[][];
  off?: number;
  /** Do not push it out of the body. */
  free?: boolean;
  pleats?: { n: number; amp: number[][]; phase?: number; sharp?: number };
  hem?: { n: number; amp: number; phase?: number; sharp?: boolean };
  /**
   * From `from` to the hem the cloth is rows of `n` fish scales, or leaves where they are `pointed`: each row's colours
   * from root to tip, and their rim.
   */
  scales?: { n: number; from: number; rows: [string, string][]; rim: string; pointed?: boolean };
  /** Longer towards the back, by this much. */
  train?: number;
  /** A slit: angle of its middle, half its width at the top and at the hem, in degrees. */
  slit?: [number, number, number];
  shade?: number;
}

export interface Belt extends Common, Colouring {
  is: 'belt';
  y: number[][];
  width: number;
  off: number;
  bulge: number;
}

/** A gathered strip that starts on the body and stands off. */
export interface Ruffle extends Common, Colouring {
  is: 'ruffle';
  y: number[][];
  range?: [number, number];
  off: number;
  length: number;
  n: number;
  amp?: number;
  flare?: number;
  drop?: number;
  overArms?: boolean;
}

/** Anything round around a path: sleeves, trouser legs, cuffs, hats, buns. `[v, place on the path, radius]` */
export interface Puff extends Common, Colouring {
  is: 'puff';
  path: Vec[];
  profile: number[][];
  /** `[folds, depth]`, turned by `swirl` rounds along the way. */
  gather?: [number, number];
  swirl?: number;
  shade?: number;
  /** Least distance to the body. */
  fit?: number;
  /** Oval instead of round: width, depth. */
  oval?: [number, number];
  /** How far its beginning hangs down and bends inwards at each angle from the front: `[degrees, cm, cm]`. */
  flaps?: number[][];
}

/** A cord or rod; `on` gives `[azimuth, elevation, height]` over the skull. */
export interface Tube extends Common, Colouring {
  is: 'tube';
  path?: Vec[];
  on?: Vec[];
  r: number[][] | number;
  flat?: number;
  /** Lie on her at this distance from the skin. */
  hug?: number;
  up?: Vec;
}

/** A sheet of cloth through rows of points, from where it is fixed to its free end. */
export interface Sheet extends Common, Colouring {
  is: 'sheet';
  points: Vec[][];
  /** `[count, depth]` of the folds along it. */
  folds?: [number, number];
  shade?: number;
  fit?: number;
  /** Coloured shapes in the cloth itself, at an angle and a height, which bend with it however it moves. */
  prints?: { outline: Vec[]; color: string; angle: number; y: number; size: number }[];
}

/** A sole under a shoe that lies `off` from the foot; `heel` raises the arch behind the ball of the foot. */
export interface Sole extends Common {
  is: 'sole';
  off: number;
  y: [number, number];
  color: string;
  /** Colour of the rim. */
  rim?: string;
  heel?: number;
}
