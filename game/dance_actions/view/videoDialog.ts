import type { ScaleButton } from '../../../script/qzframework';
import type { DialogBase } from '../../../script/qzframework/view';
import { reportOffer, showWayOut } from '../../platform/view/videoOffer';

/** Makes a dialog the offer of a video, with its two ways out. `onWatched` runs once the video has been seen. */
export function offerVideo(
  dialog: DialogBase,
  adEventId: string,
  [cross, text]: readonly [cross: ScaleButton, text: ScaleButton],
  onWatched: () => void,
): void {
  for (const button of [cross, text]) button.fOnClick = () => dialog.closeDialog();
  showWayOut(dialog, cross, text);
  dialog.registerListeners({
    MSG_AD_EVENT_SUCCESSD: (watched) => {
      if (watched.adEventId === adEventId && !dialog.__bClosing) onWatched();
    },
  });
  reportOffer(adEventId);
}
