import { afterEach, describe, expect, it, vi } from 'vitest';
import { stage } from '../../../engine/2d';
import { BoxCollider, Camera, Node3D, Scene3D, Vector3 } from '../../../engine/3d';
import { useDrawing } from '../drawing';
import { Tools } from '../tools';

const v = (x: number, y: number, z: number) => new Vector3(x, y, z);
const p = (x: number, y: number) => ({ x, y });

it.each([
  ['cross', [p(0, 0), p(2, 2), p(0, 2), p(2, 0)], true, p(1, 1)],
  ['share an end', [p(0, 0), p(1, 1), p(1, 1), p(2, 0)], true, p(1, 1)],
  ['lie on each other', [p(0, 0), p(2, 2), p(1, 1), p(3, 3)], true, null],
  ['lie on one line, apart', [p(0, 0), p(1, 1), p(2, 2), p(3, 3)], false, null],
  ['would meet if longer', [p(0, 0), p(1, 0), p(2, -1), p(2, 1)], false, null],
] as const)('segments that %s', (_name, [a, b, c, d], meets, point) => {
  expect(Tools.isIntersectLineWithLine(a, b, c, d)).toBe(meets);
  expect(Tools.getIntersectPointLineWithLine(a, b, c, d)).toEqual(point);
});

describe('directions', () => {
  it.each([
    [v(1, 0, 0), v(0, 0, 1), -90],
    [v(1, 0, 0), v(0, 0, -1), 90],
    [v(1, 0, 0), v(-1, 0, 0), 180],
    [v(1, 0, 0), v(2, 0, 0), 0],
    [v(0.1, 0.7, 0.3), v(0.1, 0.7, 0.3), 0],
    [v(0, 0, 0), v(1, 0, 0), 0],
  ])('%o to %o turns by %d degrees', (a, b, angle) => {
    expect(Tools.calcAngleA2B(a, b)).toBeCloseTo(angle);
  });

  it('turn in the plane and on the ground, without changing what was given', () => {
    const direction = v(2, 5, 0);
    expect(Tools.rotate(Math.PI / 2, p(2, 0)).y).toBeCloseTo(1);
    expect(Tools.rotateY(Math.PI / 2, direction).z).toBeCloseTo(1);
    expect(Tools.normalize(direction).length()).toBeCloseTo(1);
    expect(direction.toArray()).toEqual([2, 5, 0]);
  });

  it('a node looks away from a point, level', () => {
    const node = new Node3D();
    node.transform.position = v(1, 1, 1);
    Tools.forward(node.transform, v(1, 8, 5));
    expect(node.transform.forward.distanceTo(v(0, 0, -1))).toBeCloseTo(0);
  });
});

describe('a 3D scene', () => {
  useDrawing({ stage });
  const scene = new Scene3D();
  const camera = scene.addChild(new Camera());
  const box = scene.addChild(new Node3D());
  box.name = 'box';
  box.addComponent(BoxCollider);
  box.transform.position = v(0, 0, -5);
  stage.clientScaleX = stage.clientScaleY = 0.5;

  it('shows a world point where a ray through that stage point finds it', () => {
    const { outPos } = Tools.tranlateWorld3D2Screen(camera, v(0.3, 0.2, -4.5));
    const hit = Tools.castRayFromScreenPos(scene, camera, outPos!);
    expect(hit.succeeded).toBe(true);
    expect(hit.collider?.owner).toBe(box);
    expect(hit.point!.distanceTo(v(0.3, 0.2, -4.5))).toBeCloseTo(0);
    expect(Tools.tranlateWorld3D2Screen(null, v(0, 0, 0))).toEqual({ bSuccessful: false, outPos: null });
  });

  it('casts along directions and between points', () => {
    expect(Tools.castRayWithDirecton(scene, v(0, 0, 0), v(0, 0, -9))).toBe(box);
    expect(Tools.castRayWithDirecton(scene, v(0, 0, 0), v(0, 0, -9), 2)).toBeNull();
    expect(Tools.castRayFromTo(scene, v(0, 0, 0), v(0, 0, -4))).toBeNull();
    expect(Tools.castRayAllFromTo(scene, v(0, 0, 0), v(0, 0, -9))).toEqual([box]);
  });

  it('reports each press to its one check, until it is taken off or the scene ends', () => {
    scene.name = '1';
    const first = vi.fn();
    const second = vi.fn();
    const press = () => stage.event('press', { stageX: stage.width / 2, stageY: stage.height / 2 });
    Tools.active3dObjectRayCheck(scene, camera, (hit, at) => first(hit.collider?.owner.name, at.x));
    Tools.active3dObjectRayCheck(scene, camera, second);
    press();
    expect(first.mock.calls).toEqual([['box', stage.width / 2]]);
    Tools.unactive3dObjectRayCheck(scene);
    Tools.active3dObjectRayCheck(scene, camera, second);
    press();
    scene.destroy();
    press();
    expect(first).toHaveBeenCalledTimes(1);
    expect(second).toHaveBeenCalledTimes(1);
    expect(Tools.rayCheckInfo['1']).toBeNull();
  });
});

describe('weighted draws', () => {
  const { chance } = Tools;
  afterEach(() => {
    Tools.chance = chance;
  });

  it('give each row its share', () => {
    const rows = [{ weight: 0 }, { weight: 1 }, { weight: 3 }];
    const picks = (draw: () => object | null) =>
      [0, 0.2, 0.3, 0.999].map((share) => {
        Tools.chance = () => share;
        return rows.indexOf(draw() as (typeof rows)[0]);
      });
    expect(picks(() => Tools.calcWheelTarget(rows, 'weight'))).toEqual([1, 1, 2, 2]);
    expect(picks(() => Tools.RoundTableProbability(rows, 'weight'))).toEqual([1, 1, 2, 2]);
  });

  it('give nothing without weights', () => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
    expect(Tools.calcWheelTarget([{ weight: 1 }, {}] as { weight: number }[], 'weight')).toBeNull();
    expect(warn).toHaveBeenCalledWith('Tools.calcWheelTarget weight field not found! key=[weight]');
    warn.mockRestore();
    expect(Tools.calcWheelTarget([{ weight: 0 }], 'weight')).toBeNull();
    expect(Tools.RoundTableProbability({ a: null, b: { weight: 0 } }, 'weight')).toBeNull();
  });
});

it('tiles come in drawing order, found fast or by searching', () => {
  const tile = (x: number, y: number, right: number, top: number) => ({ x, y, right, top });
  const three = [tile(0, 0, 0, 0), tile(9, 9, 0, 0), tile(5, 5, 1, 1)];
  expect(Tools.sortTiles(three)).toEqual([three[0], three[2], three[1]]);
  for (let round = 0; round < 50; round++) {
    const tiles = Array.from({ length: 12 }, () => {
      const [x, y] = [Tools.random(0, 9), Tools.random(0, 9)];
      return tile(x, y, x + Tools.random(1, 4), y + Tools.random(1, 4));
    });
    expect(Tools.sortTiles(tiles)).toEqual(Tools._origin_sortTiles(tiles));
  }
});
