/*
 * Drives the camera scripts by hand: the tests set fields on a script, call onLateUpdate
 * themselves instead of stepping frames, and read the resulting transform. A new camera with its
 * follow script is made before each test, while the debug time belongs to Tools, which the tests
 * share, and is given back afterwards.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { Camera, Node3D } from '../../../engine/3d';
import { Tools } from '../tools';
import { CameraFollow, E_CAMERA_MODE } from './CameraFollow';
import { LookAtCamera } from './LookAtCamera';

/**
 * Rounding hides float noise from the rotations. Adding 0 turns -0 into 0, which toEqual would
 * otherwise tell apart.
 */
const place = (node: Node3D) => node.transform.position.toArray().map((n) => Math.round(n * 1000) / 1000 + 0);
const at = (x: number, y: number, z: number) => {
  const node = new Node3D();
  node.transform.setLocalPosition(x, y, z);
  return node;
};

let camera: Camera;
let follow: CameraFollow;
beforeEach(() => {
  camera = new Camera();
  follow = camera.addScript(CameraFollow);
  // With 1 a single update goes the whole way; tests lower it to catch the camera in between.
  follow.lerpValue = 1;
});
afterEach(() => Tools._setDebugTime(null));

describe('CameraFollow', () => {
  it('stands behind its target at once when told so, and glides otherwise', () => {
    follow.onLateUpdate();
    expect(place(camera)).toEqual([0, 0, 5]);
    follow.__target = at(1, 0, 0);
    follow.endRotation = { x: 0, y: 90, z: 0 };
    follow.offset.y = 2;
    follow.onLateUpdate();
    // The yaw of 90 degrees swings the distance of 5 from z onto x: 1 + 5 = 6, and the offset
    // lifts it by 2.
    expect(place(camera)).toEqual([6, 2, 0]);
    follow.__target.destroy();
    follow.lerpValue = 0.5;
    follow.endRotation.y = 0;
    follow.onLateUpdate();
    // Half of the way from 90 back to 0, reached although the target has been destroyed.
    expect(camera.transform.rotationEuler.y).toBeCloseTo(45);
  });

  it('begins anew at the distance set before', () => {
    follow.lerpValue = 0.5;
    follow.distance = 4;
    follow.distance = 6;
    follow.onLateUpdate();
    // Halfway from 4, the value set before, to 6. Starting from the initial 5 would give 5.5.
    expect(place(camera)).toEqual([0, 0, 5]);
    follow.lerpValue = 0;
    follow.__target = at(0, 3, 0);
    follow.onLateUpdate();
    // At 0 the distance stays at 5, yet the target's height is taken over whole.
    expect(place(camera)).toEqual([0, 3, 5]);
  });

  it('turns to its target from a place of its own, the short way', () => {
    follow.lookMode = E_CAMERA_MODE.targetPosition;
    follow.position = { x: 0, y: 0, z: -5 };
    follow.lerpValue = 1;
    follow.onLateUpdate();
    expect(camera.transform.forward.z).toBeCloseTo(1);
    follow.offset = { x: 5, y: 0, z: -5 };
    follow.lerpValue = 0.5;
    follow.onLateUpdate();
    // The offset moves the point looked at to (5, 0, -5), straight along x from the camera. Half
    // of that quarter turn is 45 degrees.
    expect(camera.transform.forward.x).toBeCloseTo(Math.SQRT1_2);
  });

  it('runs through the angles between, without a short cut, and blends the field of view', () => {
    follow.lookMode = E_CAMERA_MODE.fixMode;
    follow.endRotation = { x: 0, y: 170, z: 0 };
    follow.__target = at(9, 9, 9);
    follow.onLateUpdate();
    follow.endRotation = { x: 0, y: -170, z: 0 };
    follow.lerpValue = 0.5;
    follow.fov = 20;
    follow.onLateUpdate();
    // The middle of 170 and -170 taken as plain numbers; the short way would pass 180.
    expect(camera.transform.rotationEuler.y).toBeCloseTo(0);
    // The field of view is halfway from 60 to 20, and the target at (9, 9, 9) does not draw the
    // camera from the origin.
    expect([camera.fieldOfView, ...place(camera)]).toEqual([40, 0, 0, 0]);
  });

  it('moves at even speed for as long as told, also for no time at all', () => {
    Tools._setDebugTime(100);
    follow.lerpValue = 2;
    follow.distance = 10;
    follow.fov = 80;
    follow.bAverageSpeed = true;
    Tools._setDebugTime(101);
    follow.onLateUpdate();
    // Here lerpValue is a duration: 1 of 2 has passed, so 60 to 80 gives 70, and the way from the
    // origin to 10 gives 5.
    expect([camera.fieldOfView, ...place(camera)]).toEqual([70, 0, 0, 5]);
    Tools._setDebugTime(102);
    follow.onLateUpdate();
    expect(place(camera)).toEqual([0, 0, 10]);
    // A duration of 0 has to arrive at once, without the clock moving on.
    follow.lerpValue = 0;
    follow.distance = 3;
    follow.bAverageSpeed = true;
    follow.onLateUpdate();
    expect(place(camera)).toEqual([0, 0, 3]);
  });

  it('works on lights, which have no field of view', () => {
    const light = new Node3D();
    light.addScript(CameraFollow).onLateUpdate();
    // A careless write would quietly create the property on the node, so its absence is checked.
    expect('fieldOfView' in light).toBe(false);
  });
});

it('a flat model faces the camera, or straight ahead when it is gone', () => {
  const model = new Node3D();
  const script = model.addScript(LookAtCamera);
  script.__target = at(5, 0, 0);
  script.onLateUpdate();
  expect(model.transform.forward.x).toBeCloseTo(1);
  script.__target.destroy();
  script.onLateUpdate();
  expect(model.transform.forward.z).toBeCloseTo(1);
});
