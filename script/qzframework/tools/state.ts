import type { MsgHandler } from '../msgHandler';
import type { RayCheck } from './rays';

/** The changeable fields of `Tools`. This object is `Tools` itself, so all see one value. */
export const toolsState = {
  /** Seconds since the epoch that `time` gives in place of the clock, or null. */
  _debugTime: null as number | null,
  /** Factor on every frame interval. */
  timeScale: 1,
  /** Seconds the game has been running, frame by frame. */
  gameRuingTime: 0,
  /** The one source of chance: a real in [0, 1). Tests put their own in place. */
  chance: Math.random,
  /** Standing checks of presses on 3D scenes, by the scene's name. */
  rayCheckInfo: {} as Record<string, RayCheck | null>,
  msgHander: null as MsgHandler | null,
  bigNumberStrs: ['K', 'M', 'G', 'B', 'T'],
};
