import { Script } from '../../../engine/core';

/** Marks the root of the 2D layers; it does nothing by itself. */
export class StageTouchEvent extends Script {}
