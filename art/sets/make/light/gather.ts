import { add, scale, TURN, type Vec } from '../../../math';
import { directLight, frame, type LightData, noise, skyLight } from './lamps';
import { type Rays, SOFT, THIN } from './rays';

const REACH = 60;
const BLACK: Vec = [0, 0, 0];

/** Works out the light at points: first what comes straight, then what the things around send on. */
export class Gatherer {
  constructor(
    private readonly rays: Rays,
    private readonly light: LightData,
    /** Light found in the round before, three numbers a pixel. */
    private readonly before: Float32Array,
    private readonly mapWidth: number,
  ) {}

  direct(point: Vec, normal: Vec, id: number): Vec {
    return directLight(this.light, point, normal, id, (from, way, reach) => {
      const hit = this.rays.cast(from, way, 0.003, reach);
      return hit !== null && !(this.rays.obstacles.traits[hit.triangle] & SOFT);
    });
  }

  /** Light from `count` directions all round; `buried` is the share of them that met something's inside. */
  around(point: Vec, normal: Vec, id: number, count: number, patch: number): { light: Vec; buried: number } {
    const side = Math.round(Math.sqrt(count));
    const [across, up] = frame(normal);
    let light = BLACK;
    let buried = 0;
    for (let i = 0; i < side; i++)
      for (let j = 0; j < side; j++) {
        const out = (i + noise(id, 3 + i * side + j)) / side;
        const angle = (TURN * (j + noise(id, 5003 + i * side + j))) / side;
        const flat = Math.sqrt(out);
        const way = [0, 1, 2].map(
          (k) =>
            flat * (across[k] * Math.cos(angle) + up[k] * Math.sin(angle)) + Math.sqrt(1 - out) * normal[k],
        );
        const seen = this.look(point, way, patch);
        if (seen) light = add(light, seen);
        else buried++;
      }
    return { light: scale(light, 1 / side ** 2), buried: buried / side ** 2 };
  }

  /** Light that comes from a direction; null from the back of something solid. */
  private look(from: Vec, way: Vec, patch: number): Vec | null {
    const { albedo, glow, traits, owner } = this.rays.obstacles;
    let near = 0.0015;
    for (let tries = 0; tries < 4; tries++) {
      const hit = this.rays.cast(from, way, near, REACH);
      if (!hit) return skyLight(this.light, way);
      const { triangle } = hit;
      if (hit.isBack && !(traits[triangle] & THIN)) {
        if (owner[triangle] !== patch) return null;
        // folds of its own surface are looked through
        near = hit.distance + 0.002;
        continue;
      }
      const color = [0, 1, 2].map((k) => albedo[triangle * 3 + k]);
      if (glow[triangle] >= 0) return scale(color, glow[triangle]);
      const pixel = this.rays.pixelOf(hit, this.mapWidth);
      return color.map((value, k) => value * this.before[pixel * 3 + k]);
    }
    return BLACK;
  }
}
