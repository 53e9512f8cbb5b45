import { BufferAttribute, BufferGeometry, DoubleSide, Ray, Triangle, Vector3 } from 'three';
import { MeshBVH, SAH } from 'three-mesh-bvh';
import type { Vec } from '../../../math';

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
  point: Vector3;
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
    this.tree = new MeshBVH(shape, { indirect: true, strategy: SAH, maxLeafTris: 4 } as object);
  }

  cast(from: Vec, way: Vec, near: number, far: number): Hit | null {
    this.ray.origin.fromArray(from);
    this.ray.direction.fromArray(way);
    const hit = this.tree.raycastFirst(this.ray, DoubleSide, near, far);
    if (!hit) return null;
    const isBack = hit.face!.normal.dot(this.ray.direction) > 0;
    return { triangle: hit.faceIndex!, distance: hit.distance, point: hit.point, isBack };
  }

  /** Shares of the triangle's corners at a hit. */
  sharesOf({ triangle, point }: Hit): Vector3 {
    for (const [k, corner] of this.corners.entries())
      corner.fromArray(this.obstacles.corners, triangle * 9 + k * 3);
    const [a, b, c] = this.corners;
    Triangle.getBarycoord(point, a, b, c, this.shares);
    return this.shares;
  }

  /** Number of the light map's pixel at a hit. */
  pixelOf(hit: Hit, mapWidth: number): number {
    const { pixels } = this.obstacles;
    const { x, y, z } = this.sharesOf(hit);
    const at = (axis: number) => {
      const first = hit.triangle * 6 + axis;
      return Math.floor(x * pixels[first] + y * pixels[first + 2] + z * pixels[first + 4]);
    };
    return at(1) * mapWidth + at(0);
  }
}
