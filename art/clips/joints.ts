/*
 * Reads the resting skeleton's joints once, when the module loads, and offers small helpers for
 * axes, vectors and turns in degrees.
 */
import { MathUtils, Quaternion, Vector3 } from 'three';
import type { Triple } from './pose';
import { readJoints } from './skeleton';

export const joints = readJoints(`${import.meta.dirname}/../../res/model/heroine/zq_shenti.glb`);

/**
 * Shared objects: three's vector methods change them in place, so clone one before altering it.
 */
export const X = new Vector3(1, 0, 0);
export const Y = new Vector3(0, 1, 0);
export const Z = new Vector3(0, 0, 1);

export const vector = (v: Triple): Vector3 => new Vector3(...v);
export const about = (axis: Vector3, degrees: number): Quaternion =>
  new Quaternion().setFromAxisAngle(axis, MathUtils.degToRad(degrees));
/** The way from one joint of the resting skeleton to another. */
export const way = (from: string, to: string): Vector3 => joints[to].clone().sub(joints[from]);
