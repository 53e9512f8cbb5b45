/*
 * Paints a changeable face onto a finished body, as a thin mesh of its own. The constructor does
 * all the work: it places cheeks, eyes, brows and mouths, which end up as filled shapes or lines
 * whose points are looked up on the body and raised along its normals. The current weights are
 * shared state, set just before a part is drawn, so that its vertices follow the right bone.
 * Lookups see the body alone, so heights count from its surface and not from paint laid earlier.
 * Afterwards mesh and bones hold the result for the caller.
 */
import type { Paint } from '../../heroine/make/colors';
import { loop, spline } from '../../heroine/make/curves';
import { Mesh, type Weights } from '../../heroine/make/mesh';
import { along, mix, scale, steps, subtract, TURN, unit, type Vec } from '../../math';
import type { FaceData } from './kinds';

/** Faces look straight at whoever looks at them: no shadow edge runs through an eye. */
const FRONT = unit([0.15, 0.45, 0.88]);
/** Layers of paint on a face stand this far (cm) above each other. */
const LAYER = 0.26;

interface Spot {
  at: Vec;
  normal: Vec;
  color: Vec;
}

/** What a face is painted on, seen from the front. */
class Ground {
  constructor(private readonly mesh: Mesh) {}

  /**
   * Looks along z through the triangles: v and w are the shares of corners b and c at x, y, and 1
   * - v - w is that of a. With a (0, 0), b (2, 0), c (0, 2) and the point (0.5, 1), area is 4, v
   * 0.25 and w 0.5. The frontmost hit wins, and a point beside the body throws.
   */
  at(x: number, y: number): Spot {
    const { positions, normals, colors, triangles } = this.mesh;
    let best: Spot | undefined;
    for (let t = 0; t < triangles.length; t += 3) {
      const [i, j, k] = [triangles[t], triangles[t + 1], triangles[t + 2]];
      const [a, b, c] = [positions[i], positions[j], positions[k]];
      const area = (b[0] - a[0]) * (c[1] - a[1]) - (c[0] - a[0]) * (b[1] - a[1]);
      // The area is signed and positive for counterclockwise corners, so this drops triangles that
      // face away as well as slivers seen edge on.
      if (area < 1e-9) continue;
      const v = ((x - a[0]) * (c[1] - a[1]) - (c[0] - a[0]) * (y - a[1])) / area;
      const w = ((b[0] - a[0]) * (y - a[1]) - (x - a[0]) * (b[1] - a[1])) / area;
      if (v < -1e-4 || w < -1e-4 || v + w > 1.0001) continue;
      const z = a[2] + (b[2] - a[2]) * v + (c[2] - a[2]) * w;
      if (best && best.at[2] >= z) continue;
      const blend = (list: Vec[]) => list[i].map((n, d) => n * (1 - v - w) + list[j][d] * v + list[k][d] * w);
      best = { at: [x, y, z], normal: unit(blend(normals)), color: blend(colors) };
    }
    if (!best) throw new Error(`nothing is there to paint a face on at ${x.toFixed(1)}, ${y.toFixed(1)}`);
    return best;
  }
}

interface Dab {
  /** Outline round the middle, in centimetres. */
  outline: (t: number) => Vec;
  middle: [number, number];
  color: Vec;
  /** Colour at the lower edge, or the ground's own colour all round the edge. */
  low?: Vec;
  fades?: boolean;
  layer: number;
  bulge?: number;
  n?: number;
}

/**
 * Starts at the top and runs clockwise seen from the front; dab measures heights against
 * outline(0), which is the full height here.
 */
const oval =
  (width: number, height: number) =>
  (t: number): Vec => [width * Math.sin(t * TURN), height * Math.cos(t * TURN)];

/** Builds the parts of a face, each on a bone of its own: motions show, hide and turn them. */
export class Face {
  readonly mesh = new Mesh();
  /** Bones of the face and their places; all hang on "top". */
  readonly bones: Record<string, Vec> = {};
  private readonly ground: Ground;
  private weights: Weights = [];

