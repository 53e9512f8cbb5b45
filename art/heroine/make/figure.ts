import {
  add,
  along,
  clamp,
  cross,
  distance,
  dot,
  scale,
  smooth,
  softMin,
  subtract,
  unit,
  type Vec,
} from '../../math';
import data from '../data/body.json' with { type: 'json' };
import { type Field, gradient, tube } from './fields';
import { Loft } from './loft';
import type { Weights } from './mesh';
import { bones } from './skeleton';

interface Limb {
  points: Vec[];
  cones?: number;
  blend?: number;
  /** The points are given in the frame of the hand. */
  in?: string;
}

const mirror = (points: Vec[]): Vec[] => points.map(([x, ...rest]) => [-x, ...rest]);

function toWorld({ points, in: inside }: Limb): Vec[] {
  if (!inside) return points;
  const frame = data.hand;
  const x = unit(frame.x);
  const y = unit(frame.y);
  const z = cross(x, y);
  return points.map((p) => [
    ...add(frame.at, add(add(scale(x, p[0]), scale(y, p[1])), scale(z, p[2]))),
    ...p.slice(3),
  ]);
}

/** Left and right copy of a set of limbs, each melted into one solid. */
function pair(limbs: Limb[]): [Field, Field] {
  const side = (points: (limb: Limb) => Vec[]): Field => {
    const tubes = limbs.map((limb) => ({ field: tube(points(limb), limb.cones), blend: limb.blend ?? 1 }));
    return (p) =>
      tubes.slice(1).reduce((d, { field, blend }) => softMin(d, field(p), blend), tubes[0].field(p));
  };
  return [side(toWorld), side((limb) => mirror(toWorld(limb)))];
}

const torsoLoft = new Loft(data.torso);
const neck = tube(data.neck);
const arms = pair(data.arm);
const legs = pair(data.leg);
const { blend } = data;

const sideOf = (p: Vec): 0 | 1 => (p[0] >= 0 ? 0 : 1);

/** Torso and neck, without the limbs. */
export const torso: Field = (p) => softMin(torsoLoft.distance(p), neck(p), blend.neck);

/** Her whole body below the head. */
export const body: Field = (p) => {
  const side = sideOf(p);
  return softMin(softMin(torso(p), arms[side](p), blend.arm), legs[side](p), blend.leg);
};

/** The same body with wider seams: its gradient gives soft shading. */
export const softBody: Field = (p) => {
  const side = sideOf(p);
  const upper = softMin(torso(p), arms[side](p), blend.arm * 1.6);
  return softMin(softMin(upper, legs[side](p), blend.leg * 2.5), legs[1 - side](p), 1.5);
};

export const leg: Field = (p) => legs[sideOf(p)](p);
export const torsoPoint = (angle: number, y: number): Vec => torsoLoft.point(angle, y);

/** Pushes a point out of a solid until it keeps the distance; with `from` it moves away from that point's axis. */
export function pushOut(
  point: Vec,
  keep: number,
  field: Field = body,
  from?: (p: Vec) => Vec,
  tries = 5,
): Vec {
  let p = point;
  for (let i = 0; i < tries; i++) {
    const missing = keep - field(p);
    if (missing < 0.01) break;
    const out = unit(from ? subtract(p, from(p)) : gradient(field, p));
    p = along(p, out, missing * 1.02);
  }
  return p;
}

/** Where the legs join the trunk: there, normals look better softened. */
export const aroundHips = ([x, y]: Vec): boolean => y > 68 && y < 90 && Math.abs(x) < 16;

/** Brings a point to exactly the given distance from her skin. */
export function hug(point: Vec, off: number): Vec {
  let p = point;
  for (let i = 0; i < 6; i++) p = along(p, unit(gradient(body, p)), (off - body(p)) * 0.9);
  return p;
}

