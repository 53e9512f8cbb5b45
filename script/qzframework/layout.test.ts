import { beforeEach, describe, expect, it } from 'vitest';
import { Node2D, stage } from '../../engine/2d';
import { frame } from '../../engine/core';
import { CustomLayout } from './component/CustomLayout';
import { useDrawing } from './drawing';
import { Layout } from './layout';
import { Tools } from './tools';

const newNode = (width: number, height: number, parent: Node2D = stage.root) =>
  parent.addChild(new Node2D()).size(width, height);

beforeEach(() => {
  useDrawing({ stage });
  stage.root.size(768, 1280);
  for (const child of [...stage.root.children]) child.destroy();
});

describe('Layout.widget', () => {
  it.each([
    [0, 64],
    [1, 1216],
    [20, 84],
    [400, 400],
    [500, 436],
    [1280, 1216],
  ])('on a tall stage, v %d comes to %d', (v, y) => {
    const node = newNode(100, 40);
    Layout.widget(0.5, v, node, { x: 0.5, y: 0.5 });
    expect(node.localToStage({ x: 50, y: 20 })).toEqual({ x: 384, y: expect.closeTo(y) });
  });

  it('knows no band on a short stage, nor within another parent', () => {
    const panel = newNode(200, 1280).pos(10, 0);
    const inPanel = newNode(100, 40, panel);
    Layout.widget(1, 1, inPanel, { x: 1, y: 1 }, panel);
    expect(inPanel.localToStage({ x: 100, y: 40 })).toEqual({ x: 210, y: 1280 });
    stage.root.size(576, 1024);
    const node = newNode(100, 40);
    Layout.widget(0, 1, node, { x: 0, y: 1 });
    expect(node).toMatchObject({ x: 0, y: 984 });
  });

  it('puts the corner in place whatever the pivot, sets the anchor, and keeps x or y where told', () => {
    stage.root.size(576, 1024);
    const node = newNode(100, 40);
    node.pivotX = 50;
    node.pivotY = 20;
    Layout.widget(0, 0, node);
    expect(node).toMatchObject({ x: 50, y: 20, anchorX: 0.5, anchorY: 0.5 });
    Layout.widget(-1, 0.5, node);
    expect(node).toMatchObject({ x: 50, y: 532 });
    const empty = newNode(0, 0);
    Layout.widget(0.5, 0.5, empty, { x: 0.5, y: 0.5 });
    expect(empty).toMatchObject({ x: 288, y: 512 });
  });
});

describe('rows and columns', () => {
  it('centre their visible children and close gaps by themselves', () => {
    const row = newNode(400, 50);
    const children = [newNode(100, 50, row), newNode(100, 50, row), newNode(100, 50, row)];
    Tools.layoutH(row);
    expect(children.map((child) => child.x)).toEqual([42, 150, 258]);
    row.addScript(CustomLayout, { space: 0 });
    children[1].visible = false;
    frame.step();
    expect([children[0].x, children[2].x]).toEqual([100, 200]);
  });

  it('begin at the anchor, with pivots and scales', () => {
    const column = newNode(50, 400);
    const first = newNode(10, 100, column).scale(0.5);
    first.pivotY = 40;
    const second = newNode(10, 100, column);
    Tools.layoutV(column, 10, 0);
    expect([first.y, second.y]).toEqual([20, 60]);
    Tools.layoutH(column, 0, 1, false);
    expect([first.x, second.x]).toEqual([50, 60]);
  });
});

it('centres a box in its parent and tests points against it', () => {
  const parent = newNode(200, 100);
  const node = newNode(50, 20, parent);
  node.pivotX = 10;
  Tools.center(node);
  expect(node).toMatchObject({ x: 85, y: 40 });
  Tools.hPersent(node);
  expect(node.x).toBe(100);
  expect(Tools.isContain(node, { x: 90, y: 50 })).toBe(false);
  expect(Tools.isContain(node, { x: 91, y: 50 })).toBe(true);
  Tools.widget(0.5, 0.5, node);
  expect(node).toMatchObject({ x: 384, y: 640 });
});

describe('touches', () => {
  const pointer = (stageX = 0, stageY = 0) => ({ id: 0, stageX, stageY });
  const kindOf = (touch: object) =>
    Object.entries(touch)
      .filter(([, value]) => value === true)
      .map(([name]) => name)
      .join();

  it('report begin, moves, then end or cancel, to all who registered', () => {
    const node = newNode(10, 10);
    const log: string[] = [];
    Tools.registerTouchHander(node, (touch) => log.push(kindOf(touch)));
    for (const name of ['move', 'press', 'move', 'release', 'click', 'move']) node.event(name, pointer());
    expect(log.splice(0)).toEqual(['isBegin', 'isMove', 'isEnd', 'isClick']);
    Tools.registerTouchHander(node, (touch) => log.push(`2 ${kindOf(touch)}`));
    for (const name of ['press', 'out', 'move', 'release']) node.event(name, pointer());
    expect(log.splice(0)).toEqual(['isBegin', '2 isBegin', 'isCancel', '2 isCancel']);
    Tools.unRegisterTouchHander(node);
    node.event('press', pointer());
    expect(log).toEqual([]);
  });

  it('drag the knob of a slider within its bounds', () => {
    const slider = newNode(200, 20).pos(100, 0);
    const knob = newNode(10, 10, slider);
    const label = newNode(10, 10, slider) as Node2D & { text: string };
    const values: (string | number)[] = [];
    Tools.registerAsHSlider(slider, 1, 'v: ', (value) => values.push(value), 2);
    expect(knob.x).toBe(100);
    expect(label.text).toBe('v: 1');
    slider.event('press', pointer(150, 5));
    slider.event('move', pointer(900, 5));
    slider.event('release', pointer(100, 5));
    expect(values).toEqual([1, '0.500', '2.000']);
    expect(knob.x).toBe(200);
    expect(knob.y).toBe(10);
    expect(label.text).toBe('v: 2.000');
  });
});
