/*
 * Hangs a bare ViewBase on the stage and steps the frame clock by hand, so that effects, link
 * points, light maps and trails can be followed without real waiting. The model table knows one
 * id, `fire`, whose resource already lies in the loader's map, and the tests count on its callback
 * having run when the add call returns. Both 3D scenes go into `nodeResource`, which is therefore
 * set before a test begins.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Node2D, stage, type Texture2D } from '../../../engine/2d';
import { Camera, DirectionLight, Node3D, Scene3D, SpotLight, TrailRenderer } from '../../../engine/3d';
import { frame } from '../../../engine/core';
import { mgrCfg } from '../cfg/mgrCfg';
import { useDrawing } from '../drawing';
import { mgrLoader } from '../mgrLoader';
import { ViewBase } from './viewBase';

const run = (steps: number) => {
  for (let i = 0; i < steps; i++) frame.step();
};

let view: ViewBase;
beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  useDrawing({ stage, Node2D, Node3D, Scene3D, Camera, DirectionLight, SpotLight, TrailRenderer });
  mgrCfg.allDbs.model_db = { fire: { id: 'fire', modelPath: 'm/', modelName: 'fire' } };
  mgrLoader.allRess.set('m/fire.lh', { res: new Node3D() });
  view = stage.root.addChild(new ViewBase());
  view.nodeResource = view.addChild(new Node2D()).size(200, 100);
});
afterEach(() => {
  view.destroy();
  vi.restoreAllMocks();
});

const button = () => view.nodeResource!.addChild(new Node2D()).pos(50, 20).size(40, 40);
/**
 * Picks the pool's copies out by their id, since the camera is a child of the same root. The front
 * scene must have been made before this is called.
 */
const shown = () => view.scene3DFront!.root.children.filter((node) => node.__modelId === 'fire');

it('an effect follows its node, and goes home when the node is hidden', () => {
  const node = button();
  let model!: Node3D;
  view.add3DEffectAtFront('fire', node, 0, 2, (made) => {
    model = made;
  });
  const before = model.transform.position.x;
  node.x = 150;
  node.scaleX = 3;
  run(2);
  expect(model.transform.position.x).toBeGreaterThan(before);
  // The node's own scale is multiplied by the effect's: 3 * 2 = 6 across and 1 * 2 = 2 down, while
  // depth takes the effect's 2 alone.
  expect(model.transform.localScale.toArray()).toEqual([6, 2, 2]);
  // No alpha only switches the model off and it stays glued; `visible = false` ends the effect and
  // sends the copy home.
  node.alpha = 0;
  run(2);
  expect(model.active).toBe(false);
  expect(shown()).toHaveLength(1);
  node.visible = false;
  run(2);
  expect(shown()).toEqual([]);
  // The next one is the same copy, and can be seen.
  view.add3DEffectAtFront('fire', { x: 10, y: 10 }, 0, 1, (made) => {
    expect(made).toBe(model);
    expect(made.active).toBe(true);
  });
});

it('an effect goes home after its time, unless it is somebody else by then', () => {
  // The first use is to end after 0.1 s but is sent home by hand, and the same copy is taken again
  // for 0.5 s. The first timer still fires within the ten steps, yet it carries the old use
  // number, so the copy stays until its second time is up.
  view.add3DEffectAtBack('fire', 0.1);
  const [model] = view.scene3DBack!.root.children.filter((node) => node.__modelId === 'fire');
  mgrLoader.Pool.recoverModel(model);
  view.add3DEffectAtBack('fire', 0.5);
  run(10);
  expect(model.parent).toBe(view.scene3DBack!.root);
  run(30);
  expect(model.parent).toBeNull();
});

it('a view that closes gives back its copies and ends its scenes', () => {
  view.add3DEffectAtFront('fire', { x: 0, y: 0 });
  const own = new Node3D();
  view.add3DEffectAtBack(own);
  const hand = own.addChild(new Node3D());
  hand.name = 'hand';
  const fan = mgrLoader.Pool.getModel('fire');
  view.link2Node(own, fan, 'hand');
  expect(fan.parent).toBe(hand);
  const { scene3DFront } = view;
  const [copy] = shown();
  view.clearFrontScene();
  expect(scene3DFront!.root.children).toEqual([view.cameraFront]);
  // Linked models and pooled copies leave before the scenes are destroyed, so `fan` and `copy`
  // survive, while `own`, which is nobody's copy, ends with its scene.
  view.destroy();
  expect(copy.destroyed).toBe(false);
  expect(fan.destroyed).toBe(false);
  expect(fan.parent).toBeNull();
  expect(own.destroyed).toBe(true);
  expect(scene3DFront!.destroyed).toBe(true);
});

it('light maps are set in the order of their paths, whatever comes first', () => {
  mgrCfg.allDbs.light_map = { one: { path: 'b' }, two: { path: 'a' } };
  const arrive: Record<string, () => void> = {};
  vi.spyOn(mgrLoader, 'Load2dRes').mockImplementation((path, _type, _caller, callback) => {
    arrive[path] = () => callback({ url: path });
  });
  // Light maps do not make the back scene themselves; without one the loaded textures would be
  // dropped.
  view.initScene3DBack();
  view.setSceneBackLightMap(['one', 'two']);
  arrive.b();
  arrive.a();
  expect(view.scene3DBack!.lightmaps.map((map) => (map as Texture2D).url)).toEqual(['a', 'b']);
});

it('a trail that is cleared twice in a moment gets its own time back', () => {
  const model = new Node3D();
  const trail = model.addChild(new Node3D()).addComponent(TrailRenderer);
  trail.time = 0.7;
  view.resetTrail(model);
  run(2);
  // The trail's time is 0 by now. The second call has to take the 0.7 remembered by the first, or
  // the trail would stay off for good.
  view.resetTrail(model);
  expect(trail.time).toBe(0);
  run(8);
  expect(trail.time).toBe(0.7);
});
