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
  [E_MERGE_STATE.work]: point(3.62, 0, -1.88),
};

/** Where the camera stands for it. */
const CAMERA_PRARAM: Record<Place, Look> = {
  [E_MERGE_STATE.replacement]: look(45, point(-1.694, 1.196, 4.279), point(2.191, 13.18, 0)),
  [E_MERGE_STATE.eating]: look(55, point(-0.263, 1.464, 1.17), point(-12.959, 0, 0)),
  [E_MERGE_STATE.learn]: look(50, point(1.93, 1.032, 0.95), point(-7.5, 0, 0)),
  [E_MERGE_STATE.work]: look(50, point(4.93, 0.98, 2.46), point(-3, 12, 0)),
};

/** Tall screens see the table from higher up, and the desk from further off. */
const TALL_TABLE = look(55, point(-0.263, 1.664, 1.764), point(-9.6, 0, 0));
const TALL_DESK_Z = 1.132;

function between(from: Numbers3, to: Numbers3, share: number): Numbers3 {
  const at = (axis: 'x' | 'y' | 'z') => from[axis] + (to[axis] - from[axis]) * share;
  return point(at('x'), at('y'), at('z'));
}

/** The camera for a place on this screen. */
export function lookAtPlace(place: Place): Look {
  const { fov, position, rotation, lerpValue } = CAMERA_PRARAM[place];
  if (place === E_MERGE_STATE.eating) {
    const share = mgrDirector.ratioLerpValue;
    return {
      fov,
      position: between(position, TALL_TABLE.position, share),
      rotation: between(rotation, TALL_TABLE.rotation, share),
      lerpValue,
    };
  }
  const z = place === E_MERGE_STATE.learn && mgrDirector.isDeviceOverHeight() ? TALL_DESK_Z : position.z;
  return { fov, position: { ...position, z }, rotation: { ...rotation }, lerpValue };
}
