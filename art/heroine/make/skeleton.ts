import type { Vec } from '../../math';
import data from '../data/skeleton.json' with { type: 'json' };
import { otherSide } from './mesh';

/** A joint: its parent and its place in the world (centimetres). Rest rotations are all zero. */
export interface Joint {
  parent: string;
  at: Vec;
}
export type Joints = Record<string, Joint>;

function read(list: Record<string, (string | number)[]>): Joints {
  const joints: Joints = {};
  for (const [name, [parent, ...at]] of Object.entries(list)) {
    joints[name] = { parent: parent as string, at: at as Vec };
    const twin = otherSide(name);
    if (twin !== name) joints[twin] = { parent: otherSide(parent as string), at: mirrored(at as Vec) };
  }
  return joints;
}

const mirrored = ([x, y, z]: Vec): Vec => [-x, y, z];

/** The bones that every model brings. */
export const bones: Joints = read(data.joints);
/** Places on the body where things are attached or touched; only the body's own model has them. */
export const points: Joints = read(data.points);
/** What skirts swing around: a pair each at thighs, knees and calves, and three that the game keeps between them. */
export const legSpheres: Joints = read(data.legSpheres);
/** What hair swings around: shoulders, upper arms, neck, chest, back and waist. */
export const trunkSpheres: Joints = read(data.trunkSpheres);
