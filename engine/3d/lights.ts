import { Color } from './math';
import { Node3D } from './node3d';

/** Sunlight: it travels along the node's forward direction. A scene has one. */
export class DirectionLight extends Node3D {
  color = new Color(1, 1, 1);
  intensity = 1;

  protected override copyFrom(original: this): void {
    super.copyFrom(original);
    this.color = original.color.clone();
    this.intensity = original.intensity;
  }
}

/**
 * A disc of light on the ground below the node. While one is active, shaders with spot light read the scene's
 * shader values `u_SpotLight.color`, `.position` and `.range`; those never set come from the node.
 */
export class SpotLight extends Node3D {
  color = new Color(1, 1, 1);
  range = 0;
  spotAngle = 30;

  protected override copyFrom(original: this): void {
    super.copyFrom(original);
    this.color = original.color.clone();
    this.range = original.range;
    this.spotAngle = original.spotAngle;
  }
}