  constructor(
    body: Mesh,
    private readonly data: FaceData,
    private readonly paint: Paint,
  ) {
    this.ground = new Ground(body);
    const [x, y] = data.at;
    const { mouth, cheeks } = data;
    // null means no cheeks, while leaving them out gives defaults: gap 6 and eye 4 make out 10.5,
    // down 4.4 and size 2.2.
    if (cheeks !== null)
      this.cheeks(cheeks ?? { out: data.gap * 1.75, down: data.eye * 1.1, size: data.eye * 0.55 });
    this.on('eyes', x, y, () => {
      for (const side of [-1, 1]) this.eye(side);
    });
    this.on('eyes_joy', x, y, () => {
      for (const side of [-1, 1]) {
        const [ex, ey, size] = this.eyePlace(side);
        this.stroke(
          [
            [-0.95, -0.35],
            [-0.5, 0.35],
            [0, 0.55],
            [0.5, 0.35],
            [0.95, -0.35],
          ].map(([a, b]) => [ex + a * size, ey + b * size]),
          size * 0.3,
          '@lash',
          3,
        );
      }
    });
    for (const side of [-1, 1]) this.brow(side);
    const my = y - mouth.down;
    const w = mouth.width;
    this.on('mouth_sad', x, my, () =>
      this.stroke(
        [
          [-1, -0.4],
          [-0.5, 0.12],
          [0, 0.28],
          [0.5, 0.12],
          [1, -0.4],
        ].map(([a, b]) => [x + a * w * 0.62, my + b * w * 0.62]),
        w * 0.2,
        mouth.color ?? '@lip',
        3,
      ),
    );
    this.on('mouth_joy', x, my, () => this.laugh(x, my, w));
    this.on('mouth_open', x, my - w * 0.2, () => this.yawn(x, my - w * 0.2, w * (mouth.yawn ?? 0.62)));
  }

  /**
   * The bone sits at the point on the body, so the part turns and scales about it. The weights
   * must be set before draw runs, as dab and stroke read them.
   */
  private on(bone: string, x: number, y: number, draw: () => void): void {
    this.bones[bone] = this.ground.at(x, y).at;
    this.weights = [[bone, 1]];
    draw();
  }

  /**
   * Side -1 is the left eye seen from the front, the one that data.left alters. With at [0, 30],
   * gap 6, eye 4, move [1, 0] and size 1.2 it lies at -5, 30 with size 4.8.
   */
  private eyePlace(side: number): [x: number, y: number, size: number] {
    const { at, gap, eye, left } = this.data;
    const own = side < 0 ? left : undefined;
    const [dx, dy] = own?.move ?? [0, 0];
    return [at[0] + side * gap + dx, at[1] + dy, eye * (own?.size ?? 1)];
  }

  private eye(side: number): void {
    const [x, y, size] = this.eyePlace(side);
    const look = this.data.look ?? 'plain';
    const color = (name: string) => this.paint(name);
    let inner = size;
    if (look !== 'plain') {
      const white = look === 'glow' ? '@glowEye' : '@white';
      this.dab({
        outline: oval(size * 1.02, size * 1.08),
        middle: [x, y],
        color: color(white),
        layer: 1,
        bulge: size * 0.3,
        n: 32,
      });
      inner = size * 0.62;
    }
    // Converts the ball's bulge into layers so that the iris clears its top: for size 2.6 the
    // bulge is 0.78 cm or 3 layers, so layer 2 stands at 1.3 cm, above the ball's 1.04.
    const lift = look === 'plain' ? 0 : (size * 0.3) / LAYER;
    const dab = (dx: number, dy: number, w: number, h: number, name: string, layer: number, low?: string) =>
      this.dab({
        outline: oval(w * inner, h * inner),
        middle: [x + dx * inner, y + dy * inner],
        color: color(name),
        low: low ? color(low) : undefined,
        layer: layer + lift,
        n: w > 0.5 ? 32 : 12,
      });
    dab(0, 0, 0.86, 1.08, '@lash', 2);
    dab(0, -0.2, 0.66, 0.72, '@lash', 3, this.data.iris);
    dab(0, -0.02, 0.36, 0.44, '@lash', 4);
    dab(-0.26, 0.42, 0.27, 0.32, '@white', 5);
    dab(0.28, -0.36, 0.13, 0.15, '@white', 5);
  }

  private brow(side: number): void {
    const { brow = {}, eye } = this.data;
    const [x, y, size] = this.eyePlace(side);
    const by = y + eye * (1.5 + (brow.up ?? 0));
    const w = size * (brow.width ?? 0.75);
    // Bones are named from the face's own side, so the brow at the viewer's left is brow_R.
    this.on(side < 0 ? 'brow_R' : 'brow_L', x, by, () =>
      this.stroke(
        [
          [-1, -0.1],
          [0, 0.12],
          [1, -0.1],
        ].map(([a, b]) => [x + a * w, by + b * w]),
        size * (brow.thick ?? 0.24),
        brow.color ?? '@lash',
        2 + (brow.off ?? 0) / LAYER,
      ),
    );
  }

