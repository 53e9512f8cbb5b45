import { FSMObject, type ListenerMap } from '../../../script/qzframework';
import { mgrDirector } from '../../../script/qzframework/view';
import type { vMergeScene } from './vMergeScene';

/**
 * What happens at one place of the room. The room brings her there and turns the camera; then the place's own
 * state machine runs, a step each tick, until she leaves.
 */
export abstract class RoomSpot {
  /** Filled by `arrive`, emptied when she leaves: what comes late from an earlier visit finds no state. */
  readonly machine = new FSMObject();

  constructor(protected readonly room: vMergeScene) {}

  /** The room stands, and nobody sees it yet: give the buttons of this place their work, put up its things. */
  prepare(): void {}

  /** She sets off for this place. */
  enter(): void {}

  /** She stands there: register the states and set the first one, bring in the buttons. */
  abstract arrive(): void;

  /** She sets off for another place, perhaps before she has arrived. Not called when the room closes. */
  leave(): void {}

  /** The back button while she is here. */
  back(): void {
    mgrDirector.warpSceneWidthEffect('vHubScene');
  }

  /** Messages that the place hears while the room is open, wherever she is. */
  get listeners(): ListenerMap {
    return {};
  }
}
