/*
 * Makes pictures of the set for things that reflect. `Eye` casts rays into the baked set and turns
 * what they meet into colours; `cube` and `mirror` both go through `paint`, which averages several
 * such looks a pixel, and differ just in how they choose the rays. `addFloorPictures` takes
 * another way: it casts nothing and returns flipped copies of patches to be drawn as geometry.
 */
import sharp, { type Sharp } from 'sharp';
import { add, lerp, mix, scale, subtract, unit, type Vec } from '../../math';
import type { Baking, Mirror } from './baking';
import { type Obstacles, Rays } from './light/rays';
import { colorAt } from './palette';
import type { Patch, Scene } from './scene';

/** Faces of a cube map: the direction of a point on each, from -1 to 1 both ways. */
const FACES: Record<string, (x: number, y: number) => Vec> = {
  // Here x runs to the right and y down the picture, so on the four side faces y is negated to
  // keep up at the top.
  px: (x, y) => [1, -y, -x],
  nx: (x, y) => [-1, -y, x],
  py: (x, y) => [x, 1, y],
  ny: (x, y) => [x, -1, -y],
  pz: (x, y) => [x, -y, 1],
  nz: (x, y) => [-x, -y, -1],
};

/** Sees the finished set: colours with their light, as on the screen. */
export class Eye {
  private readonly rays: Rays;
  private readonly triangles: { patch: Patch; index: number }[];

  constructor(
    patches: Patch[],
    obstacles: Obstacles,
    private readonly factors: Float32Array,
    private readonly mapWidth: number,
    private readonly sky: Vec,
  ) {
    this.rays = new Rays(obstacles);
    // Lists the triangles patch by patch so that the number from a hit finds its patch. The
    // obstacles must therefore hold the same triangles in the same order.
    this.triangles = patches.flatMap((patch) => patch.triangles.map((_, index) => ({ patch, index })));
  }

  see(from: Vec, way: Vec): Vec {
    // Surfaces nearer than 0.01 are passed over, and a ray that meets nothing within 100 sees the
    // sky.
    const hit = this.rays.cast(from, way, 0.01, 100);
    if (!hit) return this.sky;
    const { patch, index } = this.triangles[hit.triangle];
    const { color, ramp } = patch.triangles[index];
    const { x, y, z } = this.rays.sharesOf(hit);
    const place = x * ramp[0] + y * ramp[1] + z * ramp[2];
    const plain = colorAt(color, place).slice(0, 3);
    // Glowing things show their plain colour, so the light map is not looked up for them.
    if (patch.look.glow) return plain;
    const pixel = this.rays.pixelOf(hit, this.mapWidth);
    // The map holds three factors a pixel. They can brighten a colour beyond its range, hence the
    // cap, which also keeps overbright spots from dominating the mean.
    return plain.map((value, k) => Math.min(255, value * this.factors[pixel * 3 + k]));
  }

  /** A picture whose pixels are the mean of a few looks each. */
  private async paint(
    [width, height]: [number, number],
    looks: number,
    look: (x: number, y: number) => Vec,
  ): Promise<Sharp> {
    const pixels = new Uint8ClampedArray(width * height * 3);
    for (let y = 0; y < height; y++)
      for (let x = 0; x < width; x++) {
        let sum: Vec = [0, 0, 0];
        // Looks go through the centres of a small grid within the pixel: with 2 looks and a width
        // of 100, the first pixel is seen at 0.0025 and 0.0075.
        for (let i = 0; i < looks; i++)
          for (let j = 0; j < looks; j++)
            sum = add(sum, look((x + (i + 0.5) / looks) / width, (y + (j + 0.5) / looks) / height));
        pixels.set(scale(sum, 1 / looks ** 2), (y * width + x) * 3);
      }
    return sharp(Buffer.from(pixels.buffer), { raw: { width, height, channels: 3 } });
  }

  /** The six faces of a cube map by their names. */
  async cube({ at, size, blur }: NonNullable<Baking['cube']>): Promise<Record<string, Buffer>> {
    const faces: Record<string, Buffer> = {};
    for (const [name, way] of Object.entries(FACES)) {
      // `paint` counts from 0 to 1 and the faces from -1 to 1, so 0.5 becomes 0, the middle of a
      // face.
      const picture = await this.paint([size, size], 3, (x, y) =>
        this.see(at, unit(way(2 * x - 1, 2 * y - 1))),
      );
      faces[name] = await picture.blur(blur).webp({ quality: 80 }).toBuffer();
    }
    return faces;
  }

  async mirror({ x, y, z, eye, size, veil, tint, blur }: Mirror): Promise<Buffer> {
    const picture = await this.paint(size, 2, (u, v) => {
      // The first row of a picture is its top, so y goes from high to low. The ray starts 0.02 in
      // front of the mirror so as not to meet the mirror itself.
      const point = [lerp(x[0], x[1], u), lerp(y[1], y[0], v), z + 0.02];
      const [dx, dy, dz] = subtract([point[0], point[1], z], eye);
      // The mirror faces along z, so reflecting the line of sight just reverses its z: an eye 5 in
      // front looks along -5, and the ray goes back along +5.
      return mix(this.see(point, unit([dx, dy, -dz])), tint, veil);
    });
    return picture.blur(blur).webp({ quality: 82 }).toBuffer();
  }
}

/** The picture in a polished floor is the set once more, upside down below it, in the same light. */
export function addFloorPictures({ data, patches }: Scene): Patch[] {
  return Object.entries(data.files).flatMap(([id, { nodes, reflect }]) => {
    if (!reflect) return [];
    const node = nodes.find(({ name }) => name === reflect.node)!;
    // Copies the patches of this file that belong to the listed nodes and have a point no higher
    // than `reflect.to`. The floor is taken to lie at y 0: a point at 0.5 goes to -0.5. Flipping
    // turns triangles inside out, so two corners are swapped, and their ramps with them to keep
    // the colours in place. The original patches stay unchanged.
    return patches
      .filter(
        (patch) =>
          patch.file === id &&
          reflect.of.includes(patch.node.name) &&
          !patch.look.alpha &&
          !patch.look.noreflect &&
          patch.points.some(([, y]) => y <= reflect.to),
      )
      .map((patch) => ({
        ...patch,
        node,
        points: patch.points.map(([x, y, z]) => [x, -y, z]),
        normals: patch.normals.map(([x, y, z]) => [x, -y, z]),
        triangles: patch.triangles.map(({ corners: [a, b, c], color, ramp: [p, q, r] }) => ({
          corners: [a, c, b] as [number, number, number],
          color,
          ramp: [p, r, q] as [number, number, number],
        })),
      }));
  });
}
