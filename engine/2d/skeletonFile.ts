/**
 * The format of jointed figures (paths ending in .sk, files ending in .json): pictures on parts that hang on each
 * other, and clips that move the parts.
 *
 * ```json
 * {
 *   "parts": [
 *     { "name": "body", "skin": "ui/butterfly/body.png" },
 *     { "name": "wing", "parent": "body", "x": 4, "y": -10, "skin": "ui/butterfly/wing.png", "anchor": [0, 0.5], "z": -1 }
 *   ],
 *   "skins": { "blue": { "wing": "ui/butterfly/wing_blue.png" } },
 *   "clips": {
 *     "fly": { "ms": 600, "tracks": { "wing": { "scaleX": [[0, 1], [300, 0.2], [600, 1]] } } }
 *   }
 * }
 * ```
 *
 * The figure's own point (0, 0) is where its node stands. A part stands on its parent's joint and turns about its
 * own. Among those with the same parent, a lower z lies below; below the parent's picture lie those under 0.
 */
export interface SkeletonPart {
  name: string;
  /** A part that stands before this one in the list; without one it stands on the figure itself. */
  parent?: string;
  x?: number;
  y?: number;
  rotation?: number;
  scaleX?: number;
  scaleY?: number;
  alpha?: number;
  z?: number;
  /** Its picture; a part without one is a joint. */
  skin?: string;
  w?: number;
  h?: number;
  /** Where the joint lies in the picture, as shares of its size; the middle where absent. */
  anchor?: [number, number];
  tint?: string;
  blend?: 'add';
}

/**
 * Time in ms, value, and how it goes on to the next key: softly where absent. Values of x, y and rotation are
 * added to the part's own, those of scales and alpha multiply them.
 */
export type Key = [time: number, value: number, way?: 'linear' | 'hold'];

export type Movement = 'x' | 'y' | 'rotation' | 'scaleX' | 'scaleY' | 'alpha';

export interface SkeletonClip {
  ms: number;
  tracks: Record<string, Partial<Record<Movement, Key[]>>>;
}

export interface SkeletonFile {
  parts: SkeletonPart[];
  /** Other pictures for some parts, by the name of the skin. The skin "normal" is the parts' own pictures. */
  skins?: Record<string, Record<string, string>>;
  clips: Record<string, SkeletonClip>;
}

/** Says what is wrong with a file, or null. */
export function skeletonFault(file: SkeletonFile): string | null {
  if (!Array.isArray(file?.parts) || typeof file.clips !== 'object') return 'it has no parts or no clips';
  const known = new Set<string>();
  for (const { name, parent } of file.parts) {
    if (parent !== undefined && !known.has(parent))
      return `part "${name}" hangs on "${parent}", which does not stand before it`;
    known.add(name);
  }
  for (const [clip, { ms, tracks }] of Object.entries(file.clips)) {
    if (!(ms > 0)) return `clip "${clip}" has no length`;
    const stranger = Object.keys(tracks).find((part) => !known.has(part));
    if (stranger !== undefined) return `clip "${clip}" moves "${stranger}", which is no part`;
  }
  return null;
}

/** The value of a track at a time. */
export function valueAt(keys: Key[], time: number): number {
  let next = 0;
  while (next < keys.length && keys[next][0] <= time) next++;
  if (next === 0) return keys[0]?.[1] ?? 0;
  const [start, from, way] = keys[next - 1];
  if (next === keys.length || way === 'hold') return from;
  const [end, to] = keys[next];
  const share = (time - start) / (end - start);
  return from + (to - from) * (way === 'linear' ? share : (1 - Math.cos(share * Math.PI)) / 2);
}
