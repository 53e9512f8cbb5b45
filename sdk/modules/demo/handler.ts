import type { EventData, QZEvent } from '../../core/QZEventDispatcher';
import type { QZModuleQzsdkDemo } from './QZModuleQzsdkDemo';

/** Answers one command of the game; `request` is the command's data. */
export type DemoHandler = (demo: QZModuleQzsdkDemo, request: EventData, event: QZEvent) => void;

/** How a decision reads in most replies. */
export function outcome(yes: boolean): { code: number; msg: string } {
  return yes ? { code: 1, msg: '模拟成功' } : { code: 0, msg: '模拟失败' };
}
