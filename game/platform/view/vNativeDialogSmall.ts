import { vNativeDialogBig } from './vNativeDialogBig';

/** The same interstitial on a card that leaves the game in view around it. Context: {adEventId}. */
export class vNativeDialogSmall extends vNativeDialogBig {
  override sourceName = 'dialog/vNativeDialogSmall';
}
