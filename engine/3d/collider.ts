import { Component } from './component';
import { Vector3 } from './math';

/** A box that ray casts hit, in the space of its node. */
export class BoxCollider extends Component {
  center = new Vector3();
  size = new Vector3(1, 1, 1);
  enabled = true;

  override copyFrom(original: this): void {
    this.center = original.center.clone();
    this.size = original.size.clone();
    this.enabled = original.enabled;
  }
}
