/*
 * Checks the sets at two stages. The first tests read finished .glb files and look for the nodes,
 * colliders and places that are expected there; the others build scenes afresh from their data and
 * check charts, texels, overlapping colours and gathered light. Files that were not written again
 * after a change of the data can therefore fail, or pass, apart from the later tests.
 */
import { readFileSync } from 'node:fs';
import { expect, it } from 'vitest';
import { add, distance, scale, type Vec } from '../math';
import { GAP, layCharts, WHITE } from './make/charts';
import { Gatherer } from './make/light/gather';
import { type Obstacles, Rays } from './make/light/rays';
import { buildScene } from './make/scene';
import { texelsOf } from './make/texels';

interface SetNode {
  name?: string;
  mesh?: number;
  children?: number[];
  translation?: Vec;
  extras?: { collider?: object };
}

/** The nodes of a file; packing moves the mesh of a node with children into a nameless child. */
class SetFile {
  private readonly nodes: SetNode[];

  constructor(name: string) {
    const file = readFileSync(new URL(`../../res/model/map/${name}.glb`, import.meta.url));
    // A GLB starts with a header of 12 bytes, then the length of the JSON chunk at byte 12 and its
    // type at 16, so the JSON itself begins at 20.
    this.nodes = JSON.parse(file.toString('utf8', 20, 20 + file.readUInt32LE(12))).nodes;
  }

  childrenOf({ children = [] }: SetNode): SetNode[] {
    return children.map((index) => this.nodes[index]);
  }

  /** A direct child of the set, or of one of its nodes. */
  find(name: string, parent = this.nodes[0]): SetNode {
    // Looks one level down only; deeper nodes need their parent passed in. The default parent
    // relies on the root being the first node of the file.
    const found = this.childrenOf(parent).find((node) => node.name === name);
    if (!found) throw new Error(`${parent.name} has no child "${name}"`);
    return found;
  }

  isDrawn(node: SetNode): boolean {
    return (
      node.mesh !== undefined ||
      this.childrenOf(node).some((child) => !child.name && child.mesh !== undefined)
    );
  }
}

it.each([
  ['map01_01', ['taizi02', 'dimian']],
  ['map02', ['map02_01', 'chuanglian', 'diban', 'jingzi']],
  ['map03_new', ['p1_photo01', 'zhuomian']],
])('%s has the surfaces that the game gives materials of its own', (name, surfaces) => {
  const set = new SetFile(name);
  for (const surface of surfaces) expect(set.isDrawn(set.find(surface)), surface).toBe(true);
});

it('the hall has its points, and the place of the speaker can be tapped', () => {
  const hall = new SetFile('map02');
  // find throws when a name is missing, so the call alone is the check.
  for (const name of ['bornPoint', 'practicePoint']) hall.find(name);
  expect(hall.find('function1').extras?.collider).toBeTruthy();
});

it('turning the table by 40 degrees brings the next plate to where the last one stood', () => {
  const room = new SetFile('map03_new');
  const table = room.find('zhuomian');
  const places = Array.from({ length: 9 }, (_, i) => {
    const [x, , z] = room.find(`shiwu_panzi0${i + 1}`, table).translation!;
    const turn = (i * 40 * Math.PI) / 180;
    // Turns plate i about the table's upright axis by i times 40 degrees, which should bring it
    // onto the first; nine plates fill the 360 degrees. Height is left out.
    return [x * Math.cos(turn) + z * Math.sin(turn), 0, z * Math.cos(turn) - x * Math.sin(turn)];
  });
  for (const place of places) expect(distance(place, places[0])).toBeLessThan(0.002);
});

it('the poster in the room can be tapped, and its first child shows the picture', () => {
  const room = new SetFile('map03_new');
  const poster = room.find('renwu');
  expect(poster.extras?.collider).toBeTruthy();
  // The order of the children matters here: the mesh must sit on the first one itself, not on a
  // nameless node below it.
  expect(room.childrenOf(poster)[0].mesh).toBeDefined();
});

/**
 * Built once while the tests are collected, and shared by the two that lay charts.
 */
const { patches } = buildScene('hall');
const lit = patches.filter(({ look, only }) => !look.glow && !only);

