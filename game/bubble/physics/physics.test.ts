/*
 * Checks the bubble physics in three layers: the geometry of colliders, single steps of one ball,
 * and the manager that moves a whole world. The first two call `distance`, `calcNormalDir` and
 * `tryUpdate` directly, with contacts handed in by the test. The last steps real frames and
 * listens for collision messages. Places and speeds have y pointing down, so a floor pushes
 * towards negative y.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { Node2D } from '../../../engine/2d';
import { frame } from '../../../engine/core';
import { MsgHandler, toolsState } from '../../../script/qzframework';
import { ColliderBase, ColliderBox, ColliderCircular } from './colliders';
import { Physics2dManager } from './physics2dManager';
import { RigibodyCircular } from './rigibodyCircular';
import { type Vector, vector } from './vector';

/**
 * The pivot is put in the middle because colliders and bodies take the node's position for their
 * centre.
 */
const node = (x: number, y: number, width: number, height = width) => {
  const made = new Node2D().size(width, height).pos(x, y);
  made.anchorX = made.anchorY = 0.5;
  return made;
};
const bodyAt = (x: number, y: number, radius = 20) => {
  const body = node(x, y, radius * 2).addScript(RigibodyCircular);
  // No frame runs here to start the script, and without `onStart` the radius would stay 0.
  body.onStart();
  return body;
};
/** A collider that only says where it pushes. */
const surface = (x: number, y: number, elasticity = 1) => {
  const collider = new ColliderBase();
  collider.elasticity = elasticity;
  collider.calcNormalDir = () => vector(x, y);
  return collider;
};
const near = (actual: Vector, x: number, y: number) => {
  expect(actual.x).toBeCloseTo(x, 2);
  expect(actual.y).toBeCloseTo(y, 2);
};

describe('colliders', () => {
  test('a circle is as far as its edge', () => {
    const collider = node(100, 100, 60).addScript(ColliderCircular);
    const body = bodyAt(150, 100);
    // The centres are 50 apart, and the radii of 30 and 20 use that up. The normal keeps its
    // length of 50, since callers normalise it themselves where they need to.
    expect(collider.distance(body)).toBe(0);
    expect(collider.calcNormalDir(body)).toEqual(vector(50, 0));
  });

  // The box spans x 150 to 250 and y 290 to 310, and the ball's radius is 20. Below, 340 - 310 -
  // 20 leaves 10. Off the corner at (250, 310) the way is 28.28, which leaves 8.28. Beside it the
  // nearer corner is 31.62 away, which leaves 11.62. Inside, no edge is crossed and the gap is 0.
  test.each([
    ['below', 200, 340, 10],
    ['in contact', 200, 330, 0],
    ['off a corner', 270, 330, 8.28],
    ['beside, where the corner counts', 280, 300, 11.62],
    ['inside', 200, 300, 0],
  ])('a box and a body %s', (_where, x, y, gap) => {
    const parent = new Node2D().pos(70, 30);
    const box = parent.addChild(node(200, 300, 100, 20)).addScript(ColliderBox);
    const body = bodyAt(x, y);
    expect(box.distance(body)).toBeCloseTo(gap, 2);
    if (x === 200) expect(box.calcNormalDir(body)).toEqual(vector(0, 1));
    // Edges run from the top left corner: top, right, bottom, left. Index 2 is the bottom one.
    if (y === 340) expect(box.getFourLines().indexOf(box.getCrossLine(body)!)).toBe(2);
  });

  test('a box turns with its node', () => {
    const box = new Node2D().addChild(node(200, 300, 100, 20));
    box.rotation = 45;
    const collider = box.addScript(ColliderBox);
    // The body lies at a right angle to the long side of the turned box, so half the box's height,
    // 10, and the radius, 20, come off the way between the centres.
    const body = bodyAt(200 + 40, 300 - 40);
    expect(collider.distance(body)).toBeCloseTo(Math.hypot(40, 40) - 10 - 20, 2);
    const { x, y } = collider.calcNormalDir(body);
    expect(Math.sign(x)).toBe(1);
    expect(x + y).toBeCloseTo(0, 5);
  });
});

