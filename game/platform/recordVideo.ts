import type { Camera } from '../../engine/3d';
import { takeAPhoto } from '../../script/qzframework';
import { mgrTip } from '../../script/qzframework/view';
import { mgrChannel } from './mgrChannel';
import { mgrSdk } from './mgrSdk';

const COVER = { width: 328, height: 504 };

/** Films what the player does, where the platform can and the player wants it. */
export function recordVideo(action: 'start' | 'stop'): void {
  if (mgrChannel.canUseVideoRecord()) mgrSdk.recordGameVideo(action);
}

/** Ends the film and offers to share it, under a picture of what the camera sees. Without a film it goes on at once. */
export function offerRecording(camera: Camera, goOn: () => void): void {
  if (!mgrChannel.canUseVideoRecord()) {
    goOn();
    return;
  }
  mgrSdk.recordGameVideo('stop');
  mgrTip.showVideoShareDialog(takeAPhoto(COVER.width, COVER.height, camera), goOn);
}
