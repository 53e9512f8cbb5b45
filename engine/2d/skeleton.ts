import { frame } from '../core/frame';
import { loader } from '../core/loader';
import { fetchFile } from '../core/request';
import { Box } from './box';
import { Image } from './image';
import { Node2D } from './node2d';
import {
  type Movement,
  type SkeletonClip,
  type SkeletonFile,
  type SkeletonPart,
  skeletonFault,
  valueAt,
} from './skeletonFile';
import { colourOf } from './textStyles';

loader.register('skeleton2d', async (address) => {
  const response = await fetchFile(address);
  const file: SkeletonFile = await response.json();
  const fault = skeletonFault(file);
  if (fault) throw new Error(fault);
  return file;
});

interface Joint {
  node: Node2D;
  image: Image | null;
  part: SkeletonPart;
}

const playing = new Set<Skeleton2D>();

/**
 * A jointed figure that plays clips. Events: 'complete' when its file has arrived, 'error' when it did not,
 * 'end' when a clip that does not loop has run through.
 */
export class Skeleton2D extends Box {
  /** Speed of playing; 1 is that of the file. */
  rate = 1;
  /** Pictures a second. */
  frameRate = 60;
  private file: SkeletonFile | null = null;
  private readonly joints = new Map<string, Joint>();
  private clip: SkeletonClip | null = null;
  private clipName = '';
  private loops = true;
  private time = 0;

  /** Loads a file. What was asked to play before it arrives begins then. */
  load(path: string): void {
    loader.load<SkeletonFile>(path, 'skeleton2d', (file) => {
      if (this.destroyed) return;
      if (file) this.data = file;
      this.event(file ? 'complete' : 'error');
    });
  }

  /** The figure's file, which many figures can share. */
  get data(): SkeletonFile | null {
    return this.file;
  }
  set data(file: SkeletonFile | null) {
    for (const child of [...this.children]) child.destroy();
    this.joints.clear();
    this.file = file;
    for (const part of file?.parts ?? []) this.addPart(part);
    if (this.clipName) this.play(this.clipName, this.loops);
  }

  get skins(): string[] {
    return ['normal', ...Object.keys(this.file?.skins ?? {})];
  }

  showSkin(name: string): void {
    const pictures = this.file?.skins?.[name] ?? {};
    for (const { part, image } of this.joints.values())
      if (image) image.skin = pictures[part.name] ?? part.skin ?? '';
  }

  get clips(): string[] {
    return Object.keys(this.file?.clips ?? {});
  }

  /** Length of one pass in ms; 0 for an unknown clip. */
  duration(name: string): number {
    return this.file?.clips[name]?.ms ?? 0;
  }

  play(name: string, loop = true): void {
    this.clipName = name;
    this.loops = loop;
    this.time = 0;
    if (!this.file) return;
    this.clip = this.file.clips[name] ?? null;
    if (!this.clip)
      console.warn(`skeleton "${this.name}" has no clip "${name}", only ${this.clips.join(', ')}`);
    this.pose();
    this.displayChanged();
  }

  stop(): void {
    this.clipName = '';
    this.clip = null;
    playing.delete(this);
  }

  /** One step of playing. */
  advance(ms: number): void {
    const { clip } = this;
    if (!clip) return;
    this.time += ms * this.rate;
    const ended = !this.loops && this.time >= clip.ms;
    this.time = ended ? clip.ms : this.time % clip.ms;
    this.pose();
    if (!ended) return;
    playing.delete(this);
    this.event('end');
  }

  private addPart(part: SkeletonPart): void {
    const parent = this.joints.get(part.parent ?? '')?.node ?? this;
    const node = parent.addChild(new Node2D());
    node.name = part.name;
    node.zOrder = part.z ?? 0;
    let image: Image | null = null;
    if (part.skin) {
      image = node.addChild(new Image(part.skin));
      [image.anchorX, image.anchorY] = part.anchor ?? [0.5, 0.5];
      if (part.w) image.width = part.w;
      if (part.h) image.height = part.h;
      if (part.tint) image.tint = colourOf(part.tint);
      if (part.blend === 'add') image.glows = true;
    }
    const joint = { node, image, part };
    this.joints.set(part.name, joint);
    rest(joint);
  }

  private pose(): void {
    for (const joint of this.joints.values()) rest(joint);
    if (!this.clip) return;
    const step = 1000 / this.frameRate;
    // A hair more, or rounding would show the picture before.
    const time = this.time >= this.clip.ms ? this.clip.ms : Math.floor(this.time / step + 0.001) * step;
    for (const name in this.clip.tracks) {
      const { node } = this.joints.get(name)!;
      const track = this.clip.tracks[name];
      for (const movement in track) {
        const value = valueAt(track[movement as Movement]!, time);
        if (movement === 'x' || movement === 'y' || movement === 'rotation') node[movement] += value;
        else node[movement as 'alpha'] *= value;
      }
    }
  }

  protected override displayChanged(): void {
    if (this.displayed && this.clip) playing.add(this);
    else playing.delete(this);
  }
}

function rest({ node, part }: Joint): void {
  node.pos(part.x ?? 0, part.y ?? 0).scale(part.scaleX ?? 1, part.scaleY ?? 1);
  node.rotation = part.rotation ?? 0;
  node.alpha = part.alpha ?? 1;
}

frame.on('animate', () => {
  for (const skeleton of playing) skeleton.advance(frame.delta);
});
