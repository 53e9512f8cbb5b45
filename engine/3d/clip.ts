import { type Clip, decodeClip } from '../clipFile';
import { fetchFile, loader } from '../core';

/** Evenly spread samples of one value of one node (or of one face shape). */
export interface ClipTrack {
  /** Name of the node, or of the face shape. */
  target: string;
  kind: 'rotation' | 'position' | 'scale' | 'morph';
  values: Float32Array;
}

/** A movement that animators play: numbers only, shared by all who play it. */
export class AnimationClip {
  constructor(
    /** Seconds. */
    readonly duration: number,
    readonly loop: boolean,
    readonly tracks: readonly ClipTrack[],
  ) {}

  static fromFile(clip: Clip): AnimationClip {
    const tracks: ClipTrack[] = [];
    const add = (kind: ClipTrack['kind'], all: Record<string, Float32Array> | undefined) => {
      for (const [target, values] of Object.entries(all ?? {})) tracks.push({ target, kind, values });
    };
    add('rotation', clip.rotations);
    add('position', clip.positions);
    add('morph', clip.morphs);
    return new AnimationClip(clip.seconds, clip.loop, tracks);
  }
}

loader.register('clip', async (address) => {
  const response = await fetchFile(address);
  return AnimationClip.fromFile(decodeClip(await response.json()));
});
