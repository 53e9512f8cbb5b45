import type { Quaternion } from 'three';
import type { Clip } from '../../engine/clipFile';
import { type Move, Timeline } from './move';
import type { Pose } from './pose';
import { solve } from './solve';

/** Samples a second that a clip is solved at; tracks are then thinned as far as nobody sees it. */
const RATE = 30;
/** Largest errors of a thinned track: radians, metres. Legs are held tighter, or the feet slide. */
const ARM_ERROR = 0.025;
const LEG_ERROR = 0.008;
const PLACE_ERROR = 0.003;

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
      const track = (rotations[bone] ??= []);
      const last = track.at(-1);
      if (last && last.dot(rotation) < 0) rotation.set(-rotation.x, -rotation.y, -rotation.z, -rotation.w);
      track.push(rotation);
    }
  }
  const clip: Clip = { seconds, fps: RATE, loop: move.loop, rotations: {}, positions: {}, morphs: {} };
  for (const [bone, track] of Object.entries(rotations)) {
    // Fingers that never close are left to what she holds.
    if (bone.endsWith('Finger0') && track.every((q) => Math.abs(q.w) > 0.9999)) continue;
    const error = /Thigh|Calf|Foot|Pelvis|Bip001$/.test(bone) ? LEG_ERROR : ARM_ERROR;
    const kept = thinned(track, between, (a, b) => 2 * Math.acos(Math.min(1, Math.abs(a.dot(b)))), error);
    clip.rotations[bone] = Float32Array.from(kept.flatMap((q) => q.toArray()));
  }
  const kept = thinned(places, mixed, (a, b) => Math.hypot(...a.map((v, i) => v - b[i]!)), PLACE_ERROR);
  clip.positions.Bip001 = Float32Array.from(kept.flat());
  return clip;
}

const between = (a: Quaternion, b: Quaternion, share: number): Quaternion => a.clone().slerp(b, share);
export const mixed = (a: number[], b: number[], share: number): number[] =>
  a.map((value, i) => value + (b[i]! - value) * share);

/** The fewest evenly spread samples from which interpolation gives back the track. */
export function thinned<T>(
  track: T[],
  mix: (a: T, b: T, share: number) => T,
  distance: (a: T, b: T) => number,
  error: number,
): T[] {
  const read = (samples: T[], share: number): T => {
    const at = share * (samples.length - 1);
    const i = Math.min(samples.length - 2, Math.floor(at));
    return mix(samples[i]!, samples[i + 1]!, at - i);
  };
  const last = track.length - 1;
  if (track.every((value) => distance(value, track[0]!) < error / 2)) return [track[0]!];
  for (let count = 3; count < last; count += Math.ceil(count / 8)) {
    const samples = Array.from({ length: count }, (_, i) => read(track, i / (count - 1)));
    if (track.every((value, i) => distance(value, read(samples, i / last)) < error)) return samples;
  }
  return track;
}
