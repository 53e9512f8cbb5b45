import type { Numbers3 } from '../../../script/qzframework';
import { mgrDirector } from '../../../script/qzframework/view';
import { E_MERGE_STATE } from '../roomStates';

/** The states that are places; she may stand in each. */
export type Place = Exclude<E_MERGE_STATE, E_MERGE_STATE.warping>;

export interface Look {
  fov: number;
  position: Numbers3;
  rotation: Numbers3;
  /** Share of the way that the camera goes in a frame. */
  lerpValue: number;
}

const point = (x: number, y: number, z: number): Numbers3 => ({ x, y, z });
const look = (fov: number, position: Numbers3, rotation: Numbers3): Look => ({
  fov,
  position,
  rotation,
  lerpValue: 0.1,
});

/** Where she stands; at the desk that is before her chair, close enough to write. */
export const ROLE_POS_PARAM: Record<Place, Numbers3> = {
  [E_MERGE_STATE.replacement]: point(-2.829, 0.04, -0.645),
  [E_MERGE_STATE.eating]: point(-0.507, 0, -1.321),
  [E_MERGE_STATE.learn]: point(1.95, 0, -1.3),
  [E_MERGE_STATE.work]: point(3.76, 0, -1.88),
};

/** Where the camera stands for it. */
const CAMERA_PRARAM: Record<Place, Look> = {
  [E_MERGE_STATE.replacement]: look(45, point(-1.694, 1.196, 4.279), point(2.191, 13.18, 0)),
  [E_MERGE_STATE.eating]: look(55, point(-0.16, 1.8, 1.55), point(-19.5, 6, 0)),
  [E_MERGE_STATE.learn]: look(50, point(1.93, 1.032, 0.95), point(-7.5, 0, 0)),
  [E_MERGE_STATE.work]: look(50, point(4.93, 0.98, 2.46), point(-5, 12, 0)),
};

/** Tall screens see the table from higher up, and the desk from further off. */
const TALL_TABLE = look(55, point(-0.15, 1.9, 1.8), point(-18, 6, 0));
const TALL_DESK_Z = 1.132;

/** While she gets ready for a monster, she is seen whole above the sheet of suits and friends. */
const GETTING_READY = look(50, point(4.45, 1.5, 2.8), point(-14, 4.5, 0));
const TALL_GETTING_READY = look(50, point(4.4, 1.45, 2.35), point(-11.9, 4.5, 0));

function between(from: Numbers3, to: Numbers3, share: number): Numbers3 {
  const at = (axis: 'x' | 'y' | 'z') => from[axis] + (to[axis] - from[axis]) * share;
  return point(at('x'), at('y'), at('z'));
}

/** Between the look for a short screen and that for a tall one. */
function forThisScreen(short: Look, tall: Look): Look {
  const share = mgrDirector.ratioLerpValue;
  return {
    ...short,
    position: between(short.position, tall.position, share),
    rotation: between(short.rotation, tall.rotation, share),
  };
}

/** The camera for a place on this screen. */
export function lookAtPlace(place: Place): Look {
  if (place === E_MERGE_STATE.eating) return forThisScreen(CAMERA_PRARAM[place], TALL_TABLE);
  const { fov, position, rotation, lerpValue } = CAMERA_PRARAM[place];
  const z = place === E_MERGE_STATE.learn && mgrDirector.isDeviceOverHeight() ? TALL_DESK_Z : position.z;
  return { fov, position: { ...position, z }, rotation: { ...rotation }, lerpValue };
}

export const lookAtGettingReady = (): Look => forThisScreen(GETTING_READY, TALL_GETTING_READY);
