import type { Piece as WearPiece } from '../../heroine/make/pieces';
import type { Common } from '../../heroine/make/pieces/kinds';
import type { Colouring } from '../../heroine/make/surface';
import type { Vec } from '../../math';

/** Anything between a ball, a pillow and a dice: `r` reaches to each side, `square` 2 is round, 8 nearly a box. */
export interface Solid extends Common, Colouring {
  is: 'solid';
  at: Vec;
  r: number | Vec;
  square?: number;
  /** The same for its height alone: a coin or a pancake is round seen from above. */
  flat?: number;
  /** Wider at the top (above 0) or at the foot (below 0), by this share. */
  taper?: number;
}

/** A box with round edges; `foot` is the colour of its lower side. */
export interface Box extends Common {
  is: 'box';
  at: Vec;
  r: Vec;
  round?: number;
  color: string;
  foot?: string;
}

/** A doughnut round the y axis: distance of its middle, and half its width and height. */
export interface Ring extends Common, Colouring {
  is: 'ring';
  at: Vec;
  radius: number;
  r: [number, number];
  /** `[count, depth]`: a wavy edge. */
  wave?: [number, number];
}

/** Thorns or fur: cones spread evenly over a ball-like body, from one height up. */
export interface Spikes extends Common {
  is: 'spikes';
  at: Vec;
  r: Vec;
  count: number;
  length: number;
  width: number;
  color: string;
  tip: string;
  /** Leaves out what stands lower than this share of the half height. */
  from?: number;
  /** Leaves out what stands within so many degrees of the front. */
  face?: number;
  seed?: number;
}

/** Pieces in a frame of their own; `ring` sets copies round the y axis, `copies` names their places (and turns). */
export interface Gathering extends Common {
  is: 'set';
  at?: Vec;
  /** Degrees about x, y and z, in this order. */
  turn?: Vec;
  size?: number;
  ring?: [count: number, radius: number, from?: number];
  copies?: Vec[];
  /** Renames colours: `{"@sock": "@rose"}`. */
  recolor?: Record<string, string>;
  pieces: Piece[] | string;
}

export type Piece = WearPiece | Solid | Box | Ring | Spikes | Gathering;

/** A face that can change. Places are in centimetres, seen from the front; all lies on the body behind it. */
export interface FaceData {
  /** Middle between the eyes. */
  at: [x: number, y: number];
  /** Half the distance of the eyes, and half their height. */
  gap: number;
  eye: number;
  /** Colour of the iris; `glow` and `ball` are eyes with a light or white ground. */
  iris: string;
  look?: 'plain' | 'ball' | 'glow';
  /** Differences of the left eye (seen from the front): its place and its size. */
  left?: { move?: [number, number]; size?: number };
  /** `off`: how far they stand off a bumpy face, in which they would sink as they move. */
  brow?: { width?: number; thick?: number; color?: string; up?: number; off?: number };
  /** Below the eyes' middle. */
  mouth: { down: number; width: number; color?: string; yawn?: number };
  cheeks?: { out: number; down: number; size: number; color?: string } | null;
}

/** Keys `[seconds, x, y, z]` by "bone.turn" (degrees), "bone.move" (cm) or "bone.size"; `face` names expressions. */
export interface Motion {
  seconds: number;
  loop?: boolean;
  face?: [number, string][];
  tracks: Record<string, number[][]>;
}

/** A flat band, 1 m long: colours by their place across it, from -1 to 1. */
export interface StripData {
  along: 'x' | 'y';
  width: number;
  steps: number;
  across: [share: number, color: string][];
  /** With the wandering hearts. */
  picture?: boolean;
}

export interface PropData {
  pieces: Piece[];
  strip?: StripData;
  /** Triangles stay in the order of the pieces: see-through things are drawn from back to front. */
  ordered?: boolean;
  /** Own colours, and those of the common ones that are renamed. */
  colors?: Record<string, string>;
  /** Surface that the toon material reads: cloth, shiny or hair. */
  surface?: 'cloth' | 'shiny';
  triangles?: number;
  /** Factor for the columns and rows of its pieces, and for its triangles accordingly. */
  detail?: number;
  /**
   * Light painted into the colours: `soft` for what the game lights itself, `full` for what it shows as it is,
   * `round` for what also turns its back to the sun.
   */
  light?: 'soft' | 'round' | 'full' | 'none';
  /** Bones: parent and place. Without any, the model is a plain mesh. */
  bones?: Record<string, [parent: string, ...at: number[]]>;
  /** Empty nodes after the mesh, where the game places effects. */
  points?: Record<string, Vec>;
  /** The box that feels taps: width, height, depth, standing on the ground. */
  collider?: Vec;
  /** How high that box's foot is, where not on the ground. */
  colliderY?: number;
  face?: FaceData;
  /** From one height to the other the bone "top" takes over what "body" carries. */
  bend?: [number, number];
  motions?: Record<string, Motion>;
  /** How far a bone turns in the motions that many share: raised arms have little room. */
  swing?: Record<string, number>;
  size?: number;
}