it('no two charts share a pixel, and none lies on the white corner', () => {
  const size = 512;
  const { charts } = layCharts(lit, size);
  const taken = new Uint8Array(size * size);
  for (let y = 0; y < WHITE; y++) taken.fill(1, y * size, y * size + WHITE);
  for (const { x, y, width, height } of charts)
    for (let row = y - GAP; row < y + height + GAP; row++)
      for (let at = x - GAP; at < x + width + GAP; at++) {
        // The old value counts, so the first visit passes and a second one throws. Every chart
        // claims its GAP on all sides, which keeps neighbours two gaps apart. The bounds need
        // their own check: past the right edge the index runs into the next row, and past the end
        // of the array it gives NaN, which is falsy.
        if (taken[row * size + at]++ || at >= size || row >= size)
          throw new Error(`two charts at ${at}, ${row}`);
      }
});

it('the points of the light lie on the very triangles', () => {
  const { charts } = layCharts(lit, 256);
  const round = charts.filter(({ patch }) => patch.grid && patch.height > 0.2).slice(0, 12);
  for (const chart of round) {
    const { triangles, points } = chart.patch;
    const planes = triangles.map(({ corners }) => corners.map((i) => points[i]));
    // Each point needs only one triangle to lie on, hence the minimum; every seventh texel is
    // tried.
    for (const { point } of texelsOf(chart).filter((_, i) => i % 7 === 0))
      expect(Math.min(...planes.map((corners) => farFrom(corners, point)))).toBeLessThan(1e-5);
  }
});

it.each(['hub', 'show', 'hall', 'room', 'fight'])(
  'in %s, flat shapes of different colours lie behind one another',
  (name) => {
    for (const { points, triangles, plane } of buildScene(name).patches) {
      if (!plane) continue;
      const shapes = triangles.map(({ corners, color }) => ({
        color,
        corners: corners.map((i) => points[i]),
      }));
      for (const { color, corners } of shapes) {
        const middle = scale(corners.reduce(add), 1 / 3);
        // Two colours clash when the middle of one triangle lies on a triangle of the other, at
        // the same depth.
        const torn = shapes.find((other) => other.color !== color && farFrom(other.corners, middle) < 1e-9);
        if (torn) throw new Error(`${color} and ${torn.color} share their depth at ${middle}`);
      }
    }
  },
);

/** How much longer the way over the corners' areas is: 0 for a point on the triangle. */
function farFrom([a, b, c]: Vec[], p: Vec): number {
  // The result is an area, not a distance. For corners (0,0), (1,0), (0,1) and the point (1,1) the
  // three parts are 0.5 each, so 1.5 - 0.5 = 1.
  return Math.abs(area(p, b, c) + area(a, p, c) + area(a, b, p) - area(a, b, c));
}
function area(a: Vec, b: Vec, c: Vec): number {
  const [x, y, z] = [distance(a, b), distance(b, c), distance(c, a)];
  const half = (x + y + z) / 2;
  // Heron's formula; sides 3, 4, 5 give the root of 6 * 3 * 2 * 1, which is 6. Rounding can push
  // the product of a sliver below zero, and the maximum prevents NaN.
  return Math.sqrt(Math.max(0, half * (half - x) * (half - y) * (half - z)));
}

it('light finds open ground whole, half of it beside a wall, and what is buried', () => {
  // Two triangles form a square in the plane x = 0, reaching 9 each way.
  const wall = [0, -9, -9, 0, 9, -9, 0, 9, 9, 0, -9, -9, 0, 9, 9, 0, -9, 9];
  const obstacles: Obstacles = {
    corners: new Float32Array(wall),
    pixels: new Float32Array(12),
    albedo: new Float32Array(6),
    glow: new Float32Array(2).fill(1),
    traits: new Uint8Array(2),
    owner: new Int32Array(2).fill(5),
  };
  const white = [1, 1, 1];
  const sky = { env: { top: white, mid: white, bottom: white } };
  const at = (x: number) =>
    new Gatherer(new Rays(obstacles), sky, new Float32Array(3), 1).around([x, 0, 0], [0, 1, 0], 1, 400, 0);
  // The same small step to either side of the wall; sorting by buried finds the open side without
  // fixing which way the wall faces.
  const [front, back] = [at(0.02), at(-0.02)].sort((a, b) => a.buried - b.buried);
  expect(at(200).light[0]).toBeCloseTo(1, 5);
  // The wall hides about half of an evenly white sky, so the light should be near 0.5, with some
  // room for sampling.
  expect(front.light[0]).toBeGreaterThan(0.45);
  expect(front.light[0]).toBeLessThan(0.58);
  expect(front.buried).toBe(0);
  expect(back.buried).toBeGreaterThan(0.4);
});
