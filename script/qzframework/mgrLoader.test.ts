import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Label, List, Node2D, Texture2D } from '../../engine/2d';
import { Node3D, Scene3D } from '../../engine/3d';
import { frame, loader } from '../../engine/core';
import { mgrCfg } from './cfg/mgrCfg';
import { useDrawing } from './drawing';
import { mgrLoader } from './mgrLoader';
import { PoolManager } from './poolManager';
import { Tools } from './tools';

interface Request {
  url: string;
  type: string;
  done: (resource: unknown) => void;
}

let requests: Request[];
/** Answers the oldest request. */
const answer = (resource: unknown) => requests.shift()!.done(resource);
const seconds = (count: number) => {
  for (let i = 0; i < count * 60; i++) frame.step();
};

beforeEach(() => {
  requests = [];
  useDrawing({ Node3D, Scene3D, root3D: new Node3D() });
  vi.spyOn(loader, 'load').mockImplementation((url, type, done) => {
    requests.push({ url, type, done: done! });
  });
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(console, 'log').mockImplementation(() => {});
  mgrLoader.allRess.clear();
  mgrCfg.allDbs['model_db'] = {
    hat: { id: 'hat', modelPath: 'res/model/', modelName: 'hat' },
    shoe: { id: 'shoe', modelPath: 'res/model/', modelName: 'shoe' },
  };
  mgrCfg.allDbs['scene_db'] = { room: { id: 'room', scenePath: 'res/scene/', sceneName: 'room' } };
  mgrCfg.allDbs['animation_db'] = { idle: { id: 'idle', path: 'res/anim/idle.lani' } };
});
afterEach(() => vi.restoreAllMocks());

describe('models', () => {
  it('are loaded once, answered at once after that, and copied', () => {
    const loaded = vi.fn();
    mgrLoader.loadModeWithModeId('hat', loaded, {});
    expect(requests[0]).toMatchObject({ url: 'res/model/hat.lh', type: 'model' });
    answer(new Node3D());
    mgrLoader.loadModeWithModeId('hat', loaded, {});
    expect(loaded.mock.calls).toEqual([[true], [true]]);
    const copy = mgrLoader.getModeWithModeId('hat');
    expect(copy.__modelId).toBe('hat');
    expect(copy).not.toBe(mgrLoader.getModeWithModeId('hat'));
  });

  it('that no table names answer false and give an empty node', () => {
    const loaded = vi.fn();
    mgrLoader.loadModeWithModeId('nothing', loaded, {});
    expect(loaded).toHaveBeenCalledExactlyOnceWith(false);
    expect(console.warn).toHaveBeenCalledWith('[error]:找不到模型配置:nothing');
    expect(mgrLoader.getModeWithModeId('nothing').__modelId).toBeUndefined();
  });

  it('are asked for again after failures, less and less often', () => {
    const caller = { destroyed: false };
    mgrLoader.loadModeWithModeId('hat', vi.fn(), caller);
    const times: number[] = [];
    for (let step = 0; step < 60 * 20; step++) {
      if (requests.length > 0) {
        times.push(step / 60);
        answer(null);
      }
      frame.step();
    }
    expect(times.length).toBeLessThan(16);
    expect(times[1]).toBeLessThan(0.1);
    expect(times.at(-1)! - times.at(-2)!).toBeCloseTo(3, 1);
    seconds(3);
    caller.destroyed = true;
    answer(null);
    seconds(4);
    expect(requests).toEqual([]);
  });

  it('stay for others when the one who asked is gone', () => {
    const loaded = vi.fn();
    const view = new Node2D();
    mgrLoader.loadModeWithModeId('hat', loaded, view);
    answer(new Node3D());
    expect(loaded).not.toHaveBeenCalled();
    expect(mgrLoader.isLoadedWithModelId('hat')).toBe(true);
    mgrLoader.loadModeWithModeId('shoe', loaded, view);
    answer(null);
    seconds(5);
    expect(requests).toEqual([]);
  });

  it('and clips load together; unknown ids do not hold up the rest', () => {
    const done = vi.fn();
    mgrLoader.batchLoadResources(['hat', 'nothing'], ['idle', 'nothing'], done);
    expect(requests.map(({ type }) => type)).toEqual(['model', 'clip']);
    answer(new Node3D());
    expect(done).not.toHaveBeenCalled();
    answer(null);
    expect(done).toHaveBeenCalledOnce();
  });
});

