/*
 * Checks mesh operations on a flat square of area 100: colouring must cover the expected area and
 * leave the total unchanged, and mirroring must keep faces turned outward.
 */
import { describe, expect, it } from 'vitest';
import { length } from '../../math';
import { Mesh, type Weights } from './mesh';
import { print } from './print';

const bone: Weights = [['Bip001 Head', 1]];
const white = [1, 1, 1, 1];
const red = [1, 0, 0, 1];

/** A flat square of two triangles, 10 wide. */
function square(): Mesh {
  const mesh = new Mesh();
  for (const [x, y] of [
    [0, 0],
    [10, 0],
    [10, 10],
    [0, 10],
  ])
    mesh.vertex([x, y, 0], [0, 0, 1], white, bone);
  mesh.triangles = [0, 1, 2, 0, 2, 3];
  return mesh;
}

const area = (mesh: Mesh, color?: number[]): number => {
  let sum = 0;
  // Colours are compared by identity: `paint` gives its painted vertices the same array. One
  // corner decides, since border vertices are doubled.
  for (let t = 0; t < mesh.triangleCount; t++)
    if (!color || mesh.colors[mesh.triangles[t * 3]] === color) sum += length(mesh.faceNormal(t)) / 2;
  return sum;
};

describe('painting a region', () => {
  // The corner has legs of 4, so 4 * 4 / 2 = 8; the stripe from x = 4 to 6 is found by sampling
  // edges between their ends.
  it.each([
    ['a half', ([x]: number[]) => x - 5, 50],
    ['a corner', ([x, y]: number[]) => x + y - 4, 8],
    ['a stripe that no corner lies in', ([x]: number[]) => Math.abs(x - 5) - 1, 20],
    ['nothing', () => 1, 0],
  ])('colours %s exactly and keeps the surface whole', (_, inside, expected) => {
    const mesh = square().paint(inside, red);
    expect(area(mesh, red)).toBeCloseTo(expected, 1);
    expect(area(mesh)).toBeCloseTo(100, 5);
  });
});

it('lets a shape into cloth exactly, in one piece with it', () => {
  const mesh = square();
  const arrow = [
    [0, 3],
    [-2, -2],
    [0, -1],
    [2, -2],
  ];
  // The arrow is a triangle of 4 * 5 / 2 = 10 less a notch of 4 * 1 / 2 = 2.
  print(mesh, arrow, red, { at: [5, 4, 0], normal: [0, 0, 1], weights: bone });
  expect(area(mesh, red)).toBeCloseTo(8, 5);
  expect(area(mesh)).toBeCloseTo(100, 5);
  for (let t = 0; t < mesh.triangleCount; t++) expect(mesh.faceNormal(t)[2]).toBeGreaterThan(0);
});

// Negating x alone would turn the faces inward; `mirrored` also reverses the index list.
it('mirrors a mesh with the bones and the outside of the other side', () => {
  const mesh = square();
  mesh.weights = mesh.weights.map(() => [['Bip001 L Hand', 1]]);
  const twin = mesh.mirrored();
  expect(twin.positions[1]).toEqual([-10, 0, 0]);
  expect(twin.weights[1]).toEqual([['Bip001 R Hand', 1]]);
  expect(twin.faceNormal(0)[2]).toBeGreaterThan(0);
});
