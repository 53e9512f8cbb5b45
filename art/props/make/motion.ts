import { profile } from '../../heroine/make/curves';
import { DEGREE, type Vec } from '../../math';
import expressions from '../data/expressions.json' with { type: 'json' };
import type { Motion } from './kinds';

/** Samples a second; the game fills in the rest. */
const RATE = 15;
/** How long a face takes to change. */
const CHANGE = 0.07;

export interface Track {
  bone: string;
  path: 'translation' | 'rotation' | 'scale';
  times: number[];
  /** Offsets from the rest place (cm), quaternions, or sizes. */
  values: Vec[];
}

const PATHS = { move: 'translation', turn: 'rotation', size: 'scale' } as const;

/** Keys of the face's bones: each expression holds until the next one begins. */
function faceKeys(face: [number, string][]): Record<string, number[][]> {
  const keys: Record<string, number[][]> = {};
  face.forEach(([time, name], i) => {
    const expression = (expressions as unknown as Record<string, Record<string, Vec>>)[name];
    if (!expression) throw new Error(`There is no expression "${name}"`);
    for (const [channel, value] of Object.entries({ ...expressions.none, ...expression })) {
      keys[channel] ??= [];
      const list = keys[channel];
      if (i > 0)
        list.push([Math.max(time, list[list.length - 1][0] + 0.01), ...list[list.length - 1].slice(1)]);
      list.push([i > 0 ? time + CHANGE : time, ...value]);
    }
  });
  return keys;
}

/** How a face looks while nothing plays: the sad way. */
export const restFace: Record<string, Vec> = {
  ...(expressions.none as Record<string, Vec>),
  ...(expressions.sad as Record<string, Vec>),
};

/** Degrees about x, then y, then z. */
export function quaternion([x, y, z]: Vec): Vec {
  const half = [x, y, z].map((degrees) => (degrees * DEGREE) / 2);
  const [cx, cy, cz] = half.map(Math.cos);
  const [sx, sy, sz] = half.map(Math.sin);
  return [
    sx * cy * cz - cx * sy * sz,
    cx * sy * cz + sx * cy * sz,
    cx * cy * sz - sx * sy * cz,
    cx * cy * cz + sx * sy * sz,
  ];
}

/** Samples a motion; bones that the model doesn't have are left out. */
export function tracksOf(motion: Motion, bones: Set<string>): Track[] {
  const count = Math.max(2, Math.round(motion.seconds * RATE) + 1);
  const all = { ...(motion.face && faceKeys(motion.face)), ...motion.tracks };
  return Object.entries(all).flatMap(([channel, keys]) => {
    const [bone, way] = channel.split('.') as [string, keyof typeof PATHS];
    if (!bones.has(bone)) return [];
    const path = PATHS[way];
    if (!path) throw new Error(`"${channel}" is neither a move, a turn nor a size`);
    const curve = profile(keys, true);
    const still = keys.every((key) => key.slice(1).every((value, k) => value === keys[0][k + 1]));
    // what rests needs no track: the game returns it to its place
    const rest = restFace[channel] ?? (way === 'size' ? [1, 1, 1] : [0, 0, 0]);
    if (still && rest.every((value, k) => value === keys[0][k + 1])) return [];
    const times = still ? [0] : Array.from({ length: count }, (_, i) => (i * motion.seconds) / (count - 1));
    return [
      {
        bone,
        path,
        times,
        values: times.map((t) => (path === 'rotation' ? quaternion(curve(t)) : curve(t))),
      },
    ];
  });
}
