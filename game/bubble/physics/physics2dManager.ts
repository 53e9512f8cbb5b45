/*
 * Finds the colliders and bodies among its node's children once, then moves each body in several
 * small steps per update. In each step the contacts are sorted into hits and mere touches, hits
 * are announced, and the body works out its new speed and place from both.
 */
import type { Node2D } from '../../../engine/2d';
import { delta, Script2dEvent } from '../../../script/qzframework';
import { ColliderBase } from './colliders';
import { RigibodyCircular } from './rigibodyCircular';
import { dot } from './vector';

/** Moves the balls among the children of its node. Attach it after the colliders and bodies. */
export class Physics2dManager extends Script2dEvent {
  declare owner: Node2D;
  allColliders: ColliderBase[] = [];
  allRigibodys: RigibodyCircular[] = [];
  bInited = false;
  /** Small steps keep a fast ball from passing through a wall. */
  frameUpadateCount = 5;

  override onUpdate(): void {
    // Children added after this first update are not picked up.
    if (!this.bInited) this.init();
    const dt = delta() / this.frameUpadateCount;
    // A body takes all its steps before the next one moves; bodies don't collide with each other.
    for (const body of this.allRigibodys) {
      for (let step = 0; step < this.frameUpadateCount; step++) this.updateRigibody(body, dt);
    }
  }

  private init(): void {
    this.bInited = true;
    for (const child of this.owner.children) {
      const collider = child.getScript(ColliderBase);
      const body = child.getScript(RigibodyCircular);
      if (collider) this.allColliders.push(collider);
      if (body) this.allRigibodys.push(body);
    }
  }

  updateRigibody(body: RigibodyCircular, dt: number): void {
    if (!body.enabled) return;
    const { collided, touched } = this.contactsOf(body);
    // Sent per step, so one body can announce several hits in a frame.
    if (collided.length > 0) this.sendMsg('MSG_PHYSICS2D_COLLIDED', { colliders: collided });
    body.tryUpdate(collided, touched, dt);
  }

  /** What a body moves into, and what else it touches. */
  private contactsOf(body: RigibodyCircular): { collided: ColliderBase[]; touched: ColliderBase[] } {
    const collided: ColliderBase[] = [];
    const touched: ColliderBase[] = [];
    for (const collider of this.allColliders) {
      if (!collider.enabled || collider.group !== body.group || collider.distance(body) > 0) continue;
      // The normal points towards the body, so a negative product means moving in; a ball at rest
      // gives 0 and only touches.
      const isLeaving = dot(collider.calcNormalDir(body), body.speed) >= 0;
      (isLeaving ? touched : collided).push(collider);
    }
    return { collided, touched };
  }
}