/** Shares along a chain of joints; `softness` is the half width of the blend at each inner joint. */
function chainShares(names: string[], softness: number[]): (p: Vec) => Weights {
  const joints = names.map((name) => bones[name].at);
  const last = joints.length - 1;
  return (p) => {
    let nearest = Number.POSITIVE_INFINITY;
    let position = 0;
    for (let i = 0; i < last; i++) {
      const way = subtract(joints[i + 1], joints[i]);
      const raw = dot(subtract(p, joints[i]), way) / dot(way, way);
      const d = distance(p, along(joints[i], way, clamp(raw)));
      if (d < nearest - 1e-6) {
        nearest = d;
        position = i + clamp(raw, i === 0 ? -9 : 0, i === last - 1 ? 9 : 1);
      }
    }
    const weights: Weights = [];
    let rest = 1;
    for (let k = last; k >= 1; k--) {
      const beyond = position > k && k < last;
      const span = beyond ? distance(joints[k + 1], joints[k]) : distance(joints[k], joints[k - 1]);
      const share = smooth(-softness[k - 1], softness[k - 1], (position - k) * span) * rest;
      if (share > 0) weights.push([names[k], share]);
      rest -= share;
    }
    weights.push([names[0], rest]);
    return weights;
  };
}

const both = (names: string[], softness: number[]) => [
  chainShares(
    names.map((name) => `Bip001 L ${name}`),
    softness,
  ),
  chainShares(
    names.map((name) => `Bip001 R ${name}`),
    softness,
  ),
];
const spineShares = chainShares(
  ['Bip001 Pelvis', 'Bip001 Spine', 'Bip001 Spine1', 'Bip001 Neck', 'Bip001 Head'],
  [5, 6, 3, 2.5],
);
const armShares = both(['UpperArm', 'Forearm', 'Hand', 'Finger0'], [3.2, 2, 1.6]);
const legShares = both(['Thigh', 'Calf', 'Foot', 'Toe0'], [4.5, 2.5, 2]);

/** Which bones carry a point of the body or of the clothes on it. */
export function bodyWeights(p: Vec): Weights {
  const side = sideOf(p);
  const [x, y] = [Math.abs(p[0]), p[1]];
  const trunk = torso(p);
  const offCentre = smooth(0, 1.2, x);
  let arm =
    smooth(-blend.armShare, blend.armShare, trunk - arms[side](p)) *
    offCentre *
    smooth(95, 101, y + Math.max(0, x - 11) * 3);
  let thigh =
    smooth(-blend.legShare, blend.legShare, trunk - legs[side](p)) * offCentre * (1 - smooth(85, 90, y));
  thigh = Math.max(thigh, 1 - smooth(72, 80, y));
  // hands hang beside the hips: nothing out there belongs to a leg
  if (x > 17 && y > 84) [arm, thigh] = [1, 0];
  arm = Math.min(arm, 1 - thigh);
  const rest = 1 - arm - thigh;
  const shoulder = smooth(3, 9, x) * smooth(107, 114, y) * 0.75;
  // where the legs meet, both carry the skin between them
  const other = 0.5 * (1 - smooth(0, 3.5, x)) * smooth(61, 69, y) * thigh;
  const clavicle = side ? 'Bip001 R Clavicle' : 'Bip001 L Clavicle';
  return merge([
    [armShares[side](p), arm],
    [legShares[side](p), thigh - other],
    [legShares[1 - side](p), other],
    [spineShares(p), rest * (1 - shoulder)],
    [[[clavicle, 1]], rest * shoulder],
  ]);
}

/** Shares of the spine alone, for what hangs from the trunk. */
export const trunkWeights = (p: Vec): Weights => spineShares(p).filter(([, share]) => share > 0);

export function merge(lists: [Weights, number][]): Weights {
  const sum = new Map<string, number>();
  for (const [weights, factor] of lists)
    if (factor > 0) for (const [bone, share] of weights) sum.set(bone, (sum.get(bone) ?? 0) + share * factor);
  return [...sum];
}
