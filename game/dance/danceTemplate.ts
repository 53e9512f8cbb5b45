import { mgrCfg, type Reader, stored } from '../../script/qzframework';

/** The editors of dances write some numbers as texts ("0.93"): read them through `Number`. */
export type Written = number | string;

export interface Written3 {
  x: Written;
  y: Written;
  z: Written;
}

/** A dance: steps one after another. */
export interface DanceTemplate {
  /** When it was made, in milliseconds. */
  id: number;
  name: string;
  danceAnis: DanceAni[];
}

/** One step: a clip of her body, and what belongs to it. */
export interface DanceAni {
  /** Must not loop: the dance goes on at its end. */
  animationId: string;
  speed: Written;
  crossFade: Written;
  faceAnimationId?: string | null;
  faceSpeed: Written;
  /** Share of the step after which the face clip starts. */
  faceDelay?: Written | null;
  effects: DanceEffect[];
  cameraTransforms?: DanceCameraKey[];
  /** Notes fall from this step on. */
  bOperationStart: boolean;
  /** They end with this one. */
  bOperationEnd: boolean;
}

export interface DanceEffect {
  /** Share of the step after which it shows. */
  starTime: Written;
  /** Seconds. */
  duration: Written;
  effectId: string;
  /** Node of her body that carries it. */
  linkPoint: string;
}

export interface DanceCameraKey {
  /** Seconds after the step's start. */
  time: Written;
  distance: Written;
  roatation: Written3;
  offset: Written3;
  /** The follower's factor is the square of it. */
  lerpFactor: Written;
}

const written = stored.where<Written>(
  (value) => ['number', 'string'].includes(typeof value) && !Number.isNaN(Number(value)),
);
/** A step without speed would never end. */
const speed = stored.where<Written>((value) => Number(written(value)) > 0);
const written3 = stored.shape({ x: written, y: written, z: written });
const clip = stored.where<string>(
  (id) => typeof id === 'string' && Boolean(mgrCfg.get_from_animation_db(id)),
);

/** Reads a dance that the player has saved. A step whose clip is gone is left out. */
export const storedTemplate: Reader<DanceTemplate> = stored.shape({
  id: stored.number,
  name: stored.text,
  danceAnis: stored.listOf(
    stored.shape(
      {
        animationId: clip,
        speed,
        crossFade: written,
        faceSpeed: written,
        effects: stored.listOf(
          stored.shape({
            starTime: written,
            duration: written,
            effectId: stored.text,
            linkPoint: stored.text,
          }),
        ),
        bOperationStart: stored.flag,
        bOperationEnd: stored.flag,
      },
      {
        faceAnimationId: stored.text,
        faceDelay: written,
        cameraTransforms: stored.listOf(
          stored.shape({
            time: written,
            distance: written,
            roatation: written3,
            offset: written3,
            lerpFactor: written,
          }),
        ),
      },
    ),
  ),
});
