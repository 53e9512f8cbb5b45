import type { Quaternion } from 'three';
import { type Clip, smoothed } from '../../engine/clipFile';
import { type Move, Timeline } from './move';
import type { Pose } from './pose';
import { solve } from './solve';

/** Samples a second that a clip is solved at; tracks are then thinned as far as nobody sees it. */
const RATE = 30;
/** How far a thinned track may be off: radians or metres, and a share of its own speed, which hides errors. */
export interface Tolerance {
  error: number;
  masked: number;
}
const LOOSE: Tolerance = { error: 0.04, masked: 0.2 };
const TIPS: Tolerance = { error: 0.12, masked: 0.2 };
/** All that carries the feet is held tighter, or they slide. */
const LEGS: Tolerance = { error: 0.011, masked: 0.05 };
const PLACE: Tolerance = { error: 0.0035, masked: 0.05 };

export function bake(move: Move, stance: Pose): Clip {
  const beat = 60 / move.bpm;
  const seconds = Number((move.beats * beat + move.tail).toFixed(4));
  const frames = Math.max(1, Math.round(seconds * RATE));
  const timeline = new Timeline(move, stance);
  const rotations: Record<string, Quaternion[]> = {};
  const places: number[][] = [];
  for (let i = 0; i <= frames; i++) {
    const time = (i / frames) * seconds;
    const solved = solve(timeline.at(time / beat));
    const gone = time / beat / move.beats;
    const [walkX, walkZ] = move.walk ?? [0, 0];
    const { x, y, z } = solved.place;
    places.push([(x - walkX * gone) / 100, y / 100, (z - walkZ * gone) / 100]);
    for (const [bone, rotation] of Object.entries(solved.rotations)) {
      rotations[bone] ??= [];
      const track = rotations[bone];
      const last = track.at(-1);
      if (last && last.dot(rotation) < 0) rotation.set(-rotation.x, -rotation.y, -rotation.z, -rotation.w);
      track.push(rotation);
    }
  }
  const clip: Clip = { seconds, fps: RATE, loop: move.loop, rotations: {}, positions: {}, morphs: {} };
  for (const [bone, track] of Object.entries(rotations)) {
    // Left fingers that never close need no track; the right ones open again after holding something.
    if (bone === 'Bip001 L Finger0' && track.every((q) => Math.abs(q.w) > 0.9999)) continue;
    const tolerance = /Thigh|Calf|Pelvis|Bip001$/.test(bone)
      ? LEGS
      : /Toe|Finger|Held|Hung/.test(bone)
        ? TIPS
        : LOOSE;
    const values = Float32Array.from(track.flatMap((rotation) => rotation.toArray()));
    clip.rotations[bone] = thinned(values, 4, move.loop, turned, tolerance);
  }
  clip.positions.Bip001 = thinned(Float32Array.from(places.flat()), 3, move.loop, apart, PLACE);
  return clip;
}

/**
 * The fewest evenly spread samples from which the reader's smooth curve gives back the track; `size` numbers make
 * a sample, `distance` compares two tracks at one of them.
 */
export function thinned(
  track: Float32Array,
  size: number,
  loop: boolean,
  distance: (a: Float32Array, b: Float32Array, sample: number) => number,
  { error, masked }: Tolerance,
): Float32Array {
  const count = track.length / size;
  const before = Float32Array.from([...track.slice(0, size), ...track.slice(0, -size)]);
  const speeds = Array.from({ length: count }, (_, i) => distance(track, before, i));
  const near = (other: Float32Array, within: number): boolean =>
    speeds.every((speed, i) => distance(track, other, i) < within + masked * speed);
  const first = track.slice(0, size);
  if (
    near(
      track.map((_, i) => first[i % size]),
      error / 2,
    )
  )
    return first;
  for (let fewer = 4; fewer < count * 0.9; fewer += Math.ceil(fewer / 12)) {
    const samples = smoothed(track, size, fewer, loop);
    if (near(smoothed(samples, size, count, loop), error)) return samples;
  }
  return track;
}

/** Radians between two rotations. */
const turned = (a: Float32Array, b: Float32Array, sample: number): number => {
  let dot = 0;
  let [lengthA, lengthB] = [0, 0];
  for (let k = sample * 4; k < sample * 4 + 4; k++) {
    dot += a[k] * b[k];
    lengthA += a[k] ** 2;
    lengthB += b[k] ** 2;
  }
  return 2 * Math.acos(Math.min(1, Math.abs(dot) / Math.sqrt(lengthA * lengthB)));
};

const apart = (a: Float32Array, b: Float32Array, sample: number): number =>
  Math.hypot(...[0, 1, 2].map((k) => a[sample * 3 + k] - b[sample * 3 + k]));
