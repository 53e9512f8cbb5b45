import { along, clamp, distance, dot, smooth, subtract, TURN, type Vec } from '../../math';
import { merge, trunkWeights } from './figure';
import { otherSide, type Weights } from './mesh';
import { bones, type Joints } from './skeleton';

/** One swinging chain: the first joint stays fixed to its parent, the others lag behind. */
export interface Chain {
  parent: string;
  joints: Vec[];
  mirror?: boolean;
}

/** Shares along a chain: each joint carries what lies around it. */
function chainShares(name: string, { joints }: Chain): (p: Vec) => { weights: Weights; away: number } {
  const bone = (i: number) => (i === 0 ? name : `${name}_${i}`);
  return (p) => {
    let away = Number.POSITIVE_INFINITY;
    let weights: Weights = [];
    for (let i = 0; i + 1 < joints.length; i++) {
      const way = subtract(joints[i + 1], joints[i]);
      const t = clamp(dot(subtract(p, joints[i]), way) / dot(way, way));
      const d = distance(p, along(joints[i], way, t));
      if (d < away - 1e-6) {
        away = d;
        weights = [
          [bone(i), 1 - t],
          [bone(i + 1), t],
        ];
      }
    }
    return { weights, away };
  };
}

/** Free chains of a part (locks of hair, ribbons, capes): joints for the file and weights for what hangs on them. */
export class Chains {
  readonly joints: Joints = {};
  private readonly shares: Record<string, ReturnType<typeof chainShares>> = {};

  /** `manager` is the node under which the game looks for the chains. */
  constructor(chains: Record<string, Chain>, manager?: string) {
    if (manager) this.joints[manager] = { parent: 'Bip001 Head', at: bones['Bip001 Head'].at };
    for (const [name, chain] of Object.entries(chains)) {
      this.add(name, chain, manager);
      if (chain.mirror)
        this.add(
          otherSide(name),
          {
            parent: otherSide(chain.parent),
            joints: chain.joints.map(([x, y, z]) => [-x, y, z]),
          },
          manager,
        );
    }
  }

  private add(name: string, chain: Chain, manager?: string): void {
    chain.joints.forEach((at, i) => {
      const parent = i === 0 ? (manager ?? chain.parent) : i === 1 ? name : `${name}_${i - 1}`;
      this.joints[i === 0 ? name : `${name}_${i}`] = { parent, at };
    });
    this.shares[name] = chainShares(name, chain);
  }

  get any(): boolean {
    return Object.keys(this.shares).length > 0;
  }

  weights(p: Vec, name?: string): Weights {
    if (name) return this.shares[name](p).weights;
    let nearest = { weights: [] as Weights, away: Number.POSITIVE_INFINITY };
    for (const share of Object.values(this.shares)) {
      const found = share(p);
      if (found.away < nearest.away) nearest = found;
    }
    return nearest.weights;
  }
}

/** The chains of a skirt: `joints` are `[height, radius]` from the waist to the hem. */
export interface SkirtChains {
  count?: number;
  joints: [number, number][];
  /** Share of the legs in the lower cloth, so that the hem rises over a lifted knee. */
  thighs?: number;
  /** Half the width over which the hem passes from one leg to the other: wide gowns do not streak in a stride. */
  between?: number;
  /** Height where the legs have all of their share: over a short way from the hips cloth folds in her lap. */
  lap?: number;
  /** Share that the middle in front does without: there the cloth hangs down between lifted legs and hides her hips. */
  sag?: number;
}

const HIPS_BETWEEN = 4;
/** How far to each side the cloth in her lap sags. */
const SAG_WIDTH = 12;
/** Behind her the cloth hangs from the seat: thighs and shins move it by only this much. */
const BEHIND = { thigh: 0.55, shin: 0.36 };
/** Below the knee cloth hangs down more than it follows the shin, else it would fold there. */
const SHIN = 0.6;

export class Skirt {
  readonly joints: Joints = {};
  private readonly names: string[];
  private readonly rows: [number, number][];
  private readonly thighs: number;
  private readonly between: number;
  private readonly lap: number;
  private readonly sag: number;

  constructor({ count = 8, joints, thighs = 0.5, between = HIPS_BETWEEN, lap = 62, sag = 0 }: SkirtChains) {
    this.rows = joints;
    this.thighs = thighs;
    this.between = between;
    this.lap = lap;
    this.sag = sag;
    this.names = Array.from({ length: count }, (_, i) => `qun_0${i + 1}`);
    this.names.forEach((name, i) => {
      const angle = (i / count) * TURN;
      joints.forEach(([y, r], k) => {
        const parent = k === 0 ? 'Bip001 Pelvis' : k === 1 ? name : `${name}_${k - 1}`;
        this.joints[k === 0 ? name : `${name}_${k}`] = {
          parent,
          at: [Math.sin(angle) * r, y, Math.cos(angle) * r - 0.6],
        };
      });
    });
  }

  /** Weights of a point of the skirt at an angle (radians, 0 in front). */
  weights(p: Vec, angle: number): Weights {
    const { rows, names } = this;
    const [x, y] = p;
    const behind = smooth(0, -1, Math.cos(angle));
    const between = HIPS_BETWEEN + (this.between - HIPS_BETWEEN) * smooth(80, 25, y);
    const left = smooth(-between, between, x);
    const shin = SHIN * smooth(72, 20, y);
    const sag = this.sag * smooth(SAG_WIDTH, 0, Math.abs(x)) * (1 - behind);
    const pull = this.thighs * smooth(89, this.lap, y) * (1 - sag);
    // behind her thighs move what is above the knees, shins what is below: more bones than have room would fold it
    const thigh = pull * ((1 - shin) * (1 - behind) + BEHIND.thigh * behind * smooth(48, 76, y));
    const calf = pull * (shin * (1 - behind) + BEHIND.shin * behind * smooth(60, 14, y));
    let level = 0;
    while (level + 2 < rows.length && y < rows[level + 1][0]) level++;
    const down = clamp((rows[level][0] - y) / (rows[level][0] - rows[level + 1][0]));
    const around = ((((angle / TURN) % 1) + 1) % 1) * names.length;
    const pair = [names[Math.floor(around) % names.length], names[Math.ceil(around) % names.length]];
    // both sides alike: away from the front on her left, towards it on her right
    const [near, far] = Math.sin(angle) < 0 ? pair.reverse() : pair;
    const aside = Math.sin(angle) < 0 ? 1 - (around % 1) : around % 1;
    // the first joint of a chain is fixed, so the trunk can stand for it
    const upper = (name: string): Weights => (level === 0 ? trunkWeights(p) : [[`${name}_${level}`, 1]]);
    const lower = (name: string): Weights => [[`${name}_${level + 1}`, 1]];
    // the three joints around a point carry it, not all four: a leg has to find room beside them
    const swinging: [Weights, number][] =
      aside + down < 1
        ? [
            [upper(near), 1 - aside - down],
            [upper(far), aside],
            [lower(near), down],
          ]
        : [
            [lower(far), aside + down - 1],
            [lower(near), 1 - aside],
            [upper(far), 1 - down],
          ];
    const legs = (['L', 'R'] as const).map(
      (side): Weights => [
        [`Bip001 ${side} Thigh`, thigh],
        [`Bip001 ${side} Calf`, calf],
      ],
    );
    return merge([
      [merge(swinging), 1 - thigh - calf],
      [legs[0], left],
      [legs[1], 1 - left],
    ]);
  }
}

export const angleOf = ([x, , z]: Vec): number => Math.atan2(x, z + 0.6);
