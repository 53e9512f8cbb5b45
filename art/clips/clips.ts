import type { Clip } from '../../engine/clipFile';
import { bake } from './bake';
import { hands } from './data/hands';
import { idle } from './data/idle';
import { type BodyClip, STANCE } from './data/stance';

export const bodyClips: Record<string, BodyClip> = { ...idle, ...hands };

export function makeClip(id: string): Clip {
  return bake(bodyClips[id]!, STANCE);
}
