import type { Node2D } from '../../../engine/2d';
import { drawing } from '../../../script/qzframework';
import type { Physics2dManager } from '../physics/physics2dManager';
import { RigibodyCircular } from '../physics/rigibodyCircular';
import type { Vector } from '../physics/vector';
import { BALL_HOME, BALL_SIZE, launchBall, type Pull } from '../shot';

const FRAME = 1 / 60;
/** The dots begin where the ball leaves the barrel. */
const FIRST_DOT = 7;
const FRAMES_BETWEEN = 2;
const DOTS = 16;
const RIM = '#A82B66B0';
const TRAIL = 14;

/**
 * Shows with dots where the ball would fly: it sends one ahead that nobody sees and nothing feels. Of a ball that
 * flies, it shows where it has just been.
 */
export class Aim {
  private readonly dots: Node2D;
  private readonly trail: Vector[] = [];
  private readonly scout: RigibodyCircular;

  constructor(
    stageRoot: Node2D,
    private readonly world: Physics2dManager,
    /** Whether a ball at this place hits a bubble. */
    private readonly hits: (place: Vector) => boolean,
  ) {
    this.dots = stageRoot.addChild(new drawing.Node2D());
    this.dots.name = 'aim';
    const ball = this.dots.addChild(new drawing.Node2D()).size(BALL_SIZE, BALL_SIZE);
    ball.visible = false;
    this.scout = ball.addScript(RigibodyCircular);
    this.scout.radius = BALL_SIZE / 2;
  }

  /** Where the ball is after each frame, until it hits a bubble. */
  path(pull: Pull, frames: number): Vector[] {
    const { scout, world } = this;
    const places: Vector[] = [];
    const { frameUpadateCount } = world;
    scout.pos = BALL_HOME;
    launchBall(scout, pull);
    while (places.length < frames) {
      for (let step = 0; step < frameUpadateCount; step++) {
        const { collided, touched } = world.contactsOf(scout);
        scout.tryUpdate(collided, touched, FRAME / frameUpadateCount);
      }
      places.push(scout.pos);
      if (this.hits(scout.pos)) break;
    }
    return places;
  }

  show(pull: Pull): void {
    const { graphics } = this.dots;
    graphics.clear();
    for (const [frame, { x, y }] of this.path(pull, FIRST_DOT + DOTS * FRAMES_BETWEEN).entries()) {
      if (frame < FIRST_DOT || (frame - FIRST_DOT) % FRAMES_BETWEEN > 0) continue;
      const size = 9 - (frame - FIRST_DOT) / 6;
      graphics.circle(x, y, size + 2.5, RIM).circle(x, y, size, '#FFFFFF');
    }
  }

  hide(): void {
    this.dots.graphics.clear();
    this.trail.length = 0;
  }

  /** Called each frame while the ball flies. */
  trace(place: Vector): void {
    const { trail, dots } = this;
    trail.push(place);
    if (trail.length > TRAIL) trail.shift();
    dots.graphics.clear();
    for (const [age, { x, y }] of trail.entries()) {
      const share = age / TRAIL;
      const alpha = Math.round(150 * share)
        .toString(16)
        .padStart(2, '0');
      dots.graphics.circle(x, y, 4 + 13 * share, `#FFFFFF${alpha}`);
    }
  }
}
