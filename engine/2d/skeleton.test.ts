import { expect, it } from 'vitest';
import { frame } from '../core';
import { Skeleton2D, type SkeletonFile, stage } from './index';
import { skeletonFault, valueAt } from './skeletonFile';

const butterfly: SkeletonFile = {
  parts: [
    { name: 'body', skin: 'ui/body.png', x: 10 },
    { name: 'wing', parent: 'body', skin: 'ui/wing.png', rotation: 5 },
  ],
  skins: { blue: { wing: 'ui/blue.png' } },
  clips: {
    fly: {
      ms: 1000,
      tracks: {
        wing: {
          rotation: [
            [0, 0, 'linear'],
            [1000, 90],
          ],
          scaleX: [[0, 0.5]],
        },
      },
    },
  },
};

it('finds values between keys: softly, in a straight line, or held', () => {
  expect(
    valueAt(
      [
        [0, 0],
        [100, 10],
      ],
      25,
    ),
  ).toBeCloseTo(1.46, 1);
  expect(
    valueAt(
      [
        [0, 0, 'linear'],
        [100, 10],
      ],
      25,
    ),
  ).toBe(2.5);
  expect(
    valueAt(
      [
        [0, 3, 'hold'],
        [100, 10],
      ],
      99,
    ),
  ).toBe(3);
  expect(
    valueAt(
      [
        [50, 3],
        [100, 10],
      ],
      0,
    ),
  ).toBe(3);
  expect(
    valueAt(
      [
        [50, 3],
        [100, 10],
      ],
      200,
    ),
  ).toBe(10);
});

it('names what is wrong with a file', () => {
  expect(skeletonFault(butterfly)).toBeNull();
  expect(skeletonFault({} as never)).toContain('no parts');
  expect(skeletonFault({ parts: [{ name: 'a', parent: 'b' }], clips: {} })).toContain('"b"');
  expect(skeletonFault({ parts: [], clips: { x: { ms: 1, tracks: { arm: {} } } } })).toContain('"arm"');
});

it('plays what was asked for before its file came, once or in a loop, at its rate', () => {
  const figure = stage.root.addChild(new Skeleton2D());
  let ends = 0;
  figure.on('end', figure, () => ends++);
  figure.play('fly', false);
  figure.data = butterfly;
  const wing = figure.getChildByName('body')!.getChildByName('wing')!;
  for (let i = 0; i < 30; i++) frame.step();
  expect(wing.rotation).toBeCloseTo(50);
  expect(wing.scaleX).toBe(0.5);
  for (let i = 0; i < 60; i++) frame.step();
  expect(wing.rotation).toBeCloseTo(95);
  expect(ends).toBe(1);

  figure.rate = 2;
  figure.play('fly');
  for (let i = 0; i < 45; i++) frame.step();
  expect(wing.rotation).toBeCloseTo(50);
  expect([figure.duration('fly'), figure.duration('swim')]).toEqual([1000, 0]);
  figure.showSkin('blue');
  expect(wing.getChildAt(0)).toMatchObject({ skin: 'ui/blue.png' });
  figure.destroy();
  frame.step();
});