it('each load of a 3D scene gives a scene of its own', () => {
  const template = new Node3D();
  template.addChild(new Node3D()).name = 'floor';
  const scenes: Scene3D[] = [];
  for (let i = 0; i < 2; i++) {
    mgrLoader.Load3dScene('room', (scene) => scenes.push(scene), {});
    answer(template);
  }
  mgrLoader.Load3dScene('nothing', (scene) => scenes.push(scene), {});
  expect(scenes.map((scene) => scene.root.children.map(({ name }) => name))).toEqual([['floor'], ['floor']]);
});

describe('2D resources', () => {
  it.each([
    ['scene/vDanceScene', 'prefab', 'res/scene/vDanceScene.json', 'json'],
    ['res/cfg/a.json', 'json', 'res/cfg/a.json', 'json'],
    ['ui/x.png', 'texture', 'res/ui/x.png', 'texture'],
    ['x.png', 'texture', 'res/x.png', 'texture'],
    ['https://a.b/x.png', 'texture', 'https://a.b/x.png', 'texture'],
  ] as const)('%s is found', (url, kind, path, type) => {
    mgrLoader.Load2dRes(url, kind, {}, vi.fn());
    expect(requests[0]).toMatchObject({ url: path, type });
  });

  it('are asked for again while the caller is there', () => {
    const arrived = vi.fn();
    const caller = { destroyed: false };
    mgrLoader.Load2dRes('a', 'json', caller, arrived);
    answer(null);
    seconds(0.25);
    expect(requests.length).toBe(0);
    seconds(0.1);
    answer([]);
    expect(arrived).toHaveBeenCalledExactlyOnceWith([]);
    mgrLoader.Load2dRes('a', 'json', caller, arrived);
    caller.destroyed = true;
    answer({});
    mgrLoader.Load2dRes('a', 'json', null, arrived);
    answer({});
    expect(arrived).toHaveBeenCalledOnce();
  });

  it('of a reused sprite: the picture asked for last is shown, whichever comes first', () => {
    const sprite = new Node2D().size(30, 30);
    const shown = vi.spyOn(sprite.graphics, 'texture');
    const [old, last] = [1, 2].map((side) =>
      Texture2D.fromPixels(new Uint8Array(side * side * 4), side, side),
    );
    const done = vi.fn();
    Tools.loadImg(sprite, 'old.png');
    Tools.loadImg(sprite, 'last.png', true, done);
    requests[1].done(last);
    requests[0].done(old);
    expect(shown.mock.calls).toEqual([[last, 0, 0, 2, 2]]);
    Tools.loadImg(sprite, '', false, done);
    expect(done).toHaveBeenCalledTimes(2);
  });

  it.each([
    ['of a list’s cell goes as soon as it is asked for another one', new List(), 1],
    ['elsewhere stays until the next one is there', new Node2D(), 0],
  ])('a picture %s', (_, parent, clearings) => {
    const sprite = parent.addChild(new Node2D()).addChild(new Node2D());
    const clear = vi.spyOn(sprite.graphics, 'clear');
    Tools.loadImg(sprite, 'next.png');
    expect(clear).toHaveBeenCalledTimes(clearings);
  });

  it('a font is put on the label when it has come', () => {
    const label = new Label();
    label.text = '12';
    mgrLoader.loadFont('digits', label);
    expect(requests[0].url).toBe('res/font/digits.fnt');
    answer({});
    expect(label).toMatchObject({ font: 'digits', text: '12' });
    mgrLoader.loadFont('digits', new Label());
    expect(requests).toEqual([]);
  });
});

