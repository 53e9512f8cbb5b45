import { mgrChannel } from './mgrChannel';
import { mgrSdk } from './mgrSdk';

/** Films what the player does, where the platform can and the player wants it. */
export function recordVideo(action: 'start' | 'stop'): void {
  if (mgrChannel.canUseVideoRecord()) mgrSdk.recordGameVideo(action);
}
