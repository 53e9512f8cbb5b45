import type { Vec } from '../../math';
import type { LightData } from './light/lamps';
import { readData } from './scene';

/** A mirror picture: seen by the eye of the game's camera in a rectangle at `z`. */
export interface Mirror {
  name: string;
  x: [number, number];
  y: [number, number];
  z: number;
  eye: Vec;
  size: [number, number];
  /** Share of the tint that lies over the picture. */
  veil: number;
  tint: Vec;
  blur: number;
}

/** Everything of baking.json about one set. */
export interface Baking extends LightData {
  /** Name of the light map; with several maps, their numbers follow. */
  lightmap: string;
  maps: number;
  size: number;
  samples: number;
  blur: number;
  /** The game multiplies the map by this; the constant alpha is what it divides by. */
  factor: number;
  alpha: number;
  quality: number;
  exposure: number;
  /** Powers that let shadows blush instead of turning grey. */
  blush: Vec;
  /** Colour and share of light that is everywhere. */
  tint: Vec;
  lift: number;
  cube?: { name: string; at: Vec; size: number; blur: number };
  mirrors?: Mirror[];
  /** What mirrors see where nothing stands. */
  sky?: Vec;
}

export function bakingOf(set: string): Baking {
  const all = readData<Record<string, Partial<Baking>>>('baking');
  return { maps: 1, exposure: 1, ...all.all, ...all[set] } as Baking;
}
