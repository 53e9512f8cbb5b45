/*
 * Turns the animations of a parsed glTF file into clips whose tracks are evenly spaced samples
 * instead of keys. For each channel the key times and values are fetched and flattened to plain
 * floats, then interpolated over the length of the whole clip. Tracks that end early are therefore
 * filled up to the clip's end, and those with several keys get equal sample counts within a clip.
 */
import {
  type BufferAttribute,
  type Interpolant,
  type KeyframeTrack,
  NumberKeyframeTrack,
  QuaternionKeyframeTrack,
  VectorKeyframeTrack,
} from 'three';
import type { GLTFParser } from 'three/examples/jsm/loaders/GLTFLoader.js';
import { AnimationClip, type ClipTrack } from './clip';

/**
 * A target path missing here is taken for morph weights.
 */
const KINDS: Record<string, ClipTrack['kind']> = {
  rotation: 'rotation',
  translation: 'position',
  scale: 'scale',
};
/** Rate at which a model's own clips are sampled. */
const RATE = 30;

/** The clips that come inside a model file. `extras.loop` says whether one loops; without it, those named "idle" do. */
export async function readAnimations(parser: GLTFParser): Promise<[string, AnimationClip][]> {
  const clips: [string, AnimationClip][] = [];
  for (const animation of parser.json.animations ?? []) {
    const channels = await Promise.all(
      animation.channels.map(async (channel: { sampler: number; target: unknown }) => {
        const sampler = animation.samplers[channel.sampler];
        const [input, output] = await Promise.all([
          parser.getDependency('accessor', sampler.input),
          parser.getDependency('accessor', sampler.output),
        ]);
        return { target: channel.target, times: plainNumbers(input), values: plainNumbers(output) };
      }),
    );
    // The leading 0 gives an animation without channels a length of 0 rather than -Infinity.
    const duration = Math.max(0, ...channels.map(({ times }) => times[times.length - 1]));
    const tracks = channels.flatMap(({ target, times, values }) => {
      const node = parser.json.nodes[target.node];
      const kind = KINDS[target.path];
      if (kind) return [{ target: node.name ?? '', kind, values: resample(kind, times, values, duration) }];
      const names: string[] = parser.json.meshes[node.mesh].extras?.targetNames ?? [];
      return names.map((name, i) => {
        // Weights lie key by key, one for each name: with 3 names, the second takes values 1, 4, 7
        // and so on.
        const own = values.filter((_: number, at: number) => at % names.length === i);
        return { target: name, kind: 'morph' as const, values: resample('morph', times, own, duration) };
      });
    });
    // An explicit `false` wins over the name.
    const loop = animation.extras?.loop ?? /idle/i.test(animation.name ?? '');
    clips.push([animation.name ?? '', new AnimationClip(duration, loop, tracks)]);
  }
  return clips;
}

/** The numbers of an accessor; packed whole numbers become the fractions they stand for. */
function plainNumbers(accessor: BufferAttribute): Float32Array {
  const { count, itemSize } = accessor;
  const numbers = new Float32Array(count * itemSize);
  for (let i = 0; i < count; i++)
    for (let k = 0; k < itemSize; k++) numbers[i * itemSize + k] = accessor.getComponent(i, k);
  return numbers;
}

const TRACKS: Record<
  ClipTrack['kind'],
  new (
    name: string,
    times: Float32Array,
    values: Float32Array,
  ) => KeyframeTrack
> = {
  rotation: QuaternionKeyframeTrack,
  position: VectorKeyframeTrack,
  scale: VectorKeyframeTrack,
  morph: NumberKeyframeTrack,
};

function resample(
  kind: ClipTrack['kind'],
  times: Float32Array,
  values: Float32Array,
  duration: number,
): Float32Array {
  const track = new TRACKS[kind]('.value', times, values);
  // The library's types leave this method out.
  const sampler = (track as KeyframeTrack & { createInterpolant(): Interpolant }).createInterpolant();
  // A 1 s clip gets 31 samples; 0.01 s would round to one, so 2 keep both ends. A single key needs
  // one sample.
  const count = times.length > 1 ? Math.max(2, Math.round(duration * RATE) + 1) : 1;
  const width = track.getValueSize();
  const samples = new Float32Array(count * width);
  // Dividing by `count - 1` puts the last sample at `duration`. The sampler reuses its result
  // buffer, so each result is copied before the next call.
  for (let i = 0; i < count; i++)
    samples.set(sampler.evaluate(count > 1 ? (i * duration) / (count - 1) : 0), i * width);
  return samples;
}
