/**
 * Animation clips as they are stored in res/clip/NAME.json.
 *
 * A track holds its samples as base64 of a little-endian typed array. The samples are spread evenly over the
 * clip: the first stands at 0, the last at `seconds`. So every track has the rate it needs, and a track that
 * never changes holds one sample.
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
  /** The finest rate among the tracks. */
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

/** The moments, in seconds, of `count` samples. */
export function sampleTimes(count: number, seconds: number): Float32Array {
  return Float32Array.from({ length: count }, (_, i) => (count > 1 ? (i * seconds) / (count - 1) : 0));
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
  const clip: Clip = {
    seconds: file.seconds,
    fps: file.fps,
    loop: file.loop,
    rotations: {},
    positions: {},
    morphs: {},
  };
  for (const [name, node] of Object.entries(file.nodes)) {
    if (node.r) clip.rotations[name] = unitQuaternions(new Int16Array(fromBase64(node.r)));
    if (node.p) clip.positions[name] = new Float32Array(fromBase64(node.p));
  }
  for (const [name, weights] of Object.entries(file.morphs ?? {}))
    clip.morphs[name] = Float32Array.from(new Uint8Array(fromBase64(weights)), (weight) => weight / 255);
  return clip;
}

/** Rounding leaves the stored quaternions a little off length 1. */
function unitQuaternions(stored: Int16Array): Float32Array {
  const values = Float32Array.from(stored);
  for (let i = 0; i < values.length; i += 4) {
    const length = Math.hypot(values[i]!, values[i + 1]!, values[i + 2]!, values[i + 3]!) || 1;
    for (let k = 0; k < 4; k++) values[i + k]! /= length;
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