describe('a ball', () => {
  test('falls', () => {
    const body = bodyAt(0, 0);
    body.tryUpdate([], [], 0.01);
    // Speed changes before place: 1960 * 0.01 gives 19.6, and the ball moves by that new speed,
    // 0.196.
    near(body.speed, 0, 19.6);
    near(body.pos, 0, 0.196);
  });

  // At a slant the speed is 424.26 and each part has a share of 0.7071. That gives 300, which is
  // multiplied by the share once more: 212.13. The spin comes from the 300: 300 / 20 is 15
  // radians, or 859.44 degrees. The soft circle halves 200 by elasticity and again by loss, down
  // to 50.
  test.each([
    ['straight down', [0, 500], surface(0, -1), 0.2, [0, -400], 0],
    ['at a slant, which costs speed', [300, 300], surface(0, -1), 0, [212.13, -212.13], 859.44],
    ['into a soft circle', [-200, 0], surface(50, 0, 0.5), 0.5, [50, 0], 0],
    ['between walls that cancel out', [300, 0], surface(0, 0), 0, [0, 0], 0],
  ] as const)('bounces %s', (_how, [x, y], collider, loss, [newX, newY], spin) => {
    const body = bodyAt(0, 0);
    // A bounce is followed by a roll in the same step; without weight the roll adds nothing to the
    // speed.
    body.g = 0;
    body.speed = vector(x, y);
    body.momentumLossFactorVertical = body.momentumLossFactorHorizontal = loss;
    body.tryUpdate([collider], [], 0.01);
    near(body.speed, newX, newY);
    expect(body.rotateSpeed).toBeCloseTo(spin, 1);
  });

  // One step of weight is 1960 / 300 = 6.53. A slope of 45 degrees lets 0.7071 of it through, 4.62
  // along the slope or 3.27 on each axis. Under a ceiling all of it pulls down, and the spin is
  // negative because that way has no part to the right.
  test.each([
    ['right', [surface(1, -1)], [3.27, 3.27], 13.23],
    ['left', [surface(-1, -1)], [-3.27, 3.27], -13.23],
    ['nowhere on a flat floor', [surface(0, -1)], [0, 0], 0],
    ['nowhere when it is wedged', [surface(1, -1), surface(-1, -1)], [0, 0], 0],
    ['down from a ceiling', [surface(0, 1)], [0, 6.53], -18.72],
  ] as const)('rolls %s', (_where, touched, [x, y], spin) => {
    const body = bodyAt(0, 0);
    body.tryUpdate([], touched, 1 / 300);
    near(body.speed, x, y);
    expect(body.rotateSpeed).toBeCloseTo(spin, 1);
  });

  test('counts as frozen after 250 slow steps in a row, but never without weight', () => {
    const body = bodyAt(0, 0);
    const floor = [surface(0, -1)];
    const rest = (steps: number) => {
      for (let i = 0; i < steps; i++) body.tryUpdate([], floor, 1 / 300);
    };
    rest(249);
    expect(body.bFrozen).toBe(false);
    rest(1);
    expect(body.bFrozen).toBe(true);
    // Any speed of 7 or more starts the count again, and a flat floor doesn't slow the ball.
    body.speed = vector(100, 0);
    rest(1);
    expect(body.frozenCount).toBe(0);
    body.speed = vector(0, 0);
    body.g = 0;
    rest(300);
    expect(body.bFrozen).toBe(false);
  });
});

describe('the world', () => {
  let world: Node2D;
  let messages: { colliders: ColliderBase[] }[];
  beforeEach(() => {
    toolsState.timeScale = 1;
    MsgHandler.globalEventDis = null;
    messages = [];
    const ear = new MsgHandler();
    ear.registerListeners({ MSG_PHYSICS2D_COLLIDED: (message) => messages.push(message) });
    ear.startProcMsg();
    // Only what is shown is updated.
    world = new Node2D();
    Object.assign(world, { isStageRoot: true });
  });

  // Both other boxes lie in the ball's way above the floor and would stop it sooner if they
  // counted. The floor's top is at 120, so a ball of radius 20 turns back near 100, a little
  // deeper because contact is noticed only after a step.
  test('lets a ball bounce on what is of its group and switched on', () => {
    const floor = world.addChild(node(0, 130, 200, 20)).addScript(ColliderBox);
    const other = world.addChild(node(0, 30, 200, 20)).addScript(ColliderBox);
    other.group = 1;
    const off = world.addChild(node(0, 60, 200, 20)).addScript(ColliderBox);
    off.enabled = false;
    const ball = world.addChild(node(0, 0, 40)).addScript(RigibodyCircular);
    const still = world.addChild(node(300, 0, 40)).addScript(RigibodyCircular);
    still.enabled = false;
    world.addScript(Physics2dManager);
    let lowest = 0;
    for (let i = 0; i < 60; i++) {
      frame.step();
      lowest = Math.max(lowest, ball.pos.y);
    }
    expect(lowest).toBeGreaterThan(95);
    expect(lowest).toBeLessThan(105);
    expect(messages.length).toBeGreaterThan(0);
    for (const { colliders } of messages) expect(colliders).toEqual([floor]);
    expect(still.pos).toEqual(vector(300, 0));
  });

  test('knows only what was there at its first update, and does not call a touch a hit', () => {
    const floor = world.addChild(node(0, 30, 200, 20)).addScript(ColliderBox);
    const ball = world.addChild(node(0, 0, 40)).addScript(RigibodyCircular);
    const physics = world.addScript(Physics2dManager);
    frame.step();
    // This circle lies right on the ball, yet it comes after the manager has made its lists.
    world.addChild(node(0, 0, 40)).addScript(ColliderCircular);
    frame.step();
    expect(physics.allColliders).toEqual([floor]);
    expect(messages).toEqual([]);
    // The ball starts with a gap of 0 and no speed, which counts as touching; the flat floor then
    // holds its weight.
    expect(ball.speed).toEqual(vector(0, 0));
  });
});
