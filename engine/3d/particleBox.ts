import {
  Box2,
  type InstancedBufferGeometry,
  type Matrix4,
  type Mesh,
  type Object3D,
  Vector2,
  Vector3,
} from 'three';

/** Turned by any angle, a square reaches so far from its middle. */
const REACH = Math.SQRT1_2;

/** The rectangle of an orthographic view in which particles show: -1 to 1 from edge to edge. */
export function particleBox(batches: Object3D[], projectionView: Matrix4): Box2 {
  const box = new Box2();
  const [place, corner] = [new Vector3(), new Vector2()];
  const [unitAcross, , , , , unitUp] = projectionView.elements;
  for (const batch of batches) {
    const { attributes, instanceCount } = (batch as Mesh).geometry as InstancedBufferGeometry;
    const { offset, size, velocity } = attributes;
    for (let i = 0; i < instanceCount; i++) {
      // Only those that are drawn out along their way have a velocity here.
      const length = velocity
        ? Math.hypot(velocity.getX(i), velocity.getY(i), velocity.getZ(i)) + velocity.getW(i)
        : 0;
      const reach = Math.max(size.getX(i), size.getY(i)) * (REACH + length);
      place.fromBufferAttribute(offset, i).applyMatrix4(projectionView);
      for (const side of [-reach, reach])
        box.expandByPoint(corner.set(place.x + side * unitAcross, place.y + side * unitUp));
    }
  }
  return box;
}
