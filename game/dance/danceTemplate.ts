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
