import { BufferAttribute, BufferGeometry, DoubleSide, Ray, Triangle, Vector3 } from 'three';
import { MeshBVH } from 'three-mesh-bvh';
import type { Vec } from '../../../heroine/make/math';

/** What rays meet: numbers that all threads share. */
export interface Obstacles {
  /** Three corners a triangle. */
  corners: Float32Array;
  /** Their places on the light map, in pixels. */
  pixels: Float32Array;
  /** Colour as reflected light. */
  albedo: Float32Array;
  /** How much it shines by itself; below 0 it is lit by the map. */
  glow: Float32Array;
  traits: Uint8Array;
  /** Number of the patch. */
  owner: Int32Array;
}

export const THIN = 1;
export const SOFT = 2;

export interface Hit {
  triangle: number;
  distance: number;
  /** Shares of the corners. */
  shares: Vec;
  /** The back of the triangle was hit. */
  isBack: boolean;
}

/** Finds what a ray meets first. */
export class Rays {
  private readonly tree: MeshBVH;
  private readonly ray = new Ray();
  private readonly corners = [new Vector3(), new Vector3(), new Vector3()];
  private readonly shares = new Vector3();

  constructor(readonly obstacles: Obstacles) {
    const shape = new BufferGeometry().setAttribute('position', new BufferAttribute(obstacles.corners, 3));
    this.tree = new MeshBVH(shape, { indirect: true });
  }

  cast(from: Vec, way: Vec, near: number, far: number): Hit | null {
    this.ray.origin.fromArray(from);
    this.ray.direction.fromArray(way);
    const hit = this.tree.raycastFirst(this.ray, DoubleSide, near, far);
    if (!hit) return null;
    const triangle = hit.faceIndex!;
    this.corners.forEach((corner, k) => corner.fromArray(this.obstacles.corners, triangle * 9 + k * 3));
    const [a, b, c] = this.corners;
    Triangle.getBarycoord(hit.point, a, b, c, this.shares);
    return {
      triangle,
      distance: hit.distance,
      shares: this.shares.toArray(),
      isBack: hit.face!.normal.dot(this.ray.direction) > 0,
    };
  }

  /** Pixel of the light map at a hit. */
  pixel({ triangle, shares }: Hit): [number, number] {
    const { pixels } = this.obstacles;
    const at = (axis: number) =>
      Math.floor(shares.reduce((sum, share, k) => sum + share * pixels[triangle * 6 + k * 2 + axis], 0));
    return [at(0), at(1)];
  }
}
