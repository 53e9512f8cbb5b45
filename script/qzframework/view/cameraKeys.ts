/*
 * Turns key names into small changes of a `CameraFollow`. `tuneByKeys` picks one of the tables and
 * returns a handler, which looks up the key, applies its change and logs the resulting values.
 * Changes of vectors go through `moved`, while distance and field of view are set directly.
 */
import { type CameraFollow, E_CAMERA_MODE, type Numbers3 } from '../component/CameraFollow';

const MOVE = 0.05;

/** Adds to one number of a vector, which is set whole so that what it drives hears of it. */
const moved = (vector: Numbers3, axis: keyof Numbers3, by: number): Numbers3 => {
  // A fresh object, so the vector that was passed in stays as it was.
  const next = { x: vector.x, y: vector.y, z: vector.z };
  next[axis] += by;
  return next;
};

const turn = (follow: CameraFollow, axis: keyof Numbers3, degrees: number) => {
  follow.endRotation = moved(follow.endRotation, axis, degrees);
};

const shift = (follow: CameraFollow, axis: keyof Numbers3, by: number) => {
  // In `targetDistance` mode the keys move the offset, not the position. There z is left alone, so
  // `u` and `o` do nothing; the number keys change the distance.
  if (follow.lookMode !== E_CAMERA_MODE.targetDistance) follow.position = moved(follow.position, axis, by);
  else if (axis !== 'z') follow.offset = moved(follow.offset, axis, by);
};

type Keys = Record<string, (follow: CameraFollow) => void>;

const BACK_CAMERA: Keys = {
  number_1: (follow) => {
    follow.distance += MOVE;
  },
  number_2: (follow) => {
    follow.distance -= MOVE;
  },
  number_7: (follow) => {
    follow.fov += 1;
  },
  number_8: (follow) => {
    follow.fov -= 1;
  },
  i: (follow) => shift(follow, 'y', MOVE),
  k: (follow) => shift(follow, 'y', -MOVE),
  j: (follow) => shift(follow, 'x', -MOVE),
  l: (follow) => shift(follow, 'x', MOVE),
  u: (follow) => shift(follow, 'z', MOVE),
  o: (follow) => shift(follow, 'z', -MOVE),
  left: (follow) => turn(follow, 'y', 1),
  right: (follow) => turn(follow, 'y', -1),
  up: (follow) => turn(follow, 'x', 1),
  down: (follow) => turn(follow, 'x', -1),
};

const LIGHT: Keys = {
  w: (follow) => turn(follow, 'x', 1),
  s: (follow) => turn(follow, 'x', -1),
  a: (follow) => turn(follow, 'y', 1),
  d: (follow) => turn(follow, 'y', -1),
};

/**
 * Its distance keys differ from those of the back camera, but the light's keys turn this camera
 * too.
 */
const SHADOW_CAMERA: Keys = {
  number_3: (follow) => {
    follow.distance += MOVE;
  },
  number_4: (follow) => {
    follow.distance -= MOVE;
  },
  ...LIGHT,
};

const TUNED = { backCamera: BACK_CAMERA, light: LIGHT, shadowCamera: SHADOW_CAMERA };

/**
 * A handler of the developers' keys that moves a camera or a light, and logs its values so that they can be
 * put into the code.
 */
export function tuneByKeys(what: keyof typeof TUNED, follow: CameraFollow): (key: string) => void {
  return (key) => {
    // `hasOwn` keeps a key name from finding something inherited, such as `toString`.
    const change = Object.hasOwn(TUNED[what], key) ? TUNED[what][key] : null;
    if (!change) return;
    change(follow);
    // Read after the change, so the log shows the new values.
    const { distance, fov, endRotation, offset, position, lookMode } = follow;
    console.log(`${what}:`, JSON.stringify({ lookMode, distance, fov, endRotation, offset, position }));
  };
}
