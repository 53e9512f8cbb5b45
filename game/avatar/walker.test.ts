/*
 * Runs a Walker on a plain Node3D, with frames stepped by hand at 60 to the second. Animation ids
 * and arrival callbacks land in the same `heard` list, so that their order can be checked too.
 * Before each test the list is emptied, and the node and the walker are made anew.
 */
import { beforeEach, expect, test } from 'vitest';
import { Node3D } from '../../engine/3d';
import { frame } from '../../engine/core';
import type { ViewBase } from '../../script/qzframework/view';
import type { RoleAvatar } from './roleAvatar';
import { Walker } from './walker';

let avatar: Node3D;
let walker: Walker;
const heard: string[] = [];
const run = (seconds: number) => {
  for (let i = 0; i < seconds * 60; i++) frame.step();
};

beforeEach(() => {
  heard.length = 0;
  avatar = Object.assign(new Node3D(), { playAnimation: (id: string) => heard.push(id) });
  const cameraBack = new Node3D();
  cameraBack.transform.setLocalPosition(0, 1.4, 5);
  walker = new Walker({ cameraBack } as unknown as ViewBase, avatar as unknown as RoleAvatar);
});

test('she turns, walks, and turns to the camera before anybody hears that she is there', () => {
  walker.setAvatarTarget({ x: 2, y: 0, z: 0 }, () => heard.push('there'));
  run(0.4);
  // Her face looks where she goes.
  expect(avatar.transform.forward.x).toBeCloseTo(-1, 1);
  // The turn takes 0.3 s and 2 m at 1.25 m a second another 1.6 s, so after 1.4 s she is still
  // walking.
  run(1);
  expect(heard).toEqual(['move-move']);
  run(1);
  expect(heard).toEqual(['move-move', 'idle-idle_01', 'there']);
  expect(avatar.transform.position.x).toBeCloseTo(2);
  expect(avatar.transform.forward.z).toBeLessThan(-0.9);
  // She stands upright, however high the camera is.
  expect(avatar.transform.forward.y).toBeCloseTo(0);
});

// 0.1 s falls within the 0.3 s turn, 1 s within the walk itself.
test.each([0.1, 1])('a walk asked for after %s s ends the one before', (seconds) => {
  walker.setAvatarTarget({ x: 2, y: 0, z: 0 }, () => heard.push('first'));
  run(seconds);
  walker.setAvatarTarget({ x: -1, y: 0, z: 0 }, () => heard.push('second'));
  run(5);
  expect(heard.filter((what) => what === 'first' || what === 'second')).toEqual(['second']);
  expect(avatar.transform.position.x).toBeCloseTo(-1);
});
