/*
 * Insets a coloured outline in a mesh. The vertices are flattened onto the plane of the place,
 * triangles that overlap the outline are taken out, and the gap is filled again around and inside
 * it. Numbers in `flat` must match the vertex numbers of the mesh throughout.
 */
import { ShapeUtils, Vector2 } from 'three';
import { cross, dot, mix, subtract, unit, type Vec } from '../../math';
import type { Place } from './ground';
import { type Mesh, mixWeights } from './mesh';

/** Twice the area of a flat triangle, negative when it turns clockwise. */
const area = (a: Vec, b: Vec, c: Vec): number =>
  (b[0] - a[0]) * (c[1] - a[1]) - (b[1] - a[1]) * (c[0] - a[0]);

const edges = <T>(shape: T[]): [T, T][] => shape.map((p, i) => [p, shape[(i + 1) % shape.length]]);

const cut = ([a, b]: [Vec, Vec], [c, d]: [Vec, Vec]): boolean =>
  area(a, b, c) * area(a, b, d) < 0 && area(c, d, a) * area(c, d, b) < 0;

/**
 * Counts the sides to the right of the point: an odd number means inside, whichever way the shape
 * turns. A corner at exactly its height is not counted twice.
 */
const isWithin = (p: Vec, shape: Vec[]): boolean =>
  edges(shape).filter(([a, b]) => a[1] > p[1] !== b[1] > p[1] && area(a, b, p) > 0 === b[1] > a[1]).length %
    2 ===
  1;

const overlap = (a: Vec[], b: Vec[]): boolean =>
  a.some((p) => isWithin(p, b)) ||
  b.some((p) => isWithin(p, a)) ||
  edges(a).some((one) => edges(b).some((other) => cut(one, other)));

/**
 * Lets a coloured shape into cloth, seen along the normal of the place in its middle. The cloth around it is cut anew
 * between the same corners, so the two bend as one, however it moves.
 */
export function print(mesh: Mesh, outline: Vec[], color: Vec, { at, normal }: Place): void {
  const right = unit(cross([0, 1, 0], normal));
  const up = cross(normal, right);
  const flat = mesh.positions.map((p): Vec => {
    const way = subtract(p, at);
    return [dot(way, right), dot(way, up)];
  });
  const shapeOf = (corners: number[]) => corners.map((i) => flat[i]);
  const below: number[][] = [];
  const kept: number[] = [];
  for (let t = 0; t < mesh.triangles.length; t += 3) {
    const corners = mesh.triangles.slice(t, t + 3);
    if (overlap(shapeOf(corners), outline)) below.push(corners);
    else kept.push(...corners);
  }
  mesh.triangles = kept;

  // the border of what was taken out: sides that belong to one triangle only
  const sides = below.flatMap(edges);
  // Neighbours run along a shared side in opposite directions, so those cancel: triangles 0 1 2
  // and 2 1 3 leave the ring 0, 1, 3, 2. The walk below needs one closed ring.
  const next = new Map(sides.filter(([a, b]) => !sides.some(([c, d]) => a === d && b === c)));
  const hole = [next.keys().next().value!];
  while (next.get(hole[hole.length - 1]) !== hole[0]) hole.push(next.get(hole[hole.length - 1])!);

  const places = outline.map((p) => {
    // Each point of the outline must lie over a triangle that was taken out; otherwise there is
    // nothing to unpack and this throws.
    const [a, b, c] = below.find((corners) => isWithin(p, shapeOf(corners)))!;
    const whole = area(flat[a], flat[b], flat[c]);
    const toC = area(flat[a], flat[b], p) / whole;
    // Divided by what `toC` leaves over, because `blend` mixes in c last. Shares of 0.2, 0.3 and
    // 0.5 give `toC` 0.5 and `toB` 0.6.
    const toB = area(flat[a], p, flat[c]) / whole / (1 - toC);
    const blend = (values: Vec[]) => mix(mix(values[a], values[b], toB), values[c], toC);
    const weights = mixWeights(mixWeights(mesh.weights[a], mesh.weights[b], toB), mesh.weights[c], toC);
    return { at: blend(mesh.positions), normal: blend(mesh.normals), color: blend(mesh.colors), weights };
  });
  const rim = places.map((place) => mesh.vertex(place.at, place.normal, place.color, place.weights));
  // A second ring in the same places, so that the colour changes sharply at the outline instead of
  // running into the cloth.
  const inner = places.map((place) => mesh.vertex(place.at, place.normal, color, place.weights));
  flat.push(...outline, ...outline);
  const [first, second, third] = shapeOf(below[0]);
  const facing = area(first, second, third);
  const fill = (border: number[], ...gaps: number[][]) => {
    const ids = [border, ...gaps].flat();
    const line = (corners: number[]) => shapeOf(corners).map(([x, y]) => new Vector2(x, y));
    for (const corners of ShapeUtils.triangulateShape(line(border), gaps.map(line))) {
      const [a, b, c] = corners.map((i) => ids[i]);
      // Keeps new triangles facing the same way as the first one taken out, by swapping two
      // corners where needed.
      if (area(flat[a], flat[b], flat[c]) * facing > 0) mesh.triangles.push(a, b, c);
      else mesh.triangles.push(a, c, b);
    }
  };
  fill(hole, rim);
  fill(inner);
}
