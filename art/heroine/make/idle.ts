import { DEGREE, TURN, unit, type Vec } from '../../math';
import { otherSide } from './mesh';

/** How one joint moves: to and fro about an axis, or all the way round. */
interface Sway {
  axis: Vec;
  degrees?: number;
}

/** A part's own endless movement: wings that fan, a disc that turns. */
export interface Idle {
  seconds: number;
  sways: Record<string, Sway>;
}

export interface Track {
  node: string;
  times: number[];
  /** Quaternions x, y, z, w, one after the other. */
  rotations: number[];
}

const KEYS = 24;

/** Tracks for the joints and, where they exist, for their twins on the other side. */
export function idleTracks({ seconds, sways }: Idle, exists: (node: string) => boolean): Track[] {
  return Object.entries(sways).flatMap(([node, { axis, degrees }]) => {
    const twin = otherSide(node);
    const track = (name: string, [x, y, z]: Vec): Track => {
      const times = Array.from({ length: KEYS + 1 }, (_, i) => (i * seconds) / KEYS);
      const rotations = times.flatMap((_, i) => {
        const share = i / KEYS;
        const half =
          degrees === undefined ? share * Math.PI : Math.sin(share * TURN) * degrees * (DEGREE / 2);
        return [x, y, z].map((v) => v * Math.sin(half)).concat(Math.cos(half));
      });
      return { node: name, times, rotations };
    };
    const [x, y, z] = unit(axis);
    return twin !== node && exists(twin)
      ? [track(node, [x, y, z]), track(twin, [x, -y, -z])]
      : [track(node, [x, y, z])];
  });
}
