import { frame, isShown } from '../core';
import type { AnimationClip, ClipTrack } from './clip';
import { Component } from './component';
import type { Quaternion, Vector3 } from './math';
import { MeshRenderer } from './meshRenderer';
import type { Node3D } from './node3d';

/** A pose of one node relative to its parent. */
interface Pose {
  position: Vector3;
  rotation: Quaternion;
  scale: Vector3;
}

interface Bone extends Pose {
  node: Node3D;
  rest: Pose;
  /** Where it stood when the current fade began. */
  from: Pose;
}

export interface AnimatorState {
  readonly name: string;
  readonly clip: AnimationClip;
  /** 0 at the start, 1 at the end; a looping clip counts on: 2.5 is the middle of the third pass. */
  readonly normalizedTime: number;
}

interface State {
  name: string;
  clip: AnimationClip;
}

const playing = new Set<Animator>();

function takePose(node: Node3D): Pose {
  const { localPosition: position, localRotation: rotation, localScale: scale } = node.transform;
  return { position, rotation, scale };
}

/**
 * Plays clips on the nodes below its own, found by name. It knows the tree as it was when the animator came to
 * the node: what is hung on the bones later keeps its own pose, even where names are the same.
 */
export class Animator extends Component {
  speed = 1;
  private readonly states = new Map<string, State>();
  private nodes = new Map<string, Node3D>();
  private renderers: MeshRenderer[] = [];
  /** Nodes that any clip has moved so far. Those that the current clip leaves alone go back to rest. */
  private readonly bones = new Map<string, Bone>();
  private readonly morphs = new Map<string, { weight: number; from: number }>();
  private current: State | null = null;
  private time = 0;
  private fade = 0;
  private faded = 0;

  override onAttached(): void {
    this.owner.forEachNode((node) => {
      if (!this.nodes.has(node.name)) this.nodes.set(node.name, node);
      const renderer = node.getComponent(MeshRenderer);
      if (renderer && renderer.morphNames.length > 0) this.renderers.push(renderer);
    });
  }

  override copyFrom(original: this): void {
    for (const state of original.states.values()) this.states.set(state.name, state);
    this.speed = original.speed;
  }

  protected override onDestroy(): void {
    playing.delete(this);
  }

  get stateNames(): string[] {
    return [...this.states.keys()];
  }

  hasState(name: string): boolean {
    return this.states.has(name);
  }

  addState(name: string, clip: AnimationClip): void {
    this.states.set(name, { name, clip });
  }

  getClip(name: string): AnimationClip | null {
    return this.states.get(name)?.clip ?? null;
  }

  get currentState(): AnimatorState | null {
    const state = this.current;
    if (!state) return null;
    return { name: state.name, clip: state.clip, normalizedTime: this.time / (state.clip.duration || 1) };
  }

  /** Starts a state at once. False when there is no such state. */
  play(name: string, normalizedTime = 0): boolean {
    return this.start(name, 0, normalizedTime);
  }

  /** Starts a state and blends into it over `seconds`. */
  crossFade(name: string, seconds = 0.1): boolean {
    return this.start(name, this.current ? seconds : 0, 0);
  }

  private start(name: string, fade: number, normalizedTime: number): boolean {
    const state = this.states.get(name);
    if (!state) {
      console.warn(`animator of "${this.owner.name}" has no state "${name}"`);
      return false;
    }
    for (const track of state.clip.tracks) this.bind(track);
    for (const bone of this.bones.values()) bone.from = takePose(bone.node);
    for (const morph of this.morphs.values()) morph.from = morph.weight;
    this.current = state;
    this.time = normalizedTime * state.clip.duration;
    this.fade = fade;
    this.faded = 0;
    playing.add(this);
    this.pose();
    return true;
  }

