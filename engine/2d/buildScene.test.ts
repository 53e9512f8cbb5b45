/*
 * Builds small scenes from plain objects and checks the trees that come out: places, looks, filled
 * templates, scripts and warnings. The atlas map and the text styles are set once, before the
 * tests, and serve all of them. Warnings go to a spy in place of the console, so a test can ask
 * for none or for an exact number.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { registerClass, Script } from '../core';
import { buildScene, Image, Label, stage, useAtlasMap, useStyles, useTemplates } from './index';

useAtlasMap({
  atlases: {},
  frames: { 'ui/kit/btn.png': { width: 200, height: 90, slice: [0, 50, 0, 50] } },
});
useStyles({
  colours: { ink: '#5E2750' },
  text: { body: { font: 'Sans', size: 20, colour: '#123456', weight: 900 } },
});

const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
// Without this, the warnings of one test would count in the next, and both checks on the spy
// depend on the number.
afterEach(() => warn.mockClear());

it('builds pictures, texts and boxes at their places, again and again', () => {
  const file = {
    children: [
      {
        name: 'a',
        piece: 'btn',
        right: 20,
        top: 10,
        children: [{ text: 'hello', style: 'body', name: 'b' }],
      },
      { name: 'c', x: 5, w: 10, h: 10, anchor: 0.5, z: -1, visible: false },
    ],
  };
  // The same object is built twice to show that building neither uses up the file nor shares nodes
  // between scenes.
  const scenes = [buildScene(file), buildScene(file)];
  for (const scene of scenes) {
    expect(scene).toMatchObject({ width: stage.width, height: stage.height });
    const image = scene.getChildByName('a') as Image;
    expect(image).toBeInstanceOf(Image);
    // The data gives no size, so the atlas frame's 200 by 90 holds, and x is the stage's width
    // less 20 for the edge and 200 for the picture.
    expect(image).toMatchObject({ x: stage.width - 220, y: 10, width: 200, height: 90, ready: true });
    const label = image.getChildByName('b') as Label;
    expect(label).toBeInstanceOf(Label);
    expect(label).toMatchObject({ fontSize: 20, color: '#123456', bold: true });
    // An anchor of 0.5 on a width of 10 puts the pivot at 5.
    expect(scene.getChildByName('c')).toMatchObject({ pivotX: 5, zOrder: -1, visible: false });
  }
  expect(scenes[0].getChildAt(0)).not.toBe(scenes[1].getChildAt(0));
});

it('fills templates in: values, content, changed and dropped parts, members of the root', () => {
  useTemplates({
    frame: {
      params: { title: 'none', level: 1 },
      node: {
        w: 300,
        h: 100,
        children: [
          { part: 'title', text: 'the $title', x: '$level' as never },
          { part: 'close', piece: 'btn' },
          { name: 'inner', children: '$children' as never },
          { if: '$level', name: 'shown' },
        ],
      },
    },
  });
  // The level is 0 to show that a lone "$level" stays a number: as the text "0" it would count as
  // true, and the node "shown" would be kept.
  const scene = buildScene({
    children: [
      {
        use: 'frame',
        title: 'shop',
        level: 0,
        w: 400,
        name: 'root',
        parts: { title: { name: 'CC_labelTitle' }, close: null },
        children: [{ name: 'content' }],
      },
    ],
  });
  const root = scene.getChildAt(0)!;
  // The width of 400 given at the place of use replaces the template's 300, while the height of
  // 100 stays.
  expect(root).toMatchObject({ name: 'root', width: 400, height: 100 });
  expect(root.children.map((child) => child.name)).toEqual(['CC_labelTitle', 'inner']);
  expect(root.getChildAt(0)).toMatchObject({ text: 'the shop', x: 0 });
  expect(root.getChildAt(1)!.getChildAt(0)!.name).toBe('content');
  expect(warn).not.toHaveBeenCalled();
});

it('attaches scripts with their fields, and names what is wrong without failing', () => {
  class Layout extends Script {
    space = 0;
  }
  registerClass('Layout', Layout);
  // Four faults, each worth one warning: an unregistered script, a mask that no node is named
  // after, a missing template and an unknown type. All three nodes must be built all the same.
  const children = [
    { name: 'row', scripts: [{ class: 'Layout', space: 8 }, { class: 'Unknown' }] },
    { name: 'bar', mask: 'nobody', use: 'nothing' },
    { name: 'odd', type: 'Wheel' as never },
  ];
  const scene = buildScene({ children }, 'dialog/vTest');
  expect(scene.getChildAt(0)!.getScript(Layout)!.space).toBe(8);
  expect(scene.numChildren).toBe(3);
  const lines = warn.mock.calls.map(([line]) => line);
  expect(lines).toHaveLength(4);
  expect(lines.every((line) => line.startsWith('scene file dialog/vTest: '))).toBe(true);
});