it('remote pictures come one at a time; a failing one goes to the end', () => {
  const shown: string[] = [];
  for (const url of ['http://a', 'http://b']) {
    mgrLoader.RemoteResLoadQueue.push({ url, callback: () => shown.push(url) });
  }
  mgrLoader.processRemoteResLoad();
  mgrLoader.processRemoteResLoad();
  expect(requests.map(({ url }) => url)).toEqual(['http://a']);
  answer(null);
  for (let i = 0; i < 2; i++) {
    mgrLoader.processRemoteResLoad();
    answer(new Texture2D());
  }
  expect(shown).toEqual(['http://b', 'http://a']);
  expect(mgrLoader.RemoteResLoadQueue).toEqual([]);
});

it('lists the files that the data of a model names', () => {
  const data = { props: { mesh: 'a.lm', material: null }, child: [{ path: 'b.png', x: 'c' }], clipPath: 'd' };
  expect(mgrLoader.findAllResources(data)).toEqual(['a.lm', 'b.png', 'd']);
});

describe('the pool', () => {
  let Pool: PoolManager;
  beforeEach(() => {
    Pool = new PoolManager();
  });
  const load = (id: string) => {
    mgrLoader.loadModeWithModeId(id, vi.fn(), {});
    answer(new Node3D());
  };

  it('hands copies out in the order in which they came back, rotated as they were', () => {
    load('hat');
    const [a, b] = [Pool.getModel('hat'), Pool.getModel('hat')];
    const scene = new Node3D();
    scene.addChild(b).transform.localRotationEuler = { x: 0, y: 90, z: 0 };
    b.transform.setLocalPosition(1, 2, 3);
    b.transform.setLocalScale(2);
    Pool.recoverModel(b);
    Pool.recoverModel(b);
    Pool.recoverModel(a);
    Pool.recoverModel(new Node3D());
    expect(scene.numChildren).toBe(0);
    expect(Pool.getAllocCount('hat')).toBe(2);
    const again = Pool.getModel('hat');
    expect(again).toBe(b);
    expect(Pool.getModel('hat')).toBe(a);
    expect(again.transform.localPosition.toArray()).toEqual([0, 0, 0]);
    expect(again.transform.localScale.toArray()).toEqual([1, 1, 1]);
    expect(again.transform.localRotationEuler.y).toBeCloseTo(90);
  });

  it('does not take a copy from its new user for an old one', () => {
    load('shoe');
    const model = Pool.getModel('shoe');
    const use = Pool.useOf(model);
    Pool.recoverModel(model);
    const scene = new Node3D();
    scene.addChild(Pool.getModel('shoe'));
    Pool.recoverModel(model, use);
    expect(model.parent).toBe(scene);
    Pool.recoverModel(model);
  });

  it('clears what is all at home, and what nobody asked for in a while', () => {
    load('hat');
    load('shoe');
    const hat = Pool.getModel('hat');
    Pool.recoverModel(Pool.getModel('shoe'));
    Pool.clearAll();
    expect([Pool.isHaveClone('hat'), Pool.isHaveClone('shoe')]).toEqual([true, false]);
    Pool.recoverModel(hat);
    Pool.autoRelease();
    expect(hat.destroyed).toBe(false);
    Tools.gameRuingTime += 100;
    Pool.autoRelease();
    expect(hat.destroyed).toBe(true);
    expect(Pool.getAllocCount('hat')).toBe(0);
  });

  it('shows a model for half a second, the first time only', () => {
    load('hat');
    const done = vi.fn();
    Pool.preAllocModel('hat', 1, done);
    seconds(0.4);
    expect(done).not.toHaveBeenCalled();
    seconds(0.2);
    Pool.preAllocModel('hat', 1, done);
    expect(done).toHaveBeenCalledTimes(2);
  });
});