  private laugh(x: number, y: number, w: number): void {
    const outline = loop(
      [
        [-0.8, 0.22],
        [-0.4, 0.12],
        [0, 0.09],
        [0.4, 0.12],
        [0.8, 0.22],
        [0.62, -0.38],
        [0, -0.68],
        [-0.62, -0.38],
      ].map((p) => scale([...p, 0], w)),
    );
    this.dab({ outline, middle: [x, y], color: this.paint('@mouth'), layer: 2, n: 22 });
    this.dab({
      outline: oval(w * 0.36, w * 0.17),
      middle: [x, y - w * 0.4],
      color: this.paint('@tongue'),
      layer: 3,
      n: 14,
    });
  }

  private yawn(x: number, y: number, w: number): void {
    this.dab({ outline: oval(w * 0.8, w), middle: [x, y], color: this.paint('@mouth'), layer: 2, n: 20 });
    this.dab({
      outline: oval(w * 0.5, w * 0.36),
      middle: [x, y - w * 0.5],
      color: this.paint('@tongue'),
      layer: 3,
      n: 16,
    });
  }

  private cheeks({ out, down, size, color = '@blush' }: NonNullable<FaceData['cheeks']>): void {
    const [x, y] = this.data.at;
    // Cheeks get no bone of their own and move with top.
    this.weights = [['top', 1]];
    for (const side of [-1, 1])
      this.dab({
        outline: oval(size * 1.25, size),
        middle: [x + side * out, y - down],
        color: this.paint(color),
        fades: true,
        layer: 1.6,
        n: 14,
      });
  }

  /** A filled shape, laid on the ground like paint. */
  private dab({ outline, middle, color, low, fades, layer, bulge = 0, n = 16 }: Dab): void {
    const { mesh, ground, weights } = this;
    const rings = n > 16 ? [1, 0.6, 0] : [1, 0];
    const rows = rings.map((share) => {
      const row = Array.from({ length: share ? n : 1 }, (_, i) => {
        const [ox, oy] = outline(i / n);
        const spot = ground.at(middle[0] + ox * share, middle[1] + oy * share);
        // The bulge is nothing at the rim and full in the middle; the ring at share 0.6 gets 0.64
        // of it.
        const lift = LAYER * layer + bulge * (1 - share ** 2);
        const height = (oy * share) / Math.max(0.01, Math.abs(outline(0)[1]));
        // height runs from -1 at the foot of an oval to 1 at its top, so 0.5 + height * 0.6
        // reaches pure low and pure color a little before the ends.
        const tone = low ? mix(low, color, Math.min(1, Math.max(0, 0.5 + height * 0.6))) : color;
        const edge =
          fades && share === 1 ? spot.color : fades ? mix(spot.color, color, share ? 0.6 : 0.85) : tone;
        return mesh.vertex(along(spot.at, spot.normal, lift), fades ? spot.normal : FRONT, edge, weights);
      });
      return share ? row : Array(n).fill(row[0]);
    });
    mesh.grid(rows, { closed: true, flip: turnsLeft(outline) });
  }

  /** A line with round, thinner ends. */
  private stroke(points: Vec[], width: number, color: string, layer: number): void {
    const { mesh, ground, weights } = this;
    const line = spline(points);
    const tint = this.paint(color);
    // closer together towards the ends, which are round
    const rows = steps(0, Math.PI, 14).map((angle) => {
      // Equal angles give unequal steps: the first one ends at t 0.0125 instead of 1/14, about
      // 0.071.
      const t = (1 - Math.cos(angle)) / 2;
      const [a, b] = [line(Math.max(0, t - 0.02)), line(Math.min(1, t + 0.02))];
      const way = unit([...subtract([...b, 0], [...a, 0])]);
      // Full width in the middle; at the ends the root of 0.005 leaves about 7 percent, so the two
      // sides don't meet in one point.
      const half = (width / 2) * Math.sqrt(1 - Math.abs(2 * t - 1) ** 5 * 0.995);
      const [x, y] = line(t);
      return [1, -1].map((side) => {
        const spot = ground.at(x - way[1] * half * side, y + way[0] * half * side);
        return mesh.vertex(along(spot.at, spot.normal, LAYER * layer), FRONT, tint, weights);
      });
    });
    mesh.grid(rows, { flip: false });
  }
}

/**
 * Sums the signed area over 12 points and returns true when the outline runs clockwise seen from
 * the front, as oval does; dab hands this to the grid as its flip.
 */
function turnsLeft(outline: (t: number) => Vec): boolean {
  let area = 0;
  for (let i = 0; i < 12; i++) {
    const [a, b] = [outline(i / 12), outline((i + 1) / 12)];
    area += a[0] * b[1] - b[0] * a[1];
  }
  return area < 0;
}
