import type { Listener } from '../core/events';
import { stageEvents } from '../core/script';
import { Node2D } from './node2d';
import { Pointers } from './pointer';

class StageRoot extends Node2D {
  override readonly isStageRoot = true;
  override displayed = true;
}

/**
 * What the player looks at. Events: 'press' 'move' 'release' 'click' of any pointer, also where a node takes it;
 * 'touch' before any node hears of a press;
 * 'rightpress' 'rightrelease' 'wheel' (WheelInfo) 'keydown' 'keyup' (KeyInfo) 'resize'.
 */
export class Stage {
  readonly root: Node2D = new StageRoot().size(768, 1280);
  readonly pointers = new Pointers(this.root);
  /** Page pixels for one stage unit. */
  clientScaleX = 1;
  clientScaleY = 1;
  /** Where the mouse or the last finger is, in stage units. */
  pointerX = 0;
  pointerY = 0;

  get width(): number {
    return this.root.width;
  }
  get height(): number {
    return this.root.height;
  }

  on(name: string, owner: unknown, listener: Listener): void {
    stageEvents.on(name, owner, listener);
  }
  off(name: string, owner: unknown, listener: Listener): void {
    stageEvents.off(name, owner, listener);
  }
  event(name: string, payload?: unknown): void {
    stageEvents.event(name, payload);
  }
}

export const stage = new Stage();
