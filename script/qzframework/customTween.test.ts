/*
 * Runs chains and curved moves against the engine's real frame loop, stepping frames instead of
 * waiting, and reads the node or a log of callbacks afterwards. Property steps and waits run on
 * Tween, curves on a timer in game time, and the tests use that difference to let two of them
 * overlap on one node.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { Node2D } from '../../engine/2d';
import { frame, Tween } from '../../engine/core';
import { CustomTween } from './customTween';
import { Tools } from './tools';

const run = (milliseconds: number) => {
  // Steps at 60 frames a second: 100 ms are 6 frames.
  for (let i = 0; i < Math.round((milliseconds * 60) / 1000); i++) frame.step();
};

let parent: Node2D;
let node: Node2D;
beforeEach(() => {
  parent = new Node2D();
  node = parent.addChild(new Node2D());
});

describe('a chain', () => {
  it('runs its steps one after another, as many passes as told', () => {
    const log: string[] = [];
    const chain = CustomTween.to(node, { x: 10 }, 100)
      .callback(() => log.push(`there ${node.x}`))
      .from({ x: 50 }, 100)
      .delayTime(200)
      .callback(() => log.push('end'));
    chain.start(2);
    run(300);
    // One pass takes 100 + 100 + 200 ms, so after 300 ms the wait is still running.
    expect(log).toEqual(['there 10']);
    run(2000);
    expect(log).toEqual(['there 10', 'end', 'there 10', 'end']);
    // `from` starts at 50 and returns to the value the node had, which is why both passes log 10.
    expect(node.x).toBe(10);
  });

  it('repeats the steps so far, and goes on with the rest', () => {
    const log: string[] = [];
    const say = (text: string) => () => void log.push(text);
    const chain = new CustomTween(node).callback(say('a')).callback(say('b'));
    chain.repeat(3).callback(say('c')).start();
    // Callback steps finish at once, so the whole chain runs inside start() without a frame.
    expect(log.join('')).toBe('abababc');
  });

  it('ends in silence when its target dies or another tween takes it over', () => {
    const end = vi.fn();
    CustomTween.to(node, { x: 10 }, 100).callback(end).start();
    run(50);
    // The new tween replaces the running one, whose `done` then never comes, so the chain stays
    // where it is.
    Tween.to(node, { y: 5 }, 100);
    run(500);
    CustomTween.delayTime(node, 100).callback(end).start(0);
    // next() refuses a dead target, which ends even a chain started for ever.
    node.destroy();
    run(500);
    expect(end).not.toHaveBeenCalled();
  });

  it('lets the running step end when stopped, and can be built and started anew meanwhile', () => {
    const end = vi.fn();
    const chain = CustomTween.bezierCurveMotion({ x: 0, y: 0 }, { x: 5, y: 0 }, { x: 9, y: 0 }, node, 200);
    chain.callback(end).start(0);
    run(100);
    chain.stop();
    // The curve is still under way on its timer and calls `done` later, at x 9. That call carries
    // the old run number and is ignored; otherwise it would skip the new wait of 1000 ms.
    chain.delayTime(1000).callback(end).start();
    run(500);
    expect(node.x).toBe(9);
    expect(end).not.toHaveBeenCalled();
    run(1000);
    expect(end).toHaveBeenCalledOnce();
  });

  it('tells a number ramp, the end value last', () => {
    const values: number[] = [];
    CustomTween.actionFloat(node, 5, 1, 100, (value) => values.push(value)).start();
    run(500);
    expect(values[0]).toBeGreaterThan(4);
    expect(values.at(-1)).toBe(1);
    // 100 ms are six frames, with one value told in each.
    expect(values.length).toBe(6);
  });
});

describe('moves on a curve', () => {
  it('go through stage points, in game time, equally long on each pass', () => {
    // Stage x 100 to 200 becomes 0 to 100 inside the parent.
    parent.pos(100, 0);
    const stops: number[] = [];
    CustomTween.bezierCurveMotion({ x: 100, y: 0 }, { x: 150, y: 80 }, { x: 200, y: 0 }, node, 500, true)
      .callback(() => stops.push(frame.steps))
      .start(2);
    const start = frame.steps;
    run(250);
    // Halfway, x is 0.5 * 50 + 0.25 * 100 = 50 and y is 0.5 * 80 = 40. The negative precisions
    // allow 5 and about 1.6 of error.
    expect(node.x).toBeCloseTo(50, -1);
    expect(node.y).toBeCloseTo(40, -0.5);
    // The curve counts game time, so it stands still while the scale is 0. The scale is shared and
    // has to go back to 1.
    Tools.timeScale = 0;
    run(1000);
    expect(stops).toEqual([]);
    Tools.timeScale = 1;
    run(1000);
    // The first pass took 60 frames more, the second during which time stood still.
    expect(stops[0] - start - 60).toBe(stops[1] - stops[0]);
    expect(node).toMatchObject({ x: 100, y: 0 });
  });

  it('an icon jumps to a stage point and shrinks on the way', () => {
    parent.pos(-100, 0);
    const end = vi.fn();
    CustomTween.jumpTo(node, { x: 0, y: 50 }, 0.5, 300, end);
    run(150);
    // The goal is (100, 50) in the parent and the control point's y is 25 - 400 = -375, so halfway
    // y is about -175.
    expect(node.y).toBeLessThan(-100);
    run(300);
    expect(node).toMatchObject({ x: 100, y: 50, scaleX: 0.5 });
    expect(end).toHaveBeenCalledOnce();
  });
});

it('a heart beats around the scale that the node has', () => {
  node.scale(2);
  CustomTween.heartBeat(node);
  const scales: number[] = [];
  // A beat lasts 1750 ms, or 105 frames; three show that the scale does not creep.
  for (let i = 0; i < 105 * 3; i++) {
    frame.step();
    scales.push(node.scaleX);
  }
  // The higher beat is 1.15 times the starting scale of 2.
  expect(Math.max(...scales)).toBeCloseTo(2.3);
  expect(Math.min(...scales)).toBe(2);
});
