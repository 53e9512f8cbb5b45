import type { SkeletonClip, SkeletonFile, SkeletonPart } from '../../engine/2d/skeletonFile';
import type { Picture } from '../interface/picture';
import type { Sketch } from '../interface/sketch';
import { cut, type Part } from './puppet';

/** A part's joint: where it lies in the drawing, and the part that it hangs on. Below 0 it lies behind that one. */
export interface Joint {
  at: [number, number];
  on?: string;
  z?: number;
  /** The name of the drawn part, where it isn't the joint's own. */
  drawn?: string;
  /** Smaller or larger than drawn. */
  scale?: number;
}

/** A drawing that moves. Parents stand before their children. */
export interface Figure {
  draw: (sketch: Sketch) => void;
  size: [number, number];
  /** The point of the drawing that stands where the game puts the figure. */
  stand: [number, number];
  joints: Record<string, Joint>;
  clips: Record<string, SkeletonClip>;
  /** Parts without a white rim. */
  plain?: string[];
  /** Parts that stand apart from the others, with a rim all round. */
  loose?: string[];
  /** Pixels a unit. */
  density?: number;
  /** Larger or smaller than drawn, as a whole. */
  scale?: number;
  atlas?: string;
}

const keyOf = (figure: string, part: string) => `spine/${figure}/${part}.png`;

const cutOut = ({ draw, size, density = 1, plain, loose }: Figure): Promise<Record<string, Part>> =>
  cut(draw, size, density, plain, loose);

export async function picturesOf(name: string, figure: Figure): Promise<Picture[]> {
  const parts = await cutOut(figure);
  return Object.entries(parts).map(([part, { png, width, height }]) => ({
    key: keyOf(name, part),
    atlas: figure.atlas ?? name,
    width,
    height,
    png,
  }));
}

export async function fileOf(name: string, figure: Figure): Promise<SkeletonFile> {
  const drawn = await cutOut(figure);
  const { joints, stand, clips, scale: whole } = figure;
  const rounded = (value: number) => Number(value.toFixed(3));
  const parts = Object.entries(joints).map(([joint, { at, on, z, drawn: other, scale }]): SkeletonPart => {
    const part = drawn[other ?? joint];
    if (!part) throw new Error(`${name}: nothing is drawn as "${other ?? joint}"`);
    const from = on ? joints[on].at : stand;
    return {
      name: joint,
      parent: on ?? (whole ? 'whole' : undefined),
      x: at[0] - from[0],
      y: at[1] - from[1],
      z,
      scaleX: scale,
      scaleY: scale,
      skin: keyOf(name, other ?? joint),
      anchor: [rounded((at[0] - part.left) / part.width), rounded((at[1] - part.top) / part.height)],
    };
  });
  if (whole) parts.unshift({ name: 'whole', scaleX: whole, scaleY: whole });
  return { parts, clips };
}
