import { frame } from '../../../engine/core/frame';
import { toolsState } from './state';

/** Seconds since the epoch, with fractions. All stored time stamps come from here. */
export function time(): number {
  return toolsState._debugTime ?? Date.now() / 1000;
}

/** Sets the clock to a fixed instant; null gives it back to the device. */
export function _setDebugTime(seconds: number | null): void {
  toolsState._debugTime = seconds;
}

/** Whether two instants (seconds since the epoch) fall on the same local day. */
export function isOneDay(a: number, b: number): boolean {
  return new Date(a * 1000).toDateString() === new Date(b * 1000).toDateString();
}

/** Length of the last frame in seconds, under the time scale. */
export function delta(): number {
  return (frame.delta / 1000) * toolsState.timeScale;
}

/** Called once a frame by the start component. */
export function autoIncrementRuingTime(): void {
  toolsState.gameRuingTime += Math.min(delta(), 1);
}

export function gameExecuteTime(): number {
  return toolsState.gameRuingTime;
}