  private bind(track: ClipTrack): void {
    if (track.kind === 'morph') {
      if (!this.morphs.has(track.target)) this.morphs.set(track.target, { weight: 0, from: 0 });
      return;
    }
    const node = this.nodes.get(track.target);
    if (!node || this.bones.has(track.target)) return;
    this.bones.set(track.target, { node, ...takePose(node), rest: takePose(node), from: takePose(node) });
  }

  /** Moves on by some seconds and poses the nodes. */
  advance(seconds: number): void {
    const clip = this.current?.clip;
    if (!clip || this.speed === 0) return;
    const isOver = !clip.loop && this.time >= clip.duration && this.faded >= this.fade;
    if (isOver) return;
    this.time = Math.max(0, this.time + seconds * this.speed);
    if (!clip.loop) this.time = Math.min(this.time, clip.duration);
    this.faded += seconds * Math.abs(this.speed);
    this.pose();
  }

  private pose(): void {
    const { clip } = this.current!;
    for (const bone of this.bones.values()) {
      bone.position.copy(bone.rest.position);
      bone.rotation.copy(bone.rest.rotation);
      bone.scale.copy(bone.rest.scale);
    }
    for (const morph of this.morphs.values()) morph.weight = 0;
    const share = clip.duration > 0 ? this.time / clip.duration : 0;
    const at = clip.loop ? share % 1 : share;
    for (const track of clip.tracks) this.sample(track, at);
    const blend = this.faded < this.fade ? this.faded / this.fade : 1;
    for (const bone of this.bones.values()) {
      if (blend < 1) {
        bone.position.lerpVectors(bone.from.position, bone.position, blend);
        bone.rotation.slerpQuaternions(bone.from.rotation, bone.rotation, blend);
        bone.scale.lerpVectors(bone.from.scale, bone.scale, blend);
      }
      const { transform } = bone.node;
      transform.localPosition = bone.position;
      transform.localRotation = bone.rotation;
      transform.localScale = bone.scale;
    }
    for (const [name, morph] of this.morphs) {
      morph.weight = morph.from + (morph.weight - morph.from) * blend;
      for (const renderer of this.renderers) renderer.setMorphWeight(name, morph.weight);
    }
  }

  private sample(track: ClipTrack, share: number): void {
    const { values } = track;
    const width = track.kind === 'rotation' ? 4 : track.kind === 'morph' ? 1 : 3;
    const last = values.length / width - 1;
    const place = share * last;
    const index = Math.min(Math.floor(place), Math.max(last - 1, 0));
    const k = last > 0 ? place - index : 0;
    const a = index * width;
    const b = last > 0 ? a + width : a;
    if (track.kind === 'morph') {
      this.morphs.get(track.target)!.weight = values[a] + (values[b] - values[a]) * k;
      return;
    }
    const bone = this.bones.get(track.target);
    if (!bone) return;
    if (track.kind === 'rotation') {
      mixRotation(values, a, b, k, bone.rotation);
      return;
    }
    const out = track.kind === 'position' ? bone.position : bone.scale;
    out.set(
      values[a] + (values[b] - values[a]) * k,
      values[a + 1] + (values[b + 1] - values[a + 1]) * k,
      values[a + 2] + (values[b + 2] - values[a + 2]) * k,
    );
  }
}

/** Samples lie close together: a straight mix on the shorter way is as good as an arc. */
function mixRotation(v: Float32Array, a: number, b: number, k: number, out: Quaternion): void {
  const dot = v[a] * v[b] + v[a + 1] * v[b + 1] + v[a + 2] * v[b + 2] + v[a + 3] * v[b + 3];
  const to = dot < 0 ? -k : k;
  const from = 1 - k;
  out
    .set(
      v[a] * from + v[b] * to,
      v[a + 1] * from + v[b + 1] * to,
      v[a + 2] * from + v[b + 2] * to,
      v[a + 3] * from + v[b + 3] * to,
    )
    .normalize();
}

frame.on('animate', () => {
  for (const animator of playing) if (isShown(animator.owner)) animator.advance(frame.delta / 1000);
});
