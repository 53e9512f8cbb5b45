import { Node3D } from '../../../engine/3d';
import { withMessages } from './messaging';

/** Base of 3D objects that hear messages until they are destroyed. */
export class Sprite3DEvent extends withMessages(Node3D) {
  override destroy(destroyChildren = true): void {
    if (!this.destroyed) this.onDestroy();
    super.destroy(destroyChildren);
  }
}
