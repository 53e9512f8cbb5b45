/*
 * Gathers the moves of all themes into one table and turns an id into a finished clip, by way of
 * the body's baker or the face's.
 */
import type { Clip } from '../../engine/clipFile';
import { bake } from './bake';
import { faces } from './data/faces';
import { feet } from './data/feet';
import { hall } from './data/hall';
import { hands } from './data/hands';
import { idle } from './data/idle';
import { meals } from './data/meals';
import { poses } from './data/poses';
import { songs } from './data/songs';
import { type BodyClip, STANCE } from './data/stance';
import { suits } from './data/suits';
import { taps } from './data/taps';
import { turns } from './data/turns';
import { bakeFace } from './face';

/**
 * Ids must differ between the themes: of two equal ones the later spread wins silently.
 */
export const bodyClips: Record<string, BodyClip> = {
  ...idle,
  ...poses,
  ...suits,
  ...taps,
  ...meals,
  ...hall,
  ...songs,
  ...hands,
  ...feet,
  ...turns,
};

export const clipIds = [...Object.keys(bodyClips), ...Object.keys(faces)];

export function makeClip(id: string): Clip {
  // The body table is asked first, so an id found there never reaches the faces.
  const body = bodyClips[id];
  return body ? bake(body, STANCE) : bakeFace(faces[id]);
}
