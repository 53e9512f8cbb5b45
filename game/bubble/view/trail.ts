import { Node2D } from '../../../engine/2d';
import type { Vector } from '../physics/vector';

/** Frames that a puff lasts. */
const LENGTH = 14;
const SMALLEST = 4;
const GROWTH = 13;
const DENSEST = 150;

/** The foam that a flying ball leaves behind. */
export class Trail extends Node2D {
  private readonly places: Vector[] = [];

  /** Called each frame while the ball flies. */
  extend(place: Vector): void {
    const { places, graphics } = this;
    places.push(place);
    if (places.length > LENGTH) places.shift();
    graphics.clear();
    for (const [index, { x, y }] of places.entries()) {
      const freshness = index / LENGTH;
      const alpha = Math.round(DENSEST * freshness).toString(16);
      graphics.circle(x, y, SMALLEST + GROWTH * freshness, `#FFFFFF${alpha.padStart(2, '0')}`);
    }
  }

  wipe(): void {
    this.graphics.clear();
    this.places.length = 0;
  }
}
