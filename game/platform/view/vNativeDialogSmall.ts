import { vNativeDialogBig } from './vNativeDialogBig';

/** The same interstitial on a card that leaves the game in view around it. */
export class vNativeDialogSmall extends vNativeDialogBig {
  override sourceName = 'dialog/vNativeDialogSmall';
}
