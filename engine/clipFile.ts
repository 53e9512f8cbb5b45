/**
 * Animation clips as they are stored in res/clip/NAME.json.
 *
 * A track holds its samples as base64 of a little-endian typed array. The samples are spread evenly over the
 * clip: the first stands at 0, the last at `seconds`. A file keeps as few as a smooth curve through them needs,
 * one if the track never changes; `decodeClip` fills in the rest, up to `fps`.
 */

/** The tracks of one node, both relative to its parent. */
export interface ClipFileNode {
  /** Rotation: Int16 quaternions x, y, z, w; 32767 stands for 1. */
  r?: string;
  /** Position in metres: Float32 x, y, z. */
  p?: string;
}

export interface ClipFile {
  seconds: number;
  /** Samples a second after reading. */
  fps: number;
  loop: boolean;
  nodes: Record<string, ClipFileNode>;
  /** Weights of the face's morph targets: Uint8, 255 stands for 1. */
  morphs?: Record<string, string>;
}

/** A clip ready to play: plain numbers, 4 a rotation sample, 3 a position sample, 1 a morph sample. */
export interface Clip {
  seconds: number;
  fps: number;
  loop: boolean;
  rotations: Record<string, Float32Array>;
  positions: Record<string, Float32Array>;
  morphs: Record<string, Float32Array>;
}

export function encodeClip(clip: Clip): ClipFile {
  const nodes: Record<string, ClipFileNode> = {};
  for (const [name, values] of Object.entries(clip.rotations))
    nodes[name] = { r: toBase64(Int16Array.from(values, (value) => Math.round(value * 32767))) };
  for (const [name, values] of Object.entries(clip.positions))
    nodes[name] = { ...nodes[name], p: toBase64(values) };
  const file: ClipFile = { seconds: clip.seconds, fps: clip.fps, loop: clip.loop, nodes };
  const morphs = Object.entries(clip.morphs);
  if (morphs.length > 0)
    file.morphs = Object.fromEntries(
      morphs.map(([name, values]) => [
        name,
        toBase64(Uint8Array.from(values, (weight) => Math.round(Math.min(1, Math.max(0, weight)) * 255))),
      ]),
    );
  return file;
}

export function decodeClip(file: ClipFile): Clip {
  const count = Math.round(file.seconds * file.fps) + 1;
  const dense = (stored: ArrayLike<number>, size: number): Float32Array =>
    stored.length > size ? smoothed(stored, size, count, file.loop) : Float32Array.from(stored);
  const clip: Clip = {
    seconds: file.seconds,
    fps: file.fps,
    loop: file.loop,
    rotations: {},
    positions: {},
    morphs: {},
  };
  for (const [name, node] of Object.entries(file.nodes)) {
    if (node.r) clip.rotations[name] = unitQuaternions(dense(new Int16Array(fromBase64(node.r)), 4));
    if (node.p) clip.positions[name] = dense(new Float32Array(fromBase64(node.p)), 3);
  }
  for (const [name, weights] of Object.entries(file.morphs ?? {}))
    clip.morphs[name] = dense(new Uint8Array(fromBase64(weights)), 1).map((weight) =>
      Math.min(1, Math.max(0, weight / 255)),
    );
  return clip;
}

/**
 * `count` samples of the smooth curve through the given ones; `size` numbers make a sample. The ends of a loop
 * are met as if it went on.
 */
export function smoothed(
  stored: ArrayLike<number>,
  size: number,
  count: number,
  loop: boolean,
): Float32Array {
  const last = stored.length / size - 1;
  const values = new Float32Array(count * size);
  for (let i = 0; i < count; i++) {
    const at = (i / (count - 1)) * last;
    const from = Math.min(last - 1, Math.floor(at));
    const u = at - from;
    const before = from > 0 ? from - 1 : loop ? last - 1 : 0;
    const after = from + 2 <= last ? from + 2 : loop ? 1 : last;
    for (let k = 0; k < size; k++) {
      const [a, b, c, d] = [before, from, from + 1, after].map((sample) => stored[sample * size + k]) as Four;
      values[i * size + k] =
        b + (u * (c - a + u * (2 * a - 5 * b + 4 * c - d + u * (3 * b - 3 * c + d - a)))) / 2;
    }
  }
  return values;
}

type Four = [number, number, number, number];

/** Rounding and smoothing leave quaternions a little off length 1. */
function unitQuaternions(values: Float32Array): Float32Array {
  for (let i = 0; i < values.length; i += 4) {
    const length = Math.hypot(values[i], values[i + 1], values[i + 2], values[i + 3]) || 1;
    for (let k = 0; k < 4; k++) values[i + k] /= length;
  }
  return values;
}

function toBase64(values: Int16Array | Float32Array | Uint8Array): string {
  const bytes = new Uint8Array(values.buffer, values.byteOffset, values.byteLength);
  let text = '';
  for (const byte of bytes) text += String.fromCharCode(byte);
  return btoa(text);
}

function fromBase64(text: string): ArrayBuffer {
  return Uint8Array.from(atob(text), (char) => char.charCodeAt(0)).buffer;
}
